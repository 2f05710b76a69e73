export { BattleDungeonRoleEntity } from './BattleDungeonRoleEntity';
export { BattleEntity, BattleRoleEntity } from './BattleEntity';
export { MapEntity } from './MapEntity';
