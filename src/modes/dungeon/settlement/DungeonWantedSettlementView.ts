/*
 * Fills in the section of a fight result that concerns wanted opponents. The part receives the
 * whole settlement in show and treats it as three independent blocks: the opponent, the task and
 * the daily energy line. Whether a block appears depends only on whether its data is present, so a
 * settlement may carry some of them and omit the rest. The view holds the part as a field and
 * otherwise only sets the label of its button.
 */
import type { DungeonSettlement } from '../../../battle/fight/windows/DungeonSettlementView';
import { text } from '../../../core/text/words';
import { Util } from '../../../core/util/Util';
import { Component } from '../../../engine';
import { limitText } from '../../../ui/values/limitText';
import { headOf, type TilePlayer } from '../../base/PlayerTile';
import { DetailedSettlementView } from './DetailedSettlementView';

export interface WantedSettlement extends DungeonSettlement {
  /** Crystals received today, and daily maximum. */
  curEnergy?: number;
  maxEnergy?: number;
  playerInfo?: TilePlayer;
  wantedCount?: number;
  wantedLimit?: number;
  /** Guilt added by the fight. */
  addSin?: number;
  taskInfo?: { starNum: number; head?: string; name: string; value: number; maxValue: number };
}

const BOUNTIES = 30036918; // 今日赏金 {0}/{1}
const ENERGY = 30036840; // 今日幽晶 {0}/{1}
const ENERGY_FULL = 30036841; // 今日幽晶已满，明日再来
const SURE = 30036848; // 确定
const [PLAIN, FULL, WHITE] = [0xe9c48f, 0xff9a8f, 0xffffff];

export interface DungeonWantedSettlementPart extends DungeonWantedSettlementPartSkin {}
/** The defeated opponent, and his value for tasks. */
export class DungeonWantedSettlementPart extends Component {
  show({ curEnergy, maxEnergy, playerInfo, wantedCount = 0, wantedLimit = 0, taskInfo }: WantedSettlement): void {
    // Called with false as well as true, so that a second call without an opponent hides what an
    // earlier one showed.
    Util.setIncludeInLayoutVisible(this.wantedGroup, !!playerInfo);
    if (playerInfo) {
      this.playerIcon.data = headOf(playerInfo);
      this.playerName.data = { nameStr: playerInfo.name ?? '', nameColor: WHITE, job: playerInfo.kungfuId };
      this.labWantedDesc.text = text(BOUNTIES, wantedCount, limitText(wantedLimit));
    }
    Util.setIncludeInLayoutVisible(this.taskGroup, !!taskInfo);
    if (taskInfo) {
      const { starNum, head = '', name, value, maxValue } = taskInfo;
      this.starLab.text = '★'.repeat(starNum);
      this.taskHead.source = head;
      this.taskDesc.text = name;
      this.taskBar.maximum = maxValue;
      this.taskBar.value = value;
    }
    const knowsEnergy = curEnergy !== undefined && maxEnergy !== undefined;
    Util.setIncludeInLayoutVisible(this.tipLab, knowsEnergy);
    // Two missing values also compare equal, which has no visible effect because the label was
    // hidden just above. With 300 of 300 the notice for a full day appears in its own colour; with
    // 120 of 300 both numbers are printed.
    const isFull = curEnergy === maxEnergy;
    this.tipLab.text = isFull ? text(ENERGY_FULL) : text(ENERGY, curEnergy, maxEnergy);
    this.tipLab.textColor = isFull ? FULL : PLAIN;
  }
}

/** Result of a fight with rewards: against a monster, a wanted robot or a wanted player. */
export class DungeonWantedSettlementView extends DetailedSettlementView<WantedSettlement> {
  protected readonly part = new DungeonWantedSettlementPart();

  protected override initUI(): void {
    super.initUI();
    // Set after super.initUI() so that it replaces any label given there.
    this.confirmBtn.label = text(SURE);
  }
}
