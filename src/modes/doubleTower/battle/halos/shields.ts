/*
 * Holds the values of two kinds of shields and passes each change on to the display. The chariot's
 * shield absorbs amounts of damage and also posts an event for its side, while the soldier's
 * shield just counts. Models are optional, so both work in a battle without a screen.
 */
import type { DamageResult } from '../rules';
import type { Battle } from '../step';
import type { DoubleTowerChariotEntity } from '../units/DoubleTowerChariotEntity';
import type { DoubleTowerSoldierEntity } from '../units/DoubleTowerSoldierEntity';

const CAPACITY = 1000;

/** Shield that absorbs damage to a chariot. */
export class DoubleTowerChiyouShield {
  private _value = 0;

  constructor(
    private readonly battle: Battle,
    private readonly chariot: DoubleTowerChariotEntity,
  ) {
    this.changed();
  }

  get value(): number {
    return this._value;
  }

  /** Capacity at the current level of the chariot. */
  getMaximum(base = CAPACITY): number {
    // Grows with the level: at level 3, the default base gives 3000.
    return base * this.battle.data.GetTowerLevel(this.chariot.GetCamp());
  }

  addValue(amount: number): void {
    const added = this.battle.limit.ChangeChiyouShieldAdd(amount);
    // The cap limits gains but takes nothing away. With a maximum of 1000, 900 + 300 becomes 1000,
    // while a value already at 1200 stays there.
    this._value = Math.min(this._value + added, Math.max(this.getMaximum(), this._value));
    this.changed();
  }

  /** Absorbs as much damage as possible. Returns the rest. */
  reduceDamage({ resType, damage }: DamageResult): DamageResult {
    // A shield of 300 against 500 damage drops to 0 and lets 200 through.
    const taken = Math.min(this._value, damage);
    this._value -= taken;
    this.changed();
    return { resType, damage: damage - taken };
  }

  playSpLoopAnim(level: number): void {
    this.chariot.model?.showShield(this._value, level);
  }

  private changed(): void {
    this.playSpLoopAnim(this.chariot.Level);
    this.battle.events.post('DOUBLETOWER_CHIYOU_SHIELD_UPDATE', this.chariot.GetCamp());
  }
}

/** Shield that protects a soldier from a number of hits. */
export class DoubleTowerTimesShield {
  private _value = 0;

  constructor(private readonly soldier: DoubleTowerSoldierEntity) {}

  get value(): number {
    return this._value;
  }

  changeValue(delta: number): void {
    // Stops at 0, so a delta larger than the rest leaves no debt for later additions.
    this._value = Math.max(this._value + delta, 0);
    this.updateUI();
  }

  updateUI(): void {
    this.soldier.model?.UpdateTimesShieldLabel(this._value);
  }
}
