/*
 * Shows line-ups of other players and copies them into the player's own. The list beside a tapped
 * component hands its heroes to the copy window, which shows them above or beside one of the
 * player's line-ups through the same team component. The copy button then passes the ids and the
 * selected line-up to the model.
 */
import { System } from '../../../core/ids';
import { GameModules } from '../../../core/modules/GameModules';
import { say } from '../../../core/text/say';
import { text, tip } from '../../../core/text/words';
import { BaseEuiView } from '../../../core/view/BaseEuiView';
import { Component, type DisplayObject, type ItemTapEvent } from '../../../engine';
import { showInColumns } from '../../../ui/columns';
import { ListView } from '../../../ui/popups/cells/ListView';
import { openWindow } from '../../../ui/windows';
import type { FormationSkills, LineupHero } from '../messages';
import { DoubleTowerCommonCardCell } from './cells';
import { lineupNames } from './DoubleTowerBagPanel';
import { teamCards } from './lists';

const THEIRS = 30036368; // 对方阵容
const OWN = 30036367; // 我的阵容
const COPIED = 30036369; // 阵容已复制

/**
 * Whose line-up is shown. Selects the title's text and picture, and `None` hides the title.
 */
export enum TeamType {
  None = 0,
  Theirs = 1,
  Own = 2,
}

export interface DoubleTowerTeam extends DoubleTowerTeamSkin {}
/** A line-up inside a window, with a label for its owner. */
export class DoubleTowerTeam extends Component {
  setTeamInfo(heroes: readonly LineupHero[], type: TeamType = TeamType.None): void {
    // Called for each hero separately, because the level applies to all ids of one call.
    const cards = heroes.flatMap(({ id, level }) => teamCards([id], { lv: level }));
    showInColumns(this.heroList, cards, 5);
    this.titleGroup.visible = type !== TeamType.None;
    // `None` also gets the picture and text of the other player here, which has no effect as the
    // group is hidden.
    this.titleImg.source = type === TeamType.Own ? 'doubleTower_bm_R' : 'doubleTower_bm_G';
    this.titleLab.text = text(type === TeamType.Own ? OWN : THEIRS);
  }
}

export interface DoubleTowerTeamCopy extends DoubleTowerTeamCopySkin {}
/** Copies the line-up of another player into the player's own. */
export class DoubleTowerTeamCopy extends BaseEuiView {
  /**
   * Kept from the opening until the player taps the copy button.
   */
  private heroes: readonly LineupHero[] = [];

  static override openCheck(): boolean {
    return GameModules.UnlockSystem.isSystemUnlockTip(System.DoubleTower);
  }

  protected override initUI(): void {
    this.popAniTarget = this.commonWin;
    this.commonWin.Title = say('复制阵容');
    this.teamBar.updateData(lineupNames());
    this._AddItemClick(this.teamBar, ({ itemIndex }: ItemTapEvent) => this.showOwn(itemIndex + 1));
    this._AddClick(this.copyBtn, this.copy);
  }

  protected override OnOpen(heroes: readonly LineupHero[] = []): void {
    this.heroes = heroes;
    this.otherTeam.setTeamInfo(heroes, TeamType.Theirs);
    this.teamBar.selectedIndex = 0;
    // The tabs react to taps, so the first line-up is shown here by a direct call.
    this.showOwn(1);
  }

  private showOwn(index: number): void {
    const { DoubleTowerModel: model } = GameModules;
    const own = model.GetTeamHerosByTeamId(index).map((id) => ({ id, level: model.GetHeroLevel(id) }));
    if (own.length) this.ownTeam.setTeamInfo(own, TeamType.Own);
  }

  private copy(): void {
    GameModules.DoubleTowerModel.copyBattleHero(
      this.teamBar.selectedIndex + 1,
      this.heroes.map(({ id }) => id),
      () => {
        tip(COPIED);
        // The answer may come after the player has closed the window. The tip is shown in either
        // case.
        if (this.isShow()) this.CloseSelf();
      },
    );
  }
}

export interface DoubleTowerHeroCardListView extends DoubleTowerListViewSkin {}
/** List of another player's heroes, beside the tapped component. */
export class DoubleTowerHeroCardListView extends ListView {
  protected readonly itemCls = DoubleTowerCommonCardCell;
  private heroes: readonly LineupHero[] = [];

  constructor() {
    super();
    this.skinName = 'DoubleTowerListViewSkin';
  }

  protected override initUI(): void {
    super.initUI();
    this._AddClick(this.copyBtn, () => {
      // Without heroes there is nothing to copy, and the tap is ignored.
      if (this.heroes.length) openWindow('DoubleTowerTeamCopy', this.heroes);
    });
  }

  protected override OnOpen(
    anchor: DisplayObject,
    heroes: readonly LineupHero[],
    _unused?: unknown,
    formationSkill?: FormationSkills,
  ): void {
    // The copy button needs the plain heroes, whereas the cells get each hero wrapped together
    // with the formation skills, which are the same for all.
    this.heroes = heroes;
    super.OnOpen(
      anchor,
      heroes.map((heroInfo) => ({ heroInfo, formationSkill })),
      false,
    );
  }
}
