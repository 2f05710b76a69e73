import { Own } from '../../src/net/protocol/messages';
import type { Context, SandboxFeature } from '../core/types';

/** What the client learns of its player when it enters: a part from every feature. */
const playerInfo = (context: Context): object => {
  const { name, level, exp, createTime, avatar = 0 } = context.player;
  const parts = context.server.features.map((feature) => feature.login?.(context) ?? {});
  return Object.assign({ name, level, exp, createTime, avatar, changeName: 0 }, ...parts);
};

/** Raises experience and levels. */
export function gainExp({ player, push, tables }: Context, amount: number): void {
  const rows = tables.RoleLevelConfig as Record<number, { exp: number }> | undefined;
  player.exp += amount;
  while (rows?.[player.level + 1] && player.exp >= rows[player.level].exp) player.exp -= rows[player.level++].exp;
  push(Own.playerLevel, { level: player.level, exp: player.exp });
}

export const player: SandboxFeature = {
  requests: {
    11: () => ({ kick: false }),
    22: ({ player: self }, { name }) => {
      const text = String(name).trim();
      if (!text || text.length > 12) return { result: 1 };
      self.name = text;
      return { result: 0, name: text };
    },
  },
  entered(context) {
    context.push(Own.playerInfo, playerInfo(context));
  },
  gm(context, [word, value]) {
    if (word !== 'level') return false;
    context.player.level = Math.max(1, Number(value) || 1);
    context.push(Own.playerLevel, { level: context.player.level, exp: context.player.exp });
    return true;
  },
};
