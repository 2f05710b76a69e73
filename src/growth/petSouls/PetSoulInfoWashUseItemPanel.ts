/*
 * Lets the player pick or remove the support item for the next wash. The caller opens it through
 * show with a soul, the present item and a callback, and the choice goes back through that
 * callback alone. A tap only moves the selection; end reports the confirmed id, or -1 for removal,
 * and closes the window. Each refresh builds the list anew from the config, the item counts and
 * the soul.
 */
import { records } from '../../core/config/rows';
import { GameModules } from '../../core/modules/GameModules';
import { ResDataPath } from '../../core/resources/ResDataPath';
import { say } from '../../core/text/say';
import { text } from '../../core/text/words';
import { Util } from '../../core/util/Util';
import { BaseEuiView } from '../../core/view/BaseEuiView';
import { type ItemTapEvent, parseMarkup } from '../../engine';
import { GrowthTile, type TileLook } from '../../ui/tiles';
import { QualityUtil } from '../../ui/values/QualityUtil';
import { openWindow } from '../../ui/windows';
import { canSupport } from './rules';

const TITLE = 30036209; // 辅助道具
/**
 * Values of showType that the filter in entries treats specially. A row with another value is
 * listed without a condition.
 */
const [HIDDEN, WHEN_OWNED, FROM_DAY] = [0, 2, 3];

interface Support {
  id: number;
  count: number;
  isSelected: boolean;
  isUsed: boolean;
  lock: boolean;
}

export class PetSoulInfoWashUseItem extends GrowthTile<Support> {
  /**
   * A tile also looks locked at count 0, whereas Support.lock speaks only of whether the soul can
   * use the item.
   */
  protected override look = ({ id, count, isSelected, isUsed, lock }: Support): TileLook => ({
    id,
    count,
    selected: isSelected,
    worn: isUsed,
    locked: lock || count <= 0,
  });
}

type Chosen = (support: number) => void;

export interface PetSoulInfoWashUseItemPanel extends PetSoulInfoWashUseItemPanelSkin {}
/** An item that helps with the next wash. */
export class PetSoulInfoWashUseItemPanel extends BaseEuiView {
  private soulId = 0;
  private used = 0;
  private selected = 0;
  private done: Chosen | undefined;

  static show(soulId: number, support: number, done: Chosen): void {
    openWindow(PetSoulInfoWashUseItemPanel, soulId, support, done);
  }

  protected override initUI(): void {
    this.popAniTarget = this.commonWin;
    this._AddItemClick(this.list, ({ item }: ItemTapEvent) => {
      this.selected = (item as Support).id;
      this.refresh();
    });
    this._AddClick(this.sureBtn, () => {
      // The stock is checked at the moment of confirming, since the button is shown even for an
      // item with count 0.
      if (GameModules.ItemModel.checkItemEnough(this.selected, 1, true)) this.end(this.selected);
    });
    this._AddClick(this.offBtn, () => this.end(-1));
  }

  protected override OnOpen(soulId: number, support: number, done: Chosen): void {
    this.commonWin.Title = text(TITLE);
    this.soulId = soulId;
    // The caller's -1 for no item becomes 0, which the checks on selected in refresh treat as no
    // choice.
    this.used = this.selected = Math.max(0, support);
    this.done = done;
    this.refresh();
  }

  protected override playerChanged(): void {
    this.refresh();
  }

  protected override OnClose(): void {
    this.done = undefined;
  }

  private end(support: number): void {
    // The callback has to run before closing, because OnClose clears it.
    this.done?.(support);
    this.CloseSelf();
  }

  private get entries(): Support[] {
    const { ItemModel: items, PetSoulModel: model, Config, GameServer: server } = GameModules;
    const soul = model.getPetSoulData(this.soulId);
    return records(Config.PetSoulSkillRefiningPrivilegeConfig)
      .filter((row) => {
        // The item in use stays visible when it has run out, so that the player can remove it.
        if (row!.showType === WHEN_OWNED) return items.GetItemCount(row!.id) > 0 || row!.id === this.used;
        // With showParam 7, a FROM_DAY row is left out on server day 6 and listed from day 7 on.
        return row!.showType !== HIDDEN && (row!.showType !== FROM_DAY || server.serverOpenDay >= row!.showParam);
      })
      .sort((a, b) => a!.priority - b!.priority)
      .map((row) => ({
        id: row!.id,
        count: items.GetItemCount(row!.id),
        isSelected: row!.id === this.selected,
        isUsed: row!.id === this.used,
        lock: !soul || !canSupport(Config, soul, row!.id),
      }));
  }

  private refresh(): void {
    const { entries, selected } = this;
    // Undefined if nothing is selected or the selected row is not listed. Both buttons are then
    // hidden.
    const chosen = entries.find(({ id }) => id === selected);
    this.list.updateData(entries);
    this.tile.show({ id: selected });
    this.nameLab.text = selected ? ResDataPath.GetItemNameById(selected) : '';
    if (selected) QualityUtil.setLabelQualityStyle(this.nameLab, QualityUtil.getItemQualityById(selected));
    this.descLab.textFlow = parseMarkup(
      selected
        ? text(GameModules.Config.AssetsConfig?.[selected]?.desc ?? 0)
        : say('选择一件道具，让下一次洗练更有把握'),
    );
    Util.setIncludeInLayoutVisible(this.lockLab, !!chosen?.lock);
    const isFree = !!chosen && !chosen.lock;
    // At most one of the two buttons is visible: this one for a usable item that is not in use,
    // the other for the item in use. A locked item gets neither.
    Util.setIncludeInLayoutVisible(this.sureBtn, isFree && !chosen.isUsed);
    Util.setIncludeInLayoutVisible(this.offBtn, isFree && chosen.isUsed);
  }
}
