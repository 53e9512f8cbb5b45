import { serveProject } from './browser';
import { buildTables } from './tables';

export async function setup(): Promise<void> {
  // The merged tables are not committed: without this a browser test would play those of some earlier day, or none.
  buildTables();
  // The first server packs the libraries; those of the tests, which start at the same time, find them.
  const { server } = await serveProject();
  await server.close();
}
