/** The page on which the engine and the bare libraries draw the same picture. */
import { barePicture } from './barePicture';
import { enginePicture } from './enginePicture';
import { timeFrames } from './timing';

const [own, bare2D, bare3D] = document.querySelectorAll('canvas');
const engine = await enginePicture(own);
const bare = await barePicture(bare2D, bare3D);
Object.assign(window, { compare: (count: number) => timeFrames([engine, bare], count) });
