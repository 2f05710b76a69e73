/** Checks in the page that the game uses only what its host has. */
export interface Strictness {
  /** What the game did wrong. */
  faults: string[];
  /** The calls of the game: `['platform.pay', 0, 2000001, …]`. */
  calls: unknown[][];
  /**
   * An object of the host. `absent` names members that other hosts have: the game may look for them. Everything else that the game touches is
   * a fault.
   */
  object<T extends object>(name: string, members: T, absent?: string[]): T;
  fault(text: string): never;
}

/** Makes `strict` available to the host's script. Playwright sends this function to the page, so it must not use anything outside. */
export function becomeStrict(): void {
  const faults: string[] = [];
  const calls: unknown[][] = [];
  const fault = (text: string): never => {
    faults.push(text);
    throw new TypeError(text);
  };
  const object = <T extends object>(name: string, members: T, absent: string[] = []): T => {
    const has = (key: string | symbol) => typeof key === 'symbol' || key in members;
    const check = (key: string | symbol) =>
      has(key) || absent.includes(key as string) || fault(`the host has no ${name}.${String(key)}`);
    const own = new Set<string | symbol>(Object.keys(members));
    const checked = new Map<string | symbol, unknown>();
    const self: T = new Proxy(members, {
      get(_, key) {
        check(key);
        const value = Reflect.get(members, key);
        if (typeof value !== 'function' || !Object.hasOwn(members, key)) return value;
        if (!checked.has(key))
          checked.set(key, function (this: unknown, ...values: unknown[]) {
            if (this !== self) fault(`${name}.${String(key)} was called without its object`);
            calls.push([`${name}.${String(key)}`, ...values]);
            return value.apply(self, values);
          });
        return checked.get(key);
      },
      has: (_, key) => has(key),
      // The game may add what is missing.
      set(_, key, value) {
        if (own.has(key)) fault(`the game changed ${name}.${String(key)}`);
        check(key);
        return Reflect.set(members, key, value);
      },
    });
    return self;
  };
  Object.assign(globalThis, { strict: { faults, calls, object, fault } satisfies Strictness });
}
