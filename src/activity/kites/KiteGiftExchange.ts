/*
 * Lets the player exchange items for rewards, layer by layer. `draw` rebuilds the tabs, the bonus
 * and the offers from the event data, while the page itself remembers the chosen layer and the
 * highest one seen open. A tap on a tab changes the choice and refreshes; an exchange that opens a
 * higher layer makes `draw` move the choice there. Locked layers can be viewed, but `exchange`
 * refuses their offers.
 */
import { GameModules } from '../../core/modules/GameModules';
import { ResDataPath } from '../../core/resources/ResDataPath';
import { text, tip } from '../../core/text/words';
import { Util } from '../../core/util/Util';
import { ItemRenderer } from '../../core/view/ItemRenderer';
import type { ItemTapEvent } from '../../engine';
import { CostType } from '../../ui/currency';
import type { ExchangeOffer } from '../base/ExchangeTile';
import { eventPage } from '../base/eventWindow';
import type { ActivityKiteGiftData } from './ActivityKiteGiftData';
import { type ExchangeRow, KITES, Step } from './rules';

const TAB = 30033846; // 兑换
const LAYER = 30033853; // 第{0}层
const TOO_HIGH = 30032761; // 风筝还没飞到这么高
const LAYER_ICON = 'ui_zyxl_bm_zhiyuan';

interface LayerTab {
  layer: number;
  icon: string;
  isLock: boolean;
  isChosen: boolean;
}

export interface KiteGiftExchangeLayerItem extends KiteGiftExchangeLayerItemSkin {}
export class KiteGiftExchangeLayerItem extends ItemRenderer<LayerTab> {
  protected override dataChanged(): void {
    if (!this.data) return;
    const { layer, icon, isLock, isChosen } = this.data;
    this.iconImg.source = icon;
    this.nameLab.text = text(LAYER, layer);
    this.lockGr.visible = isLock;
    this.currentState = isChosen ? 'down' : 'up';
  }
}

export interface KiteGiftExchange extends KiteGiftExchangeSkin {}
/** Offers at several heights. A purchase lets the kite rise to the next one. */
export class KiteGiftExchange extends eventPage<ActivityKiteGiftData>({ type: KITES }) {
  static override NAME = TAB;

  /**
   * The player's choice, which may be below or above the open layer.
   */
  private layer = 1;
  /**
   * Highest open layer that the page has taken into account. Kept apart from `layer` so that a
   * redraw can tell a newly opened layer from a tab chosen by hand.
   */
  private highest = 1;
  /** Layer of the offers in the list. */
  private shown = 0;

  protected override childrenCreated(): void {
    super.childrenCreated();
    this._AddItemClick(this.layerList, ({ item }: ItemTapEvent) => {
      this.layer = (item as LayerTab).layer;
      this.refresh();
    });
  }

  protected override OnOpen(): void {
    // Set before the inherited opening, so that a draw during it starts at the open layer and not
    // at the choice from the last visit.
    this.layer = this.highest = this.activity?.curLayer ?? 1;
    super.OnOpen();
    this.showLayer();
  }

  private showLayer(): void {
    // The list needs a position, not a layer number, hence the search among the keys.
    this.layerList.moveToIndex([...(this.activity?.layerMap.keys() ?? [])].indexOf(this.layer));
  }

  protected draw(data: ActivityKiteGiftData): void {
    const open = data.curLayer;
    const isHigher = open > this.highest;
    // With `highest` at 1, an exchange that opens layer 2 sets both fields to 2. If the player
    // then goes back to layer 1, later draws find 2 > 2 false and leave the choice alone.
    if (isHigher) this.layer = this.highest = open;
    // Layers count from 1 and `layerIcons` from 0. A layer without its own icon takes the event's
    // `icon`, and failing that `LAYER_ICON`.
    const { icon = LAYER_ICON, layerIcons = [] } = data.getConfig() ?? {};
    this.layerList.updateData(
      [...data.layerMap.keys()].map(
        (layer): LayerTab => ({
          layer,
          icon: layerIcons[layer - 1] ?? icon,
          isLock: open < layer,
          isChosen: layer === this.layer,
        }),
      ),
    );
    // Must follow the update of the tabs, because the position refers to the new list.
    if (isHigher) this.showLayer();
    const bonus = data.bonusOf(this.layer);
    Util.setIncludeInLayoutVisible(this.bonusGr, !!bonus);
    if (bonus) {
      this.bonusIcon.data = { id: bonus.id };
      this.bonusLab.text = `${ResDataPath.GetItemNameById(bonus.id)} ×${bonus.count}`;
    }
    const rows = data.layerMap.get(this.layer) ?? [];
    this.list.updateData(
      rows.map((row) => this.offerOf(data, row)),
      this.layer !== this.shown,
    );
    // Remembered after the update, whose last argument compares both values: true when another
    // layer's offers come in, false after a purchase within the same layer. The initial 0 makes
    // the first filling count as a change.
    this.shown = this.layer;
  }

  /**
   * Exchanges are counted under the negative `sort`, which keeps them apart from the claimed wind
   * rewards, counted under their positive score. With `limit` 3 and a count of 1 under -20, the
   * offer with `sort` 20 has 2 left.
   */
  private offerOf(data: ActivityKiteGiftData, row: ExchangeRow): ExchangeOffer {
    return {
      reward: row.rewards[0],
      cost: { costType: CostType.Prop, costId: row.cost.id, costCount: row.cost.count },
      left: row.limit - data.getRecordsCount(-row.sort),
      limitType: row.limitType,
      exchange: () => this.exchange(row),
    };
  }

  /**
   * Checks the height before the items, so a locked layer gives its tip even if the player can't
   * pay. Without an activity the open layer counts as 0. The request carries the positive `sort`,
   * unlike the key of the count.
   */
  private exchange({ index, sort, cost }: ExchangeRow): void {
    if ((this.activity?.curLayer ?? 0) < index) tip(TOO_HIGH);
    else if (GameModules.ItemModel.checkItemEnough(cost.id, cost.count)) this.claimOne(Step.Exchange, sort);
  }
}
