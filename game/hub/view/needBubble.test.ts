/*
 * Plays one showing of the bubble and samples which of its three images are more than half grown.
 */
import { expect, test } from 'vitest';
import { Image, stage } from '../../../engine/2d';
import { ScaleButton } from '../../../script/qzframework';
import { freshGame } from '../../testing/freshGame';
import { NeedBubble } from './needBubble';

test('the bubble grows in three steps and goes in reverse', () => {
  const game = freshGame([]);
  const image = () => stage.root.addChild(new Image());
  const nodes = {
    imagePaopao1: image(),
    imagePaopao2: image(),
    imagePaopao3: image(),
    buttonTipIcon: image().addScript(ScaleButton),
  };
  const bubbles = [nodes.imagePaopao1, nodes.imagePaopao2, nodes.imagePaopao3];
  new NeedBubble(nodes).show('eating');
  // The waits add up to 0.5, 1, 1.5, 4, 4.7, 4.95 and 5.3 seconds. At 4.7 the third image is
  // mostly shrunk, while the second starts to shrink only at 4.75.
  const seen = [0.5, 0.5, 0.5, 2.5, 0.7, 0.25, 0.35].map((seconds) => {
    game.wait(seconds);
    return bubbles.map(({ scaleX }) => (scaleX > 0.5 ? 1 : 0));
  });
  expect(seen).toEqual([
    [1, 0, 0],
    [1, 1, 0],
    [1, 1, 1],
    [1, 1, 1],
    [1, 1, 0],
    [1, 0, 0],
    [0, 0, 0],
  ]);
});
