/** The boards of the ranking scene, as `vRankScene` takes them in `tag`. */
export enum ERankSceneTag {
  level = 1,
  part = 2,
  pvp = 3,
  dance = 4,
}
