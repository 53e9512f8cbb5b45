/** Names by which the platforms call themselves. */
export const ChannelName = {
  toutiao: 'toutiao',
  douyin: 'douyin',
  baidu: 'baidu',
  oppo: 'oppoqg',
  funheadline: 'funheadline',
  game4399: '4399minigame',
  huawei: 'huawei',
  iqiyi: 'iqiyi',
  kaixin: 'kaixin',
  qq: 'qq',
  weixin: 'weixin',
  xiaomi: 'xiaomiqg',
  uc: 'uc',
  vivo: 'vivo',
  debug: 'debug',
} as const;

/** Pictures for "find me on this platform", where there are any. */
export const FindMeBgUrl: Record<string, string | undefined> = {
  [ChannelName.toutiao]: '2d/ui/bg/findme_toutiao',
  [ChannelName.douyin]: '2d/ui/bg/findme_douyin',
  [ChannelName.weixin]: '2d/ui/bg/findme_weixin',
};

/** Picture addresses for shares, by channel; the publisher fills them in. */
export const shareImgUrl: Record<string, string[] | undefined> = {};
