import { dispatch, MessageCenter } from '../../../core/bus/MessageCenter';
import { MessageDef } from '../../../core/bus/MessageDef';
import { GameModules } from '../../../core/modules/GameModules';
import { type Instance, registry } from '../../../core/modules/registry';
import { ObjectPool } from '../../../core/pool/ObjectPool';
import { say } from '../../../core/text/say';
import { text, tip } from '../../../core/text/words';
import { TimerManager } from '../../../core/timers/TimerManager';
import { type Group, Image } from '../../../engine';
import { GrowthModel } from '../../../growth/base/GrowthModel';
import { PushId, RequestId } from '../../../net/protocol/messages';
import { GetRewardView } from '../../../ui/popups/rewards/GetRewardView';
import type { RewardInfo } from '../../../ui/popups/rewards/rewardList';
import { askInTurn } from '../../../ui/popups/warn/questions';
import type { Stack } from '../../../ui/rows';
import type { Attributes } from '../../../ui/values/attributes';
import { QualityUtil } from '../../../ui/values/QualityUtil';
import { type Cell, cellAt, cellOfId, idOfCell, opposite, placeOfCell } from './cells';
import { entryName, type KnotLineData, knotLines, knotName } from './describe';
import { errandHeroes, helpOf } from './errands';
import {
  awakeNodes,
  type Board,
  boardLevel,
  emptyNodes,
  isOpenTo,
  linesOf,
  nodesInReach,
  nodesOf,
  punishOf,
  sidesToOpen,
} from './graph';
import * as knots from './knots';
import * as links from './links';
import { allOff, changesBetween, type Placement, placedByItself } from './placing';
import {
  BOARDS,
  type BoardsInfo,
  type BoardTables,
  type Formation,
  formationOf,
  type Knot,
  knotOf,
  NONE,
  Node,
  type NodeRow,
  newKnots,
  type Task,
} from './rules';
import {
  attributesThrough,
  boardAttributes,
  boardSkills,
  heroSkillLevels,
  nextFormation,
  reachedLevels,
  skillsOfBoard,
} from './strength';
import { ValhallaFormationCheckModel } from './ValhallaFormationCheckModel';
import { AutoWash } from './washing';

declare module '../../../core/config/rows' {
  interface TableColumns {
    'modes/valhalla/boards': BoardTables;
  }
}

enum Say {
  NoKnot = 30032804, // 请先选择一处阵眼，并处理完上次洗练的结果
  NoBoard = 30032806, // 这座法阵尚未开启
  Placed = 30032808, // 已摆好当前最好的阵纹
  TakenOff = 30032809, // 阵纹已全部取下
  Closed = 30036184, // 灵阵尚未开启
  Found = 30036191, // 已洗练出想要的阵眼
  Locked = 30036206, // 阵眼已锁定，请先解锁
}
/** The theme of packs with items for the boards, and the event that offers one if there are few links. */
const [PACKS, FEW_LINKS] = [18, 184];
const [CELL, CELLS] = ['ValhallaFormationMovebleNode', 30];
/** Delay in ms after the end of an errand before it counts as finished, to allow for clock differences. */
const GRACE = 1000;
const PRECIOUS = 6;
const FREE_WASH = 2;

const tables = () => GameModules.Config;
const now = (): number => GameModules.GameServer.serverTimeMilli;
const play = (sound: string): void => void GameModules.SoundManager?.PlayEffect(sound);

/** Valhalla boards: links on nodes, knots that scale the links' attributes, and errands of heroes. */
export class ValhallaFormationModel extends GrowthModel {
  /** Whether automatic washing is running. */
  static Auto_Wash = false;
  /** Automatic washing has reached its target, and the player has not seen the result yet. */
  static IsHasAutoWash = false;
  protected override readonly slot = 18;
  private info: BoardsInfo | null = null;
  private panel: Instance<'ValhallaFormationMainView'> | null = null;

  constructor() {
    super();
    this.regNetMsg(PushId.boards, this.onValhallaFormationInfo);
    this.regNetMsg(PushId.links, this.onValhallaFormationConnectUpdate);
    this.regNetMsg(PushId.errands, this.onTaskDailyUpdate);
    MessageCenter.ins().addListener(MessageDef.VALHALLA_FORMATION_PRELOAD_NODE, this.preloadNode, this);
  }

  /** Called after each login and when the boards are unlocked. Replaces all older data. */
  private onValhallaFormationInfo(info: BoardsInfo): void {
    this.info = info;
    this.updateCheckDispatchFinishTimer();
    this.changed(MessageDef.VALHALLA_FORMATION_INFO_UPDATE, MessageDef.VALHALLA_FORMATION_TASK_UPDATE);
    // The unlock request may have been lost with the connection.
    this.updateFormationUnlockState();
  }

  private onValhallaFormationConnectUpdate({ connects }: { connects: Stack[] }): void {
    for (const link of connects) this.updateConnectData(link);
    dispatch(MessageDef.VALHALLA_FORMATION_CONNECT_ITEM_UPDATE);
  }

  private updateConnectData({ id, count }: Stack): void {
    if (!this.info) return;
    const others = this.info.connect.filter((link) => link.id !== id);
    this.info.connect = count > 0 ? [...others, { id, count }] : others;
  }

  override OnDayTimer(): void {
    if (!this.info) return;
    for (const formation of this.info.formation) formation.echoEffect[FREE_WASH] = 0;
    dispatch(MessageDef.VALHALLA_FORMATION_INFO_UPDATE);
  }

  override OnSocketClose(): void {
    this.closeAutoWash();
  }

  // ---- the boards

  isUnlockFormation(showTip = false): boolean {
    const isOpen = GameModules.UnlockSystem.isSystemUnlock(BOARDS) && !!this.info?.formation.length;
    if (!isOpen && showTip) tip(Say.Closed);
    return isOpen;
  }

  getFormationInfo(formation: number): Formation | null {
    return formationOf(this.info, formation) ?? null;
  }

  isFormationUnlock(formation: number): boolean {
    return !!this.getFormationInfo(formation);
  }

  isFormationLock(formation: number): boolean {
    return !this.isFormationUnlock(formation);
  }

  getFormationNodeInfo(formation: number): Record<number, number> {
    return this.getFormationInfo(formation)?.nodeMap ?? {};
  }

  getFormationElement(formation: number): number {
    return this.getFormationInfo(formation)?.element ?? NONE;
  }

  getFormationConnectConfig(formation: number): Record<number, NodeRow> {
    return nodesOf(tables(), formation) as Record<number, NodeRow>;
  }

  /** A board that does not exist yet is shown empty. */
  private boardOf(id: number): Board {
    return { id, nodeMap: this.getFormationNodeInfo(id) };
  }

  // ---- nodes

  isNodeHasDir(formation: number, node: number, direction: number): boolean {
    return isOpenTo(tables(), this.boardOf(formation), node, direction);
  }

  /** Whether a node can be entered from this direction. */
  isNodeActive(formation: number, node: number, direction: number): boolean {
    return this.isNodeHasDir(formation, node, opposite(direction));
  }

  getNodeConnectId(formation: number, node: number): number {
    return this.getFormationNodeInfo(formation)[node] ?? NONE;
  }

  isNodeCanPlace(formation: number, x: number, y: number): boolean {
    return Object.values(this.getFormationConnectConfig(formation)).some(
      (row) => row.type === Node.Normal && row.x === x && row.y === y,
    );
  }

  rectPointClickXY(x: number, y: number): Cell | null {
    return cellAt(x, y);
  }

  coordinateToUniqueId(x: number, y: number): number {
    return idOfCell(x, y);
  }

  uniqueIdToCoordinate(id: number): Cell {
    return cellOfId(id);
  }

  coordinateToScreenCoordinate(cell: Cell): Cell {
    return placeOfCell(cell);
  }

  getActiveNodeList(formation: number): number[] {
    return awakeNodes(tables(), this.boardOf(formation));
  }

  isNodeActiveById(formation: number, node: number): boolean {
    return this.getActiveNodeList(formation).includes(node);
  }

  isNodeConnect(formation: number, node: number): boolean {
    return this.isNodeActiveById(formation, node);
  }

  /** The empty nodes on which a link would be connected to the active ones. */
  getActiveNodeConnectNodeList(formation: number): number[] {
    return nodesInReach(tables(), this.boardOf(formation));
  }

  /** Node → the directions of its connections. */
  getFormationNodeConnection(formation: number): Map<number, Set<number>> {
    return linesOf(tables(), this.boardOf(formation));
  }

  getConnectItemPunishLevel(formation: number): number {
    return punishOf(tables(), this.boardOf(formation));
  }

  getFormationTotalLevel(formation: number): number {
    return boardLevel(tables(), this.boardOf(formation));
  }

  isHasUnplacedNode(formation: number): boolean {
    return this.isFormationUnlock(formation) && emptyNodes(tables(), this.boardOf(formation)).length > 0;
  }

  /** Whether a free link fits an empty node just as it should be. */
  isHasUnplacedNodeInBag(formation: number): boolean {
    return (
      this.isFormationUnlock(formation) &&
      emptyNodes(tables(), this.boardOf(formation)).some((row) => {
        const shape = this.getShapeTypeByDir(sidesToOpen(tables(), row).safe);
        return shape !== NONE && this.isHasShapeConnect(shape);
      })
    );
  }

  // ---- board window and its cells

  setPanel(panel: Instance<'ValhallaFormationMainView'> | null): void {
    this.panel = panel;
  }

  getPanel(): Instance<'ValhallaFormationMainView'> | null {
    return this.panel;
  }

  /** Preloads cells and pictures before the player opens the boards. */
  private preloadNode(): void {
    if (!registry.has(CELL)) return;
    const cells = Array.from({ length: CELLS }, () => ObjectPool.pop(CELL));
    for (const cell of cells) ObjectPool.push(cell);
    if (!this.isUnlockFormation()) return;
    for (const picture of [`hk_lz_bg${this.getFormationElement(1)}_png`, 'link_1_png'])
      Image.getAsset(picture, () => {});
  }

  getNodeEntity(parent?: Group): Instance<'ValhallaFormationMovebleNode'> {
    const cell = ObjectPool.pop(CELL);
    parent?.addChild(cell);
    return cell;
  }

  putNodeEntity(cell: Instance<'ValhallaFormationMovebleNode'>): void {
    Object.assign(cell, { horizontalCenter: NaN, verticalCenter: NaN, anchorOffsetX: 0, anchorOffsetY: 0 });
    cell.parent?.removeChild(cell);
    ObjectPool.push(cell);
  }

  // ---- links

  getConnectItemLevelById(id: number): number {
    return links.levelOf(tables(), id);
  }

  getConnectItemShapeById(id: number): number {
    return links.shapeOf(tables(), id);
  }

  getConnectItemDirById(id: number): number {
    return links.kindOf(tables(), links.shapeOf(tables(), id));
  }

  getConnectItemDirCountById(id: number): number {
    return links.sidesOf(tables(), links.shapeOf(tables(), id)).length;
  }

  getConnectItemIdByShapeAndLevel(shape: number, level: number): number {
    return links.linkOf(tables(), shape, level);
  }

  getShapeTypeByDir(sides: readonly number[]): number {
    return links.shapeWith(tables(), sides);
  }

  private linkLevel(id: number) {
    return links.levelRow(tables(), links.levelOf(tables(), id), links.shapeOf(tables(), id));
  }

  getConnectItemAttrsById(id: number): { 0?: Attributes; 1?: Attributes } {
    const row = this.linkLevel(id);
    return row ? { 0: row.baseAttrs, 1: row.extraAttrs } : {};
  }

  getConnectItemSpecialAttrOrder(id: number): number[] {
    return this.linkLevel(id)?.extraAttrsC ?? [];
  }

  getConnectItemAttrsByIdAfterPunish(id: number, punish: number): { 0?: links.LinkValue[]; 1?: links.LinkValue[] } {
    return links.punishedAttributes(tables(), id, punish);
  }

  getConnectDataList(): Stack[] {
    return links.linkList(this.info);
  }

  getConnectDataById(id: number): Stack | null {
    return this.info?.connect.find((link) => link.id === id) ?? null;
  }

  getUsedConnectCountById(id: number): number {
    return (this.info && links.placedLinks(this.info).get(id)) ?? 0;
  }

  isHasShapeConnect(shape: number): boolean {
    return this.getConnectDataList().some(({ id }) => id > 0 && links.shapeOf(tables(), id) === shape);
  }

  getSelfMaxConnectLv(): number {
    return Math.max(0, ...(this.info?.connect ?? []).map(({ id }) => links.levelOf(tables(), id)));
  }

  sendConnectUpgrade(id: number, count: number, level: number, failed?: () => void): boolean {
    const done = ({ rewardInfo }: { rewardInfo: object }): void => GetRewardView.Open(rewardInfo);
    return this.askOnce(RequestId.linkCompose, { id, count, level }, {}, done, failed);
  }

  /** Changes a link to the given shape, or with −1 to a random one. */
  sendConnectTransform(id: number, shape: number, done?: (reply: { rewardInfo: RewardInfo }) => void): boolean {
    const told = (reply: { rewardInfo: RewardInfo }): void => {
      dispatch(MessageDef.VALHALLA_FORMATION_PALY_SHAPE_ANIM, reply);
      done?.(reply);
    };
    return this.askOnce(RequestId.linkTransform, { id, shape }, {}, told);
  }

  /** Offers a pack to a player who lacks links, unless one is already on sale. */
  triggerComposePackage(): void {
    if (!this.hasPack()) GameModules.ShopModel?.sendTriggerPackage(FEW_LINKS, 1);
  }

  triggerAutoInsetPackage(formation: number): void {
    if (this.isHasUnplacedNode(formation) && !this.hasPack()) GameModules.ShopModel?.tryShowPackage(PACKS, 1);
  }

  private hasPack(): boolean {
    return !!GameModules.ShopModel?.getLimitPacks().some(({ id }) => tables().ShopConfig?.[id]?.tag === PACKS);
  }

  // ---- placing links

  sendFormationSet(
    formation: number,
    nodes: number[],
    items: number[],
    then?: () => void,
    failed?: () => void,
  ): boolean {
    const fields = { formation, knots: nodes, connects: items };
    const done = (reply: { formation: Formation }): void => {
      this.putFormation(reply.formation);
      if (items.some((item) => item !== NONE)) play('effect_gem_on_mp3');
      this.updateFormationUnlockState();
      this.changed(MessageDef.VALHALLA_FORMATION_INFO_UPDATE, MessageDef.VALHALLA_FORMATION_NODE_UPDATE);
      then?.();
    };
    return this.askOnce(RequestId.boardSet, fields, {}, done, failed);
  }

  /** Fills the board with the best free links. */
  autoAllPlace(formation: number): void {
    const board = this.getFormationInfo(formation);
    if (!this.info || !board) return;
    const offer = (): void => this.triggerAutoInsetPackage(formation);
    const change = changesBetween(board.nodeMap, placedByItself(tables(), this.info, board));
    this.place(formation, change, Say.Placed, offer);
    if (!change.nodes.length) offer();
  }

  autoAllTakeOff(formation: number): void {
    const board = this.getFormationInfo(formation);
    if (board) this.place(formation, allOff(board), Say.TakenOff);
  }

  private place(formation: number, { nodes, items }: Placement, words: Say, then?: () => void): void {
    if (!nodes.length) return;
    this.sendFormationSet(formation, nodes, items, () => {
      tip(words);
      then?.();
    });
  }

  private putFormation(formation: Formation): boolean {
    if (!this.info) return false;
    const at = this.info.formation.findIndex(({ id }) => id === formation.id);
    if (at >= 0) this.info.formation[at] = formation;
    else this.info.formation.push(formation);
    return at < 0;
  }

  /** Requests the next board when the previous ones have reached the required level. */
  private updateFormationUnlockState(): void {
    const next = this.info && nextFormation(tables(), this.info);
    if (next) this.sendFormationGetInfo(next);
  }

  private sendFormationGetInfo(id: number): void {
    this.askOnce(RequestId.boardOpen, { formation: id }, {}, ({ formation }) => {
      if (this.putFormation(formation)) this.info?.knot.push(...newKnots(tables(), formation.id));
      dispatch(MessageDef.VALHALLA_FORMATION_INFO_UPDATE);
      this.updateFormationUnlockState();
    });
  }

  sendFormationSwitchElement(formation: number, element: number, failed?: () => void): boolean {
    const done = (reply: { formation: number; element: number }): void => {
      const board = this.getFormationInfo(reply.formation);
      if (!board) return;
      board.element = reply.element;
      dispatch(MessageDef.VALHALLA_FORMATION_ELEMENT_UPDATE, reply.element);
      // Active skills and the strength of entries may have changed.
      this.changed();
    };
    return this.askOnce(RequestId.boardElement, { formation, element }, {}, done, failed);
  }

  // ---- knots

  getNodeData(formation: number, node: number): Knot | null {
    return knotOf(this.info?.knot, formation, node) ?? null;
  }

  /** The result of a washing that was not confirmed yet. */
  getNodeDataByFormationId(formation: number): Knot | null {
    return this.info?.knotWash.find(({ mapId }) => mapId === formation) ?? null;
  }

  setFormationKnotData(formation: number, knot: Knot): void {
    const all = this.info?.knot ?? [];
    const at = all.findIndex(({ mapId, id }) => mapId === formation && id === knot.id);
    if (at >= 0) all[at] = knot;
  }

  setFormationTempWash(formation: number, knot: Knot | null): void {
    if (!this.info) return;
    const others = this.info.knotWash.filter(({ mapId }) => mapId !== formation);
    this.info.knotWash = knot ? [...others, knot] : others;
  }

  getNodeLastAddition(formation: number, node: number): number {
    const knot = this.getNodeData(formation, node);
    return knot && knots.washRow(tables(), knot.quality) ? knots.ownShare(tables(), knot) : 0;
  }

  getAttrInterval(quality: number): number[] {
    return knots.shareRange(tables(), quality);
  }

  getMaxSpecialAttrCount(quality: number): number {
    return knots.mostEntries(tables(), quality);
  }

  getNodeAttrsByKnot(knot: Knot | null | undefined): KnotLineData[] {
    return knotLines(knot, this.getFormationElement(knot?.mapId ?? 0));
  }

  getNodeAttrsById(formation: number, node: number): KnotLineData[] {
    return this.getNodeAttrsByKnot(this.getNodeData(formation, node));
  }

  /** Attributes of the link on a knot's node; empty without a link. */
  getAttrsThrough(knot: Knot): Attributes {
    const { mapId: formation, id } = knot;
    const [link, punish] = [this.getNodeConnectId(formation, id), this.getConnectItemPunishLevel(formation)];
    return attributesThrough(tables(), link, punish, knot, this.getFormationElement(formation));
  }

  getEntryName(knot: Knot, index: number, withNumbers = true): string {
    return entryName(knot, index, this.getFormationElement(knot.mapId), withNumbers);
  }

  spliceNodeName(quality: number, extra: boolean, entries: number): string {
    return knotName(quality, extra, entries);
  }

  getNodeName(formation: number, node: number): string {
    const knot = this.getNodeData(formation, node);
    return knot ? knotName(knot.quality, knot.extra, knot.entries.length) : '';
  }

  sendKnotLock(formation: number, node: number, lock: boolean): boolean {
    return this.askOnce(RequestId.knotLock, { formation, knot: node, lock }, {}, ({ knot }) => {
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
    return board ? knots.echoesOf(tables(), this.info!, board) : {};
  }

  /** Tells the player when the free washing of a board becomes available or is used up. */
  checkPopUpStudyRefreshTip(before: Record<number, number>, after: Record<number, number>): void {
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
    askInTurn(
      [isEmpty && { text: say('这个节点上还没有阵纹，确定要洗练它的阵眼吗？'), key: 'ValhallaFormationWashEmpty' }],
      then,
    );
  }

  popUpWashQualityTip(formation: number, node: number, then: () => void): void {
    const { quality = 0, extra } = this.getNodeData(formation, node) ?? {};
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
      const before = this.getNodeData(formation, node);
      if (!before) return;
      const { data, tempId, free, rewardInfo } = reply;
      if (free) this.getFormationInfo(formation)!.echoEffect[FREE_WASH] = 1;
      if (tempId) this.setFormationTempWash(tempId, data);
      else this.replaceKnot(formation, data);
      dispatch(MessageDef.VALHALLA_FORMATION_TEMP_WASH_UPDATE, this.getNodeData(formation, node)!, before, free);
      if (!tempId) this.changed();
      this.auto.take(data);
      if (this.panel && !tempId) play('effect_homeland_pray_mp3');
      if (rewardInfo) GetRewardView.Open(rewardInfo);
    };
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
        const before = this.getNodeData(formation, knot.id) ?? knot;
        this.replaceKnot(formation, knot);
        this.setFormationTempWash(knot.mapId, null);
        dispatch(MessageDef.VALHALLA_FORMATION_TEMP_WASH_UPDATE, knot, before);
        this.changed();
        play('effect_homeland_pray_mp3');
      },
      failed,
    );
  }

  private replaceKnot(formation: number, knot: Knot): void {
    const before = this.getFormationEchoBuff(formation);
    this.setFormationKnotData(formation, knot);
    this.checkPopUpStudyRefreshTip(before, this.getFormationEchoBuff(formation));
  }

  // ---- automatic washing

  private readonly auto = new AutoWash({
    wash: (formation, node) => {
      const isAllowed = this.checkAutoWash();
      if (isAllowed) this.sendFormationKnotWash(formation, node);
      return isAllowed;
    },
    isEnough: (result) => {
      const isFound = ValhallaFormationCheckModel.CheckAutoStop(result, result);
      if (isFound) {
        this.setHasAutoWash(true);
        tip(Say.Found);
      }
      return isFound;
    },
    pause: () => tables().ValhallaFormationBaseConfig?.autoSpeed ?? 0,
    changed: (isRunning) => {
      ValhallaFormationModel.Auto_Wash = isRunning;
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
    return !!needed && GameModules.ItemModel.GetItemCount(needed.id) >= needed.count;
  }

  openAutoWash(formation: number, node: number): boolean {
    return this.auto.start(formation, node);
  }

  closeAutoWash(): void {
    this.auto.stop();
  }

  setHasAutoWash(has: boolean): void {
    if (ValhallaFormationModel.IsHasAutoWash === has) return;
    ValhallaFormationModel.IsHasAutoWash = has;
    dispatch(MessageDef.VALHALLA_FORMATION_WASH_TIP_UPDATE);
  }

  /** Whether another washing is possible. If not, tells the player why. */
  checkAutoWash(): boolean {
    const { autoWashFormationId: formation, autoWashNodeId: node } = this;
    const refuse = (words: Say): boolean => {
      tip(words);
      return false;
    };
    if (!this.isFormationUnlock(formation)) return refuse(Say.NoBoard);
    const knot = this.getNodeData(formation, node);
    if (!knot || this.getNodeDataByFormationId(formation)?.id === node) return refuse(Say.NoKnot);
    const row = knots.washRow(tables(), knot.quality);
    if (!row || !GameModules.ItemModel.checkItemsEnough(row.washCosts)) return false;
    return !knot.lock || refuse(Say.Locked);
  }

  // ---- attributes and skills from the boards

  getAttrs(): Attributes {
    return boardAttributes(tables(), this.info);
  }

  getSkillLevelReduce(formation: number): number {
    const board = this.getFormationInfo(formation);
    return board ? knots.skillReduce(tables(), this.info!, board) : 0;
  }

  getActiveSkillGroupListByFormation(formation: number, element: number): Record<number, number> {
    const board = this.getFormationInfo(formation);
    return board ? skillsOfBoard(tables(), this.info!, board, element) : {};
  }

  getActiveSkillGroupList(): Record<number, number> {
    return boardSkills(tables(), this.info);
  }

  getSkillLevel(formation: number, group: number): number {
    const board = this.getFormationInfo(formation);
    return board ? reachedLevels(tables(), this.info!, board, group).length : 0;
  }

  /** Element → additional skill levels of its heroes. */
  getValhallaExSkillLv(): Record<number, number> {
    return heroSkillLevels(tables(), this.info);
  }

  // ---- errands

  /** Today's errands, and older ones in progress or unclaimed. */
  getTaskList(): Task[] {
    return [...this.getAllTaskData()];
  }

  getAllTaskData(): Task[] {
    return this.info?.tasks ?? [];
  }

  getTaskDataByPos(pos: number): Task | null {
    return this.getAllTaskData().find((task) => task.pos === pos) ?? null;
  }

  private onTaskDailyUpdate({ tasks }: { tasks: Task[] }): void {
    for (const task of tasks) this.updateTask(task);
    this.updateCheckDispatchFinishTimer();
    dispatch(MessageDef.VALHALLA_FORMATION_TASK_UPDATE);
  }

  private updateTask(task: Task): void {
    if (!this.info) return;
    const others = this.info.tasks.filter(({ pos }) => pos !== task.pos);
    this.info.tasks = [...others, task].sort((a, b) => a.pos - b.pos);
  }

  /** Hero kind → uid of its best card. */
  getCanDispathUidMap(): Record<number, number> {
    const heroes = errandHeroes(GameModules.ValhallaModel.getValhallaList());
    return Object.fromEntries([...heroes].map(([id, { uid }]) => [id, uid]));
  }

  getSuccessRate(hero: number, level: number): number {
    return helpOf(tables(), hero, level);
  }

  sendTaskStart(pos: number, heroes: number[], failed?: () => void): boolean {
    const done = (reply: { tasks: Task[] }): void => {
      this.onTaskDailyUpdate(reply);
      dispatch(MessageDef.VALHALLA_FORMATION_TASK_START);
    };
    const id = this.getTaskDataByPos(pos)?.id ?? NONE;
    return this.askOnce(RequestId.errandStart, { pos, id, members: heroes }, {}, done, failed);
  }

  sendTaskClaim(positions: number[], failed?: () => void): boolean {
    const done = (reply: { tasks: Task[]; rewardInfo: object }): void => {
      this.onTaskDailyUpdate(reply);
      GetRewardView.Open(reply.rewardInfo);
    };
    return this.askOnce(RequestId.errandClaim, { pos: positions }, {}, done, failed);
  }

  sendTaskRefresh(pos: number, failed?: () => void): boolean {
    const id = this.getTaskDataByPos(pos)?.id ?? NONE;
    return this.askOnce(RequestId.errandRefresh, { pos, id }, {}, this.onTaskDailyUpdate, failed);
  }

  /** Notifies the windows when the next errand is finished. */
  private updateCheckDispatchFinishTimer(): void {
    TimerManager.ins().remove(this.checkDispatchFinish, this);
    const ends = this.getAllTaskData()
      .filter(({ finishTime, claimed }) => !claimed && finishTime > 0 && finishTime >= now())
      .map(({ finishTime }) => finishTime);
    if (!ends.length) return;
    TimerManager.ins().doTimer(Math.max(0, Math.min(...ends) + GRACE - now()), 1, this.checkDispatchFinish, this);
  }

  private checkDispatchFinish(): void {
    dispatch(MessageDef.VALHALLA_FORMATION_TASK_UPDATE);
    this.updateCheckDispatchFinishTimer();
  }
}
