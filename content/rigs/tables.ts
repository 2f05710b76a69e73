import type { WeaponRow } from '../../src/battle/idle/attackRows';
import type { AppearanceRow } from '../../src/ui/rows';

const FIRST_SET = 304;
const SETS = 30;

/** The basic attack of each pair of sets (one for men, one for women): sword, fan, bow, staff or spear. */
const ATTACKS = [1101, 1102, 1103, 1104, 1101];

type Row = AppearanceRow & WeaponRow;

const row = (appearance: string, more: Partial<Row> = {}): Row => ({
  picture: '',
  appearance,
  ...more,
});

/** Clothes by set and kind, like the ids of their figures: 30401 is a weapon, 30400 its face. */
const clothes = Array.from({ length: SETS }, (_, i) => FIRST_SET + i).flatMap((set): [number, Row][] => [
  [set * 100, row(`sp_lian_${set}0`)],
  [
    set * 100 + 1,
    row(`sp_equip_${set}01`, {
      wuqiEff: 'sp_wuqi_eff_304',
      wuqiEffectId: ATTACKS[((set - FIRST_SET) >> 1) % ATTACKS.length],
    }),
  ],
  [set * 100 + 2, row(`sp_equip_${set}02`, { extraRes: 1 })],
  [set * 100 + 3, row(`sp_equip_${set}03`)],
  [set * 100 + 9, row(`sp_equip_${set}09`)],
]);

/** `ifActive`: a player who gets such a skin is asked whether he wants to wear it. */
const numbered = (from: number, count: number, kind: string): [number, AppearanceRow & { ifActive: number }][] =>
  Array.from({ length: count }, (_, i) => [from + i, { ...row(`sp_${kind}_${from + i}`), ifActive: 1 }]);

const appearances = [
  ...clothes,
  ...numbered(21001, 3, 'wing'),
  ...numbered(22101, 4, 'sword'),
  ...numbered(24001, 6, 'spirit'),
];

/** Clothes, mounts and companions of players. */
export const tables = { AppearanceConfig: Object.fromEntries(appearances) };

/** The figures of these rows, including the layers in front and behind. */
export const worn = appearances.flatMap(([id, { appearance = '' }]) => {
  const kind = appearance.startsWith('sp_equip_') ? id % 100 : 0;
  return kind === 3
    ? [appearance, `${appearance}_h`, `${appearance}_b`]
    : kind === 2
      ? [appearance, `${appearance}_b`]
      : [appearance];
});
