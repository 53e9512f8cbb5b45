import type { CameraFollow, Numbers3 } from '../../../script/qzframework';
import { PartType } from '../../avatar/partType';

interface Look {
  position: Numbers3;
  rotation: Numbers3;
}

const FIELD_OF_VIEW = 30;
/** Share of the way that the camera goes in a frame. */
const SHARE = 0.05;

const look = (x: number, y: number, z: number, pitch: number): Look => ({
  position: { x, y, z },
  rotation: { x: pitch, y: 0, z: 0 },
});

export const WHOLE_BODY = look(-2.75, 1.09, 3.69, -2);

/** All of her above the row of shots. */
export const PHOTO_LOOK = look(-2.84, 1.3, 4.9, -6.8);
/** What a shot holds: she fills it. */
export const SHOT_LOOK = look(-2.84, 1.04, 2.75, -2);
/** Past her, at the wall: the frame stands at the upper right, among the photos. */
export const FRAME_LOOK = look(-3.605, 1.33, -0.5, 0);
/** The frame alone, once her photo hangs in it. */
export const HUNG_LOOK = look(-3.48, 1.44, -0.5, 0);

/** Where the camera of the room stands to show what a piece of clothing covers, beside the open list on a narrow phone. */
const cameraParam: Partial<Record<PartType, Look>> = {
  [PartType.hair]: look(-2.68, 1.29, 3.2, -2),
  [PartType.headDec]: look(-2.69, 1.34, 2.6, -2),
  [PartType.earDec]: look(-2.73, 1.44, 1.5, -2),
  [PartType.dress]: look(-2.75, 1.44, 3.39, -8),
  [PartType.neckDec]: look(-2.75, 1.34, 1.3, -3),
  [PartType.shoeAndSock]: look(-2.75, 0.74, 1.94, -9),
  [PartType.handDec]: look(-2.75, 1.3, 3.95, -5),
  [PartType.backDec]: look(-2.8, 1.44, 3.39, -8),
};

/** Sends the camera to a place; its angle of view and its speed stay as they are. */
export function aimCamera(follow: CameraFollow, { position, rotation }: Look): void {
  follow.position = { ...position };
  follow.endRotation = { ...rotation };
}

/** For the length of a shot the camera stands at another place; no frame shows it there. */
export function seenFrom<Shot>(follow: CameraFollow, from: Look, shoot: () => Shot): Shot {
  const { position, endRotation, lerpValue } = follow;
  const jump = (to: Look) => {
    aimCamera(follow, to);
    follow.lerpValue = 1;
    follow.onLateUpdate();
  };
  jump(from);
  const shot = shoot();
  jump({ position, rotation: endRotation });
  follow.lerpValue = lerpValue;
  return shot;
}

/** Lets the camera glide to what a type of clothes covers, or back to the whole heroine. */
export function showType(follow: CameraFollow, type?: PartType): void {
  aimCamera(follow, (type && cameraParam[type]) || WHOLE_BODY);
  follow.fov = FIELD_OF_VIEW;
  follow.lerpValue = SHARE;
}
