import { ANIMATION_ID } from '../../../script/qzframework';
import { PartType } from '../../avatar/partType';

export interface Tab {
  type: PartType;
  /** Ends of the names of its button and of the list's title. */
  button: string;
  title: string;
  /** What she does when such a piece is put on. */
  pose: string;
  /** Name within the tutorial. */
  guide?: string;
}

const { hair, dress, shoeAndSock, headDec, earDec, neckDec, handDec, backDec } = PartType;
const { room } = ANIMATION_ID;

/** The types of clothes that the panel offers. */
export const TABS: readonly Tab[] = [
  { type: hair, button: 'Hair', title: 'Hair', pose: room.hair, guide: 'Hair' },
  { type: dress, button: 'Dress', title: 'Dress', pose: room.dress, guide: 'Dress' },
  { type: shoeAndSock, button: 'SockAndShoe', title: 'SockAndShoe', pose: room.shoe, guide: 'Shoe' },
  { type: headDec, button: 'HeadDec', title: 'HeadDec', pose: room.headDec },
  { type: earDec, button: 'EarDec', title: 'EarDec', pose: room.earDec },
  { type: neckDec, button: 'NeckDec', title: 'NeckDec', pose: room.neckDec },
  { type: handDec, button: 'HandDec', title: 'HandDec', pose: room.handDec },
  { type: backDec, button: 'Back', title: 'BackDec', pose: room.backDec },
];
