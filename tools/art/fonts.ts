/*
 * Registers the brush fonts under their family names when imported, so it must be loaded before
 * text is measured or drawn with them.
 */
import { join } from 'node:path';
import { GlobalFonts } from '@napi-rs/canvas';
import { BRUSH, TRADITIONAL_BRUSH } from '../../content/art/draw';
import { root } from '../files';

const files = {
  [BRUSH]: 'ma-shan-zheng/files/ma-shan-zheng-chinese-simplified-400-normal.woff2',
  [TRADITIONAL_BRUSH]: 'yuji-boku/files/yuji-boku-japanese-400-normal.woff2',
};
for (const [name, file] of Object.entries(files))
  if (!GlobalFonts.has(name)) GlobalFonts.registerFromPath(join(root, 'node_modules/@fontsource', file), name);
