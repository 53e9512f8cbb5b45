/*
 * Runs the scene in which the swinging chains of an avatar's parts are tuned. A type button fills
 * the part list, a picked part is put on the avatar, and once it has loaded its model becomes the
 * root of the node list. Picking a node moves the shared BoneEdit there, and applying it ties the
 * sliders to that node's record and manager. The records live in mgrMaterial, so edits to several
 * nodes add up there until the save key writes the whole table to the file.
 */
import type { Node2D } from '../../engine/2d';
import type { Node3D } from '../../engine/3d';
import { mgrMaterial } from '../../game/avatar/material/mgrMaterial';
import { PartType } from '../../game/avatar/partType';
import { RoleAvatar } from '../../game/avatar/roleAvatar';
import {
  ANIMATION_ID,
  keepInFile,
  mgrCfg,
  registerAsHSlider,
  type ScaleButton,
} from '../../script/qzframework';
import { mgrTip, type ReuseList, SceneBase } from '../../script/qzframework/view';
import { nodeOf, onKeys, SAVE_KEY } from '../common/controls';
import { dragMoves, dragTurns } from '../common/dragModel';
import { listIn } from '../common/listIn';
import { pickId } from '../common/pickId';
import { clipsFor } from '../common/rows';
import {
  type ClothingEntry,
  clothingEntries,
  type NodeEntry,
  vEditorDynamicBoneChild,
  vEditorDynamicBonePart,
} from './boneCells';
import { BONE_SLIDERS, BoneEdit } from './boneEdit';

const FILE = 'res/cfg/dynamicBoneInfo.json';
/** Wings that are hidden keep swinging. */
const HIDDEN = 0.01;

/**
 * The editor of what swings on her: pick a part, then the node below which its chains hang, and tune them while she
 * dances. Drags on the upper half turn her, on the lower half move her. Ctrl+1 saves all.
 */
export class vEditorDynamicBone extends SceneBase {
  override sourceName = 'scene/vEditorDynamicBone';
  /**
   * The slider nodes take their names from BONE_SLIDERS and have no fields below; they are fetched
   * by name when the sliders are registered.
   */
  override exportNodeNames = [
    ...['CC_buttonHair', 'CC_buttonCloth', 'CC_buttonHeadWear', 'CC_buttonHandWear', 'CC_buttonWing'],
    ...['CC_buttonUp', 'CC_buttonSure', 'CC_buttonRemove', 'CC_buttonShowWing', 'CC_buttonHideWing'],
    ...['CC_buttonAnimation', 'CC_buttonIdle', 'CC_spriteBgTop', 'CC_spriteBgBottom'],
    ...['CC_boxPartList', 'CC_boxChildList'],
    ...BONE_SLIDERS.map(({ node }) => node),
  ];
  /**
   * This class never assigns the node fields from here to boxChildList itself. Each is named like
   * an entry of exportNodeNames without its "CC_", so the two must be renamed together.
   */
  buttonHair!: ScaleButton;
  buttonCloth!: ScaleButton;
  buttonHeadWear!: ScaleButton;
  buttonHandWear!: ScaleButton;
  buttonWing!: ScaleButton;
  buttonUp!: ScaleButton;
  buttonSure!: ScaleButton;
  buttonRemove!: ScaleButton;
  buttonShowWing!: ScaleButton;
  buttonHideWing!: ScaleButton;
  buttonAnimation!: ScaleButton;
  buttonIdle!: ScaleButton;
  spriteBgTop!: Node2D;
  spriteBgBottom!: Node2D;
  boxPartList!: Node2D;
  boxChildList!: Node2D;

  readonly edit = new BoneEdit();
  avatar!: RoleAvatar;
  private partList!: ReuseList<ClothingEntry>;
  private nodeList!: ReuseList<NodeEntry>;

  override onOpened(): void {
    this.bindButtons();
    this.partList = listIn(this.boxPartList, vEditorDynamicBonePart, 10);
    this.nodeList = listIn(this.boxChildList, vEditorDynamicBoneChild, 5);
    this.initScene3DBack();
    this.avatar = this.scene3DBack!.addChild(new RoleAvatar());
    this.avatar.bOperitizeDynamicBone = false;
    this.avatar.playAnimation(ANIMATION_ID.idle);
    dragTurns(this.spriteBgTop, () => this.avatar);
    // This takes the avatar itself and not a function as the line above does, so the avatar must
    // have been created by now.
    dragMoves(this.spriteBgBottom, this.avatar);
    // The table is read when the key is pressed, so the file gets the edits made since opening.
    onKeys(this, { [SAVE_KEY]: () => keepInFile(FILE, mgrMaterial.dynamicBoneInfos, mgrTip.showMsgTip) });
  }

  /**
   * Runs before the lists and the avatar exist. That works because the handlers look up their
   * fields on a click and not while being bound.
   */
  private bindButtons(): void {
    this.buttonHair.fOnClick = () => this.selectType(PartType.hair);
    this.buttonCloth.fOnClick = () => this.selectType(PartType.dress);
    this.buttonHeadWear.fOnClick = () => this.selectType(PartType.headDec);
    this.buttonHandWear.fOnClick = () => this.selectType(PartType.handDec);
    this.buttonWing.fOnClick = () => this.selectType(PartType.backDec);
    this.buttonUp.fOnClick = () => {
      // At the model's own root, or before a node is chosen, above is null and the button does
      // nothing.
      if (this.edit.above) this.onClickNode(this.edit.above);
    };
    this.buttonSure.fOnClick = () => this.onTouchButtonSure();
    this.buttonRemove.fOnClick = () => this.onTouchButtonRemove();
    // The scene file's words on these two are the other way round than their names.
    this.buttonShowWing.fOnClick = () => {
      this.avatar.wingScale = HIDDEN;
    };
    this.buttonHideWing.fOnClick = () => {
      this.avatar.wingScale = 1;
    };
    this.buttonAnimation.fOnClick = () => this.onTouchButtonAnimation();
    this.buttonIdle.fOnClick = () => this.avatar.playAnimation(ANIMATION_ID.idle);
  }

  // ---- part and node

  selectType(type: PartType): void {
    this.partList.setDatas(clothingEntries(type, (partId) => this.onClickPart(partId)));
  }

  onClickPart(partId: number): void {
    this.avatar.fillByPartIds([partId]);
    // The model can be looked up only after loading. If there is none for the part's type, the
    // selection stays as it was. Otherwise curModel has to be set before onClickNode, which builds
    // routes from it.
    this.avatar.registerAllLoadEndCallback(() => {
      const model = this.avatar.getNodeByType(mgrCfg.get_from_part_db(partId, 'type')!);
      if (!model) return;
      this.edit.curModel = model;
      this.onClickNode(model);
    });
  }

  /** Lists what hangs below a node, and tunes it if it swings already. */
  onClickNode(node: Node3D): void {
    // Must come first, since both the list and isSwinging read curNode.
    this.edit.curNode = node;
    this.fillNodeList();
    // Applying makes a record where there is none, so without this check merely looking at a node
    // would add one to the table.
    if (this.edit.isSwinging) this.onTouchButtonSure();
  }

  private fillNodeList(): void {
    const { curNode, curModel: model } = this.edit;
    const onClickNode = (node: Node3D) => this.onClickNode(node);
    this.nodeList.setDatas(curNode!.children.map((node) => ({ node, model: model!, onClickNode })));
  }

  onTouchButtonSure(): void {
    // False means that no node is chosen; record and manager may then still be null, and the
    // sliders could not be bound.
    if (this.edit.apply()) this.__registerAllOperation();
  }

  onTouchButtonRemove(): void {
    this.edit.remove();
  }

  private __registerAllOperation(): void {
    // The callbacks hold on to this record and manager, not to the edit, so the sliders must be
    // registered again after each apply. They start at the record's values: gravity y of -0.02
    // puts its slider at 0.02 out of 0.05.
    const { curBoneInfo: info, curBoneManager: manager } = this.edit;
    for (const { node, caption, max, read, write } of BONE_SLIDERS)
      registerAsHSlider(
        nodeOf(this, node),
        read(info!),
        caption,
        (value) => write(info!, manager!, value),
        max,
      );
  }

  // ---- dancing

  /** She repeats the dance until another clip is played. */
  onTouchButtonAnimation(): void {
    pickId(clipsFor('bDance'), (id) => this.dance(id));
  }

  private dance(animationId: string): void {
    // The callback passes the same id back into this method, which is what makes the clip repeat.
    this.avatar.playAnimation(animationId, 0.1, null, () => this.dance(animationId));
  }
}
