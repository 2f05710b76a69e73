/*
 * Makes the banners and buttons for the community page of a host. Banners come from poster(), and
 * buttons are painted by hostButton() at the size they are given. The post banner is built under
 * one name and then gets another, because the name after the spread wins.
 */
import { box, brushed, fade, type Picture, picture } from '../art/draw';
import { poster } from '../offers/art';

/** A whole button, because the host draws it above the game. */
function hostButton(name: string, words: string, width: number, height: number): Picture {
  const face = fade('#f9dc95', '#e0a945');
  // Letters and corners grow with the height: 92 gives about 38.6 and 23.9, and 51 gives 21.4 and
  // 13.3.
  const [size, radius] = [height * 0.42, height * 0.26];
  const inner = { fill: 'none', stroke: '#fff2cf', strokeWidth: 2, opacity: 0.7 };
  // The brown box lies 6 units lower than the face and shows below it as a thick edge. The light
  // line is inset by 3 more units than the face, and its radius is smaller by 3 to keep the
  // corners parallel.
  const parts = [
    face.def,
    box(2, 8, width - 4, height - 10, radius, { fill: '#a9741f' }),
    box(2, 2, width - 4, height - 10, radius, { fill: face.paint }),
    box(5, 5, width - 10, height - 16, radius - 3, inner),
    brushed(words, width / 2, height * 0.46 + size * 0.36, size, { fill: '#5c2b12' }),
  ];
  return { ...picture(name, width, height, parts), isFile: true };
}

/** The players' community of a host. */
export const momentsArt: Picture[] = [
  poster('yxq_banner_1', 'scene_hall', 600, ['lantern', 'scroll', 'peach'], [616, 280]),
  poster('yxq_banner_rookie', 'scene_forest', 640, ['gift', 'diamond', 'key'], [616, 280]),
  {
    ...poster('chat_banner_post', 'scene_snow', 700, ['book', 'fan', 'envelope'], [616, 208]),
    name: 'yxq_bm_postBg_1',
  },
  hostButton('ui_yxqz_btn', '进入游戏圈', 264, 92),
  hostButton('ui_yxq_btn_djjr', '点击进入', 134, 51),
];
