import { join } from 'node:path';
import { pathToFileURL } from 'node:url';
import { Item } from '../../src/core/ids';
import { GameModules } from '../../src/core/modules/GameModules';
import { type ClassName, registry } from '../../src/core/modules/registry';
import type { BaseEuiView, WindowClass } from '../../src/core/view/BaseEuiView';
import type { Sample, Samples } from '../../src/core/view/samples';
import { Button, Container, type DisplayObject, storage, TabBar } from '../../src/engine';
import { FarmItem } from '../../src/modes/land/rules';
import { SocketClient } from '../../src/net/socket/SocketClient';
import { CostItem, CostType } from '../../src/ui/currency/CostItem';
import { NumInput } from '../../src/ui/trade/NumInput';
import { filesBelow, root } from '../../tools/files';
import { loadSamples } from '../../tools/samples';
import { countOf, give, type Stack } from '../items/counts';
import { readBuiltFiles } from './builtFiles';
import { type Playing, startPlaying } from './playing';
import { above } from './swipes';

// A rich player taps the buttons of shops and upgrades. What the server takes must be what the window shows.

/** Number of each item that the player has. */
const PLENTY = 1_000_000;
export const MOST_TABS = 8;
const TOKEN = 1001;
/** Maximum number of taps on a button. Higher than each daily limit of the tested windows. */
const MOST_TAPS = 12;
/** Buttons that never buy anything: frames, currencies, and the choice of a number. */
const OTHERS = /^(CommonWindowBg|CurrencyItem|NumInput|WindowTabBarItem|MineMain)|help|close|return|back|autoBtn/i;
/** Buttons that confirm a purchase. */
const CONFIRMS = /sure|\bok|confirm|buy|certain|exchange/i;

let playing: Playing;
const samples: Record<string, Samples[ClassName]> = {};
/** Everything that the server has taken since the last tap. */
let paid: Stack[] = [];

const views = () => GameModules.ViewManager;
const classOf = (window: string) => registry.get(window as never) as unknown as WindowClass;

/** Starts a game in which the player has a lot of everything and all systems are open. */
export async function startRich(): Promise<Playing> {
  await readBuiltFiles();
  playing = await startPlaying({ delay: 0, level: 60 });
  GameModules.RoleModel.sendKungfuSwitch(1, 0);
  for (const id of [1501, 3001, 3401, 3701, 4801, 5401]) await playing.gm(`event ${id} on 7`);
  for (const file of filesBelow('src', (path) => path.endsWith('/samples.ts')))
    Object.assign(samples, (await loadSamples(pathToFileURL(join(root, file)))).samples);
  const makes = (id: number): boolean => {
    const type = GameModules.Config.AssetsConfig?.[id]?.type ?? 0;
    return playing.server.features.some(({ arrivals }) => arrivals?.[type]);
  };
  const ids = Object.keys(GameModules.Config.AssetsConfig ?? {}).map(Number);
  // Experience is not kept among the items.
  const things = ids.filter((id) => id > 0 && id !== Item.Experience && id !== FarmItem.Experience);
  playing.server.step(playing.me.id, (context) => {
    give(
      context,
      things.filter((id) => !makes(id)).map((id) => ({ id, count: PLENTY })),
    );
    give(
      context,
      things.filter(makes).map((id) => ({ id, count: 2 })),
    );
  });
  // Tokens replace real money, whose price is not an item.
  const isItem = ({ id }: Stack): boolean => id !== TOKEN;
  playing.server.features.push({ taken: (_context, items) => void paid.push(...items.filter(isItem)) });
  // Buy drawings without drawing them.
  void storage.setItem(registry.get('HomelandRaffleView')!.getLocalKey(), '1');
  // Close the announcements of all these goods.
  for (let quiet = 0; quiet < 4; quiet = views().currOpenNum() ? 0 : quiet + 1) {
    views().closeAll();
    await playing.pass(0.5);
  }
  return playing;
}

const sampleOf = (window: string): Sample => {
  const sample = samples[window] ?? {};
  return typeof sample === 'function' ? { with: sample } : sample;
};

/** Opens a window at a tab. Returns undefined if it has no such tab. */
export async function enter(window: string, tab: number, args?: readonly unknown[]): Promise<BaseEuiView | undefined> {
  views().closeAll();
  const { with: say, start } = sampleOf(window);
  let given = args;
  if (!given)
    void Promise.resolve(say?.() ?? []).then((told) => {
      given = told;
    });
  for (let tries = 0; tries < 20 && !given; tries++) await playing.pass(0.2);
  if (start && !args) start();
  else views().open(classOf(window), ...(given ?? []));
  // The controls of a map appear when the server has sent it.
  await playing.pass(start ? 2.5 : 0.5);
  const view = views().getView(classOf(window));
  const cell = view && tabBarsIn(view).at(-1)?.children[tab];
  if (tab && !cell?.visible) return undefined;
  if (tab && cell) await tapOn(cell);
  return view;
}

async function tapOn(part: DisplayObject): Promise<void> {
  const { x, y } = part.localToGlobal(part.width / 2, part.height / 2);
  playing.stage.touches.begin(1, x, y);
  playing.stage.touches.end(1, x, y);
  await playing.pass(0.4);
}

function partsIn<Part extends DisplayObject>(part: DisplayObject, type: abstract new () => Part): Part[] {
  if (!part.visible) return [];
  const inner = part instanceof Container ? part.children.flatMap((child) => partsIn(child, type)) : [];
  return part instanceof type ? [part, ...inner] : inner;
}
const tabBarsIn = (view: DisplayObject) => partsIn(view, TabBar);

/** Goods as a text, so that equal ones are equal: "1×20 52×3". */
function summary(goods: readonly Stack[]): string {
  const sums = new Map<number, number>();
  for (const { id, count } of goods) sums.set(id, (sums.get(id) ?? 0) + count);
  return [...sums]
    .flatMap(([id, count]) => (count ? `${id}×${count}` : []))
    .sort()
    .join(' ');
}

const pricesIn = (part: DisplayObject): Stack[] =>
  partsIn(part, CostItem).flatMap(({ data }) =>
    data?.costType === CostType.Prop && data.costId ? [{ id: data.costId, count: data.costCount ?? 0 }] : [],
  );
/** What the window announces for a button: the prices in it, then those around it, and so on. */
const announced = (button: DisplayObject): string[] =>
  [button, ...above(button)].map((part) => summary(pricesIn(part)));

export const labelOf = (button: DisplayObject): string => {
  for (const at of above(button)) {
    const key = Object.keys(at).find((member) => (at as unknown as Record<string, unknown>)[member] === button);
    if (key && !key.startsWith('_')) return `${registry.nameOf(at)}.${key}`;
  }
  return '';
};
const buttonsIn = (view: DisplayObject): Button[] =>
  partsIn(view, Button).filter((button) => button.touchEnabled && button.width > 0 && !OTHERS.test(labelOf(button)));

const topWindow = (): BaseEuiView | undefined => {
  const { _opens: open } = views() as unknown as { _opens: string[] };
  return open.length ? views().getView(classOf(open.at(-1)!)) : undefined;
};

/** True if the last purchase needed an answer to a question. */
let wasAsked = false;

/** Taps a button, and the buttons of the questions that follow. Returns all announced prices. */
async function buyWith(button: DisplayObject, questions = 2): Promise<string[]> {
  wasAsked = questions < 2;
  const before = topWindow();
  const prices = announced(button);
  paid = [];
  await tapOn(button);
  const question = topWindow();
  if (paid.length || !questions || !question || question === before) return prices;
  for (const answer of buttonsIn(question)) {
    if (!CONFIRMS.test(labelOf(answer)) && !pricesIn(answer).length) continue;
    prices.push(...(await buyWith(answer, questions - 1)));
    if (paid.length || topWindow() !== question) break;
  }
  return prices;
}

/** Sets the numbers of the player's items. */
async function stock(goods: readonly Stack[], countOfEach: (one: Stack) => number): Promise<void> {
  playing.server.step(playing.me.id, (context) => {
    give(
      context,
      goods.map((one) => ({ id: one.id, count: countOfEach(one) - countOf(context, one.id) })),
    );
  });
  await playing.pass(0.1);
}

interface Sales {
  /** Buttons with which the player has bought something. */
  sold: Set<string>;
  faults: Set<string>;
}

/**
 * Taps all buttons of a window. After each purchase, taps the button again with only half of the goods, which some features replace by
 * others: then these must be announced.
 */
export async function buyEverything(window: string, args?: readonly unknown[]): Promise<Sales> {
  const sales: Sales = { sold: new Set(), faults: new Set() };
  const buy = async (tab: number, place: number, isScarce = false): Promise<Stack[]> => {
    const view = await enter(window, tab, args);
    const button = view && buttonsIn(view)[place];
    if (!button) return [];
    const label = labelOf(button);
    const prices = await buyWith(button);
    if (!paid.length) return [];
    sales.sold.add(label);
    // A question about substitutes may describe them in words.
    if (!prices.includes(summary(paid)) && !(isScarce && wasAsked)) {
      const shown = [...new Set(prices)].filter(Boolean).join(' or ');
      sales.faults.add(`${label} takes ${summary(paid)} and announces ${shown || 'nothing'}`);
    }
    return paid;
  };
  for (let tab = 0; tab < MOST_TABS; tab++) {
    const view = await enter(window, tab, args);
    if (!view) break;
    const labels = buttonsIn(view).map(labelOf);
    for (const [place, label] of labels.entries()) {
      if (labels.indexOf(label) < place || sales.sold.has(label)) continue;
      const goods = await buy(tab, place);
      const several = goods.filter(({ count }) => count > 1);
      if (several.length) {
        await stock(several, ({ count }) => Math.floor(count / 2));
        await buy(tab, place, true);
      }
      await stock(goods, () => PLENTY);
    }
  }
  views().closeAll();
  return sales;
}

interface Use {
  /** Buttons that sent requests. */
  used: Set<string>;
  /** Refusals of the server, with the button that caused them. */
  refused: Set<string>;
}

/** Taps each button of a window once, with the highest number that each number field allows. */
export const useMost = (window: string, args?: readonly unknown[]): Promise<Use> => useUp(window, args, 1);

/** Taps each button of a window until it sends nothing more. */
export async function useUp(window: string, args?: readonly unknown[], taps = MOST_TAPS): Promise<Use> {
  const use: Use = { used: new Set(), refused: new Set() };
  const connection = playing.server.game.connectionOf(playing.me)!;
  const client = SocketClient.ins();
  const [{ tell }, { Rpc }] = [connection, client];
  let [label, requests] = ['', 0];
  connection.tell = (message) => {
    const { err } = message as { err?: { msg: string } };
    if (err) use.refused.add(`${label}: ${err.msg}`);
    tell.call(connection, message);
  };
  client.Rpc = (...request) => {
    requests++;
    Rpc.apply(client, request);
  };
  for (let tab = 0; tab < MOST_TABS; tab++) {
    const view = await enter(window, tab, args);
    if (!view) break;
    for (const name of new Set(buttonsIn(view).map(labelOf))) {
      label = name;
      requests = 1;
      for (let time = 0; time < taps && requests; time++) {
        const again = await enter(window, tab, args);
        if (again && taps === 1) for (const field of partsIn(again, NumInput)) field.nowNum = field.maxNum;
        const button = again && buttonsIn(again).find((one) => labelOf(one) === name);
        requests = 0;
        if (button) await buyWith(button);
        if (requests) use.used.add(name);
      }
    }
  }
  Object.assign(connection, { tell });
  Object.assign(client, { Rpc });
  views().closeAll();
  return use;
}
