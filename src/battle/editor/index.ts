export { EditorBattleView, EditorHeroItem, EditorHeroSkillItem } from './EditorBattleView';
