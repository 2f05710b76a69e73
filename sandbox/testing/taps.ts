import { GameModules } from '../../src/core/modules/GameModules';
import { registry } from '../../src/core/modules/registry';
import type { BaseEuiView } from '../../src/core/view/BaseEuiView';
import { Button, Container, type DisplayObject, TouchEvent } from '../../src/engine';
import { Main } from '../../src/launcher/start/Main';
import { completePlatform } from '../../src/login/feed/hostFallbacks';
import { joinMain } from '../../src/login/MainEx';
import { RequestId } from '../../src/net/protocol/messages';
import { SocketClient } from '../../src/net/socket/SocketClient';
import { TaskStatus } from '../../src/ui/tasks/rules';
import type { Player } from '../core/records';
import type { Playing } from './playing';
import { enter, labelOf, MOST_TABS, startRich } from './prices';
import { above } from './swipes';

// A player taps quickly: twice on the same button, or on the buttons of two rows. Each attempt starts from the same record of the player.

/** Delay of replies in ms, and time in seconds between two quick taps. */
const [DELAY, QUICK] = [150, 0.1];
const MOST_ROWS = 4;
/** Parts that only lead elsewhere. */
const LINKS = /^(CommonWindowBg|CurrencyItem|NumInput|WindowTabBarItem)|\.(help|close|return|back)/i;
/** Requests that the client sends by itself. */
const BACKGROUND = /^(speedCheck|landCook|landDetailAuto)$/;
/** Requests that only show something, or open a fight. */
const VIEWS =
  /^(playerDetail|guildDetail|appearance|homelandLayout|startFight|readMail|\w+(Player|Detail|Rank|Match)) /;
/** Upgrades. Each quick tap buys one, except those that use everything at once. */
const UPGRADES = /Up(grade)? |Enchant /;
const TO_THE_END = /^orbStarUp|^elfStarUp {"id":-1|"(upgradeAll|auto)":(true|1)/;

const NAMES = Object.fromEntries(Object.entries(RequestId).map(([name, id]) => [id, name]));
const isDeed = (request: string): boolean => !VIEWS.test(request);

/** GM commands that give the player something to do in lists. */
const SITUATION = [
  'return 8',
  'guild',
  ...Array(3).fill('friend 100'),
  ...Array(3).fill('letter gift 1 5'),
  'homeland 10',
  'boards',
  'heroes 3',
  'farm ripe',
  'ladder 1',
  'doubletower 30',
  'chapter 30',
];

/** What taps have caused. A request is its name with its fields. */
class Effect {
  readonly sent: string[] = [];
  readonly accepted: string[] = [];
  /** Number of payments, and of messages to the player. */
  payments = 0;
  messages = 0;
  /** Whether the client has received the first reply. */
  isAnswered = false;
  /** Number of taps that reached their part. The first one may have opened a window or removed the other row. */
  taps = 0;
}

let playing: Playing;
/** The player's record before each attempt. */
let start: string;
let effect = new Effect();

/** Starts a game in which the player has a lot of everything, all events run with these points, and most rewards can be claimed. */
export async function startClaiming(points: number, hasPaid = false): Promise<Playing> {
  playing = await startRich();
  joinMain(new Main());
  completePlatform();
  // Some windows open on a map, which the main screen creates.
  GameModules.ViewManager.open(registry.get('MainPanel')!);
  const { server, me } = playing;
  const { ActivityConfig, PayConfig, PetConfig } = GameModules.Config;
  for (const id of Object.keys(ActivityConfig ?? {})) GameModules.SendGM(`event ${id} on 7`);
  for (const line of SITUATION) GameModules.SendGM(line);
  await playing.pass(1);
  if (hasPaid) for (const id of Object.keys(PayConfig ?? {})) GameModules.SendGM(`rechargeself ${id}`);
  await playing.pass(1);
  await enterAgain();
  server.step(me.id, ({ player }) => {
    for (const task of Object.values(player.tasks).flat()) task.status = TaskStatus.Done;
    player.teamFight.maxScore = Math.max(player.teamFight.maxScore, points);
    player.pets.unlock = Object.keys(PetConfig ?? {}).map(Number);
    for (const event of Object.values(player.activities)) event.score = Math.max(event.score, points);
  });
  await enterAgain();
  start = JSON.stringify(me);
  watch();
  return playing;
}

function watch(): void {
  playing.server.features.push({
    answered: (_context, name, fields, { result }) => {
      if (!BACKGROUND.test(name) && !result) effect.accepted.push(`${name} ${JSON.stringify(fields)}`);
    },
    taken: () => void effect.payments++,
  });
  const { UserTips: tips } = GameModules;
  for (const show of ['showTips', 'showTipsByLangId'] as const) {
    const original = tips[show] as (...words: unknown[]) => void;
    Object.assign(tips, {
      [show](...words: unknown[]) {
        effect.messages++;
        original.apply(tips, words);
      },
    });
  }
  const client = SocketClient.ins();
  const { Rpc } = client;
  client.Rpc = (...request) => {
    const [id, fields, answered, ...others] = request;
    if (BACKGROUND.test(NAMES[id])) {
      Rpc.apply(client, request);
      return;
    }
    const caused = effect;
    caused.sent.push(`${NAMES[id]} ${JSON.stringify(fields)}`);
    const take: typeof answered = function (this: unknown, reply) {
      caused.isAnswered = true;
      answered?.call(this, reply);
    };
    Rpc.call(client, id, fields, answered && take, ...others);
  };
}

/** Connects again, so that the client reads the player's record. */
async function enterAgain(): Promise<void> {
  const { server, me } = playing;
  GameModules.ViewManager.closeAll();
  server.delay = 0;
  server.game.connectionOf(me)?.close();
  await playing.pass(0.2);
  SocketClient.ins().connect('127.0.0.1:1');
  await playing.pass(0.6);
  GameModules.ViewManager.closeAll();
}

const isTarget = (part: DisplayObject): boolean =>
  part instanceof Button || part.hasEventListener(TouchEvent.TAP) || 'itemIndex' in part;
const middleOf = (part: DisplayObject) => part.localToGlobal(part.width / 2, part.height / 2);
const nameOf = (part: DisplayObject): string => labelOf(part) || registry.nameOf(part);

/** Whether a tap on the middle of a part reaches it. */
function isReachable(part: DisplayObject): boolean {
  const { x, y } = middleOf(part);
  const hit = playing.stage.hitTest(x, y);
  return !!hit && [hit, ...above(hit)].find(isTarget) === part;
}

function targetsIn(view: DisplayObject): DisplayObject[] {
  const all = (part: DisplayObject): DisplayObject[] =>
    part.visible ? [part, ...(part instanceof Container ? part.children.flatMap(all) : [])] : [];
  return all(view).filter((part) => part !== view && isTarget(part) && !LINKS.test(nameOf(part)) && isReachable(part));
}

let shown: { window: string; tab: number; view: BaseEuiView; look: string } | undefined;

/** Opens a window at a tab, unless it is still as it was. */
async function show(window: string, tab: number): Promise<DisplayObject[] | undefined> {
  const lookOf = (view: BaseEuiView) => `${targetsIn(view).map(nameOf)}`;
  const isSame = shown?.window === window && shown.tab === tab && shown.view.stage && lookOf(shown.view) === shown.look;
  if (!isSame) {
    playing.server.delay = 0;
    // Some samples open the window later, after a command that has already run.
    const view = (await enter(window, tab)) ?? (tab ? undefined : await enter(window, tab, []));
    shown = view && { window, tab, view, look: lookOf(view) };
  }
  return shown && targetsIn(shown.view);
}

/** Taps some of the parts with this name, one quickly after the other. Then gives the player his first record again. */
async function tap(window: string, tab: number, name: string, ...rows: number[]): Promise<Effect> {
  const parts = (await show(window, tab))?.filter((part) => nameOf(part) === name) ?? [];
  playing.server.delay = DELAY;
  const caused = new Effect();
  effect = caused;
  for (const part of rows.map((row) => parts[row])) {
    if (!part?.stage || !isReachable(part)) break;
    caused.taps++;
    const { x, y } = middleOf(part);
    playing.stage.touches.begin(1, x, y);
    playing.stage.touches.end(1, x, y);
    await playing.pass(QUICK);
  }
  if (!caused.sent.length) return caused;
  await playing.pass(0.4 * rows.length);
  effect = new Effect();
  shown = undefined;
  if (!caused.accepted.some(isDeed)) return caused;
  playing.server.step(playing.me.id, ({ player }) => void Object.assign(player, JSON.parse(start)));
  await enterAgain();
  return caused;
}

/**
 * Taps a button, and again between the reply and the next picture, which shows its result. With `isDown`, the finger already touches the button
 * when the reply arrives. Returns the names of all requests.
 */
export async function tapAfterReply(
  window: string,
  name: string,
  isDown: boolean,
  prepare?: (player: Player) => void,
): Promise<string[]> {
  if (prepare) {
    playing.server.step(playing.me.id, ({ player }) => prepare(player));
    await enterAgain();
    shown = undefined;
  }
  const part = (await show(window, 0))?.find((one) => nameOf(one).endsWith(`.${name}`));
  if (!part) return [];
  playing.server.delay = DELAY;
  const caused = new Effect();
  effect = caused;
  const { x, y } = middleOf(part);
  const { touches } = playing.stage;
  touches.begin(1, x, y);
  touches.end(1, x, y);
  if (isDown) touches.begin(1, x, y);
  for (let pictures = 0; pictures < 40 && !caused.isAnswered; pictures++) await playing.pass(0.025, 40);
  if (!isDown) touches.begin(1, x, y);
  touches.end(1, x, y);
  await playing.pass(0.6);
  effect = new Effect();
  shown = undefined;
  playing.server.step(playing.me.id, ({ player }) => void Object.assign(player, JSON.parse(start)));
  await enterAgain();
  return caused.sent.map((request) => request.split(' ')[0]);
}

/** Taps a button twice, and the buttons of two rows. Returns what is wrong. */
async function tryButton(window: string, tab: number, name: string, count: number): Promise<string[] | undefined> {
  const alone: [row: number, Effect][] = [];
  for (let row = 0; row < Math.min(count, MOST_ROWS) && alone.length < 2; row++) {
    const one = await tap(window, tab, name, row);
    if (one.accepted.some(isDeed)) alone.push([row, one]);
  }
  if (!alone.length) return undefined;
  const faults: string[] = [];
  const [[row, first], second] = alone;
  const twice = await tap(window, tab, name, row, row);
  const refusals = ({ sent, accepted }: Effect) => sent.length - accepted.length;
  if (refusals(twice) > refusals(first) && twice.messages > first.messages) faults.push('a double tap is refused');
  const isUpgrade = UPGRADES.test(first.sent[0]);
  const isLost = twice.accepted.length === first.accepted.length;
  if (isUpgrade && isLost && !TO_THE_END.test(first.sent[0])) faults.push('the second of two upgrades is lost');
  if (!isUpgrade && twice.payments > first.payments) faults.push('a double tap pays twice');
  if (second) {
    const both = await tap(window, tab, name, row, second[0]);
    const isMore = (request: string) => !first.sent.includes(request);
    const lost = second[1].sent.some(isMore) && !both.sent.some(isMore);
    // Records of other players are not restored, so the second row may have changed.
    if (both.taps > 1 && lost && (await tap(window, tab, name, second[0])).accepted.length)
      faults.push('the second of two rows is lost');
  }
  return faults.map((fault) => `${name}: ${fault} (${first.sent[0]})`);
}

/** Taps quickly on the parts of a window. Returns those whose taps were lost, refused or paid twice, and those that did something at all. */
export async function tapQuickly(window: string, parts = /./): Promise<{ faults: string[]; tried: Set<string> }> {
  const faults: string[] = [];
  const tried = new Set<string>();
  for (let tab = 0; tab < MOST_TABS; tab++) {
    const names = (await show(window, tab))?.map(nameOf);
    if (!names && !tab) faults.push(`${window} does not open`);
    if (!names) break;
    for (const name of new Set(names.filter((one) => parts.test(one)))) {
      const count = names.filter((one) => one === name).length;
      const found = tried.has(name) ? undefined : await tryButton(window, tab, name, count);
      if (!found) continue;
      tried.add(name);
      faults.push(...found);
    }
  }
  return { faults, tried };
}
