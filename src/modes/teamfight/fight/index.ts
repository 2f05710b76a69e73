export { TeamFightBattleCalculator, TeamFightBattleCalculator2 } from './calculator';
export { TeamFightBattleRandom } from './random';
export { TeamFightBattleManager } from './TeamFightBattleManager';
export { TeamFightDataManager } from './TeamFightDataManager';
