// biome-ignore-all lint/plugin: numerals
const DIGITS = ['零', '一', '二', '三', '四', '五', '六', '七', '八', '九', '十'];
const PLACES = ['', '十', '百', '千', '万', '亿', '十', '百', '千'];

type Values = readonly unknown[] | Record<string, unknown>;

const isRecord = (value: unknown): value is Values => typeof value === 'object' && value !== null;

/** Placeholders, colour markup and numerals. */
export class StringUtils {
  /** Matches a markup tag. */
  static readonly HTML = /<[^>]+>/g;

  /** Replaces {0}, {1}… by the values or, given one record, {key} by its fields. Values are inserted literally. */
  static Format(text: string, ...values: unknown[]): string {
    if (!values.length) return text;
    const source = values.length === 1 && isRecord(values[0]) ? values[0] : values;
    let result = text;
    for (const [key, value] of Object.entries(source))
      if (value !== null && value !== undefined) result = result.replaceAll(`{${key}}`, () => String(value));
    return result;
  }

  /** Replaces each "%d" and "%s" by the next value. An empty or zero value is replaced by "". */
  static FormatS(text: string, ...values: unknown[]): string {
    if (!text) return '';
    let next = 0;
    return values.length ? text.replace(/%[ds]/g, () => String(values[next++] || '')) : text;
  }

  static addColor(text: string | null, color: number | string = 0): string {
    const code = typeof color === 'number' ? `0x${color.toString(16)}` : color;
    return `|C:${code}&T:${text ?? ''}|`;
  }

  static IsNullOrEmpty = (text: string | null | undefined): boolean => !text;

  /** Despite its name, true unless the text consists only of Chinese characters. */
  static isChinese = (text: string): boolean => !/^[\u4e00-\u9fa5]+$/.test(text);

  static repeatStr = (text: string, count: number): string => text.repeat(Math.max(0, count));

  static ToSingleHex = (value: number): string => value.toString(16).padStart(2, '0');

  static numTenToChinese = (value: number): string => DIGITS[value] ?? '';

  /** 105 → 一百零五 */
  static changeToCN(value: number): string {
    if (value < 0) return DIGITS[0];
    if (value <= 10) return DIGITS[value];
    if (value < 20) return DIGITS[10] + DIGITS[value % 10];
    const digits = [...String(value)].map(Number);
    const words = digits.map((digit, i) => (digit ? DIGITS[digit] + PLACES[digits.length - 1 - i] : DIGITS[0]));
    return words.join('').replace(/零+/g, '零').replace(/零$/, '');
  }

  /** Works up to 99. */
  static numberToChinese(value: number): string | undefined {
    if (value >= 100) return undefined;
    if (value <= 10) return StringUtils.numTenToChinese(value);
    const tens = Math.floor(value / 10);
    return `${tens > 1 ? DIGITS[tens] : ''}十${value % 10 ? DIGITS[value % 10] : ''}`;
  }
}
