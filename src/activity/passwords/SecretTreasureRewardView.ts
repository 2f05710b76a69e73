/*
 * Shows the prize classes of a chosen day and, once they are known, who won them. Rewards come
 * from `rewardsMap` and winners from `rankMap`; drawing joins the two by prize class. Choosing a
 * tab only changes the day and redraws, since the request for winners is not tied to a day. It is
 * sent on opening and repeated when the day changes.
 */
import { MessageDef } from '../../core/bus/MessageDef';
import { GameConst } from '../../core/constants/GameConst';
import { GameModules } from '../../core/modules/GameModules';
import { text } from '../../core/text/words';
import { ItemRenderer } from '../../core/view/ItemRenderer';
import { type ItemTapEvent, parseMarkup } from '../../engine';
import type { Stack } from '../../ui/rows';
import { eventWindow, Guard } from '../base/eventWindow';
import type { ActivitySecretTreasureData } from './ActivitySecretTreasureData';
import { showPassword } from './digits';
import type { Writer } from './messages';
import { PASSWORDS } from './rows';
import { headOf } from './SecretTreasureForecastListView';

const TITLE = 30033905; // 秘藏奖励
const DAY = 30033500; // 第{0}天
const AHEAD = 30033919; // 午夜揭晓口令，离它最近的人得奖
const DRAWN = 30033920; // 口令已经揭晓，奖励已由邮件寄给各人
const FLOOR = 30033909; // 其余的口令都有这份奖励
/** Prize class → text while there is no winner. */
export const SecretTreasureRewardTip: Record<number, number> = { 1: 30033928, 2: 30033929, 3: 30033930, 4: 30033931 }; // 留给离口令最近的人 / 留给离口令第二近的人 / 留给离口令第三近的人 / 留给离口令第四近的人
/**
 * Class of all passwords that are not among the winners, so it always shows a text, unlike the
 * classes for a single place.
 */
const LAST_TIER = 5;

interface DayTab {
  day: number;
  isSpecial: boolean;
  isShown: boolean;
}

export interface SecretTreasureRewardTab extends SecretTreasureRewardTabSkin {}
export class SecretTreasureRewardTab extends ItemRenderer<DayTab> {
  protected override dataChanged(): void {
    const { day, isSpecial, isShown } = this.data;
    this.dayLab.text = text(DAY, day);
    this.specialImg.visible = isSpecial;
    this.groundImg.source = isShown ? 'btn_gold_up_png' : 'btn_paper_up_png';
  }
}

interface Tier {
  /**
   * Prize class, counted from 1 for the closest password.
   */
  index: number;
  itemList: Stack[];
  /**
   * Absent before the draw and for a class without a winner.
   */
  playerInfo?: Writer;
}

export interface SecretTreasureRewardCell extends SecretTreasureRewardCellSkin {}
/** Row of a prize class with rewards and winner. */
export class SecretTreasureRewardCell extends ItemRenderer<Tier> {
  protected override dataChanged(): void {
    const { index, itemList, playerInfo } = this.data;
    this.tierImg.source = index ? `ui_tjzb_txt_baowu${index}` : '';
    // Only the first item of the class is displayed, even if it has several.
    this.itemIcon.data = itemList[0];
    this.infoGr.visible = !!playerInfo;
    // The last class keeps its text in any case; the others show it only as long as the place has
    // no winner.
    this.tipLab.visible = index === LAST_TIER || !playerInfo;
    this.tipLab.textFlow = parseMarkup(text(index === LAST_TIER ? FLOOR : (SecretTreasureRewardTip[index] ?? 0)));
    if (!playerInfo) return;
    this.headItem.data = headOf(playerInfo);
    this.nameLab.text = playerInfo.name || GameConst.NAMELESS;
    this.serverLab.text = playerInfo.serverName;
    this.ownImg.visible = playerInfo.dbid === GameModules.ActorModel.actorID;
    showPassword(this.digitList, playerInfo.score);
  }
}

export interface SecretTreasureRewardView extends SecretTreasureRewardViewSkin {}
/** Rewards and winners of each day. */
export class SecretTreasureRewardView extends eventWindow<ActivitySecretTreasureData>({
  type: PASSWORDS,
  guard: Guard.Known,
  end: 'oneDayMore',
}) {
  private day = 1;

  protected override initUI(): void {
    this._AddItemClick(this.tabList, ({ item }: ItemTapEvent) => {
      this.day = (item as DayTab).day;
      this.refresh();
    });
  }

  protected override OnOpen(day = 1): void {
    this.commonWin.Title = text(TITLE);
    // A day of 0 or less opens day 1.
    this.day = Math.max(1, day);
    // Reads `activity` anew at each call, because the same function runs again at a later change
    // of day.
    const ask = (): void => this.activity?.askForWinners();
    ask();
    super.OnOpen();
    this.observe(MessageDef.PLAYER_DAY_UPDATE, ask);
  }

  protected draw(data: ActivitySecretTreasureData): void {
    const { day } = this;
    // A day without rewards leaves the previous content in place.
    const rewards = data.rewardsMap[day];
    if (!rewards) return;
    this.tabList.updateData(
      data.getDayRows().map(({ index, isBigDay }): DayTab => {
        return { day: index, isSpecial: isBigDay === 1, isShown: index === day };
      }),
    );
    // The day before stays visible.
    this.scrollOnce(this.tabList, day, () => this.tabList.moveToIndex(day - 2));
    // Before the draw there is no entry, and the empty array gives each class a row without a
    // winner.
    const winners = data.rankMap[day] ?? [];
    this.list.updateData(
      Object.entries(rewards).map(([tier, itemList]): Tier => {
        // Keys of an object are strings, hence the conversion. Winners are ordered from the best
        // class and counted from 0, so class 1 takes `winners[0]` and class 4 takes `winners[3]`.
        // With four winners, class 5 finds none.
        return { index: Number(tier), itemList, playerInfo: winners[Number(tier) - 1] };
      }),
    );
    // Today still counts as ahead, because its number is drawn at midnight.
    this.tipLab.textFlow = parseMarkup(text(day >= data.curDay ? AHEAD : DRAWN));
  }
}
