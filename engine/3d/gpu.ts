import {
  Camera,
  type Material as DrawnMaterial,
  LinearSRGBColorSpace,
  Mesh,
  NoToneMapping,
  PlaneGeometry,
  Scene,
  type WebGLProgram,
  WebGLRenderer,
} from 'three';
import { frame } from '../core';
import { registerRenderer3D, use3D } from '../renderHost';
import { Material } from './material';
import { BlendMode } from './renderState';
import { ShaderRegistry } from './shaderRegistry';
import { loadedTextures } from './texture';
import { registerStandardShader, variantOf } from './variants';

/** What the library's types leave out. */
type CompiledProgram = WebGLProgram & { isReady(): boolean };

let renderer: WebGLRenderer | null = null;

/** The drawing library, ready for GPU work; null without a page and while the context is lost. */
export function useGpu(): WebGLRenderer | null {
  if (!renderer || renderer.getContext().isContextLost()) return null;
  use3D();
  return renderer;
}

registerStandardShader();

registerRenderer3D({
  start(context, canvas) {
    // The 2D library leaves these on; the 3D one expects a fresh context, also when it comes back after a loss.
    const cleanUp = () => {
      context.pixelStorei(context.UNPACK_FLIP_Y_WEBGL, false);
      context.pixelStorei(context.UNPACK_PREMULTIPLY_ALPHA_WEBGL, false);
    };
    cleanUp();
    canvas.addEventListener('webglcontextrestored', cleanUp);
    renderer = new WebGLRenderer({ canvas, context });
    renderer.outputColorSpace = LinearSRGBColorSpace;
    renderer.toneMapping = NoToneMapping;
    renderer.autoClear = false;
  },
  resetState: () => renderer?.resetState(),
  freeTextures() {
    if (useGpu()) for (const texture of loadedTextures) texture.dispose();
  },
});

/** Milliseconds after which a program that is being compiled is looked at again. */
const COMPILING = 50;

ShaderRegistry.compiler = ({ shaderName, defineNames }) => {
  const material = new Material(shaderName);
  material.blend = defineNames.includes('OPAQUE') ? BlendMode.off : BlendMode.all;
  const variant = variantOf(material, defineNames.join(' '));
  if (variant) compileAhead(new Mesh(new PlaneGeometry(), variant));
};

/** Compiles the program of a mesh without drawing it. */
export function compileAhead(mesh: Mesh): void {
  const gpu = useGpu();
  if (!gpu) return;
  const variant = mesh.material as DrawnMaterial;
  gpu.compile(mesh, new Camera(), new Scene());
  const { currentProgram: program } = gpu.properties.get(variant) as { currentProgram?: CompiledProgram };
  if (!program) return;
  // Whoever first asks a program for its inputs waits for it: now, and not when a model is first seen.
  const finish = () => {
    if (!program.isReady()) frame.once(COMPILING, variant, finish);
    else if (useGpu()) {
      program.getUniforms();
      program.getAttributes();
    }
  };
  frame.once(COMPILING, variant, finish);
}
