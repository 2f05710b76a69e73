import { parseMarkup, type TextRun } from '../../engine';

const LONGEST = 500;

/** Splits a long text at line breaks into pieces that a list can show. */
export const PolicyTextSplitUtil = {
  split(text: string): TextRun[][] {
    const chunks: string[] = [];
    let chunk = '';
    for (const line of text.split(/\r\n|\r|\n/)) {
      if (chunk.length + line.length <= LONGEST) chunk += chunk ? `\n${line}` : line;
      else {
        if (chunk) chunks.push(chunk);
        chunk = line;
      }
    }
    if (chunk) chunks.push(chunk);
    return chunks.map(parseMarkup);
  },
};
