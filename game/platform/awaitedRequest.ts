import { time } from '../../script/qzframework';
import { mgrTip } from '../../script/qzframework/view';
import { isRecent } from './recent';

/** A platform that never answers must not keep the player from trying again for good. */
const ANSWER_SECONDS = 120;

/** A request that the player waits for. Only one of its kind may be on its way. */
export class AwaitedRequest {
  /** When it began; 0 while none waits. */
  private since = 0;

  constructor(
    private readonly waitingText: string,
    private readonly busyText: string,
  ) {}

  /** True when it may go out now; otherwise the player reads why not. */
  begin(): boolean {
    if (isRecent(this.since, ANSWER_SECONDS)) {
      mgrTip.showMsgTip(this.busyText);
      return false;
    }
    this.since = time();
    mgrTip.openWaitingDialog('提示', this.waitingText);
    return true;
  }

  /** `text` is what the platform has to say about it. */
  end(text?: string): void {
    this.since = 0;
    mgrTip.closeWaitingDialog();
    if (text) mgrTip.showMsgTip(text);
  }
}
