/*
 * Plays the dance editor through its real scenes and dialogs: composing, dancing, saving, finding
 * the dance again, and stopping halfway. `compose` brings the game to the choice of how to start,
 * where the first two tests part. The third checks tables alone: the steps of the ready-made
 * dances must be actions with an id.
 */
import { expect, test, vi } from 'vitest';
import { rowsOf } from '../../../script/qzframework';
import { DialogBase, mgrDirector, ReuseList } from '../../../script/qzframework/view';
import { mgrDance } from '../../dance/mgrDance';
import { mgrPlayer } from '../../economy/mgrPlayer';
import { mgrRole } from '../../economy/mgrRole';
import { freshDanceFloor } from '../../testing/freshDanceFloor';
import { cellsIn, press } from '../../testing/freshStage';
import { mgrDanceEditor } from '../mgrDanceEditor';
import type { vDanceBagDialog } from './vDanceBagDialog';
import type { vDanceBagItem } from './vDanceBagItem';
import type { vDanceEditorSaveDialog } from './vDanceEditorSaveDialog';
import type { vDanceEditorScene } from './vDanceEditorScene';
import type { vMusicEffectCameraSelectDialog } from './vMusicEffectCameraSelectDialog';
import type { vSynthetiseItemSelect } from './vSynthetiseItemSelect';

/**
 * Action 4101 becomes `dance_4101-dance_4101`, the animation id expected in a saved template.
 */
const clipOf = (actionId: number) => `dance_${actionId}-dance_${actionId}`;

/** The editor with a hand action and a foot action in its row, and the choice of how to start. */
function compose() {
  const game = freshDanceFloor();
  // One of each is enough for the actions to appear in the editor's lists.
  for (const actionId of [4101, 4201]) mgrPlayer._setItemAmount(actionId, 1);
  const editor = game.openScene<vDanceEditorScene>('vDanceEditorScene');
  for (const tab of [editor.buttonEditorType1, editor.buttonEditorType2]) {
    press(tab);
    // The tab's cells need a moment before the first of them can be pressed.
    game.wait(1);
    press(cellsIn<vSynthetiseItemSelect>(editor.boxEditorList)[0].buttonBg);
  }
  game.wait(1);
  press(editor.buttonEditorPlay);
  return { game, editor, choice: game.shownDialog<vMusicEffectCameraSelectDialog>() };
}

test('a dance is composed, danced, saved, found at once among many bags, and asked for again', () => {
  const { game, editor, choice } = compose();
  // The high level is there for the bags: the save is then expected in the last row of the table.
  vi.spyOn(mgrRole, 'level', 'get').mockReturnValue(99);
  press(choice.buttonAdStart);
  // The dance starts from the video's success message, not from the press itself.
  game.watchVideo();
  expect(editor.bPlaying).toBe(true);
  game.playUntil(() => !editor.bPlaying);
  press(game.shownDialog<vDanceEditorSaveDialog>().buttonSave);
  game.wait(1);

  const bagId = rowsOf('dance_bag_db').at(-1)!.id;
  const { danceAnis } = game.saved().mgrDanceEditor.bagData[bagId].danceTemplate;
  // The order must be that of the row. Just the first step carries an effect, and `toMatchObject`
  // leaves the other fields unchecked.
  expect(danceAnis).toMatchObject([
    { animationId: clipOf(4101), effects: [{ duration: 300 }] },
    { animationId: clipOf(4201), effects: [] },
  ]);

  // Set up before the dialog opens, because it scrolls while opening. The spy lets the real
  // scrolling happen, so the cells below are those the player would see.
  const scrolled = vi.spyOn(ReuseList.prototype, 'scrollTo');
  const asked = game.hear('MSG_PLAY_CUSTOM_DANCE');
  mgrDirector.openDialog('vDanceBagDialog');
  const cells = cellsIn<vDanceBagItem>(game.shownDialog<vDanceBagDialog>().boxList);
  expect(scrolled).toHaveBeenLastCalledWith(bagId - 1);
  // Only one dance is saved, so a cell with a visible play button must be its bag.
  press(cells.find(({ buttonPlay }) => buttonPlay.__node.visible)!.buttonPlay);
  expect(asked).toEqual([{ bagId }]);
});

test('a dance that is stopped is not offered for saving, and its actions stay in the row', () => {
  const { game, editor, choice } = compose();
  press(choice.buttonStart);
  // Replaced by an empty function, so that a press that gets through is counted instead of
  // changing the scene.
  const leave = vi.spyOn(mgrDirector, 'warpSceneWidthEffect').mockImplementation(() => {});
  // On their way out.
  for (const button of [editor.buttonBack, editor.buttonChallenge, editor.buttonRank]) press(button);
  expect(leave).not.toHaveBeenCalled();
  game.wait(1);
  game.touch(editor.buttonEditorPlay);
  game.wait(9);
  expect(editor.bPlaying).toBe(false);
  expect(DialogBase.ShowingDialog).toEqual([]);
  // Stopping must neither open the save dialog nor fill a bag.
  expect(mgrDanceEditor.getPhotoDatas()).toEqual([]);
  expect(editor.buttonEditorPlay.__node.scaleX).toBe(1);
  expect(editor.curDanceActionIds).toEqual([4101, 4201]);
  // The same button works again once the dance is over, which shows that the earlier silence came
  // from the dancing.
  press(editor.buttonBack);
  expect(leave).toHaveBeenCalledOnce();
});

test('the dances to look at are made of actions that the board gives, so that their counters can fill', () => {
  freshDanceFloor();
  // Leads from a dance's id to the name of its template, as the cell of the ready-made dances
  // does.
  const names = new Map(rowsOf('dance_db').map(({ id, editorDanceId }) => [id, editorDanceId]));
  const steps = rowsOf('dance_preview_db').flatMap(
    ({ danceId }) => mgrDance.getDanceInfoByName(names.get(danceId)!)!.danceAnis,
  );
  // Comparing with an empty list makes a failure print the very steps that have no action id.
  expect(steps.filter(({ animationId }) => !mgrDance.animationId2danceId[animationId])).toEqual([]);
});
