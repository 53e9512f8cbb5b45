import { ViewBase } from '../../../script/qzframework/view';

const STAGES = 12;

/** Loads the layout of one stage; the scene of the game does the rest. */
const layoutOf = (name: string) =>
  class extends ViewBase {
    override sourceName = `node/${name}`;
  };

/** vBubbleStage1 to vBubbleStage12. */
export const bubbleStageViews: Record<string, ReturnType<typeof layoutOf>> = Object.fromEntries(
  Array.from({ length: STAGES }, (_, index) => `vBubbleStage${index + 1}`).map((name) => [
    name,
    layoutOf(name),
  ]),
);
