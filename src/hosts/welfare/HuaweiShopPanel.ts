/*
 * Shows a fixed notice about gift packs in the shop of the Huawei host, without any claim or
 * button of its own.
 */
import { say } from '../../core/text/say';
import { TextFlowUtils } from '../../core/text/TextFlowUtils';
import { AppInfo } from '../../launcher/app/AppInfo';
import { HostWindow, level, on } from './HostWindow';

const FROM_LEVEL = 30;

const news = () =>
  say(
    'Tavrosk<font color=#df7b36>花瓣轻游道具商城独家礼包</font>现已上线~\n华为小游戏用户前往<font color=#df7b36>【花瓣轻游】→【我的】 【道具商城】</font>\n即可查看多种超值特惠独家礼包!',
  );

export interface HuaweiShopPanel extends HuaweiShopPanelSkin {}
/** Shows where the host's own gift packs for the game are sold. */
export class HuaweiShopPanel extends HostWindow {
  /**
   * The switch must be exactly 1, and the level limit is inclusive: 29 is refused, 30 accepted.
   */
  static override openCheck = (): boolean =>
    on('huawei') && AppInfo.params.huaweiShopOpen === 1 && level() >= FROM_LEVEL;

  protected refresh(): void {
    this.descLabel.textFlow = TextFlowUtils.generateTextFlow(news());
  }
}
