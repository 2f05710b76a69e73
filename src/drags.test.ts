/*
 * Checks with simulated touches that a steep swipe lifts a card, a level one scrolls its list, and
 * a dropped card takes effect. One game session is started and filled once, then shared by the
 * tests, so game state carries over between them. A table of functions opens each window and
 * returns its parts in a common shape, so the same gestures run on them. One helper cancels its
 * touch and restores the scrolling, while the other releases the card and compares what is
 * visible.
 */
import { beforeAll, expect, test } from 'vitest';
import { infoOf, runOf } from '../sandbox/teamfight/state';
import { type Playing, startPlaying } from '../sandbox/testing/playing';
import { GameModules } from './core/modules/GameModules';
import type { Container, DisplayObject, Scroller } from './engine';
import * as features from './features';
import { PACK } from './modes/teamfight/run/rules';
import { LONG, SHORT, setStageHeight } from './ui/testStage';

let playing: Playing;
const views = () => GameModules.ViewManager;

beforeAll(async () => {
  playing = await startPlaying({ level: 60 });
  for (const line of ['heroes 400', 'doubletower', 'teamfight 3', 'boards 3 30', 'give 18102 8', 'give 25012 8'])
    await playing.gm(line);
  for (const elf of Object.keys(GameModules.Config.ElfConfig!)) await playing.gm(`give ${elf} 1`);
  // Changes the run on the server, then pushes it so that the client learns of it. The pack gets
  // the first PACK ids of the deck, so its window has cards to drag.
  playing.server.step(playing.me.id, (context) => {
    const run = runOf(context);
    run.pack[1] = run.deck.slice(0, PACK).map((id) => ({ id, level: 1, exp: 0 }));
    run.shopLevel = 1;
    context.push('teamFight', infoOf(context));
  });
  await playing.pass(1);
});

interface Cards {
  /** Contains the card while it follows the finger. */
  ground: Container;
  list: Container;
  /** Places where the cards can be dropped. */
  places: readonly DisplayObject[];
  scroller?: Scroller;
}

/**
 * Holds functions because a window must be opened anew in each test, after the session exists and
 * the stage height is set. The keys become the test names.
 */
const windows: Record<string, () => Cards | Promise<Cards>> = {
  'heroes of the double tower'() {
    const view = views().open(features.DoubleTowerBagPanel)!;
    return { ground: view, scroller: view.scroller, list: view.haveHeroList, places: view.teamHeroList.children };
  },
  'elves of the team fight'() {
    const view = views().open(features.TeamFightBagPanel)!;
    return { ground: view, scroller: view.scroller, list: view.haveHeroList, places: view.teamHeroList.children };
  },
  // Starting the battle opens this window, so it is fetched with getView. The stage is read at
  // each call because earlier tests may have advanced it. The places are the tiles of columns 0
  // and 3, rows 0 to 3.
  async 'bench of the team fight'() {
    const { TeamFightModel: model } = GameModules;
    model.sendStartBattle(model.roundInfo!.stage + 1);
    await playing.pass(0.4);
    model.StartBattleLayer();
    await playing.pass(0.5);
    const view = views().getView(features.TeamFightBattlePanel)!;
    const places = [0, 3].flatMap((col) => [0, 1, 2, 3].map((row) => view.mapScene.mgr.getTile(col, row)!));
    return { ground: view, scroller: view.setListScroller, list: view.setList, places };
  },
  'pack of the team fight'() {
    const view = views().open(features.TeamFightShopPanel)!;
    return { ground: view, list: view.packList, places: [view.shellContentGroup] };
  },
  'elves of the line-up'() {
    const window = views().open(features.ElfMainView, features.ElfPickPanel)!;
    const view = window.getSubViewByIndex(0) as features.ElfPickPanel;
    return { ground: view, scroller: view.scroller, list: view.listMainLineup, places: view.groupSlots.children };
  },
  'people of the relationship game'() {
    const view = views().open(features.RelativeNetworkMainView, 3) as features.RelativeNetworkMainView;
    return { ground: view, scroller: view.rowScroller, list: view.rowList, places: view.placeGr.children };
  },
  'heroes of the line-up'() {
    const window = views().open(features.ValhallaIMainWin, features.ValhallaPickPanel)!;
    const view = window.getSubViewByIndex(0) as features.ValhallaPickPanel;
    return { ground: view, list: view.heroList, places: view.groupSlots.children };
  },
  async 'skills of the heroes'() {
    GameModules.ValhallaModel.sendAutoEquip(0);
    await playing.pass(1);
    const window = views().open(features.ValhallaIMainWin, features.ValhallaSkillSelectPanel)!;
    const view = window.getSubViewByIndex(2) as features.ValhallaSkillSelectPanel;
    return { ground: view, list: view.skillList, places: view.equipGroup.children };
  },
  async 'links of a formation board'() {
    views().open(features.ValhallaIMainWin, features.ValhallaFormationMainView);
    await playing.pass(1);
    const view = GameModules.ValhallaFormationModel.getPanel()!;
    return { ground: view, list: view.showItemList, places: [view.boardGroup] };
  },
  // Lifted gems go to a separate layer. `ground` must be their exact parent, since swipe looks
  // only at direct children.
  gems() {
    const view = views().open(features.FateGemPanel)!;
    return { ground: view.touchGr, list: view.bag.gemList, places: [view.board] };
  },
  pets() {
    const view = views().open(features.PetMainView)!;
    return { ground: view.touchGroup, list: view.composeGroup, places: [view.equipItem0, view.equipItem1] };
  },
};

/**
 * Center in stage coordinates, as the touches need. An unscaled card of 100 by 80 with its corner
 * at (200, 300) gives (250, 340).
 */
const middle = (part: DisplayObject) => part.localToGlobal(part.width / 2, part.height / 2);

/** Moves a finger in a straight line. Returns whether it lifted a card and whether the list scrolled. */
function swipe({ ground, scroller }: Cards, card: DisplayObject, dx: number, dy: number) {
  const { touches } = playing.stage;
  const { x, y } = middle(card);
  const before = [...ground.children];
  const { scrollH = 0, scrollV = 0 } = scroller?.viewport ?? {};
  touches.begin(1, x, y);
  for (let i = 1; i <= 20; i++) touches.move(1, x + (dx * i) / 20, y + (dy * i) / 20);
  // Must be read before the cancel, as the card is in `ground` only while the finger holds it.
  const lifts = ground.children.some((child) => !before.includes(child));
  const scrolls = !!scroller && (scroller.viewport!.scrollH !== scrollH || scroller.viewport!.scrollV !== scrollV);
  // A cancel instead of an end avoids a drop, so the same card can be swiped again.
  touches.cancel(1);
  // The animation is stopped first, otherwise it could move the list again after the offsets are
  // put back.
  scroller?.stopAnimation();
  scroller?.viewport?.setScroll(scrollH, scrollV);
  return lifts ? (scrolls ? 'both' : 'lifts') : scrolls ? 'scrolls' : 'nothing';
}

/** Angle from which a swipe leaves the row, in radians. */
const STEEP = Math.PI / 6;

const cases = Object.keys(windows).flatMap((name) => [SHORT, LONG].map((height) => [name, height] as const));
test.each(cases)(
  '%s at a screen height of %i: a swipe to a place lifts the card, a level one scrolls',
  async (name, height) => {
    setStageHeight(playing.stage, height);
    const shown = await windows[name]();
    await playing.pass(3);
    const { scroller, list, places } = shown;
    // Left and right edges of the list on the stage. Cards with their center outside are scrolled
    // out of reach.
    const [left, right] = scroller ? [0, scroller.width].map((x) => scroller.localToGlobal(x, 0).x) : [0, 720];
    // Cards in use cannot be lifted.
    const cards = list.children.filter(
      (card) => middle(card).x > left && middle(card).x < right && swipe(shown, card, 0, -200) === 'lifts',
    );
    expect(cards.length).toBeGreaterThan(3);
    for (const card of cards)
      for (const place of places) {
        const [dx, dy] = [middle(place).x - middle(card).x, middle(place).y - middle(card).y];
        // With dx 100, a dy of 60 gives 31 degrees and must lift, while 50 gives 27 and is not
        // checked. A dx of 0 counts as 90 degrees, unless dy is 0 too: NaN compares false.
        if (Math.abs(Math.atan(dy / dx)) > STEEP) expect(swipe(shown, card, dx, dy), `${dx}, ${dy}`).toBe('lifts');
      }
    // 20 over 200 is about 6 degrees, so this swipe is level. Without a scroller, or with nothing
    // to scroll sideways, it has to lift the card instead.
    expect(swipe(shown, cards[0], -200, 20)).toBe(scroller?.maxScrollH ? 'scrolls' : 'lifts');
    views().closeAll();
    await playing.pass(1);
  },
);

/** What the player sees of a part: its texts and pictures. */
const looksOf = (part: DisplayObject): unknown => {
  // A hidden part becomes false without a visit to its children. An empty text stays '' because of
  // ??, and a source that is no string counts as false.
  const { text, source, children = [] } = part as { text?: string; source?: unknown; children?: DisplayObject[] };
  return part.visible && [text ?? (typeof source === 'string' && source), children.map(looksOf)];
};

/** Drags a card to a place and releases it there. Returns whether this has an effect. */
async function drop({ list, places }: Cards, card: DisplayObject, place: DisplayObject): Promise<boolean> {
  const { touches } = playing.stage;
  const looks = () => JSON.stringify([...list.children, ...places].map(looksOf));
  const before = looks();
  const [from, to] = [middle(card), middle(place)];
  touches.begin(1, from.x, from.y);
  for (let i = 1; i <= 20; i++)
    touches.move(1, from.x + ((to.x - from.x) * i) / 20, from.y + ((to.y - from.y) * i) / 20);
  touches.end(1, to.x, to.y);
  await playing.pass(0.5);
  return looks() !== before;
}

/** Cards of a board can be dropped only on some places. */
const { 'links of a formation board': _links, ...others } = windows;
// Other servers do not send the line-ups.
if (process.env.LEAN) Reflect.deleteProperty(others, 'elves of the team fight');

test.each(Object.entries(others))('%s: a card dropped on a place goes there', async (_name, open) => {
  const shown = await open();
  await playing.pass(3);
  const [card] = shown.list.children.filter((one) => swipe(shown, one, 0, -200) === 'lifts');
  let hasEffect = false;
  // Once a drop has an effect, ||= skips the remaining ones. One accepting place is enough, and
  // the card may have left the list by then.
  for (const place of shown.places) hasEffect ||= await drop(shown, card, place);
  expect(hasEffect).toBe(true);
  views().closeAll();
  await playing.pass(1);
});

// Both drags start in the line-up. From [A, B, C], dropping slot 0 on slot 1 gives [B, A, C].
// Dropping slot 0 on the list card D then gives [D, A, C], so D replaces B.
test('a hero of the double tower can change his place in the line-up, and be replaced by one from the list', async () => {
  const shown = await windows['heroes of the double tower']();
  await playing.pass(1);
  const { DoubleTowerModel: model } = GameModules;
  const [first, second, ...rest] = model.GetBattleTeamHeros();
  await drop(shown, shown.places[0], shown.places[1]);
  expect(model.GetBattleTeamHeros()).toEqual([second, first, ...rest]);
  // Another version of a hero in the line-up cannot join.
  const free = (shown.list.children as features.DoubleTowerBagHeroCell[]).find(
    (card) => swipe(shown, card, 0, -200) === 'lifts' && model.IsCanExchange(card.data.id, 0),
  )!;
  // Kept before the drop, because the cell may show another hero afterwards.
  const { id } = free.data;
  await drop(shown, shown.places[0], free);
  expect(model.GetBattleTeamHeros()).toEqual([id, first, ...rest]);
});
