import { type Feature, Refusal } from '../core/Feature';
import { text, whole } from '../core/fields';

const MOST_LINE = 200;

/** Lines of the GM console, for accounts that have the right to them. */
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
    /** Puts the clock forward by hours, once this step is done. */
    later({ server }, hours) {
      const ms = whole(Number(hours), 0, 10_000) * 3_600_000;
      queueMicrotask(() => server.advance(ms));
    },
    capacity({ world }, count) {
      world.capacity = whole(Number(count), 0, 10_000);
    },
  },
};
