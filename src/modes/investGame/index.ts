export * from './feature';
export { InvestGameEntranceView } from './InvestGameEntranceView';
export { InvestGameModel } from './InvestGameModel';
export { NormalGameSettlementView } from './NormalGameSettlementView';
export { InvestGameIconItem, MainInvestGamePanel } from './panels';
