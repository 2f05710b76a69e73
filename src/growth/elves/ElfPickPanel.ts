/*
 * Shows the line-up slots above a filtered list of owned elves and lets the player fill slots by
 * click or drag. Clicks and drops end in place or takeOut, which send the change through ElfModel.
 * The page does not move elves itself: the reply updates the model, its event calls updateUI, and
 * that compares each slot with its previous data to redraw just the changed ones. The order on
 * opening matters, since the filter must exist before updateUI and the list must be filled before
 * comeIn animates its cards. A static flag shared by all openings silences the red dots of free
 * slots.
 */
import { dispatch } from '../../core/bus/MessageCenter';
import { MessageDef } from '../../core/bus/MessageDef';
import { System } from '../../core/ids';
import { GameModules } from '../../core/modules/GameModules';
import { registry } from '../../core/modules/registry';
import { afterReply } from '../../core/records/PendingRequests';
import { RedTrees } from '../../core/red/trees';
import { say } from '../../core/text/say';
import { text, tip } from '../../core/text/words';
import { BaseView } from '../../core/view/BaseView';
import { ItemRenderer } from '../../core/view/ItemRenderer';
import { type DisplayObject, Ease, parseMarkup, Tween } from '../../engine';
import { RequestId } from '../../net/protocol/messages';
import { showStanding } from '../../ui/spine';
import { CardDrag, cellAt } from '../../ui/touch';
import { openWindow } from '../../ui/windows';
import { ElfHeroCell, type ElfLook } from './cells';
import { figureOf, nameOf, STANDS, STANDS_AWAKE } from './describe';
import { ElfInfoMainView } from './detail/ElfInfoMainView';
import { ElfUpgradesView } from './detail/ElfUpgradesView';
import { ElfHandBookView, ElfPickHeroDetailPanel } from './ElfHandBook';
import { ElfExchangeMainView } from './exchange/ElfExchange';
import { type ElfFilter, ElfSortSelectType, passes } from './filter';
import { FIRST_PLAN, roundsOf } from './lineup';
import { ElfRoundPlanPanel } from './lineup/ElfRoundPlanPanel';
import { ElfSortSelectPanel } from './lineup/ElfSortSelectPanel';
import { PLACES, qualityOf } from './rules';
import { ElfSummonView } from './summon/ElfSummonView';

const DRAG = 30095008; // 点按妖灵查看详情，拖动妖灵到阵位即可上阵
const ROUND = 30095021; // 第{0}回合
const FROM_STAGE = 30095035; // {0}
const AND = 30020003; // ，
const FROM_DAY = 30020009; // 开服第{0}天
const OPENS = 30020004; // 解锁
const RACE = 300_940_500;
/**
 * Serves both as the elf id of an empty slot and as the slot number that takes an elf out.
 */
const OUT = -1;
/** Entrance animations of the slots and the list: durations in ms, distances in px. */
const [COMES, COMES_LATE, ABOVE, BELOW] = [500, 700, 500, 600];
/** Entrance animation of the cards, column by column. */
const [ROWS, FIRST, STEP, ASIDE] = [2, 200, 50, 1200];
/** Effect below a placed elf by quality. */
const STANDS_ON: Record<number, string> = { 4: 'elf_stand_4', 6: 'elf_stand_6', 7: 'elf_stand_7' };
/**
 * Also used for qualities without an entry above.
 */
const EMPTY = 'elf_stand';
/** Number of possible upgrades from which "upgrade all" is offered. */
const MANY = 5;

interface Place {
  /**
   * Counts from 1, unlike the index in the slots array.
   */
  slotId: number;
  /** −1 for an empty slot. */
  id: number;
  round: number;
  isUnlock: boolean;
  isAwake: boolean;
  isRed?: boolean;
  /** Marks free slots. Default: true. */
  showAdd?: boolean;
  /** Plays the animation of a newly placed elf. */
  playEnter?: boolean;
}

/** Unlock condition of a slot as text. */
function opensAt(slot: number): string {
  const { ElfFieldConfig, RoleStageConfig } = GameModules.Config;
  const { stageLevel = 0, openDay = 0 } = ElfFieldConfig?.[slot] ?? {};
  const stage = text(FROM_STAGE, text(RoleStageConfig?.[stageLevel]?.name ?? 0));
  // The day is mentioned only from 2 on: an openDay of 3 adds a second line, 0 or 1 adds none.
  return stage + (openDay > 1 ? `\n${text(AND)}${text(FROM_DAY, openDay)}` : '') + text(OPENS);
}

/**
 * A missing entry and 0 both become −1, so either counts as free.
 */
const isFree = (slot: number): boolean => (GameModules.ElfModel.getInfo()?.setMap[slot] || OUT) < 0;

function place(id: number, { slotId, isUnlock }: Place): void {
  // The slot's lock is checked first, so a drop on a locked slot sends nothing and shows its
  // unlock condition.
  if (isUnlock) afterReply(RequestId.elfSet, () => GameModules.ElfModel.sendElfSet(id, slotId));
  else tip(opensAt(slotId));
}

function takeOut(id: number): void {
  const { ElfModel: model } = GameModules;
  // Ownership of a slot is tested when the callback runs, not at the drop, so an elf already taken
  // out causes no request.
  afterReply(RequestId.elfSet, () => model.IsElfEquiped(id) && model.sendElfSet(id, OUT));
}

/** Places the best free elf in a free slot. */
function fill(slot: Place): void {
  const { ElfModel: model } = GameModules;
  const next = model.inOrder().find(({ id }) => !model.IsElfEquiped(id));
  // Asks the model again, because the slot's data may be older than the last reply.
  if (next && isFree(slot.slotId)) place(next.id, slot);
}

export interface ElfPickSlotItem extends ElfPickSlotItemSkin {}
/** A slot in the line-up. */
export class ElfPickSlotItem extends ItemRenderer<Place> {
  protected override dataChanged(): void {
    const { slotId, id, round, isUnlock, isAwake, isRed, showAdd = true, playEnter } = this.data;
    const tables = GameModules.Config;
    this.redPoint.visible = !!isRed;
    this.labRound.textFlow = parseMarkup(text(ROUND, round));
    this.imgBg.source = STANDS_ON[qualityOf(tables, id)] ?? EMPTY;
    const stands = isAwake ? STANDS_AWAKE : STANDS;
    showStanding(this.spHero, figureOf(id), stands);
    // Comes after showStanding, which prepares the figure. The entrance plays once and the
    // standing animation is queued behind it.
    if (playEnter) this.spHero.play(isAwake ? 'admission_jx' : 'admission', 1).add(stands, 0);
    this.imgEmpty.visible = id < 0 && isUnlock && showAdd;
    this.groupLock.visible = !isUnlock;
    this.nameLab.text = id < 0 ? '' : nameOf(id);
    this.labLockDesc.text = isUnlock ? '' : opensAt(slotId);
  }
}

export interface ElfPickPanel extends ElfPickPanelSkin {}
/** Page with all elves and the line-up. */
export class ElfPickPanel extends BaseView {
  static override readonly NAME = 30095013; // 阵容

  /** Free slots show a red dot until the player has left the page once. */
  static SlotRedRead = true;

  static isSlotRed(slot: number): boolean {
    const { ElfModel: model } = GameModules;
    // A dot needs an unread flag and a free, unlocked slot; the next line also requires an owned
    // elf that is not placed yet.
    if (!ElfPickPanel.SlotRedRead || !isFree(slot) || !model.IsSlotUnlock(slot)) return false;
    return !!model.getInfo()?.elfData.some(({ id }) => !model.IsElfEquiped(id));
  }

  static checkRedPoint(): boolean {
    // While the system is locked there is no dot, whatever the slots say.
    return !GameModules.UnlockSystem.isSysForceLock(System.Elves) && PLACES.some(ElfPickPanel.isSlotRed);
  }

  private slots: ElfPickSlotItem[] = [];
  /** Final vertical positions of the slots. */
  private heights: number[] = [];
  private sortData: ElfFilter[] = [];

  protected override childrenCreated(): void {
    super.childrenCreated();
    const { ElfModel: model, ViewManager: windows } = GameModules;
    this.slots = [...this.groupSlots.children] as ElfPickSlotItem[];
    // Must be read before comeIn first moves the slots. Later openings use these values, since a
    // slot may still be in the middle of its animation.
    this.heights = this.slots.map(({ y }) => y);
    this.labDragTips.textFlow = parseMarkup(text(DRAG));
    this._AddClick(this.btnHandBook, () => windows.open(ElfHandBookView));
    // The id −1 stands for all elves that can be raised.
    this._AddClick(this.btnAllLevelUp, () => void model.sendStarUp(-1));
    this._AddClick(this.btnAttr, () => windows.open(registry.get('ShowTotalAttrView')!, model.getAttrs()));
    this._AddClick(this.btnDecompose, () => windows.open(ElfExchangeMainView));
    this._AddClick(this.btnSort, this.openFilter);
    this._AddClick(this.planBtn, this.openPlans);
    // Looked up by name because ElfMainView imports this module, and a direct import would form a
    // cycle.
    this._AddClick(this.callBtn, () => windows.open(registry.get('ElfMainView')!, ElfSummonView));
    for (const slot of this.slots) this._AddClick(slot, () => this.look(slot));
    this._AddItemClick(this.listMainLineup, ({ item }) =>
      windows.open(ElfInfoMainView, ElfUpgradesView, (item as ElfLook).id),
    );
    this.letDrag();
  }

  /** Enables dragging into, between and out of slots. */
  private letDrag(): void {
    // Takes a function, so the cells are read when a point is tested and a refilled list is
    // respected.
    const cells = cellAt(() => this.listMainLineup.children as ElfHeroCell[]);
    const places = cellAt(() => this.slots);
    const list = cellAt(() => [this.groupLineup]);
    const held = { cardAt: places, copy: ({ data }: ElfPickSlotItem) => copyOf(data.id) };
    new CardDrag<ElfHeroCell, ElfPickSlotItem>(this, {
      cardAt: cells,
      placeAt: places,
      scroller: this.scroller,
      waits: true,
      copy: ({ data }) => copyOf(data.id),
      // Without a slot under the pointer only the guide step ends and the line-up stays as it is.
      drop(_cell, slot, { id }) {
        GameModules.GuideUtil?.endDragGuide();
        if (slot) place(id, slot.data);
      },
    });
    new CardDrag<ElfPickSlotItem, DisplayObject>(this, {
      ...held,
      // Empty slots have the id −1 and cannot be picked up.
      cardAt: (x, y) => {
        const slot = places(x, y);
        return slot && slot.data.id > 0 ? slot : undefined;
      },
      // Slots are tried before the list, so a point over both counts as a slot.
      placeAt: (x, y) => places(x, y) ?? list(x, y),
      waits: true,
      // The figure stays faintly visible in its slot while its copy is dragged.
      hide: (slot, hidden) => {
        slot.spHero.alpha = hidden ? 0.3 : 1;
      },
      // Over the list the elf leaves the line-up, over another slot it is placed there. A drop on
      // its own slot or elsewhere changes nothing.
      drop: (_cell, target, { id }) => {
        if (target === this.groupLineup) takeOut(id);
        else if (target instanceof ElfPickSlotItem && target.data.id !== id) place(id, target.data);
      },
    });
  }

  /** Opens the details of the elf in a slot. A free slot gets the best available elf. */
  private look({ data }: ElfPickSlotItem): void {
    const { ElfModel: model, ViewManager: windows } = GameModules;
    // An empty slot has the id −1, which matches no elf, so the code goes on to the lock and fill
    // cases.
    const elf = model.getElfDataById(data.id);
    if (elf) windows.open(ElfPickHeroDetailPanel, elf);
    else if (!data.isUnlock) tip(opensAt(data.slotId));
    else afterReply(RequestId.elfSet, () => fill(data));
  }

  private openPlans(): void {
    const { ElfModel: model, ViewManager: windows } = GameModules;
    const now = model.getInfo()?.fightPlan || FIRST_PLAN;
    // Choosing the plan already in use sends no request.
    const choose = (plan: number): unknown => plan !== now && model.sendChangePlan(plan);
    const turn = (scaleY: number): void => void Object.assign(this.imgPlanBtnArrow, { scaleY });
    // Flips the arrow while the panel is open; the last argument below turns it back.
    turn(-1);
    windows.open(ElfRoundPlanPanel, this.planBtn, now, choose, () => turn(1));
  }

  /** Opens the filter of the list. */
  private openFilter(): void {
    const chosen = (): void => {
      this.updateUI();
      // A shorter list could otherwise stay scrolled past its first cards.
      this.listMainLineup.scrollH = 0;
    };
    openWindow(ElfSortSelectPanel, this.btnSort, this.sortData, chosen);
  }

  protected override OnOpen(): void {
    // Each opening starts with a single team entry of id 0, which means no restriction. updateUI
    // reads the first entry directly, so this array must not be empty.
    this.sortData = [{ type: ElfSortSelectType.team, id: 0 }];
    this.observe(MessageDef.ELF_PICK_PANEL_UPDATE, this.updateUI);
    this.observe(MessageDef.RED_POINT_UPDATE, this.updateUI);
    this.updateUI();
    this.comeIn();
  }

  protected override playerChanged(): void {
    this.updateUI();
  }

  private comeIn(): void {
    // Starts from the saved heights, not from the current y, so reopening during an animation does
    // not shift a slot. The first two slots take 700 ms, the others 500.
    for (const [i, slot] of this.slots.entries())
      Tween.get(slot, { override: true })
        .set({ y: this.heights[i] - ABOVE })
        .to({ y: this.heights[i] }, i < 2 ? COMES_LATE : COMES, Ease.quartOut);
    Tween.get(this.groupLineup, { override: true }).set({ bottom: -BELOW }).to({ bottom: 0 }, COMES, Ease.quartOut);
    for (const button of [this.groupRoundPlan, this.btnSort, this.btnAllLevelUp])
      Tween.get(button, { override: true }).set({ alpha: 0 }).to({ alpha: 1 }, COMES);
    this.listMainLineup.scrollH = 0;
    // Forces the layout now, so that the cells for the new list data exist before the loop below.
    this.validateNow();
    // Two cards share a column and a delay: cards 0 and 1 wait 200 ms, 2 and 3 wait 250, and card
    // 5 waits 200 + 50 · 2 = 300.
    for (const [i, { groupAll }] of (this.listMainLineup.children as ElfHeroCell[]).entries())
      Tween.get(groupAll, { override: true })
        .set({ horizontalCenter: ASIDE })
        .wait(FIRST + STEP * Math.floor(i / ROWS))
        .to({ horizontalCenter: 0 }, COMES, Ease.quartOut);
  }

  protected override OnClose(): void {
    // Leaving counts as read only if a dot was showing. Otherwise the flag stays, and a slot that
    // becomes free later can still show one.
    if (!PLACES.some(ElfPickPanel.isSlotRed)) return;
    ElfPickPanel.SlotRedRead = false;
    dispatch(MessageDef.ELF_PICK_PANEL_UPDATE);
  }

  protected override initRedTarget(): void {
    this.bindRedNode(RedTrees.YangchengTree, 'ElfHandbook', this.btnHandBook);
  }

  private updateUI(): void {
    const { ElfModel: model, Config: tables } = GameModules;
    // Before the data arrives the page draws empty slots with plan 1.
    const { setMap = {}, fightPlan = 1 } = model.getInfo() ?? {};
    const rounds = roundsOf(tables, fightPlan);
    for (const [i, slot] of this.slots.entries()) {
      const slotId = i + 1;
      const id = setMap[slotId] || OUT;
      const data: Place = {
        ...{ slotId, id, round: rounds[i] },
        isUnlock: model.IsSlotUnlock(slotId),
        isAwake: !!model.getElfDataById(id)?.awake,
        isRed: ElfPickPanel.isSlotRed(slotId),
      };
      // Clears playEnter, which is not part of the new data. JSON.stringify leaves out undefined
      // fields, so two equal slots give the same text.
      const before: Place | undefined = slot.data && { ...slot.data, playEnter: undefined };
      // Do not restart unchanged slots.
      if (JSON.stringify(data) === JSON.stringify(before)) continue;
      // Plays only when a slot already drawn receives another elf: −1 to 12 does, 12 to −1 does
      // not, and neither does the first drawing.
      const playEnter = id > 0 && !!before && before.id !== id;
      if (playEnter) GameModules.SoundManager?.PlayEffect('effect_tf_setHero_mp3');
      slot.data = { ...data, playEnter };
    }
    const own = model.inOrder();
    const [{ id: people }] = this.sortData;
    // The first filter entry names the button: id 3 gives text 300940503, id 0 the word for all.
    this.btnSort.label = people ? text(RACE + people) : say('全部');
    const looks = own
      .filter(({ id }) => passes(tables, this.sortData, id))
      .map(
        ({ id, star, awake }): ElfLook => ({
          id,
          star,
          isAwake: awake > 0,
          isEquiped: model.IsElfEquiped(id),
          showRed: model.checkIsUpgrades(id) || ElfInfoMainView.isWeaponRed(id),
        }),
      );
    this.listMainLineup.updateData(looks);
    // Counts all owned elves, not just the filtered ones, so the filter does not make the button
    // vanish.
    this.btnAllLevelUp.visible = own.filter(({ id }) => model.checkIsUpgrades(id)).length >= MANY;
    // Appears only if the player owns no elf, not when the filter finds none.
    this.emptyGroup.visible = !own.length;
  }

  GetGuideTarget(): Record<number, DisplayObject | undefined> {
    // Undefined while the list is empty, so these guide steps may have no target.
    const first = this.listMainLineup.children[0];
    return { 1: first, 5141: first, 10: this.slots[0], 2: this.planBtn };
  }
}

/**
 * A fresh cell that is given only the id, so the dragged copy shares no data object with its
 * source.
 */
const copyOf = (id: number): ElfHeroCell => Object.assign(new ElfHeroCell(), { data: { id } });
