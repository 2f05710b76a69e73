/*
 * Tests the survival mode, first its physics world alone and then whole battles against a test
 * server. One session serves all battle tests, and each of them begins with a newly started battle
 * that is paused until a skill is chosen, which is why they call choose first. Time moves on just
 * through playing.pass, with seconds and pictures per second, or through direct onUpdate calls.
 * Between these calls a test can change the player and the enemies without anything else
 * happening.
 */
import { beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { resize, TABLET } from '../../../sandbox/testing/offCentre';
import { type Playing, startPlaying } from '../../../sandbox/testing/playing';
import { GameModules } from '../../core/modules/GameModules';
import { AppInfo } from '../../launcher/app/AppInfo';
import { HubGame } from '../investGame/games';
import { SurviveEnemyBase } from './entities/SurviveEnemyBase';
import { SurvivePhysicsWorld } from './physics/SurvivePhysicsWorld';
import { SurviveBattleManager } from './SurviveBattleManager';
import { SurviveAttributeType as T } from './SurviveConst';
import { SurviveBattlePanel } from './screens/SurviveBattlePanel';
import { SurviveSelectSkillPanel } from './screens/SurviveSelectSkillPanel';
import { SurviveLightningMarblesEnemy3Bullet, SurviveMeteoriteEnemyBullet } from './skills/bullets';

/**
 * Two separate bits, so that pushing and sensor contacts can be filtered independently of each
 * other.
 */
const [ANYTHING, SENSOR] = [1, 2];

test('circles push each other apart depending on their speeds, and sensors only report contacts, in every second step', () => {
  const world = new SurvivePhysicsWorld();
  const body = (x: number, y: number, radius: number) => {
    const circle = world.CreateCircleBody({ x, y }, radius, null);
    circle.SetCatagory(ANYTHING);
    circle.SetMask(ANYTHING);
    return circle;
  };
  // The centres are 5 apart and the radii add up to 10, so the overlap is 5. Neither circle has a
  // velocity, so each gives way by 2.5 along 0.6/0.8, which is 1.5/2.
  const [a, b] = [body(0, 0, 5), body(3, 4, 5)];
  // These two overlap by 1. The one with a velocity gives way by 0.8, the resting one by 0.2.
  // Step(0) lets no time pass, so the velocity itself moves nothing.
  const [c, d] = [body(100, 0, 1), body(101, 0, 1)];
  c.SetLinearVelocity({ x: 3, y: 0 });
  world.Step(0);
  expect([a, b, c, d].map((one) => [one.m_x, one.m_y])).toEqual([
    [-1.5, -2],
    [4.5, 6],
    [expect.closeTo(99.2), 0],
    [expect.closeTo(101.2), 0],
  ]);

  const half = new SurvivePhysicsWorld(true);
  const seen: string[] = [];
  // frame_count is read when the event arrives, so the text shows the step: "3=" is a contact that
  // still exists in step 3.
  const note = (text: string) => () => void seen.push(`${half.frame_count}${text}`);
  half.SetContactListener({ BeginContact: note('+'), StayContact: note('='), EndContact: note('-') });
  const pair = [0, 1].map((x) => half.CreateCircleBody({ x, y: 0 }, 1, null));
  for (const one of pair) {
    one.SetCatagory(ANYTHING);
    one.SetMask(ANYTHING);
    one.SetSenserCatagory(SENSOR);
    one.SetSenserMask(SENSOR);
  }
  // Of the four steps, just 1 and 3 report something. The second circle is still at 1 afterwards
  // although the two overlap, so sensors do not push.
  for (let step = 0; step < 4; step++) half.Step(0);
  expect([seen, pair[1].m_x]).toEqual([['1+', '3='], 1]);
  pair[1].SetPosition({ x: 9, y: 0 });
  half.Step(0);
  expect([seen.at(-1), half.m_contactCount]).toEqual(['5-', 0]);
});

// ---- with the server

let playing: Playing;
const manager = SurviveBattleManager.ins();
const views = () => GameModules.ViewManager;
const layer = () => manager.entityLayer;
const player = () => layer().getPlayer()!;
/**
 * Takes one of the offered skills, by default the first, which also lets a paused battle go on.
 */
const choose = (place = 0): void => {
  const choice = views().getView(SurviveSelectSkillPanel) as unknown as SurviveSelectSkillPanel;
  choice.choose(choice.offered[place]);
};

beforeAll(async () => {
  playing = await startPlaying();
});
// Closing the panel first ends what the previous test left behind. The short wait gives the new
// battle time to open.
beforeEach(async () => {
  views().close(SurviveBattlePanel as never);
  GameModules.InvestGameModel.sendGameStart(HubGame.Survive, 1);
  await playing.pass(0.6, 30);
});

test('a battle starts with a free skill, enemies come in waves, and the reward is given once', async () => {
  expect([manager.isPauseGame, player().curLev]).toEqual([true, 1]);
  choose();
  expect(player().activeSkills.size).toBe(1);
  await playing.pass(9, 30);
  expect([manager.getCurrentWaveInfo(), layer().GetCurrentEnemyCount() > 5]).toEqual(['1/12', true]);
  layer().seckillAllEnemy();
  await playing.pass(0.2, 30);
  expect([manager.score > 0, layer().GetCurrentEnemyCount()]).toEqual([true, 0]);
  const { score } = manager;
  // The spy still calls the real method, so the result reaches the server and the best score can
  // be checked below.
  const ended = vi.spyOn(GameModules.InvestGameModel, 'sendGameEnd');
  // Defeat and battleFinish both try to end the battle. The list of reported points must hold
  // exactly one entry.
  player().dead();
  manager.battleFinish(true);
  await playing.pass(1, 30);
  expect(ended.mock.calls.map(([, , points]) => points)).toEqual([score]);
  expect(playing.me.hubGames.best[HubGame.Survive]).toBe(score);
  ended.mockRestore();
});

test('the player stays in the middle of the window, also when it becomes wider, and behind the first choice', async () => {
  const { stage } = playing;
  const { stageWidth, stageHeight } = stage;
  const places: number[] = [];
  for (const isChoosing of [true, false]) {
    if (!isChoosing) choose();
    // The second size is the original one, saved before the first resize, so each round ends with
    // the window as it was.
    for (const [width, height] of [TABLET, [stageWidth, stageHeight]]) {
      resize(stage, width, height);
      await playing.pass(0.1, 30);
      places.push(player().localToGlobal(0, 0).x);
    }
  }
  expect(places).toEqual([TABLET[0] / 2, stageWidth / 2, TABLET[0] / 2, stageWidth / 2]);
});

test('many enemies are created over several frames, and dead ones are not targeted', async () => {
  choose();
  layer().onUpdate(0, 0, 0);
  layer().createEnemyWithRandomPosition(1, 40);
  const counts = [1, 2, 3].map(() => {
    layer().onUpdate(0, 0, 0);
    return layer().GetCurrentEnemyCount();
  });
  // 15 enemies are created per update, so 40 need three: 15, 30 and the last 10.
  expect(counts).toEqual([15, 30, 40]);
  const target = player().NearestEnemy as SurviveEnemyBase;
  expect(target).toBeInstanceOf(SurviveEnemyBase);
  target.dead();
  layer().onUpdate(0, 0, 0);
  expect(player().NearestEnemy).not.toBe(target);
  expect(player().NearestEnemy?.alive).toBe(true);
});

test('each level brings a skill, also if several drops arrive in the frame of a level-up', () => {
  choose();
  // No time passes between the drops, so all three fall into the same frame.
  for (const drop of [40, 3, 3]) player().AddExp(drop);
  // Starts at 1 for the free skill chosen above. Level 4, for example, must have brought four
  // choices in total.
  let choices = 1;
  for (; views().isShow(SurviveSelectSkillPanel); choices++) choose();
  expect([choices, player().curLev > 2]).toEqual([player().curLev, true]);
});

test('skills raise attributes, and the maximum health never decreases', () => {
  choose();
  const { maxHp } = player();
  player().addSkill(132, 3);
  // A maximum of 100 would become 160, and the current health rises with it. The reduction by 50
  // percent that follows must leave the 160 untouched.
  expect([player().maxHp, player().curHp]).toEqual([maxHp * 1.6, maxHp * 1.6]);
  player().addAddition(0, T.MaxHpPer, -50);
  player().calculateAttr();
  expect(player().maxHp).toBe(maxHp * 1.6);
});

test('a bonus for a kind of skills applies to those learned before and after it', () => {
  choose();
  // 116 is learned before the bonus skill 126, and 105 and 111 after it, so both orders are
  // covered.
  player().setSkills([116], [1]);
  player().addSkill(126);
  for (const id of [105, 111]) player().addSkill(id);
  // The ice skill is of another kind.
  const bonuses = [116, 105, 111].map(
    (id) => player().activeSkills.get(id)!.attributes.get(T.LastDamage)!.currentValue,
  );
  expect(bonuses).toEqual([25, 25, 0]);
});

test('a defeated player can continue once', async () => {
  AppInfo.supportAd = true;
  choose();
  player().takeDamage(10_000);
  // The first defeat just pauses the battle, and the player still counts as alive until the offer
  // to continue is answered.
  expect([manager.isPauseGame, player().alive]).toEqual([true, true]);
  player().revive();
  expect([player().curHp, player().isSuper]).toEqual([player().maxHp, true]);
  // Reviving makes the player invulnerable, which would swallow the second blow.
  player().isSuper = false;
  player().takeDamage(10_000);
  expect(player().alive).toBe(false);
});

test('fast projectiles also hit on a slow device', async () => {
  const hits = async (pictures: number): Promise<number> => {
    choose();
    player().setSkills([116], [1]);
    player().isSuper = true;
    const enemy = layer().createEntity(SurviveEnemyBase, { x: player().x + 400, y: player().y }, [4]);
    await playing.pass(0.1, pictures);
    // With this much health the enemy survives the whole measurement, and the health it loses is
    // the damage dealt.
    enemy.curHp = 1e6;
    await playing.pass(3, pictures);
    return 1e6 - enemy.curHp;
  };
  const usual = await hits(60);
  views().close(SurviveBattlePanel as never);
  GameModules.InvestGameModel.sendGameStart(HubGame.Survive, 1);
  await playing.pass(0.6, 30);
  // Both runs last 3 seconds, with 60 and with 10 pictures per second, and must deal the same
  // damage. The check for more than 0 keeps two runs without a hit from passing.
  expect([usual > 0, await hits(10)]).toEqual([true, usual]);
});

test('meteorites also hurt a player who stands still, and the marbles of a burst fly apart', async () => {
  choose();
  player().setSkills([], []);
  const boss = layer().createEntity(SurviveEnemyBase, { x: player().x + 900, y: player().y }, [101]);
  await playing.pass(0.1, 30);
  const skill = boss.activeSkills.get(20001)!;
  // The boss's skill merely serves as a launcher here: fire accepts any bullet class, not just the
  // one the skill normally uses.
  skill.fire(SurviveMeteoriteEnemyBullet, player().getEntityPosition());
  // The directions are 0/1 and 1/0, at right angles, so the marbles must be at different places
  // soon after their common start.
  const marbles = [0, 1].map((x) => skill.fire(SurviveLightningMarblesEnemy3Bullet, null, { x, y: 1 - x }));
  await playing.pass(0.2, 30);
  expect(marbles[0].getEntityPosition()).not.toEqual(marbles[1].getEntityPosition());
  await playing.pass(1.6, 30);
  expect(player().curHp).toBeLessThan(player().maxHp);
});
