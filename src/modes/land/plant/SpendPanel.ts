import { System } from '../../../core/ids';
import { GameModules } from '../../../core/modules/GameModules';
import { withValues } from '../../../core/text/words';
import { Util } from '../../../core/util/Util';
import { BaseEuiView } from '../../../core/view/BaseEuiView';
import type { Button } from '../../../engine';

const ADVERTS_LEFT = 30020029; // 今日剩余{0}/{1}

/** Parts of the skins of both windows. */
export interface SpendPanel
  extends Pick<LandPlantSelectPanelSkin, 'commonWin' | 'list' | 'adGr' | 'adBtn' | 'adLab' | 'oneKeyBtn'> {}
/** Base of windows that use seeds or fertiliser on one plot or on all. One of the items is also given for an advert. */
export abstract class SpendPanel extends BaseEuiView {
  protected plot = -1;
  protected selected = -1;
  protected items: readonly number[] = [];
  /** The player has used up the free item, which is selected. */
  private isUsedUp = false;

  /** The item given for an advert, and the id of the advert. */
  protected abstract readonly advert: readonly [item: number, advert: number];
  protected abstract readonly mainBtn: Button;

  protected get model() {
    return GameModules.LandModel;
  }
  protected get item(): number {
    return this.items[this.selected] ?? 0;
  }

  protected override initUI(): void {
    this._AddItemClick(this.list, ({ itemIndex }: { itemIndex: number }) => this.select(itemIndex));
    this._AddClick(this.adBtn, () => {
      const [, advert] = this.advert;
      GameModules.AdModel.showRewardAd(advert, () => this.select(this.selected));
    });
    this._AddClick(this.mainBtn, this.spend);
    this._AddClick(this.oneKeyBtn, this.spendAll);
  }

  protected open(plot: number, items: readonly number[]): void {
    this.plot = plot;
    this.items = items;
    const [free, advert] = this.advert;
    const { AdModel } = GameModules;
    const canWatch = AdModel.hasAdverts() && !AdModel.checkAd(advert);
    const canHave = (id: number): boolean => (id === free && canWatch) || this.model.getAvailable(id) > 0;
    this.select(Math.max(0, items.findIndex(canHave)));
  }

  /** The advert's item can arrive after its reply. */
  protected override playerChanged(): void {
    if (this.isUsedUp) this.select(this.selected);
    else this.draw();
  }

  protected select(index: number): void {
    this.selected = index;
    this.draw();
  }

  protected draw(): void {
    const [free, advert] = this.advert;
    const { AdModel, UnlockSystem } = GameModules;
    this.isUsedUp = this.item === free && this.model.getAvailable(free) <= 0;
    const isAdvert = this.isUsedUp && AdModel.hasAdverts();
    this.list.updateData([...this.items]);
    this.list.selectedIndex = this.selected;
    Util.setIncludeInLayoutVisible(this.adGr, isAdvert);
    Util.setIncludeInLayoutVisible(this.mainBtn, !isAdvert);
    const hasAll = this.mayDoAll() && !isAdvert && UnlockSystem.isSystemUnlock(System.OneKeyPlanting);
    Util.setIncludeInLayoutVisible(this.oneKeyBtn, hasAll);
    this.adBtn.label = this.advertGift();
    this.adLab.text = withValues(ADVERTS_LEFT, AdModel.getAdLastCount(advert), AdModel.getAdMaxCount(advert));
  }

  /** Reserves items until the server's answer. */
  protected reserve(count: number): void {
    this.model.changeCacheItem(this.item, count);
  }

  protected mayDoAll(): boolean {
    return true;
  }
  /** Text of the advert button. */
  protected abstract advertGift(): string;
  protected abstract spend(): void;
  protected abstract spendAll(): void;
}
