import { GameModules } from '../../../core/modules/GameModules';
import { type Instance, registry } from '../../../core/modules/registry';
import { LayerManager } from '../../../core/view/LayerManager';
import { Event, type Group } from '../../../engine';

let light: Instance<'SkeletonAnimation'> | null = null;

/** Whether the light of a new level is visible. */
export const isLevelUpShown = (): boolean => !!light?.stage;

/** Shows a light around the player's figure when he reaches a new level, as soon as no clouds cover him. */
export async function playLevelUp(ground: Group, isHeard: boolean): Promise<void> {
  const shown = registry.get('SpineHelper')?.createAsyncSpine('sp_ui_shengji');
  if (shown) hang(shown, ground);
  const [clouds] = LayerManager.UI_Loading.children;
  if (clouds) await new Promise((gone) => clouds.once(Event.REMOVED_FROM_STAGE, gone));
  if (isHeard) GameModules.SoundManager.PlayEffect('common_levelup_2_mp3');
  if (!shown) return;
  shown.visible = true;
  await shown.setAnimation(0, 'a_1', false).waitPlayEnd();
  shown.removeFromParent();
}

function hang(shown: Instance<'SkeletonAnimation'>, ground: Group): void {
  light = shown;
  shown.visible = false;
  const role = GameModules.RaidMgr.mMapRaid?.getMainRole();
  if (!role) shown.setPosition({ x: ground.width / 2, y: ground.height / 2 });
  (role ?? ground).addChild(shown);
  // After a change of the map, another character reuses the player's figure.
  shown.once(Event.REMOVED_FROM_STAGE, () => shown.removeFromParent());
}
