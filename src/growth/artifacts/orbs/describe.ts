import { GameModules } from '../../../core/modules/GameModules';
import { say } from '../../../core/text/say';
import { text } from '../../../core/text/words';
import { Util } from '../../../core/util/Util';
import { itemName } from '../../../ui/details';
import { GameUtil } from '../../../ui/values/GameUtil';
import { bondHolds, bondsOf, type Kin, type Orb, type OrbBondRow, type OrbTables, orbRow, strengthOf } from './rules';

/** Texts about orbs. */

const LEVEL = 30020021; // {0}级
const TIER = 30030032; // 阶
const UNKNOWN = 30035151; // 未知属性
const AWAKE = 30035108; // 觉醒
const WAKES = 30035150; // 升星时有几率觉醒
/** Colours of the numbers in skill descriptions, which they contain as `{0}`. */
const [ACTIVE, INACTIVE] = ['2e7d5b', '8f8776'];
const tables = (): OrbTables => GameModules.Config;

export const orbs = () => GameModules.ArtifactModel.orbs;
export const nameOf = ({ id }: { id: number }): string => itemName(id);
export const levelText = (level: number): string => text(LEVEL, level);
export const pictureOf = ({ id }: { id: number }): string => `${GameModules.Config.AssetsConfig?.[id]?.icon ?? ''}_L`;

/** Icon of the strengthened attribute; golden if the orb has an awakened one. */
export const positionPicture = ({ id, spAttrs }: Orb): string =>
  `orb_position_${orbRow(tables(), id)?.posType ?? 1}${spAttrs.length ? '_awake' : ''}`;

export interface OrbLine {
  /** 0 if still unknown. */
  id: number;
  title: string;
  value: string;
  state: 'plain' | 'awake' | 'asleep';
  /** Just awakened. */
  isNew?: boolean;
}

/** All attributes of an orb: basic, awakened and inactive ones. */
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
    ...spAttrs
      .flatMap((place) => Object.entries(specialAttrs[place] ?? {}).map((one) => line(one, 'awake')))
      .map((one) => ({ ...one, value: `${one.value}(${text(AWAKE)})` })),
    ...specialAttrs.flatMap((_, place): OrbLine[] =>
      spAttrs.includes(place) ? [] : [{ id: 0, title: text(UNKNOWN), value: '???', state: 'asleep' }],
    ),
  ];
}

/** Awakened attributes, latest last. */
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

/** Icon of the skill that the bonds of a type give. */
export const bondPicture = (type: number): string =>
  GameModules.Config.SkillConfig?.[bondsOf(tables(), type)[0]?.skill ?? 0]?.icon ?? '';

const tierText = (tier: number): string => Util.numToChinese(tier) + text(TIER);

/** Name of an active bond, with its index within the type. */
export const bondTitle = (type: number, bond: OrbBondRow): string =>
  `${text(bond.name)}·${tierText(bondsOf(tables(), type).indexOf(bond) + 1)}`;

export interface BondLine {
  title: string;
  count: string;
  desc: string;
  holds: boolean;
}

/** All bonds of an orb type, with the progress of the placed orbs. */
export function bondLines(type: number, kin: Kin = { allCount: 0, allStar: 0 }): BondLine[] {
  return bondsOf(tables(), type).map((bond, i) => {
    const { count, star, skill } = bond;
    const holds = bondHolds(bond, kin);
    const stars = star ? say('　星数 {0}/{1}', Math.min(kin.allStar, star), star) : '';
    return {
      title: tierText(i + 1),
      count: say('宝珠 {0}/{1}', Math.min(kin.allCount, count), count) + stars,
      desc: text(GameModules.Config.SkillConfig?.[skill]?.desc ?? 0, holds ? ACTIVE : INACTIVE),
      holds,
    };
  });
}
