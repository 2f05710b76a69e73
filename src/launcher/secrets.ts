const SECRET = /token|password|^pwd$|^code$|secret|idCard/i;

/** A record may travel as a text. */
function maskedText(text: string): string {
  if (!/^[{[]/.test(text)) return text;
  try {
    return JSON.stringify(masked(JSON.parse(text)));
  } catch {
    return text;
  }
}

/** A copy for a log, with the values of tokens, passwords and codes covered. */
export function masked(value: unknown): unknown {
  if (typeof value === 'string') return maskedText(value);
  if (Array.isArray(value)) return value.map(masked);
  if (typeof value !== 'object' || value === null || ArrayBuffer.isView(value)) return value;
  return Object.fromEntries(
    Object.entries(value).map(([key, member]) => [key, SECRET.test(key) && member ? '***' : masked(member)]),
  );
}
