import { spawnSync } from 'node:child_process';
import { buildTables } from './tables';

buildTables();

/** Everything that must hold before work lands; all of it runs, so that one look shows all faults. */
const checks: [name: string, folder: string, ...command: string[]][] = [
  ['types', '.', 'tsc', '--noEmit'],
  ['style', '.', 'biome', 'check', '.'],
  ['tests', '.', 'vitest', 'run'],
  ['art types', 'art', 'tsc', '--noEmit'],
  ['art tests', 'art', 'vitest', 'run'],
];

const failed = checks.filter(([name, folder, ...command]) => {
  console.log(`\n== ${name}: ${command.join(' ')}`);
  // By the shell: Windows finds no `npx` without one.
  return spawnSync(`npx ${command.join(' ')}`, { cwd: folder, stdio: 'inherit', shell: true }).status !== 0;
});

console.log(failed.length ? `\nFailed: ${failed.map(([name]) => name).join(', ')}` : '\nAll checks passed.');
process.exitCode = failed.length ? 1 : 0;
