import { expect, test } from 'vitest';
import { built, heroes } from '../../../../content/doubleTower/heroes';
import { builtTables } from '../../../../tools/build/tables';
import type { Tables } from '../../../core/config/rows';
import { UNDECIDED } from '../constants';
import { DoubleTowerAIManager } from './opponents/DoubleTowerAIManager';
import { DoubleTowerPvpAIManager } from './opponents/DoubleTowerPvpAIManager';
import { sideWith } from './sampleBattle';
import { Effect } from './skills/kinds';
import { Battle } from './step';

const tables: Tables = builtTables();

test('the sample data uses all effects, and its battles end without intervention', () => {
  const used = new Set(built.buffs.map(({ effectType }) => effectType));
  expect(Object.entries(Effect).filter(([, kind]) => !used.has(kind))).toEqual([]);
  const ids = heroes.map(({ id }) => id);
  for (const seed of [1, 2, 3]) {
    const side = (first: number) => sideWith({ heroes: ids.slice(first, first + 10), chariotHp: 12_000 });
    const battle = new Battle({
      tables,
      type: 1,
      seed,
      sides: { 1: side(10 * seed), 2: side(0) },
      player: (it) => new DoubleTowerPvpAIManager(it, 1, 1),
      opponent: (it) => (seed === 1 ? new DoubleTowerAIManager(it) : new DoubleTowerPvpAIManager(it)),
    });
    battle.start();
    while (battle.step() === UNDECIDED);
    expect(battle.data.NowFrame).toBeGreaterThan(30 * 60);
    for (const chariot of battle.entities.GetAllChariotEntity()) expect(chariot.GetNowHp()).not.toBeNaN();
    battle.clear();
  }
});
