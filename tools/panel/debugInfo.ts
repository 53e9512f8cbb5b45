import { mgrChannel } from '../../game/platform/mgrChannel';
import { mgrCop } from '../../game/platform/mgrCop';
import { Const, time } from '../../script/qzframework';
import { maskData } from '../../sdk';

/** What the code of the debug dialog begins with. */
const CODE_PREFIX = 'twv';

const PACKAGE = ['sdcardPath', 'packageVersion', 'copChannelId', 'qzsdkVersion', 'cdkChannelId'] as const;
const FLAGS = [
  '_cardType',
  '_isThirdExit',
  '_isAbout',
  '_isMoreGame',
  '_isQZMoreGame',
  '_isShowUrlAdIcon',
  '_isPayEnabled',
  '_isShareEnabled',
  '_isUseSdkRank',
  '_isSupportRecordShare',
  '_isSupportClipboardData',
  '_isSupportInstallShortcut',
  '_isSupportFindMinigames',
  '_isSupportRecommendationBtn',
] as const;

/** The prefix and the hour on the device's clock, so that a code that got about is soon worth nothing. */
export const lockCode = (): string =>
  CODE_PREFIX + String(new Date(time() * 1000).getHours()).padStart(2, '0');

/** One line a remote switch. */
export const switchLines = (): string[] =>
  Object.entries(maskData(mgrCop.getCops()) as object).map(([key, value]) => `${key}：${value}`);

/** What the platform has told the game. */
export function platformLines(): string[] {
  return [
    `渠道名：${mgrChannel._channelName}`,
    ...PACKAGE.map((field) => `${field}: ${Const[field]}`),
    '',
    ...FLAGS.map((flag) => `${flag}: ${mgrChannel[flag]}`),
    `interPushConfig Length: ${mgrChannel.getInterPushConfig().length}`,
    '',
    '',
  ];
}
