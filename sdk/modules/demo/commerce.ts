/*
 * Simulates payments and jumps to other games, using the tables in the `channelInfo` of the
 * running SDK. A request is looked up there first and answered with a failure when nothing is
 * found; otherwise a confirm dialog decides. Payments are also reported to the statistics, while a
 * jump made for a reward goes on to a second question and a second reply.
 */
import { QZConst } from '../../core/QZConst';
import { QZTools } from '../../core/QZTools';
import type { JumpGame } from '../../QZChannelInfo';
import { sdkManager } from '../../sdk';
import { type DemoHandler, outcome } from './handler';

const PAY_TYPE = '模拟';

/** Payment, and the other games that this one recommends. */
export const commerceHandlers = {
  /** A failed payment has the text "0" for its code, unlike every other reply. */
  onCmdOpenPay(demo, { payId, userData = '' }) {
    const { channelInfo } = sdkManager();
    // The Map holds just the table's own entries, so an id such as "constructor" finds nothing
    // instead of an inherited property.
    const payPoint = new Map(Object.entries(channelInfo.payInfo)).get(QZTools.format('%s', payId));
    if (!payPoint) {
      demo.respond(QZConst.CMD_PAY_RESULT, { code: '0', msg: '计费点未找到', payId, userData });
      return;
    }
    // Prices are stored as text; "600" is reported as the number 600.
    const price = Number.parseInt(payPoint.price, 10);
    demo.statistics?.reportPayRequest();
    const paid = demo._confirm('模拟支付 确定（成功） 取消（失败）');
    if (paid) demo.statistics?.reportPaySuccess(PAY_TYPE, price);
    else demo.statistics?.reportPayFail(PAY_TYPE, price);
    const { msg } = outcome(paid);
    demo.respond(QZConst.CMD_PAY_RESULT, { code: paid ? 1 : '0', msg, payId, userData });
  },

  onCmdOpenJump(demo, { type, count, userData }) {
    // A missing `count` becomes NaN, which is not above 0, so `chooseGames` then gives the whole
    // list.
    const chosen = chooseGames(sdkManager().channelInfo.jumpInfo, type === 'single' ? 1 : Number(count));
    const yes = demo._confirm('模拟打开互推成功 确定（成功） 取消（失败）');
    const result = { ...outcome(yes), type, userData, jumpInfo: yes ? chosen : [] };
    demo.respond(QZConst.CMD_OPEN_JUMP_RESULT, result);
  },

  onCmdJumpOtherGame(demo, { gameIndex, type, userData }) {
    const { jumpInfo } = sdkManager().channelInfo;
    console.log('QZModuleQzsdkDemo.onCmdJumpOtherGame', gameIndex, type, userData, jumpInfo);
    const game = jumpInfo.find((entry) => entry.index === gameIndex);
    if (!game) {
      const msg = 'gameIndex错误，互推游戏未找到';
      demo.respond(QZConst.CMD_JUMP_OTHER_GAME_RESULT, { code: 0, msg, userData });
      return;
    }
    const jumped = demo._confirm('模拟跳转游戏 确定（成功） 取消（失败）');
    demo.respond(QZConst.CMD_JUMP_OTHER_GAME_RESULT, { ...outcome(jumped), userData });
    // The jump itself has been answered by now; what follows concerns the reward alone, which has
    // its own reply.
    if (!jumped || type !== 'reward') return;
    const finished = demo._confirm('模拟跳转成功 确定（发奖） 取消（不发奖）');
    const reward = finished ? takeReward(game) : { code: 0, msg: '模拟：跳转未完成，不能发奖', rewards: [] };
    demo.respond(QZConst.CMD_JUMP_OTHER_GAME_REWARD_RESULT, { ...reward, userData });
  },
} satisfies Record<string, DemoHandler>;

/** That many games by chance, in the order of the list; all of them when no number above 0 is asked for. */
function chooseGames(games: JumpGame[], count: number): JumpGame[] {
  // `place` remembers where a game stood, so that the draw can be sorted back into list order
  // afterwards.
  const left = QZTools.clone(games).map((game, place) => ({ game, place }));
  const wanted = count > 0 ? Math.min(count, left.length) : left.length;
  const chosen: typeof left = [];
  // A drawn game leaves `left` and cannot be drawn twice. With 3 games left, a draw of 2 takes the
  // one at index 1.
  while (chosen.length < wanted) chosen.push(...left.splice(QZTools.random(left.length) - 1, 1));
  return QZTools.sortArrayByField(chosen, 'place').map(({ game }) => game);
}

/** Each game pays once until the page is left. */
function takeReward(game: JumpGame): object {
  if (game.bReceived) return { code: 0, msg: '已领取', rewards: [] };
  game.bReceived = true;
  return { ...outcome(true), rewards: game.rewards };
}
