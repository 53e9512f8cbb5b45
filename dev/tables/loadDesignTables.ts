import { existsSync, readFileSync } from 'node:fs';
import { join } from 'node:path';
import { loader } from '../../engine/core/loader';
import { mgrCfg } from '../../script/qzframework/cfg/mgrCfg';
import { PROJECT, readTables } from './readTables';

/**
 * Builds the game's real tables for a test in Node, straight from the sheets, as the loading scene does.
 * Whoever wants to know what is written to the log meanwhile gives a listener.
 */
export function loadDesignTables(onLog: (line: string) => void = () => {}): void {
  const { get } = loader;
  const { log } = console;
  console.log = (...words: unknown[]) => onLog(words.join(' '));
  loader.get = ((url: string) => {
    if (url === mgrCfg.getLoadUrls()[0]) return readTables();
    const path = join(PROJECT, url);
    return existsSync(path) ? JSON.parse(readFileSync(path, 'utf8')) : null;
  }) as typeof get;
  try {
    mgrCfg.processDb();
  } finally {
    loader.get = get;
    console.log = log;
  }
}
