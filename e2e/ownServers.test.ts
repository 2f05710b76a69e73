/*
 * Plays the built game in a browser against two small servers written here. The account server
 * answers packed HTTP requests and hands out a session and the address of the game server. The
 * game server accepts that session over a WebSocket, then pushes the player's state. The constants
 * tie the sides together: the session from the login must come back in `checkAccount`, and the
 * items pushed must show up in the bag. The test walks this path from registration to the opened
 * bag.
 */
import { createServer, type Server } from 'node:http';
import type { AddressInfo } from 'node:net';
import { inflateSync } from 'node:zlib';
import type { Browser } from 'playwright-core';
import { afterAll, beforeAll, expect, test } from 'vitest';
import { WebSocketServer } from 'ws';
import { Item, System } from '../src/core/ids';
import type { ServerData } from '../src/core/session/UserInfo';
import type { Envelope, Posts } from '../src/net/http/messages';
import { packReply, unpackMessage } from '../src/net/protocol/envelope';
import { EntryResult, HttpId, type HttpName, PushId, type PushName, RequestId } from '../src/net/protocol/messages';
import { PacketFlag, pack, unpack } from '../src/net/protocol/packet';
import { openBrowser } from '../tools/browser';
import { hearFaults, place, register, tap } from '../tools/hand';
import { staticFiles } from '../tools/staticFiles';

// An account server and a game server as operators write them. `docs/operator.md` and the files that it names must explain everything here.
// The local server is not used.

const USER = { userId: 7, userToken: 'a session' };
/**
 * 'player' filled up with sevens to 24 characters.
 */
const PLAYER = 'player'.padEnd(24, '7');
const LOOK = { name: 'Knight', level: 5, kungfuId: 1 };
/**
 * The test compares the bag with this list, including its order.
 */
const ITEMS = [
  { id: Item.BoxKey, count: 12 },
  { id: Item.SkillPage, count: 3 },
];

/** The filled slots of the bag. */
const BAG = `GameModules.ViewManager.getView(registry.find('BagView')).commonWin.GetCurViewStackElement()
  .list.children.filter(({ data }) => data).map(({ data: { id, count } }) => ({ id, count }))`;

const servers: Server[] = [];
let browser: Browser;

beforeAll(async () => {
  browser = await openBrowser();
});
afterAll(async () => {
  await browser.close();
  for (const server of servers) server.close();
});

/** Returns the address of the server. */
async function start(server: Server): Promise<string> {
  // Remembered for `afterAll`. Port 0 lets the system choose a free port, so the address is known
  // only after listening has begun.
  servers.push(server);
  await new Promise<void>((done) => server.listen(0, '127.0.0.1', done));
  return `127.0.0.1:${(server.address() as AddressInfo).port}`;
}

/**
 * An answer may leave out fields, since the server adds `ret` and `serverTime` to each reply.
 */
type Answers = {
  [Name in HttpName]?: (fields: Parameters<Posts[Name]>[0]) => Partial<ReturnType<Posts[Name]> & Envelope>;
};

function accountServer(url: string): Server {
  const passwords = new Map<string, string>();
  const world: ServerData = { serverId: 1, serverName: 'First world', url, running: true };
  const answers: Answers = {
    params: () => ({ param: { userAgreementTiming: '1' } }),
    randomAccount: () => ({ strAccount: 'knight', strPassword: 'secret77' }),
    register({ account, password }) {
      passwords.set(account, password);
      return {};
    },
    // The password sent as `token` must equal the one stored by `register`. The `ret: 1` of a
    // failure overrides the default 0 in the reply.
    login: ({ uid, token }) =>
      passwords.get(uid) === token
        ? { ...USER, uid, age: 30, defaultServerData: world }
        : { ret: 1, errInfo: 'Wrong password' },
    serverPages: () => ({ pages: [{ pageId: 1, pageName: 'All worlds' }] }),
    serversOfPage: ({ pageId }) => ({ servers: pageId === 1 ? [world] : [] }),
  };
  return createServer(async (request, response) => {
    // The game's page comes from another port and thus another origin, so the browser needs these
    // headers, also on the OPTIONS request that it may send first.
    response.setHeader('Access-Control-Allow-Origin', '*');
    response.setHeader('Access-Control-Allow-Headers', '*');
    if (request.method === 'OPTIONS') return response.writeHead(204).end();
    const sent = new Uint8Array(Buffer.concat(await request.toArray()));
    const { id, fields } = unpackMessage(sent, (packed) => new Uint8Array(inflateSync(packed)));
    // Requests carry a numeric id, so the name is found by searching `HttpId` backwards.
    const name = (Object.keys(HttpId) as HttpName[]).find((known) => HttpId[known] === id)!;
    const answer = answers[name] as ((fields: unknown) => object) | undefined;
    // The answer is spread last so that it can replace the defaults. A known request without an
    // entry in `answers` gets a plain success with `ret: 0`.
    response.end(packReply({ ret: 0, serverTime: Date.now(), ...answer?.(fields) }));
  });
}

function gameServer(): Server {
  const server = createServer();
  new WebSocketServer({ server }).on('connection', (socket) => {
    // Pushes answer no request and carry 0 as message id, while `reply` repeats the tag and id of
    // the request.
    const push = (name: PushName, content: object) => socket.send(pack(PushId[name], 0, content));

    // Sends the state of the player once the account is accepted. The bag must be among the
    // unlocked systems because the test opens it.
    function enter(): void {
      push('serverTime', { serverRunDay: 1, timeMS: Date.now() });
      push('playerInfo', {
        ...LOOK,
        createTime: Date.now(),
        roleInfo: { kungfuId: LOOK.kungfuId, stage: 1 },
        systemUnlockInfo: { unlockedSystem: [System.Bag] },
      });
      push('items', { items: ITEMS });
      push('mails', {});
      push('activities', {});
    }

    socket.on('message', (bytes: Buffer) => {
      // Reads the first packet of a message only.
      const [{ tag, msgUid, data }] = unpack(new Uint8Array(bytes));
      const fields = data as Record<string, unknown>;
      const reply = (content: object, flags = 0) => socket.send(pack(tag, msgUid, content, flags));
      if (tag === RequestId.checkAccount) {
        const isKnown = fields.userid === USER.userId && fields.userToken === USER.userToken;
        // Both values must match what the login handed out: user 7 with 'a session'. Otherwise the
        // reply says Unknown and no state follows.
        reply(isKnown ? { ...LOOK, result: EntryResult.Accepted, playerId: PLAYER } : { result: EntryResult.Unknown });
        if (isKnown) enter();
      } else if (tag === RequestId.enterMap) {
        reply({});
        const at = { x: 1200, y: 1200 };
        // The position of the map and that of the player are the same, and the map is the one that
        // the client asked for.
        push('mapEntered', { mapId: fields.mapId, ...at, selfInfo: { id: PLAYER, ...at, showInfo: LOOK } });
      } else if (tag === RequestId.unlockSystem) reply({ result: 1 });
      else reply({ msg: 'Not on this server' }, PacketFlag.Error);
    });
  });
  return server;
}

test('a player registers, logs in, chooses a server and opens his bag', async () => {
  const mainland = `http://${await start(accountServer(await start(gameServer())))}`;
  const site = await start(createServer(staticFiles(process.env.OPEN_RELEASE!)));
  const page = await browser.newPage({ viewport: { width: 720, height: 1280 } });
  const faults: string[] = [];
  hearFaults(page, faults);
  // Must be set before the page opens, so that the game finds the address of the account server
  // when its scripts start.
  await page.addInitScript((messageService) => Object.assign(globalThis, { GAME_SETTINGS: { messageService } }), {
    mainland,
  });
  await page.goto(`http://${site}/`);
  await register(page);
  await tap(page, 'LoginUI', 'serverGroup');
  await tap(page, 'ServerUI', 'serverListView.children.0');
  await tap(page, 'MainPanel', 'services.bagBtn');
  await place(page, 'BagView', 'commonWin');
  expect(await page.evaluate(BAG)).toEqual(ITEMS);
  // Checked last, so that it covers faults from the whole run.
  expect(faults).toEqual([]);
});
