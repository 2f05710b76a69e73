import { GameModules } from '../../../core/modules/GameModules';
import { registry } from '../../../core/modules/registry';
import type { Knot, KnotEntry } from './rules';
import { hits, isWanted } from './washing';

const setting = () => registry.get('OpenBoxAutoSettingModel')!.autoConfig;

/** Whether a result of a washing is what the player has asked for. */
export class ValhallaFormationCheckModel {
  /** Only what the washing has brought counts. */
  static CheckAutoStop(_before: Knot | null, after: Knot): boolean {
    return isWanted(GameModules.Config, setting(), after);
  }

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
