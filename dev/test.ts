import { spawn } from 'node:child_process';
import { PassThrough } from 'node:stream';
import { buildTables } from './tables';

buildTables();

/** Everything that must hold before work lands; all of it runs, so that one look shows all faults. */
const checks: [name: string, folder: string, ...command: string[]][] = [
  ['types', '.', 'tsc', '--noEmit'],
  ['style', '.', 'biome', 'check', '.'],
  ['art types', 'art', 'tsc', '--noEmit'],
  ['art tests', 'art', 'vitest', 'run'],
  ['tests', '.', 'vitest', 'run'],
];

/** All run at the same time; what they print waits until it is their turn. */
const running = checks.map(([name, folder, ...command]) => {
  // By the shell: Windows finds no `npx` without one.
  const check = spawn(`npx ${command.join(' ')}`, {
    cwd: folder,
    shell: true,
    stdio: ['ignore', 'pipe', 'pipe'],
    env: process.stdout.hasColors?.() ? { ...process.env, FORCE_COLOR: '1' } : process.env,
  });
  const printed = new PassThrough({ highWaterMark: 2 ** 30 });
  check.stdout.pipe(printed, { end: false });
  check.stderr.pipe(printed, { end: false });
  const hasPassed = new Promise<boolean>((tell) => {
    check.on('close', (code) => {
      printed.end();
      tell(code === 0);
    });
  });
  return { title: `${name}: ${command.join(' ')}`, name, printed, hasPassed };
});

const failed: string[] = [];
for (const { title, name, printed, hasPassed } of running) {
  console.log(`\n== ${title}`);
  for await (const text of printed) process.stdout.write(text);
  if (!(await hasPassed)) failed.push(name);
}
console.log(failed.length ? `\nFailed: ${failed.join(', ')}` : '\nAll checks passed.');
process.exitCode = failed.length ? 1 : 0;
