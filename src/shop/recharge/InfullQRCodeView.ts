/*
 * Shows a payment code above the game while its image is still loading. Closing and loading run
 * independently, so the view may be gone before the image arrives, and the texture is released on
 * either path.
 */
import { MessageCenter } from '../../core/bus/MessageCenter';
import { MessageDef } from '../../core/bus/MessageDef';
import { GameModules } from '../../core/modules/GameModules';
import { say } from '../../core/text/say';
import { tip } from '../../core/text/words';
import { TimerManager } from '../../core/timers/TimerManager';
import { BitmapData, Component, Texture, TouchEvent, transport } from '../../engine';
import { PayWay } from './ways';

/**
 * Time in ms during which taps do not close the view, so a hasty second tap cannot dismiss it.
 */
const STAYS = 1000;

export interface InfullQRCodeView extends InfullQRCodeViewSkin {}
/** Payment QR code on top of everything. It closes after a tap, or when goods arrive, because it would cover them. */
export class InfullQRCodeView extends Component {
  /**
   * Owned by this view, which has to dispose of it.
   */
  private picture: Texture | undefined;

  constructor() {
    super();
    this.skinName = 'InfullQRCodeViewSkin';
    this.percentWidth = this.percentHeight = 100;
  }

  static async show(way: PayWay, base64 = ''): Promise<void> {
    const view = new InfullQRCodeView();
    GameModules.StageUtils.GetStage().addChild(view);
    view.label.text = way === PayWay.WeChat ? say('请使用微信扫码支付') : say('请使用支付宝扫码支付');
    TimerManager.ins().doTimer(STAYS, 1, () => view.once(TouchEvent.TAP, () => view.removeFromParent()), view);
    MessageCenter.ins().addListener(MessageDef.Recharge_Info_Update, view.removeFromParent, view);
    // Accepts both a complete data URL and the bare base64 text.
    const source = base64.startsWith('data:') ? base64 : `data:image/png;base64,${base64}`;
    const image = await transport.image(source).catch(() => null);
    if (!image) {
      view.removeFromParent();
      tip(say('二维码加载失败，请重试'));
      return;
    }
    const picture = new Texture(new BitmapData(image));
    // The view was closed during loading and detached has already run, so the new texture has to
    // be released here.
    if (!view.stage) {
      picture.dispose();
      return;
    }
    view.picture = view.img.source = picture;
    view.label.visible = true;
  }

  /**
   * Removal by tap, message or failed loading ends here, which also stops a timer that is still
   * running.
   */
  protected override detached(): void {
    super.detached();
    TimerManager.ins().removeAll(this);
    MessageCenter.ins().removeAll(this);
    this.picture?.dispose();
  }
}
