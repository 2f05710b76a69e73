import { group, type Picture, picture } from '../art/draw';
import { itemDrawing } from '../art/items';
import { poster } from '../offers/art';
import { bright } from '../shop/art';

const SIZE = [688, 340];

/** Card → name, landscape, main object and others. The last two cards have a headline where a third object would lie. */
const cards: [id: number, chat: string, words: string, scene: string, y: number, ...things: string[]][] = [
  [11000002, 'yueka', '月卡', 'scene_hall', 700, 'diamond', 'key', 'speed'],
  [11000001, 'zhongshenka', '终身卡', 'scene_palace', 700, 'chest_gold', 'diamond', 'lantern'],
  [11000007, 'sdcyka', '灵矿卡', 'scene_desert', 700, 'ore', 'gem_yellow', 'gem_red'],
  [11000009, 'diaoyuka', '垂钓卡', 'login_bg', 1180, 'fish', 'coin'],
  [11000012, 'lintianyueka', '灵田卡', 'scene_forest', 700, 'herb', 'peach'],
];

function banner(name: string, size: number[], words: string, scene: string, y: number, things: string[]): Picture {
  const picture = poster(name, scene, y, things, size);
  const [width, height] = size;
  const title = bright(words, width * 0.22, height * 0.42, height * 0.26);
  return {
    ...picture,
    svg: picture.svg.replace('</svg>', `<g transform="translate(120 ${y}) scale(${720 / width})">${title}</g></svg>`),
  };
}

const icons = {
  mrtj: 'gift',
  yueka: 'diamond',
  zska: 'token',
  jijin: 'ingot',
  sdcy: 'ore',
  diaoyu: 'fish',
  ltgj: 'herb',
};

/** The banners of privilege cards in their window and in the chat, and the tab icons. */
export const cardArt: Picture[] = [
  ...cards.flatMap(([id, chat, words, scene, y, ...things]) => [
    banner(`card_banner_${id}`, SIZE, words, scene, y, things),
    poster(`chat_banner_${chat}`, scene, y, things, [460, 160]),
  ]),
  poster('card_banner_grow', 'scene_hall', 720, ['chest_jade', 'key', 'speed'], [592, 156]),
  ...Object.entries(icons).map(([name, kind]) =>
    picture(`czhl_bm_icon_${name}`, 44, 44, group('scale(0.5)', itemDrawing(kind))),
  ),
];
