/*
 * Shows the defenders of one guild on the places that the skin provides, together with the stars
 * of both sides, the time left and the player's remaining attacks. The data come from the battle
 * info in AllianceModel; opening the view draws them once, and later battle updates run the same
 * refresh. The own side reuses this and replaces just the guild, the pictures and the flag handed
 * to the heroes.
 */
import { MessageDef } from '../../core/bus/MessageDef';
import { GameModules } from '../../core/modules/GameModules';
import { text } from '../../core/text/words';
import { BaseView } from '../../core/view/BaseView';
import { resources } from '../../engine';
import { CountDownLabel } from '../../ui/progress/CountDownLabel';
import { openWindow } from '../../ui/windows';
import { GuildBattleHeroShowItem } from './GuildBattleHeroShowItem';
import type { BattleGuild } from './messages';
import { PLACES } from './rules';

const OWN = 30030869; // 我方阵容
const OTHER = 30030870; // 敌方阵容
const LEFT = 30030822; // 剩余进攻次数：
const [PLAN, HELP] = [310, 81];
/** Pictures of the own and the enemy side. */
const GROUNDS = ['xmz_bm_bg1', 'xmz_bm_bg2'];

export interface GuildBattleCompOtherView extends GuildBattleCompOtherViewSkin {}
/** Line-up of the enemy guild, in which the player selects a target. */
export class GuildBattleCompOtherView extends BaseView {
  static override NAME = OTHER;
  static readonly PLAYER_COUNT = PLACES;
  protected readonly isSelf: boolean = false;
  protected readonly ground = GROUNDS[1];
  /** Visible until the picture has loaded. */
  protected readonly groundColor: number = 0xb18167;

  /**
   * The order of the children decides who stands where: the first hero item gets the first player
   * of the list.
   */
  private get heroes(): GuildBattleHeroShowItem[] {
    return this.field.children.filter((child) => child instanceof GuildBattleHeroShowItem);
  }

  protected get guild(): BattleGuild | undefined {
    return GameModules.AllianceModel.guildBattleInfo.enemyGuild;
  }

  protected override childrenCreated(): void {
    super.childrenCreated();
    this._AddClick(this.rewardBtn, () => openWindow('GuildBattleRewardMainWin'));
    this._AddClick(this.logBtn, () => openWindow('GuildBattleLogWin'));
    this._AddClick(this.helpBtn, () => GameModules.UserTips.showHelpContent(HELP));
    this._AddClick(this.calmBtn, () => {
      const { AllianceModel: model } = GameModules;
      // The choice is kept in the model, so it outlives this view and the other line-up reads it
      // at its next refresh.
      model.isOpenSmothStatu = !model.isOpenSmothStatu;
      this.refresh();
    });
  }

  protected override OnOpen(): void {
    this.observe(MessageDef.GUILD_Battle_UPDATE, this.refresh);
    this.groundRect.fillColor = this.groundColor;
    this.bg0.source = `${this.ground}_1`;
    this.bg1.source = `${this.ground}_2`;
    // The player soon looks at the other side, too.
    for (const ground of GROUNDS) for (const part of [1, 2]) void resources.tryLoad(`${ground}_${part}`);
    this.btnPreset.setSystem(PLAN);
    this.refresh();
  }

  private refresh(): void {
    const { guildBattleInfo: info, isOpenSmothStatu: isCalm } = GameModules.AllianceModel;
    this.myStarLab.text = String(info.myGuild?.star ?? 0);
    this.enemyStarLab.text = String(info.enemyGuild?.star ?? 0);
    this.endTime.SetEndTime(info.endTime, CountDownLabel.TIMETEXT_TYPE_DDHH_HHMMSS);
    this.leftLab.text = `${text(LEFT)}${info.surplusAtkCount}`;
    this.calmBtn.selected = isCalm;
    const players = this.guild?.playerList ?? [];
    // Places without a player are hidden, so before the state arrives the whole line-up is empty.
    // Players beyond the last item are not shown.
    for (const [i, hero] of this.heroes.entries()) {
      const player = players[i];
      hero.visible = !!player;
      // Calm mode stops the animation from rank 4 on; ranks 1 to 3 keep theirs.
      if (player) hero.setData({ serverData: player, isSelf: this.isSelf, isPlayAnim: player.rank <= 3 || !isCalm });
    }
  }
}

/** The line-up of the player's own guild. */
export class GuildBattleCompMyView extends GuildBattleCompOtherView {
  static override NAME = OWN;
  /**
   * Fields of a subclass are set after the base constructor has run, so the base class must not
   * read these three there. OnOpen and refresh come late enough.
   */
  protected override readonly isSelf = true;
  protected override readonly ground = GROUNDS[0];
  protected override readonly groundColor = 0xa0b69a;

  protected override get guild(): BattleGuild | undefined {
    return GameModules.AllianceModel.guildBattleInfo.myGuild;
  }
}
