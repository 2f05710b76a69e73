/*
 * Four result windows of the island war: the player's defeat, the loss of his camp, the end of a
 * round and the end of the war. What they show is taken once in OnOpen, from IslandModel or from
 * the opening arguments, and does not follow later changes. The windows for the lost camp and for
 * the best camps set a same-day record when they open; the checks before an automatic opening read
 * it, which limits them to once a day. Both settlement windows call offerOreSoon when they close.
 */
import { GameConst } from '../../../core/constants/GameConst';
import { GameModules } from '../../../core/modules/GameModules';
import { text } from '../../../core/text/words';
import { UIUtils } from '../../../core/ui/UIUtils';
import { BaseEuiView } from '../../../core/view/BaseEuiView';
import { opens } from '../../../ui/entries/questions';
import { playIn } from '../../../ui/spine';
import { openWindow, showWayTo } from '../../../ui/windows';
import { Stage } from '../constants';
import { IslandConst } from '../IslandConst';
import { IslandUtil } from '../IslandUtil';
import { IslandGameScheduleCell } from '../screen/IslandGameScheduleCell';
import { Words } from '../words';

/** Keys of windows that open automatically at most once a day. */
const [WINNERS, CAMP_LOST] = ['IslandResult', 'IslandCampail'];

export interface IslandBattleFailPanel extends IslandBattleFailPanelSkin {}
/** Shows who has defeated the player, and where. */
export class IslandBattleFailPanel extends BaseEuiView {
  protected override initUI(): void {
    this.popAniTarget = this.commonWin;
    showWayTo(this.shipBtn, 'IslandBarracksPanel');
    this._AddClick(this.shipBtn, () => {
      openWindow('IslandBarracksPanel');
      this.CloseSelf();
    });
  }

  /**
   * Without a name, or with an empty one, the text of MonsterHead.reportId stands in for the
   * opponent.
   */
  protected override OnOpen(building = 0, { name }: { name?: string } = {}): void {
    const place = GameModules.IslandSceneModel.getBuildingUniqName(building);
    this.descLabel.text = text(Words.Defeated, place, name || text(IslandConst.MonsterHead.reportId));
    playIn(this.spResult);
  }
}

export interface IslandCampailPanel extends IslandCampailPanelSkin {}
/** Shown when the player's camp was eliminated. */
export class IslandCampailPanel extends BaseEuiView {
  /**
   * A true answer of checkSameDayRecord means that the window is still due today. Without
   * TemporaryRecordsModel the result is false and the window does not come up.
   */
  static isOpenCheck = (): boolean => !!GameModules.TemporaryRecordsModel?.checkSameDayRecord(CAMP_LOST);

  protected override initUI(): void {
    this.popAniTarget = this.commonWin;
  }

  protected override OnOpen(): void {
    playIn(this.spResult);
    GameModules.TemporaryRecordsModel?.setSameDayRecord(CAMP_LOST);
  }
}

export interface IslandSettlementPanel extends IslandSettlementPanelSkin {}
/** Result of a round: best camp, best player, and the player's own result. */
export class IslandSettlementPanel extends BaseEuiView {
  protected override initUI(): void {
    this.popAniTarget = this.commonWin;
  }

  protected override OnOpen(): void {
    this.scheduleCell.helpBtn.visible = false;
    const { result, camp, round, floor } = GameModules.IslandModel;
    this.spViewEff.res = result?.winCamp === camp ? 'sp_ui_zhandoushengli' : 'sp_ui_tiaozhanwancheng';
    playIn(this.spViewEffBG);
    playIn(this.spViewEff);
    // Without a result only the two animations remain. The content is hidden, because nothing
    // below fills its labels.
    this.contentGroup.visible = !!result;
    if (!result) return;
    const { winCamp, winCampScore, bestPlayer, selfCredit, selfCampScore, upgrade } = result;
    this.imgWinCampFlag.source = IslandUtil.getFlagImgByCamp(winCamp);
    this.labWinCampName.text = GameModules.IslandModel.getCampName(winCamp);
    this.labWinCampScore.text = String(winCampScore);
    // A best player whose credit is 0 counts as none, and his group is hidden.
    this.iconGroup1.visible = !!bestPlayer?.credit;
    if (bestPlayer?.credit) {
      this.winPlayerIcon.data = { avatar: bestPlayer.avatar, frame: bestPlayer.avatarFrame };
      this.labWinPlayerName.text = bestPlayer.name;
      this.labWinPlayerScore.text = String(bestPlayer.credit);
    }
    UIUtils.setIncludeInLayoutVisible(this.selfGroup, !!selfCredit);
    if (selfCredit) {
      this.imgMyCampFlag.source = IslandUtil.getFlagImgByCamp(camp);
      this.labMyCampName.text = GameModules.IslandModel.getCampName(camp);
      this.labMyCampScore.text = String(selfCampScore);
      this.myIcon.data = GameModules.PlayerInfoModel.getPlayerIconData();
      this.labMyName.text = GameModules.PlayerInfoModel.playerInfo?.name || GameConst.NAMELESS;
      this.labMyScore.text = String(selfCredit);
    }
    // Round and floor both go up by one: after round 1, floor 1 the tip names round 2, floor 2.
    // After round 3 there is no text for a round 4, so getScheduleStr returns '' and the tip stays
    // hidden even if `upgrade` is set.
    const next = IslandGameScheduleCell.getScheduleStr(round + 1, floor + 1);
    UIUtils.setIncludeInLayoutVisible(this.tipGroup, !!upgrade && next !== '');
    this.labTip.text = text(Words.NextRound, next);
  }

  protected override OnClose(): void {
    GameModules.IslandModel.offerOreSoon();
  }
}

export interface IslandEndSettlementPanel extends IslandEndSettlementPanelSkin {}
/** The three best camps at the end of the war. */
export class IslandEndSettlementPanel extends BaseEuiView {
  /** Opens the window after login, once a day. Returns whether it opens. */
  static loginPop(): boolean {
    const { stage, result } = GameModules.IslandModel;
    // Without TemporaryRecordsModel this is undefined instead of a boolean, hence the conversion
    // in the return.
    const isDue =
      opens('IslandMapPanel') &&
      GameModules.TemporaryRecordsModel?.checkSameDayRecord(WINNERS) &&
      stage === Stage.Over &&
      !!result?.topCamp.length;
    if (isDue) openWindow(IslandEndSettlementPanel);
    return !!isDue;
  }

  protected override initUI(): void {
    this.popAniTarget = this.commonWin;
  }

  protected override OnOpen(): void {
    const { result } = GameModules.IslandModel;
    const places = [
      [this.imgEmpty0, this.imgflag0, this.labName0],
      [this.imgEmpty1, this.imgflag1, this.labName1],
      [this.imgEmpty2, this.imgflag2, this.labName2],
    ] as const;
    // topCamp may hold fewer than three camps. With [2, 3] the third index gives undefined, which
    // becomes 0 and shows the empty picture with the text EmptyPlace.
    for (const [i, [empty, flag, name]] of places.entries()) {
      const camp = result?.topCamp[i] ?? 0;
      empty.visible = !camp;
      flag.visible = !!camp;
      if (camp) flag.source = IslandUtil.getFlagImgByCamp(camp);
      name.text = camp ? GameModules.IslandModel.getCampName(camp) : text(Words.EmptyPlace);
    }
    // Set at every opening, whoever asked for it, so neither loginPop nor IslandMapPanel opens the
    // window again that day. IslandMapPanel writes the key out as 'IslandResult', so a new value
    // of WINNERS must be repeated there.
    GameModules.TemporaryRecordsModel?.setSameDayRecord(WINNERS);
  }

  protected override OnClose(): void {
    GameModules.IslandModel.offerOreSoon();
  }
}
