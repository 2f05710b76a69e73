/*
 * Prepares states in which the log and the wheel windows have something to show. The log is
 * written straight into the local data, without any draw, while the wheel is reached by commands
 * and a real draw request.
 */
import { records } from '../../core/config/rows';
import { GameModules } from '../../core/modules/GameModules';
import { TimerManager } from '../../core/timers/TimerManager';
import { during, type Samples } from '../../core/view/samples';
import { openWindow } from '../../ui/windows';
import { ActivitySeasonalLuckDrawData } from './ActivitySeasonalLuckDrawData';
import { prizesOf } from './rules';

/**
 * The id of one activity, unlike DRAW in rows.ts, which is the activity type 46.
 */
const DRAW = 4601;
const [MINUTE, DAY] = [60_000, 86_400_000];

/** A single draw, ten at once with and without petals, and a reward of the wheel. */
function makeLogs(): [] {
  const { Config, GameServer } = GameModules;
  const data = ActivitySeasonalLuckDrawData.getActivityData()!;
  const qualities = Object.keys(data.getBaseRewardConfig()!).map(Number);
  const prizes = qualities.flatMap((quality) => prizesOf(Config, DRAW, quality)).map(({ id }) => id);
  const [{ id: chosen }] = records(Config.Activity46HighRewardConfig?.[DRAW]);
  const now = GameServer.serverTimeMilli;
  // Replaces the local log, newest entry first, with times relative to the server clock.
  data.extra = {
    drawLogs: [
      { time: now - MINUTE, count: -1, rewards: [chosen] },
      { time: now - 2 * MINUTE, count: 1, rewards: prizes.slice(0, 10) },
      { time: now - 100 * MINUTE, count: 0, rewards: Array(10).fill(prizes[0]) },
      { time: now - DAY, count: 0, rewards: prizes.slice(0, 1) },
    ],
  };
  return [];
}

/** With four petals, the next draw starts the wheel. */
const atWheel = (window: 'SeasonalTurntablePanel' | 'SeasonalTurntableRewardsPanel') => ({
  start(): void {
    // Starts the event, then gives one dew for the draw and the four petals.
    for (const line of [`event ${DRAW} on 7`, 'give 202 1', 'give 204 4']) GameModules.SendGM(line);
    const timers = TimerManager.ins();
    // The draw is requested after 1.5 s and the window opens 0.9 s later, which leaves time for
    // the commands and then for the reply.
    timers.doTimer(1500, 1, () => ActivitySeasonalLuckDrawData.getActivityData()?.sendDrawRequest(false));
    timers.doTimer(2400, 1, () => openWindow(window));
  },
});

export const samples: Samples = {
  SeasonalDrawLogsPanel: during(DRAW, makeLogs),
  SeasonalTurntablePanel: atWheel('SeasonalTurntablePanel'),
  SeasonalTurntableRewardsPanel: atWheel('SeasonalTurntableRewardsPanel'),
};
