import { Howl, Howler } from 'howler';
import { loader } from './loader';

interface Playing {
  path: string;
  howl: Howl;
}

/** Plays one piece of music and any number of effects, by path. */
class SoundPlayer {
  private music: Playing | null = null;
  private readonly effects = new Map<string, Howl>();
  private volumes = { music: 1, effect: 1 };
  private mutes = { music: false, effect: false };

  /** Replaces the music that plays. `loops` 0 plays it for ever. */
  playMusic(path: string, loops = 0): void {
    this.stopMusic();
    const howl = new Howl({ src: [loader.resolve(path)], loop: loops === 0, volume: this.volumes.music });
    howl.mute(this.mutes.music);
    howl.on('loaderror', (_id, error) => console.warn(`sound: ${path} did not load:`, error));
    howl.play();
    this.music = { path, howl };
  }

  stopMusic(): void {
    this.music?.howl.unload();
    this.music = null;
  }

  playEffect(path: string, loops = 1): void {
    let howl = this.effects.get(path);
    if (!howl) {
      howl = new Howl({ src: [loader.resolve(path)] });
      howl.on('loaderror', (_id, error) => {
        this.effects.delete(path);
        console.warn(`sound: ${path} did not load:`, error);
      });
      this.effects.set(path, howl);
    }
    howl.loop(loops === 0);
    howl.volume(this.volumes.effect);
    howl.mute(this.mutes.effect);
    howl.play();
  }

  stopEffect(path: string): void {
    this.effects.get(path)?.stop();
  }

  stopAllEffects(): void {
    for (const howl of this.effects.values()) howl.stop();
  }

  stopAll(): void {
    this.stopMusic();
    this.stopAllEffects();
  }

  get musicVolume(): number {
    return this.volumes.music;
  }
  set musicVolume(volume: number) {
    this.volumes.music = volume;
    this.music?.howl.volume(volume);
  }

  get effectVolume(): number {
    return this.volumes.effect;
  }
  set effectVolume(volume: number) {
    this.volumes.effect = volume;
    for (const howl of this.effects.values()) howl.volume(volume);
  }

  get musicMuted(): boolean {
    return this.mutes.music;
  }
  set musicMuted(muted: boolean) {
    this.mutes.music = muted;
    this.music?.howl.mute(muted);
  }

  get effectsMuted(): boolean {
    return this.mutes.effect;
  }
  set effectsMuted(muted: boolean) {
    this.mutes.effect = muted;
    for (const howl of this.effects.values()) howl.mute(muted);
  }

  /** Silences everything while the page is out of sight. */
  set asleep(asleep: boolean) {
    Howler.mute(asleep);
  }
}

export const sound = new SoundPlayer();
