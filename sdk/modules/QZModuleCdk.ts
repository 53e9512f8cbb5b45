/*
 * Sends the game's gift code to a configured address by HTTP GET and turns whatever comes back
 * into a reply for the game. `requestUseCdk` builds the query, `readReply` translates the body,
 * and `respond` sends the result; nothing is kept between two requests. The server reports success
 * as the text "0", the game receives the number 1 for it and 0 for a failure.
 */
import { QZConfig } from '../config/QZConfig';
import { parseJson } from '../core/json';
import { QZConst } from '../core/QZConst';
import { type QZEvent, QZEventDispatcher } from '../core/QZEventDispatcher';
import { QZTools } from '../core/QZTools';
import { sdkManager } from '../sdk';
import { QZModuleBase } from './QZModuleBase';

interface CdkReply {
  code?: unknown;
  message?: unknown;
}

/** Redeems gift codes at their server. */
export class QZModuleCdk extends QZModuleBase {
  override init(): void {
    super.init();
    QZEventDispatcher.getInstance().addListener(QZConst.CMD_USE_CDKEY, 1, (event) =>
      this.requestUseCdk(event),
    );
  }

  private requestUseCdk(event: QZEvent): void {
    event.stopImmediatePropagation();
    const { userId, cdkStr, channelId } = event.data;
    const address = (code: unknown) => {
      const members = { userId, cdkStr: code, appId: QZConfig.getText('s_sdk_cdk_app_id'), channelId };
      const query = Object.entries(members).map(([name, value]) => `${name}=${encodeMember(value)}`);
      return `${QZConfig.getText('s_sdk_cdk_url')}?${query.join('&')}`;
    };
    // Built with an empty code, so the gift code itself does not reach the console.
    console.log('QZModuleCdk.requestUseCdk', address(''));
    QZTools.httpGet({
      url: address(cdkStr),
      timeoutMillisecond: QZConfig.getNumber('i_net_timeout'),
      success: (body) => this.respond(readReply(body)),
      // Unlike the replies made from a body, this one has no `data` member.
      fail: () => this.respond({ code: 0, message: '请求超时' }),
    });
  }

  private respond(data: object): void {
    sdkManager().response(QZConst.CMD_USE_CDKEY_RESULT, data);
  }
}

/**
 * A missing value becomes empty text instead of "undefined". `encodeURIComponent` throws on half
 * of a surrogate pair, so a lone half is replaced first; complete pairs, such as emoji, do not
 * match and stay.
 */
function encodeMember(value: unknown): string {
  const text = value === null || value === undefined ? '' : QZTools.format('%s', value);
  return encodeURIComponent(text.replace(/\p{Surrogate}/gu, '\uFFFD'));
}

/** The server's code is "0" when the gift code was good; the goods then stand in its message. */
function readReply(body: string): object {
  const reply = parseReply(body);
  if (!reply) {
    console.error('QZModuleCdk: the reply cannot be read');
    return { code: 0, data: [], message: '兑换失败' };
  }
  if (reply.code !== '0') return { code: 0, data: [], message: reply.message };
  return { code: 1, data: readGoods(reply.message), message: '兑换成功' };
}

/** The server writes the list of goods between quotes without escaping it, which is no JSON until they go. */
function parseReply(body: string): CdkReply | null {
  // For example, "message":"[{"id":1}]" fails the first parse and becomes "message":[{"id":1}] for
  // the second. Each `replace` changes the first match only.
  const reply = parseJson(body) ?? parseJson(body.replace('"[', '[').replace(']"', ']'));
  return reply && typeof reply === 'object' ? reply : null;
}

/**
 * A repaired body holds the list itself, a properly escaped one holds it as JSON text. Anything
 * else gives an empty list, and the reply still counts as a success.
 */
function readGoods(message: unknown): unknown[] {
  const goods = Array.isArray(message) ? message : parseJson(message);
  return Array.isArray(goods) ? goods : [];
}
