import { type ElementClass, reportOnce, theme } from '../../engine';

// biome-ignore lint/suspicious/noExplicitAny: classes have all kinds of constructors
export type Class<T = any> = new (...args: any[]) => T;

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
      if (typeof value !== 'function' || !value.prototype) continue;
      byName.set(name, value as Class);
      if (!names.has(value)) names.set(value, name);
    }
  },

  /** The class of a name; nothing for one that is not built yet, which is said once. */
  find(name: string): Class | undefined {
    const found = byName.get(name);
    if (!found) reportOnce(`"${name}" is not built yet`);
    return found;
  },

  /** For what may be missing: the class, or nothing and not a word. */
  // biome-ignore lint/suspicious/noExplicitAny: callers know what they ask for
  get(name: string): any {
    return byName.get(name);
  },

  has(name: string): boolean {
    return byName.has(name);
  },

  /** The name of a class, or of an object's class. */
  nameOf(subject: unknown): string {
    const type = typeof subject === 'function' ? subject : (subject as object | null)?.constructor;
    return names.get(type) ?? (type as Class | undefined)?.name ?? '';
  },
};
