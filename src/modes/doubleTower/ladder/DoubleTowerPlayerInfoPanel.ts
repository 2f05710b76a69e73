/*
 * Shows another player's profile with rank and defending line-up, and leads on to copying that
 * line-up, viewing the board skills or starting a duel. showProfile asks the model for the data
 * first and opens the window only with the answer. The window keeps the received rank in a field,
 * from which its buttons read when they are tapped. The skills view is a separate window that
 * receives just the skill map.
 */
import { GameModules } from '../../../core/modules/GameModules';
import { say } from '../../../core/text/say';
import { text } from '../../../core/text/words';
import { BaseEuiView } from '../../../core/view/BaseEuiView';
import { evenColumns, showInColumns } from '../../../ui/columns';
import { type Detail, DetailPanel } from '../../../ui/details';
import { isPlayer } from '../../../ui/people/look';
import { CommonDescPop2 } from '../../../ui/popups/bubbles/CommonDescPop';
import { SkillDetailType } from '../../../ui/skills';
import { openWindow } from '../../../ui/windows';
import type { FormationSkills, TowerRank } from '../messages';
import { doubleTowerRanks } from './ranks';

const TITLE = 30020097; // 玩家信息
const ABOUT_DUELS = 30036375; // 切磋不消耗双塔令，也不影响段位
/** The system of the heroes' boards. */
const BOARDS = 228;
/** Maximum number of heroes in a row, and height of a row in px. */
const [IN_ROW, ROW] = [5, 150];

// biome-ignore lint/suspicious/noExplicitAny: the same as other windows get of a player
type PlayerDetail = any;

/** Opens the profile of a player in the ranking. */
export function showProfile(dbid: string | null | undefined): void {
  // Entries without an id and ids that do not belong to a player have no profile, so no request is
  // sent for them.
  if (!dbid || !isPlayer(dbid)) return;
  GameModules.DoubleTowerModel.sendGetRankDetial(dbid, (detail, rank) =>
    openWindow('DoubleTowerPlayerInfoPanel', detail, rank),
  );
}

/** The skills of another player's boards. */
export class DoubleTowerFormationView extends DetailPanel<[skills: FormationSkills]> {
  protected override describe(skills: FormationSkills): Detail {
    // The map goes from skill group to level. Its keys arrive as strings and are turned back into
    // numbers, so {"12": 3} becomes an entry with id 12 and level 3.
    const entries = Object.entries(skills).map(([group, level]) => ({
      ...{ id: Number(group), skillGroupId: Number(group), level, showLevel: level },
      ...{ skillType: SkillDetailType.ValhallaFormation, showElement: true },
    }));
    return { title: say('灵阵'), skills: { cell: 'ValhallaFormationSkillItem', entries } };
  }
}

export interface DoubleTowerPlayerInfoPanel extends DoubleTowerPlayerInfoPanelSkin {}
/** Profile of another player: details, rank and the line-up of his defence. */
export class DoubleTowerPlayerInfoPanel extends BaseEuiView {
  /**
   * Set at each opening or resuming. The click handlers are registered before that, so they have
   * to cope with undefined.
   */
  private rank: TowerRank | undefined;

  protected override initUI(): void {
    this.popAniTarget = this.commonWin;
    this.commonWin.Title = text(TITLE);
    this._AddClick(this.copyBtn, () => this.rank && openWindow('DoubleTowerTeamCopy', this.rank.outbound));
    this._AddClick(this.btnDuel, this.duel);
    this._AddClick(this.formationBtn, () => openWindow('DoubleTowerFormationView', this.rank?.formationSkill ?? {}));
    this._AddClick(this.infoBtn, () => CommonDescPop2.show({ bindNode: this.infoBtn, descText: text(ABOUT_DUELS) }));
  }

  protected override OnOpen(...args: unknown[]): void {
    // Opening and resuming fill the window in the same way, so a window resumed with another
    // player shows no data of the previous one.
    this.OnResume(...args);
  }

  protected override OnResume(...args: unknown[]): void {
    const [player, rank] = args as [PlayerDetail, TowerRank];
    const { DoubleTowerModel: model, ActorModel } = GameModules;
    this.rank = rank;
    // findIndex gives -1 for a player outside the loaded ranking, which turns into place 0; the
    // first entry becomes place 1.
    const place = model.topRanklist.findIndex(({ dbid }) => dbid === rank.dbid) + 1;
    this.details.show(player, doubleTowerRanks, rank.point, place);
    const { outbound = [], formationSkill } = rank;
    const columns = evenColumns(outbound.length, IN_ROW);
    showInColumns(
      this.heroList,
      outbound.map((heroInfo) => ({ heroInfo, formationSkill })),
      columns,
    );
    // The height follows the number of rows: 7 heroes in 4 columns need ceil(7 / 4) = 2 rows, so
    // 300 px.
    this.heroGroup.height = ROW * Math.max(1, Math.ceil(outbound.length / columns));
    const hasSkills = Object.keys(formationSkill ?? {}).length > 0;
    // The button needs both skills to show and the board system unlocked for the viewing player,
    // not for the one in the profile.
    this.formationBtn.visible = hasSkills && GameModules.UnlockSystem.isSystemUnlock(BOARDS);
    this.copyBtn.visible = outbound.length > 0;
    // A duel needs an opponent with a line-up, and the player cannot challenge himself. The hint
    // about duels appears and disappears together with the button.
    this.btnDuel.visible = this.infoBtn.visible = player.dbid !== ActorModel.actorID && outbound.length > 0;
  }

  private duel(): void {
    const { rank } = this;
    if (!rank) return;
    // The profile closes before the battle window opens; the rank was read into a local variable
    // beforehand and is handed over as the opponent.
    this.CloseSelf();
    openWindow('DoubleTowerStartBattlePanel', true, rank);
  }

  protected override OnClose(): void {
    this.details.removeFigure();
  }
}
