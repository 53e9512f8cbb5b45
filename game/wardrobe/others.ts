import { neighbours } from '../../script/qzframework/view/neighbours';

/** What the wardrobe and the hub ask of features that they don't know; a feature that isn't there is missing. */
interface Others {
  mgrDebug: { bUnlockAllStage: boolean };
  mgrOfflineNearbyRank: { updateSelfInfo(): void };
}

/** All managers by their names, as start-up puts them in. */
export const others = neighbours as unknown as Partial<Others>;
