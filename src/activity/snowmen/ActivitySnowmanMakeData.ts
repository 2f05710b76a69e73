/*
 * Holds the state of the snowman event for its windows and sends their requests. Activity updates
 * replace `extra`, from which stars, unlocks and discovered parts are calculated on demand.
 * Choices that were not sent live in `cachePartTypeMap`, which each update empties and
 * `getCachePartTypeMap` fills again. Answers to requests store what they bring, if anything, and
 * then dispatch a message on which the windows redraw. A draw result takes its own path through
 * the handler registered at the end.
 */
import { dispatch, MessageCenter } from '../../core/bus/MessageCenter';
import { MessageDef } from '../../core/bus/MessageDef';
import { GameModules } from '../../core/modules/GameModules';
import { RequestId } from '../../net/protocol/messages';
import { whenFree } from '../../ui/interruptions';
import { GetRewardView } from '../../ui/popups';
import type { Stack } from '../../ui/rows';
import { isOpen, openWindow } from '../../ui/windows';
import { type ActivityNews, type ActivityRecord, BaseActivityData } from '../base/BaseActivityData';
import { ActivityPassData } from '../base/passes';
import type { PassSettings } from '../base/passes/rules';
import type { Design } from './messages';
import { type EventRow, type PartRow, type PoolRow, SNOWMEN, type SnowmanRow, type StageRow } from './rows';
import {
  chancesOf,
  partsOf,
  partsToSend,
  poolOf,
  type Selection,
  type SnowmanExtra,
  snowmanPassOf,
  snowmenOf,
  stagesOf,
  starsFor,
  starsOfAll,
} from './rules';

/** Id of the snowman that the player designs freely. */
export const OWN_DESIGN = -1;
/**
 * Defaults for each field of `extra`, so the lookups below work before the first update and when a
 * record lacks fields.
 */
const NOTHING: SnowmanExtra = { parts: [], found: {}, recipes: [], likeList: [], likes: 0 };
const STAR = { width: 28, height: 28 };

/**
 * Event in which snowmen are assembled from drawn parts. The player discovers the required parts by trying. `extra` contains what he owns and
 * has found; the numbers belong to the pass (`ActivityPassData`).
 */
export class ActivitySnowmanMakeData extends ActivityPassData {
  override activityType = SNOWMEN;
  override extra: SnowmanExtra = NOTHING;
  /** Selected parts that were not sent yet. */
  cachePartTypeMap: Record<number, Selection> = {};
  /**
   * Stays undefined until the design was requested or uploaded, unlike a design with an empty
   * list.
   */
  cacheDesignInfo: { design: number[] } | undefined;
  cacheDesignList: Design[] | undefined;
  /** Pool of the last draw. */
  cacheDrawIdx = 0;

  get pass(): PassSettings | undefined {
    return snowmanPassOf(GameModules.Config, this.id);
  }

  /**
   * Takes over a new record. The message goes out last, because its listeners read `extra` and the
   * selections straight away.
   */
  override updateActvityData(record: ActivityRecord, message: ActivityNews | null): void {
    // The event can return without the earlier designs.
    if (this.isNewRun(record)) Object.assign(this, { cacheDesignInfo: undefined, cacheDesignList: undefined });
    super.updateActvityData(record, message);
    this.extra = { ...NOTHING, ...record.extra };
    // Drops unsent choices. The next read builds the selection again from the new `extra`, and the
    // workshop window keeps its own draft for this reason.
    this.cachePartTypeMap = {};
    dispatch(MessageDef.SNOWMAN_MAKE_DATA_UPDATE);
  }

  // ---- tables

  override getConfig(): EventRow | undefined {
    return GameModules.Config.Activity54Config?.[this.id];
  }

  getAppearanceConfig(): SnowmanRow[] {
    return snowmenOf(GameModules.Config, this.id);
  }

  getAppearanceConfigById(id: number): SnowmanRow | undefined {
    return GameModules.Config.Activity54AppearanceConfig?.[this.id]?.[id];
  }

  getBodyConfig(): PartRow[] {
    return partsOf(GameModules.Config, this.id);
  }

  getBodyConfigById(id: number): PartRow | undefined {
    return GameModules.Config.Activity54BodyConfig?.[this.id]?.[id];
  }

  getBodyLotteryConfigByType(type: number): PoolRow[] {
    return poolOf(GameModules.Config, this.id, type);
  }

  getStageRewardsConfig(): StageRow[] {
    return stagesOf(GameModules.Config, this.id);
  }

  /** Remaining parts of a pool with their probabilities. */
  getChances(type: number): { id: number; chance: number }[] {
    return chancesOf(this.getBodyLotteryConfigByType(type), this.checkHavePart);
  }

  /** Replacement rewards when the player owns all parts of a pool. */
  getSpareRewards(type: number): Stack[] {
    // Types start at 1 but the list starts at 0, so type 2 reads index 1.
    return this.getConfig()?.spareRewards?.[type - 1] ?? [];
  }

  // ---- snowmen

  private recipeOf(id: number): PartRow[] {
    const parts = this.getAppearanceConfigById(id)?.requiredBody ?? [];
    // Drops part ids that have no row. If 11 has a row and 12 has none, [11, 12] yields one row.
    return parts.flatMap((part) => this.getBodyConfigById(part) ?? []);
  }

  private isFound = (id: number, part: number): boolean => !!this.extra.found[id]?.includes(part);

  getSnowmanStar(id: number): number {
    const row = this.getAppearanceConfigById(id);
    return row ? starsFor(row, this.extra.found[id]) : 0;
  }

  getTotalStar(): number {
    return starsOfAll(this.getAppearanceConfig(), this.extra.found);
  }

  /**
   * Compares the stars of all snowmen together, not those of this one. An id without a row needs 0
   * stars and so counts as unlocked.
   */
  checkSnowmanIsUnlock(id: number): boolean {
    return this.getTotalStar() >= (this.getAppearanceConfigById(id)?.unlockCondition ?? 0);
  }

  checkSnowmanPartIdxFin(id: number, index: number): boolean {
    // An index outside the recipe becomes part 0, which counts as found only if the found list
    // contains 0.
    return this.isFound(id, this.getAppearanceConfigById(id)?.requiredBody[index] ?? 0);
  }

  getSnowmanOrderPartId(id: number, type: number): number | undefined {
    // `style` is the part type. The result is undefined if the recipe has no part of that type.
    return this.recipeOf(id).find(({ style }) => style === type)?.id;
  }

  checkSnowmanPartTypeFin(id: number, type: number): boolean {
    return this.isFound(id, this.getSnowmanOrderPartId(id, type) ?? 0);
  }

  /** The highest side of the pass has opened its recipe. */
  checkSnowmanWarOrderUnlock(id: number): boolean {
    return this.extra.recipes.includes(id);
  }

  /**
   * An arrow property, because `getChances` passes it on as a bare function and it must keep its
   * `this`.
   */
  checkHavePart = (part: number): boolean => this.extra.parts.includes(part);

  /** Part type → picture, for drawing a snowman. */
  getPartResMapByParts(parts: readonly number[]): Record<number, string> {
    const rows = parts.flatMap((part) => this.getBodyConfigById(part) ?? []);
    // One picture per type: if two parts share a type, the later one wins.
    return Object.fromEntries(rows.map(({ style, picture }) => [style, picture]));
  }

  /** Part type → outline of the part that a snowman needs. */
  getOutlines(id: number): Record<number, string> {
    return Object.fromEntries(this.recipeOf(id).map(({ style, silhouette }) => [style, silhouette]));
  }

  // ---- stars together

  getNexStarStageConfig(): StageRow | undefined {
    // Takes the first match in table order, so it is the next stage if the rows ascend. With
    // stages at 3, 6 and 9 and a total of 6, the result is 9.
    const total = this.getTotalStar();
    return this.getStageRewardsConfig().find(({ totalStars }) => totalStars > total);
  }

  isRecievedStarReward(totalStars: number): boolean {
    // `recordList` is searched for the star threshold itself, not for the index of the stage.
    return this.recordList.includes(totalStars);
  }

  isStarRewardWaiting = ({ totalStars }: StageRow): boolean =>
    this.getTotalStar() >= totalStars && !this.isRecievedStarReward(totalStars);

  /**
   * For 2 stars of 3 the pictures are full, full, empty.
   */
  static getStarDataList(stars: number, total: number): { source: string; width: number; height: number }[] {
    return Array.from({ length: total }, (_, i) => ({
      source: i < stars ? 'star_full_png' : 'star_empty_png',
      ...STAR,
    }));
  }

  // ---- the gallery

  checkIsLike(player: string): boolean {
    return this.extra.likeList.includes(player);
  }

  getLikeCount(): number {
    return this.extra.likes;
  }

  // ---- selected parts

  /** The selection itself, to be changed in place. Always contains the discovered parts. */
  getCachePartTypeMap(id: number): Selection {
    // Built once from the stored design. Later calls return the same object, so changes made in
    // place survive until the entry is deleted or replaced.
    if (id === OWN_DESIGN) this.cachePartTypeMap[id] ??= this.byType(this.cacheDesignInfo?.design ?? []);
    else {
      const isOpen = this.checkSnowmanWarOrderUnlock(id);
      const selection = this.cachePartTypeMap[id] ?? {};
      // Runs on each call and overwrites the choice for that type. If part 12 of type 2 is found,
      // entry 2 becomes 12 again even after another part was put there. With an opened recipe,
      // owning the part is enough.
      for (const { id: part, style } of this.recipeOf(id))
        if (this.isFound(id, part) || (isOpen && this.checkHavePart(part))) selection[style] = part;
      this.cachePartTypeMap[id] = selection;
    }
    return this.cachePartTypeMap[id];
  }

  updateCachePartTypeMap(id: number, type: number, part: number): void {
    // Goes through the getter so that the entry exists before it is written.
    this.getCachePartTypeMap(id)[type] = part;
  }

  resetCachePartTypeMap(id: number): void {
    if (!this.cachePartTypeMap[id]) return;
    // The own design becomes an empty object instead of being deleted; otherwise the getter would
    // load the stored design again. Other snowmen fall back to their discovered parts.
    this.cachePartTypeMap[id] = id === OWN_DESIGN ? {} : this.byType(this.extra.found[id] ?? []);
  }

  /**
   * Turns a list of part ids into part type → part id, the form of a selection. Ids without a row
   * are left out.
   */
  private byType(parts: readonly number[]): Selection {
    const rows = parts.flatMap((part) => this.getBodyConfigById(part) ?? []);
    return Object.fromEntries(rows.map(({ id, style }) => [style, id]));
  }

  // ---- requests

  sendDraw(index: number): void {
    // The pool is remembered only if `askOnce` returns a truthy value, because the draw animation
    // later picks its picture by this index.
    if (GameModules.ActivityModel.askOnce(RequestId.snowmanDraw, { id: this.id, index })) this.cacheDrawIdx = index;
  }

  sendMake(snowman: number, selection: Selection): void {
    // One chosen part that the player does not own stops the whole request. Values of 0 or below
    // mean an empty place and are passed over.
    if (Object.values(selection).some((part) => part > 0 && !this.checkHavePart(part))) return;
    const parts = partsToSend(this.recipeOf(snowman), ({ id }) => this.isFound(snowman, id), selection);
    if (!parts.length) return;
    // Created before the request is sent. The answer hands it the callback that announces the
    // result and then opens the result window through `whenFree`.
    const updated = GameModules.ActivityModel.whenUpdated(this.id);
    GameModules.ActivityModel.askOnce(RequestId.snowmanMake, { id: this.id, snowman, parts }, {}, ({ star, before }) =>
      updated(() => {
        dispatch(MessageDef.SNOWMAN_MAKE_UPDATE);
        whenFree(() => openWindow('SnowmanMakingResultPanel', snowman, parts, star, before));
      }),
    );
  }

  sendStarReward(index: number): void {
    // Nothing is stored here: whether a stage counts as received still depends on `recordList`.
    // `sendUnlock` likewise leaves `extra.recipes` alone.
    GameModules.ActivityModel.askOnce(RequestId.snowmanStars, { id: this.id, index }, {}, () =>
      dispatch(MessageDef.SNOWMAN_STAR_REWARD_UPDATE),
    );
  }

  sendUnlock(snowman: number): void {
    GameModules.ActivityModel.askOnce(RequestId.snowmanRecipe, { id: this.id, snowman }, {}, () =>
      dispatch(MessageDef.SNOWMAN_UNLOCK_UPDATE),
    );
  }

  sendDesignInfo(): void {
    GameModules.ActivityModel.askOnce(RequestId.snowmanOwn, { id: this.id }, {}, ({ design }) => {
      this.keepDesign(design);
    });
  }

  private keepDesign(design: number[]): void {
    this.cacheDesignInfo = { design };
    // Without this the getter would keep returning the old selection, since it builds one only
    // where none exists.
    delete this.cachePartTypeMap[OWN_DESIGN];
    dispatch(MessageDef.SNOWMAN_MAKE_DATA_UPDATE);
  }

  sendDesignList(): void {
    GameModules.ActivityModel.askOnce(RequestId.snowmanGallery, { id: this.id }, {}, ({ list }) => {
      this.cacheDesignList = list;
      dispatch(MessageDef.SNOWMAN_DESIGN_LIST_UPDATE);
    });
  }

  sendUploadDesign(selection: Selection, done?: () => void): void {
    // Drops empty places. Whole-number keys are listed in ascending order, so { 3: 31, 1: -1, 2:
    // 20 } becomes [20, 31].
    const design = Object.values(selection).filter((part) => part > 0);
    GameModules.ActivityModel.askOnce(RequestId.snowmanShow, { id: this.id, design }, {}, () => {
      // The answer is not read; the list that was sent becomes the stored design. `done` runs
      // after the redraw message was dispatched.
      this.keepDesign(design);
      done?.();
    });
  }

  /** If the player has closed the window, show the reward directly. */
  onDraw({ part, spare }: { part: number; spare?: Stack }): void {
    const thing = this.thingOf(part, spare);
    // With the main window open the reward is left to that window, which reacts to the message
    // below and may play the animation first.
    if (thing && !isOpen('SnowmanMakingMainPanel')) GetRewardView.OpenWithItems([thing]);
    MessageCenter.ins().dispatchImmediate(MessageDef.SNOWMAN_MAKE_DRAW_UPDATE, { id: part, spare });
  }

  /** Result of a draw: a part, or the replacement for an owned one. */
  thingOf(part: number, spare?: Stack): Stack | undefined {
    // Parts and items have separate ids: the reward windows need the item id, while the message
    // carries the part id.
    const id = this.getBodyConfigById(part)?.itemId;
    return spare ?? (id ? { id, count: 1 } : undefined);
  }

  sendLike(dbid: string): void {
    GameModules.ActivityModel.askPerRow(RequestId.snowmanLike, { id: this.id, dbid }, {}, () => {
      // The list may be unloaded or may not contain this design; then no count is raised, but the
      // message still goes out.
      const liked = this.cacheDesignList?.find((one) => one.dbid === dbid);
      if (liked) liked.like++;
      dispatch(MessageDef.SNOWMAN_DESIGN_LIST_UPDATE);
    });
  }
}
// Registers the class for its activity type and routes `snowmanDraw` data to `onDraw`. `sendDraw`
// itself does not handle the result.
BaseActivityData.Type<ActivitySnowmanMakeData>(SNOWMEN, {
  snowmanDraw: (data, drawn) => data.onDraw(drawn),
})(ActivitySnowmanMakeData);
