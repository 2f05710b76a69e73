/*
 * Tests the mode in two ways. The first test sends requests to a server in the same process and
 * mixes in requests that must be refused, so it also shows that a refusal does not disturb the
 * life. The second skips the server and checks the balance of the tables by playing many lives
 * with `playLife`. Both use seeded chance, so changed tables or an extra random draw can change
 * their course.
 */
import { expect, test } from 'vitest';
import { tables as content } from '../../content/rebornSim/tables';
import { type LifeRecord, RoundState } from '../../src/modes/rebornSim/messages';
import { canChoose, type SomeTables } from '../../src/modes/rebornSim/rules';
import { chanceFrom } from '../chance';
import { startInProcess } from '../testing/inProcess';
import { TestPlayer } from '../testing/TestPlayer';
import { playLife } from './player';

const ZEST = 137;
/**
 * Adds a refresh row for the item that a start consumes, with a maximum of 12.
 */
const tables = { ...content, AssetsRefreshConfig: { [ZEST]: { countMax: 12, time: 1200 } } } as unknown as SomeTables;

test('a life is prepared, played and stored; invalid actions are refused', async () => {
  const server = startInProcess({ tables: tables as never, random: chanceFrom(3) });
  const me = await TestPlayer.enter(server);
  expect(() => me.ask('rebornStart', { chapter: 2, bag: 0 }), 'the second chapter is still locked').toThrow();
  let { entryPoolList } = me.ask('rebornStart', { chapter: 1, bag: 0 }).initData;
  // One of 12 is gone: the accepted start took it, and the refused one before it took nothing.
  expect(me.player.items[ZEST]).toBe(11);
  expect(() => me.ask('rebornStart', { chapter: 1, bag: 1 }), 'only one life at a time').toThrow();
  expect(() => me.ask('rebornEntry', { entry: 1 }), 'the talent was not offered').toThrow();
  expect(() => me.ask('rebornRefresh', { ad: true }), 'no advert was watched').toThrow();
  // Each answer brings the next offer; an empty one means that all talents are chosen.
  while (entryPoolList.length) ({ entryPoolList } = me.ask('rebornEntry', { entry: entryPoolList[0] }));
  // 9 + 3 is the full 12 points, just like the accepted 8 + 4 below, so only the limit for a
  // single attribute can refuse it.
  expect(() => me.ask('rebornAttr', { attr: { 21: 9, 22: 3 } }), 'above the maximum of an attribute').toThrow();
  expect(() => me.ask('rebornAttr', { attr: { 21: 8 } }), 'some points are not distributed').toThrow();

  const life: LifeRecord = me.ask('rebornAttr', { attr: { 21: 8, 22: 4 } }).roundData;
  expect(() => me.ask('rebornRevive', { ad: true }), 'the character is alive').toThrow();
  const { RebornSimEventConfig: events, RebornSimEventButtonConfig: buttons } = tables;
  while (life.roundState === RoundState.Living) {
    // Kept apart, because the update below overwrites `currentEvent` in the same object.
    const { currentEvent: eventId } = life;
    const group = buttons?.[events?.[eventId]?.relateButton ?? 0];
    const buttonId = group?.typeValue?.find((id) => canChoose(life.attr, buttons?.[id] ?? {}));
    // The refused option must not use up the event, since the real answer follows.
    if (group) expect(() => me.ask('rebornEvent', { eventId, buttonId: 1 }), 'the option does not exist').toThrow();
    Object.assign(life, me.ask('rebornEvent', { eventId, buttonId }).updateData);
    // When the character dies the event stays current, so there is no earlier event to answer
    // again.
    if (life.currentEvent !== eventId)
      expect(() => me.ask('rebornEvent', { eventId }), 'the event was already answered').toThrow();
  }
  expect(events?.[life.currentEvent], 'the life ends with an event').toBeDefined();
  expect(me.ask('rebornEnd', {}).roundData).toMatchObject({ bag: 0, currentEvent: life.currentEvent });
  expect(() => me.ask('rebornEnd', {})).toThrow();
  // The ended life stays stored in its slot until it is deleted.
  expect(() => me.ask('rebornStart', { chapter: 1, bag: 0 }), 'the slot is occupied').toThrow();
  me.ask('rebornDelete', { bag: 0 });
  me.ask('rebornStart', { chapter: 1, bag: 0 });
});

test('a simple strategy wins about every third life, and lives differ from each other', () => {
  const random = chanceFrom(5);
  const roads = new Set<string>();
  const wins = Array.from({ length: 80 }, () => {
    // Memory lasts through one series of lives up to a victory, and the next series starts without
    // any.
    const memory: number[] = [];
    // Has no upper limit: a series ends only with a victory. One won at the third life has `lost`
    // at 2 and counts 3.
    for (let lost = 0; ; lost++) {
      const { data, isWon } = playLife(tables, { chapter: 1, lost, memory }, random);
      // Name and event ids together identify a life. A single repeated combination makes the set
      // smaller than the number of lives.
      roads.add(`${data.name} ${data.firstName} ${data.eventList.map(({ eventId }) => eventId)}`);
      if (isWon) return lost + 1;
    }
  });
  const lives = wins.reduce((sum, count) => sum + count, 0);
  // With 80 victories, the total must lie between 184 and 296 lives.
  expect(lives / wins.length).toBeGreaterThan(2.3);
  expect(lives / wins.length).toBeLessThan(3.7);
  expect(roads.size).toBe(lives);
});
