import { parseLogicExpressionArray } from './cfg/logicExpression';
import * as animators from './tools/animators';
import * as clock from './tools/clock';
import * as collections from './tools/collections';
import * as images from './tools/images';
import * as messages from './tools/messages';
import * as nodes3d from './tools/nodes3d';
import * as odds from './tools/odds';
import * as photo from './tools/photo';
import * as placement from './tools/placement';
import * as rays from './tools/rays';
import * as segments from './tools/segments';
import * as space from './tools/space';
import { toolsState } from './tools/state';
import * as text from './tools/text';
import * as tiles from './tools/tiles';
import * as touch from './tools/touch';

/** All general tools under one name; each theme is a file in the folder `tools`. */
export const Tools = Object.assign(toolsState, {
  parseLogicExpressionArray,
  ...animators,
  ...clock,
  ...collections,
  ...images,
  ...messages,
  ...nodes3d,
  ...odds,
  ...photo,
  ...placement,
  ...rays,
  ...segments,
  ...space,
  ...text,
  ...tiles,
  ...touch,
});
