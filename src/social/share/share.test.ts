/*
 * Tests sharing from the request to the message in the chat, against a simulated server. Tips are
 * caught as ids in `told`, which shows in what order the player was informed. The tests share one
 * game, so the pause between shares must run out before each of them.
 */
import { beforeAll, beforeEach, expect, test } from 'vitest';
import { peopleOf } from '../../../sandbox/bots/people';
import { type Playing, startPlaying } from '../../../sandbox/testing/playing';
import type { FightRecord } from '../../battle/record/types';
import { Share, System } from '../../core/ids';
import { GameModules } from '../../core/modules/GameModules';
import { registry } from '../../core/modules/registry';
import { TouchEvent } from '../../engine';
import { RequestId } from '../../net/protocol/messages';
import { isOpen, openWindow } from '../../ui/windows';
import { type ShareSelectionView, ShareSettlementView } from '.';

let playing: Playing;
let told: (number | string)[] = [];
const [SHARED, NOTHING, TOO_SOON, FORGOTTEN] = [30035035, 30031377, 30031376, 30032801];
const newest = () => GameModules.ChatModel.getChatDateList(0).at(-1);

beforeAll(async () => {
  playing = await startPlaying();
  await playing.gm('level 10');
  // Replaces the display of tips by a record of their ids.
  GameModules.UserTips.showTipsByLangId = (id) => void told.push(id);
});
beforeEach(async () => {
  // Longer than the 10 seconds during which ShareModel refuses another share of the same kind.
  await playing.pass(11);
  told = [];
});

test('shared content is created by the server, has a cooldown, and must belong to the player', async () => {
  const { ShareModel: model } = GameModules;
  const modes = Object.keys(GameModules.Config.GloryBaseConfig!.funcInfo).map(Number);
  model.sendShareData(Share.Glory, [modes[0]], 0);
  // Refused on the client while the first request is still on its way, which is why TOO_SOON comes
  // before SHARED in the expected tips.
  model.sendShareData(Share.Glory, [modes[0]], 0);
  await playing.pass(0.6);
  expect([newest()?.msgType, newest()?.summary?.dbid, told]).toEqual([Share.Glory, playing.me.id, [TOO_SOON, SHARED]]);
  told = [];
  // Another kind has its own cooldown, so the share of a moment ago does not hold this one up. The
  // server refuses it because the player does not own the pet.
  model.sendShareData(Share.Pet, [999_999], 0);
  await playing.pass(0.6);
  // A refused request does not start the cooldown.
  model.sendShareData(Share.Pet, [999_999], 0);
  await playing.pass(0.6);
  // A second NOTHING instead of TOO_SOON proves that the failure has cleared the stored time.
  expect(told).toEqual([NOTHING, NOTHING]);
});

test('a locked target shows the reason, and the window stays open', async () => {
  const chosen: number[] = [];
  openWindow('ShareSelectionView', (target) => void chosen.push(target), true);
  await playing.pass(0.6);
  const view = GameModules.ViewManager.getView(registry.get('ShareSelectionView')!) as ShareSelectionView;
  expect(playing.me.unlock.unlocked).not.toContain(System.CrossServerChat);
  for (const cell of [view.crossCell, view.guildCell]) cell.dispatchEvent(new TouchEvent(TouchEvent.TAP, 0, 0, 0));
  // Both cells explain themselves by a tip, and the callback has not been called.
  expect([told, chosen, isOpen('ShareSelectionView')]).toEqual([[30032775, 30031352], [], true]);
  view.currentCell.dispatchEvent(new TouchEvent(TouchEvent.TAP, 0, 0, 0));
  // The world channel has the value 0.
  expect([chosen, isOpen('ShareSelectionView')]).toEqual([[0], false]);
});

test('both players can share a duel, and everyone can watch it', async () => {
  const { ShareModel: model, RaidModel: raids } = GameModules;
  const other = peopleOf(playing.server, playing.server.worldOf(playing.me))[0];
  let recordId = '';
  // A real fight is needed first, since the server can share only what it has stored.
  model.Rpc(RequestId.startFight, { type: 100, enemyid: other.id, index: 0 }, (reply) => {
    recordId = String(reply.fightResult?.recordId);
  });
  await playing.pass(0.6);
  const shared: boolean[] = [];
  // An unknown id fails with `false` and clears the cooldown, so the real fight can be shared
  // right after it.
  model.sendShareFight(0, 'unknown', (isShared) => void shared.push(isShared));
  await playing.pass(0.6);
  model.sendShareFight(0, recordId, (isShared) => void shared.push(isShared));
  await playing.pass(0.6);
  expect([shared, told[0], newest()?.msgType]).toEqual([[false, true], FORGOTTEN, Share.Fight]);
  const seen: unknown[] = [];
  // Takes the place of the battle, so that the test sees which record arrives without playing it.
  raids.doBattleAction = ((record: { recordId: string }) => void seen.push(record.recordId)) as never;
  // The shared message carries the record id in its JSON content. The server answers the request
  // with a push, and the push starts the replay.
  model.sendShareCallBackFight(JSON.parse(newest()!.content!).recordId);
  await playing.pass(0.6);
  expect(seen).toEqual([recordId]);

  // The same window is opened with and without a record id; the replay button must be visible only
  // in the first case.
  const replayable = [recordId, undefined].map((id) => {
    openWindow('ShareSettlementView', true, [], { fightResult: { recordId: id } as FightRecord, isCallBack: true });
    const { replayBtn } = GameModules.ViewManager.getView(ShareSettlementView)!;
    GameModules.ViewManager.close(ShareSettlementView);
    return replayBtn.visible;
  });
  expect(replayable).toEqual([true, false]);
});
