import { BATTLE_PASS, battlePassOf } from '../../../src/activity/battlePass/rules';
import type { Kind, Run } from '../Kind';
import { passEnd, passModules } from '../passes';

const passOf = ({ context, row }: Run) => battlePassOf(context.tables, row.id);

/** The pass of a season: tasks give credit, and credit unlocks rewards. */
export const battlePass: Kind = {
  type: BATTLE_PASS,
  ...passEnd(passOf),
  operate: passModules(passOf),
  tasks: (run) => Object.keys(passOf(run)?.scores ?? {}).map(Number),
};
