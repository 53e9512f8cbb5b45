import { MODEL_ID, mgrCfg, pickOne, rowsOf } from '../../script/qzframework';
import type { DanceEffect, DanceTemplate } from '../dance/danceTemplate';

/** What a composed dance takes from elsewhere. */
export interface DanceSetting {
  /** Dance that lends its camera moves. */
  danceId: number;
  musicId: number;
  /** Empty for none. */
  effectId: string;
}

const EFFECTS = ['e_wt_heart', 'e_wt_huaban', 'e_wt_paopao', 'e_wt_snow', 'e_wt_star', 'e_wt_yumao'];
const EFFECT_SECONDS = 300;
/** By the family that the dance has most of. */
const MUSIC: Record<number, readonly number[]> = {
  1: [5, 6, 10, 16, 21, 22],
  2: [8, 11, 12, 13, 14, 19],
  3: [7, 9, 15, 17, 18],
};

export const PLAIN_SETTING: DanceSetting = { danceId: 617, musicId: 20, effectId: '' };

/** The setting that a video earns. The places hold ids of dance actions, 0 where they are empty. */
export function drawSetting(places: readonly number[]): DanceSetting {
  const counts = [0, 0, 0];
  for (const id of places) {
    const type = mgrCfg.get_from_dance_action_db(id, 'type');
    if (type) counts[Math.min(type, 3) - 1]++;
  }
  const family = counts.indexOf(Math.max(...counts)) + 1;
  return {
    danceId: pickOne(rowsOf('dance_db')).id,
    musicId: pickOne(MUSIC[family]),
    effectId: pickOne(EFFECTS),
  };
}

/** The dance of the row's actions. Camera moves belong to places: an empty one drops its own. */
export function composeDance(
  base: DanceTemplate,
  places: readonly number[],
  effectId: string,
): DanceTemplate {
  const dance = structuredClone(base);
  const lent = dance.danceAnis;
  dance.danceAnis = places.flatMap((id, place) => {
    const animationId = mgrCfg.get_from_dance_action_db(id, 'animationId');
    if (!animationId) return [];
    const effect: DanceEffect = {
      starTime: 0,
      duration: EFFECT_SECONDS,
      effectId,
      linkPoint: MODEL_ID.role_body,
    };
    return {
      animationId,
      speed: 1,
      crossFade: 0.08,
      faceAnimationId: '',
      faceSpeed: 1,
      faceDelay: '',
      effects: place === 0 && effectId ? [effect] : [],
      cameraTransforms: lent[place]?.cameraTransforms ?? [],
      bOperationStart: lent[place]?.bOperationStart ?? false,
      bOperationEnd: lent[place]?.bOperationEnd ?? false,
    };
  });
  return dance;
}
