import { MessageDef } from '../../core/bus/MessageDef';
import { DateUtils } from '../../core/dates/DateUtils';
import { System } from '../../core/ids';
import { GameModules } from '../../core/modules/GameModules';
import { ResDataPath } from '../../core/resources/ResDataPath';
import { text } from '../../core/text/words';
import { BaseEuiView } from '../../core/view/BaseEuiView';
import { ItemRenderer } from '../../core/view/ItemRenderer';
import type { DisplayObject } from '../../engine';
import { GameServer } from '../../net/clock/GameServer';
import type { Stack } from '../../ui/rows';
import { showStanding } from '../../ui/spine';
import { Deed, MULTIPLYING, showMultipliers } from '../../ui/values/multipliers';
import { openWindow } from '../../ui/windows';
import type { TowerRanking } from './messages';
import { sureFloor, TowerState } from './rules';

const FLOOR = 30035408; // 第{0}层
const REWARDS = 30035420; // 楼层奖励
const REWARD_OF = 30035419; // 第{0}层
const RANKING = 30020031; // 排名
const HELP = 19;
const AUTO = 319;

export interface ClimbingTowerMain extends ClimbingTowerMainSkin {}
/** The next floor with its opponent. */
export class ClimbingTowerMain extends BaseEuiView {
  private monsterAttrs: Record<number, number> | undefined;

  static override openCheck(showTip: unknown = true): boolean {
    return GameModules.UnlockSystem.isSystemUnlockTip(System.ClimbingTower, showTip !== false);
  }

  GetGuideTarget(): Record<number, DisplayObject> {
    return { 1: this.startBtn0 };
  }

  protected override initUI(): void {
    const { ClimbingTowerModel: model } = GameModules;
    const buttons = [this.startBtn0, this.startBtn1, this.startBtn2];
    for (const [i, button] of buttons.entries()) this._AddClick(button, () => model.onFighting(i + 1));
    this._AddClick(this.startBtn3, () => openWindow('ClimbingTowerSkillSelectionMain'));
    this._AddClick(this.rewardBtn, () => openWindow('ClimbingTowerReward'));
    // The player may have left before the reply.
    const showRanking = (ranking: TowerRanking) => this.m_IsOpen && openWindow('ClimbingTowerRank', ranking);
    this._AddClick(this.rankBtn, () => model.sendGetRankInfo(showRanking));
    this._AddClick(this.infoBtn, () => this.monsterAttrs && openWindow('ShowTotalAttrView', this.monsterAttrs));
    this._AddClick(this.autoBtn, () => openWindow('ClimbingTowerAutoPanel'));
    this.mWindowHelpId = HELP;
  }

  protected override OnOpen(): void {
    for (const type of MULTIPLYING)
      this.observe(`${MessageDef.ACTIVITY_INFO_UPDATE_TYPE}${type}`, this.showMultipliers);
    this.observe(MessageDef.CLIMBING_TOWER_INFO_UPDATE, this.updateViewUI);
    this.observe(MessageDef.CLIMBING_TOWER_SKILL_SELECT, this.setTowerState);
    this.observe(MessageDef.CLIMBING_TOWER_AUTO_SKILL_SELECT, this.setAuto);
    this.observe(MessageDef.GAME_SERVER_UPDATE_DAY, this.initViewUI);
    this.btnPreset.setSystem(System.ClimbingTower);
    this.initViewUI();
    this.showMultipliers();
  }

  private initViewUI(): void {
    this.timeLab.SetEndTime(Math.floor(DateUtils.getGMT8TodayEndTime(GameServer.serverTimeMilli) / 1000));
    this.setAuto();
    this.updateViewUI();
  }

  private updateViewUI(): void {
    const { ClimbingTowerModel: model, Config } = GameModules;
    const floor = model.getCurTowerLevel();
    const row = Config.TowerConfig?.[floor];
    if (!row) return;
    const monster = Config.MonsterConfig?.[row.monsterId];
    this.levelLab.text = text(FLOOR, floor);
    if (monster) {
      this.monsterAttrs = monster.monsterAttrs as Record<number, number>;
      this.nameLabel.text = text(monster.monsterName);
      showStanding(this.figure, ResDataPath.GetSpineShow(monster.monsterShow));
    }
    const isWon = floor <= model.getMaxTowerLevel();
    this.rewardList0.updateData(row.firstRewards.map((reward) => ({ ...reward, state: isWon ? 'get' : 'normal' })));
    this.rewardList1.updateData(row.rewards);
    this.attrPanel.updateInfo();
    this.setTowerState();
  }

  private setTowerState(): void {
    const state = GameModules.ClimbingTowerModel.getCurTowerState();
    const parts: [TowerState, DisplayObject][] = [
      [TowerState.Begin, this.startBtn0],
      [TowerState.GoOn, this.startBtn1],
      [TowerState.Again, this.startBtn2],
      [TowerState.Choose, this.startBtn3],
      [TowerState.Top, this.endLab],
    ];
    for (const [when, part] of parts) part.visible = when === state;
  }

  private setAuto(): void {
    const isShown = GameModules.UnlockSystem.isSystemUnlock(AUTO);
    this.autoBtn.visible = isShown;
    this.autoSpine.visible = isShown && GameModules.ClimbingTowerModel.towerInfo.autoSelect === 1;
  }

  private showMultipliers(): void {
    showMultipliers(Deed.ClimbingTower, { back: this.backOldMutlCell, found: this.rewardFindBackMutlCell });
  }
}

export interface ClimbingTowerRank extends ClimbingTowerRankSkin {}
/** Ranking by highest floor. */
export class ClimbingTowerRank extends BaseEuiView {
  protected override OnOpen(ranking: TowerRanking): void {
    this.commonWin.Title = text(RANKING);
    this.board.show(ranking, { scoreOf: ({ layer }) => layer, marksOwn: true });
  }
}

export interface ClimbingTowerRewardItem extends ClimbingTowerRewardItemSkin {}
/** Daily reward of a floor far below the player's best one. */
export class ClimbingTowerRewardItem extends ItemRenderer<{ level: number; rewards: Stack[]; done: boolean }> {
  protected override dataChanged(): void {
    const { level, rewards, done } = this.data;
    this.titleLab.text = text(REWARD_OF, level);
    this.list.updateData(rewards);
    this.doneImage.visible = done;
    this.unfinishedLab.visible = !done;
  }
}

export interface ClimbingTowerReward extends ClimbingTowerRewardSkin {}
/** All floors whose rewards are given without a fight. */
export class ClimbingTowerReward extends BaseEuiView {
  protected override OnOpen(): void {
    const { ClimbingTowerModel: model, Config } = GameModules;
    const sure = sureFloor(Config, model.getMaxTowerLevel());
    const rows = Object.values(Config.TowerRewardConfig ?? {}).flatMap((row) => row ?? []);
    this.commonWin.Title = text(REWARDS);
    this.list.updateData(rows.map(({ id, rewards }) => ({ level: id, rewards, done: id <= sure })));
    this.list.moveToIndex(Math.max(0, rows.filter(({ id }) => id <= sure).length - 1));
  }
}
