/*
 * Checks the node tree and its geometry on real nodes, some of them hung on the shared stage. The
 * first group covers drawing order, destruction and display events; the second covers coordinates,
 * anchors and edges, with expected numbers that can be worked out by hand.
 */
import { describe, expect, it } from 'vitest';
import { Box, Node2D, stage } from './index';

const named = (name: string, zOrder = 0): Node2D => Object.assign(new Node2D(), { name, zOrder });
/**
 * Maps the PixiJS children back to their nodes, so the order really drawn is compared, not that of
 * `children`.
 */
const drawnNames = (parent: Node2D) =>
  parent.pixi.children.map((drawn) => parent.children.find((child) => child.pixi === drawn)?.name);

describe('node tree', () => {
  it('draws by z-order, equals in the order of adding, also after changes', () => {
    const parent = new Node2D();
    const [a, b, c] = [named('a'), named('b', -1), named('c')];
    for (const child of [a, b, c]) parent.addChild(child);
    expect(drawnNames(parent)).toEqual(['b', 'a', 'c']);
    a.zOrder = 5;
    expect(drawnNames(parent)).toEqual(['b', 'c', 'a']);
    a.zOrder = 0;
    expect(drawnNames(parent)).toEqual(['b', 'a', 'c']);
    // Z-order moves only the drawn objects; `children` keeps the order of adding.
    expect(parent.getChildAt(0)).toBe(a);
  });

  it('runs the overridden destroy of every descendant and detaches them', () => {
    const ended: string[] = [];
    class View extends Box {
      override destroy(destroyChildren = true): void {
        ended.push(this.name);
        super.destroy(destroyChildren);
      }
    }
    const [top, middle, view] = [new View(), new Node2D(), new View()];
    [top.name, view.name] = ['top', 'view'];
    // `addChild` returns the child, so `view` hangs on `middle`, a plain node that the destruction
    // has to pass through.
    top.addChild(middle).addChild(view);
    stage.root.addChild(top);
    top.destroy();
    expect(ended).toEqual(['top', 'view']);
    expect(view).toMatchObject({ destroyed: true, parent: null, displayed: false });
    expect(stage.root.numChildren).toBe(0);
    // Writing to a destroyed node must not throw: the mask is stored but not attached, and the
    // drawing is made but not added.
    view.x = 5;
    view.mask = new Node2D();
    view.graphics.rect(0, 0, 1, 1, '#fff');
  });

  it('tells a whole branch when it comes to and leaves the stage', () => {
    const heard: string[] = [];
    const [parent, child] = [named('parent'), named('child')];
    parent.addChild(child);
    for (const node of [parent, child]) {
      for (const event of ['display', 'undisplay'])
        node.on(event, heard, () => heard.push(`${node.name} ${event}`));
    }
    stage.root.addChild(parent).removeSelf();
    // Sorted, because the order within the branch is not part of the promise.
    expect(heard.sort()).toEqual(['child display', 'child undisplay', 'parent display', 'parent undisplay']);
  });
});

describe('place and size', () => {
  it('turns points through scaled, turned and pivoted ancestors and back', () => {
    const parent = new Node2D().pos(100, 50).scale(2);
    parent.rotation = 90;
    const child = parent.addChild(new Node2D().size(40, 20).pos(10, 0));
    child.anchorX = 0.5;
    stage.root.addChild(parent);
    // The pivot is 20, so the point becomes (10, 5) in the parent, (20, 10) scaled, (-10, 20)
    // turned, and (90, 70) moved.
    const point = child.localToStage({ x: 20, y: 5 });
    expect(point.x).toBeCloseTo(90);
    expect(point.y).toBeCloseTo(70);
    // Changes `point` in place and returns it, so the stage values have to be checked before this.
    const back = child.stageToLocal(point);
    expect(back.x).toBeCloseTo(20);
    expect(back.y).toBeCloseTo(5);
    parent.destroy();
  });

  it('keeps an anchor when the size changes, until a pivot elsewhere replaces it', () => {
    const node = new Node2D().size(100, 100);
    expect(node.anchorX).toBeNaN();
    node.anchorX = 0.5;
    node.width = 60;
    expect(node.pivotX).toBe(30);
    // Equals 0.5 * 60, so the anchor survives; the 0 below does not match and clears it.
    node.pivotX = 30;
    expect(node.anchorX).toBe(0.5);
    node.pivotX = 0;
    node.width = 80;
    expect(node).toMatchObject({ pivotX: 0, anchorX: Number.NaN });
  });

  it('hangs on the edges of its parent, whatever size that gets', () => {
    const parent = new Box().size(576, 1024);
    const corner = parent.addChild(new Box().size(80, 80));
    corner.anchorX = corner.anchorY = 0.5;
    corner.edges = { right: 20, top: 10 };
    const band = parent.addChild(new Box().size(10, 30));
    band.edges = { left: 25, right: 25, bottom: 0 };
    const middle = parent.addChild(new Box().size(100, 100));
    middle.edges = { centerX: 10, centerY: 0 };
    parent.size(768, 1280);
    // 768 - 20 - 80 puts the left side at 668; the pivot of 40 makes x 708.
    expect(corner).toMatchObject({ x: 708, y: 50 });
    // Left and right together set the width: 768 - 25 - 25.
    expect(band).toMatchObject({ x: 25, y: 1250, width: 718 });
    // (768 - 100) / 2 + 10 is 344.
    expect(middle).toMatchObject({ x: 344, y: 590 });
  });
});
