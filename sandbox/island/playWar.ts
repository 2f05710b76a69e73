import { System } from '../../src/core/ids';
import { GameModules } from '../../src/core/modules/GameModules';
import { type Playing, startPlaying } from '../playing';

/** For tests: a player of the island war while fights are allowed, without other windows. */
export async function playWar(): Promise<Playing> {
  const playing = await startPlaying({ level: 45 });
  playing.server.step(playing.me.id, ({ player }) => void player.unlock.unlocked.push(System.IslandWar));
  playing.server.attemptEach(playing.me.id, 'entered');
  GameModules.UnlockSystem.isSystemUnlock = () => true;
  await playing.gm('island 2');
  await playing.pass(3);
  GameModules.ViewManager.closeAllPopUp();
  return playing;
}
