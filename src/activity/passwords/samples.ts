import { during, type Samples } from '../../core/view/samples';

const [EVENT, DAY, TASK] = [3001, 1, 63_001];
const winner = { dbid: 'A', name: 'A', level: 12, kungfuId: 1, serverName: 'S1', score: 52_113 };

export const samples: Samples = {
  SecretTreasureMainView: during(EVENT),
  SecretTreasureInputPassword: during(EVENT, () => [DAY, TASK]),
  SecretTreasureForecastListView: during(EVENT, () => [DAY, TASK]),
  SecretTreasureRewardView: during(EVENT, () => [DAY]),
  SecretTreasureResultShow: during(EVENT, () => [winner]),
};
