import { type Rows, records } from '../../../core/config/rows';
import { GameModules } from '../../../core/modules/GameModules';
import { text } from '../../../core/text/words';
import { heroValue, starRate, TeamFightAttrMap } from '../../../modes/teamfight/fight/elfValues';
import { percent } from '../../../ui/values/percent';

/** Texts about an elf's abilities in team fights. */

/** A text with placeholders, which contain one number for each level. */
interface DataShowRow {
  id: number;
  name: number;
  /** 1: costs energy. */
  skillType: number;
  text: number;
  /** `type` 1: multiplied by the stars. `rate` 1: shown in percent. */
  PlHolder: { params: number[]; type: number; rate: number }[];
}

interface AttributionRow {
  id: number;
  name: number;
  /** 0: hidden. */
  isShow: number;
  /** 1: multiplied by stars. */
  effectType: number;
  /** 2: stored in 1/10000. */
  type: number;
}

declare module '../../../core/config/rows' {
  interface TableColumns {
    'growth/elves/heroInfo': {
      TeamFightDataShowConfig: Rows<DataShowRow>;
      TeamFightAttributionConfig: Rows<AttributionRow>;
    };
  }
}

const CURRENT = '#93FF72';
export const OTHER = '#919191';

const hex = (color: string): string => (color.startsWith('#') ? color : `#${color}`);
const colored = (words: string | number, color: string): string => `<font color="${hex(color)}">${words}</font>`;

const perLevel = (id: number, star: number, piece: (words: string, level: number) => string): string => {
  const row = GameModules.Config.TeamFightDataShowConfig?.[id];
  if (!row) return '';
  const values = row.PlHolder.map(({ params, type, rate }) =>
    params
      .map((param, i) => {
        // Only values that stars multiply are rounded, so equipment can give 7.5 %.
        const value = type === 1 ? Math.floor(param * starRate(star)) : param;
        return piece(`${i ? '/' : ''}${value}${rate === 1 ? '%' : ''}`, i + 1);
      })
      .join(''),
  );
  return text(row.text, ...values);
};

/** Effect of a skill at each level, with the current one highlighted. */
export const GetElfBattleSkillDesc = (id: number, level: number, star: number, color = OTHER): string =>
  perLevel(id, star, (words, of) => colored(words, of === level ? CURRENT : color));

/** Like `GetElfBattleSkillDesc`, without colours. */
export const GetHandBookSkillDesc = (id: number, star: number): string => perLevel(id, star, (words) => words);

/** Value of an attribute at each level. */
export function GetElfBattleAttrVal(
  elf: number,
  attribute: number,
  level: number,
  star: number,
  color = OTHER,
): string {
  const { TeamFightAttributionConfig, TeamFightHeroConfig } = GameModules.Config;
  const row = TeamFightAttributionConfig?.[attribute];
  if (!row || !TeamFightAttrMap[attribute]) return '';
  const rate = row.effectType === 1 ? starRate(star) : 1;
  return Object.entries(TeamFightHeroConfig?.[elf] ?? {})
    .map(([key, fighter]) => {
      const of = Number(key);
      const value = Math.floor(heroValue(fighter, attribute) * rate);
      const words = row.type === 2 ? percent(value) : String(value);
      return colored((of > 1 ? '/' : '') + words, of === level ? CURRENT : color);
    })
    .join('');
}

export const shownAttributes = (): AttributionRow[] =>
  records(GameModules.Config.TeamFightAttributionConfig).filter(({ isShow }) => isShow !== 0);
