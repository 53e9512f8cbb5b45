/**
 * What the common interface asks of the features above it. Start-up puts the managers in, by their names, when
 * the game's features have arrived.
 */
export interface Neighbours {
  mgrNative: { init(): void };
  mgrSdk: {
    onLoadingComplete(): void;
    /** A remote switch as a number; 0 when it is missing. */
    getCopNumberValueByKey(key: string): number;
    statisGuideEvent(id: number | string): void;
  };
  mgrChannel: {
    canGameInterPushBanner(): boolean;
    canGameInterPushBannerDrag(): boolean;
    canUseVideoRecord(): boolean;
    haveVideoRecord(): boolean;
    getUserOpenVideoRecord(): boolean;
    setUserOpenVideoRecord(isOpen: boolean): void;
  };
  mgrAd: { preCheckCanTriggerAdEvent(adEventId: string): boolean };
  mgrPlayer: { getItemAmount(itemId: number): number };
  mgrRole: {
    readonly level: number;
    /** Share of the level that is done. */
    readonly levelProgress: number;
    isBorned(): boolean;
    maskBorned(): void;
  };
  mgrPart: { getCollectionProgress(): readonly number[] };
  mgrDance: { getCollectionProgress(): readonly number[] };
  mgrOfflineLevelRank: { getOwnData(): { rank: number } | null | undefined };
  mgrOfflineNearbyRank: { updateSelfInfo(): void };
  mgrMaterial: { precompileShader(done: () => void): void };
}

export const neighbours = {} as Neighbours;
