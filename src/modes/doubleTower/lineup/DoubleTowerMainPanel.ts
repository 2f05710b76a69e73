/*
 * Runs the main window of the double tower, with its counters, red points, moving ground and a
 * ship that carries heroes. The heroes for the seats come from local storage:
 * `updateLocalHeroDict` writes them after a battle and sends a message, upon which an open window
 * builds the figures again. Other messages go to `refresh`, which updates labels and buttons and
 * leaves the figures alone. At opening the chariot is set up before the heroes, because they
 * follow its bones. Closing ends the ship's movement and removes the heroes.
 */
import { dispatch } from '../../../core/bus/MessageCenter';
import { MessageDef } from '../../../core/bus/MessageDef';
import { chain } from '../../../core/effects/chain';
import { Item, System } from '../../../core/ids';
import { GameModules } from '../../../core/modules/GameModules';
import { text } from '../../../core/text/words';
import { TimerManager } from '../../../core/timers/TimerManager';
import { UIUtils } from '../../../core/ui/UIUtils';
import { Util } from '../../../core/util/Util';
import { BaseEuiView } from '../../../core/view/BaseEuiView';
import { LayerManager } from '../../../core/view/LayerManager';
import { type DisplayObject, Ease, Group, Tween } from '../../../engine';
import { AppInfo } from '../../../launcher/app/AppInfo';
import { holds, opens } from '../../../ui/entries/questions';
import { UserWarn } from '../../../ui/popups';
import { followBone, SkeletonAnimation } from '../../../ui/spine';
import { openWindow, showWayTo } from '../../../ui/windows';
import { DoubleTowerConst } from '../constants';
import { shipFigure } from '../show/shipFigure';
import { DoubleTowerLocalStorageUtils } from './storage';

const NO_REWARD_LEFT = 30036361; // 今天的奖励已经领完，还要继续挑战吗？
const TODAY = 30036362; // 今日奖励次数
const HELP = 22;
const MUSIC = 'bgm_doubleTower_mp3';
const RANKED = 'DoubleTowerStartRankBattlePanel';
/**
 * Label styles for the daily counter, with rewards left and without. `refresh` copies them onto
 * the label.
 */
const [ENOUGH, NONE] = [
  { textColor: 0x27e580, strokeColor: 0x135758 },
  { textColor: 0xf66767, strokeColor: 0x871d1a },
];
/** Background: update interval in ms, and the positions at which a strip disappears on one side and appears on the other. */
const [STEP, GONE, AGAIN] = [16, -1989, 663];
/** Factor for the speed of the front layer. */
const CLOSE = 1.5;
/** Duration in frames of the ship's movement, and its lowest and highest position. */
const [SWELL, LOW, HIGH] = [50, 104, 96];
const IDLE = 'm_stand_1';
/**
 * Used for figures whose row has no scale, or a scale of 0.
 */
const HERO_SIZE = 0.3;

export interface DoubleTowerMainPanel extends DoubleTowerMainPanelSkin {}
/** Main window of the double tower. Shows heroes on the player's chariot. */
export class DoubleTowerMainPanel extends BaseEuiView {
  static override IS_FULL = true;
  static override LAYER_LEVEL = LayerManager.UI_Popup;
  static override VIEW_POP_ANIMATION_SHOW = false;
  /**
   * Pixels per timer tick for the slower strips of the ground.
   */
  static MoveDis = 1;
  static HeroMaxNum = 6;
  /**
   * The figures by seat. `stop` ends the following of the bone and has to be called when a figure
   * is removed.
   */
  private readonly heroes = new Map<number, { group: Group; stop: () => void }>();

  static override openCheck(showTip: unknown = true): boolean {
    // Without this parameter the window stays closed and no tip explains it.
    if (!AppInfo.params.defTowerShow) return false;
    // Any value except `false` asks for a tip, since callers may pass something else than a
    // boolean.
    return GameModules.UnlockSystem.isSystemUnlockTip(System.DoubleTower, showTip !== false);
  }

  /** Saves the heroes of the last battle, to show them on the chariot. Of heroes who exclude each other, only one is saved. */
  static updateLocalHeroDict(seats: Readonly<Record<number, { heroId: number } | undefined>>): void {
    const { DoubleTowerHeroConfig } = GameModules.Config;
    const known = Object.values(DoubleTowerLocalStorageUtils.getMainHeroIdDict());
    // Heroes without a group get their negative id as one. Hero 12 gets -12, so he isn't mistaken
    // for a member of another hero's group.
    const groupOf = (id: number): number => DoubleTowerHeroConfig?.[id]?.group ?? -id;
    for (const [seat, hero] of Object.entries(seats)) {
      // Skips empty seats, heroes who are already saved, and heroes who share a group with a saved
      // one.
      if (!hero || known.some((id) => id === hero.heroId || groupOf(id) === groupOf(hero.heroId))) continue;
      DoubleTowerLocalStorageUtils.saveMainHeroIdDict(Number(seat), hero.heroId);
    }
    dispatch(MessageDef.DOUBLETOWER_MAIN_HERO_UPDATE);
  }

  GetGuideTarget(): Record<number, DisplayObject> {
    return { 1: this.matchBtn, 3: this.heroBtn };
  }

  protected override initUI(): void {
    this._AddClick(this.returnBtn, this.CloseSelf);
    this._AddClick(this.matchBtn, this.match);
    this._AddClick(this.rankBtn, () => openWindow(RANKED));
    this._AddClick(this.heroBtn, () => openWindow('DoubleTowerBagPanel'));
    this._AddClick(this.rewardBtn, () => openWindow('DoubleTowerRankRewardsWin'));
    this._AddClick(this.topRankBtn, () => openWindow('DoubleTowerRankMainWin'));
    this._AddClick(this.summonBtn, () => openWindow('ValhallaIMainWin', 1));
    this._AddClick(this.valhallaBtn, () => openWindow('ValhallaIMainWin', 0));
    this._AddClick(this.helpBtn, () => GameModules.UserTips.showHelpContent(HELP));
    this._AddClick(this.mirrorBtn, () => GameModules.DoubleTowerModel.startMirrorBattle());
    for (const button of [this.summonBtn, this.valhallaBtn]) showWayTo(button, 'ValhallaIMainWin');
    // Outside the test mode the button is hidden and takes no space in the layout.
    Util.setIncludeInLayoutVisible(this.mirrorBtn, !!AppInfo.testMode);
  }

  protected override OnOpen(): void {
    const { ViewManager, GuideUtil, SoundManager, Config } = GameModules;
    // Kept apart from the other messages, because it rebuilds all figures on the chariot.
    this.observe(MessageDef.DOUBLETOWER_MAIN_HERO_UPDATE, this.placeHeroes);
    // `as const` keeps the names as literal types, so that the composed keys of `MessageDef` are
    // checked.
    for (const event of ['SCORE_UPDATE', 'SEASON_REWARD_RECEIVE', 'NEW_HERO_RED_UPDATE', 'INFO_UPDATE'] as const)
      this.observe(MessageDef[`DOUBLETOWER_${event}`], this.refresh);
    // The ranking also contains the player's current position.
    this.observe(MessageDef.DOUBLETOWER_UPDATE_TOP_RANK, this.refresh);
    // The item's id is part of the message name, so changes of other items don't cause a refresh.
    this.observe(`${MessageDef.ITEM_UPDATE}${Item.DoubleTowerTicket}`, this.refresh);
    TimerManager.ins().doTimer(STEP, 0, this.moveGround, this);
    this.showChariot();
    this.refresh();
    this.placeHeroes();
    for (const sound of Config.DoubleTowerBaseConfig?.preloadSound ?? []) SoundManager?.loadEffect(`${sound}_mp3`);
    SoundManager?.playWindowBgm(this, MUSIC);
    dispatch(MessageDef.MAIN_POPUP_MENU_CLOSE);
    ViewManager.hideCloud();
    GuideUtil?.continueGuide();
  }

  protected override OnResume(): void {
    GameModules.ViewManager.hideCloud();
  }

  protected override OnClose(): void {
    // The movement of the ship repeats without end and would go on after closing.
    Tween.removeTweens(this.shipGroup);
    this.removeHeroes();
  }

  /**
   * Opens the battle window at once while rewards are left today. Otherwise the player is asked
   * first, and the same function serves as the answer to the question.
   */
  private match(): void {
    const start = (): unknown => openWindow('DoubleTowerStartBattlePanel');
    if (GameModules.DoubleTowerModel.GetSurplusChangeDailyScore() > 0) start();
    else UserWarn.ins().showWarnLabel(text(NO_REWARD_LEFT), { func: start, thisObj: null });
  }

  private refresh(): void {
    const { DoubleTowerModel: model, Config } = GameModules;
    const { rank } = model.getRankAndStar(model.myPoint);
    this.rankIcon.data = { rank, order: model.myOrder };
    this.headIcon.data = GameModules.PlayerInfoModel.getPlayerIconData();
    // A negative rest is shown as 0: with -1 left of 10, the label reads 0/10.
    const left = Math.max(0, model.GetSurplusChangeDailyScore());
    this.todayLab.text = text(TODAY);
    this.countLab.text = `${left}/${Config.DoubleTowerBaseConfig?.dailyWinCountMax ?? 0}`;
    Object.assign(this.countLab, left > 0 ? ENOUGH : NONE);
    const hasReward = model.checkRankFirstRewardRed();
    const canRank = opens(RANKED);
    UIUtils.ShowRedPoint(this.rewardBtn, hasReward);
    UIUtils.ShowRedPoint(this.heroBtn, model.checkGetNewHeroRed());
    // The ranked button gets a red point if it can be used and there is a ticket to spend or a
    // reward to claim.
    UIUtils.ShowRedPoint(this.rankBtn, canRank && (holds(Item.DoubleTowerTicket) || hasReward));
    UIUtils.setGray(this.rankBtn, !canRank);
  }

  // ---- chariot and heroes

  private showChariot(): void {
    const { ShipModelId, ChariotMaxLevel } = DoubleTowerConst;
    const { res } = GameModules.Config.DoubleTowerShowConfig?.[ShipModelId] ?? {};
    // The ship is seen from behind.
    this.chariot.res = res ? shipFigure(res, true) : '';
    // The animation depends on the constant for the highest level and not on the player's
    // progress.
    this.chariot.setAnimation(0, `stand_${ChariotMaxLevel}`, true);
    // One round takes 100 frames, 50 down and 50 up. A larger `verticalCenter` is lower on the
    // screen.
    chain(
      this.shipGroup,
      [
        [SWELL, { verticalCenter: LOW }, Ease.sineInOut],
        [SWELL, { verticalCenter: HIGH }, Ease.sineInOut],
      ],
      true,
    );
  }

  private moveGround(): void {
    const strips = this.groundGroup.children;
    for (const [place, strip] of strips.entries()) {
      // The first half of the children is the rear layer. Of four strips, the first two move 1 px
      // per tick and the others 1.5 px, which gives an impression of depth. The order of the
      // children in the skin therefore matters.
      strip.x -= DoubleTowerMainPanel.MoveDis * (place < strips.length / 2 ? 1 : CLOSE);
      // Includes positions beyond the limit, as a step needn't hit it exactly.
      if (strip.x <= GONE) strip.x = AGAIN;
    }
  }

  private removeHeroes(): void {
    for (const { group, stop } of this.heroes.values()) {
      stop();
      group.removeFromParent();
    }
    // Forgets the figures, so that a second call doesn't stop them again.
    this.heroes.clear();
  }

  private placeHeroes(): void {
    this.removeHeroes();
    // Fills the storage if it is empty. The loop below reads it again and so finds the heroes
    // chosen here.
    if (!Object.keys(DoubleTowerLocalStorageUtils.getMainHeroIdDict()).length) this.chooseHeroes();
    for (const [seat, hero] of Object.entries(DoubleTowerLocalStorageUtils.getMainHeroIdDict()))
      this.placeHero(Number(seat), hero);
  }

  /** Uses heroes of the line-up if none are saved. */
  private chooseHeroes(): void {
    // A copy, because `splice` below would otherwise remove heroes from the model's own line-up.
    const heroes = [...GameModules.DoubleTowerModel.GetBattleTeamHeros()];
    const { HeroMaxNum } = DoubleTowerMainPanel;
    // Drops random heroes until six are left. Of eight, two go, and the others keep their order.
    // They get the seats from 1 on.
    while (heroes.length > HeroMaxNum) heroes.splice(Math.floor(Math.random() * heroes.length), 1);
    for (const [place, hero] of heroes.entries()) DoubleTowerLocalStorageUtils.saveMainHeroIdDict(place + 1, hero);
  }

  private placeHero(seat: number, hero: number): void {
    const { DoubleTowerShowConfig, DoubleTowerHeroConfig } = GameModules.Config;
    // Heroes without a `modelId` are looked up by their own id.
    const row = DoubleTowerShowConfig?.[DoubleTowerHeroConfig?.[hero]?.modelId ?? hero];
    // The seat stays empty if there is nothing to draw.
    if (!row) return;
    const group = new Group();
    const figure = new SkeletonAnimation();
    figure.res = row.res;
    figure.scaleX = figure.scaleY = row.scale || HERO_SIZE;
    figure.setAnimation(0, IDLE, true);
    group.addChild(figure);
    // Each figure goes behind those placed before. The seats come in ascending order, so lower
    // seats are in front.
    this.heroGroup.addChildAt(group, 0);
    // Seat 3 follows the bone `seat_3`, so the figure moves with the chariot's animation.
    this.heroes.set(seat, { group, stop: followBone(this.chariot, `seat_${seat}`, group) });
  }
}
