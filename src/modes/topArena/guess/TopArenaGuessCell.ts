/*
 * Draws one participant in the list of bets, or an empty place when the data is null. Each change
 * of data rewrites the visible parts, because a list can hand the same cell to another
 * participant. Winner and selection marks have their own setters, which the redraw also uses.
 */
import { GameModules } from '../../../core/modules/GameModules';
import { text } from '../../../core/text/words';
import { Util } from '../../../core/util/Util';
import { ItemRenderer } from '../../../engine';
import { isPlayer } from '../../../ui/people/look';
import { headOf } from '../../base/PlayerTile';
import type { Backed } from './stakes';

const NONE = 30098026; // 暂无
const TIMES = 30098027; // {0}倍
const [ACTIVE, GREY] = [
  { odds: 0xb3ffaf, edge: 0x2c7239, all: 0x454545, own: 0xac8201 },
  { odds: 0xbababa, edge: 0x454545, all: 0x666666, own: 0x666666 },
];

export interface TopArenaGuessCell extends TopArenaGuessCellSkin {}
/** Cell of a participant: total bets, the player's bet, and its possible winnings. */
export class TopArenaGuessCell extends ItemRenderer<Backed | null> {
  protected override childrenCreated(): void {
    super.childrenCreated();
    // The same tap also selects the participant.
    this.playerIconHitArea.addClickEvent(() => {
      const { dbid, serverId } = this.data?.playerInfo ?? {};
      // Nothing opens for an empty cell or for an id that `isPlayer` rejects.
      if (dbid && isPlayer(dbid)) GameModules.TopArenaModel.openOtherPlayerInfo(dbid, serverId);
    });
  }

  protected override dataChanged(): void {
    const { data } = this;
    // The state is switched before the early return, so a cell that loses its participant does not
    // keep the normal look.
    this.currentState = data ? 'normal' : 'empty';
    if (!data) return;
    const { playerInfo: player, odds, supportCount, mySupport } = data;
    // Odds of 0 mean that there are none yet: all three labels then read 暂无 in grey, even if a
    // support count is present. Odds of 2.5 give 2.5倍 in the active colours.
    const look = odds ? ACTIVE : GREY;
    this.labMul.text = odds ? text(TIMES, odds) : text(NONE);
    this.labSupport.text = odds ? String(supportCount) : text(NONE);
    this.labMySupport.text = odds ? String(mySupport) : text(NONE);
    Object.assign(this.labMul, { textColor: look.odds, strokeColor: look.edge });
    this.labSupport.textColor = look.all;
    this.labMySupport.textColor = look.own;
    this.imgIsSupport.visible = odds > 0 && mySupport > 0;
    this.headGroup.visible = !!player;
    if (player) {
      // The title is overridden with 0, whatever `headOf` returns for the participant.
      this.playerHead.data = { ...headOf(player), title: 0 };
      this.nameLabel.text = player.name ?? '';
      this.powerCell.setValue(player.power ?? 0);
      // Without a power value the field also gives up its place in the layout.
      Util.setIncludeInLayoutVisible(this.powerCell, !!player.power);
    }
    this.setIsWin(data.isWin);
    this.setSelect(data.isSelect);
  }

  setSelect(isSelected: boolean): void {
    this.imgSelected.visible = isSelected;
  }

  setIsWin(hasWon: boolean): void {
    this.imgWin.visible = hasWon;
  }
}
