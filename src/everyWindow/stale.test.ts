import { expect, test, vi } from 'vitest';
import { countOf, give } from '../../sandbox/items/counts';
import { findDisturbed, findStale, type Happening } from '../../sandbox/testing/stale';
import { visits } from '../../sandbox/testing/visits';
import { Item } from '../core/ids';
import { GameModules } from '../core/modules/GameModules';
import { FarmItem } from '../modes/land/rules';
import { SocketClient } from '../net/socket/SocketClient';
import { MonthIdList } from '../shop/shop/rows';

const PLENTY = 1_000_000;
/** Game time is 8 hours ahead. */
const [DAY, ZONE] = [86_400_000, 28_800_000];

/** Sets the number of every ordinary item. */
function stock(count: number): void {
  const { server, me } = visits.playing;
  const rows = GameModules.Config.AssetsConfig ?? {};
  const isMade = (id: number) => server.features.some(({ arrivals }) => arrivals?.[rows[id]?.type ?? 0]);
  const ids = Object.keys(rows).map(Number);
  const things = ids.filter((id) => id > 0 && id !== Item.Experience && id !== FarmItem.Experience && !isMade(id));
  server.step(me.id, (context) => {
    give(
      context,
      things.map((id) => ({ id, count: count - countOf(context, id) })),
    );
  });
}

/** Runs lines of the GM console at once. */
function command(...lines: string[]): void {
  const { server, me } = visits.playing;
  const known = Object.assign({}, ...server.features.map(({ gm, openGm }) => ({ ...gm, ...openGm })));
  for (const line of lines) {
    const [word, ...rest] = line.split(' ');
    server.attempt(me.id, (context) => known[word](context, ...rest));
  }
}
const events = (word: string): void =>
  command(...Object.keys(GameModules.Config.ActivityConfig ?? {}).map((id) => `event ${id} ${word}`));

function expireCards(): void {
  const { server, me } = visits.playing;
  server.step(me.id, ({ player, now, push }) => {
    for (const id of MonthIdList) player.cards[id] = { expireTime: now - DAY, claimTime: 0 };
    push('privilegeCards', { cards: player.cards });
  });
}

const happenings: Record<string, Happening> = {
  'the player gets items, a level and cards': {
    before() {
      stock(0);
      command('level 50');
      expireCards();
    },
    happen() {
      stock(PLENTY);
      command('level 60', ...MonthIdList.map((id) => `rechargeself ${id}`));
    },
  },
  'the events end': { before: () => events('on 7'), happen: () => events('off') },
  'the connection returns': {
    before: () => stock(0),
    async happen() {
      visits.playing.server.game.connectionOf(visits.playing.me)!.close();
      await visits.pass(1);
      stock(PLENTY);
      SocketClient.ins().connect('127.0.0.1:1');
      await visits.pass(3);
    },
  },
  midnight: {
    usesWindows: true,
    before() {
      events('on 7');
      stock(PLENTY);
    },
    async happen() {
      vi.setSystemTime(Math.ceil((Date.now() + ZONE) / DAY) * DAY - ZONE - 1000);
      await visits.pass(3);
    },
  },
};

/** Pages that may differ from a fresh opening, by window and index. */
const EXCEPTIONS = [
  // Other players act meanwhile, or a game goes on.
  /^(AllianceApplyFor|CrossRival(Entrance|Rank)|CuriosMainWin 2|DoubleTowerBattle|DungeonBossRank|Island(?!Shop)|MainPanel|RotateKnife|SwordParadiseReward|TopCombatMain)/,
  /^(FishKingRank|KnifeRewardMain|KnifeShowSpReward|NewYear(DriveAway|Rank)|VortexFishActivityPop)/,
  // Its rewards roll past.
  /^KingTreasuryPanel/,
  // The samples prepare something else for each opening.
  /^(AllianceGuildBattle|ClimbingTowerReplace|Dungeon(PKSettlement|PkValueWash)|GetReward|GuildBattle|LimitPackage)/,
  /^(MailContent|RebornSimBag|VortexFishActivityGame)/,
  // These show something as it was when they opened: a catch, a reward, a comparison, another player.
  /^(CuriosNewCard|Equip(Matrix|Replace)|FishInfo|FishReward|LuckyTurntableTips|OtherPlayerInfo|SecretTreasureResult|ShowTotalAttr)/,
  // These open with a selection that depends on the player's items or the day.
  /^(CuriosDecompose|FishHandBookMainView 0|FishRodMainWin 0|SecretTreasureMain)/,
  // These belong to the login.
  /^(Loading|NoticeMain|ServerUI)/,
  // These stay open after their event.
  /^(AlchemyMainWin 1|SeasonalDrawChance)/,
];
/** Further ones with a selected row. */
const ROW_EXCEPTIONS = [
  // The tap reads a letter, and new letters arrive above it.
  /^MailPanel/,
  // The selected product is gone on the next day.
  /^MooncakeMakingPanel/,
  // Without items, the tap selects nothing or a smaller number.
  /^(ArtifactQuenchRefresh|LandSpeedUp|RealmPropChoose)/,
  // Returns to its first gift after each payment.
  /^FishLimitPopupPackage/,
];
const exceptions = process.env.ROW ? [...EXCEPTIONS, ...ROW_EXCEPTIONS] : EXCEPTIONS;
const isException = (page: string): boolean => exceptions.some((exception) => exception.test(page));

/** Windows of events in which something can still be claimed, read or exchanged after the end. */
const STAYS =
  /^(BountyWelfare|BoxDraw(ChangeInfo|Main|StageRewards)|KingTreasury|MonthBlessMain|NewYearMain|PagodaGetReward|SecretTreasure(Forecast|Main|Reward))/;

test('the windows of an event close at its end', async () => {
  const isOfEvent = (window: string) => 'claimOne' in visits.classOf(window).prototype;
  const windows = visits.allWindows().filter((window) => isOfEvent(window) && !STAYS.test(window));
  events('on 7');
  await visits.pass(1);
  for (const window of windows)
    GameModules.ViewManager.open(visits.classOf(window), ...((await visits.argumentsOf(window)) ?? []));
  await visits.pass(1);
  expect(visits.open().length, 'nearly all have opened').toBeGreaterThanOrEqual(0.9 * windows.length);
  events('off');
  await visits.pass(4);
  expect(visits.open().filter(isOfEvent)).toEqual([]);
  GameModules.ViewManager.closeAll();
});

test('arriving items disturb nobody who selects, scrolls, types or watches', async () => {
  stock(PLENTY);
  const windows = ['BagView', 'CommonSellItemPanel', 'CuriosMainWin', 'PetMainView', 'TempleShopPanel'];
  const arrive = () =>
    visits.playing.server.step(visits.playing.me.id, (context) => give(context, [{ id: Item.Jade, count: 1 }]));
  expect(await findDisturbed(windows, arrive)).toEqual([]);
});

/** Each event takes at least a minute, so the others run only on demand: `EVENT=midnight ROW=1 WINDOW=PetMainView ./test src/everyWindow/stale.test.ts`. */
const { EVENT = 'the player gets items, a level and cards' } = process.env;

test(`no window shows old values after: ${EVENT}`, async () => {
  expect(await findStale(happenings[EVENT], isException)).toEqual([]);
}, 3_600_000);
