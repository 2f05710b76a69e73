/*
 * Plays horse race matches through the game's own windows and model, and checks both what the
 * player sees and what the model holds. One session, started before the first test, serves all
 * tests, so they share its stage, windows, room and connection. The tests move the game on with
 * `playing.pass`, and `until` repeats that until a condition holds. Taps and finger movements go
 * through the stage, while some steps call the model or the server directly, to create a room,
 * repeat a request or cut the connection.
 */
import { beforeAll, expect, test, vi } from 'vitest';
import { type Playing, startPlaying } from '../../../sandbox/testing/playing';
import { GameModules } from '../../core/modules/GameModules';
import type { SoundManager } from '../../core/sound/SoundManager';
import { Sound, type SoundChannel } from '../../engine';
import { closeWindow } from '../../ui/entries/questions';
import { GetRewardView } from '../../ui/popups/rewards/GetRewardView';
import { tap } from '../../ui/testStage';
import { isOpen, openWindow } from '../../ui/windows';
import { HorseRaceSelectHorseView } from './choice/HorseRaceSelectHorseView';
import { RoomStatus } from './consts';
import { HorseRaceCardManager } from './hand/HorseRaceCardManager';
import { HorseRaceHandPanel } from './hand/HorseRaceHandComp';
import { HorseRaceMainView } from './lobby/HorseRaceMainView';
import { HorseRaceMatchingView } from './lobby/matching';
import { HorseRaceSelectItemModeView } from './lobby/menus';
import { DISTANCE_PER_SECOND } from './race';
import { HorseRaceGameLayer } from './race/HorseRaceGameLayer';
import { HorseRaceSettlementRankView } from './results/HorseRaceSettlementRankView';

let playing: Playing;
const race = () => GameModules.HorseRaceModel;
/**
 * The casts give the result the type of the class that is passed in. Nothing checks at run time
 * that the window is there, so a test first waits until it is open.
 */
const view = <View>(type: new () => View): View => GameModules.ViewManager.getView(type as never) as View;

beforeAll(async () => {
  playing = await startPlaying({ level: 30 });
  await playing.pass(2);
  GameModules.ViewManager.closeAllPopUp();
});

/**
 * The condition is checked before each step, so no time passes if it already holds. After
 * `seconds` steps without success the final `expect` fails the test, instead of letting it go on
 * in a wrong state.
 */
async function until(isThere: () => boolean, seconds = 60, pictures = 10): Promise<void> {
  for (let i = 0; i < seconds && !isThere(); i++) await playing.pass(1, pictures);
  expect(isThere()).toBe(true);
}

/** Slides a finger across all cards in the hand. */
async function slideOverHand(layer: HorseRaceGameLayer): Promise<void> {
  const { handComp } = layer.handPanel;
  // At least one card must be active, because the first and the last are read without a check. The
  // caller therefore waits for a filled hand.
  const cards = handComp.handList.filter(({ isActive }) => isActive);
  // Touches are given in stage coordinates, so the point 40 px into the card is converted from
  // those of the list.
  const at = (card: (typeof cards)[number]) => handComp.localToGlobal(card.x + 40, 60);
  const { touches } = playing.stage;
  const first = at(cards[0]);
  touches.begin(1, first.x, first.y);
  for (const card of cards) touches.move(1, at(card).x, at(card).y);
  const last = at(cards.at(-1)!);
  touches.end(1, last.x, last.y);
}

test('a casual race can be played from the main screen to the result with selected cards', async () => {
  GameModules.ViewManager.open(HorseRaceMainView);
  await playing.pass(1);
  GameModules.ViewManager.closeAllPopUp();
  GameModules.ViewManager.open(HorseRaceMainView);
  await playing.pass(1);
  tap(view(HorseRaceMainView).matchBtn);
  await playing.pass(1);
  tap(view(HorseRaceSelectItemModeView).normalGp);
  await playing.pass(1);
  expect(view(HorseRaceMatchingView)).toBeTruthy();
  await until(() => isOpen('HorseRaceSelectHorseView'));
  // Without a replacement the spy only records, and the music calls still go through. They are
  // counted after the last round.
  const music = vi.spyOn(GameModules.SoundManager, 'PlayBg');
  const ticks: SoundChannel[] = [];
  // Taken before the spy is installed. Inside the replacement, a call on the manager would reach
  // the replacement again and never end.
  const { PlayEffect } = GameModules.SoundManager;
  vi.spyOn(GameModules.SoundManager, 'PlayEffect').mockImplementation(function (this: SoundManager, name, scene) {
    if (name !== 'horseRace_countdown_mp3') return PlayEffect.call(this, name, scene);
    ticks.push(Sound.silent().play(0, 0));
    return ticks.at(-1)!;
  });

  for (let round = 1; round <= 3; round++) {
    await until(() => race().roomStatus.round === round && isOpen('HorseRaceSelectHorseView'));
    tap(view(HorseRaceSelectHorseView).selectHorse2);
    await until(() => race().roomStatus.status === RoomStatus.RACING && isOpen('HorseRaceGameLayer'));
    const layer = view(HorseRaceGameLayer);
    if (round === 1) {
      expect(layer.startCDGr.visible).toBe(true);
      // Asks for the status again during the countdown, as after a lost connection. The layer then
      // starts the round anew: it stops the first countdown sound and plays a second, hence one
      // silent and one playing channel.
      race().sendHorseRaceRoomStatus();
      await playing.pass(1);
      expect(
        ticks.map((sound) => sound.playing),
        'after a lost connection, only the new countdown ticks',
      ).toEqual([false, true]);
    }
    // Cards can be played only once the countdown is hidden, because the layer allows it in the
    // same step.
    await until(() => layer.handPanel.handComp.handList.length > 0 && !layer.startCDGr.visible);
    const own = race().findRoomIndexById(playing.me.id);
    const [before, horse] = [race().getHand().length, layer.horseAt(own)!];
    // A guide from the last race does not cover this one.
    expect(isOpen('HorseRaceCardShowMainView')).toBe(false);
    await slideOverHand(layer);
    const raised = layer.handPanel.handComp.handList.filter(({ isSelected }) => isSelected);
    expect(raised.length).toBeGreaterThan(0);
    tap(layer.handPanel.playCardBtn);
    await playing.pass(1);
    // Only the raised cards leave the hand: of six cards with two raised, four remain.
    expect(race().getHand()).toHaveLength(before - raised.length);
    expect(horse.extraSpeed).toBeGreaterThan(0);
    openWindow('HorseRaceCardShowMainView');
    // The reward is requested in the middle of the match, where the race layer holds such windows
    // back. It has to stay closed in the later rounds too, and opens only after the final ranking
    // is shown.
    if (round === 1) GetRewardView.OpenWithItems([{ id: 181, count: 1 }]);
    expect(isOpen('GetRewardView')).toBe(false);
    await until(() => race().roomStatus.status === RoomStatus.SHOWRESULT);
    // The results of a seat grow by one entry with each round, so after the second round there are
    // two.
    expect(race().roomStatus.result?.[own]).toHaveLength(round);
  }
  await until(() => isOpen('HorseRaceSettlementRankView'));
  // Each round starts the music once, when its countdown ends. The repeated status request of
  // round 1 falls into the countdown and so adds no fourth call.
  expect(
    music.mock.calls.filter(([name]) => name === 'horseRace_bgm_mp3'),
    'the music of the race plays only during the races',
  ).toHaveLength(3);
  // The room outlives the race layer. It is given up only when the ranking is confirmed below.
  expect([race().roomInfo !== null, isOpen('HorseRaceGameLayer')]).toEqual([true, false]);
  await until(() => isOpen('GetRewardView'), 2);
  closeWindow('GetRewardView');
  await playing.pass(6);
  tap(view(HorseRaceSettlementRankView).okBtn);
  await playing.pass(1);
  expect([race().roomInfo, isOpen('HorseRaceSettlementRankView'), isOpen('HorseRaceMainView')]).toEqual([
    null,
    false,
    true,
  ]);
});

test('on a slow connection horses neither jump nor run backwards, and finish in the order of the server', async () => {
  playing.server.delay = 150;
  race().sendHorseRaceCreateRoom(1, 1, 1);
  await until(() => isOpen('HorseRaceSelectHorseView'));
  await until(() => isOpen('HorseRaceGameLayer'));
  const layer = view(HorseRaceGameLayer);
  await until(() => !layer.startCDGr.visible);
  const pictures = 30;
  const last = [0, 0, 0, 0];
  const steps: number[] = [];
  for (let i = 0; i < 45 * pictures && race().roomStatus.status === RoomStatus.RACING; i++) {
    // At 30 pictures per second, this plays the first card of the hand every two seconds, so that
    // the speeds keep changing.
    if (i % 60 === 0) {
      const best = race().getHand().slice(0, 1);
      if (best.length) race().sendHorseRacePlayCard(best.map(({ uid }) => uid));
    }
    await playing.pass(1 / pictures, pictures);
    if (i % pictures === 0) playing.server.game.tick();
    for (const seat of [0, 1, 2, 3]) {
      const { nowDistance, runner } = layer.horseAt(seat)!;
      // A step of 1 is normal speed: one picture lasts 33.3 ms, in which a horse covers about 2.27
      // million units. The first picture has no earlier distance to compare with and is left out.
      if (last[seat] && !runner.isOut) steps.push((nowDistance - last[seat]) / (68_000 * (1000 / pictures)));
      last[seat] = nowDistance;
    }
  }
  // Above 0, no horse stood still or ran back between two pictures; below 2, no correction showed
  // as a jump.
  expect(Math.min(...steps)).toBeGreaterThan(0);
  expect(Math.max(...steps)).toBeLessThan(2);
  const results = race().roomStatus.result!;
  // The layer sets `finalRank` itself when a horse finishes, so it can differ from the server's
  // latest result if the two simulations drift apart.
  const shown = [0, 1, 2, 3].map((seat) => layer.horseAt(seat)!.finalRank);
  expect(shown).toEqual([0, 1, 2, 3].map((seat) => results[seat].at(-1)!.rank));

  // The match has no music without its windows.
  expect(isOpen('HorseRaceRoundSettlementView')).toBe(true);
  closeWindow('HorseRaceGameLayer');
  closeWindow('HorseRaceRoundSettlementView');
  expect(GameModules.SoundManager.getCurrBg()).not.toMatch(/^horseRace/);
});

test('cards that arrive while the finger slides over the hand do not change where it started', () => {
  const panel = new HorseRaceHandPanel();
  playing.stage.addChild(panel);
  const cards = new HorseRaceCardManager(panel);
  const card = (uid: number, value: number) => ({ uid, value, effect: 0 });
  cards.setHand([card(1, 6), card(2, 6), card(3, 6)], 9);
  const { handComp } = panel;
  // Looks the card up by `uid` at each call, because its position can change when other cards
  // arrive.
  const at = (uid: number) => {
    const { x } = handComp.handList.find(({ data }) => data.sData.uid === uid)!;
    const { x: stageX, y: stageY } = handComp.localToGlobal(x + 40, 60);
    return { stageX, stageY } as never;
  };
  cards.onTouchBegin(at(2));
  // The new card arrives between the start of the touch and its next move. The selection must
  // still run from card 2 to card 3.
  cards.drawCards([card(4, 3)]);
  cards.onTouchMove(at(3));
  expect(cards.getPrePlayCardDatas().map(({ uid }) => uid)).toEqual([2, 3]);
  panel.removeFromParent();
});

test('if the server no longer knows the match, the player returns to the racecourse', async () => {
  race().sendHorseRaceCreateRoom(1, 1, 0);
  await until(() => isOpen('HorseRaceSelectHorseView'));
  // Deletes the rooms in the server's store while the player is still choosing a horse.
  playing.server.step(playing.me.id, ({ server: { stores } }) => {
    for (const id of stores.of('rooms').ids()) stores.of('rooms').remove(id);
  });
  await until(() => !isOpen('HorseRaceSelectHorseView'));
  expect([race().roomInfo, isOpen('HorseRaceMainView')]).toEqual([null, true]);
});

test('without a connection the horses run on', async () => {
  race().sendHorseRaceCreateRoom(1, 1, 0);
  await until(() => isOpen('HorseRaceGameLayer'));
  const layer = view(HorseRaceGameLayer);
  await until(() => !layer.startCDGr.visible);
  await playing.pass(1);
  const horse = layer.horseAt(0)!;
  horse.runner.status.shield = 2;
  await playing.pass(0.1);
  // Takes the main role away and gives it back. The shield was set directly in the runner's
  // status, so its display has to be restored from there.
  for (const isMain of [false, true]) horse.setIsMain(isMain);
  expect(horse.horseHead.shieldGr.visible, 'after a spectator has switched to another rider').toBe(true);

  playing.server.game.connectionOf(playing.me)!.close();
  await playing.pass(0.5);
  const before = horse.nowDistance;
  await playing.pass(1.5);
  // At normal speed 1.5 seconds bring 102 million units. A third of that is enough, so a slowed
  // horse passes and one that waits for messages does not.
  expect(horse.nowDistance - before).toBeGreaterThan(0.5 * DISTANCE_PER_SECOND);
});
