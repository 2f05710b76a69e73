/*
 * Tests the dungeon as a whole: they act through the models, windows and taps of the client or
 * change records on the server, then compare both sides. `descend(1)` creates the player once, and
 * `beforeEach` restores just his health, guilt, sentence and place, so items, tasks, monsters and
 * the clock can carry over from one test to the next. `playing.server.step` changes the state of
 * the server, and `playing.pass` lets seconds go by until messages, fights and views have caught
 * up. `here()` reads the floor on the server, while `model()` and `scene()` show what the client
 * knows of it.
 */
import { beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { idOf } from '../../content/bloodlines/kinds';
import { MapEntityStatus } from '../../src/battle/entity/MapEntityStatus';
import { RedName } from '../../src/battle/entity/RedName';
import { FightType } from '../../src/battle/fight/fightKinds';
import { GameMap } from '../../src/battle/map/GameMap';
import { Attr } from '../../src/battle/record/types';
import { MessageCenter } from '../../src/core/bus/MessageCenter';
import { MessageDef } from '../../src/core/bus/MessageDef';
import { Item, System } from '../../src/core/ids';
import { GameModules } from '../../src/core/modules/GameModules';
import { TouchEvent } from '../../src/engine';
import { DungeonBossBattleWin } from '../../src/modes/dungeon/boss/DungeonBossBattleWin';
import { type DungeonBossRewardItem, DungeonBossRewardPanel } from '../../src/modes/dungeon/boss/DungeonBossInfoView';
import { DungeonBossRankPopupView } from '../../src/modes/dungeon/boss/DungeonBossRankPopupView';
import { placeOf, uidOf } from '../../src/modes/dungeon/floor';
import { DungeonMainPanel } from '../../src/modes/dungeon/hud/DungeonMainPanel';
import { DungeonPkValueWashPanel } from '../../src/modes/dungeon/hud/DungeonPkValueWashPanel';
import type { DungeonMapRaid } from '../../src/modes/dungeon/map/DungeonMapRaid';
import { BoxState, Daily, type DungeonPerson, TaskState } from '../../src/modes/dungeon/messages';
import {
  type DungeonPKSettlementPart,
  DungeonPKSettlementView,
} from '../../src/modes/dungeon/settlement/DungeonPKSettlementView';
import {
  type DungeonRewardFindItem,
  DungeonRewardFindView,
} from '../../src/modes/dungeon/settlement/DungeonRewardFindView';
import {
  type DungeonWantedSettlementPart,
  DungeonWantedSettlementView,
} from '../../src/modes/dungeon/settlement/DungeonWantedSettlementView';
import { DungeonRewardTaskItem } from '../../src/modes/dungeon/tasks/DungeonRewardTaskPanel';
import { DungeonStarRewardView } from '../../src/modes/dungeon/tasks/DungeonStarRewardView';
import { DungeonTaskMainWin } from '../../src/modes/dungeon/tasks/DungeonTaskMainWin';
import { DungeonWantedTaskItem } from '../../src/modes/dungeon/tasks/DungeonWantedTaskPanel';
import { Find } from '../../src/modes/dungeon/things';
import { SocketClient } from '../../src/net/socket/SocketClient';
import { closeWindow } from '../../src/ui/entries';
import { WarnWin } from '../../src/ui/popups';
import { tap } from '../../src/ui/testStage';
import { isOpen, openWindow, windowOf } from '../../src/ui/windows';
import { peopleOf } from '../bots/people';
import { choicesOf } from '../equip';
import { playerSide } from '../fights/contenders';
import { ownTest, type Playing } from '../testing/playing';
import { partsIn } from '../testing/robot/screen';
import { TestPlayer } from '../testing/TestPlayer';
import { blessed, shownBlessing } from './blessing';
import { hurt } from './boss';
import { descend } from './descend';
import { floorIn } from './floors';
import { newTasks, tellInfo } from './parts';

const MAP = 20_001;
/**
 * The first monster of its kind. The second argument tells monsters of one kind apart.
 */
const FOX = uidOf(20_101, 0);
let playing: Playing;
const model = () => GameModules.DungeonRaidModel;
/**
 * Counts what the client believes the player owns, so a reward shows here only after its message
 * has arrived.
 */
const count = (id: number): number => GameModules.ItemModel.GetItemCount(id);
const scene = () => GameModules.RaidMgr.mMapRaid as unknown as DungeonMapRaid;
const here = () => floorIn(playing.context(), 1);
/**
 * Sets the position in the server's record without walking, so the distance checks of the server
 * use it from the next request on.
 */
const goTo = ({ x, y }: { x: number; y: number }) =>
  playing.server.step(playing.me.id, ({ player }) => Object.assign(player.map, { x, y }));

beforeAll(async () => {
  playing = await descend(1);
});
beforeEach(async () => {
  // Without this, wounds, guilt or a sentence from one test would block the fights of the next.
  playing.server.step(playing.me.id, ({ player }) =>
    Object.assign(player.dungeon, { hp: 10_000, rebornTime: 0, pkValue: 0, jailFreeTime: 0 }),
  );
  goTo({ x: 1152, y: 1200 });
  await playing.pass(1);
});

/** Fights from beside the monster or boss, unless `from` says another place. */
async function fight(type: FightType, target: string, from?: { x: number; y: number }): Promise<void> {
  if (from) goTo(from);
  else if (type === FightType.DungeonMonster) goTo(placeOf(GameModules.Config, 1, { uid: Number(target) }));
  else if (type === FightType.DungeonBoss) goTo(GameModules.Config.DungeonFloorConfig![1]!.bossPosition!);
  // For a fight with a player nobody is moved, so the caller has to place the opponent within
  // reach first.
  model().sendStartFight(type, MAP, target);
  await playing.pass(1);
  // There is no battle if the server has refused the request, and some tests expect just that.
  GameModules.RaidMgr.mBattleRaid?.FinishBattle();
  await playing.pass(1);
  GameMap.onExitBattle();
  await playing.pass(0.1);
}

test('the first floor contains its monsters, robots, boss and boxes when the player enters', () => {
  const floor = model().getCurFloorInfo();
  expect(model().getCurFloor()).toBe(1);
  expect([floor?.monsters.length, floor?.robots.length, model().getAllTask().length]).toEqual([24, 5, 4]);
  expect(floor?.monsters[0]).toMatchObject({ monsterId: 20_101, x: 700, y: 1500 });
  expect(floor?.bossInfo?.hp).toBeGreaterThan(0);
  // The scene must have built its own objects from the floor data: 6 boxes, 5 robots and a figure
  // for the first monster.
  expect([scene().getBoxCount(), scene().mRobotList.size, !!scene().GetEntity(String(FOX))]).toEqual([6, 5, true]);
});

test('a monster needed for a task counts once and stays dead for a while', async () => {
  const task = Object.entries(playing.context().tables.DungeonTaskConfig!).find(
    ([, row]) => (row as { target: number; num: number }).target === 20_101,
  )!;
  // With a progress of 2, one more win has to finish the task. The tasks are pushed because
  // changing the record alone tells the client nothing at once.
  playing.server.step(playing.me.id, ({ player, push }) => {
    player.dungeon.tasks[0] = { id: Number(task[0]), status: TaskState.Taken, progress: 2 };
    push('dungeonTasks', { tasks: player.dungeon.tasks });
  });
  const before = count(Find.Crystal);
  // The monster belongs near x 700, so this place is about 1200 px away and the fight must not
  // count.
  await fight(FightType.DungeonMonster, String(FOX), { x: 1900, y: 1500 });
  expect(here().monsters.get(FOX)?.status, 'the monster is too far away').toBe(MapEntityStatus.None);
  await fight(FightType.DungeonMonster, String(FOX));
  expect(model().getAllTask()[0].status).toBe(TaskState.Done);
  expect(count(Find.Crystal)).toBeGreaterThan(before);
  expect(here().monsters.get(FOX)?.status).toBe(MapEntityStatus.Dead);
  const after = count(Find.Crystal);
  await fight(FightType.DungeonMonster, String(FOX));
  expect(count(Find.Crystal), 'a dead monster gives no reward').toBe(after);
  // Longer than the rest of a killed monster, which must be alive again afterwards.
  await playing.pass(22);
  expect(here().monsters.get(FOX)?.status).toBe(MapEntityStatus.None);
});

test('a bloodline above the requirement of the floor increases the damage, which the fight shows on its side', () => {
  playing.server.step(playing.me.id, (context) => {
    const { player } = context;
    // Measures the blessing alone, as the difference between the same side with and without it.
    const damageWith = (quality: number): number => {
      player.bloodlines.bloodlines = [{ uid: 1, id: idOf(quality, 1), luck: 0, refineList: [] }];
      choicesOf(player).bloodline = 1;
      const side = playerSide(context);
      return blessed(context, side).contender.attrs[Attr.MoreDamage] - side.contender.attrs[Attr.MoreDamage];
    };
    player.unlock.unlocked = [...player.unlock.unlocked, System.Bloodlines];
    // Each step of quality is worth 500 and quality 4 is neutral here: 3 gives -500, and 6 gives 2
    // × 500 = 1000.
    expect([3, 4, 6].map(damageWith)).toEqual([-500, 0, 1000]);
    // The last round has left a bloodline of quality 6, two steps above the neutral 4.
    expect(shownBlessing(context)).toBe(2);
  });
});

test('a box opens after its delay, but not for a player who has walked away', async () => {
  // This is the object of the server itself, so its `status` can be read again after each step
  // without another lookup.
  const [box] = here().boxes.values();
  model().sendOpenBox(MAP, box.id);
  await playing.pass(1);
  expect(box.status, 'the box is too far away').toBe(BoxState.Closed);
  goTo(box);
  model().sendOpenBox(MAP, box.id);
  // Short enough to catch the bar at its start. If it were sliding, `animationValue` would still
  // differ from `value`.
  await playing.pass(0.4);
  const { openBtn, barProgressBar: bar } = scene().mDungeonBox.get(box.id)!;
  expect([bar.animationValue, bar.value], 'the bar does not slide to the time left').toEqual([15, 15]);
  await playing.pass(2.6);
  expect([box.status, box.playerId]).toEqual([BoxState.Opening, playing.me.id]);
  // The target is the place where the player already stands, so the move request alone interrupts
  // the opening, not the distance.
  GameModules.CommonRaidModel._MapMove(MAP, box.x, box.y);
  await playing.pass(1);
  expect(box.status).toBe(BoxState.Interrupted);
  // `time` is in ms and the bar in whole seconds, rounded down: 12,900 would show as 12.
  expect(bar.value, 'the time left').toBe(Math.floor(scene().mDungeonBox.get(box.id)!.mBox.time / 1000));
  expect(openBtn.visible, 'the box rests for a moment').toBe(false);
  await playing.pass(11);
  expect(openBtn.visible).toBe(true);
  model().sendOpenBox(MAP, box.id);
  // `openTime` is in seconds. The extra second makes sure that the opening is over, after which
  // the box is gone from the floor and counts once on both sides.
  await playing.pass(box.openTime + 1);
  expect(here().boxes.has(box.id)).toBe(false);
  expect([playing.me.dungeon.records[Daily.Boxes], model().getDailyRecords(Daily.Boxes)]).toEqual([1, 1]);
});

test('a player who kills an innocent player becomes guilty and can be sent to prison', async () => {
  // The test needs an innocent victim, and it finds one among the people below level 8. He is
  // moved to the starting place of the player, because `fight` does not bring the two together.
  const victim = peopleOf(playing.server, playing.context().world).find(({ level }) => level < 8)!;
  Object.assign(victim.record.map, { x: 1152, y: 1200 });
  await fight(FightType.DungeonPlayer, victim.id);
  expect(model().getPkVal()).toBe(50);
  // The sentence is set by hand, so the test does not depend on how much guilt leads to prison.
  playing.server.step(playing.me.id, ({ player }) => {
    player.dungeon.jailFreeTime = playing.server.now() + 60_000;
  });
  await playing.pass(2);
  expect(playing.me.map, 'the player is in prison').toMatchObject({ x: 1920, y: 430 });
  // `fight` puts the player beside the monster, yet a prisoner must not get a battle.
  await fight(FightType.DungeonMonster, String(uidOf(20_102, 0)));
  expect(GameModules.RaidMgr.mBattleRaid).toBeUndefined();
  // One second more than the sentence of 60,000 ms. Release clears the guilt and brings the player
  // back to x 1152.
  playing.server.advance(61_000);
  await playing.pass(2);
  expect([playing.me.dungeon.pkValue, playing.me.map.x]).toEqual([0, 1152]);
});

test('the mark of a killer appears and disappears with his guilt, also on the map', async () => {
  // Looks up the figure anew for each check. The result is undefined if the figure has no mark at
  // all, which would fail both expectations.
  const mark = () =>
    scene()
      .getMainRole()!
      .children.find((part) => part instanceof RedName)?.visible;
  playing.server.step(playing.me.id, ({ player }) => Object.assign(player.dungeon, { pkValue: 1000 }));
  await playing.pass(2);
  expect([mark(), scene().getMainRole()!.m_Info.pkValue]).toEqual([true, 1000]);
  // The limit for the mark lies between the two values: 1000 shows it, 100 hides it, while the
  // guilt itself stays known to the client.
  playing.server.step(playing.me.id, ({ player }) => Object.assign(player.dungeon, { pkValue: 100 }));
  await playing.pass(2);
  expect([mark(), scene().getMainRole()!.m_Info.pkValue]).toEqual([false, 100]);
});

test('the map marks the outlaw whom the player searches, also one with little guilt', async () => {
  // Going through all the outlaws also covers those whose guilt is too small for a mark of their
  // own.
  for (const outlaw of scene().mRobotList.keys()) {
    openWindow('DungeonTaskMainWin', 1);
    await playing.pass(1);
    const rows = partsIn(playing.stage).filter((part) => part instanceof DungeonWantedTaskItem);
    // The rows may stand in another order than the figures, so the row is found by the id of its
    // outlaw.
    tap(rows.find(({ data }) => data.info?.dbid === outlaw)!.btnTrack);
    await playing.pass(0.5);
    const marked = scene()
      .maps.getMapShowData(true)
      .filter(({ showIcon }) => showIcon === 'syt_bm_tj_hunted');
    // Exactly one icon may remain, so a mark left over from the outlaw before would fail here. The
    // map identifies figures by their `hashCode`.
    expect(marked.map(({ uid }) => uid)).toEqual([scene().GetEntity(outlaw)!.hashCode]);
    closeWindow('DungeonBigMapView');
    closeWindow('DungeonTaskMainWin');
  }
});

test('the level and power of a duelist are small numbers', async () => {
  const { dungeonDuelPart: card } = GameModules.ViewManager.getView(DungeonMainPanel)!;
  // Only the fields needed for the card are filled in, hence the cast. The level and power are
  // long numbers that need much room.
  card.setDuelDefShowInfo({ dbid: '1', name: '一', level: 160, power: 9999 } as DungeonPerson, Date.now() + 60_000);
  card.setVisible(true);
  await playing.pass(1);
  const { playerIcon, powerCell } = card;
  // The size on the screen is the size of the font times the scale of its parent and then that of
  // the card. A font of 30 at scales of 0.5 and 1 would appear as 15.
  const sizes = [playerIcon.levelLabel.size * playerIcon.scaleX, powerCell.powerLabel.size * powerCell.scaleX];
  for (const size of sizes) expect(size * card.scaleX).toBeLessThan(22);
  // The card belongs to the main panel, which stays open for later tests, so it is hidden and
  // emptied here.
  card.setVisible(false);
  card.Clear();
  await playing.pass(1);
});

test('the number of items chosen for washing off guilt stays while the guilt decreases', async () => {
  // Changes the guilt on the server and sends it at once, while the window stays open.
  const guilt = (pkValue: number) =>
    playing.server.step(playing.me.id, (context) => {
      context.player.dungeon.pkValue = pkValue;
      tellInfo(context);
    });
  const [item] = Object.keys(GameModules.Config.DungeonBaseConfig!.sinWash);
  await playing.gm(`give ${item} 9`);
  guilt(1000);
  await playing.pass(1);
  const window = GameModules.ViewManager.open(DungeonPkValueWashPanel)!;
  window.numInput.nowNum = 5;
  // One item washes off 100, so 400 needs no more than 4 items and the chosen 5 drops to 4. At 350
  // it stays 4, because 3 items would leave 50.
  guilt(400);
  await playing.pass(1);
  expect([window.curLvLab.text.split(' ')[0], window.numInput.nowNum]).toEqual(['400', 4]);
  guilt(350);
  await playing.pass(1);
  expect(window.numInput.nowNum).toBe(4);
  window.CloseSelf();
  // The result of a fight lies below the window if the player has opened it from there.
  const result = GameModules.ViewManager.open(DungeonPKSettlementView, { attacker: true, curSin: 350 })!;
  const { pkHatred } = result.contentGr.getChildAt(0) as DungeonPKSettlementPart;
  tap(pkHatred.pkValGr);
  await playing.pass(0.5);
  // The window has been opened anew and uses one item, so 350 becomes 250. The result window below
  // it must show the new value too.
  tap(GameModules.ViewManager.getView(DungeonPkValueWashPanel)!.useBtn);
  await playing.pass(1);
  expect([model().getPkVal(), pkHatred.pkValProgLab.text.split('/')[0]]).toEqual([250, '250']);
  result.CloseSelf();
});

test('a prisoner who follows a task learns that he must stay', async () => {
  // Five seconds remain and two of them pass below, so the player is still in prison when he tries
  // to leave.
  playing.server.step(playing.me.id, ({ player, now }) =>
    Object.assign(player.dungeon, { jailFreeTime: now + 5000, pkValue: 50 }),
  );
  await playing.pass(2);
  const tips = vi.spyOn(GameModules.UserTips, 'showTipsByLangId');
  // Both ways of walking off have to be refused, following a monster as well as going to the
  // portal. Each shows the same tip, and the figure must not start to move.
  scene().trackMonster(20_101);
  scene().moveToPortal(() => {});
  expect([tips.mock.calls, scene().GetMyTeam()!.isMoving]).toEqual([[[30036878], [30036878]], false]);
  // Gives the real tips back to the tests that follow.
  vi.restoreAllMocks();
});

test('lost health, death and revival of the player are shown on the map', async () => {
  const own = () => scene().getMainRole()!;
  // No message is sent by hand here, so the client has to learn the new health from the regular
  // updates of the server.
  playing.server.step(playing.me.id, ({ player }) => Object.assign(player.dungeon, { hp: 9000 }));
  await playing.pass(2);
  expect(own().m_Info.Hp).toBe(9000);
  playing.server.step(playing.me.id, ({ player, now }) =>
    Object.assign(player.dungeon, { hp: 0, rebornTime: now + 5000 }),
  );
  await playing.pass(2);
  expect(own().mNowStatus).toBe(MapEntityStatus.Dead);
  // Together with the two seconds above, this goes well past the five seconds until revival, which
  // restores full health.
  await playing.pass(6);
  expect([own().mNowStatus, own().m_Info.Hp]).toEqual([MapEntityStatus.None, 10_000]);
});

test('a new floor state replaces the boxes of an earlier visit', async () => {
  const { floor, floorInfo } = model().floorInfo!;
  // The first box is left out of the pushed state only. The floor on the server keeps it, so its
  // disappearance shows that the client has replaced its list instead of adding to it.
  const [first, ...others] = [...here().boxes.values()];
  playing.server.step(playing.me.id, ({ push }) =>
    push('dungeonFloor', { floor, floorInfo: { ...floorInfo, boxes: others } }),
  );
  await playing.pass(1);
  expect([scene().mDungeonBox.has(first.id), scene().getBoxCount()]).toEqual([false, others.length]);
});

test('a player in prison is released when his sentence is over', async () => {
  // Stands in the prison without a sentence, since `beforeEach` has set `jailFreeTime` to 0. The
  // server must bring him back to the starting place.
  goTo({ x: 1920, y: 430 });
  await playing.pass(2);
  expect(playing.me.map.x).toBe(1152);
});

test('the automatic challenge of the boss goes on after a fight with another player, until a tap stops it', async () => {
  // Kind of the battle on the screen, or undefined when there is none.
  const shown = () => GameModules.RaidMgr.mBattleRaid?.raidType;
  goTo(GameModules.Config.DungeonFloorConfig![1]!.bossPosition!);
  model().SetAutoChallengeBoss(true);
  model().OnAutoChallengeBoss();
  await playing.pass(1);
  GameModules.RaidMgr.mBattleRaid!.FinishBattle();
  await playing.pass(1);
  // The result of the boss is open when the next fight begins.
  const other = peopleOf(playing.server, playing.context().world).find(({ level }) => level < 8)!;
  // Puts the opponent on the same spot, so that distance cannot prevent the fight.
  Object.assign(other.record.map, { x: playing.me.map.x, y: playing.me.map.y });
  model().sendStartFight(FightType.DungeonPlayer, MAP, other.id);
  await playing.pass(1);
  expect(shown()).toBe(FightType.DungeonPlayer);
  GameModules.RaidMgr.mBattleRaid!.FinishBattle();
  await playing.pass(1);
  // Closing this result is what lets the automatic challenge continue, and the next battle must be
  // with the boss again.
  GameModules.ViewManager.close(DungeonPKSettlementView);
  await playing.pass(2);
  expect([shown(), model().autoChallengeBossFlag]).toEqual([FightType.DungeonBoss, true]);
  // The tap comes during a battle. It does not break off that battle, but after its result is
  // closed no other may begin.
  tap(GameModules.ViewManager.getView(DungeonBossBattleWin)!.groupExitAuto);
  GameModules.RaidMgr.mBattleRaid!.FinishBattle();
  await playing.pass(1);
  GameModules.ViewManager.close(windowOf('BattleSettlementView')!);
  await playing.pass(2);
  expect([shown(), model().autoChallengeBossFlag]).toEqual([undefined, false]);
});

test('all players damage the boss; his death brings a trophy and a pause before the next one', async () => {
  // Read anew each time, because the entry disappears from the world when the boss dies.
  const boss = () => playing.context().world.dungeonBoss?.boss;
  const id = boss()!.id;
  // The boss is already visible from here.
  await fight(FightType.DungeonBoss, String(id), { x: 1152, y: 1050 });
  expect(model().getCurFloorInfo()?.bossDamage).toBeGreaterThan(0);
  // With 1 health left, the next attack has to kill the boss, whatever its damage.
  playing.server.step(playing.me.id, ({ world }) => {
    world.dungeonBoss!.boss!.left = 1;
  });
  // Started without `fight`, which would also finish the battle. The checks below need it still
  // running.
  model().sendStartFight(FightType.DungeonBoss, MAP, String(id));
  await playing.pass(1);
  const { hp, most } = GameModules.RaidMgr.mBattleRaid!.fighter(-1)!.mAI;
  expect(hp / most, 'his health bar shows what all players have left').toBeLessThan(0.01);
  // The server has settled the death as soon as the fight began, but the client must not give the
  // end away while the battle is being shown.
  expect([boss(), model().bossKill], 'the boss is shown until the end of the fight').toEqual([undefined, undefined]);
  GameModules.RaidMgr.mBattleRaid?.FinishBattle();
  await playing.pass(1);
  GameModules.ViewManager.close(windowOf('BattleSettlementView')!);
  await playing.pass(1);
  expect(Object.values(playing.me.dungeon.bossBoxes)).toEqual([1]);
  // The client shows a substitute name when the player has none.
  expect([model().ifHaveBoss(), model().bossKill?.name]).toEqual([false, playing.me.name || '无名修士']);
  const { bossRankPanel } = GameModules.ViewManager.getView(DungeonMainPanel)!;
  expect(bossRankPanel.groupContent.visible, 'the ranking that the fight has unfolded does not stay on the map').toBe(
    false,
  );
  // The window with the trophy may be open above it.
  bossRankPanel.groupSwitch.dispatchEventWith(TouchEvent.TAP);
  // The switch gets its event directly, so a window that covers it cannot swallow the tap.
  await playing.pass(0.1);
  expect(bossRankPanel.selfItem.data, 'the ranking shows the last attack').toMatchObject({ rank: 1, isLastKill: true });
  // Half an hour, 30 × 60,000 ms, after which a new boss must have appeared.
  playing.server.advance(1_800_000);
  await playing.pass(2);
  expect(model().ifHaveBoss()).toBe(true);
});

test('a player who has left learns by letter that his boss is dead', async () => {
  const friend = await TestPlayer.enter(playing.server, '友');
  // Only the connection ends. The record of the friend stays on the server and can still receive
  // letters and trophies.
  playing.server.game.disconnected(friend.connection);
  playing.server.step(playing.me.id, (context) => {
    const boss = context.world.dungeonBoss!.boss!;
    // Credits the whole health of the boss to the absent friend and leaves 1 point, which the next
    // line takes away.
    Object.assign(boss, { left: 1, damages: { [friend.player.id]: boss.health } });
    hurt(context, '', 1);
  });
  expect(friend.player.mail.letters.at(-1)).toMatchObject({ title: '妖王战利品', receive: 1 });
  expect(Object.values(friend.player.dungeon.bossBoxes)).toEqual([1]);
});

test('a trophy won during another fight counts once, and its window waits', async () => {
  // Uses the third monster of the kind, because an earlier test has fought the first one, which
  // may still be resting.
  goTo(placeOf(GameModules.Config, 1, { uid: uidOf(20_101, 2) }));
  model().sendStartFight(FightType.DungeonMonster, MAP, String(uidOf(20_101, 2)));
  await playing.pass(1);
  const killer = { killerName: '', killerRank: 1, killerDamage: 1 };
  playing.server.step(playing.me.id, (context) => {
    // The record already contains the trophy when the message about it goes out. A client that
    // added one for the message and then took over the record must still end with one.
    context.player.dungeon.bossBoxes = { 1: 1 };
    context.push('dungeonBossSettle', { ...killer, bossId: 20_191, rank: 2, rewardId: 1, killReward: 0 });
  });
  await playing.pass(0.5);
  // Sends the full state during the battle, so the client hears of the same trophy a second time.
  playing.server.step(playing.me.id, tellInfo);
  await playing.pass(1);
  expect(isOpen('DungeonBossSettlementView')).toBe(false);
  GameModules.RaidMgr.mBattleRaid!.FinishBattle();
  await playing.pass(1);
  // Closes the result of the battle, which makes room for the window that has been waiting.
  GameModules.ViewManager.closeAllPopUp();
  await playing.pass(1);
  expect([isOpen('DungeonBossSettlementView'), model().getBossBoxes()]).toEqual([true, { 1: 1 }]);
  GameModules.ViewManager.closeAllPopUp();
});

test('quick taps open two trophies of the same kind, a double tap only one', async () => {
  await playing.gm(`give ${Find.SealKey} 5`);
  playing.server.step(playing.me.id, (context) => {
    // Three trophies of one kind and one of another, so the first two rows hold the same kind and
    // only their position tells them apart.
    context.player.dungeon.bossBoxes = { 1: 1, 3: 3 };
    tellInfo(context);
  });
  await playing.pass(1);
  const page = new DungeonBossRewardPanel();
  playing.stage.addChild(page);
  page.DoOpen();
  await playing.pass(0.5);
  const [first, second] = page.listReward.children as DungeonBossRewardItem[];
  // The first row gets two taps and the second one, without a pause for an answer. Two trophies
  // must open: 3 of the kind become 1, and neither 0 nor 2.
  for (const { btnOpen } of [first, first, second]) tap(btnOpen);
  await playing.pass(1);
  // Compares the record of the server and the model of the client with the same expected value.
  expect([playing.me.dungeon.bossBoxes, model().getBossBoxes()]).toEqual(Array(2).fill({ 1: 1, 3: 1 }));
  page.removeFromParent();
  // Later tests must not find trophies left over from this one.
  playing.server.step(playing.me.id, ({ player }) => {
    player.dungeon.bossBoxes = {};
  });
  GameModules.ViewManager.closeAllPopUp();
});

test('a player who was disconnected during a fight sees its result and task progress after the login', async () => {
  // Takes the id of the first task whose target is this kind of monster.
  const [[task]] = Object.entries(playing.context().tables.DungeonTaskConfig!).filter(
    ([, row]) => (row as { target: number }).target === 20_102,
  );
  playing.server.step(playing.me.id, ({ player }) => {
    player.dungeon.tasks[0] = { id: Number(task), status: TaskState.Taken, progress: 0 };
  });
  GameModules.ViewManager.closeAllPopUp();
  GameModules.CommonRaidModel.sendEnterDungeonMap(MAP);
  await playing.pass(2);
  // Imitates a boss fight that has begun and never ended: the message unfolds the ranking, and
  // nothing folds it again before the check at the end of the test.
  DungeonBossRankPopupView.isOpen = false;
  MessageCenter.ins().dispatch(MessageDef.DUNGEON_BOSS_FIGHT_UPDATE, true);
  const uid = uidOf(20_102, 1);
  goTo(placeOf(GameModules.Config, 1, { uid }));
  model().sendStartFight(FightType.DungeonMonster, MAP, String(uid));
  await playing.pass(1);
  const tasks = playing.me.dungeon.tasks;
  // Cuts the connection while the battle is running, so the client misses the result.
  playing.server.game.connectionOf(playing.me)!.close();
  // Turns the order of the tasks round while the player is away. The result must find its task by
  // id, because the old position now holds another one.
  playing.server.step(playing.me.id, ({ player }) => {
    player.dungeon.tasks = [...tasks].reverse();
  });
  await playing.pass(1);
  SocketClient.ins().connect('127.0.0.1:1');
  await playing.pass(3);
  // The server has finished the fight, but the result has to wait until the main screen is there.
  expect([playing.me.dungeon.fight, isOpen('DungeonWantedSettlementView')]).toEqual([undefined, false]);
  // The main screen is open.
  MessageCenter.ins().dispatch(MessageDef.OPEN_MAIN_VIEW);
  await playing.pass(0.5);
  const settlement = GameModules.ViewManager.getView(DungeonWantedSettlementView)!;
  const part = settlement.contentGr.getChildAt(0) as DungeonWantedSettlementPart;
  // The progress started at 0, so this win makes it 1 of the 3 that the task needs.
  expect([part.taskBar.value, part.taskBar.maximum]).toEqual([1, 3]);
  settlement.CloseSelf();
  GameModules.CommonRaidModel.sendEnterDungeonMap(MAP);
  await playing.pass(3);
  const { bossRankPanel } = GameModules.ViewManager.getView(DungeonMainPanel)!;
  expect(bossRankPanel.groupContent.visible, 'the ranking that a lost boss fight has unfolded is folded').toBe(false);
});

test('the result of a fight that the player has not seen is shown at once', async () => {
  GameModules.ViewManager.closeAllPopUp();
  // Carries the least that a result needs, with a reward but nothing about an opponent.
  const result = { isWin: 0, attacker: false, fightRewards: [{ id: 2, count: 5 }] };
  // Pushes the end of a fight whose beginning this client has never seen.
  const end = (raidType: number) =>
    playing.server.step(playing.me.id, ({ push }) => push('dungeonFightEnd', { ...result, raidType }));
  end(FightType.DungeonPlayer);
  await playing.pass(1);
  expect(isOpen('DungeonPKSettlementView')).toBe(true);
  GameModules.ViewManager.closeAllPopUp();
  // No kind of fight with a result window of its own has this number, so the plain list of rewards
  // has to open instead.
  end(99);
  await playing.pass(1);
  expect(isOpen('GetRewardView')).toBe(true);
  GameModules.ViewManager.closeAllPopUp();
});

test('the star board keeps the digits of a round, and shows its reward also if the player closes it before the reply', async () => {
  await playing.gm(`give ${Find.Star} 100`);
  // Draws for the reel that the client itself names as the next one, and waits for the reply.
  const turn = async (): Promise<void> => {
    model().sendStarDraw(model().getNextStarReel());
    await playing.pass(0.5);
  };
  await turn();
  await turn();
  // The board opens after two turns, so the first two reels must show their digits from the
  // record, and only the third still has its start picture.
  const { roll0, roll1, roll2 } = GameModules.ViewManager.open(DungeonStarRewardView)!;
  expect([roll0, roll1, roll2].map(({ startImg }) => startImg.visible)).toEqual([false, false, true]);
  // The following turns run with the board closed. The round must still be counted and its reward
  // shown.
  GameModules.ViewManager.close(DungeonStarRewardView);
  await turn();
  await turn();
  expect([model().getStarRecordsRound(), isOpen('GetRewardView')]).toEqual([1, true]);
  GameModules.ViewManager.closeAllPopUp();
});

ownTest('a round of the star board can be finished in the next week', async () => {
  await playing.gm(`give ${Find.Star} 100`);
  const first = model().getNextStarReel();
  model().sendStarDraw(first);
  await playing.pass(0.5);
  // The first draw must have moved on to another reel, or the check after the week would prove
  // nothing.
  const next = model().getNextStarReel();
  expect(next).not.toBe(first);
  // Seven days of 86,400,000 ms lead into the next week. The half-finished round must go on with
  // the same reel.
  playing.server.advance(7 * 86_400_000);
  await playing.pass(2);
  expect(model().getNextStarReel()).toBe(next);
});

ownTest('tasks missed on the previous day can be bought back once', async () => {
  playing.server.advance(86_400_000);
  await playing.pass(2);
  expect(model().getDailyRecoversTimes(4)).toBeGreaterThan(0);
  GameModules.CommonRaidModel.sendEnterDungeonMap(MAP);
  await playing.pass(2);
  expect(isOpen('DungeonRewardFindView'), 'the offer opens when the player enters').toBe(true);
  await playing.gm('give 1 1000');
  // Two requests without a wait in between. The first one uses up the offer, and the second must
  // not buy anything.
  model().sendRewardRecover(4);
  model().sendRewardRecover(4);
  await playing.pass(1);
  expect([model().getDailyRecoversTimes(4), model().getDailyRecoversRemain(4)]).toEqual([undefined, 0]);
  // Buying back this kind leaves four doubled rewards. They are deliberately not used before the
  // day ends, so that the letter below has something to deliver.
  model().sendRewardRecover(1);
  await playing.pass(1);
  expect(model().getDailyRecoversRemain(1)).toBe(4);
  playing.server.advance(86_400_000);
  await playing.pass(2);
  expect(playing.me.mail.letters, 'doubled rewards that were not used').toContainEqual(
    expect.objectContaining({ title: '地宫奖励找回', rewardData: [{ id: Item.Jade, count: 80 }] }),
  );
});

ownTest('at midnight, nobody pays the new price of missed tasks before he can have read it', async () => {
  playing.server.step(playing.me.id, (context) => {
    // One missed time and no doubled reward left, so the fourth row has something to sell.
    context.player.dungeon.recovers[4] = { times: 1, remain: 0 };
    tellInfo(context);
  });
  openWindow('DungeonRewardFindView');
  await playing.pass(1);
  // The rows start at index 0, so index 3 is the row of kind 4.
  const cell = GameModules.ViewManager.getView(DungeonRewardFindView)!.list.getElementAt(3) as DungeonRewardFindItem;
  const jade = count(Item.Jade);
  playing.server.advance(86_400_000);
  // Waits for the moment when the row shows its new price. The tap right after it is one that was
  // meant for the old price and must cost nothing.
  await playing.until(() => cell.data.mult !== 1);
  tap(cell.btnRecvice);
  await playing.pass(1);
  expect(count(Item.Jade)).toBe(jade);
  // A second has passed since the price changed, so this tap counts and takes the jade.
  tap(cell.btnRecvice);
  await playing.pass(1);
  expect(count(Item.Jade)).toBeLessThan(jade);
  closeWindow('DungeonRewardFindView');
});

test('a quick second tap pays for no other task before the player has seen the new one', async () => {
  await playing.gm(`give ${Find.Order} 5`);
  playing.server.step(playing.me.id, (context) => {
    // Fresh tasks on the server, pushed to the client so that the first row can be exchanged.
    newTasks(context);
    context.push('dungeonTasks', { tasks: context.player.dungeon.tasks });
  });
  openWindow('DungeonTaskMainWin');
  await playing.pass(1);
  const window = GameModules.ViewManager.getView(DungeonTaskMainWin)!;
  const { btnRefresh } = partsIn(window).find((part) => part instanceof DungeonRewardTaskItem)!;
  // Without its picture, the button has no size.
  Object.assign(btnRefresh, { width: 40, height: 40 });
  tap(btnRefresh);
  await playing.pass(1);
  const question = GameModules.ViewManager.getView(WarnWin)!;
  // Ticking the box keeps the question from coming back, so the later taps pay without asking.
  question.checkBox.selected = true;
  tap(question.sureBtn);
  await playing.pass(1);
  expect(count(Find.Order)).toBe(4);
  // The id is kept to recognise the moment at which the new task arrives.
  const { id } = model().getAllTask()[0];
  tap(btnRefresh);
  // Advances in steps of 0.1 seconds to stop shortly after the new task has come, before the
  // player could have read it.
  await vi.waitFor(async () => {
    await playing.pass(0.1);
    expect(model().getAllTask()[0].id).not.toBe(id);
  });
  await playing.pass(0.1);
  // This is the quick tap that must not pay. Of the 5 orders, the first exchange leaves 4 and the
  // second 3, and this one must not bring them down to 2.
  tap(btnRefresh);
  await playing.pass(1);
  expect(count(Find.Order)).toBe(3);
  closeWindow('DungeonTaskMainWin');
});

test('the player catches up with outlaws, and windows that he has opened on the way close for the fight', async () => {
  // Leaves the dungeon and comes back, so that the figures of the outlaws are built anew.
  GameModules.CommonRaidModel.sendEnterCurIdleMap();
  await playing.pass(1);
  GameModules.CommonRaidModel.sendEnterDungeonMap(MAP);
  await playing.pass(1);
  playing.server.step(playing.me.id, ({ player }) => {
    // Pretends that 600 crystals have already been won today, which exhausts what the weaker
    // outlaws can still give.
    player.dungeon.dailyFightReward[Find.Crystal] = 600;
  });
  const bounties = [];
  for (const [id, outlaw] of scene().mRobotList) {
    outlaw.effectFightFun();
    await playing.pass(0.5, 30);
    // Opened while the player is on his way, so the fight has to close it.
    openWindow('DungeonTaskMainWin');
    // Waits up to 20 seconds, one at a time, until the player has caught up and the battle begins.
    for (let i = 0; i < 20 && !GameModules.RaidMgr.mBattleRaid; i++) await playing.pass(1, 30);
    expect(GameModules.RaidMgr.mBattleRaid?.raidType, `outlaw ${id}`).toBe(FightType.DungeonRobot);
    expect(isOpen('DungeonTaskMainWin')).toBe(false);
    GameModules.RaidMgr.mBattleRaid?.FinishBattle();
    await playing.pass(1);
    closeWindow('DungeonWantedSettlementView');
    // The count of the day and not the result of a single fight, so only the third and the fourth
    // outlaw raise it.
    bounties.push(playing.me.dungeon.records[Daily.Bounties] ?? 0);
  }
  // The weakest two give nothing more today, and the last one is too strong.
  expect(bounties).toEqual([0, 0, 1, 2, 2]);
});

test('in the evening, the time until the next boxes counts down to midnight', async () => {
  await playing.gm('later 11');
  const { floor, floorInfo } = model().floorInfo!;
  // Without boxes on the floor, the panel has to show the time until the next ones.
  playing.server.step(playing.me.id, ({ push }) =>
    push('dungeonFloor', { floor, floorInfo: { ...floorInfo, boxes: [] } }),
  );
  await playing.pass(2);
  const { refreshTimeLabel2 } = GameModules.ViewManager.getView(DungeonMainPanel)!;
  // More than two hours but less than three remain until midnight. The leading zero may be
  // missing, and minutes and seconds keep changing.
  expect(refreshTimeLabel2.text).toMatch(/^0?2:\d\d:\d\d$/);
});

test('monsters walk around near their places, until somebody fights them', async () => {
  const fox = scene().GetEntity(String(FOX))!;
  const home = placeOf(GameModules.Config, 1, { uid: FOX });
  // Follows the figure for 60 × 0.1 = 6 seconds and returns the length of each step in px. On the
  // way it checks that the figure stays within 50 px of its home in both directions.
  const path = async (): Promise<number[]> => {
    const steps: number[] = [];
    for (let i = 0; i < 60; i++) {
      const { x, y } = fox;
      await playing.pass(0.1);
      steps.push(Math.hypot(fox.x - x, fox.y - y));
      expect(Math.max(Math.abs(fox.x - home.x), Math.abs(fox.y - home.y))).toBeLessThanOrEqual(50);
    }
    return steps;
  };
  const steps = await path();
  expect(Math.max(...steps)).toBeGreaterThan(0);
  // A step lasts 0.1 seconds, so 12 px is a speed of 120 px per second.
  expect(Math.max(...steps), 'slower than a player').toBeLessThan(12);
  // Changes the monster in the scene only, not on the server. `record` is declared below, which
  // works because this runs only after that line.
  const status = (value: MapEntityStatus) => scene().reFreshMonster({ ...record, status: value });
  const record = model()
    .getCurFloorInfo()!
    .monsters.find(({ uid }) => uid === FOX)!;
  status(MapEntityStatus.Battle);
  // Even the longest step must be 0, so the figure stands still for the whole six seconds.
  expect(Math.max(...(await path()))).toBe(0);
  status(MapEntityStatus.None);
});
