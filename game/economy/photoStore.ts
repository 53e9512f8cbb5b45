import { storage } from '../../engine/core/storage';
import { getType, parseJson } from '../../script/qzframework';

/** A photo as it is stored: the size of the picture and its packed pixels. */
export interface SavedPhoto {
  width: number;
  height: number;
  base65Str: string;
}

/** Characters that a photo must leave free in the store, so that the player's progress can always be saved. */
const ROOM_FOR_RECORD = 300_000;
const PROBE_KEY = 'photo_probe';

function isPhoto(value: unknown): value is SavedPhoto {
  if (getType(value) !== 'object') return false;
  const { width, height, base65Str } = value as SavedPhoto;
  return width > 0 && height > 0 && typeof base65Str === 'string';
}

/** The photo under a key; nothing when there is none or its text is damaged. */
export function readPhoto(key: string): SavedPhoto | undefined {
  const photo = parseJson(storage.getItem(key));
  return isPhoto(photo) ? photo : undefined;
}

/** Stores a photo beside the save record. False when the device has no room for it: the old one stays. */
export function writePhoto(key: string, photo: SavedPhoto): boolean {
  const before = storage.getItem(key);
  try {
    storage.setItem(key, JSON.stringify(photo));
    storage.setItem(PROBE_KEY, ' '.repeat(ROOM_FOR_RECORD));
    return true;
  } catch (error) {
    console.warn('no room for the photo', key, error);
    if (before === null) storage.removeItem(key);
    else storage.setItem(key, before);
    return false;
  } finally {
    storage.removeItem(PROBE_KEY);
  }
}
