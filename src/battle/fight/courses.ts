import { isPlayer } from '../../ui/people/look';
import type { RewardInfo } from '../../ui/popups/rewards/rewardList';
import type { Stack } from '../../ui/rows';
import { openWindow } from '../../ui/windows';
import type { FightRecord, ShowInfo } from '../record/types';
import type { FightType } from './fightKinds';

declare module '../../core/config/rows' {
  interface TableColumns {
    'battle/fight/courses': {
      LevelConfig?: Record<number, { name: string }>;
    };
  }
}

/** Reply to a fight request. Modes declare their own members. */
export interface FightReply {
  fightResult?: FightRecord;
  id?: number;
  rewards?: Stack[];
  rewardInfo?: RewardInfo;
  /** Id of the opponent. */
  enemyid?: string;
  /** The player's new rank. */
  rank?: number;
}

/** A fight with the player's request and its result. */
export interface Fight {
  type: FightType;
  enemy: string;
  reply: FightReply;
  record: FightRecord;
}

/**
 * Called before a fight is shown. Returns the function to call afterwards, or undefined if the fight is not shown at all. `isInterrupted`: the
 * player has left the fight before its end, for example for another map.
 */
export type Course = (fight: Fight) => ((win: boolean, isInterrupted?: true) => void) | undefined;

/** Adds the appearance of a robot, because the server only sends its id. */
export function dressRobot(
  { record, enemy }: Fight,
  make: (id: number) => ShowInfo | null | undefined,
  id = Number(enemy),
): void {
  const robot = record.entitys[1];
  if (isPlayer(enemy) || !robot || robot.showInfo) return;
  const showInfo = make(id);
  if (showInfo) Object.assign(robot, { showInfo, id: showInfo.kungfuId });
}

export const sidesOf = (record: FightRecord, isShare: boolean) => ({
  leftInfo: record.entitys[0]?.showInfo,
  rightInfo: record.entitys[1]?.showInfo,
  fightResult: record,
  isShare,
  isCallBack: true,
});

/** A duel between two players ends with the result window. */
export const duel: Course =
  ({ record }) =>
  (win) =>
    openWindow('BattleSettlementView', win, null, sidesOf(record, true));
