import { type Rows, records } from '../../core/config/rows';
import { GameModules } from '../../core/modules/GameModules';
import { Util } from '../../core/util/Util';
import { EntityType } from '../entity/BattleEntityData';
import { figureOf } from '../entity/figures';
import { SkillHelp } from '../fight/SkillHelp';

/** Somebody whom the editor can let fight. */
export interface EditorEntry {
  id: number;
  type: EntityType;
  skills: number[];
  name: string;
  icon: string;
  /** Of people only. */
  subJob?: number;
}

interface HelperRow {
  activeSkills?: number[];
  skills?: number[][] | Record<string, number[]>;
}

declare module '../../core/config/rows' {
  interface TableColumns {
    'battle/editor/entries': {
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
    if (id === '0' || !way) return [];
    const skills = [way.atkId, ...way.skillId];
    return records(genders).map(({ subJob, icon = way.icon ?? '' }) => ({
      id: Number(id),
      subJob,
      icon,
      skills,
    }));
  });
};

/** One of each look. */
const monsters = (): Found[] => {
  const seen = new Set<string>();
  return Object.entries(GameModules.Config.MonsterConfig ?? {}).flatMap(([key, row]) => {
    const id = Number(key);
    const figure = figureOf(EntityType.Monster, id);
    if (seen.has(figure)) return [];
    seen.add(figure);
    return [{ id, skills: [...(row?.fightSkill ?? [])], icon: '' }];
  });
};

const helpers = (table: string, skillsOf: (row: HelperRow, id: string) => number[]): Found[] =>
  Object.entries((GameModules.Config as Record<string, Record<string, HelperRow> | undefined>)[table] ?? {}).map(
    ([id, row]) => {
      const { name = 0, icon = '' } = GameModules.Config.AssetsConfig?.[id] ?? {};
      return { id: Number(id), skills: skillsOf(row, id), icon, called: Util.ConvertLanguageToText(name) };
    },
  );
const allOf = ({ skills = [] }: HelperRow): number[] => Object.values(skills).flat();
const petSkills = (_: HelperRow, id: string): number[] =>
  records(GameModules.Config.PetSkillConfig?.[id]).map(({ skill }) => skill);

/** Everybody who can fight, kind by kind, with the skills that one can see. */
export function editorEntries(): EditorEntry[] {
  const kinds: [EntityType, title: string, Found[]][] = [
    [EntityType.Actor, '主角.', people()],
    [EntityType.Monster, '怪物. ', monsters()],
    [EntityType.Pet, '宠.', helpers('PetConfig', petSkills)],
    [EntityType.PetSoul, '兽魂.', helpers('PetSoulConfig', ({ activeSkills = [] }) => activeSkills)],
    [EntityType.Bloodline, '血.', helpers('BloodlineConfig', allOf)],
    [EntityType.Elf, '妖.', helpers('ElfConfig', allOf)],
  ];
  return kinds.flatMap(([type, title, found]) =>
    found.map(({ called = '', skills, ...entry }, i) => ({
      ...entry,
      type,
      name: `${title}${called}${i + 1}`,
      skills: skills.filter(SkillHelp.checkSkillIsNeedEff),
    })),
  );
}
