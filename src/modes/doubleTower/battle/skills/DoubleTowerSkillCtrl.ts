import type { Battle } from '../step';
import type { DoubleTowerHeroEntity } from '../units/DoubleTowerHeroEntity';

/** Skills of a hero in battle. */
export class DoubleTowerSkillCtrl {
  spellCount = 0;

  constructor(
    protected readonly battle: Battle,
    protected readonly hero: DoubleTowerHeroEntity,
    protected readonly maxCd = 999999,
  ) {}

  UpdateSkillList(): void {}
  OnUpdate(_frames: number): void {}
  CdIsOk(): boolean {
    return false;
  }
  /** Brings the hero into his attack. */
  SpellSkill(): void {}
  /** Runs when the attack begins. */
  OnSpell(): void {}
  GetSpellSpeedMultiple(): number {
    return 1;
  }
  /** Runs at the hit moment of the attack. */
  TriggerActiveSkillEffect(): void {}
}
