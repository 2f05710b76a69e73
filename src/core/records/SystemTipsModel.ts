import { dispatch } from '../bus/MessageCenter';
import { MessageDef } from '../bus/MessageDef';
import { BaseSystem } from '../modules/BaseSystem';

/** Counts what the player tapped since the page was loaded, by system id. −1 and −2 mark places that are no system. */
export class SystemTipsModel extends BaseSystem {
  private readonly clickCache = new Map<number, Map<string, boolean>>();

  private of(systemId: number): Map<string, boolean> {
    const flags = this.clickCache.get(systemId) ?? new Map<string, boolean>();
    this.clickCache.set(systemId, flags);
    return flags;
  }

  isClickSystem(systemId: number, key: string): boolean {
    return this.of(systemId).get(key) ?? false;
  }

  setClickSystem(systemId: number, key: string, value: boolean): void {
    this.of(systemId).set(key, value);
    dispatch(`${MessageDef.SYSTEM_CLICK_UPDATE}${systemId}`);
  }
}
