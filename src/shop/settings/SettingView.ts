/*
 * Connects the controls of the settings window with the managers and stores behind them. initUI
 * registers the listeners, while OnOpen copies the current values into the controls, so that
 * changes made elsewhere appear at the next opening. Power saving, shaking, silence and the screen
 * layout are also packed into one record, which UnlockSystem keeps under SLOT. That record is
 * built from the controls, so showRecord must have filled them before anything is saved. A change
 * of the layout asks for confirmation first, as it restarts the main screen.
 */
import { dispatch } from '../../core/bus/MessageCenter';
import { MessageDef } from '../../core/bus/MessageDef';
import { GameModules } from '../../core/modules/GameModules';
import { registry } from '../../core/modules/registry';
import { say } from '../../core/text/say';
import { text, tip } from '../../core/text/words';
import { Util } from '../../core/util/Util';
import { setSwitch } from '../../core/util/userSettings';
import { BaseEuiView } from '../../core/view/BaseEuiView';
import { type Slider, type ToggleButton, UIEvent } from '../../engine';
import { AppInfo } from '../../launcher/app/AppInfo';
import { RuntimeUtil } from '../../launcher/host/RuntimeUtil';
import { StartView } from '../../launcher/start/StartView';
import type { MainScreen } from '../../main/panel/MainScreen';
import { UserWarn } from '../../ui/popups/warn/UserWarn';
import { decodeRecord, encodeRecord, SLOT } from './record';
import { HIDE_BLOCKED, SettingModel } from './SettingModel';

const TITLE = 30031506; // 设置
const OTHER_SCREEN = 30020279; // 确定要切换主界面吗？
const PET_SOULS = 231;
const [PET, PET_SOUL] = [6, 40];
/** Special skin ids: nothing, and the companion itself. */
const [HIDDEN, ITSELF] = [0, -1];

const show = Util.setIncludeInLayoutVisible;

export interface SettingView extends SettingViewSkin {}
/** Settings window. */
export class SettingView extends BaseEuiView {
  protected override initUI(): void {
    this.popAniTarget = this.commonWin;
    this.listenToSound();
    this.listenToPicture();
    this.listenToGame();
    // Looked up at each click, so MainEx need not be registered yet when the window is built, only
    // when a button is used.
    const main = () => registry.get('MainEx')!.Instance;
    this._AddClick(this.agreementBtn, () => main().userAgreement());
    this._AddClick(this.privacyBtn, () => main().showPrivacyPolicy());
    this._AddClick(this.thirdInfoBtn, () => main().showThirdInfoNew());
    this._AddClick(this.personalInfoBtn, () => main().ShowPersonalInfoUI());
    this._AddClick(this.gmBtn, () => GameModules.SendGM(this.gmInput.text));
  }

  protected override OnOpen(): void {
    this.commonWin.Title = text(TITLE);
    show(this.testGroup, AppInfo.testMode);
    show(this.privacyGroup, AppInfo.inChina);
    show(this.screenGroup, !AppInfo.ckState);
    this.showSound();
    this.showGame();
    this.showRecord();
    this.showVersion();
    this.observe(MessageDef.EQUIP_FASHION_CHANGE, this.showVersion);
  }

  private showVersion(): void {
    this.versionLabel.text = StartView.getVersionNum();
  }

  // ---- sound

  private listenToSound(): void {
    const { SoundManager: sound } = GameModules;
    // Turns a slider position into a share of its maximum: 35 of 100 gives 0.35. showSound
    // multiplies by the maximum again for the way back.
    const share = ({ value, maximum }: Slider): number => value / maximum;
    // Dragging passes volume and state on at once, and a value of 0 also turns the music off.
    // Saving waits for CHANGE_END, so that a drag does not save at every step. The effects work
    // the same way.
    this._AddChange(this.musicSlider, () => {
      sound.changeMusicVolume(share(this.musicSlider));
      sound.changeMusicState(this.musicSlider.value > 0);
    });
    this._AddEvent(UIEvent.CHANGE_END, this.musicSlider, () => {
      sound.saveMusicVolume();
      sound.saveMuseicState();
    });
    this._AddChange(this.effectSlider, () => {
      sound.changeEffectVolume(share(this.effectSlider));
      sound.changeEffectState(this.effectSlider.value > 0);
    });
    this._AddEvent(UIEvent.CHANGE_END, this.effectSlider, () => {
      sound.saveEffectVolume();
      sound.saveEffectState();
    });
  }

  private showSound(): void {
    const { SoundManager: sound } = GameModules;
    this.musicSlider.value = sound.getBgVolume() * this.musicSlider.maximum;
    this.effectSlider.value = sound.getEffectVolume() * this.effectSlider.maximum;
  }

  // ---- graphics and settings stored by the server

  private listenToPicture(): void {
    // Not part of the record, so no setSetting follows here.
    this._AddChange(this.lowFrameCheck, () => Util.setLowFrameRateSwitch(this.lowFrameCheck.selected));
    // Stores a single setting and then writes the record, which holds all four flags and not just
    // the changed one.
    const keep = (check: ToggleButton, store: (on: boolean) => void) =>
      this._AddChange(check, () => {
        store(check.selected);
        this.setSetting();
      });
    keep(this.powerSavingCheck, (on) => Util.setPowerSavingSetting(Number(on)));
    keep(this.criShakeCheck, (on) => Util.setCriShakeSetting(Number(on)));
    keep(this.autoChatInfoBox, (on) => GameModules.SettingModel.sendSilencePrivilegeStatus(on));
    this._AddChange(this.mode1Box, () => this.chooseScreen(true, this.mode1Box));
    this._AddChange(this.mode2Box, () => this.chooseScreen(false, this.mode2Box));
    this._AddClick(this.hideBtn, () => {
      (registry.get('MainPanelHelper')?.getView() as MainScreen | undefined)?.hideUI();
      GameModules.ViewManager.closeAllPopUp();
      tip(say('轻触屏幕，即可恢复界面'));
    });
  }

  private showRecord(): void {
    const { SettingModel: model, UnlockSystem: unlocks } = GameModules;
    // In browsers the choice would be lost at the next login.
    show(this.lowFrameCheck, !!AppInfo.params.lowConsum && RuntimeUtil.isRuntime);
    // Only a rate of exactly 30 counts as low. Any other value leaves the box clear.
    this.lowFrameCheck.selected = Util.getFrameRateSetting() === 30;
    show(this.autoChatInfoBox, model.silencePrivilegeOpenCheck());
    // The values of this device come first and the decoded record is spread over them, so the
    // record wins wherever it has a field. If power saving is off here but true in the record, the
    // box is ticked. A field that the decoded record lacks keeps the device's value.
    const record = {
      powerSaving: Util.getPowerSavingSetting() > 0,
      criShake: Util.getCriShakeSetting() > 0,
      silence: model.silencePrivilegeStatus,
      newMainPanel: !!registry.get('MainPanelHelper')?.isNewMainPanel(),
      ...decodeRecord(unlocks.getSetting(SLOT)),
    };
    this.powerSavingCheck.selected = record.powerSaving;
    this.criShakeCheck.selected = record.criShake;
    this.autoChatInfoBox.selected = record.silence;
    this.showScreen(record.newMainPanel);
  }

  /**
   * Keeps the two boxes opposite, so that exactly one layout appears as chosen.
   */
  private showScreen(isNew: boolean): void {
    this.mode1Box.selected = isNew;
    this.mode2Box.selected = !isNew;
  }

  /**
   * Takes all four flags from the controls, hidden ones included. A caller must bring the controls
   * into the wanted state first.
   */
  private setSetting(): void {
    const text = encodeRecord({
      powerSaving: this.powerSavingCheck.selected,
      criShake: this.criShakeCheck.selected,
      silence: this.autoChatInfoBox.selected,
      newMainPanel: this.mode1Box.selected,
    });
    console.log(`base64: ${text}`);
    GameModules.UnlockSystem.setSetting(SLOT, text);
  }

  /** Switches between the two layouts of the main screen after a confirmation. */
  private chooseScreen(isNew: boolean, box: ToggleButton): void {
    // The box has already flipped when the change arrives. If it is now off, the player tapped the
    // layout in use: with the new layout active, a tap on mode1Box clears it, showScreen ticks it
    // again, and no question follows.
    const wasChosen = !box.selected;
    this.showScreen(isNew);
    if (wasChosen) return;
    const confirm = { func: () => this.changeScreen(isNew), thisObj: this };
    // With only two layouts, undoing the choice means showing the opposite one. Nothing has been
    // saved by then.
    const cancel = { func: () => this.showScreen(!isNew), thisObj: this };
    UserWarn.ins().showWarnLabel(text(OTHER_SCREEN), confirm, cancel, 'normal');
  }

  private changeScreen(isNew: boolean): void {
    const helper = registry.get('MainPanelHelper')!;
    helper.choose(isNew);
    // mode1Box already shows the new choice, set by chooseScreen, and setSetting reads it from
    // there. It is saved before the restart of the main screen.
    this.setSetting();
    helper.restart();
    const card = registry.get('PlayerInfoPanel');
    if (card && GameModules.ViewManager.isShow(card)) GameModules.ViewManager.close(card);
    this.CloseSelf();
  }

  // ---- game settings

  private listenToGame(): void {
    // Ticking sends -1 and clearing sends 0, for the kind of companion given.
    const follow = (check: ToggleButton, kind: number) =>
      this._AddChange(check, () => GameModules.FashionModel.sendChangeFshion(check.selected ? ITSELF : HIDDEN, kind));
    follow(this.petCheck, PET);
    follow(this.petSoulCheck, PET_SOUL);
    this._AddChange(this.skipIntroCheck, () => Util.setSkipIntroSetting(this.skipIntroCheck.selected));
    this._AddChange(this.hideBlockedCheck, () => {
      // The static flag serves the running game, and setSwitch keeps the choice for adoptSaved to
      // read later. Both are set before the message goes out, so that its receivers find the new
      // value.
      SettingModel.IsHideBlockPlayer = this.hideBlockedCheck.selected;
      setSwitch(HIDE_BLOCKED, this.hideBlockedCheck.selected);
      // Chat previews on other screens change too.
      dispatch(MessageDef.CHAT_BLOCK_PLAYER_UPDATE);
    });
    // The same name serves as a property of BoxLayerModel and as the storage key, so renaming a
    // flag also abandons the choice stored under the old name.
    for (const [check, flag] of this.boxModes)
      this._AddChange(check, () => {
        GameModules.BoxLayerModel[flag] = check.selected;
        setSwitch(flag, check.selected);
      });
  }

  /**
   * A getter, because a field would be initialised during construction, when the controls of the
   * skin need not exist yet. The constant type keeps the flag names exact enough to index
   * BoxLayerModel.
   */
  private get boxModes() {
    return [
      [this.fastModeCheck, 'isFastMode'],
      [this.seriesModeCheck, 'isSeriesMode'],
      [this.showMatrixCheck, 'isAutoOpenShowMatrix'],
    ] as const;
  }

  private showGame(): void {
    const { FashionModel: looks, BoxLayerModel: box } = GameModules;
    // Any id other than 0 counts as shown, not just -1, so a companion wearing a particular skin
    // is ticked too.
    this.petCheck.selected = looks.GetCurFashionSkin(PET) !== HIDDEN;
    this.petSoulCheck.selected = looks.GetCurFashionSkin(PET_SOUL) !== HIDDEN;
    show(this.petSoulCheck, GameModules.UnlockSystem.isSystemUnlock(PET_SOULS));
    this.skipIntroCheck.selected = Util.getSkipIntroSetting();
    this.hideBlockedCheck.selected = SettingModel.IsHideBlockPlayer;
    for (const [check, flag] of this.boxModes) check.selected = box[flag];
  }
}
