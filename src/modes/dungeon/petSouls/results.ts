/*
 * Fills the three windows that can end an attempt to catch a soul: the caught soul, the items
 * given in its place, and the soul that ran away. The first receives a `PetSoul` on opening, looks
 * up its config row and combines both with values from `PetSoulModel` to draw quality, attributes
 * and skills. The second adds a soul and a line of text to the reward list that `GetRewardView`
 * handles. The third only plays an animation and closes on a tap on its background.
 */
import { GameModules } from '../../../core/modules/GameModules';
import { registry } from '../../../core/modules/registry';
import { ResDataPath } from '../../../core/resources/ResDataPath';
import { text } from '../../../core/text/words';
import { Util } from '../../../core/util/Util';
import { BaseEuiView } from '../../../core/view/BaseEuiView';
import type { PetSoul } from '../../../growth/petSouls/rules';
import { GetRewardView } from '../../../ui/popups/rewards/GetRewardView';
import { playShowcase } from '../../../ui/popups/showcase/Showcase';
import type { Stack } from '../../../ui/rows';
import { playIn, showStanding } from '../../../ui/spine';
import { GameUtil } from '../../../ui/values/GameUtil';
import { QualityUtil } from '../../../ui/values/QualityUtil';
import { soulLook } from './cells';

const NOT_CAUGHT = 30108043; // 它没有跟你走
const TURNED = 30037030; // 已有这个宠魂，化为以下物品

export interface DungeonPetSoulCatchResultView extends DungeonPetSoulCatchResultViewSkin {}
/** Shows the caught soul. Without one, tells the player that the attempts are used up. */
export class DungeonPetSoulCatchResultView extends BaseEuiView {
  static override VIEW_POP_ANIMATION_SHOW = false;

  protected override initUI(): void {
    this._AddClick(this.bg, this.CloseSelf);
    this.labFailedDesc.text = text(NOT_CAUGHT);
  }

  protected override OnOpen(soul?: PetSoul | null): void {
    // A soul whose id has no config row counts as no soul: `row` is then undefined and the failed
    // group is shown.
    const row = soul && GameModules.Config.PetSoulConfig?.[soul.id];
    this.groupFailed.visible = !row;
    this.groupSuccess.visible = !!row;
    // The code below needs both values, so the failed case ends here and leaves the success group
    // unfilled.
    if (!soul || !row) {
      playIn(this.failedSp);
      return;
    }
    const { PetSoulModel: model, Config } = GameModules;
    const consts = registry.get('PetSoulModel')?.Const;
    this.qualityIcon.source = ResDataPath.GetQualityIconBg(row.quality);
    this.elementIcon.source = ResDataPath.GetElementIcon(row.races);
    this.nameLabel.text = text(row.name);
    QualityUtil.setLabelQualityStyle(this.nameLabel, row.quality);
    const canAwaken = (Config.PetSoulQualityConfig?.[row.quality]?.special ?? 0) > 0;
    // A quality whose `special` is 0 or missing looks up the key -1, whatever the soul's own
    // `special` is. A key without an image gives an empty source.
    this.specialImg.source = consts?.SpecialTypeResMap[canAwaken ? soul.special : -1] ?? '';
    const crit = consts?.CriAttrId ?? 0;
    const gives = model.getUpgradeConfig(row.quality, soul.star)?.attrs[crit] ?? 0;
    this.specialAttrLab.text = `${Util.parseAttrName(crit)}：${GameUtil.formatAttrValue(crit, gives)}`;
    showStanding(this.spPetSoul, row.appearId);
    const { attrs, maxAttrs } = model.getAttrsByData(soul);
    this.listAttr.updateData(
      Object.entries(attrs).flatMap(([id, value]) => {
        // An attribute without a config row returns an empty array, which `flatMap` drops, so the
        // list gets no incomplete entry.
        const attribute = Config.AttrConfig?.[id];
        if (!attribute) return [];
        const name = Util.parseAttrName(Number(id));
        const { icon } = attribute;
        const more = { isValAni: false, arrowGrIncludeInLayout: true };
        return { id: Number(id), icon, name, value, maxValue: maxAttrs[id], ...more };
      }),
    );
    this.listSkill.updateData(model.getSkillDataListByData(soul, false));
    playShowcase([this.titleSp, this.titleSp1], this.subjectGroup, this.panelGroup);
  }
}

export interface DungeonPetSoulConversionPanel extends DungeonPetSoulConversionPanelSkin {}
/** Shows the items that replace a soul which the player already owns. */
export class DungeonPetSoulConversionPanel extends GetRewardView {
  protected override OnOpen(rewards: readonly Stack[], petSoulId: number | boolean = 0): void {
    // `Number` turns a boolean argument into 0 or 1, so `soulLook` gets a number in either case.
    this.petSoulItem.data = soulLook(Number(petSoulId));
    this.tipLab.text = text(TURNED);
    super.OnOpen(rewards);
  }
}

export interface DungeonPetSoulCatchFailedView extends DungeonPetSoulCatchFailedViewSkin {}
/** A soul has run away. */
export class DungeonPetSoulCatchFailedView extends BaseEuiView {
  protected override initUI(): void {
    this._AddClick(this.bg, this.CloseSelf);
  }

  protected override OnOpen(): void {
    playIn(this.titleSp);
  }
}
