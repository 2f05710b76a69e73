/**
 * Plays the survivor game without graphics, with players who stand still, run in circles, or keep their distance and
 * collect items. Prints survival times, waves, frame times and victories. A victory needs the points of the chapter, not only
 * survival.
 *
 * node --import @oxc-node/core/register bench/survive.ts [RUNS] [CHAPTER…]
 */
import '../src/engine/headless';
import type { XY } from '../src/core/random/MathUtils';

/**
 * These modules are imported dynamically, so they are evaluated after the static import above has
 * prepared the environment without graphics.
 */
const { chanceFrom } = await import('../sandbox/chance');
const { GameModules } = await import('../src/core/modules/GameModules');
const { records } = await import('../src/core/config/rows');
const { frame } = await import('../src/engine');
const features = await import('../src/features');
const { startUi } = await import('../src/ui/testStage');
const { openWindow } = await import('../src/ui/windows');
const { gather } = await import('../tools/build/gather');

console.warn = () => {};
/**
 * The first number is the count of games for each pair of chapter and bot, the others are
 * chapters. `5 2 4` plays five games each in chapters 2 and 4.
 */
const [runs = 3, ...chapters] = process.argv.slice(2).map(Number);
const STEP = 1000 / 30;
/**
 * Limit of a game in ms of game time, twelve minutes, so that a bot who never loses can't keep the
 * loop running.
 */
const MOST = 12 * 60_000;

const { tables, languages } = await gather();
startUi(features, { ...tables, LanguageConfig: languages });
GameModules.InitConfig();
const manager = features.SurviveBattleManager.ins();
let result: number | undefined;
// Takes the place of the message that reports the end of a game. The score lands in `result`, and
// this is what ends the loop in `play`.
GameModules.InvestGameModel.sendGameEnd = (_id, _chapter, score) => {
  result = score;
};
// Makes the games repeatable for a given SEED. All games draw from this one sequence, so another
// number of runs or another list of chapters also changes the games that come later.
Math.random = chanceFrom(Number(process.env.SEED ?? 1));

type Player = NonNullable<ReturnType<typeof manager.entityLayer.getPlayer>>;
/**
 * Scales a vector to length 1, such as (3, 4) to (0.6, 0.8). A zero vector stays zero instead of
 * becoming NaN, which means standing still.
 */
const unit = ({ x, y }: XY): XY => {
  const length = Math.hypot(x, y);
  return length ? { x: x / length, y: y / length } : { x: 0, y: 0 };
};

/**
 * Each bot turns the player and the game time in ms into a direction of movement. The circling one
 * completes a turn in 2π * 1300 ms, about 8.2 s.
 */
const bots: Record<string, (player: Player, time: number) => XY> = {
  still: () => ({ x: 0, y: 0 }),
  circling: (_player, time) => ({ x: Math.cos(time / 1300), y: Math.sin(time / 1300) }),
  clever(player) {
    const push: XY = { x: 0, y: 0 };
    // Entries of the enemy list hold their object in `self`, so bullets are wrapped in the same
    // shape and one loop handles both.
    for (const { self } of [
      ...manager.entityLayer.EnemyList,
      ...manager.entityLayer.BulletList.filter(({ kind }) => kind.isEnemy).map((self) => ({ self })),
    ]) {
      const [dx, dy] = [player.x - self.x, player.y - self.y];
      const far = dx * dx + dy * dy;
      // Only dangers within 300 count. The push has the length 90 / distance: 0.3 at 300, 1 at 90
      // and 3 at 30, so close dangers dominate the sum.
      if (far < 300 ** 2) {
        push.x += (dx / far) * 90;
        push.y += (dy / far) * 90;
      }
    }
    let best: XY | undefined;
    let near = Infinity;
    for (const { x, y } of manager.entityLayer.RewardList) {
      const far = (x - player.x) ** 2 + (y - player.y) ** 2;
      if (far < near) [near, best] = [far, { x, y }];
    }
    const pull = best ? unit({ x: best.x - player.x, y: best.y - player.y }) : { x: 0, y: 0 };
    // The nearest item pulls with a strength of 0.5. One enemy closer than 180 pushes harder than
    // that, so safety comes before collecting.
    return unit({ x: push.x + pull.x * 0.5, y: push.y + pull.y * 0.5 });
  },
};

const views = GameModules.ViewManager;

/**
 * Plays one game from opening the panel to closing it. It uses the shared manager and `result`, so
 * games must run one after another.
 */
function play(bot: string, chapter: number) {
  // The score of the previous game would otherwise end the loop before its first frame.
  result = undefined;
  openWindow('SurviveBattlePanel', chapter);
  const panel = views.getView(features.SurviveBattlePanel) as InstanceType<typeof features.SurviveBattlePanel>;
  const player = manager.entityLayer.getPlayer()!;
  let time = 0;
  // The function reads `time` anew on each call, so the bots follow the clock of the loop below.
  player.setRocker({ getMoveDirection: () => bots[bot](player, time) } as never);
  let [most, bullets, spent, frames, wave] = [0, 0, 0, 0, ''];
  for (; result === undefined && time < MOST; time += STEP) {
    const choice = views.getView(features.SurviveSelectSkillPanel) as InstanceType<
      typeof features.SurviveSelectSkillPanel
    >;
    // A choice of skill pauses the battle, and it has to be answered for the game to go on.
    if (choice && manager.isPauseGame) {
      const offered = [...choice.offered];
      // The clever bot improves a skill it already has if one with an id below 125 is offered. In
      // other cases the choice is random, for every bot.
      const known = offered.filter((id) => player.activeSkills.has(id) && id < 125);
      choice.choose(bot === 'clever' && known.length ? known[0] : offered[Math.floor(Math.random() * offered.length)]);
    }
    if (player.curHp <= 0) views.close(features.SurviveRevivePanel);
    // Only the frame itself is timed, without the choice of skills above.
    const start = performance.now();
    frame.advance(STEP, STEP);
    spent += performance.now() - start;
    frames++;
    // The layer may be missing after the frame that ends the game. It then counts as empty, and
    // the maximum so far is kept.
    most = Math.max(most, manager.entityLayer?.GetCurrentEnemyCount() ?? 0);
    bullets = Math.max(bullets, manager.entityLayer?.GetCurrentBulletCount() ?? 0);
    wave = manager.getCurrentWaveInfo();
  }
  const level = manager.getPlayerLev();
  const skills = [...player.activeSkills.values()].map(({ skillConfig, lv }) => `${skillConfig.id}:${lv}`).join(' ');
  // A game that is cut off at the time limit doesn't count as survived, even if the player is
  // alive.
  const survived = player.curHp > 0 && time < MOST;
  const score = result ?? 0;
  const won =
    score >=
    (records(GameModules.Config.SurviveRepeatRewardConfig).find((row) => row.sceneID === chapter)?.passScore ?? 0);
  // Closing is followed by half a second of frames, so that the old panel is gone before the next
  // game opens its own.
  panel.CloseSelf();
  frame.advance(500, STEP);
  return { won, survived, seconds: time / 1000, score, wave, level, skills, most, bullets, ms: spent / frames };
}

const summary: string[] = [];
for (const chapter of chapters.length ? chapters : [1, 3, 6])
  for (const bot of Object.keys(bots)) {
    const times: number[] = [];
    let [wins, survivors] = [0, 0];
    for (let run = 0; run < runs; run++) {
      const { won, survived, seconds, score, wave, level, skills, most, bullets, ms } = play(bot, chapter);
      times.push(seconds);
      wins += Number(won);
      survivors += Number(survived);
      console.log(
        `chapter ${chapter} ${bot.padEnd(7)} ${won ? 'won ' : 'lost'} ${seconds.toFixed(0).padStart(4)} s  wave ${wave}  level ${level}  score ${score}  enemies ${most}  bullets ${bullets}  ${ms.toFixed(2)} ms  ${skills}`,
      );
    }
    times.sort((a, b) => a - b);
    // The times are sorted, so the first, the middle and the last position give the range and the
    // median. With four runs the median is the third time, the higher of the two in the middle.
    const [least, middle, most] = [0, runs >> 1, runs - 1].map((at) => times[at].toFixed(0));
    summary.push(
      `chapter ${chapter} ${bot.padEnd(8)} won ${wins} and survived ${survivors} of ${runs}, ${least} to ${most} s, median ${middle} s`,
    );
  }
console.log(summary.join('\n'));
// Measure a frame with 200 enemies and 100 bullets.
openWindow('SurviveBattlePanel', 1);
const crowd = manager.entityLayer;
const first = views.getView(features.SurviveSelectSkillPanel) as InstanceType<typeof features.SurviveSelectSkillPanel>;
// The battle begins with a choice of skill, which must be made before the crowd can be set up.
first.choose(first.offered[0]);
const hero = crowd.getPlayer()!;
hero.isSuper = true;
for (const id of [104, 105]) hero.addSkill(id, 1);
for (const id of [104, 105]) hero.addAddition(id, features.SurviveConst.SurviveAttributeType.BulletCount, 48);
for (const id of [104, 105]) hero.addAddition(id, features.SurviveConst.SurviveAttributeType.Damage, -100);
crowd.createEnemyWithRandomPosition(3, 200);
frame.advance(1500, STEP);
// The enemies exist only after the frames above. With this much health they don't die, so their
// number doesn't fall during the measurement.
for (const { self } of crowd.EnemyList) self.curHp = Number.MAX_SAFE_INTEGER;
// Frames that aren't measured let the number of bullets settle and the code warm up.
frame.advance(7500, STEP);
const costs = Array.from({ length: 300 }, () => {
  const start = performance.now();
  frame.advance(STEP, STEP);
  return performance.now() - start;
}).sort((a, b) => a - b);
// Position 150 of the 300 sorted times is the median. Position 294 leaves out the five slowest
// frames, so a single interruption doesn't decide the worst time.
console.log(
  `${crowd.GetCurrentEnemyCount()} enemies, ${crowd.GetCurrentBulletCount()} bullets: ${costs[150].toFixed(2)} ms a frame, at worst ${costs[294].toFixed(2)} ms`,
);
process.exit();
