/** The page that draws jointed figures through the game's own engine. Driven by sheet.ts. */
import { loadInterface, Node2D, Skeleton2D, stage, startEngine, textureOf } from '../../engine/2d';
import { renderHost } from '../../engine/renderHost';

/**
 * The engine's canvas is one cell large: figures are drawn there one moment at a time and copied
 * to the sheet.
 */
const CELL = 240;
const NAME = 20;
const MOMENTS = [0, 0.2, 0.45, 0.8];

const canvas = document.body.appendChild(document.createElement('canvas'));
await startEngine({ canvas, width: CELL, height: CELL });
await loadInterface();
stage.root.addChild(new Node2D()).graphics.rect(0, 0, CELL, CELL, '#c7a3cf');

/** Friends stand on their feet, other things around their middle. */
function place(figure: Skeleton2D, name: string): void {
  if (name.startsWith('p_')) figure.pos(CELL / 2, CELL - 8).scale(0.37);
  else if (name === 'ui_qieping') figure.pos(CELL / 2, CELL / 2).scale(0.27);
  else figure.pos(CELL / 2, CELL / 2 + 20).scale(name === 'ui_lihe' ? 0.3 : 0.8);
}

async function load(name: string): Promise<Skeleton2D> {
  const figure = stage.root.addChild(new Skeleton2D());
  await new Promise<void>((done) => {
    // The listener goes on before `load`, so that the event can't be missed.
    figure.on('complete', null, done);
    figure.load(`res/spine/${name}.sk`);
  });
  // A moment drawn before these pictures are ready would lack parts.
  for (const { skin } of figure.data!.parts)
    if (skin) await new Promise<void>((done) => textureOf(skin).whenReady(() => name, done));
  return figure;
}

async function draw(names: string[]): Promise<string> {
  const figures = [];
  for (const name of names) {
    const figure = await load(name);
    figure.visible = false;
    figures.push({ name, figure });
  }
  const rows = figures.flatMap(({ name, figure }) => figure.clips.map((clip) => ({ name, figure, clip })));
  const sheet = document.createElement('canvas');
  sheet.width = 2 * MOMENTS.length * CELL;
  sheet.height = Math.ceil(rows.length / 2) * (CELL + NAME);
  const context = sheet.getContext('2d')!;
  context.fillStyle = '#fff8ec';
  context.fillRect(0, 0, sheet.width, sheet.height);
  context.fillStyle = '#5e2750';
  context.font = '700 14px sans-serif';
  for (const [index, { name, figure, clip }] of rows.entries()) {
    // Two clips stand side by side, each four cells wide: index 3 starts at 960, 260.
    const left = (index % 2) * MOMENTS.length * CELL;
    const top = Math.floor(index / 2) * (CELL + NAME);
    context.fillText(`${name} ${clip}`, left + 6, top + 15);
    place(figure, name);
    figure.visible = true;
    for (const [moment, share] of MOMENTS.entries()) {
      // The clip is played anew before each advance, so that a share counts from its start and not
      // from the moment before.
      figure.play(clip);
      figure.advance(figure.duration(clip) * share);
      renderHost.draw(stage.root.pixi);
      // Copied at once, as the next moment is drawn over the same canvas. The 2 pixels less leave
      // a gap between cells.
      context.drawImage(canvas, left + moment * CELL, top + NAME, CELL - 2, CELL - 2);
    }
    figure.visible = false;
  }
  return sheet.toDataURL('image/png');
}

// Functions of a module can't be reached from outside, so `draw` is handed over through window.
// That happens only after the engine and the interface have loaded, as both are awaited above.
Object.assign(window, { draw });
