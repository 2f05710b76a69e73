/*
 * Tests the panel parts, the challenge menu and the choice of news windows on a simulated stage.
 * The tests put a part on that stage, change a model or send a message, move time on with
 * frame.advance and then read labels, positions or recorded calls. Game models are replaced by
 * spies where a test needs fixed values.
 */
import { beforeEach, describe, expect, test, vi } from 'vitest';
import { MessageCenter } from '../../../core/bus/MessageCenter';
import { MessageDef } from '../../../core/bus/MessageDef';
import { GameModules } from '../../../core/modules/GameModules';
import { registry } from '../../../core/modules/registry';
import { type ArrayCollection, Button, type Container, frame, type List } from '../../../engine';
import * as features from '../../../features';
import type { EntryClass } from '../../../ui/entries/entry';
import { entry } from '../../../ui/entries/entry';
import { startUi, tap } from '../../../ui/testStage';
import type { RaidMenuEntry } from '../../icons/raidMenu';
import { MainPopupMenuView } from '../popups/MainPopupMenuView';
import { MainBattleMapLayer } from './MainBattleMapLayer';
import { MainPanelArenaMask } from './MainPanelArenaMask';
import { MainPanelAttrInfo } from './MainPanelAttrInfo';

const stage = startUi(features, {
  LanguageConfig: {
    1: { cn: '打开宝箱' },
    2: { cn: '攻击' },
    3: { cn: '剩 {0} 次' },
    30020170: { cn: '万' },
    30020322: { cn: '万亿' },
  },
  AttrConfig: Object.fromEntries([1, 2, 3, 4, 101].map((id) => [id, { name: 2, type: id < 101 ? 1 : 2 }])),
});
/**
 * Adds the part and lets 20 ms pass, so that it has entered the stage before the test goes on.
 */
const show = <T extends Container>(part: T): T => {
  stage.addChild(part);
  frame.advance(20);
  return part;
};
const recordsOf = <Row>(list: List): Row[] => (list.dataProvider as ArrayCollection<Row>).source;
/**
 * Sends a message without arguments and gives the display time to follow.
 */
const tell = (event: string): void => {
  MessageCenter.ins().dispatch(event);
  frame.advance(20);
};

// Spies sit on shared models, so without this the values of one test would reach the next.
beforeEach(() => vi.restoreAllMocks());

test('an arrow marks each basic attribute that has changed since the last view', () => {
  const attributes: Record<string, number> = { 1: 100, 2: 10, 101: 5 };
  vi.spyOn(GameModules.RoleModel, 'getAllAttr').mockImplementation(() => ({ ...attributes }));
  const info = show(new MainPanelAttrInfo());
  const changes = () => {
    info.updateData();
    return recordsOf<{ isUp: unknown }>(info.baseAttrList).map(({ isUp }) => isUp);
  };
  // Attribute 101 is not a basic one and gets no line. The first view has nothing to compare with,
  // so both entries are null.
  expect(changes()).toEqual([null, null]);
  attributes[2] = 11;
  expect(changes()).toEqual([null, true]);
  attributes[1] = 90;
  // Attribute 2 is still 11 and loses its arrow, which shows that the comparison is with the last
  // view and not with the first.
  expect(changes()).toEqual([false, null]);
});

test.each([9_999_999, 99_999_999, 99_999 * 1e12])('four attributes of %i fit on the screen', (value) => {
  vi.spyOn(GameModules.RoleModel, 'getAllAttr').mockReturnValue({ 1: value, 2: value, 3: value, 4: value });
  const info = show(new MainPanelAttrInfo());
  info.updateData();
  frame.advance(20);
  expect(info.baseAttrList.numChildren).toBe(4);
  expect(info.baseAttrList.parent!.width).toBeLessThan(712);
});

test('the layers of the background scroll at different speeds and repeat', () => {
  const land = show(new MainBattleMapLayer());
  const places = () => [land.frontGr, land.middleGr, land.behindGr].map((group) => Math.round(group.horizontalCenter));
  frame.advance(1000, 25);
  // A second has passed, but the layers stay at their start until movement is switched on.
  expect(places()).toEqual([480, 480, 480]);
  land.setUpdateState(true);
  frame.advance(79 * 25, 25);
  // After 79 ticks: 480 - 79 × 12 = -468, 480 - 79 × 5 = 85, and 480 - 79 × 0.1 = 472.1, rounded
  // to 472.
  expect(places()).toEqual([-468, 85, 472]);
  frame.advance(25);
  // The 80th tick takes the front layer to -480, which is the limit, so it returns to 480 at once.
  // The other two simply move on.
  expect(places()).toEqual([480, 80, 472]);
});

test('a fight shows its round and the progress to its end', () => {
  const fight = { FinishBattle: vi.fn() };
  // mBattleRaid is a getter, so the spy has to replace the accessor.
  vi.spyOn(GameModules.RaidMgr, 'mBattleRaid', 'get').mockReturnValue(fight as never);
  const mask = show(new MainPanelArenaMask());
  MessageCenter.ins().dispatch(MessageDef.BATTLE_TURN_NUM, 3);
  frame.advance(20);
  expect(mask.labRound.text).toBe('第3/20回合');
  tap(mask.btnSkip);
  expect(fight.FinishBattle).toHaveBeenCalledTimes(1);
});

describe('the challenge menu', () => {
  const tapped: string[] = [];
  // Builds an icon rule that sets the lock and records taps by name, so the test can see which row
  // was hit.
  const rule = (name: string, unlocked: boolean): EntryClass =>
    entry({ draw: (icon) => icon.setLock(!unlocked), tap: () => tapped.push(name) });
  // The count reads left at each call, so changing left and sending ITEM_UPDATE10 is enough to
  // alter the text.
  const row = (system: number, unlocked = true): RaidMenuEntry => ({
    system,
    icon: '',
    desc: '剩 {0} 次',
    ruleIcon: rule(`${system}`, unlocked),
    count: { func: () => left, msg: 'ITEM_UPDATE10' },
  });
  let left = 3;

  test('shows the remaining attempts and replaces the rows of the previous opening', () => {
    const button = show(Object.assign(new Button(), { x: 640, y: 1000, width: 80, height: 88 }));
    const views = GameModules.ViewManager;
    views.open(MainPopupMenuView, [row(305), row(306, false)], button);
    frame.advance(500);
    const menu = views.getView(MainPopupMenuView)!;
    const [arena, tower] = [305, 306].map((system) => menu.findIconItemBySystemId(system)!);
    expect([arena.descLabel.text, arena.lock.visible, tower.lock.visible]).toEqual(['剩 3 次', false, true]);
    left = 2;
    tell('ITEM_UPDATE10');
    expect(arena.descLabel.text).toBe('剩 2 次');
    // The button's centre is at 640 + 40 = 680. Centred there, the menu would pass the right edge,
    // so it is pushed back to 20 px before it.
    expect(menu.menu.x + menu.menu.width).toBe(menu.width - 20);

    views.open(MainPopupMenuView, [row(316)], button);
    frame.advance(500);
    // One rule is left from the second opening. Target 401 stands for system 305, which is no
    // longer in the list, so it is null.
    expect([menu.getRuleIconList().size, menu.GetGuideTarget()[401]]).toEqual([1, null]);
    tap(menu.findIconItemBySystemId(316)!);
    expect(tapped).toEqual(['316']);
    tell(MessageDef.MAIN_POPUP_MENU_CLOSE);
    frame.advance(500);
    expect(views.isShow(MainPopupMenuView)).toBe(false);
  });
});

test('one news window opens per visit; news that are always due do not keep back the others', () => {
  const seen: string[] = [];
  const due = new Set(['IslandSlapPicView', 'FirstRechargeMainPanel', 'TopArenaRaceAttrLockView']);
  // Hides the outer show inside this test. Showing FirstRechargeMainPanel also ends its being due,
  // so it can appear just once.
  const show = (name: string): void => {
    seen.push(name);
    if (name === 'FirstRechargeMainPanel') due.delete(name);
  };
  const poster = (name: string) =>
    class {
      static checkCanPopUp(): boolean {
        // One failing check must not keep the other news from opening.
        if (name === 'ValhallaSlapPicView') throw new Error('broken');
        return due.has(name);
      }
      static loginPop = () => due.has(name) && show(name);
    };
  // The three that are due, one that is not due, and one whose check throws.
  const names = [...due, 'TempleSlapPicView', 'ValhallaSlapPicView'];
  registry.add(Object.fromEntries(names.map((name) => [name, poster(name)])));
  // Due at every login.
  const GuideTTSignInIconRule = class {
    static checkPop = () => show('guide');
  };
  registry.add({ GuideTTSignInIconRule });
  const { ViewManager: views, SlapPicModel } = GameModules;
  vi.spyOn(views, 'open').mockImplementation((type) => {
    show(registry.nameOf(type));
    return null;
  });
  // Windows shown during a visit count as open until splice empties seen, so each visit starts
  // from zero.
  vi.spyOn(views, 'currOpenNum').mockImplementation(() => seen.length);
  vi.spyOn(console, 'error').mockImplementation(() => {});
  const visits = [1, 2, 3, 4, 5, 6, 7, 8].map(() => {
    SlapPicModel.CheckPopupSlapPicView();
    return seen.splice(0);
  });
  const warning = 'TopArenaRaceAttrLockView';
  // flat() compares the order over all visits, not the division between them. After the guide,
  // IslandSlapPicView has its turn again.
  expect(visits.flat()).toEqual([
    ...[warning, 'IslandSlapPicView'],
    ...[warning, 'FirstRechargeMainPanel'],
    ...[warning, 'guide'],
    ...[warning, 'IslandSlapPicView'],
  ]);
});
