import { GameModules } from '../../../core/modules/GameModules';
import type { RoleShowSpine } from '../../../ui/spine';

const SILHOUETTE = 0x000001;
const WHITE = 0xffffff;

interface Pose {
  action: string;
  loop?: boolean;
  isUnknown?: boolean;
}

/** Shows the character of a chapter, or a silhouette if it is not unlocked. */
export function showCharacter(
  figure: RoleShowSpine,
  chapter: number,
  gender: number,
  { action, loop = true, isUnknown }: Pose,
): void {
  const look = GameModules.RebornSimModel.getRoleShowSpineData(chapter, gender);
  figure.visible = !!look;
  if (!look) return;
  figure.tint = isUnknown ? SILHOUETTE : WHITE;
  // Until the new figure is loaded, the previous one would be visible.
  if (JSON.stringify(look) !== JSON.stringify(figure.showData)) figure.alpha = 0;
  figure.setLoadCallBack(() => {
    figure.alpha = 1;
    figure.setAnimtion(0, action, loop);
  });
  figure.setData(look);
}
