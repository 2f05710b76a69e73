/** Characters with a possible line break on both sides, such as Chinese ones. Other text breaks only at spaces. */
const WIDE = /[\u2e80-\u9fff\uac00-\ud7af\uf900-\ufaff\ufe30-\ufe4f\uff00-\uffef\u{20000}-\u{2ffff}]/u;

/** Characters that must not start a line. */
const CLOSING = new Set('，。、！？；：…—～」』】》〉〕）”’％‰℃°·,.!?;:)]}%／々ー｝］');
/** Characters that must not end a line. */
const OPENING = new Set('「『【《〈〔（“‘([{￥$＃｛［');

const TOKEN = new RegExp(`\\n|[^\\S\\n]+|${WIDE.source}|(?:(?!${WIDE.source})\\S)+`, 'gu');

export const isBlank = (text: string): boolean => /^\s/.test(text);

/** Splits a text into the smallest parts that must not be broken between lines. */
export function tokens(text: string): string[] {
  const parts: string[] = [];
  for (const [part] of text.matchAll(TOKEN)) {
    const before = parts.at(-1);
    const glued = before && !isBlank(part) && !isBlank(before);
    if (glued && (CLOSING.has(part[0]) || OPENING.has(before.at(-1)!))) parts[parts.length - 1] += part;
    else parts.push(part);
  }
  return parts;
}
