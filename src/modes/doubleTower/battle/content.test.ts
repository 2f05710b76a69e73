/*
 * Plays whole battles on the built tables without a screen, with an AI on both sides, and checks
 * how they went. The first two seeds use the tables as built. The third uses a copy that
 * operatorTables cuts down and completeTable then completes, so both forms of the data go through
 * the same battle code.
 */
import { expect, test } from 'vitest';
import { built, heroes } from '../../../../content/doubleTower/heroes';
import { withoutEmpties } from '../../../../sandbox/core/lean';
import { builtTables } from '../../../../tools/build/tables';
import { records, type Tables } from '../../../core/config/rows';
import { completeTable } from '../../../core/forms/complete';
import '../../../generated/forms';
import { type Camp, UNDECIDED } from '../constants';
import { DoubleTowerAIManager } from './opponents/DoubleTowerAIManager';
import { DoubleTowerPvpAIManager } from './opponents/DoubleTowerPvpAIManager';
import { sideWith } from './sampleBattle';
import { Effect } from './skills/kinds';
import { Battle } from './step';

const tables: Tables = builtTables();

/** The tables of an operator: without empty cells, the ids of rows, and the effects of halos that only this client knows. */
function operatorTables(): Tables {
  const names = Object.keys(tables).filter((name) => name.startsWith('DoubleTower'));
  // The clone keeps the deletions below out of the shared tables, which the other battles read.
  const cut = withoutEmpties(structuredClone(Object.fromEntries(names.map((name) => [name, tables[name as never]]))));
  for (const rows of Object.values(cut) as Record<string, Record<string, unknown>>[])
    for (const row of Object.values(rows)) delete row.id;
  for (const row of records((cut as Tables).DoubleTowerHaloConfig))
    Object.assign(row, { buffList: null, target: null });
  // completeTable comes last because it has to work on the rows in their cut state.
  return Object.fromEntries(names.map((name) => [name, completeTable(name, cut[name])])) as Tables;
}

test('the sample data uses all effects, and its battles end without intervention', () => {
  const used = new Set(built.buffs.map(({ effectType }) => effectType));
  // Comparing a list with an empty one makes a failure name the unused effects.
  expect(Object.entries(Effect).filter(([, kind]) => !used.has(kind))).toEqual([]);
  const ids = heroes.map(({ id }) => id);
  for (const seed of [1, 2, 3]) {
    // Each side takes ten heroes in a row: for seed 2, side 1 gets indexes 20 to 29 and side 2
    // gets 0 to 9.
    const side = (first: number) => sideWith({ heroes: ids.slice(first, first + 10), chariotHp: 12_000 });
    const battle = new Battle({
      tables: seed === 3 ? operatorTables() : tables,
      type: 1,
      seed,
      sides: { 1: side(10 * seed), 2: side(0) },
      player: (it) => new DoubleTowerPvpAIManager(it, 1, 1),
      opponent: (it) => (seed === 1 ? new DoubleTowerAIManager(it) : new DoubleTowerPvpAIManager(it)),
    });
    battle.start();
    // The loop has no limit of its own, so a battle without an end shows as a test that hangs.
    while (battle.step() === UNDECIDED);
    expect(battle.data.NowFrame).toBeGreaterThan(30 * 60);
    for (const chariot of battle.entities.GetAllChariotEntity()) expect(chariot.GetNowHp()).not.toBeNaN();
    const seated = [1, 2].flatMap((camp) => battle.entities.GetCampHeroes(camp as Camp));
    // The minimum lets a single hero who cast no spell fail the test.
    expect(Math.min(...seated.map(({ SpellCount }) => SpellCount))).toBeGreaterThan(0);
    battle.clear();
  }
});
