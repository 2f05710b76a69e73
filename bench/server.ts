// How long players wait for the local server's answers while many play at once:
// node --import @oxc-node/core/register bench/server.ts [PLAYERS]
import '../src/engine/headless';
import { WebSocket } from 'ws';
import { ServerProcess } from '../e2e/trouble/ServerProcess';
import { packMessage, unpackReply } from '../src/net/protocol/envelope';
import { HttpId, type HttpName, RequestId, type RequestName } from '../src/net/protocol/messages';
import { type Message, pack, unpack } from '../src/net/protocol/packet';

const PLAYERS = Number(process.argv[2] ?? 200);
const SECONDS = 20;
const MOST = 100;
const HEADER = 12;

const server = await ServerProcess.start();

async function post(name: HttpName, fields: object) {
  const response = await fetch(`${server.url}gameMsg.do`, { method: 'POST', body: packMessage(HttpId[name], fields) });
  return unpackReply(new Uint8Array(await response.arrayBuffer()));
}

/** Somebody who plays over a real connection, and notes how long each answer takes. */
class Player {
  readonly waits: number[] = [];
  private readonly asked = new Map<number, [at: number, answered: (data: unknown) => void]>();
  private uid = 0;
  private wire!: WebSocket;

  constructor(private readonly name: string) {}

  async enter(): Promise<void> {
    await post('register', { account: this.name, password: 'secret1' });
    const { userId, userToken } = await post('login', { firstName: 'gc_', uid: this.name, token: 'secret1' });
    this.wire = new WebSocket(server.url.replace('http', 'ws'));
    this.wire.on('message', (data: Buffer) => this.hear(new Uint8Array(data)));
    await new Promise((resolve) => this.wire.once('open', resolve));
    await this.ask('checkAccount', { userid: userId, userToken, serverid: 1, batchMsgEnabled: true });
    await this.ask('kungfuSwitch', { kungfuId: 1, gender: 0 });
    await this.ask('enterMap', { mapId: 1001 });
    this.waits.length = 0;
  }

  /** What others do comes in packets of its own, which nobody here needs to read. */
  private hear(bytes: Uint8Array<ArrayBuffer>): void {
    const tag = bytes[2] * 256 + bytes[3];
    const uid = new DataView(bytes.buffer, bytes.byteOffset, HEADER).getUint32(4);
    const messages: Message[] = tag && !uid ? [] : unpack(bytes);
    for (const { msgUid, data } of messages) {
      const [at, answered] = this.asked.get(msgUid) ?? [];
      if (at === undefined) continue;
      this.asked.delete(msgUid);
      this.waits.push(performance.now() - at);
      answered!(data);
    }
  }

  ask(name: RequestName, fields: object = {}): Promise<unknown> {
    const uid = ++this.uid;
    return new Promise((resolve) => {
      this.asked.set(uid, [performance.now(), resolve]);
      this.wire.send(pack(RequestId[name], uid, fields));
    });
  }

  /** As many fights as one packet holds. */
  storm(): void {
    const fights = Array.from({ length: 900 }, () => ({
      tag: RequestId.startFight,
      msgUid: ++this.uid,
      data: { type: 1 },
    }));
    this.wire.send(pack(0, 0, fights));
  }

  leave(): void {
    this.wire.terminate();
  }
}

const DEEDS: [RequestName, () => object][] = [
  ['openBox', () => ({ count: 1 })],
  ['boxReward', () => ({})],
  ['mapMove', () => ({ mapId: 1001, x: 200 + Math.random() * 900, y: 300 + Math.random() * 600, type: 0 })],
  ['startFight', () => ({ type: 1 })],
  ['boxUpgradeCheck', () => ({})],
];

const sleep = (ms: number) => new Promise((resolve) => setTimeout(resolve, ms));

async function measure(what: string, players: Player[], seconds: number): Promise<void> {
  for (const { waits } of players) waits.length = 0;
  await Promise.all(
    players.map(async (player) => {
      await sleep(Math.random() * 1000);
      for (let i = 0; i < seconds; i++) {
        const [name, fields] = DEEDS[(i + player.waits.length) % DEEDS.length];
        void player.ask(name, fields());
        await sleep(1000);
      }
    }),
  );
  const waits = players.flatMap((player) => player.waits).sort((a, b) => a - b);
  const share = (part: number) => waits[Math.min(waits.length - 1, Math.floor(waits.length * part))].toFixed(1);
  console.log(`${what}: half wait ${share(0.5)} ms, 99 of 100 at most ${share(0.99)} ms, the last ${share(1)} ms`);
  const isMissing = waits.length < players.length * seconds * 0.99;
  if (isMissing) console.log(`  only ${waits.length} answers of ${players.length * seconds}`);
  if (Number(share(0.99)) >= MOST || isMissing) process.exitCode = 1;
}

try {
  const players = Array.from({ length: PLAYERS }, (_, i) => new Player(`player${i}`));
  for (let i = 0; i < PLAYERS; i += 20) await Promise.all(players.slice(i, i + 20).map((player) => player.enter()));
  await sleep(2000);
  await measure(`${PLAYERS} players, each asking once a second`, players, SECONDS);
  const [bully, ...others] = players;
  bully.storm();
  await measure('The same while one asks for 900 fights at once', others.slice(0, 50), 5);
  for (const player of players) player.leave();
} finally {
  await server.close();
}
process.exit();
