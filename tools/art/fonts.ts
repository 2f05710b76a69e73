import { join } from 'node:path';
import { GlobalFonts } from '@napi-rs/canvas';
import { BRUSH } from '../../content/art/draw';
import { root } from '../files';

const file = 'ma-shan-zheng/files/ma-shan-zheng-chinese-simplified-400-normal.woff2';
if (!GlobalFonts.has(BRUSH)) GlobalFonts.registerFromPath(join(root, 'node_modules/@fontsource', file), BRUSH);
