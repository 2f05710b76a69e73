import { GameConst } from '../../../core/constants/GameConst';
import { GameModules } from '../../../core/modules/GameModules';
import { say } from '../../../core/text/say';
import { attrLines, type Detail, DetailPanel, itemName } from '../../../ui/details';
import { text } from '../../../ui/details/DetailPanel';
import type { AttrItemData } from '../../../ui/popups/cells/AttrItem';
import { SkillDetailType } from '../../../ui/skills';
import { type Attributes, addAttributes } from '../../../ui/values/attributes';
import { QualityUtil } from '../../../ui/values/QualityUtil';
import { openWindow } from '../../../ui/windows';
import type { FormationInfo } from '../../formation/rules';
import type { SpiritInfo } from '../../spirit/rules';

const [LEVEL, RANK, GRADE, WITHIN_GRADE, STARS] = [30020021, 30020166, 30030032, 30030033, 30030648];
/** The main pet stands in the middle. */
const PLACES = [1, 0, 2];
const MAIN = 0.65;
const BESIDE = 0.45;
const STAR_COLOR = '#d85a19';

interface Pet {
  id: number;
  level: number;
  passiveSkills?: number[];
}

const descOf = (skill: number | undefined): string => text(GameModules.Config.SkillConfig?.[skill ?? 0]?.desc ?? 0);

/** The skill of a pet is as high as the pet's level has opened it. */
function petSkill({ id, level }: Pet): Detail['skill'] {
  const entries = GameModules.Config.PetSkillConfig?.[id] ?? {};
  const reached = Object.values(entries).filter((entry) => entry && entry.petLevel <= level);
  const step = reached.at(-1)?.level ?? 1;
  const { skill, extraSkill } = entries[step] ?? {};
  const row = GameModules.Config.SkillConfig?.[skill ?? 0];
  return row && { name: `${text(row.skillName)}(${text(LEVEL, step)})`, desc: descOf(skill) + descOf(extraSkill) };
}

/** What the pets that fight give the player: each a share of its own attributes, rounded down. */
export function petAttributes(pets: readonly (Pet | null | undefined)[]): Attributes {
  const sum: Attributes = {};
  for (const place of PLACES) {
    const pet = pets[place];
    const row = GameModules.Config.PetConfig?.[pet?.id ?? 0];
    if (!pet || !row) continue;
    const share = (GameModules.Config.PetBaseConfig?.fightAttrsRate[place] ?? 0) / GameConst.PERCENT_RATE;
    for (const [id, base] of Object.entries(row.attrs)) {
      const grown = base + (row.attrsUp[id] ?? 0) * Math.max(0, pet.level - 1);
      const value = GameModules.PetModel?.addLevelPercent(grown, Math.max(0, pet.level)) ?? grown;
      addAttributes(sum, { [id]: Math.floor(value * share) });
    }
  }
  return sum;
}

export class OtherPlayerPetDetailPanel extends DetailPanel<[pets: (Pet | null)[]]> {
  protected override describe(pets: (Pet | null)[]): Detail {
    const [main] = pets;
    const slot = (place: number) => {
      const pet = pets[place];
      const quality = GameModules.Config.PetConfig?.[pet?.id ?? 0]?.quality;
      return { id: pet?.id, quality, level: text(LEVEL, pet?.level), scale: place ? BESIDE / MAIN : 1 };
    };
    return {
      title: say('灵宠'),
      slots: { entries: PLACES.map(slot) },
      skill: main ? petSkill(main) : undefined,
      skills: {
        entries: (main?.passiveSkills ?? []).map((id) => {
          const { quality, type } = GameModules.Config.PetPassiveSkillConfig?.[id] ?? {};
          return { id, skillType: SkillDetailType.Skill, quality, type };
        }),
      },
      attrs: attrLines(petAttributes(pets)),
    };
  }
}

interface PetSouls {
  petSouls: ({ id: number } | null)[];
  attr: Attributes;
  mainData?: object;
}

export class OtherPlayerPetSoulDetailPanel extends DetailPanel<[souls?: PetSouls]> {
  protected override describe(souls?: PetSouls): Detail {
    const { petSouls = [], attr, mainData } = souls ?? {};
    const skills = (mainData && GameModules.PetSoulModel?.getSkillDataListByData(mainData, false)) ?? [];
    return {
      title: say('宠魂'),
      slots: { entries: petSouls.map((soul) => ({ id: soul?.id })) },
      skills: {
        cell: 'PetSoulInfoWashSkillItem',
        entries: skills.map((skill: object) => ({ ...skill, isLight: true })),
      },
      attrs: attrLines(attr),
    };
  }
}

interface Mount {
  id: number;
  level: number;
  star: number;
  skills?: { id: number; quality: number; level: number }[];
}

function mountSkill(mount: Mount): Detail['skill'] {
  const skill = GameModules.MountModel?.GetMountSkillByData(mount);
  const row = skill && GameModules.Config.SkillConfig?.[skill.id];
  if (!row) return undefined;
  const state =
    skill.level > 0 ? `(${text(LEVEL, skill.level)})` : `<font color=${STAR_COLOR}>${text(STARS, skill.star)}</font>`;
  return { name: text(row.skillName), desc: state + text(row.desc) };
}

export class OtherPlayerSwordDetailPanel extends DetailPanel<[mount: Mount]> {
  protected override describe(mount: Mount): Detail {
    const { id, level, star, skills = [] } = mount;
    return {
      title: say('坐骑'),
      name: `${text(LEVEL, level)} ${itemName(id)}`,
      quality: QualityUtil.getItemQualityById(id),
      slots: { entries: [{ id, level: '★'.repeat(star), name: '' }] },
      skill: mountSkill(mount),
      skills: {
        entries: Array.from({ length: GameConst.MOUNT_PASSIVE_SKILL_COUNT }, (_, i) => {
          const { id = -1, quality, level } = skills[i] ?? {};
          return { id, skillType: SkillDetailType.Mount, quality, showLevel: level };
        }),
      },
      attrs: GameModules.MountModel?.CreateMountAttrList(mount).map((line: object) => ({
        ...line,
        size: 20,
        isLight: true,
      })),
    };
  }
}

export class OtherPlayerSpiritDetailPanel extends DetailPanel<[spirit: SpiritInfo]> {
  protected override describe(spirit: SpiritInfo): Detail {
    const { id, rank } = spirit;
    return {
      title: say('灵伴'),
      figure: GameModules.Config.SpiritConfig?.[id]?.appearId,
      name: `${itemName(id)}·${text(RANK, rank)}`,
      quality: QualityUtil.getItemQualityById(id),
      attrs: attrLines(GameModules.SpiritModel.GetAttrByInfo(spirit)),
    };
  }
}

export class OtherPlayerFormationDetailPanel extends DetailPanel<[wings: FormationInfo]> {
  protected override describe(wings: FormationInfo): Detail {
    const { equippedId: id, grade, level } = wings;
    return {
      title: say('羽翼'),
      figure: GameModules.Config.FormationConfig?.[id]?.appearId,
      name: `${itemName(id)}·${grade}${text(GRADE)}${level}${text(WITHIN_GRADE)}`,
      quality: QualityUtil.getItemQualityById(id),
      attrs: attrLines(GameModules.FormationModel.getAttrByInfo(wings)),
    };
  }
}

interface Bloodline {
  id: number;
  tierLv: number;
  refineList: { star: number; attrs: Attributes }[];
}

export class OtherPlayerBloodlineDetailPanel extends DetailPanel<[bloodline: Bloodline]> {
  protected override describe(bloodline: Bloodline): Detail {
    GameModules.BloodlineModel?.parseBloodlineData(bloodline);
    const {
      id,
      tierLv,
      refineList,
      quality = 1,
      refineMaxLevel = tierLv,
    } = bloodline as Bloodline & {
      quality?: number;
      refineMaxLevel?: number;
    };
    const sum: Attributes = {};
    for (const { attrs } of refineList) addAttributes(sum, attrs);
    addAttributes(sum, GameModules.Config.BloodlineGradeConfig?.[quality]?.[tierLv]?.attrs);
    return {
      title: say('血脉'),
      figure: GameModules.Config.BloodlineConfig?.[id]?.appearId,
      name: itemName(id),
      quality,
      slots: {
        entries: [
          { id, quality, level: text(RANK, Math.min(tierLv, refineMaxLevel)), name: '' },
          ...refineList.map(({ star }) => ({ id, quality, level: `${star}/${refineMaxLevel}`, name: '' })),
        ],
      },
      skills: {
        cell: 'BloodlineSkillCell',
        entries: GameModules.BloodlineModel?.getBloodlineSkillListInfoByIdAndTier(id, tierLv) ?? [],
      },
      attrs: attrLines(sum),
    };
  }
}

interface Elves {
  attrMap: Attributes;
  fightPlan?: number;
  /** By place, from 1 on. */
  setMap: Record<number, { id: number; awake: number } | undefined>;
}

export class OtherPlayerElfDetailPanel extends DetailPanel<[elves: Elves]> {
  protected override describe({ attrMap, fightPlan = 1, setMap }: Elves): Detail {
    const plan = GameModules.Config.ElfBaseConfig?.fightPlan[fightPlan] ?? [];
    const attrs: AttrItemData[] = attrLines(attrMap);
    const entries = [1, 2, 3, 4, 5].map((slotId) => {
      const hero = setMap[slotId];
      return {
        id: hero?.id ?? -1,
        round: plan[slotId - 1],
        level: `${plan[slotId - 1] ?? ''}`,
        slotId,
        isUnlock: true,
        showAdd: false,
        isAwake: hero?.awake === 1,
        tap: () => {
          if (hero) openWindow('ElfPickHeroDetailPanel', hero);
        },
      };
    });
    return { title: say('妖灵'), slots: { entries }, attrs };
  }
}
