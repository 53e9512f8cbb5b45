import { mkdirSync } from 'node:fs';
import { launchBrowser, serveProject } from './browser';

/**
 * npx tsx dev/playGuide.ts [width] [height] [turns]
 *
 * Plays the tutorial from the first start: taps, or drags, what the guide points at. Saves a picture of each step
 * as shots/guide-STEP-WIDTH.png, and says where words cover the button and where nothing goes on.
 */
const [width = 576, height = 1024, turns = 200] = process.argv.slice(2).map(Number);
const SECONDS_A_TURN = 0.7;
/** Turns without any change after which a step counts as stuck: longer than a song. */
const PATIENCE = 130;
const WAYS_ON = [
  'boxGuideBag',
  'imageBg',
  'buttonSummit',
  'buttonGet',
  'buttonNext',
  'buttonSure',
  'buttonClose',
  'buttonBack',
].map((name) => `CC_${name}`);

interface Place {
  x: number;
  y: number;
}

interface Step {
  id: number | null;
  scene: string | null;
  dialogs: string[];
  /** Page points; null while nothing is pointed at. */
  from: Place | null;
  to: Place | null;
  covered: boolean;
}

/** Runs in the page. */
const LOOK = `Promise.all([
  import('/script/qzframework/view/mgrGuide.ts'),
  import('/engine/2d/index.ts'),
]).then(([{ mgrGuide }, { stage }]) => {
  const mask = mgrGuide.guideMaskDialog;
  const hole = mask?.visible && mask.hitArea?.unhits[0];
  const canvas = document.querySelector('canvas').getBoundingClientRect();
  const middle = (node) => {
    if (!hole || !node) return null;
    const { x, y } = node.localToStage({ x: node.width / 2, y: node.height / 2 });
    return { x: canvas.left + x * stage.clientScaleX, y: canvas.top + y * stage.clientScaleY };
  };
  const words = mask?.children.find((child) => child.name === 'vGuideTipNode' || child.boxStyle1);
  const box = words?.boxStyle1?.visible ? words.boxStyle1 : words?.boxStyle2;
  const corner = box?.localToStage({ x: 0, y: 0 });
  const covered = Boolean(hole && corner) &&
    corner.x < hole.x + hole.width && corner.x + box.width > hole.x &&
    corner.y < hole.y + hole.height && corner.y + box.height > hole.y;
  return {
    id: mgrGuide.curExecutingGuideId,
    scene: window.twirlvale.scene(),
    dialogs: window.twirlvale.dialogs(),
    from: middle(mask?.context.target),
    to: middle(mask?.context.dragTarget),
    covered,
  };
})`;

const { server, url } = await serveProject();
const browser = await launchBrowser();
mkdirSync('shots', { recursive: true });
try {
  const page = await browser.newPage({ viewport: { width, height }, hasTouch: true });
  page.on('pageerror', (error) => console.error(`page: ${error}`));
  const look = () => page.evaluate(LOOK) as Promise<Step>;
  /** Game time, faster than a browser without a graphics card draws it. */
  const play = (seconds: number) =>
    page.evaluate(`import('/engine/core/index.ts').then(async ({ frame }) => {
      for (let i = 0; i < ${seconds * 60}; i++) {
        frame.step();
        if (i % 10 === 0) await new Promise((done) => setTimeout(done));
      }
    })`);
  const drag = async (from: Place, to: Place | null) => {
    await page.mouse.move(from.x, from.y);
    await page.mouse.down();
    if (to) await page.mouse.move(to.x, to.y, { steps: 8 });
    await page.mouse.up();
  };
  /** Where the guide leaves the player alone, she tries what shows, one thing after another; else she swipes. */
  const tapWayOn = async (turn: number) => {
    const places = await page.evaluate((names) => names.map(window.twirlvale.rect), WAYS_ON);
    const seen = places.filter((place) => place !== null);
    if (seen.length === 0) {
      await drag({ x: width / 2 - 80, y: height / 2 }, { x: width / 2 + 80, y: height / 2 });
      return;
    }
    const way = seen[turn % seen.length];
    await page.mouse.click(way.x + way.width / 2, way.y + way.height / 2);
  };
  await page.goto(url);
  await page.waitForFunction('window.twirlvale?.ready()', undefined, { timeout: 120_000 });

  let before = '';
  let still = 0;
  for (let turn = 0; turn < turns && still < PATIENCE; turn++) {
    await play(SECONDS_A_TURN);
    const step = await look();
    const { id, scene, dialogs, from, to, covered } = step;
    const now = `${id ?? 'no step'} in ${scene ?? 'a change of scenes'} ${dialogs}`;
    still = now === before ? still + 1 : 0;
    if (still === 0) console.log(now);
    before = now;
    if (!from) {
      if (still >= 3) await tapWayOn(still);
      continue;
    }
    // The words pop up first.
    await play(0.6);
    await page.screenshot({ path: `shots/guide-${id}-${width}.png` });
    if (covered) console.log(`  the words of step ${id} cover what it points at`);
    await drag(from, to);
  }
  if (still >= PATIENCE) console.log('  nothing goes on here');
} finally {
  await browser.close();
  await server.close();
}
