import { Util } from '../../core/util/Util';
import { ItemRenderer } from '../../core/view/ItemRenderer';
import type { Fighter } from '../../ui/people/SettlementPlayerIcon';

/** Fashion types shown on the tile. */
const [TITLE, HEAD, FRAME] = [101, 102, 103];

/** A player or bot in a list. His appearance is in the format of fights, or in separate fields. */
export interface TilePlayer extends Fighter {
  avatar?: number;
  avatarUrl?: string;
  avatarFrame?: number;
  title?: number;
  kungfuId?: number;
  /** Kung-fu type of the current user, for a mark if one of the two types is stronger. */
  myJob?: number;
  serverName?: string;
}

export const headOf = (player: TilePlayer) => ({
  lv: player.level,
  avatar: player.avatar ?? player.fashionMap?.[HEAD],
  avatarurl: player.avatarUrl,
  frame: player.avatarFrame ?? player.fashionMap?.[FRAME],
  title: player.title ?? player.fashionMap?.[TITLE],
  playerId: player.dbid,
  serverId: player.serverId,
});

export interface PlayerTile extends PlayerTileSkin {}
/** Tile with avatar, name, server and power. A tap on the avatar shows the player's details. */
export class PlayerTile extends ItemRenderer<TilePlayer> {
  protected override dataChanged(): void {
    if (!this.data) return;
    const { name = '', kungfuId: job, myJob, power = 0, serverName = '' } = this.data;
    this.icon.data = headOf(this.data);
    this.playerName.data = { nameStr: name, job, myJob };
    this.powerCell.setValue(power);
    this.serverLab.text = serverName && `【${serverName}】`;
    Util.setIncludeInLayoutVisible(this.serverLab, !!serverName);
    Util.setIncludeInLayoutVisible(this.powerCell, power > 0);
  }
}
