import { MessageCenter } from '../../core/bus/MessageCenter';
import { GameModules } from '../../core/modules/GameModules';
import { TTReport } from '../../launcher/host/TTReport';
import { isPlayer } from '../../ui/people/look';
import { GetRewardView } from '../../ui/popups';
import type { RewardInfo } from '../../ui/popups/rewards/rewardList';
import type { Stack } from '../../ui/rows';
import { openWindow } from '../../ui/windows';
import type { EntityRecord, FightRecord, ShowInfo } from '../record/types';
import { FightType } from './fightKinds';

declare module '../../core/config/rows' {
  interface TableColumns {
    'battle/fight/courses': {
      LevelConfig?: Record<number, { name: string }>;
      TopCombatConfig?: { robotSweepRatio?: number };
    };
  }
}

/** What the answer to a fight carries beside the fight itself. */
export interface FightReply {
  fightResult?: FightRecord;
  id?: number;
  rewards?: Stack[];
  rewardInfo?: RewardInfo;
  // biome-ignore lint/suspicious/noExplicitAny: each mode has its own
  [more: string]: any;
}

/** What the player has chosen, and what came of it. */
export interface Fight {
  type: FightType;
  enemy: string;
  reply: FightReply;
  record: FightRecord;
}

/** Runs before a fight is shown, and answers what follows it; nothing when it is not shown at all. */
export type Course = (fight: Fight) => ((win: boolean) => void) | undefined;

const LADDER_CHANGED = 30036504;

const tell = (...events: string[]): void => {
  for (const event of events) MessageCenter.ins().dispatch(event);
};

const _at = ({ entitys }: FightRecord, position: number): EntityRecord | undefined =>
  entitys.find(({ pos }) => pos === position);

/** The server only knows the number of a robot; its looks are made here. */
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

const arena =
  (model: 'ArenaModel' | 'CrossArenaModel', make: 'CreateRobotShowInfo' | 'CreateCrossArenaRobotShowInfo'): Course =>
  (fight) => {
    const { type, enemy, reply, record } = fight;
    const { [model]: arenas, FashionModel } = GameModules;
    dressRobot(fight, (id) => FashionModel[make](id) as ShowInfo | null);
    arenas?.updateArenaList(reply.challengelist);
    arenas?.updateArenaScore(reply.score);
    tell('ARENA_BATTLE_START');
    if (model === 'ArenaModel')
      TTReport.getInstance().report('compete', {
        compete_type: 'PVP',
        is_sucess: record.win === 1 ? 'victory' : 'defeat',
      });
    return () => {
      tell('ARENA_CHALLENGE_VIEW_UPDATE', 'ARENA_RANK_VIEW_UPDATE', 'ARENA_BATTLE_END');
      arenas?.ArenaBattleEnd(reply, type, enemy);
    };
  };

/** The ladder has changed under the player: he sees the new one, and there is no fight. */
export function refuseCombat({ challengeInfo }: FightReply): void {
  GameModules.TopCombatModel?.updateChallengeInfo(challengeInfo);
  GameModules.UserTips.showTipsByLangId(LADDER_CHANGED);
}

const topCombat: Course = (fight) => {
  const { enemy, reply, record } = fight;
  const { TopCombatModel, FashionModel, RoleModel } = GameModules;
  dressRobot(fight, (id) => FashionModel.CreateTopCombatRobotShowInfo(id) as ShowInfo | null);
  const { TopCombatConfig } = GameModules.Config;
  const power = (record.entitys[1]?.showInfo?.power ?? 0) * (1 + (TopCombatConfig?.robotSweepRatio ?? 0) / 10_000);
  const end = () => TopCombatModel?.BattleEnd(reply);
  // Nobody watches how he beats a robot that is much weaker.
  if (isPlayer(enemy) || record.win !== 1 || RoleModel.calAllPower() <= power) return end;
  end();
  return undefined;
};

export const sidesOf = (record: FightRecord, isShare: boolean) => ({
  leftInfo: record.entitys[0]?.showInfo,
  rightInfo: record.entitys[1]?.showInfo,
  fightResult: record,
  isShare,
  isCallBack: true,
});

const duel: Course =
  ({ record }) =>
  (win) =>
    openWindow('BattleSettlementView', win, null, sidesOf(record, true));

/** A floor that was only swept is not shown either. */
export function climbTower({ updateInfo, rewards }: FightReply): void {
  GameModules.ClimbingTowerModel?.updateTowerInfo(updateInfo);
  tell('CLIMBING_TOWER_INFO_UPDATE');
  if (rewards) GetRewardView.OpenWithItems(rewards);
}

/** Kind of fight → what goes with it, for kinds whose features are not built yet. */
export const courses: Partial<Record<FightType, Course>> = {
  [FightType.Arena]: arena('ArenaModel', 'CreateRobotShowInfo'),
  [FightType.ArenaRevenge]: arena('ArenaModel', 'CreateRobotShowInfo'),
  [FightType.TopCombat]: topCombat,
  [FightType.CrossArena]: arena('CrossArenaModel', 'CreateCrossArenaRobotShowInfo'),
  [FightType.CrossArenaRevenge]: arena('CrossArenaModel', 'CreateCrossArenaRobotShowInfo'),
  [FightType.Duel]: duel,
};
