import { feature } from '../../core/modules/feature';
import { GameModules } from '../../core/modules/GameModules';
import { ownSkills, priceOf } from './skills';

declare module '../../core/modules/feature' {
  interface RedDots {
    Kungfu: 'new';
  }
}

/** Whether the player can pay for the next level of a skill. */
function canRaiseSkill(): boolean {
  return ownSkills().some((skill) => {
    const price = priceOf(skill);
    return !!price && GameModules.ItemModel.GetItemCount(price.id) >= price.count;
  });
}

export const kungfu = feature({
  red: { Kungfu: { below: 'Realm', when: canRaiseSkill } },
  jumps: { 64001: ['RoleMainWin'] },
});
