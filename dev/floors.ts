import { posix } from 'node:path';
import { filesBelow, readText } from './content/resources';

/** From the ground up. A file may import from its own floor and from those below; ARCHITECTURE.md has the picture. */
const FLOORS = [
  ['engine/'],
  ['script/'],
  // What she owns and wears is asked everywhere.
  ['game/economy/', 'game/platform/', 'game/avatar/', 'game/wardrobe/mgrPart'],
  // Shop, rewards and offers show widgets, and widgets show what these three folders know.
  ['game/widgets/', 'game/economy/view/', 'game/platform/view/'],
  ['game/needs/'],
  ['game/wardrobe/'],
  ['game/bubble/'],
  ['game/rankings/'],
  ['game/dance/'],
  ['game/quiz/'],
  ['game/room/'],
  ['game/dance_actions/'],
  ['game/hub/'],
  // The lists of managers and views, and the page's script.
  ['game/'],
  ['tools/'],
  ['dev/', 'test/'],
];

const isTest = (path: string) => path.endsWith('.test.ts') || path.startsWith('game/testing/');
const isScreen = (path: string) => /^game\/\w+\/view\//.test(path);
const DRAWING_LIBRARY = /^(pixi\.js|three|@tweenjs)/;
const DOORS = ['script/qzframework', 'script/qzframework/view'];

/** The longest beginning that fits decides. */
function floorOf(path: string): number {
  const rooms = FLOORS.flatMap((floor, level) => floor.map((room) => ({ room, level })));
  const fitting = rooms.filter(({ room }) => `${path}/`.startsWith(room));
  return fitting.sort((a, b) => b.room.length - a.room.length)[0]?.level ?? -1;
}

/** Why a file may not import what it names; null when it may. */
export function objection(file: string, imported: string): string | null {
  if (!imported.startsWith('.')) {
    const mayDraw = /^(engine|dev|test)\//.test(file);
    return DRAWING_LIBRARY.test(imported) && !mayDraw ? 'only engine/ knows the drawing libraries' : null;
  }
  if (isTest(file)) return null;
  const target = posix.join(posix.dirname(file), imported);
  if (file.startsWith('sdk/')) return /^sdk\b/.test(target) ? null : 'sdk/ imports nothing of the game';
  if (/^sdk\b/.test(target)) return floorOf(file) >= floorOf('game/platform') ? null : 'it stands below sdk/';
  if (floorOf(target) > floorOf(file)) return 'that stands on a higher floor';
  if (/^(game|tools)\//.test(file) && target.startsWith('script/qzframework') && !DOORS.includes(target))
    return `come in by a door: ${DOORS.join(' or ')}`;
  const isRule = /^game\/(?!widgets)\w+\//.test(file) && !isScreen(file);
  return isRule && isScreen(target) ? 'managers and rules open views by name' : null;
}

/** Every import of the project that goes against the house, a line each. */
export function checkFloors(): string[] {
  const files = ['engine', 'script', 'sdk', 'game', 'tools'].flatMap((folder) => filesBelow(folder, '.ts'));
  return files.flatMap((file) => {
    const imports = readText(file).matchAll(/(?:from |import ?\(?)'([^']+)'/g);
    return [...imports].flatMap(([, imported]) => {
      const reason = objection(file, imported);
      return reason ? [`${file} imports ${imported}: ${reason}`] : [];
    });
  });
}
