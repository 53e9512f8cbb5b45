import type { Image, Label, Node2D } from '../../../engine/2d';
import { Ease } from '../../../engine/core';
import { CustomTween, loadImg, mgrCfg } from '../../../script/qzframework';
import { mgrTip } from '../../../script/qzframework/view';
import type { Reward } from '../../economy/rewardBoxes';
import type { vMergeScene } from './vMergeScene';

/** What orders and monsters have in common at the counter. */

const POP_MS = 300;

/** She is too hungry to work: would she like to eat? */
export function offerToEat(room: vMergeScene, tip: string): void {
  mgrTip.showMsgTip(tip);
  const eat = () => room.sendMsg('MSG_MERGE_SCENE_WARP_TO_EATING');
  mgrTip.alertPrompt2('提示', '是否去吃东西', '否', '是', null, eat);
}

/** What a job pays. */
export function showReward(
  view: { imageReward: Image; labelReward: Label },
  { itemId, amount }: Reward,
): void {
  loadImg(view.imageReward, mgrCfg.get_from_item_template_db(itemId, 'icon'));
  view.labelReward.text = String(amount);
}

/** Lets a button come up where there was none. */
export function popUp(node: Node2D, from: number): void {
  node.visible = true;
  node.scale(from);
  CustomTween.to(node, { scaleX: 1, scaleY: 1 }, POP_MS, Ease.backOut).start();
}
