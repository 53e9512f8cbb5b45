import { host } from '../host';
import { QZTimer } from './QZTimer';

export interface SdkRequest {
  url: string;
  timeoutMillisecond: number;
  /** Gets the body when the status is 200. */
  success?: (body: string) => void;
  /** Gets "timeout", "onerror" or the status as text. */
  fail?: (reason: string) => void;
}

export interface SdkPostRequest extends SdkRequest {
  postData: string;
  contentType?: string;
}

const FORM = 'application/x-www-form-urlencoded;charset=utf-8';

export function httpGet(request: SdkRequest): void {
  send('GET', request);
}

export function httpPost(request: SdkPostRequest): void {
  request.contentType ||= FORM;
  send('POST', request);
}

/** Whatever comes first, an answer, a failure or the time-out, is the one outcome of the request. */
function send(method: 'GET' | 'POST', request: SdkRequest & Partial<SdkPostRequest>): void {
  let pending = true;
  let abort = () => {};
  const finish = (callback: ((text: string) => void) | undefined, text: string) => {
    pending = false;
    timer.stop();
    if (typeof callback !== 'function') return;
    try {
      callback(text);
    } catch (error) {
      console.error(`QZTools.http${method === 'GET' ? 'Get' : 'Post'} callback has exception!`, error);
    }
  };
  const timer = new QZTimer(request.timeoutMillisecond / 1000, 1, () => {
    if (!pending) return;
    finish(request.fail, 'timeout');
    abort();
  }).start();

  abort = host.http(
    { method, url: request.url, contentType: request.contentType, body: request.postData },
    (status, body) => {
      if (!pending) return;
      if (status === 200) return finish(request.success, body);
      if (status === null) return finish(request.fail, 'onerror');
      console.warn(`QZTools.http${method === 'GET' ? 'Get' : 'Post'} on error:`, status);
      finish(request.fail, String(status));
    },
  );
}
