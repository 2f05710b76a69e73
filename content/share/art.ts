/*
 * Builds three chat banners with the same [568, 164], each with its own scene and item.
 */
import type { Picture } from '../art/draw';
import { poster } from '../offers/art';

export const shareArt: Picture[] = [
  poster('chat_banner_share_world', 'scene_hall', 640, ['scroll'], [568, 164]),
  poster('chat_banner_share_kuafu', 'scene_palace', 760, ['envelope'], [568, 164]),
  poster('chat_banner_share_union', 'scene_snow', 800, ['token'], [568, 164]),
];
