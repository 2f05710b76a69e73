/*
 * Keeps the buffs of one entity and drives them through their life. A buff enters through
 * TryAcceptBuff, is registered in the id map and the indexes, gets its chance to act, and is
 * dropped at once if it does not last. Later frames reach it through Update and battle moments
 * through Trigger. Attribute changes are summed on request, so additions, removals and layer
 * changes mark the owner's attributes as dirty. The map and the indexes must change together,
 * which is why both go through AddBuff and RemoveBuff.
 */
import { Attr, type BattleEvent, type Camp, DoubleTowerConst, PERCENT } from '../../constants';
import type { Battle } from '../step';
import type { DoubleTowerBaseEntity } from '../units/DoubleTowerBaseEntity';
import type { DoubleTowerBaseEntitySnapshotData } from '../units/snapshot';
import { attributeOf } from './attributes';
import { DoubleTowerBuffBase } from './DoubleTowerBuffBase';
import { DoubleTowerBuffBaseData } from './DoubleTowerBuffBaseData';

/** Events whose first argument is a camp. */
type CampEvent = 'DOUBLETOWER_ADD_HERO';

const NONE: readonly DoubleTowerBuffBase[] = [];

/** The buffs of an entity. It has at most one of each id. */
export class DoubleTowerBuffController {
  private readonly _buffDic = new Map<number, DoubleTowerBuffBase>();
  /** Indexes of all buffs: by effect id, and by the time at which they take effect. */
  private readonly byEffect = new Map<number, DoubleTowerBuffBase[]>();
  private readonly byTime = new Map<number, DoubleTowerBuffBase[]>();
  /** Buffs that must be updated in each frame. */
  private readonly ticking = new Set<DoubleTowerBuffBase>();

  constructor(
    private readonly battle: Battle,
    private readonly _owner: DoubleTowerBaseEntity,
  ) {}

  CreateBuffData(
    id: number,
    caster: DoubleTowerBaseEntitySnapshotData,
    layer: number,
  ): DoubleTowerBuffBaseData | undefined {
    if (layer <= 0) return undefined;
    const row = this.battle.tables.DoubleTowerSkillBuffConfig?.[id];
    if (!row) {
      console.warn('DoubleTower:BuffId不存在', id);
      return undefined;
    }
    const data = new DoubleTowerBuffBaseData(row, this._owner, caster, layer);
    if (data.IsExistEffectiveFrame && data.IsControl) {
      const resistance = this._owner.GetFinalAttr(Attr.ControlResistance);
      // A resistance of a quarter of PERCENT cuts 120 frames to 90. From PERCENT upwards 0 remain,
      // and the buff ends at its first update.
      data.SetEffectiveFrame(Math.max(data.GetEffectiveFrame * (1 - resistance / PERCENT), 0));
    }
    return data;
  }

  TryAcceptBuff(id: number, caster: DoubleTowerBaseEntitySnapshotData, layer: number, ...args: unknown[]): void {
    // The first buff of a skill may have killed the entity.
    if (this._owner.IsDie) return;
    const data = this.CreateBuffData(id, caster, layer);
    if (data) this.AddBuff(new DoubleTowerBuffBase(this.battle, data), ...args);
  }

  AcceptBuffsBySkillIdList(skills: readonly number[], caster: DoubleTowerBaseEntitySnapshotData): void {
    for (const skill of skills)
      for (const buff of this.battle.tables.DoubleTowerSkillConfig?.[skill]?.buffList ?? [])
        this.TryAcceptBuff(buff, caster, 1);
  }

  AddBuff(buff: DoubleTowerBuffBase, ...args: unknown[]): void {
    const id = buff.Data.GetID;
    const held = this._buffDic.get(id);
    // A repeated buff changes the layers of the held one, whose caster and remaining time stay.
    // With maxLayer 3, 2 held and 2 new layers give 3. Without maxLayer the new count replaces the
    // old one.
    if (held) {
      const { maxLayer } = buff.Data.GetConfigData;
      held.ChangeLayer(maxLayer ? Math.min(held.GetLayer() + buff.GetLayer(), maxLayer) : buff.GetLayer());
      this._owner.setAttrDirty();
      return;
    }
    // Registered before OnAdd, so that an effect that runs there already finds the buff, and the
    // same id given again changes its layers instead of adding a second buff.
    this._buffDic.set(id, buff);
    list(this.byEffect, buff.Data.GetEffectType).push(buff);
    if (buff.Data.GetTriggerTime) list(this.byTime, buff.Data.GetTriggerTime).push(buff);
    const { time, interval, cd } = buff.Data.GetConfigData;
    if (time || interval || cd) this.ticking.add(buff);
    this._owner.setAttrDirty();
    buff.OnAdd(...args);
    const { events, handler } = this.eventsOf(buff);
    for (const event of events) this.battle.events.on(event as CampEvent, handler, this);
    this._owner.setAttrDirty();
    // A buff that does not last had its one chance to act in OnAdd.
    if (!buff.isLasting) this.RemoveBuff(id);
  }

  RemoveBuff(id: number, ...args: unknown[]): boolean {
    const buff = this._buffDic.get(id);
    if (!buff) return false;
    // Taken out first, so that a nested removal of the same id returns false and does not undo the
    // effect twice.
    this._buffDic.delete(id);
    this.ticking.delete(buff);
    drop(this.byEffect, buff.Data.GetEffectType, buff);
    drop(this.byTime, buff.Data.GetTriggerTime, buff);
    buff.OnRemove(...args);
    const { events, handler } = this.eventsOf(buff);
    // Buffs here share two handlers, so a subscription may go once no remaining buff needs the
    // same event and handler. The removed one is already out of the map and does not count.
    for (const event of events) if (!this.needs(event, handler)) this.battle.events.off(event, handler, this);
    this._owner.setAttrDirty();
    return true;
  }

  /** Sets the number of layers of a buff. 0 removes it. A missing buff is added. */
  ChangeBuffLayer(id: number, layer: number, caster?: DoubleTowerBaseEntitySnapshotData): void {
    const held = this._buffDic.get(id);
    if (layer <= 0) this.RemoveBuff(id);
    else if (held) held.ChangeLayer(Math.min(layer, held.Data.GetConfigData.maxLayer ?? layer));
    else this.TryAcceptBuff(id, caster ?? this._owner.GetSnapshotData(), layer);
  }

  Trigger(time: number, ...args: unknown[]): void {
    const buffs = this.byTime.get(time);
    if (!buffs?.length) return;
    // Iterates over a copy, because an effect may add or remove buffs of the same time. Buffs
    // added meanwhile wait for the next trigger.
    for (const buff of [...buffs])
      if (buff.IsMeetTriggerTime(time, ...args) && buff.IsMeetTriggerCondition(...args)) buff.OnTrigger(...args);
  }

  Update(frames: number): void {
    // Deleting the current entry is allowed while a Set is iterated. An entry added during the
    // loop is still visited in it.
    for (const buff of this.ticking) {
      if (buff.Update(frames)) this.RemoveBuff(buff.Data.GetID);
      // An effect may have killed the owner, whose other buffs then must not act.
      if (this._owner.IsDie) return;
    }
  }

  /** Sum of the changes of an attribute by all buffs. */
  GetBuffedAttrValue(attribute: number): number {
    let sum = 0;
    for (const buff of this._buffDic.values()) {
      const value = this.CaculateBuffAttr(attribute, buff);
      if (value) sum += attributeOf(this.battle, buff, value);
    }
    return sum;
  }

  /** Change of an attribute by a single buff, before it is multiplied by the values that the buff counts. */
  CaculateBuffAttr(attribute: number, buff: DoubleTowerBuffBase): number {
    const { GetAttrType } = buff.Data;
    if (GetAttrType === attribute) return buff.GetAttrValueWithLayer();
    if (attribute !== Attr.Attack || GetAttrType !== Attr.AttackByChariot) return 0;
    // AttackByChariot turns the maximum HP of the own chariot into attack: 1000 HP and a value of
    // a tenth of PERCENT give 100.
    const chariot = this.battle.entities.GetChariotEntity(this._owner.GetCamp());
    return ((chariot?.GetMaxHp() ?? 0) * buff.GetAttrValueWithLayer()) / PERCENT;
  }

  IsExistBuff(id: number): boolean {
    return this._buffDic.has(id);
  }
  IsExistBuffByEffectType(kind: number): boolean {
    return !!this.byEffect.get(kind)?.length;
  }
  GetBuffListByEffectType(kind: number): readonly DoubleTowerBuffBase[] {
    // The live index, not a copy: it changes when buffs come and go.
    return this.byEffect.get(kind) ?? NONE;
  }
  get buffs(): readonly DoubleTowerBuffBase[] {
    return [...this._buffDic.values()];
  }

  Release(): void {
    for (const id of [...this._buffDic.keys()]) this.RemoveBuff(id);
    this.battle.events.offAll(this);
  }

  onBuffEventSameCamp(camp: Camp): void {
    if (camp === this._owner.GetCamp()) this._owner.setAttrDirty();
  }
  onBuffEventEnemyCamp(camp: Camp): void {
    if (camp !== this._owner.GetCamp()) this._owner.setAttrDirty();
  }

  private eventsOf(buff: DoubleTowerBuffBase): { events: readonly BattleEvent[]; handler: (camp: Camp) => void } {
    const { events = [], isEnemy = false } = DoubleTowerConst.BuffEffectTypeEventDic[buff.Data.GetEffectType] ?? {};
    // The handlers are returned unbound, because needs compares them by reference. A bound copy
    // would be a new function at each call and would not match.
    return { events, handler: isEnemy ? this.onBuffEventEnemyCamp : this.onBuffEventSameCamp };
  }

  private needs(event: BattleEvent, handler: unknown): boolean {
    return this.buffs.some((buff) => {
      const needed = this.eventsOf(buff);
      return needed.handler === handler && needed.events.includes(event);
    });
  }
}

function list<Key, Value>(map: Map<Key, Value[]>, key: Key): Value[] {
  const values = map.get(key) ?? [];
  map.set(key, values);
  return values;
}

function drop<Key, Value>(map: Map<Key, Value[]>, key: Key, value: Value): void {
  const values = map.get(key);
  const at = values?.indexOf(value) ?? -1;
  // The check matters: splice with -1 would remove the last entry.
  if (at >= 0) values!.splice(at, 1);
}
