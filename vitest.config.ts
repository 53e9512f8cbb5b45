import { defineConfig } from 'vitest/config';
import { BaseSequencer, type TestSpecification } from 'vitest/node';

const folders = '{engine,script,sdk,game,tools,dev}';
/** A fresh clone doesn't know how long a file takes. Begun last, these would hold up the end. */
const LONGEST = [
  'test/screens',
  'test/mishaps',
  'test/firstPlay',
  'test/start',
  'test/site',
  'test/network',
  'test/monkey',
  'test/counter',
  'dev/longPlay/longPlay',
  'game/rankings/view/scenes',
];
/** Listens to whole songs in real time, so no other browser may draw meanwhile. */
const BEAT = 'test/beat.test.ts';

class LongestFirst extends BaseSequencer {
  override async sort(files: TestSpecification[]): Promise<TestSpecification[]> {
    const place = ({ moduleId }: TestSpecification) => {
      const index = LONGEST.findIndex((name) => moduleId.endsWith(`/${name}.test.ts`));
      return index < 0 ? LONGEST.length : index;
    };
    return (await super.sort(files)).sort((a, b) => place(a) - place(b));
  }
}

// Tests expect the game as delivered, also where a publisher has settings in `.env.local` and a channel of his own.
process.env.VITE_SDK_SETTINGS = '';
process.env.VITE_SDK_DEMO = '1';

// Far more time than any test takes, so that they pass on a busy machine too.
const rulesTimes = { testTimeout: 120_000, hookTimeout: 120_000 };
const browserTimes = {
  testTimeout: 600_000,
  hookTimeout: 600_000,
  expect: { poll: { timeout: 240_000 } },
};
const globalSetup = 'dev/beforeBrowserTests.ts';

export default defineConfig({
  test: {
    // The game logs much; that is of use only where a test has failed.
    silent: 'passed-only',
    projects: [
      {
        test: {
          name: 'browser',
          include: ['test/**/*.test.ts'],
          exclude: [BEAT],
          globalSetup,
          ...browserTimes,
        },
      },
      // These two run at the same time, after the others.
      {
        test: { name: 'beat', include: [BEAT], globalSetup, ...browserTimes, sequence: { groupOrder: 1 } },
      },
      {
        test: {
          name: 'rules',
          include: [`${folders}/**/*.test.ts`],
          ...rulesTimes,
          sequence: { groupOrder: 1 },
          // Every file loads the game anew: threads start sooner, and so does a library in one file in place of a thousand.
          pool: 'threads',
          deps: { optimizer: { ssr: { enabled: true, include: ['pixi.js'] } } },
        },
      },
    ],
    sequence: { sequencer: LongestFirst },
  },
});
