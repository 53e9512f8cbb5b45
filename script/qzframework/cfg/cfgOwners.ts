/**
 * Features above this folder that the tables work with. Start-up puts them in before the tables are built,
 * so that nothing here imports a feature.
 */
export const cfgOwners: {
  mgrMaterial: { setMaterialInfos(infos: any): void; setDynamicBoneInfos(infos: any): void } | null;
  mgrDance: { setDanceTemplates(templates: any): void } | null;
  mgrCop: { getCops(): Record<string, unknown> } | null;
} = { mgrMaterial: null, mgrDance: null, mgrCop: null };
