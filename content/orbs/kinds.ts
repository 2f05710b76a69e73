/** Four quarters of the sky, each with five of its mansions. */
interface Quarter {
  /**
   * Counts from 1 in the order of the list. It is part of the orb ids, and the skill pictures find
   * their quarter by it.
   */
  type: number;
  name: string;
  /**
   * The light tone draws the stars in the ball, and the other two form its depth.
   */
  color: [light: string, middle: string, dark: string];
  /** The attributes that awaken, in order, with their values for the lowest quality. */
  wakes: [attribute: number, value: number][];
  /**
   * The place in this list decides the attribute and quality of the orb, so reordering mansions
   * changes what existing ids stand for. There must be five, as many as the two lists of
   * attributes and qualities have entries. The last one also appears in the night sky.
   */
  mansions: Mansion[];
}

/**
 * A line may pass through a star again in order to branch, as in 参宿, or return to its first star
 * to close the figure, as in 井宿.
 */
interface Mansion {
  name: string;
  says: string;
  /** The stars in an area of 100 × 100, connected by a line in this order. */
  stars: [x: number, y: number][];
}

/**
 * These start at 1, so 0 is not an attribute position.
 */
export const [ATTACK, LIFE, GUARD] = [1, 2, 3];
/** The attribute and quality of each orb in a quarter. */
const POSITIONS = [ATTACK, LIFE, GUARD, LIFE, ATTACK];
/**
 * Read by the same index as the positions: the fourth mansion is a life orb of quality 6, the
 * fifth an attack orb of quality 7. Guard therefore occurs only in quality 4.
 */
const QUALITY_OF = [4, 4, 4, 6, 7];
/**
 * The distinct qualities in rising order. Each one needs an entry in worthOf.
 */
export const QUALITIES = [4, 6, 7];

// biome-ignore format: stars are read better in rows
export const quarters: Quarter[] = [
  {
    type: 1,
    name: '青龙',
    color: ['#d3f5dd', '#4fae86', '#1c5a4a'],
    wakes: [[11, 150], [101, 60], [6, 80]],
    mansions: [
      { name: '角宿', says: '青龙之角，先见春光', stars: [[38, 18], [62, 82]] },
      { name: '氐宿', says: '青龙之胸，万木之根', stars: [[22, 36], [42, 66], [70, 62], [80, 30]] },
      { name: '房宿', says: '青龙之腹，藏风纳气', stars: [[58, 16], [50, 38], [44, 60], [42, 84]] },
      { name: '尾宿', says: '青龙之尾，摆动生风', stars: [[32, 12], [30, 34], [34, 56], [50, 76], [70, 78], [78, 60]] },
      { name: '心宿', says: '青龙之心，其火夜照九州', stars: [[24, 34], [50, 50], [76, 70]] },
    ],
  },
  {
    type: 2,
    name: '朱雀',
    color: ['#ffe0c4', '#e2653c', '#84281c'],
    wakes: [[12, 150], [105, 100], [5, 80]],
    mansions: [
      { name: '井宿', says: '朱雀之冠，其光如泉', stars: [[34, 14], [32, 40], [30, 66], [60, 78], [64, 52], [66, 26], [34, 14]] },
      { name: '柳宿', says: '朱雀之喙，垂若柳丝', stars: [[72, 20], [56, 24], [44, 38], [40, 56], [48, 74]] },
      { name: '张宿', says: '朱雀之嗉，开张有度', stars: [[18, 50], [36, 36], [50, 52], [66, 38], [84, 52]] },
      { name: '星宿', says: '朱雀之颈，七星连珠', stars: [[50, 10], [54, 28], [44, 44], [50, 58], [36, 70], [52, 82], [68, 76]] },
      { name: '翼宿', says: '朱雀之翼，一振焚云', stars: [[12, 30], [32, 44], [50, 34], [68, 44], [88, 30], [68, 44], [50, 74], [32, 44]] },
    ],
  },
  {
    type: 3,
    name: '白虎',
    color: ['#fffbe8', '#dcb65c', '#7c5a1e'],
    wakes: [[103, 100], [102, 100], [5, 80]],
    mansions: [
      { name: '奎宿', says: '白虎之足，行于西方', stars: [[50, 12], [30, 30], [26, 54], [44, 72], [64, 66], [74, 44], [66, 24], [50, 12]] },
      { name: '娄宿', says: '白虎之背，聚而不散', stars: [[22, 58], [52, 40], [78, 46]] },
      { name: '胃宿', says: '白虎之腹，仓廪充盈', stars: [[28, 70], [50, 28], [74, 66], [28, 70]] },
      { name: '昴宿', says: '白虎之首，群星如簇', stars: [[30, 44], [44, 32], [60, 36], [70, 52], [54, 58], [44, 46], [30, 44]] },
      { name: '参宿', says: '白虎之身，三星高照', stars: [[26, 14], [40, 48], [50, 50], [60, 52], [74, 16], [60, 52], [72, 86], [50, 50], [28, 84], [40, 48]] },
    ],
  },
  {
    type: 4,
    name: '玄武',
    color: ['#d6ebfb', '#4c82bd', '#1d3a66'],
    wakes: [[13, 180], [156, 120], [6, 80]],
    mansions: [
      { name: '牛宿', says: '玄武之首，隔河相望', stars: [[50, 16], [50, 38], [32, 56], [42, 78], [50, 38], [68, 58]] },
      { name: '女宿', says: '玄武之身，织就云锦', stars: [[26, 30], [46, 42], [60, 60], [78, 56]] },
      { name: '虚宿', says: '玄武之空，静极生明', stars: [[36, 20], [62, 80]] },
      { name: '室宿', says: '玄武之宫，可避风雨', stars: [[26, 22], [28, 74], [72, 78], [74, 24], [26, 22]] },
      { name: '斗宿', says: '玄武之魄，执斗量天', stars: [[14, 34], [32, 40], [48, 52], [50, 74], [74, 80], [80, 58], [48, 52]] },
    ],
  },
];

/**
 * A mansion together with what its place in the quarter determines.
 */
export interface OrbKind extends Mansion {
  id: number;
  /**
   * Refers to the shared quarter object and is not a copy, so it must not be changed through an
   * orb.
   */
  quarter: Quarter;
  position: number;
  quality: number;
  /**
   * The name of the small picture. The large one adds "_L" to it.
   */
  picture: string;
}

/**
 * Ids advance by ten for each quarter, picture numbers only by five. The fourth mansion of the
 * second quarter has the id 32000 + 20 + 3 + 1 = 32024 and the picture 11 + 5 + 3 = 19. The 20
 * orbs fill the picture numbers 11 to 30 without gaps, so a sixth mansion in a quarter would take
 * the number of the next quarter's first.
 */
export const kinds: OrbKind[] = quarters.flatMap((quarter, i) =>
  quarter.mansions.map((mansion, at) => ({
    ...mansion,
    id: 32_000 + quarter.type * 10 + at + 1,
    quarter,
    position: POSITIONS[at],
    quality: QUALITY_OF[at],
    picture: `icon_orb_${11 + i * 5 + at}`,
  })),
);

/** The strength of an orb relative to the lowest quality. */
export const worthOf: Record<number, number> = { 4: 1, 6: 1.6, 7: 2.4 };
