import type { TextRun, TextStyle } from './style';

const TAG = /<(\/?)([a-z]+)((?:\s+[a-z]+\s*=\s*(?:"[^"]*"|'[^']*'|[^\s>]*))*)\s*(\/?)>/gi;
const ATTRIBUTE = /([a-z]+)\s*=\s*(?:"([^"]*)"|'([^']*)'|([^\s>]*))/gi;
const ENTITIES: Record<string, string> = { lt: '<', gt: '>', amp: '&', quot: '"', apos: "'", nbsp: '\u00a0' };

const unescapeText = (text: string): string =>
  text.replace(/&(lt|gt|amp|quot|apos|nbsp);/g, (_, name) => ENTITIES[name]);

/** "#ff8800" and "0xff8800" as a number. */
export const parseColor = (text: string): number => Number.parseInt(text.replace(/^(#|0x)/i, ''), 16) || 0;

function styleOf(tag: string, attributes: string): TextStyle | undefined {
  const style: TextStyle = {};
  if (tag === 'b') style.bold = true;
  else if (tag === 'i') style.italic = true;
  else if (tag === 'u') style.underline = true;
  else if (tag !== 'font' && tag !== 'a') return undefined;
  for (const [, key, double, single, bare] of attributes.matchAll(ATTRIBUTE)) {
    const value = unescapeText(double ?? single ?? bare);
    if (key === 'color') style.textColor = parseColor(value);
    else if (key === 'size') style.size = Number.parseFloat(value) || undefined;
    else if (key === 'stroke') style.stroke = Number.parseFloat(value) || 0;
    else if (key === 'strokecolor') style.strokeColor = parseColor(value);
    else if (key === 'face') style.fontFamily = value;
    else if (key === 'href') style.href = value.replace(/^event:/, '');
  }
  return style;
}

/**
 * Reads text with `font` (color, size, stroke, strokecolor), `b`, `i`, `u`, `br` and links `<a href="event:…">`. Whatever
 * is no such tag stays text, so a player's name cannot bring anything else in.
 */
export function parseMarkup(markup: string): TextRun[] {
  const runs: TextRun[] = [];
  const open: { tag: string; style: TextStyle }[] = [{ tag: '', style: {} }];
  let at = 0;
  const text = (until: number) => {
    if (until <= at) return;
    const { style } = open[open.length - 1];
    runs.push({ text: unescapeText(markup.slice(at, until)), style });
  };
  for (const match of markup.matchAll(TAG)) {
    const [whole, slash, name, attributes] = match;
    const tag = name.toLowerCase();
    if (tag === 'br') {
      text(match.index);
      runs.push({ text: '\n', style: open[open.length - 1].style });
    } else if (slash) {
      const last = open.findLastIndex((o) => o.tag === tag);
      if (last <= 0) continue;
      text(match.index);
      open.length = last;
    } else {
      const style = styleOf(tag, attributes);
      if (!style) continue;
      text(match.index);
      open.push({ tag, style: { ...open[open.length - 1].style, ...style } });
    }
    at = match.index + whole.length;
  }
  text(markup.length);
  return runs;
}
