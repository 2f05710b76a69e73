/*
 * Presents the fishing scenes, announces new ones and moves the player between them.
 * FishLevelPnael keeps a list of ordinary scenes and an index into it; opening, turning and
 * FISH_CLOUD_END all end in showScene, which redraws everything for that index. Showing an open
 * scene also records it as viewed, which clears its red dot. FishNewLevelPnael displays a single
 * scene given by its id, and the two cells at the end only render the data they receive.
 */
import { dispatch } from '../../../core/bus/MessageCenter';
import { MessageDef } from '../../../core/bus/MessageDef';
import { records } from '../../../core/config/rows';
import { GameModules } from '../../../core/modules/GameModules';
import { text } from '../../../core/text/words';
import { UIUtils } from '../../../core/ui/UIUtils';
import { Util } from '../../../core/util/Util';
import { BaseEuiView } from '../../../core/view/BaseEuiView';
import { ItemRenderer } from '../../../core/view/ItemRenderer';
import { ArrayCollection } from '../../../engine';
import { attrLines } from '../../../ui/details';
import { playShowcase } from '../../../ui/popups/showcase/Showcase';
import type { Stack } from '../../../ui/rows';
import type { Attributes } from '../../../ui/values/attributes';
import { FishHelp } from '../model/FishHelp';
import type { FishIconData } from '../screen/icons';
import type { FishSceneRow } from '../tables';

const TITLE = 30035812; // 渔场
const FROM_LEVEL = 30035813; // 垂钓等级达到{0}级
const OPENS = 30035816; // 后开放
const AND = 30020003; // ，
const FROM_DAY = 30020009; // 开服第{0}天
const PIECE = 26;
const SHADE = 11_509_149;
const NORMAL = 0xffffff;

const model = () => GameModules.FishingModel;
/**
 * Activity scenes are left out here, so they appear neither in the pages of FishLevelPnael nor in
 * its red dot.
 */
const ordinary = (): FishSceneRow[] =>
  records(GameModules.Config.FishSceneConfig).filter(({ isActivity }) => !isActivity);
/**
 * Builds icon entries for fish and relics alike. more is spread last, so its fields win over the
 * defaults.
 */
const show = (ids: readonly number[], more: (id: number) => FishIconData = () => ({})): ArrayCollection =>
  new ArrayCollection(ids.map((id) => ({ id, value: 0, notShowName: true, ...more(id) })));

export interface FishLevelPnael extends FishLevelPnaelSkin {}
/** Lists the fishing scenes with their fish and relics, and moves the player there. */
export class FishLevelPnael extends BaseEuiView {
  private scenes: FishSceneRow[] = [];
  /**
   * Index into scenes, not a scene id. turn keeps it within the list.
   */
  private sceneIdx = 0;

  /** True for a scene opened by server day that the player has not viewed yet. */
  static checkSceneIdRed(id: number): boolean {
    const row = GameModules.Config.FishSceneConfig?.[id];
    // openDay above 1 marks a scene that waits for a server day. Scenes that open by level alone
    // get no red dot from this check.
    return (
      !!row && !row.isActivity && row.openDay > 1 && FishHelp.isSceneUnlock(id) && !FishHelp.isYetEnterSceneRecord(id)
    );
  }

  static checkShowRedPoint = (): boolean => ordinary().some(({ id }) => FishLevelPnael.checkSceneIdRed(id));

  protected override initUI(): void {
    this.popAniTarget = this.commonWin;
    this._AddClick(this.leftBtn, () => this.turn(-1));
    this._AddClick(this.rightBtn, () => this.turn(1));
    this._AddClick(this.goBtn, () => {
      // The request takes the scene's id, so the index is translated first.
      model().sendChangeScene(this.scenes[this.sceneIdx].id);
      this.CloseSelf();
    });
  }

  protected override OnOpen(scene?: number): void {
    this.commonWin.Title = text(TITLE);
    this.scenes = ordinary();
    // Without an argument the panel opens at the player's present scene, or at scene 1 if none is
    // known.
    const wanted = scene ?? model().getFishInfo().scene ?? 1;
    // findIndex gives -1 for a scene that isn't listed, such as an activity scene, and the panel
    // then starts with the first page.
    this.sceneIdx = Math.max(
      0,
      this.scenes.findIndex(({ id }) => id === wanted),
    );
    this.showScene();
    // A new level can move the player to another scene.
    this.observe(MessageDef.FISH_CLOUD_END, this.showScene);
  }

  private turn(by: number): void {
    // Clamps the index. With four scenes, turning right at index 3 gives 4, which is cut back to
    // 3.
    this.sceneIdx = Math.max(0, Math.min(this.scenes.length - 1, this.sceneIdx + by));
    this.showScene();
  }

  private showScene(): void {
    const row = this.scenes[this.sceneIdx];
    // The list can be empty, in which case there is nothing to draw.
    if (!row) return;
    const isOpen = FishHelp.isSceneUnlock(row.id);
    const isHere = model().getFishInfo().scene === row.id;
    this.lockGroup.visible = !isOpen;
    this.bannerImg.source = row.banner;
    this.bannerImg.tint = isOpen ? NORMAL : SHADE;
    // The day is added only for an openDay above 1. For level 20 and day 3 the label joins the
    // level condition, a comma, the day and the closing word; for day 1 the comma and the day drop
    // out.
    const day = row.openDay > 1 ? text(AND) + text(FROM_DAY, row.openDay) : '';
    this.lockLab.text = text(FROM_LEVEL, row.cond) + day + text(OPENS);
    this.nameLab.text = text(row.name);
    this.fishList.dataProvider = show(row.fishes);
    this.relicList.dataProvider = show(this.sortedRelics(row), (id) => ({ isLock: !model().checkFishIdIsUnlock(id) }));
    // Travel is offered only to an open scene in which the player isn't already.
    Util.setIncludeInLayoutVisible(this.goBtn, isOpen && !isHere);
    Util.setIncludeInLayoutVisible(this.hereImg, isHere);
    this.leftBtn.visible = this.sceneIdx > 0;
    this.rightBtn.visible = this.sceneIdx < this.scenes.length - 1;
    // Has to come before setSceneRecord, which marks the scene as viewed. In the reverse order the
    // button would not show its dot even on the first view.
    UIUtils.ShowRedPoint(this.goBtn, FishLevelPnael.checkSceneIdRed(row.id));
    if (isOpen) FishHelp.setSceneRecord(row.id);
    // The slices leave out the current scene, so each arrow tells only about the pages on its
    // side.
    const isRed = (scenes: readonly FishSceneRow[]) => scenes.some(({ id }) => FishLevelPnael.checkSceneIdRed(id));
    UIUtils.ShowRedPoint(this.leftBtn, isRed(this.scenes.slice(0, this.sceneIdx)));
    UIUtils.ShowRedPoint(this.rightBtn, isRed(this.scenes.slice(this.sceneIdx + 1)));
    // Sent last, so that listeners find the scene already recorded.
    dispatch(MessageDef.FISH_LEVEL_CHECK_UPDATE);
  }

  /** Sorts relics: fragments first, and in both groups those already found. */
  private sortedRelics({ relics }: FishSceneRow): number[] {
    // Gives four ranks: 0 for a found fragment, 1 for a missing fragment, 2 for another found
    // relic and 3 for another missing one. The factor 2 makes the kind outweigh whether it was
    // found. An id without an asset row counts as no fragment.
    const order = (id: number): number =>
      2 * Number(GameModules.Config.AssetsConfig?.[id]?.type !== PIECE) + Number(!model().checkFishIdIsUnlock(id));
    // Copies first, because sort works in place and would reorder the config's own array. Equal
    // ranks are ordered by id.
    return [...relics].sort((a, b) => order(a) - order(b) || a - b);
  }
}

export interface FishNewLevelPnael extends FishNewLevelPnaelSkin {}
/** Announces a newly opened scene. */
export class FishNewLevelPnael extends BaseEuiView {
  static override VIEW_POP_ANIMATION_SHOW = false;
  private scene = 1;

  protected override initUI(): void {
    this._AddClick(this.bg, () => this.CloseSelf());
    this._AddClick(this.goBtn, () => {
      model().sendChangeScene(this.scene);
      this.CloseSelf();
    });
  }

  protected override OnOpen(scene = 1, canGo = false): void {
    // Kept for the go button, whose handler is created before the scene is known.
    this.scene = scene;
    const row = GameModules.Config.FishSceneConfig?.[scene];
    // An unknown scene closes the window before anything is drawn.
    if (!row) {
      this.CloseSelf();
      return;
    }
    this.levelLab.text = text(FROM_LEVEL, row.cond);
    this.nameLab.text = text(row.name);
    this.bannerImg.source = row.miniBanner;
    this.fishList.dataProvider = show(row.fishes);
    this.relicList.dataProvider = show(row.relics);
    // canGo is false by default, so the caller has to ask for the button explicitly.
    Util.setIncludeInLayoutVisible(this.goBtn, canGo);
    // Starts after the labels, lists and button are set, so the showcase plays over finished
    // content.
    playShowcase([this.titleSp], this.sceneGroup, this.thingsGroup);
  }
}

export interface FishLevelTruckCell extends FishLevelTruckCellSkin {}
/** Relic of a scene, dimmed until the player has found it. */
export class FishLevelTruckCell extends ItemRenderer<{ id: number; isGet: boolean }> {
  protected override dataChanged(): void {
    const { id, isGet } = this.data;
    this.icon.data = { id, value: 0, notShowName: true };
    this.currentState = isGet ? 'normal' : 'notGet';
  }
}

interface FishLevelEntry {
  /**
   * attrs and rewards are optional, and the cell hides the list whose data is absent.
   */
  config: { name: number; fishes: number[]; attrs?: Attributes; rewards?: Stack[] };
  /**
   * Number of fish counted towards the set; the cell compares it with fishes.length.
   */
  value: number;
  isReceive: boolean;
}

export interface FishLevelCell extends FishLevelCellSkin {}
/** Row of a fish set: its fish, the player's progress, and the rewards. */
export class FishLevelCell extends ItemRenderer<FishLevelEntry> {
  protected override dataChanged(): void {
    const { config, value, isReceive } = this.data;
    const { name, fishes, attrs, rewards } = config;
    // Only ids are passed on, so these icons show the fish of the set without the player's
    // records.
    this.fishList.updateData(fishes.map((id) => ({ id })));
    this.nameLab.text = text(name);
    this.progressLab.text = `(${value}/${fishes.length})`;
    Util.setIncludeInLayoutVisible(this.attrList, !!attrs);
    this.attrList.updateData(attrLines(attrs));
    Util.setIncludeInLayoutVisible(this.rewardList, !!rewards);
    this.rewardList.updateData(rewards ?? []);
    this.claimBtn.visible = !isReceive;
    this.gotImg.visible = isReceive;
    // Grey until the value reaches the number of fish: with 4 of 5 it is grey, with 5 of 5 it is
    // not.
    Util.setGray(this.claimBtn, value < fishes.length);
  }
}
