/*
 * Lets the player pick a chapter and pay for a new life, or shows the character that was just
 * born. Messages from the model lead to draw, which switches the skin state and fills either the
 * chapter page through show or the newborn page through showNewborn. Whether round data exists
 * decides the page, except that a chapter update repeats the current one. The selected index is
 * shared by turn, show and go, and the flag for a running birth keeps later updates from spoiling
 * the animation.
 */
import { MessageDef } from '../../../core/bus/MessageDef';
import { GameModules } from '../../../core/modules/GameModules';
import { RedTrees } from '../../../core/red/trees';
import { say } from '../../../core/text/say';
import { text } from '../../../core/text/words';
import { TimerManager } from '../../../core/timers/TimerManager';
import { UIUtils } from '../../../core/ui/UIUtils';
import { BaseEuiView } from '../../../core/view/BaseEuiView';
import { CostType } from '../../../ui/currency/CostItem';
import { UserTips } from '../../../ui/popups/tips/UserTips';
import type { Stack } from '../../../ui/rows';
import { openWindow } from '../../../ui/windows';
import { showCharacter } from '../parts/figure';
import { REACH_SCORE } from '../texts';

const ZEST = 137;
const HELP = 84;
const WHITE = 0xffffff;
/**
 * About 867, the delay after which showNewborn replaces the birth animation with the standing
 * character.
 */
const BIRTH = (26 * 1000) / 30;

enum Phase {
  Choose = 1,
  Born = 2,
}

/**
 * Copies each reward before adding the state, so the config rows stay unchanged. Missing rewards
 * give an empty list.
 */
export const marked = (rewards: readonly Stack[] = [], isTaken = false) =>
  rewards.map((reward) => ({ ...reward, state: isTaken ? 'get' : 'normal' }));

/**
 * Merges with the class of the same name, which gives the view the typed parts of its skin.
 */
export interface RebornEntranceView extends RebornEntranceViewSkin {}
/** Start window: chapters with their rewards, or the newborn character. */
export class RebornEntranceView extends BaseEuiView {
  private _entranceType = Phase.Choose;
  /**
   * Position in _allLevels; -1 means that nothing is selected yet, and draw then picks the last
   * playable chapter.
   */
  private _chooseIndex = -1;
  private _canPlayLevelIds = [1];
  private _allLevels: number[] = [];
  private isBeingBorn = false;

  protected override initUI(): void {
    this._AddClick(this.leftBtn, () => this.turn(-1));
    this._AddClick(this.rightBtn, () => this.turn(1));
    this._AddClick(this.rewardBtn, () => openWindow('RebornSimReward'));
    this._AddClick(this.bookBtn, () => openWindow('RebornSimBagPanel'));
    this._AddClick(this.goBtn, this.go);
    this._AddClick(this.startBtn, this.startJourney);
    for (const button of [this.leaveBtn, this.closeBtn]) this._AddClick(button, this.CloseSelf);
    this._AddClick(this.helpBtn, () => UserTips.ins().showHelpContent(HELP));
  }

  protected override initRedTarget(): void {
    this.bindRedNode(RedTrees.RealmRedTree, 'RebornSim', this.rewardBtn);
  }

  protected override OnOpen(): void {
    const limit = GameModules.Config.AssetsRefreshConfig?.[ZEST]?.countMax;
    // Forgets the selection of the previous opening, so the window starts at the last playable
    // chapter again.
    this._chooseIndex = -1;
    this.currencyItem.data = { itemId: ZEST, limit, isShowTimeLabel: true };
    // Of the messages observed here, this is the one that plays the birth animation. The others
    // redraw without it, so a life that already exists appears at once.
    this.observe(MessageDef.REBORNSIM_ROUND_START, () => this.draw(Phase.Born, true));
    this.observe(MessageDef.REBORN_CHAPTER_INFO_UPDATE, () => this.draw(this._entranceType));
    for (const event of [MessageDef.INVEST_GAME_INFO_UPDATE, MessageDef.REBORNSIM_INFO_UPDATE])
      this.observe(event, this.drawNow);
    this.drawNow();
  }

  protected override OnClose(): void {
    // The birth timer has to go before the spine is disposed, because its callback draws on that
    // spine.
    TimerManager.ins().removeAll(this);
    this.roleShowSpine.Dispose();
  }

  private get life() {
    return GameModules.RebornSimModel.RebornSimManager.getRoundData();
  }

  private drawNow(): void {
    this.draw(this.life ? Phase.Born : Phase.Choose);
  }

  private draw(type: Phase, isNew = false): void {
    this._entranceType = type;
    this.currentState = type === Phase.Born ? 'start' : 'create';
    if (type === Phase.Born) this.showNewborn(isNew);
    else {
      const model = GameModules.RebornSimModel;
      this._canPlayLevelIds = model.getCanPlayLevelIds();
      this._allLevels = model.getAllLevelIds();
      // Updates keep the selected chapter.
      this.show(this._chooseIndex < 0 ? this._canPlayLevelIds.length - 1 : this._chooseIndex);
    }
  }

  private turn(by: number): void {
    // An index outside the list yields undefined, so the selection stays put at both ends.
    if (this._allLevels[this._chooseIndex + by] !== undefined) this.show(this._chooseIndex + by);
  }

  private show(index: number): void {
    this._chooseIndex = index;
    const { RebornSimModel: model, Config, RoleModel } = GameModules;
    // Chapter 1 stands in if the index has no chapter, for example -1 when no chapter is playable.
    const chapter = this._allLevels[index] ?? 1;
    const { dailyChapterReward = {}, rewardChapter = 0 } = model.rebornInfo ?? {};
    this.leftBtn.visible = index > 0;
    this.rightBtn.visible = index < this._allLevels.length - 1;
    const { dailyRewards, dailyRewardCount = 1 } = Config.RebornSimBaseConfig ?? {};
    // The map counts claims per chapter. With a limit of 1, { 1: 1 } marks the rewards of chapter
    // 1 as taken, while chapter 2 counts as 0 and stays open.
    this.rewardList0.updateData(marked(dailyRewards, (dailyChapterReward[chapter] ?? 0) >= dailyRewardCount));
    const row = Config.RebornSimChapterConfig?.[chapter];
    if (row) {
      this.rewardList1.updateData(marked(row.rewards, rewardChapter >= chapter));
      this.labRewardDesc1.text = text(REACH_SCORE, row.victoryScore);
      // Just the first cost is shown and checked; an empty list means that the chapter is free.
      const [cost] = row.rebornCost;
      this.costItem.initColor = WHITE;
      this.costItem.data = cost
        ? { costType: CostType.Prop, costId: cost.id, costCount: cost.count }
        : { costType: CostType.FREE };
      this.titleImg.source = row.titleIcon;
    }
    this.chapterLab.text = model.getChapterName(chapter);
    // A life in preparation is already paid for, so the cost disappears and the button continues
    // it. The button then stays coloured even on a chapter that is not playable.
    const { isPreparing } = this;
    UIUtils.setIncludeInLayoutVisible(this.costGr, !isPreparing);
    this.goBtn.label = isPreparing ? say('继续') : say('投胎');
    UIUtils.setGray(this.goBtn, !isPreparing && !this._canPlayLevelIds.includes(chapter));
    showCharacter(this.roleShowSpine, chapter, RoleModel.getSelfSex(), { action: 'm_stand_2', isUnknown: true });
  }

  /** Whether a new life is paid for, but its talents are not chosen yet. */
  private get isPreparing(): boolean {
    return !!GameModules.RebornSimModel.RebornSimManager.getInitData();
  }

  private go(): void {
    // Resuming comes first, because otherwise the player would pay for a second life while one is
    // waiting for its talents.
    if (this.isPreparing) {
      GameModules.RebornSimModel.openEntrance();
      return;
    }
    // The index belongs to _allLevels, so the playable chapters must be the first ones of that
    // list in the same order. Past their end the chapter is undefined, no row is found and nothing
    // starts.
    const chapter = this._canPlayLevelIds[this._chooseIndex];
    const row = GameModules.Config.RebornSimChapterConfig?.[chapter];
    const [cost] = row?.rebornCost ?? [];
    if (row && (!cost || GameModules.ItemModel.checkItemEnough(cost.id, cost.count)))
      GameModules.RebornSimModel.startNewGame(chapter);
  }

  private showNewborn(isNew: boolean): void {
    const { life } = this;
    // A chapter update repeats the current page, so this can run when there is no life to show.
    if (!life) return;
    this.nameItem.data = { type: life.race, name: life.nameStr };
    this.attrPanel.SetData(life.attr);
    this.elementPanel.SetData(life.attr);
    // Uses the life read at the start of this call, also when the timer runs it later.
    const show = (): void => {
      this.isBeingBorn = false;
      showCharacter(this.roleShowSpine, life.chapter, life.gender, { action: 'm_stand_2' });
    };
    if (!isNew) {
      // During the birth animation, a data update must not reveal the character.
      if (!this.isBeingBorn) show();
      return;
    }
    // Must be set before the timer starts, as updates arriving in the meantime check it.
    this.isBeingBorn = true;
    this.roleShowSpine.visible = false;
    this.birthSp.setAnimation(0, 'a_1', false);
    TimerManager.ins().doTimer(BIRTH, 1, show, this);
  }

  private startJourney(): void {
    openWindow('RebornSimTourPanel');
    this.CloseSelf();
  }
}
