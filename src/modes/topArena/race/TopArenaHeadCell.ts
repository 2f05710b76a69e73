import { GameModules } from '../../../core/modules/GameModules';
import { Util } from '../../../core/util/Util';
import { ItemRenderer } from '../../../engine';
import { headOf } from '../../base/PlayerTile';
import { type Head, HeadStatus } from '../bracket';

const [GREY, PLAIN] = [0x727272, 0xffffff];

export interface TopArenaHeadCell extends TopArenaHeadCellSkin {}
/** A participant in the bracket of a room. A tap shows his details. */
export class TopArenaHeadCell extends ItemRenderer<Head | null> {
  /** The edge of the page at which the head stands. A long name extends away from it. */
  edge: 'left' | 'right' | undefined;

  protected override childrenCreated(): void {
    super.childrenCreated();
    if (this.edge) Object.assign(this.nameGroup, { horizontalCenter: Number.NaN, [this.edge]: 6 });
    this.touchChildren = false;
    this.addClickEvent(() => {
      const { dbid, serverId } = this.data?.playerInfo ?? {};
      if (dbid) GameModules.TopArenaModel.openOtherPlayerInfo(dbid, serverId);
    });
  }

  protected override dataChanged(): void {
    const { playerInfo: player, headStatus: status } = this.data ?? {};
    if (status === HeadStatus.Ahead) this.currentState = 'normal';
    else this.currentState = player ? 'head' : 'empty';
    this.showIsSelf(false);
    this.showIsSupport(false);
    if (!player) return;
    const isOut = status === HeadStatus.Lost || status === HeadStatus.LostLater;
    this.playerHead.data = { ...headOf(player), title: 0 };
    Util.setIncludeInLayoutVisible(this.powerCell, !!player.power);
    this.powerCell.setValue(player.power ?? 0);
    this.nameLabel.text = player.name ?? '';
    this.headGroup.tint = isOut ? GREY : PLAIN;
    this.imgEliminate.visible = status === HeadStatus.Lost;
  }

  showIsSelf(isShown: boolean): void {
    this.imgIsSelf.visible = isShown;
  }

  /** Marks the participant on whom the player has bet. */
  showIsSupport(isShown: boolean): void {
    this.imgIsSupport.visible = isShown;
  }
}
