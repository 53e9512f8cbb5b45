/**
 * What the common interface asks of the features above it. Start-up puts the managers in, by their names, when
 * the game's features have arrived. A manager that is not there allows nothing and knows nothing.
 */
export interface Neighbours {
  mgrNative: { init(): void } | null;
  mgrSdk: {
    onLoadingComplete(): void;
    /** A remote switch as a number; 0 when it is missing. */
    getCopNumberValueByKey(key: string): number;
    statisGuideEvent(id: number | string): void;
  } | null;
  mgrChannel: {
    canGameInterPushBanner(): boolean;
    canGameInterPushBannerDrag(): boolean;
    canUseVideoRecord(): boolean;
    haveVideoRecord(): boolean;
    getUserOpenVideoRecord(): boolean;
    setUserOpenVideoRecord(isOpen: boolean): void;
  } | null;
  mgrAd: { preCheckCanTriggerAdEvent(adEventId: string): boolean } | null;
  mgrPlayer: { getItemAmount(itemId: number): number } | null;
  mgrRole: {
    readonly level: number;
    /** Share of the level that is done. */
    readonly levelProgress: number;
    isBorned(): boolean;
    maskBorned(): void;
  } | null;
  mgrPart: { getCollectionProgress(): readonly number[] } | null;
  mgrDance: { getCollectionProgress(): readonly number[] } | null;
  mgrOfflineLevelRank: { getOwnData(): { rank: number } | null | undefined } | null;
  mgrOfflineNearbyRank: { updateSelfInfo(): void } | null;
  mgrMaterial: { precompileShader(done: () => void): void } | null;
}

export const neighbours: Neighbours = {
  mgrNative: null,
  mgrSdk: null,
  mgrChannel: null,
  mgrAd: null,
  mgrPlayer: null,
  mgrRole: null,
  mgrPart: null,
  mgrDance: null,
  mgrOfflineLevelRank: null,
  mgrOfflineNearbyRank: null,
  mgrMaterial: null,
};
