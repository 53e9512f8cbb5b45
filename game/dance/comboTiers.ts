import { MODEL_ID } from '../../script/qzframework';

const { effect } = MODEL_ID;

/** From so many hits in a row on, the notes, the marks and the count have these looks. The highest comes first. */
export const COMBO_TIERS = [
  {
    from: 50,
    models: MODEL_ID.musicNote3,
    marker: 'Yellow',
    font: 'combo_yellow',
    hit: effect.eff_ui_hit_yellow,
    glow: effect.eff_ui_yinfu_yellow,
  },
  {
    from: 20,
    models: MODEL_ID.musicNote2,
    marker: 'Green',
    font: 'combo_green',
    hit: effect.eff_ui_hit_green,
    glow: effect.eff_ui_yinfu_green,
  },
  {
    from: 0,
    models: MODEL_ID.musicNote1,
    marker: 'Blue',
    font: 'combo_blue',
    hit: effect.eff_ui_hit_blue,
    glow: effect.eff_ui_yinfu_blue,
  },
] as const;

export const comboTierOf = (combo: number) => COMBO_TIERS.find(({ from }) => combo >= from)!;
