/*
 * Defines the window of the guild hunt, with one tab for the fight and one for the rewards, and
 * the list of members who cheered. The window's check asks AllianceModel whether the player may
 * hunt and can explain a refusal.
 */
import { GameModules } from '../../core/modules/GameModules';
import { tip } from '../../core/text/words';
import { type SystemPage, TabPopup } from '../../ui/window/SystemWindow';
import { deedPanel } from '../base/DeedPanel';
import { AllianceHuntingPanel } from './AllianceHuntingPanel';
import { AllianceHuntingRewardPanel } from './AllianceHuntingRewardPanel';

const TITLE = 30030763; // 仙盟狩猎
const NO_GUILD = 30032782; // 先加入一个仙盟吧
const MOVED = 30030814; // 今日已在别的仙盟狩猎，明日再来吧
const HELP = 4;

/** The hunt of the guild's boss. */
export class AllianceHuntingMainWin extends TabPopup {
  static override NEEDS_GUILD = true;
  static override NAME = TITLE;

  static override openCheck(showTip: unknown = true): boolean {
    const { AllianceModel: guild } = GameModules;
    // Only a literal false keeps the check silent; 0 or a missing argument still shows the tip.
    const isTold = showTip !== false;
    if (!guild.isHaveAlliance() || !guild.isHuntingOpen()) {
      if (isTold) tip(guild.isHaveAlliance() ? MOVED : NO_GUILD);
      return false;
    }
    return true;
  }

  protected override pages(): SystemPage[] {
    return [
      { page: AllianceHuntingPanel, red: 'GuildHuntingTab', help: HELP },
      { page: AllianceHuntingRewardPanel, red: 'GuildRewardTab', help: HELP },
    ];
  }
}

export const AllianceHuntingAssistDetailPanel = deedPanel({
  title: 30030773, // 助威名单
  says: 30030774, // 今日为狩猎助威的道友
  head: 30030776, // 助威
  done: 30030777, // 已助威
  open: 30030778, // 未助威
  // A function, so the records are read when needed and not while the module loads.
  by: () => GameModules.AllianceModel.getHuntingAssistRecords(),
  events: ['Guild_Boss_Info_Update'],
});
