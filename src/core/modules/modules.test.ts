/*
 * Tests how models are created and driven through `GameModules`, and how systems send requests and
 * receive answers through the shared `server`. In the request tests a fake link stores the
 * arguments of each request, and the test plays the other side by calling the stored callbacks.
 * Time passes only through `frame.advance`. The module list, the registry and the server link are
 * shared state, so the test of the time before the connection has to run before the group that
 * connects in `beforeEach`.
 */
import { afterAll, afterEach, beforeEach, describe, expect, test, vi } from 'vitest';
import { frame } from '../../engine';
import { afterReply } from '../records/PendingRequests';
import { RepeatRpcBlockModel } from '../records/RepeatRpcBlockModel';
import { BaseClass } from './BaseClass';
import { BaseSystem, OfferAttrSystem } from './BaseSystem';
import { GameModules } from './GameModules';
import { registry } from './registry';
import { type Handler, type ServerLink, server } from './server';

const told: string[] = [];
/**
 * Reading also empties the list, so each check sees only the calls made since the previous one.
 */
const heard = () => told.splice(0).join(' ');

class Told extends BaseSystem {
  protected override Init = () => void told.push(`${registry.nameOf(this)}.Init`);
  override OnDayTimer = () => void told.push(`${registry.nameOf(this)}.day`);
}

afterEach(() => {
  // Emptied in place because the array is shared. Systems left in it would also be called by the
  // next test.
  GameModules.AllModule.length = 0;
  vi.restoreAllMocks();
});

test('each class has its own instance, which is the last one created', () => {
  class Manager extends BaseClass {}
  class Special extends Manager {}
  const manager = Manager.ins();
  expect(Special.ins()).toBeInstanceOf(Special);
  // Creating the instance of the subclass must not replace that of its parent class.
  expect(Manager.ins()).toBe(manager);
  const newer = new Manager();
  expect(Manager.ins()).toBe(newer);
});

test('models are created in order; a failing or missing one does not affect the others', () => {
  const error = vi.spyOn(console, 'error').mockImplementation(() => {});
  const warn = vi.spyOn(console, 'warn').mockImplementation(() => {});
  class PetModel extends Told {}
  class ItemModel extends Told {}
  class MailModel extends Told {
    /**
     * Fails after `super()`, when the base constructor has already run. That is why this model
     * still hears the day timer below although `GameModules.MailModel` stays undefined.
     */
    constructor() {
      super();
      throw new Error('broken');
    }
  }
  class UserTips extends BaseClass {}
  const tips = UserTips.ins();
  // Pet comes before Item here, but the calls below come in the order Item, Mail, Pet, so the
  // order does not depend on how classes are registered.
  registry.add({ PetModel, MailModel, ItemModel, UserTips });
  GameModules.initModule();

  expect([GameModules.ItemModel, GameModules.PetModel]).toEqual([ItemModel.ins(), PetModel.ins()]);
  expect(GameModules.UserTips).toBe(tips);
  // The two are undefined for different reasons: one threw, which logs the error, and the other
  // has no registered class, which only logs a warning.
  expect([GameModules.MailModel, GameModules.IslandModel]).toEqual([undefined, undefined]);
  expect(error).toHaveBeenCalledOnce();
  expect(warn.mock.calls.flat().join()).toContain('IslandModel');

  GameModules.OnDayTimer();
  expect(heard()).toBe('ItemModel.day MailModel.day PetModel.day');
  GameModules.InitConfig();
  // The second call must add nothing: each `Init` is heard once below.
  GameModules.InitConfig();
  expect(heard()).toBe('ItemModel.Init MailModel.Init PetModel.Init');
});

test('an error in one system does not stop the update of the others', () => {
  const error = vi.spyOn(console, 'error').mockImplementation(() => {});
  class Broken extends BaseSystem {
    override OnSocketClose(): void {
      throw new Error('broken');
    }
  }
  class Fine extends BaseSystem {
    override OnSocketClose = vi.fn();
  }
  // Created before `Fine`, so that the error comes before the other system's turn.
  new Broken();
  const fine = new Fine();
  GameModules.OnSocketClose();
  expect(fine.OnSocketClose).toHaveBeenCalledOnce();
  expect(error).toHaveBeenCalledOnce();
});

test('attributes are computed when they are read after a change', () => {
  class Gems extends OfferAttrSystem<{ attack: number }> {
    level = 1;
    protected override calculateAllAttrs = () => ({ attack: this.level * 10 });
  }
  const gems = new Gems();
  const first = gems.getAttrCache();
  gems.level = 2;
  // The level has changed, but without `setNeedRefresh` the same cached object is returned.
  expect(gems.getAttrCache()).toBe(first);
  gems.setNeedRefresh();
  // The refresh builds a new object, so the attributes read earlier still say 10.
  expect([first, gems.getAttrCache()]).toEqual([{ attack: 10 }, { attack: 20 }]);
});

test('pushes registered before the connection exists are received; requests fail until it is open', () => {
  class Mails extends BaseSystem {
    texts: string[] = [];
    constructor() {
      super();
      // The method is passed unbound. It finds `this.texts` only because the link binds it to the
      // owner registered with it.
      this.regNetMsg(7, this.onMail);
    }
    private onMail({ text }: { text: string }): void {
      this.texts.push(text);
    }
  }
  const mails = new Mails();
  const failed = vi.fn();
  // Without a link, `server.Rpc` calls the error callback at once instead of storing the request
  // as it does handlers.
  mails.Rpc(8, {}, undefined, failed);
  expect(failed).toHaveBeenCalledOnce();

  const handlers = new Map<number, Handler>();
  const link: Partial<ServerLink> = {
    AddHandler: (id, handler, owner) => handlers.set(id, handler.bind(owner)),
  };
  // Passes on the stored registrations before it returns, so handler 7 is in the map on the next
  // line.
  server.connectThrough(link as ServerLink);
  handlers.get(7)!({ text: 'hello' });
  expect(mails.texts).toEqual(['hello']);
});

describe('a request that can be refused', () => {
  // The positions used below are 0 id, 1 fields, 2 result callback, 3 owner, 4 error callback and
  // 5 callback for a request without a reply.
  type Sent = Parameters<ServerLink['Rpc']>;
  const sent: Sent[] = [];
  const tips = { showTips: vi.fn(), showTipsByLangId: vi.fn() };
  const [done, failed] = [vi.fn(), vi.fn()];
  let shop: BaseSystem;
  // Replies to the latest request. The request stays in `sent`, so a test can answer it again or
  // late.
  const answer = (reply: object) => {
    const [, , onResult, owner] = sent.at(-1)!;
    onResult!.call(owner, reply);
  };
  beforeEach(() => {
    vi.clearAllMocks();
    sent.length = 0;
    server.connectThrough({ AddHandler: () => {}, Rpc: (...request: Sent) => sent.push(request) } as never);
    // A new block model for each test, so that a request left unanswered by one test does not
    // block the next.
    Object.assign(GameModules, { UserTips: tips, RepeatRpcBlockModel: new RepeatRpcBlockModel() });
    shop = new BaseSystem();
  });
  afterAll(() => void Object.assign(GameModules, { UserTips: undefined }));

  // `said` lists the expected calls of `showTips`, then those of `showTipsByLangId`. The request
  // maps result 2 to text 77, so result 3 shows nothing but still counts as a refusal.
  test.each<[what: string, end: () => void, said: unknown[]]>([
    ['a refusal with a text', () => answer({ result: 2 }), [[], [[77]]]],
    ['a refusal without a text', () => answer({ result: 3 }), [[], []]],
    ['an error', () => sent[0][4]!.call(shop, { msg: 'not yet' }), [[['not yet']], []]],
    ['a lost connection', () => sent[0][5]!('lost'), [[], []]],
    ['a missing reply', () => sent[0][5]!('silent'), [[], [[30030072]]]],
  ])('calls the error callback after %s and shows the reason', (_what, end, said) => {
    shop.ask(1200, { id: 1, count: 1 }, { 2: 77 }, done, failed);
    end();
    expect([done.mock.calls, failed.mock.calls.length]).toEqual([[], 1]);
    expect([tips.showTips.mock.calls, tips.showTipsByLangId.mock.calls]).toEqual(said);
  });

  test('is answered once; a late answer counts unless the connection was lost', () => {
    shop.ask(1200, { id: 1, count: 1 }, {}, done, failed);
    answer({ result: 0, id: 1 });
    expect([done.mock.calls, failed.mock.calls]).toEqual([[[{ result: 0, id: 1 }]], []]);
    // `done` has been called once so far. The late answer after a lost connection is ignored, so
    // the count stays at 1; the one after a timeout raises it to 2.
    for (const [why, times] of [
      ['lost', 1],
      ['silent', 2],
    ] as const) {
      shop.ask(1200, { id: 1, count: 1 }, {}, done, failed);
      sent.at(-1)![5]!(why);
      answer({ id: 1 });
      expect(done).toHaveBeenCalledTimes(times);
    }
    // With null instead of a text map, a result other than 0 is no refusal and reaches `done`.
    shop.ask(3003, { index: 1 }, null, done, failed);
    answer({ result: 1 });
    expect(done).toHaveBeenLastCalledWith({ result: 1 });
  });

  test('can be blocked from being repeated before its answer', () => {
    const ask = () => shop.askOnce(3301, { uid: 1, slot: 1 }, {}, done, failed);
    // The second call is blocked by the first; message 3601 has its own block.
    expect([ask(), ask(), shop.askOnce(3601, { id: 1 })]).toEqual([true, false, true]);
    // A lost connection ends the block as well, or the request could not be sent again.
    sent[0][5]!('lost');
    expect([failed.mock.calls.length, ask(), ask()]).toEqual([1, true, false]);
    answer({});
    expect([done.mock.calls.length, ask()]).toEqual([1, true]);
  });

  test('about one row does not block the other rows', () => {
    const ask = (id: number) => shop.askPerRow(3601, { id }, {}, done);
    expect([ask(1), ask(1), ask(2)]).toEqual([true, false, true]);
    // Answers the latest request, which is row 2, so row 1 stays blocked.
    answer({});
    expect([ask(1), ask(2)]).toEqual([false, true]);
  });

  test('remembers quick taps that depend on its reply, until it is refused', () => {
    let level = 1;
    const raise = (): void => {
      if (level < 4) shop.askOnce(3301, { uid: 1, slot: level + 1 }, {}, () => void level++);
    };
    // The first tap sends slot 2 at once and the other four wait. Each reply raises the level
    // before the next tap runs, which gives slots 3 and 4. The last two taps then find level 4 and
    // send nothing.
    for (let taps = 0; taps < 5; taps++) afterReply(3301, raise);
    for (let replies = 0; replies < 3; replies++) {
      answer({});
      frame.advance(20);
    }
    expect([level, sent.map(([, fields]) => (fields as { slot: number }).slot)]).toEqual([4, [2, 3, 4]]);
    level = 1;
    for (let taps = 0; taps < 3; taps++) afterReply(3301, raise);
    // The refusal drops the two waiting taps, so only one request joins the three sent before.
    answer({ result: 1 });
    frame.advance(20);
    expect(sent).toHaveLength(4);
  });

  test('may stay without a reply, or get an empty one, if only its push counts', () => {
    const ask = () => shop.askOnce(3601, { id: 1 }, {}, undefined, failed);
    expect([ask(), ask()]).toEqual([true, false]);
    // Without a success callback the block also ends with time: it is still there after 900 and
    // gone after 1100.
    frame.advance(1100);
    expect(ask()).toBe(true);
    // An error callback without data ends the block but does not count as a failure.
    sent[1][4]!.call(shop, undefined);
    expect([ask(), failed.mock.calls]).toEqual([true, []]);
    sent[2][5]!('silent');
    expect(ask()).toBe(true);
    frame.advance(900);
    answer({});
    expect(ask()).toBe(true);
    // 1100 have now passed since the answered request, but only 200 since the one that holds the
    // block.
    frame.advance(200);
    expect(ask(), 'the timer of the answered request does not unlock the next one').toBe(false);
    frame.advance(900);
    expect(ask()).toBe(true);
    // The second to last request has already run out of time, so its reply must not touch the
    // block of the newer one.
    sent.at(-2)![2]!.call(shop, {});
    expect(ask(), 'nor does a late reply').toBe(false);
    sent[0][4]!.call(shop, { msg: 'not yet' });
    expect([failed.mock.calls, tips.showTipsByLangId.mock.calls]).toEqual([[['silent'], ['refused']], []]);
  });
});
