/*
 * Plays a contest against an in-process server whose clock the test moves. One player scores high
 * and leaves, while another keeps scoring through the following weeks. On his return the first
 * must find the reward for his rank in his mail, and the ranking must last until then but not for
 * good.
 */
import { expect, test } from 'vitest';
import { builtTables } from '../../tools/build/tables';
import { chanceFrom } from '../chance';
import { DAY } from '../core/days';
import { scoresOf } from '../ladders';
import { startInProcess } from '../testing/inProcess';
import { TestPlayer } from '../testing/TestPlayer';

const CONTEST = 600;
const NOON = new Date('2027-03-10T12:00:00+08:00').getTime();

test('a player who returns long after a contest gets the reward for his rank', async () => {
  const server = startInProcess({ tables: builtTables(), now: () => NOON, random: chanceFrom(1) });
  const score = (who: TestPlayer, points: number): void =>
    server.step(who.player.id, (context) => {
      const progress = context.player.activities[CONTEST];
      if (!progress) return;
      progress.record = scoresOf(context, `loop${CONTEST}-${progress.startTime}`).add(context.player.id, points);
    });
  const [away, stays] = [await TestPlayer.enter(server, 'away1'), await TestPlayer.enter(server, 'stays')];
  const first = `loop${CONTEST}-${away.player.activities[CONTEST].startTime}`;
  // Compares only the end of the id, so whatever the store puts before the ladder name does not
  // matter.
  const isKept = () =>
    server.stores
      .of('scores')
      .ids()
      .some((name) => name.endsWith(first));
  /** The contest is repeated every 70 days. */
  const playOn = (): void => {
    // The loop makes 25 steps of 3 days, 75 in all, which is longer than one cycle, so a later run
    // begins meanwhile.
    for (let day = 0; day < 75; day += 3) {
      server.advance(3 * DAY);
      score(stays, 1e6);
    }
  };
  score(away, 1e7);
  away.leave();
  playOn();
  const { player } = await TestPlayer.enter(server, 'away1');
  server.game.tick();
  expect(player.mail.letters).toContainEqual(
    expect.objectContaining({ title: '活动排行奖励', text: '恭喜你获得第1名！' }),
  );
  expect(isKept()).toBe(true);
  playOn();
  expect(isKept(), 'the old ranking is deleted when nobody needs it').toBe(false);
});
