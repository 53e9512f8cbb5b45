import { ANIMATION_ID } from '../../script/qzframework';
import type { RoleAvatar } from '../avatar/roleAvatar';

const { rank, face } = ANIMATION_ID;
const POSES = [
  { body: rank.show01, face: face.phb01 },
  { body: rank.show02, face: face.phb02 },
  { body: rank.show03, face: face.phb03 },
];

/** Lets somebody from a board strike one of three poses, 1 to 3. */
export function strikePose(avatar: RoleAvatar, pose: number, mixFactor = 0): void {
  const { body, face } = POSES[pose - 1];
  avatar.playAnimation(body, mixFactor);
  avatar.playFaceAnimation(face);
}
