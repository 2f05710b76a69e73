/*
 * Holds the state of one fight: both line-ups, equipment, statistics, the random source and the
 * script. Heroes enter through addHero and get a reference to the battle, through which they and
 * their buffs look up other fighters. Dead heroes stay in their lists, so uid lookups still find
 * them, while lookups by field and the check for the end pass over them.
 */
import { OddqCoordinate } from '../../../battle/map/tiles/CoordinateUtil';
import { isSame, TeamFightHexAStar } from './board';
import { heroValue, starRate } from './elfValues';
import { TeamFightHeroSetData } from './hero';
import { TeamFightBattleRandom } from './random';
import type { BattleRecord, SetRecord, TeamFightEquipBagData } from './records';
import { Script } from './script';
import type { Cell } from './steps';
import { type BuffRow, type FightTables, type HeroRow, inOrder } from './tables';
import { type Attributes, TeamFightAttribute } from './values';

type Hero = TeamFightHeroSetData;

/** All data of a fight. */
export class Battle {
  readonly random = new TeamFightBattleRandom(1);
  readonly script = new Script();
  /**
   * Asks for occupancy during the search itself, so moves and deaths count at once and dead heroes
   * block nothing.
   */
  readonly paths = new TeamFightHexAStar((cell) => !this.at(cell));
  /** Number of actions so far. */
  actionCount = 0;
  /** Triggers fired in the current chain reaction. */
  chainLength = 0;
  private readonly heroes: { own: Hero[]; enemy: Hero[] } = { own: [], enemy: [] };
  private readonly equips: TeamFightEquipBagData[] = [];
  /** Statistics by hero uid. */
  readonly records = new Map<number, BattleRecord>();

  constructor(readonly tables: FightTables) {}

  /**
   * The uid must be unique and the field free, since find and at return the first match and search
   * the own side first.
   */
  addHero(record: Omit<SetRecord, 'state'>): Hero {
    const hero = new TeamFightHeroSetData(this, record, new OddqCoordinate(record.pos.col, record.pos.row));
    this.side(record.isSelf).push(hero);
    return hero;
  }

  addEquip(record: TeamFightEquipBagData): void {
    this.equips.push({ ...record });
  }

  /** All heroes of a side, including dead ones, in the order of their arrival. */
  side(isSelf: boolean): Hero[] {
    // This is the stored array, not a copy: addHero relies on that when it pushes. The lists from
    // living and equipsOf are new arrays.
    return isSelf ? this.heroes.own : this.heroes.enemy;
  }

  living(isSelf: boolean): Hero[] {
    return this.side(isSelf).filter(({ isDie }) => !isDie);
  }

  equipsOf(isSelf: boolean): TeamFightEquipBagData[] {
    return this.equips.filter((equip) => equip.isSelf === isSelf);
  }

  find(uid: number): Hero | undefined {
    const is = (hero: Hero): boolean => hero.uid === uid;
    return this.heroes.own.find(is) ?? this.heroes.enemy.find(is);
  }

  /** The living hero on a field. */
  at(cell: Cell): Hero | undefined {
    const is = ({ pos, isDie }: Hero): boolean => !isDie && isSame(pos, cell);
    return this.heroes.own.find(is) ?? this.heroes.enemy.find(is);
  }

  /**
   * Also true while a side has no heroes at all, so both sides must be filled before this is
   * asked.
   */
  get isOver(): boolean {
    const isThere = ({ isDie }: Hero): boolean => !isDie;
    return !this.heroes.own.some(isThere) || !this.heroes.enemy.some(isThere);
  }

  recordOf({ uid }: Pick<Hero, 'uid'>): BattleRecord {
    // The first request stores a record of zeros. Callers can therefore add to the returned object
    // directly, but even a mere read creates an entry.
    const record = this.records.get(uid) ?? { damage: 0, getDamage: 0, restore: 0 };
    this.records.set(uid, record);
    return record;
  }

  buffRow(id: number): BuffRow | undefined {
    return this.tables.TeamFightBuffConfig?.[id];
  }
}

export const heroRow = (tables: FightTables, id: number, level: number): HeroRow | undefined =>
  tables.TeamFightHeroConfig?.[id]?.[level];

/** Initial attributes of a hero. Stars increase some of them. */
export function getHeroConfigAttrs(tables: FightTables, id: number, level: number, star: number): Attributes {
  const row = heroRow(tables, id, level);
  return new Map(
    inOrder(tables.TeamFightAttributionConfig).map(([type, { effectType }]) => {
      const base = heroValue(row, type);
      // Only attributes with effectType 1 grow with stars, and the product is rounded down. With a
      // rate of 1.5, a base of 101 gives 151.5 and so 151; other types keep 101.
      return [type, new TeamFightAttribute(type, Math.floor(base * (effectType === 1 ? starRate(star) : 1)))];
    }),
  );
}
