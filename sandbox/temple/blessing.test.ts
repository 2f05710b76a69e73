/*
 * Checks that the blessing of the arena raises the damage of a guild member and ends by itself.
 * The test fights the same robot before, during and after the blessing and compares the attributes
 * that the fight reports.
 */
import { expect, test } from 'vitest';
import { Attr, type Changes } from '../../src/battle/record/types';
import { Item, System } from '../../src/core/ids';
import { TemplePart } from '../../src/modes/temple/messages';
import { builtTables } from '../../tools/build/tables';
import { startInProcess } from '../testing/inProcess';
import { TestPlayer } from '../testing/TestPlayer';
import { crown } from './deeds';
import { MAP } from './square';

const HOUR = 3_600_000;
const ROBOT = '1';

test("for an hour, members of the champion's guild fight for the arena with 10% more damage", async () => {
  const tables = builtTables();
  // Another server's blessing also adds health.
  const blessings = Object.entries(tables.TempleFightGuildBuffConfig as Record<string, { attrs: Changes }>).map(
    ([id, row]) => [id, { ...row, attrs: { ...row.attrs, [Attr.Hp]: 5000 } }],
  );
  const server = startInProcess({
    tables: { ...tables, TempleFightGuildBuffConfig: Object.fromEntries(blessings) },
  });
  const me = await TestPlayer.enter(server);
  me.player.items[Item.Gold] = 10_000;
  me.player.unlock.unlocked.push(System.Guild);
  me.ask('guildCreate', { name: '云游' });
  me.player.map.mapId = MAP;
  const { id } = me.player;
  const bonus = (): number => {
    // Each fight needs the robot as champion, no pause and an open arena. A victory in the
    // previous call would have changed the first two.
    server.step(id, (context) => {
      crown(context, ROBOT);
      Object.assign(context.world.temple, { restsUntil: 0, opened: { [TemplePart.Arena]: server.now() + HOUR } });
    });
    const { extra } = me.ask('templeOperate', { id: TemplePart.Arena, operate: 0, strParam: ROBOT });
    const { atkAttr, entitys } = extra.fightResult;
    // The added health must appear in the maximum and in the current value, or the bar would not
    // start full.
    expect(entitys[0], 'the health bar').toMatchObject({
      maxHp: atkAttr[Attr.Hp],
      vars: { [Attr.Hp]: atkAttr[Attr.Hp] },
    });
    return atkAttr[Attr.MoreDamage] ?? 0;
  };
  const usual = bonus();
  server.step(id, (context) => crown(context, id));
  // 1000 stands for 10%, as the attribute counts in ten-thousandths.
  expect(bonus() - usual).toBe(1000);
  // Two hours are well past the end of the blessing, which lasts one.
  server.advance(2 * HOUR);
  expect(bonus()).toBe(usual);
  server.close();
});
