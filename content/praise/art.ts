/*
 * Draws a banner and two titles for each social action, and one more banner for the chat. The
 * endings in the list complete the picture names.
 */
import type { Picture } from '../art/draw';
import { poster } from '../offers/art';
import { title } from '../offers/titles';

const [LARGE, SMALL] = [44, 28];

/** Actions on social media that support the game: the end of the picture names, and the texts. */
const favours: [banner: string, name: string, words: string, more: string, scene: string, thing: string][] = [
  ['anzan', 'zanzan', '点赞主页', '关注仙乡新鲜事', 'scene_hall', 'peach'],
  ['shequ', 'zshequn', '加入社群', '与道友畅聊攻略', 'scene_palace', 'drum'],
  ['fenxiang', 'zfenxiang', '分享仙途', '邀朋友一同修行', 'scene_snow', 'scroll'],
];

/**
 * The chat banner is drawn under one name and then stored as praise_banner; the name must follow
 * the spread to take effect.
 */
export const praiseArt: Picture[] = [
  ...favours.flatMap(([banner, name, words, more, scene, thing]) => [
    poster(`fb_banner_${banner}`, scene, 620, [thing], [568, 248]),
    title(`fb_bm_d${name}`, words, LARGE),
    title(`fb_bm_x${name}`, more, SMALL),
  ]),
  {
    ...poster('chat_banner_praise', 'scene_forest', 640, ['peach', 'book', 'gift'], [552, 220]),
    name: 'praise_banner',
  },
];
