/*
 * Builds the buttons of the test panel as a record from label to handler, which becomes an array
 * at the end. Small factories make the handlers that only open a scene or dialog, while tables of
 * rows go through `pickId`, which hands the picked id to a callback. Handlers differ in whether
 * they close the panel: those that grant items leave it open for more clicks.
 */
import { mgrMaterial } from '../../game/avatar/material/mgrMaterial';
import { mgrBubbleGame } from '../../game/bubble/mgrBubbleGame';
import { mgrPlayer } from '../../game/economy/mgrPlayer';
import { mgrStory } from '../../game/economy/mgrStory';
import { mgrTask } from '../../game/economy/mgrTask';
import { mgrWishPool } from '../../game/wardrobe/mgrWishPool';
import { Const, MODEL_ID, type Row, rowsOf } from '../../script/qzframework';
import {
  type ContextArg,
  type DialogBase,
  type DialogName,
  mgrDirector,
  mgrTip,
  type SceneName,
} from '../../script/qzframework/view';
import { pickId } from '../common/pickId';
import { burnMonster, tryPhotoText } from './testScenes';

export interface TestAction {
  name: string;
  fOnClick: () => void;
}

const REASON = '测试';
const PART = 11001;
const REWARDS = [
  { itemId: Const.ITEM_ID_DIAMONDS, amount: 100 },
  { itemId: Const.ITEM_ID_GOLD, amount: 10000 },
];
const POTIONS = [
  Const.ITEM_ID_INTERACTION_ENERGY,
  Const.ITEM_ID_INTERACTION_WORK,
  Const.ITEM_ID_INTERACTION_LEARN,
  Const.ITEM_ID_INTERACTION_DANCE,
];
const EFFECT_PLACE = { x: 200, y: 200 };
const EFFECT_SECONDS = 2;

const add = (itemId: number, amount: number) => mgrPlayer.addItemAmount(itemId, amount, REASON);

/**
 * An open task reads as its description, three spaces and '未完成'; the test of the panel relies on
 * that ending.
 */
const taskText = ({ id, desc }: Row<'task_db'>) =>
  `${desc}   ${mgrTask.isTaskFinished(id) ? '完成' : '未完成'}`;

function logWrongLevels(): void {
  // The range is tested and then negated so that a missing or NaN level is logged too. Written as
  // `level < 1 || level > 5`, the test would be false for both and let them pass.
  for (const { id, level } of rowsOf('part_db')) if (!(level >= 1 && level <= 5)) console.log(id);
}

/** What the buttons of the test panel do. */
export function testActions(panel: DialogBase): TestAction[] {
  const close = () => panel.closeDialog();
  // Taken off the manager and called bare below, so it has to work without `this`.
  const { openDialog } = mgrDirector;
  /** A scene that takes the panel's place at once. */
  const tool = (name: SceneName) => () => {
    // Opens the scene before it closes the panel, the reverse of `scene`, which closes first and
    // then changes over with an effect.
    mgrDirector.open2DScene(name);
    close();
  };
  const scene = (name: SceneName) => () => {
    close();
    mgrDirector.warpSceneWidthEffect(name);
  };
  const dialog =
    <Name extends DialogName>(name: Name, ...rest: [...ContextArg<Name>, bImmediately?: boolean]) =>
    () => {
      // Closes the panel first. Entries that call `openDialog` themselves leave it open. The type
      // of `rest` makes an entry pass the context that its dialog asks for.
      close();
      openDialog<Name>(name, ...rest);
    };
  const previewStage = (stageId: number) => {
    close();
    openDialog('vStagePreviewDialog', { stageId });
  };
  // The stage is unlocked before the game opens, so one that the player has not reached can be
  // picked as well.
  const playBubbles = (stageId: number) => {
    close();
    mgrBubbleGame.unlockStageId(stageId);
    mgrDirector.warpSceneWidthEffect('vBubbleGame', { stageId });
  };
  // A task without a goal only closes the panel.
  const goToTask = (taskId: number) => {
    close();
    mgrTask.getGoal(taskId)?.router();
  };

  const actions: Record<string, () => void> = {
    卡通材质编辑器: tool('vCartonShaderDemo'),
    关卡分数查看器: tool('vEditorStagePassCheck'),
    动态骨骼编辑器: tool('vEditorDynamicBone'),
    '@舞蹈编辑界面': tool('vEditorDanceActionEditor'),
    '@考级小游戏': () => {
      mgrDirector.warpSceneWidthEffect('vDanceUpgradeGameScene', { gameId: -1 });
      close();
    },
    demo界面: tool('vDanceScene'),
    shader预编译存档: () => mgrMaterial.recordShaderCompileInfo(),
    播放所有特效: () => {
      // Starts the effects together, all in one place, and not one after another.
      for (const id of Object.keys(MODEL_ID.effect))
        panel.add3DEffectAtFront(id, EFFECT_PLACE, EFFECT_SECONDS);
    },
    测试特效隐藏后显示: () => {},
    答题升级测试: dialog('vLearnUpgradeDialog'),
    互动结算成功界面: () => mgrDirector.openByName('vInteractionGetDialog', { rewards: REWARDS }),
    订单失败界面: () => openDialog('vOrderFailDialog', { rewards: REWARDS, notFinishOrderCount: 3 }),
    检测部件等级配置: logWrongLevels,
    '添加100w金币 + 100钻石': () => {
      add(Const.ITEM_ID_GOLD, 1000000);
      add(Const.ITEM_ID_DIAMONDS, 100);
    },
    添加舞步: () => add(Const.ITEM_ID_SYNTHETISE_MAT, 100),
    测试升级界面: dialog('vRoleLevelUpDialog', { level: 2 }, true),
    // The last argument gives the text of a row in the list; the callback gets only the id.
    测试剧情模块: () =>
      pickId(
        rowsOf('story_db'),
        (storyId) => mgrStory.startWithStoryId(storyId),
        ({ title }) => title,
      ),
    '测试截图 和 存取': () => tryPhotoText(panel),
    测试关卡: () => pickId(rowsOf('stage_db'), previewStage, ({ name }) => name),
    // The wish is made when the dialog reports its end, not at the click.
    测试许愿效果: () => openDialog('vWishDialog', { fOnFinish: () => mgrWishPool.wish(1, true) }, true),
    测试怪物燃烧shader: () => burnMonster(panel),
    添加各种药水: () => {
      for (const itemId of POTIONS) add(itemId, 10);
    },
    舞蹈编辑界面: scene('vDanceEditorScene'),
    测试答题结算: dialog('vLearnSettlementDialog', { rightCount: 1, leftPeople: 1, maxCount: 1 }),
    // A stage without a name is listed by its id, so that its row is not blank.
    打泡泡关卡: () => pickId(rowsOf('bubble_stage_db'), playBubbles, ({ id, name }) => name || id),
    // The rows and their texts are made at each click, so a task finished in the meantime shows as
    // finished when the list is opened again.
    测试所有任务: () => pickId(rowsOf('task_db'), goToTask, taskText),
    测试所有spine动画: scene('vEditorSpineCheckScene'),
    测试挑战结算效果: dialog('vDanceChallengeSettlementDialog', { curScore: 100, index: 1 }),
    测试礼包打开效果: dialog('vGiftOpenDialog'),
    测试订单结算界面: dialog('vOrderSettlementDialog', { bWin: false }),
    // Nothing takes this tip away again: it shows how a load looks that never ends.
    加载: () => mgrTip.showLoadingTip('test'),
    获得部件界面: () => {
      // Grants the part for real before the tip shows it, so each click adds one more to the
      // player's items.
      mgrPlayer.addItemAmount(PART, 1, '');
      mgrTip.addGotItemTip(PART, 1);
    },
    测试广告抽奖界面: () => openDialog('vAdFreeExtractDialog'),
    测试砸金蛋: () => openDialog('vSmashEggConfirmDialog'),
  };
  // Entries come in the order written above, which is the order of the buttons. A label made of
  // digits alone would jump to the front, as integer keys do in a JavaScript object.
  return Object.entries(actions).map(([name, fOnClick]) => ({ name, fOnClick }));
}
