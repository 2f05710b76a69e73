import { dispatch, MessageCenter } from '../../core/bus/MessageCenter';
import { MessageDef } from '../../core/bus/MessageDef';
import { GameModules } from '../../core/modules/GameModules';
import { UserInfo } from '../../core/session/UserInfo';
import { tip } from '../../core/text/words';
import { frame, storage } from '../../engine';
import { PushId, RequestId } from '../../net/protocol/messages';
import { whenFree } from '../../ui/interruptions';
import { GetRewardView } from '../../ui/popups/rewards/GetRewardView';
import type { RewardInfo } from '../../ui/popups/rewards/rewardList';
import type { Attributes } from '../../ui/values/attributes';
import { isOpen, windowOf } from '../../ui/windows';
import { GrowthModel } from '../base/GrowthModel';
import { dropRecords, putRecord, recordOf } from '../base/records';
import { mergeFailed } from './describe';
import type { PetNews } from './messages';
import {
  EGG,
  FREE_EGG,
  fightingAttributes,
  isFood,
  levelMax,
  looseFood,
  mayHaveSoul,
  mergeGroups,
  nextJoin,
  type Pet,
  type PetInfo,
  type PetTables,
  PLACES,
  qualityOf,
  RARE_EGG,
  type SentPets,
  slotOf,
  withBonus,
} from './rules';

declare module '../../core/config/rows' {
  interface TableColumns {
    'growth/pets': PetTables;
  }
}

/** Souls only count while a pet next to the player carries them. */
const SOULS = 19;
const NONE = -1;
/** Quality whose first merge per device is presented. Higher ones always are. */
const SHOWN_ONCE = 6;
/** Longest time in ms between the reply about a hatched egg and the message with the number of eggs left. */
const LATE = 1000;

type Then = (() => void) | undefined;

/** The player's pets: the board for hatching and merging, and the equipped ones. */
export class PetModel extends GrowthModel {
  protected override readonly slot = 6;
  protected override readonly dependentSlots = [SOULS];
  /** Whether equipped pets show a red dot for possible upgrades. */
  isShowUpgradeRed = true;
  /** Up to this quality pets are merged without asking. */
  autoComposeQuality = 4;
  /** Number of steps while the button is held. */
  nowUpgradeTimes = 0;

  private info: PetInfo | undefined;
  /** Uids of pets with a pending request. Further requests for them are not sent. */
  private readonly busy = new Set<number>();
  /** The number of pending requests for each kind of egg. */
  private readonly opening: Record<number, number> = {};
  /** Number of eggs left after the last reply. The message with the number itself may come later; until then the bag shows `shown`. */
  private hatched = { egg: 0, left: 0, shown: 0, time: 0 };

  constructor() {
    super();
    this.regNetMsg(PushId.pets, this.onNews);
  }

  /** Replaces all data, at login and after a reconnection. */
  initData(info: SentPets): void {
    const { fieldCount = GameModules.Config.PetBaseConfig?.initialField ?? 0 } = info;
    this.info = { ...info, fieldCount, unlock: info.unlock ?? info.pets.map(({ id }) => id) };
    this.forget();
    this.changed(MessageDef.PET_DATA_UPDATE, MessageDef.Pet_Handbook_View_Update);
  }

  override OnSocketClose(): void {
    this.forget();
  }

  private forget(): void {
    this.busy.clear();
    for (const egg of [FREE_EGG, EGG, RARE_EGG]) delete this.opening[egg];
  }

  private onNews({ pets, gone = [], unlock = [] }: PetNews): void {
    if (!this.info) return;
    dropRecords(this.info.pets, gone);
    this.learn(unlock);
    for (const pet of pets) this.updatePetData(pet);
    this.changed(MessageDef.PET_DATA_UPDATE, MessageDef.Pet_Handbook_View_Update);
    // The first pet is already equipped when it arrives.
    if (pets.some(({ slot }) => slot === slotOf(0))) dispatch(MessageDef.CHANGE_IDLE_MAP_ROLE_SHOW);
  }

  // ---- owned pets

  get petInfo(): PetInfo | undefined {
    return this.info;
  }

  private get pets(): Pet[] {
    return this.info?.pets ?? [];
  }

  getPetDataByUid(uid: number): Pet | null {
    return recordOf(this.pets, uid) ?? null;
  }

  private uidAt(slot: number): number {
    return this.pets.find((pet) => pet.slot === slot)?.uid ?? NONE;
  }

  /** Uids of the equipped pets, the main one first; −1 for an empty slot. */
  getPetEquips(): number[] {
    return PLACES.map((_, place) => this.uidAt(slotOf(place)));
  }

  /** Uids of the pets on the board; −1 for an empty slot. */
  getPetComposes(): number[] {
    return Array.from({ length: this.info?.fieldCount ?? 0 }, (_, field) => this.uidAt(field));
  }

  getLeftComposeCount(): number {
    return this.getPetComposes().filter((uid) => uid === NONE).length;
  }

  isHaveById(id: number): boolean {
    return this.pets.some((pet) => pet.id === id);
  }

  getPetLevelMax(quality: number, _isMost = true): number {
    const extra = this.canBreakLimit(quality) ? (GameModules.PetSoulModel?.getExtraPetLevels() ?? 0) : 0;
    return levelMax(GameModules.Config, quality) + extra;
  }

  canBreakLimit(quality: number): boolean {
    return mayHaveSoul(quality);
  }

  addLevelPercent(value: number, level: number): number {
    return withBonus(GameModules.Config, value, level);
  }

  // ---- collection and wishes

  /** Kinds ever obtained. Undefined until the server has sent it. */
  get petUnlockMap(): ReadonlySet<number> | undefined {
    return this.info && new Set(this.info.unlock);
  }

  CheckPetUnlock(id: number): boolean {
    return !!this.info?.unlock.includes(id);
  }

  CheckPetRewarded(id: number): boolean {
    return !!this.info?.rewarded.includes(id);
  }

  getWishId(quality: number): number {
    return this.info?.wish[quality] ?? 0;
  }

  private learn(ids: readonly number[]): void {
    const { unlock } = this.info!;
    for (const id of ids) if (!unlock.includes(id)) unlock.push(id);
  }

  // ---- attributes

  /** Total attributes if these pets were equipped, in order. */
  getPetsAttr(uids: readonly (number | null | undefined)[]): Attributes {
    const pets = uids.map((uid) => this.getPetDataByUid(uid ?? NONE));
    return fightingAttributes(GameModules.Config, pets);
  }

  getAttrs(): Attributes {
    return this.getPetsAttr(this.getPetEquips());
  }

  // ---- automatic merging

  private readonly isKept = ({ uid }: Pet): boolean =>
    this.busy.has(uid) || (GameModules.PetSoulModel?.getPetSoulIdByPetUid(uid) ?? NONE) > 0;

  getAutoComposePetDict(): Record<number, number[]> {
    return mergeGroups(GameModules.Config, this.pets, this.autoComposeQuality, this.isKept);
  }

  getCanAutoComposeExpPetList(): Pet[] {
    return looseFood(GameModules.Config, this.pets).filter((pet) => !this.isKept(pet));
  }

  /** Next step of automatic merging. */
  get nextJoin(): ReturnType<typeof nextJoin> {
    return nextJoin(GameModules.Config, this.pets, this.autoComposeQuality, this.isKept);
  }

  // ---- requests

  /** Whether a pet has a pending request that can change or consume it. */
  isBusy(uid: number): boolean {
    return this.busy.has(uid);
  }

  /** Marks pets as busy until the reply arrives or fails. Returns undefined if one of them is already busy. */
  private hold(...uids: number[]): (() => void) | undefined {
    if (uids.some((uid) => this.busy.has(uid) || !this.getPetDataByUid(uid))) return undefined;
    for (const uid of uids) this.busy.add(uid);
    return () => {
      for (const uid of uids) this.busy.delete(uid);
    };
  }

  updatePetData(pet: Pet): void {
    if (!this.info) return;
    putRecord(this.info.pets, pet);
    this.learn([pet.id]);
  }

  deletePet(uid: number): void {
    if (dropRecords(this.pets, [uid]).length) GameModules.PetSoulModel?.unbindPetSoulByPetUid(uid);
  }

  /** Moves a pet to a slot. Swaps it with the pet there, if any. */
  sendChangeSlot(uid: number, slot: number, _fromSlot?: number): void {
    if (this.busy.has(uid) || this.busy.has(this.uidAt(slot))) return;
    this.askOnce(RequestId.petMove, { uid, slot }, {}, () => {
      const pet = this.getPetDataByUid(uid);
      if (!pet) return;
      const from = pet.slot;
      const other = this.getPetDataByUid(this.uidAt(slot));
      if (other) other.slot = from;
      pet.slot = slot;
      dispatch(MessageDef.CHANGE_IDLE_MAP_ROLE_SHOW);
      dispatch(MessageDef.PET_DATA_UPDATE, [slot, from]);
      this.changed();
    });
  }

  /** `failed` is called if the request is refused or not answered. An unsuccessful merge counts as done. */
  sendCompose(uid: number, targetUid: number, fromSlot: number, toSlot: number, onDone?: Then, failed?: Then): void {
    const release = this.hold(uid, targetUid);
    if (!release) {
      failed?.();
      return;
    }
    const [dragged, target] = [uid, targetUid].map((each) => this.getPetDataByUid(each)!);
    const done = ({ data, rewards }: { data?: Pet; rewards: RewardInfo }): void => {
      release();
      this.deletePet(uid);
      this.deletePet(targetUid);
      if (data) {
        this.updatePetData(data);
        this.present(data, target.id, dragged.id);
      } else if (!isOpen('PetMainView')) tip(mergeFailed);
      dispatch(MessageDef.PET_FLYICON_UPDATE, rewards, toSlot);
      dispatch(MessageDef.PET_COMP_UPDATE, target, data, [fromSlot, toSlot], onDone);
      this.changed();
    };
    this.ask(RequestId.petMerge, { uid, targetUid }, {}, done, () => {
      release();
      failed?.();
    });
  }

  /** Shows a merged pet if it is rare. */
  private present(pet: Pet, first: number, second: number): void {
    const quality = qualityOf(GameModules.Config, pet);
    if (quality < SHOWN_ONCE || isFood(GameModules.Config, pet)) return;
    const key = `${UserInfo.UserID}${UserInfo.ServerID}PET_GETREWARD_${pet.id}`;
    const isNew = quality > SHOWN_ONCE || !storage.getItem(key);
    if (isNew) this.introduce(pet, true, first, second);
    else this.introduce(pet);
    if (quality === SHOWN_ONCE) storage.setItem(key, 'true');
  }

  /** Presents a pet, after the current fight and one after the other. `first` and `second` are the merged kinds. */
  introduce(pet: Pet, isMerged = false, first = 0, second = 0): void {
    const type = windowOf('PetComposeGetView');
    if (type) whenFree(() => GameModules.ViewManager.AddQueueOpen(type, pet, isMerged, first, second));
  }

  /** Feeds one pet to another. The remaining one gets the target slot. */
  sendPetEat(matUid: number, targetUid: number, fromSlot: number, toSlot: number, onDone?: Then, failed?: Then): void {
    const release = this.hold(matUid, targetUid);
    if (!release) {
      failed?.();
      return;
    }
    const done = ({ data, rewards }: { data: Pet; rewards: RewardInfo }): void => {
      release();
      const [kept, eaten] = data.uid === matUid ? [matUid, targetUid] : [targetUid, matUid];
      const before = this.getPetDataByUid(kept)!;
      this.deletePet(eaten);
      this.updatePetData(data);
      dispatch(MessageDef.PET_FLYICON_UPDATE, rewards, data.slot);
      dispatch(MessageDef.PET_COMP_UPDATE, before, data, [fromSlot, toSlot], onDone);
      this.changed();
    };
    this.ask(RequestId.petFeed, { matUid, targetUid }, {}, done, () => {
      release();
      failed?.();
    });
  }

  /** Whether an egg of this kind and a free slot are left, considering pending requests. */
  canHatch(egg: number): boolean {
    const opening = Object.values(this.opening).reduce((sum, count) => sum + count, 0);
    return this.countEggs(egg) > (this.opening[egg] ?? 0) && this.getLeftComposeCount() > opening;
  }

  private countEggs(egg: number): number {
    const { hatched } = this;
    const count = GameModules.ItemModel.GetItemCount(egg);
    const isLate = hatched.egg === egg && count <= hatched.shown && frame.now() - hatched.time < LATE;
    return isLate ? Math.min(count, hatched.left) : count;
  }

  sendUseEgg(egg: number, onDone?: Then, failed?: Then): void {
    this.opening[egg] = (this.opening[egg] ?? 0) + 1;
    const left = this.countEggs(egg) - this.opening[egg];
    const ended = (): void => {
      if (this.opening[egg]) this.opening[egg]--;
    };
    const done = ({ pets }: { pets: Pet[] }): void => {
      ended();
      this.hatched = { egg, left, shown: GameModules.ItemModel.GetItemCount(egg), time: frame.now() };
      for (const pet of pets) this.updatePetData(pet);
      dispatch(
        MessageDef.PET_GET_UPDATE,
        pets.map(({ slot }) => slot),
        egg,
        onDone,
      );
      GameModules.CuriosModel?.taskCheck();
    };
    this.ask(RequestId.petHatch, { id: egg }, {}, done, () => {
      ended();
      failed?.();
    });
  }

  /** Stores the changed pet. */
  private replaced({ data }: { data: Pet }): void {
    this.updatePetData(data);
    this.changed(MessageDef.PET_DATA_UPDATE);
  }

  /** Sends one upgrade at a time, since the next price is known only after the reply. Returns false while the previous one is pending. */
  sendUpgrade(uid: number, levels: number): boolean {
    if (this.busy.has(uid) || !this.askOnce(RequestId.petUpgrade, { uid, levels }, {}, this.replaced)) return false;
    this.nowUpgradeTimes++;
    return true;
  }

  sendReset(uid: number): void {
    this.ask(RequestId.petReset, { uid }, {}, (reply) => {
      this.replaced(reply);
      GetRewardView.Open(reply.rewardInfo);
    });
  }

  sendLock(uid: number, locked: boolean): void {
    this.ask(RequestId.petLock, { uid, locked }, {}, this.replaced);
  }

  sendLockSkill(uid: number, locked: boolean, index: number): void {
    this.ask(RequestId.petSkillLock, { uid, index, locked }, {}, ({ data }) => {
      this.updatePetData(data);
      dispatch(MessageDef.Pet_Refresh_View_Update);
    });
  }

  /** `ended` is called after the reply or its failure. */
  sendWashSkill(uid: number, ended?: Then): void {
    const done = ({ level, exp, data }: { level: number; exp: number; data: Pet }): void => {
      if (this.info) Object.assign(this.info, { skillWashLevel: level, skillWashExp: exp });
      this.updatePetData(data);
      this.changed(MessageDef.PET_DATA_UPDATE, MessageDef.Pet_Refresh_View_Update);
      ended?.();
    };
    this.ask(RequestId.petWash, { uid }, {}, done, ended);
  }

  sendBuyField(): void {
    this.askOnce(RequestId.petField, {}, {}, ({ fieldCount }) => {
      if (this.info) this.info.fieldCount = fieldCount;
      dispatch(MessageDef.PET_DATA_UPDATE);
    });
  }

  /** Claims the collection reward of a kind, or with −1 all available ones. */
  sendAtlasReward(id: number): void {
    this.askOnce(RequestId.petBook, { id }, {}, ({ rewarded, rewardInfo }) => {
      this.info?.rewarded.push(...rewarded);
      dispatch(MessageDef.Pet_Handbook_View_Update);
      GetRewardView.Open(rewardInfo);
    });
  }

  sendPetSetWish(quality: number, id: number): void {
    this.ask(RequestId.petWish, { quality, id }, {}, (reply) => {
      if (this.info) this.info.wish[reply.quality] = reply.id;
      dispatch(MessageDef.Pet_Wish_View_Update, reply.id);
    });
  }

  sendPetSwap(type: number, uid: number, costUid: number[], failed?: Then): void {
    const release = this.hold(uid, ...costUid);
    if (!release) {
      failed?.();
      return;
    }
    this.ask(
      RequestId.petReplace,
      { type, uid, costUid },
      {},
      (reply) => {
        release();
        for (const used of reply.costUid) this.deletePet(used);
        this.updatePetData(reply.data);
        GameModules.PetSoulModel?.unbindPetSoulByPetUid(uid);
        if (isOpen('PetReplacementView'))
          MessageCenter.ins().dispatchImmediate(MessageDef.Pet_ReplaceMent_View_Update, reply);
        else {
          // The player has left the window meanwhile.
          this.introduce(reply.data);
          GetRewardView.Open(reply.rewardInfo);
        }
        this.changed(MessageDef.PET_DATA_UPDATE);
        dispatch(MessageDef.CHANGE_IDLE_MAP_ROLE_SHOW);
      },
      () => {
        release();
        failed?.();
      },
    );
  }

  /** Lets the server do all possible merges at once. */
  sendAutoCompose(quality: number, onDone?: Then): void {
    this.askOnce(RequestId.petAuto, { quality }, {}, (reply) => {
      this.onNews(reply);
      onDone?.();
      GetRewardView.Open(reply.rewardInfo);
    });
  }

  // ---- red dots

  /** Whether an egg can be opened now, or after merging pets on a full board. */
  checkPetEggRedPoint(): boolean {
    const eggs = [FREE_EGG, EGG, RARE_EGG];
    if (eggs.some((egg) => this.canHatch(egg))) return true;
    return this.getLeftComposeCount() <= 0 && !!this.nextJoin && eggs.some((egg) => this.countEggs(egg) > 0);
  }
}
