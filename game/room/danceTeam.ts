import { mgrCfg, type Row, rowsOf, sortArrayByField } from '../../script/qzframework';
import { mgrPlayer } from '../economy/mgrPlayer';
import { mgrRole } from '../economy/mgrRole';
import { FatigueManager } from '../needs/fatigueManager';

/** What a companion dances in one of its places. */
export interface DanceAssignment {
  /** Family of the action, 1 to 3. */
  type: number;
  danceAcitonId: number;
  danceContainerId: number;
}

/** By companion: one entry for each of its places, none where the place is empty. */
export type DanceDistribution = Record<number, (DanceAssignment | undefined)[]>;

export interface UnlockedDanceAction {
  id: number;
  data: Row<'dance_action_db'>;
  /** How strong it is. */
  weight: number;
}

const DANCE_TYPES = [1, 2, 3];

const placesOf = (companionId: number) => mgrCfg.get_from_companion_db(companionId, 'danceContainers') ?? [];

/** The companions, and who of them dances what in the coming fight. Not saved. */
export class DanceTeam extends FatigueManager {
  static curDistributionResult: DanceDistribution = {};
  /** Where an action has been placed. */
  static curDistributionHash: Record<number, { companionId: number; containerId: number } | undefined> = {};

  static getAllCompanions(): { id: number; data: Row<'companion_db'> }[] {
    return rowsOf('companion_db').map((data) => ({ id: data.id, data }));
  }

  /** The player's actions of a family, the strongest first. */
  static getUnlockedDanceActions(type: number): UnlockedDanceAction[] {
    const actions = rowsOf('dance_action_db')
      .filter((data) => data.type === type && mgrPlayer.getItemAmount(data.id) > 0)
      .map((data) => ({ id: data.id, data, weight: data.fightFactor }));
    return sortArrayByField(actions, '-weight');
  }

  static clearCurDistribution(): void {
    DanceTeam.curDistributionResult = {};
    DanceTeam.curDistributionHash = {};
  }

  /** The strongest actions go to the first companions. */
  static autoDistributionDanceActions(): void {
    DanceTeam.clearCurDistribution();
    const { level } = mgrRole;
    const left = new Map(DANCE_TYPES.map((type) => [type, DanceTeam.getUnlockedDanceActions(type)]));
    for (const { id, data } of DanceTeam.getAllCompanions()) {
      if (data.unlockLevel > level) continue;
      DanceTeam.curDistributionResult[id] = [];
      for (const containerId of data.danceContainers) {
        const { danceType, unlockLevel } = mgrCfg.get_from_dance_container_db(containerId)!;
        const action = unlockLevel <= level ? left.get(danceType)?.shift() : undefined;
        if (action) DanceTeam.place(id, containerId, action.id);
      }
    }
  }

  /** Places an action by hand. It leaves where it was, and what was there is free again. */
  static setCurDistribution(companionId: number, containerId: number, actionId: number): void {
    const before = DanceTeam.curDistributionHash[actionId];
    if (before) {
      const place = placesOf(before.companionId).indexOf(before.containerId);
      DanceTeam.curDistributionResult[before.companionId][place] = undefined;
    }
    const replacedId = DanceTeam.getDanceActionIdBy(companionId, containerId);
    if (replacedId) DanceTeam.curDistributionHash[replacedId] = undefined;
    DanceTeam.place(companionId, containerId, actionId);
  }

  private static place(companionId: number, containerId: number, danceAcitonId: number): void {
    const type = mgrCfg.get_from_dance_container_db(containerId, 'danceType') ?? 0;
    DanceTeam.curDistributionResult[companionId] ??= [];
    const places = DanceTeam.curDistributionResult[companionId];
    places[placesOf(companionId).indexOf(containerId)] = {
      type,
      danceAcitonId,
      danceContainerId: containerId,
    };
    DanceTeam.curDistributionHash[danceAcitonId] = { companionId, containerId };
  }

  /** 0 for an empty place. */
  static getDanceActionIdBy(companionId: number, containerId: number): number {
    const place = placesOf(companionId).indexOf(containerId);
    return DanceTeam.curDistributionResult[companionId]?.[place]?.danceAcitonId ?? 0;
  }

  static isActionSelected(actionId: number): boolean {
    return DanceTeam.curDistributionHash[actionId] !== undefined;
  }

  static isActionSelectedByCompanion(actionId: number, companionId: number): boolean {
    return DanceTeam.curDistributionHash[actionId]?.companionId === companionId;
  }

  static calcFightvalue(distribution: DanceDistribution): number {
    let value = 0;
    for (const assignment of Object.values(distribution).flat()) {
      if (!assignment) continue;
      const factor = mgrCfg.get_from_dance_action_db(assignment.danceAcitonId, 'fightFactor') ?? 0;
      value +=
        factor * (mgrCfg.get_from_dance_container_db(assignment.danceContainerId, 'additionPersent') ?? 0);
    }
    return value;
  }

  static calcCurDistributeFightValue(): number {
    return DanceTeam.calcFightvalue(DanceTeam.curDistributionResult);
  }
}
