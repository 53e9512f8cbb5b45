import { MPEGDecoder } from 'mpg123-decoder';
import { createMp3Encoder } from 'wasm-media-encoders';
import { SAMPLE_RATE } from '../dsp/filter';

/** Silence that the encoder puts in front: the game skips it. */
export const ENCODER_DELAY = 1105;

/** In kbit/s. With fewer the encoder drops all above 11 kHz, and everything sounds dull. */
const BITRATE = 56;

/** The encoder knows 56 kbit/s, but the package around it refuses them: the number is put in behind its back. */
async function createEncoder() {
  const encoder = await createMp3Encoder();
  const inner = encoder as unknown as { parseParams(settings: object): Int32Array };
  const { parseParams } = inner;
  inner.parseParams = (settings) => {
    const numbers = parseParams(settings);
    numbers[0] = BITRATE;
    return numbers;
  };
  return encoder;
}

/** One channel, and always the sample rate of the source: a lower one would sound duller and start later. */
export async function encodeMp3(samples: Float32Array): Promise<Uint8Array> {
  const encoder = await createEncoder();
  encoder.configure({
    bitrate: 64,
    channels: 1,
    sampleRate: SAMPLE_RATE,
    outputSampleRate: SAMPLE_RATE,
  } as never);
  // The encoder gives the same memory with each answer.
  const parts = [Buffer.from(encoder.encode([samples])), Buffer.from(encoder.finalize())];
  return Buffer.concat(parts);
}

/** All samples of a file, the encoder's silence included, as a browser decodes it. */
export async function decodeMp3(file: Uint8Array): Promise<Float32Array> {
  const decoder = new MPEGDecoder({ enableGapless: false });
  await decoder.ready;
  const { channelData } = decoder.decode(file);
  decoder.free();
  return channelData[0];
}
