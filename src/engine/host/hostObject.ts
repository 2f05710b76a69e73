/**
 * Makes the functions of a host's object safe to call: if one throws, the error is logged and the game goes on. `instead` then supplies the
 * answer, by default undefined.
 */
export function guarded<Host extends object>(host: Host, instead?: (name: string, error: unknown) => unknown): Host {
  // Inherits from the host's object instead of wrapping it: a proxy must return read-only members unchanged.
  return new Proxy<Host>(Object.create(host), {
    get(members, name) {
      const member: unknown = Reflect.get(members, name);
      if (typeof member !== 'function') return member;
      return new Proxy(member, {
        apply(call, _caller, values) {
          try {
            return Reflect.apply(call, host, values);
          } catch (error) {
            console.error(`The host's function "${String(name)}" has failed:`, error);
            return instead?.(String(name), error);
          }
        },
      });
    },
  });
}

/** A global object of the host, such as `wx`. Undefined if the host has none. */
export function hostObject<Host extends object>(name: string): Host | undefined {
  const host = (globalThis as Record<string, unknown>)[name] as Host | undefined;
  return host && guarded(host);
}
