export { RotateKnifeBattlePanel, RotateKnifeFighter, RotateKnifeFind } from './RotateKnifeBattlePanel';
