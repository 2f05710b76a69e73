/*
 * Gives the world's tables the type that the soul rules expect; nothing is checked at run time.
 */
import type { AllTables } from '../../src/growth/petSouls/rules';
import type { CatchTables } from '../../src/modes/dungeon/petSouls/rules';
import type { WorldContext } from '../core/Context';

export const tablesOf = ({ tables }: Pick<WorldContext, 'tables'>) => tables as unknown as AllTables & CatchTables;
