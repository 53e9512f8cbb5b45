// Installs what a fresh clone lacks. Plain JavaScript: it runs before anything is installed.
import { execSync, spawnSync } from 'node:child_process';
import { existsSync, readFileSync } from 'node:fs';
import { delimiter, dirname, join } from 'node:path';
import { fileURLToPath } from 'node:url';

const root = dirname(dirname(fileURLToPath(import.meta.url)));
const forTests = process.argv.includes('--test');

const [major, minor] = process.versions.node.split('.').map(Number);
if (major < 20 || (major === 20 && minor < 19)) {
  stop(`Twirlvale needs Node.js 20.19 or newer; this is ${process.versions.node}.`);
}

const packagesOf = (file) => JSON.parse(readFileSync(file, 'utf8')).packages;

/** Whether what npm last put there is what the lock file names. It leaves out what other systems need. */
function isInstalled(folder) {
  const note = join(folder, 'node_modules', '.package-lock.json');
  if (!existsSync(note)) return false;
  const installed = packagesOf(note);
  const { '': _project, ...wanted } = packagesOf(join(folder, 'package-lock.json'));
  return Object.entries(wanted).every(([path, { version, optional }]) =>
    path in installed ? installed[path].version === version : optional,
  );
}

function installPackages(folder) {
  if (isInstalled(folder)) return;
  console.log(`Installing packages in ${folder} …`);
  // Hosts and containers often set NODE_ENV to production; npm then leaves out what serves, builds and tests.
  execSync('npm ci --include=dev --no-fund --no-audit --loglevel=error', { cwd: folder, stdio: 'inherit' });
}

function hasBrowser() {
  if (process.env.CHROMIUM_PATH) return existsSync(process.env.CHROMIUM_PATH);
  const names = ['chromium', 'chromium-browser', 'google-chrome', 'chrome.exe'];
  return process.env.PATH.split(delimiter).some((folder) =>
    names.some((name) => existsSync(join(folder, name))),
  );
}

function installBrowser() {
  if (hasBrowser()) return;
  const hint = 'Put Chromium on PATH or its file into CHROMIUM_PATH.';
  if (process.getuid?.() !== 0 || !existsSync('/usr/bin/apt-get'))
    stop(`The browser tests need Chromium. ${hint}`);
  console.log('Installing Chromium …');
  // Ubuntu has no such package: what counts is whether there is a browser afterwards.
  for (const order of ['update -qq', 'install -y -qq --no-install-recommends chromium'])
    spawnSync('apt-get', order.split(' '), { stdio: 'inherit' });
  if (!hasBrowser()) stop(`Chromium did not install. ${hint}`);
}

function stop(message) {
  console.error(message);
  process.exit(1);
}

installPackages(root);
if (forTests) {
  installPackages(join(root, 'art'));
  installBrowser();
}
