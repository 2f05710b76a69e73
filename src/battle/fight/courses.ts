import { MessageCenter } from '../../core/bus/MessageCenter';
import { GameModules } from '../../core/modules/GameModules';
import { TTReport } from '../../launcher/host/TTReport';
import { isPlayer } from '../../ui/people/look';
import type { RewardInfo } from '../../ui/popups/rewards/rewardList';
import type { Stack } from '../../ui/rows';
import { openWindow } from '../../ui/windows';
import type { EntityRecord, FightRecord, ShowInfo } from '../record/types';
import { FightType } from './fightKinds';

declare module '../../core/config/rows' {
  interface TableColumns {
    'battle/fight/courses': {
      LevelConfig?: Record<number, { name: string }>;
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

/** Kind of fight → what goes with it, for kinds whose features are not built yet. */
export const courses: Partial<Record<FightType, Course>> = {
  [FightType.Arena]: arena('ArenaModel', 'CreateRobotShowInfo'),
  [FightType.ArenaRevenge]: arena('ArenaModel', 'CreateRobotShowInfo'),
  [FightType.CrossArena]: arena('CrossArenaModel', 'CreateCrossArenaRobotShowInfo'),
  [FightType.CrossArenaRevenge]: arena('CrossArenaModel', 'CreateCrossArenaRobotShowInfo'),
  [FightType.Duel]: duel,
};
