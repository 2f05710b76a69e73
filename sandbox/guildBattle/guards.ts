import type { WorldContext } from '../core/Context';
import { type Side as Fighter, robotSide } from '../fights/contenders';
import type { Side } from './state';

/** Row and position, because there are several guards of one kind. */
export const guardId = (row: number, { summary }: Pick<Side, 'summary'>, place: number): string =>
  `${row}-${summary.id}-${place}`;

export const guardRow = ({ row }: WorldContext, id: string) => row('GuildRobotConfig', Number.parseInt(id, 10));

/** The strongest kind of guard up to a level. */
export function guardAt({ tables }: WorldContext, level: number): number {
  const rows = Object.entries(tables.GuildRobotConfig ?? {});
  const fitting = rows.filter(([, guard], i) => !i || guard!.robotLv <= level);
  return Number(fitting.at(-1)?.[0] ?? 0);
}

export function guardSide(context: WorldContext, id: string): Fighter | undefined {
  const guard = guardRow(context, id);
  return guard && robotSide(context, guard);
}
