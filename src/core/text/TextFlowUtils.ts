import { parseMarkup, type TextRun, type TextStyle } from '../../engine';

const ATTRIBUTES: Record<string, string> = { S: 'size', C: 'color', R: 'stroke', K: 'strokecolor' };
const STYLES: Record<string, keyof TextStyle> = { S: 'size', C: 'textColor', R: 'stroke', K: 'strokeColor' };
/** Maximum number of fields that are parsed. */
const MOST = 99;

type Field = [key: string, value: string];

/** Parses leading decimal digits, or hexadecimal ones after "0x". */
const integer = (text: string): number => Number.parseInt(text, /^\s*0x/i.test(text) ? 16 : 10);

/**
 * Parses the game's markup for coloured text: runs separated by "|", each plain text or fields such as "C:0xff0000&T:red". The text of a
 * run can also contain HTML-like tags.
 */
export class TextFlowUtils {
  static readonly STYLE_SIZE = 'S';
  static readonly STYLE_COLOR = 'C';
  static readonly PROP_TEXT = 'T';
  static readonly UNDERLINE_TEXT = 'U';
  static readonly SROKE = 'R';
  static readonly SROKE_COLOR = 'K';
  static readonly _REG = /&?([SCTURK]):/;
  /** Shared result for all empty texts; frozen. */
  static readonly EMPTY_TABLE: readonly TextRun[] = Object.freeze([]);
  static readonly LIST: Field[] = [];

  static generateTextFlow(text: string | null | undefined): readonly TextRun[] {
    if (!text) return TextFlowUtils.EMPTY_TABLE;
    return parseMarkup(text.split('|').filter(Boolean).map(TextFlowUtils.getSingleTextFlow1).join(''));
  }

  /** Converts one run to HTML-like markup. */
  static getSingleTextFlow1(run: string): string {
    let attributes = '';
    let inner = '';
    for (const [key, value] of TextFlowUtils.Match(run)) {
      if (ATTRIBUTES[key]) {
        const number = integer(value);
        if (Number.isNaN(number)) continue;
        const color = key === 'C' || key === 'K';
        attributes += ` ${ATTRIBUTES[key]}="${color ? `0x${number.toString(16)}` : number}"`;
      } else inner = value;
    }
    return `<font${attributes}>${inner}</font>`;
  }

  /** Splits the text into runs with styles, without parsing tags inside them. */
  static generateTextFlow1(text: string): TextRun[] {
    return text.split('|').map(TextFlowUtils.getSingleTextFlow);
  }

  static getSingleTextFlow(run: string): TextRun {
    const style: Record<string, number> = {};
    let text = '';
    for (const [key, value] of TextFlowUtils.Match(run)) {
      if (STYLES[key]) style[STYLES[key]] = integer(value);
      else text = value;
    }
    return { text, style };
  }

  /** "3/10". The first number is red while it is below the second. */
  static consumeLabel(current: number | null | undefined, required: number, compare = true): TextRun[] {
    if (current === null || current === undefined || Number.isNaN(Number(current))) return [];
    if (!compare) return [{ text: String(current) }];
    const textColor = current < required ? 0xff0000 : 0x019704;
    return [{ text: String(current), style: { textColor } }, { text: `/${required}` }];
  }

  /** Parses the fields of a run. The returned list is reused by the next call. */
  static Match(run: string): Field[] {
    const list = TextFlowUtils.LIST;
    list.length = 0;
    let rest = run;
    let current = '';
    for (let i = 0; i < MOST; i++) {
      const match = TextFlowUtils._REG.exec(rest);
      if (!match) {
        list.push([current, rest]);
        break;
      }
      if (current) list.push([current, rest.slice(0, match.index)]);
      current = match[1];
      rest = rest.slice(match.index + match[0].length);
    }
    return list;
  }
}
