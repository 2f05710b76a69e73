/*
 * Describes another player's spirit, wings and elves for the shared detail panel. Each `describe`
 * turns a record into plain display data, taking looks from the config tables and attributes from
 * the models or the record itself. The elf panel also reacts to taps, using the elf that its
 * `describe` put into the slot entry.
 */
import { GameModules } from '../../../core/modules/GameModules';
import { ResDataPath } from '../../../core/resources/ResDataPath';
import { say } from '../../../core/text/say';
import { text } from '../../../core/text/words';
import type { ItemTapEvent, TileLayout } from '../../../engine';
import type { Elf } from '../../../growth/elves/rules';
import { attrLines, type Detail, DetailPanel, itemName } from '../../../ui/details';
import type { AttrItemData } from '../../../ui/popups/cells/AttrItem';
import { QualityUtil } from '../../../ui/values/QualityUtil';
import { openWindow } from '../../../ui/windows';
import type { FormationInfo } from '../../formation/rules';
import type { SpiritInfo } from '../../spirit/rules';
import type { Elves } from '../detail';

const RANK = 30020166; // 第{0}阶
const GRADE = 30030032; // 阶
const WITHIN_GRADE = 30030033; // 级

export class OtherPlayerSpiritDetailPanel extends DetailPanel<[spirit: SpiritInfo]> {
  protected override describe(spirit: SpiritInfo): Detail {
    // The rank is part of the name: rank 2 gives the item name followed by `·第2阶`.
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
    // Grade 3 and level 5 are appended to the item name as `·3阶5级`.
    const { equippedId: id, grade, level } = wings;
    // Some wings have no `appearId`. Those are shown by the picture of the item instead of an
    // animated figure, so one of `figure` and `picture` is set.
    const appearId = GameModules.Config.FormationConfig?.[id]?.appearId;
    return {
      title: say('羽翼'),
      figure: appearId,
      picture: appearId ? undefined : ResDataPath.GetImgByID(id),
      scale: 1.2,
      lower: 140,
      name: `${itemName(id)}·${grade}${text(GRADE)}${level}${text(WITHIN_GRADE)}`,
      quality: QualityUtil.getItemQualityById(id),
      attrs: attrLines(GameModules.FormationModel.getAttrByInfo(wings)),
    };
  }
}

export class OtherPlayerElfDetailPanel extends DetailPanel<[elves: Elves]> {
  protected override initUI(): void {
    this._AddItemClick(this.slotList, ({ item }: ItemTapEvent) => {
      // Empty slots carry no `hero`, so a tap on them does nothing.
      const { hero } = item as { hero?: Elf };
      if (hero) openWindow('ElfPickHeroDetailPanel', hero);
    });
    // Elves can be higher than their slots.
    (this.slotList.layout as TileLayout).paddingTop = 32;
  }

  protected override describe({ attrMap, fightPlan = 1, setMap }: Elves): Detail {
    // An unknown plan gives an empty list, which leaves `round` undefined in the slots but still
    // shows the elves.
    const plan = GameModules.Config.ElfBaseConfig?.fightPlan[fightPlan] ?? [];
    const attrs: AttrItemData[] = attrLines(attrMap);
    const entries = [1, 2, 3, 4, 5].map((slotId) => {
      // `setMap` counts from 1 but `plan` from 0: slot 3 takes `setMap[3]` and `plan[2]`.
      const hero = setMap[slotId];
      const state = { isUnlock: true, isAwake: hero?.awake === 1, showAdd: false };
      // The id -1 marks an empty slot. `hero` is passed along because the tap handler reads it
      // from the entry.
      return { id: hero?.id ?? -1, round: plan[slotId - 1], slotId, hero, ...state };
    });
    return { title: say('妖灵'), slots: { cell: 'ElfPickSlotItem', entries, columns: 3 }, attrs };
  }
}
