/*
 * Holds the state of one buff: its table row, owner, caster snapshot, layers and frame counters.
 * Gaps in optional columns are mostly filled with defaults such as 0 or an empty list. The row
 * stays as it is, while counters and layers change during the battle, driven by
 * DoubleTowerBuffBase and DoubleTowerBuffController.
 */
import type { BuffRow } from '../../tables';
import type { DoubleTowerBaseEntity } from '../units/DoubleTowerBaseEntity';
import type { DoubleTowerBaseEntitySnapshotData } from '../units/snapshot';

/**
 * Shared by the whole module, so the same buff on two entities gets two numbers.
 */
let created = 0;

/** Data of a buff. */
export class DoubleTowerBuffBaseData {
  /** Serial number, which identifies the buff's effects on the model. */
  readonly serializeId = ++created;
  /** Frames until the next automatic activation. */
  activateFrame: number;
  /** Frames until it can be activated again. */
  cdFrame = 0;
  /**
   * Frames left, starting at the row's time. Control resistance can turn it into a fraction.
   */
  private effectiveFrame: number;
  private _layer = 1;

  constructor(
    private readonly _configData: BuffRow,
    private readonly _owner: DoubleTowerBaseEntity,
    private readonly _casterData: DoubleTowerBaseEntitySnapshotData,
    layer: number,
  ) {
    this.activateFrame = _configData.interval ?? 0;
    this.effectiveFrame = _configData.time ?? 0;
    this.SetLayer(layer);
  }

  get GetID(): number {
    return this._configData.id;
  }
  get GetConfigData(): BuffRow {
    return this._configData;
  }
  get GetTriggerTime(): number {
    // 0 means that the buff has no trigger time. Callers test it as a boolean.
    return this._configData.triggerTime ?? 0;
  }
  get GetTriggerParam(): number | undefined {
    return this._configData.triggerParam;
  }
  get GetEffectType(): number {
    return this._configData.effectType;
  }
  get GetAttrType(): number {
    return this._configData.attrType ?? 0;
  }
  get GetParam(): number | undefined {
    return this._configData.param;
  }
  get GetParam2(): readonly number[] {
    return this._configData.param2 ?? [];
  }
  get GetBuffList(): readonly number[] {
    return this._configData.buffList ?? [];
  }
  get GetSummonParams(): BuffRow['summon'] {
    return this._configData.summon;
  }
  get GetEffectSpineList(): readonly string[] {
    return this._configData.effectSpineList ?? [];
  }
  get GetTargetConfigId(): number {
    return this._configData.target ?? 0;
  }
  get GetOwnerEntity(): DoubleTowerBaseEntity {
    return this._owner;
  }

  /** The caster's attributes when he gave the buff. For an entity's own buffs, its current attributes. */
  get GetCasterData(): DoubleTowerBaseEntitySnapshotData {
    // A dead owner falls back to the stored snapshot, even for its own buff.
    return this._casterData.Id === this._owner.Id && !this._owner.IsDie
      ? this._owner.GetSnapshotData()
      : this._casterData;
  }

  get IsInCd(): boolean {
    // The counter may drop below 0 when an update spans several frames, which also means ready.
    return this.cdFrame > 0;
  }
  get IsExistEffectiveFrame(): boolean {
    // Asks the row, not the counter, so it stays true after the time has run out.
    return !!this._configData.time;
  }
  get IsControl(): boolean {
    return !!this._configData.isControl;
  }
  get GetEffectiveFrame(): number {
    return this.effectiveFrame;
  }
  SetEffectiveFrame(frames: number): void {
    this.effectiveFrame = frames;
  }

  get layer(): number {
    return this._layer;
  }
  SetLayer(layer: number): void {
    // With maxLayer 3, a request for 5 gives 3. Without a maxLayer the request itself is the
    // limit.
    this._layer = Math.min(layer, this._configData.maxLayer ?? layer);
  }
}
