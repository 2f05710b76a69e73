/*
 * Takes a simulated player through the last allowed view of each listed advert and one attempt
 * beyond it, and compares the server's count with the client's. A table gives each case its
 * preparation on the server, its window and the buttons to tap, and one generic test runs them.
 * That test sets both counts to one below the limit and goes through the window twice: the first
 * pass uses up the last view, the second must leave both counts alone and show no advert. The
 * cases share one player, started once, so what one case prepares is still there for the next.
 */
import { beforeAll, expect, test, vi } from 'vitest';
import { runById, tell } from '../../../sandbox/activity/runs';
import type { Context } from '../../../sandbox/core/Context';
import { give } from '../../../sandbox/items/counts';
import { rebornSim } from '../../../sandbox/rebornSim';
import { bear } from '../../../sandbox/rebornSim/life';
import { type Playing, startPlaying } from '../../../sandbox/testing/playing';
import { GameModules } from '../../core/modules/GameModules';
import { Container, type DisplayObject, system } from '../../engine';
import * as features from '../../features';
import { AppInfo } from '../../launcher/app/AppInfo';
import { platform } from '../../launcher/host/platform';
import { FREE_DRAWS } from '../../modes/homeland/HomelandConst';
import { RoundState } from '../../modes/rebornSim/messages';
import { EventSort } from '../../modes/rebornSim/tables';
import { tap } from '../../ui/testStage';
import { openWindow, windowOf } from '../../ui/windows';

// Watches each advert until its daily limit and once more. Client and server must always count the same.

const HOUR = 3_600_000;
/**
 * Ids by which the cases for adverts 7 and 10 find their runs. The setup spells 1501 out in its
 * command, so a change of `BUFFS` has to be made there too.
 */
const [STAGES, BUFFS] = [1001, 1501];

let playing: Playing;
const show = vi.fn(async () => ({ result: 1 }));
const adverts = () => GameModules.AdModel;

beforeAll(async () => {
  playing = await startPlaying({ level: 45 });
  for (const word of ['event 1501 on 9', `event ${STAGES} on 9`, 'return 9', 'give 34 90000', 'give 1 90000'])
    await playing.gm(word);
  await playing.pass(2);
  GameModules.ViewManager.closeAll();
  vi.spyOn(platform, 'showRewardAd').mockImplementation(show as never);
  system.runtime = 'web';
  AppInfo.supportAd = true;
});

/** The first visible part with this name in a component. */
function partOf(view: DisplayObject, name: string): DisplayObject | undefined {
  // Named parts are read as properties of the component, hence the cast; a component without such
  // a part gives undefined.
  const part = (view as unknown as Record<string, DisplayObject | undefined>)[name];
  // An invisible view ends the search for its whole subtree. In a visible one, its own part counts
  // only if it is visible itself; otherwise the search goes on in the children.
  if (!view.visible || part?.visible) return view.visible ? part : undefined;
  const inner = view instanceof Container ? view.children : [];
  // The search goes depth first in child order. Once a part is found, `??` keeps it and skips the
  // remaining children.
  return inner.reduce<DisplayObject | undefined>((found, child) => found ?? partOf(child, name), undefined);
}

interface Case {
  /** Makes the benefit of the advert possible. */
  prepare?(context: Context): void;
  window: string;
  /**
   * A function, so that values are read after `prepare` has run and not when the table is built.
   */
  args?(): unknown[];
  /** Names of the buttons that are tapped in the window. The first one shows the advert. */
  buttons: string[];
}

/** Adverts whose benefit is a request of the feature itself. All others use `sendAdReward`. */
const cases: Record<string, Case> = {
  '3: the treasure box is upgraded earlier': {
    prepare({ player, now }) {
      // This time is in seconds, so `now` is divided by 1000. 1e6 seconds are more than eleven
      // days, so the upgrade can't end by itself during the test.
      player.box.upgradeFinishTime = now / 1000 + 1e6;
      GameModules.BoxLayerModel.onBoxUpgrade(player.box);
    },
    window: 'BoxLevelUpView',
    buttons: ['btnAdSkip'],
  },
  '5: a building of the farm is finished earlier': {
    prepare({ player, now, push }) {
      // Building 2 is the one that `args` opens. Unlike the box, its time is in milliseconds.
      player.land.buildUpgrade[2] = now + 1e9;
      push('landBuildings', { buildUpgrade: player.land.buildUpgrade, buildLv: player.land.buildLv });
    },
    window: 'LandBuildLvupPanel',
    args: () => [2],
    buttons: ['adBtn'],
  },
  '6: other mounts are offered': { window: 'MountMainWin', args: () => [1], buttons: ['btnFree'] },
  '7: a stage of the road of gifts': {
    prepare(context) {
      const run = runById(context, STAGES)!;
      run.progress.score = 7;
      tell(run);
    },
    window: 'MysteriousGiftPanel',
    buttons: ['buyBtn'],
  },
  '8: a free daily offer': {
    window: 'SuperGiftMainView',
    args: () => [features.DailySpecialPanel],
    buttons: ['buyBtn'],
  },
  '8: a free offer for returning players': { window: 'BackOldMainWin', args: () => [3], buttons: ['buyBtn'] },
  '10: a talisman': {
    prepare(context) {
      const run = runById(context, BUFFS)!;
      // Cleared before both passes, so an earlier purchase can't be the reason why the second pass
      // shows no advert.
      run.progress.buyRecords = {};
      tell(run);
    },
    window: 'LevelChallengeBuffPanel',
    buttons: ['freeBtn'],
  },
  '15: a breakthrough pill': {
    prepare(context) {
      const { tables, player, random } = context;
      const life = bear(tables, { chapter: 1, bag: 0, attr: {}, entries: [], memory: [] }, random);
      const events = Object.values(tables.RebornSimEventConfig!);
      const { id } = events.find((row) => row!.eventSort === EventSort.Breakthrough)!;
      // Puts the life straight into the first breakthrough event of the table, instead of playing
      // up to one.
      Object.assign(life.data, { currentEvent: id, roundState: RoundState.Living });
      player.rebornSim.life = life;
      rebornSim.entered!(context);
    },
    window: 'RebornSimRealmMain',
    args: () => [playing.me.rebornSim.life!.data.currentEvent],
    buttons: ['adGetBtn', 'breakthrough'],
  },
  '25: a building of the home is finished earlier': {
    prepare({ player, now, push }) {
      const [info] = player.home.collects;
      info.upgradeTime = now + 1e9;
      push('homeCollects', { collects: [info] });
    },
    window: 'HomelandBuildingDetailView',
    args: () => [170_021],
    buttons: ['adBtn'],
  },
  '26: a drawing of a building': {
    prepare: (context) => void give(context, [{ id: FREE_DRAWS, count: 9 }]),
    window: 'HomelandRaffleView',
    buttons: ['adBtn'],
  },
};

test.each(Object.entries(cases))('advert %s', async (name, { prepare, window, args, buttons }) => {
  // `parseInt` stops at the colon: '10: a talisman' gives 10. Two cases start with 8 and test the
  // same advert, which works because the counts are set anew for each case.
  const id = Number.parseInt(name, 10);
  const most = adverts().getAdMaxCount(id);
  // With a limit of 3, both sides start at 2, the first pass brings them to 3, and the second must
  // leave them at 3.
  playing.me.adverts[id] = most - 1;
  adverts().setAdCount({ [id]: most - 1 });
  for (const isLast of [true, false]) {
    vi.setSystemTime(Date.now() + HOUR / 2);
    if (prepare) playing.server.step(playing.me.id, prepare);
    await playing.pass(1);
    // Cleared in each pass, so the number of calls checked below belongs to this pass alone.
    show.mockClear();
    openWindow(window as never, ...((args?.() ?? []) as []));
    await playing.pass(1);
    const view = GameModules.ViewManager.getView(windowOf(window as never)!)!;
    for (const name of buttons) {
      const button = partOf(view, name);
      // A missing button is accepted, because a window may hide it once the limit is reached. If
      // it is missing in the first pass, the counts stay one too low and the check below fails.
      if (button) tap(button);
      await playing.pass(2);
    }
    expect([playing.me.adverts[id], adverts().getAdCount(id)]).toEqual([most, most]);
    expect(show).toHaveBeenCalledTimes(Number(isLast));
    GameModules.ViewManager.closeAll();
  }
});
