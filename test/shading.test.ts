import { expect, test } from 'vitest';
import { collectErrors } from '../dev/browser';
import { useSources } from './playground';
import type { Shot } from './shadingPage';

declare const shoot: (shot: Shot) => { color: number[]; place: number[] };

const PAGE = `<link rel="icon" href="data:,"><canvas></canvas>
<script type="module" src="/test/shadingPage.ts"></script>`;
const TOLERANCE = 0.012;
const playground = useSources();

/** A normal whose cosine with the direction to the sun is this. */
const facing = (cosine: number) => [Math.sqrt(1 - cosine ** 2), 0, cosine];
const BLACK = [0, 0, 0, 1];
const WHITE = [1, 1, 1, 1];

const toon = (values: Shot['values'], more?: Partial<Shot>): Shot => ({
  material: 'toon',
  values: {
    renderMode: 1,
    shadowIntensity: 0,
    specularIntensity: 0,
    secondShadowIntensity: 0,
    EdgeHightIntensity: 0,
    ...values,
  },
  ...more,
});
const SHADOW = { shadowIntensity: 1, shadowRange: 0.45, shadowBoundary: 0.5, shadowColor: BLACK };
const SHEEN = { specularIntensity: 1, specularRange: 0.1, shadowRange: 0, shadowBoundary: 0 };
const SECOND = { secondShadowIntensity: 1, secondShadowRange: 0, secondShadowBoundary: 0, renderMode: 5 };
const RIM = { EdgeHightIntensity: 0.5, EdgeHightRange: 0.75, EdgeHightBoundary: 0, EdgeHightColor: WHITE };
const SPOT = { sun: 0.2, spot: { color: 0.4, range: 0.5 } };

const set = (values: Shot['values'], more?: Partial<Shot>): Shot => ({
  material: 'set',
  values: { renderMode: 1, ...values },
  ...more,
});
const BAKED = { baked: [0.5, 0.5, 0.5, 0.4] };
/** Her feet stand so far from the middle. */
const feet = (away: number) =>
  set({
    fakeShadowInnerRadius: 0.2,
    fakeShadowOuterRadius: 0.4,
    fakeShadowFactor: 0.3,
    fakeShadowPoint1: [away - 0.05, 0, 0],
    fakeShadowPoint2: [away + 0.05, 0, 0],
  });

const ROOM = { reflectionBoxCenter: [0, 1.2, 0], reflectionBoxSize: [8, 6, 10] };
const mirror: Shot = {
  material: 'mirror',
  values: { renderMode: 1, reflectionCube: 'room', reflectionFactor: 1, ...ROOM },
  isFloor: true,
  normal: [0, 1, 0],
  at: [1, 0, 0],
  eye: [1, 2, 2],
  half: 0.5,
};

const flipBook = (texture: string, tilingOffset: number[], uvSpeed: number[], time: number): Shot => ({
  material: 'note',
  values: { renderMode: 4, albedoTexture: texture, tilingOffset, uvSpeed },
  color: WHITE,
  half: 0.5,
  time,
});
const across = (time: number) => flipBook('strip', [0.25, 1, 0.1, 0.2], [1, 1], time);
const down = (time: number) => flipBook('column', [1, 0.5, 0, 0], [1, 2], time);
const burnt = (burnFactor: number, values = {}): Shot => ({
  material: 'burn',
  values: { renderMode: 2, alpha: 1, burnFactor, ...values },
});
const PAPER = { burnTexture: 'grey' };

const [RED, ALPHA] = [0, 3];

/** A sheet of grey 0.5 in each light, and the share of red or alpha that it must have then. */
const shares: [what: string, shot: Shot, wanted: number, channel?: number][] = [
  ['toon: in the shadow', toon(SHADOW, { normal: facing(0.19) }), 0],
  ['toon: on the shadow edge', toon(SHADOW, { normal: facing(0.45) }), 0.25],
  ['toon: in the light', toon(SHADOW, { normal: facing(0.71) }), 0.5],
  ['toon: sheen', toon(SHEEN, { normal: facing(0.5) }), 0.75],
  ['toon: light from the ground', toon(SECOND, { normal: [0, 0, -1] }), 0.75],
  ['toon: just outside of that', toon(SECOND, { normal: [Math.sqrt(0.02), 0, -0.99] }), 0.5],
  ['toon: rim', toon(RIM, { normal: facing(0.5) }), 0.75],
  ['toon: identity', toon({ albedoIdentity: 0.45 }), 0.475],
  ['toon: glass', toon({ albedoColor: [1, 1, 1, 0.5], renderMode: 4 }), 0.5, ALPHA],
  ['toon: cut out', toon({ renderMode: 2 }, { color: [0.5, 0.5, 0.5, 0.099] }), 0, ALPHA],
  ['toon: not cut out', toon({ renderMode: 2 }, { color: [0.5, 0.5, 0.5, 0.12] }), 1, ALPHA],
  ['toon: in the spot', toon({}, { ...SPOT, at: [0.45, 0, 0] }), 0.3],
  ['toon: on its edge', toon({}, { ...SPOT, at: [0.505, 0, 0] }), 0.2],
  ['toon: outside of it', toon({}, { ...SPOT, at: [0.52, 0, 0] }), 0.1],
  ['set: see-through', set({ alpha: 0.4, renderMode: 4 }), 0.4, ALPHA],
  ['set: baked light', set({}, BAKED), 0.5],
  ['set: weaker baked light', set({ lightMapFactor: 0.6 }, BAKED), 0.3],
  ['set: tint', set({ albedoColor: WHITE }), 0.25],
  ['set: in the spot', set({}, { ...SPOT, at: [0.5, 0, 0] }), 0.3],
  ['set: on its edge', set({}, { ...SPOT, at: [0.55, 0, 0] }), 0.2],
  ['set: outside of it', set({}, { ...SPOT, at: [0.61, 0, 0] }), 0.1],
  ['note: second picture', across(0.3), 0.3],
  ['note: last picture', across(0.99), 0.7],
  ['note: first picture again', across(1), 0.1],
  ['note: lower picture', down(0.5), 0.8],
  ['note: upper picture again', down(1.2), 0.2],
  ['burning: whole', burnt(-3), 1, ALPHA],
  ['burning: gone', burnt(3), 0, ALPHA],
  ['burning: paper, whole', burnt(-3, PAPER), 1, ALPHA],
  ['burning: paper, begun', burnt(-1, PAPER), 1, ALPHA],
  ['burning: paper, almost gone', burnt(1, PAPER), 0, ALPHA],
  ['burning: paper, gone', burnt(3, PAPER), 0, ALPHA],
];

/** The same with all three colours. */
const colors: [what: string, shot: Shot, wanted: number[]][] = [
  ['shadow under her feet, rosy', feet(0.1), [0.425, 0.35, 0.395]],
  ['half of it', feet(0.3), [0.4625, 0.425, 0.4475]],
  ['beside it', feet(0.41), [0.5, 0.5, 0.5]],
  // From the floor, the eye sees the far wall: its number, and the place on it.
  ['mirrored room', mirror, [0.639, 0.167, (5 * 40) / 255]],
];

/** Where a small note is drawn that lies at this place. */
const places: [place: number[], wanted: number[]][] = [
  [
    [0.4, -0.5],
    [0.4, -0.5],
  ],
  [
    [0.4, 0.75],
    [0.267, 0.5],
  ],
];
const note = ([x, y]: number[]): Shot => ({
  material: 'note',
  values: { renderMode: 4 },
  color: WHITE,
  half: 0.03,
  at: [x, y, 0],
});

test('the graphics card shades as the formulas say', async () => {
  const page = await playground.browser.newPage({ viewport: { width: 200, height: 200 } });
  const errors = collectErrors(page);
  await page.route('**/blank.html', (route) => route.fulfill({ contentType: 'text/html', body: PAGE }));
  await page.goto(`${playground.url}blank.html`);
  await page.waitForFunction('window.shoot');
  const shots = [...shares, ...colors].map(([, shot]) => shot).concat(places.map(([place]) => note(place)));
  const drawn = await page.evaluate((all) => all.map((shot) => shoot(shot)), shots);
  const wrong: string[] = [];
  const compare = (what: string, found: number[], wanted: number[]) => {
    if (found.some((value, i) => !(Math.abs(value - wanted[i]) < TOLERANCE)))
      wrong.push(`${what}: ${found.map((value) => value.toFixed(3))}, not ${wanted}`);
  };
  for (const [what, , wanted, channel = RED] of shares)
    compare(what, [drawn.shift()!.color[channel]], [wanted]);
  for (const [what, , wanted] of colors) compare(what, drawn.shift()!.color.slice(0, 3), wanted);
  for (const [place, wanted] of places) compare(`note at ${place}`, drawn.shift()!.place, wanted);
  expect(wrong).toEqual([]);
  expect(errors).toEqual([]);
});
