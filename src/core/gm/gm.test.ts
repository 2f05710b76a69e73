/*
 * Sends console lines through `GameModules.SendGM` and records in `told` what they cause: a local
 * action or a request to the server. The views, the guide and the server call are replaced by
 * recorders.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import './gmConsole';
import { GameModules } from '../modules/GameModules';
import { registry } from '../modules/registry';
import { server } from '../modules/server';

const told: unknown[] = [];
const send = (line: string) => {
  told.length = 0;
  GameModules.SendGM(line);
  return told;
};

registry.add({ GetRewardView: class {} });

beforeEach(() => {
  vi.spyOn(server, 'Rpc').mockImplementation((id, data) => void told.push([id, data]));
  Object.assign(GameModules, {
    GuideUtil: { Start: (id: number) => told.push(`guide ${id}`) },
    ViewManager: {
      open: (_type: unknown, rewards: { count: number }[]) => told.push(rewards.map(({ count }) => count)),
    },
  });
});

// Only an exact first word runs locally: a capital letter or a leading space sends the line to the
// server, as does `constructor`, which `LOCAL` merely inherits.
test.each([
  ['guide 12', ['guide 12']],
  ['guide 0', []],
  ['guide', []],
  ['rewardTest 3x', [[1, 2, 3]]],
  ['rewardTest', [[1]]],
  ['rewardTest -2', [[]]],
  ['Guide 12', [[100, { cmd: 'Guide 12' }]]],
  [' guide 12', [[100, { cmd: ' guide 12' }]]],
  ['constructor', [[100, { cmd: 'constructor' }]]],
])('%j', (line, steps) => {
  expect(send(line)).toEqual(steps);
});
