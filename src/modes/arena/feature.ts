/*
 * Registers both arenas with the game: icon rules with their red dots, jump and guide targets, and
 * the handling of challenge and revenge fights. `fightsOf` builds the fight entries, and
 * `courseOf` supplies their course, which passes the server's reply to the arena's model,
 * announces the start and leaves the closing steps to a returned function.
 */
import { type Course, dressRobot } from '../../battle/fight/courses';
import { ArenaBattleRaid, CrossArenaBattleRaid, type FightKind } from '../../battle/fight/fightKinds';
import type { ShowInfo } from '../../battle/record/types';
import { dispatch } from '../../core/bus/MessageCenter';
import { MessageDef } from '../../core/bus/MessageDef';
import { System } from '../../core/ids';
import { feature } from '../../core/modules/feature';
import { GameModules } from '../../core/modules/GameModules';
import { TTReport } from '../../launcher/host/TTReport';
import { holds } from '../../ui/entries/questions';
import { system } from '../../ui/entries/system';
import { type Arena, crossArena as crossServer, ownArena } from './arenas';
import { modelOf } from './people';

const { ARENA_BATTLE_END, ARENA_BATTLE_START, ARENA_CHALLENGE_VIEW_UPDATE, ARENA_RANK_VIEW_UPDATE } = MessageDef;

const report = (won: boolean): void =>
  TTReport.getInstance().report('compete', { compete_type: 'PVP', is_sucess: won ? 'victory' : 'defeat' });

/**
 * The outer call fixes the arena, the inner one handles a single fight. The model receives the
 * list and score before ARENA_BATTLE_START goes out, so this order matters to listeners that read
 * the model. A reply without a score passes 0.
 */
const courseOf =
  (arena: Arena): Course =>
  (fight) => {
    const { type, enemy, reply, record } = fight;
    const model = modelOf(arena);
    const { FashionModel } = GameModules;
    const isOwn = arena === ownArena;
    const make = isOwn ? FashionModel.CreateRobotShowInfo : FashionModel.CreateCrossArenaRobotShowInfo;
    dressRobot(fight, (id) => make(id) as ShowInfo | null);
    model.updateArenaList(reply.challengelist);
    model.updateArenaScore(reply.score ?? 0);
    dispatch(ARENA_BATTLE_START);
    if (isOwn) report(record.win === 1);
    return () => {
      for (const event of [ARENA_CHALLENGE_VIEW_UPDATE, ARENA_RANK_VIEW_UPDATE, ARENA_BATTLE_END]) dispatch(event);
      model.ArenaBattleEnd(reply, type, enemy);
    };
  };

const fightsOf = (arena: Arena, challenge: FightKind, revenge: FightKind) => {
  // Spread after the given kind, so these three fields replace its own and apply to challenge and
  // revenge alike.
  const more: FightKind = {
    window: 'BattleOverWindows',
    course: courseOf(arena),
    unfought: (reply) => modelOf(arena).refused(reply),
  };
  return {
    [arena.fights.challenge]: { ...challenge, ...more },
    [arena.fights.revenge]: { ...revenge, ...more },
  };
};

export const ArenaIconRule = system({
  system: System.Arena,
  window: 'ArenaRankView',
  // The id equals `ownArena.ticket` but is written out, so a change of ticket has to be made here
  // too.
  red: () => holds(10),
});

export const CrossArenaIconRule = system({
  system: System.CrossArena,
  window: 'CrossArenaRankView',
  red: () => holds(110),
});

export const arena = feature({
  red: {
    RAID_3: ArenaIconRule.checkShowRedPoint,
    RAID_8: CrossArenaIconRule.checkShowRedPoint,
  },
  system: ownArena.system,
  jumps: { 401: ['ArenaRankView'] },
  guides: { 401: ['ArenaRankView'] },
  fights: fightsOf(ownArena, ArenaBattleRaid, ArenaBattleRaid),
});

/**
 * Has no `red` entry because `arena` above already registers RAID_8 for this one.
 */
export const crossArena = feature({
  system: crossServer.system,
  jumps: { 408: ['CrossArenaRankView'] },
  guides: { 408: ['CrossArenaRankView'] },
  // Revenge fights use only the background of the arena.
  fights: fightsOf(crossServer, CrossArenaBattleRaid, { background: CrossArenaBattleRaid.background }),
});
