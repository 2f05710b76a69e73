/** Sets a member under any name. Plain assignment would take "__proto__" for the object's class. */
export function setMember(record: object, name: string, value: unknown): void {
  if (name !== '__proto__') (record as Record<string, unknown>)[name] = value;
  else Object.defineProperty(record, name, { value, writable: true, enumerable: true, configurable: true });
}

/** Lists and records with all they hold; anything else as it is. */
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

/** How a property is defined, on the object or up its classes. */
export function getObjectPropertyDescriptor(object: object, name: string): PropertyDescriptor | undefined {
  for (let at: object | null = object; at; at = Object.getPrototypeOf(at)) {
    const found = Object.getOwnPropertyDescriptor(at, name);
    if (found) return found;
  }
  return undefined;
}
