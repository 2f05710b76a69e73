import { Refusal, type SandboxFeature } from '../core/types';

/** Lines of the GM console, for accounts that have the right to them. */
export const gm: SandboxFeature = {
  requests: {
    100: (context, { cmd }) => {
      const account = context.server.accounts.values().find((a) => a.id === context.player.account);
      if (!account?.isGM) throw new Refusal('没有权限');
      const words = String(cmd).split(' ');
      if (!context.server.features.some((feature) => feature.gm?.(context, words)))
        console.log('unknown GM line:', words[0]);
      return {};
    },
  },
};
