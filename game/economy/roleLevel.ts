import { mgrCfg } from '../../script/qzframework';

/** Where an amount of experience stands: the level, and the share of it that is done. */
export function calcLevelAndProgress(exp: number): { level: number; progress: number } {
  let rest = exp;
  for (let level = 1; ; level++) {
    const upgradeExp = mgrCfg.get_from_role_level_db(level, 'upgradeExp');
    if (upgradeExp === undefined) return { level: level - 1, progress: 1 };
    if (rest < upgradeExp) return { level, progress: rest / upgradeExp };
    rest -= upgradeExp;
  }
}
