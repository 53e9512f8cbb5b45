import { mgrGuide } from '../../script/qzframework/view';
import { mgrCop } from './mgrCop';
import { SdkCommands } from './sdkCommands';

const textOr0 = (value: unknown) => String(value || '0');

/**
 * What the game reports of its player: activities, money, offers of videos, points of interest. A report is a
 * list of texts of which the first names its kind. While the tutorial runs only its own steps are reported.
 */
export class SdkStatistics extends SdkCommands {
  private static get isTutorialOver(): boolean {
    return mgrGuide.isAllGuideFinished() && !mgrGuide.isGuiding();
  }

  private static post(...record: string[]): void {
    if (this.isTutorialOver) this.postMegadata(record);
  }

  /** An activity begins. `bForce` reports it within the tutorial too. */
  static statisOnStageStart(stageName: string | number, reason = '', bForce = false): void {
    if (bForce || this.isTutorialOver) this.postMegadata(['levelStart', String(stageName), reason]);
  }

  /** `result`: 1 success, 0 failure. */
  static statisOnStageEnd(stageName: string | number, result: number, reason = ''): void {
    this.post('levelComplete', String(stageName), String(result), reason, '0', '0', '0', '0', '0');
  }

  /** Only changes whose reason is a number are reported. */
  static statisOnAddItemAmount(itemId: number, amountDelta: number, reason: string): void {
    if (!(Number.parseInt(reason, 10) > 0) || !mgrCop.getNumberValue('b_open_statics_item')) return;
    const direction = amountDelta > 0 ? '1' : '0';
    this.post('coinChange', String(itemId), direction, String(Math.abs(amountDelta)), reason);
  }

  static statisCommonEvent(id: string | number, param1?: string | number, param2?: string | number): void {
    this.post('commonEvent', String(id), textOr0(param1), textOr0(param2));
  }

  /** A step of the tutorial. */
  static statisGuideEvent(id: string | number, param1?: string | number, param2?: string | number): void {
    this.postMegadata(['commonEvent', String(id), textOr0(param1), textOr0(param2)]);
  }

  /** `state`: 1 the offer of a video shows, 2 the video starts. */
  static statisVideoPointEvent(adStatisticsId: string, state: 1 | 2): void {
    this.post('videoPointEvent', adStatisticsId, String(state));
  }

  static statisOnItemBought(shopId: string | number, amount: number, reason?: string): void {
    this.post('itemBuy', String(shopId), String(Math.abs(amount)), textOr0(reason));
  }

  static statisOnBuyAction(reason: string, shopName: string, result: string | number): void {
    this.post('buyAction', textOr0(reason), shopName, String(result));
  }
}
