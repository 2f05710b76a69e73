import { GameMap } from '../../src/battle/map/GameMap';
import { GameModules } from '../../src/core/modules/GameModules';
import { registry } from '../../src/core/modules/registry';
import {
  Button,
  Component,
  Container,
  type DisplayObject,
  Event,
  frame,
  Image,
  Label,
  List,
  ProgressBar,
  TabBar,
  TextInput,
} from '../../src/engine';
import { GameServer } from '../../src/net/clock/GameServer';
import { SkeletonAnimation } from '../../src/ui/spine/SkeletonAnimation';
import { LONG, setStageHeight, tap } from '../../src/ui/testStage';
import { CommonWindowBg } from '../../src/ui/window/CommonWindowBg';
import { visits } from './visits';

// Finds windows that keep showing old values: something happens while they are open, and then they are compared with freshly opened ones.

/** Something that happens while windows are open. */
export interface Happening {
  /** Restores the state before it. */
  before(): Promise<void> | void;
  happen(): Promise<void> | void;
  /** The player first taps all buttons of each window, because the event changes only what he has used. */
  usesWindows?: boolean;
}

/** A tab of a window. */
interface Page {
  window: string;
  tab: number;
  hasNext?: boolean;
  /** Whether a row is selected. */
  hasRow?: boolean;
}

/** Index of a row that is tapped first, because many windows show prices only for a selected one. Pages without this row are skipped. */
const ROW = Number(process.env.ROW ?? -1);
/** Number of windows that are open at the same time. */
const TOGETHER = 40;
/** Time in seconds until an opened window has finished its animations. */
const REST = 1.5;
/** Texts that change by themselves, such as the time left. */
const MOVING = /\d+[:：]\d+|\d+[天时分秒小]/;
/** Cells for players in lists. They keep the level and power of the server's reply. */
const PLAYERS = /^(Player(Icon|IconDetail|Name)|PowerCell|HeadItem)$/;
/** Opening a window marks its red dots as seen. */
const SEEN = /^- .* (dot|red_dot_png)$/;
/** Maximum number of differences that are listed for a page. */
const MOST_LINES = 12;
/** Buttons that close a window or delete something, and those that confirm a purchase. */
const SPARED = /close|return|back|leave|quit|exit|cancel|delete|logout|help|^WindowTabBarItem/i;
const CONFIRMS = /sure|\bok|confirm|buy|certain|exchange/i;

const views = () => GameModules.ViewManager;
const frameOf = (window: string): CommonWindowBg | undefined => {
  const frame = visits.viewOf(window)?.mCommonWindowBg;
  return frame instanceof CommonWindowBg ? frame : undefined;
};

function partsIn<Part extends DisplayObject>(part: DisplayObject, type: abstract new () => Part): Part[] {
  if (!part.visible) return [];
  const inner = part instanceof Container ? part.children.flatMap((child) => partsIn(child, type)) : [];
  return part instanceof type ? [part, ...inner] : inner;
}

// ---- what a window shows

/** The nearest part with a name. */
function placeOf(part: DisplayObject): string {
  for (let at: DisplayObject | null = part; at; at = at.parent) {
    const label = visits.labelOf(at);
    if (label.includes('.')) return label;
  }
  return visits.labelOf(part);
}

/** Texts with their colours, pictures, red dots, progress, and disabled parts, each with its place. */
function read(part: DisplayObject): string[] {
  if (PLAYERS.test(registry.nameOf(part))) return [];
  const shown: string[] = [];
  if (part instanceof Label && part.text && !MOVING.test(part.text))
    shown.push(`"${part.text}" ${part.textColor.toString(16)}`);
  if (part.name === 'redPoint') shown.push('dot');
  else if (part instanceof Image && part.source && typeof part.source === 'string') shown.push(part.source);
  if (part instanceof ProgressBar) shown.push(`${part.value} of ${part.maximum}`);
  if (part instanceof Component && !part.enabled) shown.push('disabled');
  const inner = part instanceof Container ? part.children.filter(({ visible, alpha }) => visible && alpha) : [];
  return [...shown.map((what) => `${placeOf(part)} ${what}`), ...inner.flatMap(read)];
}

/** The entries of the first list that are missing in the second. Equal entries count. */
function without(all: readonly string[], others: readonly string[]): string[] {
  const rest = [...others];
  return all.filter((one) => {
    const at = rest.indexOf(one);
    if (at >= 0) rest.splice(at, 1);
    return at < 0;
  });
}

// ---- the player

async function open(page: Page): Promise<void> {
  const { window, tab } = page;
  visits.sow(window);
  const args = await visits.argumentsOf(window);
  if (args) views().open(visits.classOf(window), ...args);
  const frame = frameOf(window);
  if (tab) frame?.SetTabIndex(tab);
  page.hasNext = tab + 1 < (frame?.viewStack?.length ?? 0);
  if (ROW >= 0) page.hasRow = await selectRow(window, ROW);
}

/** Taps a row of the first list, and closes what opens then. Returns false if there is no such row. */
async function selectRow(window: string, row: number): Promise<boolean> {
  await visits.pass(0.4);
  const view = visits.viewOf(window);
  const before = [...visits.open()];
  const list =
    view && before.includes(window) && partsIn(view, List).find((one) => one.usesTaps && !(one instanceof TabBar));
  const cell = list ? list.getElementAt(row) : undefined;
  if (!cell) return false;
  tap(cell, { x: 14, y: 14 });
  await visits.pass(0.4);
  for (const other of [...visits.open()].reverse()) if (!before.includes(other)) views().close(visits.classOf(other));
  return true;
}

const isOpen = ({ window, tab, hasRow = true }: Page): boolean =>
  hasRow && visits.open().includes(window) && (!tab || frameOf(window)?.GetSelectedIndex() === tab);

async function closeAll(): Promise<void> {
  // Some windows open others when they close.
  for (let round = 0; round < 4 && (!round || visits.open().length); round++) {
    views().closeAll();
    await visits.pass(0.3);
  }
}

async function touch(part: DisplayObject): Promise<void> {
  tap(part, { x: part.width / 2, y: part.height / 2 });
  await visits.pass(0.3);
}

const buttonsIn = (view: DisplayObject): Button[] =>
  partsIn(view, Button).filter((button) => !SPARED.test(visits.labelOf(button)));

/** Taps every button of a page once, and confirms the questions that follow. */
async function use(page: Page): Promise<void> {
  const home = GameMap.fubenID;
  await open(page);
  await visits.pass(0.5);
  const others = () => visits.open().filter((window) => window !== page.window);
  for (const button of isOpen(page) ? buttonsIn(visits.viewOf(page.window)!) : []) {
    if (!button.stage) continue;
    await touch(button);
    const question = visits.viewOf(others().at(-1) ?? '');
    const answer = question && buttonsIn(question).find((part) => CONFIRMS.test(visits.labelOf(part)));
    if (answer) await touch(answer);
    for (const other of others().reverse()) views().close(visits.classOf(other));
  }
  await closeAll();
  if (GameMap.fubenID === home) return;
  GameModules.CommonRaidModel.sendEnterCurIdleMap();
  await visits.pass(2);
}

// ---- pauses

/** Distance in px from the stage at which nothing lies that the player has just seen. */
const FAR = 3000;
const jumps = new Set<string>();

/** Visible parts of a window that lie on the stage or close to it, or far away. The window itself may be hidden behind others. */
const partsAt = (window: Container, isFar: boolean): DisplayObject[] =>
  window.children.flatMap((part) => {
    if (!part.visible) return [];
    const { x, y } = part.localToGlobal(0, 0);
    const inner = part instanceof Container ? partsAt(part, isFar) : [];
    return Math.max(Math.abs(x), Math.abs(y)) > FAR === isFar ? [part, ...inner] : inner;
  });

/** Lets ten minutes pass without a frame, and notes the parts of open windows that are far away then, as if they had moved all the time. */
function pause(): void {
  const near = visits.open().map((window) => [window, partsAt(visits.viewOf(window)!, false)] as const);
  const time = GameServer.serverTimeMilli;
  frame.run(frame.now() + 600_000);
  GameServer.setServerTime(time);
  for (const [window, parts] of near) {
    const view = visits.viewOf(window);
    const far = new Set(view && partsAt(view, true));
    for (const part of parts) if (far.has(part)) jumps.add(`${window}: ${placeOf(part)} has jumped away after a pause`);
  }
}

// ---- comparison

/** Opens pages together, lets something happen, and reads those that are still open. */
async function look(pages: readonly Page[], happen?: Happening['happen']): Promise<Map<Page, string[]>> {
  for (const page of pages) await open(page);
  await visits.pass(REST);
  if (happen) {
    await happen();
    await visits.pass(REST);
  }
  const seen = new Map(pages.filter(isOpen).map((page) => [page, read(visits.viewOf(page.window)!)]));
  if (happen) pause();
  await closeAll();
  return seen;
}

/** Differences between pages that were open during an event, and the same ones opened after it. */
async function compare(
  pages: readonly Page[],
  { before, happen, usesWindows }: Happening,
): Promise<Map<Page, string[]>> {
  await before();
  await visits.pass(0.5);
  await closeAll();
  if (usesWindows) for (const page of pages) await use(page);
  const old = await look(pages, happen);
  const fresh = await look([...old.keys()]);
  return new Map(
    [...old].map(([page, was]) => {
      const now = fresh.get(page);
      if (!now) return [page, page.hasRow === false ? [] : ['- everything: it cannot be opened any more']];
      return [page, [...without(was, now).map((one) => `- ${one}`), ...without(now, was).map((one) => `+ ${one}`)]];
    }),
  );
}

/** Differences that the event alone has caused, and not the time or other windows. */
async function confirm(pages: readonly Page[], happening: Happening): Promise<Map<Page, string[]>> {
  const found = await compare(pages, happening);
  const idle = await compare(pages, { ...happening, happen: () => {} });
  const placeIn = (difference: string) => difference.split(' ', 2)[1];
  const caused = [...found].map(([page, differences]): [Page, string[]] => {
    const moving = new Set(idle.get(page)?.map(placeIn));
    return [page, [...new Set(differences)].filter((one) => !moving.has(placeIn(one)) && !SEEN.test(one))];
  });
  return new Map(caused.filter(([, differences]) => differences.length));
}

/**
 * Pages that still show something else than a fresh opening after an event, with their old (-) and the new (+) content. `isException` gets
 * the window and the index of the page, such as "PetMainView 0". Also reports what has jumped away after a pause.
 */
export async function findStale(happening: Happening, isException: (page: string) => boolean): Promise<string[]> {
  setStageHeight(visits.playing.stage, LONG);
  const nameOf = ({ window, tab }: Page) => `${window} ${tab}`;
  const isOwn = (window: string) => !visits.isDeveloperTool(window) && !visits.sampleOf(window).start;
  const windows = visits.allWindows().filter(isOwn);
  const left = windows.map((window): Page => ({ window, tab: 0 }));
  const suspects: Page[] = [];
  while (left.length) {
    const pages = left.splice(0, TOGETHER);
    const found = await compare(pages, happening);
    suspects.push(...pages.filter((page) => found.get(page)?.length && !isException(nameOf(page))));
    left.push(...pages.filter(({ hasNext }) => hasNext).map(({ window, tab }) => ({ window, tab: tab + 1 })));
  }
  const stale: string[] = [];
  while (suspects.length)
    // Then the page is open by itself.
    for (const page of (await confirm(suspects.splice(0, TOGETHER), happening)).keys())
      for (const differences of (await confirm([page], happening)).values())
        stale.push([nameOf(page), ...differences.slice(0, MOST_LINES)].join('\n  '));
  return [...jumps, ...stale];
}

/** What a redraw must not change: selected rows, scroll positions, typed texts and running animations. */
const useOf = (view: DisplayObject): unknown[] => [
  ...partsIn(view, List).map(({ selectedIndex, scrollV }) => `${selectedIndex} ${scrollV}`),
  ...partsIn(view, TextInput).map(({ text }) => text),
  ...partsIn(view, SkeletonAnimation).map(({ state }) => state.tracks[0]),
];

/** What windows lose when the player changes again and again. */
export async function findDisturbed(windows: readonly string[], change: () => void): Promise<string[]> {
  const disturbed: string[] = [];
  for (const window of windows) {
    await open({ window, tab: 0 });
    await selectRow(window, 1);
    const view = visits.viewOf(window)!;
    for (const list of partsIn(view, List)) if (list.contentHeight > list.height + 40) list.scrollV = 40;
    for (const input of partsIn(view, TextInput)) {
      input.text = '7';
      input.dispatchEventWith(Event.CHANGE);
    }
    await visits.pass(REST);
    const before = useOf(view);
    for (let times = 0; times < 5; times++) {
      change();
      await visits.pass(0.1);
    }
    const after = useOf(view);
    if (!before.length) disturbed.push(`${window} contains nothing to use`);
    for (const [i, one] of before.entries()) if (one !== after[i]) disturbed.push(`${window}: ${one} → ${after[i]}`);
    await closeAll();
  }
  return disturbed;
}
