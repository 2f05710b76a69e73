/*
 * Fills a panel that shows another player. `show` spreads one player record over the parts of the
 * skin, takes badge and score from the given `ScoreRanks`, and leaves guild and figure to two
 * helpers. The figure is the one thing kept between calls: a new `show` replaces it, and
 * `removeFigure` has to run at the end to dispose of the last one.
 */
import { GameModules } from '../../../core/modules/GameModules';
import { Component } from '../../../engine';
import { RoleShowSpine, showStanding } from '../../../ui/spine';
import type { ScoreRanks } from './scoreRanks';

// biome-ignore lint/suspicious/noExplicitAny: the same as other windows get of a player
type PlayerDetail = any;

export interface PlayerDetails extends PlayerDetailsSkin {}
/** Another player in a mode with ranks: avatar, name, power, guild, figure with pet, and rank. */
export class PlayerDetails extends Component {
  private role: RoleShowSpine | undefined;

  /** Shows a player. `order` is his position in the ranking, 0 for none. */
  show(player: PlayerDetail, ranks: ScoreRanks, score: number, order: number): void {
    const { level: lv, avatar, avatarUrl: avatarurl, avatarFrame: frame, title = 0, name: nameStr, power } = player;
    this.headIcon.data = { lv, avatar, avatarurl, frame, playerId: player.dbid };
    this.titleItem.data = title;
    this.nameItem.data = { job: player.kungfuId, nameStr };
    this.powerCell.setValue(power);
    this.showGuild(player);
    this.showFigure(player);
    // The badge looks up its icon through `ranks` when its data changes, so the other order would
    // draw it without an icon or with that of the previous mode.
    this.rankIcon.ranks = ranks;
    this.rankIcon.data = { rank: ranks.rankOf(score), order };
    const shown = ranks.shownScore(score);
    // A negative shown score hides the whole group, while 0 is still shown.
    this.scoreGroup.visible = shown >= 0;
    this.scoreLab.text = String(shown);
  }

  private showGuild({ guildSummary: guild, guildName = '' }: PlayerDetail): void {
    this.guildGroup.visible = !!guild;
    if (!guild) return;
    // Without a config row for the guild's level, the current count also serves as the maximum, so
    // 12 members read "12/12".
    const most = GameModules.Config.GuildConfig?.[guild.level]?.menberNum ?? guild.playercount;
    this.guildLab.text = guildName;
    this.guildImg.source = GameModules.AllianceModel?.getGuildIconById(guild.icon) ?? '';
    this.membersLab.text = `${guild.playercount}/${most}`;
  }

  private showFigure(player: PlayerDetail): void {
    const { FashionModel: looks } = GameModules;
    const info = looks.DetailInfoToShowInfo(player);
    const pet = looks.getShowPetIdPlayer(info);
    this.currentState = pet > 0 ? 'pet' : 'single';
    if (pet > 0) showStanding(this.pet, looks.getPetOrPetSoulShowRes(pet, looks.getPetSoulIdByShowInfo(info)));
    // Without this, a second `show` would leave two figures in the group.
    this.removeFigure();
    const role = new RoleShowSpine();
    // Set before the data, so that even a load that ends at once starts the animation.
    role.setLoadCallBack(() => role.setAnimtion(0, 'm_stand_1', true));
    role.setData(looks.CreteShowDataByInfo(info));
    this.roleGroup.addChild(role);
    this.role = role;
  }

  /** Call this when the window closes. */
  removeFigure(): void {
    // The optional calls let this run before the first `show` and twice in a row.
    this.role?.Dispose();
    this.role?.removeFromParent();
    this.role = undefined;
  }
}
