type AnyClass = abstract new (...args: never[]) => object;

/** Copies the methods and accessors of a class onto another one. The copies must not call `super`. */
export function extension(source: AnyClass, target: AnyClass): void {
  for (const [name, member] of Object.entries(Object.getOwnPropertyDescriptors(source.prototype))) {
    if (name === 'constructor') continue;
    if (member.get || member.set || typeof member.value === 'function')
      Object.defineProperty(target.prototype, name, member);
  }
}

export const isSameClass = (a: unknown, b: unknown): boolean => a === b;
