import { guard, reportOnce } from '../../engine';
import { GlobalConfig } from '../config/GlobalConfig';
import type { Tables } from '../config/rows';
import type { BaseSystem } from './BaseSystem';
import { MODELS } from './order';
import { type Class, type Instance, type Operation, registry } from './registry';

/** Taken as they are when somebody has used them before. */
const SHARED = new Set<string>(['MessageCenter', 'ViewManager', 'UserTips']);

class ModuleRegistry {
  /** Every system that was ever made, in that order. */
  readonly AllModule: BaseSystem[] = [];
  /** The tables, each a member named after it. */
  Config: Tables = GlobalConfig.ins;

  /** Makes all models. Once a run. */
  initModule(): void {
    for (const name of MODELS.filter(registry.has)) {
      const Model = registry.get(name) as Class & { ins(): object };
      // One member is not called like its class.
      const member = name === 'UIAminModel' ? 'UIAnimModel' : name;
      guard(() => Object.assign(this, { [member]: SHARED.has(name) ? Model.ins() : new Model() }));
    }
    const missing = MODELS.filter((name) => !registry.has(name));
    if (missing.length) reportOnce(`Models that are not built yet: ${missing.join(' ')}`);
  }

  InitConfig(): void {
    this.each((system) => system.InitConfig());
  }

  OnSocketClose(): void {
    this.each((system) => system.OnSocketClose());
  }

  OnDayTimer(): void {
    this.each((system) => system.OnDayTimer());
  }

  private each(tell: (system: BaseSystem) => void): void {
    for (const system of [...this.AllModule]) guard(() => tell(system));
  }

  /** Calls an operation of a model by their names. A model that is not built yet answers nothing. */
  call(...[model, operation, ...args]: [...Operation, ...unknown[]]): unknown {
    const known = this as unknown as Record<string, Record<string, (...args: unknown[]) => unknown> | undefined>;
    return known[model]?.[operation]?.(...args);
  }

  /** Sends a line of the GM console to the server, which decides whether this account may. Answers why it was refused, if it was. */
  async SendGM(line: string): Promise<string | undefined> {
    return this.gm?.(line);
  }

  gm: ((line: string) => Promise<string | undefined>) | undefined;
}

type Models = { readonly [Name in (typeof MODELS)[number]]: Instance<Name> };

/** Models are reached as members, such as `GameModules.ItemModel`. One that is not built yet is absent. */
export const GameModules = new ModuleRegistry() as ModuleRegistry &
  Models & { readonly UIAnimModel: Models['UIAminModel'] };
