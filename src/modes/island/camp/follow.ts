/*
 * Lets players of a camp form teams in which followers join a leader. One page lists leaders to
 * apply to, the other shows the player's own team and the requests he has received. The state
 * lives in followInfo of IslandModel: cells send requests, the model's messages announce new
 * caches, and the pages redraw from them. Most decisions depend on the follow status together with
 * the size of the team, and both are tested again at the tap, because a drawn row can be out of
 * date.
 */
import { MessageCenter } from '../../../core/bus/MessageCenter';
import { GameModules } from '../../../core/modules/GameModules';
import { StringUtils } from '../../../core/text/StringUtils';
import { TextFlowUtils } from '../../../core/text/TextFlowUtils';
import { text, tip } from '../../../core/text/words';
import { UIUtils } from '../../../core/ui/UIUtils';
import { CommonUtils } from '../../../core/util/CommonUtils';
import { BaseView } from '../../../core/view/BaseView';
import { ItemRenderer } from '../../../core/view/ItemRenderer';
import { type SystemPage, TabPopup } from '../../../ui/window';
import { IslandFollowStatus, IslandItem } from '../constants';
import { IslandMessageDef } from '../IslandMessageDef';
import type { Approval, IslandFriend } from '../messages';
import { Words } from '../words';
import { isEntranceShown, shortName } from './looks';

const HELP = 112;
/**
 * Greatest lengths of a name, for the wide rows of leaders and for the narrower cells.
 */
const [LONG, SHORT] = [10, 6];
/**
 * Following means that the player has joined another team. Followed means that he leads one
 * himself, so he is its captain.
 */
const { None, Following, Followed } = IslandFollowStatus;

const model = () => GameModules.IslandModel;
const me = (): string => GameModules.ActorModel.actorID;
/**
 * Without config the limit is 0, and then each team counts as full.
 */
const limit = (): number => GameModules.Config.IslandBaseConfig?.teamFollowLimit ?? 0;
/**
 * The captain is not among them, so the limit applies to followers only. Without cached team data
 * the list is empty.
 */
const followers = (): readonly IslandFriend[] => model().followInfo.teamDataCache?.followers ?? [];
const isTeamFull = (): boolean => followers().length >= limit();

/** Number of followers and the maximum. The colour shows whether the team is full. */
const fill = (words: Words, count: number, full: number, free: number) =>
  TextFlowUtils.generateTextFlow(
    `${text(words)} ${StringUtils.addColor(`${count}/${limit()}`, count >= limit() ? full : free)}`,
  );

/**
 * Describes just the parts that showPerson() fills, so that cells with different skins can share
 * it.
 */
interface PersonParts {
  head: { data: unknown };
  nameLabel: { text: string };
  powerLabel: { text: string };
}
function showPerson(cell: PersonParts, { avatar, avatarUrl, name, power }: IslandFriend, most: number): void {
  cell.head.data = { id: avatar, url: avatarUrl };
  cell.nameLabel.text = shortName(name, most);
  cell.powerLabel.text = CommonUtils.overLength(power);
}

// ---- members of the camp

interface Leader {
  player: IslandFriend;
  followCount: number;
}

export interface IslandFollowCampMemberCell extends IslandFollowCampMemberCellSkin {}
/** Row of a team leader, with a button that asks to join the team. */
export class IslandFollowCampMemberCell extends ItemRenderer<Leader> {
  protected override childrenCreated(): void {
    super.childrenCreated();
    this.applyBtn.addClickEvent(() => this.apply(), this);
  }

  protected override dataChanged(): void {
    const { player, followCount } = this.data;
    showPerson(this, player, LONG);
    this.descLab.textFlow = fill(Words.Team, followCount, 0xd64e4e, 0x559360);
    // Applying is possible only to a team with a free place and only for a player without a team.
    // apply() checks the same and names the reason.
    UIUtils.setGray(this.applyBtn, followCount >= limit() || model().getFollowStatus() !== None);
  }

  private apply(): void {
    const { player, followCount } = this.data;
    const status = model().getFollowStatus();
    if (followCount >= limit()) tip(Words.TeamFull);
    else if (status === Followed) tip(Words.AlreadyLeading);
    else if (status === Following) tip(Words.AlreadyFollowing);
    else if (GameModules.ItemModel.checkItemEnough(IslandItem.FollowToken, 1)) this.send(player.dbid);
  }

  private send(id: string): void {
    const answered = (): void => {
      this.applyBtn.touchEnabled = true;
    };
    // Blocks further taps until the answer. Both callbacks have to call answered(), or the button
    // would stay dead after a failure.
    this.applyBtn.touchEnabled = false;
    model().requestApplyFollow(
      id,
      ({ failResult }) => {
        answered();
        // A failResult of 1 or 2 means that the displayed state is out of date, so the matching
        // data is loaded again instead of confirming the application.
        if (failResult === 1) model().tryRequestUpdateApplyFollowListCache(true);
        else if (failResult === 2) model().requestUpdateFollowTeamCache();
        else tip(Words.Applied);
      },
      answered,
    );
  }
}

export interface IslandFollowCampMemberPanel extends IslandFollowCampMemberPanelSkin {}
export class IslandFollowCampMemberPanel extends BaseView {
  static override NAME = Words.TeamsTitle;

  protected override OnOpen(): void {
    this.updateList();
    model().tryRequestUpdateApplyFollowListCache(false);
    // The player's own leader is not in this list; he comes with the data of the team.
    if (model().getFollowStatus() !== None && !model().followInfo.teamDataCache) model().requestUpdateFollowTeamCache();
    this.observe(IslandMessageDef.MY_APPLY_FOLLOW_LIST_UPDATE, this.updateList);
    // Remembers the last status between messages. Only a real change loads the team again.
    let status = model().getFollowStatus();
    this.observe(IslandMessageDef.FOLLOW_STATUS_INFO_UPDATE, () => {
      this.updateList();
      // The message also arrives whenever a follower marches or fights.
      if (status !== model().getFollowStatus()) model().requestUpdateFollowTeamCache();
      status = model().getFollowStatus();
    });
    // A new team can mean another captain to hide, so the list of leaders is requested afresh.
    // MY_APPLY_FOLLOW_LIST_UPDATE then redraws it.
    this.observe(IslandMessageDef.MY_FOLLOW_TEAM_CACHE_UPDATE, this.requestUpdateApplyFollowListCache);
  }

  requestUpdateApplyFollowListCache(): void {
    model().tryRequestUpdateApplyFollowListCache(true);
  }

  /** All leaders except the player's own, and the player himself. */
  getApplyDataList(): readonly Leader[] {
    const { applyListCache, teamDataCache: team } = model().followInfo;
    const list = applyListCache ?? [];
    const status = model().getFollowStatus();
    // A follower doesn't see his own captain, a leader doesn't see himself. While the team data is
    // missing, the captain is unknown and the list stays complete.
    const hidden = status === Following ? team?.captain.dbid : status === Followed ? me() : undefined;
    return hidden ? list.filter(({ player }) => player.dbid !== hidden) : list;
  }

  updateList(): void {
    const list = this.getApplyDataList();
    this.list.updateData([...list]);
    // Without the cache the list has not been loaded yet, so the note about an empty list waits
    // for it.
    this.emptyGroup.visible = !list.length && !!model().followInfo.applyListCache;
  }
}

// ---- the player's team

export interface IslandFollowMyApprovalCell extends IslandFollowMyApprovalCellSkin {}
/** A player who asks to follow. */
export class IslandFollowMyApprovalCell extends ItemRenderer<Approval> {
  protected override childrenCreated(): void {
    super.childrenCreated();
    this.agreeBtn.addClickEvent(() => this.agree(), this);
  }

  isShowGrayagreeBtn(): boolean {
    const status = model().getFollowStatus();
    // A player without a team can accept; a leader can as long as a place is free. Someone who
    // follows another leader can't.
    return status === Following || (status === Followed && isTeamFull());
  }

  protected override dataChanged(): void {
    const { player, isRead } = this.data;
    showPerson(this, player, SHORT);
    this.newApplyLab.visible = !isRead;
    UIUtils.ShowRedPoint(this, !isRead);
    UIUtils.setGray(this.agreeBtn, this.isShowGrayagreeBtn());
  }

  private agree(): void {
    const status = model().getFollowStatus();
    if (status === Following) tip(Words.AcceptWhileFollowing);
    else if (status === Followed && isTeamFull()) tip(Words.TeamFull);
    else
      model().requestAgreeFollow(
        this.data.player.dbid,
        () => model().requestUpdateFollowTeamCache(),
        () => tip(Words.ApplicantGone),
      );
  }
}

export interface IslandFollowMyTeamPanel extends IslandFollowMyTeamPanelSkin {}
/** The player's team, and the requests to join it. */
export class IslandFollowMyTeamPanel extends BaseView {
  static override NAME = Words.TeamsTitle;

  static checkShowRedPoint(): boolean {
    return (
      isEntranceShown() &&
      model()
        .getFollowApprovalList()
        .some(({ isRead }) => !isRead)
    );
  }

  protected override OnOpen(): void {
    this.updateUI();
    this.observe(IslandMessageDef.FOLLOW_APPROVAL_ADD, this.updateUI);
    this.observe(IslandMessageDef.FOLLOW_APPROVAL_REMOVE, () => {
      this.updateUI();
      this.stage?.touches.rowRemoved();
    });
    this.observe(IslandMessageDef.MY_FOLLOW_TEAM_CACHE_UPDATE, this.updateUI);
  }

  /** Marks the displayed requests as read. */
  protected override OnClose(): void {
    // Done on closing and not on opening, so that the marks for new requests remain visible while
    // the player looks at them.
    const unread = model()
      .getFollowApprovalList()
      .filter(({ isRead }) => !isRead);
    if (unread.length) model().requestReadFollowApproval(unread.map(({ player }) => player.dbid));
  }

  updateUI(): void {
    const approvals = model().getFollowApprovalList();
    this.list.updateData([...approvals]);
    this.list.visible = approvals.length > 0;
    this.emptyGroup.visible = !approvals.length;
    this.labTip.textFlow = fill(Words.MyTeam, followers().length, 0xc42b2b, 0x00a504);
  }
}

/**
 * A row of the team list. An object without a player is a free place.
 */
interface TeamPlace {
  player?: IslandFriend;
  isCaptain?: boolean;
}

/**
 * Text colours as decimal numbers; the second equals 0x559360, the colour for teams with free
 * places in the list of leaders.
 */
const [CAPTAIN, FOLLOWER] = [10056704, 5608288];

export interface IslandFollowMyTeamMemberCell extends IslandFollowMyTeamMemberCellSkin {}
export class IslandFollowMyTeamMemberCell extends ItemRenderer<TeamPlace> {
  protected override childrenCreated(): void {
    super.childrenCreated();
    this.btnEnd.addClickEvent(() => this.end(), this);
  }

  protected override dataChanged(): void {
    const { player, isCaptain = false } = this.data;
    this.currentState = player ? 'normal' : 'empty';
    // Set before the return, so that a cell which showed the captain earlier doesn't keep his mark
    // on a free place.
    this.captainGroup.visible = isCaptain;
    if (!player) return;
    const isLeading = model().getFollowStatus() === Followed;
    showPerson(this, player, SHORT);
    this.descLab.text = text(isCaptain ? Words.Captain : Words.Follower);
    this.descLab.textColor = isCaptain ? CAPTAIN : FOLLOWER;
    // A leader gets the button on each follower in order to dismiss him, a follower only on his
    // own row in order to leave. The captain's row has none.
    this.btnEnd.visible = !isCaptain && (isLeading || player.dbid === me());
    this.btnEnd.label = text(isLeading ? Words.Dismiss : Words.Leave);
  }

  private end(): void {
    const id = this.data.player?.dbid;
    // Remembered before the request, because the cell may have left the stage when the answer
    // comes.
    const { stage } = this;
    if (!id) return;
    if (model().getFollowStatus() === Followed)
      model().requestKickFollower(id, () => {
        model().requestUpdateFollowTeamCache();
        stage?.touches.rowRemoved();
      });
    else if (id === me()) model().requestEndFollow();
  }
}

export interface IslandFollowMyTeamCell extends IslandFollowMyTeamCellSkin {}
/** The members of the player's team, and its free places. */
export class IslandFollowMyTeamCell extends ItemRenderer {
  override enterStage(...args: Parameters<ItemRenderer['enterStage']>): void {
    super.enterStage(...args);
    const bus = MessageCenter.ins();
    bus.addListener(IslandMessageDef.MY_FOLLOW_TEAM_CACHE_UPDATE, this.updateUI, this);
    // These two messages don't redraw directly. They request the team, and
    // MY_FOLLOW_TEAM_CACHE_UPDATE then calls updateUI().
    bus.addListener(IslandMessageDef.FOLLOW_STATUS_INFO_UPDATE, this.requestTeamData, this);
    bus.addListener(IslandMessageDef.FOLLOW_APPROVAL_ADD, this.requestTeamData, this);
    // Shows the cached team at once; the request after it brings the current one.
    this.updateUI();
    this.requestTeamData();
  }

  requestTeamData(): void {
    model().requestUpdateFollowTeamCache();
  }

  showNoTeam(): void {
    this.emptyGroup.visible = true;
    this.memberScroller.visible = false;
    this.list.updateData([]);
  }

  updateUI(): void {
    const { teamDataCache: team } = model().followInfo;
    // The status decides even if old team data is still in the cache.
    if (!team || model().getFollowStatus() === None) {
      this.showNoTeam();
      return;
    }
    this.emptyGroup.visible = false;
    this.memberScroller.visible = true;
    const members = team.followers.map((player): TeamPlace => ({ player }));
    // Fills the list up to the limit: with a limit of 5 and 2 followers there are 3 free places,
    // so 6 rows with the captain. Math.max keeps the number at 0 if a team is larger than the
    // limit.
    const free = Array.from({ length: Math.max(0, limit() - members.length) }, (): TeamPlace => ({}));
    this.list.updateData([{ player: team.captain, isCaptain: true }, ...members, ...free]);
  }
}

/** Window of the teams. A leader controls the armies of his followers. */
export class IslandFollowMainWin extends TabPopup {
  static override NAME = Words.TeamsTitle;

  protected override pages(): SystemPage[] {
    return [
      { page: IslandFollowCampMemberPanel, name: Words.CampMembersTab, help: HELP, items: [IslandItem.FollowToken] },
      { page: IslandFollowMyTeamPanel, name: Words.MyTeamTab, help: HELP, red: 'IslandFollowMyTeam' },
    ];
  }
}
