import { afterEach, beforeEach, describe, expect, it } from 'vitest';
import { frame, Script } from '../core';
import { Box, type PointerInfo, stage } from './index';

const { pointers } = stage;
let heard: string[];

function button(name: string, x: number, y: number, width: number, height: number, parent = stage.root): Box {
  const node = parent.addChild(new Box().size(width, height).pos(x, y));
  node.name = name;
  for (const event of ['press', 'move', 'release', 'out', 'click']) {
    node.on(event, node, () => heard.push(`${name} ${event}`));
  }
  return node;
}
const tap = (x: number, y: number, id = 1) => {
  pointers.press(id, x, y);
  pointers.release(id, x, y);
};

beforeEach(() => {
  heard = [];
});
afterEach(() => {
  pointers.cancelAll();
  for (const child of [...stage.root.children]) child.destroy();
});

describe('who takes a touch', () => {
  it('is the topmost listening node; pictures without listeners let it through', () => {
    button('low', 0, 0, 100, 100);
    const top = button('top', 0, 0, 50, 50);
    stage.root.addChild(new Box().size(768, 1280));
    tap(10, 10);
    expect(heard).toEqual(['top press', 'top release', 'top click']);
    heard = [];
    top.alpha = 0;
    tap(10, 10);
    expect(heard).toContain('top click');
    heard = [];
    top.visible = false;
    tap(10, 10);
    expect(heard).toContain('low click');
    heard = [];
    stage.root.touchEnabled = false;
    tap(10, 10);
    stage.root.touchEnabled = true;
    expect(heard).toEqual([]);
  });

  it('is asked only after the stage has heard of the touch', () => {
    const node = button('late', 0, 0, 100, 100);
    node.visible = false;
    const show = () => {
      node.visible = true;
    };
    stage.on('touch', node, show);
    tap(10, 10);
    stage.off('touch', node, show);
    expect(heard).toContain('late click');
  });

  it('finds children of nodes without a size, and none in a node scaled to nothing', () => {
    const layer = stage.root.addChild(new Box());
    const node = button('child', 300, 300, 50, 50, layer);
    tap(310, 310);
    expect(heard).toContain('child click');
    heard = [];
    node.scale(0);
    tap(300, 300);
    expect(heard).toEqual([]);
  });

  it('lets touches through the hole of a hit area, wherever the hole moves', () => {
    button('below', 0, 0, 768, 1280);
    const veil = button('veil', 0, 0, 768, 1280);
    const whole = { x: 0, y: 0, width: 768, height: 1280 };
    veil.hitArea = { hits: [whole], unhits: [{ x: 100, y: 200, width: 150, height: 80 }] };
    tap(110, 210);
    expect(heard).toContain('below click');
    heard = [];
    veil.hitArea.unhits = [{ x: 0, y: 0, width: 10, height: 10 }];
    tap(110, 210);
    expect(heard).toContain('veil click');
  });
});

describe('a touch', () => {
  it('bubbles, unless it is stopped; the stage hears it anyway', () => {
    const parent = button('parent', 0, 0, 200, 200);
    const child = button('child', 0, 0, 100, 100, parent);
    const onStage = () => heard.push('stage');
    stage.on('click', heard, onStage);
    child.on('click', heard, (info: PointerInfo) => info.stop());
    tap(5, 5);
    stage.off('click', heard, onStage);
    expect(heard).toEqual([
      'child press',
      'parent press',
      'child release',
      'parent release',
      'child click',
      'stage',
    ]);
  });

  it('that leaves a node gives out, no release and no click there', () => {
    const parent = button('parent', 0, 0, 300, 300);
    button('child', 0, 0, 100, 100, parent);
    pointers.press(1, 50, 50);
    pointers.move(1, 200, 200);
    expect(heard).toEqual(['child press', 'parent press', 'child out', 'parent move']);
    heard = [];
    pointers.release(1, 2000, 2000);
    expect(heard).toEqual(['parent out']);
  });

  it('clicks although the button shrank away below the finger', () => {
    const node = button('button', 50, 50, 100, 100);
    node.anchorX = node.anchorY = 0.5;
    pointers.press(1, 2, 50);
    node.scale(0.9);
    pointers.move(1, 3, 50);
    pointers.release(1, 3, 50);
    expect(heard.at(-1)).toBe('button click');
  });

  it('keeps two fingers apart', () => {
    button('left', 0, 0, 100, 100);
    button('right', 200, 0, 100, 100);
    pointers.press(1, 50, 50);
    tap(250, 50, 2);
    tap(250, 50, 2);
    pointers.release(1, 50, 50);
    expect(heard.filter((event) => event.endsWith('click'))).toEqual([
      'right click',
      'right click',
      'left click',
    ]);
  });

  it('that a dragging node takes over is lost to what lies on that node', () => {
    const list = button('list', 0, 0, 300, 300);
    button('cell', 0, 0, 300, 100, list);
    pointers.press(1, 50, 50);
    pointers.hold(1, list);
    pointers.move(1, 50, 90);
    pointers.release(1, 50, 90);
    expect(heard).toEqual(['cell press', 'list press', 'cell out', 'list move', 'list release']);
  });

  it('goes on when a listener fails or ends the node', () => {
    const node = button('button', 0, 0, 100, 100);
    node.on('press', heard, () => node.destroy());
    tap(50, 50);
    expect(heard).toEqual(['button press']);
  });
});

describe('scripts', () => {
  class Hooks extends Script {
    override onClick(): void {
      heard.push('clicked');
    }
    override onStageClick(x: number, y: number): void {
      heard.push(`stage ${x} ${y}`);
    }
  }

  it('hear the touches of their node and those of the stage, unless switched off', () => {
    const node = stage.root.addChild(new Box().size(100, 100));
    const script = node.addScript(Hooks);
    frame.step();
    tap(10, 20);
    tap(500, 20);
    expect(heard).toEqual(['clicked', 'stage 10 20', 'stage 500 20']);
    heard = [];
    script.enabled = false;
    tap(10, 20);
    expect(heard).toEqual([]);
  });
});
