/**
 * Builds one table from key names to the numeric codes of browser key events, computing the
 * consecutive runs and writing out the rest. A letter's code is the character code of its capital,
 * so A is 65 and Z is 90.
 */
const letters = Object.fromEntries(
  [...'ABCDEFGHIJKLMNOPQRSTUVWXYZ'].map((letter) => [letter, letter.charCodeAt(0)]),
);
const digits = Object.fromEntries([...'0123456789'].map((digit) => [`NUMBER_${digit}`, 48 + Number(digit)]));
/**
 * The index starts at 0, so F1 is 112 and F12 is 123.
 */
const functionKeys = Object.fromEntries(Array.from({ length: 12 }, (_, i) => [`F${i + 1}`, 112 + i]));
const numberPad = Object.fromEntries(
  [...'0123456789'].map((digit) => [`NUMPAD_${digit}`, 96 + Number(digit)]),
);

/** Names of the key codes that 'keydown' and 'keyup' of the stage carry. */
export const KeyCode: Readonly<Record<string, number>> = {
  ...letters,
  ...digits,
  LEFT: 37,
  UP: 38,
  RIGHT: 39,
  DOWN: 40,
  ESCAPE: 27,
  ENTER: 13,
  SPACE: 32,
  TAB: 9,
  BACKSPACE: 8,
  DELETE: 46,
  INSERT: 45,
  HOME: 36,
  END: 35,
  PAGE_UP: 33,
  PAGE_DOWN: 34,
  SHIFT: 16,
  CONTROL: 17,
  ALTERNATE: 18,
  MINUS: 189,
  EQUAL: 187,
  COMMA: 188,
  PERIOD: 190,
  SLASH: 191,
  SEMICOLON: 186,
  QUOTE: 222,
  BACKQUOTE: 192,
  BACKSLASH: 220,
  LEFTBRACKET: 219,
  RIGHTBRACKET: 221,
  ...functionKeys,
  ...numberPad,
};
