/*
 * Reads a built folder into memory once, gzips the text types, and then serves those very bodies
 * over HTTP. Sizes are summed from the same map, so they count the bytes of the bodies that a
 * browser would be sent, without headers. Files that change on disk after construction are not
 * noticed.
 */
import { readdirSync, readFileSync } from 'node:fs';
import { createServer, type Server } from 'node:http';
import type { AddressInfo } from 'node:net';
import { extname, join } from 'node:path';
import { gzipSync } from 'node:zlib';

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

/** A built site as it goes over the wire. */
export class BuiltSite {
  private readonly files = new Map<string, SentFile>();
  private server: Server | null = null;

  constructor(folder: string) {
    for (const entry of readdirSync(folder, { recursive: true, withFileTypes: true })) {
      if (!entry.isFile()) continue;
      const file = join(entry.parentPath, entry.name);
      const type = TYPES[extname(file)];
      const content = readFileSync(file);
      // Keys are URL paths: with the folder "/a/dist", the file "/a/dist/js/x.js" is kept as
      // "/js/x.js". A folder given with a trailing slash would cost the keys their leading slash,
      // and no request would find them.
      this.files.set(file.slice(folder.length), {
        type: type ?? 'application/octet-stream',
        isCompressed: Boolean(type),
        body: type ? gzipSync(content) : content,
      });
    }
  }

  /** Bytes of all files whose path matches. */
  size(paths = /./): number {
    let bytes = 0;
    // A pattern with the g flag would carry its lastIndex from one path to the next and miss some.
    for (const [path, { body }] of this.files) if (paths.test(path)) bytes += body.length;
    return bytes;
  }

  /** Serves the site on a free port and returns its address. */
  async serve(): Promise<string> {
    const server = createServer((request, response) => {
      const path = new URL(request.url!, 'http://localhost').pathname;
      // The pathname drops any query but stays percent-encoded, while the keys are plain file
      // names.
      const file = this.files.get(path === '/' ? '/index.html' : decodeURIComponent(path));
      if (!file) {
        response.writeHead(404).end();
        return;
      }
      const encoding = file.isCompressed ? { 'Content-Encoding': 'gzip' } : {};
      response.writeHead(200, { 'Content-Type': file.type, 'Content-Length': file.body.length, ...encoding });
      response.end(file.body);
    });
    this.server = server;
    // Port 0 lets the system choose, so the address can only be read once listening has begun.
    await new Promise<void>((done) => server.listen(0, '127.0.0.1', done));
    return `http://127.0.0.1:${(server.address() as AddressInfo).port}/`;
  }

  close(): void {
    this.server?.close();
  }
}
