import { createHash } from 'node:crypto';
import { mkdir, readdir, readFile, writeFile } from 'node:fs/promises';
import { dirname, extname, join, resolve } from 'node:path';
import { gzipSync } from 'node:zlib';
import { normalizePath, type Plugin } from 'vite';

/** The file that tells the game under which stored name each resource lies. */
export const VERSION_MAP = 'version-4d71b05a66.json';

/** In the page, so that the map comes beside the scripts and not after them. No cache may answer for it. */
const ASK_FOR_MAP = `if (window.twirlvalePage) twirlvalePage.versionMap = fetch('${VERSION_MAP}', { cache: 'no-cache' })
  .then((answer) => (answer.ok ? answer.json() : undefined))
  .catch(() => {});`;

/** Files below res/ that are there for people, or are sources of others. */
const NOT_LOADED = /(^\.|\.(csv|md)$)/;

/** The templates of screens are part of every start; what they say about themselves is for people. */
const TEMPLATES = 'res/ui/templates.json';
const withoutNotes = (json: string) =>
  JSON.stringify(JSON.parse(json), (key, value) => (key === 'about' ? undefined : value));

/** Everything below res/ that the game loads. */
async function resourceFiles(root: string): Promise<string[]> {
  const entries = await readdir(join(root, 'res'), { recursive: true, withFileTypes: true });
  return entries
    .filter((entry) => entry.isFile() && !NOT_LOADED.test(entry.name))
    .map((entry) => normalizePath(join(entry.parentPath, entry.name).slice(root.length + 1)))
    .sort();
}

/**
 * Copies the resources under names that hold a hash of their content, so that players' caches never lie. Models are
 * compressed: that saves two fifths of them, and few web servers would do it on the way.
 */
async function copyResources(root: string, target: string): Promise<void> {
  const versions: Record<string, string> = {};
  for (const file of await resourceFiles(root)) {
    const source = await readFile(join(root, file));
    const content = file === TEMPLATES ? withoutNotes(source.toString()) : source;
    const hash = createHash('sha256').update(content).digest('hex').slice(0, 7);
    const ending = extname(file);
    const stored = `${file.slice(0, -ending.length)}-${hash}${ending}`;
    versions[file] = stored;
    await mkdir(dirname(join(target, stored)), { recursive: true });
    await writeFile(join(target, stored), ending === '.glb' ? gzipSync(content, { level: 9 }) : content);
  }
  await writeFile(join(target, VERSION_MAP), JSON.stringify(versions));
}

/** Serves res/ as it stands while developing, and with versioned names in the built site. */
export function resources(): Plugin {
  let root = '';
  let target = '';
  return {
    name: 'resources',
    configResolved(config) {
      root = config.root;
      target = resolve(root, config.build.outDir);
    },
    transformIndexHtml: (page) => ({
      // Comments in the page's scripts are for people, and would be part of every start.
      html: page.replace(/^ *\/\/.*\n/gm, ''),
      tags: [{ tag: 'script', children: ASK_FOR_MAP, injectTo: 'head' }],
    }),
    configureServer(server) {
      server.middlewares.use(`/${VERSION_MAP}`, (_request, response) => {
        response.setHeader('Content-Type', 'application/json');
        response.end('{}');
      });
      // Hosts of static sites answer for a folder with its index file; this server does so for the page alone.
      server.middlewares.use((request, _response, next) => {
        request.url = request.url?.replace(/^\/switch\/getdata\/(?=\?|$)/, '$&index.html');
        next();
      });
    },
    async writeBundle() {
      await copyResources(root, target);
    },
  };
}
