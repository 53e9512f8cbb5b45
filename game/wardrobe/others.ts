import type { Node2D } from '../../engine/2d';
import type { CameraFollow } from '../../script/qzframework';
import { neighbours } from '../../script/qzframework/view';
import type { RoleAvatar } from '../avatar/roleAvatar';
import type { DanceTemplate } from '../dance/danceTemplate';

interface Badges {
  getBadgeCount(): number;
}

/** The weekly contest. */
interface Contest {
  replacePlayerData(partIds: number[], weight: number): void;
  getPlayerData(): { score: number } | null | undefined;
  getRanomVoteCount(): number;
  saveRecord(): void;
}

/** What the hub and the wardrobe ask of features above them. A feature that the game has not got is missing. */
interface Others {
  mgrDebug: { bUnlockAllStage: boolean };
  mgrOfflineNearbyRank: { updateSelfInfo(): void };
  mgrOfflinePvp: Badges & Contest;
  mgrBubbleGame: Badges;
  mgrWishPool: { getBadegCount(): number };
}

/** All managers by their names, as start-up puts them in. */
export const others = neighbours as unknown as Partial<Others>;

export interface Dancer {
  play(endCallback: () => void): void;
  destroy(): void;
}

/** The feature that composes dances puts in what plays them. */
export const dances: {
  makePlayer: ((avatar: RoleAvatar, camera: CameraFollow, danceTemplate: DanceTemplate) => Dancer) | null;
} = { makePlayer: null };

/** Comments that cross a box from the right to the left. */
export interface CommentStream {
  sendBarrage(contentId: number, colorId: number, imogeId: number, bSelf: boolean): void;
  destroy(): void;
}

/** The feature that shows comments puts in what lets them cross a box. */
export const comments: { start: ((box: Node2D) => CommentStream) | null } = { start: null };
