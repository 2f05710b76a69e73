export { BattleResChecker } from './BattleResChecker';
export { EditorBattleView, EditorHeroItem, EditorHeroSkillItem } from './EditorBattleView';
