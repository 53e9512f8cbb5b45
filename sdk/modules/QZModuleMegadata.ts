/*
 * Answers each statistics command from the game at once and then passes the data on to the
 * statistics manager. Between a level's start and its completion it remembers the time, so that
 * the completion record can carry the seconds played.
 */
import { QZConst } from '../core/QZConst';
import { type QZEvent, QZEventDispatcher } from '../core/QZEventDispatcher';
import { QZTools } from '../core/QZTools';
import { sdkManager } from '../sdk';
import { QZModuleBase } from './QZModuleBase';

/** Files the statistics that the game sends as a list whose first text names the action. */
export class QZModuleMegadata extends QZModuleBase {
  private gameLevelStartTime: number | null = null;

  override init(): void {
    super.init();
    QZEventDispatcher.getInstance().addListener(QZConst.CMD_MEGADATA_SERVER, 1, (event) =>
      this.onCmdMegadataServer(event),
    );
  }

  /** The answer says whether the data has the right form, not whether the record is kept. */
  onCmdMegadataServer(event: QZEvent): void {
    event.stopImmediatePropagation();
    const isList = Array.isArray(event.data) && event.data.length > 0;
    const answer = isList ? { code: 1, message: '上报成功' } : { code: 0, message: '数据异常' };
    sdkManager().response(QZConst.CMD_MEGADATA_SERVER_RESULT, answer);

    // Copied because the level time may be appended below, which must not alter the list inside
    // the event.
    const data: unknown[] = isList ? QZTools.clone(event.data) : [];
    const statistics = sdkManager().statisManager;
    switch (data[0]) {
      case QZConst.STATIS_USER_EVENT_POINT_EVENT:
        statistics.reportPointEvent(data[1], data[2]);
        // Point events have their own report and must not be filed again as user events.
        return;
      case QZConst.STATIS_USER_EVENT_GAME_LEVEL_START:
        this.gameLevelStartTime = QZTools.time();
        break;
      case QZConst.STATIS_USER_EVENT_GAME_LEVEL_COMPLETE:
        data.push(String(this.takeLevelSeconds()));
        break;
    }
    statistics.reportUserEvent(data);
  }

  /**
   * Reading clears the start, so a completion without a new start yields 0. A start at 100.2 and
   * an end at 163.9 give 63.
   */
  private takeLevelSeconds(): number {
    const start = this.gameLevelStartTime;
    this.gameLevelStartTime = null;
    return start === null ? 0 : Math.floor(QZTools.time() - start);
  }
}
