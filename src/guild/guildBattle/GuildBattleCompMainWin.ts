import { MessageDef } from '../../core/bus/MessageDef';
import { GameModules } from '../../core/modules/GameModules';
import { frame } from '../../engine';
import { type SystemPage, SystemWindow } from '../../ui/window/SystemWindow';
import { GuildBattleMarqueeController } from './GuildBattleMarqueeController';
import { GuildBattleCompMyView, GuildBattleCompOtherView } from './lineups';

/** Index of the first tab: the opponents, if there are any. */
const opponents = (): number => (GameModules.AllianceModel.guildBattleInfo.enemyGuild ? 1 : 0);

export interface GuildBattleCompMainWin extends GuildBattleCompMainWinSkin {}
/** Line-ups of both guilds, with the ticker above. */
export class GuildBattleCompMainWin extends SystemWindow {
  static override NEEDS_GUILD = true;
  static override BLOCK_MARQUEE = true;
  private marquee: GuildBattleMarqueeController | undefined;

  protected override pages(): SystemPage[] {
    const { enemyGuild } = GameModules.AllianceModel.guildBattleInfo;
    return [{ page: GuildBattleCompMyView }, ...(enemyGuild ? [{ page: GuildBattleCompOtherView }] : [])];
  }

  protected override OnOpen(): void {
    // The ticker is shown in place of the title.
    this.commonWin.Title = '';
    super.OnOpen(opponents());
    this.observe(MessageDef.GUILD_Battle_LOG_UPDATE, () => this.marquee?.StartTween());
    // Close the window at midnight, when the next battle is prepared and there are no line-ups.
    this.observe(MessageDef.GUILD_Battle_UPDATE, () => {
      if (!GameModules.AllianceModel.guildBattleInfo.myGuild) this.CloseSelf();
    });
    // The width is known only after the first layout.
    frame.afterRender(() => {
      if (!this.isShow()) return;
      this.marquee = new GuildBattleMarqueeController(this.marqueeGroup);
      this.marquee.StartTween();
    });
  }

  protected override OnResume(): void {
    super.OnResume(opponents());
  }

  protected override OnClose(): void {
    this.marquee?.clear();
  }
}
