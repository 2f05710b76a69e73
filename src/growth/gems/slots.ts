/*
 * Keeps a fixed number of gem slots and fills them from taps in a gem bag. The shared state is
 * `uids`, one gem uid per slot and 0 for a free one; picking, freeing and emptying all end in
 * refresh, which clears uids that no longer resolve and redraws both lists. The first chosen gem
 * fixes the level that further picks must match. Subclasses supply the slot count, levels, sort
 * and refusal text, and collect the result with takeAll.
 */
import { GameModules } from '../../core/modules/GameModules';
import { tip } from '../../core/text/words';
import { BaseView } from '../../core/view/BaseView';
import type { ItemTapEvent, List } from '../../engine';
import type { GemBag } from './GemBag';
import type { GemField } from './GemFieldCell';
import { type Gem, levelOf, type Sort } from './rules';

const NOT_FULL = 30035614; // 请先放满材料
const PLACED = 30035616; // 宝石已嵌入宝石盘，请先取下
const FULL = 30035617; // 材料已经放满
const EMPTY = 0;

export interface GemSlotsPage {
  bag: GemBag;
  slotList: List;
}
/** Base class of pages on which gems of the same level are selected and consumed together. */
export abstract class GemSlotsPage extends BaseView {
  protected abstract readonly count: number;
  /** Text id of the reason why a gem cannot be selected. */
  protected abstract readonly refusal: number;
  protected abstract levels(): readonly number[];
  protected abstract readonly sort: Sort;
  private uids: number[] = [];

  protected override childrenCreated(): void {
    super.childrenCreated();
    this._AddItemClick(this.slotList, ({ itemIndex }: ItemTapEvent) => this.free(itemIndex));
    this.bag.use({
      host: this,
      // Levels, look and tap run when the bag calls them and so see the current selection, while
      // `sort` is read just once, here.
      levels: () => this.levels(),
      sort: this.sort,
      look: (gem) => ({ gem, isChosen: this.uids.includes(gem.uid), isBarred: !this.canTake(gem) }),
      tap: ({ gem }) => gem?.uid && this.pick(gem as Gem),
    });
  }

  protected override OnOpen(): void {
    this.empty();
  }

  /** Gems in the slots. Skips those that were consumed or placed on the board. */
  protected get chosen(): Gem[] {
    return this.uids.flatMap((uid) => this.gemOf(uid) ?? []);
  }

  private gemOf(uid: number): Gem | undefined {
    const { GemModel: model } = GameModules;
    // A gem placed on the board counts as gone, so its slot becomes free again.
    return (!model.checkGemIsPlaced(uid) && model.getGemData(uid)) || undefined;
  }

  protected get level(): number {
    const [first] = this.chosen;
    // Level 0 means nothing is chosen yet; canTake then accepts any gem whose level is in
    // levels().
    return first ? levelOf(GameModules.Config, first.id) : 0;
  }

  private canTake({ id }: Gem): boolean {
    const level = levelOf(GameModules.Config, id);
    return this.levels().includes(level) && (!this.level || this.level === level);
  }

  /** Returns all selected gems; undefined with a message if some are missing. */
  protected takeAll(): number[] | undefined {
    // Equal counts mean each slot resolves to a gem, so no 0 is handed out. The caller gets the
    // live array, not a copy.
    if (this.chosen.length === this.count) return this.uids;
    tip(NOT_FULL);
    return undefined;
  }

  protected empty(): void {
    this.uids = Array<number>(this.count).fill(EMPTY);
    this.refresh();
  }

  private free(slot: number): void {
    this.uids[slot] = EMPTY;
    this.refresh();
  }

  private pick(gem: Gem): void {
    const at = this.uids.indexOf(gem.uid);
    if (at >= 0) {
      this.free(at);
      return;
    }
    // A slot whose gem is gone counts as free. With uids [7, 0, 9] and all gems valid, a new gem
    // goes to slot 1.
    const slot = this.uids.findIndex((uid) => !this.gemOf(uid));
    if (!this.canTake(gem)) tip(this.refusal);
    else if (GameModules.GemModel.checkGemIsPlaced(gem.uid)) tip(PLACED);
    else if (slot < 0) tip(FULL);
    else {
      this.uids[slot] = gem.uid;
      this.refresh();
    }
  }

  protected refresh(): void {
    this.uids = this.uids.map((uid) => (this.gemOf(uid) ? uid : EMPTY));
    const fields = this.uids.map((uid): GemField => ({ gem: this.gemOf(uid), add: true }));
    this.slotList.updateData(fields);
    this.bag.update();
  }
}
