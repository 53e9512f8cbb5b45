/** The text of any value; never throws, whatever the value's own `toString` is. */
function toText(value: unknown): string {
  if (value === null || value === undefined) return 'null';
  if (typeof value !== 'object' && typeof value !== 'function') return String(value);
  try {
    return JSON.stringify(value) ?? 'null';
  } catch {
    return '[object]';
  }
}

const DIRECTIVE = /%%|%(-?)([+ ]?)(0?)(\d*)(?:\.(\d?))?([bcdfosxX])/g;
const RADIX: Record<string, number> = { b: 2, d: 10, o: 8, x: 16, X: 16 };

/** `printf`-like text. Null when `fmt` is no text or there are fewer arguments than it asks for. */
export function format(fmt: string, ...args: unknown[]): string {
  if (typeof fmt !== 'string') return null as unknown as string;
  let next = 0;
  const text = fmt.replace(DIRECTIVE, (directive, left, sign, zero, width, precision, letter) => {
    if (directive === '%%') return '%';
    const argument = args[next++];
    const [minus, value] = convert(argument, letter, precision);
    const signText = 'bcs'.includes(letter) ? '' : minus ? '-' : sign;
    const gap = Math.max(0, Number(width) - signText.length - value.length);
    let field: string;
    if (left) field = signText + value + ' '.repeat(gap);
    else if (zero) field = signText + '0'.repeat(gap) + value;
    else field = ' '.repeat(gap) + signText + value;
    return letter === 'X' ? field.toUpperCase() : field;
  });
  return next > args.length ? (null as unknown as string) : text;
}

/** Whether the argument prints as a number below zero, and its text without sign. */
function convert(argument: unknown, letter: string, precision: string | undefined): [boolean, string] {
  if (letter === 's') {
    const text = toText(argument);
    return [false, precision ? text.slice(0, Number(precision)) : text];
  }
  const real = typeof argument === 'number' ? argument : Number.parseFloat(toText(argument));
  if (!Number.isFinite(real)) return [false, 'NaN'];
  if (letter === 'f') return [real < 0, Math.abs(real).toFixed(precision ? Number(precision) : 6)];
  const whole = Math.trunc(typeof argument === 'string' ? Number.parseInt(argument, 10) : real);
  if (Number.isNaN(whole)) return [false, 'NaN'];
  const size = Math.abs(whole);
  return [whole < 0, letter === 'c' ? String.fromCharCode(size) : BigInt(size).toString(RADIX[letter])];
}

/** Replaces the first run of each token letter by the date's local value: `yyyy-MM-dd HH:mm:ss`. */
export function formatDate(date: Date, fmt: string): string {
  const month = date.getMonth() + 1;
  const tokens: [string, number][] = [
    ['M', month],
    ['d', date.getDate()],
    ['H', date.getHours()],
    ['m', date.getMinutes()],
    ['s', date.getSeconds()],
    ['q', Math.floor((month + 2) / 3)],
    ['S', date.getMilliseconds()],
  ];
  const year = String(date.getFullYear()).padStart(4, '0');
  let text = fmt.replace(/y{1,4}/, (run) => year.slice(-run.length));
  for (const [letter, value] of tokens) {
    text = text.replace(new RegExp(`${letter}+`), (run) =>
      run.length === 1 ? String(value) : String(value).padStart(2, '0').slice(-2),
    );
  }
  return text;
}
