import type { TextRun } from './style';

/** What a field takes. */
export interface TypingRules {
  /** Counted in UTF-16 units; 0 sets no limit. */
  maxChars: number;
  /** Characters that are allowed, as in "A-Z0-9a-z"; empty allows all. */
  restrict: string;
  multiline: boolean;
}

export interface Typed {
  text: string;
  caret: number;
}

/** What a field takes of what was typed. What is too much is refused where it was typed, not at the end of the text. */
export function accept({ text, caret }: Typed, { maxChars, restrict, multiline }: TypingRules): Typed {
  const refused = restrict && new RegExp(`[^${restrict.replaceAll(/[\\\]]/g, '\\$&')}]`, 'gu');
  const take = (part: string, most: number) => {
    const lines = multiline ? part.replaceAll('\r', '') : part.replaceAll(/[\r\n]/g, '');
    const allowed = refused ? lines.replaceAll(refused, '') : lines;
    // A limit must not leave half a character.
    return allowed.slice(0, Math.max(0, most)).replaceAll(/\p{Surrogate}/gu, '');
  };
  const most = maxChars || Number.POSITIVE_INFINITY;
  const after = take(text.slice(caret), most);
  const before = take(text.slice(0, caret), most - after.length);
  return { text: before + after, caret: before.length };
}

/** Underlines a part of a text, as input methods do with the word that they put together. */
export function underlined(runs: readonly TextRun[], from: number, to: number): TextRun[] {
  let start = 0;
  return runs.flatMap(({ text, style }) => {
    const [a, b] = [from - start, to - start].map((at) => Math.min(Math.max(at, 0), text.length));
    start += text.length;
    return [
      { text: text.slice(0, a), style },
      { text: text.slice(a, b), style: { ...style, underline: true } },
      { text: text.slice(b), style },
    ].filter((run) => run.text);
  });
}
