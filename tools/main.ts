// What the tools share with the game's screens has to be in the page's own scripts: the screens come as one file, which can
// be asked for again.
import '../game/dance/dancePlayer';
import '../game/room/view/monster/monsterModel';
import { MsgHandler } from '../script/qzframework';
import { registerViews } from '../script/qzframework/view';

/**
 * The tools belong to every build, but no player waits for them: they come once the game's first scene stands.
 * A scene later they are asked for again if the network failed.
 */
const msgHandler = new MsgHandler();
msgHandler.registerListeners({
  MSG_WARP_SCENE_COMPLETED: async ({ viewName }) => {
    if (viewName === 'vLoadingScene') return;
    try {
      registerViews((await import('./views')).views);
      msgHandler.stopProcMsg();
    } catch (error) {
      console.log('the tools did not come', String(error));
    }
  },
});
msgHandler.startProcMsg();
