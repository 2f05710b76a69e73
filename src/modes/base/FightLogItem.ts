import { DateUtils } from '../../core/dates/DateUtils';
import { GameModules } from '../../core/modules/GameModules';
import { ResDataPath } from '../../core/resources/ResDataPath';
import { say } from '../../core/text/say';
import { Util } from '../../core/util/Util';
import { ItemRenderer } from '../../core/view/ItemRenderer';
import type { LadderLog } from './ladder';
import type { TilePlayer } from './PlayerTile';

export interface FightLog {
  other: TilePlayer;
  won: boolean;
  /** True if the player was the attacker. If undefined, this is not shown. */
  attacked?: boolean;
  /** Change of the score or rank: "+12", or the ranks before and after. */
  change: string;
  /** Icon of the score. */
  icon?: number;
  /** Text about the opponent's result. */
  note?: string;
  /** Server time in seconds. */
  time: number;
  /** Challenges the opponent again. */
  revenge?(): void;
  /** Picture for the result of the revenge. */
  stamp?: string;
}

/** A fight on a ladder. The winner's rank rises and the loser's falls, whatever the sign of the change. */
export function ladderFight(log: LadderLog, other: TilePlayer = log): FightLog {
  const { win, atk, rank, enemyRank, rankChange, logtime } = log;
  const won = win === 1;
  const moved = rankChange ? ` ${won ? '↑' : '↓'}${Math.abs(rankChange)}` : '';
  return {
    other,
    won,
    attacked: atk === 1,
    change: say('第{0}名', rank) + moved,
    note: say('对方第{0}名', enemyRank),
    time: logtime,
  };
}

const AGO = 4;
const [BESIDE_BUTTON, EDGE] = [170, 20];

export interface FightLogItem extends FightLogItemSkin {}
/** Row of a past fight. */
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
    Util.setIncludeInLayoutVisible(this.attackLab, attacked === true);
    Util.setIncludeInLayoutVisible(this.defendLab, attacked === false);
    this.timeLab.text = say('{0}前', DateUtils.getFormatBySecond(GameModules.GameServer.serverTime - time, AGO));
    Util.setIncludeInLayoutVisible(this.revengeBtn, !!revenge);
    this.stampImg.source = revenge ? '' : stamp;
    this.changeGroup.right = revenge || stamp ? BESIDE_BUTTON : EDGE;
  }
}
