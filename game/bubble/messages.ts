import type { ColliderBase } from './physics/colliders';

/** What the bubble game announces. */
declare module '../../script/qzframework/msgHandler' {
  interface Messages {
    /** A shot was fired. */
    MSG_PLAY_BUBBLE_GAME: undefined;
    MSG_BUBBLE_DESTROYED: undefined;
    MSG_PHYSICS2D_COLLIDED: { colliders: ColliderBase[] };
  }
}
