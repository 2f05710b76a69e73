import { type DisplayObject, Ease, Point, Tween } from '../../engine';
import { AppInfo } from '../../launcher/app/AppInfo';
import { LocalStorageUtil } from '../../launcher/app/LocalStorageUtil';
import { GameConst } from '../constants/GameConst';
import { GameModules } from '../modules/GameModules';
import { type Class, registry } from '../modules/registry';
import { convertPoint } from '../random/MathUtils';
import { StringUtils } from '../text/StringUtils';
import { TextFlowUtils } from '../text/TextFlowUtils';
import { TimerManager } from '../timers/TimerManager';
import { getUserSerialInfo, readNumber, writeNumber } from './localSettings';
import * as wide from './wideBits';

const { HIGH, LOW } = GameConst.FRAME_RATE;
const STEP = GameConst.SEC_MILLI_PER_FRAME;
const MINUTE = 60_000;

type Language = Record<string, string>;
type Tables = Record<string, Record<string, Record<string, unknown>> | undefined>;

const tables = (): Tables => GameModules.Config as unknown as Tables;
const two = (value: number): string => (value <= 9 ? `0${value}` : String(value));

/** Small functions that every part of the game calls. */
export class Util {
  static readonly SAFE_NUM_BASE = wide.SAFE_NUM_BASE;

  // ---- texts

  /** The text of a language id. An unknown id is said in the console and shows nothing, in test mode its number. */
  static ConvertLanguageToText(id: number | string): string {
    const row = tables().LanguageConfig?.[id] as Language | undefined;
    if (row) return row[AppInfo.lang] ?? '';
    console.warn('找不到语言包id ', id);
    return AppInfo.testMode ? `[LANG ${id}]` : '';
  }

  static strformat = StringUtils.Format;

  static strformatByLangId = (id: number | string, ...values: unknown[]): string =>
    StringUtils.Format(Util.ConvertLanguageToText(id), ...values);

  static generateTextFlowByLangId = (id: number | string, ...values: unknown[]) =>
    TextFlowUtils.generateTextFlow(Util.strformatByLangId(id, ...values));

  static parseAttrName(id: number): string {
    const row = tables().AttrConfig?.[id];
    return row ? Util.strformatByLangId(row.name as number) : '';
  }

  static parseAttrNameAndValue(id: number, value: number): string {
    const name = Util.parseAttrName(id);
    const GameUtil = registry.find('GameUtil') as unknown as
      | { formatAttrValue(id: number, value: number): string }
      | undefined;
    return name && `${name}: +${GameUtil?.formatAttrValue(id, value) ?? value}`;
  }

  /** 13 → 十三, in the words of the current language. */
  static numToChinese(value: number): string {
    const digit = (n: number) => Util.ConvertLanguageToText(30090576 + n);
    const places = [0, 30090586, 30090587, 30090588, 30090589, 30090590, 30090586, 30090587, 30090588];
    const place = (n: number) => (n && places[n] ? Util.ConvertLanguageToText(places[n]) : '');
    if (value < 0) return digit(0);
    if (value <= 10) return digit(value) || digit(0);
    if (value < 20) return place(1) + digit(value % 10);
    const digits = [...String(value)].map(Number);
    let text = '';
    for (const [i, d] of digits.entries()) {
      if (d) text += digit(d) + place(digits.length - 1 - i);
      // Inner zeros are read once; the last place of a round number is said as the table has it.
      else if (digits[i + 1] || (value < 100 && i === digits.length - 1)) text += digit(0);
    }
    return text;
  }

  static simplifyString = (text: string, length = 6): string =>
    text.length > length ? `${text.slice(0, length)}...` : text;

  static checkStrIsEmptyOrWhitespace = (text: string): boolean => !text.trim();

  // ---- prices

  private static pay = (id: number) => tables().PayConfig?.[id] as { priceR: number; priceD: number } | undefined;

  /** Yuan in mainland builds, dollars elsewhere; 0 for an unknown id. */
  static getPayItemCash(id: number): number {
    const row = Util.pay(id);
    if (!row) return 0;
    return AppInfo.inChina ? row.priceR : row.priceD / 100;
  }

  static getPayItemCashText = (id: number): string => (AppInfo.inChina ? '￥' : '$') + Util.getPayItemCash(id);

  static changeRMBTOTTIOSPay = (yuan: number): number => Math.floor(10 * yuan * 10) / 10;

  static getTTIOSPayItemCash = (id: number, count = 1): number =>
    Util.changeRMBTOTTIOSPay(Util.getPayItemCash(id) * count);

  // ---- numbers and times

  static compTimeShow = two;

  static changTimeShow = (seconds: number): string =>
    `${two(Math.floor(seconds / 3600))}:${two(Math.floor(seconds / 60) % 60)}:${two(seconds % 60)}`;

  static getDateByTime(ms: number): string {
    const date = new Date(ms);
    const day = `${date.getFullYear()}-${date.getMonth() + 1}-${date.getDate()}`;
    return `${day} ${two(date.getHours())}:${two(date.getMinutes())}:${two(date.getSeconds())}`;
  }

  /** Cuts, never rounds. */
  static toFixed = (value: number, digits: number): number => Math.floor(value * 10 ** digits) / 10 ** digits;

  // ---- display objects

  static setIncludeInLayoutVisible(object: DisplayObject | null | undefined, shown: boolean): void {
    if (object) object.includeInLayout = object.visible = shown;
  }

  static setGray(object: DisplayObject | null | undefined, gray: boolean): void {
    const UIUtils = registry.find('UIUtils') as unknown as { setGray(o: unknown, gray: boolean, third: boolean): void };
    UIUtils?.setGray(object, gray, false);
  }

  static setGaryEnabled(object: (DisplayObject & { enabled?: boolean }) | null | undefined, gray: boolean): void {
    Util.setGray(object, gray);
    if (object) object.enabled = !gray;
  }

  static convertPoint = convertPoint;

  static getLocalToGlobal = (object: DisplayObject): Point =>
    object.parent?.localToGlobal(object.x, object.y) ?? new Point(object.x, object.y);

  /** The object itself or the nearest of its next ten ancestors that is of the class. */
  static GetParentByType<T>(object: DisplayObject | null, type: abstract new (...args: never[]) => T): T | null {
    let at = object;
    for (let steps = 0; at && steps <= 10; steps++, at = at.parent) if (at instanceof type) return at;
    return null;
  }

  /** The registered class of an object, with its class-level settings. */
  static GetClass(object: object | null | undefined): Class | null {
    const name = object ? registry.nameOf(object) : '';
    return name && registry.has(name) ? registry.find(name)! : null;
  }

  static XYNormalize(x: number, y: number): { x: number; y: number } {
    const angle = Math.atan2(y, x);
    return { x: Math.cos(angle), y: Math.sin(angle) };
  }

  /** Turns by half a circle as well: the round lists place their items with it. */
  static normalizeRadian(angle: number): number {
    const rest = angle % (2 * Math.PI);
    return rest < 0 ? rest + Math.PI : rest - Math.PI;
  }

  // ---- settings of this user on this device

  static getUserSerialInfo = getUserSerialInfo;
  static getFrameRateSetting = (otherwise = HIGH): number => readNumber('frameRate', otherwise);
  static setFrameRateSetting = (value: number): void => writeNumber('frameRate', value);
  static getOpenLowPowerLvSetting = (otherwise = 0): number => readNumber('openLowPowerLv', otherwise);
  static setOpenLowPowerLvSetting = (value: number): void => writeNumber('openLowPowerLv', value);
  static getPowerSavingSetting = (otherwise = 0): number => readNumber('powerSaving', otherwise);
  static setPowerSavingSetting = (value: number): void => writeNumber('powerSaving', value);
  static getCriShakeSetting = (otherwise = 0): number => readNumber('criShake', otherwise);
  static setCriShakeSetting = (value: number): void => writeNumber('criShake', value);
  static getSkipIntroSetting = (): boolean => LocalStorageUtil.getItem('skipIntro') === '1';
  static setSkipIntroSetting = (skip: boolean): void => void LocalStorageUtil.setItem('skipIntro', skip ? '1' : '0');

  static setLowFrameRateSwitch(low: boolean): void {
    const rate = low ? LOW : HIGH;
    Util.setFrameRateSetting(rate);
    (GameModules as { StageUtils?: { SetFrameRate(rate: number): void } }).StageUtils?.SetFrameRate(rate);
  }

  /** Applies the saved choice. The low rate exists in the native shell alone. */
  static initGameFrameRate(): void {
    const { SettingModel } = GameModules as { SettingModel?: { lowEnergyModeOpenCheck(): boolean } };
    if (!AppInfo.params.lowConsum) Util.setLowFrameRateSwitch(false);
    else if (!SettingModel?.lowEnergyModeOpenCheck()) Util.setLowFrameRateSwitch(Util.getFrameRateSetting() <= LOW);
    if (!Util.isNative()) Util.setLowFrameRateSwitch(false);
  }

  /** Whether the native shell carries the game; the platform adapter knows. */
  static isNative = (): boolean => false;

  // ---- plain data

  /** Lists and plain records with all they hold; anything else as it is. */
  static deepCopy<T>(value: T): T {
    if (Array.isArray(value)) return value.map(Util.deepCopy) as T;
    if (typeof value !== 'object' || value === null) return value;
    const copy: Record<string, unknown> = {};
    for (const [key, member] of Object.entries(value)) setOwn(copy, key, Util.deepCopy(member));
    return copy as T;
  }

  static getObjectLen = (record: object): number => Object.keys(record).length;

  /** The attribute with the lowest id. */
  static getFirstAttr(attributes: Record<string, number>): { id: number; num: number } {
    const ids = Object.keys(attributes).map(Number);
    const id = ids.length ? Math.min(...ids) : 0;
    return { id, num: attributes[id] ?? 0 };
  }

  static getObjectPropertyDescriptor(object: object, name: string): PropertyDescriptor | undefined {
    for (let at: object | null = object; at; at = Object.getPrototypeOf(at)) {
      const found = Object.getOwnPropertyDescriptor(at, name);
      if (found) return found;
    }
    return undefined;
  }

  // ---- bits of numbers wider than 32

  static splitNumber = wide.splitNumber;
  static combineParts = wide.combineParts;
  static safeNumberOperation = wide.safeNumberOperation;
  static safeNumberAnd = (a: number, b: number): number => wide.safeNumberOperation(a, b, 1);
  static safeNumberOr = (a: number, b: number): number => wide.safeNumberOperation(a, b, 2);
  static safeNumberXor = (a: number, b: number): number => wide.safeNumberOperation(a, b, 3);
  static safeNumberLeftShift = wide.safeNumberLeftShift;
  static safeNumberRightShift = wide.safeNumberRightShift;

  // ---- animations

  /** Tints an object step by step. */
  static colorTo(object: DisplayObject, color: number, duration: number, wait = 0, callback?: () => void): void {
    const channels = (c: number) => [Math.floor(c / 65536), Math.floor(c / 256) % 256, c % 256];
    const target = channels(color);
    const now = channels(object.tint);
    const steps = duration / STEP;
    const increments = target.map((t, i) => Math.trunc((t - now[i]) / steps));
    let elapsed = 0;
    Tween.get({})
      .wait(wait)
      .call(() => {
        const timer = setInterval(() => {
          elapsed += STEP;
          if (elapsed < duration) {
            for (let i = 0; i < 3; i++) now[i] += increments[i];
            object.tint = Math.floor(256 * (256 * now[0] + now[1]) + now[2]);
            return;
          }
          clearInterval(timer);
          object.tint = color;
          callback?.();
        }, STEP);
      });
  }

  /** An endless shake that asks for attention. */
  static playShakeAni(object: DisplayObject): void {
    const { SEC_SHAKE_ROTATION: turn, SEC_SHAKE_TIME: time } = GameConst;
    const tween = Tween.get(object, { loop: true }).to({ rotation: -turn }, time);
    for (let i = 0; i < 7; i++) tween.to({ rotation: i % 2 ? -turn : turn }, 2 * time);
    tween.to({ rotation: 0 }, time).wait(1000);
  }

  /** An endless soft bounce. */
  static playBubbleTipAnim(object: DisplayObject): void {
    const scale = (value: number) => ({ scaleX: value, scaleY: value });
    Tween.get(object, { loop: true, override: true })
      .set(scale(1))
      .to(scale(0.74), 66, Ease.quadInOut)
      .to(scale(1.12), 100, Ease.quadInOut)
      .to(scale(1.16), 66)
      .to(scale(0.94), 100, Ease.quadInOut)
      .to(scale(1), 133, Ease.quadInOut)
      .wait(1000);
  }

  // ---- others

  static async copyToClipboard(text: string): Promise<void> {
    const { platform } = globalThis as { platform?: { copyToClipboard(text: string): Promise<boolean> } };
    const copied = await platform?.copyToClipboard(text);
    const tips = registry.find('UserTips') as (Class & { ins(): { showTipsByLangId(id: number): void } }) | undefined;
    tips?.ins().showTipsByLangId(copied ? 30020054 : 30020055);
  }

  /** Calls back at every full step of a countdown, each at most a minute long. */
  static setDoTimer(owner: object, period: number, callback: () => void): void {
    const step = Math.min(period, MINUTE);
    if (step <= 0) return;
    const first = period % (step * 1000) || step * 1000;
    TimerManager.ins().doTimer(
      first,
      1,
      () => {
        callback();
        TimerManager.ins().removeAll(owner);
        Util.setDoTimer(owner, period, callback);
      },
      owner,
    );
  }
}

/** Sets a member under any name, "__proto__" too. */
function setOwn(record: object, key: string, value: unknown): void {
  Object.defineProperty(record, key, { value, writable: true, enumerable: true, configurable: true });
}
