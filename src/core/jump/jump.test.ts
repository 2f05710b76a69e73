import { beforeEach, expect, test, vi } from 'vitest';
import { vortex } from '../../activity/vortex/feature';
import { land } from '../../modes/land/feature';
import { rivals } from '../../modes/rivals/feature';
import { cards } from '../../shop/cards/feature';
import { shop } from '../../shop/shop/feature';
import { GameModules } from '../modules/GameModules';
import { registry } from '../modules/registry';
import { ViewManager } from '../view/ViewManager';
import { JumpSystem } from './JumpSystem';

/** Test windows in place of those of other features. */
const windows = (...names: string[]) =>
  Object.fromEntries(
    names.map((name) => [
      name,
      class {
        /**
         * Reads `allowed` at each call, so a test can lock the windows after they have been
         * registered.
         */
        static openCheck = () => allowed;
      },
    ]),
  );
let allowed = true;
const shown = new Set<string>();
let told: unknown[];
/**
 * Turns window classes into their registered names and leaves other arguments, such as page
 * numbers, as they are.
 */
const nameOf = (value: unknown) => (typeof value === 'function' ? registry.nameOf(value) : value);
/**
 * Starts a new list for each jump and returns it at once, so only steps taken synchronously are
 * seen.
 */
const jump = (id: number, ...args: (number | undefined)[]) => {
  told = [];
  new JumpSystem().jumpToView(id, ...args);
  return told;
};

registry.add({ cards, shop, land, rivals, vortex });
registry.add(
  windows(
    ...['ShopMainWindow', 'ShopDiamondPanel', 'SuperGiftMainView', 'LandEntrancePanel', 'LandMainPanel'],
    ...[
      'ValhallaIMainWin',
      'ValhallaSummonPanel',
      'ValhallaSummonResultView',
      'CrossRivalEntrancePanel',
      'VortexFishActivityPopPanel',
    ],
  ),
);

beforeEach(() => {
  vi.spyOn(console, 'warn').mockImplementation(() => {});
  allowed = true;
  shown.clear();
  // `jump` is not replaced, so the real method still decides whether and when the callback of a
  // jump runs.
  const views = new ViewManager();
  Object.assign(GameModules, {
    ViewManager: views,
    UserTips: { showTipsByLangId: (id: number) => told.push(`tip ${id}`) },
  });
  vi.spyOn(views, 'open').mockImplementation((type, ...args) => {
    told.push([type, ...args].map(nameOf).join(' '));
    return null;
  });
  vi.spyOn(views, 'close').mockImplementation((type) => void told.push(`close ${nameOf(type)}`));
  vi.spyOn(views, 'closeAllPopUp').mockImplementation(() => void told.push('close all'));
  vi.spyOn(views, 'isShow').mockImplementation((type) => shown.has(registry.nameOf(type)));
});

// Each row has the jump id, its extra arguments and the expected steps in order. An undefined
// argument joins as empty text, which explains the space at the end of `ShopMainWindow 2 `.
test.each([
  [13, [], ['ShopMainWindow']],
  [13, [2], ['ShopMainWindow 2 ']],
  [1301, [], ['ShopMainWindow ShopDiamondPanel']],
  [14, [], ['SuperGiftMainView 0']],
  [201, [], ['LandEntrancePanel', 'LandMainPanel']],
  [413, [], ['close all', 'CrossRivalEntrancePanel']],
  [903301, [], ['VortexFishActivityPopPanel']],
  [504, [], []],
  [1, [], ['close all']],
  [999, [], []],
])('jump %i with %j', (id, args, steps) => {
  expect(jump(id, ...args)).toEqual(steps);
});

test('some jumps depend on open windows, and locked ones show a hint', () => {
  shown.add('CrossRivalEntrancePanel');
  expect(jump(413)).toEqual(['tip 30104094']);
  // Without this, the window would still count as open, and the second hint could not be traced to
  // `allowed`.
  shown.clear();
  allowed = false;
  expect(jump(413)).toEqual(['tip 30104032']);
});
