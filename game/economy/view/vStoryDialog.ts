/*
 * Plays a chain of movie rows with a state machine. The ready state picks the next row and passes
 * on to a line on the left or right, to a choice, or to the settlement; a tap on the background or
 * on an answer leads back to ready. movieId is the row in play, chosenMovieId an answer that
 * overrides the normal successor, and score the sum of the answers given. Finishing and skipping
 * both go through end, which fades the dialog out and calls the matching callback of the context.
 */
import type { Image, Label, Node2D } from '../../../engine/2d';
import { Ease } from '../../../engine/core';
import {
  CustomTween,
  FSMObject,
  loadImg,
  mgrCfg,
  mgrSound,
  type ScaleButton,
  Timer,
} from '../../../script/qzframework';
import { DialogBase, mgrDirector } from '../../../script/qzframework/view';
import type { StoryContext } from '../mgrStory';
import { scaled } from './motion';
import { MOVE_MS, StorySide } from './storySide';

enum E_STORY_DIALOG_STATE {
  ready = 1,
  left = 2,
  right = 3,
  option = 4,
  settlement = 5,
}

const FRAME = 0.016;
const MARGIN = 20;
const HIDDEN = { left: -300, right: 768 + 300 };

/** Plays a story: lines from the left and the right, now and then a choice between two answers. */
export class vStoryDialog extends DialogBase<StoryContext & { storyId: number }> {
  override sourceName = 'dialog/vStoryDialog';
  override exportNodeNames = [
    'CC_imageBg',
    'CC_imageRoleLeft',
    'CC_imageRoleRight',
    'CC_imageBgLeft',
    'CC_imageBgRight',
    'CC_labelContentLeft',
    'CC_labelContentRight',
    'CC_labelNameLeft',
    'CC_labelNameRight',
    'CC_spriteShadowLeft',
    'CC_spriteShadowRight',
    'CC_spriteXingxingLeft',
    'CC_spriteXingxingRight',
    'CC_buttonSelectItem1',
    'CC_buttonSelectItem2',
    'CC_labelContent1',
    'CC_labelContent2',
    'CC_buttonSkip',
  ];
  imageBg!: Image;
  imageRoleLeft!: Image;
  imageRoleRight!: Image;
  imageBgLeft!: Node2D;
  imageBgRight!: Node2D;
  labelContentLeft!: Label;
  labelContentRight!: Label;
  labelNameLeft!: Label;
  labelNameRight!: Label;
  spriteShadowLeft!: Node2D;
  spriteShadowRight!: Node2D;
  spriteXingxingLeft!: Node2D;
  spriteXingxingRight!: Node2D;
  buttonSelectItem1!: ScaleButton;
  buttonSelectItem2!: ScaleButton;
  labelContent1!: Label;
  labelContent2!: Label;
  buttonSkip!: ScaleButton;

  private readonly states = new FSMObject();
  private left!: StorySide;
  private right!: StorySide;
  /** The side that spoke last. */
  private speaker: StorySide | null = null;
  private movieId: number | null = null;
  private chosenMovieId = 0;
  private bgTexture = '';
  private score = 0;
  private bEnded = false;

  override onOpened(): void {
    this.buttonSelectItem1.fOnClick = () => this.choose(0);
    this.buttonSelectItem2.fOnClick = () => this.choose(1);
    // Skipping hands over no score, unlike the settlement.
    this.buttonSkip.fOnClick = () => this.end(() => this.context.skipCallback?.());
    this.buttonSkip.__node.visible = this.context.bShowSkip === true;
    this.imageBg.alpha = 0;
    this.imageBg.on('click', this, this.onTapBg);
    for (const { __node } of this.answers) __node.visible = false;
    this.left = new StorySide(
      {
        role: this.imageRoleLeft,
        bubble: this.imageBgLeft,
        content: this.labelContentLeft,
        name: this.labelNameLeft,
        shadow: this.spriteShadowLeft,
        star: this.spriteXingxingLeft,
      },
      { left: MARGIN },
      HIDDEN.left,
    );
    this.right = new StorySide(
      {
        role: this.imageRoleRight,
        bubble: this.imageBgRight,
        content: this.labelContentRight,
        name: this.labelNameRight,
        shadow: this.spriteShadowRight,
        star: this.spriteXingxingRight,
      },
      { right: mgrDirector.width - MARGIN },
      HIDDEN.right,
    );
    this.registerStates();
    // Nothing else in this class updates the machine, so the story moves on with this loop.
    Timer.callLoop(FRAME, () => this.states.update(), this);
  }

  private get answers(): ScaleButton[] {
    return [this.buttonSelectItem1, this.buttonSelectItem2];
  }

  private registerStates(): void {
    const { ready, left, right, option, settlement } = E_STORY_DIALOG_STATE;
    const { states } = this;
    states.registerState(ready, () => states.setNextState(this.pickLine()));
    states.registerState(
      left,
      () => this.showLine(this.left),
      null,
      () => this.leaveLine(),
    );
    states.registerState(
      right,
      () => this.showLine(this.right),
      null,
      () => this.leaveLine(),
    );
    states.registerState(
      option,
      () => this.showAnswers(),
      null,
      () => this.hideAnswers(),
    );
    states.registerState(settlement, () => this.end(() => this.context.finishCallback?.(this.score)));
    states.setNextState(ready);
  }

  /** Goes on to the next line, and tells in which state it is shown. */
  private pickLine(): E_STORY_DIALOG_STATE {
    // The first call takes the start of the story. Later ones prefer the chosen answer over the
    // successor in the flow row, which is still that of the old movieId while this is worked out.
    // With neither of them the id becomes 0.
    if (this.movieId === null)
      this.movieId = mgrCfg.get_from_story_db(this.context.storyId, 'startMovieId') ?? 0;
    else this.movieId = this.chosenMovieId || (this.flow?.nextMovieId ?? 0);
    // An answer counts for one step only; if it stayed, each later line would lead back to it.
    this.chosenMovieId = 0;
    // Tested before the line is looked up, so a row that only offers a choice needs no line of its
    // own.
    if (this.flow?.canSelectMovieIds.length) return E_STORY_DIALOG_STATE.option;
    // A line that is missing must not hold the player in the story.
    const line = mgrCfg.get_from_movie_db(this.movieId);
    if (!line) return E_STORY_DIALOG_STATE.settlement;
    // Any direction other than LEFT is shown on the right.
    return line.dir === 'LEFT' ? E_STORY_DIALOG_STATE.left : E_STORY_DIALOG_STATE.right;
  }

  private get flow() {
    // Follows movieId, so the same expression gives another row once pickLine has moved on.
    return mgrCfg.get_from_story_play_db(this.movieId ?? 0);
  }

  private onTapBg(): void {
    const { left, right, ready } = E_STORY_DIALOG_STATE;
    // Only a line can be tapped away. At a choice the background does nothing, and the player has
    // to pick an answer.
    if ([left, right].includes(this.states.getCurState())) this.states.setNextState(ready);
  }

  private showLine(side: StorySide): void {
    // The row is sure to exist: pickLine enters the left and right states only after it has found
    // it.
    const line = mgrCfg.get_from_movie_db(this.movieId!)!;
    this.showBackground(line.bgTexture);
    this.speaker = side;
    side.show(line);
    if (line.bgmSoundId) mgrSound.play(line.bgmSoundId);
    if (line.sfxSoundId) mgrSound.play(line.sfxSoundId);
  }

  /** Whoever asks a question stays, with the question, until it is answered. */
  private leaveLine(): void {
    // Runs before ready picks the next row, so the flow still belongs to the line on show and its
    // successor can be looked at in advance.
    const next = mgrCfg.get_from_story_play_db(this.flow?.nextMovieId ?? 0);
    if (!next?.canSelectMovieIds.length) this.speaker?.leave();
  }

  private showBackground(path: string): void {
    // Lines in a row with the same picture neither load it again nor fade it.
    if (path === this.bgTexture) return;
    this.bgTexture = path;
    const fadeTo = (alpha: number) => CustomTween.to(this.imageBg, { alpha }, MOVE_MS).start();
    if (!path) {
      // A line without a picture fades the old one out.
      fadeTo(0);
      return;
    }
    // Hidden at once and faded in from the load callback, so the player does not see the change of
    // texture.
    this.imageBg.alpha = 0;
    loadImg(this.imageBg, path, false, () => fadeTo(1));
  }

  // ---- answers

  private showAnswers(): void {
    // The speaker has stayed on for the question, but a tap on the background has no effect now,
    // so the invitation to tap goes.
    this.speaker?.inviteTap(false);
    const labels = [this.labelContent1, this.labelContent2];
    for (const [index, { __node }] of this.answers.entries()) {
      // Answer, score and button share one index. An answer without a row gets an empty text.
      const answerId = this.flow?.canSelectMovieIds[index] ?? 0;
      labels[index].text = mgrCfg.get_from_movie_db(answerId, 'desc') ?? '';
      __node.visible = true;
      __node.scale(0);
      CustomTween.to(__node, scaled(1), MOVE_MS, Ease.backOut).start();
    }
  }

  private hideAnswers(): void {
    // Makes up for the leave that leaveLine held back while the question stood.
    this.speaker?.leave();
    for (const { __node } of this.answers) {
      // The buttons stay visible until they have shrunk, and only then are switched off.
      CustomTween.to(__node, scaled(0), MOVE_MS, Ease.backOut)
        .callback(() => {
          __node.visible = false;
        })
        .start();
    }
  }

  private choose(index: number): void {
    const { option, ready } = E_STORY_DIALOG_STATE;
    // A set chosenMovieId marks the question as answered, so a second tap before the state changes
    // does not add to the score again.
    if (this.states.getCurState() !== option || this.chosenMovieId) return;
    this.score += this.flow?.scores[index] ?? 0;
    this.chosenMovieId = this.flow?.canSelectMovieIds[index] ?? 0;
    this.states.setNextState(ready);
  }

  // ---- the end

  /** Once only: whoever waits for the end may start something with it. */
  private end(tell: () => void): void {
    if (this.bEnded) return;
    this.bEnded = true;
    this.touchEnabled = false;
    CustomTween.to(this, { alpha: 0 }, MOVE_MS)
      .callback(() => this.closeDialog(true))
      .start();
    // Called right after the fade has been started, not after it, so the callback runs while the
    // dialog is still on stage.
    tell();
  }
}
