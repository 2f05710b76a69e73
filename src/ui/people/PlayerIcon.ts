/*
 * Draws a player's icon and opens the player's details on a tap. Two functions request the
 * details, from the own server or across servers, and open the window when the answer arrives. The
 * base icon only fills its parts from the data; a touchable layer limits touches to the avatar and
 * leaves the reaction to its subclasses. These differ in how they choose between the two requests,
 * and the chat version also reacts to holding.
 */
import { dispatch } from '../../core/bus/MessageCenter';
import { MessageDef } from '../../core/bus/MessageDef';
import { GameModules } from '../../core/modules/GameModules';
import { UserInfo } from '../../core/session/UserInfo';
import { ItemRenderer } from '../../core/view/ItemRenderer';
import type { DisplayObject, Stage } from '../../engine';
import { keepReadable } from '../readable';
import { openWindow } from '../windows';
import { isPlayer } from './look';

export interface PlayerIconData {
  lv?: number;
  /** Fashion ids of the avatar, the frame around it and the title. */
  avatar?: number;
  avatarurl?: string;
  frame?: number;
  title?: number;
}

export interface PlayerDetailData extends PlayerIconData {
  playerId?: string;
  serverId?: number;
  name?: string;
  /** The player belongs to another server. */
  isCross?: boolean;
  isSameCamp?: boolean;
}

/** Requests a player's details and shows them. Does nothing for bots. */
export function showPlayer(id: string | undefined): void {
  if (isPlayer(id))
    GameModules.PlayerInfoModel?.sendGetPlayerDetail(id, (player) => openWindow('OtherPlayerInfoPanel', player));
}

/** Like `showPlayer`, for players who may belong to another server. */
export function showPlayerCross(id: string | undefined, serverId = 0): void {
  // A player of the user's own server takes the ordinary request. The default 0 does not count as
  // the own server, so an unknown server leads to the cross-server request.
  if (serverId > 0 && serverId === UserInfo.ServerID) showPlayer(id);
  else if (isPlayer(id))
    GameModules.PlayerInfoModel?.sendGetPlayerDetailCross(id, serverId, (player) =>
      openWindow('OtherPlayerInfoPanel', player, true),
    );
}

export interface PlayerIcon extends PlayerIconSkin {}

/** Avatar, frame, level and title of a player. */
export class PlayerIcon extends ItemRenderer<PlayerDetailData> {
  override enterStage(stage: Stage): void {
    super.enterStage(stage);
    keepReadable(this, this.levelLabel);
  }

  protected override dataChanged(): void {
    // The defaults also cover missing data: level and title are then hidden.
    const { lv = 0, avatar, avatarurl, frame = 0, title = 0 } = this.data ?? {};
    this.levelGroup.visible = lv > 0;
    this.levelLabel.text = String(lv);
    this.headItem.data = { id: avatar, url: avatarurl };
    this.headFrameItem.data = frame;
    this.showPart('titleItem', title > 0);
    if (title > 0) this.titleItem.data = title;
  }
}

/** Player icon that opens the player's details. Only the avatar reacts to taps. */
export abstract class TouchablePlayerIcon extends PlayerIcon {
  protected override childrenCreated(): void {
    super.childrenCreated();
    this.listen();
  }

  /**
   * A subclass can replace this to react to other gestures. It runs after the children are
   * created, because it needs `touchGroup`.
   */
  protected listen(): void {
    this.touchGroup.addClickEvent(this.onTap, this);
  }

  protected abstract onTap(): void;

  /**
   * Touches on the frame or title miss the icon, so they can reach what lies below it. An
   * invisible icon takes none.
   */
  override hitTest(stageX: number, stageY: number): DisplayObject | null {
    return this.visible ? this.touchGroup.hitTest(stageX, stageY) : null;
  }
}

export class PlayerIconDetail extends TouchablePlayerIcon {
  protected onTap(): void {
    const { playerId, serverId } = this.data ?? {};
    if (serverId) showPlayerCross(playerId, serverId);
    else showPlayer(playerId);
  }
}

export class PlayerIconDetailCross extends TouchablePlayerIcon {
  protected onTap(): void {
    showPlayerCross(this.data?.playerId, this.data?.serverId);
  }
}

/** Icon in the chat. Holding it mentions the player. */
export class PlayerIconChatItem extends TouchablePlayerIcon {
  protected override dataChanged(): void {
    super.dataChanged();
    this.showPart('campImg', !!this.data?.isSameCamp);
  }

  protected override listen(): void {
    // Replaces the click listener instead of adding to it, so a tap is handled once. Holding for
    // 1000 ms mentions the player; for a bot it does nothing.
    this.touchGroup.addLongTouchEvent((_target, held) => {
      if (!held) this.onTap();
      else if (isPlayer(this.data?.playerId)) {
        const { playerId, name = '' } = this.data;
        dispatch(MessageDef.CHAT_LONG_TOUCH, { playerId, name });
      }
    }, 1000);
  }

  protected onTap(): void {
    const { playerId, serverId, isCross } = this.data ?? {};
    // Goes by `isCross` here, so a `serverId` alone does not lead to the cross-server request.
    if (isCross) showPlayerCross(playerId, serverId);
    else showPlayer(playerId);
  }
}
