import { writeFile } from 'node:fs/promises';
import { join } from 'node:path';
import { WebSocketServer } from 'ws';

/** The data files that the editors inside the game may write; nothing else is ever touched. */
const WRITABLE = new Set([
  'res/cfg/danceInfo.json',
  'res/cfg/materialInfo.json',
  'res/cfg/dynamicBoneInfo.json',
  'res/cfg/shaderCompile.json',
]);

/** Takes one frame apart: {"dataLength":n} and, right behind it, a JSON text of that length. */
function readFrame(frame: string): { route?: unknown; data?: any } {
  const end = frame.indexOf('}') + 1;
  const { dataLength } = JSON.parse(frame.slice(0, end));
  const body = frame.slice(end);
  if (body.length !== dataLength)
    throw new Error(`a body of ${body.length} characters, announced ${dataLength}`);
  return JSON.parse(body);
}

export async function handleFrame(root: string, frame: string): Promise<string> {
  const { route, data } = readFrame(frame);
  if (route !== 'keepInFile') throw new Error(`unknown route ${JSON.stringify(route)}`);
  if (!WRITABLE.has(data?.filePath))
    throw new Error(`not a file of the editors: ${JSON.stringify(data?.filePath)}`);
  if (data.data === undefined) throw new Error('no content');
  await writeFile(join(root, data.filePath), `${JSON.stringify(data.data, null, 1)}\n`);
  return data.filePath;
}

/**
 * Keeps what the editors inside the game save. It hears this machine only, and only pages that this
 * machine serves: any web page may try to open a socket to it.
 */
export function startSaveServer(root: string, port = 8081): WebSocketServer {
  const server = new WebSocketServer({
    host: '127.0.0.1',
    port,
    verifyClient: ({ origin }: { origin: string }) =>
      /^https?:\/\/(localhost|127\.0\.0\.1|\[::1\])(:\d+)?$/.test(origin ?? ''),
  });
  server.on('connection', (socket) => {
    socket.on('message', (message) => {
      handleFrame(root, String(message)).then(
        (file) => console.log(`saved ${file}`),
        (error) => console.warn('save server: refused:', String(error)),
      );
    });
  });
  server.on('error', (error) => console.warn('save server:', String(error)));
  return server;
}
