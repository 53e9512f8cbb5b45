/*
 * A lookup table from the kind of an advert to its three events and its timeout setting, together
 * with the states of an advert's life and their names. Nothing here changes state or sends events;
 * it is data for other modules.
 */
import { QZConst } from '../core/QZConst';

/**
 * The first three are event names; `timeoutKey` is the key of a setting, not a duration.
 */
interface AdvType {
  prepare: string;
  show: string;
  close: string;
  timeoutKey: string;
}

/** The kinds of advert, with the events that a channel's advert module hears. */
export const ADV_TYPES = new Map<string, AdvType>([
  [
    'interstitial',
    {
      prepare: QZConst.CMD_SDK_PREPARE_SHOW_INTER_ADV,
      show: QZConst.CMD_SDK_SHOW_INTER_ADV,
      close: QZConst.CMD_SDK_CLOSE_INTER_ADV,
      timeoutKey: 'i_sdk_adv_inter_timeout',
    },
  ],
  [
    'banner',
    {
      prepare: QZConst.CMD_SDK_PREPARE_SHOW_BANNER_ADV,
      show: QZConst.CMD_SDK_SHOW_BANNER_ADV,
      close: QZConst.CMD_SDK_CLOSE_BANNER_ADV,
      timeoutKey: 'i_sdk_adv_banner_timeout',
    },
  ],
  [
    'embedded',
    {
      prepare: QZConst.CMD_SDK_PREPARE_SHOW_EMBEDDED_ADV,
      show: QZConst.CMD_SDK_SHOW_EMBEDDED_ADV,
      close: QZConst.CMD_SDK_CLOSE_EMBEDDED_ADV,
      timeoutKey: 'i_sdk_adv_embedded_timeout',
    },
  ],
  [
    'video',
    {
      prepare: QZConst.CMD_SDK_PREPARE_SHOW_VIDEO_ADV,
      show: QZConst.CMD_SDK_SHOW_VIDEO_ADV,
      close: QZConst.CMD_SDK_CLOSE_VIDEO_ADV,
      timeoutKey: 'i_sdk_adv_video_timeout',
    },
  ],
  [
    'url',
    {
      prepare: QZConst.CMD_SDK_PREPARE_SHOW_URL_ADV,
      show: QZConst.CMD_SDK_SHOW_URL_ADV,
      close: QZConst.CMD_SDK_CLOSE_URL_ADV,
      timeoutKey: 'i_sdk_adv_url_timeout',
    },
  ],
  [
    'paster',
    {
      prepare: QZConst.CMD_SDK_PREPARE_SHOW_PASTER_ADV,
      show: QZConst.CMD_SDK_SHOW_PASTER_ADV,
      close: QZConst.CMD_SDK_CLOSE_Paster_ADV,
      timeoutKey: 'i_sdk_adv_paster_timeout',
    },
  ],
]);

/**
 * The constant and the type share a name: the first gives values, as in `AdvLifeCycle.close`, the
 * second admits only the numbers 0 to 5.
 */
export const AdvLifeCycle = { ready: 0, show: 1, clicked: 2, close: 3, failed: 4, timeout: 5 } as const;
export type AdvLifeCycle = (typeof AdvLifeCycle)[keyof typeof AdvLifeCycle];

/**
 * The table above turned round, so 2 gives `clicked`. The numbers must stay distinct, or a later
 * name would replace an earlier one.
 */
export const LIFE_CYCLE_2_NAME = Object.fromEntries(
  Object.entries(AdvLifeCycle).map(([name, state]) => [state, name]),
) as Record<AdvLifeCycle, string>;
