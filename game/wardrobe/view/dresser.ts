import { ANIMATION_ID, mgrCfg, mgrSound } from '../../../script/qzframework';
import { mgrTip } from '../../../script/qzframework/view';
import { PartType } from '../../avatar/partType';
import type { RoleAvatar } from '../../avatar/roleAvatar';
import { mgrPart } from '../mgrPart';
import { TABS } from './roomTabs';

const PUT_ON_SOUND = 119;
const FADE = 0.1;
const LOADING_AVATAR = 'vRoomScene_loadingAvatar';
const LOADING_PART = 'vRoomScene_loadingPart';

export const typeOf = (partId: number): PartType => mgrCfg.get_from_part_db(partId)!.type;

/** Puts clothes on her and takes them off. While they load, nothing can be pressed. */
export class Dresser {
  constructor(private readonly avatar: RoleAvatar) {}

  /** For a commission she keeps on what she wears, borrowed pieces too. */
  wearLastClothes(bForCommission: boolean): void {
    const { avatar } = this;
    if (!bForCommission) this.changeIntoLastClothes();
    avatar.fillByPartIds(mgrPart.getLastClothes(true));
    mgrTip.showLoadingTip(LOADING_AVATAR);
    avatar.registerLoadEndCallback(() => mgrTip.hideLoadingTip(LOADING_AVATAR));
  }

  /** What she has kept on since she dressed here before, without saving it, comes off. */
  private changeIntoLastClothes(): void {
    const partIds = mgrPart.getLastClothes();
    const types = partIds.map(typeOf);
    for (const partId of this.avatar.getPartIds()) if (!types.includes(typeOf(partId))) this.takeOff(partId);
    this.avatar.fillByPartIds(partIds);
  }

  /** Most types have a plain piece that takes its place. */
  takeOff(partId: number): void {
    const defaultPartId = mgrCfg.get_from_part_type_db(typeOf(partId), 'defaultPartId');
    if (defaultPartId) this.avatar.fillByPartIds([defaultPartId]);
    else this.avatar.removePart(partId);
  }

  /** `worn` is called when all that she is putting on is there. */
  putOn(partId: number, worn: () => void): void {
    mgrSound.play(PUT_ON_SOUND);
    this.avatar.fillByPartIds([partId]);
    mgrTip.showLoadingTip(LOADING_PART);
    // Decorations too: only when all is on she can show it, and what she wears can be saved.
    this.avatar.registerAllLoadEndCallback(() => {
      mgrTip.hideLoadingTip(LOADING_PART);
      worn();
    });
  }

  /** She shows what is new on her, with a wink. */
  showOff(type: PartType): void {
    const { avatar } = this;
    const { pose } = TABS.find((tab) => tab.type === type)!;
    if (type === PartType.earDec) avatar.playAnimation(pose);
    else avatar.playAnimation(pose, FADE, null, null, false);
    avatar.playFaceAnimation(ANIMATION_ID.face.zhayan);
  }

  /** She may leave while a piece is still loading, and then nobody would take the blockers away. */
  end(): void {
    mgrTip.hideLoadingTip(LOADING_AVATAR);
    mgrTip.hideLoadingTip(LOADING_PART);
  }
}
