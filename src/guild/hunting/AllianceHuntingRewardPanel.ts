/*
 * Lists the damage that members have dealt and the rewards for the guild's total damage. The panel
 * builds both lists from AllianceModel on opening and after each of three events, and its two
 * kinds of rows draw themselves from the data they get. A reward row also asks the model for the
 * total damage and the player's own fights, so it depends on more than its data.
 */
import { MessageDef } from '../../core/bus/MessageDef';
import { GameModules } from '../../core/modules/GameModules';
import { say } from '../../core/text/say';
import { text, tip } from '../../core/text/words';
import { UIUtils } from '../../core/ui/UIUtils';
import { CommonUtils } from '../../core/util/CommonUtils';
import { Util } from '../../core/util/Util';
import { BaseView } from '../../core/view/BaseView';
import { ItemRenderer } from '../../core/view/ItemRenderer';
import { escapeMarkup, parseMarkup } from '../../engine';
import { openWindow } from '../../ui/windows';
import type { Hunt } from './messages';
import { listedThresholds, type Threshold } from './rules';

const NAME = 30030764; // 狩猎奖励
const LINE = 30030780; // {0} 造成了 {1} 伤害
const REACHES = 30030794; // 全盟累计伤害达到{0}
const short = CommonUtils.overLength;

export interface AllianceHuntingRewardInfoItem extends AllianceHuntingRewardInfoItemSkin {}
/** Row with a member's damage. */
export class AllianceHuntingRewardInfoItem extends ItemRenderer<Hunt['log'][number]> {
  protected override dataChanged(): void {
    const { name, damage } = this.data;
    // The finished text is parsed as markup, so a name must be escaped first; otherwise its
    // characters could be read as tags.
    this.label.textFlow = parseMarkup(text(LINE, escapeMarkup(name), damage));
  }
}

export interface AllianceHuntingRewardItem extends AllianceHuntingRewardItemSkin {}
/** Row of a damage threshold and its reward. */
export class AllianceHuntingRewardItem extends ItemRenderer<{ cfg: Threshold; isReceive: boolean }> {
  protected override childrenCreated(): void {
    super.childrenCreated();
    this.claimBtn.addClickEvent(() => {
      const { AllianceModel: guild } = GameModules;
      // The request names no threshold, so it is the same from whichever row it is sent.
      if (guild.getHuntingChallangeCnt() > 0) guild.sendHuntingReward();
      else tip(say('今日参加过狩猎，才能领取'));
    });
    this.goBtn.addClickEvent(() => openWindow('AllianceHuntingMainWin', 0));
  }

  protected override dataChanged(): void {
    const { cfg, isReceive } = this.data;
    const { AllianceModel: guild } = GameModules;
    const damage = guild.getHuntingDamage();
    const isReached = damage >= cfg.damage;
    // A claimed reward counts as taken whatever the damage. Otherwise reaching the exact value is
    // enough: 500 damage meets a threshold of 500.
    this.currentState = isReceive ? 'taken' : isReached ? 'reached' : 'ahead';
    this.titleLab.text = text(REACHES, short(cfg.damage));
    UIUtils.setProgressLabel(this.progressLab, damage, cfg.damage, 0, true);
    this.rewardList.updateData(cfg.rewards);
    // Only members who have fought today can claim.
    const canTake = guild.getHuntingChallangeCnt() > 0;
    UIUtils.setGray(this.claimBtn, !canTake);
    // The red point needs all three: threshold reached, reward not yet claimed, and a fight by the
    // player today.
    UIUtils.ShowRedPoint(this.claimBtn, isReached && !isReceive && canTake);
  }
}

export interface AllianceHuntingRewardPanel extends AllianceHuntingRewardPanelSkin {}
/** List of fights, and the rewards for the total damage. */
export class AllianceHuntingRewardPanel extends BaseView {
  static override NAME = NAME;

  protected override OnOpen(): void {
    const { Hunting_Receive_Reward_Update, Guild_Boss_Info_Update, GUILD_VIEW_UPDATE } = MessageDef;
    for (const event of [Hunting_Receive_Reward_Update, Guild_Boss_Info_Update, GUILD_VIEW_UPDATE])
      this.observe(event, this.draw);
    this.draw();
  }

  private draw(): void {
    const { AllianceModel: guild, Config } = GameModules;
    // Reversing works in place, so a copy is turned and the array from the model keeps its order.
    const log = [...guild.getHuntingDamageRecords()].reverse();
    Util.setIncludeInLayoutVisible(this.logGroup, log.length > 0);
    this.logList.updateData(log);
    const shown = Config.GuildBaseConfig?.bossDamageShow ?? 0;
    // Thresholds without rewards get no row here, although the hunting panel counts them in its
    // progress.
    const thresholds = guild.getGuildBossCfgList().filter(({ rewards }) => rewards.length);
    const rows = listedThresholds(thresholds, guild.getHuntingDamage(), shown).map((cfg) => ({
      cfg,
      isReceive: guild.checkHuntingDamageRewardIsReceive(cfg.id),
    }));
    // Unclaimed rewards come first. The sort is stable, so the order within both groups stays: if
    // the first of three is claimed, the rows become 2, 3, 1.
    this.rewardList.updateData(rows.sort((a, b) => Number(a.isReceive) - Number(b.isReceive)));
  }
}
