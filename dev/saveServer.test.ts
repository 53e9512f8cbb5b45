import { once } from 'node:events';
import { mkdirSync, mkdtempSync, readdirSync, readFileSync, rmSync } from 'node:fs';
import type { AddressInfo } from 'node:net';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { afterEach, beforeEach, expect, it } from 'vitest';
import { WebSocket } from 'ws';
import { EDITOR_FILES } from './editorFiles';
import { handleFrame, startSaveServer } from './saveServer';

let root: string;

beforeEach(() => {
  root = mkdtempSync(join(tmpdir(), 'save'));
  mkdirSync(join(root, 'res/cfg'), { recursive: true });
});
afterEach(() => rmSync(root, { recursive: true }));

function save(filePath: string, data: unknown): string {
  const body = JSON.stringify({ route: 'keepInFile', data: { filePath, data } });
  handleFrame(root, `{"dataLength":${body.length}}${body}`);
  return readFileSync(join(root, filePath), 'utf8');
}

it.each(Object.values(EDITOR_FILES))('changes no byte of %s when nothing was edited', (file) => {
  const text = readFileSync(file, 'utf8');
  expect(save(file, JSON.parse(text))).toBe(text);
});

it.each([
  [[{ name: '舞', danceAnis: [] }]],
  [{ model: { skin: [{ color: [1, 0] }, null, { color: [] }], bare: [] }, unused: {} }],
])('keeps what is empty or left out: %j', (table) => {
  expect(JSON.parse(save(EDITOR_FILES.materials, table))).toEqual(table);
});

it('refuses other files, what is no table, and a frame that is cut', () => {
  expect(() => save('res/cfg/../../index.html', [])).toThrow('not a file');
  expect(() => save('res/cfg/mergeForm.json', [])).toThrow('not a file');
  expect(() => save(EDITOR_FILES.dances, null)).toThrow('no table');
  for (const empty of [[], {}]) expect(() => save(EDITOR_FILES.dances, empty)).toThrow('an empty table');
  expect(() => handleFrame(root, '{"dataLength":99}{}')).toThrow('announced 99');
  expect(readdirSync(join(root, 'res/cfg'))).toEqual([]);
});

it.each([
  ['a page of its own server', 'http://localhost:5173', 'open'],
  ['a page of another checkout', 'http://localhost:5174', 'error'],
  ['a page from elsewhere', 'https://example.com', 'error'],
])('%s: %s', async (_, origin, outcome) => {
  const server = startSaveServer(root, 5173, 0);
  await once(server, 'listening');
  const socket = new WebSocket(`ws://127.0.0.1:${(server.address() as AddressInfo).port}`, { origin });
  const answer = new Promise((tell) => {
    for (const event of ['open', 'error']) socket.on(event, () => tell(event));
  });
  expect(await answer).toBe(outcome);
  socket.terminate();
  server.close();
});
