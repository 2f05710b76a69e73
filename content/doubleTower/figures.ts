/*
 * Gathers the ship keys and the effect names from the skill, buff and mark tables into one list,
 * where the Set drops repeated names.
 */
import { towerShips } from './ship';
import { tables } from './tables';

const { DoubleTowerSkillConfig: skills, DoubleTowerSkillBuffConfig: buffs, DoubleTowerVFXConfig: marks } = tables;
/**
 * Flying objects with any other showType are left out, while hit effects are listed without this
 * check.
 */
const ANIMATION = 2;

/** Both ships, and the effects listed in the tables. */
export const figures = [
  ...new Set([
    ...Object.keys(towerShips),
    ...Object.values(skills).flatMap(({ flyingObjectEffect: flight, hitEffect }) => [
      ...(flight?.showType === ANIMATION ? [flight.name] : []),
      ...(hitEffect ? [hitEffect.name] : []),
    ]),
    ...Object.values(buffs).flatMap(({ effectSpineList }) => effectSpineList ?? []),
    ...Object.values(marks).map(({ spineName }) => spineName),
  ]),
];
