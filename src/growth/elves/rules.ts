import { type Rows, records } from '../../core/config/rows';
import type { Stack } from '../../ui/rows';
import { type Attributes, addAttributes } from '../../ui/values/attributes';
import type { CallRow } from './summon/draw';
import { type WeaponRow, weaponAttributes } from './weapon';

/** An elf as stored by the server. */
export interface Elf {
  /** Item id. Each elf exists once. */
  id: number;
  star: number;
  /** 1 if awakened, which happens at a certain star. */
  awake: number;
  /** Skill group → level, starting at 0. Groups without an entry are not learnt yet. */
  skillLevel: Record<number, number>;
  /** Slot of its weapon → level. */
  weapon: Record<number, number>;
  /** Current weapon slot. Earlier ones are complete. 0 before the awakening. */
  curInsert: number;
}

/** The player's complete elf data. */
export interface ElfInfo {
  elfData: Elf[];
  /** Line-up slot (starting with 1) → elf. */
  setMap: Record<number, number>;
  fightPlan: number;
  callLevel: number;
  callExp: number;
  /** Number of free summons used today. */
  dailyFree: number;
  /** Number of summons since the last elf of the highest quality. */
  adjustCount: number;
  /** Elves whose collection reward was claimed. */
  rewarded: number[];
}

export interface ElfRow {
  id: number;
  quality: number;
  /** The first one is its main race. */
  races: number[];
  jobs: number[];
  /** Group → skill ids by level. `awakeSkill` is unlocked by the awakening. */
  skills: Record<number, number[]>;
  awakeSkill: Record<number, number[]>;
  /** Item id of the elf's pieces, and their number for a duplicate. */
  piece: Stack;
  headIcon: string;
  icon: string;
  drawShow: string;
  sound?: string;
  tags: number[];
  /** Missing for kinds without a reward. */
  atlasReward?: Stack;
  appearId: number;
  weaponShow: number;
}

interface ElfBase {
  skillLevelCond: number;
  awakeCond: number;
  callOne: Stack;
  callMany: Stack;
  callCount: number;
  /** Preset → the round in which each slot of the line-up acts. */
  fightPlan: Record<number, number[]>;
  /** By quality: universal piece, and result of dismantling. */
  generalPiece: Record<number, number>;
  pieceChange: Record<number, Stack>;
  /** By race: name, and background pictures of elves and weapons. */
  name: Record<number, number>;
  racesBg: Record<number, string>;
  weaponBg: Record<number, string>;
}

interface StarRow {
  star: number;
  attrs: Attributes;
  /** Costs of the next star; empty at the last one. */
  consumes: Stack[];
}

export interface ElfTables {
  ElfConfig?: Rows<ElfRow>;
  ElfBaseConfig?: ElfBase;
  ElfStarUpConfig?: Rows<Rows<StarRow>>;
  ElfCallConfig?: Rows<CallRow>;
  ElfWeaponConfig?: Rows<Rows<WeaponRow>>;
  ElfFieldConfig?: Rows<{ stageLevel: number; openDay: number }>;
  TeamFightHeroConfig?: Rows<Rows<{ spRes: string; cost: number; skill: number[] }>>;
}

/** The item type of elves in `AssetsConfig`, and the number of summons in a multiple one. */
export const [ELF, MANY] = [29, 10];
/** Items: for summons, for weapons, and from dismantled pieces. */
export const [CALL, ESSENCE, DUST] = [173, 175, 174];
export const PLACES = [1, 2, 3, 4, 5] as const;
const FIRST_STAR = 1;

export const kindsOf = ({ ElfConfig }: ElfTables): ElfRow[] => records(ElfConfig);
export const rowOf = (tables: ElfTables, id: number): ElfRow | undefined => tables.ElfConfig?.[id];
export const qualityOf = (tables: ElfTables, id: number): number => rowOf(tables, id)?.quality ?? 0;
export const raceOf = (tables: ElfTables, id: number): number => rowOf(tables, id)?.races[0] ?? 0;

// ---- skills

export enum SkillKind {
  Plain = 0,
  Awakened = 1,
  Main = 2,
}
const KINDS: Record<number, SkillKind> = { 1: SkillKind.Main, 100: SkillKind.Awakened };
export const kindOfGroup = (group: number): SkillKind => KINDS[group] ?? SkillKind.Plain;

const groups = (lists: Record<number, number[]> | undefined): [group: number, ids: number[]][] =>
  Object.entries(lists ?? {}).map(([group, ids]) => [Number(group), ids]);

/** All skill groups. Those unlocked by the awakening come last. */
export const groupsOf = (tables: ElfTables, id: number): [group: number, ids: number[]][] => [
  ...groups(rowOf(tables, id)?.skills),
  ...groups(rowOf(tables, id)?.awakeSkill),
];

export const skillsIn = (tables: ElfTables, id: number, group: number): number[] =>
  groupsOf(tables, id).find(([known]) => known === group)?.[1] ?? [];

/** The current skill of an elf. */
export interface ElfSkill {
  group: number;
  id: number;
  /** Starts with 0, also for locked skills. */
  lv: number;
  type: SkillKind;
  isLocked?: boolean;
}

export const skillsOf = (tables: ElfTables, { id, skillLevel }: Pick<Elf, 'id' | 'skillLevel'>): ElfSkill[] =>
  groupsOf(tables, id).map(([group, ids]) => {
    const lv = skillLevel[group] ?? 0;
    const skill = { group, id: ids[lv] ?? 0, lv, type: kindOfGroup(group) };
    return group in skillLevel ? skill : { ...skill, isLocked: true };
  });

// ---- stars

const starRow = (tables: ElfTables, id: number, star: number): StarRow | undefined =>
  tables.ElfStarUpConfig?.[id]?.[star];

export const isTopStar = (tables: ElfTables, { id, star }: Pick<Elf, 'id' | 'star'>): boolean =>
  !starRow(tables, id, star + 1);

/** Costs of the next star; empty at the last one. */
export const starCosts = (tables: ElfTables, elf: Pick<Elf, 'id' | 'star'>): Stack[] | undefined =>
  isTopStar(tables, elf) ? undefined : starRow(tables, elf.id, elf.star)?.consumes;

export const starAttributes = (tables: ElfTables, id: number, star: number): Attributes =>
  starRow(tables, id, star)?.attrs ?? {};

export const newElf = (tables: ElfTables, id: number): Elf => ({
  id,
  star: FIRST_STAR,
  awake: 0,
  skillLevel: Object.fromEntries(groups(rowOf(tables, id)?.skills).map(([group]) => [group, 0])),
  weapon: {},
  curInsert: 0,
});

/** Adds a star. One of them awakens the elf, and every few stars its skills improve. */
export function rise(tables: ElfTables, elf: Elf): void {
  const { awakeCond = 0, skillLevelCond = 1 } = tables.ElfBaseConfig ?? {};
  elf.star++;
  if (elf.star % skillLevelCond === 0)
    for (const [group, ids] of groups(rowOf(tables, elf.id)?.skills))
      elf.skillLevel[group] = Math.min(ids.length - 1, (elf.skillLevel[group] ?? 0) + 1);
  if (elf.awake || elf.star < awakeCond) return;
  elf.awake = elf.curInsert = 1;
  for (const [group] of groups(rowOf(tables, elf.id)?.awakeSkill)) elf.skillLevel[group] ??= 0;
}

/** Missing own pieces can be replaced by universal ones of the same quality. */
export function substitutes(tables: ElfTables, id: number): Record<number, Stack | undefined> {
  const row = rowOf(tables, id);
  const general = tables.ElfBaseConfig?.generalPiece[row?.quality ?? 0];
  return row && general ? { [row.piece.id]: { id: general, count: 1 } } : {};
}

// ---- attributes

/** Total attributes of all owned elves, independent of the line-up. */
export function allAttributes(tables: ElfTables, elves: readonly Elf[]): Attributes {
  const sum: Attributes = {};
  for (const elf of elves) {
    addAttributes(sum, starAttributes(tables, elf.id, elf.star));
    addAttributes(sum, weaponAttributes(tables, elf));
  }
  return sum;
}
