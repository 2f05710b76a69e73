/*
 * Sends the player to the host's side bar and pays the reward once he has come back through it.
 * The same button serves both steps: the entrance known to FuliModel decides whether a tap claims
 * or leads away. Douyin and Meituan are supported, each with its own way there.
 */
import { GameModules } from '../../core/modules/GameModules';
import { say } from '../../core/text/say';
import { Util } from '../../core/util/Util';
import { AppInfo } from '../../launcher/app/AppInfo';
import { platform } from '../../launcher/host/platform';
import { tt } from '../../launcher/host/tt';
import { HostWindow, level, markSeen, on } from './HostWindow';

const SIDE_REWARD = -15;
const model = () => GameModules.FuliModel;

export interface GuideTTSideWin extends GuideTTSideWinSkin {}
/** Asks the player to open the game from the host's side bar, for a reward. */
export class GuideTTSideWin extends HostWindow {
  protected override readonly items = [SIDE_REWARD];

  static override openCheck(): boolean {
    const offered =
      (on('douyin') && platform.supportTTSide) ||
      (on('meituan') && platform.isVersionApiSubscribe && platform.isSubscribeShowEnable);
    return !!offered && !model().isTTSideRewardGet() && level() >= AppInfo.params.ttSideGuideLv;
  }

  protected override initUI(): void {
    this._AddClick(this.getBtn, () => void this.claim());
    if (!on('meituan')) return;
    this.contentImg.source = 'meituan_banner_2';
    this.descLabel.text = '';
  }

  protected override OnOpen(): void {
    super.OnOpen();
    markSeen('GuideTTSide');
  }

  protected refresh(): void {
    // On Meituan the way is open only until the player has subscribed.
    const canGo = on('douyin') ? !!tt()?.navigateToScene : !platform.isSubscribe;
    const cameIn = model().isTTSideJoin();
    this.getBtn.label = cameIn || !canGo ? say('领取') : say('去试试');
    // Grey only if the player neither came from the side bar nor can be sent there; the label then
    // says "claim", but nothing is ready.
    Util.setGaryEnabled(this.getBtn, !cameIn && !canGo);
  }

  private async claim(): Promise<void> {
    if (model().isTTSideRewardGet()) return;
    if (model().isTTSideJoin()) GameModules.PlayerInfoModel.sendItemReward(SIDE_REWARD);
    else if (on('douyin')) {
      // The window stays open, so the base class can refresh it when the new entrance becomes
      // known.
      tt()?.navigateToScene?.({ scene: 'sidebar' });
      return;
    } else await platform.updateSecondFloor?.(1);
    this.CloseSelf();
  }
}
