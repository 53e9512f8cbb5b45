const SPECIFICATION = /%%|%(-)?([+ ])?(0)?(\d+)?(\.\d?)?([bcdfosxX])/g;

const RADIX: Record<string, number> = { b: 2, d: 10, o: 8, x: 16, X: 16 };

interface Printed {
  text: string;
  /** Letters without a sign drop it. */
  signed: boolean;
  negative: boolean;
}

function print(letter: string, argument: string, precision: string | undefined): Printed {
  const digits = precision && precision.length > 1 ? Number(precision.slice(1)) : null;
  if (letter === 's') {
    return { text: digits === null ? argument : argument.slice(0, digits), signed: false, negative: false };
  }
  if (letter === 'f') {
    const real = Number.parseFloat(argument);
    return { text: Math.abs(real).toFixed(digits ?? 6), signed: true, negative: real < 0 };
  }
  const integer = Number.parseInt(argument, 10);
  const size = Math.abs(integer);
  if (letter === 'c') return { text: String.fromCharCode(size), signed: false, negative: false };
  return { text: size.toString(RADIX[letter]), signed: letter !== 'b', negative: integer < 0 };
}

function _convert(
  printed: Printed,
  width: number,
  toLeft: boolean,
  signFlag: string,
  zeros: boolean,
): string {
  const sign = !printed.signed ? '' : printed.negative ? '-' : signFlag;
  const room = Math.max(width - printed.text.length - sign.length, 0);
  if (toLeft) return sign + printed.text + ' '.repeat(room);
  if (zeros) return sign + '0'.repeat(room) + printed.text;
  return ' '.repeat(room) + sign + printed.text;
}

/**
 * Fills a pattern in the manner of printf: `%` then `-` (to the left), `+` or space (sign of positive
 * numbers), `0` (pad with zeros), width, `.` and one digit (precision), one of b c d f o s x X.
 * Null without a pattern or with too few arguments.
 */
export function format(pattern?: unknown, ...values: unknown[]): string | null {
  if (typeof pattern !== 'string') return null;
  let used = 0;
  const text = pattern.replace(SPECIFICATION, (whole, toLeft, signFlag, zeros, width, precision, letter) => {
    if (whole === '%%') return '%';
    const printed = print(letter, String(values[used++]), precision);
    const padded = _convert(printed, Number(width ?? 0), Boolean(toLeft), signFlag ?? '', Boolean(zeros));
    return letter === 'X' ? padded.toUpperCase() : padded;
  });
  return used > values.length ? null : text;
}

const twoDigits = (value: number): string => format('%02d', value)!;

/** Fills each placeholder once, in the order of the list. */
export function fillFields(pattern: string, fields: [placeholder: string, text: string | number][]): string {
  return fields.reduce((text, [placeholder, value]) => text.replace(placeholder, String(value)), pattern);
}

/**
 * Calendar text in local time: %y year, %m %M month, %d %D day, %h %H hour, %tm %TM minutes, %s %S
 * seconds; the capital forms have two digits. Each is filled at its first place only.
 */
export function formatDate(date: Date, pattern: string): string {
  const month = date.getMonth() + 1;
  return fillFields(pattern, [
    ['%y', date.getFullYear()],
    ['%m', month],
    ['%M', twoDigits(month)],
    ['%d', date.getDate()],
    ['%D', twoDigits(date.getDate())],
    ['%h', date.getHours()],
    ['%H', twoDigits(date.getHours())],
    ['%tm', date.getMinutes()],
    ['%TM', twoDigits(date.getMinutes())],
    ['%s', date.getSeconds()],
    ['%S', twoDigits(date.getSeconds())],
  ]);
}
