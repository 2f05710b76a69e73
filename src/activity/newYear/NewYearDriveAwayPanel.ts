/*
 * Shows the level and health of the beast, sends firecracker attacks, and holds back their effect
 * until the firecracker goes off. `attack` makes the request, its reply starts the flight in
 * `throwAt`, and `goOff` shows the damage and refreshes the window. While `isFlying` is set,
 * `draw` updates only the costs, so the health doesn't drop too early. Rewards for beasts driven
 * away wait in the activity data until `showWon` is called, after the explosion or on closing.
 */
import { MessageDef } from '../../core/bus/MessageDef';
import { chain, scale } from '../../core/effects/chain';
import { FlyIconAnimHelper } from '../../core/effects/FlyIconAnimHelper';
import { GameModules } from '../../core/modules/GameModules';
import { ResDataPath } from '../../core/resources/ResDataPath';
import { say } from '../../core/text/say';
import { SetClickEffect } from '../../core/ui/feedback';
import { UIUtils } from '../../core/ui/UIUtils';
import { CommonUtils } from '../../core/util/CommonUtils';
import { Ease } from '../../engine';
import { CostType, type CurrencyItem } from '../../ui/currency';
import { playIn, playOnce } from '../../ui/spine';
import { openWindow } from '../../ui/windows';
import { eventWindow } from '../base/eventWindow';
import type { ActivityRanking } from '../base/messages';
import type { ActivityNewYearMonsterData } from './ActivityNewYearMonsterData';
import { BEAST, CRACKER, HELP, MERIT, NOT_RUNNING, Raid, type Times } from './rows';

/** Colours of the health bar by level, repeating after the fourth. */
const COLORS = [0x0096ff, 0xfc24ff, 0xffd200, 0xff3a3a];
const NO_PLACE = '--';
const flying = { num: 10, stack: 10, width: 60, height: 60 };
/** Starting points of a single firecracker, and of several. */
const FROM = [
  { x: -140, y: 700 },
  { x: 830, y: 720 },
];
/**
 * Both firecrackers end here, whichever side they come from.
 */
const NOSE = { x: 420, y: 390 };

export interface NewYearDriveAwayPanel extends NewYearDriveAwayPanelSkin {}
/** The beast in the street, and firecrackers to drive it away. */
export class NewYearDriveAwayPanel extends eventWindow<ActivityNewYearMonsterData>({
  type: BEAST,
  tip: NOT_RUNNING,
  events: [`${MessageDef.ITEM_UPDATE}${CRACKER}`],
}) {
  static override IS_FULL = true;
  override mWindowHelpId = HELP;
  /** True until the firecracker explodes. The damage is displayed afterwards. */
  private isFlying = false;
  /** Level of the beast whose health is shown. */
  private level = 0;

  /**
   * Levels below 1 use the first colour. Level 4 gives index 3, and level 5 gives 4 % 4 = 0, the
   * first again.
   */
  static getHpBarColor = (level: number): number => COLORS[(Math.max(1, level) - 1) % COLORS.length];

  protected override initUI(): void {
    for (const [times, button] of [this.attackBtn0, this.attackBtn1].entries())
      this._AddClick(button, () => this.attack(times));
    SetClickEffect(this.rankGr, this.rankGr);
    this._AddClick(this.rankGr, () => openWindow('NewYearRankMainWin'));
  }

  protected override OnOpen(): void {
    // The window may have been closed in mid-flight. A flag left set would block attacks and keep
    // `draw` from showing the beast.
    this.isFlying = false;
    this.hitSp.visible = this.rocketImg0.visible = this.rocketImg1.visible = this.noiseLab.visible = false;
    this.rankLab.text = NO_PLACE;
    // Registered before the ranking is requested below, so the answer can't be missed. Rankings of
    // other events are ignored, and a rank of 0 or less means no place.
    this.observe('ACTIVITY_INFO_RANK_INFO', ({ id, rank }: ActivityRanking) => {
      if (id === this.activity?.id) this.rankLab.text = rank > 0 ? say('第{0}名', rank) : NO_PLACE;
    });
    super.OnOpen();
    this.activity?.sendRankInfo();
    this.playBossEnterAni();
  }

  protected override OnClose(): void {
    this.activity?.showWon();
  }

  /** Entrance animation of the boss. */
  private playBossEnterAni(): void {
    GameModules.SoundManager?.PlayEffect('activity44_refresh_mp3');
    playIn(this.bossSp);
    // The first step changes nothing and only delays the shaking. The last offset is 0, so the
    // scene ends where it began.
    chain(this.sceneImg, [
      [5],
      ...[20, -25, 10, -10, 0].map((verticalCenter) => [1, { anchorOffsetY: verticalCenter }] as const),
    ]);
  }

  protected draw(data: ActivityNewYearMonsterData): void {
    // Costs are updated even during a flight, as the attack has already used up items.
    this.showCosts(data);
    if (this.isFlying) return;
    const { bloodMax = 1, rewards = [] } = data.getCurMonsterConfig() ?? {};
    this.levelLab.text = `Lv.${data.score}`;
    // The bar shows what is left: 1000 health and 300 damage give 700. The last argument tells
    // whether the level is the one shown before, so the comparison must come before `level` is
    // updated.
    this.hpBar.setProgress(bloodMax - data.getAtkDamage(), bloodMax, data.score === this.level);
    this.level = data.score;
    if (this.hpBar.thumb) this.hpBar.thumb.tint = NewYearDriveAwayPanel.getHpBarColor(data.score);
    this.rewardList.updateData([...rewards]);
    // `goOff` lets the icons fly to the second entry, so the order matters. The amount of that
    // entry is taken from `record` instead of the item count.
    this.currencyList.updateData([
      { itemId: CRACKER },
      { itemId: MERIT, isNotAutoRefresh: true, fixCount: CommonUtils.overLength(data.record), isHideAddBtn: true },
    ]);
  }

  private showCosts(data: ActivityNewYearMonsterData): void {
    // The index picks one of two pairs of cost item and button, so `atkCost` can have two entries
    // at most.
    for (const [times, { id, count }] of (data.getConfig()?.atkCost ?? []).entries()) {
      const [item, button] = [
        [this.costItem0, this.attackBtn0],
        [this.costItem1, this.attackBtn1],
      ][times] as [typeof this.costItem0, typeof this.attackBtn0];
      item.data = { costType: CostType.Prop, costId: id, costCount: count, isShowBg: true };
      UIUtils.ShowRedPoint(button, GameModules.ItemModel.checkItemEnough(id, count, false));
    }
  }

  // ---- firecrackers

  private attack(times: Times): void {
    const { activity } = this;
    const cost = activity?.getConfig()?.atkCost[times];
    if (this.isFlying || !cost || !GameModules.ItemModel.checkItemEnough(cost.id, cost.count)) return;
    // The total damage before the attack travels through `throwAt` to `goOff`, which shows the
    // difference: 1200 before and 1500 after give -300. The activity can't be null here, because a
    // cost was found in its config.
    const before = activity!.record;
    this.operate(Raid.Attack, times, 0, () => this.throwAt(times, before));
  }

  private throwAt(times: Times, before: number): void {
    this.isFlying = true;
    const rocket = [this.rocketImg0, this.rocketImg1][times];
    rocket.visible = true;
    // The first step takes no time. It puts the firecracker back at its start in full size, since
    // the last throw left it shrunk at the target. The flight then makes two full turns, in
    // opposite directions for the two kinds.
    chain(rocket, [
      [0, { ...FROM[times], rotation: 0, ...scale(1) }],
      [9, { ...NOSE, rotation: times ? -720 : 720, ...scale(0.8) }, Ease.sineOut],
    ]).call(() => {
      rocket.visible = false;
      this.goOff(times, before);
    });
  }

  private goOff(times: Times, before: number): void {
    const { activity } = this;
    // Must be cleared before `refresh`, or `draw` would stop after the costs and the old health
    // would remain.
    this.isFlying = false;
    GameModules.SoundManager?.PlayEffect(times ? 'activity44_open_2_mp3' : 'activity44_open_1_mp3');
    GameModules.SoundManager?.PlayEffect('activity44_attack_mp3');
    this.bossSp.play('a_3', 1).add('a_2', 0);
    void playOnce(this.hitSp, times ? 'a_2' : 'a_1');
    // If the activity is gone by the end of the flight, the explosion still plays, but there is
    // nothing to update.
    if (!activity) return;
    this.showNoise(activity.record - before);
    this.refresh();
    const purse = this.currencyList.getElementAt(1) as unknown as CurrencyItem | undefined;
    if (purse)
      FlyIconAnimHelper.onePosToOtherPos(this.hitSp, purse, { iconName: ResDataPath.GetImgByID(MERIT), ...flying });
    // The damage may have changed the player's place. If another firecracker is in the air when
    // the timer below ends, the rewards are left to the timer of that throw.
    activity.sendRankInfo();
    // Show the rewards after the explosion.
    this.AddTimer(times ? 1500 : 900, 1, () => this.isFlying || activity.showWon());
  }

  private showNoise(noise: number): void {
    const { noiseLab } = this;
    // An attack that added no damage shows no number.
    noiseLab.visible = noise > 0;
    noiseLab.text = `-${noise}`;
    // The first step restores position and opacity, because the previous run ended higher up and
    // fully transparent.
    chain(noiseLab, [
      [0, { y: 250, alpha: 1, ...scale(0.6) }],
      [4, { y: 190, ...scale(1.2) }, Ease.cubicOut],
      [14, { y: 160, ...scale(1) }],
      [8, { y: 130, alpha: 0 }],
    ]);
  }
}
