/*
 * Sample openings of the hunt windows; the settlement panel gets damage and one reward.
 */
import type { Samples } from '../../core/view/samples';
import { inGuild } from '../alliance/samples';

export const samples: Samples = {
  AllianceHuntingMainWin: inGuild,
  AllianceHuntingAssistDetailPanel: inGuild,
  AllianceHuntingSettlementPanel: () => [123_456, [{ id: 1, count: 20 }]],
};
