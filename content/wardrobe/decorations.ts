export const NAME = 91_000_000;
/** The text ids of the sources, by kind. */
export const WAY = 91_900_000;

/** The ids of skins start here, followed by the kind. */
const SKINS = 40_000;

interface Decoration {
  id: number;
  type: number;
  name: string;
  quality: number;
  /** The icon in lists. */
  icon: string;
  picture?: string;
  figure?: string;
  attrs?: Record<number, number>;
  /** Duration in days. */
  days?: number;
  /** The id of another item with the same appearance. */
  like?: number;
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

/** Skins for wings, mounts and spirits. */
const skin = (type: number, name: string, quality: number, i: number, like: number, icon: string): Decoration => ({
  id: SKINS + type * 100 + i + 1,
  type,
  name,
  quality,
  icon,
  like,
  attrs: { 2: 40 * (quality - 4) },
});

/** Titles, portrait frames, speech bubbles, footprints and card backgrounds. */
export const decorations: Decoration[] = [
  ...['流火之翼', '幻蝶之翼'].map((name, i) => skin(2, name, 6 + i, i, 21002 + i, `wings_${21002 + i}`)),
  ...['踏云', '御风葫芦'].map((name, i) => skin(5, name, 6, i, 22102 + i, `mount_${22102 + i}`)),
  ...['潮灵之影', '叶灵之影'].map((name, i) => skin(17, name, 6 - i, i, 24005 + i, `spirit_${24005 + i}`)),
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
      icon: `footprint_${i}`,
      figure: `sp_footprint_${i}`,
      attrs: { 2: 50 + 50 * i },
    })),
  ),
  ...numbered(
    BACKGROUND,
    scenes.map(([name, picture], i) => ({ name: `${name}名片`, quality: i + 4, icon: picture, picture })),
  ),
];
