type AnyClass = abstract new (...args: never[]) => object;

/** Copies methods and accessors from one class to another. They must not use `super`. */
export function extension(source: AnyClass, target: AnyClass): void {
  for (const [name, member] of Object.entries(Object.getOwnPropertyDescriptors(source.prototype))) {
    if (name === 'constructor') continue;
    if (member.get || member.set || typeof member.value === 'function')
      Object.defineProperty(target.prototype, name, member);
  }
}

export const isSameClass = (a: unknown, b: unknown): boolean => a === b;
