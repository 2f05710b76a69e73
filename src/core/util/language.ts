import { AppInfo } from '../../launcher/app/AppInfo';
import { GameModules } from '../modules/GameModules';
import { registry } from '../modules/registry';
import { StringUtils } from '../text/StringUtils';
import { TextFlowUtils } from '../text/TextFlowUtils';

type Id = number | string;

declare module '../config/rows' {
  interface TableColumns {
    'core/util/language': {
      /** Texts by id, then by language. */
      LanguageConfig: Record<Id, Record<string, string> | undefined>;
      AttrConfig: Record<number, { name: number } | undefined>;
    };
  }
}

/** Returns the text of a text id in the current language. Logs an unknown id and returns "", in test mode the id. */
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

/** Name of an attribute; "" for an unknown id. */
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
/** Text ids of the place values (ten, hundred…), starting with the units. */
const PLACES = [0, TEN, TEN + 1, TEN + 2, TEN + 3, TEN + 4, TEN, TEN + 1, TEN + 2];

/** 13 → "十三", in the current language. */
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
    // Several zeros in a row are written as one. After full tens, the language file decides whether a zero is written.
    else if (digits[i + 1] || value < 100) text += digit(0);
  }
  return text;
}
