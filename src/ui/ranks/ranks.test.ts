/*
 * Tests how ranking entries become rows and how the board shows them in its list, podium and own
 * row. The models are replaced by small objects in which the player has the id `me`. Entries carry
 * their score in `layer`, so `scoreOf` must be passed wherever a score is expected. Each board
 * test adds its own board to the shared stage.
 */
import { expect, test, vi } from 'vitest';
import { GameModules } from '../../core/modules/GameModules';
import * as features from '../../features';
import { RankShowType } from '../people/RankShowItem';
import { startUi } from '../testStage';
import { RankBoard } from './RankBoard';
import { type RankEntry, type RankLook, rankRows, rewardRows } from './rows';

const stage = startUi(features, { LanguageConfig: {} });
vi.spyOn(console, 'warn').mockImplementation(() => {});
Object.assign(GameModules, {
  ActorModel: { actorID: 'me' },
  PlayerInfoModel: { playerInfo: { name: 'I', level: 9 }, getPlayerIconData: () => ({ lv: 9 }) },
  RoleModel: { kungfuId: 1, calAllPower: () => 500 },
});
type Entry = RankEntry & { layer: number };
const entry = (dbid: string, layer: number): Entry => ({ dbid, name: dbid, power: 1, layer });
const scoreOf = ({ layer }: Partial<Entry>) => layer;

test("a ranking shows the player's current data and is limited to a number of rows", () => {
  // The third entry is cut off by `most`. The own entry was saved with the power 1 but shows the
  // 500 of the model.
  const rows = rankRows([entry('a', 30), entry('me', 20), entry('b', 10)], { scoreOf, most: 2, marksOwn: true });
  expect(
    rows.map(({ rankItemData: { rank, name, power, isSelf }, score }) => [rank, name, power, isSelf, score]),
  ).toEqual([
    [1, 'a', 1, false, 30],
    [2, 'I', 500, true, 20],
  ]);
});

test("the player's score uses the same field as the other entries, and cells exist only for visible rows", () => {
  const board = stage.addChild(Object.assign(new RankBoard(), { width: 688, height: 900 }));
  // The own score 7 is read from `layer` of the reply itself, by the same function as for the
  // entries.
  board.show({ rank: 3, layer: 7, ranklist: Array.from({ length: 200 }, (_, i) => entry(`${i}`, i)) }, { scoreOf });
  stage.validateNow();
  expect([board.selfItem.numLabel.text, board.selfItem.rankItem.orderLabel.visible]).toEqual(['7', false]);
  // 200 rows, but cells just for the visible part.
  expect(board.list.numChildren).toBeLessThan(12);
  board.show<Entry>({ ranklist: [] });
  expect([board.emptyGroup.visible, board.selfItem.numLabel.text]).toEqual([true, '']);
  // Before the reply, nobody knows whether the ranking is empty.
  board.show({});
  expect(board.emptyGroup.visible).toBe(false);
});

test('the list keeps its place when the reply brings the leaders', () => {
  const board = stage.addChild(Object.assign(new RankBoard(), { width: 688, height: 900 }));
  const top = () => {
    stage.validateNow();
    return board.list.localToGlobal(0, 0).y;
  };
  const before = top();
  // Without a `ranklist`, the board keeps room for a podium, so the list does not jump when the
  // leaders arrive.
  board.show({});
  expect(top()).toBe(before);
  const ranklist = [entry('north', 9)];
  board.show({ ranklist, toplist: ranklist as never });
  expect([top(), board.podium.visible]).toEqual([before, true]);
  board.show({});
  expect(top()).toBe(before);
  // An answer without players needs neither the podium nor its room, so the list moves up.
  board.show<Entry>({ ranklist: [] });
  expect(top()).toBeLessThan(before);
});

test('the podium shows the players of the answer, or entries set by the caller', () => {
  const board = stage.addChild(Object.assign(new RankBoard(), { width: 688, height: 900 }));
  const ranklist = [entry('north', 9), entry('south', 5)];
  const camps: RankLook<Entry> = {
    podium: {
      type: RankShowType.IslandCamp,
      fill: (place, i) => place.setIslandCamp(i, 0, ranklist[i].name, 'flag_png'),
    },
  };
  // Gives the name at each place, or false where the place is empty.
  const places = () =>
    [board.first, board.second, board.third].map(({ infoGroup, nameLabel }) => infoGroup.visible && nameLabel.text);
  board.show({ ranklist }, camps);
  expect([board.podium.visible, places()]).toEqual([true, ['north', 'south', false]]);
  expect(board.first.allianceShadow.visible).toBe(false);
  // The camp -1 stands for no camp: the flag disappears and the shadow takes its place.
  board.first.setIslandCamp(-1, 0, '', '');
  expect([board.first.flagImg.visible, board.first.allianceShadow.visible]).toEqual([false, true]);
  board.show({ ranklist: [] }, camps);
  expect(board.podium.visible).toBe(false);
  // Without a `podium` in the look, `toplist` decides: one player there fills one place, although
  // the list has two rows.
  board.show({ ranklist, toplist: [{ dbid: 'a', name: 'A' }] });
  expect(places()).toEqual(['A', false, false]);
});

test('rewards of a ranking end with its last rank', () => {
  const rewards = [{ id: 1, count: 1 }];
  const table = {
    1: { rankMin: 1, rankMax: 1, rewards },
    2: { rankMin: 2, rankMax: 8, rewards },
    3: { rankMin: 9, rewards },
  };
  // The row from rank 9 lies beyond `upTo` and is dropped. A row for a single rank has no `to`.
  expect(rewardRows(table, { upTo: 8 }).map(({ from, to }) => [from, to])).toEqual([
    [1, undefined],
    [2, 8],
  ]);
});
