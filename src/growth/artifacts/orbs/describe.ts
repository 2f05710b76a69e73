import { GameModules } from '../../../core/modules/GameModules';
import { say } from '../../../core/text/say';
import { text } from '../../../core/text/words';
import { Util } from '../../../core/util/Util';
import { itemName } from '../../../ui/details';
import { GameUtil } from '../../../ui/values/GameUtil';
import { bondHolds, bondsOf, type Kin, type Orb, type OrbBondRow, type OrbTables, orbRow, strengthOf } from './rules';

/** How orbs are told of in windows. */

const [LEVEL, TIER, UNKNOWN, WAKES] = [30020021, 30030032, 30035151, 30035150];
const tables = (): OrbTables => GameModules.Config;

export const orbs = () => GameModules.ArtifactModel.orbs;
export const nameOf = ({ id }: { id: number }): string => itemName(id);
export const levelText = (level: number): string => text(LEVEL, level);
export const pictureOf = ({ id }: { id: number }): string => `${GameModules.Config.AssetsConfig?.[id]?.icon ?? ''}_L`;

/** What it strengthens, as a sign; it is gilded when something has woken in the orb. */
export const positionPicture = ({ id, spAttrs }: Orb): string =>
  `orb_position_${orbRow(tables(), id)?.posType ?? 1}${spAttrs.length ? '_awake' : ''}`;

export interface OrbLine {
  /** 0 for what is not known yet. */
  id: number;
  title: string;
  value: string;
  state: 'plain' | 'awake' | 'asleep';
  /** It has woken just now. */
  isNew?: boolean;
}

/** What an orb gives by being there: what it always has, what has woken, and what still sleeps. */
export function linesOf({ id, spAttrs }: Orb): OrbLine[] {
  const { attrs = {}, specialAttrs = [] } = orbRow(tables(), id) ?? {};
  const line = ([key, value]: [string, number], state: OrbLine['state']): OrbLine => ({
    id: Number(key),
    title: Util.parseAttrName(Number(key)),
    value: `+${GameUtil.formatAttrValue(key, value)}`,
    state,
  });
  return [
    ...Object.entries(attrs).map((one) => line(one, 'plain')),
    ...spAttrs.flatMap((place) => Object.entries(specialAttrs[place] ?? {}).map((one) => line(one, 'awake'))),
    ...specialAttrs.flatMap((_, place): OrbLine[] =>
      spAttrs.includes(place) ? [] : [{ id: 0, title: text(UNKNOWN), value: '???', state: 'asleep' }],
    ),
  ];
}

/** The special attributes that have woken, the last one at the end. */
export const awakeLines = (orb: Orb): OrbLine[] => linesOf(orb).filter(({ state }) => state === 'awake');

export const explainSleep = (): string => text(WAKES);

export const strengthText = ({ id, star }: Orb, level: number): string => {
  const { id: attribute, value } = strengthOf(
    tables(),
    level,
    GameModules.Config.AssetsConfig?.[id]?.quality ?? 0,
    star,
  );
  return `${Util.parseAttrName(attribute)} ${value}`;
};

export const bondPicture = (type: number): string => `skill_orb_${type}`;

const tierText = (tier: number): string => Util.numToChinese(tier) + text(TIER);

/** A bond that holds, with its place among those of its quarter. */
export const bondTitle = (type: number, bond: OrbBondRow): string =>
  `${text(bond.name)}·${tierText(bondsOf(tables(), type).indexOf(bond) + 1)}`;

export interface BondLine {
  title: string;
  count: string;
  desc: string;
  holds: boolean;
}

/** All bonds of a quarter, and how far the orbs in their places have come. */
export function bondLines(type: number, kin: Kin = { allCount: 0, allStar: 0 }): BondLine[] {
  return bondsOf(tables(), type).map((bond, i) => {
    const { count, star, skill } = bond;
    const stars = star ? say('　星数 {0}/{1}', Math.min(kin.allStar, star), star) : '';
    return {
      title: tierText(i + 1),
      count: say('宝珠 {0}/{1}', Math.min(kin.allCount, count), count) + stars,
      desc: text(GameModules.Config.SkillConfig?.[skill]?.desc ?? 0),
      holds: bondHolds(bond, kin),
    };
  });
}
