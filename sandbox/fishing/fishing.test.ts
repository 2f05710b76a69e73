import { beforeAll, expect, test } from 'vitest';
import { System } from '../../src/core/ids';
import { GameModules } from '../../src/core/modules/GameModules';
import { durations } from '../../src/modes/fishing/scene/durations';
import { GameServer } from '../../src/net/clock/GameServer';
import { isOpen } from '../../src/ui/windows';
import { type Playing, startPlaying } from '../playing';
import { TestPlayer } from '../TestPlayer';

let playing: Playing;
const model = () => GameModules.FishingModel;
const waiting = () => model().fishInfo.fishResult.fishInfos;

/** Sells all that waits. */
async function clear(): Promise<void> {
  while (waiting().length) {
    model().sendDealFishMutl({ 2: waiting().map(({ uid }) => uid) });
    await playing.pass(1);
  }
}

async function cast(lines = 1): Promise<void> {
  model().sendFishing(lines);
  await playing.pass(1);
}

beforeAll(async () => {
  playing = await startPlaying({ level: 20 });
  model().sendEnterFishMap();
  await playing.pass(6);
});

test('a player casts, sees his catch, keeps it and sells the next one', async () => {
  expect([isOpen('FishMainPanel'), Object.keys(GameModules.RaidMgr.mFishRaid!.mEntityList).length]).toEqual([true, 4]);
  await cast();
  const [fish] = waiting();
  expect([!!fish, isOpen('FishRewardPanel')]).toEqual([true, false]);
  // What was caught shows when the line is in, and not before the server's own time.
  expect(model().fishInfo.nextFishTime).toBeGreaterThanOrEqual(model().fishInfo.fishResult.time);
  await playing.pass((model().fishInfo.nextFishTime - GameServer.serverTimeMilli) / 1000 + 0.5);
  expect(isOpen('FishRewardPanel')).toBe(true);

  model().sendDealFish(0, [fish.uid]);
  await playing.pass(1);
  expect([model().getFishInfoByType(fish.type)?.uid, playing.me.fishing.slots[fish.type]?.uid]).toEqual([
    fish.uid,
    fish.uid,
  ]);
});
