import { Util } from '../../core/util/Util';
import { storage } from '../../engine';
import { tables } from '../neighbours';

/** Attribute id → value. */
export type Attributes = Record<string, number>;

export interface ItemCount {
  id: number;
  count: number;
}

const cut = (value: number, digits: number): string => String(Util.toFixed(value, digits));

const NOTICE_KEY = 'noticePopTime';
const dayOf = (ms: number): string => new Date(ms).toDateString();

/** What is reckoned with attributes and lists of items. */
export class GameUtil {
  /** One entry an item, its counts summed, in the order in which the items first came. */
  static minifyItemList(items: readonly ItemCount[]): ItemCount[] {
    const counts = new Map<number, number>();
    for (const { id, count } of items) counts.set(id, (counts.get(id) ?? 0) + count);
    return [...counts].map(([id, count]) => ({ id, count }));
  }

  static attrAddition(a: Attributes, b: Attributes): Attributes {
    const sum = { ...a };
    for (const [id, value] of Object.entries(b)) sum[id] = (sum[id] ?? 0) + value;
    return sum;
  }

  static attrMultiply = (attributes: Attributes, factor: number): Attributes =>
    Object.fromEntries(Object.entries(attributes).map(([id, value]) => [id, value * factor]));

  static calPowerByAttr(attributes: Attributes): number {
    const weight = (id: string) => tables().AttrConfig?.[id]?.power ?? 0;
    return Math.floor(Object.entries(attributes).reduce((sum, [id, value]) => sum + value * weight(id), 0));
  }

  /** Rates are kept in ten-thousandths and shown as percent. */
  static formatAttrValue(id: number | string, value: number, precision = 2): string {
    return tables().AttrConfig?.[id]?.isRate ? `${cut(value / 100, precision)}%` : cut(value, 0);
  }

  static formatAttrValue1 = (id: number | string, value: number): string => GameUtil.formatAttrValue(id, value, 1);

  /** A line for each attribute. */
  static getAttrDesc = (attributes: Attributes): string =>
    Object.entries(attributes)
      .map(([id, value]) => `${Util.parseAttrName(Number(id))}+${GameUtil.formatAttrValue(id, value)}`)
      .join('\n');

  /** The notices may open by themselves, unless the player has had enough of them for today. */
  static getNoticePopSetting = (): boolean => dayOf(Number(storage.getItem(NOTICE_KEY) ?? 0)) !== dayOf(Date.now());

  /** The time at which the player has had enough; 0 takes it back. */
  static setNoticePopSetting = (time: number): void => void storage.setItem(NOTICE_KEY, String(time));
}
