import { MessageDef } from '../../core/bus/MessageDef';
import { GameModules } from '../../core/modules/GameModules';
import { say } from '../../core/text/say';
import { tip } from '../../core/text/words';
import { Util } from '../../core/util/Util';
import { listWindow } from '../../ui/lists/listWindow';
import { ladderFight } from '../base/FightLogItem';

const TITLE = 30031403; // 对战记录
const NOT_OPEN = 30098018; // 现在不是海选时间
const FIVE_ROWS = 712;

/** The player's audition fights, newest first. */
export class TopArenaLogView extends listWindow({
  title: TITLE,
  cell: 'FightLogItem',
  empty: () => say('还没有对战记录'),
  rows: () =>
    [...GameModules.TopArenaModel.getLogList()].sort((a, b) => b.logtime - a.logtime).map((log) => ladderFight(log)),
  events: [MessageDef.TOP_COMBAT_LOG_VIEW_UPDATE],
}) {
  static override openCheck(showTip: unknown = true): boolean {
    const isOpen = GameModules.TopArenaModel.IsAuditionOpen();
    if (!isOpen && showTip !== false) tip(NOT_OPEN);
    return isOpen;
  }

  protected override initUI(): void {
    super.initUI();
    // The rows arrive later and must not change the height.
    this.scroller.minHeight = this.scroller.maxHeight = FIVE_ROWS;
  }

  protected override OnOpen(): void {
    super.OnOpen();
    // Hide the "nothing here" message until the reply arrives.
    Util.setIncludeInLayoutVisible(this.emptyGroup, false);
    GameModules.TopArenaModel.sendChallengeLog();
  }
}
