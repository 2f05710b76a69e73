import { appendFileSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { afterAll, beforeAll, expect, test } from 'vitest';
import { GameModules } from '../../../src/core/modules/GameModules';
import { registry } from '../../../src/core/modules/registry';
import { RequestId } from '../../../src/net/protocol/messages';
import { SocketClient } from '../../../src/net/socket/SocketClient';
import { readBuiltFiles } from '../builtFiles';
import { openGame } from '../mainScreen';
import { startPlaying } from '../playing';
import { features } from './features';
import { Robot } from './Robot';

// `ROBOT=7x300 ./test src/robot` plays each feature for 7 days with 300 taps a day, and `7x300x10` adds 10 levels each night.
// `FEATURE=pets,elves` selects some. `STEPS=FILE` adds all taps to a file. `CAUSED=FOLDER` adds a file for each group that has been played, with
// the names of the requests and windows that its taps have caused. `SHOW=tower,climbing` adds these members of the player's record to the taps
// of each day. Some faults depend on what earlier features have changed. Only a run of the whole group repeats them.

const { ROBOT = '2x8', FEATURE, STEPS, CAUSED, SHOW } = process.env;
const [DAYS, TAPS, LEVELS] = ROBOT.split('x').map(Number);
const NAMES = Object.fromEntries(Object.entries(RequestId).map(([name, id]) => [id, name]));

/** Adds each request to `names`. */
function watchRequests(names: Set<string>): void {
  const client = SocketClient.ins();
  const { Rpc } = client;
  client.Rpc = (...request) => {
    names.add(NAMES[request[0]]);
    Rpc.apply(client, request);
  };
}

/** Adds each window that opens to `names`, also those that close again between two taps. */
function watchWindows(names: Set<string>): void {
  const windows = GameModules.ViewManager;
  const { openEasy } = windows;
  windows.openEasy = (type, args) => {
    if (type) names.add(registry.nameOf(type));
    return openEasy.call(windows, type, args);
  };
}

/** Adds a line to the file of `STEPS`. */
export const logStep = (line: string): void => {
  if (STEPS) appendFileSync(STEPS, `${line}\n`);
};

/** Tests that a player never gets stuck in the features of a group. */
export function playGroup(group: keyof typeof features): void {
  const caused = new Set<string>();
  let robot: Robot;
  beforeAll(async () => {
    await readBuiltFiles();
    const playing = await startPlaying();
    await openGame(playing, 1);
    watchRequests(caused);
    watchWindows(caused);
    robot = new Robot(playing, logStep);
    robot.shown = SHOW?.split(',') ?? [];
  });
  afterAll(() => {
    if (CAUSED) writeFileSync(join(CAUSED, group), [...caused].join('\n'));
  });
  const wanted = Object.entries(features[group])
    .filter(([name, { isRare }]) => (FEATURE ? FEATURE.split(',').includes(name) : !isRare || process.env.ROBOT))
    .sort(([, one], [, other]) => one.level - other.level);
  test.each(wanted)(
    '%s',
    async (_name, feature) => {
      expect(await robot.play(feature, DAYS, TAPS, LEVELS)).toEqual([]);
    },
    3_600_000,
  );
}
