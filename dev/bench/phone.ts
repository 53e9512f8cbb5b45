/** What the built site costs a phone: memory on its graphics card, and the wait on a mobile network. */
import { join } from 'node:path';
import type { Browser, BrowserContextOptions, Page } from 'playwright-core';

export type Storage = BrowserContextOptions['storageState'];

const PHONE = { viewport: { width: 390, height: 844 }, deviceScaleFactor: 3, hasTouch: true };
const NETWORK = { offline: false, latency: 80, downloadThroughput: 9e6 / 8, uploadThroughput: 1e6 / 8 };
const PATIENCE = { timeout: 300_000, polling: 50 };
/** Seconds of game time for which a scene is looked at. */
const STAY = 6;

/** Every scene that opens without being told what to show; the others stand on the same sets and atlases. */
const SCENES = [
  'vDanceScene',
  'vMergeScene',
  'vDanceChallengeScene',
  'vDanceEditorScene',
  'vSynthetiseScene',
  'vIllustrateScene',
  'vWishPoolMianScene',
  'vWishPoolScene',
  'vRankScene',
  'vPvpScene',
  'vBubbleGame',
  'vDanceUpgradeGameScene',
  'vBornScene',
  'vHubScene',
];

declare global {
  interface Window {
    gpuMemory(): { kind: 'texture' | 'buffer'; width: number; height: number; bytes: number }[];
  }
}

/** For pages that will be asked for their graphics memory. */
export const GPU_MEMORY = { path: join(import.meta.dirname, 'gpuMemory.js') };

/** Runs in the page: bytes of its textures and render buffers. */
export const graphicsBytes = () => window.gpuMemory().reduce((sum, { bytes }) => sum + bytes, 0);

/** Lets time pass until the scene has stood a while, and returns the bytes of textures and render buffers then. */
async function memoryIn(page: Page, scene: string): Promise<number> {
  while ((await page.evaluate(() => window.twirlvale?.scene())) !== scene)
    await page.evaluate(() => window.twirlvale?.play(0.5));
  for (let seconds = 0; seconds < STAY; seconds += 2) {
    await page.evaluate(() => window.twirlvale.play(2));
    await page.evaluate(() => new Promise(requestAnimationFrame));
  }
  return page.evaluate(graphicsBytes);
}

/** Runs in the page. */
function closeDialogs(): void {
  const nodes = [window.twirlvale.root()];
  for (const node of nodes) nodes.push(...node.children);
  for (const node of nodes) (node as { closeDialog?(): void }).closeDialog?.();
}

/** Bytes in the hub, with the dialog that greets her there, and the most in any scene of a walk through all of them. */
export async function graphicsMemory(browser: Browser, url: string, storageState: Storage) {
  const page = await browser.newPage({ ...PHONE, storageState });
  await page.addInitScript(GPU_MEMORY);
  await page.goto(url);
  const hub = await memoryIn(page, 'vHubScene');
  let most = { scene: 'vHubScene', bytes: hub };
  for (const scene of SCENES) {
    await page.evaluate(closeDialogs);
    await page.evaluate((name) => window.twirlvale.open(name), scene);
    const bytes = await memoryIn(page, scene);
    if (bytes > most.bytes) most = { scene, bytes };
  }
  await page.close();
  return { hub, most };
}

/**
 * Milliseconds from the page to the hub with an empty cache. The window is small: without a graphics card a phone's
 * pixels would take longer to paint than the files take to come.
 */
export async function timeToHub(page: Page, url: string): Promise<number> {
  const tools = await page.context().newCDPSession(page);
  await tools.send('Network.enable');
  await tools.send('Network.emulateNetworkConditions', NETWORK);
  await page.goto(url, { waitUntil: 'commit' });
  const inHub = () => window.twirlvale?.scene() === 'vHubScene' && performance.now();
  return (await (await page.waitForFunction(inHub, undefined, PATIENCE)).jsonValue()) as number;
}
