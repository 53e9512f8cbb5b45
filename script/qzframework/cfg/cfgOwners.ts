/**
 * Features above this folder that the tables work with. Start-up puts them in before the tables are built,
 * so that nothing here imports a feature.
 */
export interface CfgOwners {
  mgrMaterial: { setMaterialInfos(infos: unknown): void; setDynamicBoneInfos(infos: unknown): void };
  mgrDance: { setDanceTemplates(templates: unknown): void };
  mgrCop: { getCops(): Record<string, unknown> };
}

export const cfgOwners = {} as CfgOwners;
