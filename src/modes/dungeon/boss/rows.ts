/** Row in the damage ranking. */
export interface BossRow {
  rank: number;
  name: string;
  damage: number;
  isSelf?: boolean;
  isLastKill?: boolean;
}

type Kill = Pick<BossRow, 'name' | 'rank'> & Partial<Pick<BossRow, 'damage'>>;

/**
 * Top rows of the ranking, with the player's current data. Marks the player who made the last attack; adds a row for him if he is not in
 * the top.
 */
export function bossRows(
  ranking: readonly Omit<BossRow, 'rank'>[],
  own: BossRow,
  lastKill?: Kill,
): { self: BossRow; rows: BossRow[] } {
  const isKiller = ({ name, rank }: BossRow) => name === lastKill?.name && rank === lastKill.rank;
  const self = { ...own, isSelf: true, isLastKill: isKiller(own) };
  const rows = [...ranking]
    .sort((a, b) => b.damage - a.damage)
    .map((entry, i): BossRow => {
      const row = { ...entry, rank: i + 1 };
      return row.rank === own.rank ? self : { ...row, isLastKill: isKiller(row) };
    });
  const isOwnKill = lastKill?.name === own.name || lastKill?.rank === own.rank;
  const isBeyond = !!lastKill && lastKill.rank > rows.length && !isOwnKill;
  if (isBeyond) rows.push({ damage: 0, ...lastKill, isLastKill: true });
  return { self, rows };
}
