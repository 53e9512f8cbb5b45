import type { JumpGame, PayPoint } from '../../QZChannelInfo';

export const PAY_INFO: Record<string, PayPoint> = {
  1: { proName: '少量金币', price: '600', payCode: 1 },
  2: { proName: '大量金币', price: '1800', payCode: 1 },
};

const FRIEND_GAMES = [
  'petal_bakery',
  'moon_pony',
  'ribbon_rink',
  'tiny_florist',
  'cloud_ferry',
  'star_choir',
  'button_town',
  'honey_cafe',
  'seashell_spa',
  'lantern_post',
];

/** Two sets of pictures for the same ten games, to try out which one is liked better. */
const PICTURE_FOLDERS = ['jump_games', 'jump_games2'];

export function jumpGames(pictureSet: number): JumpGame[] {
  return FRIEND_GAMES.map((id, place) => {
    const index = String(place + 1).padStart(2, '0');
    return {
      index,
      id,
      url: `res/h5_games_res/common/${PICTURE_FOLDERS[pictureSet]}/${index}.webp`,
      bReceived: false,
      rewards: [[1, 10]],
    };
  });
}

/** What the simulated native advert shows. */
export const NATIVE_DATA = {
  title: '原生标题',
  desc: '原生内容',
  url: 'res/h5_games_res/common/advert.webp',
  targetTitle: '跳转说明',
};
