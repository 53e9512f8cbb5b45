/*
 * Queues rows in memory and in storage, and posts the oldest of them in batches. `file` is the way
 * in: it refuses closed tables, appends, trims, saves, and uploads at once when a batch is full.
 * Otherwise the upload comes from `onTimerLoop`, which a caller has to run regularly. Rows leave
 * the queue after the server's confirmation, or when the cap pushes them out.
 */
import { QZConfig } from '../config/QZConfig';
import { parseRecord } from '../core/json';
import { QZConst } from '../core/QZConst';
import { QZStorageManager } from '../core/QZStorageManager';
import { QZTools } from '../core/QZTools';

/** A row for one table of the statistics server. */
export interface StatisRecord {
  typeid: string;
  updata: string[];
}

/** The list shares the player's storage with her save, so the oldest rows go when no server takes them. */
const MAX_CACHED_RECORDS = 500;

/** Keeps statistics records, over restarts too, until their server has accepted them. */
export class StatisUploader {
  cacheItems: StatisRecord[] = [];
  private bUploading = false;
  private lastTimerLoopTime: number | null = null;
  /** Attempts in vain since the last success. */
  private failures = 0;

  loadRecord(): void {
    const { cacheItems } = parseRecord(QZStorageManager.getInstance().getStorage(recordKey()));
    // Stored text may have any shape, so rows without a table id or a value list are left out; the
    // negative slice keeps the newest.
    this.cacheItems = Array.isArray(cacheItems) ? cacheItems.filter(isRecord).slice(-MAX_CACHED_RECORDS) : [];
  }

  saveRecord(): void {
    const text = JSON.stringify({ cacheItems: this.cacheItems });
    QZStorageManager.getInstance().setStorage(recordKey(), text);
  }

  _report(type: string, updata: unknown[]): void {
    this.file(QZTools.format('%s-%s', QZConfig.getText('s_sdk_megadata_server_type_id'), type), updata);
  }

  protected file(typeid: string, updata: unknown[]): void {
    const serverType = QZConfig.getText('s_sdk_megadata_server_type_id');
    const closed = QZConfig.getText('s_sdk_megadata_close_table_type_ids').split(';');
    if (closed.some((type) => `${serverType}-${type}` === typeid)) {
      console.log('QZStatisManager._report 大数据分表控制表数据上传closeId:', typeid);
      return;
    }
    const mode = QZConfig.getConfig()['i_sdk_megadata_mode'];
    console.log('QZStatisManager._report i_sdk_megadata_mode 1 ', mode);
    // A missing setting, 0 and text that is no number all switch statistics off.
    if (!Number(mode)) {
      console.log('QZStatisManager._report !i_sdk_megadata_mode 关闭统计功能');
      return;
    }
    this.cacheItems.push({ typeid, updata: updata.map(valueText) });
    // Below the cap the count is negative, which `splice` treats as 0; with 501 rows it removes
    // the oldest one.
    this.cacheItems.splice(0, this.cacheItems.length - MAX_CACHED_RECORDS);
    this.saveRecord();
    if (this.cacheItems.length >= QZConst.STATIS_UPLOAD_SINGLE_REQUEST_MAX_COUNT) this.tryUploadToServer();
  }

  /**
   * The wait doubles from the second failure in a row: 1, 2, 4 and so on up to 64 times the span,
   * from the seventh. Uploads started by a full batch do not wait for it.
   */
  onTimerLoop(): void {
    const now = QZTools.time();
    // The first call only starts the clock, so a positive span passes before the first timed
    // upload.
    this.lastTimerLoopTime ??= now;
    // A server in trouble is asked less and less often.
    const span =
      (QZConfig.getNumber('i_sdk_megadata_upload_span') / 1000) *
      2 ** Math.min(Math.max(this.failures - 1, 0), 6);
    // Also after the clock was set back.
    if (Math.abs(now - this.lastTimerLoopTime) < span) return;
    this.lastTimerLoopTime = now;
    this.tryUploadToServer();
  }

  /** Offers the oldest records to the server; they go only when it says that it has them. */
  tryUploadToServer(): void {
    const url = QZConfig.getText('s_sdk_megadata_url');
    if (this.cacheItems.length === 0 || url === '') return;
    // One request at a time, since a second would take the same oldest rows again.
    if (this.bUploading) {
      if (QZConst.B_INNER_DEBUG) console.log('QZStatisManager.tryUploadToServer 数据上传中');
      return;
    }
    this.bUploading = true;
    const batch = this.cacheItems.slice(0, QZConst.STATIS_UPLOAD_SINGLE_REQUEST_MAX_COUNT);
    QZTools.httpPost({
      url,
      postData: `updata=${JSON.stringify(batch)}`,
      timeoutMillisecond: QZConfig.getNumber('i_net_timeout'),
      success: (body) => {
        this.bUploading = false;
        // An answered request still counts as a failure unless the body is exactly this word.
        this.failures = body === 'Successful' ? 0 : this.failures + 1;
        if (body === 'Successful') this.dropRecords(batch);
        else if (QZConst.B_INNER_DEBUG) console.log('  统计上报失败!', body);
      },
      fail: (reason) => {
        this.bUploading = false;
        this.failures++;
        if (QZConst.B_INNER_DEBUG) console.log('  统计上报错误!', reason);
      },
    });
  }

  private dropRecords(batch: StatisRecord[]): void {
    if (QZConst.B_INNER_DEBUG) console.log('  统计上报成功!');
    // Compares by identity, not by position: during the request rows may have been added or
    // trimmed, so cutting off the first ones could lose unsent rows.
    this.cacheItems = this.cacheItems.filter((record) => !batch.includes(record));
    this.saveRecord();
  }
}

function recordKey(): string {
  return QZTools.format('QZStatisManager_record_%d', QZConfig.getText('s_sdk_cop_game_id'));
}

function isRecord(value: unknown): value is StatisRecord {
  const record = value as Partial<StatisRecord> | null;
  return typeof record?.typeid === 'string' && Array.isArray(record.updata);
}

function valueText(value: unknown): string {
  return value === null || value === undefined ? '' : QZTools.format('%s', value);
}
