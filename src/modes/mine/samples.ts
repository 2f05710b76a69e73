import { GameModules } from '../../core/modules/GameModules';
import type { Samples } from '../../core/view/samples';
import { RequestId } from '../../net/protocol/messages';
import { rewardList } from '../../ui/popups/rewards/rewardList';

const reward = {
  items: [
    { id: 57, count: 30 },
    { id: 52, count: 80 },
  ],
};

/** Adds a box, a pedlar and a guard. */
async function found(): Promise<[]> {
  const model = GameModules.MineModel;
  // Automatic digging would use up the events.
  model.setAutoDig(false);
  // `sendStartLevel` does not answer while an earlier request is waiting.
  await new Promise<void>((done) =>
    model.ask(
      RequestId.mineStart,
      {},
      null,
      () => done(),
      () => done(),
    ),
  );
  const events = [503, 601, 701].map((id, i) => ({ uid: 900_001 + i, id, useTime: 0 }));
  model.onMineInfo({ levelId: 1, meter: 5, cycle: 0, circleId: 0, boxCounter: 3, boxRewardCount: 1, events });
  return [];
}

export const samples: Samples = {
  MineMainPanel: {
    // The exit of the level is visible.
    with: () => GameModules.SendGM('mine 2 48').then(() => []),
    start: () => GameModules.MineModel.tryStartLevel(),
  },
  MineEventMainPanel: found,
  MineEventGetRewardPanel: () => [rewardList(reward)],
};
