import type { Image, Label, Node2D } from '../../../engine/2d';
import { loadAdImg } from '../../../script/qzframework';
import { mgrAdNative } from '../mgrAdNative';

/** The nodes of an advert inside a dialog. */
export interface NativeBlock {
  spriteNativeEmbed: Node2D;
  spriteNativeIcon: Image;
  labelNativeTitle: Label;
  labelNativeDesc: Label;
  labelNativeGo: Label;
}

export const NATIVE_NODES = [
  'CC_spriteNativeEmbed',
  'CC_spriteNativeIcon',
  'CC_labelNativeTitle',
  'CC_labelNativeDesc',
  'CC_labelNativeGo',
];

/** Asks for an event's advert. The block is not there until one has come; `resize` may let it grow. */
export function startNativeBlock(
  dialog: NativeBlock,
  adEventId: string,
  resize = (block: Node2D, scale: number): unknown => block.scale(scale),
): void {
  const { spriteNativeEmbed: block } = dialog;
  block.scale(0);
  mgrAdNative.registerNativeBannerRefreshFun(
    adEventId,
    (data) => {
      if (data) {
        loadAdImg(dialog.spriteNativeIcon, data.url);
        dialog.labelNativeTitle.text = data.title;
        dialog.labelNativeDesc.text = data.desc;
        dialog.labelNativeGo.text = data.targetTitle;
      }
      resize(block, data ? 1 : 0);
    },
    block,
  );
}
