/*
 * Presents one fight at a time and gives the player speed and skip controls. Opening stores the
 * raid, builds a battle view for it, fills the cards and skill lists of both sides, and then
 * starts the cloud transition, which calls the raid's StartTurn once loading has ended. The raid
 * gets the view and the window through show, and the window's public methods take round, damage
 * and helper updates. The stored raid is the shared state: the loading poll, the skip check and
 * the blessing text depend on it, and closing clears it.
 */
import { dispatch } from '../../../core/bus/MessageCenter';
import { MessageDef } from '../../../core/bus/MessageDef';
import { records } from '../../../core/config/rows';
import { System } from '../../../core/ids';
import { GameModules } from '../../../core/modules/GameModules';
import { say } from '../../../core/text/say';
import { text } from '../../../core/text/words';
import { BaseEuiView } from '../../../core/view/BaseEuiView';
import { closeClouds, createClouds, openClouds } from '../../../core/view/CloudTransition';
import { holdScreen } from '../../../core/view/holdScreen';
import { LayerManager } from '../../../core/view/LayerManager';
import { Ease, type ItemTapEvent, Tween } from '../../../engine';
import { SkillDetailType, type SkillItem } from '../../../ui/skills';
import { GameUtil } from '../../../ui/values/GameUtil';
import { openWindow } from '../../../ui/windows';
import { BattlePosKind, getEntityTypeByPos } from '../../record/positions';
import { BattleView } from '../../show/BattleView';
import type { BattleRaid } from '../BattleRaid';

declare module '../../../core/config/rows' {
  interface TableColumns {
    'battle/fight/windows/BattleWin': {
      /**
       * The outer key selects a group of rows. The blessing text reads group 1.
       */
      DungeonBuffConfig?: Record<number, Record<number, BuffRow>>;
    };
  }
}

const SPEED_SYSTEM = System.BattleSpeed;
const LOAD_POLL = 50;
/** Distance of the blessing button from the centre, on the side that has the blessing. */
const BLESSING_X = 292;

interface BuffRow {
  /**
   * Compared with the bloodline offset of the raid without its sign.
   */
  triggerCondition: number;
  /**
   * Attribute id → value.
   */
  attrs: Record<number, number>;
}

export interface BattleWin extends BattleWinSkin {}
/** Window in which the player watches, speeds up or skips a fight. */
export class BattleWin extends BaseEuiView {
  static override LAYER_LEVEL = LayerManager.UI_Main;
  static override VIEW_LAYER_LEVEL = 5;
  static override IS_FULL = true;
  static override VIEW_POP_ANIMATION_SHOW = false;
  protected raid: BattleRaid | undefined;
  battleView: BattleView | undefined;
  /** Removes the picture of the screen below the closing clouds. */
  private uncover: (() => void) | undefined;

  protected override initUI(): void {
    this._AddClick(this.skipBtn, this.skip);
    this._AddClick(this.speedBtn, this.nextSpeed);
    this._AddClick(this.dungeonBtn, this.showBlessing);
    for (const list of [this.leftValhalla, this.rightValhalla])
      list.addEventListener('itemTap', (event: ItemTapEvent) => this.showSkill(event), this);
  }

  protected override OnOpen(raid: BattleRaid): void {
    this.raid = raid;
    this.battleView = new BattleView(raid.battleBg, raid.isFar);
    this.loot.removeChildren();
    this.loot.addChild(this.battleView);
    this.gearBar.visible = false;
    raid.show(this.battleView, this);
    for (const [list, skills] of [
      [this.leftValhalla, raid.atkValhalla],
      [this.rightValhalla, raid.defValhalla],
    ] as const)
      list.updateData(
        skills.map(({ skillId: id, quality }) => ({ id, quality, skillType: SkillDetailType.Skill, blockClick: true })),
      );
    this.leftCard.setData(raid.atkAttr, raid.unitsOf(1));
    this.rightCard.setData(raid.defAttr, raid.unitsOf(-1));
    this.roundGr.visible = raid.isShowRound;
    this.titleLabel.text = GameModules.RaidModel.getbattleTitle(raid.raidType);
    const { bloodlineOffset = 0 } = raid;
    // The sign selects the side and zero means no blessing. An offset of -2 puts the button 292 to
    // the right of the centre, and 2 puts it 292 to the left.
    this.dungeonGr.visible = bloodlineOffset !== 0;
    this.dungeonGr.horizontalCenter = bloodlineOffset < 0 ? BLESSING_X : -BLESSING_X;
    this.updateRound(0);
    this.updateSpeed();
    this.startAnim();
  }

  protected override OnResume(raid: BattleRaid): void {
    // Resuming rebuilds the whole window for the given raid, so everything reached from OnOpen
    // must tolerate a second run.
    this.OnOpen(raid);
  }

  // ---- start

  /**
   * Covers the screen with clouds until all fighters are loaded. The windows below are hidden at once, and may soon show the result. So the
   * clouds close over a picture of them.
   */
  protected startAnim(): void {
    // A resume can arrive while an earlier picture is still held, so that one is released before a
    // new one is taken.
    this.uncover?.();
    this.uncover = holdScreen(this);
    this.contentGr.alpha = 0;
    const clouds = createClouds();
    // Runs once the clouds are closed, or at once if there are none. The picture can go now, but
    // the content stays transparent until the fighters are loaded.
    const covered = () => {
      this.uncover?.();
      this.whenLoaded(() => {
        this.contentGr.alpha = 1;
        this.raid?.StartTurn();
        if (clouds) void openClouds(clouds).then(() => clouds.removeFromParent());
      });
    };
    if (!clouds) {
      covered();
      return;
    }
    this.addChild(clouds);
    void closeClouds(clouds).then(() => {
      // The clouds may have left the stage while they were closing, so they loop only if they
      // still have a parent.
      if (clouds.parent) clouds.setAnimation(0, 'a_2', true);
      covered();
    });
  }

  /**
   * Polls until the raid has loaded, then stops the timer and calls `run` once.
   */
  protected whenLoaded(run: () => void): void {
    const { raid } = this;
    const look = () => {
      // The raid is remembered from the start of the poll. If the window has since closed or got
      // another raid, `run` is not called, so an old poll cannot start the new fight.
      if (this.raid !== raid || !raid?.isLoadEnd()) return;
      this.RemoveTimer(look);
      run();
    };
    this.AddTimer(LOAD_POLL, 0, look);
  }

  // ---- controls

  updateRound(round: number): void {
    // Round 0 is the time before the first round and shows the preparation text. The skip button
    // is updated here because its condition depends on the round.
    this.roundLabel.text = round ? say('第{0}回合', round) : say('准备战斗');
    this.skipGroup.visible = this.checkCanSkip();
  }

  updateDamage(own: number, enemy: number): void {
    this.leftCard.setDamage(own);
    this.rightCard.setDamage(enemy);
  }

  // ---- helpers outside the field

  /** Shows that a helper acts, with the icon of its skill or its own. */
  runIconEff(position: number, speed: number, skill: string): void {
    // Positive positions belong to the left side, negative ones to the right, as with the
    // arguments of unitsOf in OnOpen.
    const isLeft = position > 0;
    (isLeft ? this.leftCard : this.rightCard).runIconEff(position, speed, skill);
    if (getEntityTypeByPos(position) !== BattlePosKind.VALHALLA) return;
    const { children } = isLeft ? this.leftValhalla : this.rightValhalla;
    // The last two digits of the position count from 1, while the children count from 0. A
    // position ending in 03 lights child 2, and a missing child is ignored.
    void (children[(Math.abs(position) % 100) - 1] as SkillItem | undefined)?.playLightSpine();
  }

  protected checkCanSkip(): boolean {
    // With a limit of 3, rounds 0 to 2 cannot be skipped and round 3 can. Without a raid the
    // answer is false.
    return !!this.raid && this.raid.round >= this.raid.getBattleCanSkipTurn();
  }

  private skip(): void {
    if (this.checkCanSkip()) this.raid?.FinishBattle();
  }

  setSpeedVis(isShown: boolean): void {
    this.speedBtn.visible = isShown;
  }

  private nextSpeed(): void {
    if (!GameModules.UnlockSystem.isSystemUnlockTip(SPEED_SYSTEM)) return;
    // The new speed is stored before the icon is read and the message is sent, so both follow the
    // change.
    GameModules.RaidMgr.setNextSpeed();
    this.updateSpeed();
    dispatch(MessageDef.BATTLE_SPEED_UPDATE);
    Tween.get(this.speedBtn, { override: true })
      .set({ scaleX: 1.15, scaleY: 1.15 })
      .to({ scaleX: 1, scaleY: 1 }, 200, Ease.backOut);
  }

  private updateSpeed(): void {
    this.speedBtn.icon = GameModules.RaidMgr.getSpeedIcon();
  }

  private showSkill({ item, itemRenderer }: ItemTapEvent): void {
    openWindow('BattleSkillDetail', { skillItemData: item, isEquip: false }, itemRenderer);
  }

  /** Attributes that a dungeon bloodline gives to one side. */
  getDungeonAttrStr(): string {
    // The sign only tells the side, so offsets -2 and 2 find the same row.
    const level = Math.abs(this.raid?.bloodlineOffset ?? 0);
    const { DungeonBuffConfig } = GameModules.Config;
    const row = records(DungeonBuffConfig?.[1]).find(({ triggerCondition }) => triggerCondition === level);
    // Only the first attribute is shown. Integer keys are listed in ascending order, so attributes
    // 7 and 3 give 3.
    const [attribute] = Object.entries(row?.attrs ?? {});
    if (!attribute) return '';
    const [id, value] = [Number(attribute[0]), attribute[1]];
    return `${text(GameModules.Config.AttrConfig?.[id]?.name ?? 0)}+${GameUtil.formatAttrValue(id, value)}`;
  }

  private showBlessing(): void {
    const { dungeonBtn: bindNode } = this;
    openWindow('CommonDescPop', { descText: this.getDungeonAttrStr(), bindNode, maxWidth: 470, minHeight: 60 });
  }

  protected override OnClose(): void {
    // With the raid cleared, a poll that is still waiting cannot start the fight. The picture is
    // also released here, in case the window closes before the clouds do.
    this.raid = undefined;
    this.uncover?.();
  }
}
