/*
 * Makes questions with two answers and judges them. `randomOneQuestion` looks up the kind of a row
 * and runs the generator for it. Most generators draw parameters, work out the right answer,
 * derive a wrong one and hand both to `ask`, which shuffles the sides; prepared questions are
 * copied from their row instead. The functions keep no state: a question carries its own right
 * answer, and `answerQuestionByQuestion` compares the chosen side with that.
 */
import { mgrCfg, pickOne, type Row, random, rowsOf, time } from '../../script/qzframework';
import { E_QUESTION_TYPE as TYPE } from './questionTypes';

export type PinyinRow = Row<'pinyin_db'>;
/** A number, a truth, seconds since 1970, a cell of the question's row, or a row of the pinyin tables. */
export type QuestionValue = number | boolean | string | PinyinRow;
export type Sign = 'ADD' | 'SUB' | 'MUL' | 'DIV';

/** A question with two answers, left and right. */
export interface LearnQuestion {
  /** The row of `question_db` that it was made from. */
  questionId: number;
  /**
   * What the parameters hold depends on the kind: numbers for sums and shapes, a text for series,
   * a table row for pinyin, and an empty string where unused.
   */
  param1: QuestionValue;
  param2: QuestionValue;
  param3: QuestionValue;
  /**
   * Has a meaning only for sums and products; other kinds carry the default 'ADD'.
   */
  sign: Sign;
  answer1: QuestionValue;
  answer2: QuestionValue;
  /**
   * Must be the same value as one of the two answers, for rows the very same object, because
   * judging uses `===`.
   */
  realAnswer: QuestionValue;
  showType: number;
}

type Generator = (questionId: number) => LearnQuestion;
type Params = Partial<Pick<LearnQuestion, 'param1' | 'param2' | 'param3' | 'sign'>>;

/**
 * `random()` gives a fraction. The draws below rely on `random(n)` giving a whole number from 1 to
 * n, and on `random(a, b)` including both ends.
 */
const coin = () => random() > 0.5;

/** A wrong number, above or below the right one alike: else the smaller would always be right. */
const near = (right: number, slip: number) =>
  right > 0 && coin() ? right - random(Math.min(slip, right)) : right + random(slip);

/**
 * Fills each field, so a generator need name only the parameters it uses.
 */
export function getDefaultQuestion(questionId: number): LearnQuestion {
  return {
    questionId,
    param1: '',
    param2: '',
    param3: '',
    sign: 'ADD',
    answer1: '',
    answer2: '',
    realAnswer: '',
    showType: 1,
  };
}

/** The right answer comes left or right. */
function ask(questionId: number, params: Params, right: QuestionValue, wrong: QuestionValue): LearnQuestion {
  // Shuffled here once for the drawn questions, so a generator needn't care about sides.
  const [answer1, answer2] = coin() ? [right, wrong] : [wrong, right];
  const showType = mgrCfg.get_from_question_db(questionId, 'answerType') ?? 1;
  return { ...getDefaultQuestion(questionId), ...params, answer1, answer2, realAnswer: right, showType };
}

/** All that is asked and answered stands in the row. */
function fromRow(questionId: number): LearnQuestion {
  // A row is certain here, since `randomOneQuestion` has already read its type to choose this
  // generator.
  const row = mgrCfg.get_from_question_db(questionId)!;
  return {
    ...getDefaultQuestion(questionId),
    param1: row.parm1,
    param2: row.parm2,
    answer1: row.answer1,
    answer2: row.answer2,
    realAnswer: row.realAnswer,
    showType: row.answerType,
  };
}

const randomShituQuestion = fromRow;
const randomPicLawQuestion = fromRow;

function randomShushuQuestion(questionId: number): LearnQuestion {
  const param1 = random(3, 6);
  const param2 = random(3, 6);
  const right = param1 + param2;
  // With 3 and 5 the right answer is 8 and the wrong one 7 or 9.
  return ask(questionId, { param1, param2 }, right, near(right, 1));
}

// ---- sums

/** How far off the wrong answer may be, by the sign. */
type Slips<Signs extends Sign> = Record<Signs, number>;

function addOrSub(questionId: number, highest: number, slips: Slips<'ADD' | 'SUB'>): LearnQuestion {
  const sign = coin() ? 'ADD' : 'SUB';
  const drawn = [random(highest), random(highest)];
  // The larger number goes first, so a difference is never negative: 3 and 8 become 8 - 3 = 5.
  const [param1, param2] = sign === 'ADD' ? drawn : drawn.sort((a, b) => b - a);
  const right = sign === 'ADD' ? param1 + param2 : param1 - param2;
  // For a difference of 2 and a slip of 3, a lower wrong answer is 1 or 0, as the step down is
  // capped at the right answer. For 0 the wrong answer lies above.
  return ask(questionId, { param1, param2, sign }, right, near(right, slips[sign]));
}

/**
 * Products and quotients have separate limits, because the division multiplies its two draws into
 * the number that is shown.
 */
function mulOrDiv(
  questionId: number,
  highestFactor: number,
  highestDivisor: number,
  slips: Slips<'MUL' | 'DIV'>,
): LearnQuestion {
  if (coin()) {
    const param1 = random(highestFactor);
    const param2 = random(highestFactor);
    const right = param1 * param2;
    return ask(questionId, { param1, param2, sign: 'MUL' }, right, near(right, slips.MUL));
  }
  // Built backwards from the result, so it has no remainder and the divisor is at least 1: 7 and 6
  // are shown as 42 ÷ 6.
  const right = random(highestDivisor);
  const param2 = random(highestDivisor);
  return ask(questionId, { param1: right * param2, param2, sign: 'DIV' }, right, near(right, slips.DIV));
}

/**
 * A limit of 9 gives sums up to 18, with a wrong sum just 1 off and a wrong difference up to 3
 * off.
 */
const randomSubAndAddLess10: Generator = (id) => addOrSub(id, 9, { ADD: 1, SUB: 3 });
const randomSubAndAddLess100: Generator = (id) => addOrSub(id, 99, { ADD: 100, SUB: 30 });
const randomMulAndDivLess10: Generator = (id) => mulOrDiv(id, 9, 10, { MUL: 10, DIV: 5 });
/**
 * The slips grow with the results: products reach 99 * 99 = 9801, quotients only 100.
 */
const randomMulAndDivLess100: Generator = (id) => mulOrDiv(id, 99, 100, { MUL: 1000, DIV: 50 });

// ---- shapes

/** Sides of a shape; `param3` is the longest side of the triangle and the height of the parallelogram. */
interface Sides {
  param1: number;
  param2: number;
  param3: number;
}

function drawTriangle(): Sides {
  const param1 = random(6, 10);
  // The second leg is 6, 8 or 10. Being even, it makes half the product whole: 7 * 8 / 2 = 28.
  const param2 = 2 * random(3, 5);
  // Rounded down to a whole length: legs of 7 and 8 give 10.63, shown and added up as 10.
  return { param1, param2, param3: Math.floor(Math.hypot(param1, param2)) };
}

function drawRectangle(): Omit<Sides, 'param3'> {
  const param1 = random(6, 10);
  // From half the first side up to its full length, so the shape is never too flat to draw: for 7
  // the other side is 4 to 7.
  return { param1, param2: random(Math.ceil(param1 / 2), param1) };
}

function drawParallelogram(): Sides {
  const { param1, param2 } = drawRectangle();
  // The height stays below the slanted side, so the drawing can take the root of side² - height²
  // and still gets a lean. For a side of 5 the height is 3 or 4.
  return { param1, param2, param3: random(Math.ceil(param2 / 2), param2 - 1) };
}

/** Makes a generator from how the sides are drawn and what is asked about them. */
const aboutShape =
  <S extends Params>(drawSides: () => S, measure: (sides: S) => number): Generator =>
  (questionId) => {
    // Drawn once and used for both the picture and the measure, so the two always agree.
    const sides = drawSides();
    const right = measure(sides);
    return ask(questionId, sides, right, near(right, 10));
  };

/**
 * Leaves `param3` out: the height of a parallelogram adds nothing to the way round.
 */
const twiceTheSides = ({ param1, param2 }: Omit<Sides, 'param3'>) => 2 * (param1 + param2);

const randomTrianglePerimeter = aboutShape(
  drawTriangle,
  (sides) => sides.param1 + sides.param2 + sides.param3,
);
const randomTriangleArena = aboutShape(drawTriangle, (sides) => (sides.param1 * sides.param2) / 2);
const randomRectangPerimeter = aboutShape(drawRectangle, twiceTheSides);
const randomRectangArena = aboutShape(drawRectangle, (sides) => sides.param1 * sides.param2);
const randomParallelogramPerimeter = aboutShape(drawParallelogram, twiceTheSides);
/**
 * Base times height and not times the side: 8, 6 and 4 give 32.
 */
const randomParallelogramArena = aboutShape(drawParallelogram, (sides) => sides.param1 * sides.param3);

// ---- clock, series, comparison

function randomTimeQuestion(questionId: number): LearnQuestion {
  const now = time();
  // 5 to 10 minutes in seconds, the unit of `time()`, so the two clocks differ visibly.
  const slip = random(5, 10) * 60;
  return ask(questionId, {}, now, coin() ? now - slip : now + slip);
}

/** Three terms or four, and the next one. */
function drawSeries(): number[] {
  const form = random(3);
  if (form === 1) {
    const start = random(0, 5);
    const step = random(5);
    // Start 2 and step 3 give 2, 5, 8 and then 11. The step is at least 1, so the terms always
    // rise.
    return [0, 1, 2, 3].map((place) => start + place * step);
  }
  if (form === 2) {
    const start = random(4);
    const factor = random(2, 4);
    // Start 3 and factor 2 give 3, 6, 12 and then 24.
    return [0, 1, 2, 3].map((place) => start * factor ** place);
  }
  const start = random(0, 1);
  // From the third term on, each is the sum of the two before it: 0, 1, 1, 2, 3 or 1, 1, 2, 3, 5.
  return [start, 1, start + 1, start + 2, 2 * start + 3];
}

function randomSeriesQuestion(questionId: number): LearnQuestion {
  const terms = drawSeries();
  // Takes the last term off before the rest is joined; otherwise the text would give the answer
  // away.
  const right = terms.pop()!;
  return ask(questionId, { param1: `${terms.join()},?` }, right, near(right, 10));
}

function randomCompareQuestion(questionId: number): LearnQuestion {
  const param1 = random(1, 100);
  const param2 = random(1, 100);
  // The second condition is the exact opposite of the first, so for 40 and 40 the right answer is
  // false and the wrong one true.
  return ask(questionId, { param1, param2 }, param1 > param2, param1 <= param2);
}

// ---- pinyin

const aboutWord =
  (tableName: 'pinyin_db' | 'pinyin_word_db'): Generator =>
  (questionId) => {
    const rows = rowsOf(tableName);
    const right = pickOne(rows);
    return ask(questionId, { param1: right }, right, pickOne(rows));
  };

const randomPinyin2word = aboutWord('pinyin_db');
const randomword2pinyin = aboutWord('pinyin_db');
/**
 * Both directions of a pair draw alike from the same table; only the type in the question's row
 * tells them apart.
 */
const randomWord2pinyin = aboutWord('pinyin_word_db');
const randompinyin2Word = aboutWord('pinyin_word_db');

/**
 * A kind that is missing here has no questions. The `undefined` in the type makes the lookup allow
 * for that.
 */
const GENERATORS: Record<number, Generator | undefined> = {
  [TYPE.shushu]: randomShushuQuestion,
  [TYPE.shitu]: randomShituQuestion,
  [TYPE.addAndSubLess10]: randomSubAndAddLess10,
  [TYPE.mulAndDivLess10]: randomMulAndDivLess10,
  [TYPE.trianglePerimeter]: randomTrianglePerimeter,
  [TYPE.rectanglePerimeter]: randomRectangPerimeter,
  [TYPE.parallelogramPerimeter]: randomParallelogramPerimeter,
  [TYPE.triangleArena]: randomTriangleArena,
  [TYPE.rectangleArena]: randomRectangArena,
  [TYPE.parallelogramArena]: randomParallelogramArena,
  [TYPE.addAndSubGreater10]: randomSubAndAddLess100,
  [TYPE.mulAndDivGreater10]: randomMulAndDivLess100,
  [TYPE.time]: randomTimeQuestion,
  [TYPE.series]: randomSeriesQuestion,
  [TYPE.pic_law]: randomPicLawQuestion,
  [TYPE.number_compare]: randomCompareQuestion,
  [TYPE.pinyin2word]: randomPinyin2word,
  [TYPE.word2pinyin]: randomword2pinyin,
  [TYPE.Word2pinyin]: randomWord2pinyin,
  [TYPE.pinyin2Word]: randompinyin2Word,
};

/** A new question from a row of `question_db`; nothing for a kind that isn't known. */
export function randomOneQuestion(questionId: number): LearnQuestion | undefined {
  // An id without a row falls back to kind 0, and the optional call turns a kind without a
  // generator into `undefined`.
  return GENERATORS[mgrCfg.get_from_question_db(questionId, 'type') ?? 0]?.(questionId);
}

/** `index`: 1 left, 2 right; anything else is wrong. */
export function answerQuestionByQuestion(question: LearnQuestion, index: number): boolean {
  const { answer1, answer2, realAnswer } = question;
  // `===` compares numbers, truths and texts by value but pinyin rows by identity, so a copied row
  // would no longer count as right.
  return (index === 1 && answer1 === realAnswer) || (index === 2 && answer2 === realAnswer);
}
