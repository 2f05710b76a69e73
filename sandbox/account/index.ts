import { randomInt } from 'node:crypto';
import type { Server } from '../core/Server';
import { type Account, Refusal, type SandboxFeature } from '../core/types';

const letters = 'abcdefghijkmnpqrstuvwxyz';
const digits = '23456789';
const pick = (from: string, count: number): string =>
  Array.from({ length: count }, () => from[randomInt(from.length)]).join('');

const serverData = (server: Server): object => ({
  serverId: 1,
  serverName: '云起一区',
  url: server.address,
  running: true,
  state: 1,
  openTime: server.openedAt,
});

/** Codes that were sent to a phone; they are printed, since no message leaves this machine. */
const codes = new Map<string, string>();

function loginRecord(server: Server, account: Account, newReg: boolean): object {
  const data = serverData(server);
  return {
    userId: account.id,
    userID: account.id,
    userToken: server.startSession(account),
    uid: account.name,
    newReg: newReg ? 1 : 0,
    defaultServerData: data,
    newServerData: data,
    newServerName: '云起一区',
    channelId: 15000001,
    clueToken: '',
    age: account.age,
    regDate: account.created,
    activeDate: account.created,
    isGM: account.isGM,
    onlineTime: 0,
    dayOnlineTime: 0,
    totalInfullNum: 0,
    monthInfullNum: 0,
    cancellation: 0,
    bindPhone: account.bindPhone ?? null,
    canPlayToday: true,
    canPlayBeginTime: 0,
    canPlayEndTime: server.now() + 86_400_000,
  };
}

const need = (account: Account | undefined): Account => {
  if (!account) throw new Refusal('登录已失效，请重新登录');
  return account;
};

/** Accounts, sessions, servers and parameters. */
export const account: SandboxFeature = {
  http: {
    2565: () => ({
      param: {
        noticeText_cn: '|S:28&C:0xa26f1d&T:欢迎来到云游问道！|\n\n山中一日，世上千年。愿你在此结识良伴，寻得大道。',
        noticeText_tw: '|S:28&C:0xa26f1d&T:歡迎來到雲遊問道！|\n\n山中一日，世上千年。願你在此結識良伴，尋得大道。',
      },
    }),
    2817: ({ server }) => {
      let name: string;
      do name = pick(letters, 4) + pick(digits, 4);
      while (server.accounts.has(name));
      return { strAccount: name, strPassword: pick(letters + digits, 8) };
    },
    2818: ({ server }, { account: name, password }) => {
      if (!/^[A-Za-z0-9]{4,20}$/.test(name)) throw new Refusal('账号需为4到20位字母或数字');
      if (typeof password !== 'string' || password.length < 6 || password.length > 32)
        throw new Refusal('密码需为6到32位');
      server.createAccount(name, password);
      return {};
    },
    2820: ({ server }, { firstName, uid, token }) => {
      if (firstName !== 'gc_') throw new Refusal('此登录方式在本地不可用');
      const found = server.checkPassword(String(uid), String(token));
      if (!found) throw new Refusal('账号或密码错误');
      return loginRecord(server, found, !server.players.has(String(found.id)));
    },
    3073: () => ({ pages: [{ pageId: 1, pageName: '云起' }] }),
    3074: ({ server }, { pageId }) => ({ servers: pageId === 1 ? [serverData(server)] : [] }),
    3075: ({ server }) => ({ newServerData: serverData(server), newServerName: '云起一区' }),
    3076: ({ server }) => ({ servers: [serverData(server)] }),
    2832: ({ server, account: user }, { idCardNum }) => {
      const found = need(user);
      const born = Number(String(idCardNum).slice(6, 10));
      found.age = Math.max(1, new Date(server.now()).getFullYear() - born);
      server.accounts.save(found.name, found);
      return { age: found.age, canPlayToday: true, beginTime: 0, endTime: server.now() + 86_400_000 };
    },
    2827: ({ account: user }, { phoneNumber }) => {
      const code = pick('0123456789', 6);
      codes.set(`${need(user).id}`, code);
      console.log(`Code for ${String(phoneNumber).slice(0, 3)}********: ${code}`);
      return {};
    },
    2829: ({ server, account: user }, { phoneNumber, code }) => {
      const found = need(user);
      if (codes.get(`${found.id}`) !== code) throw new Refusal('验证码错误');
      codes.delete(`${found.id}`);
      found.bindPhone = String(phoneNumber);
      server.accounts.save(found.name, found);
      return { phoneNumber: found.bindPhone };
    },
    2831: ({ server, account: user }, { code }) => {
      const found = need(user);
      if (codes.get(`${found.id}`) !== code) throw new Refusal('验证码错误');
      codes.delete(`${found.id}`);
      found.bindPhone = undefined;
      server.accounts.save(found.name, found);
      return {};
    },
  },
};
