/** Somebody in the ranking of a boss. */
export interface BossRow {
  rank: number;
  name: string;
  damage: number;
  isSelf?: boolean;
  isLastKill?: boolean;
}

type Kill = Pick<BossRow, 'name' | 'rank'> & Partial<Pick<BossRow, 'damage'>>;

/** The first places, with the player as he is now. Who dealt the last blow is marked, and has a row of his own where he is not among them. */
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
  const isBeyond = !!lastKill && lastKill.rank > rows.length && lastKill.rank !== own.rank;
  if (isBeyond) rows.push({ damage: 0, ...lastKill, isLastKill: true });
  return { self, rows };
}
