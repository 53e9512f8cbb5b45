import type { Image, Label, Node2D } from '../../../engine/2d';
import {
  AD_EVENT_ID,
  CustomTween,
  loadImg,
  MODEL_ID,
  mgrCfg,
  mgrSound,
  type Row,
  rowsOf,
  type ScaleButton,
} from '../../../script/qzframework';
import {
  mgrDirector,
  ReuseList,
  SceneBase,
  type SceneName,
  type WayBack,
} from '../../../script/qzframework/view';
import { mgrRole } from '../../economy/mgrRole';
import { mgrAd } from '../../platform/mgrAd';
import { mgrSdk } from '../../platform/mgrSdk';
import { offerFirst } from '../../platform/view/videoOffer';
import { ERankSceneTag } from '../../rankings/rankSceneTag';
import { pinBackButton } from '../../widgets/backButton';
import { type SongData, vDanceChallengeItem } from './vDanceChallengeItem';

const FREE_SONG = AD_EVENT_ID.VIDEO.ad_free_challenge;
const FIRST_SONG = 1;
const ROWS = 10;
const TURN_MS = 5000;
const STATIS_OPEN = 7028;
const STATIS_STAGE = '10007';

const songOf = (index: number): Row<'can_select_music_game_db'> =>
  mgrCfg.get_from_can_select_music_game_db(index)!;

/** The songs that the player can dance to for a score. */
export class vDanceChallengeScene extends SceneBase<WayBack & { parentContext?: WayBack }> {
  override sourceName = 'scene/vDanceChallengeScene';
  override exportNodeNames = [
    'CC_buttonBack',
    'CC_buttonRank',
    'CC_spriteIcon',
    'CC_boxList',
    'CC_labelName',
  ];
  buttonBack!: ScaleButton;
  buttonRank!: ScaleButton;
  spriteIcon!: Image;
  boxList!: Node2D;
  labelName!: Label;
  curSelectedIndex = -1;
  private list!: ReuseList<SongData>;

  override onOpened(): void {
    pinBackButton(this.buttonBack.__node);
    this.buttonBack.fOnClick = () => this.goBack();
    this.buttonRank.fOnClick = () => this.openRank();
    this.list = this.boxList.addChild(new ReuseList<SongData>(1, 0, ROWS));
    this.list.size(this.boxList.width, this.boxList.height);
    this.list.setItemClass(vDanceChallengeItem);
    this.list.setVerticalMoveEnable(true);
    this.list.setDatas(this.songs());
    this.select(FIRST_SONG);
    CustomTween.rotateForever(this.spriteIcon, TURN_MS);
    // Small enough for its notes to stay below a phone's camera.
    this.add3DEffectAtFront(MODEL_ID.effect.eff_ui_music_glow, this.spriteIcon, 0, 0.7);
    this.registerListeners({
      MSG_AD_EVENT_SUCCESSD: ({ adEventId, userData }) => {
        if (adEventId === FREE_SONG) this.startGame(Number(userData.playGameId), Number(userData.playIndex));
      },
    });
    mgrSdk.statisCommonEvent(STATIS_OPEN);
    mgrSdk.statisOnStageStart(STATIS_STAGE);
    mgrSound.play(238);
  }

  /** The first song beyond her level can be danced for a video. */
  private songs(): SongData[] {
    const songs = rowsOf('can_select_music_game_db');
    const offered = offerFirst(FREE_SONG, songs, ({ reqBaseLevel }) => mgrRole.level < reqBaseLevel);
    return songs.map((song) => ({
      index: song.id,
      bCanAdFree: song === offered,
      fOnClick: (index) => this.select(index),
      fOnPlay: (index) => this.onPlay(index),
      fIsSelected: (index) => index === this.curSelectedIndex,
    }));
  }

  private select(index: number): void {
    const { gameId, icon, name } = songOf(index);
    this.curSelectedIndex = index;
    const { danceId } = mgrCfg.get_from_dance_upgame_game_db(gameId)!;
    mgrSound.play(mgrCfg.get_from_dance_db(danceId, 'musicSoundId')!);
    loadImg(this.spriteIcon, icon);
    this.labelName.text = name;
    this.list.refresh();
  }

  private onPlay(index: number): void {
    const { gameId, reqBaseLevel } = songOf(index);
    if (mgrRole.level >= reqBaseLevel) this.startGame(gameId, index);
    else mgrAd.triggerAdEvent(FREE_SONG, { playGameId: gameId, playIndex: index }, true);
  }

  private startGame(gameId: number, index: number): void {
    const { backSceneName } = this;
    mgrDirector.warpSceneWidthEffect('vDanceChallengeGameScene', {
      gameId,
      index,
      parentContext: { backSceneName },
    });
  }

  /** After a dance the way back is still the one that led here first. */
  private get backSceneName(): SceneName {
    const { backSceneName, parentContext } = this.context;
    return backSceneName ?? parentContext?.backSceneName ?? 'vHubScene';
  }

  private goBack(): void {
    mgrDirector.warpSceneWidthEffect(this.backSceneName);
    mgrSdk.statisOnStageEnd(STATIS_STAGE, 1, '');
  }

  private openRank(): void {
    mgrDirector.warpSceneWidthEffect('vRankScene', {
      tag: ERankSceneTag.dance,
      backSceneName: 'vDanceChallengeScene',
      backSceneContext: { backSceneName: this.backSceneName },
    });
  }
}
