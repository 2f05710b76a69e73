import { raceScene } from '../horseRace/ground';
import { box, brushed, type Picture, veil } from './draw';
import { scenes } from './scenes';

/** A section of a landscape or of another picture, as a separate picture. `wide` is the width of the section. */
export function view(
  name: string,
  scene: string | Picture,
  x: number,
  y: number,
  wide: number,
  size = [560, 400],
): Picture {
  const [width, height] = size;
  const { svg: whole } = typeof scene === 'string' ? scenes.find((picture) => picture.name === scene)! : scene;
  const svg = whole.replace(
    /width="\d+" height="\d+" viewBox="[^"]*"/,
    `width="${width}" height="${height}" viewBox="${x} ${y} ${wide} ${Math.round((wide * height) / width)}"`,
  );
  return { name, width, height, svg };
}

/** A strip of landscape with a title in brush lettering. */
function banner(index: number, word: string, scene: string, x: number, y: number): Picture {
  const land = view(`announcement_banner_${index}`, scene, x, y, 860, [620, 150]);
  const shade = veil('#1d2b2c', 0.05, 0.5);
  const words = shade.def + box(x, y, 860, 210, 0, { fill: shade.paint }) + brushed(word, x + 430, y + 142, 112, WORD);
  return { ...land, svg: land.svg.replace('</svg>', `${words}</svg>`) };
}

const WORD = { fill: '#fff4d6', stroke: '#6d4a1e', strokeWidth: 5, paintOrder: 'stroke', letterSpacing: 24 };

/** The posters of the game modes. */
export const posters: Picture[] = [
  banner(1, '公告', 'scene_hall', 50, 620),
  banner(2, '活动', 'scene_palace', 50, 760),
  banner(3, '更新', 'scene_desert', 50, 800),
  banner(4, '福利', 'scene_snow', 50, 800),
  view('poster_clouds', 'scene_hall', 0, 620, 720),
  view('poster_forest', 'scene_forest', 120, 640, 720),
  // A version with more sky, for windows that grow with the screen.
  view('poster_clouds_tall', 'scene_hall', 0, 300, 720, [560, 653]),
  view('poster_forest_tall', 'scene_forest', 120, 314, 720, [560, 653]),
  view('poster_lake', 'login_bg', 0, 1180, 720),
  view('poster_dungeon', 'scene_desert', 0, 640, 560),
  view('poster_temple', 'scene_palace', 200, 690, 560),
  view('poster_palace', 'scene_palace', 0, 860, 620),
  view('poster_valhalla', 'scene_snow', 300, 680, 560),
  view('poster_auction', 'login_ld_bg', 180, 850, 600),
  view('poster_island', 'login_bg', 540, 540, 400),
  view('poster_arena', 'scene_hall', 60, 560, 840),
  view('poster_race', raceScene, 60, 640, 840),
];
