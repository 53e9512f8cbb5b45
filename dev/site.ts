import { execFile } from 'node:child_process';
import { mkdtempSync, readdirSync, readFileSync, rmSync } from 'node:fs';
import { createServer, type Server } from 'node:http';
import type { AddressInfo } from 'node:net';
import { tmpdir } from 'node:os';
import { extname, join } from 'node:path';
import { promisify } from 'node:util';
import { gunzipSync, gzipSync } from 'node:zlib';
import { build, normalizePath, type Plugin } from 'vite';
import { PROJECT } from './tables/readTables';

/** The site does not lie at the server's root: few publishers' sites do. */
const FOLDER = '/games/twirlvale';

const VITE = join(PROJECT, 'node_modules/vite/bin/vite.js');

/** What web servers compress, as most of them do without being told. */
const TYPES: Record<string, string> = {
  '.html': 'text/html',
  '.js': 'text/javascript',
  '.css': 'text/css',
  '.json': 'application/json',
  '.svg': 'image/svg+xml',
  '.txt': 'text/plain',
};

interface SentFile {
  type: string;
  isCompressed: boolean;
  body: Buffer;
}

/** Builds the site as `npm run build` does, with these variables set. `printed` is all that the build said. */
export async function buildSite(variables = {}): Promise<{ site: BuiltSite; printed: string }> {
  const folder = mkdtempSync(join(tmpdir(), 'twirlvale-'));
  try {
    // Several tests build at the same time. Vite's lock is to keep two builds out of one folder; each has its own here.
    // Not by `npx`: npm has remarks of its own on some machines, and they aren't the build's.
    const { stdout, stderr } = await promisify(execFile)(
      process.execPath,
      [VITE, 'build', '--outDir', folder, '--emptyOutDir', '--logLevel', 'warn', '--bypass-lock'],
      { cwd: PROJECT, env: { ...process.env, NODE_ENV: 'production', ...variables } },
    );
    return { site: new BuiltSite(folder), printed: stdout + stderr };
  } finally {
    rmSync(folder, { recursive: true, force: true });
  }
}

/** The game's site with a script of the project in its page, ahead of the game's start. */
export async function buildWith(script: string): Promise<BuiltSite> {
  const ahead: Plugin = {
    name: 'ahead',
    transform: (code, id) => (id.endsWith('/game/main.ts') ? `import '../${script}';\n${code}` : null),
  };
  const outDir = mkdtempSync(join(tmpdir(), 'twirlvale-'));
  try {
    // Not minified: findings name classes and functions.
    await build({ root: PROJECT, logLevel: 'error', plugins: [ahead], build: { outDir, minify: false } });
    return new BuiltSite(outDir);
  } finally {
    rmSync(outDir, { recursive: true, force: true });
  }
}

/** A built site as it goes over the wire, and a plain static server for it. */
export class BuiltSite {
  private readonly files = new Map<string, SentFile>();
  private server: Server | null = null;

  constructor(folder: string) {
    for (const entry of readdirSync(folder, { recursive: true, withFileTypes: true })) {
      if (!entry.isFile()) continue;
      const file = join(entry.parentPath, entry.name);
      const type = TYPES[extname(file)];
      const content = readFileSync(file);
      this.files.set(normalizePath(file.slice(folder.length)), {
        type: type ?? 'application/octet-stream',
        isCompressed: Boolean(type),
        body: type ? gzipSync(content) : content,
      });
    }
  }

  /** Bytes of all files whose path matches. */
  size(paths = /./): number {
    let bytes = 0;
    for (const [path, { body }] of this.files) if (paths.test(path)) bytes += body.length;
    return bytes;
  }

  /** The text of every script, also of those that stand in a page. */
  scripts(): string[] {
    const texts = (ending: string) => {
      const files = [...this.files].filter(([path]) => path.endsWith(ending));
      return files.map(([, { body }]) => gunzipSync(body).toString());
    };
    const inPages = texts('.html').flatMap((page) => [...page.matchAll(/<script>(.+?)<\/script>/gs)]);
    return [...texts('.js'), ...inPages.map(([, script]) => script)];
  }

  /** Serves the site on a free port and returns its address, which ends with a slash. */
  async serve(headers: Record<string, string> = {}): Promise<string> {
    const server = createServer((request, response) => {
      const path = decodeURIComponent(new URL(request.url!, 'http://localhost').pathname);
      const name = path.slice(FOLDER.length).replace(/\/$/, '/index.html');
      const file = path.startsWith(FOLDER) && this.files.get(name);
      if (!file) {
        response.writeHead(404).end();
        return;
      }
      const encoding = file.isCompressed ? { 'Content-Encoding': 'gzip' } : {};
      const { type, body } = file;
      response.writeHead(200, {
        'Content-Type': type,
        'Content-Length': body.length,
        ...encoding,
        ...headers,
      });
      response.end(body);
    });
    this.server = server;
    await new Promise<void>((done) => server.listen(0, '127.0.0.1', done));
    return `http://127.0.0.1:${(server.address() as AddressInfo).port}${FOLDER}/`;
  }

  close(): void {
    this.server?.close();
    this.server?.closeAllConnections();
  }
}
