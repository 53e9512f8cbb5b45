import type { Node2D } from '../../../engine/2d';
import { CustomTween, Layout, type ScaleButton } from '../../../script/qzframework';
import { mgrDirector } from '../../../script/qzframework/view';

const OUTSIDE = 300;
const SLIDE = 300;
const FIRST_SLIDE = 500;
const TALL_SCREEN_OFFSET = 75;

interface ControlNodes {
  spriteStageTag: Node2D;
  spriteTypeBg: Node2D;
  boxPartContainer: Node2D;
  buttonReset: ScaleButton;
  buttonSummit: ScaleButton;
  buttonCamera: ScaleButton;
}

/** The controls on both sides of the heroine while she dresses: they slide in and out. */
export class RoomControls {
  private readonly leftButtons: Node2D[];
  private readonly rightPanels: Node2D[];
  private readonly homes = new Map<Node2D, number>();
  /** Where each control is, or is going. */
  private readonly goals = new Map<Node2D, number>();

  /** Gives them their places, and lets all but the list come in. */
  constructor(private readonly nodes: ControlNodes) {
    const { spriteStageTag, spriteTypeBg, boxPartContainer, buttonReset, buttonSummit, buttonCamera } = nodes;
    this.leftButtons = [buttonReset, buttonSummit, buttonCamera].map(({ __node }) => __node);
    this.rightPanels = [spriteTypeBg, boxPartContainer];
    const { width } = mgrDirector;
    const lower = mgrDirector.isDeviceOverHeight() ? TALL_SCREEN_OFFSET : 0;
    Layout.widget(0.5, 10 + lower, spriteStageTag, { x: 0.5, y: 0 });
    Layout.widget(width, 0.5, boxPartContainer, { x: 1, y: 0.5 });
    Layout.widget(width, 0.5, spriteTypeBg, { x: 0.95, y: 0.5 });
    for (const node of this.leftButtons) Layout.widget(10, -1, node, { x: 0, y: 0.5 });
    for (const node of [...this.leftButtons, ...this.rightPanels]) this.homes.set(node, node.x);
    for (const node of this.leftButtons) node.x -= OUTSIDE;
    for (const node of this.rightPanels) node.x += OUTSIDE;
    for (const node of [...this.leftButtons, spriteTypeBg]) this.slide(node, 0, FIRST_SLIDE);
  }

  /** Moves a control to so far beside its home. */
  private slide(node: Node2D, offset: number, duration = SLIDE): void {
    const x = this.homes.get(node)! + offset;
    // Every touch asks anew: what is on its way must not slow down.
    if (this.goals.get(node) === x) return;
    this.goals.set(node, x);
    CustomTween.to(node, { x }, duration).start();
  }

  fadeOut(): void {
    for (const node of this.leftButtons) this.slide(node, -OUTSIDE);
    for (const node of this.rightPanels) this.slide(node, OUTSIDE);
  }

  /** The list stays away: the tabs lead to it. */
  fadeIn(): void {
    for (const node of this.leftButtons) this.slide(node, 0);
    this.showTabs();
  }

  showTabs(): void {
    this.slide(this.nodes.boxPartContainer, OUTSIDE);
    this.slide(this.nodes.spriteTypeBg, 0);
  }

  showList(): void {
    this.slide(this.nodes.boxPartContainer, 0);
    this.slide(this.nodes.spriteTypeBg, OUTSIDE);
  }

  /** Whether there is anything to choose and to confirm with. */
  showChoice(bShown: boolean): void {
    const { buttonSummit, buttonReset } = this.nodes;
    for (const node of [buttonSummit.__node, buttonReset.__node, ...this.rightPanels]) node.visible = bShown;
  }
}
