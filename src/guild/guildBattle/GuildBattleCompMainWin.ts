import { MessageDef } from '../../core/bus/MessageDef';
import { GameModules } from '../../core/modules/GameModules';
import { frame } from '../../engine';
import { type SystemPage, SystemWindow } from '../../ui/window/SystemWindow';
import { GuildBattleMarqueeController } from './GuildBattleMarqueeController';
import { GuildBattleCompMyView, GuildBattleCompOtherView } from './lineups';

export interface GuildBattleCompMainWin extends GuildBattleCompMainWinSkin {}
/** Both line-ups, below the news of the battle. */
export class GuildBattleCompMainWin extends SystemWindow {
  private marquee: GuildBattleMarqueeController | undefined;

  protected override pages(): SystemPage[] {
    const { enemyGuild } = GameModules.AllianceModel.guildBattleInfo;
    return [{ page: GuildBattleCompMyView }, ...(enemyGuild ? [{ page: GuildBattleCompOtherView }] : [])];
  }

  protected override OnOpen(): void {
    super.OnOpen(GameModules.AllianceModel.guildBattleInfo.enemyGuild ? 1 : 0);
    if (this.commonWin.titleGroup) this.commonWin.titleGroup.visible = false;
    this.observe(MessageDef.GUILD_Battle_LOG_UPDATE, () => this.marquee?.StartTween());
    // At midnight the next battle is prepared, and there is nothing to see any more.
    this.observe(MessageDef.GUILD_Battle_UPDATE, () => {
      if (!GameModules.AllianceModel.guildBattleInfo.myGuild) this.CloseSelf();
    });
    // Before it is drawn nobody knows how wide it is.
    frame.afterRender(() => {
      if (!this.isShow()) return;
      this.marquee = new GuildBattleMarqueeController(this.marqueeGroup);
      this.marquee.StartTween();
    });
  }

  protected override OnClose(): void {
    this.marquee?.clear();
  }
}
