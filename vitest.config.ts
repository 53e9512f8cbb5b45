import { defineConfig } from 'vitest/config';
import { BaseSequencer, type TestSpecification } from 'vitest/node';

const folders = '{engine,script,sdk,game,tools,dev}';
/** A fresh clone doesn't know how long a file takes. Begun last, these would hold up the end, and so would any browser. */
const LONGEST = [
  'test/screens',
  'test/mishaps',
  'test/firstPlay',
  'test/start',
  'test/site',
  'test/network',
  'test/monkey',
  'test/counter',
  'test/beat',
  'longPlay/year',
];

class LongestFirst extends BaseSequencer {
  override async sort(files: TestSpecification[]): Promise<TestSpecification[]> {
    const place = ({ moduleId, project }: TestSpecification) => {
      const index = LONGEST.findIndex((name) => moduleId.endsWith(`/${name}.test.ts`));
      return index < 0 ? LONGEST.length + Number(project.name === 'rules') : index;
    };
    return (await super.sort(files)).sort((a, b) => place(a) - place(b));
  }
}

// Tests expect the game as delivered, also where a publisher has settings in `.env.local` and a channel of his own.
process.env.VITE_SDK_SETTINGS = '';
process.env.VITE_SDK_DEMO = '1';

export default defineConfig({
  test: {
    // The game logs much; that is of use only where a test has failed.
    silent: 'passed-only',
    // The times are far more than any test takes, so that they pass on a busy machine too.
    projects: [
      {
        test: {
          name: 'browser',
          include: ['test/**/*.test.ts'],
          globalSetup: 'dev/beforeBrowserTests.ts',
          testTimeout: 600_000,
          hookTimeout: 600_000,
          expect: { poll: { timeout: 240_000 } },
        },
      },
      {
        test: {
          name: 'rules',
          include: [`${folders}/**/*.test.ts`],
          testTimeout: 120_000,
          hookTimeout: 120_000,
          // Every file loads the game anew: threads start sooner, and so does a library in one file in place of a thousand.
          pool: 'threads',
          deps: { optimizer: { ssr: { enabled: true, include: ['pixi.js'] } } },
        },
      },
    ],
    sequence: { sequencer: LongestFirst },
  },
});
