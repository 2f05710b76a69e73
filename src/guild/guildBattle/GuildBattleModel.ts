import { dispatch } from '../../core/bus/MessageCenter';
import { MessageDef } from '../../core/bus/MessageDef';
import { GameConst } from '../../core/constants/GameConst';
import { GameModules } from '../../core/modules/GameModules';
import { say } from '../../core/text/say';
import { text, tip } from '../../core/text/words';
import { PushId, RequestId } from '../../net/protocol/messages';
import { isPlayer } from '../../ui/people/look';
import { GuildPart, type MembersOf } from '../base/GuildPart';
import type { AttackLog, BattleGuild, BattlePlayer, BattleState, PastBattle, SeasonRanking } from './messages';
import { type GuildBattleTables, MOST_STARS, Phase } from './rules';

declare module '../../core/config/rows' {
  interface TableColumns {
    'guild/guildBattle': GuildBattleTables;
  }
}

/** The battle as the windows show it. */
export interface BattleInfo extends BattleState {
  /** Both in seconds. */
  endTime: number;
  seasonEndTime: number;
  surplusAtkCount: number;
  loglist: AttackLog[];
  curBattleRank: BattleGuild[];
  /** Attacks of the player's guild, the newest first. */
  myGuildLog: AttackLog[];
  /** Attacks that the ticker has not shown yet. */
  broadCastLog: AttackLog[];
}

const ROBOT = 30030850; // 守阵灵偶
const TOO_LATE = 30030857; // 你入盟时战事已起，下一场再并肩作战

const inSeconds = (ms: number): number => Math.ceil(ms / 1000);

const isSame = (a: AttackLog, b: AttackLog): boolean =>
  a.time > 0 &&
  a.time === b.time &&
  a.atkPlayerInfo.dbid === b.atkPlayerInfo.dbid &&
  a.defPlayerInfo.dbid === b.defPlayerInfo.dbid;

const empty = (): BattleInfo => ({
  status: Phase.None,
  endTime: 0,
  seasonEndTime: 0,
  atkCount: 0,
  surplusAtkCount: 0,
  battleGuildId: 0,
  loglist: [],
  curBattleRank: [],
  myGuildLog: [],
  broadCastLog: [],
});

declare module '../alliance/AllianceModel' {
  interface AllianceModel extends MembersOf<GuildBattleModel> {}
}

/** The battle of the player's guild against another one. */
export class GuildBattleModel extends GuildPart {
  private info = empty();
  private isCalm = false;

  constructor() {
    super();
    this.regNetMsg(PushId.guildBattle, this.sc_guild_battle_info);
    this.regNetMsg(PushId.guildBattleLog, this.sc_guild_battle_add_log);
  }

  get guildBattleInfo(): BattleInfo {
    return this.info;
  }

  /** Power saving: animates only the first three defenders. */
  get isOpenSmothStatu(): boolean {
    return this.isCalm;
  }

  set isOpenSmothStatu(isCalm: boolean) {
    this.isCalm = isCalm;
  }

  // ---- pushes

  private sc_guild_battle_info(state: BattleState): void {
    const { attackCount = 0 } = GameModules.Config.GuildBattleConfig ?? {};
    const { loglist, myGuild, enemyGuild } = state;
    this.info = {
      ...state,
      endTime: inSeconds(state.endTime),
      seasonEndTime: inSeconds(state.seasonEndTime),
      surplusAtkCount: attackCount - state.atkCount,
      myGuildLog: loglist.filter((log) => this.isOurs(log, myGuild)),
      broadCastLog: [],
    };
    const defences = new Map<string, number>();
    for (const log of loglist) {
      this.completeNames(log);
      const { dbid } = log.defPlayerInfo;
      if (!log.isWin) defences.set(dbid, (defences.get(dbid) ?? 0) + 1);
    }
    for (const guild of [myGuild, enemyGuild]) {
      guild?.playerList.sort((a, b) => a.rank - b.rank);
      for (const player of guild?.playerList ?? []) {
        player.protectCount = defences.get(player.dbid) ?? 0;
        this.parseRobot(player);
      }
    }
    this.sortMyGuildLog();
    dispatch(MessageDef.GUILD_Battle_UPDATE);
  }

  private sc_guild_battle_add_log({ data: log }: { data: AttackLog }): void {
    const { info } = this;
    const { atkPlayerInfo: attacker, defPlayerInfo: defender, addStar } = log;
    // The state of the battle may already contain this attack.
    if (info.loglist.some((known) => isSame(known, log))) return;
    info.loglist.push(log);
    this.completeNames(log);
    const guild = this.getBattleGuildById(attacker.guildId);
    if (guild) guild.star += addStar;
    for (const side of [info.myGuild, info.enemyGuild]) {
      const player = side?.playerList.find(({ dbid }) => dbid === defender.dbid);
      if (!player) continue;
      if (!log.isWin) player.protectCount = (player.protectCount ?? 0) + 1;
      // A robot with this id can be in the line-ups of both guilds.
      const loses = addStar > 0 && side?.summary.id === defender.guildId;
      if (loses) player.star += addStar;
      if (!log.isWin || loses) dispatch(MessageDef.GUILD_BATTLE_PLAYER_UPDATE, player);
    }
    if (this.isOurs(log, info.myGuild)) {
      info.myGuildLog.push(log);
      info.broadCastLog.push(log);
      this.sortMyGuildLog();
    }
    if (attacker.dbid === GameModules.ActorModel?.actorID) {
      info.atkCount++;
      info.surplusAtkCount--;
    }
    dispatch(MessageDef.GUILD_Battle_LOG_UPDATE);
    dispatch(MessageDef.GUILD_Battle_UPDATE);
  }

  private isOurs({ atkPlayerInfo }: AttackLog, guild: BattleGuild | undefined): boolean {
    return atkPlayerInfo.guildId === guild?.summary.id;
  }

  private sortMyGuildLog(): void {
    this.guildBattleInfo.myGuildLog.sort((a, b) => b.time - a.time);
  }

  // ---- robots

  isRobotId(dbid: string): boolean {
    return !isPlayer(dbid);
  }

  /** Table id of a robot. Its player id consists of this number and a suffix with its position. */
  getRobotId(dbid: string): number {
    return Number.parseInt(dbid, 10) || 0;
  }

  getRobotName(): string {
    return text(ROBOT);
  }

  /** Adds the data of a robot that is only in the tables. */
  parseRobot(player: BattlePlayer): void {
    const row = this.isRobotId(player.dbid) && GameModules.Config.GuildRobotConfig?.[this.getRobotId(player.dbid)];
    if (row) Object.assign(player, { name: this.getRobotName(), power: row.combatPower, level: row.robotLv });
  }

  /** Names robots, and players who have not chosen a name. */
  private completeNames({ atkPlayerInfo: attacker, defPlayerInfo: defender }: AttackLog): void {
    attacker.name ||= GameConst.NAMELESS;
    defender.name = this.isRobotId(defender.dbid) ? this.getRobotName() : defender.name || GameConst.NAMELESS;
  }

  // ---- queries

  getBattleGuildById(guildId: number): BattleGuild | undefined {
    const { myGuild, enemyGuild } = this.info;
    return [myGuild, enemyGuild].find((guild) => guild?.summary.id === guildId);
  }

  /** Whether the player can attack now. With `showTip`, tells him why not. */
  isCanChallenge(showTip = false): boolean {
    const { status, myGuild, enemyGuild, battleGuildId, surplusAtkCount } = this.info;
    const reason =
      status !== Phase.Battle || !myGuild || !enemyGuild
        ? () => say('现在没有盟战可打')
        : battleGuildId !== myGuild.summary.id
          ? TOO_LATE
          : surplusAtkCount <= 0
            ? () => say('本场的进攻次数已用完')
            : 0;
    if (reason && showTip) tip(reason);
    return !reason;
  }

  /** Pictures of a defender's stars: lost ones first. */
  getStarListImage(star: number): string[] {
    return Array.from({ length: MOST_STARS }, (_, i) => (i < star ? 'xmz_icon_xin' : 'xmz_icon_xin2'));
  }

  /** End of the battle in ms; 0 if there is none. */
  getGuildBattleEndTime(): number {
    const { status, endTime } = this.info;
    return status === Phase.Battle ? 1000 * endTime : 0;
  }

  requestGuildBattleRecord(done: (records: PastBattle[]) => void): void {
    this.ask(RequestId.guildBattleRecord, {}, {}, ({ records }) => done(records));
  }

  requestGuildBattleRank(done: (ranking: SeasonRanking) => void): void {
    this.ask(RequestId.guildBattleRank, {}, {}, done);
  }
}
