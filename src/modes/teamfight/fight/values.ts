/** Attribute ids used by the rules of a fight. */
export enum Value {
  /** Health, energy and shield: the temporary value is the current amount. */
  Hp = 2,
  Energy = 9,
  Shield = 13,
  Attack = 3,
  Defence = 4,
  MagicDefence = 5,
  Speed = 6,
  Range = 7,
  Move = 8,
  /** Energy needed for the skill. */
  FullEnergy = 10,
  Critical = 11,
  LifeSteal = 14,
  BlowSteal = 15,
  MagicSteal = 16,
  CriticalResistance = 111,
  SkillPower = 201,
  DamageBonus = 202,
  /** A list, because each reduction applies to the rest left by the previous ones. */
  Reductions = 203,
  CriticalDamage = 204,
}

/** Denominator of probabilities and rates. */
export const FULL = 10_000;

/** An attribute of a hero. */
export class TeamFightAttribute {
  curVal = 0;
  tmpVal = 0;

  constructor(
    readonly type: number,
    readonly baseVal: number,
    public addPer = 0,
    public addVal = 0,
    public addValList: number[] = [],
    tmpVal?: number,
  ) {
    this.curVal = this.getExBuffCurrentValue(0, 0);
    this.tmpVal = tmpVal ?? (type === Value.Hp ? this.curVal : 0);
  }

  /** The value with an additional bonus that is not stored. */
  getExBuffCurrentValue(value: number, percent: number): number {
    return Math.floor((this.baseVal * (FULL + this.addPer + percent)) / FULL + this.addVal + value);
  }

  /** If the maximum rises, the current amount rises with it; if it falls, the amount is limited to it. */
  updateCurrentValue(): void {
    const before = this.curVal;
    this.curVal = this.getExBuffCurrentValue(0, 0);
    if (this.type !== Value.Hp || this.tmpVal <= 0) return;
    this.tmpVal = Math.max(1, Math.min(this.tmpVal + Math.max(0, this.curVal - before), this.curVal));
  }

  addPercentAddition(change: number): void {
    this.addPer += change;
    this.updateCurrentValue();
  }

  addValueAddition(change: number): void {
    this.addVal += change;
    this.updateCurrentValue();
  }

  addTempValue(change: number): void {
    this.setTempValue(this.tmpVal + change);
  }

  /** Current amounts are never negative. */
  setTempValue(value: number): void {
    this.tmpVal = Math.max(0, value);
  }
}

export type Attributes = Map<number, TeamFightAttribute>;

/** Creates an independent copy. */
export const cloneAttrs = (attributes: Attributes): Attributes =>
  new Map(
    [...attributes].map(([type, { baseVal, addPer, addVal, addValList, tmpVal }]) => [
      type,
      new TeamFightAttribute(type, baseVal, addPer, addVal, [...addValList], tmpVal),
    ]),
  );

/** A bonus that applies only in a certain state. */
export interface StateBonus {
  state: number;
  stateParam: number[];
  buff: { id: number; addVal: number; perVal: number; valList: number[] };
  /** Number of times the bonus was given. */
  count: number;
}

const CHILLED = 0.8;

/** State code → how often a bonus counts; 0 for none. */
const STATES: Record<number, (values: FighterValues, first: number) => number> = {
  1: (values) => Number(values.getTmpValAttr(Value.Shield) > 0),
  2: (values, share) => Number(values.hpShare() < share),
  3: (values, share) => Number(values.hpShare() > share),
  4: (values) => values.focusedBy(),
  5: (values, flag) => Math.max(0, values.buffFlagCountMap.get(flag) ?? 0),
};

/** Current values of a hero. The calculation has one set per hero; the displayed figure has another one that follows the played steps. */
export class FighterValues {
  iceColdCount = 0;
  skillEnhPer = 0;
  buffFlagCountMap = new Map<number, number>();
  stateAttrBuff = new Map<number, StateBonus>();

  constructor(
    public attributes: Attributes,
    /** Returns the number of enemies that target the hero. */
    public focusedBy: () => number = () => 0,
  ) {}

  getAttr(type: number): TeamFightAttribute | undefined {
    return this.attributes.get(type);
  }

  getTmpValAttr(type: number): number {
    return this.getAttr(type)?.tmpVal ?? 0;
  }

  setTmpValAttr(type: number, value: number): void {
    this.getAttr(type)?.setTempValue(value);
  }

  addTmpValAttr(type: number, change: number): void {
    this.setTmpValAttr(type, this.getTmpValAttr(type) + change);
  }

  addPerAttr(type: number, change: number): void {
    this.getAttr(type)?.addPercentAddition(change);
  }

  addValAttr(type: number, change: number): void {
    this.getAttr(type)?.addValueAddition(change);
  }

  /** Remaining health in 1/10000. */
  hpShare(): number {
    return (this.getTmpValAttr(Value.Hp) / Math.max(1, this.getAttr(Value.Hp)?.curVal ?? 1)) * FULL;
  }

  /** Current state bonuses of an attribute. */
  checkStateAttrBuff(type: number): { addVal: number; perVal: number; valList: number[] } {
    const sum = { addVal: 0, perVal: 0, valList: [] as number[] };
    for (const { state, stateParam, buff } of this.stateAttrBuff.values()) {
      const times = buff.id === type ? (STATES[state]?.(this, stateParam[0] ?? 0) ?? 0) : 0;
      sum.addVal += times * buff.addVal;
      sum.perVal += times * buff.perVal;
      for (let i = 0; i < times; i++) sum.valList.push(...buff.valList);
    }
    return sum;
  }

  getAttrCurVal(type: number): number {
    const attribute = this.getAttr(type);
    if (!attribute) return 0;
    const { addVal, perVal } = this.stateAttrBuff.size ? this.checkStateAttrBuff(type) : { addVal: 0, perVal: 0 };
    const value = attribute.getExBuffCurrentValue(addVal, perVal);
    if (type === Value.Speed && this.iceColdCount > 0) return Math.floor(value * CHILLED);
    if (type === Value.SkillPower && this.skillEnhPer) return Math.floor((value * (this.skillEnhPer + 100)) / 100);
    return value;
  }

  getValListAttr(type: number): number[] {
    return [...(this.getAttr(type)?.addValList ?? []), ...this.checkStateAttrBuff(type).valList];
  }

  /** Adds a state bonus. If it exists already, only its counter increases. */
  addStateAttrBuff(
    key: number,
    state: number,
    stateParam: number[],
    type: number,
    addVal: number,
    perVal: number,
    valList: number[],
  ): void {
    const known = this.stateAttrBuff.get(key);
    if (known) known.count++;
    else this.stateAttrBuff.set(key, { state, stateParam, buff: { id: type, addVal, perVal, valList }, count: 1 });
  }

  subStateAttrBuff(key: number): void {
    const known = this.stateAttrBuff.get(key);
    if (known && --known.count <= 0) this.stateAttrBuff.delete(key);
  }
}
