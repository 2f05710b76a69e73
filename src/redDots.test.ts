import { beforeAll, expect, test } from 'vitest';
import { type Playing, startPlaying } from '../sandbox/playing';
import { GameModules } from './core/modules/GameModules';
import { type RedTreeNodeData, RedTrees } from './core/red/trees';
import { frame } from './engine';
import * as features from './features';

// A player grows up with every event on. Whatever happens, each red dot says what its check says.

const HOURS_OF_A_DAY = 24;
const LAST_LEVEL = 60;

let playing: Playing;

const namesBelow = ({ id, childs = {} }: RedTreeNodeData): string[] => [
  id,
  ...Object.values(childs).flatMap(namesBelow),
];
const dots = Object.values(RedTrees).flatMap((tree) => namesBelow(tree).map((name) => [tree, name] as const));

const lit = (): string[] =>
  dots.flatMap(([tree, name]) => (GameModules.RedManager.getKeyRedStatu(tree, name) ? [`${tree.id} ${name}`] : []));

/** Dots that show something else when all checks are asked at once. */
function stale(): string[] {
  // The last answers may have come after the last frame.
  frame.advance(40, 20);
  const before = lit();
  GameModules.RedManager.updateAllTree();
  const now = lit();
  return [...before.filter((name) => !now.includes(name)), ...now.filter((name) => !before.includes(name))];
}

beforeAll(async () => {
  playing = await startPlaying();
  const events = Object.keys(GameModules.Config.ActivityConfig ?? {});
  for (const event of events) await playing.gm(`event ${event} on 10`);
  GameModules.ViewManager.open(features.MainPanel);
  await playing.pass(2);
});

test('from level to level every dot follows, and most of them have shown in the end', async () => {
  const wrong: string[] = [];
  const seen = new Set<string>();
  for (let level = 2; level <= LAST_LEVEL; level++) {
    await playing.gm(`level ${level}`);
    await playing.pass(0.2);
    wrong.push(...stale().map((name) => `level ${level}: ${name}`));
    for (const name of lit()) seen.add(name);
  }
  expect(wrong).toEqual([]);
  expect(seen.size).toBeGreaterThan(80);
});

test('a new day changes them, too', async () => {
  await playing.gm(`later ${HOURS_OF_A_DAY}`);
  await playing.pass(3);
  expect(stale()).toEqual([]);
});
