import { GameModules } from '../../../core/modules/GameModules';
import type { Stack } from '../../rows';
import { GameUtil } from '../../values/GameUtil';

type Piece = { id: number };

/** Received rewards, as sent by the server. */
export interface RewardInfo {
  items?: Stack[];
  equips?: Piece[];
  pets?: Piece[];
  petSouls?: Piece[];
  swords?: Piece[];
  artifacts?: Piece[];
  gems?: { id: number; shapeId: number }[];
  valhalla?: Piece[];
  bloodline?: Piece[];
  /** Status 0: new. Status 1: already owned, so it was exchanged. */
  fashion?: { id: number; status: number }[];
  elves?: Piece[];
  orbs?: Piece[];
  /** Pieces that connect the nodes of boards. They are not stored in the bag. */
  links?: Stack[];
  /** Source of a bonus → the bonus. */
  extraReward?: Record<string, { items: Stack[] }>;
}

/** Data of an icon in a reward window. */
export interface RewardEntry extends Stack {
  /** Shape of a gem. */
  param?: number;
  isDouble?: boolean;
  isReturn?: boolean;
  isEx?: boolean;
}

/** Distance in px from the middle of the screen at which a message does not cover received rewards. */
const BELOW_REWARDS = 400;

/** Shows a message while the reward window is open. */
export const tellBelowRewards = (textId: number): void =>
  GameModules.UserTips.showTipsByLangIdWithOffsetY(BELOW_REWARDS, textId);

const MARKS: Record<string, keyof RewardEntry> = { 1: 'isDouble', 2: 'isReturn', 3: 'isEx' };
/** Counters that the server sends as items but that are never shown. */
const UNSEEN = new Set([1201, 1202]);

export const qualityOf = (id: number): number => GameModules.Config.AssetsConfig?.[id]?.quality ?? 0;
export const byQuality = <T extends Piece>(entries: T[]): T[] =>
  entries.sort((a, b) => qualityOf(b.id) - qualityOf(a.id));

/** Whether the tables contain the item, so that it can be shown. */
export const isKnown = ({ id }: Piece): boolean => !!GameModules.Config.AssetsConfig?.[id];

/** Items that can be shown, merged by id if requested. */
export function shownItems(items: readonly Stack[] = [], merge = true): RewardEntry[] {
  const known = items.filter((item) => !UNSEEN.has(item.id) && isKnown(item));
  return merge ? GameUtil.minifyItemList(known) : known.map(({ id, count }) => ({ id, count }));
}

function extras(info: RewardInfo, merge: boolean): RewardEntry[] {
  const entries = Object.entries(info.extraReward ?? {}).flatMap(([kind, { items }]) => {
    const stacks = merge ? GameUtil.minifyItemList(items).sort((a, b) => a.id - b.id) : items;
    return stacks.map(({ id, count }) => ({ id, count, ...(MARKS[kind] && { [MARKS[kind]]: true }) }));
  });
  return merge ? byQuality(entries) : entries;
}

/** All rewards as one list, best first. */
export function rewardList(info: RewardInfo | null | undefined, merge = true): RewardEntry[] {
  if (!info) return [];
  const fashion = info.fashion?.filter(({ status }) => status === 0);
  const gems = info.gems?.map(({ id, shapeId }) => ({ id, count: 1, param: shapeId }));
  const single = (pieces: readonly Piece[] = []) => pieces.map(({ id }) => ({ id, count: 1 }));
  const entries = [
    ...shownItems(info.items, merge),
    ...shownItems(info.links, merge),
    ...[info.equips, info.pets, info.petSouls, info.swords, info.artifacts].flatMap(single),
    ...(gems ?? []),
    ...[info.valhalla, info.bloodline, fashion, info.elves, info.orbs].flatMap(single),
  ];
  return [...byQuality(entries), ...extras(info, merge)].filter(isKnown);
}

/** Merges several rewards into one. */
export function joinedRewards(rewards: readonly (RewardInfo | undefined)[]): RewardInfo {
  const join = (all: Record<string, unknown>, more: object): Record<string, unknown> => {
    for (const [key, value] of Object.entries(more))
      if (Array.isArray(value)) all[key] = [...((all[key] as unknown[]) ?? []), ...value];
      else if (value && typeof value === 'object') all[key] = join({ ...(all[key] as object) }, value);
    return all;
  };
  return rewards.reduce<Record<string, unknown>>((all, reward) => join(all, reward ?? {}), {});
}
