import { MessageDef } from '../../core/bus/MessageDef';
import { DateUtils } from '../../core/dates/DateUtils';
import { GameModules } from '../../core/modules/GameModules';
import { say } from '../../core/text/say';
import { text } from '../../core/text/words';
import { Util } from '../../core/util/Util';
import { ItemRenderer } from '../../core/view/ItemRenderer';
import { GameServer } from '../../net/clock/GameServer';
import { listWindow } from '../../ui/lists/listWindow';
import { isPlayer } from '../../ui/people/look';
import { openWindow } from '../../ui/windows';
import type { AttackLog, PastBattle } from './messages';

const LOG = 30030871; // 战报
const RECORDS = 30030829; // 历战记录
const WON = 30030847; // {0}战胜了{1}
const LOST = 30030874; // {0}不敌{1}
const THREE_ROWS = 580;

export interface GuildBattleLogCell extends GuildBattleLogCellSkin {}
/** Row of an attack. The player can share and replay his own attacks on other players. */
export class GuildBattleLogCell extends ItemRenderer<AttackLog> {
  protected override childrenCreated(): void {
    super.childrenCreated();
    const { ShareModel } = GameModules;
    // The guild is a possible target, too, because the attack was made for it.
    this.shareBtn.addClickEvent(() => {
      const { recordId } = this.data;
      if (recordId) openWindow('ShareSelectionView', (channel) => ShareModel.sendShareFight(channel, recordId), true);
    });
    this.replayBtn.addClickEvent(() => {
      const { recordId } = this.data;
      if (recordId) ShareModel.sendShareCallBackFight(recordId);
    });
  }

  protected override dataChanged(): void {
    if (!this.data) return;
    const { atkPlayerInfo: attacker, defPlayerInfo: defender, isWin, addStar, time, recordId } = this.data;
    this.currentState = isWin ? 'win' : 'lose';
    this.starLab.text = String(addStar);
    this.newsLab.text = text(isWin ? WON : LOST, attacker.name, defender.name);
    this.timeLab.text = say('{0}前', DateUtils.format_4(Math.max(0, GameServer.serverTimeMilli - time)));
    const isOwn = attacker.dbid === GameModules.ActorModel.actorID;
    const canShow = !!recordId && isPlayer(defender.dbid) && isOwn;
    Util.setIncludeInLayoutVisible(this.buttonGroup, canShow);
    // Without buttons, the text has the whole row.
    this.newsLab.width = canShow ? 300 : 460;
  }
}

/** Attacks of the guild's members in this battle. */
export class GuildBattleLogWin extends listWindow({
  title: LOG,
  cell: 'GuildBattleLogCell',
  empty: () => say('本场盟战还没有人出战'),
  rows: () => GameModules.AllianceModel.guildBattleInfo.myGuildLog,
  events: [MessageDef.GUILD_Battle_UPDATE],
}) {
  static override NEEDS_GUILD = true;
}

export interface GuildBattleBattleRecordCell extends GuildBattleBattleRecordCellSkin {}
/** A past battle. */
export class GuildBattleBattleRecordCell extends ItemRenderer<PastBattle> {
  protected override dataChanged(): void {
    if (!this.data) return;
    const { self, other } = this.data;
    this.mySide.show(self);
    this.myResultImg.source = self.changeScore >= 0 ? 'xmz_txt_win' : 'xmz_txt_lose';
    for (const part of [this.enemySide, this.enemyResultImg]) part.visible = !!other;
    this.restLab.visible = !other;
    if (!other) return;
    this.enemySide.show(other);
    this.enemyResultImg.source = other.changeScore > 0 ? 'xmz_txt_win' : 'xmz_txt_lose';
  }
}

/** The past battles of the guild, newest first. */
export class GuildBattleBattleRecordWin extends listWindow<[records?: PastBattle[]]>({
  title: RECORDS,
  cell: 'GuildBattleBattleRecordCell',
  empty: () => say('仙盟还没有打过盟战'),
  rows: (records = []) => [...records].reverse(),
}) {
  static override NEEDS_GUILD = true;

  protected override initUI(): void {
    super.initUI();
    // The rows arrive later and must not change the height.
    this.scroller.minHeight = this.scroller.maxHeight = THREE_ROWS;
  }

  protected override OnOpen(): void {
    super.OnOpen();
    // Hide the "nothing here" message until the reply arrives.
    Util.setIncludeInLayoutVisible(this.emptyGroup, false);
    GameModules.AllianceModel.requestGuildBattleRecord((records) => this.isShow() && this.OnResume(records));
  }
}
