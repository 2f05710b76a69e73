import { type Feature, Refusal } from '../core/Feature';
import { text, whole } from '../core/fields';
import { isMessage } from '../core/trouble';

const MOST_LINE = 200;

/** GM console commands, for accounts with the permission. */
export const gm: Feature = {
  requests: {
    gmLine(context, { cmd }) {
      const { server, player } = context;
      const [word, ...rest] = text(cmd, MOST_LINE).split(' ');
      const find = (kind: 'gm' | 'openGm') =>
        new Map(server.features.flatMap((one) => Object.entries(one[kind] ?? {}))).get(word);
      const open = find('openGm');
      if (!open && !server.accounts.get(player.account)?.isGM) throw new Refusal('没有权限');
      const command = open ?? find('gm');
      if (!command) throw new Refusal(`没有命令 ${word}`);
      command(context, ...rest);
      return undefined;
    },
  },
  gm: {
    /** GM command: advances the clock by hours after this step. */
    later({ server }, hours) {
      const ms = whole(Number(hours), 0, 10_000) * 3_600_000;
      queueMicrotask(() => server.advance(ms));
    },
    capacity({ world }, count) {
      world.capacity = whole(Number(count), 0, 10_000);
    },
    delay({ server }, ms) {
      server.delay = whole(Number(ms), 0, 60_000);
    },
    /** GM command: simulates a failure of a message. With `off` or without a second argument, it works again. */
    trouble({ server }, name, how = 'off') {
      if (!isMessage(name)) throw new Refusal(`没有消息 ${name}`);
      if (how === 'off') delete server.trouble[name];
      else server.trouble[name] = how === 'silent' || how === 'refused' ? how : whole(Number(how), 0, 1000);
    },
  },
};
