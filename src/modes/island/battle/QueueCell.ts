/*
 * Shows one attacker or defender as a list row with head, camp, strength, state and an attack
 * button. The queue pages build the rows, and dataChanged copies a row into the skin parts. The
 * button is visible only where canAttack allowed it at that update. A click then checks the
 * player's own running fight and team status before it sends the request.
 */
import { GameConst } from '../../../core/constants/GameConst';
import { GameModules } from '../../../core/modules/GameModules';
import { text, tip } from '../../../core/text/words';
import { UIUtils } from '../../../core/ui/UIUtils';
import { ItemRenderer } from '../../../core/view/ItemRenderer';
import type { Image } from '../../../engine';
import { GameServer } from '../../../net/clock/GameServer';
import { showPlayerCross } from '../../../ui/people/PlayerIcon';
import { IslandFollowStatus, IslandPlayerState as State } from '../constants';
import { IslandConst } from '../IslandConst';
import type { War } from '../war/War';
import { Words } from '../words';
import { canAttack, type QueueRow } from './queues';

/**
 * showStatus copies textColor and strokeColor onto the label under these names, so they must be
 * names of label properties.
 */
const fight = {
  icon: 'wdbh_dl_icon_zhandouzhong_png',
  words: Words.InFight,
  textColor: 0xff5858,
  strokeColor: 0x820000,
};
const march = { icon: 'wdbh_dl_icon_xunluzhong_png', words: Words.OnMarch, textColor: 0xbefffa, strokeColor: 0x0055a5 };

/** Pictures of the health bars of the player's side and of enemies. */
export const [OWN_BAR, ENEMY_BAR] = ['bar_jade_png', 'bar_red_png'];

export interface QueueCell extends IslandAtkQueueCellSkin {}
/** An attacker or defender of a building, with a button to attack him. */
export class QueueCell extends ItemRenderer<QueueRow> {
  protected readonly war: War = GameModules.IslandModel;

  constructor() {
    super();
    this.skinName = 'IslandAtkQueueCellSkin';
  }

  /**
   * The listeners are added once here, when the parts exist, because dataChanged runs again for
   * new rows.
   */
  protected override childrenCreated(): void {
    super.childrenCreated();
    this.atkBtn.addClickEvent(this.onClickAtk, this);
    UIUtils.SetClickEffect(this.atkBtn, this.atkBtn, 0.9);
    this.playerIcon.addClickEvent(this.onPalyerHeadClick, this);
  }

  protected override dataChanged(): void {
    const { data: row, war } = this;
    if (!row) return;
    const { player, camp, hp, maxHp } = row;
    const isOwn = camp === war.camp;
    // Camp 0 means no camp and gets color 0, which hides the frame and the flag.
    const color = camp > 0 ? war.getColorCamp(camp) : 0;
    this.playerIcon.data = { id: player?.avatar ?? this.monsterHead(row), url: player?.avatarUrl };
    this.levelLabel.text = player?.level ? String(player.level) : '';
    this.imgFrame.visible = color > 0;
    if (color) this.imgFrame.source = `wdbh_zjm_bm_tx${color}_png`;
    UIUtils.setIncludeInLayoutVisible(this.imgFlag, color > 0);
    if (color) this.imgFlag.source = `qi_${color}_png`;
    this.nameLabel.text = player ? player.name || GameConst.NAMELESS : war.getMonsterNameById(row.monsterId);
    this.serverLabel.text = war.getServerName(camp);
    UIUtils.setIncludeInLayoutVisible(this.allyImg, !!player && isOwn);
    const isMe = player?.dbid === GameModules.ActorModel.actorID;
    this.allyImg.source = isMe ? 'wdbh_zjm_bm_wo02_png' : 'wdbh_zjm_bm_meng_png';
    this.bar.maximum = Math.max(1, maxHp);
    this.bar.value = hp;
    (this.bar.thumb as Image).source = isOwn ? OWN_BAR : ENEMY_BAR;
    this.atkBtn.visible = canAttack(row, war);
    this.showStatus(row);
  }

  /**
   * A missing icon and an icon of 0 both lead to the default head.
   */
  protected monsterHead({ buildId }: QueueRow): number {
    return (
      GameModules.IslandSceneModel.getBuildingConfigDataByUid(buildId)?.monsterIcon || IslandConst.MonsterHead.headId
    );
  }

  /**
   * Marching takes precedence over fighting. For a row with neither, the group is hidden, so the
   * fight texts set below are not seen.
   */
  private showStatus({ state, bInBattle }: QueueRow): void {
    const isMarching = state === State.Move;
    this.statusGroup.visible = isMarching || bInBattle;
    const { icon, words, ...colors } = isMarching ? march : fight;
    this.statusImg.source = icon;
    Object.assign(this.statusLab, colors, { text: text(words) });
  }

  /** In the real war, members of a team attack together with their leader. */
  protected isFollower(): boolean {
    return GameModules.IslandModel.getFollowStatus() === IslandFollowStatus.Following;
  }

  /**
   * A message tells why no attack is sent: first a fight of the player that still runs, then
   * following a leader. Monsters are requested with a null player id, players with a monsterId of
   * 0.
   */
  onClickAtk(): void {
    const { data: row, war } = this;
    if (!row) return;
    if (GameServer.serverTimeMilli < war.battleEndTime) tip(Words.OwnFightRuns);
    else if (this.isFollower()) tip(Words.FollowerNoAttack);
    else war.requestAtk(row.player?.dbid ?? null, row.monsterId, false);
  }

  /**
   * Monsters have no player, so a click on their head does nothing.
   */
  onPalyerHeadClick(): void {
    const { player } = this.data ?? {};
    if (player) showPlayerCross(player.dbid, player.serverId);
  }
}

/**
 * The queue pages name this class and the next as strings in their cell field.
 */
export class IslandAtkQueueCell extends QueueCell {}
export class IslandDefQueueCell extends QueueCell {}
