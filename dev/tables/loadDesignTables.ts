import { mgrCfg } from '../../script/qzframework/cfg/mgrCfg';
import { readTables } from './readTables';

/**
 * Builds the game's real tables for a test in Node, straight from the sheets, as the loading scene does.
 * Whoever wants to know what is written to the log meanwhile gives a listener.
 */
export function loadDesignTables(onLog: (line: string) => void = () => {}): void {
  const { log } = console;
  console.log = (...words: unknown[]) => onLog(words.join(' '));
  try {
    mgrCfg.buildTables(readTables());
  } finally {
    console.log = log;
  }
}
