import { renderHost } from '../renderHost';
import { Graphics2D } from './graphics';
import { Container, Sprite } from './pixi';
import { Texture2D } from './texture';

/**
 * Draws pictures and shapes, bare and under a mask, just before a frame paints over them: each kind is slow when the
 * graphics card first meets it, and is ready afterwards.
 */
export function compileDrawings(): void {
  if (!renderHost.renderer || renderHost.gl!.isContextLost()) return;
  const shape = () => new Graphics2D().rect(0, 0, 1, 1, '#000000').pixi;
  const samples = () => [
    new Sprite(Texture2D.black.pixi),
    shape(),
    new Graphics2D().texture(Texture2D.black).pixi,
  ];
  const mask = shape();
  const masked = new Container({ children: [mask, ...samples()], mask });
  const container = new Container({ children: [...samples(), masked] });
  renderHost.use('2d');
  renderHost.renderer.render({ container, clear: false });
  container.destroy({ children: true });
}
