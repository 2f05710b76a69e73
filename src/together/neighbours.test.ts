import { expect, test } from 'vitest';
import { meet } from '../../sandbox/testing/together/meet';

test('the buttons of a player who has walked through the dungeon are where he stands', async () => {
  const { people, pass } = await meet(60, '甲木', '乙水');
  const [one, other] = people;
  for (const each of [one, other]) await each.go('秘境', 'fbmenu_banner_jjgc');
  const camp = one.placeOf(/clickGr 乙水/);
  await other.touch({ x: 360, y: 600 });
  await pass(5);
  const place = one.placeOf(/clickGr 乙水/);
  expect(camp.y - place.y, 'he has walked').toBeGreaterThan(300);
  await one.touch(/clickGr 乙水/);
  expect(Math.abs(one.placeOf(/BtnPart.infoBtn/).y - place.y)).toBeLessThan(100);
  await one.touch(/BtnPart.infoBtn/);
  expect([one.windows.at(-1), one.words]).toEqual(['OtherPlayerInfoPanel', expect.stringContaining('乙水')]);
});
