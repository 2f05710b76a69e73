/*
 * Holds the player's artifacts and sends all requests that change them. initData() sets the whole
 * state; after that, replies and pushes pass through merge(), wear() and removeArtifactByUid(),
 * and messages tell the views to redraw. Data is stored before the message goes out, because the
 * views read it back from here. artifactInfo keeps one list per type and the map of equipped uids,
 * while the calculations are left to the functions in rules and growing, which receive the tables
 * as an argument.
 */
import { dispatch } from '../../core/bus/MessageCenter';
import { MessageDef } from '../../core/bus/MessageDef';
import { GameModules } from '../../core/modules/GameModules';
import { GameServer } from '../../net/clock/GameServer';
import { PushId, RequestId } from '../../net/protocol/messages';
import { whenFree } from '../../ui/interruptions';
import { GetRewardView } from '../../ui/popups/rewards/GetRewardView';
import type { Stack } from '../../ui/rows';
import { type Attributes, addAttributes } from '../../ui/values/attributes';
import type { Cover } from '../../ui/values/costs';
import { GameUtil } from '../../ui/values/GameUtil';
import { openWindow } from '../../ui/windows';
import { GrowthModel } from '../base/GrowthModel';
import { dropRecords, putRecord, recordOf } from '../base/records';
import { canForge, isForgeOpen, mayBeForged, nextQuench, quenchCost, returnsOf } from './growing';
import { mineSells } from './habits';
import { Forged } from './messages';
import { OrbModel } from './orbs/OrbModel';
import {
  type Artifact,
  type ArtifactInfo,
  type ArtifactTables,
  ArtifactType,
  attributeLines,
  attributesOf,
  canBeReclaimed,
  canBeTraded,
  fitGroupOf,
  inOrder,
  quenchAttributes,
  skillFits,
  TYPES,
  typeOf,
  type Worn,
} from './rules';

/**
 * Adds the artifact tables to the shared type of the configuration.
 */
declare module '../../core/config/rows' {
  interface TableColumns {
    'growth/artifacts': ArtifactTables;
  }
}

type Then = (() => void) | undefined;
const tables = (): ArtifactTables => GameModules.Config;

/** The player's artifacts, the two equipped ones and their upgrades. */
export class ArtifactModel extends GrowthModel {
  protected override readonly slot = 8;
  /** Null until the server has sent it. */
  artifactInfo: ArtifactInfo | null = null;
  /** Orbs placed around the artifacts. */
  readonly orbs = new OrbModel();
  /** New artifacts since login that the player has not viewed. */
  private readonly news = new Set<number>();

  constructor() {
    super();
    // Registered at once, so a push can arrive before initData(); merge() then ignores the
    // artifact.
    this.regNetMsg(PushId.artifacts, this.onArtifactUpdate);
  }

  /** Replaces all data, at login and after a reconnection. */
  initData(info: ArtifactInfo): void {
    this.artifactInfo = info;
    // Marks of new artifacts survive a reconnection unless the artifact is gone. The lookup needs
    // the new data, so artifactInfo is set first. A Set may be changed while it is being iterated.
    for (const uid of this.news) if (!this.getArtifactDataByUId(uid)) this.news.delete(uid);
    dispatch(MessageDef.ARTIFACT_ADD_LIST_UPDATE);
    this.changed(MessageDef.ARTIFACT_WEAR_EQUIP);
  }

  private onArtifactUpdate({ artifacts, equipMap }: { artifacts: Artifact[]; equipMap?: Worn }): void {
    for (const artifact of artifacts) this.merge(artifact);
    // Comes after the artifacts, as merge() may fill an empty slot by itself and the server's map
    // has the last word.
    if (equipMap) this.wear(equipMap);
    this.changed(MessageDef.ARTIFACT_ADD_LIST_UPDATE);
  }

  // ---- owned artifacts

  getArtifactInfo(): Record<number, Artifact[]> {
    // Before the data has arrived this is a fresh empty object, so readers need no check, but
    // anything written to it is lost.
    return this.artifactInfo?.artifactMap ?? {};
  }

  getCurEquipUidMap(): Worn {
    return this.artifactInfo?.equipMap ?? {};
  }

  private get all(): Artifact[] {
    return TYPES.flatMap((type) => this.getArtifactInfo()[type] ?? []);
  }

  getArtifactDataByUId(uid: number | undefined): Artifact | null {
    // 0 and undefined stand for no artifact and are not looked up.
    return (uid && recordOf(this.all, uid)) || null;
  }

  private worn(type: ArtifactType): Artifact | null {
    return this.getArtifactDataByUId(this.getCurEquipUidMap()[type]);
  }

  getMainArtifactData(): Artifact | null {
    return this.worn(ArtifactType.Main);
  }

  getSecondArtifactData(): Artifact | null {
    return this.worn(ArtifactType.Second);
  }

  isHaveById(id: number): boolean {
    // Here `id` is the kind of artifact, which several can share; `uid` names a single one.
    return this.all.some((artifact) => artifact.id === id);
  }

  checkArtifactIsEquipped(uid: number): boolean {
    return Object.values(this.getCurEquipUidMap()).includes(uid);
  }

  /** Whether an artifact is equipped or used in a preset, so that it must not be consumed. */
  isUsed(uid: number): boolean {
    return this.checkArtifactIsEquipped(uid) || !!GameModules.PresetModel?.IsArtifactUsed(uid);
  }

  /** Highest artifact level ever reached. */
  getArtifactMaxLevel(): number {
    // The stored maximum remains when the artifact that reached it is dismantled: a stored 40 with
    // artifacts of levels 25 and 30 gives 40.
    return Math.max(this.orbs.orbInfo?.maxLevel ?? 0, ...this.all.map(({ attr }) => attr.level));
  }

  checkArtifactListIsFull({ count }: Stack): boolean {
    // Asks whether the additional items would exceed the capacity. With 98 of 100 places taken, 2
    // more still fit and 3 do not. Without a configured capacity it is never full.
    return this.all.length + count > (tables().ArtifactBaseConfig?.capacity ?? Number.POSITIVE_INFINITY);
  }

  private allWho(test: (artifact: Artifact) => boolean): Artifact[] {
    return inOrder(tables(), this.all.filter(test));
  }

  getAllCanForgeArtifact(): Artifact[] {
    return this.allWho((artifact) => canForge(tables(), artifact, GameServer.serverTimeMilli));
  }

  /** The artifact that needs the fewest upgrades until it can be forged. */
  getNextToForge(): Artifact | undefined {
    const artifacts = this.allWho((artifact) => mayBeForged(tables(), artifact, GameServer.serverTimeMilli));
    // The highest level is the nearest to forging: of 12, 18 and 15 it takes 18. Equal levels keep
    // the order of allWho(), and an empty list gives undefined.
    return artifacts.sort((one, other) => other.attr.level - one.attr.level)[0];
  }

  getAllCanAuctionArtifact(): Artifact[] {
    const now = GameServer.serverTimeMilli;
    // Artifacts in a preset are held back too, even if they are not equipped at the moment.
    return this.allWho((artifact) => canBeTraded(tables(), artifact, now) && !this.isUsed(artifact.uid));
  }

  getAllCanRecoveryArtifact(): Artifact[] {
    return this.allWho((artifact) => canBeReclaimed(tables(), artifact) && !this.isUsed(artifact.uid));
  }

  /** Whether the forged skill matches the artifact. */
  checkArtifactSkillIsFit = (artifact: Artifact): boolean => skillFits(tables(), artifact);

  /** The mine asks for it under this name. */
  checkisOpenMineShop = mineSells;

  static checkForgeState(artifact: Artifact): boolean {
    return isForgeOpen(tables(), artifact, GameServer.serverTimeMilli);
  }

  // ---- attributes

  getArtifactAttrByUid(uid: number | undefined): Attributes {
    return attributesOf(tables(), this.getArtifactDataByUId(uid));
  }

  getArtifactAttr(main: number | undefined, second: number | undefined): Attributes {
    return addAttributes(this.getArtifactAttrByUid(main), this.getArtifactAttrByUid(second));
  }

  /** Total attributes of the equipped artifacts and their orbs. */
  getAttrs(): Attributes {
    // An empty slot yields undefined, which the lookup accepts as no artifact.
    const { [ArtifactType.Main]: main, [ArtifactType.Second]: second } = this.getCurEquipUidMap();
    return addAttributes(this.getArtifactAttr(main, second), this.orbs.getOrbAttrMap(this.orbs.slots));
  }

  getQuenchAttrByData(artifact: Artifact): Attributes {
    // The bonus depends on the artifact's level as well as on its quenching.
    return quenchAttributes(tables(), typeOf(tables(), artifact), artifact.quenchLv, artifact.attr.level);
  }

  /**
   * By default all lines are returned; false leaves out those that are still locked.
   */
  getArtifactAttrListByData = (artifact: Artifact, isLocked = true) =>
    attributeLines(tables(), artifact).filter(({ lock }) => isLocked || !lock);

  // ---- new artifacts

  checkIsNew(uid: number): boolean {
    return this.news.has(uid);
  }

  checkHaveNewArtfactByType(type: ArtifactType): boolean {
    return (this.getArtifactInfo()[type] ?? []).some(({ uid }) => this.news.has(uid));
  }

  removeNewArtifact(uid: number): void {
    this.news.delete(uid);
  }

  clearNewMap(): void {
    this.news.clear();
  }

  // ---- changes of the list

  /** Adds or updates an artifact. It is equipped in all unlocked presets that have none of its type. */
  private merge(artifact: Artifact): void {
    const info = this.artifactInfo;
    if (!info) return;
    const type = typeOf(tables(), artifact);
    info.artifactMap[type] ??= [];
    // A true result is handled as an addition. Later updates of the same artifact, such as an
    // upgrade, do not mark it as new again.
    if (putRecord(info.artifactMap[type], artifact)) {
      this.news.add(artifact.uid);
      GameModules.FashionModel?.UnlockEquip(artifact.id);
      dispatch(MessageDef.ARTIFACT_ADD);
    }
    const { EquipModel, PresetModel: presets } = GameModules;
    // Fills gaps only and never replaces a choice of the player. This runs for updates as well as
    // for additions, and without the preset model no plan counts as unlocked.
    for (const [plan, set] of Object.entries(EquipModel.getSetInfoMap()))
      if (!set.artifact?.[type] && presets?.IsPlanUnlock(Number(plan)))
        set.artifact = { ...set.artifact, [type]: artifact.uid };
    // The equipped set follows the same rule: only an empty slot takes the artifact, and only then
    // does the look of the character change.
    if (info.equipMap[type]) return;
    info.equipMap[type] = artifact.uid;
    dispatch(MessageDef.CHANGE_IDLE_MAP_ROLE_SHOW);
  }

  removeArtifactByUid(uid: number): void {
    this.news.delete(uid);
    // The type is not known here, so every list is searched. The map of equipped artifacts is not
    // touched; the dismantling window does not offer equipped ones.
    for (const list of Object.values(this.getArtifactInfo())) dropRecords(list, [uid]);
  }

  private wear(worn: Worn): void {
    if (this.artifactInfo) this.artifactInfo.equipMap = worn;
    // The preset receives a copy, because merge() writes into equipMap directly and would
    // otherwise change the preset along with it.
    GameModules.PresetModel?.SetPresetArtifact({ ...worn });
  }

  /** Called after a change of the preset. */
  setEquipedMap = (worn: Worn): void => {
    // Copies the map for the same reason. The preset is not informed, since the change came from
    // there.
    if (this.artifactInfo) this.artifactInfo.equipMap = { ...worn };
    dispatch(MessageDef.ARTIFACT_WEAR_EQUIP);
  };

  setOrbEquipedMap = (orbs: Record<number, number>): void => this.orbs.setOrbEquipedMap(orbs);

  // ---- requests; `failed` runs after a refusal, error or timeout

  private subject(uid: number): { type: ArtifactType; uid: number } | undefined {
    const artifact = this.getArtifactDataByUId(uid);
    // Requests name the type along with the uid. Undefined means that the artifact is not owned,
    // and the callers then send nothing.
    return artifact ? { type: typeOf(tables(), artifact), uid } : undefined;
  }

  /** `done` receives the new level and whether the attempt succeeded. */
  sendArtifactUpgrade(
    uid: number,
    useItem: number,
    done: (level: number, success: boolean) => void,
    failed?: Then,
  ): void {
    const subject = this.subject(uid);
    if (!subject) {
      failed?.();
      return;
    }
    // Read in advance, so that an unsuccessful attempt can report the unchanged level.
    const before = this.getArtifactDataByUId(uid)!.attr.level;
    const isSent = this.askOnce(
      RequestId.artifactUpgrade,
      { ...subject, useItem },
      null,
      (reply) => {
        // A set result is a regular reply saying that the attempt did not succeed. `failed` is not
        // called, and the artifact stays as it was.
        if (reply.result) {
          done(before, false);
          return;
        }
        GameModules.SoundManager?.PlayEffect('effect_realmWin_mp3');
        this.merge(reply.artifact);
        const { orbInfo } = this.orbs;
        // Keeps the record up to date without waiting for the server to send it; it can only rise.
        if (orbInfo) orbInfo.maxLevel = Math.max(orbInfo.maxLevel, reply.artifact.attr.level);
        dispatch(MessageDef.ARTIFACT_UPGRADE);
        done(reply.artifact.attr.level, true);
        this.changed();
      },
      failed,
    );
    // If the request was not sent at all, the caller still hears of it and can release its button.
    if (!isSent) failed?.();
  }

  sendArtifactForge(uid: number, failed?: Then): void {
    const subject = this.subject(uid);
    if (!subject) {
      failed?.();
      return;
    }
    const before = this.getArtifactDataByUId(uid)!;
    this.ask(
      RequestId.artifactForge,
      { ...subject, count: before.count },
      {},
      ({ artifact }) => {
        const fit = fitGroupOf(tables(), artifact);
        // Must be determined before merge(), which may overwrite the old record. With 5 as the
        // fitting group, a change from 5 to 8 is Lost and from 3 to 8 is Other.
        const lost = before.skillGroup === fit ? Forged.Lost : Forged.Other;
        this.merge(artifact);
        // A fitting new skill is Found even if the old one fitted too. The artifact is already
        // stored, so the forging panel counts the new stars for its animation.
        dispatch(MessageDef.ARTIFACT_FORGE, artifact.skillGroup === fit ? Forged.Found : lost);
        this.changed();
      },
      failed,
    );
  }

  sendArtifactEquip(uid: number): void {
    const subject = this.subject(uid);
    if (!subject) return;
    this.askPerRow(RequestId.artifactWear, subject, {}, ({ equipMap }) => {
      this.wear(equipMap);
      GameModules.SoundManager?.PlayEffect('effect_equip_mp3');
      this.changed(MessageDef.ARTIFACT_WEAR_EQUIP);
      dispatch(MessageDef.CHANGE_IDLE_MAP_ROLE_SHOW);
    });
  }

  sendArtifactDecompose(uids: readonly number[], done?: Then): void {
    // Sorts the uids by type, as the request expects. Unknown uids drop out, and a type without
    // any gets an empty list.
    const wanted = Object.fromEntries(
      TYPES.map((type) => [type, uids.filter((uid) => this.subject(uid)?.type === type)]),
    );
    this.askOnce(RequestId.artifactDecompose, { uids: wanted }, {}, ({ uids: gone, rewardInfo }) => {
      // The reply decides what is removed, not the list that was requested.
      for (const uid of Object.values(gone).flat()) this.removeArtifactByUid(uid);
      GetRewardView.Open({ ...rewardInfo, items: GameUtil.minifyItemList(rewardInfo.items ?? []) });
      done?.();
      dispatch(MessageDef.ARTIFACT_DECOMPOSE);
    });
  }

  /** Total refund of these artifacts. */
  getArtifactsDecomposeMaterial(uids: readonly number[]): Stack[] {
    return GameUtil.minifyItemList(
      uids.flatMap((uid) => {
        const artifact = this.getArtifactDataByUId(uid);
        return artifact ? returnsOf(tables(), artifact) : [];
      }),
    );
  }

  sendArtifactLock(uid: number, lock: number): void {
    this.ask(RequestId.artifactLock, { uid, lock }, {}, (reply) => {
      // The artifact may have gone in the meantime, in which case only the message is sent.
      const artifact = this.getArtifactDataByUId(reply.uid);
      if (artifact) artifact.lock = reply.lock;
      dispatch(MessageDef.ARTIFACT_LOCK);
    });
  }

  // ---- quenching

  /** Costs of the next quenching after substitution of missing materials. */
  getQuenchCostInfo(uid: number): Cover {
    const artifact = this.getArtifactDataByUId(uid);
    const held = (id: number) => GameModules.ItemModel.GetItemCount(id);
    // An unknown artifact costs nothing, so `enough` is true; this does not mean that it can be
    // quenched.
    return artifact ? quenchCost(tables(), artifact, held) : { costs: [], missing: [], enough: true, replaced: 0 };
  }

  /** Returns false if the artifact cannot be quenched any more. */
  sendArtifactQuench(uid: number, element: number, trans: number, failed?: Then): boolean {
    const subject = this.subject(uid);
    // On this path `failed` is not called; the caller has to look at the returned value.
    if (!subject || !nextQuench(tables(), this.getArtifactDataByUId(uid)!)) return false;
    return this.askOnce(
      RequestId.artifactQuench,
      { ...subject, element, trans },
      {},
      ({ artifact }) => {
        this.merge(artifact);
        this.changed(MessageDef.ARTIFACT_QUENCH_UPDATE);
        // The result window waits until nothing else occupies the player.
        whenFree(() => openWindow('ArtifactQuenchResultPanel', artifact));
      },
      failed,
    );
  }

  /** Draws another element. `ended` is called with whether there is a result. */
  sendArtifactQuenchRefresh(uid: number, element: number, ended: (drawn: boolean) => void): void {
    const subject = this.subject(uid);
    // Both early exits report false through `ended`, so the caller can rely on an answer even when
    // nothing is sent.
    if (!subject || !GameModules.ItemModel.checkItemsEnough(tables().ArtifactBaseConfig?.resetConsume ?? [])) {
      ended(false);
      return;
    }
    this.ask(
      RequestId.artifactRefresh,
      { ...subject, element },
      {},
      ({ refreshCache }) => {
        const artifact = this.getArtifactDataByUId(uid);
        // The reply holds only the drawn element, so it is laid over a copy of the current record.
        // The lookup is repeated because the artifact may have changed while waiting.
        if (artifact) this.merge({ ...artifact, refreshCache });
        dispatch(MessageDef.ARTIFACT_QUENCH_UPDATE);
        ended(true);
      },
      () => ended(false),
    );
  }

  /** Accepts the newly drawn element. */
  sendArtifactQuenchRefreshConfirm(uid: number, ended: (taken: boolean) => void): void {
    this.ask(
      RequestId.artifactTakeElement,
      { uid },
      {},
      ({ artifact }) => {
        // Only now does the drawn element take effect: the server sends the whole artifact, which
        // replaces the one with the pending draw.
        this.merge(artifact);
        this.changed(MessageDef.ARTIFACT_QUENCH_UPDATE);
        ended(true);
      },
      () => ended(false),
    );
  }
}
