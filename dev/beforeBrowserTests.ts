import type { TestProject } from 'vitest/node';
import { serveProject } from './browser';
import { buildWith } from './site';
import { buildTables } from './tables';

declare module 'vitest' {
  interface ProvidedContext {
    /** The address of the built game, which ends with a slash. */
    game: string;
  }
}

export async function setup({ provide }: TestProject): Promise<() => void> {
  // The merged tables are not committed: without this a browser test would play those of some earlier day, or none.
  buildTables();
  const [site, { server }] = await Promise.all([
    buildWith('test/inPage'),
    // The first server packs the libraries; those of the tests, which start at the same time, find them.
    serveProject(),
  ]);
  await server.close();
  provide('game', await site.serve());
  return () => site.close();
}
