export * from './feature';
export { InvestGameModel } from './InvestGameModel';
export { NormalGameSettlementView } from './NormalGameSettlementView';
