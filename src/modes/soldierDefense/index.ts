export { SoldierDefenseHero, SoldierDefenseHeroLv, SoldierDefenseStone } from './pieces';
export { SoldierDefenseGameView } from './SoldierDefenseGameView';
