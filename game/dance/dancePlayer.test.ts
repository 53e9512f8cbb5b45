import { expect, test, vi } from 'vitest';
import { Node3D } from '../../engine/3d';
import { loader } from '../../engine/core';
import { type CameraFollow, mgrLoader } from '../../script/qzframework';
import type { Performance } from '../avatar/clipPlayers';
import type { RoleAvatar } from '../avatar/roleAvatar';
import { freshGame } from '../testing/freshGame';
import { standIn } from '../testing/standIn';
import { DancePlayer } from './dancePlayer';
import type { DanceAni } from './danceTemplate';

/**
 * Speed and cross-fade are strings here, as a template may have them, so the player has to turn
 * them into numbers.
 */
const STEP: DanceAni = {
  animationId: 'dance_waltz-dance_waltz03',
  speed: '0.80',
  crossFade: '0.10',
  faceSpeed: 1,
  effects: [],
  bOperationStart: false,
  bOperationEnd: false,
};

/** The heroine as far as the player needs her: every clip lasts 4 s at speed 1. */
class Dancer extends Node3D {
  timeScale = 1;
  playing: { id: string; end: () => void } | null = null;
  linked: string[] = [];
  playFaceAnimation = vi.fn();
  perform(id: string, { begun, ended }: Required<Performance>): void {
    this.playing = { id, end: ended };
    // The player sets the speed before it calls `perform`, so a step at 0.80 reports 4 / 0.8 = 5
    // s. The report comes at once, but `ended` is kept for the test to call.
    begun(4 / this.timeScale);
  }
  linkModel = (model: Node3D) => this.linked.push(model.__modelId!);
  unlinkModel = (model: Node3D) => this.linked.splice(this.linked.indexOf(model.__modelId!), 1);
  removeAllLinkModel = () => this.linked.splice(0);
}

function danceOf(steps: Partial<DanceAni>[]) {
  const game = freshGame([]);
  vi.spyOn(loader, 'load').mockImplementation((_url, _type, done) => done?.(null));
  vi.spyOn(mgrLoader, 'loadModeWithModeId').mockImplementation((_id, done) => done(true));
  vi.spyOn(mgrLoader.Pool, 'getModel').mockImplementation((id) =>
    Object.assign(new Node3D(), { __modelId: id }),
  );
  const avatar = new Node3D().addChild(new Dancer());
  // Has no distance at first, so an undefined one shows that no camera move has come yet.
  const follow = standIn<CameraFollow>({ lerpValue: 1 });
  const danceAnis = steps.map((step) => ({ ...STEP, ...step }));
  const player = new DancePlayer(avatar as unknown as RoleAvatar, follow, { id: 1, name: 'a', danceAnis });
  return { game, avatar, follow, player };
}

test('steps follow each other with their hooks, and the end comes once', () => {
  const { avatar, player, game } = danceOf([{ bOperationStart: true, bOperationEnd: true }, { speed: 1 }]);
  const heard: unknown[] = [];
  player.registerOperationStartCallback(() => heard.push('open'));
  player.registerOperationEndCallback(() => heard.push('close'));
  player.registerAniPlayBeginCallback((_id, index) => heard.push(index));
  player.play(() => heard.push('over'));
  // Both operation hooks come before the step's own begin, even when one step opens and closes the
  // operation.
  expect(heard).toEqual(['open', 'close', 0]);
  avatar.playing!.end();
  expect(avatar.timeScale).toBe(1);
  expect(heard.at(-1)).toBe(1);
  avatar.playing!.end();
  // Nothing follows 'over', so the end was told once.
  expect(heard.slice(3)).toEqual([1, 'over']);
  expect(game.takeShown().map(([name]) => name)).toEqual(['showLoadingTip', 'hideLoadingTip']);
  player.destroy();
});

test('faces, effects and camera moves come in their time, which stands still in a pause', () => {
  const key = (time: string, distance: number) => ({
    time,
    distance,
    roatation: { x: '1.00', y: 2, z: 3 },
    offset: { x: 0, y: 1, z: 0 },
    lerpFactor: '0.10',
  });
  // At speed 0.80 the clip lasts 5 s. The face is due at 0.20 * 5 = 1 s and the effect at 0.5 * 5
  // = 2.5 s, but the camera's 2.00 and the effect's stay of 2 are plain seconds.
  const { avatar, player, follow, game } = danceOf([
    {
      faceAnimationId: 'face_dance-dance01',
      faceDelay: '0.20',
      effects: [{ starTime: 0.5, duration: 2, effectId: 'e_wt_heart', linkPoint: 'Bip001 R Hand' }],
      cameraTransforms: [key('2.00', 3), key('2.00', 5)],
    },
  ]);
  player.play(() => {});
  game.wait(0.9);
  expect(avatar.playFaceAnimation).not.toHaveBeenCalled();
  // 1.1 s have passed, so the face has come; the 9 s of the pause below do not count.
  game.wait(0.2);
  expect(avatar.playFaceAnimation).toHaveBeenCalledWith('face_dance-dance01');
  player.pause();
  game.wait(9);
  expect(avatar.timeScale).toBe(0);
  expect(avatar.linked).toEqual([]);
  expect(follow.distance).toBeUndefined();
  player.resume();
  // The clock is at 2.1 s.
  game.wait(1);
  // Both moves are due: the first of the list wins.
  expect(follow.distance).toBe(3);
  expect(follow.endRotation.x).toBe(1);
  // The factor is squared: 0.10 becomes 0.01.
  expect(follow.lerpValue).toBeCloseTo(0.01);
  // At 2.6 s the effect is on her, at 4.4 s still, and at 4.7 s its 2 s are over.
  game.wait(0.5);
  expect(avatar).toMatchObject({ timeScale: 0.8, linked: ['e_wt_heart'] });
  game.wait(1.8);
  expect(avatar.linked).toHaveLength(1);
  game.wait(0.3);
  expect(avatar.linked).toHaveLength(0);
  player.destroy();
});

test('a destroyed player says nothing more', () => {
  const { player, avatar } = danceOf([{}]);
  const over = vi.fn();
  player.play(over);
  player.destroy();
  // The clip's end still arrives, but must neither move the index on nor call back.
  avatar.playing!.end();
  expect(player.curDanceIndex).toBe(0);
  expect(over).not.toHaveBeenCalled();
});

test('a dance without steps is over at once', () => {
  const { player } = danceOf([]);
  const over = vi.fn();
  // Step 0 does not exist, which already counts as the end.
  player.play(over);
  expect(over).toHaveBeenCalledOnce();
  player.destroy();
});
