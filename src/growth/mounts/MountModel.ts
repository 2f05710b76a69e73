/*
 * Holds the server's mount data in one `info` object and answers questions about it. Pushes and
 * replies are first written into `info` and then announced, so listeners that reread the model
 * find the new state. Before the first full data arrives `info` is null, and the getters answer
 * with null or empty defaults. The request methods return a boolean at once, while the actual
 * change follows in the reply callback. Attributes are calculated from the tables on each call and
 * not stored here.
 */
import { dispatch } from '../../core/bus/MessageCenter';
import { MessageDef } from '../../core/bus/MessageDef';
import { GameModules } from '../../core/modules/GameModules';
import { PushId, RequestId } from '../../net/protocol/messages';
import { whenFree } from '../../ui/interruptions';
import { GetRewardView } from '../../ui/popups/rewards/GetRewardView';
import type { Attributes } from '../../ui/values/attributes';
import { starKinds } from '../../ui/values/stars';
import { windowOf } from '../../ui/windows';
import { GrowthModel } from '../base/GrowthModel';
import { dropRecords, putRecord, recordOf } from '../base/records';
import {
  grownAttributes,
  type Mount,
  type MountInfo,
  type MountNews,
  type MountSkill,
  type MountTables,
  type OfferedMount,
  riddenAttributes,
  skillOf,
  topLevel,
} from './rules';

/**
 * Extends the typed config tables with the mount tables. This affects types only and creates
 * nothing at run time.
 */
declare module '../../core/config/rows' {
  interface TableColumns {
    'growth/mounts': MountTables;
  }
}

type Then = (() => void) | undefined;
/** The visible mount is the equipped one. */
const EQUIPPED_SKIN = -1;
const { MOUNT_MAIN_PANEL_UPDATE, MOUNT_SUMMON_UPDATE, MOUNT_RESONANCE_PANEL_UPDATE } = MessageDef;

/** The player's mounts, the equipped one, and those offered for summoning. */
export class MountModel extends GrowthModel {
  protected override readonly slot = 2;
  private info: MountInfo | null = null;

  constructor() {
    super();
    this.regNetMsg(PushId.mountBonds, this.onMountBondUpdate);
    this.regNetMsg(PushId.mountInfo, this.onMountInfoUpdate);
    this.regNetMsg(PushId.mounts, this.onMountDataUpdate);
  }

  /** Replaces all data, at login and after a reconnection. */
  initData(info: MountNews): void {
    // The news may leave out these three fields, so their previous values are kept as a fallback.
    const { gridCount, unlocked = [], skinId = EQUIPPED_SKIN } = this.info ?? {};
    this.info = {
      ...info,
      gridCount: info.gridCount ?? gridCount ?? GameModules.Config.SwordBaseConfig?.gridInitialCount ?? 0,
      unlocked: info.unlocked ?? [...new Set([...unlocked, ...info.data.map(({ id }) => id)])],
      skinId: info.skinId ?? skinId,
    };
    this.changed(MOUNT_MAIN_PANEL_UPDATE, MOUNT_SUMMON_UPDATE, MOUNT_RESONANCE_PANEL_UPDATE);
    dispatch(MessageDef.CHANGE_IDLE_MAP_ROLE_SHOW);
  }

  private onMountInfoUpdate(info: MountNews): void {
    this.initData(info);
    // The first mount is equipped automatically, so store it in the preset too.
    if (info.equippedUid > 0) GameModules.PresetModel?.SetPresetMount(info.equippedUid);
  }

  private onMountBondUpdate({ swordBond }: { swordBond: number[] }): void {
    if (!this.info) return;
    this.info.swordBond = swordBond;
    this.changed(MOUNT_RESONANCE_PANEL_UPDATE);
  }

  private onMountDataUpdate({ data }: { data: Mount[] }): void {
    // A partial update needs existing data to be merged into, so without it the push is ignored.
    if (!this.info) return;
    for (const mount of data) this.addNewSummon(mount);
    this.changed(MOUNT_MAIN_PANEL_UPDATE, MOUNT_RESONANCE_PANEL_UPDATE);
  }

  /** Adds or updates a mount. */
  private addNewSummon(mount: Mount): void {
    // Callers must check that `info` is set. The arrays are changed in place, and the caller
    // announces the change, once even for several mounts.
    const { data, unlocked } = this.info!;
    putRecord(data, mount);
    if (!unlocked.includes(mount.id)) unlocked.push(mount.id);
  }

  // ---- owned mounts

  /** Null until the server has sent it. */
  get mountInfo(): MountInfo | null {
    return this.info;
  }

  getAllMountData(): Mount[] {
    // This is the model's own array, not a copy. Removing records below depends on that, and
    // anyone who wants to sort it must copy it first.
    return this.info?.data ?? [];
  }

  getMountDataByUid(uid: number | undefined): Mount | null {
    return recordOf(this.getAllMountData(), uid ?? -1) ?? null;
  }

  getEquippedMount(): number {
    return this.info?.equippedUid ?? 0;
  }

  getWearData(): Mount | null {
    return this.getMountDataByUid(this.getEquippedMount());
  }

  getGridCount(): number {
    return this.info?.gridCount ?? 0;
  }

  CheckGridIsFull(): boolean {
    // Also true before any data has arrived, since 0 >= 0.
    return this.getAllMountData().length >= this.getGridCount();
  }

  /** Kinds ever obtained. */
  getUnlockedMap(): Record<number, true> {
    // Unlocked kinds [3, 8] become { 3: true, 8: true }.
    return Object.fromEntries((this.info?.unlocked ?? []).map((id) => [id, true]));
  }

  isHaveById(kind: number | undefined): boolean {
    // Asks for kinds ever obtained, so the player need not own such a mount now.
    return !!this.info?.unlocked.includes(kind ?? 0);
  }

  getBondData(): number[] {
    return this.info?.swordBond ?? [];
  }

  getFreeRefreshCount(): number {
    return this.info?.adFreeCounter ?? 0;
  }

  /** Called on a new day. */
  setFreeRefreshCount(count = 0): void {
    if (!this.info) return;
    this.info.adFreeCounter = count;
    dispatch(MOUNT_SUMMON_UPDATE);
  }

  isSummoned({ uid, isTaken }: OfferedMount): boolean {
    // The flag still answers after a summoned mount has been consumed and its uid is no longer
    // found.
    return !!isTaken || !!this.getMountDataByUid(uid);
  }

  getMountSkinId(): number {
    return this.info?.skinId ?? EQUIPPED_SKIN;
  }

  /** Kind of the visible mount without a skin; 0 for none. */
  getShowMountId(): number {
    const skin = this.getMountSkinId();
    // With skin -1 the equipped mount decides the kind; skin 0 is returned as it is and means
    // none.
    return skin === -1 ? (this.getWearData()?.id ?? 0) : skin;
  }

  // ---- derived from the tables, for mounts of any player

  getMaxLevel(quality: number): number {
    return topLevel(GameModules.Config, quality);
  }

  CreateStarList(star: number): number[] {
    return starKinds(star);
  }

  /** Attributes from level and stars. */
  CreateMountAttrList(mount: Pick<Mount, 'id' | 'level' | 'star'> | null | undefined): { id: number; val: number }[] {
    const attributes = mount ? grownAttributes(GameModules.Config, mount) : {};
    // Object keys are strings, so the ids are converted back to numbers.
    return Object.entries(attributes).map(([id, val]) => ({ id: Number(id), val }));
  }

  GetMountSkillByData(mount: Pick<Mount, 'id' | 'star'> | null | undefined): MountSkill | null {
    return mount ? skillOf(GameModules.Config, mount) : null;
  }

  /** Total attributes if the player equipped it, including bonds. Presets without a selection use the current one. */
  GetAttrByUid(uid = this.getEquippedMount()): Attributes {
    // The default applies only when uid is left out or undefined; 0 is looked up as it stands.
    // Bonds are passed along even if no mount is found.
    return riddenAttributes(GameModules.Config, this.getMountDataByUid(uid), this.getBondData());
  }

  GetShowAttr(uid: number): Attributes {
    return this.GetAttrByUid(uid);
  }

  getAttrs(): Attributes {
    return this.GetAttrByUid();
  }

  // ---- requests

  /** Stores a changed mount and updates windows and attributes. */
  private put(mount: Mount): void {
    if (!this.info) return;
    this.addNewSummon(mount);
    this.changed(MOUNT_MAIN_PANEL_UPDATE);
  }

  SendUpgrade(uid: number): boolean {
    return this.askOnce(RequestId.mountUpgrade, { uid }, {}, ({ data }) => {
      this.put(data);
      GameModules.SoundManager?.PlayEffect('common_levelup_1_mp3');
    });
  }

  SendSwallow(targetUid: number, matUid: number): boolean {
    return this.askOnce(RequestId.mountSwallow, { targetUid, matUid }, {}, ({ data, rewards }) => {
      // Must be read before put stores the new state, because the showcase compares the mount
      // before and after.
      const before = this.getMountDataByUid(targetUid);
      // The consumed mount is removed first, so the update sent by put already shows the list
      // without it.
      dropRecords(this.getAllMountData(), [matUid]);
      this.put(data);
      dispatch(MessageDef.MOUNT_SWALLOW_VIEW_UPDATE, -1);
      GetRewardView.Open(rewards);
      const Showcase = before && windowOf('MountSwallowRewardView');
      // Opens only if the target was known and the showcase window could be found. It is queued
      // for a free moment, because the rewards window has just been opened.
      if (Showcase) whenFree(() => GameModules.ViewManager.AddQueueOpen(Showcase, before, data));
    });
  }

  SendReset(uid: number): boolean {
    return this.askPerRow(RequestId.mountReset, { uid }, {}, ({ data, rewards }) => {
      this.put(data);
      GetRewardView.Open(rewards);
    });
  }

  SendRelease(uid: number): boolean {
    return this.askPerRow(RequestId.mountRelease, { uid }, {}, (reply) => {
      // Removes the mount named in the reply. The announcement comes afterwards, so MountMainPanel
      // notices the missing mount and selects another.
      dropRecords(this.getAllMountData(), [reply.uid]);
      this.changed(MOUNT_MAIN_PANEL_UPDATE);
      GetRewardView.Open(reply.rewards);
    });
  }

  SendBuyGrid(): boolean {
    return this.askOnce(RequestId.mountPlace, {}, {}, ({ gridCount }) => {
      if (this.info) this.info.gridCount = gridCount;
      // A plain message is enough, because the number of places has no effect on attributes.
      dispatch(MOUNT_MAIN_PANEL_UPDATE);
    });
  }

  sendLock(uid: number, lock: boolean): boolean {
    return this.askPerRow(RequestId.mountLock, { uid, lock }, {}, ({ data }) => this.put(data));
  }

  sendEquip(uid: number): boolean {
    return this.askOnce(RequestId.mountRide, { uid }, {}, (reply) => {
      // The preset is stored first, because setEquippedUid announces the change and MountMainPanel
      // then asks the preset which mounts are in use.
      GameModules.PresetModel?.SetPresetMount(reply.uid);
      this.setEquippedUid(reply.uid);
    });
  }

  /** Also called after a change of the preset. */
  setEquippedUid(uid: number): void {
    if (!this.info) return;
    this.info.equippedUid = uid;
    this.changed(MOUNT_MAIN_PANEL_UPDATE);
    dispatch(MessageDef.CHANGE_IDLE_MAP_ROLE_SHOW);
  }

  sendSummon(uid: number, done?: (mount: Mount) => void, failed?: Then): boolean {
    const then = ({ data }: { data: Mount }): void => {
      const offered = recordOf(this.info?.optionalSwords ?? [], uid);
      // Marks the offer before any message goes out, so listeners already see it as taken.
      if (offered) offered.isTaken = true;
      this.put(data);
      dispatch(MOUNT_RESONANCE_PANEL_UPDATE);
      dispatch(MOUNT_SUMMON_UPDATE);
      // Runs last, when the mount is stored and the windows have been told.
      done?.(data);
    };
    return this.askOnce(RequestId.mountSummon, { uid }, {}, then, failed);
  }

  /** Draws a new offer, free or for its price. */
  sendRefresh(free: boolean, done?: Then, failed?: Then): boolean {
    const then = (reply: Partial<MountInfo>): void => {
      // The reply holds only some fields; those it contains are overwritten and the others stay.
      if (this.info) Object.assign(this.info, reply);
      dispatch(MOUNT_SUMMON_UPDATE);
      done?.();
    };
    return this.askOnce(RequestId.mountRefresh, { free }, {}, then, failed);
  }

  sendSetWish(kind: number): boolean {
    return this.askOnce(RequestId.mountWish, { id: kind }, {}, ({ wishId }) => {
      if (this.info) this.info.wishId = wishId;
      dispatch(MOUNT_SUMMON_UPDATE);
    });
  }

  /** Visible mount: −1 the equipped one, 0 none, otherwise a kind that the player has had. */
  SendEquipSkin(id: number): boolean {
    return this.askOnce(RequestId.mountSkin, { id }, {}, ({ skinId }) => {
      // Takes the value from the reply and not the requested id. The skin changes only the look,
      // so plain messages follow, the second one for the figure on the idle map.
      if (this.info) this.info.skinId = skinId;
      dispatch(MOUNT_MAIN_PANEL_UPDATE);
      dispatch(MessageDef.CHANGE_IDLE_MAP_ROLE_SHOW);
    });
  }
}
