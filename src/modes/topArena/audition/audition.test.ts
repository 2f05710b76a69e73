/*
 * Plays the audition through its real windows against a sandbox server. The three tests share one
 * running game and depend on their order: the first opens the main window whose stairs the others
 * read, the second uses up the tickets, and the third moves the server's clock past the end of the
 * audition. Each step lets game time pass before it looks at the result, because replies, windows
 * and animations need it.
 */
import { beforeAll, expect, test, vi } from 'vitest';
import { slots } from '../../../../content/main/equipment';
import { makePiece } from '../../../../sandbox/equip/pieces';
import { type Playing, startPlaying } from '../../../../sandbox/testing/playing';
import { BattleSettlementView } from '../../../battle/fight/windows/BattleSettlementView';
import { System } from '../../../core/ids';
import { GameModules } from '../../../core/modules/GameModules';
import { GetRewardView } from '../../../ui/popups';
import { tap } from '../../../ui/testStage';
import { CommonBuyItemPanel } from '../../../ui/trade/CommonBuyItemPanel';
import { isOpen, openWindow } from '../../../ui/windows';
import { TopArenaFundView } from '../rewards/TopArenaFundView';
import { TopArenaMainView } from '../TopArenaMainView';
import { TopArenaAdvanceView } from './results';
import { TopArenaStairsView } from './TopArenaStairsView';

const TICKET = 180;
let playing: Playing;
const arena = () => GameModules.TopArenaModel;
const windows = () => GameModules.ViewManager;
const stairsView = () =>
  windows().getView(TopArenaMainView)!.commonWin.GetCurViewStackElement() as unknown as TopArenaStairsView;

beforeAll(async () => {
  playing = await startPlaying();
  await playing.gm('level 60');
  // Changes the player on the server itself: the tournament is unlocked, and the first equipment
  // plan gets one piece per slot, numbered from 1. The first argument of `makePiece` yields 0.5 on
  // every call, so nothing drawn from it differs between runs.
  playing.server.step(playing.me.id, ({ player }) => {
    player.unlock.unlocked.push(System.TopArena);
    player.equip.plans[0] = slots.map((_, slot) => makePiece(() => 0.5, slot + 1, 90, 7, slot + 1));
  });
  await playing.gm('toparena 1');
  await playing.pass(2);
});

test('the audition takes place on the stairs, and the player climbs to a rank he has won', async () => {
  windows().closeAllPopUp();
  openWindow('TopArenaMainView');
  await playing.pass(4);
  // Close the rewards of the pass, which cover the stairs.
  windows().close(TopArenaFundView);
  await playing.pass(1);
  const { ladder } = stairsView();
  const own = () => ladder.stairs.cellOf(({ isSelf }) => isSelf)!.data.rank;
  // The player starts on rank 1000 and already owns a ticket, without which the red dot would be
  // off.
  expect([own(), TopArenaStairsView.checkShowRedPoint()]).toEqual([1000, true]);
  const cell = ladder.nextFight!;
  // The rank is taken before the fight, since the cell can be given other data when the stairs are
  // redrawn.
  const { rank } = cell.data;
  tap(cell.fightBtn);
  await playing.pass(1);
  GameModules.RaidMgr.mBattleRaid?.FinishBattle();
  await playing.pass(1);
  tap(windows().getView(BattleSettlementView)!.confirmBtn);
  // A short wait catches the climb while it is running. The longer one below lets it finish before
  // the ranks are compared.
  await playing.pass(0.3);
  expect(ladder.stairs.isClimbing).toBe(true);
  await playing.pass(7);
  expect([own(), arena().getSlefRank(), isOpen('TopArenaMainView')]).toEqual([rank, rank, true]);
});

test('below the lowest rank the player can sweep as often as he has tickets, and is offered more without any', async () => {
  const { ladder } = stairsView();
  const sweeper = () => ladder.stairs.cellOf(({ sweep }) => !!sweep)!;
  // Gives the difference to three tickets, so that the sweep count below is known: with 1 in the
  // bag, 2 are added.
  await playing.gm(`give ${TICKET} ${3 - GameModules.ItemModel.GetItemCount(TICKET)}`);
  await playing.pass(0.2);
  // The step that can be swept lies below the player's rank of 1000, so the list is scrolled to
  // its end to have a cell for it.
  ladder.stairs.content.scrollV = ladder.stairs.scroller.maxScrollV;
  await playing.pass(0.2);
  expect([sweeper().data.rank, sweeper().data.sweeps]).toEqual([1001, 3]);
  tap(sweeper().sweepAllBtn);
  await playing.pass(1);
  expect(GameModules.ItemModel.GetItemCount(TICKET)).toBe(0);
  windows().close(GetRewardView);
  await playing.pass(1);
  // No tickets are left after sweeping all, so this tap leads to the purchase window instead of a
  // sweep.
  tap(sweeper().sweepBtn);
  await playing.pass(1);
  expect(isOpen('CommonBuyItemPanel')).toBe(true);
  windows().close(CommonBuyItemPanel);
});

test('after the audition no fights are possible, and the player is told his result once', async () => {
  const tips = vi.spyOn(GameModules.UserTips, 'showTipsByLangId');
  // Moves the clock to one minute after the end. If the end is 300,000 ms away, it advances by
  // 360,000 ms.
  playing.server.advance(arena().GetAuditionEndTime() + 60_000 - playing.server.now());
  await playing.pass(2);
  const { ladder } = stairsView();
  ladder.redraw();
  tap(ladder.nextFight!.fightBtn);
  expect(tips).toHaveBeenCalledWith(30098018);

  windows().closeAllPopUp();
  // A negative rank stands for a player who missed the tournament. The first check consumes this
  // notice, which is why the second one returns false.
  arena().popupAdvanceData = { rank: -1, isAdvance: false };
  expect([TopArenaAdvanceView.checkCanPopup(), TopArenaAdvanceView.checkCanPopup()]).toEqual([true, false]);
  await playing.pass(1);
  expect(windows().getView(TopArenaAdvanceView)!.descLab.text).toContain('未能晋级');
});
