import { host, sound } from '../../engine/core';
import { mgrCfg } from './cfg/mgrCfg';
import { Manager } from './manager';
import { mgrLoader } from './mgrLoader';
import { mgrRecord } from './mgrRecord';
import { stored } from './stored';
import { Timer } from './timer';
import { time } from './tools/clock';

const SOUND_TYPE_MUSIC = 1;
/** Seconds after which an effect whose file has not come is given up: it would hold back all others. */
const LONGEST_WAIT = 2;
/** The switches of the settings dialog: what they pause stays off for good. */
const PLAYERS_CHOICE = 'settingDialog';

/** Music or effects: the volume that the player wants, and who silences them for a while. */
class Channel {
  chosen = 1;
  readonly routers: string[] = [];

  get volume(): number {
    return this.routers.length > 0 ? 0 : this.chosen;
  }

  pause(router: string): void {
    if (router === PLAYERS_CHOICE) this.chosen = 0;
    else if (!this.routers.includes(router)) this.routers.push(router);
  }

  resume(router: string): void {
    if (router === PLAYERS_CHOICE) this.chosen = 1;
    else if (this.routers.includes(router)) this.routers.splice(this.routers.indexOf(router), 1);
  }
}

/** Inside a web page a file is fetched before it is played, so that it starts at once and whole. */
const isWebPage = () =>
  !host.native &&
  (globalThis.document as { __custom_web_platform_tag__?: boolean })?.__custom_web_platform_tag__;

/** Plays sounds by their id in the sound table: one background music at a time, and short effects. */
export class mgrSound extends Manager {
  /** The music last started; `stopBgm` leaves it here. */
  static playingMusicSoundId: string | number | null = null;
  static readonly effectCd = 0.1;
  static effectPlayStartTime = 0;
  static bPlayedMusic = false;
  static bLoadingEffect = false;
  private static readonly music = new Channel();
  private static readonly effects = new Channel();
  /** Changes with each start and stop of music: what still waits for an older file is dropped. */
  private static musicRequest = {};
  private static bHearsHost = false;

  static override onLoad(): void {
    super.onLoad();
    mgrSound.loadRecord();
    host.onHide(() => {
      sound.asleep = true;
    });
    host.onShow(() => {
      sound.asleep = false;
    });
  }

  static override loadRecord(): void {
    const { musicVolume, effectVolume } = mgrRecord.read('sound', {
      musicVolume: stored.numberFrom(0, 1),
      effectVolume: stored.numberFrom(0, 1),
    });
    mgrSound.hearHost();
    mgrSound.setMusicVomue(musicVolume ?? 1);
    mgrSound.setEffectVolume(effectVolume ?? 1);
  }

  static override saveRecord(): void {
    mgrRecord.setData('sound', {
      musicVolume: mgrSound.music.chosen,
      effectVolume: mgrSound.effects.chosen,
    });
  }

  static get pauseMusicRouters(): readonly string[] {
    return mgrSound.music.routers;
  }

  static get pauseEffectRouters(): readonly string[] {
    return mgrSound.effects.routers;
  }

  /** `bLoop` repeats an effect until it is stopped; music always repeats. */
  static play(soundId: string | number | null, bLoop = false): void {
    console.log(`mgrSound.play: ${soundId}`);
    const row = soundId === null ? null : mgrCfg.get_from_sound_db(soundId);
    if (!row) return;
    const path = mgrSound.getUrl(soundId!);
    if (row.type === SOUND_TYPE_MUSIC) mgrSound.playMusic(soundId!, path);
    else mgrSound.playEffect(path, bLoop);
  }

  /** For what a tap has opened: right after the sound of the click no other effect is heard. */
  static playAfterClick(soundId: string | number, opened: object): void {
    Timer.callLater(mgrSound.effectCd, () => mgrSound.play(soundId), opened);
  }

  private static playMusic(soundId: string | number, path: string): void {
    if (soundId === mgrSound.playingMusicSoundId) return;
    mgrSound.playingMusicSoundId = soundId;
    const request = {};
    mgrSound.musicRequest = request;
    whenFetched(path, () => {
      if (request !== mgrSound.musicRequest) return;
      console.log(`开始播放音乐:${path}`);
      sound.playMusic(path, 0);
      if (!sound.musicMuted) mgrSound.bPlayedMusic = true;
    });
  }

  /** Gets a music ready to begin in the moment in which it is played. `ready` also comes when there is none. */
  static prepareMusic(soundId: string | number, ready: () => void): void {
    sound.prepareMusic(mgrSound.getUrl(soundId), ready);
  }

  /** Plays a music from its beginning, also when it is playing already. */
  static playAnew(soundId: string | number | null): void {
    mgrSound.playingMusicSoundId = null;
    mgrSound.play(soundId);
  }

  /** Seconds that the player has heard of the music last started; null while she doesn't hear it. */
  static get musicTime(): number | null {
    const { playingMusicSoundId: soundId } = mgrSound;
    return soundId !== null && sound.musicPath === mgrSound.getUrl(soundId) ? sound.musicTime : null;
  }

  /** Lets it go on at another second of it. */
  static moveMusic(second: number): void {
    sound.moveMusic(second);
  }

  /** Fetches effects ahead: the first use of one would drop all others until its file has come. */
  static fetchEffects(soundIds: readonly number[]): void {
    for (const soundId of soundIds) whenFetched(mgrSound.getUrl(soundId), () => {});
  }

  private static playEffect(path: string, bLoop: boolean): void {
    // The clock may have been set back; that must not silence the game until the old time returns.
    const now = time();
    if (Math.abs(now - mgrSound.effectPlayStartTime) < mgrSound.effectCd) return;
    mgrSound.effectPlayStartTime = now;
    if (mgrSound.bLoadingEffect) return;
    mgrSound.bLoadingEffect = true;
    const wait = Timer.callLater(LONGEST_WAIT, () => {
      mgrSound.bLoadingEffect = false;
    });
    whenFetched(path, () => {
      if (!wait.isRunning()) return;
      wait.stop();
      mgrSound.bLoadingEffect = false;
      sound.playEffect(path, bLoop ? 0 : 1);
    });
  }

  /** The file for the running platform; empty for an unknown id. */
  static getUrl(soundId: string | number): string {
    const row = mgrCfg.get_from_sound_db(soundId);
    if (!row) return '';
    const isNativeEffect = host.native && row.type !== SOUND_TYPE_MUSIC;
    return isNativeEffect ? row.fileName.replace('.mp3', '.ogg') : row.fileName.replace('.ogg', '.mp3');
  }

  static stopAll(): void {
    mgrSound.playingMusicSoundId = null;
    mgrSound.musicRequest = {};
    sound.stopAll();
  }

  static stopBgm(): void {
    mgrSound.musicRequest = {};
    sound.stopMusic();
  }

  static stopSound(soundId: string | number): void {
    sound.stopEffect(mgrSound.getUrl(soundId));
  }

  static stopSoundAll(): void {
    sound.stopAllEffects();
  }

  // ---- silence for a while: it lasts until all who asked for it have resumed

  static pauseSound(router: string): void {
    mgrSound.pauseMusic(router);
    mgrSound.pauseEffect(router);
  }

  static resumeSound(router: string): void {
    mgrSound.resumeMusic(router);
    mgrSound.resumeEffect(router);
  }

  static pauseMusic(router: string): void {
    console.info(`暂停背景音:${router}`);
    mgrSound.music.pause(router);
    mgrSound.applyMusicVolume();
  }

  static resumeMusic(router: string): void {
    console.info(`恢复背景音:${router}`);
    mgrSound.music.resume(router);
    mgrSound.applyMusicVolume();
  }

  static pauseEffect(router: string): void {
    console.info(`暂停音效:${router}`);
    mgrSound.effects.pause(router);
    mgrSound.applyEffectVolume();
  }

  static resumeEffect(router: string): void {
    console.info(`恢复音效:${router}`);
    mgrSound.effects.resume(router);
    mgrSound.applyEffectVolume();
  }

  // ---- volumes: what is heard now is 0 during a pause, what is stored is what the player chose

  static getMusicVolmue(): number {
    return mgrSound.music.volume;
  }

  static setMusicVomue(volume: number): void {
    mgrSound.music.chosen = volume;
    mgrSound.applyMusicVolume();
  }

  static getEffectVolume(): number {
    return mgrSound.effects.volume;
  }

  static setEffectVolume(volume: number): void {
    mgrSound.effects.chosen = volume;
    mgrSound.applyEffectVolume();
  }

  private static applyMusicVolume(): void {
    const { volume } = mgrSound.music;
    // Some hosts stop a music of volume 0 for good.
    sound.musicVolume = volume || 0.0001;
    const isPortal = Boolean((globalThis as { __b_jkw_platform__?: boolean }).__b_jkw_platform__);
    if (host.isBaidu || isPortal) {
      sound.musicMuted = volume === 0;
      if (volume !== 0 && !mgrSound.bPlayedMusic) mgrSound.playAnew(mgrSound.playingMusicSoundId);
    }
    mgrSound.saveRecord();
  }

  private static applyEffectVolume(): void {
    const { volume } = mgrSound.effects;
    sound.effectVolume = volume || 0.001;
    sound.effectsMuted = volume === 0;
    mgrSound.saveRecord();
  }

  /** Mini-game hosts bring the music back with a crack: it is muted for a moment. */
  private static hearHost(): void {
    if (mgrSound.bHearsHost || !host.miniGame) return;
    mgrSound.bHearsHost = true;
    console.log('=== 注册窗口消息, mgrsound ====');
    host.onShow(() => {
      sound.musicMuted = true;
      Timer.callLater(0.1, () => {
        sound.musicMuted = false;
      });
    });
  }
}

function whenFetched(path: string, start: () => void): void {
  if (isWebPage()) mgrLoader.Load2dRes(path, 'sound', mgrSound, start);
  else start();
}
