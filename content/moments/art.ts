import type { Picture } from '../art/draw';
import { poster } from '../offers/art';
import { title } from '../offers/titles';

/** The players' community of a host. */
export const momentsArt: Picture[] = [
  poster('yxq_banner_1', 'scene_hall', 600, ['lantern', 'scroll', 'peach'], [616, 280]),
  poster('yxq_banner_rookie', 'scene_forest', 640, ['gift', 'diamond', 'key'], [616, 280]),
  {
    ...poster('chat_banner_post', 'scene_snow', 700, ['book', 'fan', 'envelope'], [616, 208]),
    name: 'yxq_bm_postBg_1',
  },
  title('ui_yxqz_btn', '进入游戏圈', 40),
  title('ui_yxq_btn_djjr', '点击进入', 32),
];
