/*
 * Renders the items on offer in rows of three and handles selecting and buying them. A tap travels
 * as a message from the shelf to the view, which keeps just the index of the chosen item. It then
 * rebuilds the rows from the model's game data and passes them down to the renderers. Purchases go
 * through the model and are followed by a fresh read, so score, stock and held items are never
 * stored here.
 */
import { dispatch } from '../../core/bus/MessageCenter';
import { MessageDef } from '../../core/bus/MessageDef';
import { GameModules } from '../../core/modules/GameModules';
import { say } from '../../core/text/say';
import { text, tip } from '../../core/text/words';
import { BaseEuiView } from '../../core/view/BaseEuiView';
import { ItemRenderer, parseMarkup } from '../../engine';
import { Interruptions } from '../../ui/interruptions';
import { GoldenMinerPorpType as Prop } from './tables';

const [TOO_MANY, HELP] = [30080145, 119]; // 爆竹已经带满了
const [SOLD, WHITE] = [0x828282, 0xffffff];
const PER_ROW = 3;

interface Offer {
  /**
   * Position in the model's whole `shopItems`, not within a shelf, because the tap message and
   * `BuyItem` both work with it.
   */
  idx: number;
  id: number;
  cost: number;
  sellOut: boolean;
  isSelect: boolean;
}

export interface GoldenMinerShopItem extends GoldenMinerShopItemSkin {}
export class GoldenMinerShopItem extends ItemRenderer<Offer> {
  protected override dataChanged(): void {
    const { id, cost, sellOut, isSelect } = this.data;
    const { name, icon } = GameModules.Config.GoldenMinerItemConfig![id]!;
    this.imgLight.visible = isSelect;
    this.imgBg.source = isSelect ? 'hdmz_bm_iconBg_1' : 'hdmz_bm_iconBg_2';
    this.labCost.text = String(cost);
    this.labCost.visible = !sellOut;
    this.imgSellOut.visible = sellOut;
    this.labName.text = text(name);
    this.imgItem.source = icon;
    this.groupContent.tint = sellOut ? SOLD : WHITE;
  }
}

export interface GoldenMinerShopLayer extends GoldenMinerShopLayerSkin {}
/** A shelf with up to three items. */
export class GoldenMinerShopLayer extends ItemRenderer<Offer[]> {
  protected override childrenCreated(): void {
    super.childrenCreated();
    this.list.addEventListener('itemTap', ({ item }: { item: Offer }) =>
      dispatch(MessageDef.GOLDEN_MINER_SHOP_SLELECT, item.idx),
    );
  }
  protected override dataChanged(): void {
    this.list.updateData(this.data);
  }
}

export interface GoldenMinerShopView extends GoldenMinerShopViewSkin {}
/** Shop between two levels, where the player pays with his score. */
export class GoldenMinerShopView extends BaseEuiView {
  static override IS_FULL = true;
  static override VIEW_POP_ANIMATION_SHOW = false;
  private readonly model = GameModules.GoldenMinerModel;
  private readonly interruptions = new Interruptions(this);
  /**
   * -1 matches no item, so `shopItems[-1]` is undefined and the view shows the general hint.
   */
  private selectIdx = -1;

  protected override initUI(): void {
    this._AddClick(this.btnBuy, this.onClickBuy);
    this._AddClick(this.btnNext, () => this.model.nextLevel());
    this._AddClick(this.btnClose, () => this.model.ExitGame());
    this._AddClick(this.btnHelp, () => GameModules.UserTips.showHelpContent(HELP));
  }

  protected override OnOpen(): void {
    // Leaves before anything is observed or drawn, since without a running game there is nothing
    // to sell.
    if (!this.model.isPlaying) {
      this.CloseSelf();
      return;
    }
    this.interruptions.begin();
    this.observe(MessageDef.GOLDEN_MINER_SHOP_SLELECT, (index: number) => {
      this.selectIdx = index;
      this.updateUI();
    });
    this.updateUI();
    GameModules.ViewManager.hideCloud();
  }

  private updateUI(): void {
    const { shopItems, score, level } = this.model.GetGameData();
    // Copies each item, so that the selection mark stays out of the model's data.
    const offers = shopItems.map((item, idx): Offer => ({ ...item, idx, isSelect: idx === this.selectIdx }));
    // Seven offers give ceil(7 / 3) = 3 rows with 3, 3 and 1 items.
    const rows = Array.from({ length: Math.ceil(offers.length / PER_ROW) }, (_, i) =>
      offers.slice(i * PER_ROW, (i + 1) * PER_ROW),
    );
    this.listLayer.updateData(rows);
    const chosen = shopItems[this.selectIdx];
    this.labDesc.textFlow = parseMarkup(
      chosen ? text(GameModules.Config.GoldenMinerItemConfig![chosen.id]!.desc) : say('点一件宝贝看看'),
    );
    this.labScore.text = String(score);
    // The finished level is still the current one here, so the target shown is that of the next.
    this.labTarget.text = String(this.model.getTargetScore(level + 1));
    // Just a visual hint: the button still reacts, and `onClickBuy` makes its own checks.
    this.btnBuy.alpha = chosen && !chosen.sellOut ? 1 : 0.5;
  }

  protected override OnClose(): void {
    this.interruptions.end();
    this.model.windowClosed();
  }

  private onClickBuy(): void {
    const { shopItems, score, prop } = this.model.GetGameData();
    const chosen = shopItems[this.selectIdx];
    if (!chosen) tip(say('请先选择一件商品'));
    // A sold item is ignored without a message, as its shelf already marks it.
    if (!chosen || chosen.sellOut) return;
    if (score < chosen.cost) {
      tip(say('积分不足'));
      return;
    }
    const { bombMaxCount } = GameModules.Config.GoldenMinerBaseConfig!;
    // Bombs alone have an upper limit here; a missing entry in `prop` counts as none held.
    if (chosen.id === Prop.bomb && (prop[Prop.bomb] ?? 0) >= bombMaxCount) tip(TOO_MANY);
    else {
      this.model.BuyItem(this.selectIdx);
      // The selection stays, so the bought item is now drawn as sold and the button fades.
      this.updateUI();
    }
  }
}
