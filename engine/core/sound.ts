import { loader } from './loader';

/** Seconds of silence that the encoder of the sound files puts in front. */
const SILENCE = 0.025;
/** Path of a music -> the seconds in its file between which it repeats without a seam. */
const LOOPS_PATH = 'res/music/loops.json';
type Loops = Record<string, [start: number, end: number]>;

const WAKE_UP = 0.05;
/** A changed volume is reached softly: a jump would crack. */
const VOLUME_CHANGE = 0.02;
/** An effect that arrives later than this belongs to nothing on the screen any more. */
const LATEST_EFFECT = 1;
const FIRST_TOUCH = ['pointerup', 'touchend', 'keydown'];

/** A sound that was asked for; until its file has come, it has no source. */
interface Sound {
  path: string;
  loops: boolean;
  source?: AudioBufferSourceNode;
}

interface Output {
  context: AudioContext;
  all: GainNode;
  music: GainNode;
  effects: GainNode;
}

interface Channel {
  volume: number;
  muted: boolean;
}

const now = (): number => performance.now() / 1000;

/** Plays one piece of music and any number of effects, by path. Without an audio device it is silent. */
class SoundPlayer {
  private output: Output | null = null;
  private isAsleep = false;
  private music: Sound | null = null;
  private readonly effects = new Set<Sound>();
  private readonly effectBuffers = new Map<string, Promise<AudioBuffer | null>>();
  /** Files that are no sound: they are not decoded again. */
  private readonly unusable = new Set<string>();
  private readonly channels: Record<'music' | 'effects', Channel> = {
    music: { volume: 1, muted: false },
    effects: { volume: 1, muted: false },
  };

  // ---- music

  /** Replaces the music that plays. `loops` 0 plays it for ever. */
  playMusic(path: string, loops = 0): void {
    this.stopMusic();
    const output = this.open();
    if (!output) return;
    this.music = { path, loops: loops === 0 };
    void this.startMusic(output, this.music);
  }

  private async startMusic(output: Output, music: Sound): Promise<void> {
    const [buffer, loops] = await Promise.all([
      this.decode(output, music.path),
      loader.promise<Loops>(LOOPS_PATH, 'json'),
    ]);
    if (music !== this.music || !buffer) return;
    music.source = this.connect(output, music, buffer, output.music, loops?.[music.path]);

    music.source.onended = () => {
      if (music === this.music) this.music = null;
    };
  }

  stopMusic(): void {
    this.music?.source?.stop();
    this.music = null;
  }

  // ---- effects

  /** `loops` 0 repeats it until it is stopped. */
  playEffect(path: string, loops = 1): void {
    const output = this.open();
    if (!output || this.unusable.has(path)) return;
    const effect: Sound = { path, loops: loops === 0 };
    this.effects.add(effect);
    void this.startEffect(output, effect, now());
  }

  private async startEffect(output: Output, effect: Sound, asked: number): Promise<void> {
    const buffer = await this.effectBuffer(output, effect.path);
    if (!this.effects.has(effect)) return;
    // What is asked for in silence would sound all at once when the silence ends.
    const isInTime = effect.loops || (output.context.state === 'running' && now() - asked < LATEST_EFFECT);
    if (!buffer || !isInTime) {
      this.effects.delete(effect);
      return;
    }
    effect.source = this.connect(output, effect, buffer, output.effects);
    effect.source.onended = () => this.effects.delete(effect);
  }

  private async effectBuffer(output: Output, path: string): Promise<AudioBuffer | null> {
    const known = this.effectBuffers.get(path);
    if (known) return known;
    const coming = this.decode(output, path);
    this.effectBuffers.set(path, coming);
    const buffer = await coming;
    if (!buffer) this.effectBuffers.delete(path);
    return buffer;
  }

  stopEffect(path: string): void {
    this.stopEffects((effect) => effect.path === path);
  }

  stopAllEffects(): void {
    this.stopEffects(() => true);
  }

  private stopEffects(isMeant: (effect: Sound) => boolean): void {
    for (const effect of this.effects) {
      if (!isMeant(effect)) continue;
      this.effects.delete(effect);
      effect.source?.stop();
    }
  }

  stopAll(): void {
    this.stopMusic();
    this.stopAllEffects();
  }

  // ---- volumes

  get musicVolume(): number {
    return this.channels.music.volume;
  }
  set musicVolume(volume: number) {
    this.setChannel('music', { volume });
  }

  get effectVolume(): number {
    return this.channels.effects.volume;
  }
  set effectVolume(volume: number) {
    this.setChannel('effects', { volume });
  }

  get musicMuted(): boolean {
    return this.channels.music.muted;
  }
  set musicMuted(muted: boolean) {
    this.setChannel('music', { muted });
  }

  get effectsMuted(): boolean {
    return this.channels.effects.muted;
  }
  set effectsMuted(muted: boolean) {
    this.setChannel('effects', { muted });
  }

  private setChannel(name: 'music' | 'effects', change: Partial<Channel>): void {
    Object.assign(this.channels[name], change);
    if (!this.output) return;
    const { context } = this.output;
    this.output[name].gain.setTargetAtTime(this.loudnessOf(name), context.currentTime, VOLUME_CHANGE);
  }

  private loudnessOf(name: 'music' | 'effects'): number {
    const { volume, muted } = this.channels[name];
    return muted ? 0 : volume;
  }

  // ---- the audio device

  /** Stops the clock of all sounds while the page is out of sight: afterwards they go on where they were. */
  set asleep(asleep: boolean) {
    this.isAsleep = asleep;
    if (asleep) void this.output?.context.suspend();
    else this.wake();
  }

  /** Phones let a page sound only after a touch, and take the sound away again for a call. */
  private readonly wake = (): void => {
    if (!this.output || this.isAsleep || this.output.context.state === 'running') return;
    const { context, all } = this.output;
    all.gain.setValueAtTime(0, context.currentTime);
    all.gain.linearRampToValueAtTime(1, context.currentTime + WAKE_UP);
    context.resume().catch(() => {
      // Not allowed yet: the next touch tries again.
    });
  };

  private open(): Output | null {
    if (this.output || !globalThis.AudioContext) return this.output;
    const context = new AudioContext();
    const all = new GainNode(context);
    all.connect(context.destination);
    const channel = (name: 'music' | 'effects') => {
      const gain = new GainNode(context, { gain: this.loudnessOf(name) });
      gain.connect(all);
      return gain;
    };
    this.output = { context, all, music: channel('music'), effects: channel('effects') };
    for (const event of FIRST_TOUCH) globalThis.addEventListener?.(event, this.wake, true);
    if (this.isAsleep) void context.suspend();
    return this.output;
  }

  private connect(
    { context }: Output,
    { loops }: Sound,
    buffer: AudioBuffer,
    target: AudioNode,
    [loopStart, loopEnd] = [SILENCE, buffer.duration],
  ): AudioBufferSourceNode {
    const source = new AudioBufferSourceNode(context, { buffer, loop: loops, loopStart, loopEnd });
    source.connect(target);
    source.start(0, SILENCE);
    return source;
  }

  private async decode({ context }: Output, path: string): Promise<AudioBuffer | null> {
    const file = await loader.promise<ArrayBuffer>(path, 'sound');
    if (!file?.byteLength) return null;
    try {
      // Decoding takes the memory away, and the loader keeps the file.
      return await context.decodeAudioData(file.slice(0));
    } catch (error) {
      this.unusable.add(path);
      console.warn(`sound: ${path} is no sound:`, String(error));
      return null;
    }
  }
}

export const sound = new SoundPlayer();
