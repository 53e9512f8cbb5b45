/** Runs in the page of the benchmark: photos, which are the largest things that are made while she plays. */
import { stage } from '../../engine/2d';
import { renderHost } from '../../engine/renderHost';
import { SCREENS } from '../screens/list';
import { openDialogs, tap, until } from '../screens/steps';

const draw = () => renderHost.draw(stage.root.pixi);

/** Each time she takes three photos and hangs one on her wall. */
export async function takePhotos(times: number): Promise<void> {
  for (let i = 0; i < times; i++) {
    for (const step of SCREENS['vTakePhotoDialog.chosen']) await step();
    draw();
    await tap('CC_buttonSure')();
    await until(() => openDialogs().length === 0, 'the photo on the wall');
    draw();
  }
}
