/*
 * Shows the orb slots around the equipped artifact and slides vertically between them and the
 * summoning page. The outer panel receives the game's events and passes them to its two pages,
 * which redraw from the model instead of keeping copies of the orbs. Dragging or tapping a slot
 * only sends a request or opens a window; the picture changes when the resulting event arrives.
 * `isSummoning` decides which page counts as shown, and `isSliding` blocks a second slide until
 * the first has ended or the panel closes.
 */
import { MessageDef } from '../../../core/bus/MessageDef';
import { chain } from '../../../core/effects/chain';
import { System } from '../../../core/ids';
import { GameModules } from '../../../core/modules/GameModules';
import { registry } from '../../../core/modules/registry';
import { afterReply } from '../../../core/records/PendingRequests';
import { RedTrees } from '../../../core/red/trees';
import { Util } from '../../../core/util/Util';
import { BaseView } from '../../../core/view/BaseView';
import { Component, type DisplayObject, Ease, ItemTapEvent, Tween } from '../../../engine';
import { RequestId } from '../../../net/protocol/messages';
import { playOnce, playOver } from '../../../ui/spine';
import { CardDrag, cellAt } from '../../../ui/touch/CardDrag';
import { CommonWindowBg } from '../../../ui/window/CommonWindowBg';
import { openWindow } from '../../../ui/windows';
import { pictureOf as artifactPicture } from '../describe';
import { ArtifactOrbChangePanel } from './ArtifactOrbChangePanel';
import type { ArtifactOrbSummonPanel } from './ArtifactOrbSummonPanel';
import { ArtifactOrbIllusPanel } from './book';
import { ArtifactOrbSlotItem } from './cells';
import { orbs } from './describe';
import { ArtifactOrbFateTipPanel } from './fate';
import { activeBonds, orbRow } from './rules';
import { SUMMONED } from './seen';

const { YangchengTree } = RedTrees;
const tables = () => GameModules.Config;

export interface ArtifactOrbMainSubPanel extends ArtifactOrbMainSubPanelSkin {}
/** Slots around the artifact, and the bonds of the orbs in them. */
export class ArtifactOrbMainSubPanel extends Component {
  private slots: ArtifactOrbSlotItem[] = [];

  protected override childrenCreated(): void {
    super.childrenCreated();
    // The order of the children in the skin matters: `refresh` pairs the slot at position i with
    // record i of the model, and `celebrate` and `bounce` use the same positions.
    this.slots = this.sceneGroup.children.filter((child) => child instanceof ArtifactOrbSlotItem);
    for (const slot of this.slots) slot.addClickEvent(() => this.choose(slot));
    this.illusBtn.addClickEvent(() => openWindow(ArtifactOrbIllusPanel));
    this.fateList.addEventListener(ItemTapEvent.ITEM_TAP, ({ item }: ItemTapEvent) =>
      openWindow(ArtifactOrbFateTipPanel, (item as { type: number }).type),
    );
    const slotAt = cellAt(() => this.slots);
    new CardDrag<{ slot: ArtifactOrbSlotItem; id: number }, ArtifactOrbSlotItem>(this, {
      // Only a slot that holds an orb can start a drag. The orb's id is remembered with it,
      // because the slot's content may change before the drop.
      cardAt: (x, y) => {
        const slot = slotAt(x, y);
        return slot?.orb && { slot, id: slot.orb.id };
      },
      placeAt: cellAt(() => this.slots.filter(({ isOpen }) => isOpen)),
      // The dragged picture is a separate item drawn from the same record, so the original can
      // stay in the layout while `hide` lifts it. The copy carries no red dot.
      copy: ({ slot }) => {
        const copy = new ArtifactOrbSlotItem();
        copy.show(orbs().slots[slot.index]);
        copy.redPoint.visible = false;
        return copy;
      },
      waits: true,
      hide: ({ slot }, isHidden) => slot.lift(isHidden),
      drop: ({ id }, place) => {
        // A previous exchange may still move the orb.
        afterReply(RequestId.orbSwap, () => {
          // Looks for the orb again, since it may now lie elsewhere than where the drag began. If
          // it was picked up in slot 0 and an earlier exchange moved it to 2, the request names 2.
          // Nothing is sent if the orb is gone, the drop missed an open slot, or the orb already
          // lies in the target.
          const slot = this.slots.find(({ orb }) => orb?.id === id);
          if (slot && place && place !== slot) orbs().sendArtiOrbChange(slot.index, place.index);
        });
      },
    });
  }

  refresh(): void {
    const model = orbs();
    const artifact = GameModules.ArtifactModel.getMainArtifactData();
    this.artifactImg.source = artifact ? artifactPicture(artifact) : '';
    for (const [i, slot] of this.slots.entries()) {
      const record = model.slots[i];
      // Places in the skin for which the model has no record stay hidden.
      slot.visible = !!record;
      if (record) slot.show(record);
    }
    const bonds = activeBonds(tables(), model.getSlotPreTypeMap());
    this.fateList.updateData(bonds);
    Util.setIncludeInLayoutVisible(this.noneFateLab, !bonds.length);
  }

  /** Animation after placing an orb: orbs of its type react, and a new bond is shown. */
  async celebrate(index: number, bonds: readonly number[]): Promise<void> {
    this.refresh();
    // Gives undefined for an empty slot. In that case no slot counts as kin and none reacts, but a
    // new bond is still looked for.
    const kindOf = ({ orb }: ArtifactOrbSlotItem) => orb && orbRow(tables(), orb.id)?.preType;
    const kind = this.slots[index] && kindOf(this.slots[index]);
    const kin = this.slots.filter((slot) => kind && kindOf(slot) === kind);
    for (const slot of kin) slot.bounce();
    // `bonds` is the list to compare with: given [1], current types [1, 3] count as new, while [1]
    // or an empty list do not.
    const isNew = orbs().bondTypes.some((type) => !bonds.includes(type));
    await Promise.all(kin.map((slot) => slot.light()));
    // The panel may have left the screen while the lights were playing; sound and effects are then
    // skipped.
    if (!isNew || !this.stage) return;
    GameModules.SoundManager?.PlayEffect('effect_fate_unlock');
    void playOnce(this.fateSp, 'a_2');
    void playOver(this.fateList, 'sp_ui_anniu_flash');
  }

  bounce(...places: number[]): void {
    this.refresh();
    for (const place of places) if (this.slots[place]?.orb) this.slots[place].bounce();
  }

  get firstSlot(): DisplayObject {
    return this.slots[0];
  }

  private choose(slot: ArtifactOrbSlotItem): void {
    if (slot.isOpen) openWindow(ArtifactOrbChangePanel, slot.index);
    else slot.explainLock();
  }
}

/** Durations in frames of the page change, and distances in px. */
const [ASIDE, SLIDE, APPEAR] = [5, 15, 10];
/**
 * Values for anchorOffsetY, whose sign runs against the movement: 120 draws a part 120 px higher,
 * −150 draws it 150 px lower.
 */
const [UP, DOWN] = [120, -150];

type OrbPage = ArtifactOrbMainSubPanel | ArtifactOrbSummonPanel;

export interface ArtifactOrbMainPanel extends ArtifactOrbMainPanelSkin {}
/** The orbs, with a page for their slots and one for summoning. */
export class ArtifactOrbMainPanel extends BaseView {
  private isSliding = false;
  private isSummoning = false;
  /**
   * Stays true for the life of the instance, so `OnOpen` obeys `toSummon` once and afterwards
   * starts with the slots.
   */
  private wasOpen = false;

  /**
   * Only an explicit false suppresses the tip; any other argument counts as true.
   */
  static openCheck = (showTip: unknown = true): boolean =>
    GameModules.UnlockSystem.isSystemUnlockTip(System.Orbs, showTip !== false);

  protected override childrenCreated(): void {
    super.childrenCreated();
    this._AddClick(this.mainPanel.switchBtn, () => this.slide(true));
    this._AddClick(this.summonPanel.switchBtn, () => this.slide(false));
  }

  /** Opens directly with the summons if `toSummon` is true. The tab repeats the argument when the player returns to it. */
  protected override OnOpen(toSummon?: boolean): void {
    const { mainPanel, summonPanel } = this;
    for (const event of [
      MessageDef.ARTIFACT_ORB_MAIN_SLOT_UPDATE,
      MessageDef.ARTIFACT_ORB_LEVEL_UP,
      MessageDef.ARTIFACT_ORB_STAR_UP,
      MessageDef.ARTIFACT_UPGRADE,
      MessageDef.ARTIFACT_WEAR_EQUIP,
    ])
      this.observe(event, this.playerChanged);
    // This event and the next are kept out of the list above because their handlers refresh the
    // slots themselves before animating.
    this.observe(MessageDef.ARTIFACT_ORB_SET, (slot, bonds) => void mainPanel.celebrate(slot, bonds));
    this.observe(MessageDef.ARTIFACT_ORB_CHANGE, (slot, other) => mainPanel.bounce(slot, other));
    this.observe(MessageDef.ARTIFACT_ORB_SUMMON_AIM, (results, back) => summonPanel.receive(results, back));
    this.show(toSummon === true && !this.wasOpen);
    this.wasOpen = true;
    summonPanel.open();
    this.playerChanged();
  }

  protected override playerChanged(): void {
    this.mainPanel.refresh();
    this.summonPanel.refresh();
  }

  protected override OnResume(toSummon?: boolean): void {
    // Safe to repeat: `slide` does nothing if the summons are already shown or a slide is running.
    if (toSummon) this.slide(true);
  }

  protected override OnClose(): void {
    this.summonPanel.leave();
    // Stopping the tweens also drops the callback that ends a slide. The lines below therefore do
    // its work by hand, putting the frame's parts back in 0 frames and releasing the block.
    for (const page of [this.mainPanel, this.summonPanel]) Tween.removeTweens(page);
    if (this.isSliding) this.makeRoom(false, 0);
    this.isSliding = false;
  }

  protected override initRuleIcons(): void {
    this.addIconRule(this.summonPanel.limitPackageBtn, registry.get('ArtifactOrbLimitPackageIconRule') as never);
  }

  protected override initRedTarget(): void {
    const { mainPanel, summonPanel } = this;
    // Each switch button carries the dot of the page it leads to: summoning on the slots page,
    // fostering on the summoning page.
    this.bindRedNode(YangchengTree, 'ArtifactOrbSummon', mainPanel.switchBtn);
    this.bindRedNode(YangchengTree, 'ArtifactOrbIllus', mainPanel.illusBtn);
    this.bindRedNode(YangchengTree, 'ArtifactOrbFoster', summonPanel.switchBtn);
    this.bindRedNode(YangchengTree, 'ArtifactOrbSummonBag', summonPanel.bagBtn);
    this.bindRedNode(YangchengTree, 'ArtifactOrbSummonDecompose', summonPanel.decomposeBtn);
  }

  private get pages(): [shown: OrbPage, other: OrbPage] {
    const { mainPanel, summonPanel } = this;
    return this.isSummoning ? [summonPanel, mainPanel] : [mainPanel, summonPanel];
  }

  private show(isSummoning: boolean): void {
    this.isSummoning = isSummoning;
    const [shown, other] = this.pages;
    // Resets whatever a slide, finished or interrupted, has left in position, so the shown page
    // fills the panel again.
    Object.assign(shown, { visible: true, alpha: 1, top: 0, bottom: 0 });
    Object.assign(other, { visible: false });
  }

  /** Frame of the window that contains this page. */
  private get frame(): CommonWindowBg | undefined {
    // Climbs the parents until it meets the window's background. Outside such a window the result
    // is undefined and `makeRoom` moves nothing.
    let { parent } = this as DisplayObject;
    while (parent && !(parent instanceof CommonWindowBg)) ({ parent } = parent);
    return parent ?? undefined;
  }

  private makeRoom(isAside: boolean, frames = ASIDE): void {
    const { titleGroup, childrenTabBar, returnBtn } = this.frame ?? {};
    const parts: [DisplayObject | undefined, number][] = [
      [titleGroup, UP],
      [childrenTabBar, DOWN],
      [returnBtn, DOWN],
    ];
    for (const [part, way] of parts)
      if (part)
        chain(part, [[frames, { anchorOffsetY: isAside ? way : 0 }, Ease.sineInOut]])
          // Back in its place: if the screen's height has changed during the movement, the layout has used the offset of that moment.
          .call(() => isAside || part.parent?.childResized(part));
  }

  /** Slides between the two pages vertically. */
  private slide(toSummon: boolean): void {
    if (this.isSliding || toSummon === this.isSummoning) return;
    this.isSliding = true;
    if (toSummon) GameModules.TemporaryRecordsModel?.setSameDayRecord(SUMMONED);
    else this.summonPanel.leave();
    // Top and bottom shift by opposite amounts, which keeps the page's height. With a height of
    // 1000 the summons start at top 1000, bottom −1000, and the slots leave to top −1000, bottom
    // 1000. On the way back the signs are reversed.
    const way = toSummon ? this.height : -this.height;
    // Read before `show` flips `isSummoning`, so the first page is the one that leaves.
    const [goes, comes] = this.pages;
    Object.assign(comes, { visible: true, top: way, bottom: -way });
    this.makeRoom(true);
    // Both pages wait 5 frames while the frame's parts move aside, then slide together for 15.
    chain(goes, [[ASIDE], [SLIDE, { top: -way, bottom: way }, Ease.sineInOut]]);
    chain(comes, [[ASIDE], [SLIDE, { top: 0, bottom: 0 }, Ease.sineInOut]]).call(() => {
      this.isSliding = false;
      // Has to come before `this.pages[0]` is read below, which then means the page that has just
      // arrived. Its switch button fades in over 10 frames.
      this.show(toSummon);
      this.makeRoom(false);
      chain(this.pages[0].switchBtn, [
        [0, { alpha: 0 }],
        [APPEAR, { alpha: 1 }, Ease.sineInOut],
      ]);
    });
  }

  GetGuideTarget(): Record<number, DisplayObject | undefined> {
    const { mainPanel, summonPanel } = this as {
      mainPanel: ArtifactOrbMainSubPanel;
      summonPanel: ArtifactOrbSummonPanel;
    };
    // Targets 3 and 4 lie on the summoning page and are returned whichever page is shown.
    return { 1: mainPanel.firstSlot, 2: mainPanel.switchBtn, 3: summonPanel.oneBtn, 4: summonPanel.rateHelpBtn };
  }
}
