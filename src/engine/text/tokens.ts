/** Between two of these a line may break; everything else breaks at blanks only. */
const WIDE = /[\u2e80-\u9fff\uac00-\ud7af\uf900-\ufaff\ufe30-\ufe4f\uff00-\uffef\u{20000}-\u{2ffff}]/u;

/** No line begins with these. */
const CLOSING = new Set('，。、！？；：…—～」』】》〉〕）”’％‰℃°·,.!?;:)]}%／々ー｝］');
/** No line ends with these. */
const OPENING = new Set('「『【《〈〔（“‘([{￥$＃｛［');

const TOKEN = new RegExp(`\\n|[^\\S\\n]+|${WIDE.source}|(?:(?!${WIDE.source})\\S)+`, 'gu');

export const isBlank = (text: string): boolean => /^\s/.test(text);

/** Cuts a text into the smallest parts that stay together in a line. */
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
