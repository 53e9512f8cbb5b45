import { MPEGDecoder } from 'mpg123-decoder';
import { createMp3Encoder } from 'wasm-media-encoders';
import { SAMPLE_RATE } from '../dsp/filter';

/** Silence that the encoder puts in front: the game skips it. */
export const ENCODER_DELAY = 1105;

/** In kbit/s. A short sound needs more, as it has no quiet moment before it that leaves some over. */
export const BITRATE = { music: 48, effect: 56 };

/** The encoder's table of the highest frequency that it keeps with each bitrate, for one of two channels. */
const CUT_OFF = { bitrate: 48, usual: 7500, wanted: 9400 };

interface InnerEncoder {
  parseParams(settings: object): Int32Array;
  module: { memory: WebAssembly.Memory };
}

/**
 * The encoder can do more than the package around it offers, so two numbers are put in behind its back: 56 kbit/s,
 * and a cut at 14 kHz instead of 11 with 48, where everything would sound dull.
 */
async function createEncoder(bitrate: number) {
  const encoder = await createMp3Encoder();
  const inner = encoder as unknown as InnerEncoder;
  const { parseParams } = inner;
  inner.parseParams = (settings) => {
    const numbers = parseParams(settings);
    numbers[0] = bitrate;
    return numbers;
  };
  const memory = new Int32Array(inner.module.memory.buffer);
  const entry = memory.findIndex((value, i) => value === CUT_OFF.bitrate && memory[i + 1] === CUT_OFF.usual);
  if (entry < 0) throw new Error('the encoder keeps its highest frequencies elsewhere now');
  memory[entry + 1] = CUT_OFF.wanted;
  return encoder;
}

/** One channel, and always the sample rate of the source: a lower one would sound duller and start later. */
export async function encodeMp3(samples: Float32Array, bitrate: number): Promise<Uint8Array> {
  const encoder = await createEncoder(bitrate);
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
