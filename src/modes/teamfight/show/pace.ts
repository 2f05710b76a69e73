import { TeamFightBattleManager } from '../fight/TeamFightBattleManager';

/** Playback speed of the fight; 1 is normal. */
export const speed = (): number => TeamFightBattleManager.ins().gameSpeed;

/** Real milliseconds for a time of the show. */
export const soon = (time: number): number => time / speed();

/** Health between two marks of a health bar. */
export const hpCell = (): number => TeamFightBattleManager.ins().hpCellVal;
