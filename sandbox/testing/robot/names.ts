import type { DisplayObject } from '../../../src/engine';
import { nameOf, wordsOf } from './screen';

// What players know about windows and controls at first sight. The robot knows it from their names and captions.

export const MAIN = 'MainPanel';
/** Page of a window. */
export const TAB = 'WindowTabBarItem';
/** Asks what to do with a piece of equipment from the treasure box. */
export const TREASURE = 'EquipReplaceView';
/** Asks whether the player really wants to leave. */
export const QUESTION = 'WarnWin';
/** Windows that ask whether the player wants to go on, or to pay. */
export const QUESTIONS = /^(WarnWin|CostTipsView)$/;

/** Announces a new system. */
export const NEWS = 'UnlockNewSystemView';
/** Windows that open above a place on arrival: explanations at the first visit, news, missed rewards, offers, and the last catch. */
export const WELCOMES =
  /^(SysHelpContent|UnlockNewSystemView|FishRewardPanel|HomelandIncomePanel|LandStealSettlementPanel|DungeonRewardFindView|TopArenaFundView)$/;
/** Windows that only explain something. */
export const EXPLAINS = /Tips|Help|Info|Chance|Preview|RewardShow|TableView|DescPop|DetailView/;
/** Fights, which the robot watches or skips. */
export const FIGHTS = /(?<!Show)BattleWin$|^BattleOverWindows$/;
/** Games, and the search for an opponent. The robot touches the field at random places. */
export const FIELDS = /BattleLayer|TeamFightBattlePanel|GameView|GameLayer|GameMainView|Match(ing|ed)(Panel|View)/;

/** Parts that only explain a value, leave a window, hide buttons, or end something for good. */
export const SPARED =
  /\.(btn)?(close|return|back|fold|hideEye|gmInput|handle )|^(Attr\w*Item|BattleSettlementItem|CurrencyItem|DetailSlotItem|EquipListItem|ItemIcon|GuideHand|NumInput\.(?!plusBtn)|Skill)|开阔|退出|离开|解散|放弃|删除|注销|^\S+ \S*前往/i;
/** Parts that only show something, or lead elsewhere, such as to other players or, without a caption, to a help page. */
export const ASIDES =
  /\.(btn)?(head|info|detail|copy|preview|sort|help\w* $|share|chat|emoji|notice|preset)|^(ItemTips|ItemWay|PlayerIcon|RankBoard|Chat|OtherPlayerInfo)/i;
/** What the player types into a text field: a redeem code, and a text that can also be a name or a number. */
export const [CODE, TYPED] = ['YUNYOU666', '春山66'];
export const REAL_MONEY = /￥/;
export const BACK = /\.(btn)?((close|return|exit|cancel)\w*|\w+cancelBtn|back(btn)?)$/i;
export const ONWARD = /\.(btn)?(know|ok|sure|confirm|certain|settle|skip)\w*$/i;
export const CONFIRMS = /\.(btn)?(sure|ok|confirm|yes)\w*$/i;
/** Messages that ask the player to choose something first. */
export const ASKS = /选择|选一|选几|放满|至少|再放|输入/;
/** Buttons that change a number, and rewards for a number of points. */
export const LIMITED =
  /^NumInput\.plusBtn$|\.(less|more)Btn$|^MilestoneBox$|^TrackRow\.side|\.((last|key|daily)Item|roundGroup)$/;
/** What the player switches on and off, puts on and takes off, and pages that the game remembers. */
export const SWITCHES = /\.(btn|auto)?(lock|check|wear|takeO(ff|ut)|putInBtn|block)|check$|^WindowTabBarItem/i;

/** A character on a map. His buttons disappear after a moment. */
export const FIGURE = /\.clickGr/;

/** Whether the name and caption of a control fit to a pattern. */
export const fits = (part?: DisplayObject, pattern?: RegExp): boolean =>
  !!part && !!pattern?.test(`${nameOf(part)} ${wordsOf(part)}`);
