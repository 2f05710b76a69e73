/*
 * Tests the chat from the parsing of single lines up to the open window, against a simulated
 * server. One session is started for all tests; lines are pushed from the server, and time is then
 * passed by hand until the client has handled them. Because models and static fields live on
 * between tests, each test has to undo its mocks and its list of blocked players. The parsing
 * tests need no server and feed records straight into ChatData.
 */
import { beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { showThing } from '../../../sandbox/chat';
import { passersBy } from '../../../sandbox/map';
import { type Playing, startPlaying } from '../../../sandbox/testing/playing';
import { MessageCenter } from '../../core/bus/MessageCenter';
import { MessageDef } from '../../core/bus/MessageDef';
import { Share } from '../../core/ids';
import { featureEntries } from '../../core/modules/feature';
import { GameModules } from '../../core/modules/GameModules';
import { registry } from '../../core/modules/registry';
import { text } from '../../core/text/words';
import { TextEvent } from '../../engine';
import { platform } from '../../launcher/host/platform';
import { HttpLogic } from '../../net/http/HttpLogic';
import { isTextAllowed } from '../../net/http/textCheck';
import { tap } from '../../ui/testStage';
import type { ChatContentItem } from './bodies';
import { answeredWords, ChatData, Show } from './ChatData';
import type { ChatInfoCell } from './ChatInfoCell';
import { ChatPanel } from './ChatPanel';
import { sharedThing } from './kinds';
import type { Line } from './messages';
import { Channel, writeWish } from './rules';
import { ChatEntranceItem0, MainChatStrip } from './strip';
import { Tab } from './tabs';

const [ANN, BEN] = ['a'.repeat(24), 'b'.repeat(24)];
let playing: Playing;

beforeAll(async () => {
  // The random numbers are fixed, which makes every run the same.
  playing = await startPlaying({ random: () => 0.5 });
  // Lets every text pass; the tests about refusals replace this for their own duration.
  Object.assign(platform, { msgSecCheck: async () => true });
  await playing.gm('level 30');
  await playing.pass(3);
});

/**
 * Grows with each line, so no two lines made here share a time. The reply test finds its message
 * by time and player.
 */
let time = 0;
/**
 * Fields in `more` come last and replace the defaults, including the whole summary.
 */
const line = (content: string, dbid = ANN, more: Line = {}): Line => ({
  content,
  time: ++time,
  summary: { dbid, name: dbid === ANN ? '安' : '本', level: 5 },
  ...more,
});
/** Sends the client chat lines written by other players. */
const hear = (...data: Line[]) =>
  playing.server.step(playing.me.id, ({ push }) => {
    for (const one of data) push('chatLine', { channel: Channel.World, data: one });
  });
/**
 * An empty history for the world channel replaces the lines of the test before. Other channels are
 * not touched.
 */
const forget = () =>
  playing.server.step(playing.me.id, ({ push }) =>
    push('chatHistory', { channel: Channel.World, list: [], sysList: [] }),
  );

// Windows are closed first, so that none reacts to the emptied history in the next test.
beforeEach(async () => {
  GameModules.ViewManager.closeAllPopUp();
  forget();
  await playing.pass(0.6);
});

/**
 * World comes first in the list and is therefore the tab on which the window opens.
 */
const open = async (): Promise<ChatPanel> => {
  GameModules.ViewManager.open(ChatPanel, [{ type: Tab.World }, { type: Tab.Notices }]);
  await playing.pass(0.6);
  return GameModules.ViewManager.getView(ChatPanel)!;
};
/**
 * Parses a record without the server or the model, so blocking and limits play no part.
 */
const read = (record: object, tab: number = Tab.World): ChatData => {
  const data = new ChatData();
  data.disposeWorldChatData(record, tab);
  return data;
};
const flat = (runs: readonly { text: string }[] = []): string => runs.map(({ text }) => text).join('');

// Each case gives the raw content and the words expected on the screen. Values such as true, 12 or
// [1] are valid JSON but no records, so they stay as typed. No run may carry a style, even if the
// player wrote markup.
test.each([
  [
    'markup',
    '{"content":"<font size=99 color=#ff0000>大</font>|S:99&T:字|"}',
    '<font size=99 color=#ff0000>大</font>|S:99&T:字|',
  ],
  ['a value that is not a record', 'true', 'true'],
  ['a quoted text', '"hi"', '"hi"'],
  ['a list', '[1]', '[1]'],
  ['a number', '12', '12'],
  ['line breaks', 'a\n\n\nb', 'a b'],
  ['a record instead of a text', '{"content":{"a":1}}', ''],
])('invalid or formatted chat lines are shown as plain text: %s', (_, content, words) => {
  const { content: shown, textFlow } = read(line(content));
  expect([shown, textFlow.every(({ style }) => !style)]).toEqual([words, true]);
});

// Both names in a line are checked, the speaker's and that of the quoted player: 500 characters
// become 16.
test('long player names are shortened', () => {
  const summary = { dbid: ANN, name: '长'.repeat(500) };
  const { speaker, replyName } = read(line('一', ANN, { summary, replyContent: '二', replyName: '长'.repeat(500) }));
  expect([speaker.length, replyName.length]).toEqual([16, 16]);
});

// The name contains both notations, a tag with a link and a |C:…| section. It has to survive
// letter by letter as a run of its own, without any link in the notice.
test("markup in a player's name has no effect in notices", () => {
  const name = "<a href='event:Link_1'>|C:0xff0000&T:安|</a>";
  const { textFlow, content } = read({ sys: true, notice: { noticeId: 2, params: { 0: name, 1: '灵品' } } });
  expect(content).toContain(name);
  expect(textFlow.some(({ style }) => style?.href)).toBe(false);
  expect(textFlow.find(({ text }) => text === name)).toBeDefined();
});

// Value 1 must not slide into the place of the empty value 0: the quality still stands directly
// before the word for equipment.
test('a notice keeps its values in place if one of them is empty', () => {
  const { content } = read({ sys: true, notice: { noticeId: 2, params: { 0: '', 1: '灵品' } } });
  expect(content).toMatch(/^开启宝箱，得到一件灵品装备$/);
});

// Records are turned into JSON here, while strings go in unchanged, which allows content that is
// not a record at all.
test.each([
  ['a valid system', { systemId: 301 }, true],
  ['an unknown system', { systemId: -5 }, false],
  ['an empty text', '', false],
  ['a list instead of a record', '[]', false],
])('shared honours are shown only if they are valid: %s', (_, content, shown) => {
  const text = typeof content === 'string' ? content : JSON.stringify(content);
  expect(!!sharedThing(read(line(text, ANN, { msgType: Share.Glory })))).toBe(shown);
});

test('notices without values are shown', () => {
  expect(read({ sys: true, notice: { noticeId: 2, params: null } }).content).toContain('装备');
});

// A passer-by shares a wish, and the player answers it by its time and sender. The stored quote
// may contain the wish's markup; answeredWords has to return the bare wish.
test('a reply to a firework wish quotes it without its markup', async () => {
  const wish = { content: writeWish('岁岁平安', 0xffd700) };
  playing.server.step(playing.me.id, (context) =>
    showThing(context, passersBy(context, 1)[0], Channel.World, Share.Firework, wish),
  );
  await playing.pass(0.5);
  // The readable lines start with the newest, so the first one is the wish just shared.
  const [{ time, dbid, type }] = GameModules.ChatModel.getReadable(Tab.World);
  expect(type).toBe(Show.Firework);
  GameModules.ChatModel.sendWorldChat('同贺', Tab.World, { time, playerId: dbid });
  await playing.pass(0.5);
  const reply = GameModules.ChatModel.getReadable(Tab.World).find(({ isMe }) => isMe);
  expect(answeredWords(reply?.replyContent ?? '')).toBe('岁岁平安');
});

test('a call for help in the island war leads to the building', async () => {
  // Taken from the registry, because the class itself is imported only as a type.
  const cell = new (registry.get('ChatInfoCell')!)() as ChatInfoCell;
  cell.data = read({ ...line(''), islandBuildId: -1 }, Tab.Camp);
  const { content } = cell.itemGroup.children[0] as ChatContentItem;
  // Replaced so that the call is counted without opening the map.
  const open = vi.spyOn(GameModules.IslandSceneModel, 'openIslandMapView').mockReturnValue(undefined as never);
  // Imitates a tap on the link with the href that the text really carries.
  content.dispatchEventWith(TextEvent.LINK, false, content.textFlow[0].style!.href);
  expect(open).toHaveBeenCalledOnce();
  open.mockRestore();
});

// The 20 lines of the blocked player lie between the others. A preview that took the latest three
// lines first and removed the hidden ones afterwards would come out short.
test('lines of a blocked player are hidden, and others still appear', async () => {
  const { ChatModel: chat } = GameModules;
  chat.initData({ blocked: [BEN] });
  hear(line('一'), line('二'), ...Array.from({ length: 20 }, () => line('买金币', BEN)), line('三'), line('广告', BEN));
  await playing.pass(0.6);
  for (const isNews of [false, true]) {
    // Previews are listed from the newest: three lines give 三, 二, 一, and the news, limited to one,
    // only 三.
    const previews = chat.getFristChatInfo(Tab.World, isNews ? 1 : 3, isNews);
    expect(previews.map(({ textFlow }) => flat(textFlow))).toEqual(isNews ? ['三'] : ['三', '二', '一']);
  }
  expect(chat.getReadable(Tab.World)).toHaveLength(3);
  // The model outlives the test, so the block is lifted for the ones that follow.
  chat.initData({ blocked: [] });
});

// The strip is set up for the channel of all worlds, but the only line is in this world's channel.
// The window therefore has to open on the tab at index 1, with that single line in its list.
test('the preview on other screens opens the channel of its newest message', async () => {
  const strip = new ChatEntranceItem0();
  playing.stage.addChild(strip);
  strip.setData(Tab.AllWorlds, 3, true);
  hear(line('有人吗'));
  await playing.pass(0.6);
  strip.openChat();
  await playing.pass(0.6);
  const { chatList, childrenTabBar } = GameModules.ViewManager.getView(ChatPanel)!;
  expect([childrenTabBar.selectedIndex, chatList.dataProvider?.length]).toEqual([1, 1]);
  playing.stage.removeChild(strip);
});

// Needs a channel of all worlds without lines at the start. The reset between tests does not empty
// that channel, so no test placed before this one may push a line there.
test('the preview on the main screen shows this world while nobody speaks in the channel of all worlds', async () => {
  const strip = new MainChatStrip();
  playing.stage.addChild(strip);
  const shown = () => (strip.chatList.dataProvider!.getItemAt(0) as { textFlow: { text: string }[] }).textFlow[0].text;
  hear(line('有人吗'));
  await playing.pass(0.6);
  expect(shown()).toBe('有人吗');
  playing.server.step(playing.me.id, ({ push }) =>
    push('chatLine', { channel: Channel.AllWorlds, data: line('各界好') }),
  );
  await playing.pass(0.6);
  expect(shown()).toBe('各界好');
  playing.stage.removeChild(strip);
});

// Covers the waiting lines of ChatPanel: they are collected while the player reads back and join
// the list when the button is tapped.
test('ten new lines per second do not move the older ones on the screen, and none is lost', async () => {
  const panel = await open();
  hear(...Array.from({ length: 30 }, (_, i) => line(`早${i}`)));
  await playing.pass(1);
  // Far beyond the 30 px from which ChatPanel takes the player to be reading older lines.
  panel.chatList.setScroll(0, -600);
  await playing.pass(0.3);
  // Position on the screen, that is the row's y less the scroll offset. Comparing the visible rows
  // with their words shows both a shift and a swap.
  const places = () =>
    panel.chatList.children
      .filter(({ visible }) => visible)
      .map((cell) => [(cell as unknown as { data: ChatData }).data.content, cell.y - panel.chatList.scrollV]);
  const before = places();
  for (let i = 0; i < 40; i++) {
    hear(line(`新${i}`));
    await playing.pass(0.1);
  }
  await playing.pass(0.6);
  expect(places()).toEqual(before);
  expect(panel.newsBtn.visible).toBe(true);
  tap(panel.newsBtn);
  await playing.pass(0.3);
  const shown = panel.chatList.dataProvider!;
  const words = Array.from({ length: shown.length }, (_, i) => (shown.getItemAt(i) as ChatData).content);
  // The list is cut at 50: the 40 new lines fill the indexes 0 to 39, newest first, and the ten
  // latest old ones, 早29 to 早20, fill 40 to 49.
  expect([words.length, words[0], words[39], words[40], words[49]]).toEqual([50, '新39', '新0', '早29', '早20']);
  expect(panel.chatList.scrollV).toBe(0);
});

// The line enters the model just before the window opens, with no time passed between. The window
// loads it with the history, so the event that follows must not add it again.
test('a line received while the window opens is shown once', async () => {
  const { summary } = line('');
  GameModules.ChatModel.doGuildChatAdd({ record: { type: 2, uid: 1, time: 1, chatinfo: { str: '一', summary } } });
  GameModules.ViewManager.open(ChatPanel, [{ type: Tab.Guild }]);
  await playing.pass(0.6);
  expect(GameModules.ViewManager.getView(ChatPanel)!.chatList.dataProvider).toHaveLength(1);
});

// Three attempts: one the server refuses, one during which the player types on, and one left
// undisturbed. Only the last may empty the input.
test('text typed while a message is being sent is kept, and a refusal restores the message', async () => {
  const panel = await open();
  const type = (words: string) => {
    panel.input.text = words;
    panel.input.dispatchEventWith('change');
  };
  const mine = () => GameModules.ChatModel.getReadable(Tab.World).filter(({ isMe }) => isMe).length;
  // Makes the server turn the message down; the words must stay in the input.
  playing.server.trouble.chat = 4;
  type('你好');
  tap(panel.sendBtn);
  await playing.pass(2.5);
  expect([panel.input.text, mine()]).toEqual(['你好', 0]);
  playing.server.trouble = {};
  tap(panel.sendBtn);
  // The second tap falls into the running attempt and is ignored, so one message is counted below
  // and not two.
  tap(panel.sendBtn);
  type('你好吗');
  await playing.pass(2.5);
  expect([panel.input.text, mine()]).toEqual(['你好吗', 1]);
  // Moves the server's clock past the pause of two seconds between messages.
  playing.server.advance(3000);
  tap(panel.sendBtn);
  await playing.pass(2.5);
  expect([panel.input.text, mine()]).toEqual(['', 2]);
});

// Has three parts: editing the mention in the input, being mentioned while the window is closed,
// and being mentioned in a channel the player cannot open.
test('a mentioned player is notified, unless a letter of his name was deleted', async () => {
  const panel = await open();
  const { input } = panel;
  MessageCenter.ins().dispatchImmediate(MessageDef.CHAT_LONG_TOUCH, { playerId: ANN, name: '安' });
  expect(input.text).toBe('@安 ');
  input.text = '@安 在吗';
  input.dispatchEventWith('change');
  // The missing space damages the prefix, which removes the mention but keeps the words typed
  // after it.
  input.text = '@安在吗';
  input.dispatchEventWith('change');
  expect(input.text).toBe('在吗');

  GameModules.ViewManager.closeAllPopUp();
  // A line counts as a mention of the player if the record in its content carries his id.
  hear(line(JSON.stringify({ content: '来', playerId: playing.me.id, name: '我' })));
  await playing.pass(0.6);
  expect(GameModules.ChatModel.checkIsNotified()).toBe(true);
  // Opening the window on the tab of the mention clears it.
  await open();
  expect(GameModules.ChatModel.checkIsNotified()).toBe(false);

  // A beginner has no tab for the channel of all worlds.
  const isUnlocked = vi.spyOn(GameModules.UnlockSystem, 'isSystemUnlock').mockReturnValue(false);
  // A notification here could not be cleared by the player, as he has no tab to open for it.
  const data = line(JSON.stringify({ content: '来', playerId: playing.me.id, name: '我' }));
  playing.server.step(playing.me.id, ({ push }) => push('chatLine', { channel: Channel.AllWorlds, data }));
  await playing.pass(0.6);
  expect(GameModules.ChatModel.checkIsNotified()).toBe(false);
  isUnlocked.mockRestore();
});

// The line is visible at first, so the hint is hidden. After the block the window reloads its
// lists, finds nothing readable and has to show the hint, although the channel still holds a line.
test('a channel in which only a blocked player has written says that it is empty', async () => {
  hear(line('买金币', BEN));
  await playing.pass(0.6);
  const { emptyGr } = await open();
  expect(emptyGr.visible).toBe(false);
  GameModules.ChatModel.initData({ blocked: [BEN] });
  // Sent by hand and handled at once, so no time has to pass before the check.
  MessageCenter.ins().dispatchImmediate(MessageDef.CHAT_BLOCK_PLAYER_UPDATE);
  expect(emptyGr.visible).toBe(true);
  GameModules.ChatModel.initData({ blocked: [] });
});

// Length, first and last icon together show where a group begins and ends: 1 to 12 and 13 to 24.
test('each group of emojis shows only its own', async () => {
  const { emoji, emojiPanel } = await open();
  tap(emoji);
  const { childrenTabBar: tabs, emojiList: list } = emojiPanel;
  const shown = [0, 1].map((tab) => {
    tap(tabs.getElementAt(tab)!);
    const { length } = list.dataProvider!;
    return [length, list.dataProvider!.getItemAt(0).icon, list.dataProvider!.getItemAt(length - 1).icon];
  });
  expect(shown).toEqual([
    [12, 'emoji_1', 'emoji_12'],
    [12, 'emoji_13', 'emoji_24'],
  ]);
});

test('every type of shared content has a preview text', () => {
  const news = featureEntries('shares').map(([, { news }]) => text(news));
  // Guards the next check, which would also succeed on an empty list.
  expect(news.length).toBeGreaterThan(8);
  // A brace would be a placeholder that no one fills in, since these texts are used without
  // values.
  expect(news.filter((words) => !words || words.includes('{'))).toEqual([]);
});

/**
 * Lets the account server answer once with a refusal and its own reason, then asks through the
 * real isTextAllowed.
 */
const askServer = (): Promise<boolean> => {
  vi.spyOn(HttpLogic.getInst(), 'msgSecCheck').mockResolvedValueOnce({ iResult: 3, strMsgTxt: '请重新登录' } as never);
  return isTextAllowed('坏话');
};

// Each case pairs an answer of the host's check with the one tip the player should see. A check
// that fails and one that never ends lead to the same words.
test.each([
  ['refuses his message', async () => false, '内容里有不合适的词语'],
  ['is that of the account server, which names a reason', askServer, '请重新登录'],
  ['fails', () => Promise.reject(new Error('no connection')), '网络连接失败，请稍后再试'],
  ['never answers', () => new Promise(() => {}), '网络连接失败，请稍后再试'],
])("the player is told why his message is not sent if the host's text check %s", async (_what, answer, words) => {
  const panel = await open();
  const tips = vi.spyOn(GameModules.UserTips, 'showTips');
  const check = vi.spyOn(platform, 'msgSecCheck').mockImplementation(answer);
  // The time of the last message is static and survives from earlier tests; without the reset, the
  // pause between messages could refuse this one first.
  ChatPanel.getTime = 0;
  panel.input.text = '坏话';
  panel.input.dispatchEventWith('change');
  tap(panel.sendBtn);
  await playing.pass(0.5);
  // Only a check that gives no answer has shown no tip by now. It gets ten more seconds, and then
  // a second tap, which must not add another tip.
  if (!tips.mock.calls.length) {
    await playing.pass(10);
    tap(panel.sendBtn);
    await playing.pass(2);
  }
  expect(tips.mock.calls).toEqual([[words]]);
  check.mockRestore();
  tips.mockRestore();
});

// Title, camp and kung-fu icon share a place beside the name, so only one of them may be visible.
test("a title or a camp replaces the icon of the sender's kung-fu", async () => {
  const panel = await open();
  const summary = { dbid: ANN, name: '安', level: 5, kungfuId: 1 };
  hear(line('一', ANN, { summary }), line('二', ANN, { summary: { ...summary, title: 10_101 } }));
  await playing.pass(0.6);
  // The order of the children need not be that of the list. Sorted by index, the newest line comes
  // first, which is the one with the title.
  const cells = [...(panel.chatList.children as ChatInfoCell[])].sort((a, b) => a.itemIndex - b.itemIndex);
  expect(cells.map(({ playerName, titleItem }) => [playerName.jobGroup.visible, titleItem.visible])).toEqual([
    [false, true],
    [true, false],
  ]);
  const camp = vi.spyOn(GameModules.IslandModel, 'camp', 'get').mockReturnValue(1);
  const [, cell] = cells;
  // Assigning the data draws the cell again, now with the sender's camp. The drawing is finished
  // when the mock is removed, so the check can follow it.
  cell.data = Object.assign(cell.data, { islandCamp: 1 });
  camp.mockRestore();
  expect([cell.playerName.jobGroup.visible, cell.labCamp.visible]).toEqual([false, true]);
});
