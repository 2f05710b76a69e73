import { frame } from '../../engine';
import { HttpLogic } from '../http/HttpLogic';
import { GameServer } from './GameServer';

/**
 * The game's clock stands still while the device sleeps. The device clock shows how long that was only if nobody has changed it, so this asks
 * the account server. Timers of the time in between then run.
 */
export async function correctClock(): Promise<void> {
  const before = GameServer.serverTimeMilli - frame.now();
  await HttpLogic.getInst().checkLatestServer();
  const now = GameServer.serverTimeMilli;
  const slept = now - frame.now() - before;
  if (slept <= 0) return;
  frame.skip(slept);
  GameServer.setServerTime(now);
}
