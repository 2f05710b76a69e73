/*
 * Answers the HTTP requests about accounts: registration, login, phone binding, identity checks
 * and deletion, and hands out the parameters that a client reads before login. The handlers under
 * `openHttp` work without an account, those under `http` receive the account of the session that
 * `loginRecord` has started. Handlers that change an account save it themselves before they
 * answer. Whatever is not allowed ends in a `Refusal`, whose text is the message for the player.
 */
import { randomInt } from 'node:crypto';
import type { LoginRecord } from '../../src/net/http/messages';
import { type Feature, type HttpContext, Refusal } from '../core/Feature';
import { text } from '../core/fields';
import { ageOf, playTime } from '../core/minors';
import type { Account } from '../core/records';
import { isClean } from '../core/words';
import { paidBy } from '../recharge';
import { movingTo } from '../returning';
import { firstWorld, newest, serverData, worldsOf } from '../worlds';
import { identities } from './identities';
import { params } from './params';

/**
 * The letters l and o and the digits 0 and 1 are left out, because they are easily confused when a
 * player copies his name or password.
 */
const letters = 'abcdefghijkmnpqrstuvwxyz';
const digits = '23456789';
const pick = (from: string, count: number): string =>
  Array.from({ length: count }, () => from[randomInt(from.length)]).join('');

const OWN_ACCOUNTS = 'gc_';
const CHANNEL = 15000001;
const MOST_TEXT = 2000;
const PHONE = /^1[3-9]\d{9}$/;

/** Login data that the client stores. */
function loginRecord({ server, now }: HttpContext, account: Account): LoginRecord {
  // Undefined if the account has no player in any world. Then `newReg` is 1, and the first world
  // is offered unless the account is moving to another.
  const [played] = worldsOf(server, account);
  const { canPlayToday, begin, end } = playTime(account, now);
  const paid = paidBy(server, account);
  return {
    userId: account.id,
    userToken: server.accounts.startSession(account),
    uid: account.name,
    newReg: played ? 0 : 1,
    defaultServerData: serverData(server, movingTo(server, account) ?? played ?? firstWorld(server, account), account),
    ...newest(server, account),
    channelId: CHANNEL,
    clueToken: '',
    age: ageOf(account, now),
    regDate: account.created,
    activeDate: account.created,
    isGM: account.isGM,
    onlineTime: 0,
    dayOnlineTime: 0,
    totalInfullNum: paid.total,
    monthInfullNum: paid.inMonth,
    cancellation: 0,
    bindPhone: account.phone ?? null,
    // Only one host reports whether the game has a desktop shortcut. Here it starts without one.
    zfbShortcut: 0,
    canPlayToday,
    canPlayBeginTime: begin,
    canPlayEndTime: end,
  };
}

/**
 * For requests that must fail visibly. `heard`, in contrast, accepts a request without doing
 * anything.
 */
const notHere = () => {
  throw new Refusal('本地服务器没有此功能');
};
const heard = () => ({});

/** Accounts, identity checks, and the data that the client needs before login. */
export const account: Feature = {
  openHttp: {
    // Goes through the known parameters, not the requested names, so unknown or repeated names
    // have no effect. Asking for `testPay` and `abc` returns only `testPay`. Without a list the
    // result is empty.
    params: ({ now }, { keyList }) => ({
      param: Object.fromEntries(
        Object.entries(params).flatMap(([name, value]) =>
          Array.isArray(keyList) && keyList.includes(name)
            ? [[name, typeof value === 'function' ? value(now) : value]]
            : [],
        ),
      ),
    }),
    record: heard,
    randomAccount({ server }) {
      let name: string;
      // Draws again while the name is taken. The result, such as `kmwa2749`, is only a suggestion
      // that fits the rules of `register`; nothing is reserved.
      do name = pick(letters, 4) + pick(digits, 4);
      while (server.accounts.named(name));
      return { strAccount: name, strPassword: pick(letters + digits, 8) };
    },
    async register({ server, from }, fields) {
      const [name, password] = [text(fields.account, MOST_TEXT), text(fields.password, MOST_TEXT)];
      if (!/^[A-Za-z0-9]{4,20}$/.test(name)) throw new Refusal('账号需为4到20位字母或数字');
      if (!/^.{6,32}$/.test(password)) throw new Refusal('密码需为6到32位');
      await server.accounts.register(name, password, from);
      return {};
    },
    async login(context, { firstName, uid, token, inviterId, inviteServer }) {
      if (firstName !== OWN_ACCOUNTS) throw new Refusal('此登录方式在本地不可用');
      // The limit of 32 covers the longest name (20) and the longest password (32) that `register`
      // accepts.
      const found = await context.server.accounts.check(text(uid, 32), text(token, 32), context.from);
      if (!found) throw new Refusal('账号或密码错误');
      // An invitation counts only until the account has a player in some world, and nobody can
      // invite himself. A missing `inviterId` becomes NaN, which is not greater than 0.
      const isInvited =
        Number(inviterId) > 0 && Number(inviterId) !== found.id && !worldsOf(context.server, found).length;
      if (isInvited) {
        found.invitedBy = { account: Number(inviterId), world: Number(inviteServer) };
        context.server.accounts.save(found);
      }
      return loginRecord(context, found);
    },
  },
  http: {
    deleteAccount({ server, account }) {
      // The players go first, while the account that they refer to still exists.
      for (const player of server.players.values()) if (player.account === account.id) server.removePlayer(player);
      server.accounts.remove(account);
      return {};
    },
    phoneCode({ server, account, now }, { phoneNumber, opr }) {
      // To unbind, the code goes to the number stored in the account, and the request must name
      // the same one. A new number must start with 1 and a digit from 3 to 9, followed by nine
      // more digits.
      const phone = opr === 'unbind' ? account.phone : text(phoneNumber, 20);
      if (!phone || !PHONE.test(phone) || phone !== phoneNumber) throw new Refusal('手机号有误');
      server.accounts.codes.send(account.id, phone, now);
      return {};
    },
    bindPhone({ server, account, now }, { phoneNumber, code }) {
      // `use` returns the number to which the code was sent. It runs before the comparison, so a
      // valid code is spent even if the number is then refused.
      const phone = server.accounts.codes.use(account.id, code, now);
      if (account.phone || phone !== phoneNumber) throw new Refusal('手机号有误');
      account.phone = phone;
      server.accounts.save(account);
      return { phoneNumber: phone };
    },
    unbindPhone({ server, account, now }, { code }) {
      if (server.accounts.codes.use(account.id, code, now) !== account.phone) throw new Refusal('手机号有误');
      account.phone = undefined;
      server.accounts.save(account);
      return {};
    },
    realName({ server, account, now }, { realName, idCardNum }) {
      const known = identities.find(({ number }) => number === idCardNum);
      if (!known) throw new Refusal('本地服务器只接受测试身份，见 sandbox/README.md');
      if (known.name !== realName) throw new Refusal('姓名与身份证号不符');
      // The birth date can be set only once, so a minor cannot become an adult by a second check.
      if (account.born) throw new Refusal('已经实名认证');
      account.born = known.born;
      server.accounts.save(account);
      // Must follow the change of `born`, from which the age and the permitted hours result.
      const { canPlayToday, begin, end } = playTime(account, now);
      return { age: ageOf(account, now), canPlayToday, beginTime: begin, endTime: end };
    },
    checkText(_context, { word }) {
      if (!isClean(text(word, MOST_TEXT))) throw new Refusal('内容包含敏感词');
      return {};
    },
    chargeError: heard,
    consumeCoupon: heard,
    chargeOrder: notHere,
    receipt: notHere,
    decodeData: notHere,
    giftPack: notHere,
    questionnaire: notHere,
  },
};
