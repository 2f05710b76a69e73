import type { RowIn } from '../../core/config/rows';
import { DateUtils } from '../../core/dates/DateUtils';
import { GameModules } from '../../core/modules/GameModules';
import { text, tip } from '../../core/text/words';
import { CommonUtils } from '../../core/util/CommonUtils';
import { Util } from '../../core/util/Util';
import { hostAnswer } from '../../core/view/hostAnswer';
import { type Button, storage } from '../../engine';
import { platform } from '../../launcher/host/platform';
import { GameServer } from '../../net/clock/GameServer';
import { refusal } from '../../net/http/textCheck';
import { mergeStacks } from '../rows';
import { type Attributes, addAttributes, powerOfAttributes } from './attributes';

export type { Attributes } from './attributes';

export interface ItemCount {
  id: number;
  count: number;
}

/** Cuts a number after some decimals. The tolerance is for exact values: 100 * 8.2 is slightly less than 820. */
const cut = (value: number, digits: number): string => String(Math.floor(value * 10 ** digits + 1e-6) / 10 ** digits);

const NOTICE_KEY = 'noticePopTime';
const NOT_ALLOWED = 30032815; // 内容里有不合适的词语
const NO_ANSWER = 30030072; // 网络连接失败，请稍后再试
const dayOf = (ms: number): string => new Date(ms).toDateString();

/** Types of attributes whose values are rates, unless their row says otherwise. */
const RATES = [3, 4, 5];
const isRate = (row: RowIn<'AttrConfig'> | undefined): boolean => !!(row?.isRate ?? RATES.includes(row?.type ?? 0));

/** Calculations with attributes and item lists. */
export class GameUtil {
  static minifyItemList = (items: readonly ItemCount[]): ItemCount[] => mergeStacks(items);

  // ---- attributes

  static attrAddition = (a: Attributes, b: Attributes): Attributes => addAttributes({ ...a }, b);
  static attrSubtract = (a: Attributes, b: Attributes): Attributes => addAttributes({ ...a }, b, -1);
  static attrMultiply = (attributes: Attributes, factor: number): Attributes => addAttributes({}, attributes, factor);
  static calPowerByAttr = (attributes: Attributes): number =>
    powerOfAttributes(attributes, GameModules.Config.AttrConfig);

  /** Formats rates, which are stored in 1/10000, as percent. */
  static formatAttrValue(id: number | string, value: number, precision = 2): string {
    return isRate(GameModules.Config.AttrConfig?.[id]) ? `${cut(value / 100, precision)}%` : cut(value, 0);
  }

  /** For narrow rows of attributes: all digits below ten million, abbreviated above. Use `formatAttrValue` to compare values. */
  static formatAttrValue1(id: number | string, value: number): string {
    const isLong = value >= 1e7 && !isRate(GameModules.Config.AttrConfig?.[id]);
    return isLong ? CommonUtils.overLength(value) : GameUtil.formatAttrValue(id, value, 1);
  }

  /** One line per attribute. */
  static getAttrDesc = (attributes: Attributes): string =>
    Object.entries(attributes)
      .map(([id, value]) => `${Util.parseAttrName(Number(id))}+${GameUtil.formatAttrValue(id, value)}`)
      .join('\n');

  // ---- the player

  /** Whether the player created his character more than `days` days ago. */
  static checkIsOverCreateRoleTime(days: number): boolean {
    const created = GameModules.PlayerInfoModel?.playerInfo?.createTime;
    return created !== undefined && GameServer.serverTimeMilli - created > days * DateUtils.MS_PER_DAY;
  }

  /** Lets the host check a text before others can read it. If it is rejected or cannot be checked, the player is told why. */
  static async secCheck(words: string, _scene: string, passed: () => void, refused?: () => void): Promise<void> {
    refusal.reason = '';
    const isAllowed: unknown = await hostAnswer(platform.msgSecCheck(words)).catch(() => {
      refusal.reason = text(NO_ANSWER);
    });
    if (isAllowed) return passed();
    tip(refusal.reason || NOT_ALLOWED);
    refused?.();
  }

  /** Name of a purchase for real money, with the number if it is above 1. */
  static getPayItemCashByLangStr(id: number, count = 1): string {
    const name = GameModules.Config.ShopConfig?.[id]?.name ?? GameModules.Config.PayConfig?.[id]?.name;
    const title = name ? text(name) : Util.getPayItemCashText(id);
    return count > 1 ? `${title}×${count}` : title;
  }

  /** Shows whether the system of a bottom bar button is unlocked. */
  static setMainPanelBottomBtnUnlock(button: Button & { lockGroup?: { visible: boolean } }, unlocked: boolean): void {
    Util.setGray(button, !unlocked);
    if (button.lockGroup) button.lockGroup.visible = !unlocked;
  }

  // ---- announcements

  /** Whether announcements may open automatically: the player has not disabled them today. */
  static getNoticePopSetting = (): boolean => dayOf(Number(storage.getItem(NOTICE_KEY) ?? 0)) !== dayOf(Date.now());

  /** Stores the time at which the player disabled announcements; 0 enables them again. */
  static setNoticePopSetting = (time: number): void => void storage.setItem(NOTICE_KEY, String(time));
}
