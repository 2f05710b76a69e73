/*
 * Shows the daily tasks, the packs and the draw log of the season as lists. The task and pack
 * windows receive the activity data in draw and fill their lists from it. The log window is put
 * together by listWindow instead: logRows turns the reward ids of each log entry into stacks of
 * goods, and SeasonalDrawLogItem displays one such row.
 */
import { MessageDef } from '../../core/bus/MessageDef';
import { DateUtils } from '../../core/dates/DateUtils';
import { GameModules } from '../../core/modules/GameModules';
import { say } from '../../core/text/say';
import { text } from '../../core/text/words';
import { Util } from '../../core/util/Util';
import { ItemRenderer } from '../../core/view/ItemRenderer';
import { listWindow } from '../../ui/lists';
import { mergeStacks, type Stack } from '../../ui/rows';
import { eventWindow, Guard } from '../base/eventWindow';
import { taskListOf } from '../base/tables';
import { ActivitySeasonalLuckDrawData } from './ActivitySeasonalLuckDrawData';
import { packsOf } from './dots';
import { DRAW } from './rows';
import type { DrawLog } from './rules';

// List windows of the draws: tasks, packs and log.

export const CLOSED = 30034087; // 花会已经结束，下次再来吧
const LOG = 30034088; // 赏花记录
const ONE = 30034084; // 花苞绽放
const TEN = 30034085; // 花苞绽放十次
const CHOSEN = 30034102; // 四时轮奖励
const SECOND = 1000;
/** Number of different goods from which the icons are smaller. */
const MANY = 7;

/**
 * The interface merges with the class of the same name, so the parts of the skin are typed without
 * being declared as fields.
 */
export interface SeasonalDailyTaskPanel extends SeasonalDailyTaskPanelSkin {}
export class SeasonalDailyTaskPanel extends eventWindow<ActivitySeasonalLuckDrawData>({ type: DRAW, tip: CLOSED }) {
  private shownId = 0;

  protected override initUI(): void {
    this.popAniTarget = this.commonWin;
  }

  protected draw({ id }: ActivitySeasonalLuckDrawData): void {
    // The list is filled again only when the activity id changes; other updates of the same
    // activity leave it as it is.
    if (id !== this.shownId) this.tasks.show(taskListOf(id));
    this.shownId = id;
  }
}

export interface SeasonalPackagePanel extends SeasonalPackagePanelSkin {}
export class SeasonalPackagePanel extends eventWindow<ActivitySeasonalLuckDrawData>({
  type: DRAW,
  guard: Guard.SellingNow,
  tip: CLOSED,
  events: ['Recharge_Info_Update', 'Shop_Buy_Item'],
}) {
  protected override initUI(): void {
    this.popAniTarget = this.commonWin;
  }

  protected draw(data: ActivitySeasonalLuckDrawData): void {
    // The shop id is the key of a row, so it must be unique within the packs.
    this.list.replaceRows(packsOf(data), ({ shopId }) => shopId);
  }
}

interface LogRow extends DrawLog {
  goods: Stack[];
}

export interface SeasonalDrawLogItem extends SeasonalDrawLogItemSkin {}
export class SeasonalDrawLogItem extends ItemRenderer<LogRow> {
  protected override dataChanged(): void {
    const { time, count, rewards, goods } = this.data;
    // Rounds up to whole seconds, so 1,500 ms become 2. An entry that is ahead of the server time
    // counts as 0 seconds old.
    const ago = Math.max(0, Math.ceil((GameModules.GameServer.serverTimeMilli - time) / SECOND));
    this.timeLab.text = say('{0}前', DateUtils.getFormatBySecond(ago, DateUtils.TIME_FORMAT_4));
    // A negative count marks a wheel reward and is checked first, since such an entry also has a
    // single reward id.
    this.nameLab.text = text(count < 0 ? CHOSEN : rewards.length > 1 ? TEN : ONE);
    Util.setIncludeInLayoutVisible(this.petalGr, count > 0);
    this.petalLab.text = `×${count}`;
    // Seven different goods still get 0.66, eight get 0.5.
    this.rewardList.setScale(goods.length > MANY ? 0.5 : 0.66);
    this.rewardList.updateData(goods);
  }
}

function logRows(): LogRow[] {
  const data = ActivitySeasonalLuckDrawData.getActivityData();
  const logs = data?.getLogList() ?? [];
  // Without data the list of logs is empty, so the callback with `data!` does not run then.
  return logs.map((log) => ({
    ...log,
    goods: mergeStacks(log.rewards.flatMap((id) => data!.getRewardByRewradId(id, log.count < 0) ?? [])),
  }));
}

export const SeasonalDrawLogsPanel = listWindow({
  title: LOG,
  cell: 'SeasonalDrawLogItem',
  rows: logRows,
  events: [MessageDef.ACTIVITY_SEASONAL_DATA_UPDATE],
  empty: () => say('花苞还在睡，先去唤醒它吧'),
});
