import { readdirSync } from 'node:fs';

/** The names of a folder's files of one kind, without their ending. Systems leave files of their own in folders. */
export const namesIn = (folder: URL | string, ending: string): string[] =>
  readdirSync(folder)
    .filter((file) => file.endsWith(ending))
    .map((file) => file.slice(0, -ending.length))
    .sort();
