import type { SurviveAttributeType } from '../SurviveConst';
import type { SurviveUnitEntityBase } from './SurviveUnitEntityBase';

export interface BuffData {
  id: number;
  /** Duration in ms. */
  timer: number;
  /** Attribute that it changes; 0 for none. */
  type: SurviveAttributeType | 0;
  /** 1: `value` is absolute, 2: in percent. */
  valType: 1 | 2;
  value: number;
}

/** A change of a unit for a limited time. It begins with its construction. */
export class SurviveBuff {
  readonly id: number;
  readonly timer: number;
  timeCount = 0;
  alive = true;

  constructor(
    readonly owner: SurviveUnitEntityBase,
    readonly data: BuffData,
  ) {
    this.id = data.id;
    this.timer = data.timer;
    this.change(1);
    this.onStart();
  }

  /** Adds a buff to a unit, or repeats the one of the same id that it already has. */
  static give(
    this: new (
      owner: SurviveUnitEntityBase,
      data: BuffData,
    ) => SurviveBuff,
    owner: SurviveUnitEntityBase,
    data: BuffData,
  ): void {
    const running = owner.buffList.find(({ id }) => id === data.id);
    if (running) running.onRepeat();
    else if (owner.alive) owner.addBuff(new this(owner, data));
  }

  private change(sign: 1 | -1): void {
    const { type, valType, value } = this.data;
    if (!type) return;
    const change = sign * value;
    this.owner.attributes.get(type)?.addAddition(valType === 2 ? change : 0, valType === 2 ? 0 : change);
    this.owner.calculateAttr();
  }

  onUpdate(ms: number): void {
    if (!this.alive || this.timer <= 0) return;
    if (this.timeCount > this.timer) {
      this.timeCount = 0;
      this.end();
    } else this.timeCount += ms;
  }

  private end(): void {
    this.alive = false;
    this.change(-1);
    const { buffList } = this.owner;
    const at = buffList.findIndex(({ id }) => id === this.id);
    if (at >= 0) buffList.splice(at, 1);
    this.onEnd();
  }

  onStart(): void {}
  onEnd(): void {}
  onOwnerDead(): void {}
  /** Called when the unit gets the same buff again. */
  onRepeat(): void {}
}

/** Slows down. */
export class SurviveIceBuff extends SurviveBuff {}

/** Protects from all damage. A repetition adds the whole duration. */
export class SurviveSuperBuff extends SurviveBuff {
  override onStart(): void {
    this.owner.isSuper = true;
  }
  override onEnd(): void {
    this.owner.isSuper = false;
  }
  override onRepeat(): void {
    this.timeCount -= this.timer;
  }
}
