import { DateUtils } from '../../core/dates/DateUtils';
import { GameModules } from '../../core/modules/GameModules';
import { UserInfo } from '../../core/session/UserInfo';
import { storage } from '../../engine';

/** Stores the last purchases on this device, so that the shop can highlight what the player buys every day. */
export class BuyRecords {
  private times: Record<number, number> | undefined;
  private owner = '';

  private get records(): Record<number, number> {
    const owner = `SHOP_BUY_RECORDS_${UserInfo.UserID}_${UserInfo.ServerID}`;
    if (this.owner !== owner) this.times = undefined;
    this.owner = owner;
    this.times ??= read(storage.getItem(owner));
    return this.times;
  }

  save(shopId: number, time: number): void {
    this.records[shopId] = time;
    storage.setItem(this.owner, JSON.stringify(this.records));
  }

  wasYesterday(shopId: number): boolean {
    const yesterday = GameModules.GameServer.serverTimeMilli - DateUtils.MS_PER_DAY;
    return DateUtils.isSameDay(this.records[shopId] ?? 0, yesterday);
  }
}

/** Parses stored data. Returns {} if it is invalid. */
function read(text: string | null): Record<number, number> {
  try {
    return { ...JSON.parse(text ?? '{}') };
  } catch {
    return {};
  }
}
