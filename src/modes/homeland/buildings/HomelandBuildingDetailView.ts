/*
 * Shows one building in a window and sends the player's requests for it: activating, adding stars,
 * levelling up, shortening the wait and collecting. A redraw hides the optional sections and then
 * turns on those that suit the building's type and level, so switching buildings, player changes
 * and bus events can share one path. Tap handlers check costs and limits again before the model
 * sends anything. Timers refresh the countdown and the stock between redraws. Star upgrades are
 * also gathered in a map until their effect ends or the window closes, and are then shown
 * together.
 */
import { MessageDef } from '../../../core/bus/MessageDef';
import { records } from '../../../core/config/rows';
import { DateUtils } from '../../../core/dates/DateUtils';
import { GameModules } from '../../../core/modules/GameModules';
import { ResDataPath } from '../../../core/resources/ResDataPath';
import { say } from '../../../core/text/say';
import { text, tip } from '../../../core/text/words';
import { Util } from '../../../core/util/Util';
import { BaseEuiView } from '../../../core/view/BaseEuiView';
import { type DisplayObject, parseMarkup, resources } from '../../../engine';
import { GameServer } from '../../../net/clock/GameServer';
import { RequestId } from '../../../net/protocol/messages';
import { CostType } from '../../../ui/currency/CostItem';
import { CommonDescPop } from '../../../ui/popups/bubbles/CommonDescPop';
import type { Stack } from '../../../ui/rows';
import { playOnce } from '../../../ui/spine';
import { GameUtil } from '../../../ui/values/GameUtil';
import { openWindow } from '../../../ui/windows';
import { BUILDING_PLACE_TYPE, BuildingType, HomelandConst, SPEED_ADVERT, WORKER } from '../HomelandConst';
import type { HomeBuildingRow, HomeResourceRow } from '../tables';
import { offerPack, owns, rowOf, starCost, starRow } from './costs';
import type { BondMember } from './details';
import { type BuildingLine, fixedLines, STARS, starLines } from './starTable';

const TITLE = 30107050; // 建筑详情
const LEVEL = 30107055; // 等级
const YIELD = 30107053; // 产量
const ROOM = 30107054; // 容量
const PER_HOUR = 30107056; // {0}/时
const NEXT_HOME_LEVEL = 30107057; // 家园{0}级可继续升级
const TAKES = 30107058; // 升级需要{0}
const CAPPED = 30107146; // 请先提升家园等级
const NO_WORKER = 30107121; // 工匠都在忙，等一处完工后再来
const ADVERTS_USED_UP = 30107100; // 今日次数已用完
const USES_ANY = 30107136; // 将使用万能碎片升星：
const NOT_AGAIN = 30107137; // 本次登录不再提示
const ON_LAND = 30107201; // 只能建在地上
const ON_WATER = 30107140; // 只能建在水上
const BOND = 30107211; // 羁绊{0}
/**
 * The item whose count is checked and passed on when the player shortens an upgrade.
 */
const SPEEDY = 6;
/**
 * Milliseconds of waiting that one such item stands for in the label. With 610,000 ms left, 2.03
 * is rounded up to 3 items.
 */
const HASTE = 300_000;
const BUILDING_HELP = 4;
const [GREEN, RED, DARK] = [0x2f8f5a, 0xd0453a, 0x3a332a];
const shows = Util.setIncludeInLayoutVisible;

/**
 * Merges with the class of the same name, which gives the skin's parts their types without
 * declaring them as fields.
 */
export interface HomelandBuildingDetailView extends HomelandBuildingDetailViewSkin {}
/** Details of a building, with buttons to buy, upgrade or accelerate it. */
export class HomelandBuildingDetailView extends BaseEuiView {
  /**
   * Static, so the choice outlasts this window. While true, a star upgrade that spends universal
   * pieces asks for confirmation first.
   */
  static BUILDING_STAR_UP_EXCHANGE_TIPS = true;

  private readonly model = GameModules.HomelandModel;
  private buildingId = 0;
  /**
   * The buildings that the arrows step through. If it is empty or lacks the current building, both
   * arrows are hidden.
   */
  private idList: readonly number[] = [];
  /**
   * For a decoration, leaves out the money, costs and buttons. It also makes the bond list start
   * open.
   */
  private preview = false;
  /** The list of buildings in the same bond is open. */
  private isRsnOpen = false;
  /** Upgraded buildings whose result is not displayed yet → stars before the first upgrade. */
  private readonly gains = new Map<number, number>();
  /** Number of star effects played. */
  private effects = 0;

  protected override initUI(): void {
    this.popAniTarget = this.commonWin;
    // Handlers read buildingId at the time of the tap, so they are bound once and still fit after
    // the window turns to another building.
    const taps: [DisplayObject, () => void][] = [
      [this.activateBtn, () => this.onClickActiviate()],
      [this.levelUpBtn, () => this.onClickLvUp()],
      [this.skipBtn, () => this.onClickSkip()],
      [this.adBtn, () => this.onClickAdSkip()],
      [this.helpBtn, () => this.model.sendBuildingSpeedUpAssist(this.buildingId)],
      [this.leftBtn, () => this.step(-1)],
      [this.rightBtn, () => this.step(1)],
      [this.bondHeadGr, () => this.openBond(!this.isRsnOpen)],
      [this.stockGr, () => this.collect()],
      [this.workerGr, () => this.explainWorkers()],
    ];
    for (const [button, tap] of taps) this._AddClick(button, tap);
    this._AddStep(this.starUpBtn, RequestId.homeUpgrade, this.onClickStarUp);
    // Turns to the tapped member and keeps the bond list open. A member outside idList is shown
    // without arrows.
    this._AddItemClick(this.bondList, ({ item }: { item: BondMember }) => {
      this.buildingId = item.id;
      this.openBond(true);
    });
    // The index is valid for placeType because updateUI fills the list from that array in the same
    // order.
    this._AddItemClick(this.typeList, ({ itemIndex }: { itemIndex: number }) => {
      const place = rowOf(this.buildingId)?.placeType[itemIndex];
      tip(place === BUILDING_PLACE_TYPE.WATER ? ON_WATER : ON_LAND);
    });
    for (const event of [MessageDef.HOMELAND_BUILDING_ACTIVATE, MessageDef.HOMELAND_BUILDING_INFO_UPDATE])
      this.observe(event, this.updateUI);
    // Guild news affects only the help section, so a full redraw is not needed.
    this.observe(MessageDef.Guild_Assist_Update, this.refreshHelpSkipBtn);
    this.observe('Guild_Add_Record', this.refreshHelpSkipBtn);
    this.observe(
      MessageDef.HOMELAND_BUILDING_VIEW_PLAY_EFF,
      (id: number, star: number) => void this.playStarUpEff(id, star),
    );
    // Keeps ticking whichever building is shown; showTime returns at once unless the waiting
    // section is visible.
    this.AddTimer(1000, 0, this.showTime);
    // The stock grows, and is empty after a collection.
    this.AddTimer(1000, 0, this.showStock);
  }

  protected override OnOpen(id: number, idList: readonly number[] | null = null, preview = false): void {
    // Replaces the whole state of the previous building, as OnResume comes through here too. The
    // gains stay, because their results are still to be displayed.
    Object.assign(this, { buildingId: id, idList: idList ?? [], preview, isRsnOpen: preview });
    this.commonWin.Title = text(TITLE);
    this.updateUI();
  }

  protected override playerChanged(): void {
    this.updateUI();
  }

  /** Shows another building when it is opened again. */
  protected override OnResume(id?: number, idList: readonly number[] | null = null, preview = false): void {
    if (id) this.OnOpen(id, idList, preview);
  }

  private step(by: number): void {
    // Beyond either end the lookup gives undefined, for example idList[-1] when stepping back from
    // the first building, and the window stays as it is.
    const next = this.idList[this.idList.indexOf(this.buildingId) + by];
    if (next === undefined) return;
    this.buildingId = next;
    this.updateUI();
  }

  GetGuideTarget(): Record<number, DisplayObject> {
    return { 1: this.activateBtn, 2: this.starUpBtn, 3: this.levelUpBtn };
  }

  // ---- contents

  private updateUI(): void {
    // Redraws the window for the current building. An id without a row leaves the old contents in
    // place.
    const { buildingId: id } = this;
    const row = rowOf(id);
    if (!row) return;
    const place = this.idList.indexOf(id);
    this.leftBtn.visible = place > 0;
    // The last building has no right arrow: with three ids, place 2 is not below 2. An id that is
    // not in the list has place -1 and fails the first test.
    this.rightBtn.visible = place >= 0 && place < this.idList.length - 1;
    this.nameLab.text = ResDataPath.GetItemNameById(id);
    this.descLab.textFlow = parseMarkup(text(GameModules.Config.AssetsConfig?.[id]?.desc ?? 0));
    this.showPicture(row);
    this.bgImg.source = HomelandConst.BUILDING_QUALITY_BG_RES[row.qualityId] ?? null;
    this.typeList.updateData(row.placeType.map((type) => HomelandConst.BUILDING_TYPE_RES[type] ?? ''));
    const sections = [this.activateBtn, this.starUpBtn, this.levelUpBtn, this.waitGr, this.fullLab, this.noteLab];
    const more = [this.attrList, this.moneyList, this.costList, this.bondGr, this.workerGr, this.stockGr];
    // The branches below only switch parts on. A new optional part must join one of these two
    // lists, or it would remain visible from the previous building.
    for (const part of [...sections, ...more]) shows(part, false);
    this.noteLab.textColor = GREEN;
    if (row.type === BuildingType.NORMAL) {
      this.showDecoration(row);
      this.showResonance();
    } else if (row.type === BuildingType.RESOURCE) this.showWorkshop();
    else this.list.updateData([]);
  }

  /** A building can have an animation instead of a picture. */
  private showPicture({ icon, spine, scale }: HomeBuildingRow): void {
    // An animation is used only if its picture is among the resources; otherwise the icon is
    // shown.
    const moves = !!spine && resources.has(`${spine}_png`);
    this.iconImg.visible = !moves;
    this.iconImg.source = icon;
    this.iconImg.scaleX = this.iconImg.scaleY = scale;
    this.spBuilding.visible = moves;
    // Redraws happen often, for instance when the player's data changes. Leaving early for the
    // same spine keeps the running animation from starting over.
    if (!moves || this.spBuilding.res === spine) return;
    this.spBuilding.res = spine;
    this.spBuilding.scaleX = this.spBuilding.scaleY = scale;
    this.spBuilding.setAnimation(0, 'a_1', true);
  }

  private say(words: string, color = GREEN): void {
    shows(this.noteLab, !!words);
    this.noteLab.text = words;
    this.noteLab.textColor = color;
  }

  /**
   * Shows a button with its price. Empty costs hide the price list but keep the button, which the
   * capped level-up relies on.
   */
  private offer(button: DisplayObject, costs: readonly Stack[]): void {
    shows(button, true);
    shows(this.costList, costs.length > 0);
    this.costList.updateData(costs.map(({ id, count }) => ({ costType: CostType.Prop, costId: id, costCount: count })));
  }

  private showMoney(items: readonly number[]): void {
    shows(this.moneyList, items.length > 0);
    this.moneyList.updateData(items.map((itemId) => ({ itemId, isHideAddBtn: true })));
  }

  private showDecoration(row: HomeBuildingRow): void {
    const { buildingId: id, model } = this;
    const level = model.getBuildingLevel(id);
    // A level below 0 means that the building is not owned yet. It is displayed with the values of
    // star 0.
    const star = Math.max(0, level);
    // Undefined at the highest star and for a building that is not owned, so the table then has no
    // right column.
    const next = level >= 0 && starRow(id, star + 1) ? star + 1 : undefined;
    const fixed = fixedLines(id);
    shows(this.attrList, fixed.length > 0);
    this.attrList.updateData(fixed);
    this.list.updateData([
      { name: text(STARS), isHead: true, leftStar: star, rightStar: next },
      ...starLines(id, star, next),
    ]);
    // The attributes above are part of a preview; money, costs and buttons are not.
    if (this.preview) return;
    if (level < 0) this.showActivate(row);
    else {
      this.showMoney([row.levelUpPiece, ...row.levelUpIds]);
      // Uses the same arguments as onClickStarUp, so the displayed price is the one that is
      // checked on a tap.
      if (next !== undefined) this.offer(this.starUpBtn, starCost(id, true));
      else shows(this.fullLab, true);
    }
  }

  private showActivate({ consumes, homelandLevel, text: words = 0 }: HomeBuildingRow): void {
    this.showMoney(consumes.map(({ id }) => id));
    // Either condition is enough: a player who already owns the pieces may activate the building
    // below the required home level.
    if (this.model.getHomelandLv() >= homelandLevel || owns(consumes)) this.offer(this.activateBtn, consumes);
    else this.say(text(words, homelandLevel), RED);
  }

  private showWorkshop(): void {
    const { buildingId: id, model } = this;
    const { HomelandBuildngResourceConfig: all, HomelandPracticalityConfig, HomelandLevelConfig } = GameModules.Config;
    const level = model.getBuildingLevel(id);
    // Rows are looked up by level. Without a row for the current level there is nothing to show;
    // without one for the next level the building is at its maximum.
    const [now, next] = [all?.[id]?.[level], all?.[id]?.[level + 1]];
    if (!now) {
      this.list.updateData([]);
      return;
    }
    // materialUp is in 1/10000, so 2500 gives 1.25. A material count of 10 is then displayed as 12
    // * 10 * 1.25 = 150 per hour.
    const bonus = 1 + (HomelandPracticalityConfig?.[model.getPractivalLv()]?.materialUp?.[id] ?? 0) / 10_000;
    // Builds a line with the current and the next value. At the highest level the spread adds
    // nothing, so the line has no right side.
    const both = (name: number, valueAt: (row: HomeResourceRow, at: number) => string): BuildingLine => ({
      name: text(name),
      left: valueAt(now, level),
      ...(next && { right: valueAt(next, level + 1) }),
    });
    this.list.updateData([
      { ...both(LEVEL, (_row, at) => String(at)), isHead: true },
      { ...both(YIELD, ({ material }) => text(PER_HOUR, Math.floor(12 * material.count * bonus))), hasTips: true },
      both(ROOM, ({ materialMax }) => String(materialMax)),
    ]);
    shows(this.stockGr, true);
    this.showStock();
    // During an upgrade the table and stock stay visible, but the countdown takes the place of the
    // workers, costs and level-up button.
    if ((model.getCollectInfo(id)?.upgradeTime ?? 0) > 0) {
      this.showLvUpWait();
      return;
    }
    if (!next) {
      shows(this.fullLab, true);
      return;
    }
    this.showWorkers();
    const highest = HomelandLevelConfig?.[model.getHomelandLv()]?.buildingLevelMax ?? 0;
    const isAllowed = level < highest;
    const costs = now.consumes ?? [];
    // At the cap the button stays, grey and without a price, because a tap on it still explains
    // that the home level must rise first.
    this.offer(this.levelUpBtn, isAllowed ? costs : []);
    this.levelUpBtn.tint = isAllowed ? 0xffffff : 0xa0a0a0;
    if (isAllowed) {
      this.showMoney(costs.map((cost) => cost.id));
      // levelUpTime is in seconds, while the formatter is given milliseconds.
      this.say(text(TAKES, DateUtils.format_1(1000 * now.levelUpTime)));
    } else {
      // Finds the first home level that permits more, which relies on the rows being in ascending
      // order. At building level 10, with caps of 10 for home level 2 and 15 for home level 3, it
      // gives 3.
      const from = records(HomelandLevelConfig).find(({ buildingLevelMax }) => buildingLevelMax > level)?.level ?? 0;
      this.say(`${text(NEXT_HOME_LEVEL, from)}(${model.getHomelandLv()}/${from})`, RED);
    }
  }

  private showStock(): void {
    const row = this.model.getResBuildingCfg(this.buildingId);
    // The timer also calls this for buildings that produce nothing; they have no row here.
    if (!row) return;
    const { material, materialMax } = row;
    const count = this.model.getNowResBuildingCount(this.buildingId);
    this.stockImg.source = ResDataPath.GetImgByID(material.id);
    this.stockLab.text = `${count}/${materialMax}`;
    this.stockLab.textColor = count >= materialMax ? GREEN : DARK;
    this.collectLab.visible = count > 0;
  }

  private showWorkers(): void {
    const all = this.model.getWorkerCount();
    const free = all - this.model.getWorkerCountInUse();
    shows(this.workerGr, true);
    this.workerLab.text = `${free}/${all}`;
    this.workerLab.textColor = free > 0 ? GREEN : RED;
  }

  private showLvUpWait(): void {
    const { AdModel } = GameModules;
    shows(this.waitGr, true);
    // Hides the parent, so that what surrounds the button disappears with it when there are no
    // adverts.
    shows(this.adBtn.parent, !!AdModel?.hasAdverts());
    this.adLab.text = say('今日还有{0}次', AdModel?.getAdLastCount(SPEED_ADVERT) ?? 0);
    this.refreshHelpSkipBtn();
    // Fills the bar at once instead of at the next tick. It must follow the line that shows
    // waitGr, because showTime does nothing while that is hidden.
    this.showTime();
  }

  private refreshHelpSkipBtn(): void {
    const guild = GameModules.AllianceModel;
    const isMember = !!guild?.isHaveAlliance();
    // The guild is asked only for members. For others both the button and the label that replaces
    // it after a request are hidden.
    const hasAsked = isMember && guild.checkHaveAllianceAssist(BUILDING_HELP, this.buildingId);
    shows(this.helpGr, isMember);
    this.helpBtn.visible = isMember && !hasAsked;
    this.askedLab.visible = hasAsked;
  }

  private showTime(): void {
    const end = this.model.getCollectInfo(this.buildingId)?.upgradeTime ?? 0;
    if (!this.waitGr.visible || end <= 0) return;
    // Stays at 0 when the end has passed but the model still holds the old end time.
    const left = Math.max(0, end - GameServer.serverTimeMilli);
    const total = 1000 * (this.model.getResBuildingCfg(this.buildingId)?.levelUpTime ?? 1);
    // Set again on each tick, because the function captures the time left at that moment.
    this.timeBar.labelFunction = () => DateUtils.format_1(left);
    this.timeBar.maximum = 100;
    // The elapsed share in percent: with 150 of 600 seconds left the bar is at 75. A wait longer
    // than the configured time is shown as 0.
    this.timeBar.value = Math.max(0, 100 - (100 * left) / total);
    this.hasteLab.text = `${GameModules.ItemModel.GetItemCount(SPEEDY)}/${Math.ceil(left / HASTE)}`;
  }

  // ---- bond

  private openBond(isOpen: boolean): void {
    this.isRsnOpen = isOpen;
    this.updateUI();
  }

  private showResonance(): void {
    const bond = records(GameModules.Config.HomelandBondConfig).find(({ buildings }) =>
      buildings.includes(this.buildingId),
    );
    // A building without a bond, or whose bond has no attributes, keeps the section hidden as
    // updateUI left it.
    if (!bond || !Object.keys(bond.attrs).length) return;
    // A member's progress compares the owned number of its first activation item with the number
    // needed. Without such an item both are 0.
    const members = bond.buildings.map((id): BondMember => {
      const [piece] = rowOf(id)?.consumes ?? [];
      const isUnlock = this.model.isBuildingUnlock(id);
      return {
        id,
        isUnlock,
        progMax: piece?.count ?? 0,
        progVal: piece ? GameModules.ItemModel.GetItemCount(piece.id) : 0,
      };
    });
    const own = members.filter(({ isUnlock }) => isUnlock).length;
    const isWhole = own === members.length;
    shows(this.bondGr, true);
    this.bondLab.text = text(bond.name);
    const count = `<font color=${isWhole ? GREEN : RED}>(${own}/${members.length})</font>`;
    this.bondProgressLab.textFlow = parseMarkup(text(BOND, count));
    // The attributes stay dimmed until the whole bond is owned, so 2 of 3 members still gives 0.6.
    this.bondAttrLab.alpha = isWhole ? 1 : 0.6;
    this.bondAttrLab.text = Object.entries(bond.attrs)
      .map(([id, value]) => `${Util.parseAttrName(Number(id))}+${GameUtil.formatAttrValue(id, value)}`)
      .join(' ');
    this.arrowImg.rotation = this.isRsnOpen ? -90 : 90;
    shows(this.bondList, this.isRsnOpen);
    this.bondGr.height = this.isRsnOpen ? 204 : 56;
    this.bondList.updateData(members);
  }

  /** Plays the effect of a new star, then shows the changed attributes. */
  private async playStarUpEff(id: number, star: number): Promise<void> {
    // A quick second upgrade replaces the running effect. The result then shows both.
    if (!this.gains.has(id)) this.gains.set(id, star);
    // Only the latest run may show the result. After two quick upgrades the first run holds 1
    // while effects is 2, so it ends silently and the second one reports both.
    const turn = ++this.effects;
    GameModules.SoundManager?.PlayEffect('effect_realmWin_mp3');
    // The player may have turned to another building before the reply.
    if (id === this.buildingId) await playOnce(this.starSp);
    if (turn === this.effects) this.showGains();
  }

  private showGains(): void {
    // The new star is read only now. If 2 was stored and the model has reached 4 meanwhile, one
    // entry from 2 to 4 is shown.
    const gains = [...this.gains].map(([id, leftLv]) => ({ id, leftLv, rightLv: this.model.getBuildingLevel(id) }));
    // Cleared before the display, so closing the window and the end of the effect cannot report
    // the same stars twice. With nothing pending, showStars receives an empty list.
    this.gains.clear();
    this.model.showStars(gains);
  }

  /** A player who leaves during the effect still sees the result. */
  protected override OnClose(): void {
    this.showGains();
  }

  // ---- actions

  private collect(): void {
    // An empty stock sends no request.
    if (this.model.getNowResBuildingCount(this.buildingId) > 0) this.model.sendHomelandCollect(this.buildingId);
  }

  private explainWorkers(): void {
    const row = GameModules.Config.AssetsConfig?.[WORKER];
    if (row) CommonDescPop.show({ titleText: text(row.name), descText: text(row.desc), bindNode: this.workerGr });
  }

  private onClickActiviate(): void {
    const costs = rowOf(this.buildingId)?.consumes ?? [];
    // The home level is not compared here, since showActivate has already decided whether the
    // button appears. Ownership and costs are checked again at the tap.
    if (this.model.isBuildingUnlock(this.buildingId) || !GameModules.ItemModel.checkItemsEnough(costs)) return;
    this.model.sendActivateBuilding([this.buildingId]);
  }

  private onClickStarUp(): void {
    const { buildingId: id } = this;
    const costs = starCost(id, true);
    // If offerPack returns true the tap ends here, and neither the item check nor the request
    // follows.
    if (offerPack(costs) || !GameModules.ItemModel.checkItemsEnough(costs)) return;
    // The universal piece for this building's quality. If there is none, no cost can match it and
    // the upgrade is sent without asking.
    const any = GameModules.Config.HomelandBaseConfig?.qualityPiece[rowOf(id)?.qualityId ?? 0];
    const send = () => this.model.sendUpgradeBuilding(id);
    if (!HomelandBuildingDetailView.BUILDING_STAR_UP_EXCHANGE_TIPS || !costs.some((cost) => cost.id === any)) {
      send();
      return;
    }
    // Ticking the box switches the question off for later upgrades, and an unticked box switches
    // it on again.
    const checked = (isTicked: boolean): void => {
      HomelandBuildingDetailView.BUILDING_STAR_UP_EXCHANGE_TIPS = !isTicked;
    };
    openWindow('CostTipsView', text(USES_ANY), costs, send, text(NOT_AGAIN), checked);
  }

  private onClickLvUp(): void {
    const { buildingId: id, model } = this;
    // The same cap as in showWorkshop. A missing row gives 0, which blocks even a building at
    // level 0.
    const highest = GameModules.Config.HomelandLevelConfig?.[model.getHomelandLv()]?.buildingLevelMax ?? 0;
    const costs = model.getResBuildingCfg(id)?.consumes ?? [];
    // The cap is tested first, so a player whose home level is too low is not offered packs for an
    // upgrade that cannot start.
    if (model.getBuildingLevel(id) >= highest) tip(CAPPED);
    else if (!offerPack(costs) && GameModules.ItemModel.checkItemsEnough(costs)) {
      // Workers are checked last: with 2 of 2 in use the player gets a tip and nothing is sent.
      if (model.getWorkerCountInUse() >= model.getWorkerCount()) tip(NO_WORKER);
      else model.sendUpgradeBuilding(id);
    }
  }

  private onClickSkip(): void {
    const { buildingId: id } = this;
    const end = this.model.getCollectInfo(id)?.upgradeTime ?? 0;
    if (!GameModules.ItemModel.checkItemEnough(SPEEDY, 1)) return;
    // The window is given the end time in seconds. The callback keeps the id from the tap, so the
    // items go to that building even if another one is displayed by then.
    openWindow('BoxLevelUpSkipView', end / 1000, (count: number) => {
      // The stock is counted again, as it may have changed while the window was open. A count of 0
      // sends nothing.
      if (count > 0 && GameModules.ItemModel.GetItemCount(SPEEDY) >= count) this.model.sendBuildingSpeedUp(id, count);
    });
  }

  private onClickAdSkip(): void {
    const { AdModel } = GameModules;
    const { buildingId: id } = this;
    // A missing advert model and a used-up daily number lead to the same tip. Otherwise the
    // request is sent from the advert's callback, with 0 as the number of items.
    if (!AdModel?.getAdLastCount(SPEED_ADVERT)) tip(ADVERTS_USED_UP);
    else AdModel.showRewardAd(SPEED_ADVERT, () => this.model.sendBuildingSpeedUp(id, 0, 1), undefined, false, false);
  }
}
