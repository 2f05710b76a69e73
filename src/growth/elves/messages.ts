import type { RewardInfo } from '../../ui/popups/rewards/rewardList';
import type { Stack } from '../../ui/rows';
import type { SlotSkill, StarUp, SummonResult } from './results';
import type { Elf, ElfInfo } from './rules';

declare module '../../net/protocol/messages' {
  interface Requests {
    /** −1 upgrades all possible elves. Returns the changed ones. */
    elfStarUp(fields: { id: number }): { elfData: Elf[] };
    /** `auto` 1: as many levels as possible in the current slot. */
    elfWeaponUp(fields: { id: number; auto: number }): { elfData: Elf };
    /** `type` 0: one summon, 1: ten. */
    elfSummon(fields: { type: number }): {
      result: Stack[];
      /** `elves` are the complete records of new elves. */
      rewardInfo: Omit<RewardInfo, 'elves'> & { elves?: Elf[] };
      callLevel: number;
      callExp: number;
      dailyFree: number;
      adjustCount: number;
    };
    /** Slot −1 removes it from the line-up. */
    elfSet(fields: { id: number; slot: number }): { setMap: Record<number, number> };
    elfPlan(fields: { planId: number }): { fightPlan: number };
    /** Dismantles the surplus pieces of these elves. */
    elfDecompose(fields: { ids: number[] }): { rewardInfo: RewardInfo };
    /** Claims all available collection rewards. */
    elfBook(fields: object): { rewarded: number[]; rewardInfo: RewardInfo };
  }
  interface Pushes {
    elves: ElfInfo;
    elfChange: { elfData: Elf[] };
  }
}

declare module '../../core/bus/MessageDef' {
  interface Events {
    /** Sent when the stars of elves have changed. `summary` is set if a single elf has improved its skills. */
    ELF_UP_UPDATA: [summary: StarUp | null];
    /** The upgraded slots of the weapon. */
    ELF_EXCLUSIVE_WEAPON_UP: [inserts: number[]];
    ELF_SUMMON_CALLBACK: [results: SummonResult[]];
    ELF_SUMMON_PAUSE: [isPaused: boolean];
    ELF_ATTR_SLOT_SETTLE: [slot: SlotSkill];
  }
}
