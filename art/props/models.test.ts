/*
 * Checks the built models below res/model against the list of props, read with the engine's own
 * parser. The files have to be built beforehand: one that is missing fails its test while being
 * read. Names, the order of children and the loop flags of clips are all compared, so a change to
 * any of these in the props shows up here.
 */
import { readFileSync } from 'node:fs';
import { describe, expect, it } from 'vitest';
import { Animator, BoxCollider, MeshRenderer, type Node3D, SkinnedMeshRenderer } from '../../engine/3d';
import { parseModel } from '../../engine/3d/model';
import { props } from './props';

/** What the game looks for in the models: nodes, boxes that feel taps, and clips by name. */
const load = (path: string): Promise<Node3D> => {
  // A Buffer may be a view into a larger block of memory; copying it gives a buffer that holds
  // this file alone.
  const bytes = readFileSync(new URL(`../../res/model/${path}.glb`, import.meta.url));
  return parseModel(new Uint8Array(bytes).buffer, `res/model/${path}.glb`);
};
/**
 * Maps each clip's name to whether it loops. The tests compare the whole map, so a clip too many
 * fails just as a missing one does.
 */
const loops = (model: Node3D) => {
  const animator = model.getComponent(Animator)!;
  return Object.fromEntries(animator.stateNames.map((name) => [name, animator.getClip(name)!.loop]));
};

it.each(props.map(({ id, folder }) => [`${folder}/${id}`, id]))(
  '%s has its name and something to see',
  async (path, id) => {
    const model = await load(path);
    expect(model.name).toBe(id);
    expect(model.children.some((child) => child.getComponent(MeshRenderer))).toBe(true);
  },
);

describe.each(props.filter(({ folder }) => folder === 'monster'))('$id', ({ id }) => {
  it('has its skin second and the clips of a fight, of which only the idle one loops', async () => {
    const model = await load(`monster/${id}`);
    expect(model.children[1].getComponent(SkinnedMeshRenderer)).toBeTruthy();
    expect(loops(model)).toEqual({ idle: true, tiaoxin: false, 'mon01-hit': false, win: false, lose: false });
  });
});

it('the parcel feels taps and opens and closes', async () => {
  const model = await load('prop/orderBoxOperate');
  expect(model.getComponent(BoxCollider)).toBeTruthy();
  expect(loops(model)).toEqual({
    close_idle: true,
    close_jump: true,
    open: false,
    open_idle: true,
    'xiangzi_02-open_fang': false,
    close: false,
  });
});

it('whatever stands on the table feels taps', async () => {
  const onTable = props.filter(({ id }) => id.startsWith('shiwu_') || id === 'addbutton');
  // Without this count, a filter that finds too few props would let the loop below pass unnoticed.
  expect(onTable).toHaveLength(13);
  for (const { id, folder } of onTable)
    expect((await load(`${folder}/${id}`)).getComponent(BoxCollider), id).toBeTruthy();
});

it('the glow of the starter bag has its place as the second child', async () => {
  const place = (await load('prop/xinshoubao')).children[1];
  // An empty node that only marks a place, hence no renderer.
  expect(place.getComponent(MeshRenderer)).toBeFalsy();
  expect(place.transform.localPosition.y).toBeGreaterThan(0.1);
});
