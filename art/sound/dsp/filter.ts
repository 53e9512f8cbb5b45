export const SAMPLE_RATE = 44100;

/** A second-order filter: three factors of what comes in, two of what went out. */
export type Filter = [b0: number, b1: number, b2: number, a1: number, a2: number];
export type FilterKind = 'low' | 'high' | 'band' | 'treble';

const BUTTERWORTH = Math.SQRT1_2;

/**
 * `low` and `high` let pass what lies below or above the frequency, `band` what lies around it;
 * `treble` raises all above it by `gain` dB.
 */
export function makeFilter(kind: FilterKind, frequency: number, sharpness = BUTTERWORTH, gain = 0): Filter {
  const angle = (2 * Math.PI * frequency) / SAMPLE_RATE;
  const cos = Math.cos(angle);
  const width = Math.sin(angle) / (2 * sharpness);
  const scaled = (b0: number, b1: number, b2: number, a0: number, a1: number, a2: number): Filter => [
    b0 / a0,
    b1 / a0,
    b2 / a0,
    a1 / a0,
    a2 / a0,
  ];
  if (kind === 'low') return scaled((1 - cos) / 2, 1 - cos, (1 - cos) / 2, 1 + width, -2 * cos, 1 - width);
  if (kind === 'high') {
    return scaled((1 + cos) / 2, -1 - cos, (1 + cos) / 2, 1 + width, -2 * cos, 1 - width);
  }
  if (kind === 'band') return scaled(width, 0, -width, 1 + width, -2 * cos, 1 - width);
  const amplitude = 10 ** (gain / 40);
  const slope = 2 * Math.sqrt(amplitude) * width;
  const [more, less] = [amplitude + 1, amplitude - 1];
  return scaled(
    amplitude * (more + less * cos + slope),
    -2 * amplitude * (less + more * cos),
    amplitude * (more + less * cos - slope),
    more - less * cos + slope,
    2 * (less - more * cos),
    more - less * cos - slope,
  );
}

/** Runs samples through a filter that remembers its state, so that it can be changed on the way. */
export function filterRunner(): (value: number, filter: Filter) => number {
  let in1 = 0;
  let in2 = 0;
  let out1 = 0;
  let out2 = 0;
  return (value, [b0, b1, b2, a1, a2]) => {
    const out = b0 * value + b1 * in1 + b2 * in2 - a1 * out1 - a2 * out2;
    in2 = in1;
    in1 = value;
    out2 = out1;
    out1 = out;
    return out;
  };
}

/** Filters in place. */
export function applyFilter(samples: Float32Array, filter: Filter): Float32Array {
  const run = filterRunner();
  for (let i = 0; i < samples.length; i++) samples[i] = run(samples[i], filter);
  return samples;
}
