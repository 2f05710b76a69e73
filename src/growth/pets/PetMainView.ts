/*
 * Runs the main pet window, where eggs are hatched, pets are moved, fed and merged, and automatic
 * merging can do this by itself. Taps and drops send requests through PetModel, and the view
 * changes when messages come back: `update` redraws places, while `updateGet` and `updateComp` add
 * the animations and call the continuation they are given. Equipped pets have negative slots, and
 * board pets have their field index as slot. The automatic run is a small state machine whose
 * callbacks carry a run number, so that stopping it disarms whatever is still pending.
 */
import { MessageDef } from '../../core/bus/MessageDef';
import { FlyIconAnimHelper } from '../../core/effects/FlyIconAnimHelper';
import { Item, System } from '../../core/ids';
import { GameModules } from '../../core/modules/GameModules';
import { registry } from '../../core/modules/registry';
import { afterReply } from '../../core/records/PendingRequests';
import { RedTrees } from '../../core/red/trees';
import { ResDataPath } from '../../core/resources/ResDataPath';
import { say } from '../../core/text/say';
import { text, tip } from '../../core/text/words';
import { UIUtils } from '../../core/ui/UIUtils';
import { Util } from '../../core/util/Util';
import { BaseEuiView, WindowHelpId } from '../../core/view/BaseEuiView';
import { type Container, type DisplayObject, Ease, Tween } from '../../engine';
import { AppInfo } from '../../launcher/app/AppInfo';
import { platform } from '../../launcher/host/platform';
import { settings } from '../../launcher/settings';
import { RequestId } from '../../net/protocol/messages';
import { ShowChanceType, ShowChanceView } from '../../ui/popups/chances/ShowChanceView';
import type { RewardInfo } from '../../ui/popups/rewards/rewardList';
import { askInTurn } from '../../ui/popups/warn/questions';
import { UserWarn } from '../../ui/popups/warn/UserWarn';
import { SkeletonAnimation, showStanding } from '../../ui/spine';
import { CardDrag, cellAt } from '../../ui/touch/CardDrag';
import { CommonBuyItemPanel } from '../../ui/trade';
import { isOpen, openWindow, showWayTo } from '../../ui/windows';
import { PetMainComposeItem, type PetMainEquipItem } from './cells';
import { mergeFailed } from './describe';
import { PetAutoComposePanel } from './PetAutoComposePanel';
import { PetDetailView } from './PetDetailView';
import { PetExchangeView } from './PetExchangeView';
import { PetHandbookView } from './PetHandbook';
import { PetReplacementView } from './PetReplacement';
import {
  bestMerged,
  canMerge,
  DEW,
  EGG,
  FREE_EGG,
  FRUIT,
  fieldPrice,
  isFood,
  mergeChances,
  type Pet,
  PLACES,
  placeOf,
  qualityOf,
  RARE_EGG,
  rowOf,
  slotOf,
} from './rules';

const FEATHER = 48;
/**
 * Same order as the buttons in `eggs`; both are matched by index when clicking, drawing and
 * hatching.
 */
const EGGS = [FREE_EGG, EGG, RARE_EGG];
const FULL_CAN_GROW = 30032312; // 没有空位了，可以合成灵宠，或开启新的格子
const FULL = 30032369; // 灵宠栏已满，请先合成
const SOLD_OUT = 30020187; // 已售罄
const LOCKED = 30032323; // 灵宠已上锁
const TOP = 30032328; // 已是最高品质，无法再合成
const AT_MOST = 30032333; // 这只灵宠已至最高等级，多余的会化作朱灵果，确定要喂养吗？
const RARE = 30032329; // 这两只灵宠十分难得，确定要合成吗？
const BUY_FIELD = 30032316; // 一个新的格子
const RUNNING = 30032365; // 自动合成中，请先停下
const STOP = 30032364; // 自动合成还在进行，确定要停下并离开吗？
const NOTHING_LEFT = 30032368; // 所选品质内，没有灵宠可以合成了
/**
 * Serves both as the system id for the unlock check and as the suffix of the unlock message
 * observed in OnOpen.
 */
const AUTO_MERGE = 229;
const PAUSE = 700;
const HATCHING = 200;
/** Minimum quality for a confirmation before merging. */
const DEAR = 6;
const MOST_ICONS = 10;
/** The number of the host's feed card for pets. */
const FEED = 1;

/** State of automatic merging. */
enum Auto {
  /**
   * The order of the values matters: Stop must stay falsy, and changeAutoComposeState begins a new
   * run for every value up to Start.
   */
  Stop = 0,
  Start = 1,
  OpenEggs = 2,
  Compose = 3,
}

type Cell = PetMainEquipItem | PetMainComposeItem;
const petOf = (uid: number): Pet | null => GameModules.PetModel.getPetDataByUid(uid);
const tables = () => GameModules.Config;
const unlocked = (system: number): boolean => GameModules.UnlockSystem.isSystemUnlock(system);

export interface PetMainView extends PetMainViewSkin {}
/** Main window of the pets: eggs hatch on a board, pets of the same quality are merged, and three pets are equipped. */
export class PetMainView extends BaseEuiView {
  static override IS_FULL = true;
  static override WAITS_FOR_PICTURES = true;
  /** In px per second. */
  static SPINE_MOVE_SPEED = 2500;

  private _equipItems: PetMainEquipItem[] = [];
  /**
   * The index in this list is the field number, which is also the slot of a pet on the board and
   * the number kept in `flying`.
   */
  private _composeItems: PetMainComposeItem[] = [];
  /** Pool of flying figures. */
  private readonly _spineList: SkeletonAnimation[] = [];
  /** Slots whose new pet is still flying there. */
  private readonly flying = new Set<number>();
  private _autoComposeState = Auto.Stop;
  /** Identifies a run of automatic merging, to ignore late replies of earlier runs. */
  private run = 0;
  private drag!: CardDrag<Cell>;

  static override openCheck(showTip = true): boolean {
    return GameModules.UnlockSystem.isSystemUnlockTip(System.Pets, showTip);
  }

  get autoComposeState(): number {
    return this._autoComposeState;
  }

  protected override initUI(): void {
    // The order must match PLACES, because a cell's index selects the system that unlocks it and
    // is converted to a slot by slotOf.
    this._equipItems = [this.equipItem0, this.equipItem1, this.equipItem2];
    const { fieldMax = 0 } = tables().PetBaseConfig ?? {};
    // Cells are created once for the largest possible board. Fields not bought yet are drawn as
    // locked by update.
    this._composeItems = Array.from({ length: fieldMax }, () => this.composeGroup.addChild(new PetMainComposeItem()));
    for (const [item, id] of [
      [this.currencyItem1, FRUIT],
      [this.currencyItem2, Item.Jade],
      [this.currencyItem3, FEATHER],
    ] as const)
      item.data = { itemId: id };
    this._equipItems.forEach((cell, place) => void this._AddClick(cell, () => this.tapPlace(place)));
    this._composeItems.forEach((cell, at) => void this._AddClick(cell, () => this.tapField(at)));
    this.eggs.forEach((button, i) => void this._AddClick(button, () => this.onClickEggBtn(EGGS[i])));
    this._AddClick(this.bookBtn, () => openWindow(PetHandbookView));
    this._AddClick(this.swapBtn, () => openWindow(PetReplacementView));
    this._AddClick(this.exchangeBtn, () => openWindow(PetExchangeView));
    this._AddClick(this.btnPetSoul, () => openWindow('PetSoulMainPanel'));
    this._AddClick(this.chanceBtn, () => openWindow(ShowChanceView, ShowChanceType.Quality, mergeChances(tables())));
    // One button does both: it stops a running merge at once, or opens the panel for starting one.
    // The start itself arrives as PET_AUTO_COMPOSE.
    this._AddClick(this.autoComposeBtn, () => {
      if (this._autoComposeState) this.changeAutoComposeState(Auto.Stop);
      else openWindow(PetAutoComposePanel);
    });
    // The mask is visible only while automatic merging runs, so a tap on it explains why the board
    // does not react.
    this._AddClick(this.maskGr, () => tip(RUNNING));
    this.drag = this.makeDrag();
  }

  private get eggs() {
    return [this.eggBtn1, this.eggBtn2, this.eggBtn3];
  }

  protected override OnOpen(): void {
    this.commonWin.Title = say('灵宠');
    this.observe(MessageDef.PET_DATA_UPDATE, this.update);
    // The arrow drops the message's arguments, which update would otherwise take for a list of
    // slots; without a list it redraws the whole board.
    this.observe(MessageDef.PLAYER_LEVEL_UPDATE, () => this.update());
    this.observe(MessageDef.PET_GET_UPDATE, this.updateGet);
    this.observe(MessageDef.PET_COMP_UPDATE, this.updateComp);
    this.observe(MessageDef.PET_FLYICON_UPDATE, this.compRewardAnim);
    this.observe(MessageDef.PET_EQUIP_RED_UPDATE, () => this.update());
    this.observe(MessageDef.PET_AUTO_COMPOSE, () => this.changeAutoComposeState(Auto.Start));
    this.observe(MessageDef.APPLICATION_ON_PAUSE, () => this.changeAutoComposeState(Auto.Stop));
    for (const event of [`${MessageDef.SYSTEM_UNLOCK_UPDATE}${AUTO_MERGE}`, MessageDef.GAME_SERVER_UPDATE_DAY])
      this.observe(event, () => this.showAuto());
    this.observe(MessageDef.Shop_Buy_Item, () => this.showMarket());
    GameModules.RedManager?.bindRedTreeNode(RedTrees.YangchengTree, 'PetHandBook', this.bookBtn);
    this.showAuto();
    this.update();
  }

  protected override playerChanged(): void {
    // An empty list differs from no list: the board fields are skipped, but equipped places,
    // market dot and eggs are still redrawn.
    this.update([]);
  }

  protected override initRuleIcons(): void {
    const rules = [
      [this.firstRechargeGroup, 'PetFirstChargeIconRule'],
      [this.limitPackageBtn, 'PetLimitPackageIconRule'],
    ] as const;
    for (const [button, rule] of rules) this.addIconRule(button, registry.get(rule)!);
  }

  protected override OnClose(): void {
    // Stopping raises the run number, so replies and timers still outstanding find another run and
    // do nothing after the window has closed.
    this.changeAutoComposeState(Auto.Stop);
    this.drag.cancel();
    if (AppInfo.params.ttFeed === 1) platform.tt_requestFeedSubscribe?.(FEED, settings.feedContents.petEggs);
    GameModules.RedManager?.unbindRedTreeNode(RedTrees.YangchengTree, 'PetHandBook', this.bookBtn);
  }

  /** Asks for a confirmation before closing while automatic merging is running. */
  override CloseSelf(): void {
    if (!this._autoComposeState) {
      super.CloseSelf();
      return;
    }
    // Merging goes on while the question is open. If the run ends meanwhile,
    // changeAutoComposeState takes the question back.
    askInTurn([{ text: text(STOP) }], () => {
      this.changeAutoComposeState(Auto.Stop);
      super.CloseSelf();
    });
  }

  // ---- display

  private showAuto(): void {
    this.autoComposeGroup.visible = unlocked(AUTO_MERGE);
  }

  private showEggs(): void {
    this.eggs.forEach((button, i) => {
      // Only the button of EGG is given the configured `consume` value; the others get undefined.
      button.show(EGGS[i], i + 1, EGGS[i] === EGG ? tables().PetEggConfig?.[EGG]?.consume : undefined);
    });
  }

  private showMarket(): void {
    UIUtils.ShowRedPoint(this.exchangeBtn, PetExchangeView.checkPetRedPoint());
  }

  /** Redraws the given slots, or all. */
  update(slots?: readonly number[]): void {
    const { PetModel: model } = GameModules;
    const fields = model.getPetComposes();
    const equips = model.getPetEquips();
    const price = fieldPrice(tables(), fields.length);
    // The slot filter applies to the board alone, so equipped places are redrawn on every call.
    this._equipItems.forEach((cell, slot) => {
      const isRed = PetDetailView.checkEquipPetRedPoint(slot);
      cell.data = { slot, isUnlock: unlocked(PLACES[slot]), petData: petOf(equips[slot]), isRed };
    });
    this._composeItems.forEach((cell, at) => {
      if (slots && !slots.includes(at)) return;
      // A field whose pet is still flying is drawn empty until the figure lands. Of the locked
      // fields only the next one shows a price: with 12 fields owned, index 11 is open, 12 has the
      // price and 13 has none.
      if (at < fields.length) cell.data = { isUnlock: true, petData: this.flying.has(at) ? null : petOf(fields[at]) };
      else cell.data = { isUnlock: false, petData: null, unLockCost: at === fields.length ? price : undefined };
    });
    this.showMarket();
    showWayTo(this.btnPetSoul, 'PetSoulMainPanel');
    // Comes after showWayTo, so that a locked system has the last word and the button leaves no
    // gap in the layout.
    if (!unlocked(System.PetSouls)) Util.setIncludeInLayoutVisible(this.btnPetSoul, false);
    this.showEggs();
  }

  // ---- eggs

  onClickEggBtn(egg: number): void {
    const { PetModel: model, ItemModel: items } = GameModules;
    if (model.canHatch(egg)) {
      model.sendUseEgg(egg);
      return;
    }
    // Hatching was refused, so the reason is looked for in order, first room and then stock. A
    // full board that can still be enlarged gets FULL_CAN_GROW, otherwise FULL. If EGG is missing
    // the purchase panel is offered, and SOLD_OUT appears when that does not open.
    if (model.getLeftComposeCount() <= 0)
      tip(fieldPrice(tables(), model.getPetComposes().length) === undefined ? FULL : FULL_CAN_GROW);
    else if (egg !== EGG || items.checkItemEnough(EGG, 1, false)) items.checkItemEnough(egg, 1);
    else if (!CommonBuyItemPanel.show(EGG)) tip(SOLD_OUT);
  }

  /** Animates new pets from the egg to their places. */
  updateGet(fields: readonly number[], egg: number, onDone?: () => void): void {
    // An egg that has no button gives index -1 and therefore undefined, so the first button stands
    // in.
    const button = this.eggs[EGGS.indexOf(egg)] ?? this.eggBtn1;
    void button.hatch();
    for (const field of fields) {
      // Must precede the redraw, otherwise the new pet would show in its field before its figure
      // has left the egg.
      this.flying.add(field);
      this.update([field]);
      Tween.get(button)
        .wait(HATCHING)
        .call(() => this.fly(button, field));
    }
    // Called without waiting for the flights, so an automatic run can go on while figures are
    // still in the air.
    onDone?.();
  }

  private fly(from: DisplayObject, field: number): void {
    const cell = this._composeItems[field];
    // The pet is looked up only now, after the hatching delay, because the field may have changed
    // in between.
    const pet = petOf(GameModules.PetModel.getPetComposes()[field] ?? -1);
    const land = (): void => {
      // The mark is removed before redrawing; in the other order the field would be drawn empty
      // again.
      this.flying.delete(field);
      this.update([field]);
    };
    // Even with nothing to animate the field has to land, or its mark would stay and keep the
    // field looking empty.
    if (!cell || !pet) {
      land();
      return;
    }
    const spine = this._spineList.pop() ?? new SkeletonAnimation();
    showStanding(spine, ResDataPath.GetSpineShow(rowOf(tables(), pet)?.appearId));
    this.spineLayer.addChild(spine);
    const start = this.placeIn(from, from.width / 2, from.height - 26);
    const end = this.placeIn(cell, cell.width / 2 - 4, cell.height - 18);
    Object.assign(spine, start, { scaleX: 0.4, scaleY: 0.4 });
    GameModules.SoundManager?.PlayEffect('pet_egg_mp3');
    // Duration follows from the distance, so figures move at the same average speed everywhere:
    // 1000 px at 2500 px per second take 400 ms.
    const way = Math.hypot(end.x - start.x, end.y - start.y);
    // The figure may come from the pool, so tweens left over from an earlier flight are replaced.
    Tween.get(spine, { override: true })
      .to({ ...end, scaleX: 0.5, scaleY: 0.5 }, (way / PetMainView.SPINE_MOVE_SPEED) * 1000, Ease.sineInOut)
      .call(() => {
        spine.removeFromParent();
        this._spineList.push(spine);
        land();
        cell.playReachAnim();
      });
  }

  private placeIn(target: DisplayObject, x: number, y: number): { x: number; y: number } {
    // Egg button and cells have different parents, so both ends of the flight are converted
    // through global coordinates into those of spineLayer.
    const at = target.localToGlobal(x, y);
    return this.spineLayer.globalToLocal(at.x, at.y);
  }

  // ---- merging

  /** Animates the result of merging or feeding. Without a new pet it has failed, and both places are empty. */
  updateComp(_before: Pet, after: Pet | undefined, slots: readonly number[], onDone?: () => void): void {
    this.update(slots);
    const cell = after && this._composeItems[after.slot];
    // The continuation goes to the cell's animation if there is a new pet. Otherwise it follows
    // after a pause, and only if the run is still the same.
    if (cell) cell.playCompSpine(onDone);
    else {
      // An automatic run goes on without reporting each failure.
      if (!this._autoComposeState) tip(mergeFailed);
      if (onDone) this.later(onDone);
    }
  }

  compRewardAnim(rewards: RewardInfo, field: number): void {
    const cell = this._composeItems[field];
    if (!cell) return;
    const counts: Record<number, number> = {};
    // Rewards with the same id are added up, so 2 and 3 of one item become a single flight of 5.
    for (const { id, count } of rewards.items ?? []) counts[id] = (counts[id] ?? 0) + count;
    const purses: Record<number, Container> = { [FRUIT]: this.currencyItem1, [FEATHER]: this.currencyItem3 };
    for (const [key, count] of Object.entries(counts)) {
      const id = Number(key);
      // DEW flies to the bag, FRUIT and FEATHER to their counters at the top. Other ids get no
      // animation. For 25 of an item the number stays 25, but the stack is limited to 10 icons.
      if (id === DEW) FlyIconAnimHelper.flyToBagAnim([{ id, count }], cell);
      else if (purses[id])
        FlyIconAnimHelper.onePosToOtherPos(cell, purses[id], {
          iconName: ResDataPath.GetImgByID(id),
          num: count,
          stack: Math.min(count, MOST_ICONS),
        });
    }
  }

  // ---- drag and drop

  private makeDrag(): CardDrag<Cell> {
    const cells = (): Cell[] => [...this._equipItems, ...this._composeItems];
    return new CardDrag<Cell>(this.touchGroup, {
      cardAt: (x, y) => {
        // No card can be picked up during automatic merging, since the run itself chooses which
        // pets to join.
        const cell = this._autoComposeState ? undefined : cellAt(cells)(x, y);
        const pet = cell?.data?.petData;
        // Empty cells and pets the model reports as busy cannot be lifted.
        return pet && !GameModules.PetModel.isBusy(pet.uid) ? cell : undefined;
      },
      placeAt: cellAt(cells),
      copy: (cell) => {
        const spine = new SkeletonAnimation();
        showStanding(spine, ResDataPath.GetSpineShow(rowOf(tables(), cell.data.petData)?.appearId));
        Object.assign(spine, { scaleX: 0.6, scaleY: 0.6, anchorOffsetY: -70 });
        return spine;
      },
      waits: true,
      hide: (cell, isHidden) => {
        cell.spine.visible = !isHidden;
      },
      lift: (cell, isLifted) => {
        const pet = cell.data.petData;
        for (const other of this._composeItems) {
          const target = other.data?.petData;
          // Masks the pets that cannot take the lifted one. Empty fields and the source cell stay
          // clear, and putting the card down clears every mask because `isLifted` is then false.
          other.setMask(isLifted && !!pet && !!target && other !== cell && !this.canTake(pet, target));
        }
      },
      drop: (_cell, place, { petData }) => {
        // A previous move may still change the places.
        afterReply(RequestId.petMove, () => {
          // The pet is fetched again by uid, since its slot may have changed while waiting. A drop
          // outside any place or back on the same pet is ignored.
          const pet = petData && petOf(petData.uid);
          if (pet && place && place.data?.petData?.uid !== pet.uid) this.drop(pet, place);
        });
      },
    });
  }

  /** Whether the dragged pet can be merged with another one or used as its food. */
  private canTake(pet: Pet, target: Pet): boolean {
    const isMeal = isFood(tables(), pet) || isFood(tables(), target);
    // An equipped pet dropped on the board only changes slots, so neither locks nor quality
    // matter.
    if (pet.slot < 0) return true;
    // When the dragged pet is food, only its own lock counts, because the target is the one that
    // eats; join decides the same way.
    if (isFood(tables(), pet)) return !pet.locked;
    // Here the dragged pet is not food. A target that is food would be consumed and must be
    // unlocked; for merging both must be unlocked and fit together.
    return !target.locked && (isMeal || (!pet.locked && canMerge(tables(), pet, target)));
  }

  private drop(pet: Pet, place: Cell): void {
    const { PetModel: model } = GameModules;
    const at = this._equipItems.indexOf(place as PetMainEquipItem);
    // Equipped places come first, and a locked one stops here with its tip. The index becomes a
    // slot through slotOf, since equipped slots are not numbered like fields.
    if (at >= 0) {
      if (!GameModules.UnlockSystem.isSystemUnlockTip(PLACES[at])) return;
      if (pet.slot >= 0) GameModules.GuideUtil?.endDragGuide();
      model.sendChangeSlot(pet.uid, slotOf(at), pet.slot);
      return;
    }
    const field = this._composeItems.indexOf(place as PetMainComposeItem);
    // Fields not bought yet accept nothing.
    if (field >= model.getPetComposes().length) return;
    const target = petOf(model.getPetComposes()[field]);
    // A pet coming from an equipped place, or dropped on an empty field, is sent as a change of
    // slot. Only two board pets can feed or merge.
    if (pet.slot < 0 || !target) model.sendChangeSlot(pet.uid, field, pet.slot);
    else this.join(pet, target);
  }

  /** Drops a pet on another one: feeds, merges or swaps them. */
  private join(pet: Pet, target: Pet): void {
    const { PetModel: model } = GameModules;
    const between = [pet.uid, target.uid, pet.slot, target.slot] as const;
    const send = (request: 'sendPetEat' | 'sendCompose'): void => {
      GameModules.GuideUtil?.endDragGuide();
      model[request](...between);
    };
    // The dragged pet is tested first, so if both are food it is the dragged one that gets eaten.
    const food = [pet, target].find((one) => isFood(tables(), one));
    if (food) {
      const eater = food === pet ? target : pet;
      const isGrown = eater.level >= GameModules.PetModel.getPetLevelMax(qualityOf(tables(), eater));
      // Only the food's lock prevents feeding, as the eater is kept. An eater already at its
      // maximum level needs a confirmation first.
      if (food.locked) tip(LOCKED);
      else askInTurn([isGrown && { text: text(AT_MOST) }], () => send('sendPetEat'));
      return;
    }
    if (pet.locked || target.locked) tip(LOCKED);
    else if (this.checkCanCompose(pet.uid, target.uid)) {
      // Both pets have passed the merge check, so the quality of the dragged one decides: a 6 asks
      // for confirmation, a 5 does not.
      const isDear = qualityOf(tables(), pet) >= DEAR;
      askInTurn([isDear && { text: text(RARE), key: 'HQPetCompose' }], () => send('sendCompose'));
    }
  }

  /** Whether two pets can be merged. `showTip`: shows the reason if they cannot swap places either. */
  checkCanCompose(uid: number, targetUid: number, showTip = true): boolean {
    const [pet, target] = [petOf(uid), petOf(targetUid)];
    if (!pet || !target) return false;
    if (canMerge(tables(), pet, target)) return true;
    // With `showTip` false this is a plain check. Otherwise a pair that cannot merge is sent to
    // exchange slots, so a caller who wants only the answer must pass false.
    if (!showTip) return false;
    const quality = qualityOf(tables(), pet);
    // Two pets of equal quality at or above the best merge result get an explanation; the exchange
    // of slots is still sent afterwards.
    if (quality === qualityOf(tables(), target) && quality >= bestMerged(tables())) tip(TOP);
    GameModules.PetModel.sendChangeSlot(uid, target.slot, pet.slot);
    return false;
  }

  private tapPlace(place: number): void {
    const uid = GameModules.PetModel.getPetEquips()[place];
    // A locked place shows its own tip and stops; an open but empty place does nothing.
    if (!GameModules.UnlockSystem.isSystemUnlockTip(PLACES[place])) return;
    if (petOf(uid)) openWindow(PetDetailView, uid);
  }

  private tapField(field: number): void {
    const fields = GameModules.PetModel.getPetComposes();
    // Tapping any locked field offers the next one in order, whichever was tapped. A pet still
    // flying cannot be opened yet.
    if (field >= fields.length) this.onUnlockSlot();
    else if (petOf(fields[field]) && !this.flying.has(field)) openWindow(PetDetailView, fields[field]);
  }

  private onUnlockSlot(): void {
    const itemCount = fieldPrice(tables(), GameModules.PetModel.getPetComposes().length);
    // Without a price there is no further field to buy.
    if (itemCount === undefined) return;
    const buy = (): void => {
      // The jade is checked on confirmation, because the balance may change while the question is
      // open.
      if (GameModules.ItemModel.checkItemEnough(Item.Jade, itemCount)) GameModules.PetModel.sendBuyField();
    };
    const options = { itemId: Item.Jade, itemCount };
    UserWarn.ins().showItemCost(text(BUY_FIELD), { func: buy }, null, 'itemCost', options);
  }

  // ---- the automatic run

  private later(then: () => void): void {
    // The run is remembered when the pause begins. If the player stops or restarts meanwhile, the
    // number differs and the step is dropped.
    const { run } = this;
    this.AddTimer(PAUSE, 1, () => {
      if (run === this.run) then();
    });
  }

  /** Continues only if the reply belongs to the current run. */
  private follow(state: Auto): () => void {
    // Taken when the request is sent, not when it is answered: a reply to run 3 that arrives after
    // a stop has raised the number to 4 changes nothing.
    const { run } = this;
    return () => {
      if (run === this.run) this.changeAutoComposeState(state);
    };
  }

  /** Ends automatic merging after a refusal or lost connection. */
  private readonly breakOff = (): (() => void) => {
    const { run } = this;
    return () => {
      // A refusal from an earlier run must not stop the one that has been started since.
      if (run !== this.run) return;
      this.changeAutoComposeState(Auto.Stop);
      tip(say('自动合成已停下'));
    };
  };

  changeAutoComposeState(state: Auto): void {
    // Stopping twice has no effect, so closing the window or pausing the application can call this
    // without checking first.
    if (state === Auto.Stop && !this._autoComposeState) return;
    // Start and Stop both begin a new number, while OpenEggs and Compose keep it, so the steps of
    // one run recognise each other.
    if (state <= Auto.Start) this.run++;
    this._autoComposeState = state;
    const isRunning = state !== Auto.Stop;
    // The question whether to stop and leave has lost its point once the run has ended.
    if (!isRunning) UserWarn.ins().takeBack(text(STOP));
    this.maskGr.visible = this.autoComposeLabel.visible = isRunning;
    this.autoComposeBtn.label = isRunning ? say('停止合成') : say('自动合成');
    // Start lasts only for this call and passes straight on to the eggs. Each later step is
    // entered here again from a reply or a timer.
    if (state === Auto.Start) this.changeAutoComposeState(Auto.OpenEggs);
    else if (state === Auto.OpenEggs) this.openEggs();
    else if (state === Auto.Compose) this.compose();
  }

  private get nextEgg(): number | undefined {
    // Free eggs are used before EGG. RARE_EGG is left out, so an automatic run does not open it.
    return [FREE_EGG, EGG].find((egg) => GameModules.PetModel.canHatch(egg));
  }

  private openEggs(): void {
    const egg = this.nextEgg;
    // Each successful reply enters this state again, so eggs are opened one request at a time
    // until none can be hatched. After a pause merging begins.
    if (egg) GameModules.PetModel.sendUseEgg(egg, this.follow(Auto.OpenEggs), this.breakOff());
    else this.later(() => this.changeAutoComposeState(Auto.Compose));
  }

  private compose(): void {
    const { PetModel: model } = GameModules;
    // Wait until the player has closed the presentation of a rare pet.
    if (isOpen('PetComposeGetView')) {
      this.later(() => this.changeAutoComposeState(Auto.Compose));
      return;
    }
    const join = model.nextJoin;
    // Joins are repeated until the model finds no more. Then the run returns to the eggs if one
    // can be hatched, and otherwise it ends.
    if (join) {
      const { kind, uid, targetUid } = join;
      // Relies on nextJoin naming pets that still exist, because both slots are read without a
      // check.
      const [from, to] = [uid, targetUid].map((one) => petOf(one)!.slot);
      // The method is taken off the model, so it has to be bound to keep its `this`.
      const send = (kind === 'merge' ? model.sendCompose : model.sendPetEat).bind(model);
      send(uid, targetUid, from, to, this.follow(Auto.Compose), this.breakOff());
    } else if (this.nextEgg) this.changeAutoComposeState(Auto.OpenEggs);
    else {
      this.changeAutoComposeState(Auto.Stop);
      tip(NOTHING_LEFT);
    }
  }

  // ---- guides

  GetGuideTarget(): Record<number, DisplayObject | undefined> {
    const pets = GameModules.PetModel.petInfo?.pets ?? [];
    const cellOf = (pet: Pet | undefined): DisplayObject | undefined =>
      pet && (pet.slot < 0 ? this._equipItems[placeOf(pet.slot)] : this._composeItems[pet.slot]);
    // Quality 2 pets on the board; the first two serve as targets 2 and 3.
    const twins = pets.filter((pet) => pet.slot >= 0 && qualityOf(tables(), pet) === 2);
    const best = pets.reduce<Pet | undefined>(
      (top, pet) => (top && qualityOf(tables(), top) >= qualityOf(tables(), pet) ? top : pet),
      undefined,
    );
    const soulless = [...pets]
      .sort((a, b) => (a.slot < 0 ? -a.slot - 100 : a.slot) - (b.slot < 0 ? -b.slot - 100 : b.slot))
      .find((pet) => !isFood(tables(), pet) && !((GameModules.PetSoulModel?.getPetSoulIdByPetUid(pet.uid) ?? 0) > 0));
    const pair = pets
      .filter(({ slot }) => slot >= 0)
      .flatMap((pet, i, all) => {
        // Each pet is compared only with later ones, so no pair is found twice. Without a pair,
        // targets 6 and 7 are absent from the result.
        const other = all.slice(i + 1).find((one) => canMerge(tables(), pet, one));
        return other ? [[pet, other]] : [];
      })[0];
    return {
      1: this.eggBtn1,
      2: cellOf(twins[0]),
      3: cellOf(twins[1]),
      4: best && best.slot >= 0 ? cellOf(best) : undefined,
      5: cellOf(soulless),
      ...(pair && { 6: cellOf(pair[0]), 7: cellOf(pair[1]) }),
      10: this.equipItem0,
    };
  }
}
WindowHelpId(8)(PetMainView);
