/*
 * Keeps the knots of the boards and handles locking, washing and confirming them. The reply to a
 * washing either replaces the stored knot or is kept as a pending result until it is confirmed;
 * messages then tell the views. Automatic washing runs on the same path: `AutoWash` asks
 * `checkAutoWash` before a washing, and the reply handler passes the result back to it. Stored
 * knots and pending results live in `info`, while two static flags show the state of automatic
 * washing.
 */
import { dispatch } from '../../../core/bus/MessageCenter';
import { MessageDef } from '../../../core/bus/MessageDef';
import { GameModules } from '../../../core/modules/GameModules';
import { say } from '../../../core/text/say';
import { text, tip } from '../../../core/text/words';
import { RequestId } from '../../../net/protocol/messages';
import { GetRewardView } from '../../../ui/popups/rewards/GetRewardView';
import { askInTurn } from '../../../ui/popups/warn/questions';
import type { Attributes } from '../../../ui/values/attributes';
import { QualityUtil } from '../../../ui/values/QualityUtil';
import { entryName, type KnotLineData, knotLines, knotName } from './describe';
import { FormationLinks } from './FormationLinks';
import * as knots from './knots';
import { type Knot, knotOf, NONE } from './rules';
import { attributesThrough } from './strength';
import { ValhallaFormationCheckModel } from './ValhallaFormationCheckModel';
import { AutoWash } from './washing';

enum Say {
  NoKnot = 30032804, // 请先选择一处阵眼，并处理完上次洗练的结果
  NoBoard = 30032806, // 这座法阵尚未开启
  Found = 30036191, // 已洗练出想要的阵眼
  Locked = 30036206, // 阵眼已锁定，请先解锁
}

/**
 * From this quality on, the player is asked before a knot is washed.
 */
const PRECIOUS = 6;
/**
 * Key in a board's `echoEffect`: 1 once the free washing is used, 0 again after the day timer.
 */
const FREE_WASH = 2;
/**
 * A function, so that the tables are looked up at each use and not when the module loads.
 */
const tables = () => GameModules.Config;
const play = (sound: string): void => void GameModules.SoundManager?.PlayEffect(sound);

/** Knots, which scale the attributes of the links: washing them by hand and automatically. */
export abstract class FormationKnots extends FormationLinks {
  /** Whether automatic washing is running. */
  static Auto_Wash = false;
  /** Automatic washing has reached its target, and the player has not seen the result yet. */
  static IsHasAutoWash = false;

  /**
   * Makes the free washing of all boards unused again in the local data, without a request.
   */
  override OnDayTimer(): void {
    if (!this.info) return;
    for (const formation of this.info.formation) formation.echoEffect[FREE_WASH] = 0;
    dispatch(MessageDef.VALHALLA_FORMATION_INFO_UPDATE);
  }

  override OnSocketClose(): void {
    // The running washing can no longer get its reply over this connection.
    this.closeAutoWash();
  }

  // ---- knots

  getNodeData(formation: number, node: number): Knot | null {
    return knotOf(this.info?.knot, formation, node) ?? null;
  }

  /** The result of a washing that was not confirmed yet. */
  getNodeDataByFormationId(formation: number): Knot | null {
    // There is at most one such result per board, which `setFormationTempWash` ensures. `mapId` is
    // the board number.
    return this.info?.knotWash.find(({ mapId }) => mapId === formation) ?? null;
  }

  setFormationKnotData(formation: number, knot: Knot): void {
    // Without `info` the search runs on an empty array and nothing is stored.
    const all = this.info?.knot ?? [];
    const at = all.findIndex(({ mapId, id }) => mapId === formation && id === knot.id);
    // Only replaces a known knot; one that is not in the list is not added.
    if (at >= 0) all[at] = knot;
  }

  setFormationTempWash(formation: number, knot: Knot | null): void {
    if (!this.info) return;
    // The older result of this board is dropped first, so a new one takes its place and null just
    // removes it.
    const others = this.info.knotWash.filter(({ mapId }) => mapId !== formation);
    this.info.knotWash = knot ? [...others, knot] : others;
  }

  getNodeLastAddition(formation: number, node: number): number {
    const knot = this.getNodeData(formation, node);
    // A knot that is unknown, or whose quality has no washing row, gives 0.
    return knot && knots.washRow(tables(), knot.quality) ? knots.ownShare(tables(), knot) : 0;
  }

  getAttrInterval = (quality: number): number[] => knots.shareRange(tables(), quality);
  getMaxSpecialAttrCount = (quality: number): number => knots.mostEntries(tables(), quality);
  /**
   * Without a knot the element is looked up for board 0.
   */
  getNodeAttrsByKnot = (knot: Knot | null | undefined): KnotLineData[] =>
    knotLines(knot, this.getFormationElement(knot?.mapId ?? 0));
  getNodeAttrsById = (formation: number, node: number): KnotLineData[] =>
    this.getNodeAttrsByKnot(this.getNodeData(formation, node));

  /** Attributes of the link on a knot's node; empty without a link. */
  getAttrsThrough(knot: Knot): Attributes {
    // The knot comes from the caller and is not looked up, so a pending result can be calculated
    // as well as the stored knot.
    const { mapId: formation, id } = knot;
    const [link, punish] = [this.getNodeConnectId(formation, id), this.getConnectItemPunishLevel(formation)];
    return attributesThrough(tables(), link, punish, knot, this.getFormationElement(formation));
  }

  getEntryName = (knot: Knot, index: number, withNumbers = true): string =>
    entryName(knot, index, this.getFormationElement(knot.mapId), withNumbers);
  spliceNodeName = knotName;

  getNodeName(formation: number, node: number): string {
    const knot = this.getNodeData(formation, node);
    return knot ? knotName(knot.quality, knot.extra, knot.entries.length) : '';
  }

  sendKnotLock(formation: number, node: number, lock: boolean): boolean {
    // The lock changes locally only with the reply, by storing the whole knot it contains.
    return this.askPerRow(RequestId.knotLock, { formation, knot: node, lock }, {}, ({ knot }) => {
      this.setFormationKnotData(formation, knot);
      dispatch(MessageDef.VALHALLA_FORMATION_KNOT_LOCK_UPDATE, knot);
    });
  }

  // ---- washing

  /** Whether an optional washing item can be used for a knot. */
  checkSelectItem(formation: number, node: number, item: number): boolean {
    const knot = this.getNodeData(formation, node);
    return !!knot && knots.helps(tables(), item, knot);
  }

  /** Whether the next washing on this board costs nothing. */
  isEntryStudyRefresh(formation: number): boolean {
    return !!this.info && knots.isNextWashFree(tables(), this.info, formation);
  }

  getFormationEchoBuff(formation: number): Record<number, number> {
    const board = this.getFormationInfo(formation);
    // The `!` relies on a board being found only when `info` is loaded.
    return board ? knots.echoesOf(tables(), this.info!, board) : {};
  }

  /** Tells the player when the free washing of a board becomes available or is used up. */
  checkPopUpStudyRefreshTip(before: Record<number, number>, after: Record<number, number>): void {
    // Compares before with after: false then true announces the free washing, true then false its
    // loss, and equal values stay silent.
    const [had, has] = [before, after].map((echoes) => knots.hasFreeWash(tables(), echoes));
    if (had !== has)
      tip(
        has ? say('共鸣【清泉】已触发，这座法阵每日可免费洗练一次') : say('共鸣【清泉】已消失，这座法阵不再有免费洗练'),
      );
  }

  popUpWashUsedItemTip(item: number, then: () => void): void {
    const words = say('本次洗练会用掉一个{0}，继续吗？', text(tables().AssetsConfig?.[item]?.name ?? 0));
    askInTurn([{ text: words, key: 'ValhallaFormationWashItem' }], then);
  }

  popUpWashNodeNotInsetTip(formation: number, node: number, then: () => void): void {
    const isEmpty = this.getNodeConnectId(formation, node) === NONE;
    // A false entry stands for a question that is not needed.
    askInTurn(
      [isEmpty && { text: say('这个节点上还没有阵纹，确定要洗练它的阵眼吗？'), key: 'ValhallaFormationWashEmpty' }],
      then,
    );
  }

  popUpWashQualityTip(formation: number, node: number, then: () => void): void {
    const { quality = 0, extra } = this.getNodeData(formation, node) ?? {};
    // Quality 5 with `extra` asks, quality 5 without it does not. An unknown knot counts as
    // quality 0.
    const isGood = quality >= PRECIOUS || extra;
    const name = QualityUtil.getQualityName(quality);
    askInTurn(
      [
        isGood && {
          text: say('这处阵眼已是{0}品质，洗练后原有的属性可能会被替换，继续吗？', name),
          key: 'ValhallaFormationWashGood',
        },
      ],
      then,
    );
  }

  /** Returns false if another washing is still running. `failed` is called if there is no result. */
  sendFormationKnotWash(formation: number, node: number, item = NONE, failed?: () => void): boolean {
    const done = (reply: { data: Knot; tempId?: number; free: boolean; rewardInfo?: object }): void => {
      // Must be read before the knot is replaced below, as the message carries both the old and
      // the new one. A reply for an unknown knot is ignored.
      const before = this.getNodeData(formation, node);
      if (!before) return;
      const { data, tempId, free, rewardInfo } = reply;
      // Marked before the message goes out, so that listeners asking for the next free washing see
      // it as used.
      if (free) this.getFormationInfo(formation)!.echoEffect[FREE_WASH] = 1;
      // `tempId` is the board whose result waits for confirmation. The stored knot then stays as
      // it is; without `tempId` the result applies at once.
      if (tempId) this.setFormationTempWash(tempId, data);
      else this.replaceKnot(formation, data);
      // For a pending result both knots in this message are the old one; listeners find the new
      // one with `getNodeDataByFormationId`.
      dispatch(MessageDef.VALHALLA_FORMATION_TEMP_WASH_UPDATE, this.getNodeData(formation, node)!, before, free);
      if (!tempId) this.changed();
      // Comes after storing, because the check before a further automatic washing reads the stored
      // knot and the pending result. Results of washing by hand pass through here too.
      this.auto.take(data);
      if (this.panel && !tempId) play('effect_homeland_pray_mp3');
      if (rewardInfo) GetRewardView.Open(rewardInfo);
    };
    // A failure also ends automatic washing, which would otherwise wait for a result.
    const ended = (): void => {
      this.closeAutoWash();
      failed?.();
    };
    return this.askOnce(RequestId.knotWash, { formation, knot: node, itemId: item }, {}, done, ended);
  }

  /** 1: accept the new result; 0: keep the old one. */
  sendFormationKnotWashConfirm(formation: number, node: number, confirm: number, failed?: () => void): boolean {
    return this.askOnce(
      RequestId.knotConfirm,
      { formation, knot: node, confirm },
      {},
      ({ knot }) => {
        // If the knot is not stored, the reply serves as both old and new.
        const before = this.getNodeData(formation, knot.id) ?? knot;
        this.replaceKnot(formation, knot);
        // Removed before the message, so listeners no longer find a pending result, and
        // `checkAutoWash` stops refusing this node because of it.
        this.setFormationTempWash(knot.mapId, null);
        dispatch(MessageDef.VALHALLA_FORMATION_TEMP_WASH_UPDATE, knot, before);
        this.changed();
        play('effect_homeland_pray_mp3');
      },
      failed,
    );
  }

  private replaceKnot(formation: number, knot: Knot): void {
    // The echoes are worked out from the stored data, so they have to be taken once before and
    // once after the replacement to notice a change.
    const before = this.getFormationEchoBuff(formation);
    this.setFormationKnotData(formation, knot);
    this.checkPopUpStudyRefreshTip(before, this.getFormationEchoBuff(formation));
  }

  // ---- automatic washing

  private readonly auto = new AutoWash({
    wash: (formation, node) => {
      const isAllowed = this.checkAutoWash();
      // No item is passed, so automatic washing does not use the optional ones.
      if (isAllowed) this.sendFormationKnotWash(formation, node);
      return isAllowed;
    },
    isEnough: (result) => {
      const isFound = ValhallaFormationCheckModel.CheckAutoStop(result, result);
      // The flag outlives the washing, until `setHasAutoWash(false)` is called.
      if (isFound) {
        this.setHasAutoWash(true);
        tip(Say.Found);
      }
      return isFound;
    },
    pause: () => tables().ValhallaFormationBaseConfig?.autoSpeed ?? 0,
    changed: (isRunning) => {
      // Set before the message, so that listeners reading the flag get the new state.
      FormationKnots.Auto_Wash = isRunning;
      dispatch(MessageDef.VALHALLA_FORMATION_AUTO_WASH_UPDATE, isRunning);
    },
  });

  /** The board of the current or last automatic washing; −1 if there was none. */
  get autoWashFormationId(): number {
    return this.auto.formation;
  }

  get autoWashNodeId(): number {
    return this.auto.node;
  }

  /** Whether the player owns the item that enables automatic washing. */
  isShowAutoWash(): boolean {
    const needed = tables().ValhallaFormationBaseConfig?.openAutoNum;
    // Without this setting in the table the answer is false.
    return !!needed && GameModules.ItemModel.GetItemCount(needed.id) >= needed.count;
  }

  openAutoWash(formation: number, node: number): boolean {
    return this.auto.start(formation, node);
  }

  closeAutoWash(): void {
    this.auto.stop();
  }

  setHasAutoWash(has: boolean): void {
    // The message is sent only on a real change, so repeated calls do no harm.
    if (FormationKnots.IsHasAutoWash === has) return;
    FormationKnots.IsHasAutoWash = has;
    dispatch(MessageDef.VALHALLA_FORMATION_WASH_TIP_UPDATE);
  }

  /** Whether another washing is possible. If not, tells the player why. */
  checkAutoWash(): boolean {
    // Board and node come from `auto`, not from the caller, so they have to be set there before
    // this check.
    const { autoWashFormationId: formation, autoWashNodeId: node } = this;
    const refuse = (words: Say): boolean => {
      tip(words);
      return false;
    };
    if (!this.isFormationUnlock(formation)) return refuse(Say.NoBoard);
    const knot = this.getNodeData(formation, node);
    // A pending result blocks its own node; one for another node of the board does not.
    if (!knot || this.getNodeDataByFormationId(formation)?.id === node) return refuse(Say.NoKnot);
    // Costs depend on the present quality, which a washing can change, so they are looked up at
    // each check.
    const row = knots.washRow(tables(), knot.quality);
    if (!row || !GameModules.ItemModel.checkItemsEnough(row.washCosts)) return false;
    // `refuse` returns false, so the result is true only for an unlocked knot.
    return !knot.lock || refuse(Say.Locked);
  }
}
