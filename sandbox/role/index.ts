import { Own } from '../../src/net/protocol/messages';
import { Refusal, type SandboxFeature } from '../core/types';

/** What the player is. */
export const role: SandboxFeature = {
  prepare(player) {
    player.role ??= { kungfuId: 0, subJob: 0, stage: 1 };
  },
  login: ({ player: { role, level, name } }) => ({
    roleInfo: role,
    fashionInfo: { show: { ...role, level, name } },
  }),
  requests: {
    [Own.kungfuSwitch]: ({ player, tables }, { kungfuId, gender }) => {
      const row = (tables.RoleGenderConfig as Record<number, Record<number, { subJob: number }>>)?.[kungfuId]?.[gender];
      if (!row) throw new Refusal('unknown kung-fu');
      Object.assign(player.role, { kungfuId, subJob: row.subJob });
      return { kungfuId, subJob: row.subJob };
    },
  },
};
