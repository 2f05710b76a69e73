import { MessageDef } from '../../../core/bus/MessageDef';
import { records } from '../../../core/config/rows';
import { DateUtils } from '../../../core/dates/DateUtils';
import { GameModules } from '../../../core/modules/GameModules';
import { ResDataPath } from '../../../core/resources/ResDataPath';
import { say } from '../../../core/text/say';
import { text, tip } from '../../../core/text/words';
import { Util } from '../../../core/util/Util';
import { BaseEuiView } from '../../../core/view/BaseEuiView';
import { ItemRenderer } from '../../../core/view/ItemRenderer';
import type { DisplayObject } from '../../../engine';
import { GameServer } from '../../../net/clock/GameServer';
import { CostType } from '../../../ui/currency/CostItem';
import type { Stack } from '../../../ui/rows';
import { GameUtil } from '../../../ui/values/GameUtil';
import { openWindow } from '../../../ui/windows';
import { BuildingType, HomelandConst, SPEED_ADVERT } from '../HomelandConst';
import { starList } from '../rules';
import type { HomeResourceRow } from '../tables';
import { offerPack, rowOf, starCost, starRow } from './costs';

const TITLE = 30107050; // 建筑详情
const STARS = 30107048; // 星级
const COPIES = 30107052; // 可摆放数量
const LEVEL = 30107055; // 等级
const YIELD = 30107053; // 产量
const ROOM = 30107054; // 容量
const PER_HOUR = 30107056; // {0}/时
const NEXT_HOME_LEVEL = 30107057; // 洞府{0}级可继续升级
const TAKES = 30107058; // 升级需要{0}
const CAPPED = 30107146; // 请先提升洞府等级
const NO_WORKER = 30107121; // 没有空闲的工匠
const ADVERTS_USED_UP = 30107100; // 今日次数已用完
const USES_ANY = 30107136; // 将使用万能碎片升星：
const NOT_AGAIN = 30107137; // 本次登录不再提示
const SPEEDY = 6;
const HASTE = 300_000;
const BUILDING_HELP = 4;
const [GREEN, RED] = [0x2f8f5a, 0xd0453a];

/** A line of the table: what it is now, and what the next step makes of it. */
interface Line {
  name: string;
  left: string;
  right?: string;
  leftStar?: number;
  rightStar?: number;
}

export interface HomelandBuildingDetailItem extends HomelandBuildingDetailItemSkin {}
export class HomelandBuildingDetailItem extends ItemRenderer<Line> {
  protected override dataChanged(): void {
    const { name, left, right, leftStar, rightStar } = this.data;
    this.nameLab.text = name;
    this.leftLab.text = left;
    this.rightLab.text = right ?? '';
    this.arrowImg.visible = right !== undefined || rightStar !== undefined;
    this.leftStars.visible = leftStar !== undefined;
    this.rightStars.visible = rightStar !== undefined;
    if (leftStar !== undefined) this.leftStars.updateData(starList(leftStar));
    if (rightStar !== undefined) this.rightStars.updateData(starList(rightStar));
  }
}

export interface HomelandBuildingDetailView extends HomelandBuildingDetailViewSkin {}
/** One building: what it gives, and how to get, raise or hasten it. */
export class HomelandBuildingDetailView extends BaseEuiView {
  static BUILDING_STAR_UP_EXCHANGE_TIPS = true;

  private readonly model = GameModules.HomelandModel;
  private buildingId = 0;
  private idList: readonly number[] = [];
  private preview = false;

  protected override initUI(): void {
    this.popAniTarget = this.commonWin;
    const taps: [DisplayObject, () => void][] = [
      [this.activateBtn, () => this.onClickActiviate()],
      [this.starUpBtn, () => this.onClickStarUp()],
      [this.levelUpBtn, () => this.onClickLvUp()],
      [this.skipBtn, () => this.onClickSkip()],
      [this.adBtn, () => this.onClickAdSkip()],
      [this.helpBtn, () => this.model.sendBuildingSpeedUpAssist(this.buildingId)],
      [this.leftBtn, () => this.step(-1)],
      [this.rightBtn, () => this.step(1)],
    ];
    for (const [button, tap] of taps) this._AddClick(button, tap);
    for (const event of [MessageDef.HOMELAND_BUILDING_ACTIVATE, MessageDef.HOMELAND_BUILDING_INFO_UPDATE])
      this.observe(event, this.updateUI);
    this.observe(MessageDef.Guild_Assist_Update, this.updateUI);
    this.observe('Guild_Add_Record', this.updateUI);
    this.AddTimer(1000, 0, this.showTime);
  }

  protected override OnOpen(id: number, idList: readonly number[] | null = null, preview = false): void {
    Object.assign(this, { buildingId: id, idList: idList ?? [], preview });
    this.commonWin.Title = text(TITLE);
    this.updateUI();
  }

  private step(by: number): void {
    const next = this.idList[this.idList.indexOf(this.buildingId) + by];
    if (next === undefined) return;
    this.buildingId = next;
    this.updateUI();
  }

  GetGuideTarget(): Record<number, DisplayObject> {
    return { 1: this.activateBtn, 2: this.starUpBtn, 3: this.levelUpBtn };
  }

  // ---- what it shows

  private updateUI(): void {
    const { buildingId: id } = this;
    const row = rowOf(id);
    if (!row) return;
    const place = this.idList.indexOf(id);
    this.leftBtn.visible = place > 0;
    this.rightBtn.visible = place >= 0 && place < this.idList.length - 1;
    this.nameLab.text = ResDataPath.GetItemNameById(id);
    this.descLab.text = text(GameModules.Config.AssetsConfig?.[id]?.desc ?? 0);
    this.iconImg.source = row.icon;
    this.bgImg.source = HomelandConst.BUILDING_QUALITY_BG_RES[row.qualityId] ?? null;
    this.typeImg.source = HomelandConst.BUILDING_TYPE_RES[row.placeType[0]] ?? null;
    for (const part of [this.activateBtn, this.starUpBtn, this.levelUpBtn, this.waitGr, this.fullLab])
      part.visible = part.includeInLayout = false;
    this.costList.updateData([]);
    this.noteLab.text = '';
    this.noteLab.textColor = GREEN;
    if (row.type === BuildingType.NORMAL) this.showDecoration();
    else if (row.type === BuildingType.RESOURCE) this.showWorkshop();
    else this.list.updateData([], true);
  }

  private offer(button: DisplayObject, costs: readonly Stack[]): void {
    button.visible = button.includeInLayout = true;
    const prices = costs.map(({ id, count }) => ({ costType: CostType.Prop, costId: id, costCount: count }));
    this.costList.updateData(prices);
  }

  private showDecoration(): void {
    const { buildingId: id, model } = this;
    const row = rowOf(id)!;
    const level = model.getBuildingLevel(id);
    const star = Math.max(0, level);
    const next = level >= 0 && starRow(id, star + 1) ? star + 1 : undefined;
    const both = (name: string, valueAt: (at: number) => string): Line => ({
      name,
      left: valueAt(star),
      ...(next !== undefined && { right: valueAt(next) }),
    });
    const attributes = Object.keys(model.getBuildingBattleAttr(id, next ?? star)).map((attribute) =>
      both(
        Util.parseAttrName(Number(attribute)),
        (at) =>
          `+${GameUtil.formatAttrValue(attribute, Math.floor(model.getBuildingBattleAttr(id, at, true)[attribute] ?? 0))}`,
      ),
    );
    const names = GameModules.Config.HomelandBaseConfig?.attrName ?? {};
    const home = Object.entries(row.buildingAttrs).map(([attribute, value]) =>
      both(text(names[Number(attribute)]), (at) => `+${value + (row.buildingAttrsUp[attribute] ?? 0) * at}`),
    );
    this.list.updateData(
      [
        { name: text(STARS), left: '', leftStar: star, rightStar: next } satisfies Line,
        ...attributes,
        ...home,
        both(text(COPIES), (at) => `+${starRow(id, at)?.buildCounts ?? 0}`),
      ],
      true,
    );
    if (this.preview) return;
    if (level >= 0) {
      if (next !== undefined) this.offer(this.starUpBtn, starCost(id, true));
      else this.fullLab.visible = this.fullLab.includeInLayout = true;
    } else if (
      model.getHomelandLv() >= row.homelandLevel ||
      GameModules.ItemModel.checkItemsEnough(row.consumes, false)
    )
      this.offer(this.activateBtn, row.consumes);
    else {
      this.noteLab.text = text(row.text ?? 0, row.homelandLevel);
      this.noteLab.textColor = RED;
    }
  }

  private showWorkshop(): void {
    const { buildingId: id, model } = this;
    const { HomelandBuildngResourceConfig: all, HomelandPracticalityConfig, HomelandLevelConfig } = GameModules.Config;
    const level = model.getBuildingLevel(id);
    const [now, next] = [all?.[id]?.[level], all?.[id]?.[level + 1]];
    if (!now) return;
    const bonus = 1 + (HomelandPracticalityConfig?.[model.getPractivalLv()]?.materialUp?.[id] ?? 0) / 10_000;
    const both = (name: number, valueAt: (row: HomeResourceRow, at: number) => string): Line => ({
      name: text(name),
      left: valueAt(now, level),
      ...(next && { right: valueAt(next, level + 1) }),
    });
    this.list.updateData(
      [
        both(LEVEL, (_row, at) => String(at)),
        both(YIELD, ({ material }) => text(PER_HOUR, Math.floor(12 * material.count * bonus))),
        both(ROOM, ({ materialMax }) => String(materialMax)),
      ],
      true,
    );
    if ((model.getCollectInfo(id)?.upgradeTime ?? 0) > 0) {
      this.showWait();
      return;
    }
    if (!next) {
      this.fullLab.visible = this.fullLab.includeInLayout = true;
      return;
    }
    this.offer(this.levelUpBtn, now.consumes ?? []);
    const highest = HomelandLevelConfig?.[model.getHomelandLv()]?.buildingLevelMax ?? 0;
    if (level < highest) {
      const free = model.getWorkerCount() - model.getWorkerCountInUse();
      const workers = say('空闲工匠{0}/{1}', free, model.getWorkerCount());
      this.noteLab.text = `${text(TAKES, DateUtils.format_1(1000 * now.levelUpTime))}  ${workers}`;
      this.noteLab.textColor = free > 0 ? GREEN : RED;
    } else {
      const from = records(HomelandLevelConfig).find(({ buildingLevelMax }) => buildingLevelMax > level)?.level ?? 0;
      this.noteLab.text = `${text(NEXT_HOME_LEVEL, from)}(${model.getHomelandLv()}/${from})`;
      this.noteLab.textColor = RED;
    }
  }

  private showWait(): void {
    this.waitGr.visible = this.waitGr.includeInLayout = true;
    const guild = GameModules.AllianceModel;
    this.helpBtn.visible = this.helpBtn.includeInLayout =
      !!guild?.isHaveAlliance() && !guild.checkHaveAllianceAssist(BUILDING_HELP, this.buildingId);
    this.showTime();
  }

  private showTime(): void {
    const end = this.model.getCollectInfo(this.buildingId)?.upgradeTime ?? 0;
    if (!this.waitGr.visible || end <= 0) return;
    const left = Math.max(0, end - GameServer.serverTimeMilli);
    const total = 1000 * (this.model.getResBuildingCfg(this.buildingId)?.levelUpTime ?? 1);
    this.timeBar.labelFunction = () => DateUtils.format_1(left);
    this.timeBar.maximum = 100;
    this.timeBar.value = Math.max(0, 100 - (100 * left) / total);
    this.hasteLab.text = `${GameModules.ItemModel.GetItemCount(SPEEDY)}/${Math.ceil(left / HASTE)}`;
  }

  // ---- what the player does

  private onClickActiviate(): void {
    const costs = rowOf(this.buildingId)?.consumes ?? [];
    if (this.model.isBuildingUnlock(this.buildingId) || !GameModules.ItemModel.checkItemsEnough(costs)) return;
    this.model.sendActivateBuilding([this.buildingId]);
  }

  private onClickStarUp(): void {
    const { buildingId: id } = this;
    const costs = starCost(id, true);
    if (offerPack(costs) || !GameModules.ItemModel.checkItemsEnough(costs)) return;
    const any = GameModules.Config.HomelandBaseConfig?.qualityPiece[rowOf(id)?.qualityId ?? 0];
    const send = () => this.model.sendUpgradeBuilding(id);
    if (!HomelandBuildingDetailView.BUILDING_STAR_UP_EXCHANGE_TIPS || !costs.some((cost) => cost.id === any)) {
      send();
      return;
    }
    const checked = (isTicked: boolean): void => {
      HomelandBuildingDetailView.BUILDING_STAR_UP_EXCHANGE_TIPS = !isTicked;
    };
    openWindow('CostTipsView', text(USES_ANY), costs, send, text(NOT_AGAIN), checked);
  }

  private onClickLvUp(): void {
    const { buildingId: id, model } = this;
    const highest = GameModules.Config.HomelandLevelConfig?.[model.getHomelandLv()]?.buildingLevelMax ?? 0;
    const costs = model.getResBuildingCfg(id)?.consumes ?? [];
    if (model.getBuildingLevel(id) >= highest) tip(CAPPED);
    else if (!offerPack(costs) && GameModules.ItemModel.checkItemsEnough(costs)) {
      if (model.getWorkerCountInUse() >= model.getWorkerCount()) tip(NO_WORKER);
      else model.sendUpgradeBuilding(id);
    }
  }

  private onClickSkip(): void {
    const { buildingId: id } = this;
    const end = this.model.getCollectInfo(id)?.upgradeTime ?? 0;
    if (!GameModules.ItemModel.checkItemEnough(SPEEDY, 1)) return;
    openWindow('BoxLevelUpSkipView', end / 1000, (count: number) => {
      if (count > 0 && GameModules.ItemModel.GetItemCount(SPEEDY) >= count) this.model.sendBuildingSpeedUp(id, count);
    });
  }

  private onClickAdSkip(): void {
    const { AdModel } = GameModules;
    const { buildingId: id } = this;
    if (!AdModel?.getAdLastCount(SPEED_ADVERT)) tip(ADVERTS_USED_UP);
    else AdModel.showRewardAd(SPEED_ADVERT, () => this.model.sendBuildingSpeedUp(id, 0, 1), undefined, false, false);
  }
}
