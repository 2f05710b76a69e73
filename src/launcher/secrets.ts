const SECRET = /token|password|^pwd$|^code$|secret|idCard/i;

/** The data may be a JSON text. */
function maskedText(text: string): string {
  if (!/^[{[]/.test(text)) return text;
  try {
    return JSON.stringify(masked(JSON.parse(text)));
  } catch {
    return text;
  }
}

/** Returns a copy for logs, with masked tokens, passwords and codes. */
export function masked(value: unknown): unknown {
  if (typeof value === 'string') return maskedText(value);
  if (Array.isArray(value)) return value.map(masked);
  if (typeof value !== 'object' || value === null || ArrayBuffer.isView(value)) return value;
  return Object.fromEntries(
    Object.entries(value).map(([key, member]) => [key, SECRET.test(key) && member ? '***' : masked(member)]),
  );
}
