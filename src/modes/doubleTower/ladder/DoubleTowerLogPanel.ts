/*
 * Shows the player's past ranked battles and lets him answer a defeat with a revenge. The window
 * takes its rows from the model and names two model events as its triggers, and each cell derives
 * its whole look from one log entry. The sign of the score decides between defeat and victory, and
 * the revenge field decides what a defeat still offers.
 */
import { MessageDef } from '../../../core/bus/MessageDef';
import { DateUtils } from '../../../core/dates/DateUtils';
import { GameModules } from '../../../core/modules/GameModules';
import { say } from '../../../core/text/say';
import { text } from '../../../core/text/words';
import { ItemRenderer } from '../../../core/view/ItemRenderer';
import { GameServer } from '../../../net/clock/GameServer';
import { listWindow } from '../../../ui/lists/listWindow';
import type { RankLog } from '../messages';

const TITLE = 30031403; // 对战记录
const [LOST, WON] = [30031411, 30031410]; // 落败 / 获胜
const AGO = 30036363; // 前
const [LOST_GROUND, WON_GROUND] = ['ui_ptjj_bm_tiao1', 'ui_ptjj_bm_tiao2'];

export interface DoubleTowerLogCell extends DoubleTowerLogCellSkin {}
/** A ranked battle. After a defeat, the player can take revenge once. */
export class DoubleTowerLogCell extends ItemRenderer<RankLog> {
  protected override childrenCreated(): void {
    super.childrenCreated();
    // Reads the data at the moment of the tap, so a cell that was reused for another row sends the
    // current opponent.
    this.btnChallenge.addClickEvent(() => GameModules.DoubleTowerModel.revenge(this.data));
  }

  protected override dataChanged(): void {
    if (!this.data) return;
    const { score, avatar, avatarurl, level: lv, kungfuId: job, name: nameStr, logtime, revenge, dbid } = this.data;
    const isLost = score < 0;
    this.bgImg.source = isLost ? LOST_GROUND : WON_GROUND;
    this.resultLab.text = text(isLost ? LOST : WON);
    // Only gains need a sign added, since a negative number brings its own minus: 12 becomes
    // "+12", -8 stays "-8".
    this.scoreLab.text = score > 0 ? `+${score}` : String(score);
    this.headIcon.data = { avatar, avatarurl, lv };
    this.nameItem.data = { job, nameStr };
    // The log time is in seconds and the server time in milliseconds. The lower bound of 0
    // prevents a negative age when the entry is slightly ahead of the clock.
    const passed = Math.max(0, GameServer.serverTimeMilli - logtime * 1000);
    this.timeLab.text = `(${DateUtils.format_7(passed)}${text(AGO)})`;
    this.imgDefeat.visible = isLost && revenge === 1;
    // Needs an opponent id as well. Once revenge is 1, the button gives way to the defeat image
    // above.
    this.btnChallenge.visible = isLost && revenge === 0 && !!dbid;
  }
}

/** The player's ranked battles, newest first. */
export const DoubleTowerLogPanel = listWindow({
  title: TITLE,
  cell: 'DoubleTowerLogCell',
  // Reverses a copy, because reverse works in place and would flip the model's own list at every
  // refresh.
  rows: () => [...GameModules.DoubleTowerModel.logList].reverse(),
  events: [MessageDef.DOUBLETOWER_UPDATE_LOG, MessageDef.DOUBLETOWER_INFO_UPDATE],
  empty: () => say('还没有对战记录'),
});
