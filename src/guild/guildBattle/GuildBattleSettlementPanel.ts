/*
 * Extends the general fight result with a row of gained stars, taken from the server's reply.
 */
import type { FightReply } from '../../battle/fight/courses';
import { BattleSettlementView, type SettlementOptions } from '../../battle/fight/windows/BattleSettlementView';
import { Util } from '../../core/util/Util';
import type { Stack } from '../../ui/rows';

export interface GuildBattleSettlementPanel extends Pick<GuildBattleSettlementPanelSkin, 'starList'> {}
/** Result of an attack in the guild battle, with the stars gained. */
export class GuildBattleSettlementPanel extends BattleSettlementView {
  protected override OnOpen(
    win: boolean | number,
    rewards: Stack[] | null = [],
    options: SettlementOptions | null = null,
    reply?: FightReply,
  ): void {
    super.OnOpen(win, rewards, options);
    // Stars count only along with rewards: `null` rewards give 0 even if the reply has stars,
    // while omitted rewards become an empty list and let them count.
    const { star: stars = 0 } = (rewards && reply) || {};
    this.starList.updateData(Array.from({ length: stars }, () => 'xmz_icon_xin'));
    Util.setIncludeInLayoutVisible(this.starList, stars > 0);
  }
}
