import { TeamFightBattleManager } from '../fight/TeamFightBattleManager';

/** How fast a fight is shown; 1 is the usual speed. */
export const speed = (): number => TeamFightBattleManager.ins().gameSpeed;

/** Real milliseconds for a time of the show. */
export const soon = (time: number): number => time / speed();

/** Health between two marks of a bar. */
export const hpCell = (): number => TeamFightBattleManager.ins().hpCellVal;
