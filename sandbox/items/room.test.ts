import { expect, test } from 'vitest';
import { builtTables } from '../../tools/build/tables';
import type { Player } from '../core/records';
import { startInProcess } from '../testing/inProcess';
import { TestPlayer } from '../testing/TestPlayer';
import { give } from './counts';

const kinds: [called: string, id: number, owned: (player: Player) => { length: number }][] = [
  ['artifacts', 16_411, ({ artifacts }) => artifacts.artifacts],
  ['mounts', 22_271, ({ mounts }) => mounts.data],
  ['bloodlines', 28_053, ({ bloodlines }) => bloodlines.bloodlines],
];

test.each(kinds)(
  'more %s than there is room for: those that fit arrive, the others wait in a letter',
  async (_, id, owned) => {
    const server = startInProcess({ tables: builtTables() });
    const me = await TestPlayer.enter(server);
    const MANY = 1000;
    server.step(me.player.id, (context) => void give(context, [{ id, count: MANY }]));
    const arrived = owned(me.player).length;
    expect(arrived).toBeGreaterThan(0);
    const letter = () => me.player.mail.letters.at(-1)!;
    expect(letter().rewardData).toEqual([{ id, count: MANY - arrived }]);
    Object.assign(owned(me.player), { length: arrived - 2 });
    me.ask('takeMail', { handles: [letter().handle] });
    expect(owned(me.player).length).toBe(arrived);
    expect(letter().rewardData).toEqual([{ id, count: MANY - arrived - 2 }]);
    server.close();
  },
);
