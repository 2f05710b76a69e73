import { Attr, type FightRecord } from '../../src/battle/record/types';
import { System } from '../../src/core/ids';
import type { AttackLog, LogPerson } from '../../src/guild/guildBattle/messages';
import { MOST_STARS, starsFor } from '../../src/guild/guildBattle/rules';
import { guildOf } from '../alliance/guilds';
import { anybody } from '../bots/people';
import type { Context, WorldContext } from '../core/Context';
import { sideIn } from '../equip/plans';
import { fightBetween } from '../fights';
import type { Side as Fighter } from '../fights/contenders';
import { keepFight } from '../fights/kept';
import { guardRow, guardSide } from './guards';
import { type Battle, changed, placeOf, type Side, takenFrom } from './state';

export const GUILD_BATTLE = 19;
/** Attributes that are scaled with a defender's strength. */
const BODY = [Attr.Hp, Attr.Attack, Attr.Defence, Attr.Speed];
const LEVELS = [1, 2, 3];
/** Minimum ratio of strength at which a bot attacks. */
const CAUTION = 1.05;

export interface Meeting {
  battle: Battle;
  own: Side;
  other: Side;
}

const percentAt = (context: WorldContext, level: number): number =>
  context.tables.GuildBattleConfig?.attributeBonus[level - 1] ?? 100;

/** A defender with `percent` of his strength. */
function withStrength({ contender, entity }: Fighter, percent: number): Fighter {
  const attrs = { ...contender.attrs };
  for (const id of BODY) attrs[id] = Math.round(((attrs[id] ?? 0) * percent) / 100);
  return { contender: { ...contender, attrs }, entity };
}

/** Fighters by side and id. Attacks do not change them, so those of one step can share them. */
export type Fighters = Map<string, Fighter | undefined>;

/** A player, bot or robot with his preset for the guild battle. Returns undefined if his account was deleted. */
function fighterOf(context: WorldContext, id: string, side: 1 | -1, known: Fighters): Fighter | undefined {
  const key = `${side} ${id}`;
  if (!known.has(key)) {
    const person = anybody(context.server, id);
    known.set(key, person ? sideIn(context.of(person), System.GuildBattle, side) : guardSide(context, id));
  }
  return known.get(key);
}

/** Data of a participant for the battle log. Robots have no name. */
const personOf = ({ server }: WorldContext, { summary }: Side, dbid: string): LogPerson => ({
  dbid,
  guildId: summary.id,
  name: anybody(server, dbid)?.name ?? '',
});

/** Runs an attack on a defender of the other side. Returns undefined if the defender's account was deleted. */
export function attack(
  context: Context,
  { battle, own, other }: Meeting,
  target: string,
  level: number,
  time = context.now,
  known: Fighters = new Map(),
): { fightResult: FightRecord; star: number } | undefined {
  const { server, player } = context;
  const person = anybody(server, target);
  const attacker = fighterOf(context, player.id, 1, known);
  const defender = fighterOf(context, target, -1, known);
  if (!attacker || !defender) return undefined;
  const strengthened = withStrength(defender, percentAt(context, level));
  const record = fightBetween(context, GUILD_BATTLE, attacker, strengthened);
  const isWin = record.win === 1;
  const star = isWin ? starsFor(level, takenFrom(battle, target)) : 0;
  // Store replays only for attacks by players.
  const fightResult = person && player.account ? keepFight(context, record, player, person) : record;
  const data: AttackLog = {
    atkPlayerInfo: personOf(context, own, player.id),
    defPlayerInfo: personOf(context, other, target),
    isWin,
    addStar: star,
    time,
    ...(fightResult.recordId && { recordId: String(fightResult.recordId) }),
  };
  changed(context, battle).logs.push(data);
  const guilds = battle.sides.map(({ summary }) => summary.id);
  const hearers = context.playing.filter(({ id }) => guilds.includes(guildOf(context, id)?.id ?? 0));
  context.tell(hearers, 'guildBattleLog', { data });
  return { fightResult, star };
}

const powerOf = (context: WorldContext, id: string): number =>
  anybody(context.server, id)?.power ?? guardRow(context, id)?.combatPower ?? 0;

/** Target of a bot: the strongest defender it can beat and that gives the most stars, otherwise the weakest. */
function choice(context: WorldContext, { battle, other }: Meeting, attacker: string): [id: string, level: number] {
  const own = powerOf(context, attacker);
  const options = other.line.flatMap((id) => {
    const taken = takenFrom(battle, id);
    if (taken === MOST_STARS) return [];
    const power = powerOf(context, id);
    const levels = LEVELS.filter((level) => starsFor(level, taken));
    const level = levels.findLast((one) => (power * percentAt(context, one) * CAUTION) / 100 <= own);
    return [{ id, power, level: level ?? levels[0], gain: level ? starsFor(level, taken) : 0 }];
  });
  const [best] = options.sort((a, b) => b.gain - a.gain || (a.gain ? b.power - a.power : a.power - b.power));
  return best ? [best.id, best.level] : ['', 0];
}

/** Runs an attack by a bot. */
export function attackAlone(context: WorldContext, id: string, time: number, known: Fighters): void {
  const place = placeOf(context, id);
  const player = anybody(context.server, id);
  if (!place?.other || !player) return;
  const meeting = { ...place, other: place.other };
  const [target, level] = choice(context, meeting, id);
  if (target) attack(context.of(player), meeting, target, level, time, known);
}
