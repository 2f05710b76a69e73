/*
 * Keeps the gems, the board plan and the bag size that the server has sent, and answers the
 * windows' questions about them. The calculations are done by functions of rules.ts, which get the
 * config tables and the info; the grid of occupied cells is derived from the info and kept beside
 * it. A request changes the info only when its answer arrives, and then an event tells the windows
 * to redraw. Before the first push, reads fall back to an empty info.
 */
import { dispatch } from '../../core/bus/MessageCenter';
import { MessageDef } from '../../core/bus/MessageDef';
import { Item, System } from '../../core/ids';
import { GameModules } from '../../core/modules/GameModules';
import { text, tip } from '../../core/text/words';
import type { Container, DisplayObject } from '../../engine';
import { PushId, RequestId } from '../../net/protocol/messages';
import { GetRewardView } from '../../ui/popups/rewards/GetRewardView';
import type { Attributes } from '../../ui/values/attributes';
import { GrowthModel } from '../base/GrowthModel';
import { dropRecords, putRecord, recordOf } from '../base/records';
import { type GemLook, GemShapeBlock } from './blocks';
import {
  bagIsWhole,
  boardAttributes,
  echoOf,
  fieldPrice,
  filterGems,
  firstPlace,
  fits,
  freeGems,
  type Gem,
  type GemInfo,
  type GemPlace,
  type GemShapeRow,
  type GemTables,
  type Grid,
  gridOf,
  isFull,
  levelOf,
  materialsFor,
  mergeGroups,
  placedAttributes,
  placedGems,
  placedScore,
  placesShown,
  type Sort,
  shapeOf,
  shapesOfLevel,
} from './rules';

declare module '../../core/config/rows' {
  interface TableColumns {
    'growth/gems': GemTables;
  }
}

const TOO_FEW = 30032712; // {0}不足
const NO_PLACE = 30035612; // 宝石盘上没有合适的位置
const BOUGHT = 30035613; // 已开启一个新的格子
const NOTHING_TO_MERGE = 30035632; // 没有可合成的{0}级宝石
const ECHO = 30035634; // 宝石共鸣变为{0}级
/** Offset in px that lifts the echo message above the board. */
const HIGHER = -200;

/** Scale of a shape in list cells, by number of its squares. */
const SCALES: Record<number, number> = { 2: 0.42, 3: 0.33, 4: 0.32, 5: 0.32, 6: 0.32 };
/**
 * Used for each count that SCALES doesn't list, such as 7.
 */
const SMALLEST = 0.3;

/** The open window of the board. Its mask covers it until the server has answered. */
interface Board {
  globalMask: DisplayObject;
}

/**
 * Read while there is no info. It is one shared object, so updateGem and setExchangeTimes check
 * `info` before they write.
 */
const NOTHING: GemInfo = { gems: [], plan: { id: 0, positions: [] }, fieldCount: 0, exchangeTimes: 0 };
/**
 * Fetches the tables at each call, so that no outdated config is held.
 */
const tables = () => GameModules.Config;

/** The player's gems, and the board on which they are placed. */
export class GemModel extends GrowthModel {
  /** Number of slots on a page of the bag, and size of a board cell in px. */
  static readonly Page_Count = 12;
  /**
   * Equal to CELL in blocks.ts, by which the blocks and the board are drawn. Change both together.
   */
  static readonly Block_Size = 92;

  /**
   * Undefined if the level has no shapes.
   */
  static getFirstShapeWithGemLevel = (level: number): GemShapeRow | undefined => shapesOfLevel(tables(), level)[0];

  protected override readonly slot = 10;
  /**
   * Undefined until the first push, which is what checkData reports.
   */
  private info: GemInfo | undefined;
  /**
   * Derived from the plan. It has to be rebuilt by handleTestList after every change of the
   * positions, or the placement checks would use old cells.
   */
  private grid: Grid = [];
  private attributeIds: number[] = [];
  /**
   * Blocks that were handed back and wait to be used again.
   */
  private readonly idle: GemShapeBlock[] = [];
  /**
   * Null while no board window is registered; requests then run without a cover.
   */
  private panel: Board | null = null;
  private autoComposeIdx = 0;
  /** The last gem that was placed on the board; 0 after one was removed. */
  setGemUid = 0;

  constructor() {
    super();
    this.initNetMsg();
  }

  private initNetMsg(): void {
    this.regNetMsg(PushId.gems, this.initData);
    this.regNetMsg(PushId.gem, this.onAddGem);
  }

  protected override Init(): void {
    const rows = Object.values(tables().GemLevelConfig ?? {});
    // The keys of both attribute maps are strings. They become numbers before duplicates are
    // removed and before sorting, since as text 10 would come before 2.
    const ids = rows.flatMap((row) => [...Object.keys(row?.baseAttrs ?? {}), ...Object.keys(row?.extraAttrs ?? {})]);
    this.attributeIds = [...new Set(ids.map(Number))].sort((a, b) => a - b);
  }

  /**
   * Replaces the whole info. The grid is rebuilt before the event, because listeners may ask at
   * once what fits on the board.
   */
  initData(info: GemInfo): void {
    this.info = info;
    this.handleTestList();
    this.changed(MessageDef.Gem_Info_Update);
  }

  /**
   * A new gem goes into the list only. The plan stays as it is, so the grid needs no rebuild.
   */
  private onAddGem(gem: Gem): void {
    this.updateGem(gem);
    dispatch(MessageDef.Gem_Add_Gem_Update);
    GameModules.CuriosModel?.taskCheck();
  }

  // ---- owned gems

  private get all(): GemInfo {
    return this.info ?? NOTHING;
  }

  checkData(): boolean {
    return !!this.info;
  }

  getAllGem(): Gem[] {
    // This is the model's own array, not a copy, so callers must not sort or change it.
    return this.all.gems;
  }

  getGemData(uid: number): Gem | null {
    return recordOf(this.all.gems, uid) ?? null;
  }

  updateGem(gem: Gem): void {
    if (this.info) putRecord(this.info.gems, gem);
  }

  deleteGem(uid: number): void {
    dropRecords(this.all.gems, [uid]);
  }

  /**
   * Without `includePlaced`, gems on the board don't count. Recipes and dismantling ask this way.
   */
  getGemCount(id: number, includePlaced: boolean): number {
    const gems = includePlaced ? this.all.gems : freeGems(this.all);
    return gems.filter((gem) => gem.id === id).length;
  }

  getGemMaxLevel(): number {
    // The leading 0 is the result when there are no gems; Math.max without arguments would give
    // -Infinity.
    return Math.max(0, ...this.all.gems.map(({ id }) => levelOf(tables(), id)));
  }

  getFilterGemList(types: readonly number[], levels: readonly number[], sort: Sort): Gem[] {
    return filterGems(tables(), this.all, types, levels, sort);
  }

  /** All attributes that gems can give. */
  getGemAttrList(): readonly number[] {
    return this.attributeIds;
  }

  getExchangeTimes(): number {
    return this.all.exchangeTimes;
  }

  /**
   * An answer without the number counts as 0.
   */
  setExchangeTimes(times = 0): void {
    if (this.info) this.info.exchangeTimes = times;
  }

  // ---- board

  getPlanId(): number {
    return this.all.plan.id;
  }

  getPlacedGemPosList(): GemPlace[] {
    return this.all.plan.positions;
  }

  getPlacedGemPos(uid: number): GemPlace | null {
    return recordOf(this.all.plan.positions, uid) ?? null;
  }

  checkGemIsPlaced(uid: number): boolean {
    return !!this.getPlacedGemPos(uid);
  }

  getPlacedGemDataList(): (Gem & GemPlace)[] {
    return placedGems(this.all);
  }

  /** Uid of the gem on each cell; 0 if free. */
  getTestList(): Grid {
    return this.grid;
  }

  private handleTestList(): void {
    this.grid = gridOf(tables(), this.all);
  }

  /**
   * `ownUid` is the gem being moved, whose present cells should not block it. The default -1
   * differs from 0, which marks a free cell.
   */
  checkCanPlace(row: number, col: number, shapeId: number, ownUid = -1): boolean {
    return fits(this.grid, shapeOf(tables(), shapeId), row, col, ownUid);
  }

  getPlacePos(shapeId: number): { row: number; col: number } | null {
    return firstPlace(this.grid, shapeOf(tables(), shapeId)) ?? null;
  }

  getPlacedTotalScore(): number {
    return placedScore(tables(), this.all);
  }

  getEchoLv(): number {
    return echoOf(tables(), this.getPlacedTotalScore());
  }

  checkGemFull(): boolean {
    return isFull(this.grid);
  }

  getPlacedGemAttrMap(): Attributes {
    return placedAttributes(tables(), this.all);
  }

  getAttrs(): Attributes {
    return boardAttributes(tables(), this.all);
  }

  // ---- bag

  getFieldCount(): number {
    return this.all.fieldCount;
  }

  checkIsUnlock(place: number): boolean {
    // Places count from 0: with 24 slots, place 23 is open and place 24 is shut.
    return place < this.all.fieldCount;
  }

  /** The price of the next slot in jade; 0 if all are unlocked. */
  getUnlockCost(): number {
    return bagIsWhole(tables(), this.all.fieldCount) ? 0 : fieldPrice(tables(), this.all.fieldCount);
  }

  getMaxPage(): number {
    // A partly filled page counts as a whole one: 30 places make 3 pages.
    return Math.ceil(placesShown(tables(), this.all.fieldCount) / GemModel.Page_Count);
  }

  checkGemBagIsFull(): boolean {
    // Gems on the board take up room as well, since they remain in the list. There can be more
    // gems than slots, hence the comparison with >=.
    return this.all.gems.length >= this.all.fieldCount;
  }

  /** Number of gems of the next level that can be merged. */
  getMergeCount(level: number): number {
    return mergeGroups(tables(), this.all, level).length;
  }

  // ---- shared by windows

  getPanel(): Board | null {
    return this.panel;
  }

  setPanel(panel: Board | null): void {
    this.panel = panel;
  }

  getAutoComposeIdx(): number {
    return this.autoComposeIdx;
  }

  setAutoComposeIdx(index: number): void {
    this.autoComposeIdx = index;
  }

  getGemScale(count: number): number {
    return SCALES[count] ?? SMALLEST;
  }

  /**
   * Takes the block that has been idle longest, or creates one if none is left. The caller owns it
   * until it is handed back with putGemBlock.
   */
  getGemBlock(data: GemLook, parent?: Container): GemShapeBlock {
    const block = this.idle.shift() ?? new GemShapeBlock();
    block.data = data;
    parent?.addChild(block);
    return block;
  }

  putGemBlock(block: Container): void {
    // Clears what the last user set, such as scale, anchor or centring, so that the next one
    // doesn't inherit it.
    const rest = { x: 0, y: 0, scaleX: 1, scaleY: 1, anchorOffsetX: 0, anchorOffsetY: 0, alpha: 1, visible: true };
    Object.assign(block, rest, { horizontalCenter: undefined, verticalCenter: undefined });
    block.removeFromParent();
    // A block handed back twice must be stored once, otherwise two users would later get the same
    // one. Other containers are reset and removed, but not kept.
    if (block instanceof GemShapeBlock && !this.idle.includes(block)) this.idle.push(block);
  }

  // ---- requests

  /** Places a gem on the board, moves it or removes it. */
  sendSetGem(uid: number, row: number, col: number, set: boolean): void {
    // Set before the answer arrives, and also when the gem is dropped on its old position.
    this.setGemUid = set ? uid : 0;
    if (set) {
      GameModules.SoundManager?.PlayEffect('effect_gem_on_mp3');
      const now = this.getPlacedGemPos(uid);
      // A gem put back on its own position needs no request. The sound has been played by then,
      // but no event follows.
      if (now?.row === row && now.col === col) return;
    }
    // Must be read before the request, because the answer changes the plan and tellEcho compares
    // the two levels.
    const echo = this.getEchoLv();
    this.cover(true);
    // Lifts the cover and lets the windows redraw. It is also passed to the request on its own, so
    // that the board doesn't stay covered when `done` is not run.
    const ended = (): void => {
      this.cover(false);
      dispatch(MessageDef.Gem_Set_Update);
    };
    // The plan comes first, since the listeners of the change and the new echo level depend on it.
    // The cover is lifted last.
    const done = (): void => {
      this.updatePlaceGemData({ uid, row, col }, set);
      this.changed();
      this.tellEcho(echo);
      ended();
    };
    this.ask(RequestId.gemSet, { id: this.getPlanId(), uid, row, col, set }, { 1: NO_PLACE }, done, ended);
  }

  /**
   * The window may have been closed while the request was running, so the panel is looked up each
   * time.
   */
  private cover(isWaiting: boolean): void {
    if (this.panel) this.panel.globalMask.visible = isWaiting;
  }

  private updatePlaceGemData(place: GemPlace, set: boolean): void {
    if (set) putRecord(this.all.plan.positions, place);
    else dropRecords(this.all.plan.positions, [place.uid]);
    // The cells follow from the positions, which have just changed.
    this.handleTestList();
  }

  private tellEcho(before: number): void {
    const now = this.getEchoLv();
    // Both a rise and a fall are reported. From 1 to 0 only the text appears, while from 3 to 2
    // the resonance tip is shown too.
    if (now === before) return;
    GameModules.UserTips?.showTipsByLangIdWithOffsetY(HIGHER, ECHO, now);
    if (now > 0) GameModules.UserTips?.showResonanceTip(System.Gems, now);
  }

  sendBuyField(): void {
    const cost = this.getUnlockCost();
    // A cost of 0 means that every slot is already unlocked.
    if (cost <= 0) return;
    if (!GameModules.ItemModel.checkItemEnough(Item.Jade, cost, true)) return;
    this.askOnce(RequestId.gemField, {}, {}, ({ fieldCount }) => {
      tip(BOUGHT);
      // The new size is taken from the answer rather than counted up here.
      if (this.info) this.info.fieldCount = fieldCount;
      dispatch(MessageDef.Gem_Field_Update);
    });
  }

  /** Replaces used gems by the new ones and shows them. */
  private become(used: readonly number[], gems: readonly Gem[]): void {
    // Removing comes first, so that a new gem can't be dropped along with the used ones.
    dropRecords(this.all.gems, used);
    for (const gem of gems) this.updateGem(gem);
    // The window opens only if gems were received.
    if (gems.length) GetRewardView.Open({ items: [], gems: [...gems] });
    GameModules.CuriosModel?.taskCheck();
  }

  /**
   * Shared by merging, automatic merging, recipes and dismantling, so windows need to observe just
   * one event for all of them.
   */
  private composed({ uids, gems }: { uids: number[]; gems: Gem[] }): void {
    this.become(uids, gems);
    dispatch(MessageDef.Gem_Compose_Update);
  }

  sendComposeGem(uids: readonly number[]): void {
    this.askOnce(RequestId.gemCompose, { uids: [...uids] }, {}, this.composed);
  }

  sendAutoCompose(level: number): void {
    this.askOnce(RequestId.gemAutoCompose, { level }, {}, ({ costs, gems }) => {
      // An empty list of costs means that nothing was merged. Then the player gets a message and
      // no event is sent.
      if (costs.length) this.composed({ uids: costs, gems });
      else tip(NOTHING_TO_MERGE, level);
    });
  }

  sendExchangeGem(uids: readonly number[], type: number): void {
    this.askOnce(RequestId.gemExchange, { uids: [...uids], type }, {}, (reply) => {
      // Stored before the event, because the exchange page reads the number when it redraws.
      this.setExchangeTimes(reply.exchangeTimes);
      this.become(reply.uids, reply.gems);
      dispatch(MessageDef.Gem_Exchange_Gem_Update);
    });
  }

  /** Creates gems by a recipe, or dismantles them for jade. `uid` selects one of several with different shapes. */
  sendSpecialCompose(id: number, count: number, compose: boolean, uid?: number): void {
    // There are three outcomes: undefined means nothing is missing and the request is sent, 0
    // means the player has already been told, and an id names the item that is reported as
    // missing.
    const missing = compose ? materialsFor(tables(), this.all, id, count) : this.missingToTakeApart(id, count);
    if (typeof missing !== 'number') this.askOnce(RequestId.gemRecipe, { id, count, compose, uid }, {}, this.composed);
    else if (missing) tip(TOO_FEW, text(tables().AssetsConfig?.[missing]?.name ?? 0));
  }

  /** The missing gem. If jade is missing, shows a message and returns 0. */
  private missingToTakeApart(id: number, count: number): number | undefined {
    // Dismantling costs jade, priced by the level of the gem. With a price of 50 and a count of 2,
    // the player needs 100.
    const price = tables().GemBaseConfig?.price[levelOf(tables(), id)] ?? 0;
    if (!GameModules.ItemModel.checkItemEnough(Item.Jade, price * count, true)) return 0;
    return this.getGemCount(id, false) ? undefined : id;
  }
}
