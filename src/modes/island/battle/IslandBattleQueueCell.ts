/*
 * Plays one fight as two shrinking strength bars. initCellInfo fills the heads, names and bars
 * once, then starts a frame callback that computes the strengths from the server time left until
 * endTime. The display stops changing once a side has reached its final strength, and whoever is
 * at 0 is then marked as defeated. The callback itself runs on until the owner calls Dispose.
 */
import { GameConst } from '../../../core/constants/GameConst';
import { DateUtils } from '../../../core/dates/DateUtils';
import { GameModules } from '../../../core/modules/GameModules';
import { Component, frame, type Image } from '../../../engine';
import { GameServer } from '../../../net/clock/GameServer';
import { IslandConst } from '../IslandConst';
import type { BattleInfo, BattleSide } from '../messages';
import type { War } from '../war/War';
import { ENEMY_BAR, OWN_BAR } from './QueueCell';

/** Time in ms for which the result is shown. */
export const AFTERWARDS = 800;

export interface IslandBattleQueueCell extends IslandBattleQueueCellSkin {}
/** A running fight. The strength of both sides decreases until the end. */
export class IslandBattleQueueCell extends Component {
  /**
   * Key of the cell in the panel's map, which the panel needs to remove it.
   */
  Handler = '';
  Data!: BattleInfo;
  /** The displayed strengths. */
  private shown: [left: number, right: number] | undefined;

  protected readonly war: War = GameModules.IslandModel;
  /** Displayed duration of a fight in s. */
  protected readonly showTime: number = GameModules.Config.IslandBaseConfig?.fightShowTime ?? 0;

  initCellInfo(key: string, battle: BattleInfo, building: number): void {
    this.makeParts();
    this.Handler = key;
    this.Data = battle;
    const { left, right } = battle;
    const { war } = this;
    // Monsters carry the camp frame of whoever holds the building; 0 hides it.
    const holder = war.getBuildDataByUId(building)?.camp ?? 0;
    this.head.data = { id: left.player?.avatar, url: left.player?.avatarUrl };
    this.nameLabel.text = left.player?.name || GameConst.NAMELESS;
    this.showFrame(this.headFrame, left.camp);
    const { player, monsterId = 0 } = right;
    this.enemyHead.data = player
      ? { id: player.avatar, url: player.avatarUrl }
      : { id: IslandConst.MonsterHead.headId };
    this.enemyNameLabel.text = player ? player.name || GameConst.NAMELESS : war.getMonsterNameById(monsterId);
    this.showFrame(this.enemyHeadFrame, player ? right.camp : holder);
    this.bar.maximum = fullOf(left);
    this.enemyBar.maximum = fullOf(right);
    (this.bar.thumb as Image).source = OWN_BAR;
    (this.enemyBar.thumb as Image).source = ENEMY_BAR;
    // The values change in each frame, so an animated bar would always be late.
    this.bar.slideDuration = this.enemyBar.slideDuration = 0;
    this.initFight();
  }

  private showFrame(image: Image, camp: number): void {
    image.visible = camp > 0;
    if (camp > 0) image.source = `wdbh_zjm_bm_tx${this.war.getColorCamp(camp)}_png`;
  }

  private initFight(): void {
    GameModules.SoundManager?.PlayEffect('effect_wdbh_duizhan_mp3');
    // Cleared before updateFight, which could otherwise take the values of an earlier fight as the
    // end of this one.
    this.shown = undefined;
    this.showLosers(false, false);
    this.updateFight();
    frame.start(this.updateFight, this);
  }

  private showLosers(left: boolean, right: boolean): void {
    this.imgLeftKill.visible = this.imgLeftMask.visible = left;
    this.imgRightKill.visible = this.imgRightMask.visible = right;
  }

  updateFight(): void {
    const { left, right, endTime } = this.Data;
    const { shown } = this;
    // These are the strengths of the previous call, so the final values are drawn once before the
    // losers are marked.
    if (shown && (shown[0] <= left.endTroops || shown[1] <= right.endTroops)) {
      this.showLosers(shown[0] <= 0, shown[1] <= 0);
      return;
    }
    const rest = Math.max(0, endTime - GameServer.serverTimeMilli);
    const length = this.showTime * 1000;
    // With a showTime of 3 and 1500 ms left, done is 0.5, and a side going from 1000 to 400 shows
    // 700. With more than 3000 ms left it stays 0, and without a showTime the end result appears
    // at once.
    const done = length ? Math.max(0, 1 - rest / length) : 1;
    const now = ({ startTroops, endTroops }: BattleSide): number => startTroops + (endTroops - startTroops) * done;
    this.shown = [now(left), now(right)];
    [this.bar.value, this.enemyBar.value] = this.shown;
    this.timeLab.text = DateUtils.format_3(rest + AFTERWARDS);
  }

  Dispose(): void {
    frame.stop(this.updateFight, this);
  }
}

/**
 * At least 1, so that a bar never has a maximum of 0. Troops above the limit raise the maximum:
 * 1200 of 1000 gives 1200.
 */
const fullOf = ({ maxTroops, startTroops }: BattleSide): number => Math.max(1, maxTroops, startTroops);
