/** How the game treats the functions of a host. */
interface Treatment {
  /** Converts the answer of a function. */
  answered?(name: string, answer: unknown): unknown;
  /** Supplies the answer of a function that has thrown an error. Default: undefined. */
  failed?(name: string, error: unknown): unknown;
}

/**
 * Makes the functions of a host's object safe to call: if one throws, the error is logged and the game goes on. The object itself is never
 * changed. Members that the game adds are stored in `additions`, which several returned objects can share.
 */
export function guarded<Host extends object>(
  host: Host,
  { answered, failed }: Treatment = {},
  // Inherits from the host's object instead of wrapping it: a proxy must return read-only members unchanged.
  additions: Host = Object.create(host),
): Host {
  return new Proxy<Host>(additions, {
    get(added, name) {
      if (Object.hasOwn(added, name)) return Reflect.get(added, name);
      // Getters and functions of a class need the object itself to read its private fields.
      const member: unknown = Reflect.get(host, name);
      if (typeof member !== 'function') return member;
      return new Proxy(member, {
        apply(call, _caller, values) {
          try {
            const answer: unknown = Reflect.apply(call, host, values);
            return answered ? answered(String(name), answer) : answer;
          } catch (error) {
            console.error(`The host's function "${String(name)}" has failed:`, error);
            return failed?.(String(name), error);
          }
        },
      });
    },
    set: (added, name, value) =>
      Reflect.defineProperty(added, name, { value, writable: true, enumerable: true, configurable: true }),
  });
}

/** A global object of the host, such as `wx`. Undefined if the host has none. */
export function hostObject<Host extends object>(name: string): Host | undefined {
  const host = (globalThis as Record<string, unknown>)[name] as Host | undefined;
  return host && guarded(host);
}
