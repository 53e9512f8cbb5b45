/*
 * Checks the widget scripts on real 2D nodes: input is faked by sending events to a node, and time
 * passes only when a test steps frames. Sound, drawing calls and file loading are watched or
 * replaced by spies, so results can be read without speakers, pixels or files. The spies sit on
 * shared objects and prototypes and are taken off after each test.
 */
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { Graphics2D, Node2D, type SkeletonFile, stage } from '../../../engine/2d';
import { frame, loader, Tween } from '../../../engine/core';
import { mgrCfg } from '../cfg/mgrCfg';
import { useDrawing } from '../drawing';
import { mgrSound } from '../mgrSound';
import { QZCheckBox } from './QZCheckBox';
import { QZPROGRESSBAR_STYLE, QZProgressBar } from './QZProgressBar';
import { QZSkeleton } from './QZSkeleton';
import { ScaleButton } from './ScaleButton';

/**
 * Five steps are about 83 ms at 60 frames a second, enough for the button's 50 ms tween.
 */
const run = (steps: number) => {
  for (let i = 0; i < steps; i++) frame.step();
};
const newNode = (parent: Node2D = stage.root) => parent.addChild(new Node2D()).size(100, 40);

beforeEach(() => {
  // ScaleButton reaches the stage's pointers through `drawing` when it is clicked, so the stage
  // must be put in first.
  useDrawing({ Node2D, stage });
});
afterEach(() => vi.restoreAllMocks());

describe('ScaleButton', () => {
  it('gives way, comes back, and clicks with a sound', () => {
    const play = vi.spyOn(mgrSound, 'play').mockImplementation(() => {});
    // The id is static and stays set for the tests that follow.
    ScaleButton.setSoundPlayId(101);
    const node = newNode();
    const button = node.addScript(ScaleButton);
    // The check inside the callback pins the order: the handler runs before the sound is played.
    const clicked = vi.fn(() => expect(play).not.toHaveBeenCalled());
    button.fOnClick = clicked;
    node.event('press');
    run(5);
    expect(node.scaleX).toBe(0.9);
    // A finger sliding off has to bring the size back just as lifting it does.
    node.event('out');
    run(5);
    expect(node).toMatchObject({ scaleX: 1, scaleY: 1 });
    node.event('click', { id: 1 });
    expect(clicked).toHaveBeenCalledExactlyOnceWith({ id: 1 });
    expect(play).toHaveBeenCalledExactlyOnceWith(101);
  });

  // The press tweens the button's own `size` object, so it must not end the 500 ms move that runs
  // on the node. Both orders are tried, since whichever tween started later could replace the
  // other.
  it.each([
    ['pressed on the way', ['setOff', 'press', 'release']],
    ['held when it sets off', ['press', 'setOff', 'release']],
  ])('arrives at its place in full size although it is %s', (_case, events) => {
    const node = newNode();
    node.addScript(ScaleButton);
    node.on('setOff', node, () => Tween.to(node, { x: 300 }, 500));
    for (const event of events) {
      node.event(event);
      run(5);
    }
    // With the frames stepped in the loop, at least 40 pass after the move begins, about 667 ms.
    run(30);
    expect(node).toMatchObject({ x: 300, scaleX: 1 });
  });

  it('is locked while it is switched off, and comes back from a press before that', () => {
    const node = newNode();
    const button = node.addScript(ScaleButton);
    button.fOnClick = vi.fn();
    node.event('press');
    run(5);
    // Disabling lets go of the press by itself. The events after it must neither click nor shrink
    // the button again.
    button.enabled = false;
    for (const name of ['release', 'click', 'press']) node.event(name);
    run(5);
    expect(node.scaleX).toBe(1);
    expect(button.fOnClick).not.toHaveBeenCalled();
  });
});

describe('QZProgressBar', () => {
  function barOf(node: Node2D) {
    // Spying on the prototype catches the calls whichever Graphics2D the bar draws on; the real
    // methods still run.
    const rect = vi.spyOn(Graphics2D.prototype, 'rect');
    const pie = vi.spyOn(Graphics2D.prototype, 'pie');
    return { bar: node.addScript(QZProgressBar), rect, pie };
  }

  // The filled side is one pixel larger than its share: 100 * 0.5 + 1 = 51. A vertical bar fills
  // from the bottom, so half of 40 starts at y 20. Values outside 0 to 1 are clamped, and an empty
  // bar keeps a strip 2 wide.
  it.each([
    [QZPROGRESSBAR_STYLE.hor, 0.5, [0, 0, 51, 41]],
    [QZPROGRESSBAR_STYLE.hor, -1, [0, 0, 2, 41]],
    [QZPROGRESSBAR_STYLE.ver, 0.5, [0, 20, 101, 21]],
    [QZPROGRESSBAR_STYLE.ver, 7, [0, 0, 101, 41]],
  ])('style %d at %d shows %j', (style, progress, shown) => {
    const node = newNode();
    const child = newNode(node);
    const { bar, rect } = barOf(node);
    bar.style = style;
    bar.progress = progress;
    expect(rect).toHaveBeenLastCalledWith(...shown, '#ffffff');
    expect(child.mask).not.toBeNull();
  });

  it('draws a sector on the named bar, or on the node itself', () => {
    const node = newNode();
    node.name = 'gauge';
    // The child would be the bar by default; the name has to win over it.
    newNode(node);
    const { bar, pie } = barOf(node);
    bar.barName = 'gauge';
    bar.style = QZPROGRESSBAR_STYLE.fan;
    bar.progress = 0.25;
    // The centre is that of the 100 by 40 node and the radius half its longer side. A quarter is
    // 90 degrees, from -90 at the top to 0.
    expect(pie).toHaveBeenLastCalledWith(50, 20, 50, -90, 0, '#ffffff');
    expect(node.mask).not.toBeNull();
  });

  it('keeps its value where there is nothing to show', () => {
    vi.spyOn(console, 'log').mockImplementation(() => {});
    const { bar } = barOf(newNode());
    bar.progress = 3;
    // The value is clamped and kept even though the node has no child to mask.
    expect(bar.progress).toBe(1);
  });
});

it('a check box shows its tick and turns with each click', () => {
  const node = newNode();
  const tick = newNode(node);
  const box = node.addScript(QZCheckBox);
  box.bCheck = false;
  run(1);
  expect(tick.visible).toBe(false);
  node.event('click', { stageX: 0, stageY: 0 });
  expect(box.bCheck).toBe(true);
  expect(tick.visible).toBe(true);
  // Set only now, so the first click also proves that a box without a callback works.
  box.changeCallback = vi.fn();
  node.event('click', { stageX: 0, stageY: 0 });
  expect(box.changeCallback).toHaveBeenCalledOnce();
  expect(tick.visible).toBe(false);
});

describe('QZSkeleton', () => {
  // One pass lasts 500 ms, or 30 frames; the single key holds the star's x at 7.
  const file: SkeletonFile = {
    parts: [{ name: 'star' }],
    clips: { idle1: { ms: 500, tracks: { star: { x: [[0, 7]] } } } },
  };
  let arrive: (file: SkeletonFile | null) => void;

  beforeEach(() => {
    vi.spyOn(console, 'log').mockImplementation(() => {});
    mgrCfg.allDbs['spine_db'] = { star: { id: 'star', path: 'res/spine/star.sk' } };
    vi.spyOn(loader, 'load').mockImplementation((_path, _type, done) => {
      // Keeps the loader's callback, so that each test decides when the file comes, or that it
      // fails with null.
      arrive = done!;
    });
  });

  it('plays what was asked for once its file has come, and tells the end of one pass', () => {
    const loaded = vi.fn();
    const ended = vi.fn();
    const skeleton = stage.root.addChild(QZSkeleton.create('star', loaded)!);
    skeleton.playAnimation('idle1', true, ended);
    // Waiting must not count as playing: these 60 frames would cover two passes.
    run(60);
    expect(ended).not.toHaveBeenCalled();
    arrive(file);
    expect(loaded).toHaveBeenCalledOnce();
    const star = skeleton.children[0].getChildByName('star');
    // The first pose is in place on arrival, before another frame is stepped.
    expect(star?.x).toBe(7);
    run(29);
    expect(ended).not.toHaveBeenCalled();
    // 89 frames since the arrival span more than two passes, yet the end is told once.
    run(60);
    expect(ended).toHaveBeenCalledOnce();
  });

  it('says so when its file does not come; an unknown id gives none', () => {
    const failed = vi.fn();
    const skeleton = QZSkeleton.create('star')!;
    skeleton.on('error', null, failed);
    arrive(null);
    expect(failed).toHaveBeenCalledOnce();
    expect(QZSkeleton.create('moon')).toBeNull();
  });
});
