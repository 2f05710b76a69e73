import { beforeAll, expect, test } from 'vitest';
import { dotsWithoutEntry, litDots, litLeaves, staleDots } from '../sandbox/testing/dots';
import { type Playing, startPlaying } from '../sandbox/testing/playing';
import { GameModules } from './core/modules/GameModules';
import { nodesBelow, type RedTreeNodeData, RedTrees } from './core/red/trees';
import { type DisplayObject, Group, system } from './engine';
import * as features from './features';
import { AppInfo } from './launcher/app/AppInfo';
import { RewardState } from './ui/progress/MilestoneBar';
import { tap } from './ui/testStage';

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

type Shown = DisplayObject & { children?: DisplayObject[]; redImg?: DisplayObject; data?: { state?: unknown } };

const isSeen = (object: DisplayObject | null): boolean =>
  !!object && (object === playing.stage || (object.visible && isSeen(object.parent)));

/** Whether anything besides the main screen and its menu of activities shows a dot or a reward that waits. */
const hasDot = (object: Shown): boolean =>
  object.visible &&
  !(object instanceof features.MainPanel) &&
  !(object instanceof features.MainActivityPopLayer) &&
  (object.name === 'redPoint' ||
    !!object.redImg?.visible ||
    object.data?.state === RewardState.Waiting ||
    !!object.children?.some(hasDot));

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
    if (name === last) return undefined;
    steps.push(name);
    tap(button);
    await playing.pass(0.7);
  }
  // Empty plots of the farm have no dot of their own.
  if (last === 'FarmLandCommon' && views.isShow(features.LandMainPanel)) return undefined;
  // Some trees belong to the other layout of the main screen, which shows the same dots.
  if (!steps.length || !red.getKeyRedStatu(tree, last) || hasDot(playing.stage)) return undefined;
  return `${path.join(' > ')}: nothing after ${steps.at(-1)}`;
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
}, 120_000);

test('over five weeks of events no red dot remains without its icon', async () => {
  GameModules.ViewManager.closeAll();
  const wrong: string[] = [];
  for (let day = 1; day <= 35; day++) {
    await playing.gm(`later ${HOURS_OF_A_DAY}`);
    await playing.pass(1.2);
    wrong.push(...[...staleDots(), ...dotsWithoutEntry(entries)].map((name) => `day ${day}: ${name}`));
  }
  expect(wrong).toEqual([]);
}, 120_000);
