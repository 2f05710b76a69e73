/*
 * Draws one seat of a room, either with its player or as an empty place. `updatePlayerInfo` resets
 * the seat on each call, so `setReady` and `setShowHorseStatus` have to follow it, or their
 * changes are lost. `show` does the same drawing and also takes an empty seat out of the layout.
 */
import { GameModules } from '../../../core/modules/GameModules';
import { setIncludeInLayoutVisible } from '../../../core/ui/looks';
import { Component } from '../../../engine';
import { HorseRaceCreateRoomType, PlayerPreparedStatus } from '../consts';
import type { RoomPlayer } from '../messages';
import { frameOf, headOf, isMe, nameOf } from '../riders';

const [OWN_NAME, OTHER_NAME] = [0x583615, 0x25406c];

export interface HorseRaceMatchPlayerSlot extends HorseRaceMatchPlayerSlotSkin {}
/** A seat with its player. */
export class HorseRaceMatchPlayerSlot extends Component {
  /** Shows the player of the seat. An empty seat is hidden. */
  show(player: RoomPlayer | null, seat: number): void {
    // The visibility of the whole slot is set here alone, so a slot hidden by `show` stays hidden
    // if just `updatePlayerInfo` is called later.
    setIncludeInLayoutVisible(this, !!player);
    this.updatePlayerInfo(player, seat);
  }

  /** Like `show`, for a room that waits for players: an empty seat stays visible. */
  updatePlayerInfo(player: RoomPlayer | null, seat: number): void {
    this.noPlayerGp.visible = !player;
    this.hasPlayerGp.visible = !!player;
    // Clears what an earlier player or phase left behind. A caller that needs one of these parts
    // has to show it again after each update.
    for (const part of [this.horseGp, this.kickBtn, this.joinWatchBtn, this.joinGameBtn]) part.visible = false;
    const isOwn = isMe(player);
    // Set before the return, so an empty seat gets a background too.
    this.bgImg.source = isOwn ? 'sm_pp_xxdi_2_png' : 'sm_pp_xxdi_1_png';
    if (!player) return;
    this.playerHeadIcon.data = headOf(player);
    this.headFrameImg.source = `${frameOf(seat)}_png`;
    this.playerName.text = nameOf(player);
    this.playerName.textColor = isOwn ? OWN_NAME : OTHER_NAME;
    setIncludeInLayoutVisible(this.meTagImg, isOwn);
    setIncludeInLayoutVisible(this.hostLabelImg, false);
    setIncludeInLayoutVisible(this.titleLabelImg, false);
    const type = GameModules.HorseRaceModel.roomInfo?.type;
    // The level also appears when there is no room, as `type` is undefined then.
    this.levelItem.visible = type === undefined || type === HorseRaceCreateRoomType.QUALIFYING;
    if (this.levelItem.visible) this.levelItem.data = { levelId: player.grade || 1, rankInfo: -1 };
  }

  /**
   * The host tag wins: a host who is PREPARED does not get the ready tag.
   */
  setReady({ status, isHost }: RoomPlayer): void {
    setIncludeInLayoutVisible(this.hostLabelImg, !!isHost);
    setIncludeInLayoutVisible(this.titleLabelImg, !isHost && status === PlayerPreparedStatus.PREPARED);
  }

  /**
   * A horse without a config row hides the picture, but the level and the kick button go in either
   * case.
   */
  setShowHorseStatus(horse: number): void {
    const row = GameModules.Config.HorseRaceHorseConfig?.[horse];
    this.levelItem.visible = this.kickBtn.visible = false;
    this.horseGp.visible = !!row;
    if (row) this.horseImg.source = row.profile;
  }

  playEmoji(emoji: number): void {
    this.emojiBubble.visible = true;
    this.emojiBubble.ShowEmoji(emoji, () => {
      this.emojiBubble.visible = false;
    });
  }
}
