/*
 * Shows the selected knot and lets the player wash it by hand, start automatic washing, lock it
 * and decide on a result. Knots and results are read from the ValhallaFormationModel whenever
 * needed; the panel keeps just the selection, the optional item and the time of the last decision.
 * Clicks send requests through the model, and bus events then bring the redraw: `draw` fills the
 * lists, `showState` switches the groups of buttons and `showWashing` renews price and item. An
 * unconfirmed result goes before the selection and blocks further washing until it is decided.
 */
import { MessageCenter } from '../../../core/bus/MessageCenter';
import { MessageDef } from '../../../core/bus/MessageDef';
import { GameModules } from '../../../core/modules/GameModules';
import { registry } from '../../../core/modules/registry';
import { say } from '../../../core/text/say';
import { text, tip } from '../../../core/text/words';
import { Util } from '../../../core/util/Util';
import { ItemRenderer } from '../../../core/view/ItemRenderer';
import { type DisplayObject, frame, type Label, parseMarkup, Tween } from '../../../engine';
import { type CostItemData, CostType } from '../../../ui/currency/CostItem';
import { openWindow } from '../../../ui/windows';
import { ValhallaFormationNodeAttr } from '../board/ValhallaFormationNodeAttr';
import { KnotLine, type KnotLineData } from './describe';
import { washRow } from './knots';
import { type Knot, NONE } from './rules';

const WASH = 30036161; // 洗练
const FREE = 30020093; // 免费
enum Say {
  NoKnot = 30032804, // 请先选择一处阵眼，并处理完上次洗练的结果
  Stopped = 30036189, // 自动洗练已停止
  Unfit = 30036195, // 这个道具不适用于当前阵眼的品质
  NotWithHelper = 30036197, // 使用辅助道具时不能自动洗练，请先卸下
  Waits = 30036199, // 请先决定是否采用上次洗练的结果
  Locked = 30036206, // 阵眼已锁定，请先解锁
}
/** Kind of change that a line highlights; see `KnotLineData`. */
enum Shine {
  None = 0,
  Drawn = 1,
  Has = 2,
  Lost = 3,
}

/** Duration of a rotation in ms. */
const TURN = 1600;

const model = () => GameModules.ValhallaFormationModel;
/**
 * Asks the registry and accepts a missing model, which counts as not washing.
 */
const isWashing = (): boolean => !!registry.get('ValhallaFormationModel')?.Auto_Wash;

/** Adds to each property its difference from the previous state. */
export function compared(lines: KnotLineData[], before: readonly KnotLineData[] = []): KnotLineData[] {
  // Lines are paired by index, so both lists must have the same order. With two lines before and
  // three now, the third has no partner and gets None; with no previous lines, all of them do.
  return lines.map((line, i) => {
    if (!before[i]) return { ...line, shine: Shine.None };
    // Lines other than entries are marked Drawn whether or not their value differs.
    if (line.attrType !== KnotLine.Entry) return { ...line, shine: Shine.Drawn };
    // A special entry is marked Has even if the previous one was special too. Lost needs a special
    // entry before and none now.
    if (line.hasSpecial) return { ...line, shine: Shine.Has };
    return { ...line, shine: before[i].hasSpecial ? Shine.Lost : Shine.None };
  });
}

/** A compact version of a knot's property. */
export class KnotLineItem extends ValhallaFormationNodeAttr {}

/** Time in ms after a decision in which taps on the washing button are ignored, since they were meant for the previous button. */
const HASTE = 600;

export interface ValhallaFormationKnotPanel extends ValhallaFormationKnotPanelSkin {}
/** Washes the selected knot. The new result is shown next to the old one until the player decides. */
export class ValhallaFormationKnotPanel extends ItemRenderer {
  private formation = NONE;
  private place = NONE;
  /** Optional item for the next washing; 0 for none. */
  private helper = 0;
  /** Time of the last decision. The washing button then appears at the same place. */
  private decided = -HASTE;

  protected override childrenCreated(): void {
    super.childrenCreated();
    /** During automatic washing, every button only stops it. */
    const act = (button: DisplayObject, deed: (knot: Knot) => void) =>
      button.addClickEvent(() => {
        // Read at the click, so the action gets the knot as it is then and not as it was when the
        // button was set up.
        const { knot } = this;
        if (this.stopAutoWash()) return;
        // The methods are passed without their object, so `call` supplies `this`; the arrow
        // functions ignore it.
        if (knot) deed.call(this, knot);
        else tip(Say.NoKnot);
      });
    act(this.btnQuench, this.wash);
    act(this.btnAuto, this.washByItself);
    act(this.btnAssist, this.chooseHelper);
    // Sends the opposite of the current lock, so one button both locks and unlocks.
    act(this.btnLock, ({ id, lock }) => model().sendKnotLock(this.formation, id, !lock));
    act(this.btnRetain, ({ lock }) => (lock ? tip(Say.Locked) : this.decide(1)));
    act(this.btnReplace, () => this.decide(0));
  }

  protected override attached(): void {
    super.attached();
    const bus = MessageCenter.ins();
    bus.addListener(MessageDef.VALHALLA_FORMATION_TEMP_WASH_UPDATE, this.washed, this);
    // These events can change the lists, so everything is redrawn. Lock and automatic washing
    // affect the buttons, and the bag affects just the price and the item, so those listeners do
    // less.
    for (const event of [MessageDef.VALHALLA_FORMATION_INFO_UPDATE, MessageDef.VALHALLA_FORMATION_ELEMENT_UPDATE])
      bus.addListener(event, this.update, this);
    for (const event of [
      MessageDef.VALHALLA_FORMATION_KNOT_LOCK_UPDATE,
      MessageDef.VALHALLA_FORMATION_AUTO_WASH_UPDATE,
    ])
      bus.addListener(event, this.showState, this);
    bus.addListener(MessageDef.BAG_UPDATE, this.showWashing, this);
  }

  protected override detached(): void {
    // Ends the endless rotation, which would otherwise go on for a ring that is no longer shown.
    this.showRun(false);
    super.detached();
  }

  show(formation: number, node: number): void {
    Object.assign(this, { formation, place: node });
    this.update();
  }

  /** The selected knot, or the one with an unconfirmed result. */
  private get knot(): Knot | null {
    // With a result waiting on another node of the board, that node is shown instead of the
    // selected one, so the two columns belong to the same knot.
    return model().getNodeData(this.formation, this.result?.id ?? this.place);
  }

  /** The unconfirmed result. */
  private get result(): Knot | null {
    // Looked up by board alone, so the panel deals with one waiting result per board.
    return model().getNodeDataByFormationId(this.formation);
  }

  // ---- what it shows

  private washed(after: Knot, before: Knot): void {
    // Results of other boards are ignored. The previous state is passed on only if the washed knot
    // is the selected one; for another node there is nothing to compare with.
    if (after.mapId === this.formation) this.draw(after.id === this.place ? before : undefined);
  }

  /**
   * Takes no arguments on purpose: the bus passes event data to its listeners, such as the new
   * element, and `draw` would take that for the previous knot.
   */
  private update(): void {
    this.draw();
  }

  private draw(before?: Knot): void {
    const { knot, result } = this;
    this.visible = !!knot;
    if (!knot) return;
    const lines = model().getNodeAttrsByKnot(knot);
    // While a result waits, the left column is the old state and gets no highlights. Without one,
    // it shows the knot itself, highlighted against its state before the washing.
    this.leftAttrList.updateData(result ? compared(lines) : compared(lines, model().getNodeAttrsByKnot(before)));
    write(this.leftNodeName, knot);
    this.showState();
    if (result) {
      // The right column is compared with the lines on the left, so it highlights what accepting
      // the result would change.
      const found = compared(model().getNodeAttrsByKnot(result), lines);
      this.rightAttrList.updateData(found.map((line) => ({ ...line, isTemp: true })));
      write(this.rightNodeName, result);
    } else this.showGifts(knot);
  }

  /** Shows the available actions below the knot. */
  private showState(): void {
    // There are three cases: a waiting result shows the choice, automatic washing shows the
    // turning ring, and otherwise the washing buttons appear. A waiting result wins over automatic
    // washing.
    const { result } = this;
    this.rightNodeGroup.visible = this.choiceGroup.visible = !!result;
    this.giftGroup.visible = !result;
    this.washGroup.visible = !result && !isWashing();
    this.btnLock.visible = !!result || !isWashing();
    this.btnLock.icon = this.knot?.lock ? 'common_btn_suo_close_png' : 'common_btn_suo_open_png';
    this.showRun(!result && isWashing());
    // Has to follow the lines above, since showWashing does nothing while washGroup is hidden.
    this.showWashing();
  }

  private showRun(isRunning: boolean): void {
    // showState runs often during automatic washing; without this return, the ring would jump back
    // to 0 each time.
    if (this.runGroup.visible === isRunning) return;
    this.runGroup.visible = isRunning;
    Tween.removeTweens(this.runRing);
    // One full turn takes 1600 ms and then starts again from 0.
    if (isRunning) Tween.get(this.runRing, { loop: true }).set({ rotation: 0 }).to({ rotation: 360 }, TURN);
  }

  private showGifts(knot: Knot): void {
    const { mapId, id: node } = knot;
    const isActive = model().isNodeActiveById(mapId, node);
    // A node that is not connected to the start passes on no attributes, so the list stays empty
    // and the label gives the reason instead.
    const gifts = isActive ? Object.entries(model().getAttrsThrough(knot)) : [];
    const isEmpty = model().getNodeConnectId(mapId, node) === NONE;
    this.giftLab.text = isEmpty ? say('这个节点上还没有阵纹') : say('这里的阵纹还没有与起点连通');
    // Object.entries returns keys as strings, while the list items carry numeric ids.
    this.giftList.updateData(gifts.map(([id, val]) => ({ id: Number(id), val })));
    this.giftLab.visible = !gifts.length;
  }

  /** Shows the price of the next washing and the usable items. */
  private showWashing(): void {
    const { knot } = this;
    // Hidden buttons need no price; showState calls this again when the group returns.
    if (!knot || !this.washGroup.visible) return;
    const isFree = model().isEntryStudyRefresh(this.formation);
    const costs = washRow(GameModules.Config, knot.quality)?.washCosts ?? [];
    const price = ({ id, count }: { id: number; count: number }): CostItemData => ({
      ...{ costType: CostType.Prop, costId: id, costCount: count },
    });
    this.costList.visible = !isFree;
    this.costList.updateData(costs.map(price));
    this.btnQuench.label = text(isFree ? FREE : WASH);
    // The chosen item is dropped when it no longer suits the knot or the last one is used up. The
    // bag event leads here, so that happens without a click.
    const isReady = this.fits && GameModules.ItemModel.GetItemCount(this.helper) > 0;
    if (!isReady) this.helper = 0;
    this.assistFace.setData(this.helper);
    Util.setIncludeInLayoutVisible(this.autoQuenchGroup, model().isShowAutoWash());
  }

  private get fits(): boolean {
    return model().checkSelectItem(this.formation, this.place, this.helper);
  }

  // ---- actions

  private stopAutoWash(): boolean {
    // True means that the click was spent on stopping, so `act` doesn't carry out the button's own
    // action.
    if (!isWashing()) return false;
    model().closeAutoWash();
    tip(Say.Stopped);
    return true;
  }

  private wash({ quality, lock }: Knot): void {
    const { formation, place: node } = this;
    // After a decision at 1000 ms, a tap at 1400 is ignored and one at 1600 counts.
    if (frame.now() - this.decided < HASTE) return;
    const row = washRow(GameModules.Config, quality);
    // The waiting result is checked first, then the lock, then the materials, so the player gets
    // one message at a time.
    if (this.result) tip(Say.Waits);
    else if (lock) tip(Say.Locked);
    else if (row && GameModules.ItemModel.checkItemsEnough(row.washCosts)) {
      // An item that is unsuitable or used up is removed and the washing is not sent. The player
      // has to tap again, so nothing is spent without the item they had chosen.
      if (this.helper && !this.fits) {
        tip(Say.Unfit);
        this.setHelper(0);
      } else if (this.helper && !GameModules.ItemModel.checkItemEnough(this.helper, 1)) this.setHelper(0);
      else this.ask(formation, node, this.helper);
    }
  }

  private ask(formation: number, node: number, helper: number): void {
    // The questions are nested, and each one gets the next step as its callback: first the item,
    // if there is one, then the node without a link, then the quality. The request is sent at the
    // innermost step.
    const goOn = (): void =>
      model().popUpWashNodeNotInsetTip(formation, node, () =>
        model().popUpWashQualityTip(formation, node, () => {
          // The panel uses 0 for no item, while the request expects NONE.
          model().sendFormationKnotWash(formation, node, helper || NONE);
        }),
      );
    if (helper) model().popUpWashUsedItemTip(helper, goOn);
    else goOn();
  }

  private washByItself(knot: Knot): void {
    // Automatic washing doesn't start with an item selected, a result waiting or the knot locked.
    // The knot goes to the window as the argument of its OnOpen.
    if (this.helper) tip(Say.NotWithHelper);
    else if (this.result) tip(Say.Waits);
    else if (knot.lock) tip(Say.Locked);
    else openWindow('ValhallaFormationAutoWashPanel', knot);
  }

  private decide(confirm: number): void {
    const { result } = this;
    // Noted before sending, because the washing button may take the place of this one as soon as
    // the result is gone.
    this.decided = frame.now();
    if (result) model().sendFormationKnotWashConfirm(this.formation, result.id, confirm);
  }

  private chooseHelper(): void {
    // The window reports the item and whether it is to be used; if not, the selection is cleared.
    const chosen = (item: number, isUsed: boolean): void => this.setHelper(isUsed ? item : 0);
    openWindow('ValhallaFormationUseItemPanel', this.helper, this.formation, this.place, chosen);
  }

  private setHelper(item: number): void {
    // The item is stored first, since showWashing checks it and sets it back to 0 if it doesn't
    // fit or is not in the bag.
    this.helper = item;
    this.showWashing();
  }
}

function write(label: Label, { quality, extra, entries }: Knot): void {
  // The name is built from the quality, the extra attribute and the number of entries, so old and
  // new result can have different titles.
  label.textFlow = parseMarkup(model().spliceNodeName(quality, extra, entries.length, true));
}
