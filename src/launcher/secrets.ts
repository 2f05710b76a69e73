const SECRET = /token|password|^pwd$|^code$|secret|idCard/i;

/** A copy for a log, with the values of tokens, passwords and codes covered. */
export function masked(value: unknown): unknown {
  if (Array.isArray(value)) return value.map(masked);
  if (typeof value !== 'object' || value === null || ArrayBuffer.isView(value)) return value;
  return Object.fromEntries(
    Object.entries(value).map(([key, member]) => [key, SECRET.test(key) && member ? '***' : masked(member)]),
  );
}
