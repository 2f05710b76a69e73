import { AutoRepeat } from '../../../core/util/AutoRepeat';
import type { BoardTables, Knot } from './rules';

/** Targets of automatic washing; see `autoConfig`. */
export interface StopSetting {
  valhalla_formation_wash_quality: number;
  valhalla_formation_wash_match_attr: boolean;
  valhalla_formation_wash_special_attr: boolean;
  valhalla_formation_wash_base_attr_value: { isSelected: boolean; value: number };
}

/** Which of the targets a result meets. */
export const hits = {
  quality: (setting: StopSetting, { quality }: Pick<Knot, 'quality'>): boolean =>
    quality >= setting.valhalla_formation_wash_quality,
  extra: (setting: StopSetting, { extra }: Pick<Knot, 'extra'>): boolean =>
    setting.valhalla_formation_wash_match_attr && extra,
  /** More entries than the guaranteed ones. */
  special: (tables: BoardTables, setting: StopSetting, { entries }: Pick<Knot, 'entries'>): boolean =>
    setting.valhalla_formation_wash_special_attr &&
    entries.length > (tables.ValhallaFormationBaseConfig?.entryShow[0] ?? 0),
  base: (setting: StopSetting, { add }: Pick<Knot, 'add'>): boolean => {
    const { isSelected, value } = setting.valhalla_formation_wash_base_attr_value;
    return isSelected && add >= value;
  },
};

/** The result needs the target quality and, if any other targets are selected, one of them. */
export function isWanted(tables: BoardTables, setting: StopSetting, knot: Knot): boolean {
  if (!hits.quality(setting, knot)) return false;
  const {
    valhalla_formation_wash_match_attr: extra,
    valhalla_formation_wash_special_attr: special,
    valhalla_formation_wash_base_attr_value: base,
  } = setting;
  if (!extra && !special && !base.isSelected) return true;
  return hits.extra(setting, knot) || hits.special(tables, setting, knot) || hits.base(setting, knot);
}

interface Washing {
  /** Sends a washing request if none is running. Returns false if automatic washing must stop. */
  wash(formation: number, node: number): boolean;
  isEnough(result: Knot): boolean;
  pause(): number;
  changed(isRunning: boolean): void;
}

/** Washes a knot repeatedly until the result is good enough. */
export class AutoWash {
  /** The knot being washed, or the last one. */
  formation = -1;
  node = -1;
  private washed: ((result: Knot) => void) | undefined;
  private readonly run: AutoRepeat<Knot>;

  constructor(private readonly washing: Washing) {
    this.run = new AutoRepeat<Knot>({
      begin: (done, stop) => {
        this.washed = done;
        if (!washing.wash(this.formation, this.node)) stop();
      },
      isEnough: washing.isEnough,
      get pause() {
        return washing.pause();
      },
      changed: washing.changed,
    });
  }

  get isRunning(): boolean {
    return this.run.isRunning;
  }

  /** Returns false if automatic washing is already running, or the first request cannot be sent. */
  start(formation: number, node: number): boolean {
    if (this.run.isRunning) return false;
    Object.assign(this, { formation, node });
    this.run.start();
    return this.run.isRunning;
  }

  /** Also called if no reply will arrive. */
  stop(): void {
    this.washed = undefined;
    this.run.stop();
  }

  /** Handles the result of any washing. If it belongs to another knot, sends the request that was delayed by it. */
  take(result: Knot): void {
    if (!this.isRunning) return;
    if (result.mapId === this.formation && result.id === this.node) this.washed?.(result);
    else if (!this.washing.wash(this.formation, this.node)) this.stop();
  }
}
