/*
 * Shows a row of day tabs and the packs of the chosen day. A tap goes through choose, a data
 * update through draw, and both end in show, which stores the day, marks it as viewed and rebuilds
 * tabs and packs. The fields day and isSoldOutChosen carry the choice from one call to the next.
 */
import { dispatch } from '../../core/bus/MessageCenter';
import { MessageDef } from '../../core/bus/MessageDef';
import { text, tip } from '../../core/text/words';
import { ItemRenderer } from '../../core/view/ItemRenderer';
import type { ItemTapEvent } from '../../engine';
import { eventPage } from '../base/eventWindow';
import { ActivityCarnivalData } from './ActivityCarnivalData';
import { OPENING } from './rules';

const TAB = 30033523; // 礼包
const DAY = 30033500; // 第{0}天
const LOCKED = 30032754; // 还没到开放的日子

interface DayTab {
  day: number;
  isLock: boolean;
  allBuy: boolean;
  redPoint: boolean;
  isChosen: boolean;
}

export interface OpeningCelebrationShopTab extends OpeningCelebrationShopTabSkin {}
export class OpeningCelebrationShopTab extends ItemRenderer<DayTab> {
  protected override dataChanged(): void {
    if (!this.data) return;
    const { day, isLock, allBuy, redPoint, isChosen } = this.data;
    this.nameLab.text = text(DAY, day);
    this.lockImg.visible = isLock;
    // A locked day shows only the lock, even if isSoldOut is true for it, as it is for a day
    // without packs.
    this.finishImg.visible = allBuy && !isLock;
    this.redImg.visible = redPoint;
    this.currentState = isChosen ? 'down' : 'up';
  }
}

export interface OpeningCelebrationShop extends OpeningCelebrationShopPanelSkin {}
/** A gift for each day. Gifts of earlier days stay available. */
export class OpeningCelebrationShop extends eventPage<ActivityCarnivalData>({
  type: OPENING,
  events: ['Recharge_Info_Update', 'Shop_Buy_Item'],
}) {
  static override NAME = TAB;

  static checkShowRedPoint(): boolean {
    const data = ActivityCarnivalData.getRunning();
    return !!data && Object.keys(data.dayGiftMap).some((day) => data.isDayNew(Number(day)));
  }

  private day = 1;
  /** The player has selected a day whose gifts are sold out. */
  private isSoldOutChosen = false;

  constructor() {
    super();
    this.skinName = 'OpeningCelebrationShopPanelSkin';
  }

  protected override childrenCreated(): void {
    super.childrenCreated();
    this._AddItemClick(this.dayList, ({ item }: ItemTapEvent) => this.choose((item as DayTab).day));
  }

  protected override OnOpen(): void {
    // Reset before the base method runs, so that a draw from there starts with the first day.
    this.day = 1;
    this.isSoldOutChosen = false;
    super.OnOpen();
  }

  /** After the last purchase of a day, selects the first day with a remaining gift. */
  protected draw(data: ActivityCarnivalData): void {
    const isOpen = (day: number): boolean => data.isDayOpen(day) && !data.isSoldOut(day);
    const days = Object.keys(data.dayGiftMap).map(Number);
    // Integer keys come in ascending order, so find returns the earliest day with a pack left. If
    // there is none, the day stays as it is.
    this.show(data, this.isSoldOutChosen || isOpen(this.day) ? this.day : (days.find(isOpen) ?? this.day));
  }

  private choose(day: number): void {
    const { activity } = this;
    if (!activity || day === this.day) return;
    if (!activity.isDayOpen(day)) {
      tip(LOCKED);
      return;
    }
    // Keeps the next draw from leaving a sold-out day that the player picked; picking a day with
    // packs clears it again.
    this.isSoldOutChosen = activity.isSoldOut(day);
    this.show(activity, day);
  }

  private show(data: ActivityCarnivalData, chosen: number): void {
    // Compared before day is overwritten, or renew would never be true.
    const isOther = chosen !== this.day;
    this.day = chosen;
    // Marked before the tabs are built, because isDayNew reads the stored mark and the chosen tab
    // would otherwise keep its red dot.
    if (data.isDayNew(chosen)) {
      data.lookAt(chosen);
      dispatch(MessageDef.RED_POINT_UPDATE);
    }
    const days = Object.keys(data.dayGiftMap).map(Number);
    this.dayList.updateData(
      days.map(
        (day): DayTab => ({
          day,
          isLock: !data.isDayOpen(day),
          allBuy: data.isSoldOut(day),
          redPoint: data.isDayNew(day),
          isChosen: day === chosen,
        }),
      ),
    );
    this.list.replaceRows(data.packsOf(chosen), ({ shopId }) => shopId, { renew: isOther });
  }
}
