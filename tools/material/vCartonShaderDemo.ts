/*
 * Lets a user pick a model, then one of its meshes, then a material slot, and change that slot's
 * values while the model is on view. Choices go down a chain: a click in one list updates `edit`
 * and fills what comes next, ending at the colour buttons, sliders and mode labels. `edit` is the
 * shared state, and the handlers of the controls ask it for the current slot when they fire.
 * Buttons are bound once on opening, whereas sliders are registered again at each choice of a slot
 * because their starting position comes from its values.
 */
import {
  type Input,
  type Label,
  type Node2D,
  type PointerInfo,
  stage,
  type WheelInfo,
} from '../../engine/2d';
import { Node3D } from '../../engine/3d';
import type { materialInfo, NumberField } from '../../game/avatar/material/materialInfo';
import { mgrMaterial } from '../../game/avatar/material/mgrMaterial';
import {
  CameraFollow,
  keepInFile,
  mgrLoader,
  registerKnob,
  rowsOf,
  ScaleButton,
} from '../../script/qzframework';
import { mgrDirector, mgrTip, type ReuseList, SceneBase } from '../../script/qzframework/view';
import { colorText, type Rgb } from '../common/colorRules';
import { nodeOf, onKeys, SAVE_KEY, writeWithin } from '../common/controls';
import { dragMoves } from '../common/dragModel';
import { listIn } from '../common/listIn';
import { type PartEntry, type SlotEntry, vCartonMaterial, vEditorCartonMaterialPart } from './materialCells';
import { MaterialEdit, skinsOf, valueAt } from './materialEdit';
import { COLORS, MODES, SLIDERS } from './materialTables';

const FILE = 'res/cfg/materialInfo.json';
const SWATCH_RADIUS = 10;
const CAPTION_SIZE = 15;
/**
 * One unit is one pixel of a drag with the right button, so a press of an arrow key turns the
 * model as far as a drag of 3 pixels.
 */
const TURN = 3;
/** Pixels of a page's wheel in one unit of the distance that it moves the model. */
const WHEEL = -800;
const CHOSEN = '#00ff00';
const PLAIN = '#ffffff';

/**
 * The cast checks nothing at run time: a button or slider named in the tables needs a child
 * `label` that is a Label.
 */
const labelIn = (node: Node2D) => node.getChildByName('label') as Label;

/**
 * The toon material editor: any model, its meshes, their material slots, and the values of one slot. Wheel, right
 * button, drags and arrow keys move the model, w a s d the light. Ctrl+C and Ctrl+V copy a slot, Ctrl+1 saves all.
 */
export class vCartonShaderDemo extends SceneBase<{ clipboard?: materialInfo | null }> {
  override sourceName = 'scene/vCartonShaderDemo';
  /**
   * The names of the controls come from the tables, so a new row there is exported without a
   * change here, but the scene must hold a node of that name.
   */
  override exportNodeNames = [
    ...['CC_spriteBg', 'CC_inputText', 'CC_buttonSearch', 'CC_labelSearch'],
    ...['CC_boxList', 'CC_boxCurrentList', 'CC_boxMaterialList'],
    ...['CC_inputRenderQueue', 'CC_buttonRenderQueue'],
    ...[...COLORS, ...SLIDERS].map(([node]) => node),
    ...MODES.flatMap(([button, label, _mode]) => [button, label]),
  ];
  spriteBg!: Node2D;
  inputText!: Input;
  buttonSearch!: ScaleButton;
  boxList!: Node2D;
  boxCurrentList!: Node2D;
  boxMaterialList!: Node2D;
  inputRenderQueue!: Input;
  buttonRenderQueue!: ScaleButton;

  /**
   * Holds the chosen model, skin and slot. The lists and controls keep no copy of the choice.
   */
  readonly edit = new MaterialEdit();
  /**
   * Parent of the loaded models, so that wheel, drags and keys move them together and a model that
   * was loaded before can be found again among its children.
   */
  readonly avatar = new Node3D();
  reuseList!: ReuseList<PartEntry>;
  reuseListCurrent!: ReuseList<PartEntry>;
  reuseListMaterial!: ReuseList<SlotEntry>;
  private light!: CameraFollow;
  /** Where the right button is held. */
  private turnedFrom: number | null = null;

  /** The editor's own keys move camera and light. */
  override canOperateCamera(): boolean {
    return false;
  }

  /**
   * The lists must exist before `fillData` puts models into one of them, so `buildUi` comes first.
   */
  override onOpened(): void {
    for (const [event, listener] of Object.entries(this.pointer)) stage.on(event, this, listener);
    onKeys(this, this.keys);
    dragMoves(this.spriteBg, this.avatar);
    this.buildUi();
    this.fillData();
    this.buttonSearch.fOnClick = () => this.fillData(this.inputText.text);
    this.bindControls();
  }

  /**
   * Takes the listeners off with the same function objects that `onOpened` put on. That works
   * because `pointer` is built once for each instance; a getter that made new arrows would leave
   * the old ones on the stage.
   */
  override onClosed(): void {
    for (const [event, listener] of Object.entries(this.pointer)) stage.off(event, this, listener);
    super.onClosed();
  }

  private buildUi(): void {
    this.reuseList = listIn(this.boxList, vEditorCartonMaterialPart, 10);
    this.reuseListCurrent = listIn(this.boxCurrentList, vEditorCartonMaterialPart, 5);
    this.reuseListMaterial = listIn(this.boxMaterialList, vCartonMaterial, 5);
    this.add3DEffectAtBack(this.avatar);
    // This is the script on the light and not the light itself: `turnLight` changes the rotation
    // that the script holds.
    this.light = this.directitonLight.getScript(CameraFollow)!;
  }

  // ---- pointer and keys

  private readonly pointer = {
    // A delta of 80 moves the models by 80 / -800 = -0.1 along z.
    wheel: ({ delta }: WheelInfo) => {
      this.avatar.transform.localPositionZ += delta / WHEEL;
    },
    rightpress: ({ stageX }: PointerInfo) => {
      this.turnedFrom = stageX;
    },
    // Turns by the step since the last event, not since the press: held at 300, then moved to 310
    // and 315, it turns by 10 and then by 5. The test is against null because 0 is a valid
    // position.
    move: ({ stageX }: PointerInfo) => {
      if (this.turnedFrom === null) return;
      this.turn(0, stageX - this.turnedFrom);
      this.turnedFrom = stageX;
    },
    rightrelease: () => {
      this.turnedFrom = null;
    },
  };

  private readonly keys = {
    left: () => this.turn(0, TURN),
    right: () => this.turn(0, -TURN),
    up: () => this.turn(TURN, 0),
    down: () => this.turn(-TURN, 0),
    a: () => this.turnLight(0, TURN),
    d: () => this.turnLight(0, -TURN),
    w: () => this.turnLight(TURN, 0),
    s: () => this.turnLight(-TURN, 0),
    number_7: () => this.zoom(1),
    number_8: () => this.zoom(-1),
    escape: () => this.clearModels(),
    ctrl_c: () => this.copy(),
    ctrl_v: () => this.paste(),
    [SAVE_KEY]: () => keepInFile(FILE, mgrMaterial.materialInfos, mgrTip.showMsgTip),
  };

  private turn(x: number, y: number): void {
    this.avatar.transform.rotate({ x, y, z: 0 }, false);
  }

  private turnLight(x: number, y: number): void {
    const { endRotation } = this.light;
    endRotation.x += x;
    endRotation.y += y;
    console.log('灯光旋转', endRotation);
  }

  /**
   * A wider field of view makes the model look smaller, so 7 shrinks it and 8 enlarges it.
   */
  private zoom(degrees: number): void {
    this.cameraBack.fieldOfView += degrees;
    console.log('fov: ', this.cameraBack.fieldOfView);
  }

  /**
   * Loops over a copy, so that the list of children may shrink with each destroyed model without
   * one being skipped. `curModel` is cleared so that `edit` does not go on pointing at a destroyed
   * node.
   */
  private clearModels(): void {
    for (const model of [...this.avatar.children]) model.destroy();
    this.edit.curModel = null;
  }

  /**
   * Only undefined counts as nothing to copy. A null result is stored and reported as a success
   * like any other.
   */
  private copy(): void {
    const copied = this.edit.copy();
    if (copied === undefined) return;
    this.context.clipboard = copied;
    mgrTip.showMsgTip('复制成功!');
  }

  /**
   * Chooses the same skin again after a paste, which rebuilds the slot list and brings the
   * controls up to the pasted values. A true result from `edit.paste` must therefore mean that a
   * skin is chosen.
   */
  private paste(): void {
    if (!this.edit.paste(this.context.clipboard)) return;
    mgrTip.showMsgTip('粘贴成功!');
    this.onClickSkinName(this.edit.skinName!);
  }

  // ---- model, skin, slot

  /** Lists the models whose ids match a regular expression; a text that is none changes nothing. */
  fillData(search = ''): void {
    let pattern: RegExp;
    try {
      pattern = new RegExp(search);
    } catch {
      return;
    }
    // The match is not anchored: the text 12 finds the id 12 as well as 3120.
    const models = rowsOf('model_db').filter(({ id }) => pattern.test(id));
    const fOnClickModel = (modelId: string) => this.onSelectModel(modelId);
    this.reuseList.setDatas(models.map(({ id }) => ({ modelId: id, fOnClickModel })));
    this.reuseList.setScroll(0);
  }

  /**
   * Ends the old selection first, whichever way the new model comes. A model that is already under
   * `avatar` is used again with its edited materials; another one is selected only when its load
   * has finished.
   */
  onSelectModel(modelId: string): void {
    this.edit.endSelection();
    const shown = this.avatar.children.find((model) => model.__modelId === modelId);
    if (shown) {
      this.useModel(shown, modelId);
      return;
    }
    // The toon shader goes on before the model is shown and selected, so the slots listed later
    // are those of the toon materials.
    const show = () => {
      const model = mgrLoader.getModeWithModeId(modelId);
      mgrMaterial.setCartonShader(model, modelId);
      this.avatar.addChild(model);
      this.useModel(model, modelId);
    };
    mgrLoader.loadModeWithModeId(modelId, show, this);
  }

  private useModel(model: Node3D, modelId: string): void {
    this.edit.selectModel(model, modelId);
    this.fillCurrentList();
  }

  /**
   * Needs `edit.selectModel` to have run, since it takes both the model and its id from there.
   */
  private fillCurrentList(): void {
    const { curModel, modelId } = this.edit;
    const fOnClickSkinName = (skinName: string) => this.onClickSkinName(skinName);
    this.reuseListCurrent.setDatas(
      skinsOf(curModel!).map(({ name }) => ({ modelId: modelId!, skinName: name, fOnClickSkinName })),
    );
  }

  /**
   * Gives up when `edit` refuses the skin, and the old slot list then stays as it was.
   */
  onClickSkinName(skinName: string): void {
    if (!this.edit.selectSkin(skinName)) return;
    const fOnClick = (index: number) => this.onClickMaterial(index);
    // A slot without a material still gets a row, with an empty name. Leaving it out would shift
    // the indexes that `selectSlot` gets back.
    const materials = this.edit.operationRenderer!.sharedMaterials;
    this.reuseListMaterial.setDatas(
      materials.map((material, index) => ({ index, name: material?.name ?? '', fOnClick })),
    );
    this.reuseListMaterial.setScroll(0);
    if (this.edit.operatingMaterial) this.registerAllOperation();
  }

  onClickMaterial(index: number): void {
    if (this.edit.selectSlot(index)) this.registerAllOperation();
  }

  // ---- the controls of a slot

  private bindControls(): void {
    // Runs once, before a slot is chosen, so the handlers must look up the slot when they are
    // called.
    const { edit } = this;
    const buttonOf = (name: string) => nodeOf(this, name).getScript(ScaleButton)!;
    for (const [name, field, prefix] of COLORS) {
      const node = nodeOf(this, name);
      // The colour dialog calls this back. It writes the material first, then the label and the
      // swatch, and does nothing while no slot is chosen.
      const colorChange = (color: Rgb) => {
        if (!edit.operatingMaterial) return;
        edit.setColor(field, color);
        showColor(node, prefix, color);
        // The old disc is cleared before the new one is drawn, or the discs would pile up in the
        // same graphics.
        node.getChildByName('sprite')!.graphics.clear().circle(0, 0, SWATCH_RADIUS, colorText(color));
      };
      buttonOf(name).fOnClick = () => mgrDirector.openDialog('vEditorColorDialog', { colorChange }, true);
    }
    for (const [name, , mode] of MODES) {
      buttonOf(name).fOnClick = () => {
        edit.setMode(mode);
        this.refreshRenderQueueShow();
      };
    }
    // The text goes to `edit` as typed, and the field is then filled from the material, so it
    // shows the value the material really holds.
    this.buttonRenderQueue.fOnClick = () => {
      edit.setQueue(this.inputRenderQueue.text);
      this.refreshRenderQueueShow();
    };
  }

  /** Shows the values of the slot, and lets the sliders change them. */
  private registerAllOperation(): void {
    this.refreshRenderQueueShow();
    for (const [name, field, prefix] of COLORS)
      showColor(nodeOf(this, name), prefix, this.edit.colorOf(field));
    for (const [name, field, prefix] of SLIDERS) this.__registerAsSlider(nodeOf(this, name), field, prefix);
  }

  /**
   * Called again for each chosen slot. The label starts with the stored number; later the knob's
   * share goes through `valueAt`, and the same result goes to the material and the label.
   */
  private __registerAsSlider(slider: Node2D, field: NumberField, prefix: string): void {
    const { edit } = this;
    const first = edit.numberOf(field);
    const show = (value: number) => writeWithin(labelIn(slider), prefix + value, CAPTION_SIZE, slider.width);
    show(first);
    // The stored number serves directly as the knob's starting share, except for `outlineWidth`,
    // whose knob starts in the middle.
    registerKnob(slider, field === 'outlineWidth' ? 0.5 : first, (share) => {
      if (!edit.operatingMaterial) return;
      const value = valueAt(field, share);
      edit.setNumber(field, value);
      show(value);
    });
  }

  /**
   * Colours the labels of all modes, since the one chosen before must turn white again. With
   * `renderMode` 6, `CC_labelOpaqueCullNone` turns green and the others white.
   */
  refreshRenderQueueShow(): void {
    const material = this.edit.operatingMaterial;
    if (!material) return;
    this.inputRenderQueue.text = material.renderQueue;
    for (const [, label, mode] of MODES)
      nodeOf<Label>(this, label).color = mode === material.renderMode ? CHOSEN : PLAIN;
  }
}

/**
 * The prefix '阴影颜色: ' with r 255, g 0 and b 10 gives '阴影颜色: r:255,g:0,b:10'.
 */
function showColor(button: Node2D, prefix: string, { r, g, b }: Rgb): void {
  labelIn(button).text = `${prefix}r:${r},g:${g},b:${b}`;
}
