/*
 * Shows the result of a run by passing its own default title to the general settlement panel, then
 * writes the final day after the base class has filled the window.
 */
import { say } from '../../../core/text/say';
import { text } from '../../../core/text/words';
import { BlockMasterSettlementPanel, type ResultNote } from '../../base/miniGames/BlockMasterSettlementPanel';
import type { GameEnd } from '../../temple/messages';

const DAY = 30080120; // 第{0}天

/** Result of a run: the day on which it ended. */
export class SynthTowerSettlementPanel extends BlockMasterSettlementPanel {
  protected override OnOpen(
    reply?: GameEnd,
    days = 0,
    closed?: () => void,
    title = say('守城结束'),
    note?: ResultNote,
  ): void {
    super.OnOpen(reply, days, closed, title, note);
    this.labDay.text = text(DAY, days);
  }
}
