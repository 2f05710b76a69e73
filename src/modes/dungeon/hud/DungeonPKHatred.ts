/*
 * Draws a guilt value as a fill that slides behind a mask, together with the amount and the name
 * of its level. Nothing here listens for changes: the owner passes each new value to
 * setHatredValue.
 */
import { GameModules } from '../../../core/modules/GameModules';
import { text } from '../../../core/text/words';
import { Component } from '../../../engine';
import { openWindow } from '../../../ui/windows';

/** The top of the fill in px below the centre: when empty, and the maximum rise. */
const [EMPTY, RISES, OPEN_END] = [68, 76, -8];
const colourOf = (level: number): number => (level >= 3 ? 0xfe4646 : level === 2 ? 0xff7e00 : 0x87ff7b);

export interface DungeonPKHatred extends DungeonPKHatredSkin {}
/** Shows the player's guilt as a filling vessel. */
export class DungeonPKHatred extends Component {
  protected override childrenCreated(): void {
    super.childrenCreated();
    this.progSp.mask = this.pkValProgMask;
    this.pkValGr.addClickEvent(() => openWindow('DungeonPkValueWashPanel'));
  }

  setHatredValue(value: number): void {
    const level = GameModules.DungeonRaidModel.getPkLvByVal(value);
    const { sinMax = 0, sinName = 0 } = GameModules.Config.DungeonSinConfig?.[level] ?? {};
    // A level without a positive maximum, or without a config entry, has no upper end. Testing
    // this first also avoids dividing by zero below.
    const isEndless = sinMax <= 0;
    this.progSp.visible = value > 0;
    // With a maximum of 100, a value of 50 gives 68 - 38 = 30, and 100 gives -8, the same height
    // as an endless level.
    this.progSp.verticalCenter = isEndless ? OPEN_END : EMPTY - (value / sinMax) * RISES;
    this.pkValProgLab.text = isEndless ? `${value}/-` : `${value}/${sinMax}`;
    this.pkValLvLab.text = text(sinName);
    this.pkValLvLab.textColor = colourOf(level);
  }
}
