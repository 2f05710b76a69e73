import { Group } from '../../engine';
import { appearanceOf } from './avatarParts';
import { SpineHelper } from './SpineHelper';

/** The layers of a mount from back to front: the bit that says whether it exists, and the end of its file name. */
const LAYERS = [
  [8, '_b'],
  [1, ''],
  [2, '_m'],
  [4, '_f'],
] as const;

/** Creates the idle figure of a mount without its rider, with all layers. */
export function mountFigure(id: number): Group {
  const figure = new Group();
  const { appearance, extraRes } = appearanceOf(id);
  for (const [bit, end] of LAYERS) {
    const layer = appearance && (extraRes || 1) & bit ? SpineHelper.createAsyncSpine(appearance + end) : null;
    if (layer) figure.addChild(layer).setAnimation(0, 'm_stand_1', true);
  }
  return figure;
}
