/*
 * Fills two result windows: the final ranking of the camps, and the result of one stay on a map.
 * The final window takes the ranked list as its opening argument and hands each shown camp, with
 * its place, to a row item, which sets up a nested camp widget and hides the parts not used in a
 * result. The stay window takes its result and an optional callback for its closing. Both ask the
 * event model for what the arguments lack, such as the own camp or the grade icon.
 */
import { GameModules } from '../../../core/modules/GameModules';
import { text } from '../../../core/text/words';
import { Util } from '../../../core/util/Util';
import { BaseEuiView } from '../../../core/view/BaseEuiView';
import { Component, storage } from '../../../engine';
import { GameServer } from '../../../net/clock/GameServer';
import { badgeOf } from '../../../ui/popups/cells/RankItem';
import { playIn } from '../../../ui/spine/playing';
import { bonusOf } from '../entrance/CrossRivalEntranceItem';
import type { CampRankEntry, MapSettlement } from '../messages';

enum Words {
  Score = 30104005, // 积分{0}
  Flags = 30104007, // 本源{0}
  StayScore = 30104018, // 本次积分 {0}
  Victories = 30104019, // 胜场 {0}
  Three = 30104071, // 三域争锋，今日已分高下
  Few = 30104076, // 今日的胜者
}

const show = Util.setIncludeInLayoutVisible;

interface FinalRow {
  rank: number;
  team: number;
  score: number;
  flag: number;
}

export interface CrossRivalFinalSettlementItem extends CrossRivalFinalSettlementItemSkin {}
/** A camp in the final ranking. */
export class CrossRivalFinalSettlementItem extends Component {
  /**
   * The individual parts are set after `setRank` and `initData`, so these settings have the last
   * word over anything those calls change in the widget.
   */
  setData({ rank, team, score, flag }: FinalRow): void {
    const event = GameModules.CrossRivalModel;
    const { camp } = this;
    this.rankImg.source = badgeOf(rank);
    camp.setRank(rank);
    camp.initData(event.getCrossRivalCampIndex(team));
    camp.glowSp.visible = camp.lockImg.visible = false;
    camp.lightImg.visible = true;
    camp.opensLab.text = '';
    show(camp.rankImg, false);
    camp.ownImg.visible = team === event.getCrossRivalCamp();
    camp.scoreLab.text = text(Words.Score, score);
    camp.scoreRateLab.text = bonusOf(flag);
    show(camp.coreGroup, false);
    show(camp.flagInfoGroup, false);
    camp.flagLab.text = text(Words.Flags, flag);
    show(camp.flagStageLab, false);
  }
}

export interface CrossRivalFinalSettlementView extends CrossRivalFinalSettlementViewSkin {}
/** The final ranking of the camps. */
export class CrossRivalFinalSettlementView extends BaseEuiView {
  protected override initUI(): void {
    this.popAniTarget = this.commonWin;
  }

  /**
   * Expects the camps already sorted by place: the rank is the position plus one, and nothing is
   * sorted here. The time of opening is stored even if the list is empty.
   */
  protected override OnOpen(camps: readonly CampRankEntry[] = []): void {
    storage.setItem(GameModules.CrossRivalModel.SaveSettleLocalKey(), String(GameServer.serverTimeMilli));
    const isFull = camps.length >= 3;
    this.descLab.text = text(isFull ? Words.Three : Words.Few);
    // With fewer than three camps, only the winner is shown.
    const shown = isFull ? 3 : Math.min(1, camps.length);
    // Three or more camps fill three rows, two camps or one fill a single row, and an empty list
    // hides all rows, so `camps[i]` is never read past the end.
    for (const [i, item] of [this.item0, this.item1, this.item2].entries()) {
      item.visible = i < shown;
      if (item.visible) item.setData({ rank: i + 1, team: camps[i].camp, score: camps[i].score, flag: camps[i].flag });
    }
    // A single row moves towards the middle. The offset is set in both cases, so an earlier
    // opening leaves no trace.
    this.item0.verticalCenter = isFull ? -127 : -23;
  }
}

export interface CrossRivalSettlementView extends CrossRivalSettlementViewSkin {}
/** Result of a stay on a map. */
export class CrossRivalSettlementView extends BaseEuiView {
  protected override initUI(): void {
    this.popAniTarget = this.contentGroup;
    this._AddClick(this.bgGroup, this.CloseSelf);
  }

  /**
   * The callback is registered before the check for a result, so it is also attached when the
   * window opens without one; the labels then stay untouched.
   */
  protected override OnOpen(result?: MapSettlement, closed?: () => void): void {
    if (closed) this.onceClosed(closed);
    void playIn(this.lightSp);
    void playIn(this.titleSp);
    if (!result) return;
    const { score, totalKill, mutiKill } = result;
    this.scoreLab.text = text(Words.StayScore, score);
    this.killLab.text = text(Words.Victories, totalKill);
    this.streakLab.text = String(mutiKill);
    show(this.streakGroup, mutiKill >= 1);
    this.gradeImg.source = GameModules.CrossRivalModel.getCrossRivalScoreGradeIcon(score);
  }
}
