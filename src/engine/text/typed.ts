import type { TextRun } from './style';

/** The rules for typed text. */
export interface TypingRules {
  /** In UTF-16 units; 0 means no limit. */
  maxChars: number;
  /** The allowed characters, such as "A-Z0-9a-z"; empty allows all. */
  restrict: string;
  multiline: boolean;
}

export interface Typed {
  text: string;
  caret: number;
}

/** Applies the rules to typed text. If it is too long, characters before the cursor are removed, not the end of the text. */
export function accept({ text, caret }: Typed, { maxChars, restrict, multiline }: TypingRules): Typed {
  const refused = restrict && new RegExp(`[^${restrict.replaceAll(/[\\\]]/g, '\\$&')}]`, 'gu');
  const take = (part: string, most: number) => {
    const lines = multiline ? part.replaceAll('\r', '') : part.replaceAll(/[\r\n]/g, '');
    const allowed = refused ? lines.replaceAll(refused, '') : lines;
    // The limit must not split a surrogate pair.
    return allowed.slice(0, Math.max(0, most)).replaceAll(/\p{Surrogate}/gu, '');
  };
  const most = maxChars || Number.POSITIVE_INFINITY;
  const after = take(text.slice(caret), most);
  const before = take(text.slice(0, caret), most - after.length);
  return { text: before + after, caret: before.length };
}

/** Underlines a part of a text, like input methods do with unfinished words. */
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
