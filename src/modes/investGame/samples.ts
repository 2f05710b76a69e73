import type { Samples } from '../../core/view/samples';
import { HubGame } from './games';

/** A game asks before it lets go of the player, so it is closed from outside. */
const run = { end: () => {} };

export const samples: Samples = {
  InvestGameEntranceView: () => [HubGame.SoldierDefense],
  NormalGameSettlementView: () => [{ score: 3200, desc: 'Top 12', rewards: [{ id: 1, count: 60 }] }],
  SoldierDefenseGameView: run,
  RelativeNetworkMainView: run,
  RotateKnifeBattlePanel: run,
  HeroRoadMapPanel: run,
  ExorciseMainView: run,
  RelativeNetworkTipsView: () => [1, 2].map((id) => ({ id, name: `P${id}`, headIcon: 'head_1_png', isHide: false })),
};
