/*
 * Checks with the built tables that goods beyond the available room are neither lost nor doubled.
 * Both tests give far more than fits, then take a letter while room is short, and compare what the
 * player owns with what still waits in the mail.
 */
import { expect, test } from 'vitest';
import { Item } from '../../src/core/ids';
import { builtTables } from '../../tools/build/tables';
import type { Player } from '../core/records';
import { sendLetter } from '../mail/letters';
import { startInProcess } from '../testing/inProcess';
import { TestPlayer } from '../testing/TestPlayer';
import { give } from './counts';

/**
 * `owned` has to return the player's own array and not a copy, because the test shortens it to
 * make room.
 */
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
    // Cutting the array drops the last two records, so exactly two more can move in.
    Object.assign(owned(me.player), { length: arrived - 2 });
    me.ask('takeMail', { handles: [letter().handle] });
    expect(owned(me.player).length).toBe(arrived);
    // `letter` looks up the last letter again, which now holds the goods that still did not fit.
    expect(letter().rewardData).toEqual([{ id, count: MANY - arrived - 2 }]);
    server.close();
  },
);

test('a full mailbox keeps the rest of a letter that does not fit completely', async () => {
  const server = startInProcess({ tables: builtTables() });
  const me = await TestPlayer.enter(server);
  const [ARTIFACT, MANY, MOST_LETTERS] = [16_411, 1000, 200];
  server.step(me.player.id, (context) => {
    // Sends 199 letters, so the two with 500 artifacts each bring the number sent to 201.
    for (let sent = 1; sent < MOST_LETTERS; sent++)
      sendLetter(context, { title: '', text: '', goods: [{ id: Item.Gold, count: 1 }] });
    for (const title of ['', '']) sendLetter(context, { title, text: '', goods: [{ id: ARTIFACT, count: MANY / 2 }] });
  });
  me.ask('takeMail', { handles: [me.player.mail.letters.at(-1)!.handle] });
  // Counts only letters not yet received, since the goods of the others are already with the
  // player.
  const waiting = me.player.mail.letters.flatMap(({ rewardData = [], receive }) => (receive ? [] : rewardData));
  const left = waiting.reduce((sum, { id, count }) => sum + (id === ARTIFACT ? count : 0), 0);
  // Owned and waiting artifacts must add up to all 1000, however many fit.
  expect([left + me.player.artifacts.artifacts.length, left > 0]).toEqual([MANY, true]);
  server.close();
});
