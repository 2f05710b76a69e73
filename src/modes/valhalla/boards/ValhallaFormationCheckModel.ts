/*
 * Tests washing results against the stop settings by handing the current settings to the rules in
 * `./washing`, either for a whole knot or for one condition at a time.
 */
import { GameModules } from '../../../core/modules/GameModules';
import { registry } from '../../../core/modules/registry';
import type { Knot, KnotEntry } from './rules';
import { hits, isWanted } from './washing';

/**
 * Read at each check, so a changed setting counts from the next result on.
 */
const setting = () => registry.get('OpenBoxAutoSettingModel')!.autoConfig;

/** Checks whether a washing result meets the player's target. */
export class ValhallaFormationCheckModel {
  /** Checks only the new result. */
  static CheckAutoStop(_before: Knot | null, after: Knot): boolean {
    return isWanted(GameModules.Config, setting(), after);
  }

  /**
   * Wraps the bare value in the part of a knot that the rule reads, so no whole knot is needed.
   */
  static CheckQuality(quality: number): boolean {
    return hits.quality(setting(), { quality });
  }

  static CheckMatchAttr(extra: boolean): boolean {
    return hits.extra(setting(), { extra });
  }

  static CheckSpecialAttr(entries: KnotEntry[]): boolean {
    return hits.special(GameModules.Config, setting(), { entries });
  }

  static CheckBaseAttrValue(add: number): boolean {
    return hits.base(setting(), { add });
  }
}
