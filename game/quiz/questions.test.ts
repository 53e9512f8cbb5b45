/*
 * These tests draw many questions of each kind from a seeded source of chance and check rules that
 * must hold for all of them. The number questions are recalculated apart from the generators, and
 * their wrong answers are held to a range and to an even spread above and below the right one.
 * Series, comparisons, clocks, pinyin and prepared rows have checks of their own. `ask` connects a
 * kind to a row of `question_db`, since questions are made from a row's id.
 */
import { afterAll, beforeAll, expect, test, vi } from 'vitest';
import { seeded } from '../../dev/chance';
import { mgrCfg, toolsState } from '../../script/qzframework';
import { freshGame } from '../testing/freshGame';
import { answerQuestionByQuestion, type LearnQuestion, randomOneQuestion } from './questions';
import { E_QUESTION_TYPE as TYPE } from './questionTypes';

beforeAll(() => {
  freshGame([]);
});
afterAll(() => vi.restoreAllMocks());

/**
 * For an even chance, the share among 300 draws strays by about 0.03, so the tolerance of 0.1
 * further down leaves more than three times that.
 */
const TIMES = 300;

/** Many questions of a kind, from an even spread of chances. */
function ask(type: TYPE): LearnQuestion[] {
  // Stays 0 until a row of the wanted kind turns up, and the first match is kept by returning true
  // from then on.
  let questionId = 0;
  mgrCfg.forDb_from_question_db((_key, row) => {
    if (row.type === type) questionId = row.id;
    return questionId > 0;
  });
  // Seeded anew at each call, so a kind gets the same questions whichever tests ran before.
  toolsState.chance = seeded(7);
  return Array.from({ length: TIMES }, () => randomOneQuestion(questionId)!);
}

/**
 * Worked out here and not taken from the generators, so a mistake in them shows.
 */
const CALCULATE = {
  ADD: (a: number, b: number) => a + b,
  SUB: (a: number, b: number) => a - b,
  MUL: (a: number, b: number) => a * b,
  DIV: (a: number, b: number) => a / b,
};
/**
 * Narrows the three parameters to numbers, which holds only for the kinds listed in the table
 * below.
 */
type Sum = LearnQuestion & Record<`param${1 | 2 | 3}`, number>;
type Answer = (question: Sum) => number;
const calculated: Answer = ({ sign, param1, param2 }) => CALCULATE[sign](param1, param2);

/**
 * Finds the answer that differs from the right one; the cast limits it to kinds answered with
 * numbers.
 */
const wrongOf = ({ answer1, answer2, realAnswer }: LearnQuestion) =>
  (answer1 === realAnswer ? answer2 : answer1) as number;

test.each<[string, TYPE, Answer, [lowest: number, highest: number], slip: number]>([
  ['things to count', TYPE.shushu, ({ param1, param2 }) => param1 + param2, [6, 12], 1],
  ['small sums', TYPE.addAndSubLess10, calculated, [0, 18], 3],
  ['small products', TYPE.mulAndDivLess10, calculated, [1, 81], 10],
  ['sums', TYPE.addAndSubGreater10, calculated, [0, 198], 100],
  ['products', TYPE.mulAndDivGreater10, calculated, [1, 99 * 99], 1000],
  ['way round a triangle', TYPE.trianglePerimeter, (q) => q.param1 + q.param2 + q.param3, [20, 34], 10],
  ['triangles', TYPE.triangleArena, ({ param1, param2 }) => (param1 * param2) / 2, [18, 50], 10],
  ['way round a rectangle', TYPE.rectanglePerimeter, (q) => 2 * (q.param1 + q.param2), [18, 40], 10],
  ['rectangles', TYPE.rectangleArena, ({ param1, param2 }) => param1 * param2, [18, 100], 10],
  ['way round a parallelogram', TYPE.parallelogramPerimeter, (q) => 2 * (q.param1 + q.param2), [18, 40], 10],
  ['parallelograms', TYPE.parallelogramArena, ({ param1, param3 }) => param1 * param3, [12, 90], 10],
])('%s', (_name, type, answer, [lowest, highest], slip) => {
  // Collects the sides on which the right answer came up. Both must occur, or a player could
  // always tap the same one.
  const sides = new Set<number>();
  for (const question of ask(type)) {
    const right = question.realAnswer as number;
    expect(answer(question as Sum)).toBe(right);
    // The bounds follow from the draws: sums of two numbers up to 99 reach 198, and 0 comes from
    // subtracting equal numbers. Whole numbers also prove that divisions and triangle areas leave
    // no remainder.
    expect(right >= lowest && right <= highest && Number.isInteger(right)).toBe(true);
    const isLeft = answerQuestionByQuestion(question, 1);
    expect(answerQuestionByQuestion(question, 2)).toBe(!isLeft);
    const off = Math.abs(wrongOf(question) - right);
    // The wrong answer must be at least 1 off. Where a kind has two signs, `slip` is the larger of
    // their limits, such as 3 for small sums, where ADD allows 1 and SUB 3.
    expect(off > 0 && off <= slip).toBe(true);
    sides.add(isLeft ? 1 : 2);
  }
  expect(sides.size).toBe(2);
});

test.each([
  TYPE.shushu,
  TYPE.addAndSubLess10,
  TYPE.mulAndDivLess10,
  TYPE.trianglePerimeter,
  TYPE.rectanglePerimeter,
  TYPE.parallelogramPerimeter,
  TYPE.triangleArena,
  TYPE.rectangleArena,
  TYPE.parallelogramArena,
  TYPE.addAndSubGreater10,
  TYPE.mulAndDivGreater10,
  TYPE.time,
  TYPE.series,
])('of two numbers in a question of type %i, the smaller is right as often as the larger', (type) => {
  // What is 0 has nothing below it.
  const questions = ask(type).filter(({ realAnswer }) => realAnswer !== 0);
  // A wrong answer below 0 would give itself away, as no right one is negative.
  expect(questions.filter((question) => wrongOf(question) < 0)).toEqual([]);
  const larger = questions.filter((question) => (question.realAnswer as number) > wrongOf(question));
  // The share of questions with the larger number right must lie between 0.4 and 0.6.
  expect(Math.abs(larger.length / questions.length - 0.5)).toBeLessThan(0.1);
});

test('a triangle with legs of 6 and 8 has a long side of 10', () => {
  // 36 + 64 = 100, so the long side is exactly 10 and the way round is 6 + 8 + 10 = 24.
  const right = ask(TYPE.trianglePerimeter).find(({ param1, param2 }) => param1 === 6 && param2 === 8)!;
  expect(right).toMatchObject({ param3: 10, realAnswer: 24 });
});

test('every kind of question comes up at some level, and no exam asks what was never practised', () => {
  const practised = new Set<number>();
  mgrCfg.forDb_from_learn_level_db((_key, { practicenQuestionTypes, examinationQuestionTypes }) => {
    // Each kind in a level's exam must be among the kinds practised at that same level.
    expect(practicenQuestionTypes).toEqual(expect.arrayContaining([...examinationQuestionTypes]));
    for (const type of practicenQuestionTypes) practised.add(type);
  });
  // 20 is also the number of entries in the table of generators, so a kind that no level practises
  // would show here.
  expect(practised.size).toBe(20);
  for (const type of practised) expect(ask(type)[0].realAnswer).toBeDefined();
});

test('series go on by one of three rules', () => {
  // Keyed by the text shown, with the next term as the value. The four samples cover both starts
  // of the sum rule (0 and 1), a step of 5 from 0, and doubling from 3.
  const seen = Object.fromEntries(ask(TYPE.series).map(({ param1, realAnswer }) => [param1, realAnswer]));
  expect(seen).toMatchObject({ '0,1,1,2,?': 3, '1,1,2,3,?': 5, '0,5,10,?': 15, '3,6,12,?': 24 });
});

test('comparisons, clocks, words and prepared questions', () => {
  for (const { param1, param2, answer1, answer2, realAnswer } of ask(TYPE.number_compare)) {
    // Strictly greater, so two equal numbers make "false" the right answer.
    expect(realAnswer).toBe((param1 as number) > (param2 as number));
    expect(answer1).toBe(!answer2);
  }
  const { answer1, answer2, realAnswer } = ask(TYPE.time)[0];
  // Both answers are in seconds, and their distance must be 5 to 10 minutes.
  const minutes = Math.abs((answer1 as number) - (answer2 as number)) / 60;
  expect(realAnswer).toBe(toolsState._debugTime);
  expect(minutes >= 5 && minutes <= 10).toBe(true);
  for (const type of [TYPE.pinyin2word, TYPE.word2pinyin, TYPE.Word2pinyin, TYPE.pinyin2Word]) {
    for (const question of ask(type)) {
      // `toBe` compares the row objects themselves, just as the judging of an answer does.
      expect(question.param1).toBe(question.realAnswer);
      expect([question.answer1, question.answer2]).toContain(question.realAnswer);
    }
  }
  for (const type of [TYPE.shitu, TYPE.pic_law]) {
    const question = ask(type)[0];
    // Prepared rows bring their own answers, so this checks the table: exactly one side must equal
    // the right answer.
    expect([1, 2].filter((index) => answerQuestionByQuestion(question, index))).toHaveLength(1);
  }
  // An id without a generator yields nothing and doesn't throw.
  expect(randomOneQuestion(999)).toBeUndefined();
});
