/*
 * Tests the auction on two levels: the price and season rules with small hand-made tables, and the
 * windows and models against a simulated server. The second group shares one session, so tokens,
 * artifacts and bids carry over from test to test, and a test that changes shared state has to put
 * it back. The player acts through taps or model calls, other players act directly in the sandbox
 * world, and playing.pass lets time go by so that answers arrive. Results are read from the
 * windows, the model and the token count.
 */
import { afterEach, beforeAll, beforeEach, describe, expect, test, vi } from 'vitest';
import { bid, houseOf, lotsFor, tellOf, withdraw } from '../../../sandbox/auction/house';
import { peopleOf } from '../../../sandbox/bots/people';
import { DELAY, type Playing, startPlaying } from '../../../sandbox/testing/playing';
import { dispatch } from '../../core/bus/MessageCenter';
import { MessageDef } from '../../core/bus/MessageDef';
import { GameModules } from '../../core/modules/GameModules';
import { SeededRandom } from '../../core/random/SeededRandom';
import { type ArrayCollection, parseMarkup } from '../../engine';
import { forgerOf, isRobot } from '../../growth/artifacts/forgers';
import { WarnWin } from '../../ui/popups';
import { GetRewardView } from '../../ui/popups/rewards/GetRewardView';
import { WarnWinLoginRecord } from '../../ui/popups/warn/WarnWinLoginRecord';
import { centreOf, tap, tapAt } from '../../ui/testStage';
import { isOpen, windowOf } from '../../ui/windows';
import { AuctionMainWin } from './AuctionMainWin';
import { AuctionMarkUpPanel } from './AuctionMarkUpPanel';
import type { AuctionSystemBiddingPanel } from './AuctionSystemBiddingPanel';
import { type AuctionBiddingItem, AuctionListItem, type BidRow } from './cells';
import { dealWords } from './describe';
import type { ShownAuction } from './messages';
import {
  type Auction,
  type AuctionBaseRow,
  type AuctionTables,
  listingPrices,
  Market,
  Outcome,
  type PeriodRow,
  periodOf,
  priceAfter,
  Status,
  stepsOf,
  TICKET,
} from './rules';
import { type AuctionListReadyItem, AuctionListReadyPanel, AuctionRecoveryPanel } from './selling';

/**
 * The cast lets a test give only the columns it needs. A rule that reads another column gets
 * undefined.
 */
const rules = (row: Partial<AuctionBaseRow>): AuctionTables => ({ AuctionBaseConfig: row as AuctionBaseRow });

describe('auction rules', () => {
  const tables = rules({ bidAdjustValue: 1000, artifactValueRange: [5000, 20_000], artifactValueSuggest: 10_000 });
  // With a bidAdjustValue of 1000, one step from the price 1000 is 100, so the fixed price 1350
  // lies between step 3 and step 4.
  const offer = { type: Market.Player, price: 1000, fixedValue: 1350 };

  // The steps are the lowest and the highest allowed. An empty bidderId still counts as a bid
  // here, so the lowest step becomes 1 and 1000 can no longer be offered.
  test.each([
    ['prices rise in steps up to the fixed price', offer, [0, 4], [1000, 1100, 1200, 1300, 1350]],
    [
      'after a bid, the next price is one step higher',
      { ...offer, bidderId: '' },
      [1, 4],
      [1000, 1100, 1200, 1300, 1350],
    ],
    ['prices are rounded up', { ...offer, price: 100, fixedValue: 130 }, [0, 3], [100, 111, 120, 130]],
    ['a starting price of 0 allows only the fixed price', { ...offer, price: 0, fixedValue: 9 }, [0, 0], [9, 9]],
  ])('%s', (_what, auction, steps, prices) => {
    expect(stepsOf(tables, auction)).toEqual(steps);
    // The position in the price list is the number of steps. This also checks the cap: step 4 from
    // 1000 would be 1400 and is held at 1350.
    expect(prices.map((_, i) => priceAfter(tables, auction, i))).toEqual(prices);
  });

  test('a price must be between half and twice the value', () => {
    const more = rules({ ...tables.AuctionBaseConfig, bidAdjustValue: 500 });
    // The advised price is 1000. The range from 5000 to 20,000 gives half and twice of it, and a
    // bidAdjustValue of 500 gives a step of 50.
    expect(listingPrices(more, 10_000)).toEqual({ least: 500, most: 2000, advised: 1000, step: 50 });
  });

  test('the first matching season is used', () => {
    const row: PeriodRow = {
      area: 1,
      showLimit: [],
      timeType: 2,
      startTime: 100,
      endTime: 200,
      limitStartTime: 0,
      limitEndTime: 0,
      isRoyal: 1,
      isPlayer: 0,
    };
    // Asks whether the single row matches. The convert function returns its value unchanged, so
    // the times here are compared as plain numbers, and holds accepts each condition.
    const at = (now: number, more: Partial<PeriodRow> = {}, openedAt = 50) =>
      !!periodOf(
        { AuctionOpenConfig: { 1: { ...row, ...more } } },
        { area: 1, server: 7, now, openedAt, convert: (_, value) => value, holds: () => true },
      );
    // Both ends of the season are exclusive: 100 and 200 do not match, but 101 and 199 do.
    expect([at(100), at(101), at(199), at(200)]).toEqual([false, true, true, false]);
    // A row for another area does not match, and neither does one without showLimit, whereas the
    // empty list of the base row is accepted.
    expect([at(150, { area: 2 }), at(150, { showLimit: undefined })]).toEqual([false, false]);
    // The server is number 7. An empty list of ranges admits no server, the range 1 to 6 misses
    // it, and 7 to 7 includes it, so both bounds count.
    expect([[], [[1, 6]], [[7, 7]]].map((limitServerId) => at(150, { limitServerId } as never))).toEqual([
      false,
      false,
      true,
    ]);
    // The server opened at 50. A start limit of 60 or an end limit of 40 excludes it, and an end
    // limit of 50 still includes it. The zeros of the base row mean no limit.
    expect([at(150, { limitStartTime: 60 }), at(150, { limitEndTime: 40 }), at(150, { limitEndTime: 50 })]).toEqual([
      false,
      false,
      true,
    ]);
  });
});

describe('in the auction window', () => {
  // The fixed seed gives the session the same sequence of random numbers on each run.
  const chance = new SeededRandom(3);
  let playing: Playing;
  // A function, because this block runs while the tests are being collected, before startPlaying
  // has been called.
  const model = () => GameModules.AuctionModel;
  const TOKEN = 1001;
  const tokens = () => GameModules.ItemModel.GetItemCount(TOKEN);
  const royal = () => model().getAuctionList(Market.Royal);
  /** An item priced in tokens without a bid. */
  const free = (): Auction => royal().find(({ payId, bidderId }) => payId === TOKEN && bidderId === undefined)!;

  beforeAll(async () => {
    // The start time matters: rows hide their buttons during the preview period, so another hour
    // could leave the tests nothing to tap.
    playing = await startPlaying({
      now: () => Date.parse('2025-03-05T12:01:00+08:00'),
      random: () => chance.nextVal(),
    });
    await playing.gm('level 40');
    await playing.pass(2);
    // These tokens pay for the bids and purchases of all tests in this block, so an added purchase
    // may need a larger amount.
    await playing.gm(`give ${TOKEN} 2000`);
    await playing.gm('artifact 16611');
    await playing.gm('artifact 16621');
  });
  beforeEach(async () => {
    // Clears what an earlier test may have left behind if it failed before its own reset.
    playing.server.trouble = {};
    GameModules.ViewManager.closeAll();
    await playing.pass(1);
  });

  // Opens the window and returns its first page. The second that passes leaves time for the list
  // to load and the rows to slide in.
  async function open() {
    const win = GameModules.ViewManager.open(AuctionMainWin)!;
    await playing.pass(1);
    return win.getSubViewByIndex(0) as AuctionSystemBiddingPanel;
  }
  // Searches by auction id, because a row can be given other data when the list changes. Rows
  // without data are skipped.
  const cellOf = (panel: AuctionSystemBiddingPanel, id: number) =>
    (panel.list.children as AuctionBiddingItem[]).find(({ data }) => data?.id === id)!;

  // Lets another person bid 20 above the current price on the server, outside the usual steps, and
  // then sends the changed lot. Different values of by choose different bidders.
  const outbid = (id: number, by: number): void =>
    playing.server.stepWorld(playing.server.newestWorld, (context) => {
      const lot = lotsFor(context)[id];
      bid(context, lot, peopleOf(context.server, context.world)[by], lot.price + 20, context.now);
      tellOf(context, lot);
    });

  test('a bid rises in steps, and an outbid player is refunded and notified', async () => {
    const panel = await open();
    const cells = panel.list.children as AuctionBiddingItem[];
    // A row starts its slide at its own width plus 20 px, so a sum of 0 shows that the animation
    // has finished.
    expect(cells.map(({ x, body }) => x + body.x)).toEqual(cells.map(() => 0));
    const { id, price } = free();
    const before = tokens();
    panel.list.moveToIndex(royal().findIndex((one) => one.id === id));
    GameModules.ViewManager.open(AuctionMarkUpPanel, id);
    await playing.pass(0.5);
    const dialog = GameModules.ViewManager.getView(AuctionMarkUpPanel)!;
    // After a higher bid by another player, this one pays either the price shown or reads the new one.
    let read = dialog.tipLab.text;
    outbid(id, 1);
    await playing.pass(1);
    // The other player's bid alone changes neither the text of the open dialog nor the tokens.
    // Only the next tap brings up the new price.
    expect([dialog.tipLab.text, tokens()]).toEqual([read, before]);
    // In the first round the higher bid is known before the tap, in the second it reaches the
    // server ahead of the tapped bid. In both cases the dialog shows a new text and nothing is
    // paid.
    for (const isQuicker of [false, true]) {
      read = dialog.tipLab.text;
      tap(dialog.sureBtn);
      if (isQuicker) outbid(id, 2);
      await playing.pass(0.5);
      expect([dialog.tipLab.text === read, tokens()]).toEqual([false, before]);
    }
    tap(dialog.plusBtn);
    tap(dialog.sureBtn);
    // The second tap must not pay again, which the token count below confirms.
    tap(dialog.sureBtn);
    await playing.pass(1);
    // A copy, so that own.price remains the player's bid even if the model changes its record when
    // the next bid arrives.
    const own = { ...model().getAuctionByUid(id)! };
    expect([own.price > price, own.bidderId === GameModules.ActorModel.actorID]).toEqual([true, true]);
    expect(tokens()).toBe(before - own.price);
    expect(GameModules.ViewManager.isShow(AuctionMarkUpPanel)).toBe(false);

    // Marks the notice as read first, so that the false result below can only come from the new
    // bid.
    GameModules.TemporaryRecordsModel.setLoginRecord('AuctionSurpassedRead', true);
    outbid(id, 0);
    await playing.pass(1);
    // The whole bid comes back, so the count is the same as before the test.
    expect(tokens()).toBe(before);
    expect(model().getAuctionByUid(id)).toMatchObject({ hasOffer: true, price: own.price + 20 });
    expect(GameModules.TemporaryRecordsModel.checkLoginRecord('AuctionSurpassedRead')).toBe(false);
    // The newest record comes first and holds the amount the player had bid, not the higher bid
    // that replaced it.
    expect(model().getRecordList()[0]).toMatchObject({ type: 1, price: own.price });
  });

  test('the dialog closes at the next tap when the auction was withdrawn while the player confirmed', async () => {
    const { id } = free();
    GameModules.ViewManager.open(AuctionMarkUpPanel, id);
    // The list can be requested again.
    await playing.pass(31);
    const { sureBtn } = GameModules.ViewManager.getView(AuctionMarkUpPanel)!;
    playing.server.stepWorld(playing.server.newestWorld, (context) => void withdraw(context, lotsFor(context)[id]));
    model().InitInfo();
    // No time has passed since the request, so the model still knows the lot at this tap. Its
    // removal arrives during the next second.
    tap(sureBtn);
    await playing.pass(1);
    // The lot is gone from the model, but the dialog stays open until the next tap discovers this.
    expect([model().getAuctionByUid(id), isOpen('AuctionMarkUpPanel')]).toEqual([undefined, true]);
    tap(sureBtn);
    await playing.pass(1);
    expect(isOpen('AuctionMarkUpPanel')).toBe(false);
  });

  test('buying at the fixed price asks for confirmation and is paid once; the goods are collected from the records', async () => {
    const panel = await open();
    const row = (panel.list.children as AuctionBiddingItem[]).find(({ data }) => data?.payId === TOKEN)!;
    // Read before the purchase, because the row's data can be replaced once the lot is sold.
    const { id, fixedValue } = row.data;
    const before = tokens();
    tap(row.fixedBtn);
    await playing.pass(0.3);
    const question = GameModules.ViewManager.getView(WarnWin)!;
    tap(question.sureBtn);
    // The question has already been answered by the first tap, so the second must not send another
    // purchase.
    tap(question.sureBtn);
    await playing.pass(1);
    expect(tokens()).toBe(before - fixedValue);
    expect(cellOf(panel, id).soldImg.visible, 'the sold item stays in the list').toBe(true);
    expect(model().checkHaveReceiveRecordReward()).toBe(true);
    // The server leaves this request unanswered. After the 17 seconds below, the model has to
    // accept a new request instead of waiting on for the old one.
    playing.server.trouble = { auctionClaimAll: 'silent' };
    model().sendRecordRewardAll();
    await playing.pass(17);
    playing.server.trouble = {};
    model().sendRecordRewardAll();
    model().sendRecordRewardAll();
    await playing.pass(1);
    expect(model().checkHaveReceiveRecordReward()).toBe(false);
    // Two requests in a row lead to only one reward window.
    expect(GetRewardView.viewStack).toHaveLength(1);
    GameModules.ViewManager.closeAll();
  });

  describe('without a question, a tap pays only what the player has read:', () => {
    const MUTED = 'FixedValueBidding';
    beforeAll(() => playing.gm('give 1 9999'));
    beforeEach(() => {
      // Uses the same key as the question in takeAtOnce, so a tap on the fixed price goes ahead
      // without asking.
      WarnWinLoginRecord.ins().setWinHint(MUTED, false);
      // The delay belongs to the shared server, so afterEach has to restore it for the tests that
      // follow.
      playing.server.delay = 40;
    });
    afterEach(() => {
      WarnWinLoginRecord.ins().setWinHint(MUTED, true);
      playing.server.delay = DELAY;
    });
    /** The second row that can be bought. Its place is taken by the first one when it moves to the top. */
    const secondRow = (panel: AuctionSystemBiddingPanel) =>
      (panel.list.children as AuctionBiddingItem[])
        .filter(({ data }) => data?.payId === TOKEN && data.status === Status.Open)
        .sort((a, b) => a.y - b.y)[1];

    test('a row that moves under the finger because another lot was withdrawn', async () => {
      const panel = await open();
      const row = secondRow(panel);
      // Remembers the position on the stage, not the row, since the tap has to hit whatever lies
      // there later.
      const place = centreOf(row.fixedBtn);
      await playing.pass(31);
      playing.server.stepWorld(
        playing.server.newestWorld,
        (context) => void withdraw(context, lotsFor(context)[row.data.id]),
      );
      model().InitInfo();
      const shown = row.data.id;
      // Stops as soon as another lot has taken the second place, so that the tap follows the move
      // as closely as possible.
      await playing.until(() => secondRow(panel)?.data.id !== shown, 40);
      const left = royal().length;
      tapAt(playing.stage, place);
      await playing.pass(1);
      // A purchase would take a lot out of the running list, so an unchanged length shows that the
      // tap bought nothing.
      expect(royal()).toHaveLength(left);
    });

    test('a second tap on the same place buys no other lot', async () => {
      const row = secondRow(await open());
      const [{ fixedValue }, before, place] = [row.data, tokens(), centreOf(row.fixedBtn)];
      tapAt(playing.stage, place);
      // Long enough for the first purchase to change the list, but too short for the player to
      // have read a row that moved here.
      await playing.pass(0.45, 40);
      tapAt(playing.stage, place);
      await playing.pass(1);
      // Exactly one fixed price is gone, so the second tap paid for nothing.
      expect(before - tokens()).toBe(fixedValue);
    });

    test('an impatient second tap on a bid that another player has topped', async () => {
      const { id } = free();
      GameModules.ViewManager.open(AuctionMarkUpPanel, id);
      await playing.pass(0.5);
      const { sureBtn } = GameModules.ViewManager.getView(AuctionMarkUpPanel)!;
      const before = tokens();
      tap(sureBtn);
      // The other bid reaches the server before the tapped one, which is therefore too low when it
      // arrives.
      outbid(id, 1);
      await playing.pass(0.2, 40);
      // By now the dialog may show the new price, but it has been there too briefly to count as
      // read, so this tap must not pay.
      tap(sureBtn);
      await playing.pass(1);
      expect(tokens()).toBe(before);
    });
  });

  test("an offered artifact leaves the bag after the server's confirmation, and can be withdrawn", async () => {
    const artifacts = () => GameModules.ArtifactModel.getAllCanAuctionArtifact();
    const [{ id, uid }] = artifacts();
    const price = 30;
    playing.server.trouble = { auctionOnShelf: 'refused' };
    model().sendOnShelf(id, uid, price);
    await playing.pass(1);
    // After a refusal the artifact is still in the bag and nothing is on offer, so the client must
    // not remove it in advance.
    expect([artifacts()[0].uid, model().getSelfAuctionList()]).toEqual([uid, []]);
    playing.server.trouble = {};
    model().sendOnShelf(id, uid, price);
    // Sent twice on purpose: the expected list below has a single entry, so the repetition must
    // not create a second offer.
    model().sendOnShelf(id, uid, price);
    await playing.pass(1);
    expect(model().getSelfAuctionList()).toMatchObject([{ item: { id }, price }]);
    expect(GameModules.ArtifactModel.getArtifactDataByUId(uid)).toBeNull();
    // The offer also has to appear in the list that all players see, found here by the seller's
    // id.
    expect(
      model()
        .getAuctionList()
        .some(({ playerId }) => playerId === playing.me.id),
    ).toBe(true);
    const [own] = model().getSelfAuctionList();
    const row = playing.stage.addChild(new AuctionListItem());
    // The offer can be taken back while bidderId is undefined or empty. A bidder hides the button.
    const canTake = [undefined, '', 'other'].map((bidderId) => {
      row.data = { ...own, bidderId };
      return row.takeBtn.visible;
    });
    row.removeFromParent();
    expect(canTake).toEqual([true, true, false]);
    model().sendOffShelf(own.id);
    await playing.pass(1);
    expect(model().getSelfAuctionList()).toEqual([]);
    expect(artifacts().map((artifact) => artifact.id)).toContain(id);
    const known = Object.values(GameModules.ArtifactModel.getArtifactInfo()).flat();
    // Compares the client's artifacts with those on the server by uid, so one that was lost or
    // doubled on the way there and back would show up.
    expect(known.map((one) => one.uid).sort()).toEqual(playing.me.artifacts.artifacts.map((one) => one.uid).sort());
  });

  test('the goods can be sorted by type in both directions or in the default order', async () => {
    const panel = await open();
    // Reads the data behind the list instead of the visible rows, so the check does not depend on
    // the scroll position.
    const order = () => (panel.list.dataProvider as ArrayCollection<BidRow>).source.map(({ item }) => item.id);
    // Sold goods follow as a group with its own order, so only this many leading entries form one
    // sorted sequence.
    const running = royal().length;
    const usual = order();
    tap(panel.kindBtn);
    const up = order().slice(0, running);
    expect([up, panel.kindArrow.state]).toEqual([[...up].sort((a, b) => a - b), true]);
    tap(panel.kindBtn);
    // Only item ids are compared, so the order among rows with the same id plays no part in the
    // reversal.
    expect([order().slice(0, running), panel.kindArrow.state]).toEqual([[...up].reverse(), false]);
    tap(panel.usualBtn);
    expect(order()).toEqual(usual);
  });

  test('in the list of artifacts to sell, a tap on the name opens the details, and elsewhere the price dialog', async () => {
    const list = GameModules.ViewManager.open(AuctionListReadyPanel)!;
    await playing.pass(0.5);
    const cell = list.list.children[0] as AuctionListReadyItem;
    tap(cell.nameLab);
    await playing.pass(0.5);
    // The tap on the name must not reach the cell as well, or both windows would be open.
    expect([isOpen('ArtifactDetailPanel'), isOpen('AuctionListReadyPricePanel')]).toEqual([true, false]);
    GameModules.ViewManager.close(windowOf('ArtifactDetailPanel')!);
    await playing.pass(0.5);
    tap(cell);
    await playing.pass(0.5);
    expect(isOpen('AuctionListReadyPricePanel')).toBe(true);
  });

  test('two artifacts sold quickly to the house are both sold', async () => {
    // Each sale to the house needs a ticket, and without one the artifact stays unsold, as the
    // next test shows.
    await playing.gm(`give ${TICKET} 5`);
    // The last one is worn.
    for (let i = 0; i < 3; i++) await playing.gm('artifact 16611 10');
    const window = GameModules.ViewManager.open(AuctionRecoveryPanel)!;
    await playing.pass(1);
    const before = GameModules.ArtifactModel.getAllCanRecoveryArtifact().length;
    // No time passes between the two rounds, so the second sale starts while the first is still
    // unanswered.
    for (const place of [0, 1]) {
      tap(window.list.getElementAt(place)!);
      tap(window.sellBtn);
    }
    await playing.pass(1);
    expect(GameModules.ArtifactModel.getAllCanRecoveryArtifact()).toHaveLength(before - 2);
  });

  test('an artifact that cannot be sold without a ticket stays chosen', async () => {
    await playing.gm('artifact 16611 10');
    const window = GameModules.ViewManager.open(AuctionRecoveryPanel)!;
    await playing.pass(1);
    tap(window.list.getElementAt(0)!);
    // Reports no tickets just for this one tap. It is restored before the checks, since the token
    // count uses the same method.
    const tickets = vi.spyOn(GameModules.ItemModel, 'GetItemCount').mockReturnValue(0);
    tap(window.sellBtn);
    tickets.mockRestore();
    expect([window.list.selectedIndex, window.priceGroup.visible]).toEqual([0, true]);
  });

  test('the artifact chosen for recovery stays marked when the one before it has been sold', async () => {
    const [some] = GameModules.ArtifactModel.getAllCanAuctionArtifact();
    // Three copies that differ only in uid, so the choice can be followed by uid but not by item
    // id.
    const [first, second, third] = [1, 2, 3].map((uid) => ({ ...some, uid }));
    const left = vi
      .spyOn(GameModules.ArtifactModel, 'getAllCanRecoveryArtifact')
      .mockReturnValue([first, second, third]);
    const window = GameModules.ViewManager.open(AuctionRecoveryPanel)!;
    await playing.pass(1);
    tap(window.list.getElementAt(1)!);
    const seen = [];
    // The chosen artifact has uid 2. First it moves up from place 1 to place 0 and stays marked,
    // then it is missing, which clears the choice and hides the price.
    for (const artifacts of [
      [second, third],
      [first, third],
    ]) {
      left.mockReturnValue(artifacts);
      dispatch(MessageDef.AUCTION_RECYCLE_ITEM_UPDATE);
      await playing.pass(1);
      seen.push([window.list.selectedIndex, window.priceGroup.visible]);
    }
    expect(seen).toEqual([
      [0, true],
      [-1, false],
    ]);
    left.mockRestore();
  });

  test('player names are shown literally, also if they contain markup', () => {
    // The name contains a complete artifact link, which would become clickable if it were inserted
    // as markup.
    const deal = { ...houseOf(playing.context()).deals[0], bidderName: '<a href="event:Artifact">我</a>' };
    const links = parseMarkup(dealWords(deal)).filter(({ text }) => text.includes('我'));
    // The parser may split the text into several parts, so they are joined before the tags are
    // looked for as plain characters.
    expect(links.map(({ text }) => text).join('')).toContain('<a href="event:Artifact">我</a>');
    // The prefix alone or followed by a number marks a robot. Further characters after the number
    // make it an ordinary name.
    expect([isRobot('ArtifactForgeRobotIndex_'), isRobot('ArtifactForgeRobotIndex_3x')]).toEqual([true, false]);
    // Index 3 has its own name and a missing index falls back to another. Ordinary names pass
    // unchanged, and undefined gives an empty text.
    expect(['ArtifactForgeRobotIndex_3', 'ArtifactForgeRobotIndex_', '阿九', undefined].map(forgerOf)).toEqual([
      '徐夫人',
      '欧冶子',
      '阿九',
      '',
    ]);
  });

  test('card stones are listed separately', () => {
    const { RechargeModel } = GameModules;
    const split = () =>
      model().handleExReward({
        items: [
          { id: 1, count: 110 },
          { id: 2, count: 5 },
        ],
      });
    expect(split()).toHaveLength(2);
    const { getMonthCardExpireTime } = RechargeModel;
    // Makes the month card valid without end. The method is replaced by hand, so it has to be put
    // back at the end of the test.
    RechargeModel.getMonthCardExpireTime = () => Number.POSITIVE_INFINITY;
    // With the card, the 110 stones are split into 99 and 11, and the 11 are marked as extra.
    // Without it, the two items stay two entries.
    expect(split().filter(({ id }) => id === 1)).toEqual([
      { id: 1, count: 99 },
      { id: 1, count: 11, isEx: true },
    ]);
    RechargeModel.getMonthCardExpireTime = getMonthCardExpireTime;
  });

  test('a new list keeps the bids of the player, and unclaimed goods never expire', () => {
    const { actorID: me } = GameModules.ActorModel;
    // Turns two known lots back into the form of a server message, which has hidename instead of
    // hideName and carries no offer flag yet.
    const [, outbid, leading] = royal().map(({ hideName, hasOffer, ...auction }) => ({ ...auction, hidename: 0 }));
    model().getAuctionByUid(outbid.id)!.hasOffer = true;
    // The message denies an offer for both lots. The first must keep the flag from the model, and
    // the second must get it because the player is its bidder.
    const list = [outbid, { ...leading, bidderId: me }].map((auction) => ({ ...auction, hasOffer: false }));
    model().onAuctionInfo({ auctions: list as ShownAuction[], deals: [] });
    expect(royal().map(({ hasOffer }) => hasOffer)).toEqual([true, true]);
    // A record with time 0 is as old as possible, and receive 0 means that it is still unclaimed.
    const old = { uid: 1, type: Outcome.Bought, time: 0, item: { id: 1, count: 1 }, price: 1, name: '', receive: 0 };
    const records = [...model().getRecordList()];
    model().initData({ shelf: [], records: [old] });
    expect(model().checkHaveReceiveRecordReward()).toBe(true);
    // Puts the real records back and then requests the real lists, because both were replaced for
    // this test.
    model().initData({ shelf: [], records });
    model().InitInfo();
  });

  test('one message can contain several auctions', async () => {
    // Lets the answer to the previous test's request arrive first, as it would otherwise overwrite
    // the changes made below.
    await playing.pass(1);
    const me = GameModules.ActorModel.actorID;
    const known = royal()
      .slice(0, 2)
      .map(({ id }) => model().getAuctionByUid(id)!);
    // Written straight into the model's records: the player is the bidder on one lot and the
    // seller of the other.
    Object.assign(known[0], { bidderId: me, hasOffer: true });
    Object.assign(known[1], { playerId: me });
    const change = (id: number, status = Status.Open) => ({
      ...{ id, status, bidderId: 'other', price: 99, time: 5 },
      ...{ hidename: 0 as const, bidderName: '' },
    });
    const tell = (list?: ReturnType<typeof change>[]) => model().onUpdateAuctionInfo({ list });
    const before = model().getDeals().length;
    // A single message sells the first lot and raises the second, and only the sold one may be
    // added to the deals.
    tell([change(known[0].id, Status.Sold), change(known[1].id)]);
    expect(model().getDeals()).toHaveLength(before + 1);
    expect(model().getDeals().at(-1)).toMatchObject({ id: known[0].id, hasOffer: true, price: 99 });
    // A late message about a lot that is already sold must not change its price, and one without a
    // list must do no harm. The price stays 99.
    tell([{ ...change(known[0].id), price: 5 }]);
    tell();
    expect(model().getAuctionByUid(known[0].id)!.price).toBe(99);
  });
});
