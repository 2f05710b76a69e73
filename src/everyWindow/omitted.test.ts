/*
 * Strips the listed fields from incoming pushes, then opens windows one after another and expects
 * no faults. The patch sits on BaseSystem.prototype and is in place before faultsDuring runs, so
 * handlers registered during the test are wrapped. Each wrapper records its push in arrived, which
 * the test finally compares with the list.
 */
import { expect, test } from 'vitest';
import { faultsDuring } from '../../sandbox/visits';
import { BaseSystem } from '../core/modules/BaseSystem';
import { GameModules } from '../core/modules/GameModules';
import { registry } from '../core/modules/registry';
import type { WindowClass } from '../core/view/BaseEuiView';
import { PushId } from '../net/protocol/messages';

// A server may omit these fields, which only this client's own messages contain. Here the pushes arrive without them.
const omitted: Record<number, readonly string[]> = {
  [PushId.bloodlineInfo]: ['wish', 'unlocked', 'rewarded'],
  [PushId.curios]: ['cacheRewards'],
  [PushId.dungeonInfo]: ['records', 'recovers', 'stars'],
  [PushId.elves]: ['rewarded'],
  [PushId.land]: ['exp', 'tired', 'driveAway'],
  [PushId.mountInfo]: ['gridCount', 'unlocked', 'skinId'],
  [PushId.teamFight]: ['endTime', 'decks'],
  [PushId.valhalla]: ['curPlan', 'rewardedIds', 'pools'],
};
const arrived = new Set<number>();

type Handler = (this: BaseSystem, data: Record<string, unknown>) => void;
const system = BaseSystem.prototype as unknown as { regNetMsg(id: number, handler: Handler): void };
const { regNetMsg } = system;
// Pushes that are not listed reach their handler as the same object. Listed ones arrive as a
// shallow copy without the fields, or as an empty object if there was no data.
system.regNetMsg = function (id, handler) {
  regNetMsg.call(this, id, function (data) {
    if (omitted[id]) arrived.add(id);
    const left = Object.entries(data ?? {}).filter(([name]) => !omitted[id]?.includes(name));
    handler.call(this, omitted[id] ? Object.fromEntries(left) : data);
  });
};

const windows = [
  'BloodlineHandBookView',
  'BloodlineMainWin',
  'CuriosAutoBagPanel',
  'DungeonStarRewardView',
  'ElfHandBookView',
  'LandMousePanel',
  'MountMainWin',
  'TeamFightBagPanel',
  'TeamFightEntranceMainPanel',
  'ValhallaHandBookView',
  'ValhallaIMainWin',
] as const;

test('windows and red dots work if the server omits data that it need not know', async () => {
  const faults = await faultsDuring(async ({ pass }) => {
    await pass(2);
    for (const name of windows) {
      GameModules.ViewManager.open(registry.get(name) as unknown as WindowClass);
      await pass(0.3);
      GameModules.ViewManager.closeAll();
    }
  });
  expect(faults).toEqual([]);
  // Without this check, a push that did not arrive would let the test pass unproven. Both sides
  // hold numbers and use the same default sort, so their orders agree.
  expect([...arrived].sort()).toEqual(Object.keys(omitted).map(Number).sort());
});
