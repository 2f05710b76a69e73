/*
 * Takes a code typed by the player and sends it to one of two receivers: the game's server through
 * SettingModel, or HttpLogic for codes of the host. The flag isHostGift decides which. It is set
 * on opening and flipped by the switch button, and the label of the confirm button follows it.
 */
import { GameModules } from '../../core/modules/GameModules';
import { say } from '../../core/text/say';
import { text, tip } from '../../core/text/words';
import { Util } from '../../core/util/Util';
import { BaseEuiView } from '../../core/view/BaseEuiView';
import { system } from '../../engine';
import { AppInfo } from '../../launcher/app/AppInfo';
import { HttpLogic } from '../../net/http/HttpLogic';

const TITLE = 30031501; // 兑换码
const PROMPT = 30031500; // 在此输入兑换码
const SURE = 30020040; // 兑换
const EMPTY = 30020023; // 请先输入内容

export interface ActivityGiftCodeView extends ActivityGiftCodeViewSkin {}
/** Redeems gift codes of the game and, on one host, also codes of the host. */
export class ActivityGiftCodeView extends BaseEuiView {
  private isHostGift = false;

  protected override initUI(): void {
    this.popAniTarget = this.commonWin;
    this._AddClick(this.switchBtn, () => this.take(!this.isHostGift));
    this._AddClick(this.sureBtn, this.redeem);
  }

  protected override OnOpen(): void {
    this.commonWin.Title = text(TITLE);
    this.codeInput.prompt = text(PROMPT);
    // Both conditions must hold. Otherwise the switch button is hidden and the window stays with
    // the game's own codes.
    const hasHostGifts = system.runtime === 'douyin' && AppInfo.params.ttGiftBag === 1;
    Util.setIncludeInLayoutVisible(this.switchBtn, hasHostGifts);
    this.take(hasHostGifts);
  }

  private take(hostGifts: boolean): void {
    this.isHostGift = hostGifts;
    this.sureBtn.label = hostGifts ? say('抖音福袋') : text(SURE);
  }

  private redeem(): void {
    const code = this.codeInput.text;
    if (!code) tip(EMPTY);
    else if (this.isHostGift) HttpLogic.getInst().ttGiftPack(code);
    else
      GameModules.SettingModel.sendActivityGiftCode(code, () => {
        // SettingModel runs this callback after a refusal as well as after a reward, so the field
        // is emptied in both cases.
        this.codeInput.text = '';
      });
  }
}
