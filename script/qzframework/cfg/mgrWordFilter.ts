import { Manager } from '../manager';
import { mgrCfg } from './mgrCfg';

/** Screens texts that players see: symbols in names, and unwanted words (the list of them is empty). */
export class mgrWordFilter extends Manager {
  static readonly REP_STR = '**';
  /** ASCII punctuation and white space. */
  static readonly REP_NO_SYMBOL: ReadonlySet<string> = new Set('!"#$%&\'()*+,-./:;<=>?@[\\]^_`{|}~ \t\n\r\b');
  static badwords: string[] | null = null;

  static override onLoad(): void {
    super.onLoad();
    mgrWordFilter._loadWords();
  }

  static checkStr(_str: string): boolean {
    return true;
  }

  /** Replaces the first occurrence of each unwanted word. */
  static filterStr(str: string, repStr?: string): string {
    const replacement = repStr || mgrWordFilter.REP_STR;
    return (mgrWordFilter.badwords ?? []).reduce((text, word) => text.replace(word, () => replacement), str);
  }

  static hasSymbol(str: string): boolean {
    return [...str].some((character) => mgrWordFilter.REP_NO_SYMBOL.has(character));
  }

  static filterSymbol(str?: string): string {
    return [...(str ?? '')].filter((character) => !mgrWordFilter.REP_NO_SYMBOL.has(character)).join('');
  }

  static _loadWords(): void {
    if (!mgrWordFilter.badwords) mgrWordFilter._processBadwords(mgrCfg.getDb('badword_db') as string[]);
  }

  static _processBadwords(badwords: string[]): void {
    mgrWordFilter.badwords = badwords;
  }
}
