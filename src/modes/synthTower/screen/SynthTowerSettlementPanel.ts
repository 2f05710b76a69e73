import { say } from '../../../core/text/say';
import { BlockMasterSettlementPanel, type ResultNote } from '../../base/miniGames/BlockMasterSettlementPanel';
import type { GameEnd } from '../../temple/messages';

/** Result of a run: the number of survived days. */
export class SynthTowerSettlementPanel extends BlockMasterSettlementPanel {
  protected override OnOpen(
    reply?: GameEnd,
    days = 0,
    closed?: () => void,
    title = say('守城天数'),
    note?: ResultNote,
  ): void {
    super.OnOpen(reply, days, closed, title, note);
  }
}
