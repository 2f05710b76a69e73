/*
 * Runs the shared upgrade of the camp's ship in two steps: players donate wood, which becomes
 * records, and a tap on the records turns them into experience. IslandCampWelfarePanel draws
 * everything in UpdateContent(), and its animations end there too. While a build request and its
 * animation run, _hasExpClick blocks further taps and keeps the wood animation from redrawing too
 * early. IslandCampUseWoodPanel only selects wood and amount and passes them to a callback; the
 * remaining cells show records, wood and the table of levels.
 */
import { records } from '../../../core/config/rows';
import { FlyIconAnimHelper } from '../../../core/effects/FlyIconAnimHelper';
import { GameModules } from '../../../core/modules/GameModules';
import { ResDataPath } from '../../../core/resources/ResDataPath';
import { UserInfo } from '../../../core/session/UserInfo';
import { TextFlowUtils } from '../../../core/text/TextFlowUtils';
import { text, tip } from '../../../core/text/words';
import { UIUtils } from '../../../core/ui/UIUtils';
import { bounce } from '../../../core/util/animations';
import { BaseEuiView } from '../../../core/view/BaseEuiView';
import { BaseView } from '../../../core/view/BaseView';
import { ItemRenderer } from '../../../core/view/ItemRenderer';
import { escapeMarkup, type ItemTapEvent, storage, Tween } from '../../../engine';
import type { ReplyOf, RequestId } from '../../../net/protocol/messages';
import { showInColumns } from '../../../ui/columns';
import { classOf } from '../../../ui/entries/questions';
import type { Stack } from '../../../ui/rows';
import { glow, playOnce } from '../../../ui/spine';
import { openWindow } from '../../../ui/windows';
import { IslandPlayerState, Stage } from '../constants';
import { IslandMessageDef } from '../IslandMessageDef';
import { IslandUtil } from '../IslandUtil';
import type { CampInfo, WoodRecord } from '../messages';
import { Words } from '../words';
import { isEntranceShown } from './looks';

const HELP = 123;
/**
 * The first item is checked when the player has no wood at all; the second gives the picture for
 * the flying icons.
 */
const [SIMPLEST, FLYING] = [187, 189];
/**
 * A change in the number of one of these items updates the red point. The length also sets the
 * columns in the wood window.
 */
const WOODS = [187, 188, 189, 190];
const ICON = { width: 76, height: 76 };
const USE = 30090524; // 使用
const BUILT = 'effect_wdbh_upgrade_mp3';

/**
 * The row of a level holds the experience needed to leave it and the reward for reaching the next
 * one. At the highest level there is no row, and callers use this as the test for "can't grow".
 */
const shipRow = (level: number) => GameModules.Config.IslandSupplyShipConfig?.[level];

/** Unclaimed rewards for the levels of the ship. */
function waitingRewards({ lv, rewardCount }: CampInfo): Stack | undefined {
  // Row n pays for reaching level n + 1, so the unclaimed rows end at lv - 1. With lv 5 and
  // rewardCount 2 these are rows 3 and 4, the rewards for levels 4 and 5.
  const rewards = Array.from({ length: rewardCount }, (_, i) => shipRow(lv - rewardCount + i)?.rewards ?? []).flat();
  const last = rewards.at(-1);
  // One icon stands for the whole sum, so this relies on the rewards being the same item. Without
  // unclaimed rewards, last is undefined and so is the result.
  return last && { id: last.id, count: rewards.reduce((sum, { count }) => sum + count, 0) };
}

export interface IslandCampWelfareCell extends IslandCampWelfareCellSkin {}
/** A record of donated wood. */
export class IslandCampWelfareCell extends ItemRenderer<WoodRecord> {
  protected override dataChanged(): void {
    const { assist, woodId, playerName, exp } = this.data;
    // The name goes into text that generateTextFlow() parses as markup, so characters such as <
    // must be escaped or they would be read as tags.
    const given = text(Words.GaveWoodRecord, escapeMarkup(playerName), ResDataPath.GetItemNameById(woodId));
    this.descLabel.textFlow = TextFlowUtils.generateTextFlow(assist ? text(Words.SailorsWood) : given);
    // The record stores experience, so the number of pieces is calculated back: 60 experience at
    // 20 per piece gives 3. A missing or zero value becomes 1, which prevents a division by zero.
    const each = GameModules.Config.IslandBaseConfig?.woodAddExp[woodId] || 1;
    this.itemIcon.data = { id: woodId, count: Math.floor(exp / each), blockClick: true };
  }
}

export interface IslandCampWelfarePanel extends IslandCampWelfarePanelSkin {}
/** The ship that the members of a camp upgrade together. */
export class IslandCampWelfarePanel extends BaseView {
  static checkShowRedPoint(): boolean {
    const { campInfo, stage, state } = GameModules.IslandModel;
    const isFighting = stage === Stage.Fight && state !== IslandPlayerState.LoseCamp;
    if (!campInfo || !isFighting || !isEntranceShown()) return false;
    const canGrow = !!shipRow(campInfo.lv);
    // Wood counts whether it has been donated already or is still with the player, because both
    // leave something to do here.
    const hasWood = campInfo.record.length > 0 || GameModules.IslandModel.getWoodPool().length > 0;
    return !!waitingRewards(campInfo) || (canGrow && hasWood);
  }

  /** The displayed level. */
  private _campLv = 0;
  /** A request to use the collected wood is running. */
  private _hasExpClick = false;

  private get _expImgList() {
    return [this.expImg_0, this.expImg_1, this.expImg_2, this.expImg_3, this.expImg_4];
  }

  protected override childrenCreated(): void {
    super.childrenCreated();
    this._AddClick(this.giftBtn, () => openWindow('IslandTaskMainView', classOf('IslandPackPanel')));
    this._AddClick(this.useBtn, this.onClickWood);
    this._AddClick(this.groupReward, () => GameModules.IslandModel.requestCampLvReward());
    this._AddClick(this.helpBtn, () => openWindow(IslandCampLvUpDetailPanel));
    this._AddClick(this.buildBtn, this.onClickBuild);
    this._AddItemClick(this.list, this.onClickBuild);
    this.labDesc.text = text(Words.ShipHelp);
  }

  protected override OnOpen(): void {
    this._hasExpClick = false;
    this.UpdateContent();
    this.observe(IslandMessageDef.CAMP_INFO_UPDATE, this.UpdateContent);
    this.observe(IslandMessageDef.CAMP_LV_REWARD, this.UpdateContent);
    this.observe(IslandMessageDef.CAMP_USE_WOOD, this.flyWood);
    for (const id of WOODS) this.observe(`ITEM_CHANGE_${id}`, this.showWoodDot);
    const key = `IslandCampWelfarePanel_${UserInfo.UserID}_${UserInfo.ServerID}`;
    // The help opens by itself once per player and server on a device. This return ends OnOpen(),
    // so code that must run at each opening belongs above it.
    if (storage.getItem(key)) return;
    storage.setItem(key, '1');
    GameModules.UserTips.showHelpContent(HELP);
  }

  protected override OnClose(): void {
    // The reward tween starts itself again and again, so it has to be removed here or it would go
    // on after closing.
    Tween.removeTweens(this.groupReward);
    Tween.removeTweens(this.barSp);
    this.barSp.visible = false;
  }

  /**
   * Draws the whole page from the model and accepts taps on the build button again. The flag is
   * cleared before the check for camp info, so missing info can't leave the button blocked.
   */
  UpdateContent(): void {
    this._hasExpClick = false;
    const { campInfo: info, camp } = GameModules.IslandModel;
    if (!info) return;
    // Kept so that onBuildAnimEnd() can tell whether the reply brought a new level.
    this._campLv = info.lv;
    this.shipImg.source = `fanchuan_${IslandUtil.getShipShowLv(info.lv)}_png`;
    this.lvLabel.text = text(Words.ShipLevel, info.lv);
    this.imgFlag1.source = this.imgFlag2.source = `qi_${GameModules.IslandModel.getColorCamp(camp)}_png`;
    this.showBar(info.lv, info.exp);
    this.list.updateData(info.record);
    this.nullGr.visible = !info.record.length;
    UIUtils.setIncludeInLayoutVisible(this.buildBtn, info.record.length > 0);
    // Wood records alone are not enough for the red point: at the highest level nothing can be
    // built from them.
    UIUtils.ShowRedPoint(this.buildBtn, info.record.length > 0 && !!shipRow(info.lv));
    for (const image of this._expImgList) image.visible = info.record.length > 0;
    this.showWoodDot();
    this.updateRewardGroup();
  }

  /** At the highest level there is no row for the next one. */
  private showBar(level: number, exp: number): void {
    const row = shipRow(level);
    this.labMaxLv.visible = !row;
    UIUtils.setIncludeInLayoutVisible(this.useBtn, !!row);
    this.bar.labelDisplay!.visible = !!row;
    // Without a next level the bar is set to 1 of 1 and so looks full.
    this.bar.setProgress(row ? exp : 1, row?.exp ?? 1);
  }

  private showWoodDot(): void {
    UIUtils.ShowRedPoint(this.useBtn, GameModules.IslandModel.getWoodPool().length > 0);
  }

  private updateRewardGroup(): void {
    const { groupReward: group } = this;
    const { campInfo: info } = GameModules.IslandModel;
    const reward = info && waitingRewards(info);
    // Removes the running loop first. Otherwise each update of the page would add another one to
    // the same group.
    Tween.removeTweens(group);
    group.visible = !!reward;
    if (!reward) return;
    this.rewardImg.source = ResDataPath.GetImgByID(reward.id);
    this.rewardLabel.text = `${reward.count}`;
    UIUtils.ShowRedPoint(group, true);
    // Bounces, waits a second and calls this method again, which reads the model afresh. The loop
    // ends when no reward is left or when OnClose() removes the tween.
    bounce(group)
      .wait(1000)
      .call(() => this.updateRewardGroup());
  }

  // ---- wood

  private onClickWood(): void {
    const model = GameModules.IslandModel;
    const [first] = model.getWoodPool();
    if (!first) GameModules.ItemModel.checkItemEnough(SIMPLEST, 1);
    else
      openWindow(IslandCampUseWoodPanel, first.id, (id: number, count: number) => model.requestUseWood({ id, count }));
  }

  private get flying() {
    return { iconName: ResDataPath.GetImgByID(FLYING), ...ICON };
  }

  private flyWood(): void {
    const landed = (): void => {
      // If a build request is running, its own animation ends in UpdateContent(). Redrawing here
      // would clear _hasExpClick too early and allow a second request.
      if (this.m_IsOpen && !this._hasExpClick) this.UpdateContent();
    };
    FlyIconAnimHelper.onePosToOtherPos(this.woodStartPos, this.woodPos, { ...this.flying, num: 10, stack: 10 }, landed);
  }

  /**
   * Serves both the button and a tap on a record, so the event is not needed.
   */
  private onClickBuild(_event?: ItemTapEvent): void {
    const { campInfo } = GameModules.IslandModel;
    if (!campInfo || this._hasExpClick) return;
    if (!campInfo.record.length) {
      tip(Words.NoWoodRecords);
      return;
    }
    // Set before the request, so that a quick second tap is ignored. After success it stays set
    // until the animation has ended in UpdateContent().
    this._hasExpClick = true;
    // Allow the next tap also after a refusal or a lost connection.
    GameModules.IslandModel.requestCampExp(
      (reply) => this.m_IsOpen && this.flyExp(reply),
      () => {
        this._hasExpClick = false;
      },
    );
  }

  private flyExp({ lv, exp }: ReplyOf<typeof RequestId.islandBuildShip>): void {
    // The five images fly independently, and each calls done() at its end. Only the last one
    // brings the counter to 0 and continues.
    let left = this._expImgList.length;
    const done = (): void => {
      if (--left === 0 && this.m_IsOpen) this.onBuildAnimEnd(lv, exp);
    };
    for (const image of this._expImgList)
      FlyIconAnimHelper.onePosToOtherPos(image, this.expPos, { ...this.flying, num: 2, stack: 2 }, null, done);
  }

  private onBuildAnimEnd(level: number, exp: number): void {
    // _campLv still holds the level drawn last, so a difference means that the ship has grown.
    if (level !== this._campLv) void playOnce(this.spLvUpEff);
    this.showBar(level, exp);
    GameModules.SoundManager?.PlayEffect(BUILT);
    // The bar already shows the values of the reply; the rest of the page follows after the glow.
    // The panel can be closed during that time, hence the new check.
    void glow(this.barSp).then(() => this.m_IsOpen && this.UpdateContent());
  }
}

export interface IslandCampWoodCell extends IslandCampWoodCellSkin {}
/** A type of wood. */
export class IslandCampWoodCell extends ItemRenderer<Stack> {
  protected override dataChanged(): void {
    this.itemIcon.data = { ...this.data, blockClick: true };
    this.nameLabel.text = ResDataPath.GetItemNameById(this.data.id);
  }
}

export interface IslandCampUseWoodPanel extends CommonBuyItemPanelSkin {}
/** The player selects the type and amount of wood to donate. */
export class IslandCampUseWoodPanel extends BaseEuiView {
  private _selectId = 0;
  private _selectCallback: ((id: number, count: number) => void) | undefined;

  constructor() {
    super();
    // The window reuses the skin for buying items, so the skin is named explicitly; initUI() hides
    // the list of costs, as donating has no price.
    this.skinName = 'CommonBuyItemPanelSkin';
  }

  protected override initUI(): void {
    this.popAniTarget = this.commonWin;
    this.itemList.itemRenderer = IslandCampWoodCell;
    UIUtils.setIncludeInLayoutVisible(this.costList, false);
    this._AddItemClick(this.itemList, ({ item }: ItemTapEvent) => this.choose((item as Stack).id));
    this._AddClick(this.buyBtn, () => {
      // The amount is read before the window closes. It can be 0 if the selected wood is used up,
      // and then nothing is reported.
      const count = this.numInput.nowNum;
      this.CloseSelf();
      if (count > 0) this._selectCallback?.(this._selectId, count);
    });
  }

  protected override OnOpen(wood: number, done?: (id: number, count: number) => void): void {
    this._selectCallback = done;
    this.commonWin.Title = text(Words.GiveWood);
    this.buyBtn.label = text(USE);
    this.showPool();
    this.choose(wood);
  }

  protected override playerChanged(): void {
    this.showPool();
    // Keeps the player's selection and amount when his items change. choose() reduces the amount
    // if there is less wood now.
    this.choose(this._selectId, this.numInput.nowNum);
  }

  private showPool(): void {
    showInColumns(this.itemList, GameModules.IslandModel.getWoodPool(), WOODS.length);
  }

  private choose(id: number, count = 1): void {
    const pool = GameModules.IslandModel.getWoodPool();
    const maxNum = pool.find((wood) => wood.id === id)?.count ?? 0;
    this._selectId = id;
    // Wood that is no longer in the pool gives -1, which selects nothing.
    this.itemList.selectedIndex = pool.findIndex((wood) => wood.id === id);
    // The amount is kept between 1 and the stock: 8 wanted with 5 in stock gives 5. With an empty
    // stock minimum, maximum and start value are all 0.
    this.numInput.data = {
      initNum: Math.min(Math.max(1, count), maxNum),
      minNum: Math.min(1, maxNum),
      maxNum,
      isDark: true,
    };
  }
}

interface ShipLevel {
  id: number;
  exp: number;
  rewards: Stack;
}

export interface IslandCampLvUpDetailCell extends IslandCampLvUpDetailCellSkin {}
export class IslandCampLvUpDetailCell extends ItemRenderer<ShipLevel> {
  protected override dataChanged(): void {
    const { id, exp, rewards } = this.data;
    this.bgImg.visible = this.itemIndex % 2 === 0;
    // A row describes the step to the next level, so the row with id 4 is shown as level 5.
    this.lvLabel.text = text(Words.ShipLevel, id + 1);
    this.expLabel.text = `${exp}`;
    this.rewardImg.source = ResDataPath.GetImgByID(rewards.id);
    this.rewardLabel.text = `${rewards.count}`;
  }
}

export interface IslandCampLvUpDetailPanel extends IslandCampLvUpDetailPanelSkin {}
/** List of the ship's levels with conditions and rewards. */
export class IslandCampLvUpDetailPanel extends BaseEuiView {
  protected override initUI(): void {
    this.popAniTarget = this.commonWin;
  }

  protected override OnOpen(): void {
    this.commonWin.Title = text(Words.ShipLevels);
    this.list.updateData(records(GameModules.Config.IslandSupplyShipConfig));
  }
}
