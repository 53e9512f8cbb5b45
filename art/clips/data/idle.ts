import { aim } from '../pose';
import { type BodyClip, IDLE, round } from './stance';

export const idle: Record<string, BodyClip> = {
  'idle-idle_01': round(
    8,
    [
      { t: 0, ...IDLE, flow: true },
      { t: 2, hip: [2.5, -1.5, 0], waist: [-2, 4, -6], head: [-2, 4, 6], flow: true },
      { t: 4, hip: [2.4, -1.1, 0], waist: [0, 5, -5], head: [0, 0, 7], armL: aim([0.57, -0.82, 0.08], [0.58, -0.68, 0.42], { wrist: 30 }), flow: true },
      { t: 6, hip: [2, -1.6, 0], waist: [-2, 4, -4], head: [-1, -1, 5], flow: true },
    ],
    { idle: true },
  ),
};
