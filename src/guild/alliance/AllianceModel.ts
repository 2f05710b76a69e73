/*
 * Keeps what the client knows of the player's guild, or of the guilds he can join while he has
 * none. Pushes and replies change the fields, and messages on the bus then tell the views to read
 * them again. `allianceInfo` separates the two states: initInfo sets it, forget clears it, and a
 * member list that arrives without it is dropped. The player's permissions come from his own row
 * in `members`, so they are unknown until that list has arrived. Several requests therefore wait
 * for it.
 */
import { dispatch, MessageCenter } from '../../core/bus/MessageCenter';
import { MessageDef } from '../../core/bus/MessageDef';
import { DateUtils } from '../../core/dates/DateUtils';
import { BaseSystem } from '../../core/modules/BaseSystem';
import { GameModules } from '../../core/modules/GameModules';
import { registry } from '../../core/modules/registry';
import { say } from '../../core/text/say';
import { tip } from '../../core/text/words';
import { GameServer } from '../../net/clock/GameServer';
import { PushId, type ReplyOf, RequestId } from '../../net/protocol/messages';
import type { GuildRecord } from '../../social/chat/messages';
import { afterFight } from '../../ui/interruptions';
import { GetRewardView } from '../../ui/popups/rewards/GetRewardView';
import { qualityOf } from '../../ui/popups/rewards/rewardList';
import { isOpen, openWindow, windowOf } from '../../ui/windows';
import { isOpen as isUnfinished } from '../support/rules';
import {
  type Applicant,
  type GuildDetail,
  type GuildEntry,
  type GuildInfo,
  type GuildRanking,
  type GuildRecordPart,
  type GuildSettings,
  type Member,
  type OwnGuildData,
  Refused,
} from './messages';
import {
  ApplyForLv,
  deputiesFull,
  type GuildTables,
  hasRight,
  Identity,
  isCalled,
  passLeadership,
  type Right,
  waitEnd,
} from './rules';

/**
 * Adds the types of the guild tables to the shared table type, so that `Config` is typed here. It
 * has no effect at run time.
 */
declare module '../../core/config/rows' {
  interface TableColumns {
    'guild/alliance': GuildTables;
  }
}

type Done = () => void;
type Answered = ReplyOf<typeof RequestId.guildHandleApply>;

/** The condition type for features that need a certain guild level. */
const GUILD_LEVEL = 8;
/**
 * Texts by reason of refusal: either a text id or a function that looks up the words when they are
 * needed.
 */
const APPLY_REFUSED = {
  [Refused.Level]: 30030796, // 等级不足，无法申请
  [Refused.Full]: 30030799, // 仙盟人数已满
  [Refused.Gone]: () => say('这个仙盟已不在此地'),
  [Refused.TooSoon]: () => say('刚离开仙盟，请稍后再申请'),
};
/**
 * Text ids by the error code in the reply to seedHandleApply. A code that is not listed shows no
 * tip.
 */
const HANDLE_REFUSED: Readonly<Record<number, number>> = {
  100001: 30030798, // 对方已加入别的仙盟
  100002: 30030799, // 仙盟人数已满
  100003: 30030800, // 申请已经失效
  100004: 30030801, // 你没有审核申请的权限
};

/** Maximum number of messages and closed help requests to keep. */
const MOST_RECORDS = 100;
/**
 * Uses the server's time, so a wrong clock on the device does not move the day.
 */
const isToday = (ms: number): boolean => DateUtils.isSameDay(ms, GameServer.serverTimeMilli);

/** The player's guild, or the guilds he can join. Other guild features have their own models. */
export class AllianceModel extends BaseSystem {
  /**
   * Null while the player has no guild; most handlers below test this before they write.
   */
  allianceInfo: GuildInfo | null = null;
  alliancePlayerData: OwnGuildData = { leaveTime: 0, donateCount: 0, bossAssist: 0 };
  /**
   * Empty until the first reply. Replies and removals put a new array here, while changes of rank
   * or donation are written into the rows.
   */
  private members: Member[] = [];
  private applicants: Applicant[] = [];
  private settings: GuildSettings = { auto: 0, needLevel: 0 };
  private guilds: GuildEntry[] = [];
  /** Chat messages and help requests of the guild, oldest first; null until the server has sent them. */
  private records: GuildRecord[] | null = null;
  /** The server leaves it to the client to add up the power of the members. */
  private addsPower = false;
  /**
   * Ids of the guilds to which the player has applied.
   */
  private readonly applied = new Set<number>();
  /** Ids of applicants whose answer is pending. */
  private readonly answering = new Set<string>();

  constructor() {
    super();
    // Some of these handlers also serve replies: onPlayerData after a donation,
    // onGuildNoticeUpdate and onGuildSetUpdate after the player's own changes.
    this.regNetMsg(PushId.guild, this.initInfo);
    this.regNetMsg(PushId.guildApplicant, this.onAddApply);
    this.regNetMsg(PushId.guildLeft, this.onLeave);
    this.regNetMsg(PushId.guildLeader, this.onLeaderChange);
    this.regNetMsg(PushId.guildOwn, this.onPlayerData);
    this.regNetMsg(PushId.guildExp, this.onExpUpdate);
    this.regNetMsg(PushId.guildRecords, this.onRecordData);
    this.regNetMsg(PushId.guildRecord, this.onAddRecord);
    this.regNetMsg(PushId.guildIdentity, this.onIdentityChange);
    this.regNetMsg(PushId.guildDonated, this.onDonateUpdate);
    this.regNetMsg(PushId.guildNoticeChange, this.onGuildNoticeUpdate);
    this.regNetMsg(PushId.guildSettings, this.onGuildSetUpdate);
  }

  // ---- pushes

  /** Called with the player's data, also after a lost connection. It replaces all older data. */
  initData({ own, guild, applied }: GuildRecordPart): void {
    this.alliancePlayerData = own;
    this.applied.clear();
    for (const id of applied) this.applied.add(id);
    // If the data has no guild but one is still known here, the player lost it while the
    // connection was down. If there was none before either, nothing needs to be cleared.
    if (guild) this.initInfo(guild);
    else if (this.allianceInfo) this.forget();
  }

  private initInfo(info: GuildInfo): void {
    // This and the next line compare with the old guild, so they must run before `allianceInfo` is
    // replaced.
    const isNew = this.allianceInfo?.summary.id !== info.summary.id;
    const hadNone = !this.allianceInfo;
    // Sorts in place, highest quality first.
    info.blessRewards?.sort((a, b) => qualityOf(b.id) - qualityOf(a.id));
    this.allianceInfo = info;
    // The same guild can arrive again after a lost connection. Its members are then kept, so the
    // player's permissions still work until the new list comes.
    if (isNew) {
      this.members = [];
      this.applicants = [];
      this.applied.clear();
    }
    // A total of 0, or none, means that the client has to add it up. The flag must be set before
    // addPower, which does nothing without it.
    this.addsPower = !info.summary.totalPower;
    this.addPower();
    if (hadNone) closeEntrance();
    // Only a player who had no guild and has the main panel open is led to the guild's entrance,
    // and not before a running fight is over.
    if (hadNone && registry.get('MainPanelHelper')?.isShow()) afterFight(() => openWindow('AllianceEntrancePanel'));
    GameModules.UnlockSystem?.sendConditionSystems(GUILD_LEVEL);
    dispatch(MessageDef.Guild_Temple_Buff_Update);
    // Remembers the old count, which is 0 for a new guild. If the reply has another count,
    // GUILD_LIST_UPDATE makes an open guild window load its list again.
    const { length } = this.members;
    this.sendGetPlayerList((members) => {
      if (members.length !== length) dispatch(MessageDef.GUILD_LIST_UPDATE);
      // Only members' requests for help count.
      dispatch(MessageDef.Guild_Assist_Update);
      dispatchImmediate(MessageDef.GUILD_INFO_UPDATE);
      // The player's rank is part of the member list, so this question has no useful answer before
      // the reply.
      if (this.isHaveAuthority(1)) this.sendGetAddList(true, () => dispatch(MessageDef.GUILD_PLAYER_APPLY_FOR));
    });
  }

  private onAddApply(applicant: Applicant): void {
    // Somebody who applies again replaces his older entry and moves to the end, so nobody is
    // listed twice.
    this.applicants = [...this.applicants.filter(({ playerid }) => playerid !== applicant.playerid), applicant];
    dispatch(MessageDef.GUILD_PLAYER_APPLY_FOR);
  }

  private onLeave({ playerid, leaveTime }: { playerid: string; leaveTime: number }): void {
    this.removeMember(playerid);
    // The push also tells of other members who leave. For them, a redraw is enough.
    if (playerid !== GameModules.ActorModel?.actorID) {
      dispatchImmediate(MessageDef.GUILD_VIEW_UPDATE);
      return;
    }
    // Set before forget sends its messages, so that views which react to them already get the new
    // waiting time from getApplyTime.
    this.alliancePlayerData.leaveTime = leaveTime;
    this.forget();
    tip(say('你已离开仙盟'));
    this.sendGetApplyForList();
  }

  removeMember(playerid: string): void {
    // Removing somebody who is already gone changes nothing, so the reply to a dismissal and the
    // push about it can both come here.
    this.members = this.members.filter((one) => one.playerid !== playerid);
    if (this.allianceInfo) this.allianceInfo.summary.playercount = this.members.length;
  }

  /**
   * Empties the fields first and then closes windows and sends messages, so that readers do not
   * meet remains of the old guild. `alliancePlayerData` stays, because the waiting time before the
   * next application depends on it.
   */
  private forget(): void {
    this.allianceInfo = null;
    this.members = [];
    this.applicants = [];
    this.settings = { auto: 0, needLevel: 0 };
    this.guilds = [];
    this.applied.clear();
    this.records = null;
    // An empty list of records clears the guild chat as well.
    GameModules.ChatModel?.doGuildChatData({ records: [] });
    GameModules.ViewManager?.closeEach(({ NEEDS_GUILD }) => NEEDS_GUILD);
    closeEntrance();
    dispatch(MessageDef.GUILD_INFO_UPDATE);
    dispatch(MessageDef.GUILD_PLAYER_APPLY_FOR);
    dispatch(MessageDef.Guild_Assist_Update);
  }

  private onLeaderChange({ playerid }: { playerid: string }): void {
    // Changes the ranks in the rows of `members` directly; the result is not used.
    passLeadership(this.members, playerid);
    this.ranksChanged();
  }

  private onIdentityChange({ playerid, identity }: { playerid: string; identity: Identity }): void {
    const member = this.getMemberInfoByID(playerid);
    if (member) member.identity = identity;
    this.ranksChanged();
  }

  /** After a change of permissions, requests or clears the list of applicants. */
  private ranksChanged(): void {
    if (!this.isHaveAuthority(1)) this.applicants = [];
    else this.sendGetAddList(true, () => dispatch(MessageDef.GUILD_PLAYER_APPLY_FOR));
    dispatch(MessageDef.GUILD_VIEW_UPDATE);
  }

  private onPlayerData(own: OwnGuildData): void {
    this.alliancePlayerData = own;
    dispatch(MessageDef.GUILD_DONATE_UPDATE);
    dispatch(MessageDef.Guild_Boss_Info_Update);
  }

  private onExpUpdate({ level, exp }: { level: number; exp: number }): void {
    if (!this.allianceInfo) return;
    this.allianceInfo.exp = exp;
    // Compared before the level is overwritten. Going from level 3 to 4 checks the unlock
    // conditions again, while a mere gain of experience does not.
    const hasGrown = this.allianceInfo.summary.level !== level;
    this.allianceInfo.summary.level = level;
    if (hasGrown) GameModules.UnlockSystem?.sendConditionSystems(GUILD_LEVEL);
    dispatch(MessageDef.GUILD_INFO_UPDATE);
  }

  private onDonateUpdate({ playerid, weekdonate }: { playerid: string; weekdonate: number }): void {
    const member = this.getMemberInfoByID(playerid);
    if (member) member.weekdonate = weekdonate;
    dispatch(MessageDef.GUILD_DONATE_UPDATE);
  }

  private onRecordData(data: { records: GuildRecord[] }): void {
    // Copied because the chat gets the same data. Otherwise the push in onAddRecord would also add
    // to the array handed over here.
    this.records = [...data.records];
    GameModules.ChatModel?.doGuildChatData(data);
    dispatch(MessageDef.Guild_Add_Record);
  }

  private onAddRecord(data: { record: GuildRecord }): void {
    // A single record can come before the full list, and then starts one.
    this.records ??= [];
    this.records.push(data.record);
    // A page can stay open for weeks. Open requests are always kept.
    const old = this.records.filter(({ assistData }) => !assistData || !isUnfinished(assistData, isToday));
    // The records are in order of time, so the first match is the oldest. At most one is removed
    // per call: with 101 closed ones, the oldest goes and 100 remain. Open requests do not count
    // towards the limit.
    if (old.length > MOST_RECORDS) this.records.splice(this.records.indexOf(old[0]), 1);
    // Chat messages go to the chat, and other records are announced on the bus.
    if (data.record.chatinfo) GameModules.ChatModel?.doGuildChatAdd(data);
    else dispatch(MessageDef.Guild_Add_Record);
    // The server need not announce new members. Their first request for help does.
    const { playerId, assistData } = data.record;
    if (assistData && !this.getMemberInfoByID(playerId))
      this.sendGetPlayerList(() => dispatch(MessageDef.Guild_Assist_Update));
  }

  getRecordDataList(): readonly GuildRecord[] | null {
    return this.records;
  }

  private onGuildNoticeUpdate({ notice }: { notice: string }): void {
    if (this.allianceInfo) this.allianceInfo.notice = notice;
    dispatch(MessageDef.GUILD_INFO_UPDATE);
  }

  private onGuildSetUpdate(settings: GuildSettings): void {
    this.settings = settings;
    dispatch(MessageDef.GUILD_APPLY_SET);
  }

  // ---- the player's guild

  isHaveAlliance(): boolean {
    return !!this.allianceInfo;
  }

  /** 0 without a guild, which unlocks nothing. */
  getAllianceLevel(): number {
    return this.allianceInfo?.summary.level ?? 0;
  }

  getGuildId(): number {
    return this.allianceInfo?.summary.id ?? 0;
  }

  /**
   * Gives Identity.None without a guild and also while the member list has not arrived. A caller
   * that needs the real rank has to wait for sendGetPlayerList.
   */
  getIdentity(): Identity {
    return this.getMemberInfoByID(GameModules.ActorModel?.actorID)?.identity ?? Identity.None;
  }

  isHaveAuthority(right: Right): boolean {
    return hasRight(this.getIdentity(), right);
  }

  /** Despite its name, true if no further deputy can be appointed. */
  isManagerPostEmpty(): boolean {
    return deputiesFull(this.members);
  }

  getGuildIconById(index: number): string {
    // Empty if the table is not there or has no icon with this index.
    return GameModules.Config.GuildBaseConfig?.guildIcon[index] ?? '';
  }

  getMemberList(): readonly Member[] {
    return this.members;
  }

  getMemberInfoByID(id: string | undefined): Member | undefined {
    return this.members.find(({ playerid }) => playerid === id);
  }

  /** Time in ms; 0 if the player is online. */
  getLogoutTimeByID(id: string): number {
    // Looks among the applicants too. An id found in neither list also gives 0, just like somebody
    // who is online.
    return [...this.members, ...this.applicants].find(({ playerid }) => playerid === id)?.logouttime ?? 0;
  }

  getMemberApplylist(): readonly Applicant[] {
    return this.applicants;
  }

  isAutoAdd(): boolean {
    return this.settings.auto === 1;
  }

  getApplyLvIndex(): number {
    // A level that is not among the choices gives -1 in indexOf, which becomes 0 and so selects
    // the first choice.
    return Math.max(0, (ApplyForLv as readonly number[]).indexOf(this.settings.needLevel));
  }

  // ---- guilds to join

  /** Time in ms from which the player can apply again. */
  getApplyTime(): number {
    return waitEnd(this.alliancePlayerData.leaveTime, GameModules.Config);
  }

  isCanApplayFor(): boolean {
    // The end of the waiting time itself counts: with an end at 5000, the answer is false at 4999
    // and true at 5000.
    return !this.allianceInfo && GameServer.serverTimeMilli >= this.getApplyTime();
  }

  isApplyFor(id: number): boolean {
    return this.applied.has(id);
  }

  searchGuild(text: string): GuildEntry[] {
    // Returns the rows of the list themselves, so they follow later updates in `listed`.
    return this.guilds.filter((guild) => isCalled(guild, text.trim()));
  }

  // ---- requests for data

  sendGetPlayerList(done?: (members: Member[]) => void): void {
    // Loads the members and brings the count and power in the summary into line with them. `done`
    // runs last, so callers can draw both at once.
    this.Rpc(RequestId.guildMembers, {}, ({ members }) => {
      // The player may have left while the request was under way. The reply is then dropped and
      // `done` is not called.
      if (!this.allianceInfo) return;
      this.members = members;
      // The server need not repeat the guild's summary when a member joins or leaves.
      this.allianceInfo.summary.playercount = members.length;
      this.addPower();
      done?.(members);
    });
  }

  private addPower(): void {
    // Does nothing if the server has sent a total. Otherwise members with a power of 300 and 200
    // give 500, and an empty list gives 0.
    if (this.allianceInfo && this.addsPower)
      this.allianceInfo.summary.totalPower = this.members.reduce((sum, { power }) => sum + power, 0);
  }

  sendGetAddList(_isQuiet: boolean, done?: (applicants: Applicant[]) => void): void {
    // If the server refuses the list, old applicants must not stay visible. `done` is not called
    // in this case.
    const refused = (): void => {
      this.applicants = [];
    };
    this.Rpc(
      RequestId.guildApplicants,
      {},
      ({ applicants }) => {
        this.applicants = applicants;
        done?.(applicants);
      },
      refused,
    );
  }

  getApplyForList(_isQuiet: boolean, done?: (guilds: GuildEntry[]) => void, failed?: Done): void {
    this.ask(RequestId.guildList, {}, {}, (reply) => this.listed(reply, done), failed);
  }

  /** Updates the list without telling the player if that fails. */
  refreshApplications(done: Done): void {
    this.askInBackground(RequestId.guildList, {}, {}, (reply) => this.listed(reply, done));
  }

  private listed({ guilds, applied }: { guilds: GuildEntry[]; applied: number[] }, done?: (g: GuildEntry[]) => void) {
    // Rows in open windows follow the new data.
    const known = new Map(this.guilds.map((guild) => [guild.id, guild]));
    // Writes the new data into the objects already known. If 7 and 9 are known and the reply has 9
    // and 12, the object of 9 is reused, 12 gets a new one and 7 drops out.
    this.guilds = guilds.map((guild) => Object.assign(known.get(guild.id) ?? {}, guild));
    this.applied.clear();
    for (const id of applied) this.applied.add(id);
    // The caller gets a copy of the array and can sort it without changing the order here, but the
    // rows are shared.
    done?.([...this.guilds]);
  }

  sendGetApplyForList(): void {
    this.getApplyForList(true);
  }

  sendGuildDetail(id: number, done: (guild: GuildDetail) => void): void {
    this.askOnce(RequestId.guildDetail, { id }, {}, done);
  }

  sendGuildRank(done: (ranking: GuildRanking) => void): void {
    this.ask(RequestId.guildRank, {}, {}, done);
  }

  // ---- joining and leaving

  /** Applies to a guild. A refusal calls `refused`; without it, the player sees the reason. */
  sendApplayFor(id: number, done?: Done, refused?: Done): void {
    // Ends without calling `done` or `refused`, so a caller that waits for either should test
    // isCanApplayFor first.
    if (!this.isCanApplayFor()) return;
    const applied = (): void => {
      this.applied.add(id);
      done?.();
    };
    const changed = (): void => dispatch(MessageDef.GUILD_APPLY_FOR);
    // Any failure sends GUILD_APPLY_FOR, so that the views draw the row again. Only a refusal goes
    // further: to `refused`, or else to a reload of the list, after which the message is sent once
    // more.
    this.askPerRow(RequestId.guildApply, { id }, refused ? {} : APPLY_REFUSED, applied, (why) => {
      changed();
      if (why !== 'refused') return;
      if (refused) refused();
      // The guild has changed since the player has seen it.
      else this.refreshApplications(changed);
    });
  }

  sendAllianceCreate(name: string, done?: Done): void {
    // The reply does not set `allianceInfo`. The new guild enters through initInfo, like one that
    // the player has joined.
    this.askOnce(RequestId.guildCreate, { name }, {}, () => done?.());
  }

  sendQuitAlliance(): void {
    // Nothing is cleared here; that happens in onLeave, when the server reports the departure.
    this.askOnce(RequestId.guildLeave, {}, {});
  }

  // ---- actions of officers

  /** Answers an application. Several can be pending, but only one per applicant. */
  seedHandleApply(playerid: string, approve: 0 | 1, done?: Done): void {
    if (this.answering.has(playerid)) return;
    this.answering.add(playerid);
    // Runs after a reply and after a failure. Without it, the applicant would stay in `answering`
    // and further answers to him would be ignored.
    const release = (): boolean => this.answering.delete(playerid);
    const told = ({ result, error = 0, playerid: id }: Answered): void => {
      release();
      if (result && HANDLE_REFUSED[error]) tip(HANDLE_REFUSED[error]);
      // The applicant leaves the list even if the answer was refused. Both the id in the reply and
      // the requested one are removed.
      this.applicants = this.applicants.filter((one) => one.playerid !== id && one.playerid !== playerid);
      // An accepted applicant is a new member, so this message also makes an open guild window
      // load its members again.
      dispatchImmediate(MessageDef.GUILD_VIEW_UPDATE);
      done?.();
    };
    this.ask(RequestId.guildHandleApply, { playerid, approve }, null, told, release);
  }

  seedAutoAdd(auto: 0 | 1, done?: Done, failed?: Done): void {
    this.askOnce(RequestId.guildAuto, { auto }, {}, (settings) => this.settled(settings, done), failed);
  }

  seedNeedLevel(level: number, done?: Done, failed?: Done): void {
    this.askOnce(RequestId.guildNeedLevel, { level }, {}, (settings) => this.settled(settings, done), failed);
  }

  /**
   * The reply brings the complete settings, so it takes the same way as a push. They are stored
   * before `done` runs.
   */
  private settled(settings: GuildSettings, done?: Done): void {
    this.onGuildSetUpdate(settings);
    done?.();
  }

  sendKickPlayer(playerid: string, done?: Done): void {
    this.askPerRow(RequestId.guildKick, { playerid }, {}, () => {
      // Removes the member on the reply, without waiting for the push, so `done` already sees the
      // shorter list.
      this.removeMember(playerid);
      done?.();
    });
  }

  /** Changes a member's rank: 0 transfers the leadership, 1 appoints a deputy, 2 makes a normal member. */
  sendSetIdentity(playerid: string, identity: Identity): void {
    // The ranks in `members` stay unchanged here. They follow with the pushes to onIdentityChange
    // and onLeaderChange.
    this.askPerRow(RequestId.guildSetIdentity, { playerid, identity }, {});
  }

  sendRename(name: string, done?: Done): void {
    this.askOnce(RequestId.guildRename, { name }, {}, (reply) => {
      // Takes the name from the reply, not the one requested, so the server has the last word. The
      // notice and the flag below work the same way.
      if (this.allianceInfo) this.allianceInfo.summary.name = reply.name;
      dispatch(MessageDef.GUILD_INFO_UPDATE);
      done?.();
    });
  }

  sendChangeNotice(notice: string, done?: Done): void {
    this.askOnce(RequestId.guildNotice, { notice }, {}, (reply) => {
      this.onGuildNoticeUpdate(reply);
      done?.();
    });
  }

  sendIcon(index: number): void {
    this.askOnce(RequestId.guildFlag, { icon: index }, {}, ({ icon }) => {
      if (this.allianceInfo) this.allianceInfo.summary.icon = icon;
      dispatch(MessageDef.GUILD_INFO_UPDATE);
    });
  }

  // ---- actions of all members

  sendDonate(done?: Done, failed?: Done): void {
    const given = ({ own, rewardInfo }: { own: OwnGuildData; rewardInfo: object }): void => {
      // The new donation count is stored before the reward window opens and `done` runs, so both
      // find current data.
      this.onPlayerData(own);
      GetRewardView.Open(rewardInfo);
      done?.();
    };
    this.askOnce(RequestId.guildDonate, {}, {}, given, failed);
  }
}

const dispatchImmediate = (name: string): void => MessageCenter.ins().dispatchImmediate(name);

/** Closes the list of guilds to join, the details of the chosen one and the dialog for a new guild. */
function closeEntrance(): void {
  for (const name of ['AllianceCreateView', 'AllianceOtherGuildInfo', 'AllianceApplyForView'] as const) {
    // False for a window that is not open, so calling this with none of them open does nothing.
    const type = isOpen(name) && windowOf(name);
    if (type) GameModules.ViewManager.close(type);
  }
}
