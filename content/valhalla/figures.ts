import type { Figure } from '../rigs/figure';
import { person } from '../rigs/person';
import { figureOf, kinds } from './kinds';

export const figures = kinds.map(({ id }) => figureOf(id));

/** Heroes stand in their hall, walk and strike; what else people can do would only make them heavy. */
const DEEDS = ['m_stand_1', 'm_stand_jx', 'm_move_1', 'm_attack_1', 'm_attack_1_a', 'hurt', 'die', 'stun'];

export const heroFigures: Record<string, () => Figure> = Object.fromEntries(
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
