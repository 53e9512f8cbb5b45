/** From a score to the finished sound of a piece. */
import { evenOut, limit } from '../dsp/dynamics';
import { applyFilter, makeFilter } from '../dsp/filter';
import { amplify, loudness, seconds } from '../dsp/level';
import { share } from '../dsp/spectrum';
import { type Note, type Reading, readScore } from '../score/reader';
import type { Score, Track } from '../score/score';
import { type PlayedNote, playNotes } from './synth';

/** Time for the last notes to die away. */
const TAIL = 3.5;
/** What a looping piece goes on after its end, so that a good place to jump back can be chosen. */
const SPARE = 0.2;
const FADE_OUT = 0.6;
const MIX_LEVEL = -20;
const DEFAULT_LOUD = -16;
/** What the encoder takes away. */
const ENCODER_LOSS = 0.4;
const CEILING = -2.4;

/** Nothing useful sounds below `low`; a peak may stand so many dB above the track's loudness. */
const KINDS: Record<Track['play'], { low: number; peak: number }> = {
  bass: { low: 38, peak: 12 },
  drums: { low: 45, peak: 15 },
  chords: { low: 150, peak: 14 },
  notes: { low: 150, peak: 14 },
};

export interface Piece {
  samples: Float32Array;
  /** Samples from the first beat to the one after the last. */
  length: number;
}

/** As the complaints of the reader say it. */
function placeOf({ track, start }: Note, { sections }: Reading, { meter }: Score): string {
  const bar = Math.floor(start / meter);
  const section = sections.findLast(({ firstBar }) => firstBar <= bar)!;
  return `section ${section.name}, track ${track}: bar ${bar - section.firstBar + 1}`;
}

/** Beats become seconds; chords are strummed from the lowest note up. */
function timeNotes(name: string, score: Score, reading: Reading): PlayedNote[] {
  const { early = 0, strum = 0 } = score.tracks[name];
  const beat = 60 / score.bpm;
  let chordStart = -1;
  let order = 0;
  const own = reading.notes.filter((note) => note.track === name);
  return own.map((note) => {
    const { start, length, pitch, velocity } = note;
    order = start === chordStart ? order + 1 : 0;
    chordStart = start;
    return {
      start: Math.max(0, start * beat + (order * strum - early) / 1000),
      length: length * beat,
      pitch,
      velocity,
      place: placeOf(note, reading, score),
    };
  });
}

/** Fonts record their instruments at very different levels: each track is brought to the one that it should have. */
async function recordTrack(track: Track, notes: PlayedNote[], length: number): Promise<Float32Array> {
  const kind = KINDS[track.play];
  const samples = await playNotes({ ...track, drums: track.play === 'drums' }, notes, length);
  applyFilter(samples, makeFilter('high', track.low ?? kind.low));
  if (track.high) applyFilter(samples, makeFilter('low', track.high));
  limit(samples, loudness(samples) + kind.peak, 0.002, 0.05);
  return amplify(samples, MIX_LEVEL + (track.level ?? 0) - loudness(samples));
}

/** Lifts the treble of a dull mix, by a part of what it lacks. */
function brighten(samples: Float32Array): void {
  const lack = -14 - share(samples, 4000, 20000);
  if (lack > 0) applyFilter(samples, makeFilter('treble', 4500, undefined, Math.min(5, lack * 0.6)));
}

/** `from` is where the part begins that will be heard. */
function master(samples: Float32Array, { loud = DEFAULT_LOUD }: Score, from = 0): void {
  applyFilter(samples, makeFilter('high', 35));
  evenOut(samples);
  brighten(samples);
  const heard = samples.subarray(from);
  // The limiter takes loudness away, so that a second round comes nearer.
  for (let round = 0; round < 3; round++) {
    const lack = loud + ENCODER_LOSS - loudness(heard);
    if (round > 0 && lack < 0.08) break;
    amplify(samples, lack);
    limit(samples, CEILING);
  }
}

/** What rings after the end is heard under the beginning, as in every round but the first. */
function masterLoop(mix: Float32Array, length: number, score: Score): Float32Array {
  const round = mix.slice(0, length);
  for (let i = length; i < mix.length; i++) round[i - length] += mix[i];
  const rounds = new Float32Array(2 * length + seconds(SPARE));
  for (let i = 0; i < rounds.length; i++) rounds[i] = round[i % length];
  master(rounds, score, length);
  return rounds.slice(length);
}

function masterSong(mix: Float32Array, length: number, score: Score): Float32Array {
  const samples = mix.slice(0, length);
  const fade = seconds(FADE_OUT);
  for (let i = 0; i < fade; i++) samples[length - 1 - i] *= i / fade;
  master(samples, score);
  return samples;
}

/** Each track of a score by itself, as loud as it stands in the mix. */
export async function recordTracks(
  score: Score,
): Promise<{ tracks: Map<string, Float32Array>; length: number }> {
  const reading = readScore(score);
  const length = (reading.beats * 60) / score.bpm;
  const tracks = new Map<string, Float32Array>();
  for (const [name, track] of Object.entries(score.tracks)) {
    const notes = timeNotes(name, score, reading);
    if (notes.length > 0) tracks.set(name, await recordTrack(track, notes, length + TAIL));
  }
  return { tracks, length: seconds(length) };
}

export async function makeMusic(score: Score): Promise<Piece> {
  const { tracks, length } = await recordTracks(score);
  const mix = new Float32Array(length + seconds(TAIL));
  for (const samples of tracks.values()) {
    for (let i = 0; i < mix.length; i++) mix[i] += samples[i];
  }
  return { samples: (score.end === 'loop' ? masterLoop : masterSong)(mix, length, score), length };
}
