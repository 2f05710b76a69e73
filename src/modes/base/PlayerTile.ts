import { Util } from '../../core/util/Util';
import { ItemRenderer } from '../../core/view/ItemRenderer';
import type { Fighter } from '../../ui/people/SettlementPlayerIcon';

/** Kinds of fashion that a tile shows. */
const [TITLE, HEAD, FRAME] = [101, 102, 103];

/** A player or robot as lists of modes know him: his looks are those of a fight, or stand beside his name. */
export interface TilePlayer extends Fighter {
  avatar?: number;
  avatarUrl?: string;
  avatarFrame?: number;
  title?: number;
  kungfuId?: number;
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
/** Somebody with head, name, server and power. A tap on the head shows more of him. */
export class PlayerTile extends ItemRenderer<TilePlayer> {
  protected override dataChanged(): void {
    if (!this.data) return;
    const { name = '', kungfuId: job, power = 0, serverName = '' } = this.data;
    this.icon.data = headOf(this.data);
    this.playerName.data = { nameStr: name, job };
    this.powerCell.setValue(power);
    this.serverLab.text = serverName && `【${serverName}】`;
    Util.setIncludeInLayoutVisible(this.serverLab, !!serverName);
    Util.setIncludeInLayoutVisible(this.powerCell, power > 0);
  }
}
