import { writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { WebSocketServer } from 'ws';
import { EDITOR_FILES, editorFileText } from './editorFiles';

interface SaveRequest {
  route?: unknown;
  data?: { filePath?: unknown; data?: unknown };
}

/** Takes one frame apart: {"dataLength":n} and, right behind it, a JSON text of that length. */
function readFrame(frame: string): SaveRequest {
  const end = frame.indexOf('}') + 1;
  const { dataLength } = JSON.parse(frame.slice(0, end));
  const body = frame.slice(end);
  if (body.length !== dataLength)
    throw new Error(`a body of ${body.length} characters, announced ${dataLength}`);
  return JSON.parse(body);
}

/** Writes the editors' file that a frame names, and no other; at once, so that two quick saves cannot mix. */
export function handleFrame(root: string, frame: string): string {
  const { route, data } = readFrame(frame);
  if (route !== 'keepInFile') throw new Error(`unknown route ${JSON.stringify(route)}`);
  const file = Object.values(EDITOR_FILES).find((path) => path === data?.filePath);
  if (!file) throw new Error(`not a file of the editors: ${JSON.stringify(data?.filePath)}`);
  const table = data?.data;
  if (typeof table !== 'object' || table === null) throw new Error('no table');
  // The game can't do without any of these files, and no editor empties one.
  if (Object.keys(table).length === 0) throw new Error('an empty table');
  writeFileSync(join(root, file), editorFileText(table));
  return file;
}

/**
 * Keeps what the editors inside the game save. It hears this machine only, and only the pages of this project's
 * server: any web page may try to open a socket to it, and so does the game of another checkout.
 */
export function startSaveServer(root: string, pagePort: number, port = 8081): WebSocketServer {
  const pages = ['localhost', '127.0.0.1', '[::1]'].map((name) => `http://${name}:${pagePort}`);
  const server = new WebSocketServer({
    host: '127.0.0.1',
    port,
    verifyClient: ({ origin }: { origin: string }) => pages.includes(origin),
  });
  server.on('connection', (socket) => {
    socket.on('message', (message) => {
      try {
        console.log(`saved ${handleFrame(root, String(message))}`);
      } catch (error) {
        console.warn('save server: refused:', String(error));
      }
    });
  });
  server.on('error', (error) =>
    console.warn('save server: the editors cannot save, perhaps as another one runs:', String(error)),
  );
  return server;
}
