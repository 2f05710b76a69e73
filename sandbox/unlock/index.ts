import { dayOf } from '../core/Server';
import { type Context, Refusal, type SandboxFeature } from '../core/types';
import { give, type Reward } from '../items';

interface Condition {
  type: number;
  value: number;
  cond: number;
}

interface SystemRow {
  id: number;
  conditions?: Condition[];
  rewards?: Reward[];
}

const MOST_TEXT = 4000;
const COMPARE = [
  (a: number, b: number) => a === b,
  (a: number, b: number) => a < b,
  (a: number, b: number) => a <= b,
  (a: number, b: number) => a > b,
  (a: number, b: number) => a >= b,
];

/** Whether the conditions that this server measures hold; the others are the client's word. */
export function conditionsHold({ player, server, now }: Context, conditions: readonly Condition[] = []): boolean {
  const measures: Record<number, number | undefined> = {
    1: player.raid?.chapter,
    3: player.level,
    4: player.box?.lv,
    5: server.serverDay,
    6: dayOf(now) - dayOf(player.createTime) + 1,
  };
  return conditions.every(({ type, value, cond }) => {
    if (type === 7) return player.unlock.unlocked.includes(value);
    const measure = measures[type];
    return measure === undefined || (COMPARE[cond]?.(measure, value) ?? false);
  });
}

/** Which parts of the game are open, and the small records that the client keeps here. */
export const unlock: SandboxFeature = {
  prepare(player) {
    player.unlock ??= { unlocked: [], rewarded: [], settings: {} };
  },
  login: ({ player: { unlock } }) => ({
    systemUnlockInfo: { unlockedSystem: unlock.unlocked, rewardedSystem: unlock.rewarded, settings: unlock.settings },
  }),
  requests: {
    10000: (context, { ids }) => {
      const { unlock } = context.player;
      const rows = context.tables.SystemConfig as Record<number, SystemRow>;
      const due = (ids as number[]).filter((id) => unlock.unlocked.includes(id) && !unlock.rewarded.includes(id));
      unlock.rewarded.push(...due);
      return {
        rewardedSystem: due,
        rewards: give(
          context,
          due.flatMap((id) => rows[id]?.rewards ?? []),
        ),
      };
    },
    10001: (context, { id }) => {
      const { unlocked } = context.player.unlock;
      if (unlocked.includes(id)) return { result: 0 };
      const row = (context.tables.SystemConfig as Record<number, SystemRow>)?.[id];
      if (!row || !conditionsHold(context, row.conditions)) return { result: 1 };
      unlocked.push(id);
      return { result: 0 };
    },
    10002: ({ player }, { type, setting }) => {
      if (!Number.isInteger(type) || type < 0 || type > 99 || String(setting).length > MOST_TEXT)
        throw new Refusal('设置无效');
      player.unlock.settings[type] = String(setting);
      return {};
    },
  },
};
