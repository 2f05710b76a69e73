import { GameModules } from '../../src/core/modules/GameModules';
import { type Playing, startPlaying } from '../testing/playing';

/** For tests: a player of the island war while fights are allowed, without other windows. */
export async function playWar(): Promise<Playing> {
  const playing = await startPlaying({ level: 45 });
  await playing.gm('island 2');
  await playing.pass(3);
  GameModules.ViewManager.closeAllPopUp();
  return playing;
}
