import { afterAll, expect, test, vi } from 'vitest';
import { completeTable } from '../../src/core/forms/complete';
import { GameModules } from '../../src/core/modules/GameModules';
import { UserInfo } from '../../src/core/session/UserInfo';
import { frame, type Stage } from '../../src/engine';
import * as features from '../../src/features';
import { HttpLogic } from '../../src/net/http/HttpLogic';
import { SocketClient, SocketState } from '../../src/net/socket/SocketClient';
import { GetRewardView } from '../../src/ui/popups/rewards/GetRewardView';
import { startUi } from '../../src/ui/testStage';
import { builtTables } from '../../tools/build/tables';
import { chanceFrom } from '../chance';
import { Context } from '../core/Context';
import { withoutEmpties } from '../core/lean';
import type { Player } from '../core/records';
import type { Server } from '../core/Server';
import { checkFights } from './coveredFights';
import { startInProcess } from './inProcess';
import { watchTexts } from './oddTexts';
import { settle } from './settled';

export interface Playing {
  stage: Stage;
  server: Server;
  /** The player's record on the server. */
  readonly me: Player;
  /** The player's context on the server. */
  context(): Context;
  /** Advances the time for client and server, including timers, messages and frames. `pictures` is the number of frames per second. */
  pass(seconds: number, pictures?: number): Promise<void>;
  /** Advances the time frame by frame until something has happened, for 30 seconds at most. */
  until(hasHappened: () => boolean, pictures?: number): Promise<void>;
  /** Sends a line of the GM console. */
  gm(line: string): Promise<void>;
}

/** Minimum delay of replies in tests, in ms. */
export const DELAY = 150;
/** The start time of every simulated game: a Wednesday morning in the game's time zone, unless the developer has chosen another moment. */
const MORNING = new Date(process.env.MOMENT!);

/** Initial level of the player, and options of the server. */
type Options = Parameters<typeof startInProcess>[0] & {
  level?: number;
  /** The player has already taken his first steps in all systems (`settled.ts`). */
  isSettled?: boolean;
  /** Changes the client's tables. The server keeps the original ones. */
  changeTables?(tables: Record<string, unknown>): void;
};

/** Gives the client the tables of a packer that leaves out empty cells. */
function leaveOutEmptyCells(config: Record<string, unknown>): void {
  for (const name of Object.keys(config)) config[name] = completeTable(name, withoutEmpties(config[name]));
}

/** A started client. */
export interface Client {
  stage: Stage;
  /** Shows the next picture, `ms` after the last one. */
  draw(ms: number): void;
  /** Throws an error if a visible text or a fight is wrong. */
  check(): void;
}

/** Uses a simulated clock and fixed random numbers until the end of the test file, so that each run is identical. */
export function fixTime(): void {
  vi.useFakeTimers({
    toFake: ['setTimeout', 'setInterval', 'clearTimeout', 'clearInterval', 'Date', 'performance'],
    now: MORNING,
  });
  const { random } = Math;
  Math.random = chanceFrom(2);
  afterAll(() => {
    vi.useRealTimers();
    Math.random = random;
  });
}

/** Starts the client of this program with all sample data. */
export function startClient(
  tables: object,
  { lean = !!process.env.LEAN, changeTables }: Pick<Options, 'lean' | 'changeTables'> = {},
): Client {
  const stage = startUi(features, tables);
  const config = GameModules.Config as Record<string, unknown>;
  if (lean) leaveOutEmptyCells(config);
  changeTables?.(config);
  GameModules.InitConfig();
  const checkTexts = watchTexts();
  return {
    stage,
    draw: (ms) => frame.advance(ms, ms),
    check() {
      checkTexts();
      checkFights();
    },
  };
}

/** Closes the windows of rewards that have arrived by chance. They open one after the other, and would take the next tap. */
export async function closeRewards(pass: Playing['pass']): Promise<void> {
  for (let i = 0; i < 20 && GameModules.ViewManager.isShow(GetRewardView); i++) {
    GameModules.ViewManager.close(GetRewardView);
    await pass(1);
  }
}

/** Advances the time for a server and its clients. */
export async function passTime(server: Server, clients: readonly Client[], seconds: number, pictures = 10) {
  const ms = 1000 / pictures;
  for (let step = 1; step <= seconds * pictures; step++) {
    for (const client of clients) client.draw(ms);
    await vi.advanceTimersByTimeAsync(ms);
    for (const client of clients) client.check();
    if (step % pictures === 0) server.game.tick();
  }
}

/** Enters the game with the account that has logged in. */
export async function enterGame({ stage }: Client, server: Server, pass: Playing['pass']): Promise<Playing> {
  const client = SocketClient.ins();
  afterAll(() => client.close());
  const account = UserInfo.UserID;
  const playing: Playing = {
    stage,
    server,
    get me() {
      return server.players.values().find((player) => player.account === account)!;
    },
    context: () => new Context(server, playing.me, new Map()),
    pass,
    async until(hasHappened, pictures = 10) {
      for (let frames = 1; frames <= 30 * pictures && !hasHappened(); frames++) {
        await pass(1 / pictures, pictures);
        if (frames % pictures === 0) server.game.tick();
      }
      expect(hasHappened()).toBe(true);
    },
    async gm(line) {
      GameModules.SendGM(line);
      await pass(0.4);
    },
  };
  client.connect('127.0.0.1:1');
  await vi.waitFor(() => expect(client.GetSocketState()).toBe(SocketState.Verified));
  await pass(1);
  server.accounts.get(account)!.isGM = true;
  return playing;
}

/** For tests with client and server: starts a client with all sample data, whose player has just entered the game. */
export async function startPlaying(options: Options = {}): Promise<Playing> {
  const tables = builtTables();
  fixTime();
  const { delay = DELAY, trouble = {}, level, isSettled, changeTables, ...others } = options;
  const client = startClient(tables, { lean: others.lean, changeTables });
  const server = startInProcess({ tables, now: () => Date.now(), random: chanceFrom(1), ...others });
  await HttpLogic.getInst().RegisterAccount('wanderer', 'secret1');
  if (isSettled) await settle(server, 'wanderer', level!);
  await HttpLogic.getInst().AccountUserLogin('wanderer', 'secret1');
  Object.assign(server, { delay, trouble });
  const pass: Playing['pass'] = (seconds, pictures) => passTime(server, [client], seconds, pictures);
  const playing = await enterGame(client, server, pass);
  if (level && !isSettled) await playing.gm(`level ${level}`);
  return playing;
}

/** A test that needs members which only the local server sends. It is skipped with `LEAN=1`. */
export const ownTest = (name: string, run: () => Promise<void>): void => {
  if (!process.env.LEAN) test(name, run);
};
