/*
 * Plays the mail feature against the sandbox server in one session that all tests share.
 * `beforeEach` empties the letters on both sides, `write` sends new ones, and `playing.pass` lets
 * time go by until pushes and replies have arrived. Items carry over from test to test, so the
 * tests compare the jade before and after instead of expecting a fixed sum.
 */
import { beforeAll, beforeEach, expect, test, vi } from 'vitest';
import type { Feature } from '../../../sandbox/core/Feature';
import { sendLetter } from '../../../sandbox/mail';
import { type Playing, startPlaying } from '../../../sandbox/testing/playing';
import { Item } from '../../core/ids';
import { GameModules } from '../../core/modules/GameModules';
import { registry } from '../../core/modules/registry';
import { text } from '../../core/text/words';
import { openWindow } from '../../ui/windows';
import type { MailContentPanel, MailItem } from '.';
import { MAIL_LIFETIME_SECONDS } from './rules';

const PET = 25_024;
const PETS_FULL = 30032322; // 灵宠栏已满，请先整理
type Words = Parameters<typeof sendLetter>[1];

/** A test item whose count is limited by `free`, the number of free places. */
const HORSE = { id: 990_001, count: 1, type: 990 };
/**
 * Read by `stables` at each arrival, so a test can set it at any time before the claim.
 */
let free = 0;
/**
 * A refused arrival lowers `free` as well: from 1, the first horse gets in and leaves 0, the
 * second is refused and leaves -1. That is why `beforeEach` sets it anew.
 */
const stables: Feature = {
  arrivals: { [HORSE.type]: (_context, id) => (free-- > 0 ? { swords: [{ id }] } : undefined) },
};

let playing: Playing;
beforeAll(async () => {
  playing = await startPlaying();
  playing.server.features.push(stables);
  const { AssetsConfig } = playing.server.tables as { AssetsConfig: Record<number, object> };
  // The row copies that of jade but has its own type, because `arrivals` is keyed by type and jade
  // itself must stay unlimited.
  AssetsConfig[HORSE.id] = { ...AssetsConfig[Item.Jade], id: HORSE.id, type: HORSE.type };
});

const { id: horse, count } = HORSE;
const mails = () => GameModules.MailModel.mailData;
const letter = () => GameModules.ViewManager.getView(registry.get('MailContentPanel')!) as MailContentPanel;
const jade = () => playing.me.items[Item.Jade];
const waits = () => registry.get('MailModel')!.checkMailRedPoint();
async function write(...letters: Words[]): Promise<void> {
  // All letters go out in one step, in the order of the arguments, so the last one is the newest
  // and comes first in `mails()`.
  playing.server.step(playing.me.id, (context) => {
    for (const letter of letters) sendLetter(context, letter);
  });
  await playing.pass(0.4);
}
beforeEach(async () => {
  free = 0;
  // A test that fails halfway would otherwise leave its fault switched on for the next one.
  playing.server.trouble = {};
  playing.me.mail.letters = [];
  playing.server.step(playing.me.id, ({ push }) => push('mails', { mails: [] }));
  await playing.pass(0.4);
});

test('an attachment is delivered once, however often the player claims it', async () => {
  const before = jade();
  await write({ title: '一', goods: [{ id: Item.Jade, count: 5 }] });
  expect(waits()).toBe(true);
  const { MailModel: model } = GameModules;
  const [{ handle }] = mails();
  model.sendMailGetReward([handle]);
  // Comes before the first reply, so the model should ignore it.
  model.sendMailGetReward([handle]);
  model.doAllReward();
  // Calls `Rpc` directly instead of `sendMailGetReward`, with one handle twice and another that
  // isn't from the list. The jade must still grow by 5 only.
  model.Rpc(64_211, { handles: [handle, handle, 999] });
  await playing.pass(1);
  expect([jade() - before, mails()[0].receive, waits()]).toEqual([5, 1, false]);
});

test('attachments without room stay in their letter, which cannot be deleted', async () => {
  const goods = [
    { id: Item.Jade, count: 5 },
    { id: horse, count },
  ];
  await write({ title: '一', goods }, { title: '二', goods: [{ id: horse, count }] }, { title: '三' });
  const before = jade();
  // The oldest letter is served first: '一' gives its 5 jade and takes the only place for a horse,
  // so the horse of '二' has to stay.
  free = 1;
  GameModules.MailModel.doAllReward();
  await playing.pass(1);
  // Gives the remaining items for a letter with unclaimed goods, otherwise `false`.
  const left = () => mails().map(({ title, holdsGifts, item }) => [title, holdsGifts && item]);
  expect([jade() - before, left()]).toEqual([
    5,
    [
      ['三', false],
      ['二', [{ id: horse, count }]],
      ['一', false],
    ],
  ]);
  GameModules.MailModel.doAllDelece();
  // The button skips '二' by itself; this call names all remaining letters, so the server has to
  // refuse that one.
  GameModules.MailModel.Rpc(64_212, { handles: mails().map(({ handle }) => handle) });
  await playing.pass(1);
  expect(left()).toEqual([['二', [{ id: horse, count }]]]);
});

test('who takes everything reads which place is full', async () => {
  const tips = vi.spyOn(GameModules.UserTips, 'showTips');
  await playing.gm('level 20');
  // More pets than the player has places for, so some remain in the letter after the first claim.
  await write({ title: '一', goods: [{ id: PET, count: 100 }] });
  // At first, as many pets as possible leave the letter.
  for (let i = 0; i < 2; i++) {
    GameModules.MailModel.doAllReward();
    await playing.pass(1);
  }
  // The last tip must name the full store and not be the general message, and the red dot must
  // stay on.
  expect([tips.mock.lastCall, waits()]).toEqual([[text(PETS_FULL)], true]);
  // A spy left in place would pass its recorded calls on to the later test that counts tips.
  tips.mockRestore();
});

test("an attachment counts as claimed only after the server's answer", async () => {
  await write({ title: '一', goods: [{ id: Item.Jade, count: 5 }] });
  const before = jade();
  openWindow('MailContentPanel', mails()[0]);
  await playing.pass(1);
  const panel = letter();
  // Covers both a refusal and a missing answer. The long wait lets the open request end, since
  // another claim would be ignored until then.
  for (const fault of ['refused', 'silent'] as const) {
    playing.server.trouble = { takeMail: fault };
    GameModules.MailModel.sendMailGetReward([mails()[0].handle]);
    await playing.pass(20);
    // `fault` stands on both sides only so that a failure shows which case it was.
    expect([fault, mails()[0].receive, panel.receiveBtn.enabled]).toEqual([fault, 0, true]);
  }
  playing.server.trouble = {};
  GameModules.MailModel.sendMailGetReward([mails()[0].handle]);
  await playing.pass(1);
  // The panel was opened before the claim and is never reopened, so this also proves that it
  // follows its mail.
  expect([jade() - before, panel.receiveBtn.enabled]).toEqual([5, false]);
});

test('claimed attachments are marked without a push from the server, and nobody is told that items are left', async () => {
  await write({ title: '一', goods: [{ id: Item.Jade, count: 5 }] });
  const told = vi.spyOn(GameModules.UserTips, 'showTips');
  const { MailModel: model } = GameModules;
  const inner = model as unknown as { read(letter: { handle: number }): unknown };
  // Returns the known mail without applying the letter, so pushes can't change it and only `mark`
  // can set `receive`.
  const handler = vi
    .spyOn(inner, 'read')
    .mockImplementation(({ handle }) => mails().find((one) => one.handle === handle));
  model.sendMailGetReward([mails()[0].handle]);
  await playing.pass(1);
  handler.mockRestore();
  expect([mails()[0].receive, waits(), told.mock.calls.length]).toEqual([1, false, 0]);
});

test('after two weeks unclaimed attachments are delivered automatically, also to offline players', async () => {
  await write(
    {
      title: '一',
      goods: [
        { id: Item.Jade, count: 5 },
        { id: horse, count },
      ],
    },
    { title: '二', goods: [{ id: Item.Jade, count: 3 }] },
  );
  const before = jade();
  // Goes one second beyond the lifetime, which is converted to milliseconds here.
  playing.server.advance(MAIL_LIFETIME_SECONDS * 1000 + 1000);
  await write({ title: '新' });
  await playing.pass(2);
  // The 5 jade of the first letter and the 3 of the second.
  expect(jade() - before).toBe(8);
  const list = playing.me.mail.letters.find(({ templateId }) => templateId === 3)?.rewardData;
  expect(list, 'what was delivered, with its sum').toEqual([{ id: Item.Jade, count: 8 }]);
  // `free` is 0, so the horse could not be delivered and must remain in a letter that is still
  // unclaimed.
  const kept = playing.me.mail.letters.filter(({ receive, rewardData }) => !receive && rewardData?.length);
  expect(kept.map(({ rewardData }) => rewardData)).toContainEqual([{ id: horse, count }]);
  expect(mails().map(({ title }) => title)).not.toContain('二');
});

test('markup in names in letters is shown as text', async () => {
  Object.assign(GameModules.Config.MailTemplateConfig!, { 9: { title: 0, content: 30_080_113, sender: 0 } });
  // The value holds both a tag and a placeholder: neither may be interpreted when it is put into
  // the text.
  await write({ templateId: 9, params: ['<font size=99>{1}</font>'] });
  openWindow('MailContentPanel', mails()[0]);
  await playing.pass(1);
  // `text` is read after parsing, so the tags are found there only if they were escaped.
  expect(letter().content.text).toContain('<font size=99>{1}</font>');
});

test('only titles above the maximum length are shortened', () => {
  const cell = new (registry.get('MailItem')!)() as MailItem;
  // Titles of 11 and 12 characters, on either side of the limit.
  const shown = ['一二三四五六七八九十一', '一二三四五六七八九十一二'].map((title) => {
    cell.data = Object.assign(new (registry.get('MailData')!)(), { title });
    return cell.nameLabel.text;
  });
  expect(shown).toEqual(['一二三四五六七八九十一', '一二三四五六七八九十..']);
});
