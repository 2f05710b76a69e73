/*
 * Runs the workshop, where the player fills part types of a predefined snowman or of his own
 * design. Tabs, part types and parts narrow down what `putOn` changes, and `draw` shows the
 * result. The selection object belongs to the activity data and is edited in place. Because
 * updates clear it there, `draft` holds the own design, and `selection` puts it back before each
 * read.
 */
import { MessageDef } from '../../core/bus/MessageDef';
import { chain } from '../../core/effects/chain';
import { GameModules } from '../../core/modules/GameModules';
import { RedTrees } from '../../core/red/trees';
import { say } from '../../core/text/say';
import { text, tip } from '../../core/text/words';
import { Util } from '../../core/util/Util';
import type { DisplayObject, ItemTapEvent } from '../../engine';
import { openWindow } from '../../ui/windows';
import { eventWindow } from '../base/eventWindow';
import { ActivitySnowmanMakeData, OWN_DESIGN } from './ActivitySnowmanMakeData';
import { LOOKED } from './dots';
import { SnowmanMakingGalleryPanel } from './gallery';
import { SnowmanMakingTipPanel } from './making';
import { SnowmanMakePassPanel } from './pass';
import { PART_TYPES, type PartRow, SNOWMEN, type SnowmanRow } from './rows';
import type { Selection } from './rules';

const HELP = 155;
/** Text ids of the part types, in order. */
const NAMES = [30034230, 30034231, 30034232, 30034233, 30034234, 30034235];
const NOTHING_CHOSEN = 30034236; // 先选几个部件吧
const NOT_OWNED = 30034245; // 还没有这个部件，去雪堆或冰窟里翻找吧
const IS_FOUND = 30034246; // 这个部位已经猜中了
const OPENS_AT = 30034247; // 累计{0}颗星后开放
const IS_FULL = 30034250; // 部件已满，先取下一个
const SHADE = 'sxhd_zz_bm_xrdi_2';
/** Number of initially visible tabs. */
const SEEN = 5;

const show = Util.setIncludeInLayoutVisible;

export interface SnowmanMakingPanel extends SnowmanMakingPanelSkin {}
/** Workshop for predefined snowmen and for the player's own design. */
export class SnowmanMakingPanel extends eventWindow<ActivitySnowmanMakeData>({
  type: SNOWMEN,
  events: [
    MessageDef.SNOWMAN_MAKE_UPDATE,
    MessageDef.SNOWMAN_UNLOCK_UPDATE,
    MessageDef.SNOWMAN_MAKE_DATA_UPDATE,
    `${MessageDef.SAME_LOGIN_RECORD_UPDATE}${LOOKED}`,
    'Recharge_Info_Update',
  ],
}) {
  static override IS_FULL = true;
  override mWindowHelpId = HELP;
  /** The player's own design comes first. */
  private ids: number[] = [OWN_DESIGN];
  /**
   * Index in `ids`, so 0 is the player's own design.
   */
  private selected = 0;
  private typeIndex = 0;
  /** Snowman and part type whose parts the list shows. */
  private listed = '';
  /** Copy of the player's design while he edits it, so that updates do not overwrite it. */
  private draft: Selection | undefined;

  protected override initUI(): void {
    this._AddClick(this.tipBtn, this.showHint);
    this._AddClick(this.galleryBtn, () => openWindow(SnowmanMakingGalleryPanel));
    this._AddClick(this.passBtn, () => openWindow(SnowmanMakePassPanel));
    this._AddClick(this.unlockBtn, () => this.activity?.sendUnlock(this.id));
    this._AddClick(this.resetBtn, this.reset);
    // Passes through `send`, which checks that the event is available and that something is
    // chosen.
    this._AddClick(this.makeBtn, () => this.send((data) => data.sendMake(this.id, this.selection(data))));
    this._AddClick(this.uploadBtn, () => this.send(this.upload));
    this._AddClick(this.bodyItem, () => this.bodyItem.hop());
    this._AddItemClick(this.typeList, ({ itemIndex }: ItemTapEvent) => this.choose(itemIndex));
    this._AddItemClick(this.partTypeList, ({ itemIndex }: ItemTapEvent) => {
      this.typeIndex = itemIndex;
      if (this.activity) this.showParts(this.activity);
    });
    // The first entry of the list has no `cfg`; tapping it takes the part off.
    this._AddItemClick(this.partList, ({ item }: ItemTapEvent) => this.putOn(item.cfg));
  }

  protected override initRedTarget(): void {
    this.bindRedNode(RedTrees.BtnGroupShowRedTree, 'SnowmanMakeReward_2', this.passBtn);
    this.bindRedNode(RedTrees.BtnGroupShowRedTree, 'SnowmanMakeLikeBtn', this.galleryBtn);
  }

  /** Selects the first unfinished snowman. */
  protected override OnOpen(): void {
    const { activity } = this;
    const rows = activity?.getAppearanceConfig() ?? [];
    this.ids = [OWN_DESIGN, ...rows.map(({ id }) => id)];
    // If the third row is the first unfinished one, this gives 1 + 2 = 3. If none is unfinished,
    // -1 becomes 0, the own design.
    this.selected = 1 + rows.findIndex(({ id, condition }) => activity!.getSnowmanStar(id) < condition.length);
    this.typeIndex = 0;
    // Dropped before the first drawing, so the window starts from the selection in the activity
    // data and not from the draft of an earlier visit.
    this.draft = undefined;
    super.OnOpen();
    if (this.selected > SEEN) this.typeList.moveToIndex(this.selected);
    this.playEntrance();
  }

  private get id(): number {
    return this.ids[this.selected];
  }

  private get type(): number {
    return PART_TYPES[this.typeIndex];
  }

  private selection(data: ActivitySnowmanMakeData): Selection {
    // Puts the draft back after an update removed it from the cache. Both names then refer to one
    // object, so later changes reach the draft as well.
    if (this.id === OWN_DESIGN && this.draft) data.cachePartTypeMap[OWN_DESIGN] = this.draft;
    return data.getCachePartTypeMap(this.id);
  }

  /** Number of filled places. */
  getSetPartCount(): number {
    const { activity } = this;
    // Emptied places hold -1 and are not counted: { 1: 12, 2: -1, 3: 40 } gives 2.
    return activity ? Object.values(this.selection(activity)).filter((part) => part > 0).length : 0;
  }

  private mostParts(data: ActivitySnowmanMakeData): number {
    // The recipe length is the limit; the own design has no row and may fill each part type.
    return data.getAppearanceConfigById(this.id)?.requiredBody.length ?? PART_TYPES.length;
  }

  // ---- display

  protected draw(data: ActivitySnowmanMakeData): void {
    const row = data.getAppearanceConfigById(this.id);
    const star = row ? data.getSnowmanStar(row.id) : 0;
    // The own design has no row and counts as open.
    const isOpen = !row || data.checkSnowmanIsUnlock(row.id);
    const isDone = !!row && star === row.condition.length;
    // Looking up a recipe makes sense only for an open, unfinished snowman whose recipe is still
    // closed. The button also needs the top side of the pass.
    const canLookUp = !!row && isOpen && !isDone && !data.checkSnowmanWarOrderUnlock(row.id);
    show(this.tipBtn, !!row);
    show(this.galleryBtn, !row);
    show(this.unlockBtn, canLookUp && data.IsUnlockTopWarOrder());
    this.nameGr.visible = !!row;
    this.likeGr.visible = !row;
    this.likeLab.text = String(data.getLikeCount());
    this.nameLab.text = row ? text(row.name) : '';
    this.starList.updateData(row ? ActivitySnowmanMakeData.getStarDataList(star, row.condition.length) : []);
    // Reward i belongs to star i + 1: with 2 stars the first two are earned.
    this.rewardList.updateData((row?.rewards ?? []).map((reward, i) => ({ star: i + 1, reward, isEarned: i < star })));
    this.lockGr.visible = !isOpen;
    this.lockLab.text = row ? text(OPENS_AT, row.unlockCondition) : '';
    this.normalGr.visible = !isDone;
    this.finGr.visible = isDone;
    this.makeBtn.visible = !!row && isOpen && !isDone;
    this.uploadBtn.visible = !row;
    this.resetBtn.visible = !isDone;
    this.countGr.visible = isOpen && !isDone;
    const finished = (row?.requiredBody ?? []).flatMap((part) => data.getBodyConfigById(part) ?? []);
    // Filled only for a finished snowman, as its group is hidden otherwise.
    if (isDone) this.finList.updateData(finished.map((cfg) => ({ cfg, isFin: true })));
    this.showParts(data);
    this.showSnowman(data);
    this.showTabs(data);
  }

  private showTabs(data: ActivitySnowmanMakeData): void {
    this.typeList.updateData(
      this.ids.map((id, i) => ({
        cfg: data.getAppearanceConfigById(id),
        star: data.getSnowmanStar(id),
        isLock: id !== OWN_DESIGN && !data.checkSnowmanIsUnlock(id),
        isSelect: i === this.selected,
      })),
    );
  }

  private showSnowman(data: ActivitySnowmanMakeData): void {
    // Emptied places hold -1; ids without a row in the part table are dropped on the way to the
    // pictures.
    this.bodyItem.init(data.getPartResMapByParts(Object.values(this.selection(data))));
  }

  private showParts(data: ActivitySnowmanMakeData): void {
    const { id, type } = this;
    const chosen = this.selection(data)[type] ?? 0;
    const wanted = data.getSnowmanOrderPartId(id, type);
    // The right part is marked once it was found or the recipe was opened. Unlike in `isFixed`,
    // owning it is not required.
    const isKnown = data.checkSnowmanPartTypeFin(id, type) || data.checkSnowmanWarOrderUnlock(id);
    const parts = data
      .getBodyConfig()
      .filter(({ style }) => style === type)
      .map((cfg) => ({
        cfg,
        isLock: !data.checkHavePart(cfg.id),
        isSelect: cfg.id === chosen,
        isFin: isKnown && cfg.id === wanted,
      }))
      .sort((a, b) => Number(a.isLock) - Number(b.isLock) || a.cfg.sort - b.cfg.sort);
    const listed = `${id}/${type}`;
    // The leading entry stands for "no part" and is selected while the place is empty. The second
    // argument is true only when another snowman or part type is listed, not after a mere change
    // of choice.
    this.partList.updateData([{ isSelect: chosen <= 0 }, ...parts], listed !== this.listed);
    this.listed = listed;
    this.partTypeList.updateData(
      PART_TYPES.map((one, i) => ({ name: text(NAMES[i]), isFound: data.checkSnowmanPartTypeFin(id, one) })),
    );
    this.partTypeList.selectedIndex = this.typeIndex;
    this.countLab.text = `${this.getSetPartCount()}/${this.mostParts(data)}`;
  }

  // ---- player actions

  private choose(index: number): void {
    // A tap on the open tab changes nothing. The chosen part type is kept when switching to
    // another snowman.
    if (index === this.selected) return;
    this.selected = index;
    this.refresh();
  }

  /**
   * Puts a part on, or takes one off if `part` is undefined. The checks run in order, and the
   * first that fails shows its message and leaves the selection as it was.
   */
  private putOn(part: PartRow | undefined): void {
    const { activity, type } = this;
    if (!activity) return;
    const row = activity.getAppearanceConfigById(this.id);
    if (part && !activity.checkHavePart(part.id)) {
      tip(NOT_OWNED);
      return;
    }
    if (row && !activity.checkSnowmanIsUnlock(row.id)) {
      tip(OPENS_AT, row.unlockCondition);
      return;
    }
    // Applies to taking off too: `getCachePartTypeMap` would put a fixed part straight back.
    if (row && this.isFixed(activity, row, type)) {
      tip(IS_FOUND);
      return;
    }
    const selection = this.selection(activity);
    const isEmpty = !(selection[type] > 0);
    // The limit concerns empty places only. With 3 of 3 filled, a part of a fourth type is
    // refused, but exchanging one of the three is allowed.
    if (part && isEmpty && this.getSetPartCount() >= this.mostParts(activity)) {
      tip(IS_FULL);
      return;
    }
    // -1 marks an emptied place; the counts and checks accept only ids above 0.
    selection[type] = part?.id ?? -1;
    // The first change to the own design starts the draft; from then on updates cannot replace it.
    if (!row) this.draft = selection;
    this.showSnowman(activity);
    this.showParts(activity);
    // Comes after `showSnowman`, which sets the new picture and resets the scale.
    this.bodyItem.playPartAni(type);
    GameModules.SoundManager?.PlayEffect('effect_gem_on_mp3');
  }

  /** Whether a part is fixed: already discovered, or known through an unlocked recipe and owned. */
  private isFixed(data: ActivitySnowmanMakeData, { id }: SnowmanRow, type: number): boolean {
    if (data.checkSnowmanPartTypeFin(id, type)) return true;
    const wanted = data.getSnowmanOrderPartId(id, type);
    return !!wanted && data.checkSnowmanWarOrderUnlock(id) && data.checkHavePart(wanted);
  }

  private reset(): void {
    const { activity } = this;
    activity?.resetCachePartTypeMap(this.id);
    // The draft must follow the reset; otherwise `selection` would write the old draft back into
    // the cache.
    if (activity && this.id === OWN_DESIGN) this.draft = activity.getCachePartTypeMap(OWN_DESIGN);
    this.refresh();
  }

  private send(how: (data: ActivitySnowmanMakeData) => void): void {
    const { activity } = this;
    if (!activity?.checkActivityAvailable(true)) return;
    if (this.getSetPartCount()) how(activity);
    else tip(NOTHING_CHOSEN);
  }

  /**
   * An arrow property, because it is handed to `send` as a bare function and needs `this`.
   */
  private upload = (data: ActivitySnowmanMakeData): void =>
    data.sendUploadDesign(this.selection(data), () => {
      tip(say('你的雪人已放进雪人展'));
    });

  private showHint(): void {
    const { activity } = this;
    const row = activity?.getAppearanceConfigById(this.id);
    if (!activity || !row) return;
    // Key 0 is the body, so the shaded picture replaces the normal one under the outlines.
    openWindow(SnowmanMakingTipPanel, { 0: SHADE, ...activity.getOutlines(row.id) }, row.tipText);
  }

  private playEntrance(): void {
    this.bottomGr.bottom = -920;
    chain(this.bottomGr, [
      [5, { bottom: 0 }],
      [3, { bottom: 20 }],
      [3, { bottom: 0 }],
    ]);
    // These wait 5 frames, until the bottom area has arrived, and then fade in over 10.
    const parts: DisplayObject[] = [this.funGr, this.rewardList, this.starList, this.nameGr];
    for (const part of parts) {
      part.alpha = 0;
      chain(part, [[5], [10, { alpha: 1 }]]);
    }
  }
}
