/*
 * Plays a stay on a rivals' map against the sandbox server: first a defeat and revival, then the
 * result window after leaving. `beforeAll` starts the event and enters the map of another camp;
 * `suffer` then makes a bot attack the player directly on the server. The tests depend on their
 * order, because the second one continues on the map where the first has revived the player.
 */
import { beforeAll, expect, test, vi } from 'vitest';
import { attack } from '../../../sandbox/rivals/fights';
import { warOf } from '../../../sandbox/rivals/war';
import { type Playing, startPlaying } from '../../../sandbox/testing/playing';
import { GameModules } from '../../core/modules/GameModules';
import { PopPanelMgr } from '../../core/view/PopPanelMgr';
import { SkeletonAnimation, SpineHelper } from '../../ui/spine';
import { isOpen, openWindow } from '../../ui/windows';
import { RivalEffect, RivalKind } from './constants';

let playing: Playing;
const event = () => GameModules.CrossRivalModel;
const own = () => GameModules.RaidMgr.mCrossRivalRaid!.getMainRole()!;
const tips = vi.fn();

beforeAll(async () => {
  playing = await startPlaying({ level: 45 });
  await playing.gm('rivals 2');
  await playing.gm('give 310 20');
  await playing.pass(2);
  GameModules.ViewManager.closeAllPopUp();
  GameModules.UserTips.showTips = tips;
  // Any camp except the player's own.
  const { camp } = event()
    .getCrossRivalCampList()
    .find((one) => one.camp !== event().getCrossRivalCamp())!;
  event().sendMapEnter(camp, 0, 0, 2048, 1600);
  await playing.pass(3);
});

/** Lets another player attack this one. */
function suffer(hp: number, power: number): void {
  playing.server.step(playing.me.id, (context) => {
    const fighters = warOf(context).fields.flatMap((field) => [...field.fighters.values()]);
    const me = fighters.find(({ id }) => id === playing.me.id)!;
    const enemy = fighters.find((one) => one.isBot && one.field === me.field && one.camp !== me.camp)!;
    // Takes away the protection and sets the HP, so the outcome depends only on the arguments.
    Object.assign(me, { protect: 0, hp });
    // The enemy is made idle and visible and gets the player's own `way` and `since`, so both have
    // the same course on the map.
    Object.assign(enemy, { status: 0, targetId: '', power, way: me.way, since: me.since, hidden: 0 });
    expect(attack(context, enemy, RivalKind.Player, me.id)).toBe(0);
  });
}

test('a defeated player revives by himself and can walk again', async () => {
  // His opponent is hidden, and so is the explosion that hits him.
  GameModules.RaidMgr.mCrossRivalRaid!.setPlayerFrameVisHide();
  own().m_Info.setBuffData(RivalEffect.Explode, 1);
  const effects = vi.spyOn(SpineHelper, 'createAsyncSpine').mockImplementation(() => new SkeletonAnimation());
  // 1 HP against a power of 1e9 makes the defeat certain.
  suffer(1, 1e9);
  await playing.pass(8);
  expect(own().isCanMove()).toBe(false);
  await playing.pass(3);
  expect(GameModules.CrossRivalRoomModel.view!.rebornPanel.alpha).toBe(1);
  effects.mockRestore();
  // He takes too long to choose a place for an earlier revival.
  openWindow('CrossRivalTransferView', event().getCrossRivalMapId(), 0, true, () => {});
  await playing.pass(1);
  expect(isOpen('CrossRivalTransferView')).toBe(true);
  // Waits until he can walk, but at most 60 seconds, so a missing revival fails the next check
  // instead of looping forever.
  for (let seconds = 0; seconds < 60 && !own().isCanMove(); seconds++) await playing.pass(1);
  // The countdown must be back at 0, and no tip may have appeared since the setup replaced
  // `showTips`.
  expect([own().isCanMove(), GameModules.CrossRivalRoomModel.getRebornTime(), tips.mock.calls]).toEqual([true, 0, []]);
  await playing.pass(1);
  // The choice of a place belongs to a revival that is over, so its window must have closed by
  // itself.
  expect(isOpen('CrossRivalTransferView')).toBe(false);
});

test('the result of a stay that ends elsewhere waits until the player is free', async () => {
  const popUps = PopPanelMgr.ins();
  // Removes the news about features that the new level has unlocked.
  Object.assign(popUps, { actLis: [], isBusy: () => true });
  // Full HP against a power of 1, so that he survives and the fight window is still open for the
  // next step.
  suffer(10_000, 1);
  await playing.pass(1);
  expect(isOpen('CrossRivalBattleWin')).toBe(true);
  GameModules.CrossRivalRoomModel.exitRoom();
  await playing.pass(1);
  expect(isOpen('CrossRivalBattleWin'), 'the fight closes together with its map').toBe(false);
  event().sendMapLeave();
  await playing.pass(3);
  // Read while `isBusy` still returns true; the result must be waiting. Once it returns false, the
  // window has 5 seconds to appear.
  const before = isOpen('CrossRivalSettlementView');
  popUps.isBusy = () => false;
  await playing.pass(5);
  expect([before, isOpen('CrossRivalSettlementView')]).toEqual([false, true]);
});
