import { Manager } from '../manager';
import type { Row } from './accessors';
import { cfgOwners } from './cfgOwners';
import { CfgParser } from './cfgParser';
import { mgrCfg } from './mgrCfg';

/** The variables that conditions compare, by name. */
type AluCheckData = Record<string, unknown>;

interface AluCondition {
  key: string;
  operator: string;
  value: string;
  /** Joins by "or" with what stands before it, else by "and". */
  bLogicOr: boolean;
}

type ConditionRow = Row<'alu_db'> & { conditions?: AluCondition[] };

/** Compares a variable with the value text of a condition. */
type Compare = (variable: unknown, value: string) => boolean;

/** Both sides as texts when the variable is a text, else as numbers; what is no number compares as NaN. */
const comparing =
  (holds: (variable: string | number, value: string | number) => boolean): Compare =>
  (variable, value) =>
    typeof variable === 'string'
      ? holds(variable, value)
      : holds(variable === undefined ? Number.NaN : Number(variable), Number(value));

/** Conditions by which other tables offer their rows: up to five comparisons, folded from left to right. */
export class mgrAlu extends Manager {
  static readonly OPERATOR_HANDLERS: Readonly<Record<string, Compare>> = {
    '==': comparing((variable, value) => variable === value),
    '!=': comparing((variable, value) => variable !== value),
    '>': comparing((variable, value) => variable > value),
    '>=': comparing((variable, value) => variable >= value),
    '<': comparing((variable, value) => variable < value),
    '<=': comparing((variable, value) => variable <= value),
  };

  /** Whether the condition holds now. No id is no condition; an unknown one never holds. */
  static check(id?: string): boolean {
    if (!id) return true;
    const row: ConditionRow | undefined = mgrCfg.get_from_alu_db(id);
    if (!row) return false;
    row.conditions ??= makeConditions(row);
    const variables = mgrAlu.calcCheckData();
    let result = true;
    for (const { key, operator, value, bLogicOr } of row.conditions) {
      if (!Object.hasOwn(mgrAlu.OPERATOR_HANDLERS, operator)) {
        console.warn('mgrAlu.check unknown operator', operator);
        continue;
      }
      const holds = mgrAlu.OPERATOR_HANDLERS[operator](variables[key], value);
      result = bLogicOr ? result || holds : result && holds;
    }
    return result;
  }

  static checkIds(ids: string[]): boolean {
    return ids.every((id) => mgrAlu.check(id));
  }

  /** The variables that conditions may name: three fixed ones and every remote switch. */
  static calcCheckData(): AluCheckData {
    const data: AluCheckData = Object.create(null);
    data.payChannel = mgrAlu.getCheckPayChannel();
    data.platform = mgrAlu.getCheckPlatform();
    data.stageProgress = 0;
    for (const [key, value] of Object.entries(cfgOwners.mgrCop.getCops())) {
      data[key] = (typeof value === 'string' ? CfgParser.parseNumber(value) : undefined) ?? value;
    }
    return data;
  }

  static getCheckPayChannel(): string {
    return 'unknown';
  }

  static getCheckPlatform(): string {
    return 'unknown';
  }
}

function makeConditions(row: Row<'alu_db'>): AluCondition[] {
  const conditions = ([1, 2, 3, 4, 5] as const).map((group) => ({
    key: row[`key_${group}`],
    operator: row[`operator_${group}`],
    value: row[`value_${group}`],
    bLogicOr: group === 1 ? false : row[`logic_or_${group}`],
  }));
  return conditions.filter(({ key, operator }) => key !== '' || operator !== '');
}
