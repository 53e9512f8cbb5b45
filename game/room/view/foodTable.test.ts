/*
 * Checks how FoodTable fills its plates, leaves out the food in hand and times its turns. The room
 * is a stub with a bare turntable and empty link functions, so the tests read food ids and the
 * angle, not models.
 */
import { beforeEach, expect, test } from 'vitest';
import { Node3D } from '../../../engine/3d';
import { frame } from '../../../engine/core';
import { mgrPlayer } from '../../economy/mgrPlayer';
import { freshGame } from '../../testing/freshGame';
import { FoodTable } from './foodTable';
import type { vMergeScene } from './vMergeScene';

let table: FoodTable;
let turntable: Node3D;
const own = (...foodIds: number[]) => {
  // Adding 1 minus the present amount leaves exactly one: from 0 it adds 1, from 3 it takes 2
  // away.
  for (const foodId of foodIds) mgrPlayer.addItemAmount(foodId, 1 - mgrPlayer.getItemAmount(foodId), '');
};
/** What stands on the plates in their order; 0 is the way to the shop. */
const plates = () => table.allLinkPoints.map((plate) => table.linkPoint2Food.get(plate)?.foodId);

beforeEach(() => {
  freshGame([mgrPlayer]);
  for (let foodId = 501; foodId <= 512; foodId++)
    mgrPlayer.addItemAmount(foodId, -mgrPlayer.getItemAmount(foodId), '');
  turntable = new Node3D();
  turntable.name = 'zhuomian';
  const roomModel = new Node3D();
  roomModel.addChild(turntable);
  table = new FoodTable({ stage: { roomModel }, unlink() {}, link2Node() {} } as unknown as vMergeScene);
});

test('each food has one plate, and the first free plate offers more', () => {
  table.tryRefreshFood();
  expect(plates()).toEqual([0, ...Array(8).fill(undefined)]);
  own(504, 502);
  table.tryRefreshFood();
  // The order of the food table counts, not that of the call: 502 comes before 504.
  expect(plates().slice(0, 4)).toEqual([502, 504, 0, undefined]);
  own(501);
  table.tryRefreshFood();
  // Foods that already stand keep their plates, so 501 takes the place of the offer.
  expect(plates().slice(0, 4)).toEqual([502, 504, 501, 0]);
});

test('a full table has no room for an offer; an eaten food makes room for the next', () => {
  own(501, 502, 503, 504, 505, 506, 507, 508, 509, 510);
  table.tryRefreshFood();
  expect(plates()).toEqual([501, 502, 503, 504, 505, 506, 507, 508, 509]);
  mgrPlayer.addItemAmount(503, -1, '');
  table.clearPlate('shiwu_panzi03');
  table.tryRefreshFood();
  expect(plates()[2]).toBe(510);
});

test('the shop that closes during a meal puts nothing back that she eats, and takes away what is gone', () => {
  own(501, 502);
  table.tryRefreshFood();
  table.clearPlate('shiwu_panzi01');
  table.foodInHand = 501;
  mgrPlayer.addItemAmount(502, -1, '');
  own(503);
  table.tryRefreshFood();
  // 501 is in her hand, so 503 gets the first plate; 502 is gone, and its plate becomes the offer.
  expect(plates().slice(0, 3)).toEqual([503, 0, undefined]);
});

test('the table turns in the time of the short way, but whirls round between the last plate and the first', () => {
  const turn = (plate: number) => {
    let steps = 0;
    let isThere = false;
    table.turnTo(`shiwu_panzi0${plate}`, () => {
      isThere = true;
    });
    for (; !isThere && steps < 1000; steps++) frame.step();
    // Gives whole degrees from 0 to 359 and seconds to one decimal, at sixty steps a second: 20
    // steps become 0.3.
    return [((turntable.transform.localRotationEulerY + 360.5) % 360) | 0, Math.round(steps / 6) / 10];
  };
  expect(turn(1)).toEqual([0, 0]);
  expect(turn(2)).toEqual([40, 0.3]);
  expect(turn(9)).toEqual([320, 0.7]);
  // From 320 to 0 the angle runs back through 320 degrees: 320 / 360 of 3000 ms is about 2.7
  // seconds.
  expect(turn(1)).toEqual([0, 2.7]);
});
