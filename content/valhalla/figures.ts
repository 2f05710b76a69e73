import type { Figure } from '../rigs/figure';
import { person } from '../rigs/person';
import { figureOf, kinds } from './kinds';

/** The heroes shown in offers, by the figure names used there. */
const GUESTS: Record<string, number> = {
  sp_dt_hero_26241: 126_461,
  sp_dt_hero_26242: 126_162,
  sp_dt_hero_26141: 126_261,
};

export const figures = [...kinds.map(({ id }) => figureOf(id)), ...Object.keys(GUESTS)];

/** The animations that heroes need. The others are left out to keep the files small. */
const DEEDS = ['m_stand_1', 'm_stand_jx', 'm_move_1', 'm_attack_1', 'm_attack_1_a', 'hurt', 'die', 'stun'];

const own: Record<string, () => Figure> = Object.fromEntries(
  kinds.map(({ id, look }) => [
    figureOf(id),
    () => {
      const figure = person(look);
      return {
        ...figure,
        clips: Object.fromEntries(DEEDS.flatMap((name) => (figure.clips[name] ? [[name, figure.clips[name]]] : []))),
      };
    },
  ]),
);

export const heroFigures = {
  ...own,
  ...Object.fromEntries(Object.entries(GUESTS).map(([name, id]) => [name, own[figureOf(id)]])),
};
