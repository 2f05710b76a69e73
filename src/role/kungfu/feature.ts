/*
 * Declares the red dot for skills the player can afford to raise, and a jump to the character
 * window.
 */
import { feature } from '../../core/modules/feature';
import { canRaise, ownSkills } from './skills';

declare module '../../core/modules/feature' {
  interface RedDots {
    Kungfu: 'new';
  }
}

export const kungfu = feature({
  red: { Kungfu: { below: 'Realm', when: () => ownSkills().some(canRaise) } },
  jumps: { 64001: ['RoleMainWin'] },
});
