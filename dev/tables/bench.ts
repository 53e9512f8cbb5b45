import { loader } from '../../engine/core/loader';
import { mgrCfg } from '../../script/qzframework/cfg/mgrCfg';
import { mergedText } from './index';
import { readTables } from './readTables';

/** Times how long the game takes to build all its tables from a file of the full size, which is made up here. */
const ROWS = 12_000;
const BUDGET_MS = 60;
const CELLS: Record<string, string> = {
  A: '[[2,300],[60,2]]',
  O: '{"a":[1]}',
  S: 'res/ui/icon/gold.png',
  I: '17',
  F: '0.35',
  B: 'TRUE',
};

const tables = readTables();
const rowsEach = Math.ceil(ROWS / Object.keys(tables).length);
for (const table of Object.values(tables)) {
  table.values = Array.from({ length: rowsEach }, (_, row) =>
    table.types.map((type, column) => (column === 0 ? String(row + 1) : CELLS[type]!)),
  );
}
const text = mergedText(tables);
const { log } = console;
const times: number[] = [];
for (let run = 0; run < 15; run++) {
  const sheets = JSON.parse(text);
  loader.get = () => sheets;
  console.log = console.warn = () => {};
  mgrCfg.allDbs = Object.create(null);
  const start = performance.now();
  mgrCfg.processDb();
  times.push(performance.now() - start);
  console.log = log;
}
const median = [...times].sort((a, b) => a - b)[times.length >> 1]!;
console.log(`${(text.length / 1e6).toFixed(1)} MB, ${rowsEach * Object.keys(tables).length} rows`);
console.log(`first ${times[0]!.toFixed(1)} ms, median ${median.toFixed(1)} ms, budget ${BUDGET_MS} ms`);
if (times[0]! > BUDGET_MS) process.exitCode = 1;
