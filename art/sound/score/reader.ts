/** Turns the texts of a score into notes. */

import { seeded } from '../../../dev/chance';
import {
  type Chord,
  classOf,
  isChordTone,
  isSameChord,
  readChord,
  readPitch,
  readScale,
  stepsBelow,
} from './pitch';
import { barsOf, type PartText, type PlacedSection, placeSections, type Score, type Track } from './score';
import { bassNote, voiceChord } from './voicing';

export interface Note {
  track: string;
  /** Beats from the beginning. */
  start: number;
  length: number;
  pitch: number;
  /** How hard it is struck, 1 to 127. */
  velocity: number;
}

export interface Reading {
  notes: Note[];
  beats: number;
  sections: PlacedSection[];
}

/** One sign of a grid with the holds that follow it. */
interface Stroke {
  sign: string;
  start: number;
  length: number;
}

/**
 * Starts are sums of fractions and can miss a beat by a hair; comparisons of time allow this much.
 */
const EPSILON = 1e-4;
const WEIGHTS: Record<string, number> = { X: 1, x: 0.6, o: 0.3 };
const OFF_BEAT_WEIGHT = 0.1;
const CHORD_VELOCITY: Record<string, number> = { X: 112, x: 90, o: 64 };
const DRUM_VELOCITY: Record<string, number> = { X: 118, x: 94, o: 60, ',': 34 };
const DRUM_LENGTH = 0.2;
const GRID_LEGATO = 0.96;
const NOTE_LEGATO = 0.95;
/** The tones that a sign of the bass stands for: the first that the chord has, else the first. */
const BASS_TONES: Record<string, number[]> = { 3: [3, 4, 5, 2], 5: [7, 6, 8], 6: [9, 8], 7: [10, 11, 9] };

/**
 * The constructor lays out the sections and lists the chords of the whole piece, since holds,
 * second voices and the bass look beyond the stroke at hand. read() then lets each track add its
 * notes to one shared list, and shortens and sorts them at the end. As that list only grows, one
 * reader serves one read().
 */
class ScoreReader {
  readonly notes: Note[] = [];
  readonly sections: PlacedSection[];
  readonly beats: number;
  private readonly chords: { start: number; chord: Chord }[] = [];
  private readonly random = seeded(1);

  constructor(private readonly score: Score) {
    this.sections = placeSections(score);
    const last = this.sections[this.sections.length - 1];
    this.beats = (last.firstBar + last.bars) * score.meter;
    for (const section of this.sections) this.readChords(section);
  }

  read(): Reading {
    const tracks = Object.entries(this.score.tracks);
    for (const doubles of [false, true]) {
      for (const [name, track] of tracks) this.readTrack(name, track, doubles);
    }
    // Only now, because doubled notes are copied at full length and take the legato of their own
    // track, and because secondVoice must still see a note of one beat as a full beat long.
    for (const note of this.notes) note.length *= legatoOf(this.score.tracks[note.track]);
    // Equal starts go from the lowest pitch up, the order in which chords are strummed later.
    this.notes.sort((a, b) => a.start - b.start || a.pitch - b.pitch);
    return { notes: this.notes, beats: this.beats, sections: this.sections };
  }

  /** Tracks that double another one are read last, when that stands. */
  private readTrack(name: string, track: Track, doubles: boolean): void {
    // One player for the whole track, as it remembers its last pitches from section to section.
    // Tracks of notes or drums get a bass player too but never call it, which is why a missing
    // range is refused only at a stroke.
    const grids = track.play === 'chords' ? this.chordPlayer(name, track) : this.bassPlayer(name, track);
    for (const section of this.sections) {
      const part = section.parts[name];
      if (!part || (typeof part === 'string' && part.startsWith('=')) !== doubles) continue;
      try {
        if (doubles) this.double(name, track, section, (part as string).slice(1));
        else if (track.play === 'drums') this.readDrums(name, section, part as Record<string, PartText>);
        else if (track.play === 'notes') this.readNotes(name, section, part as PartText);
        else for (const stroke of this.strokes(section, part as PartText)) grids(stroke, section);
      } catch (error) {
        throw new Error(`section ${section.name}, track ${name}: ${(error as Error).message}`);
      }
    }
  }

  // ---- time

  private startOf(section: PlacedSection): number {
    return section.firstBar * this.score.meter;
  }

  /** Where a beat sounds in a piece whose halves of a beat are not even. */
  private swung(time: number): number {
    const { swing = 0 } = this.score;
    const beat = Math.floor(time + EPSILON);
    const rest = time - beat;
    // Whole beats stay put and the middle moves: with a swing of 0.2, 1.5 becomes 1.6 and 1.75
    // becomes 1.8, so the first half is stretched and the second squeezed.
    return beat + (rest <= 0.5 ? rest * (1 + swing) : 0.5 + swing / 2 + (rest - 0.5) * (1 - swing));
  }

  private weight(time: number): number {
    const { accents, meter } = this.score;
    // Turns beats into signs: with 8 signs in 4 beats, beat 1.5 is sign 3, while 1.25 falls at
    // 2.5, between two signs, and counts as off the beat. The last remainder brings a place just
    // short of the bar's end back to sign 0.
    const place = ((time % meter) * accents.length) / meter;
    if (Math.abs(place - Math.round(place)) > 0.01) return OFF_BEAT_WEIGHT;
    return WEIGHTS[accents[Math.round(place) % accents.length]] ?? OFF_BEAT_WEIGHT;
  }

  private add(
    track: string,
    section: PlacedSection,
    note: Pick<Note, 'start' | 'length' | 'pitch' | 'velocity'>,
  ): void {
    // Both ends are swung, so with a swing of 0.2 a half beat written at 1 lasts 0.6 and the one
    // after it 0.4.
    const start = this.swung(note.start);
    const human = (this.random() * 2 - 1) * 3;
    const velocity = Math.round(note.velocity * (section.dyn ?? 1) + human);
    this.notes.push({
      track,
      start,
      length: this.swung(note.start + note.length) - start,
      pitch: note.pitch,
      velocity: Math.min(127, Math.max(1, velocity)),
    });
  }

  // ---- chords

  private readChords(section: PlacedSection): void {
    const bars = barsOf(section.chords);
    for (let bar = 0; bar < section.bars; bar++) {
      // Too few bars start over from the first, and the chords of a bar share it evenly: `C G7` in
      // 4 beats changes at 0 and 2.
      const symbols = bars[bar % bars.length].split(/\s+/);
      symbols.forEach((symbol, index) => {
        const start = this.startOf(section) + (bar + index / symbols.length) * this.score.meter;
        this.chords.push({ start, chord: readChord(symbol, section.up) });
      });
    }
  }

  private chordIndexAt(time: number): number {
    // The chord in force is the one before the first that starts later, which relies on the list
    // being in order of time.
    const next = this.chords.findIndex(({ start }) => start > time + EPSILON);
    return (next < 0 ? this.chords.length : next) - 1;
  }

  private chordAt(time: number): Chord {
    return this.chords[this.chordIndexAt(time)].chord;
  }

  // ---- written notes

  private readNotes(name: string, section: PlacedSection, text: PartText): void {
    const bars = barsOf(text);
    const { meter, per = 2 } = this.score;
    for (let bar = 0; bar < section.bars; bar++) {
      const written = bars[bar % bars.length];
      let place = 0;
      for (const token of written.split(/\s+/)) {
        // A token is pitches joined by +, then a length after a colon, then ! for an accent.
        // Lengths count in parts of a beat, `per` to the beat: with 2, `d5+f5:3` sounds two notes
        // for 1.5 beats.
        const [, pitches, units = '1', accent] = /^([^:!]+)(?::([\d.]+))?(!?)$/.exec(token) ?? [];
        if (!pitches) throw new Error(`bar ${bar + 1}: "${token}" is no note`);
        const length = Number(units) / per;
        const start = this.startOf(section) + bar * meter + place;
        place += length;
        if (pitches === '.') continue;
        const velocity = 78 + 20 * this.weight(start) + (accent ? 14 : 0) + (length >= 1 ? 4 : 0);
        for (const pitch of pitches.split('+').map(readPitch)) {
          this.add(name, section, { start, length, pitch: pitch + (section.up ?? 0), velocity });
        }
      }
      if (Math.abs(place - meter) > 0.01) {
        throw new Error(`bar ${bar + 1} has ${place} beats, not ${meter}: ${written}`);
      }
    }
  }

  /** The notes of another track, moved by a fixed distance or to a second voice below. */
  private double(name: string, track: Track, section: PlacedSection, source: string): void {
    const from = this.startOf(section) - EPSILON;
    const to = from + section.bars * this.score.meter;
    const scale = readScale(this.score.key, section.up);
    const sung = this.notes.filter((note) => note.track === source && note.start >= from && note.start < to);
    for (const note of sung) {
      const pitch = track.shift === undefined ? this.secondVoice(note, scale) : note.pitch + track.shift;
      // Pushed directly, since add() would swing the copied times a second time and draw another
      // chance for the velocity.
      this.notes.push({ ...note, track: name, pitch, velocity: Math.round(note.velocity * 0.9) });
    }
  }

  /** A third below; where the ear rests on it, a tone of the chord if one is near. */
  private secondVoice({ start, length, pitch }: Note, scale: Set<number>): number {
    const third = stepsBelow(pitch, scale, 2);
    const rests = Math.abs(start - Math.round(start)) < EPSILON || length > 1 - EPSILON;
    if (!rests) return third;
    const chord = this.chordAt(start);
    // For f5 on a beat over C in C major, the third, d5, is no tone of the chord, so c5, one step
    // lower, is taken; if none fits, the third stays.
    const choices = [third, stepsBelow(pitch, scale, 3), stepsBelow(pitch, scale, 4)];
    return choices.find((choice) => isChordTone(chord, choice)) ?? third;
  }

  // ---- grids

  private cells(section: PlacedSection, text: PartText): Stroke[] {
    const bars = barsOf(text).map((bar) => [...bar.replace(/\s/g, '')]);
    return Array.from({ length: section.bars }, (_, bar) => {
      const signs = bars[bar % bars.length];
      const length = this.score.meter / signs.length;
      const first = this.startOf(section) + bar * this.score.meter;
      return signs.map((sign, index) => ({ sign, start: first + index * length, length }));
    }).flat();
  }

  /** What is held while the chord changes is struck anew. */
  private strokes(section: PlacedSection, text: PartText): Stroke[] {
    // `held` is the very object in the list, so a hold lengthens a stroke that already stands
    // there. `X-------` over `C G7` gives two strokes of X, at 0 and 2. A hold with nothing before
    // it is dropped, and none reaches over from the section before.
    const strokes: Stroke[] = [];
    let held: Stroke | null = null;
    for (const cell of this.cells(section, text)) {
      if (cell.sign === '.') held = null;
      else if (cell.sign !== '-') held = { ...cell };
      else if (!held) continue;
      else if (isSameChord(this.chordAt(held.start), this.chordAt(cell.start))) {
        held.length += cell.length;
        continue;
      } else held = { ...cell, sign: held.sign };
      if (held) strokes.push(held);
    }
    return strokes;
  }

  private readDrums(name: string, section: PlacedSection, grids: Record<string, PartText>): void {
    for (const [key, text] of Object.entries(grids)) {
      // Cells, not strokes: a drum is not held, so `-` is refused like any unknown sign.
      for (const { sign, start } of this.cells(section, text)) {
        if (sign === '.') continue;
        if (!DRUM_VELOCITY[sign]) throw new Error(`"${sign}" is no stroke of a drum`);
        this.add(name, section, {
          start,
          length: DRUM_LENGTH,
          pitch: Number(key),
          velocity: DRUM_VELOCITY[sign],
        });
      }
    }
  }

  private chordPlayer(name: string, track: Track) {
    let chord: Chord | null = null;
    let pitches: number[] | undefined;
    return ({ sign, start, length }: Stroke, section: PlacedSection) => {
      const wanted = this.chordAt(start);
      if (!pitches || !chord || !isSameChord(chord, wanted)) pitches = voiceChord(wanted, track, pitches);
      chord = wanted;
      // Letters give NaN and go on to the strokes of the whole chord. A digit plays one tone,
      // counted from 1, and goes on an octave higher when they run out: `4` on three pitches is
      // the first plus 12.
      const tone = Number(sign) - 1;
      if (tone >= 0) {
        const pitch = pitches[tone % pitches.length] + 12 * Math.floor(tone / pitches.length);
        this.add(name, section, { start, length, pitch, velocity: 76 + 18 * this.weight(start) });
        return;
      }
      if (!CHORD_VELOCITY[sign]) throw new Error(`"${sign}" is no stroke of a chord`);
      for (const pitch of pitches) {
        this.add(name, section, { start, length, pitch, velocity: CHORD_VELOCITY[sign] });
      }
    };
  }

  private bassPlayer(name: string, { range }: Track) {
    let index = -1;
    let low: number | undefined;
    return ({ sign, start, length }: Stroke, section: PlacedSection) => {
      if (!range) throw new Error('a bass needs a range');
      const now = this.chordIndexAt(start);
      if (now !== index || low === undefined) low = bassNote(this.chords[now].chord, range, low);
      index = now;
      const pitch = this.bassTone(sign, low, now, range, section);
      this.add(name, section, { start, length, pitch, velocity: 86 + 20 * this.weight(start) });
    };
  }

  private bassTone(
    sign: string,
    low: number,
    index: number,
    range: [number, number],
    section: PlacedSection,
  ): number {
    if (sign === '1') return low;
    if (sign === '8') return low + 12;
    if (sign === 'n') {
      // Leads to the next chord from the side where the bass stands: from 36 towards 31 in C major
      // it plays 33, the step above. After the last chord comes the first again.
      const next = bassNote(this.chords[(index + 1) % this.chords.length].chord, range, low);
      return stepsBelow(next, readScale(this.score.key, section.up), low <= next ? 1 : -1);
    }
    const choices = BASS_TONES[sign];
    if (!choices) throw new Error(`"${sign}" is no tone of the bass`);
    const { root, tones } = this.chords[index].chord;
    // `7` on a plain triad finds none of its tones there and falls back to 10, the minor seventh.
    const tone = choices.find((choice) => tones.includes(choice)) ?? choices[0];
    // Counted upwards from `low`, which need not be the root: over C/E with a low of 40, `5` gives
    // 43. Up to three semitones above the range are let through: with 45 as its top, 48 stays and
    // 49 becomes 37.
    const pitch = low + classOf(root + tone - low);
    return pitch > range[1] + 3 ? pitch - 12 : pitch;
  }
}

/**
 * A track's own legato counts for written notes alone; chords and bass on a grid share a fixed
 * one.
 */
function legatoOf({ play, legato = NOTE_LEGATO }: Track): number {
  if (play === 'drums') return 1;
  return play === 'notes' ? legato : GRID_LEGATO;
}

export const readScore = (score: Score): Reading => new ScoreReader(score).read();
