import { dispatch, MessageCenter } from '../../core/bus/MessageCenter';
import { MessageDef } from '../../core/bus/MessageDef';
import type { Failure } from '../../core/modules/BaseSystem';
import { GameModules } from '../../core/modules/GameModules';
import { registry } from '../../core/modules/registry';
import { tip } from '../../core/text/words';
import type { Point } from '../../engine';
import { type ReplyOf, RequestId } from '../../net/protocol/messages';
import type { Equip } from '../../role/equip/EquipModel';
import { GameUtil } from '../../ui/values/GameUtil';
import { OpenBoxAutoSettingModel } from './automation/OpenBoxAutoSettingModel';
import { BoxGrowth } from './BoxGrowth';
import { holdCounts, letCountsGo, SaleEquipFlyCoin, showRewards } from './flights';
import type { Pieces } from './messages';
import { askBeforeSale, askBeforeSwap, getSaleEquipWarnWinType } from './regrets';

const EQUIPS = 3;
const GONE = 30032709; // 这件装备已经处理过了
const REFUSED = 1;

const powerOf = (equip: Equip | undefined): number => registry.get('EquipModel')?.calPower(equip) ?? 0;

/** Equipment from boxes: equipping and selling it. */
export class BoxPieces extends BoxGrowth {
  /** A box is open and its reward has not been fetched. */
  isOpen = false;
  /** True while the reward is being requested. */
  isBoxReward = false;
  /** True while a piece is being equipped. */
  isEquipping = false;
  private saleList: Equip[] = [];
  /** Uids that the server did not equip or sell. They are ignored until its next record, so that they cannot block the chest. */
  private readonly refused = new Set<number>();

  /** Equipment about which the player must decide, the most useful first. The caller may change the list. */
  get openEquipList(): Equip[] {
    const { EquipModel: equips } = GameModules;
    const gain = (equip: Equip) => powerOf(equip) - powerOf(equips.getMapEquipInfo(equip.type));
    return equips.openEquipList.filter(({ uid }) => !this.refused.has(uid)).sort((a, b) => gain(b) - gain(a));
  }

  /** Waiting equipment that is not marked for sale. */
  get waitingEquips(): Equip[] {
    const sold = new Set(this.saleList.map(({ uid }) => uid));
    return this.openEquipList.filter(({ uid }) => !sold.has(uid));
  }

  getEquipListLength(): number {
    return this.openEquipList.length;
  }

  getSaleListLength(): number {
    return this.saleList.length;
  }

  addSaleList(equips: readonly Equip[]): void {
    const known = new Set(this.saleList.map(({ uid }) => uid));
    this.saleList.push(...equips.filter(({ uid }) => !known.has(uid)));
  }

  /** Unmark the equipment, since the sale may not have reached the server. */
  override OnSocketClose(): void {
    this.saleList = [];
    this.refused.clear();
    this.isBoxReward = this.isEquipping = false;
  }

  // ---- taking equipment from boxes

  /** Collects the contents of all boxes opened since the last time. */
  sendBoxReward(done: () => void, failed?: () => void): void {
    this.isBoxReward = true;
    const take = ({ rewardInfo }: { rewardInfo: Pieces }) => {
      this.isOpen = this.isBoxReward = false;
      const waited = this.waitingEquips.length > rewardInfo.equips.length;
      if (waited && OpenBoxAutoSettingModel.isOpen) OpenBoxAutoSettingModel.isOpen = false;
      this.take(rewardInfo);
      done();
      if (registry.get('GMModel')?.isNotShowBoxReward) letCountsGo();
      else showRewards({ ...rewardInfo, equips: [] });
      dispatch(MessageDef.EQUIP_MATRIX_VIEW_UPDATE, waited);
    };
    holdCounts();
    this.ask(RequestId.boxReward, null, null, take, () => {
      letCountsGo();
      this.isBoxReward = false;
      failed?.();
    });
  }

  private take({ equips, extraReward }: Pieces): void {
    const { EquipModel: model, FashionModel: looks } = GameModules;
    const extra = extraReward?.[EQUIPS]?.equips ?? [];
    for (const { id } of equips) looks.UnlockEquip(id);
    model.addEquipToOpenList(...equips, ...extra);
    const gifts = new Set(extra.map(({ uid }) => uid));
    for (const equip of model.openEquipList) if (gifts.has(equip.uid)) equip.isExtra = true;
  }

  // ---- equipping

  /** Equips a piece in an empty slot of a preset. */
  doEquipAdd(equip: Equip, plan: number, from?: Point, done?: () => void, failed?: () => void): void {
    const wear = () => {
      GameModules.EquipModel.addEquip(equip, plan, from);
      GameModules.EquipModel.removeOpenListEquip(equip.uid);
      done?.();
    };
    this.sendEquipReplace(equip, plan, wear, failed);
  }

  /** Equips a piece. The replaced one joins the waiting ones. Returns false if the piece is no longer available. */
  doEquipReplace(
    equip: Equip,
    plan: number,
    from?: Point,
    done?: () => void,
    keep?: () => void,
    failed?: () => void,
  ): boolean {
    const { EquipModel: model } = GameModules;
    if (model.getEquipFromPlan(equip.uid) === undefined) {
      tip(GONE);
      return false;
    }
    const wear = () => {
      const before = model.equipReplace(equip, plan, from);
      model.removeOpenListEquip(equip.uid);
      if (before) model.addEquipToOpenList(before);
      MessageCenter.ins().dispatchImmediate(MessageDef.EQUIP_REPLACE, before);
      done?.();
    };
    askBeforeSwap(equip, plan, () => this.sendEquipReplace(equip, plan, wear, failed), keep);
    return true;
  }

  private sendEquipReplace(equip: Equip, plan: number, wear: () => void, failed?: () => void): void {
    // After the reply, the loop asks about the remaining pieces.
    if (this.isEquipping) return;
    const request = { uid: equip.uid, listId: GameModules.EquipModel.getEquipFromPlan(equip.uid), mapId: plan };
    const ended = (why?: Failure) => {
      this.isEquipping = false;
      if (why) failed?.();
    };
    const answered = ({ result }: { result: number }) => {
      if (result === REFUSED) {
        tip(GONE);
        this.refused.add(equip.uid);
        ended('refused');
        return;
      }
      ended();
      this.saleList = this.saleList.filter(({ uid }) => uid !== equip.uid);
      this.showGain(plan, wear);
      dispatch(MessageDef.ATTR_CHANGE, 1);
    };
    this.isEquipping = true;
    // Only one result is a refusal.
    this.ask(RequestId.equipReplace, request, null, answered, ended);
  }

  /** Shows the gain in power. For an inactive preset nothing else on the screen shows it. */
  private showGain(plan: number, wear: () => void): void {
    const { EquipModel: model, PresetModel: plans, UserTips } = GameModules;
    const power = () => GameUtil.calPowerByAttr(plans.getPlanAttr(plan));
    const other = plan !== model.getPresetIdx();
    const before = other ? power() : 0;
    wear();
    if (other) UserTips.showPowerTip(before, power(), plans.GetPlanName(plan));
  }

  // ---- selling

  getSaleEquipWarnWinType = getSaleEquipWarnWinType;
  CheckSaleWarnWin = askBeforeSale;

  /** Sells all equipment marked for sale. */
  sendEquipSale(done?: () => void, failed?: () => void): void {
    const uids = this.saleList.map(({ uid }) => uid);
    const sold = (reply: ReplyOf<typeof RequestId.equipSale>) => {
      SaleEquipFlyCoin(reply.rewardInfo.items);
      for (const uid of reply.uids) GameModules.EquipModel.removeOpenListEquip(uid);
      dispatch(MessageDef.EQUIP_SALE_RESPONSE, reply.uids);
      for (const uid of uids) if (!reply.uids.includes(uid)) this.refused.add(uid);
      this.saleList = this.saleList.filter(({ uid }) => !uids.includes(uid));
      done?.();
      dispatch(MessageDef.EQUIP_MATRIX_VIEW_UPDATE);
    };
    holdCounts();
    this.ask(RequestId.equipSale, { uids }, null, sold, () => {
      letCountsGo();
      failed?.();
    });
  }
}
