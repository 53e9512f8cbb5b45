import {
  Camera,
  LinearSRGBColorSpace,
  Mesh,
  NoToneMapping,
  PlaneGeometry,
  Scene,
  type WebGLProgram,
  WebGLRenderer,
} from 'three';
import { registerRenderer3D, use3D } from '../renderHost';
import { Material } from './material';
import { BlendMode } from './renderState';
import { ShaderRegistry } from './shaderRegistry';
import { registerStandardShader, variantOf } from './variants';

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
});

ShaderRegistry.compiler = async ({ shaderName, defineNames }) => {
  const gpu = useGpu();
  if (!gpu) return;
  const material = new Material(shaderName);
  material.blend = defineNames.includes('OPAQUE') ? BlendMode.off : BlendMode.all;
  const variant = variantOf(material, defineNames.join(' '));
  if (!variant) return;
  await gpu.compileAsync(new Mesh(new PlaneGeometry(), variant), new Camera(), new Scene());
  // Whoever first asks a program for its inputs waits for the graphics card: now, not when a model is first seen.
  const { currentProgram } = gpu.properties.get(variant) as { currentProgram?: WebGLProgram };
  currentProgram?.getUniforms();
  currentProgram?.getAttributes();
};
