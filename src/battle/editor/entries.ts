/*
 * Builds the list of selectable characters from the configuration tables. Each kind has its own
 * source, which returns ids, icons and unfiltered skills. `editorEntries` joins these in a fixed
 * order, adds type and display name, and drops the skills that `SkillHelp.checkSkillIsNeedEff`
 * rejects. The tables are read anew on each call, and a missing one yields no entries for its
 * kind.
 */
import { type Rows, records } from '../../core/config/rows';
import { GameModules } from '../../core/modules/GameModules';
import { text } from '../../core/text/words';
import { EntityType } from '../entity/BattleEntityData';
import { figureOf } from '../entity/figures';
import { SkillHelp } from '../fight/SkillHelp';

/** A character that can be selected in the editor. */
export interface EditorEntry {
  id: number;
  type: EntityType;
  skills: number[];
  name: string;
  icon: string;
  /** Only for players. */
  subJob?: number;
}

/** Tables of helpers such as pets, and of their skills. */
interface HelperTables {
  PetConfig: Rows<object>;
  PetSoulConfig: Rows<{ activeSkills?: number[] }>;
  BloodlineConfig: Rows<{ skills?: SkillLists }>;
  ElfConfig: Rows<{ skills?: SkillLists }>;
}
type SkillLists = number[][] | Record<string, number[]>;

declare module '../../core/config/rows' {
  interface TableColumns {
    'battle/editor/entries': HelperTables & {
      RoleGenderConfig: Rows<Rows<{ subJob: number; icon?: string }>>;
      RoleKungFuConfig: Rows<{ atkId: number; skillId: number[]; icon?: string }>;
      MonsterConfig: Rows<{ fightSkill?: number[] }>;
      PetSkillConfig: Rows<Rows<{ skill: number }>>;
    };
  }
}
type Found = Omit<EditorEntry, 'type' | 'name'> & { called?: string };

const people = (): Found[] => {
  const { RoleGenderConfig = {}, RoleKungFuConfig = {} } = GameModules.Config;
  return Object.entries(RoleGenderConfig).flatMap(([id, genders]) => {
    const way = RoleKungFuConfig[id];
    // Key 0 and ids without a row in `RoleKungFuConfig` give no entry, so `way` is certain to
    // exist below.
    if (id === '0' || !way) return [];
    const skills = [way.atkId, ...way.skillId];
    // One entry per row in `genders`. They all share the same `skills` array, so copy it before
    // changing it.
    return records(genders).map(({ subJob, icon = way.icon ?? '' }) => ({
      id: Number(id),
      subJob,
      icon,
      skills,
    }));
  });
};

/** One monster per appearance. */
const monsters = (): Found[] => {
  const seen = new Set<string>();
  return Object.entries(GameModules.Config.MonsterConfig ?? {}).flatMap(([key, row]) => {
    const id = Number(key);
    const figure = figureOf(EntityType.Monster, id);
    // The first id with a figure wins. Integer keys are iterated in ascending order, so if 12 and
    // 15 look alike, only 12 is listed.
    if (seen.has(figure)) return [];
    seen.add(figure);
    return [{ id, skills: [...(row?.fightSkill ?? [])], icon: '' }];
  });
};

const helpers = (table: keyof HelperTables, skillsOf: (id: string) => number[]): Found[] =>
  Object.keys(GameModules.Config[table] ?? {}).map((id) => {
    const { name = 0, icon = '' } = GameModules.Config.AssetsConfig?.[id] ?? {};
    return { id: Number(id), skills: skillsOf(id), icon, called: text(name) };
  });
/**
 * Accepts both shapes: [[1, 2], [3]] and { a: [1, 2], b: [3] } each give [1, 2, 3]. A missing row
 * or column gives an empty list.
 */
const allOf = (row: { skills?: SkillLists } = {}): number[] => Object.values(row.skills ?? []).flat();
const petSkills = (id: string): number[] => records(GameModules.Config.PetSkillConfig?.[id]).map(({ skill }) => skill);

/** All characters that can fight, by kind, with their visible skills. */
export function editorEntries(): EditorEntry[] {
  const { Config } = GameModules;
  const kinds: [EntityType, title: string, Found[]][] = [
    [EntityType.Actor, '主角.', people()],
    [EntityType.Monster, '怪物. ', monsters()],
    [EntityType.Pet, '宠.', helpers('PetConfig', petSkills)],
    [EntityType.PetSoul, '兽魂.', helpers('PetSoulConfig', (id) => Config.PetSoulConfig?.[id]?.activeSkills ?? [])],
    [EntityType.Bloodline, '血.', helpers('BloodlineConfig', (id) => allOf(Config.BloodlineConfig?.[id]))],
    [EntityType.Elf, '妖.', helpers('ElfConfig', (id) => allOf(Config.ElfConfig?.[id]))],
  ];
  // Numbers restart at 1 for each kind and count list positions, not ids: if monsters 12 and 20
  // are found, they end in 1 and 2.
  return kinds.flatMap(([type, title, found]) =>
    found.map(({ called = '', skills, ...entry }, i) => ({
      ...entry,
      type,
      name: `${title}${called}${i + 1}`,
      skills: skills.filter(SkillHelp.checkSkillIsNeedEff),
    })),
  );
}
