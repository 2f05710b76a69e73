/*
 * Shows the gem board with the bag, the score and the attributes of the placed gems, and lets the
 * player drag gems between bag and board. A drag starts by finding the gem under the finger, then
 * turns each position into a drop target, and finally sends the move through the gem model. The
 * board already shows the moved gem at that moment; the update event from the model later redraws
 * everything from the model's data. Taps open the gem's details or offer a new bag slot.
 */
import { MessageDef } from '../../core/bus/MessageDef';
import { GameConst } from '../../core/constants/GameConst';
import { chain, scale } from '../../core/effects/chain';
import { Item, System } from '../../core/ids';
import { GameModules } from '../../core/modules/GameModules';
import { registry } from '../../core/modules/registry';
import { RedTrees } from '../../core/red/trees';
import { text } from '../../core/text/words';
import { BaseEuiView } from '../../core/view/BaseEuiView';
import { type DisplayObject, Ease, type TouchEvent } from '../../engine';
import type { AttrItemData } from '../../ui/popups/cells/AttrItem';
import { UserWarn } from '../../ui/popups/warn/UserWarn';
import { CardDrag, cellAt } from '../../ui/touch/CardDrag';
import { openWindow, showWayTo } from '../../ui/windows';
import { GemShapeBlock } from './blocks';
import { FateGemComposeMainWin, FateGemExchangePanel } from './compose';
import { FateGemEchoPanel } from './FateGemEchoPanel';
import { FateGemInfoPanel } from './FateGemInfoPanel';
import { FateGemShopPanel } from './FateGemShopPanel';
import type { GemField } from './GemFieldCell';
import { type Gem, type GemPlace, Sort, SPECIAL, shapeOf } from './rules';

const TITLE = 30035631; // 宝石
const BUY_PLACE = 30035630; // 一个新的格子
const [HELP, SPECIAL_HELP, SOUNDS] = [16, 129, 509];
/** Colours of the bonus for a full board: active and inactive. */
const [ACTIVE, WAITING, INK] = [0x286257, 0x9a8f7d, 0x2f2a24];

/** The dragged gem and its hidden original. */
interface Held extends Gem {
  /**
   * Set only for gems lifted off the board. Its absence marks a gem from the bag, which changes
   * the pick-up animation, the possible targets and the guide handling.
   */
  from?: GemPlace;
  shown: DisplayObject;
}

/** Drop target: number of a board cell, or the bag. */
type Target = number;
/**
 * Cell numbers are never negative, so -1 cannot be mistaken for a cell.
 */
const BAG: Target = -1;
const ROW = 100;
/**
 * Packs a cell into one number, so that equal cells are equal values: row 3, column 4 becomes 304
 * and is split again by division and remainder. This works only for columns below 100.
 */
const targetOf = ({ row, col }: { row: number; col: number }): Target => row * ROW + col;
const cellOf = (target: Target) => ({ row: Math.floor(target / ROW), col: target % ROW });

/** Offers to buy the next slot of the bag. */
function offerPlace(): void {
  const itemCount = GameModules.GemModel.getUnlockCost();
  // A cost of 0 or less means no purchase is offered.
  if (itemCount <= 0) return;
  const buy = { func: () => GameModules.GemModel.sendBuyField() };
  UserWarn.ins().showItemCost(text(BUY_PLACE), buy, null, 'itemCost', { itemId: Item.Jade, itemCount });
}

export interface FateGemPanel extends FateGemPanelSkin {}
/** The gem board: the player drags gems from the bag and arranges their shapes. */
export class FateGemPanel extends BaseEuiView {
  static override IS_FULL = true;

  static override openCheck(showTip = true): boolean {
    return GameModules.UnlockSystem.isSystemUnlockTip(System.Gems, showTip !== false);
  }

  private drag!: CardDrag<Held, Target>;
  /** Copy that follows the finger. */
  private readonly hand = new GemShapeBlock();

  protected override initUI(): void {
    this._AddClick(this.effectBtn, () => openWindow(FateGemEchoPanel));
    this._AddClick(this.buyBtn, () => openWindow(FateGemShopPanel));
    this._AddClick(this.composeBtn, () => openWindow(FateGemComposeMainWin));
    this._AddClick(this.exchangeBtn, () => openWindow(FateGemComposeMainWin, FateGemExchangePanel));
    this._AddClick(this.talentBtn, () => openWindow('FateNewTalentPanel'));
    this._AddClick(this.board, this.tapBoard);
    this.bag.use({
      host: this,
      levels: () => GameModules.Config.GemBaseConfig?.filterLevel ?? [],
      sort: Sort.BestFirst,
      sells: true,
      tap: ({ gem, price, isLocked, isPlaced }) => {
        // Locked slots and slots with a price lead to the purchase, unless their gem is on the
        // board. For the rest, only a gem with a uid opens its details.
        if ((price || isLocked) && !isPlaced) offerPlace();
        else if (gem?.uid) this.openInfo(gem as Gem);
      },
    });
    this.drag = this.makeDrag();
  }

  protected override OnOpen(): void {
    this.commonWin.Title = text(TITLE);
    this.mWindowHelpId = GameModules.UnlockSystem.isSystemUnlock(SPECIAL) ? SPECIAL_HELP : HELP;
    this.initObserve();
    GameModules.GemModel.setPanel(this);
    GameModules.SoundManager?.LoadEffectAsyncWithSceneId?.(SOUNDS);
    // These overlays start hidden. The drag handlers and the animation of the full board turn
    // their signs on when needed.
    this.globalMask.visible = this.fullSign.visible = this.offSign.visible = false;
    showWayTo(this.talentBtn, 'FateNewTalentPanel');
    this.refresh();
  }

  protected override OnClose(): void {
    // A drag must not outlive the window.
    this.drag.cancel();
    // Another panel may have registered itself in the meantime, and its entry has to stay.
    if (GameModules.GemModel.getPanel() === this) GameModules.GemModel.setPanel(null);
  }

  protected override initRuleIcons(): void {
    this.addIconRule(this.firstRechargeGroup, registry.get('GemFirstChargeIconRule')!);
    this.addIconRule(this.limitPackageGroup, registry.get('GemLimitPackageIconRule')!);
  }

  protected override initRedTarget(): void {
    this.bindRedNode(RedTrees.YangchengTree, 'FateGemShopBtn', this.buyBtn);
    this.bindRedNode(RedTrees.RealmRedTree, 'FateTalentTab', this.talentBtn);
  }

  private initObserve(): void {
    this.observe(MessageDef.Gem_Set_Update, () => {
      // Redraw first, so that the animation runs over the board as the model now has it. It is
      // tied to this event alone, so a general info update does not replay it.
      this.refresh();
      if (GameModules.GemModel.checkGemFull()) this.playGemFullAni();
    });
    this.observe(MessageDef.Gem_Info_Update, this.refresh);
    this.observe(MessageDef.Gem_Field_Update, () => {
      this.bag.update();
      // Slots are counted from 0, so with 30 slots the new one is number 29.
      this.bag.showPlace(GameModules.GemModel.getFieldCount() - 1);
    });
    // These events update only the bag; the board and the attribute lists are left as they are.
    for (const event of [
      MessageDef.Gem_Compose_Update,
      MessageDef.Gem_Exchange_Gem_Update,
      MessageDef.Gem_Add_Gem_Update,
    ])
      this.observe(event, () => this.bag.update());
  }

  // ---- display

  private refresh(): void {
    this.updateCommonUi();
    this.updateAttr();
    this.bag.update();
    this.updatePlacedGems();
  }

  private updateCommonUi(): void {
    const { GemModel: model, Config } = GameModules;
    const isFull = model.checkGemFull();
    this.scoreLab.text = String(model.getPlacedTotalScore());
    this.echoLab.text = `Lv.${model.getEchoLv()}`;
    const color = isFull ? ACTIVE : WAITING;
    this.fullList.updateData(
      Object.entries(Config.GemBaseConfig?.full ?? {}).map(
        ([id, val]): AttrItemData => ({
          id: Number(id),
          val,
          isAdd: true,
          nameColor: color,
          numColor: color,
          size: 20,
        }),
      ),
    );
    this.fullActiveTipLab.visible = !isFull;
    this.fullImg.visible = isFull;
  }

  private updateAttr(): void {
    const { GemModel: model, Config } = GameModules;
    const { MIN_BASE_ATTR_ID: first, MAX_BASE_ATTR_ID: last } = GameConst;
    // Holds only attributes with a value for certain; the lines below fill gaps with 0 and show
    // them in the waiting colour.
    const values = model.getPlacedGemAttrMap();
    const line = (id: number): AttrItemData => {
      const val = values[id] ?? 0;
      const color = val ? ACTIVE : WAITING;
      return { id, val, isLight: val > 0, nameColor: val ? INK : WAITING, numColor: color, size: 20, canClick: true };
    };
    // Both ends of the range are included, and base attributes are listed even at 0. Ids 1 to 4
    // would give four lines.
    this.baseList.updateData(Array.from({ length: last - first + 1 }, (_, i) => line(first + i)));
    // Special attributes have ids above the base range and appear only if their row allows it.
    // Sorting puts the highest values first, so those still at 0 follow the active ones.
    const special = model.getGemAttrList().filter((id) => id > last && Config.AttrConfig?.[id]?.ifShow === 1);
    this.specialList.updateData(special.map(line).sort((a, b) => b.val - a.val));
  }

  /** Shows a moved gem at its new position before the server has confirmed it. */
  private updatePlacedGems(moved?: Gem, to?: { row: number; col: number }): void {
    // Removing the old entry keeps a moved gem from appearing twice. With a gem but no destination
    // it simply disappears from the board, and with no arguments all placed gems are shown.
    const others = GameModules.GemModel.getPlacedGemDataList().filter(({ uid }) => uid !== moved?.uid);
    this.board.show(moved && to ? [...others, { ...moved, ...to }] : others);
  }

  private openInfo({ id, shapeId, uid }: Gem): void {
    openWindow(FateGemInfoPanel, id, shapeId, uid);
  }

  private gemAt(x: number, y: number): (Gem & GemPlace) | undefined {
    const { GemModel: model } = GameModules;
    const cell = this.board.cellAt(x, y);
    // The grid holds the uid of the gem covering each cell, so any cell of a shape finds the whole
    // gem. An empty cell or a point outside the board gives no gem.
    const uid = cell && model.getTestList()[cell.row]?.[cell.col];
    return uid ? model.getPlacedGemDataList().find((gem) => gem.uid === uid) : undefined;
  }

  private tapBoard({ stageX, stageY }: TouchEvent): void {
    const gem = this.gemAt(stageX, stageY);
    if (gem) this.openInfo(gem);
  }

  // ---- drag and drop

  private makeDrag(): CardDrag<Held, Target> {
    return new CardDrag<Held, Target>(this.touchGr, {
      cardAt: (x, y) => this.heldAt(x, y),
      copy: (held) => this.pickUp(held),
      placeAt: (x, y, held) => this.targetAt(x, y, held),
      // The original only turns transparent while its copy is dragged, so it can reappear
      // unchanged when the drag ends.
      lift: ({ shown }, isLifted) => {
        shown.alpha = isLifted ? 0 : 1;
      },
      over: (target, held) => {
        this.offSign.visible = target === BAG;
        // Over the bag or outside any target there is no cell, and the fit is not checked.
        const cell = target === undefined || target === BAG ? undefined : cellOf(target);
        this.board.mark(held.shapeId, cell, !!cell && this.fits(held, cell));
      },
      // The explicit comparison matters, because row 0, column 0 is packed as 0 and would count as
      // false.
      drop: (held, target) => target !== undefined && this.putDown(held, target),
    });
  }

  private heldAt(x: number, y: number): Held | undefined {
    // The board is searched first; the bag is considered only if no placed gem lies under the
    // finger.
    const placed = this.gemAt(x, y);
    if (placed) {
      const shown = this.board.blockOf(placed.uid);
      // Without a block on the board there is nothing to hide, so no drag starts.
      return shown && { ...placed, from: placed, shown };
    }
    const cell = cellAt(() => this.bag.cells)(x, y);
    // Also possible for gems in locked slots.
    const { gem, isPlaced } = (cell?.data ?? {}) as GemField;
    // The bag can also list gems that are on the board. Those can be moved only from the board
    // itself.
    if (!cell || !gem?.uid || isPlaced) return undefined;
    return { ...(gem as Gem), shown: cell.block };
  }

  private pickUp({ id, shapeId, from }: Held): GemShapeBlock {
    const { hand } = this;
    hand.data = { id, shapeId, isShowLine: true };
    // Slightly transparent, so that the highlighted cells stay visible.
    Object.assign(hand, { anchorOffsetX: hand.width / 2, anchorOffsetY: hand.height / 2, alpha: 0.8 });
    // The anchor in the centre makes both animations scale around the middle. A gem from the board
    // pulses from its full size, while one from the bag grows from a fifth of it.
    if (from)
      chain(hand, [
        [0, scale(1)],
        [2, scale(0.7), Ease.cubicOut],
        [2, scale(1.2), Ease.cubicOut],
        [2, scale(1), Ease.circIn],
      ]);
    else
      chain(hand, [
        [0, scale(0.2)],
        [4, scale(1.15), Ease.circOut],
        [2, scale(1), Ease.sineInOut],
      ]);
    return hand;
  }

  private targetAt(x: number, y: number, { shapeId, from }: Held): Target | undefined {
    const shape = shapeOf(GameModules.Config, shapeId);
    // Only a gem from the board can be dropped into the bag. Everything below the bag's upper edge
    // counts, whatever the horizontal position, and this is tested before the board.
    if (from && this.bag.globalToLocal(x, y).y > 0) return BAG;
    const cell = this.board.placeFor(shape, x, y);
    return cell && targetOf(cell);
  }

  private fits({ shapeId, uid }: Held, { row, col }: { row: number; col: number }): boolean {
    return GameModules.GemModel.checkCanPlace(row, col, shapeId, uid);
  }

  private putDown(held: Held, target: Target): void {
    const { GemModel: model } = GameModules;
    const { uid, from } = held;
    if (target === BAG) {
      // Passing no destination takes the gem off the displayed board at once. The original place
      // surely exists here, because the bag is a target only for gems that came from the board.
      this.updatePlacedGems(held);
      model.sendSetGem(uid, from!.row, from!.col, false);
      return;
    }
    const to = cellOf(target);
    // A gem that does not fit sends no request and leaves the display unchanged.
    if (!this.fits(held, to)) return;
    this.updatePlacedGems(held, to);
    // Has to follow the redraw, since a gem from the bag has no block on the board before it.
    this.board.blockOf(uid)?.settle();
    model.sendSetGem(uid, to.row, to.col, true);
    // Only a move from the bag to the board completes the guided drag; rearranging placed gems
    // does not.
    if (!from) GameModules.GuideUtil?.endDragGuide();
  }

  /** Animation of a completely filled board. */
  private playGemFullAni(): void {
    GameModules.SoundManager?.PlayEffect('effect_gem_full_mp3');
    const { fullSign } = this;
    fullSign.visible = true;
    // The sign pops in, rests for a while and fades out. It is hidden at the end and made visible
    // again by the next run.
    chain(fullSign, [
      [0, { ...scale(0.4), alpha: 0 }],
      [6, { ...scale(1.1), alpha: 1 }, Ease.backOut],
      [4, scale(1)],
      [24],
      [8, { alpha: 0 }],
    ]).call(() => {
      fullSign.visible = false;
    });
  }

  // ---- guides

  GetGuideTarget(): Record<number, DisplayObject | undefined> {
    // The first step points at the first bag cell whose gem is not yet on the board. It is
    // undefined if there is none.
    const free = this.bag.cells.find(({ data }) => data?.gem && !data.isPlaced);
    return { 1: free, 2: this.board, 3: this.composeBtn, 4: this.buyBtn };
  }
}
