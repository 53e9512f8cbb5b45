import { host, stageEvents } from '../../engine/core';
import { Manager } from './manager';
import { RecordStore } from './recordStore';
import { type Readers, stored } from './stored';
import { Timer } from './timer';
import { getType, parseJson } from './values';

const RECORD_VERSION_KEY = '__version__';
/** A record of another version is set aside, and its player starts anew. New fields don't need a new version. */
const RECORD_VERSION_VALUE = 1;

/** All progress of the player: one member for each manager that keeps something. */
// biome-ignore lint/suspicious/noExplicitAny: it comes from the storage
export type SaveRecord = Record<string, any>;

const isRecord = (value: unknown): value is SaveRecord => getType(value) === 'object';

/** The number 1, a text that reads as it, or true. */
function isCurrentVersion(value: unknown): value is SaveRecord {
  if (!isRecord(value)) return false;
  const version = value[RECORD_VERSION_KEY];
  return typeof version !== 'object' && Number(version) === RECORD_VERSION_VALUE;
}

/**
 * Owner of the save record. Managers take their member with `read` and put it back whole with `setData`;
 * the record is written at most once a second, and once more when the page goes out of sight.
 */
export class mgrRecord extends Manager {
  static record: SaveRecord = {};
  static bNeedFlush = false;
  static _bDebugBanWrite = false;
  /** The platform's manager, put in at start-up: it asks for the copy that the player has in the cloud. */
  static cloud: { getServerRecord(): void } | null = null;

  private static readonly store = new RecordStore();
  private static bWriteFailed = false;
  /** Another page writes now. */
  private static bYielded = false;

  static override onLoad(): void {
    super.onLoad();
    mgrRecord.store.becomeWriter();
    mgrRecord._readRecord();
    Timer.callLoop(1, mgrRecord.onTimerSpan, true);
    host.onHide(() => mgrRecord.onTimerSpan());
    host.onShow(() => mgrRecord.takeOver());
    stageEvents.on('touch', mgrRecord, mgrRecord.takeOver);
  }

  static onTimerSpan(_timer?: Timer): void {
    if (!mgrRecord.bNeedFlush) return;
    mgrRecord.bNeedFlush = false;
    mgrRecord._writeRecord();
  }

  /** The sound fields of a member, as copies. What is missing or damaged is absent: give each field a default. */
  static read<Fields extends Readers>(key: string, fields: Fields) {
    return stored.someOf(fields, mgrRecord.getData(key));
  }

  /** The member itself: who changes it changes the record. */
  static getData(key: string): unknown {
    return mgrRecord.record[key];
  }

  static setData(key: string, value: unknown): void {
    mgrRecord.record[key] = value;
    mgrRecord._requestFlush();
  }

  /** Starts the player anew. What was there is kept as a backup. */
  static resetRecord(): void {
    mgrRecord.keepOwnRecord();
    mgrRecord.record = { [RECORD_VERSION_KEY]: RECORD_VERSION_VALUE };
    mgrRecord._requestFlush();
    mgrRecord.sendMsg('MSG_RECORD_RESET');
  }

  static _readRecord(recordText?: string): void {
    const text = recordText || mgrRecord.store.read();
    if (!text) {
      mgrRecord.startAnew('存档未找到');
      return;
    }
    // Whatever this visit does to the record, the state in which it began can be had back.
    const backup = mgrRecord.newestBackup();
    mgrRecord.store.keepBackup(text);
    const value = parseJson(text);
    if (isCurrentVersion(value)) {
      mgrRecord.record = value;
    } else if (value) {
      mgrRecord.startAnew('存档版本改变');
    } else if (backup) {
      console.warn('警告] mgrRecord._readRecord 存档数据损坏！恢复备份！');
      mgrRecord.record = backup;
      mgrRecord._requestFlush();
    } else {
      mgrRecord.startAnew('存档数据损坏');
    }
  }

  static _writeRecord(): void {
    if (!mgrRecord.store.isWriter) {
      // Another page went on from an older state: what only this one knows stays restorable.
      if (!mgrRecord.bYielded) mgrRecord.keepOwnRecord();
      mgrRecord.bYielded = true;
      return;
    }
    try {
      mgrRecord.store.write(JSON.stringify(mgrRecord.record));
      mgrRecord.bWriteFailed = false;
    } catch (error) {
      if (!mgrRecord.bWriteFailed)
        console.warn('mgrRecord: the record could not be written; trying on', error);
      mgrRecord.bWriteFailed = true;
      mgrRecord.bNeedFlush = true;
    }
  }

  static _requestFlush(): void {
    if (!mgrRecord._bDebugBanWrite) mgrRecord.bNeedFlush = true;
  }

  static _setDebugBanWrite(bBanWrite: boolean): void {
    mgrRecord._bDebugBanWrite = bBanWrite;
  }

  static setUserId(userId: string): void {
    if (!userId) {
      console.log('--->> userId is invaild!', userId);
      return;
    }
    mgrRecord.record['userId'] = userId;
    mgrRecord.cloud?.getServerRecord();
  }

  /** Goes on with the record that the player has in the cloud. */
  static onReceivedServerStorage(strData?: string | null): void {
    if (!strData) {
      console.log('--->> cloud storage is invaild!');
      return;
    }
    const received = parseJson(strData);
    if (isRecord(received)) received[RECORD_VERSION_KEY] ??= RECORD_VERSION_VALUE;
    // A record that this version can't read would cost all progress at the next start.
    if (!isCurrentVersion(received)) {
      console.log('--->> cloud storage is damaged!');
      return;
    }
    mgrRecord.adopt({ ...received, userId: mgrRecord.record['userId'] });
  }

  private static newestBackup(): SaveRecord | undefined {
    return mgrRecord.store.backups().map(parseJson).find(isCurrentVersion);
  }

  private static startAnew(reason: string): void {
    console.warn(`警告] mgrRecord._readRecord ${reason}！重置存档！`);
    mgrRecord.resetRecord();
  }

  private static adopt(record: SaveRecord): void {
    mgrRecord.keepOwnRecord();
    mgrRecord.record = record;
    mgrRecord.sendMsg('MSG_RECORD_RESET');
  }

  /** The player is back on this page after another one had the record: goes on from what that one wrote. */
  private static takeOver(): void {
    if (mgrRecord.store.isWriter) return;
    mgrRecord.onTimerSpan();
    mgrRecord.store.becomeWriter();
    mgrRecord.bYielded = false;
    const stored = parseJson(mgrRecord.store.read());
    if (!isCurrentVersion(stored)) return;
    mgrRecord.record = stored;
    mgrRecord.sendMsg('MSG_RECORD_RESET');
    mgrRecord.sendMsg('MSG_RECORD_TAKEN_OVER');
  }

  private static keepOwnRecord(): void {
    const holdsProgress = Object.keys(mgrRecord.record).some((key) => key !== RECORD_VERSION_KEY);
    if (holdsProgress) mgrRecord.store.keepBackup(JSON.stringify(mgrRecord.record));
  }
}
