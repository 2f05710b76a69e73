import { type ElementClass, reportOnce, theme } from '../../engine';
import type * as features from '../../features';
import { registerFeature } from './feature';
import type { MODELS } from './order';

// biome-ignore lint/suspicious/noExplicitAny: classes have all kinds of constructors
export type Class<T = any> = new (...args: any[]) => T;

/** All exported classes by name. */
export type Features = typeof features;

/** The class for a name and its instance type; `any` if the class is unknown, or if the name can be any. */
// biome-ignore-start lint/suspicious/noExplicitAny: see above
export type Named<Name extends string> = ClassName extends Name
  ? any
  : Name extends keyof Features
    ? Features[Name]
    : any;
export type Instance<Name extends string> = Name extends keyof Features
  ? Features[Name] extends Class<infer T>
    ? T
    : never
  : any;
// biome-ignore-end lint/suspicious/noExplicitAny: see above

export type ModelName = (typeof MODELS)[number];
/** Names of all classes. */
export type ClassName = (keyof Features & string) | ModelName;

/** Accepts only known names as literals. Other strings, for example from tables, are accepted unchecked. */
export type Known<Name extends string> = string extends Name ? Name : Name extends ClassName ? Name : ClassName;

/** Static members of a class, and members of its instances; any string if the class is unknown. */
export type StaticOf<Name extends string> = Name extends keyof Features ? keyof Features[Name] & string : string;
export type MemberOf<Name extends string> = Name extends keyof Features ? keyof Instance<Name> & string : string;

/** A model and one of its methods. */
export type Operation = { [Name in ModelName]: readonly [model: Name, operation: MemberOf<Name>] }[ModelName];

const byName = new Map<string, Class>();
const names = new Map<unknown, string>();

/**
 * All classes of the game by their source names, which survive minification. Filled once at start, without the classes of removed
 * features.
 */
export const registry = {
  add(classes: Record<string, unknown>): void {
    // The first loading screen uses its own class lookup, so set the lookup for skins only here.
    theme.classes = (name) => byName.get(name) as ElementClass | undefined;
    theme.nameOf = (object) => names.get(object.constructor);
    for (const [name, value] of Object.entries(classes)) {
      registerFeature(name, value);
      if (typeof value !== 'function' || !value.prototype) continue;
      byName.set(name, value as Class);
      if (!names.has(value)) names.set(value, name);
    }
  },

  /** Returns the class with this name, or undefined. Logs a missing class once. */
  find<Name extends string>(name: Known<Name>): Named<Name> | undefined {
    if (!byName.has(name))
      reportOnce(`There is no class "${name}". Was its feature removed, or its export in index.ts?`);
    return registry.get(name);
  },

  /** Like `find`, but without a log entry: for classes that may be missing. */
  get<Name extends string>(name: Known<Name>): Named<Name> | undefined {
    return byName.get(name) as Named<Name> | undefined;
  },

  has<Name extends string>(name: Known<Name>): boolean {
    return byName.has(name);
  },

  /** Name of a class, or of an instance's class. */
  nameOf(subject: unknown): string {
    const type = typeof subject === 'function' ? subject : (subject as object | null)?.constructor;
    return names.get(type) ?? (type as Class | undefined)?.name ?? '';
  },
};
