import { format, formatDate } from './format';
import { clamp, clone, dump, getType, length } from './values';

/** Small free functions that every part of the game uses. */
export const qz = { format, formatDate, length, clamp, getType, clone, dump };
