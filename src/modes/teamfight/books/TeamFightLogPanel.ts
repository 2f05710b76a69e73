/*
 * Finished runs are listed with lives, won stages, score change and age. The panel takes its
 * records from the model, requests them on opening if there are none yet, and fills its rows again
 * on the update message. Each row derives its icons and coloured texts from one record and the
 * base config.
 */
import { MessageDef } from '../../../core/bus/MessageDef';
import { DateUtils } from '../../../core/dates/DateUtils';
import { GameModules } from '../../../core/modules/GameModules';
import { say } from '../../../core/text/say';
import { text } from '../../../core/text/words';
import { Util } from '../../../core/util/Util';
import { ItemRenderer } from '../../../core/view/ItemRenderer';
import { parseMarkup } from '../../../engine';
import { GameServer } from '../../../net/clock/GameServer';
import { listWindow } from '../../../ui/lists/listWindow';
import type { RunRecord } from '../run/rules';

const TITLE = 30031403; // 对战记录
const LIVES = 30094047; // 剩余生命{0}
const SCORE = 30094048; // 积分{0}
const WON = 30094049; // 获胜{0}关
const [NUMBER, MORE, LESS] = ['#AC8201', '#488C56', '#D42549'];

const colored = (words: string | number, color: string): string => `<font color=${color}>${words}</font>`;
/**
 * Builds `count` marks, of which the first `held` are not lost: places(3, 2) gives false, false,
 * true for isLost.
 */
const places = (count: number, held: number) => Array.from({ length: count }, (_, i) => ({ isLost: i >= held }));

export interface TeamFightLogFlagCell extends TeamFightLogFlagCellSkin {}
/** Flag of a stage, won or lost. */
export class TeamFightLogFlagCell extends ItemRenderer<{ isLost: boolean }> {
  protected override dataChanged(): void {
    Util.setGray(this, !!this.data?.isLost);
  }
}

export interface TeamFightLogItem extends TeamFightLogItemSkin {}
/** A finished run: remaining lives, won stages and the change of the score. */
export class TeamFightLogItem extends ItemRenderer<RunRecord> {
  protected override dataChanged(): void {
    if (!this.data) return;
    const { lifeCost, score, scoreChange, stage, logDate } = this.data;
    const { initialLife = 0, maxStage = 0 } = GameModules.Config.TeamFightBaseConfig ?? {};
    // A run can cost more lives than the config now grants, so 3 - 5 becomes 0 instead of a
    // negative count.
    const lives = Math.max(0, initialLife - lifeCost);
    this.hpList.updateData(places(initialLife, lives));
    this.flagList.updateData(places(maxStage, stage));
    // Only the plus needs adding, since negative numbers bring their own sign: 120 gives (+120),
    // -22 gives (-22). Zero gives (0) in the LESS colour.
    const change = colored(`(${scoreChange > 0 ? '+' : ''}${scoreChange})`, scoreChange > 0 ? MORE : LESS);
    this.hpLab.textFlow = parseMarkup(text(LIVES, colored(lives, NUMBER)));
    this.socreLab.textFlow = parseMarkup(text(SCORE, colored(score, NUMBER) + change));
    this.winLab.textFlow = parseMarkup(text(WON, colored(stage, NUMBER)));
    // A record dated slightly ahead of the server clock counts as 0 milliseconds old, not as a
    // negative age.
    this.timeLab.text = say('{0}前', DateUtils.format_4(Math.max(0, GameServer.serverTimeMilli - logDate)));
  }
}

/** The player's past runs, newest first. */
export class TeamFightLogPanel extends listWindow({
  title: TITLE,
  cell: 'TeamFightLogItem',
  // The copy matters because reverse() works in place and would otherwise flip the model's own
  // array on each call.
  rows: () => [...(GameModules.TeamFightModel.logRecords ?? [])].reverse(),
  events: [MessageDef.TEAMFIGHT_LOG_UPDATE],
  empty: () => say('还没有完成过挑战'),
}) {
  protected override OnOpen(): void {
    super.OnOpen();
    // An empty array counts as loaded, so a player without runs causes no further request here.
    if (!GameModules.TeamFightModel.logRecords) GameModules.TeamFightModel.lopRequest();
  }

  protected override refresh(): void {
    // The base refresh goes first so that the hiding below has the last word on the group's
    // visibility.
    super.refresh();
    // Hide the "nothing here" message until the reply arrives.
    if (!GameModules.TeamFightModel.logRecords) this.emptyGroup.visible = false;
  }
}
