import { forEachMap, format, getType, Manager, mgrCfg } from '../../script/qzframework';

type Switches = Record<string, unknown>;

/** Keys come from a server: a map without ancestors takes any of them as nothing but a key. */
const toSwitches = (values: object): Switches => Object.assign(Object.create(null), values);

/**
 * Remote switches: named values by which the publisher tunes adverts, offers and rewards. They come with the
 * channel information and are never stored; one that is missing reads as the empty text, or 0.
 */
export class mgrCop extends Manager {
  static readonly AD_MODE = { mcprc: 1, online: 2, close: 3 } as const;

  static remoteCop: Switches = toSwitches({});

  static override onLoad(): void {
    super.onLoad();
    console.log('mgrCop.onLoad');
  }

  /** Replaces all switches. Throws when the text is no JSON of an object: the old ones stay. */
  static onReceiveSdkCop(configInfo: string): void {
    const received: unknown = JSON.parse(configInfo) ?? {};
    if (getType(received) !== 'object') throw new Error('mgrCop.onReceiveSdkCop: no object');
    mgrCop.remoteCop = toSwitches(received as object);
    mgrCop.processCop(mgrCop.remoteCop);
  }

  /** Cuts compound switches into those that the design table names. */
  static processCop(cop: Switches): void {
    mgrCfg.forDb_from_cop_process_db((key, row) => {
      const value = cop[key];
      if (value === undefined || value === null) return;
      const pieces = String(value).split(row.splitChar);
      for (const [index, fieldName] of row.outputFieldNames.entries()) {
        if (index < pieces.length) cop[fieldName] = pieces[index];
        else {
          const text = 'mgrCop.processCop fieldValue not found! index = %d, fieldName = %s';
          console.warn(format(text, index, fieldName));
        }
      }
    });
  }

  /** As a text; empty when the switch is absent, 0 or false. */
  static get(key: string): string {
    const value = mgrCop.remoteCop[key];
    return value ? String(value) : '';
  }

  /** The number that the switch begins with, else 0. */
  static getNumberValue(key: string): number {
    return Number.parseFloat(mgrCop.get(key)) || 0;
  }

  static getBooleanValue(key: string): boolean {
    return ['1', 'true'].includes(mgrCop.get(key).toLowerCase());
  }

  static getCops(): Switches {
    const cops: Switches = {};
    forEachMap(mgrCop.remoteCop, (key, value) => {
      cops[key] = value;
    });
    return cops;
  }

  static setRemoteValue(key: string, value: unknown): void {
    if (key === undefined || key === null) {
      console.warn('mgrCop.setRemoteValue key not found!');
      return;
    }
    mgrCop.remoteCop[key] = value;
    mgrCop.processCop(mgrCop.remoteCop);
  }
}
