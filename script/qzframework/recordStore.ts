import { storage } from '../../engine/core';
import { generateUUID } from './tools/collections';
import { parseJson } from './values';

export const RECORD_DATA_KEY = 'record_play37';
/** Records that were replaced, as a list of texts, newest first. */
const BACKUPS_KEY = 'record_play37_backups';
/** Which of the open pages may write. */
const WRITER_KEY = 'record_play37_writer';
const MOST_BACKUPS = 3;
/** Members with the generated players of the boards: they fill a new record as much as an old one. */
const BOARDS = /offline/i;

/** How much a record tells of what the player has done; nothing if it is damaged. */
function progressIn(text: string): number {
  const members = Object.entries(parseJson(text) ?? {});
  return JSON.stringify(members.filter(([key]) => !BOARDS.test(key))).length;
}

/** Takes out the record with the least progress, from this place on. */
function dropPoorest(records: string[], first = 0): void {
  const progress = records.slice(first).map(progressIn);
  records.splice(first + progress.lastIndexOf(Math.min(...progress)), 1);
}

/**
 * The save record's place in the device's storage. Each page holds the whole record and writes it whole, so
 * of several open pages only one may write: the one that was opened or touched last.
 */
export class RecordStore {
  private readonly pageId = generateUUID();
  /** The page that this one takes the place of, where the device had no room for a new id. */
  private replacedId: string | null = null;

  read(): string | null {
    return storage.getItem(RECORD_DATA_KEY);
  }

  /** Throws when the text can't be stored; what was stored before is then still there. */
  write(text: string): void {
    try {
      storage.setItem(RECORD_DATA_KEY, text);
    } catch {
      this.writeInPlaceOfBackups(text);
    }
  }

  /** The store is full: what she does now comes before old records. They go one by one, or stay if that doesn't help. */
  private writeInPlaceOfBackups(text: string): void {
    // A device that refuses even what it holds takes nothing at all: the backups would go in vain.
    storage.setItem(RECORD_DATA_KEY, this.read() ?? '');
    const backups = this.backups();
    for (const left = [...backups]; left.length > 0; ) {
      dropPoorest(left);
      this.setBackups(left);
      try {
        storage.setItem(RECORD_DATA_KEY, text);
        return;
      } catch {
        // The next one has to go too.
      }
    }
    this.setBackups(backups);
    storage.setItem(RECORD_DATA_KEY, text);
  }

  get isWriter(): boolean {
    const writer = storage.getItem(WRITER_KEY);
    return writer === null || writer === this.pageId || writer === this.replacedId;
  }

  becomeWriter(): void {
    this.replacedId = null;
    try {
      storage.setItem(WRITER_KEY, this.pageId);
    } catch (error) {
      console.warn('RecordStore: the store is full', error);
      this.replacedId = storage.getItem(WRITER_KEY);
    }
  }

  backups(): string[] {
    const texts = parseJson(storage.getItem(BACKUPS_KEY));
    return Array.isArray(texts) ? texts.filter((text) => typeof text === 'string') : [];
  }

  /** Keeps a record's text that is about to be replaced. */
  keepBackup(text: string): void {
    const backups = [text, ...this.backups().filter((backup) => backup !== text)];
    // The newest always stays. Of the others, the one with the least progress goes.
    while (backups.length > MOST_BACKUPS) dropPoorest(backups, 1);
    this.setBackups(backups);
  }

  private setBackups(backups: string[]): void {
    try {
      if (backups.length === 0) storage.removeItem(BACKUPS_KEY);
      else storage.setItem(BACKUPS_KEY, JSON.stringify(backups));
    } catch (error) {
      console.warn('RecordStore: no room for a backup', error);
    }
  }
}
