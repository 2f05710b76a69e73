import { GameModules } from '../../../core/modules/GameModules';
import { text } from '../../../core/text/words';
import { BaseEuiView } from '../../../core/view/BaseEuiView';
import type { ItemTapEvent } from '../../../engine';
import { evenColumns, showInColumns } from '../../../ui/columns';
import { isPlayer } from '../../../ui/people/look';
import { isOpen, openWindow } from '../../../ui/windows';
import type { TeamFightPlayer, TeamFightRank } from '../run/messages';
import { teamFightRanks } from '../run/ranks';
import { TeamFightEquipItemType } from '../run/rules';

const TITLE = 30020097; // 玩家信息
/** Number of elves in a row, and height of a row in px. */
const [IN_ROW, ROW] = [5, 126];
/** Kinds of fashion: title, head and frame. */
const [NAME, HEAD, FRAME] = [101, 102, 103];

/** Replaces the user's own data by his current one. */
function asNow({ playerDetail, ...reply }: TeamFightPlayer): TeamFightPlayer {
  const { ActorModel, FashionModel, RoleModel, PlayerInfoModel } = GameModules;
  if (playerDetail.dbid !== ActorModel.actorID) return { ...reply, playerDetail };
  const { name, fashionMap = {} } = FashionModel.GetShowServerData();
  const now = {
    name,
    avatar: fashionMap[HEAD],
    avatarFrame: fashionMap[FRAME],
    title: fashionMap[NAME],
    level: PlayerInfoModel.playerInfo?.level ?? playerDetail.level,
    power: RoleModel.calAllPower(),
  };
  return { ...reply, playerDetail: { ...playerDetail, ...now } };
}

/** Shows the team of a player in the ranking. Generated opponents have none. */
export function showTeam(dbid: string | null | undefined): void {
  const entry = GameModules.TeamFightModel.getPlayerRankData(dbid ?? '');
  if (!dbid || !isPlayer(dbid) || !entry) return;
  GameModules.TeamFightModel.sendGetRankDetial(dbid, (reply) => {
    // The user may have closed the ranking meanwhile.
    if (reply && isOpen('TeamFightTopRankMainWin')) openWindow('TeamFightPlayerInfoPanel', asNow(reply), entry);
  });
}

export interface TeamFightPlayerInfoPanel extends TeamFightPlayerInfoPanelSkin {}
/** Team fight profile of another player: details, rank and last line-up. */
export class TeamFightPlayerInfoPanel extends BaseEuiView {
  protected override initUI(): void {
    this.popAniTarget = this.commonWin;
    this.commonWin.Title = text(TITLE);
    this.elfList.addEventListener('itemTap', ({ item }: ItemTapEvent) =>
      openWindow('TeamFightHeroInfoPanel', [item.id], 0, true, 0),
    );
  }

  protected override OnOpen(...args: unknown[]): void {
    this.OnResume(...args);
  }

  protected override OnResume(...args: unknown[]): void {
    const [{ playerDetail: player, elves, score }, { dbid }] = args as [TeamFightPlayer, TeamFightRank];
    const place = GameModules.TeamFightModel.topRanklist.findIndex((entry) => entry.dbid === dbid) + 1;
    this.details.show(player, teamFightRanks, score, place);
    const type = TeamFightEquipItemType.hero;
    const cards = elves.map(({ id }) => ({ id, type, level: 1, isShowcostData: true, isNotShowCostStatus: true }));
    const columns = evenColumns(cards.length, IN_ROW);
    showInColumns(this.elfList, cards, columns);
    this.elfGroup.height = ROW * Math.max(1, Math.ceil(cards.length / columns));
  }

  protected override OnClose(): void {
    this.details.removeFigure();
  }
}
