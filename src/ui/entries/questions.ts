import { eventText, type MessageName } from '../../core/bus/MessageDef';
import type { Tables } from '../../core/config/rows';
import { GameModules } from '../../core/modules/GameModules';
import { type ClassName, type Known, type Named, registry } from '../../core/modules/registry';
import { UserInfo } from '../../core/session/UserInfo';
import { AppInfo } from '../../launcher/app/AppInfo';
import { openWindow } from '../windows';

// biome-ignore lint/suspicious/noExplicitAny: classes and activities that their features describe
export type Any = any;

/** A class with all that icons ask it; nothing while it is not built. */
export const classOf = <Name extends string>(name: Known<Name>): Named<Name> | undefined => registry.get(name);

/** Events of modes that keep their own list. */
type ModeEvent = 'HORSE_RACE_ON_MATCH_INFO' | 'ISLAND_STAGE_INFO_UPDATE';
type Keyed =
  | 'ACTIVITY_INFO_UPDATE_TYPE'
  | 'ITEM_CHANGE'
  | 'ITEM_UPDATE'
  | 'SAME_DAY_RECORD_UPDATE'
  | 'SAME_LOGIN_RECORD_UPDATE'
  | 'SYSTEM_CLICK_UPDATE'
  | 'SYSTEM_UNLOCK_UPDATE';
/** An event, some with the key that its sender appends: "ITEM_UPDATE 105". */
export type EventName = MessageName | ModeEvent | `${Keyed} ${string}`;

export const eventOf = (event: EventName): string => eventText(event);

/** A table with a record for each id may be empty; of the others any value may be missing. */
type Found<Table> = number extends keyof Table ? Table : Partial<Table>;

/** A table; empty while it is missing. */
export const table = <Name extends keyof Tables>(name: Name): Found<NonNullable<Tables[Name]>> =>
  GameModules.Config[name] ?? ({} as never);

export const unlocked = (system: number): boolean => GameModules.UnlockSystem.isSystemUnlock(system);

/** Whether a window would open now. */
export const opens = (window: ClassName): boolean => !!classOf(window)?.openCheck(false);

export const holds = (item: number, count = 1): boolean => GameModules.ItemModel.GetItemCount(item) >= count;

export const level = (): number => GameModules.PlayerInfoModel.playerInfo?.level ?? 0;

/** Nothing is sold and nobody invited while a store looks at the game. */
export const inReview = (): boolean => !!AppInfo.ckState;

/** The activity of a type that runs now, or whose shop is still open. */
export const activityOf = (type: number): Any => GameModules.ActivityModel?.getFirstAvailableActivityByType(type);

/** Whether the player has seen something since he logged in. */
export const seen = (key: string): boolean => !!GameModules.TemporaryRecordsModel?.checkLoginRecord(key);

/** What the device keeps for this player on this server. */
export const ownKey = (name: string): string => `${UserInfo.UserID}${UserInfo.ServerID}${name}`;

/** Closes a window that may not be built yet. */
export const closeWindow = (name: ClassName): void => {
  const type = registry.get(name);
  if (type) GameModules.ViewManager.close(type);
};

/** Clouds cover the way into a mode; its window takes them away. */
export const openBehindClouds = (window: ClassName): void =>
  GameModules.ViewManager.showCloud(() => {
    if (!openWindow(window)) GameModules.ViewManager.hideCloud();
  });
