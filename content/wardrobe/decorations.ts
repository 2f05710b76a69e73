export const NAME = 91_000_000;
/** How things of a kind are come by. */
export const WAY = 91_900_000;

interface Decoration {
  id: number;
  type: number;
  name: string;
  quality: number;
  /** In lists. */
  icon: string;
  picture?: string;
  figure?: string;
  attrs?: Record<number, number>;
  /** How long it lasts. */
  days?: number;
}

const [TITLE, FRAME, BUBBLE, FOOTPRINT, BACKGROUND] = [101, 103, 104, 105, 200];

const numbered = (type: number, rows: Omit<Decoration, 'id' | 'type'>[]): Decoration[] =>
  rows.map((row, i) => ({ id: type * 100 + i + 1, type, ...row }));

const titles = ['初入江湖', '仗剑天涯', '逍遥散人', '一剑霜寒', '名动九州', '桃花坞主'];
const scenes = [
  ['云海', 'poster_clouds'],
  ['竹林', 'poster_forest'],
  ['平湖', 'poster_lake'],
  ['雪岭', 'poster_valhalla'],
];

/** Titles, frames, bubbles, footprints and the grounds of cards. */
export const decorations: Decoration[] = [
  ...numbered(
    TITLE,
    titles.map((name, i) => ({
      name,
      quality: i + 2,
      icon: `title_${i + 1}`,
      picture: `title_${i + 1}`,
      attrs: { 1: 100 * (i + 1), 2: 10 * (i + 1) },
      ...(i === 5 && { days: 7 }),
    })),
  ),
  ...numbered(FRAME, [
    { name: '翠叶头像框', quality: 5, icon: 'head_frame_jade', picture: 'head_frame_jade', attrs: { 1: 200 } },
    { name: '流火头像框', quality: 7, icon: 'head_frame_fire', picture: 'head_frame_fire', attrs: { 1: 400 } },
  ]),
  ...numbered(
    BUBBLE,
    ['翠玉气泡', '桃花气泡', '夜空气泡'].map((name, i) => ({
      name,
      quality: i + 4,
      icon: `chat_bubble_${i + 1}`,
      picture: `chat_bubble_${i + 1}`,
    })),
  ),
  ...numbered(
    FOOTPRINT,
    ['桃花', '青莲', '霜花'].map((name, i) => ({
      name: `${name}足迹`,
      quality: i + 5,
      icon: `item_gem_${['red', 'green', 'blue'][i]}`,
      figure: `sp_footprint_${i}`,
      attrs: { 2: 50 + 50 * i },
    })),
  ),
  ...numbered(
    BACKGROUND,
    scenes.map(([name, picture], i) => ({ name: `${name}名片`, quality: i + 4, icon: picture, picture })),
  ),
];
