import { expect, it } from 'vitest';
import { builtInConfig } from '../sdk/config/builtIn';
import { settingsFault } from './sdkSettings';
import { buildSite } from './site';

it.each([
  ['{s_sdk_cop_channel_id:"7"}', /is no JSON/],
  ['["s_sdk_cop_channel_id"]', /must be a JSON object/],
  ['null', /must be a JSON object/],
  ['{"s_sdk_cop_adr":"x"}', /unknown key "s_sdk_cop_adr"/],
  ['{"b_share":"0"}', /switches go into/],
  ['{"i_sdk_debug_mode":"1"}', /needs a number for "i_sdk_debug_mode", not a text/],
  ['{"t_sdk_cop_default_cop":"b_share=0"}', /needs a table/],
  ['{"t_sdk_cop_default_cop":{"b_share":false}}', /a text for the switch "b_share"/],
])('refuses %s', (text, fault) => {
  expect(settingsFault(text, builtInConfig())).toMatch(fault);
});

it('quotes no credential', () => {
  const text = '{"s_sdk_vivo_app_secret":deadbeef12}';
  expect(settingsFault(text, builtInConfig())).not.toContain('deadbeef');
});

it('takes texts, numbers, credentials and switches', () => {
  const settings = {
    s_sdk_vivo_app_secret: 'hush',
    i_sdk_adv_reference_banner_height: 90,
    t_sdk_cop_default_cop: { b_share: '0' },
  };
  expect(settingsFault(JSON.stringify(settings), builtInConfig())).toBeNull();
});

it('stops the build', async () => {
  await expect(buildSite({ VITE_SDK_SETTINGS: '{oops}' })).rejects.toThrow(/VITE_SDK_SETTINGS is no JSON/);
});
