/*
 * Shows one defender with stars, power and figure and, for an enemy, a list of difficulties to
 * attack at. OnOpen stores the defender that the other methods read, draws it and then requests a
 * missing appearance. Battle messages replace the stored player data and redraw everything. A tap
 * on a difficulty checks that an attack is possible, may ask for confirmation and then sends the
 * start of the fight.
 */
import { FightType } from '../../battle/fight/fightKinds';
import { MessageDef } from '../../core/bus/MessageDef';
import { GameModules } from '../../core/modules/GameModules';
import { text } from '../../core/text/words';
import { UIUtils } from '../../core/ui/UIUtils';
import { Util } from '../../core/util/Util';
import { BaseEuiView } from '../../core/view/BaseEuiView';
import { ItemRenderer } from '../../core/view/ItemRenderer';
import { RequestId } from '../../net/protocol/messages';
import { showPlayer } from '../../ui/people/PlayerIcon';
import { askInTurn } from '../../ui/popups';
import type { Stack } from '../../ui/rows';
import { showDefender } from './cards';
import type { Defender } from './GuildBattleHeroShowItem';
import type { BattlePlayer } from './messages';
import { attackRewards, MOST_STARS } from './rules';

const TITLE = 30030836; // 守阵者
const DEFENCES = 30030837; // 已击退{0}次进攻
const STRENGTH = 30030839; // 守方实力
const NO_STARS = 30030851; // 这几颗星已被夺走，再胜一次只得奖励，不得星。仍要进攻吗？

/**
 * One row of the list. `level` counts from 1 and serves as the number of stars drawn, the position
 * in the bonus table and the difficulty sent with the attack.
 */
interface Difficulty {
  reward: Stack;
  level: number;
  playerdbid: string;
  isSelf: boolean;
  /** Stars that were already taken. */
  curStar: number;
}

export interface GuildBattleHeroInfoCell extends GuildBattleHeroInfoCellSkin {}
/** Cell of a difficulty for attacking a defender. */
export class GuildBattleHeroInfoCell extends ItemRenderer<Difficulty> {
  protected override childrenCreated(): void {
    super.childrenCreated();
    this.attackBtn.addClickEvent(() => this.attack());
  }

  protected override dataChanged(): void {
    if (!this.data) return;
    const { reward, level, isSelf } = this.data;
    const { AllianceModel: model, Config } = GameModules;
    this.starList.updateData(Array.from({ length: level }, () => 'xmz_icon_xin'));
    this.rewardIcon.data = reward;
    // The bonus table counts from 0, so level 1 reads entry 0 and level 3 entry 2. A missing entry
    // is shown as 0%.
    this.strengthLab.text = `${Config.GuildBattleConfig?.attributeBonus[level - 1] ?? 0}%${text(STRENGTH)}`;
    Util.setIncludeInLayoutVisible(this.attackBtn, !isSelf);
    UIUtils.setGray(this.attackBtn, !model.isCanChallenge());
  }

  private attack(): void {
    const { level, curStar, playerdbid } = this.data;
    // Checked again at the tap, this time with a tip, because attacks or the battle may have run
    // out since the cell was drawn.
    if (!GameModules.AllianceModel.isCanChallenge(true)) return;
    // With 2 stars already taken, levels 1 and 2 bring up the question, while level 3 puts `false`
    // in its place.
    askInTurn([level <= curStar && { text: text(NO_STARS) }], () => {
      const giveWay = () => GameModules.ViewManager.closeAllPopUp();
      GameModules.RaidInfoModel.sendStartFight(FightType.GuildBattle, playerdbid, level, giveWay);
    });
  }
}

export interface GuildBattleHeroInfoWin extends GuildBattleHeroInfoWinSkin {}
/** A defender, with the rewards of an attack. */
export class GuildBattleHeroInfoWin extends BaseEuiView {
  static override NEEDS_GUILD = true;
  private defender!: Defender;

  protected override initUI(): void {
    this.popAniTarget = this.commonWin;
    this.commonWin.Title = text(TITLE);
    this._AddClick(this.lookBtn, () => showPlayer(this.defender.serverData.dbid));
  }

  protected override OnOpen(defender?: Defender): void {
    // Everything below reads the defender without a check, so the window closes before it observes
    // any message.
    if (!defender) {
      this.CloseSelf();
      return;
    }
    this.defender = defender;
    this.observe(MessageDef.GUILD_BATTLE_PLAYER_UPDATE, (player: BattlePlayer) => {
      if (player.dbid === this.defender.serverData.dbid) this.update(player);
    });
    // A full push replaces the whole battle info, so the player is looked up again by id. If he is
    // no longer there, the last known data is redrawn.
    this.observe(MessageDef.GUILD_Battle_UPDATE, () => this.update(this.newest));
    this.refresh();
    this.askForLooks();
  }

  /** The defender in the current line-up. */
  private get newest(): BattlePlayer | undefined {
    const { myGuild, enemyGuild } = GameModules.AllianceModel.guildBattleInfo;
    const { serverData, isSelf } = this.defender;
    // The side matters because a robot with the same id can stand in both line-ups.
    return (isSelf ? myGuild : enemyGuild)?.playerList.find(({ dbid }) => dbid === serverData.dbid);
  }

  private update(player?: BattlePlayer): void {
    // Keep the previously requested appearance.
    const { show } = this.defender.serverData;
    // `player` is spread last, so an appearance it brings wins over the kept one. The result is a
    // copy: from here on `serverData` is no longer the object in the model's line-up.
    if (player) this.defender.serverData = { show, ...player };
    this.refresh();
  }

  private refresh(): void {
    const { serverData: player, isSelf } = this.defender;
    const { AllianceModel: model } = GameModules;
    this.rankLab.text = String(player.rank);
    this.nameLab.text = player.name;
    this.levelLab.text = `Lv.${player.level}`;
    this.powerCell.setValue(player.power);
    this.starList.updateData(model.getStarListImage(player.star));
    this.defencesLab.textFlow = Util.generateTextFlowByLangId(DEFENCES, player.protectCount ?? 0);
    Util.setIncludeInLayoutVisible(this.lookBtn, !model.isRobotId(player.dbid));
    // Own defenders cannot be attacked: they get no rows, which hides the list, and the label for
    // own defenders appears instead.
    const rows = isSelf ? [] : this.difficulties(player);
    this.list.updateData(rows);
    Util.setIncludeInLayoutVisible(this.list, rows.length > 0);
    Util.setIncludeInLayoutVisible(this.ownLab, isSelf);
    this.showFigure();
  }

  private difficulties({ dbid, rank, star }: BattlePlayer): Difficulty[] {
    // Rewards are looked up by the defender's rank. Without a row for it there is nothing to
    // offer, and refresh() hides the list.
    const row = GameModules.Config.GuildBattleRewardConfig?.[rank];
    if (!row) return [];
    return Array.from({ length: MOST_STARS }, (_, i) => {
      const [reward] = attackRewards(row, i + 1);
      return { reward, level: i + 1, playerdbid: dbid, isSelf: false, curStar: star };
    });
  }

  private showFigure(): void {
    const { dbid, show } = this.defender.serverData;
    const { AllianceModel: model, FashionModel } = GameModules;
    // A known appearance comes first, then one built from the tables for a robot. For a player
    // whose appearance is still unknown this is `false`, and the figure waits for the reply to
    // askForLooks().
    const look = show ?? (model.isRobotId(dbid) && FashionModel.CreateGuildRobotShowInfo(model.getRobotId(dbid)));
    if (!look) return;
    showDefender(this, look);
    // Must follow showDefender(), which decides whether the pet is visible.
    this.currentState = this.pet.visible ? 'pet' : 'single';
  }

  /** Requests the appearance of the defenders, because the line-up contains it only for the first ones. */
  private askForLooks(): void {
    const { serverData: player } = this.defender;
    const { AllianceModel: model } = GameModules;
    if (player.show || model.isRobotId(player.dbid)) return;
    model.Rpc(RequestId.appearance, { dbid: player.dbid, serverId: 0 }, ({ show }) => {
      // update() may have replaced `serverData` by a copy during the request, so the appearance is
      // stored both in the player it was requested for and in the current data.
      player.show = show;
      // By now the window may be closed or show another defender.
      if (!this.isShow() || this.defender.serverData.dbid !== player.dbid) return;
      this.defender.serverData.show = show;
      this.showFigure();
    });
  }

  protected override OnClose(): void {
    this.avatar.Dispose();
  }
}
