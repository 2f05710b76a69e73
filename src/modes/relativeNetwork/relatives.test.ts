/*
 * Checks the relative network game on two levels. The first tests examine the configured networks
 * and the pure functions `relationsOf` and `hintFor`, without a window. The others open the real
 * view for chapter 1 on a simulated stage, let time pass through `playing` and watch what reaches
 * `sendGameEnd`. They share one `playing` session, so each of them closes its view, and those that
 * replace `sendGameEnd` restore it.
 */
import { beforeAll, expect, test, vi } from 'vitest';
import { readBuiltFiles } from '../../../sandbox/testing/builtFiles';
import { type Playing, startPlaying } from '../../../sandbox/testing/playing';
import { records } from '../../core/config/rows';
import { GameModules } from '../../core/modules/GameModules';
import type { DisplayObject } from '../../engine';
import { tap } from '../../ui/testStage';
import { isOpen } from '../../ui/windows';
import { FirstMove } from '../base/miniGames/FirstMove';
import { hintFor, type Person, relationsOf } from './net';
import type { RelativeNetworkItem } from './pieces';
import { RelativeNetworkMainView } from './RelativeNetworkMainView';

let playing: Playing;
beforeAll(async () => {
  await readBuiltFiles();
  playing = await startPlaying();
});

/** Number of valid arrangements of the people in the network. */
function solutions(people: Person[], placed: Person[] = []): number {
  // Fills the positions in the order of `people`; `at` is the next one. A full list is one valid
  // arrangement.
  const at = placed.length;
  if (at === people.length) return 1;
  const word = (from: Person, to: Person) => from.link?.find(({ line }) => line === to.chat)?.desc;
  // A person fits if his texts to and from everyone already placed equal those of the original
  // person at this position. A missing relation must be missing here too. Two people without any
  // relations could swap places and would give 2 solutions.
  const fits = (person: Person) =>
    placed.every(
      (other, i) =>
        word(person, other) === word(people[at], people[i]) && word(other, person) === word(people[i], people[at]),
    );
  return people
    .filter((person) => !placed.includes(person) && fits(person))
    .reduce((sum, person) => sum + solutions(people, [...placed, person]), 0);
}

test('every network has one solution, short lines and no overlapping cards', () => {
  for (const [chapter, rows] of records(GameModules.Config.RelationshipNetLineConfig).entries()) {
    const people = records(rows);
    // The original arrangement always fits, so 1 means that there is no other. The chapter is part
    // of both sides only to show up in a failure message.
    expect([chapter, solutions(people)]).toEqual([chapter, 1]);
    for (const [i, { pos }] of people.entries())
      for (const other of people.slice(0, i)) {
        // Cards measure 108 by 134, so neighbours need a gap of more than 4 px in at least one
        // direction.
        const [x, y] = [Math.abs(pos[0] - other.pos[0]), Math.abs(pos[1] - other.pos[1])];
        expect([chapter, pos, other.pos, x > 112 || y > 138]).toEqual([chapter, pos, other.pos, true]);
      }
  }
  const person = (chat: number, x: number, line?: number): Person => ({
    chat,
    nameID: chat,
    icon: '',
    pos: [x, 0],
    link: line ? [{ line, desc: 10 * chat }] : undefined,
  });
  // 1 and 2 name each other, which gives one mutual line with the text of 1. Its middle is x = 40.
  // Person 3 at 40 points left to 1 at 0, hence the middle 20 and the angle 180.
  expect(relationsOf([person(1, 0, 2), person(2, 80, 1), person(3, 40, 1)])).toEqual([
    { x: 40, y: 0, length: 80, rot: 0, desc: 10, isMutual: true },
    { x: 20, y: 0, length: 40, rot: 180, desc: 30, isMutual: false },
  ]);
});

test('a hint names two people who are both without a place', () => {
  const person = (chat: number, ...lines: number[]) =>
    ({ chat, link: lines.map((line) => ({ line, desc: 1 })) }) as Person;
  const [a, b, c] = [person(1, 2, 4), person(2, 1), person(3, 4)];
  // In the first call, 3 is skipped because 4 is not in the list, and 1 finds only 2, so even 0.99
  // picks index 0. In the second, neither 1 nor 3 has a related person left.
  expect([hintFor([c, a, b], () => 0.99), hintFor([a, c], () => 0)]).toEqual([[a, b], undefined]);
});

test('people are dragged from the row to their positions, and a solved network ends the run', async () => {
  const end = vi.spyOn(GameModules.InvestGameModel, 'sendGameEnd').mockImplementation(() => {});
  const view = GameModules.ViewManager.open(RelativeNetworkMainView, 1) as RelativeNetworkMainView;
  await playing.pass(0.5);
  const { touches } = playing.stage;
  const middle = (part: DisplayObject) => part.localToGlobal(part.width / 2, part.height / 2);
  const drag = async (card: DisplayObject, place: DisplayObject): Promise<void> => {
    const [from, to] = [middle(card), middle(place)];
    touches.begin(1, from.x, from.y);
    // The finger rests on the card before it moves, as the hint in the game asks for.
    await playing.pass(0.5);
    touches.move(1, to.x, to.y);
    touches.end(1, to.x, to.y);
    await playing.pass(1);
  };
  const hints = () => view.children.filter((child) => child instanceof FirstMove).length;
  expect(hints(), 'the first move is drawn').toBe(1);
  const cards = () => view.rowList.children as RelativeNetworkItem[];
  const places = view.placeGr.children as RelativeNetworkItem[];
  const [first] = cards();
  tap(first);
  expect(hints(), 'a tap explains the drag').toBe(1);
  // A wrong place first: the card must return, leaving five cards in the row and all places
  // hidden.
  await drag(first, places.find(({ data }) => data.id !== first.data.id)!);
  expect([cards().length, places.every(({ data }) => data.isHide)]).toEqual([5, true]);
  for (let i = 0; i < 5; i++) {
    const [card] = cards();
    await drag(card, places.find(({ data }) => data.id === card.data.id)!);
  }
  // The last drag let 1 second pass, less than the 1.2 seconds for which the solved network stays
  // visible. The next second crosses that limit.
  expect(end, 'the player sees the solved network first').not.toHaveBeenCalled();
  await playing.pass(1);
  expect(end.mock.calls.map(([game, chapter, score]) => [game, chapter, score])).toEqual([[3, 1, 1]]);
  expect(cards().filter(({ visible }) => visible)).toEqual([]);
  view.CloseSelf();
  expect(end, 'the result is sent once').toHaveBeenCalledOnce();
  end.mockRestore();
});

test('a solved network counts, also if the window closes before the result is shown', async () => {
  const end = vi.spyOn(GameModules.InvestGameModel, 'sendGameEnd').mockImplementation(() => {});
  const view = GameModules.ViewManager.open(RelativeNetworkMainView, 1) as RelativeNetworkMainView;
  await playing.pass(0.5);
  // `people` and `put` are not public, so the cast opens them to solve the network without drags.
  const solved = view as unknown as { people: Person[]; put(person: Person): void };
  for (const person of solved.people) solved.put(person);
  // Closes before the timer of `put` has fired. The 2 seconds afterwards would reveal a second
  // result.
  view.CloseSelf();
  await playing.pass(2);
  expect(end.mock.calls.map(([game, chapter, score]) => [game, chapter, score])).toEqual([[3, 1, 1]]);
  end.mockRestore();
});

test('where no adverts exist, the game offers nothing for one', async () => {
  const view = GameModules.ViewManager.open(RelativeNetworkMainView, 1) as RelativeNetworkMainView;
  await playing.pass(0.5);
  tap(view.answerBtn);
  await playing.pass(0.5);
  // `help` has to return before it asks its question.
  expect(isOpen('WarnWin')).toBe(false);
  view.CloseSelf();
});
