/** Position or id of a fighter. */
type Who = number;

interface Effect {
  /** The fighter's own turns until it must end. */
  left: number;
  isHolding: boolean;
}

interface Fighter {
  side: number;
  full: number;
  health: number;
  shield: number;
  isDead: boolean;
  effects: Map<string, Effect>;
}

/**
 * Follows a fight from its events and keeps an account of its own. `faults` lists everything that cannot be true. The adapters in `engines`
 * translate the events of the fight engines into these few calls.
 */
export class Referee {
  private readonly found = new Set<string>();
  private readonly fighters: ReadonlyMap<Who, Fighter>;

  constructor(fighters: readonly { who: Who; side: number; full: number; health?: number }[]) {
    this.fighters = new Map(
      fighters.map(({ who, side, full, health = full }) => [
        who,
        { side, full, health, shield: 0, isDead: false, effects: new Map() },
      ]),
    );
  }

  get faults(): string[] {
    return [...this.found];
  }

  private fault(who: Who, what: string): void {
    this.found.add(`${who} ${what}`);
  }

  private of(who: Who): Fighter {
    return this.fighters.get(who)!;
  }

  isHeld(who: Who): boolean {
    return [...this.of(who).effects.values()].some(({ isHolding }) => isHolding);
  }

  /** Health and shield change by these values. A deadly blow may take more than is left. */
  change(who: Who, health: number, shield = 0): void {
    const one = this.of(who);
    if (one.isDead) this.fault(who, 'is hurt or healed after his death');
    one.health += health;
    one.shield += shield;
    if (one.health > one.full) this.fault(who, `has ${one.health} of ${one.full} health`);
    if (one.shield < 0) this.fault(who, 'has less than no shield');
  }

  /** Healing ends at the full health. */
  heal(who: Who, health: number): void {
    const one = this.of(who);
    this.change(who, Math.min(health, one.full - one.health));
  }

  /** A skill has given at least the promised percentage of the full health. Texts round it, and healing ends at the full health. */
  checkGain(who: Who, value: number, percent = 0, isHealing = false): void {
    const { full, health } = this.of(who);
    const given = Math.round((1000 * value) / full) / 10;
    const isWhole = isHealing && health > full - 1;
    if (given < percent - 0.5 && !isWhole) this.fault(who, `gains ${given}% of his health, not ${percent}%`);
  }

  /** An effect changes the full health, and the present one with it. */
  resize(who: Who, full: number, health: number): void {
    Object.assign(this.of(who), { full, health });
  }

  /** An effect begins that works for this number of the fighter's own turns. */
  begin(who: Who, effect: string, turns: number, isHolding = false): void {
    const { effects } = this.of(who);
    effects.set(effect, { left: Math.max(turns, effects.get(effect)?.left ?? 0), isHolding });
  }

  end(who: Who, effect: string): void {
    const { effects } = this.of(who);
    const left = effects.get(effect)?.left;
    if (left === undefined) this.fault(who, `loses ${effect} without having it`);
    else if (left > 0) this.fault(who, `loses ${effect} ${left} turns early`);
    effects.delete(effect);
  }

  /** A turn of the fighter, used or not. */
  turn(who: Who): void {
    for (const [name, effect] of this.of(who).effects)
      if (effect.left-- <= 0) this.fault(who, `still has ${name} after its end`);
  }

  act(who: Who): void {
    if (this.of(who).health <= 0) this.fault(who, 'acts without health');
    else if (this.isHeld(who)) this.fault(who, 'acts although something holds him');
  }

  /** The fighter's turn has passed without an action. */
  rest(who: Who): void {
    const isOver = [...this.fighters.values()].some(({ health }) => health <= 0);
    if (!isOver && !this.isHeld(who)) this.fault(who, 'does nothing although nothing holds him');
  }

  die(who: Who): void {
    const one = this.of(who);
    if (one.health > 0) this.fault(who, `dies with ${one.health} health`);
    one.isDead = true;
  }

  revive(who: Who, health: number): void {
    Object.assign(this.of(who), { isDead: false, health });
  }

  /** Compares the end of the fight with what the engine says. */
  finish(isWon: boolean, left: Readonly<Record<Who, number>>): string[] {
    for (const [who, { health, isDead }] of this.fighters) {
      if (!isDead && health <= 0) this.fault(who, 'lives without health');
      if (Math.abs(left[who] - Math.max(0, health)) > 1) this.fault(who, `has ${health} health left, not ${left[who]}`);
    }
    const lives = (wanted: number): boolean =>
      [...this.fighters.values()].some(({ side, isDead }) => side === wanted && !isDead);
    if (lives(1) !== lives(-1) && isWon !== lives(1)) this.found.add('the dead side has won');
    return this.faults;
  }
}
