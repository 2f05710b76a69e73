import { records } from '../../src/core/config/rows';
import type { Condition } from '../../src/core/unlock/measures';
import type { Context } from '../core/Context';
import { type Feature, Refusal } from '../core/Feature';
import { ids, text, whole } from '../core/fields';
import { give } from '../items/counts';

declare module '../core/records' {
  interface Player {
    unlock: { unlocked: number[]; rewarded: number[]; settings: Record<number, string> };
  }
}

const MOST_ID = 2 ** 31;
const MOST_SLOT = 99;
const MOST_TEXT = 4000;
/** Maximum total size of a player's settings, since every step compares them with the stored version. */
const MOST_TOGETHER = 16_000;
const OTHER_SYSTEM = 7;
const COMPARE = [
  (now: number, value: number) => now === value,
  (now: number, value: number) => now < value,
  (now: number, value: number) => now <= value,
  (now: number, value: number) => now > value,
  (now: number, value: number) => now >= value,
];

/** Conditions about the player's device. Only the client knows them, so the server accepts them. */
const DEVICE = 100;

/** Whether all conditions are met. Types that no feature measures never are. */
export function conditionsHold(context: Context, conditions: readonly Condition[] | undefined): boolean {
  const { player, server } = context;
  return !!conditions?.every(({ type, value, cond }) => {
    if (type === OTHER_SYSTEM) return player.unlock.unlocked.includes(value);
    const measure = server.features.find(({ measures }) => measures?.[type])?.measures?.[type];
    return measure ? (COMPARE[cond]?.(measure(context), value) ?? false) : type >= DEVICE;
  });
}

/** Systems whose conditions the player meets. */
export const systemsOpenTo = (context: Context): number[] =>
  records(context.tables.SystemConfig)
    .filter(({ conditions }) => conditionsHold(context, conditions))
    .map(({ id }) => id);

/** Unlocked systems, and small settings that the client stores on the server. */
export const unlock: Feature = {
  prepare(player) {
    player.unlock ??= { unlocked: [], rewarded: [], settings: {} };
  },
  record: ({ player: { unlock } }) => ({
    systemUnlockInfo: { unlockedSystem: unlock.unlocked, rewardedSystem: unlock.rewarded, settings: unlock.settings },
  }),
  requests: {
    unlockReward(context, fields) {
      const { unlocked, rewarded } = context.player.unlock;
      const due = ids(fields.ids).filter((id) => unlocked.includes(id) && !rewarded.includes(id));
      rewarded.push(...due);
      const rewards = due.flatMap((id) => context.row('SystemConfig', id)?.rewards ?? []);
      return { rewardedSystem: due, rewards: give(context, rewards) };
    },
    unlockSystem(context, fields) {
      const { unlocked } = context.player.unlock;
      const id = whole(fields.id, 0, MOST_ID);
      if (unlocked.includes(id)) return { result: 0 };
      if (!conditionsHold(context, context.row('SystemConfig', id)?.conditions)) return { result: 1 };
      unlocked.push(id);
      return { result: 0 };
    },
    saveSetting({ player }, { type, setting }) {
      const { settings } = player.unlock;
      settings[whole(type, 0, MOST_SLOT)] = text(setting, MOST_TEXT);
      if (Object.values(settings).join('').length > MOST_TOGETHER) throw new Refusal('设置内容过多');
      return {};
    },
  },
};
