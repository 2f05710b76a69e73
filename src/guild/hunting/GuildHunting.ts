import type { FightReply } from '../../battle/fight/courses';
import { FightType } from '../../battle/fight/fightKinds';
import type { FightRecord } from '../../battle/record/types';
import { dispatch, MessageCenter } from '../../core/bus/MessageCenter';
import { MessageDef } from '../../core/bus/MessageDef';
import { GameModules } from '../../core/modules/GameModules';
import { tip } from '../../core/text/words';
import { PushId, RequestId } from '../../net/protocol/messages';
import { GetRewardView } from '../../ui/popups/rewards/GetRewardView';
import { openWindow } from '../../ui/windows';
import { GuildPart } from '../base/GuildPart';
import type { Hunt } from './messages';
import {
  damageIn,
  dueThresholds,
  fightsLeft,
  type HuntingTables,
  isHunter,
  mostCheers,
  rewardsBetween,
  type Threshold,
  thresholdsOf,
} from './rules';

declare module '../../core/config/rows' {
  interface TableColumns {
    'guild/hunting': HuntingTables;
  }
}

const CHEERS_FULL = 30030805; // 仙盟的助威已经满了
const { Guild_Boss_Info_Update, Guild_Hunting_Count_Update, Hunting_Receive_Reward_Update } = MessageDef;

/** Guild hunt: the damage of all members counts towards shared rewards. */
export class GuildHunting extends GuildPart {
  private hunt: Hunt = { damage: 0, count: 0, claimed: [], hasMoved: false, assists: [], log: [], end: 0 };
  /** The player's fights and the guild's damage when he sent his last challenge. */
  private before = { count: 0, damage: 0 };

  constructor() {
    super();
    this.regNetMsg(PushId.guildBoss, this.onGuildBossInfo);
    this.regNetMsg(PushId.guildBossChange, this.onGuildBossInfoUpdate);
  }

  /** The complete state. */
  private onGuildBossInfo(hunt: Hunt): void {
    this.hunt = hunt;
    this.onGuildBossInfoUpdate(hunt);
  }

  private onGuildBossInfoUpdate(change: Partial<Hunt>): void {
    Object.assign(this.hunt, change);
    dispatch(Guild_Boss_Info_Update);
    if (change.count !== undefined) dispatch(Guild_Hunting_Count_Update);
    if (change.claimed) dispatch(Hunting_Receive_Reward_Update);
  }

  // ---- queries

  getHuntingDamage(): number {
    return this.hunt.damage;
  }

  getGuildBossCfgList(): readonly Threshold[] {
    return thresholdsOf(GameModules.Config);
  }

  getHuntingChallangeCnt(): number {
    return this.hunt.count;
  }

  getHuntingFightsLeft(): number {
    return fightsLeft(this.hunt, GameModules.Config);
  }

  getHuntingAssistCount(): number {
    return GameModules.AllianceModel.alliancePlayerData.bossAssist;
  }

  getHuntingAssistsLeft(): number {
    return (GameModules.Config.GuildBaseConfig?.guildBossPlusDailyCount ?? 0) - this.getHuntingAssistCount();
  }

  /** Maximum number of cheers; depends on the guild's level. */
  getMostHuntingAssists(): number {
    return mostCheers(GameModules.Config, GameModules.AllianceModel.getAllianceLevel());
  }

  canCheer(): boolean {
    return this.getHuntingAssistsLeft() > 0 && this.hunt.assists.length < this.getMostHuntingAssists();
  }

  getHuntingAssistRecords(): readonly string[] {
    return this.hunt.assists;
  }

  getHuntingDamageRecords(): Hunt['log'] {
    return this.hunt.log;
  }

  checkHuntingDamageRewardIsReceive(id: number): boolean {
    return this.hunt.claimed.includes(id);
  }

  checkIsChangeHuntingAlliance(): boolean {
    return this.hunt.hasMoved;
  }

  /** Whether the player has fights left or has already fought for this guild. */
  isHuntingOpen(): boolean {
    return isHunter(this.hunt, GameModules.Config);
  }

  hasHuntingRewards(): boolean {
    return dueThresholds(this.hunt, GameModules.Config).length > 0;
  }

  /** End in ms. */
  getAllianHuntingEndTime(): number {
    return this.hunt.end;
  }

  // ---- requests

  sendHuntingAssist(): void {
    if (this.getHuntingAssistsLeft() <= 0) return;
    if (this.hunt.assists.length >= this.getMostHuntingAssists()) {
      tip(CHEERS_FULL);
      return;
    }
    const { bossAssist } = GameModules.AllianceModel.alliancePlayerData;
    this.askOnce(RequestId.guildHuntingAssist, {}, {}, () => {
      // The server may already have sent the new number.
      GameModules.AllianceModel.alliancePlayerData.bossAssist = bossAssist + 1;
      MessageCenter.ins().dispatchImmediate(Guild_Boss_Info_Update);
    });
  }

  /** `begins` is called when the server has accepted the challenge. */
  sendHuntingChallenge(begins?: () => void): void {
    if (this.getHuntingFightsLeft() <= 0) return;
    this.before = { count: this.hunt.count, damage: this.hunt.damage };
    GameModules.RaidInfoModel.sendStartFight(FightType.GuildBoss, '', 0, begins);
  }

  sendHuntingReward(): void {
    if (this.hasHuntingRewards())
      this.askOnce(RequestId.guildHuntingReward, {}, {}, ({ rewardInfo }) => GetRewardView.Open(rewardInfo));
  }

  // ---- the fight

  /**
   * Counts a fight, unless the server has already sent the new state before its reply. It may have sent only the new total, which all
   * members receive.
   */
  afterHunting(record: Pick<FightRecord, 'damage'>): void {
    const { count, damage } = this.hunt;
    const dealt = damageIn(record);
    const isAdded = damage - this.before.damage >= dealt;
    if (count === this.before.count)
      this.onGuildBossInfoUpdate({ count: count + 1, damage: isAdded ? damage : damage + dealt });
  }

  /** Called after the fight was shown. Shows its rewards. */
  handleHuntingBattleResult({ fightResult }: FightReply): void {
    const damage = damageIn(fightResult ?? {});
    // Other members may have fought while the player was watching.
    const after = fightResult?.guildBossAllDamage ?? this.hunt.damage;
    const rewards = rewardsBetween(this.getGuildBossCfgList(), after - damage, after);
    openWindow('AllianceHuntingSettlementPanel', damage, rewards);
  }
}
