import { DateUtils } from '../../core/dates/DateUtils';
import { GameModules } from '../../core/modules/GameModules';
import { ResDataPath } from '../../core/resources/ResDataPath';
import { say } from '../../core/text/say';
import { Util } from '../../core/util/Util';
import { ItemRenderer } from '../../core/view/ItemRenderer';
import type { TilePlayer } from './PlayerTile';

export interface FightLog {
  other: TilePlayer;
  won: boolean;
  /** The player himself began it. Without an answer nothing is said of it. */
  attacked?: boolean;
  /** What it has brought or cost: "+12", or the places before and after. */
  change: string;
  /** The item that this is counted in. */
  icon?: number;
  /** What has become of the other one. */
  note?: string;
  /** In seconds of the server. */
  time: number;
  /** Fights the other one again. */
  revenge?(): void;
  /** A picture for what has become of the revenge. */
  stamp?: string;
}

const AGO = 4;
const [BESIDE_BUTTON, EDGE] = [180, 20];

export interface FightLogItem extends FightLogItemSkin {}
/** A fight that is over, with whom, and what it has changed. */
export class FightLogItem extends ItemRenderer<FightLog> {
  protected override childrenCreated(): void {
    super.childrenCreated();
    this.revengeBtn.addClickEvent(() => this.data.revenge?.());
  }

  protected override dataChanged(): void {
    if (!this.data) return;
    const { other, won, attacked, change, icon, note = '', time, revenge, stamp = '' } = this.data;
    this.currentState = won ? 'win' : 'lose';
    this.player.data = other;
    this.changeLab.text = change;
    this.noteLab.text = note;
    Util.setIncludeInLayoutVisible(this.changeIcon, !!icon);
    if (icon) this.changeIcon.source = ResDataPath.GetImgByID(icon);
    this.attackLab.visible = attacked === true;
    this.defendLab.visible = attacked === false;
    this.timeLab.text = say('{0}前', DateUtils.getFormatBySecond(GameModules.GameServer.serverTime - time, AGO));
    Util.setIncludeInLayoutVisible(this.revengeBtn, !!revenge);
    this.stampImg.source = revenge ? '' : stamp;
    this.changeGroup.right = revenge || stamp ? BESIDE_BUTTON : EDGE;
  }
}
