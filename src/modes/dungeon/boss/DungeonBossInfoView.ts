/*
 * Shows which boss comes on which weekday and lets the player open the boxes that defeated bosses
 * leave. The first tab draws one floor and one weekday from the config, with the live boss taking
 * precedence today, and leads the player to it. The second tab lists the boxes; a tapped box waits
 * for an earlier request before its own is sent, and the server's update redraws the list. The
 * window holds both tabs and closes as soon as the player sets off for a monster or changes floor.
 */
import { MessageDef } from '../../../core/bus/MessageDef';
import { DateUtils } from '../../../core/dates/DateUtils';
import { GameModules } from '../../../core/modules/GameModules';
import { afterReply } from '../../../core/records/PendingRequests';
import { ResDataPath } from '../../../core/resources/ResDataPath';
import { text, tip } from '../../../core/text/words';
import { UIUtils } from '../../../core/ui/UIUtils';
import { Util } from '../../../core/util/Util';
import { BaseView } from '../../../core/view/BaseView';
import { ItemRenderer } from '../../../core/view/ItemRenderer';
import { parseMarkup } from '../../../engine';
import { GameServer } from '../../../net/clock/GameServer';
import { RequestId } from '../../../net/protocol/messages';
import { CommonDescPop } from '../../../ui/popups/bubbles/CommonDescPop';
import { showStanding } from '../../../ui/spine';
import { limitText } from '../../../ui/values/limitText';
import { type SystemPage, TabPopup } from '../../../ui/window/SystemWindow';
import type { DungeonMapRaid } from '../map/DungeonMapRaid';
import { Daily } from '../messages';
import { dungeonScene } from '../scene';
import { Find } from '../things';
import { featureOf, rewardsOn, skillsOf } from './describe';

const WEEK = 7;
const HELP = 40;
/** Day of the week on which the boss is not announced. */
const WEEKEND = 6;

/**
 * The weekday names must have consecutive ids starting at `Monday`, because `draw` adds the day to
 * that id.
 */
enum Words {
  Bosses = 30036850, // 妖王
  Trophies = 30036851, // 战利品
  Nameless = 30036836, // ？？？
  Unknown = 30036852, // 不知是谁
  UnknownSkills = 30036853, // 周末来的是哪位妖王，要见了才知道
  OfTheDay = 30036855, // 妖王
  Today = 30020214, // 今日
  Monday = 30020207, // 周一
  AboutJoining = 30036857, // 讨伐一次即可得，每日次数有限
  AboutKilling = 30036856, // 给妖王最后一击的修士可得，每日次数有限
  IsHere = 30036847, // 已经现身
  ComesIn = 30020205, // 距离现身
  FloorLocked = 30036833, // 该楼层尚未开启
  NobodyThere = 30036917, // 妖王还没有现身
  Opened = 30036862, // 今日已开启 {0}
}

export interface DungeonBossInfoPanel extends DungeonBossInfoPanelSkin {}
/** Bosses by day of the week. */
export class DungeonBossInfoPanel extends BaseView {
  static override NAME = Words.Bosses;
  /**
   * Floor whose bosses are shown. It is set on opening to the floor the player is on.
   */
  private selectId = 1;
  /**
   * Weekday on display, from 1 for Monday to 7 for Sunday.
   */
  private curWeekDay = 1;
  /** Day of the last drawing. */
  private drawnOn = 1;

  private get today(): number {
    // Sunday comes as 0 and is turned into 7, so that days run from 1 to 7 like the keys of
    // `bossRefresh`.
    return DateUtils.GetDay(GameServer.serverTimeMilli) || WEEK;
  }

  protected override childrenCreated(): void {
    super.childrenCreated();
    this._AddClick(this.btnChallenge, this.challenge);
    this._AddClick(this.leftBtn, () => this.turn(-1));
    this._AddClick(this.rightBtn, () => this.turn(1));
    for (const [button, words] of [
      [this.btnJoinTips, Words.AboutJoining],
      [this.btnKillTips, Words.AboutKilling],
    ] as const)
      this._AddClick(button, () => CommonDescPop.show({ descText: text(words), bindNode: button, maxWidth: 470 }));
  }

  protected override OnOpen(): void {
    this.selectId = GameModules.DungeonRaidModel.getCurFloor();
    this.curWeekDay = this.today;
    this.observe(MessageDef.DUNGEON_BOSS_TIP_UPDATE, this.draw);
    this.observe(MessageDef.DUNGEON_INFO_UPDATE, this.refresh);
    this.draw();
  }

  /** At midnight, "today" becomes the new day. */
  private refresh(): void {
    // Compares with the day of the last drawing, so it must run before `draw` overwrites that. If
    // 3 was shown as today and it is now 4, the view moves to 4; if the player had turned to 5, it
    // stays at 5.
    if (this.curWeekDay === this.drawnOn) this.curWeekDay = this.today;
    this.draw();
  }

  private turn(step: number): void {
    // Counts from 0 for the remainder and then back from 1. Adding a week keeps the number from
    // going negative: day 1 with step -1 gives 6 % 7 + 1 = 7, and day 7 with step 1 gives 14 % 7 +
    // 1 = 1.
    this.curWeekDay = ((this.curWeekDay - 1 + step + WEEK) % WEEK) + 1;
    this.draw();
  }

  /** Current or expected boss; 0 if it is not announced. */
  private get boss(): number {
    // A boss that is really there matters only for today; other days rely on the config.
    const live = this.curWeekDay === this.today ? GameModules.DungeonRaidModel.getFloorBoss(this.selectId) : 0;
    const { bossRefresh = {} } = GameModules.Config.DungeonFloorConfig?.[this.selectId] ?? {};
    // Days 6 and 7 give 0 even if the config names a boss, unless one has already appeared today.
    return live || (this.curWeekDay < WEEKEND ? (bossRefresh[this.curWeekDay]?.[0] ?? 0) : 0);
  }

  private draw(): void {
    const { DungeonRaidModel: model, Config } = GameModules;
    const { selectId: floor, curWeekDay: day, boss } = this;
    this.drawnOn = this.today;
    const isToday = day === this.drawnOn;
    // Tells whether a boss is on the floor right now, whichever weekday is on display.
    const isThere = model.getFloorBoss(floor) > 0;
    const { join, kill, trophies } = rewardsOn(floor, isToday);
    // Gray does not mean disabled: a tap still reaches `challenge`, which explains what is
    // missing.
    UIUtils.setGray(this.btnChallenge, !model.isFloorUnlock(floor) || !isThere);
    Util.setIncludeInLayoutVisible(this.btnChallenge, isToday);
    this.labJoinDesc.text = join.words;
    this.labKillDesc.text = kill.words;
    this.listJoinReward.updateData(join.rewards);
    this.listKillReward.updateData(kill.rewards);
    this.listDamageReward.updateData(trophies);
    // Day 3 gives `Monday` + 2, the name of Wednesday.
    this.labDay.text = text(isToday ? Words.Today : Words.Monday + day - 1) + text(Words.OfTheDay);
    this.groupBossTime.visible = isToday;
    this.imgUnkonwBoss.visible = !boss;
    this.figure.visible = !!boss;
    const monster = Config.MonsterConfig?.[boss];
    this.labBossName.text = monster ? text(monster.monsterName) : text(Words.Nameless);
    this.labDescTitle.text = boss ? featureOf(floor, boss) : text(Words.Unknown);
    this.labDesc.text = boss ? skillsOf(boss) : text(Words.UnknownSkills);
    // Without a known monster the figure keeps its last appearance; for an unannounced boss it is
    // hidden above.
    if (monster) showStanding(this.figure, ResDataPath.GetAppearanceById(monster.monsterShow));
    this.labTimeDesc.text = text(isThere ? Words.IsHere : Words.ComesIn);
    Util.setIncludeInLayoutVisible(this.durationlab, !isThere);
    // The countdown gets a new end only while no boss is there, as it is hidden otherwise.
    if (!isThere) this.durationlab.SetEndTime(Math.floor(model.GetBossNextTime()));
  }

  private challenge(): void {
    const { DungeonRaidModel: model, Config } = GameModules;
    const { selectId: floor } = this;
    // The order matters. A locked floor and an absent boss end in a tip, and only then is it worth
    // moving. From another floor the player is transferred first, and the window closes on the
    // floor change. On the same floor it closes only if the walk to the boss has begun.
    if (!model.isFloorUnlock(floor)) tip(Words.FloorLocked);
    else if (!model.getFloorBoss(floor)) tip(Words.NobodyThere);
    else if (floor !== model.getCurFloor()) model.sendTransferFloor(Config.DungeonFloorConfig?.[floor]?.map ?? 0);
    else if ((dungeonScene() as DungeonMapRaid | undefined)?.walkToLeader())
      GameModules.ViewManager.close(DungeonBossInfoView);
  }
}

function openBox(trophy: number): void {
  const { DungeonRaidModel: model, ItemModel } = GameModules;
  // Checks again although the tap did, because this runs later: a box tapped before may have used
  // the last key in the meantime.
  if (model.getBossBoxes()[trophy] && ItemModel.checkItemEnough(Find.SealKey, 1)) model.sendOpenBossReward(trophy);
}

export interface DungeonBossRewardItem extends DungeonBossRewardItemSkin {}
/** A box left by a defeated boss. */
export class DungeonBossRewardItem extends ItemRenderer<number> {
  /** The player has tapped it. The list is drawn again after the reply. */
  private isAsked = false;

  protected override childrenCreated(): void {
    super.childrenCreated();
    this.btnOpen.addClickEvent(() => {
      // Ignores further taps on the same box until the row gets new data, so one box is not
      // requested twice.
      if (this.isAsked || !GameModules.ItemModel.checkItemEnough(Find.SealKey, 1)) return;
      // Taken now, because the list may give this row another box before the callback runs.
      const { data } = this;
      this.isAsked = true;
      afterReply(RequestId.dungeonBossReward, () => openBox(data));
    });
  }

  protected override dataChanged(): void {
    // New data means the list has been redrawn, so the row can be tapped again.
    this.isAsked = false;
    const { item = 0 } = GameModules.Config.DungeonBossTrophyConfig?.[this.data] ?? {};
    this.icon.data = { id: item, count: 0 };
    this.labName.text = text(GameModules.Config.AssetsConfig?.[item]?.name ?? 0);
  }
}

export interface DungeonBossRewardPanel extends DungeonBossRewardPanelSkin {}
/** Unopened boss boxes, best first. */
export class DungeonBossRewardPanel extends BaseView {
  static override NAME = Words.Trophies;

  /** Whether a box can be opened today. */
  static checkShowRedPoint(): boolean {
    const { DungeonRaidModel: model, ItemModel } = GameModules;
    const hasBox = Object.values(model.getBossBoxes()).some((count) => count > 0);
    // The red dot needs a box, an opening left for today and a key; with any of them missing, the
    // tap would lead nowhere.
    const isLeft = model.getDailyRecords(Daily.Trophies) < model.getDailyRecordsLimit(Daily.Trophies);
    return hasBox && isLeft && ItemModel.GetItemCount(Find.SealKey) > 0;
  }

  protected override OnOpen(): void {
    this.observe(MessageDef.DUNGEON_BOSS_REWARD_VIEW_UPDATE, this.updateUI);
    this.updateUI();
  }

  private updateUI(): void {
    const { DungeonRaidModel: model } = GameModules;
    const [taken, limit] = [model.getDailyRecords(Daily.Trophies), model.getDailyRecordsLimit(Daily.Trophies)];
    this.labDesc.textFlow = parseMarkup(text(Words.Opened, `(${taken}/${limitText(limit)})`));
    // Turns counts into one entry per box: two boxes of id 3 and one of id 5 become 3, 3, 5, and
    // the sort makes that 5, 3, 3. A count of 0 adds nothing.
    const boxes = Object.entries(model.getBossBoxes()).flatMap(([id, count]) => Array(count || 0).fill(Number(id)));
    this.listReward.updateData(boxes.sort((a, b) => b - a));
    this.groupEmpty.visible = !boxes.length;
  }
}

/** Bosses and their boxes. */
export class DungeonBossInfoView extends TabPopup {
  protected override pages(): SystemPage[] {
    return [
      { page: DungeonBossInfoPanel, help: HELP },
      { page: DungeonBossRewardPanel, red: 'DungeonBossReward', items: [Find.SealKey] },
    ];
  }

  protected override OnOpen(...args: Parameters<TabPopup['OnOpen']>): void {
    super.OnOpen(...args);
    // Both events take the player elsewhere on the map, which the window would cover.
    this.observe(MessageDef.DUNGEON_TRACK_MONSTER, this.CloseSelf);
    this.observe(MessageDef.DUNGEON_FLOOR_CHANGEDE, this.CloseSelf);
  }
}
