/*
 * Builds the fight log windows of both arenas from one description. Whenever the log changes, the
 * model's entries are sorted, turned into rows and given a revenge action where one is open. That
 * action checks the ticket, asks the player and then starts the fight through RaidInfoModel.
 */
import { MessageDef } from '../../core/bus/MessageDef';
import { GameModules } from '../../core/modules/GameModules';
import { say } from '../../core/text/say';
import { text } from '../../core/text/words';
import { listWindow } from '../../ui/lists/listWindow';
import { askInTurn } from '../../ui/popups';
import type { FightLog } from '../base/FightLogItem';
import { type Arena, crossArena, ownArena } from './arenas';
import { type ArenaLog, Revenge } from './messages';
import { modelOf } from './people';
import { canPay } from './tickets';

const TITLE = 30031403; // 对战记录
const SURE = 30020326; // 消耗一枚令牌，向对方复仇？
/** Stamp for the result of a revenge. */
const STAMPS: Partial<Record<Revenge, string>> = {
  [Revenge.Won]: 'ywsl_bm_yjb',
  [Revenge.Theirs]: 'common_bm_bfcjb',
  [Revenge.Lost]: 'ywsl_bm_fcsb',
};

/**
 * Each arena asks under its own key. The fight is only handed over here, as the step that follows
 * the question.
 */
function takeRevenge({ name, fights }: Arena, uid: number): void {
  const key = name === 'arena' ? 'ArenaRevengeTips' : 'CrossArenaRevengeTips';
  const fight = () => GameModules.RaidInfoModel.sendStartFight(fights.revenge, String(uid));
  askInTurn([{ text: text(SURE), key }], fight);
}

const rowOf = (arena: Arena, log: ArenaLog): FightLog => {
  const { uid, score, logtime, revenge, ...other } = log;
  // The sign of the score decides: 0 counts as won and reads '+0', while -12 is lost and reads
  // '-12'.
  const won = score >= 0;
  const canAvenge = !won && uid > 0 && revenge === Revenge.Open;
  return {
    other,
    won,
    change: won ? `+${score}` : String(score),
    icon: arena.score,
    time: logtime,
    ...(canAvenge && { revenge: () => canPay(arena) && takeRevenge(arena, uid) }),
    ...(!won && { stamp: STAMPS[revenge] }),
  };
};

const logView = (arena: Arena) =>
  listWindow({
    title: TITLE,
    cell: 'FightLogItem',
    items: [arena.ticket],
    // getLogList returns the model's own array, so it is copied before sorting. The newest fight
    // comes first.
    rows: () =>
      [...(modelOf(arena).getLogList() ?? [])].sort((a, b) => b.logtime - a.logtime).map((log) => rowOf(arena, log)),
    events: [MessageDef.ARENA_LOG_VIEW_UPDATE],
    empty: () => say('还没有人与你交手'),
  });

/** Log of the player's fights, with a revenge button for lost defences. */
export const ArenaLogView = logView(ownArena);
export const CrossArenaLogView = logView(crossArena);
