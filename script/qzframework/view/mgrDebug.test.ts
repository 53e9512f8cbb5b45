import { beforeEach, expect, it, vi } from 'vitest';
import { KeyCode, stage } from '../../../engine/2d';
import { useDrawing } from '../drawing';
import { MsgHandler } from '../msgHandler';
import { mgrDebug } from './mgrDebug';
import { mgrDirector } from './mgrDirector';
import { mgrGuide } from './mgrGuide';

const heard: string[] = [];
const key = (event: 'keydown' | 'keyup', name: string) =>
  stage.event(event, { keyCode: KeyCode[name] ?? 999 });

beforeEach(() => {
  vi.spyOn(console, 'log').mockImplementation(() => {});
  useDrawing({ stage });
  mgrDebug.__init();
  mgrDebug.onLoad();
  const listeners = new MsgHandler();
  listeners.registerListeners({
    MSG_DEBUG_KEY_DOWN: (text) => heard.push(`down ${text}`),
    MSG_DEBUG_KEY_UP: (text) => heard.push(`up ${text}`),
  });
  listeners.startProcMsg();
});

it('names keys with the keys that are held, in one order', () => {
  for (const name of ['SHIFT', 'ALTERNATE', 'CONTROL']) key('keydown', name);
  key('keydown', 'A');
  key('keyup', 'SHIFT');
  key('keyup', 'ALTERNATE');
  key('keyup', 'A');
  key('keyup', 'CONTROL');
  for (const name of ['NUMBER_1', 'LEFT', 'MINUS', 'F3', 'unknown']) key('keydown', name);
  expect(heard.splice(0)).toEqual([
    'down ctrl_alt_shift_a',
    'up ctrl_a',
    'down number_1',
    'down left',
    'down minus',
    'down f3',
    'down ',
  ]);
});

it('opens the test panel and ends the tutorial, each by its exact keys', () => {
  const open = vi.spyOn(mgrDirector, 'openDialog').mockImplementation(() => undefined);
  const end = vi.spyOn(mgrGuide, 'endGuide').mockImplementation(() => {});
  key('keydown', 'I');
  expect(open).not.toHaveBeenCalled();
  key('keydown', 'CONTROL');
  key('keydown', 'I');
  key('keydown', 'G');
  key('keyup', 'CONTROL');
  expect(open.mock.calls).toEqual([['vTestDialog']]);
  expect(end).toHaveBeenCalledOnce();
});
