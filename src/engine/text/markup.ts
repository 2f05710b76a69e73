import type { TextRun, TextStyle } from './style';

/** Matches one attribute. The alternatives start with different characters, so that the time stays linear. */
const ATTRIBUTE = /\s*([a-z]+)\s*=\s*(?:"([^"]*)"|'([^']*)'|([^\s"'<>]*))/iy;
const NAME = /<(\/?)([a-z]+)/iy;
const END = /\s*\/?>/y;
const ENTITIES: Record<string, string> = {
  lt: '<',
  gt: '>',
  amp: '&',
  quot: '"',
  apos: "'",
  nbsp: '\u00a0',
  vert: '|',
  colon: ':',
};
/** Matches a run such as "|C:0xff0000&T:red|": fields for size, colour, stroke and its colour, then the text. */
const CODED = /\|?([SCRK]:\w+(?:&[SCRK]:\w+)*)&[TU]:([^|]*)(?:\||$)/g;
const CODES: Record<string, string> = { S: 'size', C: 'color', R: 'stroke', K: 'strokecolor' };
const unescapeText = (text: string): string =>
  text.replace(/&(lt|gt|amp|quot|apos|nbsp|vert|colon);/g, (_, name) => ENTITIES[name]);

/** Escapes text, such as a player's name, for use in markup. */
export const escapeMarkup = (text: string): string =>
  text.replace(/[<>&"'|:]/g, (char) => `&${Object.keys(ENTITIES).find((name) => ENTITIES[name] === char)};`);

/** Converts a colour such as "#ff8800" or "0xff8800" to a number. */
export const parseColor = (text: string): number => Number.parseInt(text.replace(/^(#|0x)/i, ''), 16) || 0;

/** In tags, a number without "#" or "0x" is decimal. */
const tagColor = (text: string): number => (/^\d+$/.test(text) ? Number(text) : parseColor(text));

type Attributes = Record<string, string>;

interface Tag {
  name: string;
  closes: boolean;
  attributes: Attributes;
  end: number;
}

function match(pattern: RegExp, text: string, at: number): RegExpExecArray | null {
  pattern.lastIndex = at;
  return pattern.exec(text);
}

/** Returns the tag at this position, if there is one. */
function tagAt(text: string, start: number): Tag | undefined {
  const opening = match(NAME, text, start);
  if (!opening) return undefined;
  const attributes: Attributes = {};
  let at = start + opening[0].length;
  for (let found = match(ATTRIBUTE, text, at); found; found = match(ATTRIBUTE, text, at)) {
    const [whole, key, double, single, bare] = found;
    attributes[key.toLowerCase()] = unescapeText(double ?? single ?? bare);
    at += whole.length;
  }
  const end = match(END, text, at);
  return end
    ? { name: opening[2].toLowerCase(), closes: !!opening[1], attributes, end: at + end[0].length }
    : undefined;
}

const FLAGS: Record<string, TextStyle> = { b: { bold: true }, i: { italic: true }, u: { underline: true } };

function styleOf({ name, attributes }: Tag): TextStyle | undefined {
  if (FLAGS[name]) return FLAGS[name];
  if (name !== 'font' && name !== 'a') return undefined;
  const style: TextStyle = {};
  const { color, size, stroke, strokecolor, face, href } = attributes;
  if (color) style.textColor = tagColor(color);
  if (Number.parseFloat(size)) style.size = Number.parseFloat(size);
  if (stroke) style.stroke = Number.parseFloat(stroke) || 0;
  if (strokecolor) style.strokeColor = tagColor(strokecolor);
  if (face) style.fontFamily = face;
  if (href !== undefined) style.href = href.replace(/^event:/, '');
  return style;
}

/** Replaces coloured runs by the tag `font`. */
const withTags = (markup: string): string =>
  markup.includes('&')
    ? markup.replace(CODED, (_run, fields: string, inner: string) => {
        const attributes = fields.split('&').map(([code, , ...digits]) => {
          return ` ${CODES[code]}="${Number(digits.join('')) || 0}"`;
        });
        return `<font${attributes.join('')}>${inner}</font>`;
      })
    : markup;

/**
 * Parses text with the tags `font` (color, size, stroke, strokecolor), `b`, `i`, `u`, `br` and links `<a href="event:…">`, and with
 * coloured runs such as "|C:0xff0000&T:red|". Everything else is plain text. Texts written by players must be passed through `escapeMarkup` first.
 */
export function parseMarkup(text: string): TextRun[] {
  const markup = withTags(text);
  const runs: TextRun[] = [];
  const open: { name: string; style: TextStyle }[] = [{ name: '', style: {} }];
  /** The end of the text that was already added to `runs`. */
  let done = 0;
  const add = (text: string) => {
    if (text) runs.push({ text, style: open.at(-1)!.style });
  };
  for (let at = markup.indexOf('<'); at >= 0; at = markup.indexOf('<', at + 1)) {
    const tag = tagAt(markup, at);
    if (!tag) continue;
    const before = unescapeText(markup.slice(done, at));
    if (tag.name === 'br') {
      add(before);
      add('\n');
    } else if (tag.closes) {
      const last = open.findLastIndex(({ name }) => name === tag.name);
      if (last <= 0) continue;
      add(before);
      open.length = last;
    } else {
      const style = styleOf(tag);
      if (!style) continue;
      add(before);
      open.push({ name: tag.name, style: { ...open.at(-1)!.style, ...style } });
    }
    done = tag.end;
    at = done - 1;
  }
  add(unescapeText(markup.slice(done)));
  return runs;
}
