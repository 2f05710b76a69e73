import { MessageCenter } from '../../../core/bus/MessageCenter';
import { MessageDef } from '../../../core/bus/MessageDef';
import { GameModules } from '../../../core/modules/GameModules';
import { text } from '../../../core/text/words';
import { CommonUtils } from '../../../core/util/CommonUtils';
import { ItemRenderer } from '../../../core/view/ItemRenderer';
import { Component } from '../../../engine';
import { foldOut } from '../../../ui/effects/foldOut';
import { ownRow } from '../../../ui/ranks/rows';
import { percent } from '../../../ui/values/percent';
import { openWindow } from '../../../ui/windows';
import { type BossRow, bossRows } from './rows';

const NOBODY = 30036864; // 妖王尚未现身
const BOSS = 30036863; // {0}
const HEALTH = 30036865; // 剩余 {0}
const [OWN, OTHER] = [0x87ff7b, 0xffffff];

export interface DungeonBossRankPopupItem extends DungeonBossRankPopupItemSkin {}
/** Row with a player's damage to the boss. */
export class DungeonBossRankPopupItem extends ItemRenderer<BossRow> {
  protected override dataChanged(): void {
    const { rank, name, damage, isSelf, isLastKill } = this.data;
    this.labRank.text = rank > 0 ? String(rank) : '--';
    this.labName.text = name;
    this.labDamage.text = CommonUtils.overLength(damage);
    this.labName.textColor = this.labDamage.textColor = isSelf ? OWN : OTHER;
    this.imgLastKill.visible = !!isLastKill;
  }
}

export interface DungeonBossRankPopupView extends DungeonBossRankPopupViewSkin {}
/** Collapsible damage ranking next to the map. */
export class DungeonBossRankPopupView extends Component {
  static isOpen = false;
  /** State before the fight that unfolded the ranking. */
  private static before: boolean | undefined;
  private lastKill: { name: string; rank: number } | undefined;

  protected override childrenCreated(): void {
    super.childrenCreated();
    this.groupSwitch.addClickEvent(() => {
      DungeonBossRankPopupView.before = undefined;
      this.fold(!DungeonBossRankPopupView.isOpen);
    });
    this.groupContent.addClickEvent(
      () => GameModules.DungeonRaidModel.ifHaveBoss() && openWindow('DungeonBossRankView'),
    );
    this.refresh(false);
  }

  override onEnter(): void {
    super.onEnter();
    const bus = MessageCenter.ins();
    for (const event of [
      MessageDef.DUNGEON_LEADER_BOSS_INFO,
      MessageDef.DUNGEON_BOSS_RANK_UPDATE,
      MessageDef.DUNGEON_FLOOR_CHANGEDE,
      // The window that ends may have folded its own ranking, and all share the state.
      MessageDef.DUNGEON_MAIN_UI_HIDE_SWITCH,
    ])
      bus.addListener(event, () => this.refresh(false), this);
    bus.addListener(MessageDef.DUNGEON_BOSS_LAST_KILL, this.refresh, this);
    bus.addListener(MessageDef.DUNGEON_LEADER_BOSS_CREATE, this.forget, this);
    bus.addListener(MessageDef.DUNGEON_BOSS_FIGHT_UPDATE, this.onFight, this);
    // A fight that a lost connection has ended does not report its end.
    if (GameModules.RaidMgr.mBattleRaid) this.refresh(false);
    else this.onFight(false);
  }

  override onExit(): void {
    super.onExit();
    MessageCenter.ins().removeAll(this);
  }

  private forget(): void {
    this.lastKill = undefined;
    this.refresh(false);
  }

  /** Unfolds the ranking for a fight. Afterwards it would cover the map, so it returns to its state before, unless the player has chosen one. */
  private onFight(isBegun: boolean): void {
    const ranking = DungeonBossRankPopupView;
    if (isBegun) {
      ranking.before ??= ranking.isOpen;
      this.fold(true);
    } else {
      ranking.isOpen = ranking.before ?? ranking.isOpen;
      ranking.before = undefined;
      this.refresh(false);
    }
  }

  private fold(isOpen: boolean): void {
    if (DungeonBossRankPopupView.isOpen === isOpen) return;
    DungeonBossRankPopupView.isOpen = isOpen;
    this.refresh();
  }

  refresh(isAnimated = true, lastKill = this.lastKill): void {
    const { isOpen } = DungeonBossRankPopupView;
    this.lastKill = lastKill;
    this.imgBtnState.rotation = isOpen ? 0 : 180;
    if (this.groupContent.visible !== isOpen || !isAnimated) foldOut(this.groupContent, isOpen, isAnimated);
    if (isOpen) this.draw();
  }

  private draw(): void {
    const floor = GameModules.DungeonRaidModel.getCurFloorInfo();
    const boss = floor?.bossInfo;
    // After the boss's death, the ranking shows who made the last attack, until the next boss appears.
    const isThere = !!boss && (boss.hp > 0 || !!this.lastKill);
    this.labCurrentHp.visible = this.selfItem.visible = isThere;
    if (!isThere) {
      this.labCurrentBoss.text = text(NOBODY);
      this.list.updateData([]);
      return;
    }
    const name = GameModules.Config.MonsterConfig?.[boss.id]?.monsterName ?? 0;
    const own = { name: ownRow().rankItemData.name, rank: floor.bossRank, damage: floor.bossDamage };
    const { self, rows } = bossRows(boss.rankList, own, this.lastKill);
    this.labCurrentBoss.text = text(BOSS, text(name));
    this.labCurrentHp.text = text(HEALTH, percent(boss.hp));
    this.selfItem.data = self;
    this.list.updateData(rows);
  }
}
