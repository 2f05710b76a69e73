/*
 * Lists the pills for the selected soul, lets the player take one at a time and shows how much of
 * each limit is used up. Everything is drawn by updateUI from GameModules, on opening, after a
 * tap, on a soul data message and when the player changes. A tap only records a pill id; the
 * request leaves with the use button. The detail button groups the same numbers by pill type, and
 * the reset button puts an item cost in front of its request.
 */
import { MessageDef } from '../../core/bus/MessageDef';
import { records } from '../../core/config/rows';
import { GameModules } from '../../core/modules/GameModules';
import { ResDataPath } from '../../core/resources/ResDataPath';
import { text } from '../../core/text/words';
import { CommonUtils } from '../../core/util/CommonUtils';
import { Util } from '../../core/util/Util';
import { BaseEuiView } from '../../core/view/BaseEuiView';
import type { ItemTapEvent } from '../../engine';
import { RequestId } from '../../net/protocol/messages';
import { CostType } from '../../ui/currency';
import { TableView } from '../../ui/popups';
import { UserWarn } from '../../ui/popups/warn/UserWarn';
import { showStanding } from '../../ui/spine';
import { GrowthTile, type TileLook } from '../../ui/tiles';
import { openWindow } from '../../ui/windows';
import type { WashAttribute } from './cells';
import { PetSoulConst } from './consts';
import { allPillsLimit, type PetSoul, type PillRow, pillLimit, pillsTaken, soulRow, starRowOf } from './rules';

const TITLE = 30108005; // 养魂
const TOTAL = 30108006; // 已服用{0}/{1}
const RESET = 30108019; // 重置后，服用过的丹药全部退回。是否重置？
/** Colours of a number below its limit, and at the limit. */
const [LEFT, FULL] = [0x286257, 0xbc4242];

interface Pill {
  cfg: PillRow;
  isSelected: boolean;
}

export class PetSoulInfoUpgradeItem extends GrowthTile<Pill> {
  /**
   * The count is read from the item model whenever look runs, so a Pill carries only its config
   * row and the selection.
   */
  protected override look = ({ cfg: { id }, isSelected }: Pill): TileLook => ({
    id,
    count: CommonUtils.overLength(GameModules.ItemModel.GetItemCount(id)),
    selected: isSelected,
  });
}

/**
 * Merging this interface with the class gives the class the types of the skin's parts, such as
 * pillList, without declaring fields for them.
 */
export interface PetSoulInfoUpgradePanel extends PetSoulInfoUpgradePanelSkin {}
/** Pills for a soul, with a limit per star. */
export class PetSoulInfoUpgradePanel extends BaseEuiView {
  /** The selection, kept until the window is opened again. */
  private static chosen = 0;

  /**
   * Looked up again on each read, because the selected id belongs to the model. Null means that
   * the model has no data for that id, so callers check it first.
   */
  private get soul(): PetSoul | null {
    const { PetSoulModel: model } = GameModules;
    return model.getPetSoulData(model.petSoulId);
  }

  private get pills(): PillRow[] {
    return records(GameModules.Config.PetSoulPillConfig);
  }

  protected override initUI(): void {
    const { PetSoulModel: model } = GameModules;
    this.popAniTarget = this.commonWin;
    this._AddItemClick(this.pillList, ({ item }: ItemTapEvent) => {
      PetSoulInfoUpgradePanel.chosen = (item as Pill).cfg.id;
      this.updateUI();
    });
    // Asks for a single pill per tap. updateUI hides this button while no pill matches the chosen
    // id, so the request goes out with an id from the list.
    this._AddStep(this.useBtn, RequestId.petSoulPill, () =>
      model.cs_pet_soul_use_drug(model.petSoulId, PetSoulInfoUpgradePanel.chosen, 1),
    );
    this._AddClick(this.detailBtn, this.showDetail);
    this._AddClick(this.resetBtn, () => {
      const cost = GameModules.Config.PetSoulBaseConfig?.resetConsume;
      // No question is asked without a configured cost, without a soul, or when no pill has been
      // taken and a reset would give nothing back.
      if (!cost || !this.soul || !pillsTaken(this.soul)) return;
      // The id is taken before the dialog opens, so confirming resets the soul that the player was
      // asked about, even if the model's selection has changed meanwhile.
      const id = model.petSoulId;
      const costItemData = { costType: CostType.Prop, costId: cost.id, costCount: cost.count };
      const sure = { func: () => model.cs_pet_soul_reset_drug(id) };
      UserWarn.ins().showItemCost(text(RESET), sure, null, 'itemCost', { costItemData, labDesc4: '' });
    });
  }

  protected override OnOpen(): void {
    if (!this.soul) {
      this.CloseSelf();
      return;
    }
    this.commonWin.Title = text(TITLE);
    this.observe(MessageDef.PET_SOUL_DATA_UPDATE, this.updateUI);
    showStanding(this.figure, soulRow(GameModules.Config, GameModules.PetSoulModel.petSoulId)?.appearId);
    this.updateUI();
  }

  protected override playerChanged(): void {
    this.updateUI();
  }

  private updateUI(): void {
    const { PetSoulModel: model, Config } = GameModules;
    const { soul, pills } = this;
    const row = soul && soulRow(Config, soul.id);
    if (!soul || !row) return;
    this.qualityImg.source = ResDataPath.GetQualityIconBg(row.quality);
    this.nameItem.init(row.name, row.races, soul.star);
    this.nameItem.nameLab.textColor = 0xffffff;
    const { chosen } = PetSoulInfoUpgradePanel;
    // Stays undefined if no row has the chosen id. The use button and its counter are then hidden
    // and no bonus is shown.
    const pill = pills.find(({ id }) => id === chosen);
    const { attrs, maxAttrs } = model.getAttrsByData(soul);
    // exValue is what the selected pill lists for that attribute. A pill with attrs { 1: 50 } puts
    // 50 on attribute 1 and 0 on the others; without a pill each line gets 0.
    this.attrList.updateData(
      Object.entries(attrs).map(
        ([id, value]): WashAttribute => ({
          id: Number(id),
          icon: Config.AttrConfig?.[id]?.icon,
          name: Util.parseAttrName(Number(id)),
          value,
          maxValue: maxAttrs[id],
          exValue: pill?.attrs[id] ?? 0,
        }),
      ),
    );
    this.pillList.updateData(pills.map((cfg): Pill => ({ cfg, isSelected: cfg.id === chosen })));
    for (const part of [this.pillLab, this.useBtn]) Util.setIncludeInLayoutVisible(part, !!pill);
    if (pill) {
      this.pillLab.text = this.usesOf(pill, soul);
      // A pill that was never taken has no entry and counts as 0. With a limit of 10, 9 uses give
      // the LEFT colour and 10 give FULL.
      this.pillLab.textColor = (soul.attrDrugUse[pill.id] ?? 0) < pillLimit(Config, soul, pill) ? LEFT : FULL;
    }
    const [taken, most] = [pillsTaken(soul), allPillsLimit(Config, soul)];
    this.totalLab.text = text(TOTAL, taken, most);
    this.totalLab.textColor = taken < most ? LEFT : FULL;
  }

  private usesOf(pill: PillRow, soul: PetSoul): string {
    return `${soul.attrDrugUse[pill.id] ?? 0}/${pillLimit(GameModules.Config, soul, pill)}`;
  }

  /** Shows the number of used pills, by pill and by kind. */
  private showDetail(): void {
    const { soul, pills } = this;
    if (!soul) return;
    const limits = starRowOf(GameModules.Config, soul)?.usageLimit ?? {};
    // Each type gives one summary row, followed by a row for each of its pills. Two pills of one
    // type taken 3 and 4 times, under a type limit of 20, give 7/20 in the summary and their own
    // counts below. A type missing from the limits shows 0 as its limit.
    const rows = [...new Set(pills.map(({ type }) => type))].sort().flatMap((type) => {
      const own = pills.filter((pill) => pill.type === type);
      const uses = own.reduce((sum, { id }) => sum + (soul.attrDrugUse[id] ?? 0), 0);
      return [
        { cells: [text(PetSoulConst.DrugTypeInfoMap[type]?.lang ?? 0), `${uses}/${limits[type] ?? 0}`], quality: 5 },
        ...own.map((pill) => ({
          icon: ResDataPath.GetImgByID(pill.id),
          cells: [ResDataPath.GetItemNameById(pill.id), this.usesOf(pill, soul)],
        })),
      ];
    });
    openWindow(TableView, { title: TITLE, rows });
  }
}
