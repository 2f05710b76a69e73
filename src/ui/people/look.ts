import { GameModules } from '../../core/modules/GameModules';
import { type Image, resources } from '../../engine';
import { type SkeletonAnimation, showDecoration } from '../spine';

export { isPlayer } from './isPlayer';

export const DEFAULT_HEAD = 'head_11301';

/** Appearance of a fashion: a picture, or an animated figure if available. */
export interface Look {
  picture: string;
  figure: string;
  /** File of an animated effect on top. */
  effect: string;
}

export function lookOf(fashion: number): Look | undefined {
  const [appearance] = GameModules.Config.FashionConfig?.[fashion]?.appearIds ?? [];
  const row = GameModules.Config.AppearanceConfig?.[appearance];
  if (!row) return undefined;
  const { picture, appearance: figure = '', wuqiEff: effect = '' } = row;
  return { picture, figure: figure && resources.has(`${figure}_png`) ? figure : '', effect };
}

/** Shows a look in the image or in the figure and hides the other. */
export function showLook(image: Image, figure: SkeletonAnimation, look: Look): void {
  figure.visible = !!look.figure;
  image.visible = !look.figure;
  if (look.figure) showDecoration(figure, look.figure);
  else image.source = look.picture;
}

/** Avatar of a fashion. If it has no picture, logs this once and returns the default avatar. */
export function headOf(fashion: number): Look {
  const look = lookOf(fashion);
  if (look?.picture && resources.has(look.picture)) return look;
  console.warn('缺少头像icon资源 ', fashion, ' 或没有头像的外观配置  用默认头像代替');
  return { picture: DEFAULT_HEAD, figure: '', effect: '' };
}
