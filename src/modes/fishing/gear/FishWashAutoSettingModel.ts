/*
 * Holds the player's conditions for automatic washing, the flag that says whether it runs, and the
 * test that ends it. Init builds the list of selectable attributes, loads the stored settings and
 * then lifts the wanted count to what the fishing level guarantees. The settings window edits
 * autoConfig in place and saves it through updateRecord. Changes of isOpen are announced by a
 * message, and each result of a run is passed to checkStopCondition.
 */
import { dispatch, MessageCenter } from '../../../core/bus/MessageCenter';
import { MessageDef } from '../../../core/bus/MessageDef';
import { GameModules } from '../../../core/modules/GameModules';
import { UserInfo } from '../../../core/session/UserInfo';
import { tip } from '../../../core/text/words';
import { storage } from '../../../engine';
import type { FishAttr } from '../rules';

/** Any attribute. */
export const ANY = -1;
export enum FishWashAutoLineEnum {
  line1 = 1,
  line2 = 2,
  line3 = 3,
}

/**
 * The two slots are met together, by two different attributes of a result; ANY leaves a slot free.
 */
export interface WashLine {
  isSelected: boolean;
  typeArr: [type: number, type: number];
}
/** Attributes that the player wants from rerolls. */
export interface WashSettings {
  /** Conditions, each for two attributes together. */
  fishing_attr_type: Record<number, WashLine>;
  fishing_min_attr_count: { isSelected: boolean; count: number };
}

const STOPPED = 30035947; // 自动洗竿已停止
const FOUND = 30035949; // 洗出了想要的灵性
const ENOUGH = 30035950; // 灵性条数已达到要求
export const LINES = [FishWashAutoLineEnum.line1, FishWashAutoLineEnum.line2, FishWashAutoLineEnum.line3];

/** Reads the stored settings. Missing and invalid values are replaced by defaults. */
function settingsFrom(stored: unknown): WashSettings {
  // Storage may hold anything, so each value is checked by itself and one bad value does not
  // discard the rest. A stored typeArr of [12] becomes [12, ANY].
  const { fishing_attr_type: lines, fishing_min_attr_count: least } = (stored ?? {}) as Partial<WashSettings>;
  const line = (key: number): WashLine => {
    const { isSelected, typeArr } = lines?.[key] ?? {};
    const types = Array.isArray(typeArr) ? typeArr : [];
    const at = (place: number) => (typeof types[place] === 'number' ? types[place] : ANY);
    return { isSelected: !!isSelected, typeArr: [at(0), at(1)] };
  };
  return {
    fishing_attr_type: Object.fromEntries(LINES.map((key) => [key, line(key)])),
    fishing_min_attr_count: {
      isSelected: !!least?.isSelected,
      count: typeof least?.count === 'number' ? least.count : 1,
    },
  };
}

function parsed(json: string | null): unknown {
  // Broken JSON is treated like no stored value, so loading goes on with defaults.
  try {
    return json ? JSON.parse(json) : null;
  } catch {
    return null;
  }
}

const holds = ({ typeArr }: WashLine, attrs: readonly FishAttr[]): boolean => {
  const left = attrs.map(({ type }) => type);
  return typeArr.every((type) => {
    if (type === ANY) return true;
    const at = left.indexOf(type);
    // A matched attribute is used up, so one attribute cannot fill both slots. For [7, 7] against
    // types 7 and 3, the first slot takes the 7, the second finds only 3 left, and the line fails.
    if (at >= 0) left.splice(at, 1);
    return at >= 0;
  });
};

/** State of automatic rerolls, and the results at which they stop. */
export class FishWashAutoSettingModel {
  static readonly LOCAL_KEY = 'FishWashAuToSettingConfig';
  static autoConfig = settingsFrom(null);
  /** Attributes that can be selected in a condition. */
  static fishing_wash_attr_type = [ANY];
  private static isRunning = false;

  static get isOpen(): boolean {
    return FishWashAutoSettingModel.isRunning;
  }

  static set isOpen(isOpen: boolean) {
    // The value is stored before the message goes out, since listeners read it back. Setting false
    // shows the tip even if it was false already, so callers that may be late check first.
    FishWashAutoSettingModel.isRunning = isOpen;
    if (!isOpen) tip(STOPPED);
    dispatch(MessageDef.FISH_WASH_AUTO_SETTING_UPDATE);
  }

  /**
   * Settings are kept apart for each user and server. The key is built at each call, so it follows
   * the current login.
   */
  static getPlayerKey = (): string => `${FishWashAutoSettingModel.LOCAL_KEY}_${UserInfo.UserID}_${UserInfo.ServerID}`;

  /** Loads the player's settings after login. */
  static Init(): void {
    const model = FishWashAutoSettingModel;
    const rows = Object.entries(GameModules.Config.FishWashAttrDescConfig ?? {});
    // ANY must stay first: the settings window falls back to index 0 for an unknown type.
    model.fishing_wash_attr_type = [ANY, ...rows.filter(([, row]) => row?.isWash === 1).map(([type]) => Number(type))];
    MessageCenter.ins().addListener(MessageDef.FISH_START_FISHING_UPDATE, model.fishLevelUpdate, model);
    model.autoConfig = settingsFrom(parsed(storage.getItem(model.getPlayerKey())));
    // Must come after loading, because it corrects the loaded count.
    model.fishLevelUpdate();
  }

  static updateRecord(): void {
    storage.setItem(FishWashAutoSettingModel.getPlayerKey(), JSON.stringify(FishWashAutoSettingModel.autoConfig));
  }

  /** Raises the wanted number of attributes to the minimum of the player's fishing level. */
  static fishLevelUpdate(): void {
    const level = GameModules.FishingModel?.getFishLv() ?? 0;
    const least = GameModules.Config.FishLevelConfig?.[level]?.washCount[0]?.count ?? 0;
    const wanted = FishWashAutoSettingModel.autoConfig.fishing_min_attr_count;
    // Only raises, never lowers: with a minimum of 2, a wanted 1 becomes 2 and a wanted 4 stays. A
    // level without a row gives 0 and changes nothing.
    if (wanted.count >= least) return;
    wanted.count = least;
    FishWashAutoSettingModel.updateRecord();
  }

  /** Whether a result meets at least one of the player's conditions. */
  static checkStopCondition(attrs: readonly FishAttr[], showTip = false): boolean {
    const { fishing_attr_type: lines, fishing_min_attr_count: least } = FishWashAutoSettingModel.autoConfig;
    const isFound = LINES.some((key) => lines[key].isSelected && holds(lines[key], attrs));
    // Counts the attributes of the result whatever their type, so three attributes satisfy a
    // wanted count of 3.
    const isEnough = least.isSelected && attrs.length >= least.count;
    // If both conditions hold, the tip for the wanted attributes wins.
    if (showTip && (isFound || isEnough)) tip(isFound ? FOUND : ENOUGH);
    return isFound || isEnough;
  }
}
