import { GameConst } from '../../../core/constants/GameConst';
import { GameModules } from '../../../core/modules/GameModules';
import { say } from '../../../core/text/say';
import { text } from '../../../core/text/words';
import { attrLines, type Detail, DetailPanel, itemName } from '../../../ui/details';
import type { AttrItemData } from '../../../ui/popups/cells/AttrItem';
import { SkillDetailType } from '../../../ui/skills';
import type { Attributes } from '../../../ui/values/attributes';
import { QualityUtil } from '../../../ui/values/QualityUtil';
import { openWindow } from '../../../ui/windows';
import type { FormationInfo } from '../../formation/rules';
import type { SpiritInfo } from '../../spirit/rules';

const [LEVEL, RANK, GRADE, WITHIN_GRADE, STARS] = [30020021, 30020166, 30030032, 30030033, 30030648];
const STAR_COLOR = '#d85a19';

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
