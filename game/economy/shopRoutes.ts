import { mgrDirector } from '../../script/qzframework/view';

/** The manager of the stages puts itself in when it loads. */
export const shopOwners: { mgrStage: { getCurrentStageId(): number } | null } = { mgrStage: null };

const toHub = (dialogName: string, context?: object) => {
  mgrDirector.warpSceneWidthEffect('vHubScene');
  mgrDirector.openDialog(dialogName, context);
};

/** Where more of an item can be had. Tables name these ways by number. */
const ROUTES: Record<number, (extra: unknown) => void> = {
  1: () => mgrDirector.openDialog('vSignDialog'),
  2: () => mgrDirector.warpSceneWidthEffect('vWishPoolMianScene'),
  3: () => mgrDirector.warpSceneWidthEffect('vBubbleGame'),
  4: () => toHub('vTaskDailog'),
  5: () => mgrDirector.warpSceneWidthEffect('vSynthetiseScene'),
  6: () => toHub('vStagePreviewDialog', { stageId: shopOwners.mgrStage?.getCurrentStageId() }),
  10: (tag) => mgrDirector.openDialog('vShopDialog', { tag }, true),
};

export function goWidthRouterId(routerId: number, extra?: unknown): void {
  const go = ROUTES[routerId];
  if (go) go(extra);
  else console.error(`未知跳转类型： ${routerId}`);
}
