/*
 * Plays the talisman event against the sandbox server and compares attribute gains with a baseline
 * taken before any activation. The two tests share one player and run in order: the second relies
 * on the talisman selected in the first. Time is moved on the server, and `pass` then lets the
 * client catch up.
 */
import { beforeAll, expect, test } from 'vitest';
import { attributesOf } from '../../../sandbox/core/strength';
import { type Playing, startPlaying } from '../../../sandbox/testing/playing';
import { GameModules } from '../../core/modules/GameModules';
import { AppInfo } from '../../launcher/app/AppInfo';
import { tap } from '../../ui/testStage';
import type { Attributes } from '../../ui/values/attributes';
import { openWindow } from '../../ui/windows';
import { ActivityLevelChallengeBuff } from './ActivityLevelChallengeBuff';
import { type LevelChallengeBuffCell, LevelChallengeBuffPanel } from './LevelChallengeBuffPanel';
import { BUFF_ADVERT, MONTH_CARD } from './rules';

const HOUR = 3_600_000;
const [ATTACK, CRITICAL, LIFE, SPEED] = [12, 105, 11, 14];
let playing: Playing;
const data = () => ActivityLevelChallengeBuff.getActivityData()!;
/**
 * Read anew at each call, since the panel is closed and reopened during the test. It must be open.
 */
const cells = () =>
  GameModules.ViewManager.getView(LevelChallengeBuffPanel)!.list.children as unknown as LevelChallengeBuffCell[];
/** Attributes of a new player's equipment. */
let before: Attributes = {};
/** Bonus of an attribute compared with `before`. Checks that client and server compute the same value. */
const gained = (attribute: number): number => {
  const now = GameModules.RoleModel.getAllAttr()[attribute] ?? 0;
  expect(now).toBeCloseTo(attributesOf(playing.context())[attribute] ?? 0);
  return now - (before[attribute] ?? 0);
};

beforeAll(async () => {
  playing = await startPlaying();
  for (const word of ['level 6', 'event 1501 on 2']) await playing.gm(word);
  await playing.pass(2);
  GameModules.ViewManager.closeAll();
  // Taken after the event has started but before any bonus, so later differences come from the
  // talismans.
  before = GameModules.RoleModel.getAllAttr();
  // Every advert is watched to its end.
  GameModules.AdModel.showRewardAd = (_id, done) => done?.(null);
});

test('an advert activates the chosen buff for two hours', async () => {
  expect(LevelChallengeBuffPanel.checkShowRedPoint(), 'on a host without adverts').toBe(false);
  AppInfo.supportAd = true;
  // Adverts are now supported and the group is inactive, so the dot appears while the gain is
  // still 0.
  expect([LevelChallengeBuffPanel.checkShowRedPoint(), gained(ATTACK)]).toEqual([true, 0]);
  openWindow('LevelChallengeBuffPanel');
  await playing.pass(0.5);
  // Opening the panel has set the login record, which clears the dot.
  expect(LevelChallengeBuffPanel.checkShowRedPoint()).toBe(false);
  // A double tap costs one advert.
  for (let i = 0; i < 2; i++) tap(cells()[0].freeBtn);
  await playing.pass(1);
  expect([cells()[0].currentState, playing.me.adverts[BUFF_ADVERT], gained(ATTACK)]).toEqual(['helps', 1, 800]);

  // Switching within an active group moves the bonus at once: attack falls from 800 to 0 and
  // critical rises to 600, with no second advert.
  data().sendModuleSelect(1, 12);
  await playing.pass(1);
  expect([gained(ATTACK), gained(CRITICAL)]).toEqual([0, 600]);
  // A buff of another group, and an unknown one.
  for (const id of [21, 99]) data().sendModuleSelect(1, id);
  await playing.pass(1);
  // Both requests are refused, so talisman 12 stays selected.
  expect(playing.me.activities[1501].records[1]).toBe(12);

  GameModules.ViewManager.closeAll();
  // Passes the end of the two hours. The client's countdown then resets the login record, which
  // brings the dot back.
  playing.server.advance(2 * HOUR);
  await playing.pass(2);
  expect([gained(CRITICAL), LevelChallengeBuffPanel.checkShowRedPoint()]).toEqual([0, true]);

  AppInfo.supportAd = false;
  openWindow('LevelChallengeBuffPanel');
  await playing.pass(0.5);
  expect(cells()[0].currentState, 'without adverts, it has no button for one').toBe('waits');
});

test('the month card activates all buffs until the event ends', async () => {
  // Puts the card straight into the server's state and pushes it, in place of a purchase.
  playing.server.step(playing.me.id, ({ player, now, push }) => {
    player.cards[MONTH_CARD] = { expireTime: now + 720 * HOUR, claimTime: 0 };
    push('privilegeCards', { cards: player.cards });
  });
  await playing.pass(1);
  // Group 1 gives critical because 12 is still selected from the first test; no advert is needed
  // for the three gains.
  expect([gained(CRITICAL), gained(LIFE), gained(SPEED)]).toEqual([600, 800, 600]);
  // The card is valid for 720 hours and outlasts this jump, so the bonuses stop because the event
  // ends.
  playing.server.advance(48 * HOUR);
  await playing.pass(2);
  expect([gained(CRITICAL), gained(LIFE), gained(SPEED)]).toEqual([0, 0, 0]);
});
