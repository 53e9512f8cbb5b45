/** Settings that hold a credential of an outside platform. */
export const CREDENTIAL_KEYS: readonly string[] = [
  's_sdk_baidu_pay_app_key',
  's_sdk_baidu_pay_private_key',
  's_sdk_oppoqg_private_key',
  's_sdk_huawei_public_key',
  's_sdk_huawei_private_key',
  's_sdk_funheadline_app_key',
  's_sdk_headline_app_secret',
  's_sdk_oppoqg_app_key',
  's_sdk_oppoqg_appsecret',
  's_sdk_vivo_app_secret',
  's_sdk_weixin_appsecret',
  's_sdk_juzhang_clientSecret',
];

const MASK = '******';

/** A gift code is worth something to whoever reads it first, so it is masked like a credential. */
const SECRET_KEYS = [...CREDENTIAL_KEYS, 'cdkStr'];

/**
 * `"key":"value"` in JSON text, also where that text stands inside another JSON text and its quotes carry
 * backslashes.
 */
const SECRET_MEMBER = new RegExp(
  `(${SECRET_KEYS.join('|')})(\\\\*")(\\s*:\\s*)(?!\\2\\2)(?:\\2[^]*?[^\\\\]\\2|[^\\s",{}[\\]]+)`,
  'g',
);

/** The value to show for a setting: a credential that is set shows as a mask. */
export function maskValue(key: string, value: unknown): unknown {
  return SECRET_KEYS.includes(key) && value !== '' ? MASK : value;
}

/** JSON text with its secrets masked, fit for a log or the screen. */
export function maskJson(json: string): string {
  return json.replace(SECRET_MEMBER, `$1$2$3$2${MASK}$2`);
}

/** JSON-like data as a log may print it. */
export function maskData(data: unknown): unknown {
  try {
    const json = JSON.stringify(data) ?? '';
    const masked = maskJson(json);
    return masked === json ? data : JSON.parse(masked);
  } catch {
    return '(data that is no JSON)';
  }
}
