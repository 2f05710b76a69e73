import { vi } from 'vitest';
import { records } from '../../src/core/config/rows';
import { DateUtils } from '../../src/core/dates/DateUtils';
import { DAY, startOfDay } from '../../src/core/dates/days';
import { GameModules } from '../../src/core/modules/GameModules';
import { type DisplayObject, Label, type Point } from '../../src/engine';
import { SocketClient } from '../../src/net/socket/SocketClient';
import { CostItem, CostType } from '../../src/ui/currency/CostItem';
import { PayButton } from '../../src/ui/popups/cells/PayButton';
import { WarnWinLoginRecord } from '../../src/ui/popups/warn/WarnWinLoginRecord';
import type { Playing } from './playing';
import { enter, startRich } from './prices';
import { partsIn } from './robot/screen';
import { above } from './swipes';

// At midnight, used-up offers return, and others change their places. A tap at that moment must not buy what the player has not read.

/** Time in seconds between the opening of a window and midnight. */
const EVE = 3;
/** Texts that change although the offer stays: numbers of purchases, and times. */
const COUNTS = /\d[:：/]\d|\d[天时分秒]|[剩限]/;

let playing: Playing;
let payments = 0;

/** Starts a game in which the player has a lot of everything and pays without being asked. */
export async function startPaying(): Promise<void> {
  playing = await startRich();
  vi.spyOn(WarnWinLoginRecord.prototype, 'getWinHint').mockReturnValue(false);
  playing.server.features.push({
    taken(_context, items) {
      payments += items.length;
    },
  });
}

/** Goes to the next Sunday evening, starts all events, and uses up the first, third, fifth … offer of each shop and event. */
async function waitForEvening(): Promise<void> {
  const { server, me } = playing;
  GameModules.ViewManager.closeAll();
  const now = Date.now();
  vi.setSystemTime(startOfDay(now) + (8 - DateUtils.GetDay(now)) * DAY - 1000 * (EVE + 3));
  for (const id of Object.keys(GameModules.Config.ActivityConfig ?? {})) GameModules.SendGM(`event ${id} on 7`);
  GameModules.SendGM('return 8');
  await playing.pass(0.3);
  server.game.connectionOf(me)?.close();
  await playing.pass(0.2);
  server.step(me.id, ({ player, now: time }) => {
    const { ActivityShopConfig, ShopConfig } = GameModules.Config;
    const isUsedUp = (_row: unknown, i: number): boolean => i % 2 === 0;
    for (const [id, { buyRecords, boughtAt }] of Object.entries(player.activities))
      for (const { shopId, limit } of records(ActivityShopConfig?.[Number(id)]).filter(isUsedUp)) {
        // Players who return after some days can buy several.
        buyRecords[shopId] = 9 * limit;
        boughtAt[shopId] = time;
      }
    for (const { id, limit } of records(ShopConfig).filter(isUsedUp))
      if (limit > 0) player.purchases[id] = { count: limit, time };
  });
  SocketClient.ins().connect('127.0.0.1:1');
  await playing.pass(0.8);
}

/** What a tap at this point buys, as the texts of its row. Undefined if there is no price. */
function offerAt({ x, y }: Point): string | undefined {
  const hit = playing.stage.hitTest(x, y);
  const parts = hit ? [hit, ...above(hit)] : [];
  const button = parts.find((part) => part instanceof PayButton);
  const isFree = (part: DisplayObject): boolean => part instanceof CostItem && part.data?.costType === CostType.FREE;
  if (!button || partsIn(button).some(isFree)) return undefined;
  const row = parts.find((part) => 'itemIndex' in part) ?? button;
  const texts = partsIn(row).flatMap((part) => (part instanceof Label ? part.text : []));
  return texts.filter((text) => text && !COUNTS.test(text)).join(' ');
}

/** Just after midnight, taps each place at which another offer has appeared. Returns their number, and what was bought. */
export async function tapAtMidnight(window: string, tab: number): Promise<{ moved: number; bought: string[] }> {
  await waitForEvening();
  const view = await enter(window, tab);
  const buttons = view ? partsIn(view).filter((part) => part instanceof PayButton) : [];
  const places = buttons.map((button) => button.localToGlobal(button.width / 2, button.height / 2));
  const before = places.map(offerAt);
  const isOther = (place: Point, i: number): boolean => {
    const offer = offerAt(place);
    return !!before[i] && !!offer && offer !== before[i];
  };
  for (let steps = 0; steps < 10 * (EVE + 3) && !places.some(isOther); steps++) {
    playing.server.game.tick();
    await playing.pass(0.1);
  }
  const bought: string[] = [];
  let moved = 0;
  for (const [i, place] of places.entries()) {
    if (!isOther(place, i)) continue;
    const offer = offerAt(place);
    moved++;
    payments = 0;
    playing.stage.touches.begin(1, place.x, place.y);
    playing.stage.touches.end(1, place.x, place.y);
    await playing.pass(0.025, 40);
    if (payments) bought.push(`"${offer}" instead of "${before[i]}"`);
  }
  return { moved, bought };
}
