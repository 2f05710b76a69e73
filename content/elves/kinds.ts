/** The names of the elves' races, in order. */
export const RACES = ['花木', '炎火', '流泉', '星月', '山石'];
/** The names of the elves' roles, in order. */
export const JOBS = ['先锋', '守护', '术法', '治愈', '奇袭'];

export interface Kind {
  id: number;
  /**
   * One of 4, 6 and 7, the keys of the quality tables in skills.ts and tables.ts.
   */
  quality: number;
  /** Race and roles, starting at 1. */
  race: number;
  /**
   * The order counts: skills.ts takes the additional skill from the first role only, so [4, 3]
   * gets the fourth gift.
   */
  jobs: number[];
  name: string;
  says: string;
}

type Row = [quality: number, name: string, jobs: number[], says: string];

/**
 * The position sets the id, so a new elf belongs at the end of its race. Inserting one earlier
 * renumbers those after it, and exchange.ts names 156_101, 156_301 and 156_401 directly.
 */
const rows: Row[][] = [
  [
    [7, '芳菲', [4, 3], '百花之主，走过的地方四季如春'],
    [6, '青萝', [2, 4], '攀着月光长大的藤精，最会护人'],
    [4, '笋儿', [1], '刚冒尖的小竹笋，走路一蹦一跳'],
    [4, '菌菌', [4], '下雨天，撑的是自己的伞'],
  ],
  [
    [7, '朱明', [3, 1], '夏神炉中的一簇火，烧了三千年'],
    [6, '灯芯', [5, 3], '守着古灯的小火苗，怕风不怕黑'],
    [4, '烛泪', [3], '爱哭的蜡烛精，越哭越矮'],
    [4, '爆栗', [1], '急性子的栗子，一生气就蹦'],
  ],
  [
    [7, '沧溟', [2, 3], '北海深处的一滴水，记得所有潮汐'],
    [6, '听雨', [4, 5], '住在屋檐下，雨落时才肯开口'],
    [4, '露珠', [4], '太阳一出，就躲进叶子底下'],
    [4, '泡泡', [2], '吐出的泡泡里，装着小小的梦'],
  ],
  [
    [7, '望舒', [5, 4], '为月亮驾车的仙灵，衣袖带着清辉'],
    [6, '摘星', [3, 5], '把掉下来的星星，一颗颗送回去'],
    [4, '流萤', [5], '提着小灯笼，替迷路的人引路'],
    [4, '瞌睡', [2], '月亮一出来，它就困了'],
  ],
  [
    [7, '昆吾', [1, 2], '山腹中醒来的玉灵，一步一震'],
    [6, '金铎', [2, 3], '古寺铜铃成了精，铃声能安魂'],
    [4, '石墩', [2], '往门口一坐，谁也别想过去'],
    [4, '陶陶', [1], '窑里烧歪的小陶罐，偏偏最得意'],
  ],
];

/**
 * Race 4, place 2 gives 156_000 + 400 + 2 = 156_402. Beyond 99 places the ids would run into the
 * next race.
 */
const idOf = (race: number, place: number): number => 156_000 + race * 100 + place;

export const kinds: Kind[] = rows.flatMap((people, i) =>
  people.map(([quality, name, jobs, says], at) => ({
    id: idOf(i + 1, at + 1),
    quality,
    race: i + 1,
    jobs,
    name,
    says,
  })),
);

/** The item id of an elf's piece. */
export const pieceOf = (id: number): number => id + 1000;
