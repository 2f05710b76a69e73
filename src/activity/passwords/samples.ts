/*
 * Sets up samples for five windows of one event, each built with `during` on the same event
 * number. Four of them add a function that supplies values such as the day and task.
 */
import { GameModules } from '../../core/modules/GameModules';
import { during, type Samples } from '../../core/view/samples';
import { ActivitySecretTreasureData } from './ActivitySecretTreasureData';

const [EVENT, DAY, TASK] = [3001, 1, 63_001];
const winner = {
  dbid: 'A',
  name: 'Hermit in the Snow',
  level: 12,
  kungfuId: 1,
  serverName: 'S128 Sea of Clouds',
  score: 52_113,
};

/** The winner is announced from the second day on. */
function onSecondDay(): [typeof winner] {
  // Puts the start exactly 24 hours before the server time, so that the second day has begun. The
  // data of the event must exist when this runs.
  ActivitySecretTreasureData.getActivityData()!.startTime = GameModules.GameServer.serverTimeMilli - 86_400_000;
  return [winner];
}

export const samples: Samples = {
  SecretTreasureMainView: during(EVENT),
  SecretTreasureInputPassword: during(EVENT, () => [DAY, TASK]),
  SecretTreasureForecastListView: during(EVENT, () => [DAY, TASK]),
  SecretTreasureRewardView: during(EVENT, () => [DAY]),
  SecretTreasureResultShow: during(EVENT, onSecondDay),
};
