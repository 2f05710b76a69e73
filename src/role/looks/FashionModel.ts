/*
 * Keeps which fashion the player owns and wears, and turns it into wardrobe lists, attributes and
 * the appearance shown to others. `info` holds the worn pieces, presets and suit levels, while
 * `owned` holds the pieces with their expiry. Pushes and replies write to these two first and
 * dispatch messages afterwards, because listeners read the new state back through this model.
 * `GetShowServerData` gathers the appearance from this and other modules, and `GetShowData`
 * converts it for drawing. Functions for suits, show data and robots come from neighbouring
 * modules and are offered here as fields.
 */
import { dispatch, MessageCenter } from '../../core/bus/MessageCenter';
import { MessageDef } from '../../core/bus/MessageDef';
import { records } from '../../core/config/rows';
import { GameConst } from '../../core/constants/GameConst';
import { System } from '../../core/ids';
import { BaseSystem } from '../../core/modules/BaseSystem';
import { GameModules } from '../../core/modules/GameModules';
import { registry } from '../../core/modules/registry';
import { UserInfo } from '../../core/session/UserInfo';
import { say } from '../../core/text/say';
import { text, tip } from '../../core/text/words';
import { AppInfo } from '../../launcher/app/AppInfo';
import type { IdleMapRaid } from '../../main/map/IdleMapRaid';
import { GameServer } from '../../net/clock/GameServer';
import { PushId, type PushOf, RequestId } from '../../net/protocol/messages';
import { whenFree } from '../../ui/interruptions';
import { UserWarn } from '../../ui/popups/warn/UserWarn';
import type { Stack } from '../../ui/rows';
import { type ShowData, ShowDataKey } from '../../ui/spine';
import { type Attributes, addAttributes } from '../../ui/values/attributes';
import { fashionAttributes, wornAfter } from './growth';
import { tellOfHelmet } from './helmetNews';
import type { Worn } from './messages';
import { type FashionRecord, OwnedFashions } from './OwnedFashions';
import * as robots from './robots';
import type { ShowInfo } from './showInfo';
import * as shows from './showInfo';
import type { SuitId } from './suits';
import * as suits from './suits';
import { ACTIVATED, type WearRow, wearRow } from './tables';

export interface FashionInfo {
  /**
   * Fashion type → worn skin. −1 means no skin; what 0 means depends on the type.
   */
  fashion: Worn;
  activateFashion: number[];
  fashionData: FashionRecord[];
  /** The active wardrobe preset, and the names of all presets. */
  setIndex?: number;
  setNames?: Record<number, string>;
  /** Suit → level, for suits with levels. */
  dressLevels?: Record<number, number>;
  emojis?: Record<number, number[]>;
}

const { ESuitType, COMMON_ROLE_SUIT, FashionTypeToEquipType, ShowTypeToFashionType } = GameConst;
const [WING, MOUNT, PET, SPIRIT, PET_SOUL] = [2, 5, 6, 17, 40];
const [TITLE, HEAD, FRAME, BUBBLE, FOOTPRINT, BACKGROUND] = [101, 102, 103, 104, 105, 200];
const [WEAPON, HELMET, BODY, LEGS] = [301, 302, 303, 309];
/** Types in which 0 means "none" instead of −1. */
const ZERO_IS_NONE = new Set([TITLE, HEAD, FOOTPRINT, BACKGROUND]);
/** Types without the entry 0, "hidden", in the wardrobe. */
const MINUS_IS_NONE = new Set([FRAME, BUBBLE, WEAPON, HELMET, BODY, LEGS]);
/**
 * Sent with `ATTR_CHANGE` to name the source of the changed attributes.
 */
const SLOT = 7;
const FASHION_ITEM = 10;
const EQUIPMENT_ITEMS = [3, 16];
const SPECIAL_EQUIPMENT = 97;
const BOUGHT_EMOJIS = 2;
const WEAR_IT = 30020158; // 获得了新的外观，现在就换上吗？
const FATE_SYSTEM = System.Fate;
const SHOWN_LARGE = [WEAPON, SPIRIT, WING, MOUNT];

/** Fashion owned and worn by the player, and the appearance of all players. */
export class FashionModel extends BaseSystem {
  private info: FashionInfo = { fashion: {}, activateFashion: [], fashionData: [] };
  /**
   * Expired ids are first reported to the server. They leave the set when the reply arrives.
   */
  private readonly owned = new OwnedFashions((ids) => this.sendfashionTimeUp(ids));

  constructor() {
    super();
    this.regNetMsg(PushId.fashions, this.onFashionData);
    this.regNetMsg(PushId.fashionWorn, this.onFashionUpdate);
    this.regNetMsg(PushId.fashionEmojis, this.onFashionEmojiUpdate);
    const bus = MessageCenter.ins();
    bus.addListener(MessageDef.CHANGE_IDLE_MAP_ROLE_SHOW, this.ChangeIdleMapRoleShow, this);
    bus.addListener(`${MessageDef.SYSTEM_UNLOCK_UPDATE}201`, this.ChangeIdleMapRoleShow, this);
    bus.addListener(`${MessageDef.ITEM_CHANGE_TYPE}${FASHION_ITEM}`, this.onOwnerFashionChanged, this);
    bus.addListener(`${MessageDef.ITEM_CHANGE_TYPE}${SPECIAL_EQUIPMENT}`, this.checkUnlockSpEquip, this);
  }

  initData(info: FashionInfo): void {
    // The object is kept, not copied, and later pushes and replies write into it.
    this.info = info;
    this.owned.replace(info.activateFashion, info.fashionData);
  }

  // ---- pushes

  private onFashionData({ data, fashion }: PushOf<typeof PushId.fashions>): void {
    // The push also extends the validity of owned fashion.
    const newest = [...data.map(({ id }) => id), ...fashion].findLast((id) => !this.owned.has(id));
    // `newest` has to be found before this line, since afterwards the new ids count as owned. With
    // [5, 7, 8], of which 7 is owned, it is 8.
    this.owned.add(fashion, data);
    this.onOwnerFashionChanged();
    // Nothing is offered when the push just extends the validity of owned pieces.
    if (newest) whenFree(() => this.checkAutoChangeFashion(newest));
  }

  private onOwnerFashionChanged(): void {
    dispatch(MessageDef.FASHION_UPDATE);
    dispatch(MessageDef.ATTR_CHANGE, SLOT);
  }

  private onFashionUpdate({ fashion }: { fashion: Worn }): void {
    // Merges, so types that the push leaves out keep their skin.
    Object.assign(this.info.fashion, fashion);
    dispatch(MessageDef.EQUIP_FASHION_CHANGE);
    dispatch(MessageDef.CHANGE_IDLE_MAP_ROLE_SHOW);
  }

  private onFashionEmojiUpdate({ emojis }: { emojis: Record<number, number[]> }): void {
    this.info.emojis = emojis;
    dispatch(MessageDef.FASHION_EMOJI_UPDATE);
  }

  private sendfashionTimeUp(ids: number[]): void {
    // The reply's ids are used, not the requested ones, so a piece the server does not confirm
    // stays owned.
    this.Rpc(RequestId.fashionTimeUp, { ids }, (reply) => {
      for (const id of reply.ids) {
        const type = wearRow(id)?.type ?? 0;
        // The player may have changed clothes since the request, so the slot is replaced only if
        // it still holds the expired piece.
        if (this.info.fashion[type] === id) this.info.fashion[type] = wornAfter(type);
      }
      this.owned.remove(reply.ids);
      this.onOwnerFashionChanged();
      dispatch(MessageDef.EQUIP_FASHION_CHANGE);
      dispatch(MessageDef.CHANGE_IDLE_MAP_ROLE_SHOW);
    });
  }

  private ChangeIdleMapRoleShow(): void {
    const ground = GameModules.RaidMgr?.mMapRaid as Partial<IdleMapRaid> | undefined;
    // The current map may be missing or may have no such method; both cases are skipped.
    ground?.UpdateEntityShow?.(GameModules.ActorModel.actorID, this.GetShowServerData());
  }

  // ---- owned and worn fashion

  IsFashionActive(id: number): boolean {
    return this.owned.has(id);
  }

  GetCurFashionSkin(type: number): number {
    // A type without an entry gives 0 for titles, heads, footprints and backgrounds, otherwise −1.
    return this.info.fashion[type] ?? (ZERO_IS_NONE.has(type) ? 0 : -1);
  }

  /** Like `GetCurFashionSkin`, as the wardrobe lists it: an expired weapon skin leaves a 0, but its list has only −1 for "none". */
  getListedSkin(type: number): number {
    // A stored 0 becomes −1 for a weapon but stays 0 for a wing. A stored −1 counts as true and
    // passes unchanged.
    return this.GetCurFashionSkin(type) || (MINUS_IS_NONE.has(type) ? -1 : 0);
  }

  GetFashionDuration(id: number): number {
    return this.owned.expiryOf(id);
  }

  /** Fashion of a type that is listed in the wardrobe. */
  GetFashionList(type: number, _equipment = false): number[] {
    const rows = records(GameModules.Config.FashionConfig).filter((row): row is WearRow => row?.type === type);
    return this.sortFashionList(rows.filter((row) => this.isListed(row)).map(({ id }) => id));
  }

  /** Whether the wardrobe lists a piece. */
  isListed({ id, showType, openDay, area }: WearRow): boolean {
    return this.checkShowType(showType, this.owned.has(id), openDay, area);
  }

  GetSortFashionList(type: number): number[] {
    return this.GetFashionList(type);
  }

  GetHideAvatarMap(): Record<number, true> {
    return {};
  }

  /** Order: owned, priority, quality. */
  sortFashionList(ids: number[]): number[] {
    // Quality belongs to the item, so the piece's `itemId` is looked up, or its own id if it has
    // none.
    const quality = (id: number) => GameModules.Config.AssetsConfig?.[wearRow(id)?.itemId ?? id]?.quality ?? 0;
    const byRank = (a: number, b: number): number => {
      // A lower number comes first, and 0 counts as no priority. Priorities 0, 5 and 2 give the
      // order 2, 5, 0. Pieces without priority are ordered by falling quality, then by id.
      const [first, second] = [wearRow(a)?.priority, wearRow(b)?.priority];
      if (first && second) return first - second;
      if (first || second) return first ? -1 : 1;
      return quality(b) - quality(a) || a - b;
    };
    // Sorts the given array in place and returns it, so a caller must pass one that it may change.
    return ids.sort((a, b) => Number(this.owned.has(b)) - Number(this.owned.has(a)) || byRank(a, b));
  }

  /** Whether a wardrobe lists an item: 0 is never listed, 2 only if the player owns it, others from a certain server day on. */
  checkShowType(showType = 1, owned = false, openDay = 0, area = 0): boolean {
    if (showType === 0) return false;
    if (showType === 2) return owned;
    // Area 0 fits everywhere, 1 fits China and 2 the rest. Ownership overrides both area and day:
    // a piece with `openDay` 8 is missing on day 7 unless the player has it.
    const isHere = !area || area === (AppInfo.inChina ? 1 : 2);
    return owned || (isHere && GameServer.serverOpenDay >= openDay);
  }

  GetEquipCountByType(type: number): number {
    const ids = this.owned.ids.filter((id) => FashionTypeToEquipType[wearRow(id)?.type ?? 0] === type);
    return ids.length;
  }

  ShowTypeIsEquip(part: number): boolean {
    return !!FashionTypeToEquipType[ShowTypeToFashionType[ShowDataKey[part]]];
  }

  /** The equipped piece in a slot; 0 if there is none. */
  GetInitEquipShow(slot: number): number {
    return GameModules.EquipModel.getMapEquipInfo(slot)?.id ?? 0;
  }

  /** Appearance of a type without a skin. */
  GetOriginalFashion(type: number): number {
    // Companions take their look from their own modules, and equipment from the slot. A type with
    // neither gives 0.
    if (type === MOUNT) return GameModules.MountModel?.getShowMountId() ?? 0;
    if (type === WING) return GameModules.FormationModel?.formationInfo?.equippedId ?? 0;
    // A negative id also becomes 0.
    if (type === SPIRIT) return Math.max(0, GameModules.SpiritModel?.GetInfo()?.id ?? 0);
    const slot = FashionTypeToEquipType[type];
    if (!slot) return 0;
    const artifact: number = type === WEAPON ? (GameModules.ArtifactModel?.getMainArtifactData()?.id ?? 0) : 0;
    // The first id that is not 0 wins: the main artifact for weapons, then the equipped piece,
    // then the initial clothes.
    return artifact || this.GetInitEquipShow(slot) || this.initialPiece(type);
  }

  private initialPiece(type: number): number {
    const { kungfuId, subJob } = GameModules.RoleModel;
    const pieces = GameModules.Config.RoleGenderConfig?.[kungfuId]?.[subJob]?.initShows ?? [];
    return pieces.find((id) => wearRow(id)?.type === type) ?? 0;
  }

  /** Appearance in a companion's slot: a skin, the companion itself, or nothing. */
  private getFashionShow(type: number): number {
    const skin = this.GetCurFashionSkin(type);
    // Only −1 falls back to the companion's own look. A skin of 0 stays 0 and hides it.
    return skin === -1 ? this.GetOriginalFashion(type) : skin;
  }

  /** The initial clothes of other kung-fu types, which the player cannot wear. */
  getOtherKungfuEquip(job: number, part: number, variant: number): Set<number> {
    const type = ShowTypeToFashionType[ShowDataKey[part]];
    const tables = GameModules.Config;
    // A row counts as another type as soon as either the job or the variant differs.
    const isOther = (row: { id: number; subJob: number }) => row.id !== job || row.subJob !== variant;
    const genders = Object.values(tables.RoleGenderConfig ?? {}).flatMap((rows) => Object.values(rows ?? {}));
    const colors = Object.values(tables.FashionColorPlayerConfig ?? {})
      .flatMap((rows) => Object.values(rows ?? {}))
      .flatMap((rows) => Object.values(rows ?? {}));
    const pieces = [
      ...genders.flatMap((row) => (row && isOther(row) ? row.initShows : [])),
      ...colors.flatMap((row) => (row && isOther(row) ? row.fashionIds : [])),
    ];
    return new Set(pieces.filter((id) => wearRow(id)?.type === type));
  }

  // ---- items by kind; cached, because the tables never change

  private itemSortMap: Map<number, Map<number, number[]>> | undefined;
  /**
   * Built on the first call, so the config tables have to be loaded by then.
   */
  private equipResMap: Map<string, number[]> | undefined;

  GetSortItemList(type: number, subType = -1): number[] {
    if (!this.itemSortMap) {
      this.itemSortMap = new Map();
      for (const row of records(GameModules.Config.AssetsConfig)) {
        const kinds = this.itemSortMap.get(row!.type) ?? new Map<number, number[]>();
        this.itemSortMap.set(row!.type, kinds);
        // A row without a subtype is filed under 0.
        kinds.set(row!.subType ?? 0, [...(kinds.get(row!.subType ?? 0) ?? []), row!.id]);
      }
    }
    const kinds = this.itemSortMap.get(type);
    // `subType` may be a fashion type, which is translated to its equipment slot, or a subtype
    // used directly. The copy keeps callers from changing the cache.
    if (subType !== -1) return [...(kinds?.get(FashionTypeToEquipType[subType] ?? subType) ?? [])];
    // Without a subtype the ids of all subtypes are joined in ascending order of subtype.
    return [...(kinds ?? [])].sort(([a], [b]) => a - b).flatMap(([, ids]) => ids);
  }

  /** Equipment with the same appearance. */
  GetSameResEquipList(icon: string): number[] {
    if (!this.equipResMap) {
      this.equipResMap = new Map();
      for (const id of EQUIPMENT_ITEMS.flatMap((type) => this.GetSortItemList(type))) {
        const row = GameModules.Config.AssetsConfig![id]!;
        // Pieces without a `param`, the id of their look, are left out.
        if (row.param) this.equipResMap.set(row.icon, [...(this.equipResMap.get(row.icon) ?? []), id]);
      }
    }
    // Returns the cached array itself, so callers must not sort or change it.
    return this.equipResMap.get(icon) ?? [];
  }

  // ---- suits

  isCompleteSuit = suits.isCompleteSuit;
  isLinkageSuit = suits.isLinkageSuit;
  getSuitBanTypes = suits.getSuitBanTypes;
  GetSuitFashions = suits.GetSuitFashions;
  CreateSuitFashionData = suits.CreateSuitFashionData;

  IsSuitActive(id: number, dyeing = 0): boolean {
    // For a linkage suit the second number is a level, not a colour. An unowned suit has level −1
    // and fails even for 0.
    if (suits.isLinkageSuit(id)) return this.getFashionStarLevel(id) >= dyeing;
    const pieces = suits.GetSuitFashions(id, dyeing);
    // `every` is true for an empty list, so a suit without pieces has to be excluded by its
    // length.
    return pieces.length > 0 && pieces.every((piece) => this.owned.has(piece));
  }

  /** The level of a suit; −1 if the player does not own it. */
  getFashionStarLevel(id: number): number {
    const isOwned = () => suits.GetSuitFashions(id).every((piece) => this.owned.has(piece));
    // A level from the server comes first. Without one, a linkage suit with all its pieces starts
    // at 0, and other suits give −1.
    return this.info.dressLevels?.[id] ?? (suits.isLinkageSuit(id) && isOwned() ? 0 : -1);
  }

  GetCurSuitData(): SuitId {
    return shows.getShowInfoSuit(this.GetShowServerData());
  }

  /** Whether the player wears an outfit. One with the same pieces looks the same, so it also counts. */
  IsSuitWorn(id: number, dyeing = 0): boolean {
    const worn = this.GetCurSuitData();
    // Sorted, so that the order of pieces in the tables does not matter for the comparison.
    const pieces = (suit: SuitId): string => String([...suits.GetSuitFashions(suit.suitId, suit.dyeing)].sort());
    if (worn.suitId === id && worn.dyeing === dyeing) return true;
    // Without a recognised suit there is nothing to compare, so pieces are compared only for a
    // positive id.
    return worn.suitId > 0 && pieces(worn) === pieces({ suitId: id, dyeing });
  }

  CheckFashionIsDeying(id: number, dyeing: number): boolean {
    return dyeing > 0 && !suits.isLinkageSuit(id);
  }

  /** End of an outfit's validity; 0 if it is permanent. */
  getSuitDuration(id: number, dyeing = 0): number {
    const limits = suits.GetSuitFashions(id, dyeing).map((piece) => this.owned.expiryOf(piece));
    // The piece that expires first decides: limits 0, 500 and 300 give 300. With permanent pieces
    // only, the minimum is infinite; the remainder then becomes NaN, and `|| 0` turns it into 0. A
    // finite limit is not changed by the remainder.
    return Math.min(...limits.filter((limit) => limit > 0), Number.POSITIVE_INFINITY) % Number.POSITIVE_INFINITY || 0;
  }

  getAllSuit(hidden = true): SuitId[] {
    // With `hidden` true the list is unfiltered, including suits the wardrobe does not show.
    return suits.everySuit().filter(({ suitId, dyeing }) => hidden || this.checkSuitShow(suitId, dyeing));
  }

  checkSuitShow(id: number, dyeing = 0): boolean {
    const row = suits.variantRow(id, dyeing);
    // Both the suit and the variant need a row; an unknown combination is not shown.
    if (!suits.suitRow(id) || !row) return false;
    return this.checkShowType(row.showType, this.IsSuitActive(id, dyeing), row.openDay, row.area);
  }

  private hasColor(id: number): boolean {
    return Object.keys(suits.variantsOf(id)).some((dyeing) => this.IsSuitActive(id, Number(dyeing)));
  }

  /** Outfits of the wardrobe. Variants with changing colours are combined. */
  GetSuitList(): number[] {
    const taken: { id: number; owned: boolean; priority?: number }[] = [];
    // Set once the first colour-changing suit is taken. Later ones are skipped, so a single entry
    // stands for them.
    let hasChanging = false;
    for (const row of records(GameModules.Config.FashionDressConfig)) {
      const { id, isSuit, priority } = row!;
      const isChanging = isSuit === ESuitType.changeColor;
      const isShown = isChanging
        ? !hasChanging && Object.keys(suits.variantsOf(id)).some((dyeing) => this.checkSuitShow(id, Number(dyeing)))
        : this.checkSuitShow(id);
      if (!isShown) continue;
      hasChanging ||= isChanging;
      // The common suit and the changing one count as owned, which places them among the owned
      // suits at the front.
      taken.push({ id, priority, owned: id === COMMON_ROLE_SUIT || isChanging || this.IsSuitActive(id) });
    }
    return taken
      .sort(
        (a, b) =>
          Number(b.owned) - Number(a.owned) ||
          (a.priority && b.priority ? a.priority - b.priority : a.id - b.id) ||
          a.id - b.id,
      )
      .map(({ id }) => id);
  }

  GetSuitStars(): number {
    // Each owned colour variant adds its own stars. Linkage suits are left out here because their
    // second number is a level.
    return this.getAllSuit(false)
      .filter(({ suitId, dyeing }) => !suits.isLinkageSuit(suitId) && this.IsSuitActive(suitId, dyeing))
      .reduce((sum, { suitId, dyeing }) => sum + (suits.variantRow(suitId, dyeing)?.star ?? 0), 0);
  }

  GetSuitMaxStar(): number {
    // The leading 0 covers an empty table, for which `Math.max` would give −∞.
    return Math.max(0, ...Object.keys(GameModules.Config.FashionColorAttrConfig ?? {}).map(Number));
  }

  // ---- attributes

  getAttrs(): Attributes {
    // Limits the stars to the highest row of the table: 12 stars with a last row of 10 count as
    // 10.
    const stars = Math.min(this.GetSuitStars(), this.GetSuitMaxStar());
    // The callbacks let the calculation ask for suit levels and ownership without depending on
    // this class.
    return fashionAttributes(GameModules.Config, this.owned.ids, stars, {
      levelOf: (id) => this.getFashionStarLevel(id),
      isOwned: (id) => this.IsSuitActive(id),
      hasColor: (id) => this.hasColor(id),
    });
  }

  /** Total attributes of the owned fashion of a type. */
  GetFashionAttrMap(type: number): Attributes {
    // Entries such as 0 and −1 stand for "hidden" and "none" and carry no attributes.
    const owned = this.GetFashionList(type).filter((id) => id > 0 && this.owned.has(id));
    const sum = owned.reduce((all, id) => addAttributes(all, wearRow(id)?.attrs), {} as Attributes);
    return GameModules.RoleModel.getPartModifyAttr(sum);
  }

  // ---- emojis

  getFashionEmoji(): Record<number, number[]> | undefined {
    return this.info.emojis;
  }

  checkCanUseEmoji(id: number): boolean {
    const row = GameModules.Config.EmojiConfig?.[id];
    // An emoji without a price is free, and so is an id without a row. Others must be in the
    // bought list.
    return !row?.consume?.length || !!this.info.emojis?.[BOUGHT_EMOJIS]?.includes(id);
  }

  getBuyEmojiCosts(group: number): Stack[] {
    // Until the emoji data has arrived it is unknown what is bought, so no price is given.
    if (!this.info.emojis) return [];
    const costs: Record<number, number> = {};
    for (const row of records(GameModules.Config.EmojiConfig))
      if (row?.group === group && !this.info.emojis[BOUGHT_EMOJIS]?.includes(row.id))
        for (const { id, count } of row.consume ?? []) costs[id] = (costs[id] ?? 0) + count;
    // Costs of the same item are added up: two missing emojis at 5 each give one stack of 10.
    // Object keys are text, so the ids are turned back into numbers.
    return Object.entries(costs).map(([id, count]) => ({ id: Number(id), count }));
  }

  /** Amount of a material still needed for a fashion and for all outfit levels; infinite if nothing uses it. */
  getFashionPieceCount(fashion: number, piece: number): number {
    const price: Stack[] = GameModules.ShopModel?.getCfgById(wearRow(fashion)?.shopId ?? 0)?.cost ?? [];
    // The fashion itself and the suit levels are collected as equal takers; finished ones stay in
    // the list with a need of 0.
    const takers = [{ isDone: this.IsFashionActive(fashion), cost: price }];
    for (const [suit, rows] of Object.entries(GameModules.Config.FashionDressLevelConfig ?? {})) {
      // −1 for a suit that is not owned, so none of its levels counts as done.
      const star = this.getFashionStarLevel(Number(suit));
      for (const [level, row] of Object.entries(rows ?? {}))
        takers.push({ isDone: Number(level) < star, cost: row?.consumes ?? [] });
    }
    const costs = takers.flatMap(({ isDone, cost }) =>
      cost.filter(({ id }) => id === piece).map(({ count }) => (isDone ? 0 : count)),
    );
    // Tells "no longer needed" from "not used". With star 2, rows 0 and 1 count 0, and rows 2 and
    // 3 at 20 and 40 give 60. If everything is done the sum is 0, but without a matching cost it
    // is infinite.
    return costs.length ? costs.reduce((sum, count) => sum + count) : Number.POSITIVE_INFINITY;
  }

  // ---- presets

  getCurSetId(): number {
    return this.info.setIndex ?? 0;
  }

  getSetName(plan = this.getCurSetId()): string {
    // Presets count from 0 but are shown from 1. An empty name also gets the default.
    return this.info.setNames?.[plan] || say('搭配{0}', plan + 1);
  }

  // ---- changing the look

  /** Unlocks the appearance of a found piece as a skin. */
  UnlockEquip(item: number): void {
    const look = GameModules.Config.AssetsConfig?.[item]?.param ?? 0;
    // Items without a look and looks already owned end here, so repeated calls do not dispatch
    // again.
    if (!wearRow(look) || this.owned.has(look)) return;
    this.owned.add([look]);
    if (wearRow(look)?.type === HELMET) tellOfHelmet();
    dispatch(MessageDef.ATTR_CHANGE, SLOT);
  }

  private checkUnlockSpEquip(): void {
    // Runs on each change of these items. `UnlockEquip` skips what is already owned.
    for (const id of this.GetSortItemList(SPECIAL_EQUIPMENT))
      if (GameModules.ItemModel.GetItemCount(id) > 0) this.UnlockEquip(id);
  }

  sendChangeFshion(id: number, type: number): void {
    // Changes nothing locally; a pushed change of worn pieces is stored by `onFashionUpdate`.
    this.ask(RequestId.changeFashion, { id, type });
  }

  sendChangeSuit(suitId: number, dyeing: number): void {
    this.ask(RequestId.changeSuit, { suitId, dyeing });
  }

  sendDressStarUp(suitId: number, dyeing: number): void {
    this.askOnce(RequestId.dressStarUp, { suitId, dyeing }, null, (reply) => {
      // The reply carries the whole map of levels. It is stored before the messages, whose
      // listeners may read the levels.
      this.info.dressLevels = reply.dressLevels;
      dispatch(MessageDef.FASHION_SUIT_PLAY_EFFECT);
      dispatch(MessageDef.EQUIP_FASHION_CHANGE);
      dispatch(MessageDef.ATTR_CHANGE, SLOT);
    });
  }

  sendSuitColorUnlock(suitId: number, colorId: number): void {
    this.ask(RequestId.suitColorUnlock, { suitId, colorId }, null, () => {
      tip(ACTIVATED);
      dispatch(MessageDef.EQUIP_FASHION_CHANGE);
    });
  }

  sendFashionChangeSet(index: number): void {
    this.ask(RequestId.fashionChangeSet, { index }, null, ({ fashion }) => {
      // Replaces the worn pieces instead of merging them, so types that the new preset lacks do
      // not keep the skin of the old one.
      Object.assign(this.info, { setIndex: index, fashion });
      dispatch(MessageDef.FASHION_SET_UPDATE);
      dispatch(MessageDef.EQUIP_FASHION_CHANGE);
      dispatch(MessageDef.CHANGE_IDLE_MAP_ROLE_SHOW);
    });
  }

  sendSetRename(name: string): void {
    // Taken before the request, so the name goes to the right preset even if the player switches
    // while waiting.
    const index = this.getCurSetId();
    this.ask(RequestId.fashionPlanRename, { index, name }, {}, () => {
      this.info.setNames = { ...this.info.setNames, [index]: name };
      dispatch(MessageDef.FASHION_UPDATE);
    });
  }

  sendPurchaseEmojiGroup(group: number): void {
    this.Rpc(RequestId.purchaseEmojiGroup, { group });
  }

  /** Shows new fashion after other showcases. */
  private present(id: number): boolean {
    // Looked up by name in the registry. Without a registered view nothing opens and the result is
    // false.
    const type = registry.get('FashionGetView');
    if (type) GameModules.ViewManager.AddQueueOpen(type, id);
    return !!type;
  }

  /** Asks whether the player wants to wear new fashion. */
  checkAutoChangeFashion(id: number): boolean {
    const row = wearRow(id);
    // Nothing is offered for an unknown piece, for one already worn or while `ckState` is set. The
    // result tells whether something was shown.
    if (AppInfo.ckState || !row || this.GetCurFashionSkin(row.type) === id) return false;
    // Only the first appearance of the piece decides, and its flag must be exactly 1.
    if (GameModules.Config.AppearanceConfig?.[row.appearIds[0]]?.ifActive !== 1) return false;
    if (GameModules.Config.AssetsConfig?.[id]?.type === FASHION_ITEM && SHOWN_LARGE.includes(row.type))
      return this.present(id);
    // The request is sent when the dialog calls this function, not when the dialog opens.
    const wear = { func: () => this.sendChangeFshion(id, row.type) };
    UserWarn.ins().showWarnLabel(text(WEAR_IT), wear, null, 'normal');
    return true;
  }

  // ---- appearance of players

  GetInitShowDataByKungfu = shows.GetInitShowDataByKungfu;
  CreteShowDataByInfo = shows.CreteShowDataByInfo;
  CreateEmptyShowInfo = shows.CreateEmptyShowInfo;
  DetailInfoToShowInfo = shows.DetailInfoToShowInfo;
  FashionIdToShowId = shows.FashionIdToShowId;
  GetShowIdByInfo = shows.GetShowIdByInfo;
  getShowInfoSuit = shows.getShowInfoSuit;
  getShowPetIdPlayer = shows.getShowPetIdPlayer;
  getPetSoulIdByShowInfo = shows.getPetSoulIdByShowInfo;
  getPetOrPetSoulShowRes = shows.getPetOrPetSoulShowRes;
  CreateShowByCfg = robots.CreateShowByCfg;
  CreateCommonRobotShowInfo = robots.CreateCommonRobotShowInfo;
  CreateTopCombatRobotShowInfo = robots.CreateTopCombatRobotShowInfo;
  CreateTopArenaRobotShowInfo = robots.CreateTopArenaRobotShowInfo;
  CreateRobotShowInfo = robots.CreateRobotShowInfo;
  CreateCrossArenaRobotShowInfo = robots.CreateCrossArenaRobotShowInfo;
  CreateGuildRobotShowInfo = robots.CreateGuildRobotShowInfo;
  CreateDungeonRobotShowInfo = robots.CreateDungeonRobotShowInfo;
  CreateTempleRobotShowInfo = robots.CreateTempleRobotShowInfo;
  CreateTempleLeiZhuRobotShowInfo = robots.CreateTempleLeiZhuRobotShowInfo;

  /** Sets the initial clothes of a new kung-fu type. */
  InitShowData(kungfuId: number, subJob: number, _isNew = true): void {
    // Adds the pieces to the owned set without wearing them. Slots without a skin show them
    // through `initialPiece`, which reads the type from `RoleModel`, so the switch has to be
    // stored there first.
    this.owned.add(GameModules.Config.RoleGenderConfig?.[kungfuId]?.[subJob]?.initShows ?? []);
    dispatch(MessageDef.ATTR_CHANGE, SLOT);
    dispatch(MessageDef.CHANGE_IDLE_MAP_ROLE_SHOW);
  }

  GetShowServerData(): ShowInfo {
    const { RoleModel: role, ActorModel: actor, PlayerInfoModel: player } = GameModules;
    const { PetModel: pets, PetSoulModel: souls, ArtifactModel: artifacts } = GameModules;
    // −1 stands for no pet and gives the pet id 0 below.
    const pet: number = pets?.getPetEquips()[0] ?? -1;
    // The methods are passed without their object, so `call` has to restore `this`.
    const worn = (types: readonly number[], valueOf: (type: number) => number) =>
      Object.fromEntries(types.map((type) => [type, valueOf.call(this, type)]));
    // Mount, wing and spirit are resolved to the companion's own look here. The other types keep
    // the raw skin, including −1, and `equipMap` carries the equipped pieces beside them.
    return {
      dbid: actor.actorID,
      serverId: UserInfo.ServerID,
      serverName: UserInfo.ServerName,
      name: player.playerInfo?.name || GameConst.NAMELESS,
      level: player.playerInfo?.level ?? 1,
      power: role.calAllPower(),
      stage: role.roleInfo?.stage || 1,
      kungfuId: role.kungfuId,
      subJob: role.subJob,
      petId: (pet !== -1 && pets.getPetDataByUid(pet)?.id) || 0,
      petSoulId: souls?.getPetSoulIdByPetUid(pet) ?? -1,
      artifactId: artifacts?.getMainArtifactData()?.id ?? 0,
      fate: GameModules.UnlockSystem?.isSystemUnlock(FATE_SYSTEM) ? 1 : 0,
      equipMap: worn([3, 1, 2, 9], this.GetInitEquipShow),
      fashionMap: {
        ...worn([MOUNT, WING, SPIRIT], this.getFashionShow),
        ...worn(
          [BODY, WEAPON, HELMET, LEGS, PET, PET_SOUL, TITLE, HEAD, FRAME, BUBBLE, BACKGROUND, FOOTPRINT],
          this.GetCurFashionSkin,
        ),
      },
    };
  }

  GetShowData(): ShowData {
    return shows.CreteShowDataByInfo(this.GetShowServerData());
  }

  /** Short public data of the player. */
  GetSelfBaseInfo(): object {
    // The user id comes after the spread because the shared conversion sets it to 0.
    return { ...this.RobotShowInfoToBaseInfo(this.GetShowServerData()), userId: UserInfo.UserID };
  }

  RobotShowInfoToBaseInfo(info: ShowInfo): object {
    // `fashionMap` may be missing. The frame then becomes −1, while avatar and title become 0.
    const { dbid, serverId, serverName, name, level, power, kungfuId, subJob, fashionMap = {} } = info;
    return {
      dbid,
      serverId,
      serverName,
      name,
      level,
      power,
      kungfuId,
      subJob,
      userId: 0,
      avatar: fashionMap[HEAD] ?? 0,
      avatarUrl: '',
      avatarFrame: fashionMap[FRAME] ?? -1,
      title: fashionMap[TITLE] ?? 0,
      guildId: 0,
      guildName: '',
    };
  }

  GetShowInfoPlayerIconData({ dbid, level, fashionMap = {} }: ShowInfo): object {
    // Here a missing frame becomes 0, unlike in `RobotShowInfoToBaseInfo`.
    const [avatar, frame, title] = [HEAD, FRAME, TITLE].map((type) => fashionMap[type] ?? 0);
    return { lv: level, avatar, avatarurl: '', playerId: dbid, frame, title };
  }

  /**
   * Searches the variants of a job by gender and returns the key of the first match, or 0 if there
   * is none.
   */
  getGenderSubJob(job: number, gender: number): number {
    const found = Object.entries(GameModules.Config.RoleGenderConfig?.[job] ?? {}).find(
      ([, row]) => row?.gender === gender,
    );
    return Number(found?.[0] ?? 0);
  }

  roleLevelToStage(level: number): number {
    return GameModules.RoleModel.getStageByLevel(level);
  }
}
