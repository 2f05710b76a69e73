/*
 * Shows one fish in a window, with its name, weight, attributes and skill, from the data passed to
 * `OnOpen`. Lock and share concern the player's own fish, which `kept` finds in `FishingModel` by
 * type, so `type` must be set before `showLock` runs. A lock change goes out as a request, and the
 * icon is redrawn when `FISH_LOCK_UPDATE` arrives.
 */
import { MessageDef } from '../../../core/bus/MessageDef';
import { Share } from '../../../core/ids';
import { GameModules } from '../../../core/modules/GameModules';
import { text } from '../../../core/text/words';
import { Util } from '../../../core/util/Util';
import { BaseEuiView } from '../../../core/view/BaseEuiView';
import { parseMarkup } from '../../../engine';
import { QualityUtil } from '../../../ui/values/QualityUtil';
import { openWindow } from '../../../ui/windows';
import { FishItemPanleType } from '../model/FishConst';
import { FishHelp } from '../model/FishHelp';
import type { KnownFish } from '../rules';
import { isRelic } from '../rules';
import type { FishIconData } from '../screen/icons';

const CATTIES = 30035815; // 斤

/** The special skill of a fish, by the first of its `skills`. */
export function fishSkill(skills: readonly number[] = []): { name: string; desc: string } | undefined {
  const { FishAttrsConfig, SkillConfig } = GameModules.Config;
  // The first skill selects a row of `FishAttrsConfig`, whose `id` is the key in `SkillConfig`. If
  // the skill or that row is missing, key 0 is tried, and without a row there the result is
  // undefined.
  const row = SkillConfig?.[FishAttrsConfig?.[skills[0]]?.id ?? 0];
  return row && { name: text(row.skillName), desc: text(row.desc) };
}

export interface FishInfoPanel extends FishInfoPanelSkin {}
/** Details of a fish: one that the player keeps, an entry of the album, or another player's fish. */
export class FishInfoPanel extends BaseEuiView {
  private type = 0;

  /** The player's kept fish of this type. */
  private get kept(): KnownFish | undefined {
    // Looked up on each access, so the buttons work with the model's present state and not with
    // that at opening.
    return GameModules.FishingModel.getFishInfoByType(this.type);
  }

  protected override initUI(): void {
    this.popAniTarget = this.commonWin;
    this._AddClick(this.lockBtn, () => {
      // 1 stands for locked, so 1 becomes 0 and any other value becomes 1.
      if (this.kept) GameModules.FishingModel.sendFishLock(this.type, this.kept.lock === 1 ? 0 : 1);
    });
    this._AddClick(this.shareBtn, () => {
      const uid = this.kept?.uid;
      if (uid !== undefined)
        openWindow('ShareSelectionView', (channel: number) =>
          GameModules.ShareModel.sendShareData(Share.Fish, [uid], channel),
        );
    });
  }

  protected override OnOpen(fish?: FishIconData, mode = FishItemPanleType.atlas, isHidden = false): void {
    const id = fish?.id ?? 0;
    const { AssetsConfig, FishTypeConfig, FishConfig } = GameModules.Config;
    const item = AssetsConfig?.[id];
    // Without data or an item row the window closes before anything is filled in or observed.
    if (!fish || !item) {
      this.CloseSelf();
      return;
    }
    // The type given with the fish comes first, then the one in its `FishConfig` row, then 0.
    const { type = FishConfig?.[id]?.type ?? 0, value = 0, attr = [], skills } = fish;
    this.type = type;
    const kind = FishTypeConfig?.[type];
    this.fishIcon.data = { id, value: 0, notShowName: true, notTap: true, skills };
    this.commonWin.Title = text(item.name);
    this.nameLab.text = text(item.name);
    QualityUtil.setLabelQualityStyle(this.nameLab, item.quality);
    this.typeLab.text = kind ? `[${text(kind.name)}]` : '';
    this.typeImg.source = kind?.icon ?? '';
    this.weightLab.text = isHidden ? `???${text(CATTIES)}` : FishHelp.getFishWightDesc(id, value);
    this.showAttributes(attr, isHidden);
    // The description takes up space for relics only, though its text is set either way.
    Util.setIncludeInLayoutVisible(this.descLab, isRelic(type));
    this.descLab.textFlow = Util.generateTextFlowByLangId(item.desc);
    const isOwn = mode === FishItemPanleType.equip;
    Util.setIncludeInLayoutVisible(this.buttonGroup, isOwn);
    const skill = fishSkill(skills);
    Util.setIncludeInLayoutVisible(this.skillGroup, !!skill);
    // Without a skill both texts are emptied, so none remains from an earlier fish.
    this.skillNameLab.text = skill?.name ?? '';
    this.skillDescLab.textFlow = parseMarkup(skill?.desc ?? '');
    this.observe(MessageDef.FISH_LOCK_UPDATE, this.showLock);
    // The message reports later changes, so the current state has to be drawn once here.
    this.showLock();
  }

  private showAttributes(attr: NonNullable<FishIconData['attr']>, isHidden: boolean): void {
    const { FishingModel: model } = GameModules;
    const hasCard = model.isUnlockFishCard();
    // The lines are copied when the flags are added, which leaves the model's objects unchanged.
    const lines = model
      .getAttrListData(attr, null, false, hasCard, isHidden, model.getRobAttrs(), model.getRaftRank())
      .map((line) => ({ ...line, notShowBg: true, isAdd: true }));
    Util.setIncludeInLayoutVisible(this.attrList, lines.length > 0);
    this.attrList.updateData(lines);
  }

  private showLock(): void {
    // With no kept fish of this type the comparison is false, and the open lock appears.
    this.lockBtn.icon = this.kept?.lock === 1 ? 'common_btn_suo_close' : 'common_btn_suo_open';
  }
}
