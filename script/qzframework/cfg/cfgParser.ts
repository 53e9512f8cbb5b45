/** A design table as it stands in the file: every cell a text. */
export interface CfgRawTable {
  types?: string[];
  fields?: string[];
  values?: string[][];
}

/** A row by column names. What a cell holds is said by the column's type letter. */
// biome-ignore lint/suspicious/noExplicitAny: it comes from a file
export type CfgRow = Record<string, any>;

/** A keyed map of rows, of row lists or of further maps; or, by the rule "a", a list of rows. */
// biome-ignore lint/suspicious/noExplicitAny: it comes from a file
export type CfgDb = Record<string, any>;

type Parse = (cell: string) => unknown;

function parseJson(cell: string): unknown {
  try {
    return JSON.parse(cell);
  } catch {
    return undefined;
  }
}

/** Turns the designers' sheets into typed, keyed tables. A cell that can't be read never stops the others. */
export class CfgParser {
  /** The decimal number at the start of the text. */
  static parseNumber(cell: string): number | undefined {
    const value = Number.parseFloat(cell);
    return Number.isNaN(value) ? undefined : value;
  }

  static parseString(cell: string): string {
    return cell;
  }

  static parseBoolean(cell: string): boolean {
    return cell === 'TRUE' || cell === 'true';
  }

  static parseArray(cell: string): unknown[] | undefined {
    const value = parseJson(cell);
    return Array.isArray(value) ? value : undefined;
  }

  static parseObject(cell: string): object | undefined {
    const value = parseJson(cell);
    return typeof value === 'object' && value !== null ? value : undefined;
  }

  static readonly PARSE_FUNCTIONS: Readonly<Record<string, Parse>> = {
    A: CfgParser.parseArray,
    O: CfgParser.parseObject,
    N: CfgParser.parseString,
    S: CfgParser.parseString,
    I: CfgParser.parseNumber,
    F: CfgParser.parseNumber,
    B: CfgParser.parseBoolean,
  };

  static readonly PARSE_DEFAULT_VALUE_CREATORS: Readonly<Record<string, () => unknown>> = {
    A: () => [],
    O: () => ({}),
    N: () => '',
    S: () => '',
    I: () => 0,
    F: () => 0,
    B: () => false,
  };

  static parseValue(srcValue: string, type: string): unknown {
    const parse = CfgParser.PARSE_FUNCTIONS[type];
    if (!parse) return '';
    const value = srcValue === '' ? undefined : parse(srcValue);
    if (value !== undefined) return value;
    const substitute = CfgParser.PARSE_DEFAULT_VALUE_CREATORS[type]();
    if (srcValue !== '') {
      console.log(
        `[警告] CfgParser.parseValue 解析错误：type=${type}, srcValue=[${srcValue}], 默认值=[${substitute}]]`,
      );
    }
    return substitute;
  }

  static preprocess(name: string, { types = [], fields = [], values = [] }: CfgRawTable): CfgRow[] {
    const first = values[0];
    if (!first) {
      console.log(`[警告] CfgParser.preprocessData ${name} 数据为空`);
      return [];
    }
    if (types.length !== first.length || fields.length !== first.length) {
      console.log(`[警告] CfgParser.preprocessData  ${name} 数据长度不匹配！`);
      return [];
    }
    return values.map((cells) => {
      const row: CfgRow = {};
      const count = Math.min(cells.length, fields.length);
      for (let j = 0; j < count; j++) row[fields[j]] = CfgParser.parseValue(cells[j], types[j]);
      return row;
    });
  }

  /** Builds the levels of the table that its rule describes (see `TASKS`). */
  static formatDb(name: string, datas: CfgRow[], ruleString: string, fields: string[]): CfgDb {
    const levels = ruleString.length - 1;
    const ending = ruleString[levels];
    // Keys come from sheets: without a prototype, no key can meet an inherited member.
    let table: CfgDb = Object.create(null);
    if (ruleString === 'a' && datas.length > 0) table = [];
    for (const row of datas) {
      let container = table;
      for (let level = 0; level < levels; level++) {
        const key = String(row[fields[level]]);
        container[key] ??= level === levels - 1 && ending === 'a' ? [] : Object.create(null);
        container = container[key];
      }
      if (ending === 'm') {
        const key = String(row[fields[levels]]);
        if (container[key] !== undefined) {
          const path = fields.slice(0, levels + 1).map((field) => `[${row[field]}]`);
          console.log(
            `[警告] CfgParser.formatDb  ${name} 字段被覆盖！`,
            `db${path.join('')}`,
            container[key],
          );
        }
        container[key] = row;
      } else if (ending === 'a') {
        if (Array.isArray(container)) container.push(row);
        else console.log(`[警告] CfgParser.formatDb  ${name} a模式，容器不是数组！`);
      }
    }
    return table;
  }

  static parseCfgByJsonObj(name: string, rawData: CfgRawTable, rule: string): CfgDb {
    return CfgParser.formatDb(name, CfgParser.preprocess(name, rawData), rule, rawData.fields ?? []);
  }
}
