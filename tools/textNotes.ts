import { readFileSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { pathToFileURL } from 'node:url';
import { gather, type World } from './build/gather';
import { filesBelow, root } from './files';

type Texts = World['texts'];

/** The longest quotation of one text, in characters. */
const LENGTH = 40;
/** Lines that name more texts than this get no comment: the words would hide the code. */
const MOST = 5;
/** Ids of the operator's texts have eight digits. */
const TEXT_NUMBER = /(?<![\w.#'"`])\d{8}(?![\w'"`])/g;
const CHINESE = /[\u4e00-\u9fff]/;

const isCode = (file: string): boolean => /\.ts$/.test(file) && !/\.test\.ts$|^src\/generated\//.test(file);

function quote(text: string): string {
  const words = text
    .replace(/<[^>]*>/g, '')
    .replace(/\s+/g, ' ')
    .trim();
  return words.length > LENGTH ? `${words.slice(0, LENGTH - 1)}…` : words;
}

/** Returns the words of the texts whose ids stand in a line of code, or nothing for a line without any. */
function wordsOf(code: string, texts: Texts): string | undefined {
  const numbers = (code.match(TEXT_NUMBER) ?? []).filter((number) => number in texts);
  if (!numbers.length || numbers.length > MOST) return undefined;
  return numbers.map((number) => quote(texts[number])).join(' / ');
}

/**
 * Puts the words of a text behind its id: `const NO_MORE = 30020058; // 今日次数已用完`.
 * Corrects such a comment when the text has changed. Other comments stay. Only at the end of a statement or a list entry does the formatter
 * leave a comment where it is.
 */
export function withNotes(source: string, texts: Texts): string {
  return source
    .split('\n')
    .map((line) => {
      const [, code, comment] = /^(.*?)(?:\s*\/\/ (.*))?$/.exec(line)!;
      if (/^\s*(\/?\*|$)/.test(line) || !/[;,]$/.test(code)) return line;
      const words = wordsOf(code, texts);
      return !words || (comment && !CHINESE.test(comment)) ? line : `${code} // ${words}`;
    })
    .join('\n');
}

/** Finds comments that quote another text than the one whose id stands before them. A missing comment is no fault. */
export function wrongNotes(texts: Texts): string[] {
  return changes(texts).flatMap(({ file, before, after }) => {
    const right = after.split('\n');
    return before.split('\n').flatMap((line, i) => {
      const isWrong = line !== right[i] && line.includes(' // ');
      return isWrong
        ? [`${file}:${i + 1}: the text is "${right[i].split(' // ')[1]}". npm run format corrects it`]
        : [];
    });
  });
}

function changes(texts: Texts): { file: string; before: string; after: string }[] {
  return ['src', 'sandbox']
    .flatMap((folder) => filesBelow(folder, isCode))
    .map((file) => {
      const before = readFileSync(join(root, file), 'utf8');
      return { file, before, after: withNotes(before, texts) };
    })
    .filter(({ before, after }) => before !== after);
}

if (import.meta.url === pathToFileURL(process.argv[1] ?? '').href)
  for (const { file, after } of changes((await gather()).texts)) writeFileSync(join(root, file), after);
