import { GameModules } from '../../../core/modules/GameModules';
import { type Instance, registry } from '../../../core/modules/registry';
import { Event, type Group } from '../../../engine';

let light: Instance<'SkeletonAnimation'> | null = null;

/** Whether a new level still waits for its light, because a window hides the player's figure. */
export const newLevel = { isWaiting: false };

/** Whether the light of a new level is visible. */
export const isLevelUpShown = (): boolean => !!light?.stage;

/** Shows a light around the player's figure when he reaches a new level. */
export async function playLevelUp(ground: Group, isHeard: boolean): Promise<void> {
  if (isHeard) GameModules.SoundManager.PlayEffect('common_levelup_2_mp3');
  const shown = registry.get('SpineHelper')?.createAsyncSpine('sp_ui_shengji');
  if (!shown) return;
  light = shown;
  const role = GameModules.RaidMgr.mMapRaid?.getMainRole();
  if (!role) shown.setPosition({ x: ground.width / 2, y: ground.height / 2 });
  (role ?? ground).addChild(shown);
  // After a change of the map, another character reuses the player's figure.
  shown.once(Event.REMOVED_FROM_STAGE, () => shown.removeFromParent());
  await shown.setAnimation(0, 'a_1', false).waitPlayEnd();
  shown.removeFromParent();
}
