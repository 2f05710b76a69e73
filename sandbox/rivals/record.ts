import { MapEntityStatus } from '../../src/battle/entity/MapEntityStatus';
import { records } from '../../src/core/config/rows';
import { System } from '../../src/core/ids';
import { FULL_HP, RivalEffect, WALK_SPEED } from '../../src/modes/rivals/constants';
import type { CampInfo } from '../../src/modes/rivals/messages';
import type { CrossRivalTaskRow } from '../../src/modes/rivals/tables';
import type { Context } from '../core/Context';
import type { Player } from '../core/records';
import { CAMPS, linesIn } from './event';
import { mapPlayer, watchers } from './news';
import { type Field, type Fighter, fieldOf, newFighter, type War } from './war';

export const MERIT = 311;
/** Speed factor of the speed item. */
export const FASTER = 1.5;
/** Time in ms for which new arrivals cannot be attacked. It ends early when they attack. */
const ARRIVAL = 30_000;
const [HEAD, FIRST_HEAD] = [102, 11_301];

/** A stay on a map, which continues after a lost connection. */
interface Stay {
  camp: number;
  line: number;
  until: number;
  score: number;
  kills: number;
  streak: number;
  x: number;
  y: number;
  /** HP and time of the revival in ms when the player lost the connection. */
  hp?: number;
  reborn?: number;
}

declare module '../core/records' {
  interface Player {
    rivals: {
      matchId: number;
      camp: number;
      stay?: Stay;
      /** Time in ms of the revival, if the player was defeated at the end of his last stay. */
      reborn?: number;
      /** Task progress by `activeId`, and ids of claimed tasks. */
      progress: Record<number, number>;
      taken: number[];
      /** Effect → its end in ms or remaining charges. */
      effects: Record<number, number>;
      /** Item → end of its cooldown in seconds. */
      itemCd: Record<number, number>;
      invasionCd: number;
      transmitCd: number;
      /** Number of victories on the home map that were rewarded today. */
      defences: number;
    };
  }
}

export const emptyRecord = (matchId = 0, camp = 0): Player['rivals'] => ({
  matchId,
  camp,
  progress: {},
  taken: [],
  effects: {},
  itemCd: {},
  invasionCd: 0,
  transmitCd: 0,
  defences: 0,
});

export const takesPart = ({ unlock }: Player): boolean => unlock.unlocked.includes(System.RivalMap);

/** The player's record for the current event. New players join the camp with the lowest score. */
export function recordOf({ player }: Context, war: War): Player['rivals'] {
  if (player.rivals.matchId !== war.matchId || !player.rivals.camp) {
    const camps = Object.values(war.camps).sort((a, b) => a.score - b.score);
    player.rivals = emptyRecord(war.matchId, player.rivals.camp || camps[0].camp);
  }
  return player.rivals;
}

/** Claims the finished tasks of a type: 1 personal, 2 of the camp. */
export function takeTasks(context: Context, war: War, type: number): CrossRivalTaskRow[] {
  const { progress, taken, camp, stay } = recordOf(context, war);
  const bestStay = Math.max(progress[1] ?? 0, stay?.score ?? 0);
  const counted: Record<number, number> = { ...progress, 1: bestStay, 4: war.camps[camp].score };
  const finished = records(context.tables.CrossRivalTaskConfig?.[type]).filter(
    ({ id, activeId, taskValue1 }) => !taken.includes(id) && (counted[activeId] ?? 0) >= taskValue1,
  );
  taken.push(...finished.map(({ id }) => id));
  return finished;
}

export function campInfos(war: War): Record<number, CampInfo> {
  return Object.fromEntries(
    CAMPS.map((camp) => {
      const { score, flag, flagReborn } = war.camps[camp];
      const cores = war.fields.filter((field) => field.camp === camp).flatMap((field) => [...field.cores.values()]);
      const core = cores.filter(({ hp }) => hp > 0).length;
      const coreRate = cores.length ? Math.round((10_000 * core) / cores.length) : 0;
      return [camp, { camp, score, flag, core, coreRate, flagReborn }];
    }),
  );
}

export function tellEvent(context: Context, war: War): void {
  const { stage, endTime } = war.moment;
  const record = recordOf(context, war);
  const { camp, stay, progress, taken, effects, itemCd, invasionCd } = record;
  const here = stay && stay.until > context.now && stay;
  context.push('rivalEvent', {
    matchId: war.matchId,
    stage,
    endTime,
    camp,
    mapId: here ? here.camp : -1,
    line: here ? here.line : -1,
    stayTime: here ? here.until : 0,
    lineCount: linesIn(stage),
    campInfoMap: campInfos(war),
    invasionCd,
    score: war.scores[context.player.id] ?? 0,
    defKill: war.kills[context.player.id] ?? 0,
    taskProgress: { ...progress },
    taskRecord: [...taken],
    effects: { ...effects },
    itemCd: { ...itemCd },
    chats: war.chats,
  });
}

/** The player's fighter; undefined if he is not on a map. */
export function ownFighter({ player }: Context, war: War): Fighter | undefined {
  const { stay } = player.rivals;
  return stay && fieldOf(war, stay.camp, stay.line)?.fighters.get(player.id);
}

/** Puts the player on a map and shows him to the others there. If he returns, he is still wounded or defeated. */
export function enterField(context: Context, field: Field, at: { x: number; y: number }): Fighter {
  const { player, now, random } = context;
  const { id, name, level, power, role, fashion, rivals } = player;
  const { hp = FULL_HP, reborn = 0 } = rivals.stay ?? {};
  const isDead = reborn > now;
  const fighter = Object.assign(
    newFighter({ id, name: name || '无名修士', level, power, camp: rivals.camp, isBot: false }),
    {
      field,
      avatar: fashion[HEAD] ?? FIRST_HEAD,
      kungfuId: role.kungfuId,
      explode: rivals.effects[RivalEffect.Explode] ?? 0,
      hidden: rivals.effects[RivalEffect.Stealth] ?? 0,
      speed: (rivals.effects[RivalEffect.Speed] ?? 0) > now ? WALK_SPEED * FASTER : WALK_SPEED,
      way: [at],
      since: now,
      protect: now + ARRIVAL,
      calm: now + ARRIVAL * (1 + 2 * random()),
      hurtAt: now,
      ...(isDead ? { hp: 0, reborn, status: MapEntityStatus.Dead } : { hp: hp || FULL_HP }),
    },
  );
  field.fighters.set(id, fighter);
  context.tell(
    watchers(context, field).filter((other) => other.id !== id),
    'rivalEntered',
    { mapPlayer: { ...mapPlayer(context, fighter), notHide: fighter.hidden <= now } },
  );
  return fighter;
}
