/*
 * Shows an avatar that its owner sets directly, and opens the player's details on a tap. The last
 * head and frame are remembered, so repeated calls with the same values do not load them again.
 */
import { Component } from '../../engine';
import { headOf } from './look';
import { type PlayerDetailData, showPlayer } from './PlayerIcon';

export interface PlayerIcon2 extends PlayerIcon2Skin {}

/** Player avatar that is set by a method call. */
export class PlayerIcon2 extends Component {
  private _headId = 0;
  private _frameId = 0;
  private player: PlayerDetailData | null = null;

  protected override childrenCreated(): void {
    super.childrenCreated();
    this.touchGroup?.addClickEvent(() => showPlayer(this.player?.playerId));
  }

  /** Shows the player's own picture, or else a head fashion. */
  SetHeadData(head: number, url: string, player: PlayerDetailData | null, frame = 0): void {
    const { headImg, headMask } = this;
    this.player = player;
    headImg.visible = true;
    if (url) {
      if (url !== headImg.source) {
        headImg.source = url;
        // Forgets the fashion, as the picture has replaced it. If head 5 is set again after a
        // picture, it differs from 0 and is drawn anew.
        this._headId = 0;
        headMask.visible = true;
        headImg.mask = headMask;
      }
    } else if (head !== this._headId) {
      this._headId = head;
      this.updatePlayerHead(head);
      headImg.mask = null;
      headMask.visible = false;
    }
    if (frame !== this._frameId) {
      this._frameId = frame;
      this.frameItem.data = frame;
    }
    // The plain frame image stands in only while there is no frame fashion.
    this.frameImg.visible = !frame;
  }

  updatePlayerHead(head: number): void {
    this.headImg.source = headOf(head).picture;
  }

  ResetHeadData(): void {
    // Only hides the picture. The remembered ids stay, and the next `SetHeadData` makes it visible
    // again.
    this.headImg.visible = false;
  }

  /** Sets the frame for players without one. */
  setDefultFrameImg(name: string): void {
    this.frameImg.source = name;
  }
}
