import type { Node2D } from '../../../engine/2d';
import { Ease } from '../../../engine/core';
import { CustomTween } from '../customTween';

/** How the templates of the interface kit move and change, so that every screen does it alike. */

const RISE = 12;
/** Where the knob of a `switch` stands. */
const KNOB = { off: 4, on: 56 };

/** Shows a `switch` as on or off, by its two pictures; the knob slides over. */
export function showSwitch(on: Node2D, off: Node2D, isOn: boolean): void {
  if (on.visible === isOn && off.visible !== isOn) return;
  on.visible = isOn;
  off.visible = !isOn;
  const knob = (isOn ? on : off).getChildByName('knob');
  if (!knob) return;
  knob.x = isOn ? KNOB.off : KNOB.on;
  CustomTween.to(knob, { x: isOn ? KNOB.on : KNOB.off }, 160, Ease.backOut).start();
}

/** Shows one of a row of `tab`s, or of `side`s, as chosen. */
export function chooseTab(tabs: readonly Node2D[], chosen: number): void {
  for (const [index, tab] of tabs.entries()) {
    const isChosen = index === chosen;
    const on = tab.getChildByName('on')!;
    const rises = isChosen && !on.visible;
    on.visible = isChosen;
    tab.getChildByName('off')!.visible = !isChosen;
    // A page has z 1: the chosen tab grows out of it, the others stand behind.
    tab.zOrder = isChosen ? 2 : 0;
    if (!rises) continue;
    on.y = RISE;
    CustomTween.to(on, { y: 0 }, 160, Ease.backOut).start();
  }
}
