export { topCombat } from './feature';
export { TopCombatModel } from './TopCombatModel';
