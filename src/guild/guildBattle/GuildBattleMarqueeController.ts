import { GameModules } from '../../core/modules/GameModules';
import { text } from '../../core/text/words';
import { Component, type Group, Tween } from '../../engine';
import type { AttackLog } from './messages';

const WON = 30030847; // {0}战胜了{1}
/** Speed in px per second. */
const MarqueeSpeed = 90;

export interface GuildBattleMarqueeCell extends GuildBattleMarqueeCellSkin {}
/** A won attack in the ticker. */
export class GuildBattleMarqueeCell extends Component {
  setData({ addStar, atkPlayerInfo, defPlayerInfo }: AttackLog): void {
    this.starLab.text = `×${addStar}`;
    this.newsLab.text = text(WON, atkPlayerInfo.name, defPlayerInfo.name);
  }
}

/** Shows the won attacks of the player's guild in a ticker, one after another. */
export class GuildBattleMarqueeController {
  private readonly pool: GuildBattleMarqueeCell[] = [];
  private moving: GuildBattleMarqueeCell | undefined;

  constructor(private readonly host: Group) {}

  /** A lost attack stops the ticker until the next message. */
  StartTween(): void {
    if (this.moving) return;
    const log = GameModules.AllianceModel.guildBattleInfo.broadCastLog.shift();
    if (!log?.isWin) return;
    const cell = this.pool.pop() ?? new GuildBattleMarqueeCell();
    this.moving = cell;
    cell.setData(log);
    this.host.addChild(cell);
    cell.validateNow();
    const { width } = this.host;
    cell.x = width;
    Tween.get(cell)
      .to({ x: -cell.width }, ((width + cell.width) / MarqueeSpeed) * 1000)
      .call(() => {
        cell.removeFromParent();
        this.pool.push(cell);
        this.moving = undefined;
        this.StartTween();
      });
  }

  clear(): void {
    if (this.moving) Tween.removeTweens(this.moving);
    this.moving?.removeFromParent();
    this.moving = undefined;
    this.pool.length = 0;
  }
}
