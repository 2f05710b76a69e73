import { AppInfo } from '../../launcher/app/AppInfo';
import { GameModules } from '../modules/GameModules';
import { registry } from '../modules/registry';
import { StringUtils } from '../text/StringUtils';
import { TextFlowUtils } from '../text/TextFlowUtils';

type Id = number | string;

declare module '../config/rows' {
  interface TableColumns {
    'core/util/language': {
      /** By text id, then by language. */
      LanguageConfig: Record<Id, Record<string, string> | undefined>;
      AttrConfig: Record<number, { name: number } | undefined>;
    };
  }
}

/** The text of a language id. An unknown id is said in the console and shows nothing, in test mode its number. */
export function ConvertLanguageToText(id: Id): string {
  const row = GameModules.Config.LanguageConfig?.[id];
  if (row) return row[AppInfo.lang] ?? '';
  console.warn(`找不到语言包id ${id}`);
  return AppInfo.testMode ? `[LANG ${id}]` : '';
}

export const strformat = StringUtils.Format;

export const strformatByLangId = (id: Id, ...values: unknown[]): string =>
  strformat(ConvertLanguageToText(id), ...values);

export const generateTextFlowByLangId = (id: Id, ...values: unknown[]) =>
  TextFlowUtils.generateTextFlow(strformatByLangId(id, ...values));

/** The name of an attribute; nothing for an unknown one. */
export function parseAttrName(id: number): string {
  const row = GameModules.Config.AttrConfig?.[id];
  return row ? strformatByLangId(row.name) : '';
}

export function parseAttrNameAndValue(id: number, value: number): string {
  const name = parseAttrName(id);
  return name && `${name}: +${registry.get('GameUtil')?.formatAttrValue(id, value) ?? value}`;
}

const ZERO = 30090576;
const TEN = ZERO + 10;
/** The words of the places, from the units up. */
const PLACES = [0, TEN, TEN + 1, TEN + 2, TEN + 3, TEN + 4, TEN, TEN + 1, TEN + 2];

/** 13 → 十三, in the words of the current language. */
export function numToChinese(value: number): string {
  const digit = (n: number): string => ConvertLanguageToText(ZERO + n);
  if (value < 0) return digit(0);
  if (value <= 10) return digit(value) || digit(0);
  if (value < 20) return digit(10) + digit(value - 10);
  const digits = [...String(value)].map(Number);
  let text = '';
  for (const [i, d] of digits.entries()) {
    const place = PLACES[digits.length - 1 - i];
    if (d) text += digit(d) + (place ? ConvertLanguageToText(place) : '');
    // Zeros inside are read once. Behind full tens the language itself says whether there is a word.
    else if (digits[i + 1] || value < 100) text += digit(0);
  }
  return text;
}
