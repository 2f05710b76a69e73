// Script time of a frame with two full ships in the double tower: node --import @oxc-node/core/register
// bench/towerScreen.ts
import '../src/engine/headless';

const { GameModules } = await import('../src/core/modules/GameModules');
const { frame } = await import('../src/engine');
const { take } = await import('../src/modes/doubleTower/battle/cards/actions');
const { DoubleTowerBattleLayer } = await import('../src/modes/doubleTower/battle/layer/DoubleTowerBattleLayer');
const features = await import('../src/features');
const { startUi } = await import('../src/ui/testStage');
const { openWindow } = await import('../src/ui/windows');
const { gather } = await import('../tools/build/gather');
const { judge, reference, referenceNow } = await import('./reference');

const STEP = 1000 / 60;
const SECONDS = 90;
const SHIPS = [1, 2] as const;

console.warn = () => {};
const { tables, languages } = await gather();
startUi(features, { ...tables, LanguageConfig: languages });
GameModules.InitConfig();
const heroes = Object.keys(GameModules.Config.DoubleTowerHeroConfig!).map(Number);
// Replaces the saved team, so that the battle starts with ten heroes without a player's records.
GameModules.DoubleTowerModel.GetBattleTeamHeros = () => heroes.slice(0, 10);
openWindow('DoubleTowerBattleLayer');
// Three seconds of frames let the window open and create the battle that is used next.
frame.advance(3000, STEP);
const { battle } = DoubleTowerBattleLayer.Instance!;
for (const camp of SHIPS) {
  for (let level = 1; level < 6; level++) battle.data.UpgradeChariotLevel(camp);
  // Walks through the list of heroes in steps of 8 from a different start for each ship, to get a
  // mixed crew. The remainder keeps the position inside the list.
  for (let seat = 0; seat < 6; seat++) take(battle, camp, heroes[(camp * 5 + seat * 8) % heroes.length]);
}

let rules = 0;
/**
 * The bound original is kept and called by its replacement, which adds up the time of the rules
 * within a frame. Arguments and result pass through unchanged.
 */
const step = battle.step.bind(battle);
battle.step = (...args) => {
  const started = performance.now();
  const result = step(...args);
  rules += performance.now() - started;
  return result;
};

reference(1);
const seconds: { time: number; unit: number; rules: number; soldiers: number }[] = [];
for (let second = 0; second < SECONDS; second++) {
  // Keep both ships alive during the measurement.
  for (const chariot of battle.entities.GetAllChariotEntity()) chariot.SetNowHp(chariot.GetMaxHp(), 0);
  rules = 0;
  // The reference is measured again right before each second, so a machine that slows down in
  // between affects both numbers alike.
  const unit = referenceNow();
  const started = performance.now();
  frame.advance(1000, STEP);
  seconds.push({
    time: (performance.now() - started) / 60,
    unit,
    rules: rules / 60,
    soldiers: battle.entities.soldiers.length,
  });
}
// Sorted by the time relative to the reference, not by plain ms. Of the 90 entries, number 45 is
// the usual second and number 85 the busy one.
seconds.sort((a, b) => a.time / a.unit - b.time / b.unit);
const [usual, busy] = [0.5, 0.95].map((share) => seconds[Math.floor(share * SECONDS)]);
for (const [name, { time, rules: part, soldiers }] of Object.entries({ usual, busy }))
  console.log(`${name}: ${soldiers} soldiers, ${time.toFixed(2)} ms a frame, ${part.toFixed(2)} ms of them rules`);
judge('A busy frame', busy.time, 1.6, busy.unit);
process.exit();
