import { writeFileSync } from 'node:fs';
import { type Document, NodeIO } from '@gltf-transform/core';
import { ALL_EXTENSIONS, EXTMeshoptCompression } from '@gltf-transform/extensions';
import { meshopt, quantize } from '@gltf-transform/functions';
import { MeshoptDecoder, MeshoptEncoder } from 'meshoptimizer';

interface Saving {
  /** Bits of a position. */
  position: number;
  level: 'medium' | 'high';
  /** Triangles are drawn in the order in which they stand. */
  ordered?: boolean;
}

/** Compresses a model and writes it. Returns the size in bytes. */
export async function saveModel(document: Document, file: string, saving: Saving): Promise<number> {
  await MeshoptEncoder.ready;
  const bits = { quantizePosition: saving.position, quantizeNormal: 8, quantizeColor: 8, quantizeWeight: 8 };
  if (saving.ordered) {
    // The usual compression would sort the triangles.
    await document.transform(quantize(bits));
    document
      .createExtension(EXTMeshoptCompression)
      .setRequired(true)
      .setEncoderOptions({ method: EXTMeshoptCompression.EncoderMethod.QUANTIZE });
  } else await document.transform(meshopt({ encoder: MeshoptEncoder, level: saving.level, ...bits }));
  const io = new NodeIO()
    .registerExtensions(ALL_EXTENSIONS)
    .registerDependencies({ 'meshopt.encoder': MeshoptEncoder, 'meshopt.decoder': MeshoptDecoder });
  const bytes = await io.writeBinary(document);
  writeFileSync(file, bytes);
  return bytes.length;
}
