/*
 * Fills a window with two tabs: one exchanges dust for shop goods, the other turns surplus pieces
 * into dust. The shop page rebuilds its whole list from the models whenever a purchase, a recharge
 * message or a player change arrives. The decompose page keeps no data of its own; it gives its
 * box a set of callbacks that work out the spare pieces, their worth and the request. Selections
 * are keyed by elf id, and the same ids go to ElfModel, while the piece id serves for display.
 */
import { MessageDef } from '../../../core/bus/MessageDef';
import { System } from '../../../core/ids';
import { GameModules } from '../../../core/modules/GameModules';
import { say } from '../../../core/text/say';
import { text } from '../../../core/text/words';
import { BaseView } from '../../../core/view/BaseView';
import { CommonDescPop } from '../../../ui/popups/bubbles/CommonDescPop';
import type { ShopRecord } from '../../../ui/shop/CommonExchangeShopPanel';
import { type SystemPage, TabPopup } from '../../../ui/window';
import type { Decompose } from '../../base/DecomposePanel';
import { DUST } from '../rules';
import { type Spare, sparePieces, worthOf } from './spare';

const SHOP = 30095030; // 兑换
const DECOMPOSE = 30095032; // 分解
const NOTHING = 30038333; // 请先选择要分解的碎片
const ABOUT_SPARE = 30095028; // 妖灵升到最高星级、灵器全部满级所需的碎片会为你留着，多余的碎片才会列在这里。 …
const GOODS = 18;

export interface ElfExchangePanel extends ElfExchangePanelSkin {}
/** Shop for piece dust. */
export class ElfExchangePanel extends BaseView {
  static override NAME = SHOP;

  protected override OnOpen(): void {
    // Bought counts are copied into the rows, so the list has to be rebuilt after either message
    // or it would show old counts.
    this.observe(MessageDef.Shop_Buy_Item, this.fill);
    this.observe(MessageDef.Recharge_Info_Update, this.fill);
    this.fill();
  }

  protected override playerChanged(): void {
    this.fill();
  }

  private fill(): void {
    const { ShopModel: shop, RechargeModel: bought, UnlockSystem: systems } = GameModules;
    // Conditions are checked again on each fill, so a row can appear or vanish while the page is
    // open, for example after the player changes.
    const rows = shop.getCfgListByTab(GOODS).filter(({ showConds = [] }) => systems.checkConditions(showConds));
    const entry = (row: (typeof rows)[number]): ShopRecord => {
      // A missing limitType becomes 0 both in the record and in its cfg. The cfg is a copy, so the
      // row of the shared table stays unchanged.
      const { id, limit, limitType = 0 } = row;
      return { cfg: { ...row, limitType }, limit, limitType, buyCnt: bought.getBuyCount(id) };
    };
    this.list.updateData(rows.map(entry));
  }
}

export interface ElfDecomposePanel extends ElfDecomposePanelSkin {}
/** Converts pieces that no elf needs to dust. */
export class ElfDecomposePanel extends BaseView {
  static override NAME = DECOMPOSE;

  protected override childrenCreated(): void {
    super.childrenCreated();
    // The subject is handed over once and refreshes reuse it, which works because its callbacks
    // read elves and item counts when they are called.
    this.box.open(spareSubject());
  }

  protected override playerChanged(): void {
    this.box.refresh();
  }

  /** Keep the selection while the player visits the shop. */
  protected override OnOpen(): void {
    this.box.refresh();
    for (const event of [MessageDef.ELF_DECOMPOSE, MessageDef.ELF_DATA_UPDATA])
      this.observe(event, () => this.box.refresh());
  }
}

function spareSubject(): Decompose<Spare> {
  const { ElfModel: model, ItemModel: items, Config: tables } = GameModules;
  return {
    // Without elf info the list of elves is empty, so nothing counts as spare, however many pieces
    // are in the bag.
    items: () => sparePieces(tables, model.getInfo()?.elfData ?? [], (item) => items.GetItemCount(item)),
    keyOf: ({ id }) => id,
    look: ({ pieceId: id, count }) => ({ id, count }),
    qualityOf: ({ quality }) => quality,
    upTo: [
      { quality: 0, text: 30035013 }, // 快速选择
      { quality: 4, text: 30036043 }, // 史诗及以下
      { quality: 6, text: 30036045 }, // 神话及以下
      { quality: 7, text: 30036076 }, // 至尊及以下
    ],
    returns: (chosen) => worthOf(tables, chosen),
    // The request carries elf ids without counts, so the selected amounts are not part of it.
    send: (chosen) => model.sendDecompose(chosen.map(({ id }) => id)),
    nothing: NOTHING,
    rule: say('妖灵升星用不到的碎片，才可以分解'),
  };
}

/** Converts surplus pieces to dust, and exchanges dust for items. */
export class ElfExchangeMainView extends TabPopup {
  static override SYSTEM = System.Elves;

  protected override pages(): SystemPage[] {
    return [
      { page: ElfExchangePanel, items: [DUST] },
      { page: ElfDecomposePanel, items: [DUST], help: ABOUT_SPARE },
    ];
  }

  /** This help is a short text in a bubble, not a page. */
  OnHelp(id: number): boolean {
    // The bubble is bound to the help button of the window frame, so it can't be shown before
    // commonWin exists.
    CommonDescPop.show({ descText: text(id), bindNode: this.commonWin.helpBtn, maxWidth: 460 }, true);
    return true;
  }
}
