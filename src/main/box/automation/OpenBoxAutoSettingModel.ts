/*
 * Holds the settings of the automatic actions and the on/off state of automatic opening. Init
 * loads the stored record, fills its gaps and fits the number of boxes to the player's limit.
 * Windows then edit autoConfig, while _autoConfig keeps the last accepted state: updateRecord
 * accepts and stores the edits, updateTemporaryConfig goes back. UpdateMultipleData must run
 * before a limit is looked up, because multipleSelect is a position in the list it builds.
 */
import { dispatch } from '../../../core/bus/MessageCenter';
import { MessageDef } from '../../../core/bus/MessageDef';
import { records } from '../../../core/config/rows';
import { CardPrivilege } from '../../../core/ids';
import { BaseSystem } from '../../../core/modules/BaseSystem';
import { GameModules } from '../../../core/modules/GameModules';
import { UserInfo } from '../../../core/session/UserInfo';
import { say } from '../../../core/text/say';
import { tip } from '../../../core/text/words';
import { CommonUtils } from '../../../core/util/CommonUtils';
import { getSwitch } from '../../../core/util/userSettings';
import { storage } from '../../../engine';
import { classOf } from '../../../ui/windows';
import { type AutoConfig, complete, decodeConfig, defaults, encodeConfig } from './autoConfig';

declare module '../../../core/config/rows' {
  interface TableColumns {
    'main/box/automation/OpenBoxAutoSettingModel': {
      BoxTierConfig?: Record<number, { count: number }>;
    };
  }
}

const SLOT = 2;
const STOPPED = 30032724; // 自动开箱已停止

/**
 * Puts -1 first, so the default position 0 means any. Settings store positions, so inserting or
 * reordering ids would change the meaning of saved choices.
 */
const anyThen = (...attributes: number[]): number[] => [-1, ...attributes];

/** Settings of all automatic actions. Windows change a copy and save it on confirmation. */
export class OpenBoxAutoSettingModel extends BaseSystem {
  /**
   * Part of the key of every local record; with another value, existing records would no longer be
   * found.
   */
  static readonly LOCAL_KEY = 'AuToSettingConfig';
  /** The attributes that can be selected as a condition; -1 means any. */
  static readonly filter1Data = anyThen(101, 102, 103, 104, 105, 106);
  static readonly filter2Data = anyThen(151, 152, 153, 154, 155, 156);
  static readonly filter3Data = OpenBoxAutoSettingModel.filter1Data;
  static readonly filter4Data = OpenBoxAutoSettingModel.filter2Data;
  static readonly fishing_qualityData = [2, 3, 4, 6, 7, 9];
  static readonly fishing_typeData = anyThen(1, 2, 3, 4, 5, 6, 7, 8, 9, 10);
  static readonly fishing_maxQualityData = [6, 7, 9];
  /** Selectable numbers of boxes to open at once. */
  static multipleData = [1, 2, 3, 4, 5, 6, 7, 8, 9, 10];
  /**
   * The two configs need separate calls of defaults, or an edit would change the saved state as
   * well.
   */
  static autoConfig: AutoConfig = defaults();
  private static _autoConfig: AutoConfig = defaults();
  private static _isOpen = false;

  static getPlayerKey(): string {
    return `${OpenBoxAutoSettingModel.LOCAL_KEY}_${UserInfo.UserID}_${UserInfo.ServerID}`;
  }

  // ---- automatic opening

  static get isOpen(): boolean {
    return OpenBoxAutoSettingModel._isOpen;
  }

  static set isOpen(on: boolean) {
    OpenBoxAutoSettingModel._isOpen = on;
    // Starts from the saved settings, so unsaved edits do not affect the run.
    if (on) OpenBoxAutoSettingModel.updateTemporaryConfig();
    else {
      console.log('关闭自动开箱');
      tip(STOPPED);
      OpenBoxAutoSettingModel.openByHand();
    }
    dispatch('AUTO_OPEN_CHANGE');
  }

  /** Switches automatic opening off until the summoned boss is defeated. */
  static pause(): void {
    // Sets the field directly, because the setter would also show the message that automatic
    // opening has stopped.
    OpenBoxAutoSettingModel._isOpen = false;
    tip(say('打败妖王后继续自动开箱'));
    OpenBoxAutoSettingModel.openByHand();
    dispatch('AUTO_OPEN_CHANGE');
  }

  /** Automatic opening has a fast mode of its own. After it, the player's general setting counts again. */
  private static openByHand(): void {
    GameModules.BoxLayerModel.isFastMode = getSwitch('isFastMode');
  }

  // ---- loading and saving

  /** Stored settings. Invalid data counts as empty. */
  private static stored(): Partial<AutoConfig> {
    // The slot in UnlockSystem comes first. The local record is read only if decoding the slot
    // throws, and a failure there too leaves an empty object.
    const sources = [
      () => decodeConfig(GameModules.UnlockSystem.getSetting(SLOT) ?? ''),
      () => JSON.parse(storage.getItem(OpenBoxAutoSettingModel.getPlayerKey()) ?? '{}') ?? {},
    ];
    for (const read of sources)
      try {
        return read();
      } catch {}
    return {};
  }

  /** Whether the player has never saved settings. */
  static get isUntouched(): boolean {
    // Only the slot counts here; a local record alone still leaves the player untouched.
    return !GameModules.UnlockSystem.getSetting(SLOT);
  }

  static Init(): void {
    const model = OpenBoxAutoSettingModel;
    model.UpdateMultipleData();
    const stored = model.stored();
    const config = complete(stored);
    // The position of the highest allowed number, or -1 if the list lacks it.
    const most = model.multipleData.indexOf(GameModules.BoxLayerModel.getAutoNum());
    // Asks the raw record, since complete has already filled a missing field with 0. For the list
    // 1, 2, 3, 5 and a limit of 3, most is 2: a new player gets position 2, a stored 3 drops to 2,
    // and a stored 1 stays.
    if (stored.multipleSelect === undefined) config.multipleSelect = Math.max(0, most);
    else if (most >= 0) config.multipleSelect = Math.min(config.multipleSelect, most);
    // Can only switch the option off: it stays on just while the fish card is unlocked.
    config.fishing_mutl &&= !!GameModules.FishingModel?.isUnlockFishCard();
    model._autoConfig = config;
    model.updateTemporaryConfig();
  }

  static updateRecord(): void {
    const model = OpenBoxAutoSettingModel;
    // Both names now share one object, until updateTemporaryConfig renews the working config.
    model._autoConfig = model.autoConfig;
    storage.setItem(model.getPlayerKey(), JSON.stringify(model._autoConfig));
    GameModules.UnlockSystem.setSetting(SLOT, encodeConfig(model._autoConfig));
  }

  /** Discards unsaved changes. */
  static updateTemporaryConfig(): void {
    OpenBoxAutoSettingModel.autoConfig = CommonUtils.copyDataHandler(OpenBoxAutoSettingModel._autoConfig);
  }

  // ---- number of boxes at once

  static UpdateMultipleData(): void {
    const counts = records(GameModules.Config.BoxTierConfig).map(({ count }) => count);
    const most = Math.max(0, ...counts);
    const more =
      classOf<{ getPrivilegeAddMaxNum(type: number): number }>('ShopModel')?.getPrivilegeAddMaxNum(
        CardPrivilege.BoxesAtOnce,
      ) ?? 0;
    // Privileges extend the list beyond its highest number. Counts 1, 2, 5 with two more give 1,
    // 2, 5, 6, 7.
    OpenBoxAutoSettingModel.multipleData = [...counts, ...Array.from({ length: more }, (_, i) => most + 1 + i)];
  }

  /** Selects the maximum number of boxes at once. */
  static ChangeMaxMultCount(): void {
    const model = OpenBoxAutoSettingModel;
    const most = model.multipleData.indexOf(GameModules.BoxLayerModel.getAutoNum());
    // If the limit is not in the list, the saved position is kept. The save that follows also
    // stores other pending edits.
    model.autoConfig.multipleSelect = most < 0 ? model._autoConfig.multipleSelect : most;
    model.updateRecord();
    dispatch(MessageDef.BOX_INFO_UPDATE);
  }

  static updateStealFilter(item: number, remove: boolean): void {
    const { autoConfig } = OpenBoxAutoSettingModel;
    // An equal length means the item was not listed yet, which prevents duplicates. With 3 and 5
    // listed, adding 5 changes nothing and adding 7 appends it. Nothing is stored until
    // updateRecord runs.
    const others = autoConfig.land_steal_filter.filter((id) => id !== item);
    if (remove) autoConfig.land_steal_filter = others;
    else if (others.length === autoConfig.land_steal_filter.length) autoConfig.land_steal_filter.push(item);
  }
}
