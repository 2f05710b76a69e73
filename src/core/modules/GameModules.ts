import { guard, reportOnce } from '../../engine';
import { GlobalConfig } from '../config/GlobalConfig';
import type { Tables } from '../config/rows';
import type { BaseSystem } from './BaseSystem';
import { MODELS } from './order';
import { type Class, type Instance, type ModelName, type Operation, registry } from './registry';

/** Services for windows. The login needs them before all features have been loaded. */
const SERVICES = ['MessageCenter', 'ViewManager', 'ViewManagerImpl', 'StageUtils', 'SoundManager'] as const;
/** These may already have an instance, so use it instead of creating another one. */
const SHARED = new Set<string>([...SERVICES, 'UserTips']);

class ModuleRegistry {
  /** Every model, in the order of creation. */
  readonly AllModule: BaseSystem[] = [];
  /** All configuration tables, by name. */
  Config: Tables = GlobalConfig.ins;

  /** Creates the services for windows. They listen to no events, so `initModule` still creates the listeners in order. */
  initServices(): void {
    this.create(SERVICES);
  }

  /** Creates all models, once per run. */
  initModule(): void {
    this.create(MODELS);
    const missing = MODELS.filter((name) => !registry.has(name));
    if (missing.length) reportOnce(`Models without a class: ${missing.join(' ')}`);
  }

  private create(models: readonly ModelName[]): void {
    for (const name of models.filter(registry.has)) {
      const Model = registry.get(name) as Class & { ins(): object };
      // This member's name differs from its class.
      const member = name === 'UIAminModel' ? 'UIAnimModel' : name;
      guard(() => Object.assign(this, { [member]: SHARED.has(name) ? Model.ins() : new Model() }));
    }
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

  /** Calls a method of a model by name. Returns undefined if its feature has been removed. */
  call(...[model, operation, ...args]: [...Operation, ...unknown[]]): unknown {
    const known = this as unknown as Record<string, Record<string, (...args: unknown[]) => unknown> | undefined>;
    return known[model]?.[operation]?.(...args);
  }

  /** Sends a GM command to the server, which checks the account's permission. Returns the error message, or undefined on success. */
  async SendGM(line: string): Promise<string | undefined> {
    return this.gm?.(line);
  }

  gm: ((line: string) => Promise<string | undefined>) | undefined;
}

type Models = { readonly [Name in (typeof MODELS)[number]]: Instance<Name> };

/** Access to all models, such as `GameModules.ItemModel`. The model of a removed feature is undefined. */
export const GameModules = new ModuleRegistry() as ModuleRegistry &
  Models & { readonly UIAnimModel: Models['UIAminModel'] };
