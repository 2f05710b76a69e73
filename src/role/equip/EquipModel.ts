import { MessageCenter } from '../../core/bus/MessageCenter';
import { OfferAttrSystem } from '../../core/modules/BaseSystem';
import { GameUtil } from '../../ui/values/GameUtil';

type Attributes = Record<string, number>;

/** One piece of equipment. */
export interface Equip {
  uid: number;
  /** Its item. */
  id: number;
  /** The slot, from 1 to 12. */
  type: number;
  quailty: number;
  attrs: Attributes;
  /** Came as a gift beside the box's own. */
  isExtra?: boolean;
}

export const EQUIP_SLOTS = 12;

/** What the player wears, and what boxes gave that nobody has decided on yet. */
export class EquipModel extends OfferAttrSystem<Attributes> {
  private readonly worn = new Map<number, Equip>();
  private openList: Equip[] = [];

  initData({ equips = [], openList = [] }: { equips?: Equip[]; openList?: Equip[] }): void {
    this.worn.clear();
    for (const equip of equips) this.worn.set(equip.type, equip);
    this.openList = openList;
    this.changed();
  }

  private changed(): void {
    this.setNeedRefresh();
    MessageCenter.ins().dispatch('EQUIP_UPDATE');
  }

  protected override calculateAllAttrs(): Attributes {
    return [...this.worn.values()].reduce((sum, { attrs }) => GameUtil.attrAddition(sum, attrs), {} as Attributes);
  }

  getEquipByType(type: number): Equip | undefined {
    return this.worn.get(type);
  }

  calPower(equip: Equip | undefined): number {
    return equip ? GameUtil.calPowerByAttr(equip.attrs) : 0;
  }

  /** How much stronger the player would be with it. */
  gainOf(equip: Equip): number {
    return this.calPower(equip) - this.calPower(this.worn.get(equip.type));
  }

  /** Puts a piece on and answers the one that it replaces. */
  equipReplace(equip: Equip): Equip | undefined {
    const before = this.worn.get(equip.type);
    this.worn.set(equip.type, equip);
    this.changed();
    return before;
  }

  // ---- what waits for a decision

  get openEquipList(): Equip[] {
    return [...this.openList];
  }

  addEquipToOpenList(...equips: Equip[]): void {
    const known = new Set(this.openList.map(({ uid }) => uid));
    this.openList.push(...equips.filter(({ uid }) => !known.has(uid)));
    this.openList.sort((a, b) => this.gainOf(b) - this.gainOf(a));
    MessageCenter.ins().dispatch('SHOW_EQUIP_WAITING');
  }

  removeEquips(uids: readonly number[]): void {
    this.openList = this.openList.filter(({ uid }) => !uids.includes(uid));
    MessageCenter.ins().dispatch('SHOW_EQUIP_WAITING');
  }
}
