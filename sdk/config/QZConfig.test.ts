/*
 * Follows a setting through its layers: the built-in value, what a build sets, and the switches
 * written over both while the SDK runs. The rest concerns the console, which the debug mode
 * quiets, and the masks that keep credentials out of printed text. Counts and sample entries pin
 * the built-in tables, so a change there has to be made here as well.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { QZConfig } from '../config/QZConfig';
import { QZTools } from '../core/QZTools';
import { freshSdk } from '../freshSdk';
import { builtInConfig } from './builtIn';
import { CREDENTIAL_KEYS, maskData, maskJson, maskValue } from './secrets';
import { buildSettings } from './settings';

afterEach(() => {
  vi.restoreAllMocks();
  vi.useRealTimers();
});

test('the built-in configuration has its keys, and no credential', () => {
  const config = builtInConfig();
  const count = (prefix: string) => Object.keys(config).filter((key) => key.startsWith(prefix)).length;
  // Each key starts with the empty prefix, so the last count is the total. 118, 71 and 23 make
  // 212; the one key left over is the note under `//`.
  expect([count('s_'), count('i_'), count('t_'), count('')]).toEqual([118, 71, 23, 213]);
  expect(Object.keys(config['t_sdk_cop_default_cop'] as object)).toHaveLength(20);
  const cities = config['t_sdk_cop_simulate_city_data'] as Record<string, string>;
  expect(Object.keys(cities)).toHaveLength(359);
  expect([cities['501'], cities['508'], cities['3101']]).toEqual(['宁波', '杭州', '南京']);
  for (const key of CREDENTIAL_KEYS) expect(config[key]).toBe('');
  expect(config['s_sdk_megadata_url']).toBe('');
});

// A table from the build is merged entry by entry: `b_share` becomes 7 and the other switches keep
// their built-in values, where a plain overwrite would lose them.
test('a build that sets one switch keeps the others', () => {
  const switches = (text?: string) => buildSettings(text)['t_sdk_cop_default_cop'] as object;
  expect(switches('{"t_sdk_cop_default_cop":{"b_share":"7"}}')).toEqual({ ...switches(), b_share: '7' });
});

test('switches lie over the built-in values until they are gone', () => {
  const game = freshSdk();
  game.open();
  // Three cases in one call: a value is taken over, the word `nil` empties a text, and `null`
  // leaves the built-in 5000 in place.
  QZConfig.updateValueByCop({ b_share: '1', s_game_name: 'nil', i_net_timeout: null });
  expect(QZConfig.getConfig()).toMatchObject({ b_share: '1', s_game_name: '', i_net_timeout: 5000 });
  QZConfig.updateValueByCop({ i_net_timeout: 'soon' });
  // The second call names only the timeout. It starts from the built-in values again, so the game
  // name is back.
  expect(QZConfig.getConfig()).toMatchObject({ s_game_name: 'Twirlvale', i_net_timeout: 'soon' });
  // `soon` is no number, so `getNumber` falls back to the built-in value, although `getConfig`
  // shows the switch as it came.
  expect(QZConfig.getNumber('i_net_timeout')).toBe(5000);
});

test('the debug mode decides what the console prints', () => {
  const log = vi.fn();
  const warn = vi.fn();
  const game = freshSdk();
  console.log = log;
  console.warn = warn;
  game.open('{"i_sdk_debug_mode":"1"}');
  QZTools._hack_console_print_method();
  // Starting up may print before the mode counts; those calls must not be held against the check
  // below.
  log.mockClear();
  console.log('quiet');
  console.warn('heard');
  expect(log).not.toHaveBeenCalled();
  expect(warn).toHaveBeenLastCalledWith('heard');
});

test('secrets are masked wherever they stand', () => {
  expect(maskValue('s_sdk_weixin_appsecret', 'hush')).toBe('******');
  expect(maskValue('s_sdk_weixin_appsecret', '')).toBe('');
  expect(maskValue('s_game_name', 'hush')).toBe('hush');
  // The quote and the line break are escaped in the text, and escaped once more when `copInfo` is
  // nested. A mask that stopped at the first quote mark would leave `hush` readable.
  const secret = { a: 1, s_sdk_oppoqg_private_key: 'say "hush"\n', b: [2] };
  const nested = { cmd: 'x', data: { copInfo: JSON.stringify(secret) } };
  expect(maskData(secret)).toEqual({ ...secret, s_sdk_oppoqg_private_key: '******' });
  expect(maskJson(JSON.stringify(nested))).not.toContain('hush');
  // The inner text must still parse after masking, with its other fields unchanged.
  expect(JSON.parse((maskData(nested) as typeof nested).data.copInfo)).toMatchObject({ a: 1, b: [2] });
  expect(maskData({ cdkStr: '', userId: 'u' })).toEqual({ cdkStr: '', userId: 'u' });
});
