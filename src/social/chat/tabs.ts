/*
 * Describes the chat channels as rows of one table, keyed by `Tab`. A number without a row gives
 * `undefined`, so a lookup has to allow for that. Writing and hiding are separate: `system` names
 * what writing requires, while `isClosed` is a function, so unlocks and alliance membership are
 * read at each call and not once when the module loads.
 */
import { System } from '../../core/ids';
import { GameModules } from '../../core/modules/GameModules';
import { Channel } from './rules';

export enum Tab {
  World = 0,
  Guild = 1,
  Notices = 2,
  AllWorlds = 3,
  Camp = 1001,
  AllCamps = 1002,
  Rivals = 2001,
}

/** The screens whose chat preview shows messages of this tab. */
export enum StripGroup {
  Everywhere = 1,
  Islands = 2,
  Rivals = 3,
}

interface TabRow {
  /** Text id. */
  name: number;
  /** Prefix in previews. */
  mark?: string;
  groups: readonly StripGroup[];
  /** System required for writing. */
  system?: number;
  channel?: Channel;
  answers?: boolean;
  /** Whether the channel is hidden. */
  isClosed?: () => boolean;
}

const { Everywhere, Islands, Rivals } = StripGroup;
const TALK = 110;
const GUILD_TALK = 30802;
const ISLANDS = 323;
const locked = (system: number): boolean => !GameModules.UnlockSystem.isSystemUnlock(system);

/** All chat channels. */
export const tabs: Readonly<Record<number, TabRow | undefined>> = {
  [Tab.World]: {
    name: 30031303, // 世界
    mark: 'chat_txt_world',
    groups: [Everywhere],
    system: TALK,
    channel: Channel.World,
    answers: true,
  },
  [Tab.Guild]: {
    name: 30030700, // 仙盟
    mark: 'chat_txt_union',
    groups: [Everywhere],
    system: GUILD_TALK,
    answers: true,
    // Open only if the system is unlocked and the player is in an alliance. Without an
    // `AllianceModel` the channel counts as closed, since `!undefined` is true.
    isClosed: () => locked(System.Guild) || !GameModules.AllianceModel?.isHaveAlliance(),
  },
  [Tab.Notices]: { name: 30031307, groups: [Everywhere] }, // 传闻
  [Tab.AllWorlds]: {
    name: 30031323, // 跨服
    mark: 'chat_txt_kuafu',
    groups: [Everywhere, Rivals],
    system: System.CrossServerChat,
    channel: Channel.AllWorlds,
    answers: true,
    isClosed: () => locked(System.CrossServerChat),
  },
  [Tab.Camp]: {
    name: 30099213, // 阵营
    mark: 'wdbh_zjm_txt_zm',
    groups: [Islands],
    system: System.BattlefieldChat,
    // Hiding depends on ISLANDS, not on the system that writing requires, so the two are decided
    // separately.
    isClosed: () => locked(ISLANDS),
  },
  [Tab.AllCamps]: {
    name: 30099214, // 全场
    mark: 'wdbh_txt_bhqc',
    groups: [Islands],
    system: System.BattlefieldChat,
    isClosed: () => locked(ISLANDS),
  },
  [Tab.Rivals]: { name: 30104010, mark: 'xyzf_txt_xyzc', groups: [Rivals], system: System.BattlefieldChat }, // 仙域
};

export const TALK_SYSTEM = TALK;
