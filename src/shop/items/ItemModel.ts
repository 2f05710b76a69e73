import { MessageCenter } from '../../core/bus/MessageCenter';
import { BaseSystem } from '../../core/modules/BaseSystem';
import { GameModules } from '../../core/modules/GameModules';
import { ResDataPath } from '../../core/resources/ResDataPath';
import { PushId } from '../../net/protocol/messages';
import { openWindow, type Stack } from '../../ui/neighbours';

type Counts = Record<number, number>;

const countsOf = (stacks: readonly Stack[] = []): Counts =>
  Object.fromEntries(stacks.map(({ id, count }) => [id, count]));

const NOT_ENOUGH = 30032712;

/** Everything that the player has, by item and number. */
export class ItemModel extends BaseSystem {
  private readonly counts = new Map<number, number>();
  private useRecords: Counts = {};

  constructor() {
    super();
    this.regNetMsg(PushId.items, this.onAllItems);
    this.regNetMsg(PushId.itemChange, this.onChanges);
  }

  private onAllItems({ items, useRecords }: { items: Stack[]; useRecords?: Stack[] }): void {
    this.useRecords = countsOf(useRecords);
    for (const { id, count } of items) this.SetItemCount(id, count);
    GameModules.RedManager?.updateAllTree();
    MessageCenter.ins().dispatch('BAG_UPDATE');
  }

  private onChanges({ items }: { items: Stack[] }): void {
    for (const { id, count } of items) this.SetItemCount(id, this.GetItemCount(id) + count);
    MessageCenter.ins().dispatch('BAG_UPDATE');
  }

  GetItemCount(id: number): number {
    return this.counts.get(id) ?? 0;
  }

  SetItemCount(id: number, count: number): void {
    if (this.GetItemCount(id) === count) return;
    if (count) this.counts.set(id, count);
    else this.counts.delete(id);
    MessageCenter.ins().dispatch(`ITEM_UPDATE${id}`);
  }

  SetItemUseRecord(records: Stack[] | undefined): void {
    this.useRecords = countsOf(records);
  }

  GetItemUseRecord(id: number): number {
    return this.useRecords[id] ?? 0;
  }

  /** With a report, the player is told what is missing and where it comes from. */
  checkItemEnough(id: number, count: number, report = false): boolean {
    if (this.GetItemCount(id) >= count) return true;
    if (!report) return false;
    const { UserTips } = GameModules;
    UserTips?.showTipsByLangId(NOT_ENOUGH, ResDataPath.GetItemNameById(id));
    openWindow('ItemWayView', id);
    return false;
  }

  checkItemsEnough(items: readonly Stack[], report = false): boolean {
    return items.every(({ id, count }) => this.checkItemEnough(id, count, report));
  }

  CheckItemCanUse(_id: number): boolean {
    return false;
  }

  getTimeItemNextRestoreTime(_id: number): number {
    return 0;
  }
}
