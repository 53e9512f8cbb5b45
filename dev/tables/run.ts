import { buildTables } from './index';

const { tables, rows, changed } = buildTables();
console.log(
  `${tables} tables, ${rows} rows${changed.length ? `, written: ${changed.join(', ')}` : ', no change'}`,
);
