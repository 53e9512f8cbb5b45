import type { CameraFollow } from '../../script/qzframework/component/CameraFollow';
import { neighbours } from '../../script/qzframework/view/neighbours';
import type { RoleAvatar } from '../avatar/roleAvatar';
import type { DanceTemplate } from '../dance/danceTemplate';

interface Badges {
  getBadgeCount(): number;
}

/** The weekly contest. */
interface Contest {
  replacePlayerData(partIds: number[], weight: number): void;
  getPlayerData(): { score: number } | null | undefined;
  getRanomVoteCount(): number;
  saveRecord(): void;
}

/** What the hub and the wardrobe ask of features above them. A feature that the game has not got is missing. */
interface Others {
  mgrDebug: { bUnlockAllStage: boolean };
  mgrOfflineNearbyRank: { updateSelfInfo(): void };
  mgrOfflinePvp: Badges & Contest;
  mgrBubbleGame: Badges;
  mgrWishPool: { getBadegCount(): number };
}

/** All managers by their names, as start-up puts them in. */
export const others = neighbours as unknown as Partial<Others>;

export interface Dancer {
  play(endCallback: () => void): void;
  destroy(): void;
}

/** The feature that composes dances puts in what plays them. */
export const dances: {
  makePlayer: ((avatar: RoleAvatar, camera: CameraFollow, danceTemplate: DanceTemplate) => Dancer) | null;
} = { makePlayer: null };
