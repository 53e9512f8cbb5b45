import type { GameRemoteRouter } from './saveLink';
import type { require } from './view/viewRegistry';

/** Constants of the whole game, and the few values that are set while it starts. */
export class Const {
  /** Bounds of the stage, in design pixels. */
  static readonly RESOLUTION_RANGE = { minWidth: 576, maxWidth: 768, minHeight: 1024, maxHeight: 1280 };
  /** The registry of views, set when the game wakes. Managers reach views only through it. */
  static require: typeof require;
  /** The developers' save link, while one is open. */
  static GlobalRouter: GameRemoteRouter | null = null;
  static readonly RADIAN2EULAR = 180 / Math.PI;

  static readonly DOWNLOAD_FRAMES: Record<string, unknown> = {};
  /** The ranking server's address; empty where the game runs without one. */
  static readonly SERVER_HOST: string = '';
  static readonly SERVER_URL_FORMAT = '%s/quillomar/';
  static readonly SERVER_APP_ID = 53;
  static readonly SERVER_RANK_ID = 67;

  /** Values of the item template's column `flag`. */
  static readonly ITEM_FLAG_MONEY = 1;
  static readonly ITEM_FLAG_PART = 2;

  static readonly ITEM_ID_DIAMONDS = 1;
  static readonly ITEM_ID_GOLD = 2;
  static readonly ITEM_ID_CALYRA_STAR = 3;
  static readonly ITEM_ID_WISHPOOL_EXCHANGE = 4;
  static readonly ITEM_ID_ENERGY = 5;
  static readonly ITEM_ID_FANCE_COUNT = 7;
  static readonly ITEM_ID_DICE_COUNT = 8;
  static readonly ITEM_ID_VIDEO_SHARE_COUNT = 9;
  static readonly ITEM_ID_SHARE_COUNT = 10;
  static readonly ITEM_ID_ARENA_FREE_COUNT = 15;
  static readonly ITEM_ID_PVP_REWARD_CURR_NUM = 16;
  static readonly ITEM_ID_PVP_LIKE_COUNT = 17;
  static readonly ITEM_ID_INTERACTION_EXP = 21;
  static readonly ITEM_ID_GARDEN_WATER = 22;
  static readonly ITEM_ID_GARDEN_FERTILIZER = 23;
  static readonly ITEM_ID_GARDEN_COLLECTION = 25;
  static readonly ITEM_ID_SYNTHETISE_MAT = 60;
  static readonly ITEM_ID_INTERACTION_ENERGY = 550;
  static readonly ITEM_ID_INTERACTION_WORK = 551;
  static readonly ITEM_ID_INTERACTION_LEARN = 552;
  static readonly ITEM_ID_INTERACTION_DANCE = 553;

  /** Shop category of the room's food shop. */
  static readonly SHOP_FOOD_TAG = 3;

  /** Boards of the rankings. */
  static readonly OFFLINE_RANK_ID_LEVEL = 1;
  static readonly OFFLINE_RANK_ID_PART = 2;
  static readonly OFFLINE_RANK_ID_PVP = 3;
  static readonly OFFLINE_RANK_ID_DANCE = 4;

  /** This game's index in the catalogue of other games. */
  static readonly gameIndex: string = '';

  /** What the platform says about the running package; overwritten when it answers. */
  static packageVersion: string | undefined = '1.0.0';
  static sdcardPath: string | undefined = '';
  static copChannelId: string | undefined = '';
  static qzsdkVersion: string | undefined = '';
  static cdkChannelId: string | undefined = '';
}
