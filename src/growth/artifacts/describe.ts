import { GameModules } from '../../core/modules/GameModules';
import { ResDataPath } from '../../core/resources/ResDataPath';
import { say } from '../../core/text/say';
import { text } from '../../core/text/words';
import { Util } from '../../core/util/Util';
import { type CostItemData, CostType } from '../../ui/currency';
import { itemName } from '../../ui/details';
import type { Stack } from '../../ui/rows';
import type { TileLook } from '../../ui/tiles';
import type { Attributes } from '../../ui/values/attributes';
import { GameUtil } from '../../ui/values/GameUtil';
import type { SkillWords } from './cells';
import {
  type Artifact,
  type ArtifactTables,
  ArtifactType,
  type AttributeLine,
  attributeLines,
  type Element,
  elementFits,
  elementSkill,
  qualityOf,
  quenchAttributes,
  rowOf,
  Source,
  shownQuality,
  skillFits,
  skillIdOf,
  starsOf,
  typeOf,
} from './rules';

/** Texts about artifacts. */

const LEVEL = 30020021; // {0}级
const STARS = 30035039; // {0}星
const ELEMENT_NAMES = 30035061;
const NO_ELEMENT_YET = 30035087; // 淬炼后，法宝会得到一种器灵
/** Mark of secondary artifacts. */
const SECOND = 'artifact_second';
/** Colour of the numbers in descriptions of skills, which they contain as `{0}`. */
const NUMBERS = 'ac8100';
const tables = (): ArtifactTables => GameModules.Config;

export const nameOf = (artifact: { id: number }): string => itemName(artifact.id);
export const levelOf = ({ attr }: Pick<Artifact, 'attr'>): string => text(LEVEL, attr.level);
export const pictureOf = (artifact: { id: number }): string => rowOf(tables(), artifact)?.picShow ?? '';
export const elementPicture = (element: number): string =>
  element > 0 ? ResDataPath.GetArtifactElementIcon(element) : '';

/** An artifact in a list. A secondary one without an element has a mark in the element's place. */
export const lookOf = (artifact: Artifact): TileLook => ({
  id: artifact.id,
  quality: shownQuality(tables(), artifact),
  level: levelOf(artifact),
  element: elementPicture(artifact.element) || (typeOf(tables(), artifact) === ArtifactType.Second ? SECOND : ''),
  badge: skillFits(tables(), artifact) ? say('契合') : undefined,
  locked: artifact.lock === 1,
  count: artifact.skillLv ? text(STARS, artifact.skillLv) : '',
});

const words = (id: number): Pick<SkillWords, 'icon' | 'name' | 'desc'> => {
  const row = GameModules.Config.SkillConfig?.[id];
  return { icon: row?.icon ?? '', name: text(row?.skillName ?? 0), desc: text(row?.desc ?? 0, NUMBERS) };
};

/** Describes a group of skills by its first skill, with its effect for few and for many stars. */
export function wordsOfGroup(group: number, quality = 0): SkillWords {
  const steps = Object.values(tables().ArtifactSkillConfig?.[group] ?? {});
  const desc = GameModules.Config.ArtifactSkillDescConfig?.[group]?.[quality]?.desc;
  return { ...words(steps[0]?.skillIds[0] ?? 0), desc: desc ? text(desc) : '' };
}

/** The description of the forged skill; undefined before the first forging. */
export function forgedWords(artifact: Artifact): SkillWords | undefined {
  const id = skillIdOf(tables(), artifact);
  if (!id) return undefined;
  const [, most] = starsOf(tables(), qualityOf(tables(), artifact));
  return { ...words(id), stars: artifact.skillLv, most, fits: skillFits(tables(), artifact) };
}

/** Effect of an element after a number of quenchings. */
export function elementWords(element: number, group: number, quenchLv: number): SkillWords {
  const skill = elementSkill(tables(), group, quenchLv);
  if (!skill && element > 0)
    return { icon: elementPicture(element), name: text(ELEMENT_NAMES + element), desc: text(NO_ELEMENT_YET) };
  if (!skill) return { icon: 'element_unknown', name: '？？？', desc: text(NO_ELEMENT_YET) };
  const fits = elementFits(tables(), { element, eSkillGroup: group }, quenchLv);
  return { ...words(skill.skillId), fits, off: !fits };
}

export const elementWordsOf = ({ element, eSkillGroup, quenchLv }: Artifact): SkillWords | undefined =>
  quenchLv > 0 ? elementWords(element, eSkillGroup, quenchLv) : undefined;

/** Converts costs to cell data. */
export const pricesOf = (costs: readonly Stack[] = []): CostItemData[] =>
  costs.map(({ id, count }) => ({ costType: CostType.Prop, costId: id, costCount: count }));

/** An attribute in a list, with the explanation of its icon. */
export interface ArtifactAttrLine {
  id: number;
  val: number;
  lock?: boolean;
  attrType?: Source;
  uid?: number;
  /** Main attribute. */
  isMain?: boolean;
}

/** Bonus while element and skill match; grey otherwise. */
export function matchLine(element: Element, quenchLv: number): ArtifactAttrLine {
  const [[id, val] = ['0', 0]] = Object.entries(tables().ArtifactBaseConfig?.quenchMatchAttrs ?? {});
  return { id: Number(id), val, lock: !elementFits(tables(), element, quenchLv), attrType: Source.Element };
}

const linesOf = (attributes: Attributes): ArtifactAttrLine[] =>
  Object.entries(attributes).map(([id, val]) => ({ id: Number(id), val }));

export const wordsOfLine = ({ id, val }: ArtifactAttrLine): string =>
  `${Util.parseAttrName(id)}+${GameUtil.formatAttrValue(id, val)}`;

/** All attributes of an artifact, including inactive ones. */
export const allLines = (artifact: Artifact): ArtifactAttrLine[] => [
  { id: artifact.attr.type, val: artifact.attr.value, isMain: true },
  ...linesOf(quenchAttributes(tables(), typeOf(tables(), artifact), artifact.quenchLv, artifact.attr.level)),
  ...attributeLines(tables(), artifact).map((line: AttributeLine) => ({ ...line, uid: artifact.uid })),
];
