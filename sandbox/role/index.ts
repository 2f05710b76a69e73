import { type Feature, Refusal } from '../core/Feature';

declare module '../core/records' {
  interface Player {
    role: { kungfuId: number; subJob: number; stage: number };
    /** What is worn for show, by kind. */
    fashion: Record<number, number>;
  }
}

export const HEAD = 102;
const FRAME = 103;
export const FIRST_HEAD = 11301;

/** What the player's figure is and wears. */
export const role: Feature = {
  prepare(player) {
    player.role ??= { kungfuId: 0, subJob: 0, stage: 1 };
    player.fashion ??= { [HEAD]: FIRST_HEAD };
  },
  record: ({ player: { role, fashion, level, name } }) => ({
    avatar: fashion[HEAD],
    roleInfo: { ...role, stageFailedTime: 0, rewardedStage: [] },
    fashionInfo: { fashion, activateFashion: Object.values(fashion), fashionData: [], show: { ...role, level, name } },
  }),
  looks: ({ role, fashion }) => ({ ...role, fashionMap: fashion }),
  details: ({ fashion, level }) => ({
    avatar: fashion[HEAD],
    avatarUrl: '',
    avatarFrame: fashion[FRAME] ?? -1,
    totalAttr: { 1: 200 + 40 * level, 2: 20 + 5 * level, 3: 5 + 2 * level },
    fateSkillInfos: [],
    otherAttr: {},
  }),
  measures: { 9: ({ player }) => player.role.stage },
  requests: {
    kungfuSwitch({ player, row }, { kungfuId, gender }) {
      const found = row<Record<number, { subJob: number }>>('RoleGenderConfig', kungfuId)?.[gender];
      if (!found) throw new Refusal('没有这个职业');
      Object.assign(player.role, { kungfuId, subJob: found.subJob });
      return { kungfuId, subJob: found.subJob };
    },
  },
};
