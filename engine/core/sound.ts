import { loader } from './loader';

/** Seconds of silence that the encoder of the sound files puts in front. */
const SILENCE = 0.025;
/** Path of a music -> the seconds in its file between which it repeats without a seam. */
const LOOPS_PATH = 'res/music/loops.json';
type Loop = [start: number, end: number];

const WAKE_UP = 0.05;
/** A changed volume is reached softly: a jump would crack. */
const VOLUME_CHANGE = 0.02;
/** Seconds in which a music that is replaced or stopped sinks: cut off it would crack. */
const SINK = 0.02;
/** An effect that arrives later than this belongs to nothing on the screen any more. */
const LATEST_EFFECT = 1;
const FIRST_TOUCH = ['pointerup', 'touchend', 'keydown'];

/** An effect that was asked for; until its file has come, it has no source. */
interface Effect {
  path: string;
  loops: boolean;
  source?: AudioBufferSourceNode;
}

interface PlayingMusic {
  decoded: DecodedMusic;
  loops: boolean;
  source: AudioBufferSourceNode;
  gain: GainNode;
  /** On the clock of the audio device. */
  startedAt: number;
}

/** A music that can begin at once. */
interface DecodedMusic {
  path: string;
  buffer: AudioBuffer;
  loop?: Loop;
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
  private music: PlayingMusic | null = null;
  /** Changes with each start and stop: a music that comes for an older request is not played. */
  private musicRequest = {};
  /** The one decoded last; it gives way to the next, for a piece takes as much memory as a large model. */
  private decodedMusic: DecodedMusic | null = null;
  private readonly effects = new Set<Effect>();
  private readonly effectBuffers = new Map<string, Promise<AudioBuffer | null>>();
  /** Files that are no sound: they are not decoded again. */
  private readonly unusable = new Set<string>();
  private readonly channels: Record<'music' | 'effects', Channel> = {
    music: { volume: 1, muted: false },
    effects: { volume: 1, muted: false },
  };

  // ---- music

  /** Fetches and decodes a music, so that it begins in the moment in which it is played. */
  prepareMusic(path: string, ready: () => void): void {
    const output = this.open();
    if (!output || this.decodedMusic?.path === path) ready();
    else void this.decodeMusic(output, path).then(ready);
  }

  private async decodeMusic(output: Output, path: string): Promise<DecodedMusic | null> {
    if (this.decodedMusic?.path === path) return this.decodedMusic;
    const [buffer, loops] = await Promise.all([
      this.decode(output, path),
      loader.promise<Record<string, Loop>>(LOOPS_PATH, 'json'),
    ]);
    if (!buffer) return null;
    this.decodedMusic = { path, buffer, loop: loops?.[path] };
    return this.decodedMusic;
  }

  /** Replaces the music that plays, which goes on until the new one can begin. `loops` 0 plays it for ever. */
  playMusic(path: string, loops = 0): void {
    const output = this.open();
    if (!output) return;
    const request = {};
    this.musicRequest = request;
    const start = (decoded: DecodedMusic | null) => {
      if (request !== this.musicRequest) return;
      this.stopMusic();
      if (decoded) this.startMusic(output, decoded, loops === 0);
    };
    if (this.decodedMusic?.path === path) start(this.decodedMusic);
    else void this.decodeMusic(output, path).then(start);
  }

  private startMusic(output: Output, decoded: DecodedMusic, loops: boolean, second = 0): void {
    const gain = new GainNode(output.context);
    gain.connect(output.music);
    const startedAt = output.context.currentTime - second;
    const source = this.connect(output, loops, decoded.buffer, gain, decoded.loop, second);
    const music = { decoded, loops, source, gain, startedAt };
    this.music = music;
    music.source.onended = () => {
      if (music === this.music) this.music = null;
    };
  }

  stopMusic(): void {
    this.musicRequest = {};
    this.sinkMusic();
  }

  /** Lets the music that plays go on at another second of it. */
  moveMusic(second: number): void {
    const { music, output } = this;
    if (!music || !output) return;
    this.sinkMusic();
    this.startMusic(output, music.decoded, music.loops, second);
  }

  private sinkMusic(): void {
    const { music, output } = this;
    this.music = null;
    if (!music || !output) return;
    const { currentTime } = output.context;
    music.gain.gain.setValueAtTime(1, currentTime);
    music.gain.gain.linearRampToValueAtTime(0, currentTime + SINK);
    music.source.stop(currentTime + SINK);
  }

  /** Of the music that plays: a new one may still be on its way. */
  get musicPath(): string | null {
    return this.music?.decoded.path ?? null;
  }

  /** Seconds since the beginning of the music that plays, as the player hears it; null while the device is silent. */
  get musicTime(): number | null {
    const { context } = this.output ?? {};
    if (!this.music || context?.state !== 'running') return null;
    return context.currentTime - this.music.startedAt - (context.outputLatency || 0);
  }

  // ---- effects

  /** `loops` 0 repeats it until it is stopped. */
  playEffect(path: string, loops = 1): void {
    const output = this.open();
    if (!output || this.unusable.has(path)) return;
    const effect: Effect = { path, loops: loops === 0 };
    this.effects.add(effect);
    void this.startEffect(output, effect, now());
  }

  private async startEffect(output: Output, effect: Effect, asked: number): Promise<void> {
    const buffer = await this.effectBuffer(output, effect.path);
    if (!this.effects.has(effect)) return;
    // What is asked for in silence would sound all at once when the silence ends.
    const isInTime = effect.loops || (output.context.state === 'running' && now() - asked < LATEST_EFFECT);
    if (!buffer || !isInTime) {
      this.effects.delete(effect);
      return;
    }
    effect.source = this.connect(output, effect.loops, buffer, output.effects);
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

  private stopEffects(isMeant: (effect: Effect) => boolean): void {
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
    loop: boolean,
    buffer: AudioBuffer,
    target: AudioNode,
    [loopStart, loopEnd] = [SILENCE, buffer.duration],
    second = 0,
  ): AudioBufferSourceNode {
    const source = new AudioBufferSourceNode(context, { buffer, loop, loopStart, loopEnd });
    source.connect(target);
    const place = SILENCE + second;
    source.start(0, place <= loopEnd ? place : loopStart + ((place - loopStart) % (loopEnd - loopStart)));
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
