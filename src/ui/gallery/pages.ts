/*
 * Holds the gallery pages for items, buttons, progress bars, lists and charts, plus two list cells
 * that pass their data on to an icon. Each page fills its skin's widgets in OnOpen, mostly from
 * the ten shared sample items. GalleryBars keeps state of its own: one value that drives several
 * bars, and a trail that follows a moving comet. Pages that add widgets in code empty the
 * container first, so opening again does not duplicate them.
 */
import { UIUtils } from '../../core/ui/UIUtils';
import { BaseView } from '../../core/view/BaseView';
import { GameServer } from '../../net/clock/GameServer';
import { type Radar, RadarBGType, RadarData } from '../charts';
import { CostType, CurrencyItem, type CurrencyItemData } from '../currency';
import { TrailRenderer } from '../effects';
import type { ItemIcon } from '../items';
import { AutoRollListController, CirculateItemRenderer, ListPageBtnController } from '../lists';
import { CountDownLabel, CountDownLabel2, GoldFlyEff } from '../progress';
import { SkillDetailType } from '../skills';
import { MultipleTicketData, MultipleTicketDataMgr, TicketCostType } from '../trade';

const FIRST = 990001;
/** Sample mode used only by the gallery. */
const TICKETS = 99;
const ids = Array.from({ length: 10 }, (_, i) => FIRST + i);
/**
 * Counts are powers of ten from 1 to 1,000,000,000, so each item shows a number one digit longer
 * than the one before.
 */
const things = ids.map((id, i) => ({ id, count: 10 ** i }));

export interface GalleryItems extends GalleryItemsSkin {}
export class GalleryItems extends BaseView {
  static override NAME = '道具';

  protected override OnOpen(): void {
    this.qualityList.updateData(things);
    this.markList.updateData([
      { id: FIRST, count: 1, show: 1 },
      { id: FIRST + 1, count: 20, state: 'get' },
      { id: FIRST + 2, count: 3, isDouble: true },
      { id: FIRST + 3, count: 3, isSpec: true },
      { id: FIRST + 4, count: 3, isEx: true },
      { id: FIRST + 5, count: 3, give: 1 },
      { id: FIRST + 6, count: 3, isReturn: true },
      { id: FIRST + 10, count: 12_345_678 },
      { id: FIRST + 11, count: 2 },
      { id: 80305, count: 1, isShake: true, show: 1 },
    ]);
    this.describedList.updateData([{ id: FIRST + 9, count: 1 }]);
    // Only the third of the five is selected.
    this.selectList.updateData(ids.slice(0, 5).map((id, i) => ({ id, isSelect: i === 2 })));
    // Base for most rows below. It is spread first, so a row's own fields win: the second row has
    // quality 5 rather than 4.
    const skill = { id: FIRST, skillType: SkillDetailType.Skill, quality: 4, isShowName: true };
    this.skillList.updateData([
      { ...skill, showLevel: 12 },
      { ...skill, id: FIRST + 1, quality: 5, isNew: true, type: 1 },
      { ...skill, id: FIRST + 2, quality: 6, isSelect: true, skillType: SkillDetailType.cpSkill },
      { ...skill, isLock: true, tipLab: '30级解锁' },
      { id: 11, skillType: SkillDetailType.Mount, quality: 3, showLevel: 2 },
      { ...skill, tag: 1, isUpArrow0: true },
      { id: 0, skillType: SkillDetailType.Mount },
    ]);
  }
}

export interface GalleryButtons extends GalleryButtonsSkin {}
export class GalleryButtons extends BaseView {
  static override NAME = '按钮';

  protected override OnOpen(): void {
    this.autoBtn.setAutoStatus(false);
    this.autoBtn2.setAutoStatus(true);
    UIUtils.ShowRedPoint(this.redBtn, true);
    UIUtils.ShowRedPointAndPointNum(this.countBtn, [
      { icon: 'item_coin', num: 12, isShow: true },
      { icon: 'item_coin', num: 3, isShow: true },
    ]);
    const currencies: CurrencyItemData[] = [
      { itemId: 1, isHideAddBtn: true },
      { itemId: 2, fixCount: 99_999 },
      { itemId: 10 },
      { itemId: FIRST + 10 },
    ];
    this.currencies.removeChildren();
    // addChild returns the item it was given, so data is set on the new CurrencyItem.
    for (const data of currencies) this.currencies.addChild(new CurrencyItem()).data = data;
    // Both lists receive this same array, so their cells show the same cases: a plain price, a
    // count of zero, a very large count, real money and free.
    const costs = [
      { costType: CostType.Prop, costId: 1, costCount: 100 },
      { costType: CostType.Prop, costId: 2, costCount: 0 },
      { costType: CostType.Prop, costId: FIRST + 10, costCount: 99_999_999, isShowBg: true },
      { costType: CostType.RMB, costCount: 648 },
      { costType: CostType.FREE },
    ];
    this.costList.updateData(costs);
    this.costList2.updateData(costs);
    this.showTickets();
  }

  private showTickets(): void {
    const costTickets = [{ id: 1, count: 10 }];
    const looks = { type: TICKETS, costTickets, multipeMax: 3, costType: TicketCostType.All };
    // The buttons are given only the type number, so the ticket data is registered under that type
    // before they are initialised. This runs on each opening with the same type.
    MultipleTicketDataMgr.ins().add({ ...looks, cls: MultipleTicketData });
    this.multipleBtn.init(TICKETS);
    this.challengeBtn.init(TICKETS);
  }
}

export interface GalleryBars extends GalleryBarsSkin {}
export class GalleryBars extends BaseView {
  static override NAME = '进度';
  private value = 25;
  private trail: TrailRenderer | undefined;

  protected override OnOpen(): void {
    // The trail is created once and reused on later openings. Index 1 puts it just above the
    // group's first child.
    if (!this.trail) {
      this.trail = this.trailGroup.addChildAt(new TrailRenderer(), 1);
      this.trail.init(656, 160, 400, 400);
    }
    // Started only after the trail exists, because fly uses it without a check.
    this.AddTimer(16, 0, this.fly);
    this.nodeBar.data = { nodeNum: 5, progressBarSkin: 'NodeBarSkin', nodeSkin: 'NodeSkin' };
    // The handler reads the value at the moment of the click, so repeated clicks add up from the
    // current position.
    this.AddClick(this.moreBtn, () => this.show(this.value + 25));
    this.AddClick(this.lessBtn, () => this.show(this.value - 25));
    this.AddClick(this.coinBtn, this.throwCoins);
    // Replaces the field's starting value, so each opening begins at 50. It comes after nodeBar
    // has its data, since show also sets that bar's value.
    this.show(50);
    this.countdowns.removeChildren();
    const { TIMETEXT_TYPE_MMSS, TIMETEXT_TYPE_ONLYSS, TIMETEXT_TYPE_DDHH_HHMMSS, TIMETEXT_TYPE_HHMMSS } =
      CountDownLabel;
    for (const type of [TIMETEXT_TYPE_MMSS, TIMETEXT_TYPE_ONLYSS, TIMETEXT_TYPE_DDHH_HHMMSS, TIMETEXT_TYPE_HHMMSS]) {
      // A format constant equal to 0 gets the second label class; the others get the first.
      const label = this.countdowns.addChild(type ? new CountDownLabel() : new CountDownLabel2());
      label.SetTextFormat('剩余时间 {0}');
      // Every label gets the same time left, so the formats can be compared side by side.
      label.SetEndTime(GameServer.serverTime + 90_000, type);
    }
  }

  private show(value: number): void {
    // Limits the value to 0 to 100: from 50, a third click on the plus button still leaves 100.
    this.value = Math.max(0, Math.min(100, value));
    this.bar.iValue = this.value;
    // The second bar shows two values at once: at 75 its first is 37.5 and its second 75.
    this.bar2.iValue = this.value / 2;
    this.bar2.iValue2 = this.value;
    this.nodeBar.value = this.value;
  }

  /** Moves the comet along a horizontal figure eight. */
  private fly(): void {
    const { comet, trailGroup, trail } = this;
    // Taken from the clock, not counted per tick, so a late tick makes the comet jump ahead
    // instead of slowing down. One full loop takes 2π * 400, about 2513 ms.
    const turn = GameServer.serverTimeMilli / 400;
    comet.x = trailGroup.width / 2 + 240 * Math.sin(turn);
    // Twice the horizontal frequency makes the path cross itself in the middle. At a turn of π/2
    // the comet is 240 to the right and back at mid-height; at π/4 it is about 170 to the right
    // and 40 off the middle.
    comet.y = trailGroup.height / 2 + 40 * Math.sin(2 * turn);
    // The comet is placed in the group's coordinates, while the trail is given global ones, so the
    // point is converted first.
    const { x, y } = trailGroup.localToGlobal(comet.x, comet.y);
    // The assertion holds because OnOpen creates the trail before it adds the timer. The new point
    // goes in before the update, so the trail includes the current position.
    trail!.addPos(x, y);
    trail!.onUpdate();
  }

  private throwCoins(): void {
    const coins = new GoldFlyEff();
    coins.mSource = 'item_coin';
    coins.Play({ left: 200, right: 520, top: 700, bottom: 800 }, 80, 80);
  }
}

export interface GallerySlot extends GallerySlotSkin {}
export class GallerySlot extends CirculateItemRenderer {
  protected override dataChanged(): void {
    this.icon.data = this.data;
  }
}

export interface GalleryArchCell extends GalleryArchCellSkin {}
export class GalleryArchCell extends CirculateItemRenderer {
  /**
   * Only narrows the type and emits no field; with native class fields, a plain declaration would
   * reset the part to undefined after the base constructor.
   */
  declare icon: ItemIcon;

  protected override dataChanged(): void {
    this.icon.data = this.data;
  }
}

export interface GalleryLists extends GalleryListsSkin {}
export class GalleryLists extends BaseView {
  static override NAME = '列表';

  protected override OnOpen(): void {
    // The cell class is set before the data so that the carousel has it when the items arrive.
    this.carousel.itemRenderer = GallerySlot;
    this.carousel.updateData(things, true);
    this.AddClick(this.leftBtn, () => this.carousel.moveLeft());
    this.AddClick(this.rightBtn, () => this.carousel.moveRight());
    this.ring.updateData(things.slice(0, 6));
    this.tickerList.updateData(things);
    new AutoRollListController(this.ticker, 60, 20);
    this.pageList.updateData(things);
    // The flags run parallel to things, and only the last of the ten items is marked.
    new ListPageBtnController(this.pageList, this.pageLeftBtn, this.pageRightBtn, 104).m_RedList = things.map(
      (_, i) => i === 9,
    );
    // The cell class and the visible height are set before setData hands over the items.
    this.arch.itemRenderer = GalleryArchCell;
    this.arch.showHeight = 48;
    this.arch.setData(things, 600, 600);
  }
}

export interface GalleryCharts extends GalleryChartsSkin {}
export class GalleryCharts extends BaseView {
  static override NAME = '图表';

  protected override OnOpen(): void {
    const names = ['攻击', '防御', '生命', '速度', '会心', '闪避'];
    // Each call draws new random values from 30 up to just under 100, against a maximum of 100.
    const values = (count: number) =>
      names.slice(0, count).map((name) => new RadarData(name, 30 + Math.random() * 70, 100));
    // Sets up the background first, then adds one data shape. The count fixes both the number of
    // axes and the number of values, so the two always agree.
    const fill = (chart: Radar, count: number): void => {
      chart.init(
        { type: RadarBGType.Wire, wireCount: 4, outlineColor: 0xcdb98f, inlineColor: 0xe9dcc0 },
        count === 6 ? 160 : 130,
        count,
      );
      chart.createRadarRenderWithData(0x3e8e7e, 1, 3, 0x3e8e7e, 0.35, 0x286257, values(count));
    };
    fill(this.six, 6);
    // Adds a second shape over the one from fill, with its own random values, so two sets can be
    // compared on one chart.
    this.six.createRadarRenderWithData(0xdba544, 1, 3, 0xdba544, 0.35, 0xa26f1d, values(6));
    fill(this.five, 5);
    // The six indices match the six values, so a click gives every axis a new value.
    this.AddClick(this.changeBtn, () => this.six.updateRadarData(0, [0, 1, 2, 3, 4, 5], values(6), false));
  }
}
