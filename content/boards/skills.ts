import { Node, type SkillRow } from '../../src/modes/valhalla/boards/rules';
import { JOB_NAMES } from '../doubleTower/jobs';
import { words } from '../kit';
import { HERO_SKILL_LEVELS } from '../valhalla/skills';
import { BOARD_COUNT, layoutOf } from './layouts';

/** The effect of a board skill: it strengthens the skills of heroes or the player himself. */
enum Help {
  Attribute = 1,
  Heroes = 2,
}

/** The effect of such a skill in the double tower. */
enum TowerHelp {
  Levels = 2,
  Share = 3,
}
const ATTACK_ID = 2;

export const elements = ['金', '木', '水', '火', '土'];
/** The first part of a skill's name, by element. */
const PREFIXES = ['庚金', '青木', '玄水', '离火', '厚土'];
/** The board levels at which its skills rise, and their strength at each step. */
const STEPS = [
  [0, 12, 28, 50],
  [0, 20, 45, 80],
  [0, 28, 60, 100],
  [0, 40, 90, 150],
  [0, 60, 130, 220],
];
const FORCES = [1, 1.6, 2.4, 3.5, 5];

interface Kind {
  name: string;
  icon: string;
  /** The attribute that it raises, and its value at the first level. Rates are in 1/10000. */
  raises?: readonly [id: number, called: string, value: number];
}

const HEROES: Kind = { name: '唤灵', icon: 'heroes' };
const HP: Kind = { name: '养元', icon: 'life', raises: [1, '生命', 300] };
const ATTACK: Kind = { name: '破锋', icon: 'attack', raises: [2, '攻击', 30] };
const DEFENCE: Kind = { name: '镇岳', icon: 'guard', raises: [3, '防御', 15] };
const SPEED: Kind = { name: '流云', icon: 'speed', raises: [4, '速度', 6] };
const chance = (name: string, icon: string, id: number, called: string): Kind => ({
  name,
  icon,
  raises: [id, called, 30],
});
const [CRIT, DRAIN, DODGE, AGAIN, COUNTER] = [
  chance('凝锐', 'crit', 105, '暴击'),
  chance('饮露', 'drain', 101, '吸血'),
  chance('无踪', 'dodge', 104, '闪避'),
  chance('叠浪', 'again', 103, '连击'),
  chance('回山', 'counter', 102, '反击'),
];

/** Strengthens heroes in the double tower. */
const TOWER: Kind = { name: '双塔', icon: 'tower' };

/** By element: the skills of the skill nodes, in turn. */
const KINDS: Kind[][] = [
  [ATTACK, CRIT, DEFENCE, TOWER],
  [HP, DRAIN, ATTACK, TOWER],
  [SPEED, DODGE, HP, TOWER],
  [ATTACK, AGAIN, SPEED, TOWER],
  [DEFENCE, COUNTER, HP, TOWER],
];
/** Boards whose first skill strengthens the skills of heroes, with the amount at each level. */
const FOR_HEROES: Record<number, number[]> = { 1: [1, 1, 2], 4: [1] };

interface Step {
  group: number;
  activeLevel: number;
  kind: Kind;
  element: number;
  effect: { type: number; args: number[] };
  /** The effect works in the double tower only. */
  isForTower?: boolean;
  says: string;
  /** Place in the list of the double tower's battles, from 1. 0 for skills without effect there. */
  tier: number;
}

/** Heroes of one occupation rise by levels, or in attack. */
function towerHelp(board: number, job: number, step: number): Pick<Step, 'effect' | 'says'> {
  const whom = `双塔中，${JOB_NAMES[job]}英灵的`;
  if (board % 2 === 0)
    return { effect: { type: TowerHelp.Levels, args: [job, step * board] }, says: `${whom}等级+${step * board}` };
  const share = 200 * step + 100 * board;
  return { effect: { type: TowerHelp.Share, args: [job, ATTACK_ID, share] }, says: `${whom}攻击+${share / 100}%` };
}

const percent = (id: number, value: number): string => (id > 100 ? `${value / 100}%` : String(value));

function stepsOf(board: number, place: number, element: number): Step[] {
  const group = 1000 * board + 10 * place + element;
  const heroes = place === 0 ? FOR_HEROES[board] : undefined;
  const kind = heroes ? HEROES : KINDS[element - 1][place % 4];
  // Boards 3 to 5 have one skill for the double tower each.
  const common = { group, kind, element, tier: kind === TOWER ? board - 2 : 0 };
  if (heroes)
    return heroes.flatMap((more, i) =>
      // Skip steps that have the same amount as the one before.
      more === heroes[i - 1]
        ? []
        : [
            {
              ...common,
              activeLevel: STEPS[board - 1][i],
              effect: { type: Help.Heroes, args: [element, more] },
              says: `${elements[element - 1]}系英灵的技能等级+${more}，最高${HERO_SKILL_LEVELS}级`,
            },
          ],
    );
  if (kind === TOWER)
    return STEPS[board - 1].map((activeLevel, i) => ({
      ...common,
      activeLevel,
      isForTower: true,
      ...towerHelp(board, element, i + 1),
    }));
  const [id, called, value] = kind.raises!;
  return STEPS[board - 1].map((activeLevel, i) => {
    const much = Math.round(value * FORCES[board - 1] * (1 + i));
    return {
      ...common,
      activeLevel,
      effect: { type: Help.Attribute, args: [id, much] },
      says: `${called}+${percent(id, much)}`,
    };
  });
}

const boards = Array.from({ length: BOARD_COUNT }, (_, i) => i + 1);
const skillNodes = (board: number): number[] =>
  layoutOf(board).flatMap(({ type, id }) => (type === Node.Skill ? [id] : []));

/** The skills of a board's nodes with an element. */
export const groupsOf = (board: number, element: number): Record<number, number> =>
  Object.fromEntries(skillNodes(board).map((node, place) => [node, 1000 * board + 10 * place + element]));

const steps: Step[] = boards.flatMap((board) =>
  skillNodes(board).flatMap((_, place) => elements.flatMap((_, i) => stepsOf(board, place, i + 1))),
);
const allKinds = [HEROES, TOWER, HP, ATTACK, DEFENCE, SPEED, CRIT, DRAIN, DODGE, AGAIN, COUNTER];
export const iconOf = (element: number, icon: string): string => `board_skill_${icon}_${element}`;
/** Every picture of a skill, and the sign on it. */
export const icons = elements.flatMap((_, i) =>
  allKinds.map(({ icon, name }) => ({ name: iconOf(i + 1, icon), element: i + 1, sign: name[0] })),
);

/** The id of the effect at each skill level. */
const effectId = ({ group, activeLevel }: Step): number => 1000 * group + activeLevel;

const rowsOf = (isForTower: boolean) =>
  Object.fromEntries(
    steps
      .filter((step) => !!step.isForTower === isForTower)
      .map((step) => [effectId(step), { id: effectId(step), ...step.effect }]),
  );
export const effectRows = rowsOf(false);
export const towerRows = rowsOf(true);

export const skillRows: Record<number, Record<number, SkillRow>> = {};
for (const step of steps) {
  skillRows[step.group] ??= {};
  skillRows[step.group][step.activeLevel] = {
    activeLevel: step.activeLevel,
    type: step.isForTower ? 2 : 1,
    skillId: [effectId(step)],
    name: words(PREFIXES[step.element - 1] + step.kind.name),
    desc: words(step.says),
    res: iconOf(step.element, step.kind.icon),
    element: step.element,
    sourceTier: step.tier,
  };
}
