/*
 * Takes the network away during a dance, or taps her in a saved one, and answers with plain facts
 * that the caller can judge. The trials begin with comeIn and takeAll, so that gifts already
 * waiting are not mistaken for pay. Those with a cut note the amounts first, play, and compare at
 * the end; between them cut switches world.isOnline off and on again. The clips that a dance needs
 * are checked after the cut, to show whether they still came.
 */
import { loader } from '../../../engine/core';
import { RoleAvatar } from '../../../game/avatar/roleAvatar';
import { mgrDance } from '../../../game/dance/mgrDance';
import { mgrDanceEditor } from '../../../game/dance_actions/mgrDanceEditor';
import { mgrPlayer } from '../../../game/economy/mgrPlayer';
import { vHubScene } from '../../../game/hub/view/vHubScene';
import { mgrOfflineDanceRank } from '../../../game/rankings/mgrOfflineDanceRank';
import { CameraFollow, mgrCfg } from '../../../script/qzframework';
import { mgrDirector, mgrTip, type SceneBase } from '../../../script/qzframework/view';
import { arrived, comeIn, enter, go, opened, shown, takeAll, tap, until, wait, world } from './child';
import { hall, hitNotes, practise, tapAll } from './deeds';

const CUT_SECONDS = 30;
/**
 * The item whose amount, compared before and after a dance, tells whether it paid.
 */
const THREAD = 60;

/**
 * Looked up anew at each call, since it belongs to the scene that stands at that moment. The scene
 * needs a 3D part.
 */
const heroine = (): RoleAvatar => {
  const { scene3DBack } = mgrDirector.get2DSceneLayer().children[0] as SceneBase;
  return scene3DBack!.root.children.find((node) => node instanceof RoleAvatar)!;
};
const isPromptShown = () => mgrTip.isReconnectDialogShowed();

/** The network goes, and comes back. Answers whether the prompt came meanwhile; it has to go by itself. */
async function cut(meanwhile: () => Promise<unknown>): Promise<boolean> {
  world.isOnline = false;
  await meanwhile();
  let bPrompt = false;
  // Runs through all its seconds even when the prompt comes early, so the length of the cut does
  // not depend on it.
  for (let second = 0; second < CUT_SECONDS; second++) {
    await wait(1);
    bPrompt ||= isPromptShown();
  }
  world.isOnline = true;
  // An empty list of failures is awaited as well as the prompt's end; otherwise clips could still
  // be on their way when the caller looks for them.
  await until(() => !isPromptShown() && loader.failures.size === 0, 'the prompt to go');
  await wait(1);
  return bPrompt;
}

/** Clips of a dance that her body does not have. */
const clipsLacking = (animationIds: string[]) =>
  animationIds.filter((id) => !heroine().baseBodyAnimator!.hasState(id));

export async function cutInSong(kind: 'exam' | 'challenge') {
  await comeIn();
  await takeAll();
  const [thread, level] = [mgrPlayer.getItemAmount(THREAD), mgrDance.relevel];
  if (kind === 'exam') await enter('vDanceUpgradeGameScene');
  else {
    await go('vDanceChallengeScene');
    await tap('buttonPlaySelected');
    await arrived('vDanceChallengeGameScene');
  }
  // Taken while the game scene stands, so the clips can still be named after the dance.
  const { danceAnis } = Reflect.get(mgrDirector.get2DSceneLayer().children[0], 'danceTemplate');
  await hitNotes(10);
  const bPrompt = await cut(() => wait(0));
  await hitNotes();
  const lacking = clipsLacking(danceAnis.map(({ animationId }: { animationId: string }) => animationId));
  await takeAll();
  // An exam may pay in either way: a level that stays at 3 while the thread goes from 5 to 8
  // counts as paid.
  const bPaid =
    kind === 'exam'
      ? mgrDance.relevel > level || mgrPlayer.getItemAmount(THREAD) > thread
      : mgrOfflineDanceRank.getChallengeRecord(1) > 0;
  return { bPrompt, lacking, bPaid };
}

export async function cutInPractice() {
  await comeIn();
  await takeAll();
  await hall();
  const thread = mgrPlayer.getItemAmount(THREAD);
  await tap('3D/function1');
  await practise(2);
  const asked = mgrDance.getRandomPracticeActions().map(({ animationId }) => animationId);
  // Here the practice itself goes on without a network, whereas cutInSong lets nothing be done
  // meanwhile.
  const bPrompt = await cut(practise);
  await opened('vGiftOpenDialog');
  await takeAll();
  return { bPrompt, lacking: clipsLacking(asked), bPaid: mgrPlayer.getItemAmount(THREAD) > thread };
}

/** She is tapped in the first step of a saved dance. */
export async function tapInSavedDance() {
  await comeIn();
  await takeAll();
  const hub = shown(vHubScene)!;
  const camera = hub.cameraBack.getScript(CameraFollow)!;
  // As text, so that two looks are compared by their values and not as objects.
  const look = () => JSON.stringify([camera.lookMode, camera.endRotation, camera.fov]);
  const before = look();
  const { danceAnis } = mgrDanceEditor.getPhotoData(1)!.danceTemplate;
  // A copy of the first step with another clip: a saved dance of one step gets a second at index
  // 1, which is awaited below.
  danceAnis.push({ ...danceAnis[0], animationId: mgrCfg.get_from_dance_action_db(4101)!.animationId });
  await tapAll('buttonDanceSaved', 'buttonPlay');
  await until(() => heroine().isCurAnimationId(danceAnis[0].animationId), 'the dance');
  await wait(0.5);
  await tap('3D/Click_body');
  // The clips of three zones are gathered, and one of them is answer enough.
  const reactions = [1, 2, 3].flatMap((zone) => mgrCfg.get_from_click_feedback_db(zone)!);
  await until(
    () => reactions.some(({ animationId }) => heroine().isCurAnimationId(animationId)),
    'her answer',
  );
  await until(() => heroine().isCurAnimationId(danceAnis[1].animationId), 'the second step');
  await until(() => !hub['savedDance']['dancer'], 'the end of the dance');
  return { bCameraBack: look() === before, speed: heroine().timeScale };
}
