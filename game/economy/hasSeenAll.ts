import { DialogBase, mgrTip } from '../../script/qzframework/view';

const GUIDE_MASK = 'vGuideMaskDialog';

/**
 * Nothing that she has got waits to be shown or is on its way to its counter, where it may bring a celebration, and
 * no dialog is open, or none above the one that asks. Whatever opens by itself waits for this.
 */
export function hasSeenAll(asking?: DialogBase): boolean {
  const top = DialogBase.ShowingDialog.filter((name) => name !== GUIDE_MASK).at(-1);
  return top === asking?.name && mgrTip.isAllGotItemTipDisplayed();
}
