import type { Picture } from './draw';
import { scenes } from './scenes';

/** A piece of a landscape as a picture of its own; `wide` is how much of the landscape it shows. */
export function view(name: string, scene: string, x: number, y: number, wide: number, size = [560, 400]): Picture {
  const [width, height] = size;
  const whole = scenes.find((picture) => picture.name === scene)!;
  const svg = whole.svg.replace(
    /width="\d+" height="\d+" viewBox="[^"]*"/,
    `width="${width}" height="${height}" viewBox="${x} ${y} ${wide} ${Math.round((wide * height) / width)}"`,
  );
  return { name, width, height, svg };
}

/** What the posters of the modes show. */
export const posters: Picture[] = [
  view('poster_dungeon', 'scene_desert', 0, 640, 560),
  view('poster_temple', 'scene_palace', 200, 690, 560),
  view('poster_valhalla', 'scene_snow', 300, 680, 560),
  view('poster_auction', 'login_ld_bg', 180, 850, 600),
  view('poster_island', 'login_bg', 540, 540, 400),
  view('poster_arena', 'scene_hall', 60, 560, 840),
  view('poster_race', 'scene_desert', 360, 740, 560),
];
