/*
 * Turns the body of a request into a packed reply. `answer` unpacks the bytes, `reply` picks a
 * handler by message id, and the result is packed again. The constructor collects the handlers of
 * the features in two maps, one for messages that need no login and one for those that get the
 * account. Damaged data makes `answer` reject, while an error in a handler becomes a reply with
 * `ret` 1.
 */
import { inflateAtMost } from '../../src/launcher/zlib';
import { packReply, unpackMessage } from '../../src/net/protocol/envelope';
import { HttpId, type HttpName } from '../../src/net/protocol/messages';
import { type Feature, type Fields, type HttpHandler, Refusal } from './Feature';
import { fieldsOf } from './fields';
import { BUSY, MOST_BYTES } from './Game';
import { withoutEmpties } from './lean';
import { Paces } from './Pace';
import type { Account } from './records';
import type { Server } from './Server';
import { faultOf } from './trouble';

type Bytes = Uint8Array<ArrayBuffer>;

const NAMES = Object.fromEntries(Object.entries(HttpId).map(([name, id]) => [id, name])) as Record<number, HttpName>;
const TOO_FAST = '操作太频繁，请稍后再试';

/** The numbered messages of the account server. */
export class HttpMessages {
  private readonly open = new Map<number, HttpHandler<undefined>>();
  private readonly handlers = new Map<number, HttpHandler<Account>>();
  /** Request limits by address for clients without a login, and by account. */
  private readonly strangers = new Paces<string>(500, 20);
  /**
   * An account can send 100 requests at once and then regains one every 200 ms.
   */
  private readonly paces = new Paces<number>(100, 5);

  constructor(
    private readonly server: Server,
    features: Record<string, Feature>,
  ) {
    for (const { http = {}, openHttp = {} } of Object.values(features)) {
      for (const [name, handler] of Object.entries(http)) this.handlers.set(HttpId[name as HttpName], handler);
      for (const [name, handler] of Object.entries(openHttp)) this.open.set(HttpId[name as HttpName], handler);
    }
  }

  /** Returns the answer to the body of a message. Throws if the data is damaged. */
  async answer(bytes: Bytes, from = ''): Promise<Bytes> {
    const { id, fields } = unpackMessage(bytes, (packed, length) => {
      // Checked before inflating, because this length is also the limit for the output.
      if (length < 0 || length > MOST_BYTES) throw new RangeError('too long');
      return inflateAtMost(packed, length);
    });
    const reply = await this.reply(id, fieldsOf(fields), from);
    // The reply is spread last, so a refusal's `ret` and `errInfo` replace the defaults of
    // success.
    const answer = { ret: 0, errInfo: '', serverTime: this.server.now(), ...reply };
    return packReply(this.server.lean ? withoutEmpties(answer) : answer);
  }

  private async reply(id: number, fields: Fields, from: string): Promise<object> {
    const { server } = this;
    const context = { server, now: server.now(), from };
    const fault = faultOf(server.trouble, NAMES[id]);
    // This promise never settles, so `answer` stays pending and the client gets nothing.
    if (fault === 'silent') return new Promise(() => {});
    // A fault of "7" gives `ret` 7; text that is no number, or "0", gives 1.
    if (fault !== undefined) return { ret: Number(fault) || 1, errInfo: BUSY };
    try {
      const open = this.open.get(id);
      if (open) {
        if (!this.strangers.of(from, context.now).allow(context.now)) throw new Refusal(TOO_FAST);
        return await open({ ...context, account: undefined }, fields);
      }
      const account = server.accounts.of(fields.userId, fields.userToken);
      if (!account) throw new Refusal('登录已失效，请重新登录');
      // Counted before the handler is looked up, so unknown ids use up credit too.
      if (!this.paces.of(account.id, context.now).allow(context.now)) throw new Refusal(TOO_FAST);
      const handler = this.handlers.get(id);
      if (!handler) throw new Refusal('本地服务器没有此功能');
      // Without `await`, a rejected handler would bypass the `catch` below.
      return await handler({ ...context, account }, fields);
    } catch (error) {
      if (error instanceof Refusal) return { ret: 1, errInfo: error.message };
      console.error(error);
      return { ret: 1, errInfo: BUSY };
    }
  }
}
