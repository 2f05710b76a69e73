import { beforeAll, expect, test } from 'vitest';
import { dotsWithoutEntry, litDots, litLeaves, staleDots } from '../sandbox/testing/dots';
import { type Playing, startPlaying } from '../sandbox/testing/playing';
import { GameModules } from './core/modules/GameModules';
import { registry } from './core/modules/registry';
import { nodesBelow, type RedTreeNodeData, RedTrees } from './core/red/trees';
import { LayerManager } from './core/view/LayerManager';
import { type DisplayObject, Group, system } from './engine';
import * as features from './features';
import { AppInfo } from './launcher/app/AppInfo';
import { RewardState } from './ui/progress/MilestoneBar';
import { tap } from './ui/testStage';
import { WindowTabBarItem } from './ui/window';

// A player rises through all levels with all events running. Each red dot must always equal the result of its check.

const HOURS_OF_A_DAY = 24;
const LAST_LEVEL = 60;

let playing: Playing;

/** Icons of all activities, as in the layer next to their button. */
let entries: features.ActivityEntry[];

beforeAll(async () => {
  playing = await startPlaying();
  const events = Object.keys(GameModules.Config.ActivityConfig ?? {});
  for (const event of events) await playing.gm(`event ${event} on 10`);
  GameModules.ViewManager.open(features.MainPanel);
  await playing.pass(2);
  const layer = GameModules.ViewManager.open(features.MainActivityPopLayer, playing.stage.addChild(new Group()))!;
  entries = [...layer.entries] as features.ActivityEntry[];
  GameModules.ViewManager.close(features.MainActivityPopLayer);
});

test('all red dots stay correct from level to level, and most of them appear at least once', async () => {
  const wrong: string[] = [];
  const seen = new Set<string>();
  for (let level = 2; level <= LAST_LEVEL; level++) {
    await playing.gm(`level ${level}`);
    await playing.pass(0.2);
    wrong.push(...[...staleDots(), ...dotsWithoutEntry(entries)].map((name) => `level ${level}: ${name}`));
    for (const name of litDots()) seen.add(name);
  }
  expect(wrong).toEqual([]);
  expect(seen.size).toBeGreaterThan(80);
});

test('all red dots are correct after a change of the day', async () => {
  await playing.gm(`later ${HOURS_OF_A_DAY}`);
  await playing.pass(3);
  expect(staleDots()).toEqual([]);
});

test('no red dot leads to a mode that the operator has closed', async () => {
  const modes = {
    homelandOpen: 'homeland',
    islandOpen: 'Island',
    horseRaceOpen: 'HorseRace',
    topArenaOpen: 'TopArena',
    auctionOpen: 'Auction',
  } as const;
  const lit = (): string[] =>
    litLeaves().filter((name) => Object.values(modes).some((beginning) => name.startsWith(beginning)));
  expect(lit()).not.toEqual([]);
  for (const mode of Object.keys(modes) as (keyof typeof modes)[]) AppInfo.params[mode] = 0;
  await playing.pass(3);
  expect(lit()).toEqual([]);
  for (const mode of Object.keys(modes) as (keyof typeof modes)[]) AppInfo.params[mode] = 1;
});

test('on Alipay, the circle has its button on the main screen, so the activities show no dot for it', async () => {
  Object.assign(system, { runtime: 'alipay' });
  await playing.pass(2);
  expect([features.WXMoments2IconRule.checkShowRedPoint(), dotsWithoutEntry(entries)]).toEqual([true, []]);
  Object.assign(system, { runtime: 'web' });
  await playing.pass(2);
});

type Shown = DisplayObject & { children?: Shown[]; source?: unknown; data?: { state?: unknown } };

const isSeen = (object: DisplayObject | null): boolean =>
  !!object && (object === playing.stage || (object.visible && isSeen(object.parent)));

const DOTS = ['red_dot_png', 'common_bm_dot'];
const isTab = (object: Shown): boolean => object instanceof WindowTabBarItem;
const childrenOf = (object: Shown): Shown[] => (object.visible && object.children) || [];

/** Whether something in an object, but not a tab, shows a dot or a reward that waits. */
const hasDot = (object: Shown): boolean =>
  object.visible &&
  (DOTS.includes(object.source as string) ||
    object.data?.state === RewardState.Waiting ||
    childrenOf(object).some((child) => !isTab(child) && hasDot(child)));

const tabsIn = (object: Shown): Shown[] => childrenOf(object).flatMap((one) => (isTab(one) ? one : tabsIn(one)));

/** Windows and pages with a single purpose, which is the reason of their dot. */
const PLAIN = [
  ...['CalendarMainView', 'CommentGiftPanel', 'LandMainPanel', 'LimitValhallaView', 'LuckyTurntableView', 'MailPanel'],
  ...['MineMainPanel', 'TeamFightStartBattlePanel', 'CuriosTaoBaoView'],
];
const isPlain = (object: Shown): boolean => PLAIN.includes(registry.nameOf(object)) || childrenOf(object).some(isPlain);

/** Whether an open window shows why it has a dot: in its content, or on each page whose tab has a dot. */
async function showsReason(view: Shown): Promise<boolean> {
  const red = tabsIn(view).filter(hasDot);
  for (const tab of red) {
    tap(tab);
    await playing.pass(0.5);
    // Some dots end when the player has seen the page.
    if (hasDot(tab) && !hasDot(view) && !isPlain(view)) return false;
  }
  return red.length > 0 || hasDot(view) || isPlain(view);
}

/** Opens the tab of the activity menu that contains one of these buttons. */
async function showTabOf(buttons: DisplayObject[]): Promise<void> {
  const menu = GameModules.ViewManager.getView(features.MainActivityPopLayer);
  const entry = buttons.find(({ parent }) => menu && parent === menu.otherTabs) as features.ActivityEntry | undefined;
  const tab = entry && menu?.tabs.children.find(({ name }) => name === entry.tab);
  if (!tab) return;
  tap(tab);
  await playing.pass(0.2);
}

/** Opens the windows on the path from the main screen to a red dot. Returns the last one if it shows no dot. */
async function follow(tree: RedTreeNodeData, path: readonly string[]): Promise<string | undefined> {
  const { ViewManager: views, RedManager: red } = GameModules;
  views.closeAll();
  await playing.pass(0.5);
  const screen = views.open(features.MainPanel)!;
  await playing.pass(1);
  // Close offers that open automatically.
  views.closeAllPopUp();
  screen.changeRoleBtnShowState(true);
  await playing.pass(0.5);
  const steps: string[] = [];
  const last = path.at(-1)!;
  for (const name of path) {
    if (!red.getKeyRedStatu(tree, name)) return undefined;
    // Some dots are in several trees, and their button belongs to one of them.
    const buttons = Object.values(RedTrees).flatMap((each) => red.buttonsOf(each, name));
    await showTabOf(buttons);
    const button = buttons.findLast(isSeen);
    if (!button) continue;
    steps.push(name);
    tap(button);
    await playing.pass(0.7);
  }
  // Some trees belong to the other layout of the main screen, which shows the same dots.
  if (!steps.length || !red.getKeyRedStatu(tree, last)) return undefined;
  const open = LayerManager.UI_Popup.children.filter((view) => view.visible && !views.isClosing(view)) as Shown[];
  for (const view of [...open].reverse()) if (await showsReason(view)) return undefined;
  return `${path.join(' > ')}: nothing in ${open.map(registry.nameOf)}`;
}

/** Paths to all nodes that are red themselves, not only because of a child. */
function waysTo(node: RedTreeNodeData, tree: RedTreeNodeData, above: string[] = []): string[][] {
  if (!GameModules.RedManager.getKeyRedStatu(tree, node.id)) return [];
  const way = [...above, node.id];
  const below = nodesBelow(node).flatMap((child) => waysTo(child, tree, way));
  return below.length ? below : [way];
}

test('every red dot leads to an available action', async () => {
  const { ViewManager: views } = GameModules;
  // New systems and their gifts are announced one after the other.
  const notices = [features.UnlockNewSystemView, features.GetRewardView];
  for (let quiet = 0; quiet < 5; quiet++) {
    for (const notice of notices.filter((type) => views.isShow(type))) {
      views.close(notice);
      quiet = 0;
    }
    await playing.pass(1);
  }
  const lost: string[] = [];
  for (const tree of Object.values(RedTrees))
    for (const way of waysTo(tree, tree)) lost.push(...[await follow(tree, way)].flatMap((found) => found ?? []));
  expect(lost).toEqual([]);
});

test('over five weeks of events no red dot remains without its icon', async () => {
  GameModules.ViewManager.closeAll();
  const wrong: string[] = [];
  for (let day = 1; day <= 35; day++) {
    await playing.gm(`later ${HOURS_OF_A_DAY}`);
    await playing.pass(1.2);
    wrong.push(...[...staleDots(), ...dotsWithoutEntry(entries)].map((name) => `day ${day}: ${name}`));
  }
  expect(wrong).toEqual([]);
});
