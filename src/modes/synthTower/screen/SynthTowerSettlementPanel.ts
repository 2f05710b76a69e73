import { say } from '../../../core/text/say';
import { BlockMasterSettlementPanel } from '../../base/miniGames/BlockMasterSettlementPanel';
import type { GameEnd } from '../../temple/messages';

/** Result of a run: the number of survived days. */
export class SynthTowerSettlementPanel extends BlockMasterSettlementPanel {
  protected override OnOpen(reply?: GameEnd, days = 0, closed?: () => void): void {
    super.OnOpen(reply, days, closed, say('守城天数'));
  }
}
