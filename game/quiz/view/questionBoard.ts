/*
 * Draws a quiz question and its two answers on a blackboard, for the dialogs that extend it. A
 * question's config row supplies title, type and some of the pictures, while the question object
 * carries the numbers and the answers. The type picks a drawing from a table; the drawing empties
 * the content box, fills it, and then has both answer boxes refilled. Marks for selected, right
 * and wrong stay on the board between questions, so they are hidden before a new question is
 * drawn.
 */
import { type Label, Node2D } from '../../../engine/2d';
import {
  ANIMATION_ID,
  formatFullTime,
  Layout,
  layoutH,
  mgrCfg,
  type ScaleButton,
} from '../../../script/qzframework';
import { DialogBase, mgrDirector, nodeNames } from '../../../script/qzframework/view';
import type { RoleAvatar } from '../../avatar/roleAvatar';
import type { LearnQuestion, PinyinRow, QuestionValue } from '../questions';
import { E_QUESTION_TYPE as TYPE } from '../questionTypes';
import { drawParallelogram, drawRectangle, drawTriangle } from './boardShapes';
import { createPicture, createPinyin, createText, LOOK } from './boardText';
import { vQuestionTime } from './vQuestionTime';

const SIGNS = { ADD: '+', SUB: '-', MUL: 'x', DIV: '÷' };
const ANSWER_PICTURE = 68;
const PATTERN_PICTURE = 45;
const PATTERN_TOP = 50;
const COMPARISON_Y = 50;
/** Seconds in which she bows over her paper. */
const POSE_FADE = 0.3;
/** Height of the room's gauge bar, above which the board lies. */
const BAR_HEIGHT = 156;

const iconOf = (itemId: unknown) => mgrCfg.get_from_item_template_db(Number(itemId), 'icon');
/**
 * The cast checks nothing at run time: the value has to be a pinyin row already, or the word comes
 * out undefined.
 */
const wordOf = (row: QuestionValue) => (row as PinyinRow).word;

/**
 * Loops over a copy, because a child that leaves its parent on destroy would shift the live list
 * and make the loop skip its neighbour. Gives the area back, so that callers can fill it in the
 * same expression.
 */
function clear(area: Node2D): Node2D {
  for (const child of [...area.children]) child.destroy();
  return area;
}

/** How things to count lie on the board: two rows of them. */
export interface CountingLayout {
  /**
   * Side of one picture, before the zoom.
   */
  size: number;
  /**
   * Distance from one picture's start to the next one's; 53 with a size of 50 leaves a gap of 3.
   */
  pitch: number;
  /**
   * Heights at which the upper and the lower row start, before the zoom.
   */
  tops: [number, number];
  /** Enlarges both rows, so that they fill the board. */
  zoom: number;
}

/**
 * Subclasses join these names to their own list. The fields below repeat them without the prefix,
 * odd spellings such as spriteRighGou included, so a name has to change in both places.
 */
export const BOARD_NODES = nodeNames(`
  CC_boxBlackBoard CC_labelTitle CC_boxContent CC_buttonLeftClick CC_boxLeftAnswer CC_buttonRightClick
  CC_boxRightAnswer CC_spriteLeftSelected CC_spriteRightSelected CC_spriteLeftGou CC_spriteRighGou
  CC_spriteLeftCha CC_spriteRightCha
`);

/** The board that shows a question and its two answers: practice and exam have one each. */
export abstract class QuestionBoard extends DialogBase<{ roleAvatar?: RoleAvatar }> {
  boxBlackBoard!: Node2D;
  labelTitle!: Label;
  boxContent!: Node2D;
  buttonLeftClick!: ScaleButton;
  boxLeftAnswer!: Node2D;
  buttonRightClick!: ScaleButton;
  boxRightAnswer!: Node2D;
  spriteLeftSelected!: Node2D;
  spriteRightSelected!: Node2D;
  spriteLeftGou!: Node2D;
  spriteRighGou!: Node2D;
  spriteLeftCha!: Node2D;
  spriteRightCha!: Node2D;

  /**
   * A subclass may replace this to fit a board of another size.
   */
  protected readonly counting: CountingLayout = { size: 50, pitch: 53, tops: [15, 75], zoom: 1.1 };

  /**
   * The arrows look up the method when they are called, so a subclass that overrides a drawing is
   * respected. A type without an entry here makes drawQuestion fail, so a new question type needs
   * its line.
   */
  private readonly drawings: Record<number, (question: LearnQuestion) => void> = {
    [TYPE.shushu]: (question) => this.createShushu(question),
    [TYPE.shitu]: (question) => this.createShitu(question),
    [TYPE.addAndSubLess10]: (question) => this.createAddSubMulDiv(question),
    [TYPE.mulAndDivLess10]: (question) => this.createAddSubMulDiv(question),
    [TYPE.addAndSubGreater10]: (question) => this.createAddSubMulDiv(question),
    [TYPE.mulAndDivGreater10]: (question) => this.createAddSubMulDiv(question),
    [TYPE.trianglePerimeter]: (question) => this.createTrigle(question),
    [TYPE.triangleArena]: (question) => this.createTrigle(question),
    [TYPE.rectanglePerimeter]: (question) => this.createRect(question),
    [TYPE.rectangleArena]: (question) => this.createRect(question),
    [TYPE.parallelogramPerimeter]: (question) => this.createParallelogram(question),
    [TYPE.parallelogramArena]: (question) => this.createParallelogram(question),
    [TYPE.time]: (question) => this.createTime(question),
    [TYPE.series]: (question) => this.createSeriesQuestion(question),
    [TYPE.pic_law]: (question) => this.createPicLawQuestion(question),
    [TYPE.number_compare]: (question) => this.createCompareQuestion(question),
    [TYPE.pinyin2word]: (question) => this.createPinyin2word(question),
    [TYPE.word2pinyin]: (question) => this.createword2Pinyin(question),
    [TYPE.Word2pinyin]: (question) => this.createword2Pinyin(question),
    [TYPE.pinyin2Word]: (question) => this.createPinyin2word(question),
  };

  /** She writes while a question is open. */
  protected get roleAvatar(): RoleAvatar | undefined {
    return this.context.roleAvatar;
  }

  /**
   * Puts the middle of the board's lower edge on top of the bar: on a stage 1136 high that is y =
   * 980. With this anchor the board's upper edge is y minus height, which other layout code may
   * count on.
   */
  protected placeBoard(): void {
    Layout.widget(0.5, mgrDirector.height - BAR_HEIGHT, this.boxBlackBoard, { x: 0.5, y: 1 });
  }

  protected drawQuestion(question: LearnQuestion): void {
    for (const marks of [this.selections, this.ticks, this.crosses])
      for (const mark of marks) mark.visible = false;
    // The row must exist: an unknown question id fails here, when the marks are already hidden but
    // the old drawing still stands.
    const { title, type } = mgrCfg.get_from_question_db(question.questionId)!;
    this.labelTitle.text = title;
    this.drawings[type](question);
    this.roleAvatar?.playAnimation(ANIMATION_ID.xiezi, POSE_FADE);
  }

  // ---- marks on the answers, left and right

  protected get selections(): [Node2D, Node2D] {
    // This pair and the two below run left, right, so answer number 1 or 2 finds its mark at index
    // - 1.
    return [this.spriteLeftSelected, this.spriteRightSelected];
  }
  protected get ticks(): [Node2D, Node2D] {
    return [this.spriteLeftGou, this.spriteRighGou];
  }
  protected get crosses(): [Node2D, Node2D] {
    return [this.spriteLeftCha, this.spriteRightCha];
  }

  /**
   * Takes the answer number: 1 lights the left mark and puts out the right one, 2 the reverse, and
   * any other number puts out both.
   */
  protected select(index: number): void {
    for (const [side, mark] of this.selections.entries()) mark.visible = side === index - 1;
  }

  // ---- drawings

  private showAnswers(
    { answer1, answer2 }: LearnQuestion,
    create: (answer: QuestionValue) => Node2D = (answer) => createText(answer),
  ): void {
    const areas: [Node2D, QuestionValue][] = [
      [this.boxLeftAnswer, answer1],
      [this.boxRightAnswer, answer2],
    ];
    // With the anchor in its middle, an answer of any size sits centred in its box.
    for (const [area, answer] of areas) {
      const node = clear(area).addChild(create(answer));
      Object.assign(node, { anchorX: 0.5, anchorY: 0.5 }).pos(area.width / 2, area.height / 2);
    }
  }

  /**
   * Sets the height only; the place across the box is left to layoutH, which therefore runs after
   * the text has been added.
   */
  private showLine(text: unknown, y = this.boxContent.height / 2): void {
    const area = clear(this.boxContent);
    area.addChild(createText(text)).y = y;
    layoutH(area);
  }

  createShushu(question: LearnQuestion): void {
    const area = clear(this.boxContent);
    const { parm1, parm2 } = mgrCfg.get_from_question_db(question.questionId)!;
    const { size, pitch, tops, zoom } = this.counting;
    // The height repeats the upper margin below the lower row: 15 + 75 + 50 = 140, where the lower
    // row ends at 125. Scaling about the middle then keeps both rows centred.
    const things = area.addChild(new Node2D()).size(area.width, tops[0] + tops[1] + size);
    Object.assign(things, { anchorX: 0.5, anchorY: 0.5 })
      .pos(area.width / 2, area.height / 2)
      .scale(zoom);
    const rows = [
      [parm1, Number(question.param1), tops[0]],
      [parm2, Number(question.param2), tops[1]],
    ] as const;
    for (const [picture, count, top] of rows) {
      // Centres the row: 4 things at a pitch of 53 take 212, so in a width of 400 they start at
      // 200 - 106 = 94.
      const left = area.width / 2 - (pitch * count) / 2;
      // A count of zero, or one that is no number, leaves the row empty.
      for (let i = 0; i < count; i++)
        things.addChild(createPicture(picture, size)).pos(left + pitch * i, top);
    }
    this.showAnswers(question);
  }

  createShitu(question: LearnQuestion): void {
    const area = clear(this.boxContent);
    const { parm1, parm2 } = mgrCfg.get_from_question_db(question.questionId)!;
    // The pivot in the picture's middle, 34 of 68, lets the common y below mean its centre and not
    // its upper edge.
    const picture = (path: string) => {
      const node = createPicture(path, ANSWER_PICTURE);
      return Object.assign(node, { pivotX: ANSWER_PICTURE / 2, pivotY: ANSWER_PICTURE / 2 });
    };
    for (const node of [picture(parm1), createText('+'), picture(parm2), createText('=?')])
      area.addChild(node).y = area.height / 2;
    layoutH(area);
    // The answers are picture paths here, not numbers to be written out.
    this.showAnswers(question, (answer) => createPicture(String(answer), ANSWER_PICTURE));
  }

  createAddSubMulDiv(question: LearnQuestion): void {
    const { param1, param2, sign } = question;
    // With 7, MUL and 8 the line reads "7 x 8=?".
    this.showLine(`${param1} ${SIGNS[sign]} ${param2}=?`);
    this.showAnswers(question);
  }

  /**
   * Serves perimeter and area alike: the figure gets the three numbers but not the type of the
   * question. The rectangle and the parallelogram work the same way.
   */
  createTrigle(question: LearnQuestion): void {
    const { param1, param2, param3 } = question;
    drawTriangle(clear(this.boxContent), Number(param1), Number(param2), Number(param3));
    this.showAnswers(question);
  }

  createRect(question: LearnQuestion): void {
    drawRectangle(clear(this.boxContent), Number(question.param1), Number(question.param2));
    this.showAnswers(question);
  }

  createParallelogram(question: LearnQuestion): void {
    const { param1, param2, param3 } = question;
    drawParallelogram(clear(this.boxContent), Number(param1), Number(param2), Number(param3));
    this.showAnswers(question);
  }

  /**
   * The clock face shows the right answer itself and takes it as it is, while the formatter needs
   * a thousand times the value: an answer of 34200 goes in as 34200000.
   */
  createTime(question: LearnQuestion): void {
    const area = clear(this.boxContent);
    area
      .addChild(new vQuestionTime({ time: Number(question.realAnswer) }))
      .pos(area.width / 2, area.height / 2);
    this.showAnswers(question, (time) => createText(formatFullTime(Number(time) * 1000, '%H:%TM')));
  }

  createSeriesQuestion(question: LearnQuestion): void {
    this.showLine(question.param1);
    this.showAnswers(question);
  }

  createCompareQuestion(question: LearnQuestion): void {
    // The line gets a fixed height instead of the middle of the box.
    this.showLine(`${question.param1}>${question.param2}?`, COMPARISON_Y);
    // Goes by truthiness: 0 reads as wrong and 1 as right, but the text "0" would count as right,
    // so the answers must be numbers or booleans.
    this.showAnswers(question, (answer) => createText(answer ? '正确' : '错误'));
  }

  createPicLawQuestion(question: LearnQuestion): void {
    const area = clear(this.boxContent);
    const { rule } = mgrCfg.get_from_question_db(question.questionId)!;
    // The rule lists item ids with a question mark for the gap, as in "12,15,?,15". Entries are
    // compared without trimming, so a blank beside the question mark would turn it into an item
    // id.
    for (const entry of rule.split(',')) {
      if (entry === '?') area.addChild(createText('?')).y = area.height / 2;
      else area.addChild(createPicture(iconOf(entry), PATTERN_PICTURE)).y = PATTERN_TOP;
    }
    layoutH(area);
    // Unlike in createShitu, the answers are item ids and need their icon looked up first.
    this.showAnswers(question, (itemId) => createPicture(iconOf(itemId), ANSWER_PICTURE));
  }

  createPinyin2word(question: LearnQuestion): void {
    const area = clear(this.boxContent);
    // Twice the usual size for the question; the same rows appear in the answers as words alone.
    const pinyin = createPinyin(question.param1 as PinyinRow, 2 * LOOK.pinyin.fontSize);
    area.addChild(pinyin).pos(area.width / 2, area.height / 2);
    this.showAnswers(question, (row) => createText(wordOf(row)));
  }

  createword2Pinyin(question: LearnQuestion): void {
    const area = clear(this.boxContent);
    // The question is the right answer's own word, so param1 is not needed here.
    const word = createText(wordOf(question.realAnswer), LOOK.large);
    area.addChild(word).pos(area.width / 2, area.height / 2);
    this.showAnswers(question, (row) => createPinyin(row as PinyinRow));
  }
}
