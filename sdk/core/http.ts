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
  const name = method === 'GET' ? 'QZTools.httpGet' : 'QZTools.httpPost';
  let pending = true;
  let abort = () => {};
  const timer = new QZTimer(request.timeoutMillisecond / 1000, 1, () => finish(request.fail, 'timeout'));

  function finish(callback: ((text: string) => void) | undefined, text: string): void {
    if (!pending) return;
    pending = false;
    timer.stop();
    abort(); // does nothing to a request that has ended
    if (typeof callback !== 'function') return;
    try {
      callback(text);
    } catch (error) {
      console.error(`${name} callback has exception!`, error);
    }
  }

  timer.start();
  const { url, contentType, postData: body } = request;
  try {
    abort = host.http({ method, url, contentType, body }, (status, reply) => {
      if (status === 200) return finish(request.success, reply);
      if (status === null) return finish(request.fail, 'onerror');
      if (pending) console.warn(`${name} on error:`, status);
      finish(request.fail, String(status));
    });
  } catch (error) {
    console.warn(`${name} cannot send`, error); // a platform without the means
    finish(request.fail, 'onerror');
  }
}
