import { format } from '../format';

/**
 * Evaluates a list of booleans, nested lists and the words "and", "or" and "not", from left to right and
 * without precedence. A joining word holds until the next one.
 */
export function parseLogicExpressionArray(array: unknown[]): boolean {
  let result = true;
  let negated = false;
  let joiner = '';
  for (const [index, element] of array.entries()) {
    if (typeof element === 'string') {
      if (element === 'not') {
        negated = !negated;
      } else if (element === 'and' || element === 'or') {
        if (joiner)
          warn('symbol overload index=[%d], origin_symbol=[%s], new_symbol=[%s]', index, joiner, element);
        joiner = element;
      } else {
        warn('unknown symbol index=[%d], symbol=[%s]', index, element);
      }
      continue;
    }
    const value = Array.isArray(element) ? parseLogicExpressionArray(element) : element;
    if (typeof value !== 'boolean') continue;
    const operand = negated ? !value : value;
    negated = false;
    result = joiner === 'or' ? result || operand : result && operand;
  }
  return result;

  function warn(pattern: string, ...values: unknown[]): void {
    const start = "Tools.parseLogicExpressionArray exp='%s' ";
    console.warn(format(start + pattern, JSON.stringify(array), ...values));
  }
}
