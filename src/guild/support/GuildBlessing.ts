import { dispatch } from '../../core/bus/MessageCenter';
import { MessageDef } from '../../core/bus/MessageDef';
import { GameModules } from '../../core/modules/GameModules';
import { PushId, RequestId } from '../../net/protocol/messages';
import { GetRewardView } from '../../ui/popups/rewards/GetRewardView';
import { GuildPart } from '../base/GuildPart';
import type { Blessing } from './messages';
import { blessingsNeeded, type SupportTables } from './rules';

declare module '../../core/config/rows' {
  interface TableColumns {
    'guild/support': SupportTables;
  }
}

/** The daily blessing: all members contribute, and everyone gets a reward when it is complete. */
export class GuildBlessing extends GuildPart {
  private blessing: Blessing = { level: 1, value: 0, count: 0, list: [], claimed: false };

  constructor() {
    super();
    this.regNetMsg(PushId.guildBlessing, this.onBlessUpdate);
  }

  private onBlessUpdate(blessing: Blessing): void {
    this.blessing = blessing;
    dispatch(MessageDef.Guild_Bless_Update);
  }

  /** The level of the guild in the morning. A new level applies from the next day. */
  getBlessLv(): number {
    return this.blessing.level;
  }

  /** The number of blessings that completes today's. */
  getBlessNeeded(): number {
    return blessingsNeeded(GameModules.Config, this.blessing);
  }

  getBlessVal(): number {
    return this.blessing.value;
  }

  getBlessCount(): number {
    return this.blessing.count;
  }

  getBlessList(): readonly string[] {
    return this.blessing.list;
  }

  getIsReceiveBlesReward(): boolean {
    return this.blessing.claimed;
  }

  /** Whether the blessing is complete. */
  isBlessed(): boolean {
    return this.blessing.value >= this.getBlessNeeded();
  }

  canBless(): boolean {
    return !this.isBlessed() && this.blessing.count < (GameModules.Config.GuildBaseConfig?.blessCount ?? 0);
  }

  /** Whether the player can bless or claim his reward. */
  hasToBless(): boolean {
    return this.isBlessed() ? !this.blessing.claimed : this.canBless();
  }

  /** Counts the blessing at once, because the next tap can come before the server's count. */
  sendBless(): void {
    const { blessing } = this;
    const failed = (): void => {
      if (this.blessing !== blessing) return;
      blessing.count--;
      dispatch(MessageDef.Guild_Bless_Update);
    };
    if (this.askOnce(RequestId.guildBless, {}, {}, undefined, failed)) blessing.count++;
  }

  sendBlessReward(): void {
    this.askOnce(RequestId.guildBlessReward, {}, {}, ({ rewardInfo }) => GetRewardView.Open(rewardInfo));
  }
}
