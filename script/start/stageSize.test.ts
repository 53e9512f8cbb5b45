import { expect, it, vi } from 'vitest';
import { stageSizeFor } from './stageSize';

it.each([
  [1080, 1920, 576, 1024, null],
  [1080, 2400, 576, 1280, null],
  [1536, 2048, 768, 1024, null],
  [600, 1000, 614.4, 1024, null],
  [400, 1000, 576, 1280, '超高'],
  [800, 1000, 768, 1024, '超宽'],
])('a screen of %i x %i gets a stage of %f x %f', (screenWidth, screenHeight, width, height, complaint) => {
  const log = vi.spyOn(console, 'log').mockImplementation(() => {});
  const size = stageSizeFor(screenWidth, screenHeight);
  expect(size.width).toBeCloseTo(width);
  expect(size.height).toBeCloseTo(height);
  expect(log.mock.calls[0]?.[0] ?? null).toBe(complaint);
  log.mockRestore();
});

it('a phone that lies on its side while the game starts gets the stage that fills it upright', () => {
  expect(stageSizeFor(2400, 1080, true)).toEqual(stageSizeFor(1080, 2400, true));
});
