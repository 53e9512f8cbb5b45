import { otherSide } from '../move';
import { aim } from '../pose';
import { ARM, type BodyClip, dance } from './stance';

const wave = [
  { t: 0.5, hip: [-4, -2, 0], pelvis: [0, 0, -4], waist: [0, -6, 8], head: [0, -4, -6], armR: aim([0.8, 0.5, 0.15], [0.75, 0.75, 0.2], { palm: [0, 0, 1], wrist: 20 }), armL: ARM.hip },
  { t: 1, armR: aim([0.8, 0.5, 0.15], [-0.1, 0.98, 0.25], { palm: [0, 0, 1], wrist: -15 }) },
  { t: 1.5, armR: aim([0.8, 0.5, 0.15], [0.75, 0.75, 0.2], { palm: [0, 0, 1], wrist: 20 }) },
  { t: 2, armR: aim([0.8, 0.5, 0.15], [-0.1, 0.98, 0.25], { palm: [0, 0, 1], wrist: -15 }) },
] as const;

export const hands: Record<string, BodyClip> = {
  'dance_4101-dance_4101': dance(4, [...(wave as any), ...otherSide(wave as any, 2).slice(0, 3)]),
};
