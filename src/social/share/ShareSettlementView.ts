import { BattleSettlementView } from '../../battle/fight/windows/BattleSettlementView';

/** How a fight has ended that was only looked at. */
export class ShareSettlementView extends BattleSettlementView {}
