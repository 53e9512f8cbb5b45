/** Makes the music and the short sounds of the game: npm run sound -- [names] */
import { mkdirSync, readFileSync, writeFileSync } from 'node:fs';
import { namesIn } from '../namesIn';
import { SAMPLE_RATE } from './dsp/filter';
import { loudestMoment, loudness } from './dsp/level';
import { type Effect, makeEffect } from './make/effects';
import { findLoop, wholeSong } from './make/loop';
import { BITRATE, decodeMp3, encodeMp3 } from './make/mp3';
import { makeMusic } from './make/music';
import type { Score } from './score/score';

/** The encoder swallows the last moment of a file. */
const EFFECT_SILENCE = 0.03;

/**
 * The slash at the end matters: without it, names resolved against the address would replace the
 * last folder instead of going below it.
 */
const data = new URL('data/', import.meta.url);
const resources = new URL('../../res/', import.meta.url);
const loopFile = new URL('music/loops.json', resources);
const readJson = (file: URL) => JSON.parse(readFileSync(file, 'utf8'));

function report(name: string, samples: Float32Array, level: number, bytes: number): void {
  const length = (samples.length / SAMPLE_RATE).toFixed(2);
  console.log(name.padEnd(14), `${length} s`.padEnd(9), `${level.toFixed(1)} LUFS`, `${bytes} bytes`);
}

async function buildMusic(name: string): Promise<void> {
  const score: Score = readJson(new URL(`scores/${name}.json`, data));
  const { samples, length } = await makeMusic(score);
  const file = await encodeMp3(samples, BITRATE.music);
  writeFileSync(new URL(`music/${name}.mp3`, resources), file);
  const decoded = await decodeMp3(file);
  // The loop is looked for in the decoded file, not in the samples that went in, because MP3
  // coding can add silence and so shift the places that a player has to jump between.
  const loop = score.end === 'loop' ? findLoop(decoded, length) : wholeSong(length);
  // Read again each time: several programs may work on different pieces.
  const loops = { ...readJson(loopFile), [`res/music/${name}.mp3`]: loop };
  // Sorted, with one piece to a line, so that the file doesn't depend on the order of building and
  // a rebuilt piece changes only its own line.
  const lines = Object.keys(loops)
    .sort()
    .map((path) => `  ${JSON.stringify(path)}: ${JSON.stringify(loops[path])}`);
  writeFileSync(loopFile, `{\n${lines.join(',\n')}\n}\n`);
  report(name, decoded, loudness(decoded), file.length);
}

async function buildEffect(name: string, effect: Effect): Promise<void> {
  const samples = await makeEffect(effect);
  // New arrays are filled with zeros, so the silence is simply the part that isn't overwritten:
  // 0.03 s is 1323 samples.
  const padded = new Float32Array(samples.length + Math.round(EFFECT_SILENCE * SAMPLE_RATE));
  padded.set(samples);
  const file = await encodeMp3(padded, BITRATE.effect);
  writeFileSync(new URL(`sound/${name}.mp3`, resources), file);
  // Measured without the added silence and over 100 ms, the same stretch that makeEffect levels
  // by.
  report(name, samples, loudestMoment(samples, 0.1), file.length);
}

const pieces = namesIn(new URL('scores/', data), '.json');
const effects: Record<string, Effect> = readJson(new URL('effects.json', data));
const wanted = process.argv.slice(2);
/**
 * Checked before anything is written, so a mistyped name among several stops the run without
 * building the others.
 */
const unknown = wanted.filter((name) => !pieces.includes(name) && !effects[name]);
if (unknown.length > 0) throw new Error(`there is no score and no effect called ${unknown.join(', ')}`);
/** What no id plays yet isn't written, but for those that are asked for by name. */
const table = readFileSync(new URL('cfg/tables/sound_db.csv', resources), 'utf8');
/**
 * The slash and the ending make this match a whole file name: up isn't found in /powerup.mp3.
 */
const isPlayed = (name: string) => table.includes(`/${name}.mp3`);
const isWanted = (name: string) => (wanted.length === 0 ? isPlayed(name) : wanted.includes(name));

for (const folder of ['music', 'sound']) mkdirSync(new URL(folder, resources), { recursive: true });
/**
 * A name that stands in effects.json is built as an effect, even if a score has the same name.
 */
const build = (name: string) => (effects[name] ? buildEffect(name, effects[name]) : buildMusic(name));
for (const name of [...Object.keys(effects), ...pieces].filter(isWanted)) {
  // Adds the name to the message. The first failure ends the run, but files of earlier names stay
  // written.
  await build(name).catch((error: Error) => {
    throw new Error(`${name}, ${error.message}`);
  });
}
