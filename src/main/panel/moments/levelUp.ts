import { GameModules } from '../../../core/modules/GameModules';
import { registry } from '../../../core/modules/registry';
import type { Group } from '../../../engine';

/** Shows a light on the ground when the player reaches a new level. */
export async function playLevelUp(ground: Group, isHeard: boolean): Promise<void> {
  if (isHeard) GameModules.SoundManager.PlayEffect('common_levelup_2_mp3');
  const light = registry.get('SpineHelper')?.createAsyncSpine('sp_ui_shengji');
  if (!light) return;
  light.setPosition({ x: ground.width / 2, y: ground.height / 2 });
  ground.addChild(light);
  await light.setAnimation(0, 'a_1', false).waitPlayEnd();
  light.removeFromParent();
}
