import { DialogBase, mgrDirector, mgrTip } from '../../script/qzframework/view';

const GUIDE_MASK = 'vGuideMaskDialog';

/**
 * Nothing that she has got waits to be shown or is on its way to its counter, where it may bring a celebration, and
 * no dialog is open, or none above the one that asks. Whatever opens by itself waits for this. It is never true while
 * the next scene loads: the one that she leaves lives on until then, and must open nothing over the other.
 */
export function hasSeenAll(asking?: DialogBase): boolean {
  if (mgrDirector.__loadingSceneName) return false;
  const top = DialogBase.ShowingDialog.filter((name) => name !== GUIDE_MASK).at(-1);
  return top === asking?.name && mgrTip.isAllGotItemTipDisplayed();
}
