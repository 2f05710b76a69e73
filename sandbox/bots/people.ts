import { slots } from '../../content/main/equipment';
import { type Rows, records } from '../../src/core/config/rows';
import { SeededRandom } from '../../src/core/random/SeededRandom';
import { Context } from '../core/Context';
import type { Player, World } from '../core/records';
import type { Server } from '../core/Server';
import { powerOf } from '../core/strength';
import { choicesOf } from '../equip';
import { makePiece } from '../equip/pieces';
import { FIRST_HEAD, HEAD } from '../looks';
import { learn } from '../role/kungfu';
import { systemsOpenTo } from '../unlock';

/** Two hundred names. */
const NAMES = [
  '听雨',
  '青禾',
  '阿九',
  '云岫',
  '松间',
  '半盏',
  '白鹿',
  '长风',
  '寒江',
  '落星',
  '南乔',
  '疏桐',
  '晚照',
  '流萤',
]
  .concat(['空山', '醉月', '知秋', '浮生', '扶摇', '渡川'])
  .flatMap((name) => ['', '客', '生', '子', '郎', '君', '翁', '仙子', '散人', '道人'].map((title) => name + title));
/** Which character fits a title: 0 is male, 1 female. Names with other titles fit both. */
const SEX = Object.entries({ 仙子: 1, 郎: 0, 翁: 0 });
/** The portraits of the first suits, alternately for men and women. */
const PORTRAITS = [1, 2, 3, 5, 6, 4, 8, 7];
/** Kinds of clothes: hair, body and legs. The weapon is the bot's own. */
const CLOTHES = [302, 303, 309];
const HIGHEST = 90;
const ID = /^(\d{12})(\d{12})$/;

/** Public data of a bot. Always created in the same way, so it is not stored. */
export interface Person {
  readonly id: string;
  readonly name: string;
  readonly kungfuId: number;
  /** 0 or 1: male or female character. */
  readonly subJob: number;
  readonly level: number;
  readonly head: number;
  readonly power: number;
  /** The complete player record. Created on first access. */
  readonly record: Player;
}

/** Age of the bots when their world opens, in ms. All systems of their level are open to them. */
const AGE = 30 * 86_400_000;

/** Wings or companion of a bot, chosen by `turn`. */
function pickOne(table: Rows<{ id: number }> | undefined, turn: number): number | undefined {
  const rows = records(table);
  return rows[turn % rows.length]?.id;
}

/** The stage of a player who has reached a level without delay. */
export const stageAt = ({ RoleStageConfig }: Server['tables'], level: number): number =>
  1 + records(RoleStageConfig).filter(({ levelMax }) => levelMax < level).length;

function wholeRecord(server: Server, world: World, person: Omit<Person, 'power' | 'record'>, seed: number): Player {
  const { id, name, kungfuId, subJob, level, head } = person;
  const chance = new SeededRandom(seed);
  const record = Object.assign(server.newRecord(world, id), { name, level, createTime: world.openedAt - AGE });
  Object.assign(record.role, { kungfuId, subJob, stage: stageAt(server.tables, level) });
  record.fashion[HEAD] = FIRST_HEAD + head;
  // Bots wear what their portrait shows.
  const suit = 1 + Math.floor(PORTRAITS.indexOf(head) / 2);
  for (const kind of CLOTHES) record.fashion[kind] = 1000 * kind + suit;
  const quality = Math.min(7, 2 + Math.floor(level / 12));
  record.equip.plans[0] = slots.map((_, slot) => makePiece(() => chance.nextVal(), slot + 1, level, quality, slot + 1));
  const context = new Context(server, record, new Map());
  record.unlock.unlocked = systemsOpenTo(context);
  learn(context, kungfuId);
  Object.assign(choicesOf(record), {
    formation: pickOne(server.tables.FormationConfig, seed),
    spirit: pickOne(server.tables.SpiritConfig, seed),
  });
  for (const { settle } of server.features) settle?.(context, () => chance.nextVal());
  record.power = powerOf(context);
  return record;
}

function makePerson(server: Server, world: World, index: number): Person {
  const seed = world.id * NAMES.length + index + 1;
  const chance = new SeededRandom(seed);
  const kungfuId = chance.nextVal(1, 5);
  const name = NAMES[(index * 11) % NAMES.length];
  const byChance = chance.nextVal(0, 2);
  const subJob = SEX.find(([title]) => name.endsWith(title))?.[1] ?? byChance;
  const person = {
    id: `${world.id}`.padStart(12, '0') + `${index}`.padStart(12, '0'),
    name,
    kungfuId,
    subJob,
    // Most bots have low levels.
    level: 3 + Math.floor(chance.nextVal() ** 2 * (HIGHEST - 3)),
    head: PORTRAITS[2 * chance.nextVal(0, PORTRAITS.length / 2) + subJob],
  };
  let record: Player | undefined;
  return {
    ...person,
    get record() {
      record ??= wholeRecord(server, world, person, seed);
      return record;
    },
    get power() {
      return this.record.power;
    },
  };
}

const known = new WeakMap<Server, Map<number, readonly Person[]>>();

/** The bots of a world, about two hundred. */
export function peopleOf(server: Server, world: World): readonly Person[] {
  const worlds = known.get(server) ?? new Map<number, readonly Person[]>();
  const people = worlds.get(world.id) ?? NAMES.map((_, index) => makePerson(server, world, index));
  known.set(server, worlds.set(world.id, people));
  return people;
}

/** The record of a player or bot. */
export function anybody(server: Server, id: string): Player | undefined {
  const [, worldId, index] = ID.exec(id) ?? [];
  const world = worldId ? server.worlds.get(Number(worldId)) : undefined;
  return server.players.get(id) ?? (world && peopleOf(server, world)[Number(index)]?.record);
}
