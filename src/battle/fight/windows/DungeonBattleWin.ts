/*
 * Adapts the fight window for dungeon fights above a visible map, for replays and for the outfit
 * preview. The dungeon variant hides the floor's controls, lets the base class fill the window,
 * and then sets the auto-challenge button and the player icons. It replaces the clouds with a mask
 * effect and a short fade, and closing brings the controls back. The other two variants mainly
 * change the layer, and the preview also hides the side cards.
 */
import { dispatch } from '../../../core/bus/MessageCenter';
import { MessageDef } from '../../../core/bus/MessageDef';
import { GameConst } from '../../../core/constants/GameConst';
import { System } from '../../../core/ids';
import { GameModules } from '../../../core/modules/GameModules';
import { tip } from '../../../core/text/words';
import { LayerManager } from '../../../core/view/LayerManager';
import { Tween } from '../../../engine';
import { SpineHelper } from '../../../ui/spine';
import { percent } from '../../../ui/values/percent';
import { openWindow } from '../../../ui/windows';
import { monsterLook } from '../../entity/figures';
import type { BattleRaid } from '../BattleRaid';
import type { Fighter } from '../Fighter';
import type { PlayerIcon } from '../RecordedFight';
import { BattleWin } from './BattleWin';

const MASK = 'sp_ui_jingjueguc_zhandouzezhao';
/**
 * 25 frames at 30 frames per second, rounded down to 833 ms.
 */
const UNSEEN = Math.floor((25 * 1000) / 30);
const AUTO_ENDED = 30036961; // 已停止连续讨伐
const CHAT_SYSTEM = System.CrossServerChat;

export interface DungeonBattleWin extends DungeonBattleWinSkin {}
/** Fight window in front of a visible map. */
export class DungeonBattleWin extends BattleWin {
  static override IS_FULL = false;
  /** Above the window of the dungeon floor, below the result window. */
  static override LAYER_LEVEL = LayerManager.UI_Popup;
  static override VIEW_LAYER_LEVEL = 2;

  /** Hides the controls of the floor during the fight. */
  private hidesFloor = false;

  protected override initUI(): void {
    super.initUI();
    this._AddClick(this.groupExitAuto, this.onClickExitAuto);
    this._AddClick(this.chatBtn, this.onCheckClick);
  }

  protected override OnOpen(raid: BattleRaid): void {
    this.dungeonBossGr.visible = false;
    this.hideFloor(true);
    super.OnOpen(raid);
    // Observing covers later changes, and the direct call below sets the button for the current
    // state.
    this.observe('DUNGEON_AUTO_CHALLENGE_STATE', this.onUpdateAutoState);
    this.onUpdateAutoState();
    this.updatePlayerIcon(raid);
  }

  protected override OnClose(): void {
    this.hideFloor(false);
    super.OnClose();
  }

  private hideFloor(hides: boolean): void {
    // The message is sent only when the state changes. OnOpen runs again on a resume, and the
    // floor then gets no second request to hide.
    if (this.hidesFloor !== hides) dispatch(MessageDef.DUNGEON_MAIN_UI_HIDE_SWITCH, hides);
    this.hidesFloor = hides;
  }

  /** Fades the dungeon while the fighters appear. */
  protected override startAnim(): void {
    const { contentGr } = this;
    const mask = SpineHelper.createAsyncSpine(MASK);
    if (mask) {
      mask.touchEnabled = false;
      this.spineGr.addChild(mask);
      void mask
        .setAnimation(0, 'a_1', false)
        .waitPlayEnd()
        .then(() => mask.removeFromParent());
    }
    // The content stays invisible for 833 ms, then jumps to 0.1 and becomes opaque within 100 ms.
    Tween.get(contentGr, { override: true }).set({ alpha: 0 }).wait(UNSEEN).set({ alpha: 0.1 }).to({ alpha: 1 }, 100);
    // Loading is awaited separately from the fade, so the order in which the two end is not fixed.
    this.whenLoaded(() => this.raid?.StartTurn());
  }

  updatePlayerIcon({ atkPlayerIcon, defPlayerIcon }: BattleRaid): void {
    // Both icons are needed. If one is missing, neither player is shown and the old contents stay
    // hidden.
    const isShown = !!atkPlayerIcon && !!defPlayerIcon;
    this.leftPlayer.visible = this.rightPlayer.visible = isShown;
    if (!isShown) return;
    this.leftIcon.data = this.iconOf(atkPlayerIcon);
    this.rightIcon.data = this.iconOf(defPlayerIcon);
    this.leftName.text = atkPlayerIcon.playername || GameConst.NAMELESS;
    this.rightName.text = defPlayerIcon.playername || GameConst.NAMELESS;
  }

  private iconOf({ playerId, lv, avatar, avatarurl, frame }: PlayerIcon): object {
    return { playerId, lv, avatar, avatarurl, frame };
  }

  updateBossInfo(boss: Fighter): void {
    const { hp, most } = boss.mAI;
    this.dungeonBossGr.visible = true;
    this.dungeonBossHead.source = monsterLook(boss.m_Info.id)?.picture ?? null;
    this.dungeonBossName.text = boss.m_Info.entityName ?? '';
    // The share is passed in ten-thousandths and rounded down: 1 of 3 health points becomes 3333.
    this.dungeonBossHp.labelFunction = (value, most) => percent(Math.floor((value / most) * 10_000));
    this.dungeonBossHp.maximum = most;
    // Health can fall below zero after a heavy hit, but the bar stops at 0.
    this.dungeonBossHp.value = Math.max(0, hp);
  }

  /** Shows the boss's buffs below his health bar instead of above his head. */
  showBossBuffs({ buffs }: Fighter): void {
    this.dungeonBossGr.addChild(buffs.icons);
    buffs.icons.setPosition({ x: this.dungeonBossGr.width / 2, y: 90 });
  }

  private onUpdateAutoState(): void {
    // Without a dungeon model the button stays hidden.
    this.groupExitAuto.visible = !!GameModules.DungeonRaidModel?.autoChallengeBossFlag;
  }

  private onClickExitAuto(): void {
    GameModules.DungeonRaidModel?.SetAutoChallengeBoss(false);
    tip(AUTO_ENDED);
  }

  protected onCheckClick(): void {
    const isOpen = GameModules.UnlockSystem.isSystemUnlock(CHAT_SYSTEM);
    // The entry of type 3 comes first, but only if the chat system is unlocked. The entry of type
    // 2 is always there.
    openWindow('ChatPanel', [...(isOpen ? [{ type: 3 }] : []), { type: 2 }]);
  }
}

export interface BattleOverWindows extends BattleWinSkin {}
/** A replay that is shown above the current window and returns to it. */
export class BattleOverWindows extends BattleWin {
  static override LAYER_LEVEL = LayerManager.UI_Popup;
  /** Below the result window. */
  static override VIEW_LAYER_LEVEL = 2;
}

export interface FashionShowBattleWin extends BattleWinSkin {}
/** Fight window of the outfit preview. */
export class FashionShowBattleWin extends BattleWin {
  /** The wardrobe stays open below it. */
  static override LAYER_LEVEL = LayerManager.UI_Popup;

  protected override OnOpen(raid: BattleRaid): void {
    super.OnOpen(raid);
    // The base class fills the cards and does not reset their visibility, so they are hidden after
    // it has run.
    this.leftCard.visible = this.rightCard.visible = false;
  }
}
