/** Runs in the page of the benchmark: what it costs a graphics card to paint the screen that stands. */
import { stage } from '../../engine/2d';
import { frame } from '../../engine/core';
import { renderHost } from '../../engine/renderHost';
import type { Picture } from './content';
import { finish, timeFrames } from './timing';

const CORNERS = `#version 300 es
out vec2 place;
void main() {
  place = vec2(gl_VertexID & 1, gl_VertexID >> 1);
  gl_Position = vec4(place * 2.0 - 1.0, 0.0, 1.0);
}`;
const COPY = `#version 300 es
precision mediump float;
in vec2 place;
uniform sampler2D picture;
out vec4 color;
void main() {
  color = texture(picture, place);
}`;

/** Pictures over the whole screen, drawn in the simplest way. */
function plainPictures(count: number): Picture {
  const canvas = document.createElement('canvas');
  canvas.width = renderHost.pixelWidth;
  canvas.height = renderHost.pixelHeight;
  const gl = canvas.getContext('webgl2', { alpha: false, antialias: false })!;
  const program = gl.createProgram();
  const shaders: [type: number, text: string][] = [
    [gl.VERTEX_SHADER, CORNERS],
    [gl.FRAGMENT_SHADER, COPY],
  ];
  for (const [type, text] of shaders) {
    const shader = gl.createShader(type)!;
    gl.shaderSource(shader, text);
    gl.compileShader(shader);
    gl.attachShader(program, shader);
  }
  gl.linkProgram(program);
  gl.useProgram(program);
  gl.bindTexture(gl.TEXTURE_2D, gl.createTexture());
  gl.texStorage2D(gl.TEXTURE_2D, 1, gl.RGBA8, canvas.width, canvas.height);
  return {
    frame() {
      for (let i = 0; i < count; i++) gl.drawArrays(gl.TRIANGLE_STRIP, 0, 4);
    },
    finish: () => finish(gl),
  };
}

/** About as many as the hub costs: a single one takes as long to begin and to end as to paint. */
const PLAIN_PICTURES = 10;

/** Milliseconds for `count` paintings of the screen, and for as many of a plain picture of its size. */
export async function timePainting(count: number): Promise<number[][]> {
  const screen: Picture = {
    frame: () => renderHost.draw(stage.root.pixi),
    finish: () => finish(renderHost.gl!),
  };
  const whole = (picture: Picture): Picture => ({
    frame() {
      picture.frame();
      picture.finish();
    },
    // What stands still costs less: so all that moves in the game goes on moving.
    finish: () => frame.step(),
  });
  const [painted, plain] = await timeFrames([screen, plainPictures(PLAIN_PICTURES)].map(whole), count);
  return [painted, plain.map((time) => time / PLAIN_PICTURES)];
}
