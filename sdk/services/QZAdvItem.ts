import { QZTimer } from '../core/QZTimer';
import { sdkManager } from '../sdk';
import type { AdvLifeCycle } from './advTypes';

/** One request for an advert, on its way from the game to whoever shows it and into the statistics. */
export class QZAdvItem {
  static SERIAL_ID = 0;

  advType: string | undefined;
  advGroupId: string;
  serialId = QZAdvItem.SERIAL_ID++;
  bOpenAdvResultResponsed = false;
  bClickAdvResultResponsed = false;
  /** The states already handled in the current attempt. */
  lifeCycleLog = new Set<AdvLifeCycle>();
  /** No open result has been handled yet. */
  bRequesting = true;
  statisChannelName = '';
  statisSdkAdvId = '';
  statisNativeAdTitle: string | undefined = '';
  /** The type that the showing module really shows; only that module sets it. */
  showAdvType: string | undefined;
  private timeoutTimer: QZTimer | null = null;

  constructor(
    public advId: string,
    public userData: string,
    public tag: string,
  ) {
    const { advManager } = sdkManager();
    this.advType = advManager.searchAdvTypeByAdvId(advId);
    this.advGroupId = advManager.searchAdvGroupIdByAdvId(advId);
  }

  startimeoutTimer(timeoutSec: number): void {
    this.timeoutTimer ??= new QZTimer(timeoutSec, 1, () =>
      sdkManager().advManager.onAdvTimeout(this),
    ).start();
  }

  stopTimeoutTimer(): void {
    this.timeoutTimer?.stop();
    this.timeoutTimer = null;
  }
}
