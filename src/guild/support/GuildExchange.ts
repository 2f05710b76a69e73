import { dispatch } from '../../core/bus/MessageCenter';
import { MessageDef } from '../../core/bus/MessageDef';
import { GameModules } from '../../core/modules/GameModules';
import { PushId, RequestId } from '../../net/protocol/messages';
import { GetRewardView } from '../../ui/popups/rewards/GetRewardView';
import { GuildPart } from '../base/GuildPart';
import type { Exchange } from './messages';

/** The board on which members exchange pieces of buildings. Shown in the homeland. */
export class GuildExchange extends GuildPart {
  private board: { exchanges: Exchange[] } | null = null;

  constructor() {
    super();
    this.regNetMsg(PushId.guildExchanges, this.onGuildExchange);
    this.regNetMsg(PushId.guildExchangeNew, this.onGuildExchangeAdd);
    this.regNetMsg(PushId.guildExchangeGone, this.onGuildExchangeRemove);
  }

  private onGuildExchange({ exchanges }: { exchanges: Exchange[] }): void {
    this.board = { exchanges };
    dispatch(MessageDef.GUILD_EXCHANGE_UPDATE);
  }

  private onGuildExchangeAdd({ exchange }: { exchange: Exchange }): void {
    this.onGuildExchange({ exchanges: [...this.others(exchange.uid), exchange] });
  }

  private onGuildExchangeRemove({ uid }: { uid: number }): void {
    this.onGuildExchange({ exchanges: this.others(uid) });
  }

  private others(uid: number): Exchange[] {
    return (this.board?.exchanges ?? []).filter((one) => one.uid !== uid);
  }

  /** Null without a guild. `exchanges` is null until the server has sent them. */
  getExchangeData(): { exchanges: Exchange[] } | null {
    return GameModules.AllianceModel.isHaveAlliance() ? this.board : null;
  }

  /** Accepts an offer: gives the wanted piece and receives the chosen one. */
  sendExchange(uid: number, itemId: number, chooseId: number): void {
    this.askPerRow(RequestId.guildExchange, { uid, itemId, chooseId }, {}, ({ rewardInfo }) => {
      GetRewardView.Open(rewardInfo);
      dispatch(MessageDef.GUILD_EXCHANGE_SECESS);
    });
  }

  /** Withdraws the player's own offer. */
  sendCancelExchange(): void {
    this.askOnce(RequestId.guildExchangeCancel, {}, {});
  }
}
