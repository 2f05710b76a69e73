/*
 * Builds the balance tables of the tower mode from compact definitions. Each entry of `kinds`
 * describes one defender type, and `defenderRow` expands it into a full row per level, with
 * neutral values for whatever the entry leaves out. `round` derives the monsters and coefficients
 * of a round from its number alone. `towerTables` gathers the results under their table names; the
 * bullet ids of the defenders and the monster ids of the rounds must exist as keys in the bullet
 * and enemy tables there.
 */
import { BOSS_ROUND, DefenderType, SeekType } from '../../src/modes/synthTower/consts';
import type { BulletRow, DefenderRow, EnemyRow, RoundRow, TowerBase } from '../../src/modes/synthTower/tables';
import { words } from '../kit';

/**
 * Levels run from 0 to 4, so `speedRates` and `rewards` need five entries. A missing entry falls
 * back to 1 or 0 without an error.
 */
const LEVELS = 5;
const { Around_Cell, Vertical, Horizontal, Self_Cell, None } = SeekType;

interface Kind {
  type: DefenderType;
  res: string;
  called: string;
  says: string;
  atk?: number;
  /** Factor of the attack from level to level. */
  grows?: number;
  atkType: SeekType;
  atkInterval?: number;
  shootRange?: number;
  bulletId?: number;
  speedRates?: readonly number[];
  rewards?: readonly number[];
}

const kinds: readonly Kind[] = [
  {
    type: DefenderType.ZGL,
    res: 'sp_tower_archer',
    called: '弓灵',
    says: '攻击身边一圈的妖怪。站在最上一排时，可以拖上城楼。',
    atk: 9,
    grows: 3.2,
    atkType: Around_Cell,
    atkInterval: 0.8,
    shootRange: 1,
    bulletId: 1,
  },
  {
    type: DefenderType.GY,
    res: 'sp_tower_sword',
    called: '剑灵',
    says: '攻击同一列的妖怪。',
    atk: 8,
    grows: 3.2,
    atkType: Vertical,
    atkInterval: 1.2,
    bulletId: 2,
  },
  {
    type: DefenderType.ZF,
    res: 'sp_tower_thunder',
    called: '雷灵',
    says: '攻击同一行的妖怪。',
    atk: 16,
    grows: 3.2,
    atkType: Horizontal,
    atkInterval: 1,
    bulletId: 3,
  },
  {
    type: DefenderType.TQ,
    res: 'sp_tower_pot',
    called: '聚宝罐',
    says: '合成后点击打开，可得步数；拖进城里，可换一点生命。',
    atkType: None,
    rewards: [0, 3, 8, 20, 50],
  },
  {
    type: DefenderType.JST,
    res: 'sp_tower_lamp',
    called: '寒灯',
    says: '让走过这一格的妖怪慢下来。',
    atkType: Self_Cell,
    speedRates: [0.7, 0.55, 0.42, 0.32, 0.22],
    bulletId: 4,
  },
];

/**
 * The attack grows by powers of `grows`: 9 with a factor of 3.2 gives 9, 29, 92, 295 and 944.
 * `isAddHp` follows the reward, so the pot has 0 at level 0, where its reward is 0, and 1 from
 * level 1 on.
 */
const defenderRow = (kind: Kind, level: number): DefenderRow => ({
  level,
  type: kind.type,
  reward: kind.rewards?.[level] ?? 0,
  atk: Math.round((kind.atk ?? 0) * (kind.grows ?? 1) ** level),
  atkType: kind.atkType,
  atkInterval: kind.atkInterval ?? 1,
  shootRange: kind.shootRange ?? 0,
  speedRate: kind.speedRates?.[level] ?? 1,
  bulletId: kind.bulletId ?? 0,
  res: `${kind.res}_${level}`,
  name: words(kind.called),
  desc: words(kind.says),
  isAddHp: Number(!!kind.rewards?.[level]),
});
/**
 * Keys start at `first`, and `make` receives the key, not the position: defender levels count from
 * 0, rounds from 1.
 */
const listed = <Row>(count: number, make: (i: number) => Row, first = 0): Record<number, Row> =>
  Object.fromEntries(Array.from({ length: count }, (_, i) => [first + i, make(first + i)]));

const base: TowerBase = {
  initPlayerHp: 5,
  playerHpMax: 5,
  addSwapCount: 5,
  monsterBloodAdd: 1800,
  levelStepsBonus: [1, 2, 3, 4],
};

const enemies: Record<number, EnemyRow> = {
  40001: { res: 'sp_tower_imp', basichp: 10, speed: 62, basicAtk: 1 },
  40002: { res: 'sp_tower_runner', basichp: 7, speed: 95, basicAtk: 1 },
  40003: { res: 'sp_tower_shell', basichp: 22, speed: 46, basicAtk: 1 },
  40011: { res: 'sp_tower_ox', basichp: 100, speed: 40, basicAtk: 1, param: 5 },
  40012: { res: 'sp_tower_dragon', basichp: 100, speed: 44, basicAtk: 1, param: 8 },
};

const ROUNDS = 20;
const BOSS_EVERY = 5;
/**
 * Both coefficients are computed for every round and rounded up. In round 20, `strength` is 23.5 *
 * 1.13 ** 5, which becomes 44, and `ofBoss` is 13 * 1.13 ** 7, which becomes 31.
 */
const round = (n: number): RoundRow => {
  // The first boss defeats players who swap without a plan. After it, the monsters grow about as fast as the board of
  // a careful player.
  const [strength, ofBoss] = [n < 6 ? 2 * n : 10 + 0.9 * (n - 5), 10 + 0.2 * (n - 5)].map((value, i) =>
    Math.ceil(value * 1.13 ** Math.max(0, n - [15, 13][i])),
  );
  // Rounds 5 and 15 bring 40011, rounds 10 and 20 bring 40012. Other rounds pick by `n % 4`: round
  // 19 has 28 of 40003.
  const isBoss = n % BOSS_EVERY === 0;
  return {
    type: isBoss ? BOSS_ROUND : 1,
    monsters: isBoss
      ? { id: (n / BOSS_EVERY) % 2 ? 40011 : 40012, count: 1 }
      : { id: [40001, 40001, 40002, 40003][n % 4], count: 6 + Math.floor(n * 1.2) },
    lineRefreshCount: 4,
    hpcoefficient: strength,
    atkcoefficient: 1,
    bosshpcoefficient: ofBoss,
    bossatkcoefficient: 1,
  };
};

const bullets: BulletRow[] = [
  { id: 1, spine: 'sp_tower_arrow', isChange: 1, initSize: 1 },
  { id: 2, spine: 'sp_tower_blade', isChange: 1, initSize: 1 },
  { id: 3, spine: 'sp_tower_bolt', isChange: 0, initSize: 1 },
  { id: 4, spine: 'sp_tower_frost', isChange: 0, initSize: 1 },
];

export const towerTables = {
  SynthTowerBaseConfig: base,
  SynthTowerLevelConfig: listed(ROUNDS, round, 1),
  SynthTowerDefenderConfig: Object.fromEntries(
    kinds.map((kind) => [kind.type, listed(LEVELS, (level) => defenderRow(kind, level))]),
  ),
  SynthTowerEnemyConfig: enemies,
  SynthTowerBulletConfig: Object.fromEntries(bullets.map((row) => [row.id, row])),
};
