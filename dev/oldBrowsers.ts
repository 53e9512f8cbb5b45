import { ESLint, type Linter } from 'eslint';
import compat from 'eslint-plugin-compat';
import es from 'eslint-plugin-es-x';
import { FUNCTIONS } from '../engine/missingFunctions';

/** The oldest that the game runs in. Both know the language as it was in 2020. */
const BROWSERS = ['chrome 80', 'safari 15', 'ios_saf 15'];

/** Newer methods that have the names of older ones, or of our own: a script's text can't tell them apart. */
const LIKE_OTHERS = /iterator-prototype|set-prototype|arraybuffer|array-prototype-with$/;

/** What is used only where the browser has it, mostly by the libraries. */
const ASKED_FOR_FIRST = [
  'OffscreenCanvas',
  'OffscreenCanvas.getContext',
  'XRWebGLBinding',
  'Float16',
  'navigator.storage',
];

const added = FUNCTIONS.flatMap(([, functions]) => Object.keys(functions));
const allowed = [...added, 'Object.hasOwn', ...ASKED_FOR_FIRST];
/** Their rules have names such as "es-x/no-array-prototype-at". */
const ALLOWED_RULES = new RegExp(`-(${allowed.join('|')})(s|array)?$`, 'i');

/** Safari before 16.4 refuses a whole script for it, and no build step can change a pattern. */
const LOOKBEHIND = ['Literal[raw=/\\(\\?<[=!]/]', 'TemplateElement[value.raw=/\\(\\?<[=!]/]'];

const newerThan2020: Partial<Linter.RulesRecord> = Object.fromEntries(
  Object.keys(es.configs['flat/restrict-to-es2020'].rules!)
    .filter((name) => !LIKE_OTHERS.test(name) && !ALLOWED_RULES.test(name))
    .map((name) => [name, 'error']),
);

/** What old browsers lack of all that a script uses; the first twenty places. */
export async function missingInOldBrowsers(script: string): Promise<string[]> {
  const eslint = new ESLint({
    overrideConfigFile: true,
    overrideConfig: {
      plugins: { 'es-x': es, compat },
      settings: { 'es-x': { aggressive: true }, browsers: BROWSERS, polyfills: allowed },
      rules: {
        ...newerThan2020,
        'compat/compat': 'error',
        'no-restricted-syntax': [
          'error',
          ...LOOKBEHIND.map((selector) => ({ selector, message: 'lookbehind' })),
        ],
      },
    },
  });
  const [{ messages }] = await eslint.lintText(script);
  return messages.slice(0, 20).map(({ message, line, column }) => `${line}:${column} ${message}`);
}
