import type { OddqCoordinate } from '../../../battle/map/tiles/CoordinateUtil';
import { CoordinateUtil } from '../../../battle/map/tiles/CoordinateUtil';
import type { Battle } from './battle';
import { type BuffRecord, TeamFightBaseBuff } from './buff';
import { type EffectRecord, TeamFightBaseBuffEffect } from './effect';
import { HeroState, type SetRecord } from './records';
import { FighterValues, Value } from './values';

/** A buff that starts or ends after a number of its triggers. */
export interface CountedBuff {
  count: number;
  buff: TeamFightBaseBuff;
}

/** Additional damage against enemies in a certain state. */
interface TargetBonus {
  state: number;
  stateParam: number[];
  damage: number;
  count: number;
}

/** Effects that end when the shield is used up. */
const SHIELDS = [1, 14];

/** Target state → how often a damage bonus counts. */
const TARGET_STATES: Record<
  number,
  (target: TeamFightHeroSetData, first: number, self: TeamFightHeroSetData) => number
> = {
  1: (target) => Number(target.getTmpValAttr(Value.Shield) > 0),
  6: (target, hp) => Number(target.getAttrCurVal(Value.Hp) > hp),
  7: (target, _, self) => CoordinateUtil.oddqDistance(self.pos, target.pos),
};

/** A hero during the calculation of a fight. */
export class TeamFightHeroSetData extends FighterValues implements SetRecord {
  readonly uid: number;
  readonly id: number;
  readonly lv: number;
  readonly starLv: number;
  readonly exp: number;
  readonly isSelf: boolean;
  readonly state = HeroState.OnBoard;
  race: number[];
  job: number[];
  pos: OddqCoordinate;

  /** Whether his death was already processed. */
  isDead = false;
  /** Position on the action bar, which determines who acts next. */
  moveDis = 0;
  focusTarget: TeamFightHeroSetData | null = null;
  /** His skill is ready and waits for his next turn. */
  isDelayMaxEnergy = false;
  tauntUid = 0;

  vertigoCount = 0;
  vertigoRes = 0;
  lurkCount = 0;
  flyCount = 0;
  forbidHealingCount = 0;
  skillCriCount = 0;
  doubleSkill = 0;
  atkExEnergy = 0;
  /** Number of additional attacks → probability. */
  exAtkRateMap = new Map<number, number>();
  /** Burning damage as a rate of health → number of such burns. */
  burnRecord = new Map<number, number>();
  /** Attacker uid → total damage dealt to this hero. */
  getDmgRecord = new Map<number, number>();
  targetStateDamageBuff = new Map<number, TargetBonus>();

  skillCount = 0;
  actionCount = 0;
  atkCount = 0;

  buffList: TeamFightBaseBuff[] = [];
  delayBuffList: CountedBuff[] = [];
  durationBuffList: CountedBuff[] = [];
  atkSkillBuffList: TeamFightBaseBuff[] = [];
  buffEffectList: TeamFightBaseBuffEffect[] = [];

  constructor(
    readonly battle: Battle,
    record: Omit<SetRecord, 'pos' | 'state'>,
    pos: OddqCoordinate,
  ) {
    super(
      record.attributes,
      () => battle.living(!record.isSelf).filter(({ focusTarget }) => focusTarget === this).length,
    );
    ({ uid: this.uid, id: this.id, lv: this.lv, starLv: this.starLv, exp: this.exp, isSelf: this.isSelf } = record);
    this.race = [...record.race];
    this.job = [...record.job];
    this.pos = pos;
  }

  get isDie(): boolean {
    return this.isDead || this.getTmpValAttr(Value.Hp) <= 0;
  }

  get isFull(): boolean {
    return this.getTmpValAttr(Value.Energy) >= this.getAttrCurVal(Value.FullEnergy);
  }

  /** When a shield is used up, removes all effects that contributed to it. */
  override setTmpValAttr(type: number, value: number): void {
    super.setTmpValAttr(type, value);
    if (type !== Value.Shield || value > 0) return;
    for (const effect of this.buffEffectList) if (SHIELDS.includes(effect.kind)) effect.isActive = false;
  }

  // ---- buffs

  addBuff(record: BuffRecord): void {
    if (this.battle.buffRow(record.id)) this.buffList.push(new TeamFightBaseBuff(this.battle, record));
  }

  addDelayBuff(count: number, record: BuffRecord): void {
    if (this.battle.buffRow(record.id))
      this.delayBuffList.push({ count, buff: new TeamFightBaseBuff(this.battle, record) });
  }

  addDurationBuff(count: number, record: BuffRecord): void {
    if (this.battle.buffRow(record.id))
      this.durationBuffList.push({ count, buff: new TeamFightBaseBuff(this.battle, record) });
  }

  addAtkSkillBuff(record: BuffRecord): void {
    if (this.battle.buffRow(record.id)) this.atkSkillBuffList.push(new TeamFightBaseBuff(this.battle, record));
  }

  /** Buffs that replace the next attack: the first available one of each kind. */
  checkAtkSkillBuff(): TeamFightBaseBuff[] {
    const ready = new Map<number, TeamFightBaseBuff>();
    for (const buff of this.atkSkillBuffList)
      if (!ready.has(buff.id) && buff.checkTrigger(7) && buff.checkExTrigger()) ready.set(buff.id, buff);
    return [...ready.values()].sort((a, b) => a.id - b.id);
  }

  everyBuff(): TeamFightBaseBuff[] {
    const counted = [...this.delayBuffList, ...this.durationBuffList].map(({ buff }) => buff);
    return [...this.buffList, ...counted, ...this.atkSkillBuffList];
  }

  addBuffEffect(record: EffectRecord): void {
    if (!this.battle.tables.TeamFightBuffEffectConfig?.[record.id]) return;
    const effect = new TeamFightBaseBuffEffect(this.battle, record);
    this.buffEffectList.push(effect);
    effect.active();
  }

  checkBuffEffectDuration(amount: number, kind: number): void {
    for (const effect of [...this.buffEffectList]) if (effect.durType === kind) effect.checkDuration(amount);
  }

  /** Removes ended buffs. */
  clearDisabled(): void {
    this.buffList = this.buffList.filter(({ isActive }) => isActive);
    this.delayBuffList = this.delayBuffList.filter(({ buff }) => buff.isActive);
    this.durationBuffList = this.durationBuffList.filter(({ count, buff }) => count > 0 && buff.isActive);
    this.buffEffectList = this.buffEffectList.filter(({ isActive, duration }) => isActive && duration);
  }

  // ---- damage

  die(): void {
    this.isDead = true;
    for (const effect of this.buffEffectList) effect.ownerDie();
  }

  addDmgRecord(attacker: number, damage: number): void {
    this.getDmgRecord.set(attacker, (this.getDmgRecord.get(attacker) ?? 0) + damage);
  }

  addBurn(rate: number, change: number): void {
    this.burnRecord.set(rate, (this.burnRecord.get(rate) ?? 0) + change);
  }

  /** Strongest active burn. */
  getBurn(): number {
    return Math.max(0, ...[...this.burnRecord].filter(([, count]) => count > 0).map(([rate]) => rate));
  }

  // ---- bonuses against states

  addTargetStateDamageBuff(key: number, state: number, stateParam: number[], damage: number): void {
    const known = this.targetStateDamageBuff.get(key);
    if (known) known.count++;
    else this.targetStateDamageBuff.set(key, { state, stateParam, damage, count: 1 });
  }

  subTargetStateDamageBuff(key: number): void {
    const known = this.targetStateDamageBuff.get(key);
    if (known && --known.count <= 0) this.targetStateDamageBuff.delete(key);
  }

  checkTargetStateDamageBuff(target: TeamFightHeroSetData): number {
    let sum = 0;
    for (const { state, stateParam, damage } of this.targetStateDamageBuff.values())
      sum += damage * (TARGET_STATES[state]?.(target, stateParam[0] ?? 0, this) ?? 0);
    return sum;
  }

  /** Number of attacks in one action. */
  atkTimes(): number {
    const more = [...this.exAtkRateMap].sort(([a], [b]) => a - b);
    return more.reduce((sum, [times, chance]) => sum + (this.battle.random.hits(chance) ? times : 0), 1);
  }
}
