import { buildTables } from './index';

/** The merged tables are not committed: without this a browser test would play those of some earlier day, or none. */
export function setup(): void {
  buildTables();
}
