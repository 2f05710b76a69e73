/*
 * Checks that fervour scales the total damage of a strike, by letting the same fighter strike a
 * fresh boss after zero and after ten hours.
 */
import { expect, test } from 'vitest';
import { builtTables } from '../../tools/build/tables';
import { peopleOf } from '../bots/people';
import { startInProcess } from '../testing/inProcess';
import { TestPlayer } from '../testing/TestPlayer';
import { strikeBoss } from './boss';

const [WOLF, HOUR] = [20_191, 3_600_000];

test('fervour of 100% doubles the whole damage to the boss, also that of pets and other helpers', async () => {
  const server = startInProcess({ tables: builtTables(), random: () => 0.5 });
  const me = await TestPlayer.enter(server);
  const strongest = peopleOf(server, server.worldOf(me.player)).reduce((a, b) => (b.level > a.level ? b : a));
  const damageAfter = (hours: number): number => {
    let damage = 0;
    server.step(me.player.id, (context) => {
      // The huge health keeps the boss far from defeat. Only `since` differs between the two
      // calls, and the constant random number keeps chance from changing the ratio.
      const boss = { id: WOLF, since: context.now - hours * HOUR, health: 1e12, left: 1e12, damages: {} };
      context.world.dungeonBoss = { boss, fellAt: 0 };
      damage = strikeBoss(context.of(strongest.record))!.damage;
    });
    return damage;
  };
  expect(damageAfter(10) / damageAfter(0)).toBeCloseTo(2, 3);
});
