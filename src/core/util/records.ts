/** Sets a member of any name. A plain assignment to "__proto__" would change the object's prototype. */
export function setMember(record: object, name: string, value: unknown): void {
  if (name !== '__proto__') (record as Record<string, unknown>)[name] = value;
  else Object.defineProperty(record, name, { value, writable: true, enumerable: true, configurable: true });
}

/** Copies lists and records recursively. Returns other values unchanged. */
export function deepCopy<T>(value: T): T {
  if (Array.isArray(value)) return value.map(deepCopy) as T;
  if (typeof value !== 'object' || value === null) return value;
  const copy = {};
  for (const [name, member] of Object.entries(value)) setMember(copy, name, deepCopy(member));
  return copy as T;
}

export const getObjectLen = (record: object): number => Object.keys(record).length;

/** The attribute with the lowest id. */
export function getFirstAttr(attributes: Record<string, number>): { id: number; num: number } {
  const ids = Object.keys(attributes).map(Number);
  const id = ids.length ? Math.min(...ids) : 0;
  return { id, num: attributes[id] ?? 0 };
}

/** Finds a property's descriptor on the object or its prototypes. */
export function getObjectPropertyDescriptor(object: object, name: string): PropertyDescriptor | undefined {
  for (let at: object | null = object; at; at = Object.getPrototypeOf(at)) {
    const found = Object.getOwnPropertyDescriptor(at, name);
    if (found) return found;
  }
  return undefined;
}
