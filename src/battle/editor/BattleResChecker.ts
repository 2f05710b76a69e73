/*
 * Compares the configuration tables with the available files and writes what is missing to the
 * console; nothing is returned. CheckAllModelAnim gathers figure files and the animations they
 * need, first for roles and clothes, then for monsters and pets, and CheckSingle loads each figure
 * to look for them. chechRes is a separate entry that looks up effect and buff files by name
 * without loading them.
 */
import { type Rows, records } from '../../core/config/rows';
import { GameModules } from '../../core/modules/GameModules';
import { resources } from '../../engine';
import type { AppearanceRow, AssetsRow, FashionRow } from '../../ui/rows';
import { SpineHelper } from '../../ui/spine';
import { appearanceOf } from '../../ui/spine/avatarParts';
import { ActionAnimTable } from '../entity/ActionAnimTable';
import { EntityType } from '../entity/BattleEntityData';
import { figureOf } from '../entity/figures';
import type { BuffRow } from '../fight/buffRows';
import { type EffectRow, SkillAtkType, SkillHelp, skillOf } from '../fight/SkillHelp';

declare module '../../core/config/rows' {
  interface TableColumns {
    'battle/editor/BattleResChecker': {
      RoleGenderConfig: Rows<Rows<{ faceShow: number }>>;
      AssetsConfig: Rows<AssetsRow>;
      FashionConfig: Rows<FashionRow>;
      MonsterConfig: Rows<{ fightSkill?: number[] }>;
      PetConfig: Rows<object>;
      PetSkillConfig: Rows<Rows<{ skill: number }>>;
      EffectConfig: Rows<Rows<Rows<EffectRow>>>;
      SkillEffectConfig: Rows<BuffRow>;
    };
  }
}

/**
 * Takes the first animation name listed for each action; further names in the table are not
 * required.
 */
const usual = (...actions: number[]): string[] => actions.map((action) => ActionAnimTable[action][0]);

const DASH = 'dash_normal';
const PERSON = [
  ...['m_attack_1_a', 'm_attack_2_a', 'm_attack_3_a', 'm_attack_4_a', 'm_move_1_fj', DASH],
  ...usual(101, 102, 103, 104, 105, 3, 4),
];
const CREATURE = usual(0, 1, 3, 4, 2);
/** Attack type of a skill → animations that its user needs. */
const BY_SKILL: Record<SkillAtkType, readonly string[]> = {
  [SkillAtkType.chongfeng]: [...CREATURE, DASH],
  [SkillAtkType.center]: [...CREATURE, DASH],
  [SkillAtkType.yuancheng]: CREATURE,
  [SkillAtkType.xulichongci]: [...CREATURE, DASH, 'attack_before_normal'],
};
const CLOTHES = 3;
const BODY = 2;

/** Developer tool: logs missing figures and animations used in fights. */
export class BattleResChecker {
  static async CheckAllModelAnim(): Promise<void> {
    console.log('开始检查动作');
    // Awaited before the next check starts, so the messages of the two groups do not mix.
    await BattleResChecker.getRoleCheckAppear(PERSON);
    await BattleResChecker.getMonCheckAppear();
  }

  static async getRoleCheckAppear(animations: readonly string[]): Promise<void> {
    const { RoleGenderConfig, AssetsConfig, FashionConfig } = GameModules.Config;
    // The table has two levels, and both are flattened into one list of faces.
    const faces = records(RoleGenderConfig).flatMap((genders) => records(genders).map(({ faceShow }) => faceShow));
    const files = faces.map((face) => appearanceOf(face).appearance);
    for (const { type, subType, param = 0 } of records(AssetsConfig)) {
      // `param` is the key into FashionConfig, so rows without it lead to no clothes.
      if (type !== CLOTHES || !param) continue;
      const { appearance, extraRes, wuqiEff }: Partial<AppearanceRow> = appearanceOf(
        FashionConfig?.[param]?.appearIds[0],
      );
      // Adds a second file that depends on the kind of clothes. For an appearance 'x', subtype 2
      // adds 'x_b'; other subtypes add 'x_h' if there is an extra resource, or else the file in
      // `wuqiEff`, which may be absent.
      files.push(appearance, subType === BODY ? `${appearance}_b` : extraRes ? `${appearance}_h` : wuqiEff);
    }
    // The set avoids loading a shared file twice, and absent names are skipped.
    for (const file of new Set(files)) if (file) await BattleResChecker.CheckSingle(file, animations);
  }

  static async getMonCheckAppear(): Promise<void> {
    const { MonsterConfig, PetConfig, PetSkillConfig } = GameModules.Config;
    // Brings both kinds of user into one form: monsters carry their skills in their own row, while
    // those of pets come from a table of their own.
    const users: [EntityType, id: string, skills: number[]][] = [
      ...Object.entries(MonsterConfig ?? {}).map(
        ([id, row]) => [EntityType.Monster, id, row?.fightSkill ?? []] as [EntityType, string, number[]],
      ),
      ...Object.keys(PetConfig ?? {}).map(
        (id) =>
          [EntityType.Pet, id, records(PetSkillConfig?.[id]).map(({ skill }) => skill)] as [
            EntityType,
            string,
            number[],
          ],
      ),
    ];
    // Grouped by file because several characters can share a figure. Their needs are merged: if
    // one needs just CREATURE and another also DASH, the file is loaded once and checked for both.
    const needs = new Map<string, Set<string>>();
    for (const [type, id, skills] of users) {
      const file = figureOf(type, Number(id));
      const needed = needs.get(file) ?? new Set();
      // Stored before the skills are examined, so a figure whose user has no relevant skill is
      // still checked for its existence.
      needs.set(file, needed);
      // An effect without an attack type counts as `chongfeng`, and a type not listed in BY_SKILL
      // adds no animation.
      for (const skill of skills.filter(SkillHelp.checkSkillIsNeedEff))
        for (const { atkType } of BattleResChecker.looksOf(skill))
          for (const name of BY_SKILL[atkType ?? SkillAtkType.chongfeng] ?? []) needed.add(name);
    }
    for (const [file, animations] of needs) await BattleResChecker.CheckSingle(file, [...animations]);
  }

  private static looksOf(skill: number): EffectRow[] {
    // Goes from the skill to its effect id and from there to the effect rows, which lie two levels
    // deeper. A skill without an effect id is looked up under 0.
    const byWeapon = GameModules.Config.EffectConfig?.[skillOf(skill)?.effectId ?? 0];
    return records(byWeapon).flatMap((rows) => records(rows));
  }

  static async CheckSingle(file: string, animations: readonly string[]): Promise<void> {
    // A file without figure data is not even created; the null leads to the message about a
    // missing file below.
    const figure = SpineHelper.dataOf(file) ? SpineHelper.createAsyncSpine(file) : null;
    // Turns a failed load into false, so that one broken file is reported and the check goes on
    // with the next.
    const isThere = await figure?.loadEnsure().then(
      () => true,
      () => false,
    );
    if (!figure || !isThere) console.log(`缺少文件：${file}`);
    else for (const name of animations) if (!figure.hasAnimation(name)) console.log(`文件：${file} 缺少动作:${name}`);
  }

  /** Checks the files of effects and buffs. */
  static chechRes(): void {
    const tell = (files: readonly (string | undefined)[]): void => {
      // Reports a file once, even if many effects use it, and skips the optional fields that are
      // not set.
      for (const file of new Set(files)) if (file && !resources.has(`${file}_png`)) console.log(file);
    };
    const looks = records(GameModules.Config.EffectConfig).flatMap((byWeapon) =>
      records(byWeapon).flatMap((rows) => records(rows)),
    );
    // Printed even if nothing is missing, so an empty section shows that the check has run.
    console.log('缺少文件');
    tell(
      looks.flatMap(({ shotAnim, flyImg, atkSpec, becastEff }) => [
        shotAnim,
        flyImg?.file,
        atkSpec?.file,
        ...(becastEff?.files ?? []),
      ]),
    );
    console.log('buff缺少文件');
    tell(
      records(GameModules.Config.SkillEffectConfig).flatMap(({ hitEffs = [], lastEffs = [], endEff }) => [
        ...hitEffs,
        ...lastEffs,
        endEff,
      ]),
    );
  }
}
