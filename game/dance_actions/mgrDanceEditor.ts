import type { Texture2D } from '../../engine/2d';
import { Manager, mgrCfg, mgrRecord, rowsOf, stored, Timer, time } from '../../script/qzframework';
import { mgrTip } from '../../script/qzframework/view';
import { type DanceTemplate, storedTemplate } from '../dance/danceTemplate';
import { mgrRole } from '../economy/mgrRole';
import { mgrSdk } from '../platform/mgrSdk';

/** A dance that the player has composed. */
export interface DanceBagData {
  /** Her photo in it, beside the save record. */
  photoKey: string;
  /** When it was saved, in milliseconds. */
  timesnap: number;
  danceTemplate: DanceTemplate;
  musicId: number;
}

export interface FinishedDance {
  photo: Texture2D;
  danceTemplate: DanceTemplate;
  musicId: number;
}

/** Seconds for which the player reads that her dance is saved. */
const AFTER_SAVED_TIP = 1.5;
const FIRST_BAG = 1;
const photoKeyOf = (bagId: number) => `danceeditor${bagId}`;

const storedDance = stored.shape({
  photoKey: stored.text,
  timesnap: stored.number,
  danceTemplate: storedTemplate,
  musicId: stored.count,
});

/** The dances that the player composes, each in a bag of its own, and the places of the composing row. */
export class mgrDanceEditor extends Manager {
  /** Places of the row that a video has opened. */
  static manualActivedPlayPoss: number[] = [];
  /** The same of bags. */
  static manualUnlockBagIds: number[] = [];
  /** Null where a dance was deleted. */
  static bagData: Record<number, DanceBagData | null> = {};

  static override onLoad(): void {
    super.onLoad();
    mgrDanceEditor.loadRecord();
  }

  static override loadRecord(): void {
    super.loadRecord();
    const record = mgrRecord.read('mgrDanceEditor', {
      manualActivedPlayPoss: stored.listOf(stored.count),
      manualUnlockBagIds: stored.listOf(stored.count),
      bagData: stored.mapOf(storedDance),
    });
    mgrDanceEditor.manualActivedPlayPoss = record.manualActivedPlayPoss || [];
    mgrDanceEditor.manualUnlockBagIds = record.manualUnlockBagIds || [];
    mgrDanceEditor.bagData = record.bagData || {};
  }

  static override saveRecord(): void {
    super.saveRecord();
    const { manualActivedPlayPoss, manualUnlockBagIds, bagData } = mgrDanceEditor;
    mgrRecord.setData('mgrDanceEditor', { manualActivedPlayPoss, manualUnlockBagIds, bagData });
  }

  // ---- places of the row

  static isUnlocked(playPos: number): boolean {
    if (mgrDanceEditor.manualActivedPlayPoss.includes(playPos)) return true;
    const row = mgrCfg.get_from_custom_play_pos_db(playPos);
    return row !== undefined && (row.defaultOwn || row.reqBaseLevel <= mgrRole.level);
  }

  static unlockPos(playPos: number): void {
    mgrDanceEditor.manualActivedPlayPoss.push(playPos);
    mgrDanceEditor.saveRecord();
    mgrSdk.statisCommonEvent(mgrCfg.get_from_custom_play_pos_db(playPos, 'statisPoint') ?? 0);
  }

  // ---- bags

  static bagIsUnlock(bagId: number): boolean {
    const reqBaseLevel = mgrCfg.get_from_dance_bag_db(bagId, 'reqBaseLevel') ?? Number.POSITIVE_INFINITY;
    return reqBaseLevel <= mgrRole.level || mgrDanceEditor.manualUnlockBagIds.includes(bagId);
  }

  static unlockBagId(bagId: number): void {
    if (mgrDanceEditor.manualUnlockBagIds.includes(bagId)) return;
    mgrDanceEditor.manualUnlockBagIds.push(bagId);
    mgrDanceEditor.saveRecord();
  }

  static getPhotoData(bagId: number): DanceBagData | undefined {
    return mgrDanceEditor.bagData[bagId] ?? undefined;
  }

  /** The bags that hold a dance. */
  static getPhotoDatas(): number[] {
    return Object.keys(mgrDanceEditor.bagData).map(Number).filter(mgrDanceEditor.getPhotoData);
  }

  /** Nothing when the device had no room for the photo. */
  static getTextureByBagId(bagId: number): Texture2D | undefined {
    return mgrRole.parsePhoto(photoKeyOf(bagId));
  }

  /** False when the bag is closed. */
  static saveBagData(bagId: number, { photo, danceTemplate, musicId }: FinishedDance): boolean {
    if (!mgrDanceEditor.bagIsUnlock(bagId)) return false;
    const photoKey = photoKeyOf(bagId);
    if (!mgrRole.savePhoto(photoKey, photo))
      Timer.callLater(AFTER_SAVED_TIP, () => mgrTip.showMsgTip('手机装满了，只存了舞蹈，没存照片'));
    mgrDanceEditor.bagData[bagId] = { photoKey, timesnap: time() * 1000, danceTemplate, musicId };
    mgrDanceEditor.saveRecord();
    return true;
  }

  /** Takes the last free bag. When all are full the first one gives way. */
  static saveBagDataAuto(dance: FinishedDance): boolean {
    const free = rowsOf('dance_bag_db').filter(
      ({ id }) => !mgrDanceEditor.getPhotoData(id) && mgrDanceEditor.bagIsUnlock(id),
    );
    return mgrDanceEditor.saveBagData(free.at(-1)?.id ?? FIRST_BAG, dance);
  }

  static deleteBagData(bagId: number): void {
    mgrDanceEditor.bagData[bagId] = null;
    mgrDanceEditor.saveRecord();
  }
}
