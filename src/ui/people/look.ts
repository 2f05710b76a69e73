import { GameModules } from '../../core/modules/GameModules';
import { type DisplayObject, type Image, resources } from '../../engine';

export const DEFAULT_HEAD = 'head_11301';

/** A part that shows a figure by the name of its file. */
type Figure = DisplayObject & { res: string };

/** How a fashion looks: a picture, or a figure where there is one. */
export interface Look {
  picture: string;
  figure: string;
  /** A figure that plays over it. */
  effect: string;
}

export function lookOf(fashion: number): Look | undefined {
  const [appearance] = GameModules.Config.FashionConfig?.[fashion]?.appearIds ?? [];
  const row = GameModules.Config.AppearanceConfig?.[appearance];
  if (!row) return undefined;
  const { picture, appearance: figure = '', wuqiEff: effect = '' } = row;
  return { picture, figure: figure && resources.has(`${figure}_png`) ? figure : '', effect };
}

/** Shows a look in the one of two parts that fits. */
export function showLook(image: Image, figure: Figure, look: Look): void {
  figure.visible = !!look.figure;
  image.visible = !look.figure;
  if (look.figure) figure.res = look.figure;
  else image.source = look.picture;
}

/** The head of a fashion; one that has no picture is said once and shows the first head that every player has. */
export function headOf(fashion: number): Look {
  const look = lookOf(fashion);
  if (look?.picture && resources.has(look.picture)) return look;
  console.warn('缺少头像icon资源 ', fashion, ' 或没有头像的外观配置  用默认头像代替');
  return { picture: DEFAULT_HEAD, figure: '', effect: '' };
}

/** Robots have short ids, and nothing more to show. */
export const isPlayer = (id: string | undefined): id is string => id?.length === 24;
