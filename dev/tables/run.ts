import { buildTables } from './index';

try {
  const { tables, rows, changed } = buildTables();
  const written = changed.length ? `, written: ${changed.join(', ')}` : ', no change';
  console.log(`${tables} tables, ${rows} rows${written}`);
} catch (error) {
  // A wrong cell says where it stands; where the program read it is of no use to its writer.
  console.error(error instanceof Error ? error.message : error);
  process.exitCode = 1;
}
