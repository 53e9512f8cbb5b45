/*
 * Maps route numbers to moves: a scene change, a dialog, or a dialog over the hub scene, in which
 * case the warp is called before the dialog opens.
 */
import { mgrDirector, neighbours } from '../../script/qzframework/view';

declare module '../../script/qzframework/view/neighbours' {
  interface Neighbours {
    mgrStage: { getCurrentStageId(): number };
  }
}

function inHub(open: () => void): void {
  mgrDirector.warpSceneWidthEffect('vHubScene');
  open();
}

/** Where more of an item can be had. Tables name these ways by number. */
export const ROUTES: Record<number, (extra?: number) => void> = {
  1: () => mgrDirector.openDialog('vSignDialog'),
  2: () => mgrDirector.warpSceneWidthEffect('vWishPoolMianScene'),
  3: () => mgrDirector.warpSceneWidthEffect('vBubbleGame'),
  4: () => inHub(() => mgrDirector.openDialog('vTaskDailog')),
  5: () => mgrDirector.warpSceneWidthEffect('vSynthetiseScene'),
  6: () =>
    inHub(() =>
      mgrDirector.openDialog('vStagePreviewDialog', { stageId: neighbours.mgrStage.getCurrentStageId() }),
    ),
  // The one route that uses its argument, handing it to the shop dialog as its tag.
  10: (tag) => mgrDirector.openDialog('vShopDialog', { tag }, true),
};
