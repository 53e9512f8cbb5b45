import { mgrDirector } from '../../script/qzframework/view';

export interface StoryContext {
  bShowSkip?: boolean;
  skipCallback?: () => void;
  /** Gets the points of the chosen answers. */
  finishCallback?: (score: number) => void;
}

/** Plays the little dialogues between the heroine and her friends. */
export class mgrStory {
  static startWithStoryId(storyId: number, context: StoryContext = { bShowSkip: true }): void {
    const { bShowSkip, skipCallback, finishCallback } = context;
    mgrDirector.openDialog('vStoryDialog', { storyId, bShowSkip, skipCallback, finishCallback });
  }
}
