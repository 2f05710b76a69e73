import { join } from 'node:path';
import { pathToFileURL } from 'node:url';
import { beforeAll, vi } from 'vitest';
import { BaseActivityData } from '../../src/activity/base/BaseActivityData';
import { FightType } from '../../src/battle/fight/fightKinds';
import { GameMap } from '../../src/battle/map/GameMap';
import { windowOfScene } from '../../src/battle/raid/sceneWindows';
import { MessageCenter } from '../../src/core/bus/MessageCenter';
import { BaseSystem } from '../../src/core/modules/BaseSystem';
import { GameModules } from '../../src/core/modules/GameModules';
import { type ClassName, registry } from '../../src/core/modules/registry';
import { UserInfo } from '../../src/core/session/UserInfo';
import { TimerManager } from '../../src/core/timers/TimerManager';
import type { BaseEuiView, WindowClass } from '../../src/core/view/BaseEuiView';
import { isPopping } from '../../src/core/view/popMovement';
import type { Sample, Samples } from '../../src/core/view/samples';
import {
  Button,
  Container,
  DisplayObject,
  frame,
  Label,
  system,
  TabBar,
  type Texture,
  TouchEvent,
  textureUse,
} from '../../src/engine';
import * as features from '../../src/features';
import { platform } from '../../src/launcher/host/platform';
import { Main } from '../../src/launcher/start/Main';
import { completePlatform } from '../../src/login/feed/hostFallbacks';
import { joinMain } from '../../src/login/MainEx';
import { TempleBaseDataPart } from '../../src/modes/temple/parts/TempleBaseDataPart';
import { HttpLogic } from '../../src/net/http/HttpLogic';
import { SocketClient } from '../../src/net/socket/SocketClient';
import { LONG, setStageHeight } from '../../src/ui/testStage';
import { WindowTabBarItem } from '../../src/ui/window/WindowTabBarItem';
import { filesBelow, root } from '../../tools/files';
import { loadSamples } from '../../tools/samples';
import { tellsOfGap } from '../../tools/tests/missing';
import { chanceFrom } from '../chance';
import { readBuiltFiles } from './builtFiles';
import { findCutTexts } from './cutTexts';
import { staleDots } from './dots';
import { findOffCentre } from './offCentre';
import { growingPart, watchOpening } from './openings';
import { type Playing, startPlaying } from './playing';
import { findDeafParts, findIdleButtons, Reach } from './reach';
import { findSmall } from './readability';
import { findOutOfReach } from './swipes';
import { DEVELOPERS, allWindows as windowsOfGame } from './windows';

// Opens every window of the game, taps at random and closes it. Window arguments are in nearby files named `samples.ts`. For a longer or
// different run: `WINDOW=MailPanel,SettingView SEED=2 TAPS=30 HEIGHT=1280 ./test src/everyWindow`.

const TAPS = Number(process.env.TAPS ?? 6);
/** Maximum time in seconds to wait for a component that can be tapped. */
const MAX_WAIT_SECONDS = 20;
/** Duration in seconds of the first frame of a window. */
const FIRST_FRAME = 1 / 50;
/** Time in seconds after which the game has repeated all refused requests. */
const SETTLED = 40;
/** Parts that close most windows, by their names. */
const WAY_OUT = /close|return|^back(Btn|ToGame)|exit|cancel|know|leave|quit|(?<!trea)sure|confirm|certain|^ok/i;
/** Simulated result of all requests. */
type Fault = 'refused' | 'silent';
/** The code of a refusal without a text. About half of the windows get it instead of an error. */
const SOME_CODE = 7;
type Window = BaseEuiView & Record<string, unknown>;

let playing: Playing;
let reach: Reach;
const samples: Record<string, Samples[ClassName]> = {};
/** Errors in the open window. */
let faults = new Set<string>();
/** Components tapped in the open window. */
let taps: string[] = [];
/** The number of requests with a reply since the last tap, and the components that sent some. */
let requests = 0;
const askers = new Set<DisplayObject>();
/** True while a tap is being simulated. */
let isTapping = false;

// ---- random numbers: each window has its own sequence, so that a new window changes nothing for the others

let luck = chanceFrom(1);
const sow = (text: string): void => {
  luck = chanceFrom([...text].reduce((sum, letter) => (Math.imul(sum, 31) + letter.charCodeAt(0)) | 0, 7));
};
const chance = (): number => luck();
const oneOf = <T>(list: readonly T[]): T => list[Math.floor(chance() * list.length)];

// ---- observed errors

function words(parts: unknown[]): string {
  const told = parts.map((part) => {
    if (part instanceof Error) return part.stack?.split('\n').slice(0, 4).join(' ');
    return typeof part === 'string' ? part : JSON.stringify(part);
  });
  return told.join(' ');
}

/** Tables that have a row for every id that a window looks for. */
const COMPLETE = ['AdvertisementConfig', 'ItemWayConfig', 'RuleConfig', 'SystemConfig'];

function hearMissingRows(): void {
  const config = GameModules.Config as unknown as Record<string, object>;
  for (const table of COMPLETE)
    config[table] = new Proxy(config[table], {
      get(rows, id) {
        if (typeof id === 'string' && Number(id) > 0 && !(id in rows)) faults.add(`${table} has no row ${id}`);
        return Reflect.get(rows, id);
      },
    });
}

function hearFaults(): void {
  console.log = console.info = () => {};
  console.warn = (...parts) => tellsOfGap(words(parts)) && faults.add(words(parts));
  // A refusal by the server is shown to the player and is no error.
  console.error = (...parts) => parts[0]?.code === undefined && faults.add(words(parts));
  process.on('unhandledRejection', (reason) => faults.add(words([reason])));
  const { find } = registry;
  registry.find = ((name: string) => {
    if (isTapping && !registry.has(name)) faults.add(`a tap leads to "${name}", which is not built`);
    return find(name as never);
  }) as typeof find;
}

/** Passwords are encrypted in real time, so the simulated time has to wait. */
let work: Promise<unknown> = Promise.resolve();
function countWork(server: Playing['server']): void {
  const { http } = server;
  const answer = http.answer.bind(http);
  http.answer = (message) => {
    const reply = answer(message);
    if (server.trouble.all !== 'silent') work = Promise.allSettled([work, reply]);
    return reply;
  };
}

function countRequests(): void {
  const client = SocketClient.ins();
  const { Rpc } = client;
  client.Rpc = (...request) => {
    if (request[2]) requests++;
    Rpc.apply(client, request);
  };
}

let steps = 0;
async function pass(seconds: number): Promise<void> {
  for (let step = 0; step < seconds * 10; step++) {
    await work;
    await playing.pass(0.1);
    if (++steps % 10 === 0) playing.server.game.tick();
  }
}

/** Options of the visited game. A test can change them while it is loaded. */
export const visited: NonNullable<Parameters<typeof startPlaying>[0]> = { random: chance };

beforeAll(async () => {
  await readBuiltFiles();
  playing = await startPlaying(visited);
  reach = new Reach(playing.stage, labelOf);
  countWork(playing.server);
  countRequests();
  joinMain(new Main());
  if (process.env.HEIGHT) setStageHeight(playing.stage, Number(process.env.HEIGHT));
  completePlatform();
  vi.spyOn(platform, 'reload').mockImplementation(() => {});
  Math.random = chance;
  GameModules.RoleModel.sendKungfuSwitch(1, 0);
  await playing.gm('level 60');
  // Events that start later according to the calendar, and the one for new characters.
  for (const id of [501, 1501, 3001, 3401, 3701, 4801, 5401]) await playing.gm(`event ${id} on 7`);
  for (const file of filesBelow('src', (path) => path.endsWith('/samples.ts')))
    Object.assign(samples, (await loadSamples(pathToFileURL(join(root, file)))).samples);
  // The map below the main screen is loaded now and never removed.
  views().open(features.MainPanel);
  await pass(2);
  views().closeAll();
  hearFaults();
  hearMissingRows();
});

// ---- leaks

const shown = new Map<Texture, number>();
const count = (by: number) => (texture: Texture) => void shown.set(texture, (shown.get(texture) ?? 0) + by);
textureUse.watcher = { shown: count(1), hidden: count(-1), restore: () => {} };

const isGone = (owner: unknown): boolean => {
  const part = (owner as { tar?: unknown } | undefined)?.tar ?? owner;
  return part instanceof DisplayObject && !part.stage;
};
const name = (owner: unknown): string => registry.nameOf(owner) || String(owner);

/** Objects outside the stage that still have listeners or timers. */
function leftovers(): Set<string> {
  const { namesOf } = MessageCenter.ins() as unknown as { namesOf: Map<unknown, Set<string>> };
  const { live } = TimerManager.ins() as unknown as { live: Map<unknown, unknown> };
  const left = new Set<string>();
  for (const [owner, events] of namesOf) if (isGone(owner)) left.add(`${name(owner)} listens to ${[...events]}`);
  for (const owner of live.keys()) if (isGone(owner)) left.add(`${name(owner)} has a timer`);
  // Listeners without an owner are only counted.
  for (let more = 1; more <= frame.listenerCount; more++) left.add(`listener ${more} of the frame`);
  // Models and their parts live forever and may keep their timers.
  const owners = [...namesOf.keys(), ...live.keys()].filter(
    (owner) => ![BaseSystem, BaseActivityData, TempleBaseDataPart].some((type) => owner instanceof type),
  );
  // Owners of the same class are told apart by their number only.
  const counts = new Map<string, number>();
  for (const owner of owners) {
    const kind = typeof owner === 'function' ? owner.name : (owner?.constructor.name ?? 'nobody');
    counts.set(kind, (counts.get(kind) ?? 0) + 1);
    left.add(`${kind} ${counts.get(kind)} has listeners or timers`);
  }
  for (const [texture, times] of shown)
    if (times > 0) left.add(`${texture.resourceInfo?.name} is shown ${times} times`);
  return left;
}

// ---- simulated player

const views = () => GameModules.ViewManager;
const open = (): string[] => (views() as unknown as { _opens: string[] })._opens;
const classOf = (window: string) => registry.get(window) as unknown as WindowClass;
const viewOf = (window: string) => views().getView(classOf(window)) as Window | undefined;

/** The topmost window. It may be one that was already open below the others. */
function front(): string | undefined {
  const place = (window: string): number => {
    const view = viewOf(window);
    const layer = view?.parent;
    return layer?.parent ? 1000 * layer.parent.getChildIndex(layer) + layer.getChildIndex(view!) : -1;
  };
  return [...open()].sort((one, other) => place(one) - place(other)).at(-1);
}

async function touch(x: number, y: number): Promise<void> {
  const { touches } = playing.stage;
  isTapping = true;
  touches.begin(1, x, y);
  touches.end(1, x, y);
  isTapping = false;
  await pass(0.1);
}

/** Path of a component in its window: "PetMainView.feedBtn". */
function labelOf(part: DisplayObject): string {
  for (let at = part.parent; at; at = at.parent) {
    const key = Object.keys(at).find((member) => (at as unknown as Window)[member] === part);
    if (key && !/^\W|^_/.test(key)) return `${registry.nameOf(at)}.${key}`;
  }
  return registry.nameOf(part);
}

async function touchOn(part: DisplayObject): Promise<void> {
  taps.push(labelOf(part));
  tapped.add(labelOf(part));
  // Buttons that work again. A later choice may disable them for another reason.
  for (const asker of askers) if ((asker as Partial<Button>).enabled !== false) askers.delete(asker);
  const { x, y } = part.localToGlobal(part.width / 2, part.height / 2);
  requests = 0;
  await touch(x, y);
  if (requests) askers.add(part);
}

/** Checks that a button works again after its request failed. Some wait for the reply or a fixed time. */
async function checkAskers(): Promise<void> {
  const locked = () => [...askers].filter((part) => part.stage && (part as Partial<Button>).enabled === false);
  for (let seconds = 0; seconds < MAX_WAIT_SECONDS && locked().length; seconds++) await pass(1);
  for (const part of locked()) faults.add(`${labelOf(part)} has asked the server and stays locked`);
  askers.clear();
}

/** Finds texts that the player must not see: placeholders for values, and tabs without a caption. */
function readWords(part: DisplayObject): void {
  if (!part.visible) return;
  if (part instanceof Label && /\{\d\}/.test(part.text)) faults.add(`${labelOf(part)} says "${part.text}"`);
  if (part instanceof WindowTabBarItem && !part.labelDisplay?.text)
    faults.add(`${labelOf(part)} has no caption: ${part.data?.className}`);
  if (part instanceof Container) for (const inner of part.children) readWords(inner);
}

/** All components that look tappable. */
function targetsIn(part: DisplayObject): DisplayObject[] {
  if (!part.visible) return [];
  const { x, y } = part.localToGlobal(part.width / 2, part.height / 2);
  const isSeen = part.width > 0 && x > 0 && y > 0 && x < playing.stage.width && y < playing.stage.height;
  const isTarget = part instanceof Button || part.hasEventListener(TouchEvent.TAP) || 'itemIndex' in part;
  const inner = part instanceof Container ? part.children.flatMap(targetsIn) : [];
  return isSeen && isTarget ? [part, ...inner] : inner;
}

/** Components that were tapped in any window so far. */
const tapped = new Set<string>();

/** Taps a random component, preferably one that has not been tapped yet. */
const tapSomewhere = async (view: DisplayObject): Promise<void> => {
  const targets = targetsIn(view);
  const fresh = targets.filter((part) => !tapped.has(labelOf(part)));
  if (targets.length) await touchOn(oneOf(fresh.length ? fresh : targets));
  else await pass(0.5);
};

/** The component that covers the close button, if any. */
function coverOf(view: Window): string {
  const button = (view.mCommonWindowBg as unknown as Window)?.closeBtn ?? view.returnBtn ?? view;
  const { width, height } = button as DisplayObject;
  const { x, y } = (button as DisplayObject).localToGlobal(width / 2, height / 2);
  const hit = playing.stage.hitTest(x, y);
  return hit ? labelOf(hit) : 'nothing';
}

/** Taps the buttons that close most windows, and then the area outside the window. */
async function takeWayOut(view: Window, isHere: () => boolean): Promise<void> {
  const { width, height } = playing.stage;
  // Closing a drawer may uncover the button that closes the window.
  for (let round = 0; round < 2; round++) {
    for (const holder of [view.mCommonWindowBg as unknown as Window | undefined, view])
      for (const [key, part] of Object.entries(holder ?? {}))
        if (WAY_OUT.test(key) && part instanceof DisplayObject && part.stage && part.visible && isHere())
          await touchOn(part);
    // Wait for windows that close with a delay, because they still catch taps.
    if (isHere()) await pass(0.4);
  }
  for (const x of [20, width / 2]) for (const y of [height - 14, 10]) if (isHere()) await touch(x, y);
}

/** Closes the topmost window like a player, if necessary by trying everything. Another window may open meanwhile. */
async function leave(window: string): Promise<void> {
  const view = viewOf(window)!;
  const { end } = sampleOf(window);
  const isHere = () => front() === window;
  if (end) {
    end();
    await pass(1);
    if (isHere()) views().close(classOf(window));
    return;
  }
  await pass(0.3);
  await takeWayOut(view, isHere);
  for (let tries = 0; tries < 10 && isHere(); tries++) await tapSomewhere(view);
  for (let seconds = 0; seconds < MAX_WAIT_SECONDS && isHere(); seconds += 2) {
    await pass(2);
    await takeWayOut(view, isHere);
    // Some ways out are on a map, such as the button that cancels a new building.
    if (isHere()) await tapSomewhere(view);
  }
  if (!isHere()) return;
  faults.add(`${window} cannot be left; what is touched there is ${coverOf(view)}`);
  views().close(classOf(window));
}

function sampleOf(window: string): Sample {
  const sample = samples[window] ?? {};
  return typeof sample === 'function' ? { with: sample } : sample;
}

/** Window with an explanation, which opens automatically. */
const HELP = 'SysHelpContent';

const scenes = new Set<string>();

/** Components that are intentionally unreachable. */
const HIDDEN = [
  'BoxDrawBoxSlotItem', // Hidden behind the front of the box until it opens.
  'CrossRivalBox', // A box on the map, often outside the screen. The player walks to it.
  'CrossRivalMapEntity', // A player on the map, often outside the screen.
  'DungeonFindPlayerCell', // The list changes while the players walk.
  'FuluMainPanel.field', // behind the choice, until the game begins
  'DungeonMapEntityBtnPart', // Buttons beside another player on the map, which move with him.
  'EditorHero', // behind the front of the box until it opens
  'HeroInfoAttrItemBg', // behind the search field of a developer tool
  'IslandBuildingUI', // The player moves the map himself.
  'IslandCampCell', // The player moves the map himself.
  'IslandMineCell', // The player moves the map himself.
  'IslandSmallMapBuildingCell', // The player moves the map himself.
  'LandEntrancePanel', // The player moves the map himself.
  'TeamFightTestBattlePanel', // developer tool
  'TempleDoorBox', // The player walks there.
  'TempleFireWorksBox', // The player walks there.
  'MainPopupMenuItem', // background stripes of a list
];

const tabBarsIn = (part: DisplayObject): TabBar[] => {
  if (!part.visible) return [];
  const inner = part instanceof Container ? part.children.flatMap(tabBarsIn) : [];
  return part instanceof TabBar ? [part, ...inner] : inner;
};

/** Numbers in a text may count up or down. */
const isSameFault = (one: string, other: string): boolean => one.replace(/\d/g, '') === other.replace(/\d/g, '');

/** Checks which controls of a window a finger reaches. Other windows above it, which may still be opening, do not count. */
function look(window: string): boolean {
  const view = front() === window && viewOf(window);
  return !view || reach.look(view);
}

/** Checks texts and controls on each page of a window. */
async function measure(window: string): Promise<void> {
  const bar = tabBarsIn(viewOf(window)!).at(-1);
  for (const tab of [undefined, ...(bar?.children ?? [])]) {
    if (tab && !tab.visible) continue;
    const { x, y } = tab?.localToGlobal(tab.width / 2, tab.height / 2) ?? {};
    if (x !== undefined && y !== undefined) await touch(x, y);
    // Wait for running animations.
    for (let waits = 0; waits < 8 && !look(window); waits++) await pass(0.5);
    let found: string[] = [];
    // Animations change sizes and places. Faults remain.
    for (let tries = 0; !tries || (found.length && tries < 5); tries++) {
      await pass(0.6);
      const view = viewOf(window);
      if (front() !== window || !view) return;
      const { stage } = playing;
      const now = [...findSmall(window, view, stage, labelOf), ...findCutTexts(view, stage, labelOf)];
      found = tries ? now.filter((what) => found.some((before) => isSameFault(before, what))) : now;
    }
    const view = viewOf(window)!;
    for (const what of [...found, ...findIdleButtons(view, labelOf), ...findDeafParts(view, labelOf)]) faults.add(what);
  }
}

/** Prepares the arguments of a window. */
async function argumentsOf(window: string): Promise<unknown[] | undefined> {
  const told = sampleOf(window).with?.() ?? [];
  let given = told instanceof Promise ? undefined : told;
  void Promise.resolve(told).then((ready) => (given = ready));
  for (let seconds = 0; !given && seconds < MAX_WAIT_SECONDS; seconds += 0.5) await pass(0.5);
  if (!given) faults.add('its sample never gets ready');
  return given;
}

/** Opens a window, taps on random parts of it and of the windows that open, and closes all of them. */
async function visit(window: string, fault?: Fault): Promise<void> {
  const { start, tap } = sampleOf(window);
  const given = await argumentsOf(window);
  if (!given) return;
  // Lets the server answer a test request. Otherwise the client would treat the connection as lost.
  const answer = fault === 'refused' && window.length % 2 ? SOME_CODE : fault;
  playing.server.trouble = answer ? { all: answer, playerDetail: 0 } : {};
  if (start) start();
  else views().open(classOf(window), ...given);
  for (let tries = 0; tries < 10 && !views().isShow(classOf(window)); tries++) await pass(0.3);
  if (!views().isShow(classOf(window)) && !(fault && start)) faults.add('does not open');
  await pass(0.3);
  // Looks for the page that the help button opens, unless the window explains itself.
  const { mWindowHelpId = 0, OnHelp } = (viewOf(window) ?? {}) as { mWindowHelpId?: number; OnHelp?: unknown };
  if (!OnHelp) void GameModules.Config.RuleConfig?.[mWindowHelpId];
  if (!fault && isScene(viewOf(window))) scenes.add(window);
  // The controls of a map appear when the server has sent it.
  if (tap || isScene(viewOf(window))) await pass(2);
  // The first visit of some windows also opens a help page. Close it, so that the taps reach the window itself.
  if (window !== HELP && front() === HELP) {
    await leave(HELP);
    await pass(1);
  }
  const first = tap && (viewOf(window)?.[tap] as DisplayObject | undefined);
  if (first) {
    look(window);
    await touchOn(first);
  }
  if (!fault && front() === window)
    for (const what of await findOutOfReach(viewOf(window)!, playing.stage, pass, labelOf))
      if (!HIDDEN.some((part) => what.startsWith(part))) faults.add(what);
  if (!fault && front() === window && !/^(Editor|Gallery)/.test(window)) await measure(window);
  for (let taps = 0; taps < TAPS && open().length; taps++) {
    readWords(viewOf(front()!)!);
    await tapSomewhere(viewOf(front()!)!);
    if (!fault) look(window);
  }
  if (fault) await checkAskers();
  // The last request may still open another window.
  for (let quiet = 0, tries = 0; (quiet < 3 || open().length) && tries < 40; tries++) {
    quiet = open().length ? 0 : quiet + 1;
    if (quiet) await pass(0.4);
    else await leave(front()!);
  }
  if (open().length) faults.add(`${open()} opens again and again`);
  views().closeAll();
}

// ---- scenes that fill the screen

/** The server with the player's role. */
let homeServer: typeof UserInfo.ServerInfo;

/** Events that can end a scene without its window. */
const ENDS: Record<string, () => void> = {
  'all pop-ups are cleared': () => views().closeAllPopUp(),
  'a jump clears the screen': () => GameModules.JumpSystem.jumpToView(1),
  'another fight begins': () => GameModules.RaidInfoModel.sendStartFight(FightType.Tower, ''),
  'the player goes to another map': () => GameModules.CommonRaidModel.sendEnterCurIdleMap(),
  async 'the line is lost'() {
    // An earlier window may have registered another account or chosen another server.
    const login = HttpLogic.getInst().AccountUserLogin('wanderer', 'secret1');
    await pass(1);
    await login;
    UserInfo.ServerInfo = homeServer;
    playing.server.game.connectionOf(playing.me)!.close();
    await pass(2);
    SocketClient.ins().connect('127.0.0.1:1');
  },
};

const isScene = (view: BaseEuiView | undefined): boolean => {
  const { mMapRaid, mFishRaid, mCrossRivalRaid } = GameModules.RaidMgr;
  return !!view && [mMapRaid, mFishRaid, mCrossRivalRaid].some((scene) => scene && windowOfScene(scene) === view);
};

/** Checks that the player returns to the main map and sees it, however a scene ends. */
async function endInEveryWay(window: string, home: number): Promise<void> {
  // A tap in the settings may have chosen the other main screen.
  features.MainPanelHelper.choose(false);
  for (const [way, end] of Object.entries(ENDS)) {
    views().open(features.MainPanel);
    await pass(1);
    sampleOf(window).start?.();
    await pass(6);
    if (!isScene(viewOf(window))) faults.add(`does not open again to see what happens when ${way}`);
    await end();
    await pass(8);
    const isHome = GameMap.fubenID === home && viewOf('MainPanel')?.contains(GameMap.GetMap());
    if (!isHome || views().isShow(classOf(window))) faults.add(`the player does not come home when ${way}`);
    GameMap.onExitBattle();
    views().closeAll();
    await pass(1);
  }
}

/** Returns what remains after all animations have ended. */
async function rest(known: ReadonlySet<string>): Promise<Set<string>> {
  const isMore = () => [...leftovers()].some((what) => !known.has(what));
  for (let seconds = 0; seconds < SETTLED && isMore(); seconds++) {
    await pass(1);
    if (open().length) await leave(front()!);
  }
  return leftovers();
}

const wanted = process.env.WINDOW?.split(',');

const allWindows = (): string[] =>
  windowsOfGame().filter(
    (window) => registry.has(sampleOf(window).after ?? window) && (wanted?.includes(window) ?? true),
  );

/** Visits the first or the second half of all windows, and returns the problems of each. Test files for halves run side by side. */
export async function visitWindows(fault: Fault | undefined, half: 1 | 2): Promise<string[]> {
  const told: string[] = [];
  let known = leftovers();
  const home = GameMap.fubenID;
  homeServer = UserInfo.ServerInfo;
  const windows = allWindows();
  const middle = Math.ceil(windows.length / 2);
  for (const window of half === 1 ? windows.slice(0, middle) : windows.slice(middle)) {
    sow(window + (process.env.SEED ?? ''));
    faults = new Set();
    taps = [];
    await visit(window, fault);
    if (scenes.has(window)) await endInEveryWay(window, home);
    playing.server.trouble = {};
    if (system.runtime !== 'web') {
      system.runtime = 'web';
      GameModules.RedManager.updateAllTree();
    }
    // A tap may have opened another map. A request that was never answered must end before the next one.
    for (let tries = 0; GameMap.fubenID !== home && tries < SETTLED / 2; tries++) {
      GameModules.CommonRaidModel.sendEnterCurIdleMap();
      await pass(2);
    }
    const left = await rest(known);
    for (const what of left) if (!known.has(what)) faults.add(`left behind: ${what}`);
    known = left;
    if (!fault) for (const dot of staleDots()) faults.add(`the red dot ${dot} is stale`);
    told.push(...[...faults].map((fault) => `${window}: ${fault}`));
    if (faults.size) told.push(`  after taps on ${taps.join(', ')}`);
  }
  told.push(...reach.faults().filter((what) => !HIDDEN.some((part) => what.startsWith(part))));
  return told;
}

/** Whether the opening animation of a window is running. */
function isGrowing(window: string): boolean {
  const part = growingPart(viewOf(window)!);
  return !!part && isPopping(part);
}

/**
 * Opens each window for a moment, and returns the errors, faulty texts, and parts that a wide page or the end of the opening moves. Much faster
 * than `visitWindows`.
 */
export async function glanceAtWindows(): Promise<string[]> {
  const told: string[] = [];
  setStageHeight(playing.stage, LONG);
  for (const window of allWindows()) {
    sow(window);
    faults = new Set();
    const given = await argumentsOf(window);
    const { start, end } = sampleOf(window);
    if (start) start();
    else if (given) views().open(classOf(window), ...given);
    await playing.pass(FIRST_FRAME, 1 / FIRST_FRAME);
    // A reply may have opened a window after the frame was drawn.
    frame.refresh();
    // The pictures of some windows are still loading.
    const seen = open().flatMap((name) => (DEVELOPERS.test(name) ? [] : viewOf(name)!));
    const opened = seen.filter(({ visible }) => visible).map((view) => watchOpening(view, playing.stage));
    await pass(0.6);
    for (let tries = 0; tries < 10 && open().some(isGrowing); tries++) await pass(0.1);
    for (const changes of opened) for (const what of changes()) faults.add(what);
    for (const name of open()) {
      readWords(viewOf(name)!);
      if (!DEVELOPERS.test(window))
        for (const what of findOffCentre(viewOf(name)!, playing.stage, labelOf)) faults.add(what);
    }
    end?.();
    await pass(0.2);
    // Some windows open others when they close.
    for (let round = 0; round < 3; round++) for (const name of [...open()].reverse()) views().close(classOf(name));
    told.push(...[...faults].map((fault) => `${window}: ${fault}`));
  }
  return told;
}

/** Returns the errors and faulty texts while the player does something. */
export async function faultsDuring(act: (game: Playing) => Promise<void>): Promise<string[]> {
  faults = new Set();
  await act(playing);
  for (const name of open()) readWords(viewOf(name)!);
  views().closeAll();
  return [...faults];
}

/** Functions for other tests of all windows. */
export const visits = {
  allWindows,
  argumentsOf,
  sampleOf,
  classOf,
  viewOf,
  labelOf,
  open,
  pass,
  sow,
  isDeveloperTool: (window: string) => DEVELOPERS.test(window),
  get playing() {
    return playing;
  },
};
