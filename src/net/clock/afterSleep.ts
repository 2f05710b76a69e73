import { frame } from '../../engine';
import { HttpLogic } from '../http/HttpLogic';
import { GameServer } from './GameServer';

/** Delay in ms before the server is asked again. A device that has just woken may have no network. */
const RETRY = 3000;

/**
 * The game's clock stands still while the device sleeps. The device clock shows how long that was only if nobody has changed it, so this asks
 * the account server. Timers of the time in between then run.
 */
export async function correctClock(): Promise<void> {
  const before = GameServer.serverTimeMilli - frame.now();
  for (let isAnswered = false; !isAnswered; ) {
    await HttpLogic.getInst().checkLatestServer(() => (isAnswered = true));
    if (!isAnswered) await new Promise((next) => setTimeout(next, RETRY));
  }
  const now = GameServer.serverTimeMilli;
  const slept = now - frame.now() - before;
  if (slept <= 0) return;
  // The answer has already corrected the server time, which moves on with the timers.
  GameServer.setServerTime(now - slept);
  frame.skip(slept);
}
