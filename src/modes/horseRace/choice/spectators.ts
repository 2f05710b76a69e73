/*
 * Provides what a spectator needs around a match: a bar with the watched rider, a list for
 * switching to another one, and a button for cheers with a cooldown. It also holds the
 * confirmation for leaving, which riders use too. The bar reads the watched seat from the race
 * model and refreshes when a message reports a switch; choosing a rider only sends the request.
 * The cooldown lives in the bar itself and is driven by a frame callback.
 */
import { MessageCenter } from '../../../core/bus/MessageCenter';
import { GameModules } from '../../../core/modules/GameModules';
import { MathUtils } from '../../../core/random/MathUtils';
import { text } from '../../../core/text/words';
import type { BaseEuiView } from '../../../core/view/BaseEuiView';
import { ItemRenderer } from '../../../core/view/ItemRenderer';
import { Component, frame, type Group, Shape } from '../../../engine';
import { UserWarn } from '../../../ui/popups';
import { openDropDown } from '../../../ui/popups/lists/dropDown';
import { PopupList } from '../../../ui/popups/lists/PopupList';
import { openWindow } from '../../../ui/windows';
import { HorseRaceCreateRoomType, SEATS } from '../consts';
import { HorseRaceMessageDef } from '../events';
import type { RoomPlayer } from '../messages';
import { frameOf, nameOf } from '../riders';

const LEAVE = 20075075; // 确定要离开房间吗？
const FORFEIT = 30036347; // 现在离开会算作失败，确定要离开吗？
const race = () => GameModules.HorseRaceModel;

/** Leaves the room after a confirmation, which only a spectator can disable. A rider still gets the result of his seat. */
export function askToLeave(window: BaseEuiView): void {
  const { isSpector, roomInfo } = race();
  const func = (): void =>
    race().leaveMatch(() => {
      // The window may have closed before the reply arrives, so it is closed only if it is still
      // shown.
      if (window.isShow()) window.CloseSelf();
    });
  // Matters to riders only: a spectator gets the plain question even in a ranked room, as he
  // forfeits nothing.
  const isRanked = roomInfo?.type === HorseRaceCreateRoomType.QUALIFYING;
  if (isSpector) UserWarn.ins().showCheckBox('HorseRaceSpectorLeaveTip', text(LEAVE), { func });
  else UserWarn.ins().showWarnLabel(text(isRanked ? FORFEIT : LEAVE), { func });
}

export interface HorseRaceSimpleHead extends HorseRaceSimpleHeadSkin {}
/** A player's avatar in the frame colour of his seat. Empty without a seat. */
export class HorseRaceSimpleHead extends ItemRenderer<{ index: number; avatar?: number; avatarUrl?: string }> {
  protected override dataChanged(): void {
    if (!this.data) return;
    const { index, avatar: id, avatarUrl: url } = this.data;
    this.headIcon.data = { id, url };
    // Seat 0 is a real seat, so only a negative index hides the frame.
    this.frameImg.visible = index >= 0;
    if (index >= 0) this.frameImg.source = `${frameOf(index)}_png`;
  }
}

type Rider = { str: string; index: number } & ReturnType<typeof faceOf>;
/**
 * Accepts null, which leaves both fields undefined. `Rider` takes its fields from this result, so
 * a change here also reaches the list entries.
 */
const faceOf = (player: RoomPlayer | null) => ({ avatar: player?.avatar, avatarUrl: player?.avatarUrl });

export interface HorseRaceSpectorBottomListItem extends HorseRaceSpectorBottomListItemSkin {}
/** A rider who can be watched. */
export class HorseRaceSpectorBottomListItem extends ItemRenderer<Rider> {
  protected override dataChanged(): void {
    if (!this.data) return;
    this.nameLab.text = this.data.str;
    // The entry already carries the seat and avatar fields that the head reads, so it is passed on
    // whole.
    this.simpleHead.data = this.data;
  }
}
export class HorseRaceSpectorBottomList extends PopupList {}

export interface HorseRaceSpectorBottom extends HorseRaceSpectorBottomSkin {}
/** Shows the watched rider to a spectator, who can choose another one and cheer. */
export class HorseRaceSpectorBottom extends Component {
  /** Frame time in ms at which the next cheer is possible. */
  private restsUntil = 0;
  /** Dark overlay of the button during its cooldown. */
  private readonly wedge = new Shape();

  protected override childrenCreated(): void {
    super.childrenCreated();
    this.restImg.visible = false;
    // Only the part of the overlay inside the wedge is visible, so redrawing the wedge is enough
    // to animate the cooldown.
    this.restImg.mask = this.wedge;
    this.changeWatchedBtn.addClickEvent(this.chooseRider, this);
    this.cheerBtn.addClickEvent(this.cheer, this);
    this.cardTypeBtn.addClickEvent(() => openWindow('HorseRaceCardShowMainView'), this);
  }

  protected override attached(): void {
    super.attached();
    MessageCenter.ins().addListener(
      HorseRaceMessageDef.HORSE_RACE_ON_SPECTATE_SWITCH,
      () => this.updateWatchedInfo(),
      this,
    );
  }

  /**
   * Undoes `attached` and ends a running cooldown. Without the reset, the button would come back
   * disabled with no frame callback left to release it.
   */
  protected override detached(): void {
    super.detached();
    MessageCenter.ins().removeAll(this);
    frame.stop(this.rest, this);
    this.restsUntil = 0;
    this.restImg.visible = false;
    this.cheerBtn.touchEnabled = true;
  }

  showFor({ canSwitch, canCheer }: { canSwitch: boolean; canCheer: boolean }): void {
    this.changeWatchedBtn.visible = this.changeWatchedBtn.includeInLayout = canSwitch;
    this.cheerBtn.visible = this.cheerBtn.includeInLayout = canCheer;
    this.updateWatchedInfo();
  }

  updateWatchedInfo(): void {
    const { watchingIndex: index } = race();
    const player = race().getPlayerInfoByIndex(index);
    // Without a player in the watched seat, the previous name and head stay.
    if (!player) return;
    this.beingWatchedNameLab.text = nameOf(player);
    this.watchedHead.data = { index, ...faceOf(player) };
  }

  private chooseRider(): void {
    // Empty seats are left out, so a position in the list can differ from the seat. With riders in
    // seats 0 and 2, the second entry has position 1 but seat 2.
    const riders = Array.from({ length: SEATS }, (_, index): Rider[] => {
      const player = race().getPlayerInfoByIndex(index);
      return player ? [{ index, str: nameOf(player), ...faceOf(player) }] : [];
    }).flat();
    openDropDown(this.changeWatchedBtn, {
      list: new HorseRaceSpectorBottomList(),
      host: this.parent as Group,
      entries: riders,
      selected: Math.max(
        0,
        riders.findIndex(({ index }) => index === race().watchingIndex),
      ),
      up: true,
      // Here `index` is the position in the list; the request needs the seat stored in the entry.
      choose: (index) => race().sendSpectateSwitch(riders[index].index),
    });
  }

  private get restMs(): number {
    // The configured time is in seconds; the default of 2 gives 2000 ms.
    return 1000 * (GameModules.Config.HorseRaceBaseConfig?.refreshTime ?? 2);
  }

  /** Sends a random cheer and starts the cooldown of the button. */
  private cheer(): void {
    const { danmaku = [] } = GameModules.Config.HorseRaceBaseConfig ?? {};
    // A value of 0 in `restsUntil` means that no cooldown runs, so it doubles as the flag.
    if (this.restsUntil || !danmaku.length) return;
    race().sendHorseRaceBulletChat(race().watchingIndex, danmaku[MathUtils.limitInteger(0, danmaku.length - 1)]);
    // Uses the frame clock, because `rest` compares this value with the frame time it receives.
    this.restsUntil = frame.now() + this.restMs;
    this.cheerBtn.touchEnabled = false;
    this.restImg.visible = true;
    frame.start(this.rest, this);
  }

  /** Shrinks the dark overlay clockwise during the cooldown. */
  private rest(now: number): void {
    // The remaining share falls from 1 to 0; with 500 of 2000 ms left it is 0.25.
    const left = (this.restsUntil - now) / this.restMs;
    if (left <= 0) {
      frame.stop(this.rest, this);
      this.restsUntil = 0;
      this.restImg.visible = false;
      this.cheerBtn.touchEnabled = true;
      return;
    }
    const { width, height } = this.restImg;
    const [x, y, top] = [width / 2, height / 2, 1.5 * Math.PI];
    // The wedge ends at the top, and its start moves clockwise towards it. A share of 1 covers the
    // full circle; 0.25 gives a start at π, which leaves the quarter between left and top.
    const from = top - 2 * Math.PI * left;
    // The radius is the full width rather than half of it, so that the wedge also reaches the
    // corners of a square image.
    this.wedge.graphics.clear().beginFill(0xffffff).moveTo(x, y).drawArc(x, y, width, from, top).lineTo(x, y).endFill();
  }
}
