import { account } from '../../sandbox/account';
import { type Feature, Refusal } from '../../sandbox/core/Feature';
import type { Account, Player } from '../../sandbox/core/records';
import type { Server } from '../../sandbox/core/Server';
import { deliverOrder, recharge } from '../../sandbox/recharge';
import { settings } from '../../sandbox/settings';

const PASSWORD = 'known to the host only';
const { login, params: askParams } = account.openHttp!;

/** The part of an account server that works with the hosts' own servers: logins, gift codes and payments. */
export const partner: Feature = {
  openHttp: {
    async login(context, fields) {
      const { firstName, uid, token } = fields as Record<string, string>;
      if (firstName === 'gc_') return login!(context, fields);
      // The host's server would be asked whether the proof is valid.
      if (token !== `proof of ${uid}`) throw new Refusal('登录凭证无效');
      const { accounts } = context.server;
      const name = `${firstName}${uid}`;
      if (!accounts.named(name)) await partnerAccount(context.server, name);
      return { ...(await login!(context, { firstName: 'gc_', uid: name, token: PASSWORD })), uid };
    },
    async params(context, fields) {
      const { param } = await askParams!(context, fields);
      // Payments by scanned code, and gift codes for beginners.
      return {
        param: { ...param, ifLinkQRExtra: '{"zfbAppId":"2021"}', redeemLv: '1', testPay: '0', nativeInfoTrigger: '1' },
      };
    },
  },
  http: {
    async chargeOrder(context, fields) {
      const order = await recharge.http!.chargeOrder!(context, fields);
      return { ...order, extra: { qrCode: PICTURE } };
    },
    giftPack({ server, account: { id } }, { giftCode }) {
      server.step(playerOf(server, id).id, (context) => {
        context.push('giftBagResult', settings.requests!.giftCode!(context, { giftCode } as never) as never);
      });
      return {};
    },
  },
};

/** Creates the account of a host's user. The host has checked his age. */
export const partnerAccount = async ({ accounts }: Server, name: string): Promise<Account> =>
  Object.assign(await accounts.create(name, PASSWORD), { born: '1990-01-01' });

/** A picture of one pixel. */
const PICTURE = 'iVBORw0KGgoAAAANSUhEUgAAAAEAAAABCAYAAAAfFcSJAAAADUlEQVR42mNk+M9QDwADhgGAWjR9awAAAABJRU5ErkJggg==';

const playerOf = (server: Server, account: number): Player =>
  server.players.values().find((one) => one.account === account)!;

/** The host's server confirms the payment of the player's open order. */
export function confirmPayment(server: Server, player: Player): void {
  const [order] = Object.keys(player.orders);
  server.step(player.id, (context) => deliverOrder(context, order));
}
