import { renderHost } from '../renderHost';
import { Graphics2D } from './graphics';
import { Texture2D } from './texture';

/** Draws a shape and a picture where nobody sees them: their shaders are slow to compile, and are ready afterwards. */
export function compileDrawings(): void {
  renderHost.use('2d');
  for (const drawing of [
    new Graphics2D().rect(0, 0, 1, 1, '#000000'),
    new Graphics2D().texture(Texture2D.black),
  ]) {
    renderHost.renderer?.generateTexture(drawing.pixi).destroy(true);
    drawing.destroy();
  }
}
