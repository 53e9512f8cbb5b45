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

/** Where the camera of the room stands to show what a piece of clothing covers. */
export const cameraParam: Partial<Record<PartType, Look>> = {
  [PartType.hair]: look(-2.8, 1.29, 2.34, -2),
  [PartType.headDec]: look(-2.8, 1.34, 2.09, -2),
  [PartType.earDec]: look(-2.75, 1.44, 0.69, -2),
  [PartType.dress]: look(-2.75, 1.44, 3.39, -8),
  [PartType.neckDec]: look(-2.75, 1.34, 0.99, -3),
  [PartType.shoeAndSock]: look(-2.75, 0.74, 1.94, -9),
  [PartType.handDec]: look(-2.75, 1.14, 2.39, -5),
  [PartType.backDec]: look(-2.75, 1.44, 3.39, -8),
};

/** Sends the camera to a place; its angle of view and its speed stay as they are. */
export function aimCamera(follow: CameraFollow, { position, rotation }: Look): void {
  follow.position = { ...position };
  follow.endRotation = { ...rotation };
}

/** Lets the camera glide to what a type of clothes covers, or back to the whole heroine. */
export function showType(follow: CameraFollow, type?: PartType): void {
  aimCamera(follow, (type && cameraParam[type]) || WHOLE_BODY);
  follow.fov = FIELD_OF_VIEW;
  follow.lerpValue = SHARE;
}
