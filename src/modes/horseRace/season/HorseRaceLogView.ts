/*
 * Lists the player's latest ranked matches, newest first. The view copies the records from the
 * match info, sorts and shortens them, and each item turns one record into labels, colours and a
 * badge. The list is filled once on opening and does not follow later changes.
 */
import { DateUtils } from '../../../core/dates/DateUtils';
import { GameModules } from '../../../core/modules/GameModules';
import { say } from '../../../core/text/say';
import { text } from '../../../core/text/words';
import { setIncludeInLayoutVisible } from '../../../core/ui/looks';
import { BaseEuiView } from '../../../core/view/BaseEuiView';
import { ItemRenderer } from '../../../core/view/ItemRenderer';
import { GameServer } from '../../../net/clock/GameServer';
import type { MatchRecord } from '../messages';

const TITLE = 20075006; // 排位记录
const SAYS = 20075007; // 只保留最近20场排位赛
const TIMES = 20075045; // ×{0}
const SCORE = 20075049; // {0}分
/**
 * Must agree with the number in the text of `SAYS`.
 */
const LISTED = 20;
const [GAIN, LOSS] = [0x286257, 0x8c3427];

export interface HorseRaceLogItem extends HorseRaceLogItemSkin {}
/** A ranked match with place, stake, cards and changed points. */
export class HorseRaceLogItem extends ItemRenderer<MatchRecord> {
  protected override dataChanged(): void {
    if (!this.data) return;
    const { rank, grade, multi, rate, keep, protect, score, addScore, time } = this.data;
    // A change of 0 counts as a gain and reads "(+0)". Negative numbers bring their own sign, as
    // in "(-24)".
    const isGain = addScore >= 0;
    this.currentState = isGain ? 'gain' : 'loss';
    this.rankImg.source = `ui_ptjj_bm_d${rank}`;
    this.levelItem.data = { levelId: grade, rankInfo: -1 };
    this.multiLab.text = `×${multi}`;
    setIncludeInLayoutVisible(this.doubleGr, rate > 0);
    this.doubleLab.text = text(TIMES, rate);
    // Both kinds of protected stakes are shown as one sum, and the group disappears when it is 0.
    setIncludeInLayoutVisible(this.keepGr, keep + protect > 0);
    this.keepLab.text = text(TIMES, keep + protect);
    this.scoreLab.text = text(SCORE, score);
    this.changeLab.text = `(${isGain ? '+' : ''}${addScore})`;
    this.changeLab.textColor = isGain ? GAIN : LOSS;
    // The age is never negative, even if the record is slightly ahead of the server clock.
    this.timeLab.text = say('{0}前', DateUtils.format_4(Math.max(0, GameServer.serverTimeMilli - time)));
  }
}

export interface HorseRaceLogView extends HorseRaceLogViewSkin {}
/** The player's latest ranked matches. */
export class HorseRaceLogView extends BaseEuiView {
  protected override OnOpen(): void {
    this.popAniTarget = this.commonWin;
    this.commonWin.Title = text(TITLE);
    this.descLab.text = text(SAYS);
    // `sort` works in place, so a copy protects the order of the records in the model.
    const records = [...(GameModules.HorseRaceModel.matchInfo?.records ?? [])];
    // Sorting comes before cutting, so that the highest uids remain.
    const rows = records.sort((a, b) => b.uid - a.uid).slice(0, LISTED);
    this.list.updateData(rows);
    this.emptyGr.visible = !rows.length;
  }
}
