import { GameModules } from '../../../core/modules/GameModules';
import { say } from '../../../core/text/say';
import { text } from '../../../core/text/words';
import { Util } from '../../../core/util/Util';
import { Tween } from '../../../engine';
import { attrLines, type Detail, DetailPanel, type DetailSlotItem, type SlotData } from '../../../ui/details';
import type { AttrItemData } from '../../../ui/popups/cells/AttrItem';
import { SkillDetailType } from '../../../ui/skills';
import type { Attributes } from '../../../ui/values/attributes';

/** Those of the given attributes that are shown at all; what the map lacks is 0. */
function listed(ids: readonly number[], values: Attributes, always: readonly number[] = []): AttrItemData[] {
  const shown = ids.filter((id) => always.includes(id) || GameModules.Config.AttrConfig?.[id]?.ifShow === 1);
  return shown.map((id) => ({ id, val: values[id] ?? 0, isLight: true, size: 20 }));
}

const ofGems = (values: Attributes) =>
  listed(GameModules.GemModel?.getGemAttrList() ?? Object.keys(values).map(Number), values);

export class OtherPlayerGemDetailPanel extends DetailPanel<[values: Attributes]> {
  protected override describe = (values: Attributes): Detail => ({ title: say('宝石'), attrs: ofGems(values) });
}

export class OtherPlayerAlchemyDetailPanel extends DetailPanel<[values: Attributes]> {
  protected override describe = (values: Attributes): Detail => ({ title: say('丹药'), attrs: ofGems(values) });
}

/** These count for every player, whatever curios there are. */
const CURIOS_ALWAYS = [4, 51, 52, 53, 54, 55, 56];

export class OtherPlayerCuriosDetailPanel extends DetailPanel<[values: Attributes]> {
  protected override describe(values: Attributes): Detail {
    const given = Object.keys(GameModules.CuriosModel?.getCuriosAttrTypeList() ?? {}).map(Number);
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

interface FishSlot {
  id: number;
  attrs: Attributes;
  multi: number;
  skills: number[];
}

const FISH_SLOTS = 10;
// biome-ignore format: by kind of attribute
const FISH_ATTRS = [
  1, 2, 3, 4, 51, 52, 53, 54, 101, 102, 103, 104, 105, 106, 151, 152, 153, 154, 155, 156,
  202, 203, 204, 222, 223, 224, 243, 244, 245, 246,
];

export class OtherPlayerFishDetailPanel extends DetailPanel<
  [fish?: { fishSlot: Record<number, FishSlot | undefined>; attrs: Attributes }]
> {
  protected override describe(fish?: { fishSlot: Record<number, FishSlot | undefined>; attrs: Attributes }) {
    if (!fish) return undefined;
    const entries = Array.from({ length: FISH_SLOTS }, (_, i) => {
      const { id = 0, attrs, multi = 0, skills } = fish.fishSlot[i + 1] ?? {};
      return { id, type: i + 1, notShowName: !id, attr: attrs, value: multi, skills };
    });
    return {
      title: say('垂钓'),
      slots: { cell: 'FishOtherPlayerEquipItemIcon', entries },
      attrs: FISH_ATTRS.map((id) => ({ id, val: fish.attrs[id] ?? 0, isLight: true, size: 20 })),
    };
  }
}

interface Valhalla {
  skillShowInfo: { skillId: number; heroId: number }[];
  totalAttr: Attributes;
}
interface ValhallaFormation {
  attr: Attributes;
  /** Group → level. */
  skills: Record<number, number>;
}

export class OtherPlayerValhallaDetailPanel extends DetailPanel<[heroes: Valhalla, formation?: ValhallaFormation]> {
  protected override describe({ skillShowInfo, totalAttr }: Valhalla, formation?: ValhallaFormation): Detail {
    const places = GameModules.Config.ValhallaBaseConfig?.skillCountLimit ?? skillShowInfo.length;
    const levels = Object.entries(formation?.skills ?? {});
    const attrs = attrLines(formation?.attr);
    return {
      title: say('英灵'),
      skills: {
        entries: Array.from({ length: places }, (_, i) => {
          const shown = skillShowInfo[i];
          if (!shown) return { id: -1, type: -1, skillType: SkillDetailType.Skill, blockClick: true };
          const { quality, type } = GameModules.Config.ValhallaConfig?.[shown.heroId] ?? {};
          return { id: shown.skillId, skillType: SkillDetailType.Skill, quality, type };
        }),
      },
      attrs: attrLines(totalAttr),
      more: levels.length + attrs.length ? { title: say('英灵阵'), attrs, skills: formationSkills(levels) } : undefined,
    };
  }
}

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

interface Artifact {
  uid: string;
  id: number;
  quenchLv: number;
  element: number;
  attr: { level: number; type: number; value: number };
  skillGroup?: number;
  eSkillGroup?: number;
}

const [LEVEL, EMPTY] = [30020021, 30035032];
const QUENCHED = 9;
const LONG_NAME = 7;
const [SMALL, LARGE] = [0.6, 0.7];
const SWITCH = 200;

const qualityOf = ({ id, quenchLv }: Artifact): number =>
  quenchLv > 0 ? QUENCHED : (GameModules.Config.ArtifactConfig?.[id]?.quality ?? 1);

const orbLine = (line: AttrItemData): AttrItemData => ({
  ...line,
  adjustSizeScale: Util.parseAttrName(line.id).length > LONG_NAME ? 0.8 : 1,
});

export class OtherPlayerArtifactDetailPanel extends DetailPanel<
  [artifacts: Record<number, Artifact | undefined>, orb?: { attrMap?: Attributes }]
> {
  private shown = 1;

  protected override OnOpen(...record: typeof this.record): void {
    this.shown = 1;
    super.OnOpen(...record);
  }

  protected override describe(artifacts: Record<number, Artifact | undefined>, orb?: { attrMap?: Attributes }) {
    const artifact = artifacts[this.shown];
    if (!artifact) return undefined;
    const orbs = this.shown === 1 ? attrLines(orb?.attrMap).map(orbLine) : [];
    const { attr } = artifact;
    return {
      title: say('法宝'),
      slots: { entries: [1, 2].map((place) => this.slot(place, artifacts[place])) },
      skill: skillOf(artifact),
      attrs: [
        { id: attr.type, val: attr.value, isLight: true, size: 20 },
        ...(artifact.quenchLv ? attrLines(GameModules.ArtifactModel?.getQuenchAttrByData(artifact)).slice(0, 1) : []),
        ...(GameModules.ArtifactModel?.getArtifactAttrListByData(artifact, 0, true, false) ?? []),
      ],
      more: orbs.length ? { title: say('宝珠'), attrs: orbs } : undefined,
    };
  }

  private slot(place: number, artifact: Artifact | undefined): SlotData {
    const isShown = place === this.shown;
    return {
      id: artifact?.id,
      quality: artifact && qualityOf(artifact),
      level: text(LEVEL, artifact?.attr.level),
      name: artifact ? undefined : text(EMPTY),
      scale: isShown ? 1 : SMALL / LARGE,
      alpha: isShown ? 1 : 0.5,
      tap: () => this.switchTo(place),
    };
  }

  private switchTo(place: number): void {
    if (place === this.shown || !this.record[0][place]) return;
    this.shown = place;
    this.show();
    this.scroller.stopAnimation();
    this.scroller.viewport!.scrollV = 0;
    this.slotList.children.forEach((cell, i) => {
      const { iconGroup } = cell as DetailSlotItem;
      const [from, to] = i + 1 === place ? [SMALL / LARGE, 1] : [1, SMALL / LARGE];
      Object.assign(iconGroup, { scaleX: from, scaleY: from, alpha: i + 1 === place ? 0.5 : 1 });
      Tween.get(iconGroup, { override: true }).to({ scaleX: to, scaleY: to, alpha: i + 1 === place ? 1 : 0.5 }, SWITCH);
    });
  }
}

/** The forged skill and, below it, that of the element. */
function skillOf({ skillGroup, eSkillGroup, quenchLv, id }: Artifact): Detail['skill'] {
  const quality = GameModules.Config.ArtifactConfig?.[id]?.quality ?? 1;
  const forged = skillGroup ? GameModules.Config.ArtifactSkillDescConfig?.[skillGroup]?.[quality]?.desc : undefined;
  const element = eSkillGroup
    ? GameModules.Config.ArtifactElementSkillConfig?.[eSkillGroup]?.[quenchLv]?.skillId
    : undefined;
  const row = GameModules.Config.SkillConfig?.[element ?? 0];
  const lines = [forged, row?.desc].filter((line) => line !== undefined).map((line) => text(line));
  return lines.length ? { name: row ? text(row.skillName) : '', desc: lines.join('<br>') } : undefined;
}
