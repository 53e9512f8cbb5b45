/** The three editors on the game's real files, saving through the real save server into a folder of their own. */
import { cpSync, mkdtempSync, readFileSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { EDITOR_FILES } from '../dev/editorFiles';
import { handleFrame } from '../dev/saveServer';
import type { Node2D } from '../engine/2d';
import { MeshRenderer, Node3D, StandardMaterial } from '../engine/3d';
import { BoneManager } from '../game/avatar/material/boneManager';
import { mgrMaterial } from '../game/avatar/material/mgrMaterial';
import { mgrDance } from '../game/dance/mgrDance';
import { freshDanceFloor } from '../game/testing/freshDanceFloor';
import { Const, findChild, mgrLoader, rowsOf } from '../script/qzframework';
import { GameRemoteRouter, SeasionWS } from '../script/qzframework/saveLink';
import { mgrDebug, registerViews, type ViewBase } from '../script/qzframework/view';
import type { vEditorDynamicBone } from './bones/vEditorDynamicBone';
import { nodeOf } from './common/controls';
import type { vEditorDanceActionEditor } from './dance/vEditorDanceActionEditor';
import type { vCartonShaderDemo } from './material/vCartonShaderDemo';
import { views } from './views';

let game: ReturnType<typeof freshDanceFloor>;
/**
 * A temporary folder that stands in for the project, so the saves of a test leave the real files
 * alone.
 */
let root: string;
/**
 * What handleFrame returned for each frame sent since the last save, compared below with the names
 * of files.
 */
let written: string[];

const read = (path: string) => readFileSync(path, 'utf8');

/**
 * Finds a child by name or creates it, so that routes with a common beginning share their nodes
 * and do not build the same branch twice.
 */
const childOf = (parent: Node3D, name: string) =>
  parent.getChildByName(name) ?? Object.assign(parent.addChild(new Node3D()), { name });

/** A model with just the nodes and material slots that the files name for it. */
function modelOf(id: string): Node3D {
  // The chain test waits for this id to learn that the model it asked for is the one on show.
  const model = Object.assign(new Node3D(), { __modelId: id });
  // The first part of a route is dropped and the rest become nested nodes: "a/b/c" gives b below
  // the model, c below b, and a child "qun_01" below c.
  for (const { route } of mgrMaterial.dynamicBoneInfos[id] ?? [])
    childOf(route.split('/').slice(1).reduce(childOf, model), 'qun_01');
  // A mesh gets as many materials as the table lists for it, so looking at a skin finds no extra
  // slot that would need a new record and change the saved file.
  for (const [skin, slots] of Object.entries(mgrMaterial.materialInfos[id] ?? {}))
    childOf(model, skin).addComponent(MeshRenderer).sharedMaterials = slots.map(() => new StandardMaterial());
  return model;
}

beforeEach(() => {
  game = freshDanceFloor();
  registerViews(views);
  mgrDebug.__init();
  mgrMaterial.setMaterialInfos(JSON.parse(read(EDITOR_FILES.materials)));
  mgrMaterial.setDynamicBoneInfos(JSON.parse(read(EDITOR_FILES.chains)));
  // modelOf reads both tables when it is called, so they have to be set before a scene asks for a
  // model.
  vi.mocked(mgrLoader.getModeWithModeId).mockImplementation(modelOf);

  root = mkdtempSync(join(tmpdir(), 'editors'));
  // Each copy keeps its relative path below root, which lets save compare a project file with its
  // copy under one name.
  for (const file of Object.values(EDITOR_FILES)) cpSync(file, join(root, file));
  written = [];
  // The socket has no network behind it: send handles the frame on the spot, so a test can check
  // the result right after the key press.
  const socket = { send: (frame: string) => written.push(handleFrame(root, frame)) };
  Const.GlobalRouter = new GameRemoteRouter(Object.assign(new SeasionWS(), { socket }));
});

afterEach(() => rmSync(root, { recursive: true }));

/** Presses Ctrl+1, which must write that file alone. Returns the lines that are no longer as in the project. */
function save(file: string): string[] {
  mgrDebug.onKeyDown('ctrl_number_1');
  // splice empties the record for the next save. The comparison fails if nothing was written, and
  // also if a second file was.
  expect(written.splice(0)).toEqual([file]);
  const [before, after] = [file, join(root, file)].map((path) => read(path).split('\n'));
  // Lines are compared by position, so one inserted line would make all later ones look changed.
  // The comparison is with the project's file, not with the save before, so changes add up within
  // a test.
  expect(after).toHaveLength(before.length);
  return after.filter((line, index) => line !== before[index]);
}

/**
 * Presses and releases at a share of the slider's width, without a move between. The place is
 * converted first, because the events carry stage coordinates.
 */
function slide(editor: ViewBase, name: string, share: number): void {
  const slider = nodeOf(editor, name);
  const { x, y } = slider.localToStage({ x: slider.width * share, y: 0 });
  for (const kind of ['press', 'release']) slider.event(kind, { stageX: x, stageY: y });
}

/** A check for whenever the sliders show other values: none may be one that they cannot give. */
function knobCheck(editor: ViewBase): (record: string) => void {
  const sliders = editor.getAllChildList(editor).filter(({ name }) => name.startsWith('CC_image'));
  // The first child of a slider is taken as its knob. A knob left of 0 or beyond the width means
  // that the record holds a value outside the slider's range.
  const isOnTrack = ({ children: [knob], width }: Node2D) => knob.x >= 0 && knob.x <= width;
  return (record) =>
    expect(
      sliders.filter((slider) => !isOnTrack(slider)).map(({ name }) => name),
      record,
    ).toEqual([]);
}

it('saves the dances: as they were when all was looked at and played, and one line for one slider', () => {
  const editor = game.openScene<vEditorDanceActionEditor>('vEditorDanceActionEditor');
  const checkKnobs = knobCheck(editor);
  for (const { id, name, danceAnis } of mgrDance.getDanceTemplates()) {
    editor.onClickDance(id);
    // A step may come without cameraTransforms, and the empty default lets the loop below run zero
    // times.
    for (const [index, { animationId, effects, cameraTransforms = [] }] of danceAnis.entries()) {
      editor.onClickDanceAnimation(animationId, index);
      for (const place of effects.keys()) editor.onClickEffectId(place);
      for (const place of cameraTransforms.keys()) editor.onClickCamera(place);
      checkKnobs(`${name}, step ${index}`);
    }
  }
  editor.onTouchButtonPlay();
  game.wait(10);
  // Each control has been bound to record after record by now, and a dance has played; an empty
  // result shows that none of this wrote a value.
  expect(save(EDITOR_FILES.dances)).toEqual([]);

  // The slider is still bound to the step clicked last, since playing does not change the choice.
  // A quarter of the way gives 0.25, which dances keep as a text.
  slide(editor, 'CC_imageSliderAnimationSpeed', 0.25);
  expect(save(EDITOR_FILES.dances)).toEqual([expect.stringContaining('"speed":"0.25"')]);
});

it('saves the materials: as they were when all was looked at, and one line for one slider', () => {
  const editor = game.openScene<vCartonShaderDemo>('vCartonShaderDemo');
  const checkKnobs = knobCheck(editor);
  for (const [modelId, skins] of Object.entries(mgrMaterial.materialInfos)) {
    editor.onSelectModel(modelId);
    for (const [skin, slots] of Object.entries(skins)) {
      editor.onClickSkinName(skin);
      for (const index of slots.keys()) {
        editor.onClickMaterial(index);
        checkKnobs(`${modelId}, ${skin}, slot ${index}`);
      }
    }
  }
  expect(save(EDITOR_FILES.materials)).toEqual([]);

  slide(editor, 'CC_imageSliderShadowIdentity', 0.25);
  // The slider takes 0.01 off its share, so 0.25 gives 0.24. The material calls the value
  // shadowIntensity, while the record and the file call it shadowIdensity.
  expect(editor.edit.operatingMaterial!.shadowIntensity).toBe(0.24);
  expect(save(EDITOR_FILES.materials)).toEqual([expect.stringContaining('"shadowIdensity":0.24')]);
});

it('saves the chains: as they were when all was looked at, and one line for one slider', () => {
  const editor = game.openScene<vEditorDynamicBone>('vEditorDynamicBone');
  const checkKnobs = knobCheck(editor);
  // Ends up as the manager of the last node clicked, which is the one that the slider changes
  // afterwards.
  let manager: BoneManager | null = null;
  for (const {
    id,
    modelId: [modelId],
  } of rowsOf('part_db')) {
    for (const { route } of mgrMaterial.dynamicBoneInfos[modelId] ?? []) {
      editor.onClickPart(id);
      // The model is not there at once after the click, so the game runs on until the one on show
      // has the expected id.
      game.playUntil(() => editor.edit.curModel?.__modelId === modelId);
      const node = findChild(editor.edit.curModel!, route);
      editor.onClickNode(node);
      checkKnobs(`${id}, ${route}`);
      manager = node.getScript(BoneManager);
    }
  }
  expect(save(EDITOR_FILES.chains)).toEqual([]);

  slide(editor, 'CC_imageSliderDisplacementFactor', 0.25);
  // The bone holds the number 0.25, while the file holds a text with three decimals, "0.250".
  expect(manager!.bones[0].displacementFactor).toBe(0.25);
  expect(save(EDITOR_FILES.chains)).toEqual([expect.stringContaining('"df":"0.250"')]);
});

it('colours the chosen slot from the picker', () => {
  const editor = game.openScene<vCartonShaderDemo>('vCartonShaderDemo');
  editor.onSelectModel('zq_shenti');
  editor.onClickSkinName('body');
  editor.onClickMaterial(0);
  nodeOf(editor, 'CC_buttonShaowColor').event('click');
  // The click has opened the picker as a dialog of its own, so the handle is looked up there. Its
  // far end gives pure red: 255 becomes 1 in the record, and the fourth number is always 1.
  slide(game.shownDialog(), 'CC_spriteMainHandle', 1);
  expect(save(EDITOR_FILES.materials)).toEqual([expect.stringContaining('"shadowColor":[1,0,0,1]')]);
});

it('saves nothing from an editor that has been left', () => {
  game.openScene('vEditorDanceActionEditor');
  // Opening another scene has to take the first editor's keys away; if its handler stayed, the key
  // press would still send a frame.
  game.openScene('vEditorStagePassCheck');
  mgrDebug.onKeyDown('ctrl_number_1');
  expect(written).toEqual([]);
});
