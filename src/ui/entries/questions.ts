import { eventText, type MessageName } from '../../core/bus/MessageDef';
import type { Tables } from '../../core/config/rows';
import { GameModules } from '../../core/modules/GameModules';
import { type ClassName, type Known, type Named, registry } from '../../core/modules/registry';
import { UserInfo } from '../../core/session/UserInfo';
import { tip } from '../../core/text/words';
import { AppInfo } from '../../launcher/app/AppInfo';
import { isOpen, openWindow } from '../windows';

// biome-ignore lint/suspicious/noExplicitAny: classes and activities that their features describe
export type Any = any;

/** A class with the static methods used by icons; undefined if its feature has been removed. */
export const classOf = <Name extends string>(name: Known<Name>): Named<Name> | undefined => registry.get(name);

/** Events of modes that define their own event names. */
type ModeEvent = 'HORSE_RACE_ON_MATCH_INFO' | 'ISLAND_STAGE_INFO_UPDATE';
type Keyed =
  | 'ACTIVITY_INFO_UPDATE_TYPE'
  | 'ITEM_CHANGE'
  | 'ITEM_UPDATE'
  | 'SAME_DAY_RECORD_UPDATE'
  | 'SAME_LOGIN_RECORD_UPDATE'
  | 'SYSTEM_CLICK_UPDATE'
  | 'SYSTEM_UNLOCK_UPDATE';
/** An event name, optionally with a key: "ITEM_UPDATE 105". */
export type EventName = MessageName | ModeEvent | `${Keyed} ${string}`;

export const eventOf = (event: EventName): string => eventText(event);

/** Makes all values optional, except in tables with an id index, which may simply be empty. */
type Found<Table> = number extends keyof Table ? Table : Partial<Table>;

/** Returns a table, or an empty one if it is missing. */
export const table = <Name extends keyof Tables>(name: Name): Found<NonNullable<Tables[Name]>> =>
  GameModules.Config[name] ?? ({} as never);

export const unlocked = (system: number): boolean => GameModules.UnlockSystem.isSystemUnlock(system);

/** Whether a window can be opened now. Shows no message. */
export const opens = (window: ClassName): boolean => !!classOf(window)?.openCheck(false);

const NOT_OPEN = 30032617; // 暂未开放，敬请期待

/** Result of `openCheck` for a window that the operator has closed. Tells the player, unless `showTip` is false. */
export function refuse(showTip: unknown): false {
  if (showTip !== false) tip(NOT_OPEN);
  return false;
}

export const holds = (item: number, count = 1): boolean => GameModules.ItemModel.GetItemCount(item) >= count;

export const level = (): number => GameModules.PlayerInfoModel.playerInfo?.level ?? 0;

/** True while an app store reviews the game: shops and invitations are hidden then. */
export const inReview = (): boolean => !!AppInfo.ckState;

/** The running activity of a type, or the one whose shop is still open. */
export const activityOf = (type: number): Any => GameModules.ActivityModel?.getFirstAvailableActivityByType(type);

/** Whether the player has seen something since login. */
export const seen = (key: string): boolean => !!GameModules.TemporaryRecordsModel?.checkLoginRecord(key);

/** Storage key for this player on this server. */
export const ownKey = (name: string): string => `${UserInfo.UserID}${UserInfo.ServerID}${name}`;

/** Closes a window. Does nothing if its feature has been removed. */
export const closeWindow = (name: ClassName): void => {
  const type = registry.get(name);
  if (type) GameModules.ViewManager.close(type);
};

/** Covers the screen with clouds and opens a window. The window removes the clouds, unless it was already open. */
export function openBehindClouds(window: ClassName): void {
  const wasOpen = isOpen(window);
  GameModules.ViewManager.showCloud(() => {
    // The first half of a double tap has opened it, maybe with another window in front.
    if (!wasOpen && isOpen(window)) return;
    GameModules.ViewManager.jump(() => {
      if (!openWindow(window) || wasOpen) GameModules.ViewManager.hideCloud();
    });
  });
}
