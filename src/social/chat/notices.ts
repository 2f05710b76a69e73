import type { Rows } from '../../core/config/rows';
import { GameConst } from '../../core/constants/GameConst';
import { GameModules } from '../../core/modules/GameModules';
import { TextFlowUtils } from '../../core/text/TextFlowUtils';
import { text } from '../../core/text/words';
import type { TextRun, TextStyle } from '../../engine';
import type { Notice } from './messages';
import { oneLine } from './rules';

export interface MessageRow {
  id: number;
  text: number;
  /** Index in the text → type of the value. */
  params?: Record<number, number>;
  /** Also scrolls across the screen, after this delay in ms. */
  notice?: number;
  delayTime?: number;
  /** Shown in the channel for announcements. */
  worldShow?: number;
  name?: number;
  head?: string;
  bm?: string;
  /** Jump target of a tap, required system, and caption. */
  link?: number;
  systemId?: number;
  desc?: number;
}

declare module '../../core/config/rows' {
  interface TableColumns {
    'social/chat/notices': {
      MessageConfig: Rows<MessageRow>;
      MessageAppearanceConfig: Rows<{ name: number; head: string }>;
      RoleStageConfig: Rows<{ name: number }>;
      FishTypeConfig: Rows<{ name: number }>;
      MonsterConfig: Rows<{ monsterName: number }>;
      DungeonSinRobotConfig: Rows<{ name: number }>;
    };
  }
}

type Value = string | number;

const LINK_COLOR = 0x0ca53b;
/** The names of the five elements follow this text. */
const BEFORE_ELEMENTS = 30020191;

const colored = (words: string, quality: number): TextRun => {
  const { QUAILTY_COLOR: colors, QUAILTY_STROKE_COLOR: strokes } = GameConst;
  return { text: words, style: { textColor: colors[quality], stroke: 2, strokeColor: strokes[quality] ?? 0 } };
};

function item(id: Value, count = 0): TextRun | undefined {
  const row = GameModules.Config.AssetsConfig?.[id];
  return row && colored(text(row.name) + (count > 0 ? `×${count}` : ''), row.quality);
}

function grade(quality: Value, names: Record<number, number>): TextRun {
  const name = names[Number(quality)];
  return colored(name ? text(name) : oneLine(quality), Number(quality));
}

const named = (name: number | undefined): string | undefined => (name === undefined ? undefined : text(name));

/** Converts a value by its type. Unknown values are replaced by an empty text. */
const readers: Record<number, (value: Value) => TextRun | string | undefined> = {
  0: oneLine,
  1: item,
  2: (id) => named(GameModules.Config.RoleStageConfig?.[id]?.name),
  3: (id) => named(GameModules.Config.FishTypeConfig?.[id]?.name),
  4: (id) => named(GameModules.Config.MonsterConfig?.[id]?.monsterName),
  5: (quality) => grade(quality, GameConst.QUAILTY_NAME),
  6(value) {
    const [id, count] = oneLine(value).split('*');
    return item(id, Number(count)) ?? oneLine(value);
  },
  7: (id) => named(GameModules.Config.DungeonSinRobotConfig?.[id]?.name),
  8: (camp) => GameModules.CrossRivalModel?.getCrossRivalCampName(Number(camp)),
  9: (number) => String(Number(number) + 1),
  10: (element) => text(BEFORE_ELEMENTS + Number(element)),
};

/** Placeholders for the values while the text is parsed, so that values are never interpreted as markup. */
const FIRST_PLACE = 0xe000;
const PLACES = /([\ue000-\ue0ff])/;

/** Inserts values into a text. The text can contain markup; the values are inserted as plain text. */
function fill(words: string, values: readonly TextRun[]): TextRun[] {
  return TextFlowUtils.generateTextFlow(words).flatMap(({ text, style }) =>
    text
      .split(PLACES)
      .filter(Boolean)
      .map((part) => {
        const value = PLACES.test(part) ? values[part.charCodeAt(0) - FIRST_PLACE] : undefined;
        return value ? { text: value.text, style: { ...style, ...value.style } } : { text: part, style };
      }),
  );
}

/** Text of an announcement. */
export function noticeFlow({ noticeId, params }: Notice): TextRun[] {
  const row = GameModules.Config.MessageConfig?.[noticeId];
  if (!row) return [];
  const values: TextRun[] = [];
  for (const [place, kind] of Object.entries(row.params ?? {})) {
    const value = params?.[Number(place)];
    if (value === undefined || value === null) continue;
    const read = readers[kind]?.(value) ?? '';
    values.push(typeof read === 'string' ? { text: read } : read);
  }
  const places = values.map((_, i) => String.fromCharCode(FIRST_PLACE + i));
  return fill(text(row.text, ...places), values);
}

/** The link of a notice to the related window, if it is available: two spaces and its name. */
export function noticeLink(id: number, color = LINK_COLOR): TextRun[] {
  const { link, systemId = 0, desc = 0 } = GameModules.Config.MessageConfig?.[id] ?? {};
  if (!link || (systemId && !GameModules.UnlockSystem.isSystemUnlock(systemId))) return [];
  const style: TextStyle = { textColor: color, underline: true, href: `Link_${link}` };
  return [{ text: '  ' }, { text: text(desc), style }];
}
