/*
 * Describes another player's gems, pills, curios, fishing gear and heroes for the shared detail
 * panel. The main difference is which attributes appear: `listed` picks from a set of ids by the
 * config, the fishing panel uses a fixed order of its own, and the heroes show whatever the record
 * contains. Models and tables may be absent, so the lookups have fallbacks.
 */
import { GameModules } from '../../../core/modules/GameModules';
import { say } from '../../../core/text/say';
import { attrLines, type Detail, DetailPanel } from '../../../ui/details';
import type { AttrItemData } from '../../../ui/popups/cells/AttrItem';
import { SkillDetailType } from '../../../ui/skills';
import type { Attributes } from '../../../ui/values/attributes';
import type { FishingGear, Valhalla, ValhallaFormation } from '../detail';

/** Displayable attributes among `ids`. Missing values count as 0. */
function listed(ids: readonly number[], values: Attributes, always: readonly number[] = []): AttrItemData[] {
  // An id without a config row is dropped even if it is in `always`; that list overrides `ifShow`
  // alone. The order of `ids` is kept.
  const shown = ids.filter((id) => {
    const row = GameModules.Config.AttrConfig?.[id];
    return row && (always.includes(id) || row.ifShow === 1);
  });
  return shown.map((id) => ({ id, val: values[id] ?? 0, isLight: true, size: 20 }));
}

/**
 * Without `GemModel` the ids come from the player's own values, so attributes that he lacks are
 * not listed as 0.
 */
const ofGems = (values: Attributes) =>
  listed(GameModules.GemModel?.getGemAttrList() ?? Object.keys(values).map(Number), values);

export class OtherPlayerGemDetailPanel extends DetailPanel<[values: Attributes]> {
  /**
   * As a field, the function is assigned after the base constructor has finished, so that
   * constructor must not call `describe`.
   */
  protected override describe = (values: Attributes): Detail => ({ title: say('宝石'), attrs: ofGems(values) });
}

export class OtherPlayerAlchemyDetailPanel extends DetailPanel<[values: Attributes]> {
  protected override describe = (values: Attributes): Detail => ({ title: say('丹药'), attrs: ofGems(values) });
}

/** Attributes shown for every player, even without curios. */
const CURIOS_ALWAYS = [4, 51, 52, 53, 54, 55, 56];

export class OtherPlayerCuriosDetailPanel extends DetailPanel<[values: Attributes]> {
  protected override describe(values: Attributes): Detail {
    // The ids are the keys of the returned map: `{ 51: 1, 1: 1 }` gives 1 and 51.
    const given = Object.keys(GameModules.CuriosModel?.getCuriosAttrTypeList() ?? {}).map(Number);
    // The set removes ids that are in both lists. As it keeps insertion order, the ids are sorted
    // below: 1 and 51 joined with the fixed ones become 1, 4, 51, 52 and so on.
    const ids = new Set([...given, ...CURIOS_ALWAYS]);
    return {
      title: say('秘宝'),
      attrs: listed(
        [...ids].sort((a, b) => a - b),
        values,
        CURIOS_ALWAYS,
      ),
    };
  }
}

const FISH_SLOTS = 10;
// biome-ignore format: by kind of attribute
const FISH_ATTRS = [
  1, 2, 3, 4, 51, 52, 53, 54, 101, 102, 103, 104, 105, 106, 151, 152, 153, 154, 155, 156,
  202, 203, 204, 222, 223, 224, 243, 244, 245, 246,
];

export class OtherPlayerFishDetailPanel extends DetailPanel<[fish?: FishingGear]> {
  protected override describe(fish?: FishingGear) {
    // Without a record there is nothing to describe, unlike a record with empty slots, which still
    // shows ten places.
    if (!fish) return undefined;
    const entries = Array.from({ length: FISH_SLOTS }, (_, i) => {
      // Slots are numbered from 1, so index 0 reads slot 1. An empty one gets id 0, which also
      // hides its name.
      const { id = 0, attrs, multi = 0, skills } = fish.fishSlot[i + 1] ?? {};
      return { id, type: i + 1, notShowName: !id, attr: attrs, value: multi, skills };
    });
    return {
      title: say('垂钓'),
      slots: { cell: 'FishOtherPlayerEquipItemIcon', entries },
      attrs: FISH_ATTRS.filter((id) => GameModules.Config.AttrConfig?.[id]).map((id) => ({
        id,
        val: fish.attrs[id] ?? 0,
        isLight: true,
        size: 20,
      })),
    };
  }
}

export class OtherPlayerValhallaDetailPanel extends DetailPanel<[heroes: Valhalla, formation?: ValhallaFormation]> {
  protected override describe({ skillShowInfo, totalAttr }: Valhalla, formation?: ValhallaFormation): Detail {
    // The config fixes the number of places. With a limit of 4 and 2 skills, two empty places
    // follow; skills beyond the limit are not shown.
    const places = GameModules.Config.ValhallaBaseConfig?.skillCountLimit ?? skillShowInfo.length;
    // Either formation skills or formation attributes are enough to show the second group; with
    // neither, it is left out.
    const levels = Object.entries(formation?.skills ?? {});
    const attrs = attrLines(formation?.attr);
    return {
      title: say('英灵'),
      skills: {
        entries: Array.from({ length: places }, (_, i) => {
          const shown = skillShowInfo[i];
          // Marks an empty place with the id -1 and blocks taps on it.
          if (!shown) return { id: -1, type: -1, skillType: SkillDetailType.Skill, blockClick: true };
          const { quality, type } = GameModules.Config.ValhallaConfig?.[shown.heroId] ?? {};
          return { id: shown.skillId, skillType: SkillDetailType.Skill, quality, type };
        }),
      },
      attrs: attrLines(totalAttr),
      more: levels.length + attrs.length ? { title: say('灵阵'), attrs, skills: formationSkills(levels) } : undefined,
    };
  }
}

/**
 * Defined below the class that uses it, which works because `describe` runs after the module has
 * loaded. Object keys are strings, so the group is turned back into a number.
 */
const formationSkills = (levels: [group: string, level: number][]) => ({
  cell: 'ValhallaFormationSkillItem',
  entries: levels.map(([group, level]) => ({
    skillGroupId: Number(group),
    level,
    showElement: true,
    id: Number(group),
    skillType: SkillDetailType.ValhallaFormation,
    showLevel: level,
  })),
});
