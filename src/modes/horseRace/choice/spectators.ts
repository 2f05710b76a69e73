import { MessageCenter } from '../../../core/bus/MessageCenter';
import { GameModules } from '../../../core/modules/GameModules';
import { MathUtils } from '../../../core/random/MathUtils';
import { text } from '../../../core/text/words';
import { TimerManager } from '../../../core/timers/TimerManager';
import type { BaseEuiView } from '../../../core/view/BaseEuiView';
import { ItemRenderer } from '../../../core/view/ItemRenderer';
import { Component, type Group } from '../../../engine';
import { closeWindow } from '../../../ui/entries/questions';
import { UserWarn } from '../../../ui/popups';
import { openDropDown } from '../../../ui/popups/lists/dropDown';
import { PopupList } from '../../../ui/popups/lists/PopupList';
import { SEATS } from '../consts';
import { HorseRaceMessageDef } from '../events';
import { frameOf, headOf, nameOf } from '../riders';

const LEAVE = 20075075; // 确定要离开房间吗？
const race = () => GameModules.HorseRaceModel;

/** A spectator goes, after a question that he can mute. */
export function leaveAsSpectator(window: BaseEuiView): void {
  const left = (): void => {
    closeWindow('HorseRaceGameLayer');
    if (window.isShow()) window.CloseSelf();
    GameModules.SoundManager?.playMapBgm();
  };
  const leave = (): void => race().sendHorseRaceLeaveRoom(left);
  UserWarn.ins().showCheckBox('HorseRaceSpectorLeaveTip', text(LEAVE), { func: leave });
}

export interface HorseRaceSimpleHead extends HorseRaceSimpleHeadSkin {}
/** A head in the frame of its seat; without a seat it has none. */
export class HorseRaceSimpleHead extends ItemRenderer<{ index: number; avatar?: number; avatarUrl?: string }> {
  protected override dataChanged(): void {
    if (!this.data) return;
    const { index, avatar: id, avatarUrl: url } = this.data;
    this.headIcon.data = { id, url };
    this.frameImg.visible = index >= 0;
    if (index >= 0) this.frameImg.source = `${frameOf(index)}_png`;
  }
}

export interface HorseRaceSpectorBottom extends HorseRaceSpectorBottomSkin {}
/** Whom a spectator watches. He can change to another rider, and cheer. */
export class HorseRaceSpectorBottom extends Component {
  private isResting = false;

  protected override childrenCreated(): void {
    super.childrenCreated();
    this.changeWatchedBtn.addClickEvent(this.chooseRider, this);
    this.cheerBtn.addClickEvent(this.cheer, this);
  }

  protected override attached(): void {
    super.attached();
    MessageCenter.ins().addListener(
      HorseRaceMessageDef.HORSE_RACE_ON_SPECTATE_SWITCH,
      () => this.updateWatchedInfo(),
      this,
    );
  }

  protected override detached(): void {
    super.detached();
    MessageCenter.ins().removeAll(this);
    TimerManager.ins().removeAll(this);
    this.isResting = false;
  }

  showFor({ canSwitch, canCheer }: { canSwitch: boolean; canCheer: boolean }): void {
    this.changeWatchedBtn.visible = this.changeWatchedBtn.includeInLayout = canSwitch;
    this.cheerBtn.visible = this.cheerBtn.includeInLayout = canCheer;
    this.updateWatchedInfo();
  }

  updateWatchedInfo(): void {
    const { watchingIndex: index } = race();
    const player = race().getPlayerInfoByIndex(index);
    if (!player) return;
    this.beingWatchedNameLab.text = nameOf(player);
    const { id: avatar, url: avatarUrl } = headOf(player);
    this.watchedHead.data = { index, avatar, avatarUrl };
  }

  private chooseRider(): void {
    const seats = Array.from({ length: SEATS }, (_, seat) => seat).filter((seat) => race().getPlayerInfoByIndex(seat));
    openDropDown(this.changeWatchedBtn, {
      list: new PopupList(),
      host: this.parent as Group,
      entries: seats.map((seat) => ({ str: nameOf(race().getPlayerInfoByIndex(seat)) })),
      selected: Math.max(0, seats.indexOf(race().watchingIndex)),
      up: true,
      choose: (index) => race().sendSpectateSwitch(seats[index]),
    });
  }

  /** One of the prepared calls; then the button rests. */
  private cheer(): void {
    const { danmaku = [], refreshTime = 2 } = GameModules.Config.HorseRaceBaseConfig ?? {};
    if (this.isResting || !danmaku.length) return;
    race().sendHorseRaceBulletChat(race().watchingIndex, danmaku[MathUtils.limitInteger(0, danmaku.length - 1)]);
    this.isResting = true;
    this.cheerBtn.enabled = false;
    TimerManager.ins().doTimer(
      1000 * refreshTime,
      1,
      () => {
        this.isResting = false;
        this.cheerBtn.enabled = true;
      },
      this,
    );
  }
}
