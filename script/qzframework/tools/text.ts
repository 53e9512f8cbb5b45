import { fillFields, format, formatDate } from '../format';

/** Durations: %h %H hours (not wrapped at 24), %m %M minutes, %s %S seconds; capitals have two digits. */
export function formatTime(seconds: number, pattern: string): string {
  const hours = Math.floor(seconds / 3600);
  const minutes = Math.floor(seconds / 60) % 60;
  const rest = Math.floor(seconds) % 60;
  return fillFields(pattern, [
    ['%h', hours],
    ['%H', format('%02d', hours)!],
    ['%m', minutes],
    ['%M', format('%02d', minutes)!],
    ['%s', rest],
    ['%S', format('%02d', rest)!],
  ]);
}

/** Calendar text of an instant in milliseconds; the placeholders are those of `qz.formatDate`. */
export function formatFullTime(milliseconds: number, pattern: string): string {
  return formatDate(new Date(milliseconds), pattern);
}

/** Short amount, cut (never rounded up) to two decimals: 1999 is "1.99k". */
export function formatNumToStr(amount: number): string {
  const steps: [least: number, divisor: number, suffix: string][] = [
    [1e12, 1e10, 'mm'],
    [1e9, 1e7, 'km'],
    [1e6, 1e4, 'm'],
    [1000, 10, 'k'],
  ];
  const step = steps.find(([least]) => amount >= least);
  if (!step) return String(amount);
  return Math.floor(amount / step[1]) / 100 + step[2];
}

const THOUSANDS = ['', 'K', 'M', 'B', 'T', 'AA', 'AB', 'AC', 'AD', 'AE', 'AF', 'AG', 'AH'];
const TEN_THOUSANDS = ['', '万', '亿', '兆', '京', '垓', '杼', '穰', '沟', '涧', '正', '载'];

function withUnit(amount: number, factor: number, units: string[]): string {
  let value = amount;
  let order = 0;
  while (value > factor && order < units.length - 1) {
    value /= factor;
    order++;
  }
  return order === 0 ? String(amount) : value.toFixed(1) + units[order];
}

/** Amount with a unit word, in steps of 10000 (万, 亿 …) or, with step 3, of 1000 (K, M …). */
export function getBigNumberStr(amount: number, step = 4): string {
  return step === 3 ? withUnit(amount, 1000, THOUSANDS) : withUnit(amount, 10000, TEN_THOUSANDS);
}

export function getBigDistanceStr(distance: number): string {
  return `${withUnit(distance, 1000, THOUSANDS)}M`;
}

/** A decimal number's text without trailing zeros. */
export function subNumberText(text: string | null | undefined): string {
  if (!text) return '';
  return text.includes('.') ? text.replace(/\.?0*$/, '') : text;
}

export function __toHex(value: number): string {
  return value.toString(16).padStart(2, '0');
}

export function __colorToHex(color: { r: number; g: number; b: number }): string {
  return `#${__toHex(color.r)}${__toHex(color.g)}${__toHex(color.b)}`;
}
