import { type Attributes, addAttributes } from '../../../ui/values/attributes';
import { awakeLinks, awakeNodes, boardLevel, punishOf } from './graph';
import { effectsOf, skillReduce } from './knots';
import { levelOf, levelRow, punished, shapeOf } from './links';
import {
  type BoardsInfo,
  type BoardTables,
  type Formation,
  type Knot,
  knotOf,
  RATE,
  Share,
  type SkillRow,
  valuesOf,
} from './rules';

// Effects of the boards: attributes, and skills that strengthen heroes.

/** Effect of a board skill: an attribute of the player, or additional skill levels of an element's heroes. */
enum Help {
  Attribute = 1,
  Heroes = 2,
}
/** Type of skills that apply outside the double tower. */
const HERE = 1;

/** Total attributes from links and board skills. */
export const boardAttributes = (tables: BoardTables, info: BoardsInfo | null): Attributes =>
  addAttributes(linkAttributes(tables, info), helpOf(tables, info).attributes);

/** Attributes of a link, scaled by its knot. */
export function attributesThrough(
  tables: BoardTables,
  link: number,
  punish: number,
  knot: Knot,
  element: number,
): Attributes {
  const row = levelRow(tables, punished(levelOf(tables, link), punish), shapeOf(tables, link));
  if (!row) return {};
  const all = addAttributes(addAttributes({}, row.baseAttrs), row.extraAttrs);
  const parts: Record<string, Attributes> = {
    [Share.All]: all,
    [Share.Base]: row.baseAttrs,
    [Share.Extra]: row.extraAttrs,
  };
  const sum: Attributes = {};
  for (const [key, share] of Object.entries(effectsOf(tables, knot, element).shares))
    addAttributes(sum, parts[key] ?? (key in all ? { [key]: all[key] } : {}), share / RATE);
  return sum;
}

function linkAttributes(tables: BoardTables, info: BoardsInfo | null): Attributes {
  const sum: Attributes = {};
  for (const board of info?.formation ?? []) {
    const awake = awakeNodes(tables, board);
    const punish = punishOf(tables, board, awake);
    for (const [node, link] of awakeLinks(tables, board, awake)) {
      const knot = knotOf(info!.knot, board.id, node);
      if (knot) addAttributes(sum, attributesThrough(tables, link, punish, knot, board.element));
    }
  }
  return sum;
}

const levelsOf = (tables: BoardTables, group: number): SkillRow[] =>
  valuesOf(tables.ValhallaFormationSkillConfig?.[group]);

/** The level of a board for its skills. Echoes can increase it. */
const levelForSkills = (
  tables: BoardTables,
  info: BoardsInfo,
  board: Formation,
  awake = awakeNodes(tables, board),
): number => boardLevel(tables, board, awake) - skillReduce(tables, info, board, awake);

/** The levels of a skill that are reached at a board level. */
export function reachedLevels(tables: BoardTables, info: BoardsInfo, board: Formation, group: number): SkillRow[] {
  const level = levelForSkills(tables, info, board);
  return levelsOf(tables, group).filter(({ activeLevel }) => level >= activeLevel);
}

/** Skill group → the reached step, for the active skill nodes of a board. */
export function skillsOfBoard(
  tables: BoardTables,
  info: BoardsInfo,
  board: Formation,
  element = board.element,
): Record<number, number> {
  const awake = awakeNodes(tables, board);
  const groups = Object.entries(tables.ValhallaFormationConfig?.[board.id]?.[element]?.skillGroup ?? {});
  const reached = groups.filter(([node]) => awake.includes(Number(node)));
  if (!reached.length) return {};
  const level = levelForSkills(tables, info, board, awake);
  const stepOf = (group: number): number =>
    levelsOf(tables, group).reduce((step, { activeLevel }) => (level >= activeLevel ? activeLevel : step), 0);
  return Object.fromEntries(reached.map(([, group]) => [group, stepOf(group)]));
}

export const boardSkills = (tables: BoardTables, info: BoardsInfo | null): Record<number, number> =>
  Object.assign({}, ...(info?.formation ?? []).map((board) => skillsOfBoard(tables, info!, board)));

/** Effect of a skill level: attributes of the player, and additional hero skill levels by element. */
export function helpOfSkill(
  tables: BoardTables,
  row: SkillRow | undefined,
): { attributes: Attributes; heroes: Attributes } {
  const help = { attributes: {}, heroes: {} };
  for (const id of row?.type === HERE ? row.skillId : []) {
    const { type, args = [] } = tables.ValhallaFormationTBBuffConfig?.[id] ?? {};
    if (type === Help.Heroes) addAttributes(help.heroes, { [args[0]]: args[1] });
    else if (type === Help.Attribute) addAttributes(help.attributes, { [args[0]]: args[1] });
  }
  return help;
}

/** Total effect of all board skills. */
function helpOf(tables: BoardTables, info: BoardsInfo | null): { attributes: Attributes; heroes: Attributes } {
  const sum = { attributes: {}, heroes: {} };
  for (const [group, step] of Object.entries(boardSkills(tables, info))) {
    const { attributes, heroes } = helpOfSkill(tables, tables.ValhallaFormationSkillConfig?.[group]?.[step]);
    addAttributes(sum.attributes, attributes);
    addAttributes(sum.heroes, heroes);
  }
  return sum;
}

/** Element → additional skill levels of its heroes. */
export const heroSkillLevels = (tables: BoardTables, info: BoardsInfo | null): Record<number, number> =>
  helpOf(tables, info).heroes;

/** The next board, if the previous ones have reached the total level required. */
export function nextFormation(tables: BoardTables, info: Pick<BoardsInfo, 'formation'>): number | undefined {
  const id = info.formation.length + 1;
  const needed = tables.ValhallaFormationBaseConfig?.formationUnlock[id];
  const level = info.formation.reduce((sum, board) => sum + boardLevel(tables, board), 0);
  return needed !== undefined && level >= needed ? id : undefined;
}
