import { type ElementClass, reportOnce, theme } from '../../engine';
import type * as features from '../../features';
import type { AwaitedName } from './awaited';
import { join } from './feature';
import type { MODELS } from './order';

// biome-ignore lint/suspicious/noExplicitAny: classes have all kinds of constructors
export type Class<T = any> = new (...args: any[]) => T;

/** All classes that the features offer, by name. */
export type Features = typeof features;

/** What a name stands for, and an object of it. While nobody has built it, it may be anything. */
// biome-ignore-start lint/suspicious/noExplicitAny: see above
export type Named<Name extends string> = Name extends keyof Features ? Features[Name] : any;
export type Instance<Name extends string> = Name extends keyof Features
  ? Features[Name] extends Class<infer T>
    ? T
    : never
  : any;
// biome-ignore-end lint/suspicious/noExplicitAny: see above

export type ModelName = (typeof MODELS)[number];
/** Every name that the game knows: of what is built, and of what somebody waits for. */
export type ClassName = (keyof Features & string) | ModelName | AwaitedName;

/** Lets a literal name pass only when the game knows it; texts from tables and skins are any. */
export type Known<Name extends string> = string extends Name ? Name : Name extends ClassName ? Name : ClassName;

/** The static members of a class, and those of its objects. Of a class that is not built yet, any. */
export type StaticOf<Name extends string> = Name extends keyof Features ? keyof Features[Name] & string : string;
export type MemberOf<Name extends string> = Name extends keyof Features ? keyof Instance<Name> & string : string;

/** A model and something that it can do. */
export type Operation = { [Name in ModelName]: readonly [model: Name, operation: MemberOf<Name>] }[ModelName];

const byName = new Map<string, Class>();
const names = new Map<unknown, string>();

/**
 * Knows every class of the game under its written name, which outlives minifying. The program fills it once, from the
 * features' lists; what nobody has built yet is simply absent.
 */
export const registry = {
  add(classes: Record<string, unknown>): void {
    // The first screen has found its few components in another way.
    theme.classes = (name) => byName.get(name) as ElementClass | undefined;
    theme.nameOf = (object) => names.get(object.constructor);
    for (const [name, value] of Object.entries(classes)) {
      join(name, value);
      if (typeof value !== 'function' || !value.prototype) continue;
      byName.set(name, value as Class);
      if (!names.has(value)) names.set(value, name);
    }
  },

  /** The class of a name; nothing for one that is not built yet, which is said once. */
  find<Name extends string>(name: Known<Name>): Named<Name> | undefined {
    if (!byName.has(name)) reportOnce(`"${name}" is not built yet`);
    return registry.get(name);
  },

  /** For what may be missing: the class, or nothing and not a word. */
  get<Name extends string>(name: Known<Name>): Named<Name> | undefined {
    return byName.get(name) as Named<Name> | undefined;
  },

  has<Name extends string>(name: Known<Name>): boolean {
    return byName.has(name);
  },

  /** The name of a class, or of an object's class. */
  nameOf(subject: unknown): string {
    const type = typeof subject === 'function' ? subject : (subject as object | null)?.constructor;
    return names.get(type) ?? (type as Class | undefined)?.name ?? '';
  },
};
