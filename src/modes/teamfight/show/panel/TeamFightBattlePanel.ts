/*
 * Runs the fight window from the placement of heroes to the end of the fight. OnOpen resets the
 * reused parts, initialises the shared managers and hands this window to the battle manager, which
 * works with it through the BattleWindow methods. While heroes are being placed, Placing changes
 * the ready list in the data manager and calls placementChanged to redraw the bench. During the
 * fight, onFrame drives the action manager, whose steps reach the screen through the object
 * returned by ground. The managers are singletons that outlive the window, so OnClose clears them
 * before another fight can open.
 */
import { GameConst } from '../../../../core/constants/GameConst';
import { DisplayUtils } from '../../../../core/effects/DisplayUtils';
import { GameModules } from '../../../../core/modules/GameModules';
import { registry } from '../../../../core/modules/registry';
import { ResourceUtils } from '../../../../core/resources/ResourceUtils';
import { SoundManager } from '../../../../core/sound/SoundManager';
import { say } from '../../../../core/text/say';
import { text, tip } from '../../../../core/text/words';
import { TimerManager } from '../../../../core/timers/TimerManager';
import { UIUtils } from '../../../../core/ui/UIUtils';
import { BaseEuiView, type WindowClass } from '../../../../core/view/BaseEuiView';
import { LayerManager } from '../../../../core/view/LayerManager';
import { type DisplayObject, Ease, frame, type TouchEvent, Tween } from '../../../../engine';
import { showInColumns } from '../../../../ui/columns';
import { Interruptions } from '../../../../ui/interruptions';
import { UserWarn } from '../../../../ui/popups/warn/UserWarn';
import { playOnce, SpineHelper } from '../../../../ui/spine';
import { openWindow } from '../../../../ui/windows';
import { COLUMNS, OWN_COLUMNS, ROWS } from '../../fight/board';
import type { SetRecord } from '../../fight/records';
import type { StepOf } from '../../fight/steps';
import { type BattleWindow, Phase, TeamFightBattleManager } from '../../fight/TeamFightBattleManager';
import { TeamFightDataManager } from '../../fight/TeamFightDataManager';
import { Value } from '../../fight/values';
import { TeamFightEquipItemType } from '../../run/rules';
import { TeamFightModel } from '../../run/TeamFightModel';
import { placeOf } from '../board/places';
import { TeamFightHexTileState } from '../board/TeamFightHexTileCell';
import { TeamFightEntityManager } from '../figures/TeamFightEntityManager';
import { TeamFightSetHero } from '../figures/TeamFightSetHero';
import type { BenchData, TeamFightBattlePanelHeroCell } from '../icons/TeamFightHeroIcon';
import type { Ground } from '../steps/Ground';
import { ownerOf } from '../steps/moves';
import { TeamFightActionManager } from '../steps/TeamFightActionManager';
import { mostHeroes, Placing } from './placing';

const READY = 30094001; // 布阵
const FIGHT = 30094002; // 战斗中
const FRENZY = 30094084; // 狂热{0}层
const TOO_FEW = 30094080; // 还能再上阵妖灵，确定现在就开战吗？
const GIVE_UP = 30094050; // 现在离开视为认输，确定要放弃这场战斗吗？
const SURE = 30030086; // 提示
const { hero } = TeamFightEquipItemType;
/** One picture from each sprite sheet used by the board. */
const PICTURES = ['autochess_bg', 'autochess_bm_grid_b', 'yaoling_bm_race_1', 'panel_dark_png'];
/** Maximum loading time and check interval in ms. */
const [LOAD_LIMIT, LOOK] = [6000, 100];
/**
 * The index is the tutorialFight of the round, so 0 and 1 have a guide and any other value finds
 * undefined.
 */
const GUIDES = [TeamFightModel.Guide_Battle_11056, TeamFightModel.Guide_Battle_11059];
const SCENE = 4104;
const START_SOUND = 'effect_tf_battleStart_mp3';
/** Converts frames of 1/30 s to ms. */
const frames = (count: number): number => (count * 1000) / 30;
/**
 * Delays in ms, both counted from the call of playStartBattleAni: the figures enter after 750, and
 * from 1200 on the start waits for those that are still loading.
 */
const [ENTER, START] = [750, 1200];
const HEADS = { face: 102, frame: 103 };
/** Position of the exit button before and during a fight. */
const [OVER_BENCH, AT_EDGE] = [190, 42];
/** The last milliseconds of the countdown, which have a sound. */
const LAST_SECONDS = 6000;
/** Windows that are closed together with the fight. */
const ABOVE = ['TeamFightBattleEquipPanel', 'TeamFightBattleHeroInfoPanel', 'TeamFightRaceTip'];

/** Maximum number of race or equipment icons in a row. */
const IN_ROW = 5;

/**
 * Turns 7 into "07" and leaves 12 as it is.
 */
const twoDigits = (value: number): string => String(value).padStart(2, '0');

export interface TeamFightBattlePanel extends TeamFightBattlePanelSkin {}
/** Fight window: the player places his heroes, then watches the fight. */
export class TeamFightBattlePanel extends BaseEuiView implements BattleWindow {
  static override LAYER_LEVEL = LayerManager.UI_Popup;
  static override IS_FULL = true;
  static override VIEW_POP_ANIMATION_SHOW = false;
  /** Loads the board and all possible heroes before the window opens. */
  static preload(): void {
    const { TeamFightModel: model, Config } = GameModules;
    // Either source may be absent, for example without a current round, and then adds no heroes.
    const heroes = [...(model.getEnemyInfo()?.elves ?? []), ...(model.roundInfo?.pack[hero] ?? [])];
    for (const { id, level } of heroes) {
      const { spRes } = Config.TeamFightHeroConfig?.[id]?.[level] ?? {};
      if (spRes) SpineHelper.createAsyncSpine(spRes);
    }
    ResourceUtils.ins().loadResource(PICTURES, []);
  }

  readonly entityMgr = TeamFightEntityManager.ins();
  readonly actions = TeamFightActionManager.ins();
  private readonly dataMgr = TeamFightDataManager.ins();
  private readonly battleMgr = TeamFightBattleManager.ins();
  private readonly placing = new Placing(this);
  /**
   * Only the countdown of the placement stands still during interruptions, and while the hand shows how to place a hero. It goes on during the
   * questions about starting and giving up.
   */
  private readonly interruptions = new Interruptions(this, ['WarnWin']);
  private _actionCnt = 0;
  private _maniaPhase = 0;
  /**
   * Set by any number of health changes within a frame and cleared by showHealth, so the totals
   * are summed at most once per frame in onFrame.
   */
  private isHealthNew = false;
  /** A tutorial waits until a hero is placed. */
  private isGuideDue = false;
  /** Total initial health of both sides. */
  private health = { own: 1, enemy: 1 };

  protected override initUI(): void {
    this._AddClick(this.readyBtn, this.onClickReady);
    this._AddClick(this.returnBtn, this.onClickReturn);
    this._AddClick(this.skipBtn, this.skip);
    this._AddClick(this.speedBtn, this.changeSpeed);
    this._AddClick(this.maniaGr, this.explainFrenzy);
    this._AddClick(this.mapScene, this.showHero);
    this._AddClick(this.leftEquipList, () => this.battleMgr.openEquipPanel(true));
    this._AddClick(this.rightEquipList, () => this.battleMgr.openEquipPanel(false));
    UIUtils.SetClickEffect(this.maniaGr, this.maniaGr);
  }

  /**
   * The order matters: parts are reset first, then the figures and the action queue are made
   * ready, and only then does the battle manager receive the window, because it may ask for
   * figures at once. The turn starts last, when headers and equipment are filled in.
   */
  protected override OnOpen(isReplay = false): void {
    const { battleMgr } = this;
    this.interruptions.begin();
    this.asAtFirst();
    this.mapScene.init();
    const { UnlockSystem, Config, TeamFightModel: model } = GameModules;
    const { skipConditions, quickConditions } = Config.TeamFightBaseConfig ?? {};
    this.skipBtn.visible = UnlockSystem.checkConditions(skipConditions);
    this.speedBtn.visible = UnlockSystem.checkConditions(quickConditions);
    this.entityMgr.init();
    // The callback lets the action manager have the phase checked again without knowing the battle
    // manager.
    this.actions.init(this.ground, () => battleMgr.checkPhase());
    battleMgr.init(this, isReplay);
    battleMgr.checkReadyHpMedian();
    this.updateHead();
    this.updateEquipDataList(true);
    this.updateEquipDataList(false);
    TimerManager.ins().doFrame(1, 0, this.onFrame, this);
    SoundManager.ins().LoadEffectAsyncWithSceneId(SCENE);
    // Only a test fight or a new fight begins with startTurn. A replay, or a fight the model has
    // cached, goes straight to runTurn.
    if (battleMgr.isTest || (!isReplay && !model?.checkIsCacheBattle())) battleMgr.startTurn();
    else battleMgr.runTurn();
  }

  /**
   * A replay can be requested while the window is already open. Closing and opening by hand clears
   * the finished fight from the shared managers first; any other resume leaves the running fight
   * untouched.
   */
  protected override OnResume(isReplay = false): void {
    if (!isReplay) return;
    this.OnClose();
    this.OnOpen(isReplay);
  }

  /**
   * Stops whatever could still act on this window after it closes: the drag, the tweens, the
   * managers' work, the countdown sound. The managers are shared, so anything left in them would
   * show up in the next fight.
   */
  protected override OnClose(): void {
    this.interruptions.end();
    this.placing.cancel();
    for (const part of this.animatedParts) Tween.removeTweens(part);
    this.battleMgr.clear();
    this.actions.clear();
    this.entityMgr.deepClear();
    this.runwayLayer.reset();
    this.countdown.stop();
    for (const name of ABOVE) {
      // The windows are looked up by name, and a name that is not registered gives undefined and
      // is skipped.
      const type = registry.get(name) as WindowClass | undefined;
      if (type && GameModules.ViewManager.isShow(type)) GameModules.ViewManager.close(type);
    }
  }

  close(): void {
    this.CloseSelf();
  }

  /** The hand shows only heroes who can still be placed, and free tiles. The player may have placed another hero, or elsewhere. */
  GetGuideTarget(): Record<number, DisplayObject | undefined> {
    const { mapScene, dataMgr } = this;
    const cards = this.setList.children as TeamFightBattlePanelHeroCell[];
    // With a full board no card counts as placeable, so the targets for cards 1 and 2 become
    // undefined.
    const isFull = dataMgr.readyRecordDataList.length >= mostHeroes();
    const left = isFull ? [] : cards.filter(({ data }) => !data.isSet);
    // Takes the first free column of row 2 in the given order. For 3, 1, 2, 0 with a hero on
    // column 3, the result is column 1; if all four are taken, it falls back to column 3.
    const tile = (...cols: number[]): DisplayObject | undefined =>
      mapScene.mgr.getTile(cols.find((col) => !dataMgr.checkReadyHex(col, 2)) ?? cols[0], 2);
    return {
      1: left[0],
      2: left.includes(cards[1]) ? cards[1] : left[0],
      3: tile(3, 1, 2, 0),
      4: tile(1, 3, 2, 0),
      5: this.occupationCountList.children[0],
      6: this.readyBtn,
      7: this.leftEquipList,
    };
  }

  /**
   * The part of the window that steps of the fight may use. Health changes only set a flag here,
   * and the bars follow on the next frame.
   */
  private get ground(): Ground {
    return {
      heroes: this.entityMgr,
      scene: this.mapScene,
      runwayLayer: this.runwayLayer,
      happens: (step) => this.happens(step),
      healthChanged: () => {
        this.isHealthNew = true;
      },
    };
  }

  private onFrame(): void {
    const { battleMgr } = this;
    // Before a fight and after its end nothing moves, not even the scene.
    if (battleMgr.phase === Phase.None || battleMgr.phase === Phase.Over) return;
    // The battle manager gets the unscaled step and stops during interruptions and drag lessons.
    // The actions below go on regardless and get the scaled step: at a game speed of 2, a step of
    // 16 counts as 32.
    if (!this.interruptions.isPaused && !GameModules.GuideUtil?.isDragGuide()) battleMgr.onUpdate(frame.step);
    this.actions.onUpdate(frame.step * battleMgr.gameSpeed);
    this.mapScene.onUpdate();
    if (this.isHealthNew) this.showHealth();
  }

  // ---- start

  /** The parts that animations move, scale or fade. */
  private get animatedParts() {
    const { setListGroup, setNumGr, phaseLab, phaseTimeLab, leftRaceEchoGr, rightRaceEchoGr, runwayLayer } = this;
    return [
      setListGroup,
      setNumGr,
      phaseLab,
      phaseTimeLab,
      leftRaceEchoGr,
      rightRaceEchoGr,
      runwayLayer,
      this.mapScene.tileGroup,
    ];
  }

  /** Resets all positions, since the window is reused. */
  protected asAtFirst(): void {
    // Tweens are removed before the values are reset, because a tween still running would write
    // its own values over them on the next frame.
    this.isGuideDue = false;
    for (const part of this.animatedParts) {
      Tween.removeTweens(part);
      Object.assign(part, { alpha: 1, scaleX: 1, scaleY: 1 });
    }
    this.setListGroup.bottom = 0;
    this.returnBtn.bottom = OVER_BENCH;
    // Both bonus groups wait outside the edges, at the position from which the start animation
    // slides them in.
    this.leftRaceEchoGr.left = this.rightRaceEchoGr.right = -450;
    this.hintGr.visible =
      this.battleStartSp.visible =
      this.phaseTimeLab.visible =
      this.maniaGr.visible =
      this.funBtnGr.visible =
        false;
    this.runwayLayer.visible = false;
    this.runwayLayer.reset();
    this.readyBtn.visible = this.phaseGr.visible = this.returnBtn.visible = true;
    // Both bars look full until createSetHeros knows the real totals.
    this.leftHead.showHealth(1, 1);
    this.rightHead.showHealth(1, 1);
  }

  /**
   * Several tweens overlap here. The bench leaves within 7 frames, about 233 ms, while the labels
   * change and the tiles fade; the heroes stay hidden until enterHeroes shows them. The callback
   * done is passed on to beginWhenAllAreThere and runs only after the start effect has finished.
   */
  playStartBattleAni(done: () => void): void {
    const { setListGroup, setNumGr, phaseLab, phaseTimeLab, leftRaceEchoGr, rightRaceEchoGr, runwayLayer } = this;
    const { tileGroup } = this.mapScene;
    for (const hero of this.entityMgr.heroEntityMap.values()) hero.visible = false;
    Tween.get(setListGroup)
      .to({ bottom: -380 }, frames(7))
      .call(() => {
        // Hidden only after the slide, or the bench would vanish at once instead of moving out.
        this.setGroup.visible = false;
      });
    Tween.get(setNumGr).to({ scaleX: 0, scaleY: 0 }, frames(5));
    Tween.get(phaseLab).to({ alpha: 0 }, frames(5)).to({ alpha: 1 }, frames(5));
    Tween.get(phaseTimeLab)
      .set({ alpha: 0 })
      .wait(frames(5))
      .call(() => {
        // Runs after 5 frames, about 167 ms, when phaseLab has also faded to 0. Both texts
        // therefore change while they are invisible: the countdown becomes the turn counter and
        // the placement title becomes the fight title.
        this.updateTurnState(0);
        phaseLab.text = text(FIGHT);
      })
      .to({ alpha: 1 }, frames(5));
    Tween.get(tileGroup).wait(frames(7)).to({ alpha: 0.3 }, frames(5));
    // Starts at -450, overshoots the edge to 10 and then 15, and settles at 0. The computed key
    // animates left for one group and right for the other, so both sides mirror each other.
    const slide = (side: 'left' | 'right') =>
      Tween.get(side === 'left' ? leftRaceEchoGr : rightRaceEchoGr)
        .set({ [side]: -450 })
        .wait(frames(7))
        .to({ [side]: 10 }, frames(4), Ease.quadOut)
        .to({ [side]: 15 }, 100)
        .to({ [side]: 0 }, frames(4));
    slide('left');
    slide('right');
    Tween.get(runwayLayer)
      .set({ verticalCenter: 465, scaleX: 0, scaleY: 0 })
      .wait(400)
      .to({ verticalCenter: 340, scaleX: 0.8, scaleY: 0.8 }, frames(5), Ease.quadOut)
      .to({ verticalCenter: 365, scaleX: 1, scaleY: 1 }, frames(5), Ease.sineInOut);
    this.AddTimer(ENTER, 1, this.enterHeroes);
    this.AddTimer(START, 1, () => this.beginWhenAllAreThere(done));
  }

  /** Waits for figures that are still loading, but only for a limited time. */
  private beginWhenAllAreThere(done: () => void, waited = 0): void {
    // The phase may have changed during the wait. The start is then dropped, and done is not
    // called.
    if (this.battleMgr.phase !== Phase.Battle) return;
    const isMissing = [...this.entityMgr.heroEntityMap.values()].some((hero) => !hero.isLoaded);
    // Checks every 100 ms and adds that to waited. After 60 checks waited reaches 6000, and the
    // fight begins even if a figure is still missing, so a failed download can't hold it up for
    // good.
    if (isMissing && waited < LOAD_LIMIT) {
      this.AddTimer(LOOK, 1, () => this.beginWhenAllAreThere(done, waited + LOOK));
      return;
    }
    this.speakFirst();
    SoundManager.ins().PlayEffect(START_SOUND);
    void playOnce(this.battleStartSp).then(done);
  }

  /** One hero of each side says his opening line. */
  private speakFirst(): void {
    const heroes = [...this.entityMgr.heroEntityMap.values()];
    for (const [isSelf, lines] of [
      [true, [say('看我的！'), say('大家跟紧我！'), say('这一阵，我来打头！')]],
      [false, [say('放马过来！'), say('谁先来试试？'), say('这里可不好闯！')]],
    ] as const) {
      const speaker = heroes.find((hero) => hero.isSelf === isSelf);
      // The id picks the line, so the same hero repeats the same one: with three lines, id 7 gives
      // 7 % 3 = 1, the second line.
      if (speaker instanceof TeamFightSetHero) speaker.speak(lines[speaker.id % lines.length]);
    }
  }

  private enterHeroes(): void {
    // Ends the fade of the tiles started by playStartBattleAni, so that it can't overwrite the
    // full alpha set next.
    Tween.removeTweens(this.mapScene.tileGroup);
    this.mapScene.tileGroup.alpha = 1;
    for (const hero of this.entityMgr.heroEntityMap.values())
      if (hero instanceof TeamFightSetHero) {
        hero.visible = true;
        void hero.playEnterAni();
      }
  }

  // ---- heroes

  createReadyHeros(records: readonly SetRecord[]): void {
    // Adds to the figures already on the board and removes none, so Placing can call it with a
    // single new record.
    for (const record of records)
      this.entityMgr.getReadyHero(record, this.mapScene.heroGroup).placeAt(placeOf(record.pos));
  }

  createSetHeros(records: readonly SetRecord[]): void {
    // The records describe the whole board, so the figures from the placement are removed first;
    // otherwise heroes would stand there twice.
    this.entityMgr.putAllHeroEntity();
    for (const record of records) {
      const hero = this.entityMgr.getSetHero(record, this.mapScene.heroGroup);
      hero.placeAt(placeOf(record.pos));
      // The opponent's heroes enter with the start of the fight.
      hero.visible = hero.isSelf;
    }
    // Must follow the loop, since healthOf adds up the figures now on the board. These sums stay
    // the maximum of both bars for the rest of the fight.
    this.health = { own: this.healthOf(true), enemy: this.healthOf(false) };
    this.showHealth();
  }

  /**
   * Counts only figures that exist at the moment. Once they have been removed the result is 0,
   * which is why skip passes its own totals to showHealth.
   */
  private healthOf(isSelf: boolean): number {
    let sum = 0;
    for (const hero of this.entityMgr.heroEntityMap.values())
      if (hero.isSelf === isSelf) sum += hero.getTmpValAttr(Value.Hp);
    return sum;
  }

  /** Updates the total health of both sides. */
  private showHealth(own = this.healthOf(true), enemy = this.healthOf(false)): void {
    this.isHealthNew = false;
    this.leftHead.showHealth(own, this.health.own);
    this.rightHead.showHealth(enemy, this.health.enemy);
  }

  // ---- phases

  updatePhaseUi(): void {
    // Sets up the parts for the current phase. Ready returns early because only there the
    // countdown, the drags and the question about missing heroes stay valid; every other phase
    // ends all three.
    const { phase } = this.battleMgr;
    if (phase === Phase.SetUp)
      this.phaseGr.visible = this.setGroup.visible = this.runwayLayer.visible = this.funBtnGr.visible = false;
    else if (phase === Phase.Ready) this.showReady();
    else if (phase === Phase.Placed) this.showPlaced();
    else if (phase === Phase.Battle) this.showBattle();
    else if (phase === Phase.Over) {
      this.phaseGr.visible = false;
      this.entityMgr.putAllEffectEntity();
      // A question about giving up has no meaning once the fight is over.
      UserWarn.ins().takeBack(text(GIVE_UP));
    }
    if (phase === Phase.Ready) return;
    // The countdown has started the fight, so close the question about missing heroes.
    UserWarn.ins().takeBack(text(TOO_FEW));
    this.countdown.stop();
    // A hero still held by the finger must not land on the board after the placement has ended.
    this.placing.cancel();
  }

  private showReady(): void {
    this.phaseGr.visible = this.setGroup.visible = this.readyBtn.visible = true;
    this.phaseLab.text = text(READY);
    const { Lock, Stand, Noraml } = TeamFightHexTileState;
    for (const tile of this.mapScene.mgr.all()) {
      const { col, row } = tile.oddqCoordinate;
      tile.alpha = 1;
      tile.isChoose = false;
      // Columns from OWN_COLUMNS on belong to the opponent and are locked. Own tiles take their
      // state from the ready list, so heroes placed earlier are marked as standing.
      tile.state = col >= OWN_COLUMNS ? Lock : this.dataMgr.checkReadyHex(col, row) ? Stand : Noraml;
    }
    // Called before checkSpGuide, which decides whether the guide is still due. The other way
    // round, this redraw could start the guide a second time.
    this.placementChanged();
    this.checkSpGuide();
  }

  private showPlaced(): void {
    this.readyBtn.visible = false;
    for (let col = 0; col < COLUMNS; col++)
      for (let row = 0; row < ROWS; row++) {
        // Covers both halves of the board and colours each tile by the owner of the hero on it. A
        // cell without a tile is skipped.
        const tile = this.mapScene.mgr.getTile(col, row);
        if (tile) tile.battleState = ownerOf(this.dataMgr.getSetHeroDataByPosWithoutSelf(col, row, true));
      }
  }

  private showBattle(): void {
    this.phaseGr.visible = this.phaseTimeLab.visible = this.funBtnGr.visible = this.runwayLayer.visible = true;
    // The bench is gone by now, so the button moves from above it down to the edge.
    this.returnBtn.bottom = AT_EDGE;
    this.updateSpeedIcon();
    // Zero clears the frenzy count of an earlier fight and hides its display.
    this.updateManiaState(0);
    const heroes = [...this.entityMgr.heroEntityMap.values()];
    for (const hero of heroes) hero.updateHpShieldBar();
    // Show all heroes at the start of the action bar, since some use a skill before the first movement.
    this.runwayLayer.updateRunway(
      heroes.map(({ uid, id, lv, isSelf }) => ({ uid, id, lv, isSelf, targetDis: 0, isGoal: false })),
    );
    // Turns a map of occupation to count into icon data, one icon for each entry.
    const rows = (counts: ReadonlyMap<number, number>, isSelf: boolean) =>
      [...counts].map(([occupation, count]) => ({ occupation, count, isInBattle: true, isSelf }));
    showInColumns(this.leftOccupationList, rows(this.battleMgr.selfRaceEchoCountMap, true), IN_ROW);
    showInColumns(this.rightOccupationList, rows(this.battleMgr.otherRaceEchoCountMap, false), IN_ROW);
    this.updateEquipDataList(true);
    this.updateEquipDataList(false);
  }

  /** Shows the guides in the two tutorial fights. */
  protected checkSpGuide(): void {
    const fight = GameModules.TeamFightModel?.roundInfo?.tutorialFight ?? -1;
    // A missing tutorialFight became -1 above, which finds no guide, so ordinary fights pass
    // through without effect.
    const guide = GUIDES[fight];
    // The second tutorial explains the bonuses of placed heroes. After a page reload none are placed yet.
    this.isGuideDue = fight > 0 && !!guide && !this.dataMgr.readyRecordDataList.length;
    // If the guide is due later, placementChanged calls this method again once a hero stands. The
    // flag is then computed as false and the guide starts, so later placements don't start it
    // again.
    if (guide && !this.isGuideDue) this.AddTimer(1, 1, () => GameModules.GuideUtil?.Start(guide));
  }

  // ---- placement

  get canPlace(): boolean {
    return this.battleMgr.phase === Phase.Ready;
  }

  /** Whether a dragged hero is dropped on the bench and should be removed from the board. */
  isOnBench(stageX: number, stageY: number): boolean {
    // Tested in the bench's own coordinates, so the result stays right while the bench moves. The
    // left and top edges count as inside, the right and bottom edges as outside.
    const { x, y } = this.setListGroup.globalToLocal(stageX, stageY);
    return x >= 0 && y >= 0 && x < this.setListGroup.width && y < this.setListGroup.height;
  }

  placementChanged(): void {
    // Every change of the ready list has to end here, since bench, counter, hint and bonuses are
    // all derived from that list.
    this.updateSetGroup();
    const [placed, most] = [this.dataMgr.readyRecordDataList.length, mostHeroes()];
    this.hintGr.visible = !placed;
    // A full team uses the g font and any other count the b font; 3 of 5 therefore shows in b.
    this.setNumLabel.font = `font_num_autochess_${placed === most ? 'g' : 'b'}_fnt`;
    this.setNumLabel.text = `${placed}／${most}`;
    const counts = [...this.dataMgr.getRaceEchoCount()];
    this.occupationCountList.updateData(
      counts.map(([occupation, count]) => ({ occupation, count, isInBattle: false, isSelf: true })),
    );
    if (this.isGuideDue && placed) this.checkSpGuide();
  }

  private updateSetGroup(): void {
    const { ElfConfig } = GameModules.Config;
    const cards = this.dataMgr.bagHeroDataList.flatMap(({ uid, id, starLv: star, lv: level }, index): BenchData[] => {
      // A hero without a configuration row gets no card, but the index still counts his place in
      // the bag.
      const row = ElfConfig?.[id];
      const isSet = this.dataMgr.checkIsReady(uid);
      const shown = { notShowName: true, notShowLevel: true, isShowStage: true };
      return row ? [{ uid, id, star, level, index, isSet, quality: row.quality, ...shown }] : [];
    });
    // Quality comes first, then level, then the place in the bag. A hero of quality 4 and level 1
    // stands before one of quality 3 and level 9, and equal heroes keep their order when the list
    // is rebuilt.
    this.setList.updateData(cards.sort((a, b) => b.quality - a.quality || b.level - a.level || a.index - b.index));
    // Lays the list out at once, because GetGuideTarget and the drags read its children directly.
    this.setList.validateNow();
  }

  updateTimer(): void {
    const { phase, readyMaxTime, updateTime } = this.battleMgr;
    if (phase !== Phase.Ready) return;
    // With 30000 allowed and 24500 passed, 5500 is left: the label shows 00:05, and the value is
    // below LAST_SECONDS, so the sound plays. The clamp keeps a late frame from showing a negative
    // time.
    const left = Math.max(0, readyMaxTime - updateTime);
    const seconds = Math.floor(left / 1000);
    this.phaseTimeLab.visible = readyMaxTime > 0;
    this.phaseTimeLab.text = `${twoDigits(Math.floor(seconds / 60))}:${twoDigits(seconds % 60)}`;
    if (left < LAST_SECONDS) this.countdown.countdown(left);
  }

  private onClickReady(): void {
    if (!this.canPlace) return;
    const { readyRecordDataList: placed, bagHeroDataList: pack } = this.dataMgr;
    if (!placed.length) {
      // Without heroes there is nothing to place, so end the fight instead of waiting for the countdown.
      if (pack.length) tip(say('先把妖灵拖到格子上，才能开战'));
      else this.battleMgr.giveUp();
      return;
    }
    // Runs either at once or as the answer to the question, and so checks the phase again: the
    // countdown may have started the fight in the meantime.
    const begin = (): void => {
      // The player may have removed all heroes before answering.
      if (!this.canPlace || !this.dataMgr.readyRecordDataList.length) return;
      this.battleMgr.checkReadyHpMedian();
      this.battleMgr.runTurn();
    };
    // Asks only if there is both a free place and an unplaced hero. With 2 placed and room for 4,
    // a pack of 3 leads to the question, while a pack of 2 starts the fight directly.
    if (placed.length < mostHeroes() && pack.length > placed.length)
      UserWarn.ins().showWarnLabel(text(TOO_FEW), { func: begin }, null, 'normal', { title: text(SURE) });
    else begin();
  }

  // ---- fight

  private onClickReturn(): void {
    const { battleMgr } = this;
    // A test has no result to lose and closes at once, a replay jumps to its end, and only a real
    // fight asks first.
    if (battleMgr.isTest) this.CloseSelf();
    else if (battleMgr.isReplay) this.skip();
    else {
      // Remembers which fight the question is about. The answer counts only while the data manager
      // still holds this same object.
      const { battle } = this.dataMgr;
      // Another fight may have started before the player answered.
      const giveUp = { func: () => this.dataMgr.battle === battle && battleMgr.giveUp() };
      UserWarn.ins().showWarnLabel(text(GIVE_UP), giveUp, null, 'normal', { title: text(SURE) });
    }
  }

  /** Skips to the result. */
  protected skip(): void {
    if (this.battleMgr.phase !== Phase.Battle) return;
    // The actions are cleared before the figures, so that no queued action is left to move a
    // figure that has been removed.
    this.actions.clearAllAction();
    this.entityMgr.deepClear();
    this.actions.enable = true;
    // The figures are gone, so take the final health from the calculation.
    const left = (isSelf: boolean): number =>
      this.dataMgr.battle.living(isSelf).reduce((sum, hero) => sum + hero.getTmpValAttr(Value.Hp), 0);
    this.showHealth(left(true), left(false));
  }

  private changeSpeed(): void {
    // Switches between 1 and 2; any rate above 1 goes back to 1.
    this.battleMgr.gameSpeedRate = this.battleMgr.gameSpeedRate > 1 ? 1 : 2;
    this.updateSpeedIcon();
  }

  private updateSpeedIcon(): void {
    this.speedBtn.icon = `battle_btn_${this.battleMgr.gameSpeedRate > 1 ? 2 : 1}speed`;
  }

  private happens(step: StepOf<'Function'>): void {
    // Steps named turn and shake have their own cases, and any other call is handled as frenzy. A
    // speed that is missing or 0 becomes 1, so the fight can't come to a halt.
    if (step.call === 'turn') this.updateTurnState(1);
    else if (step.call === 'shake') DisplayUtils.shakeIt2(this.mapScene.rootGroup);
    else {
      this.battleMgr.frenzySpeed = step.speed || 1;
      this.updateManiaState(1);
    }
  }

  updateTurnState(more: number): void {
    // A positive number is added and 0 resets the count: three calls with 1 after a reset show 3
    // before the slash and the configured limit after it.
    this._actionCnt = more > 0 ? this._actionCnt + more : 0;
    this.phaseTimeLab.text = `${this._actionCnt}/${GameModules.Config.TeamFightBaseConfig?.combatTimeLimit ?? 0}`;
  }

  private explainFrenzy(): void {
    const { maniaGr: bindNode } = this;
    openWindow(
      'CommonDescPop',
      { descText: say('双方妖灵的攻击大幅提高，战斗也越来越快。打得越久，狂热越深。'), bindNode, maxWidth: 420 },
      true,
    );
  }

  /** Shows the details of the tapped hero. */
  private showHero({ stageX, stageY }: TouchEvent): void {
    const hero = this.entityMgr.heroAt(stageX, stageY);
    // A tap on an empty part of the scene finds no hero and opens nothing.
    if (hero) openWindow('TeamFightBattleHeroInfoPanel', hero.uid);
  }

  updateManiaState(more: number): void {
    // Counts like updateTurnState: 0 resets and a positive number adds. The display is visible
    // only from the first level on.
    this._maniaPhase = more > 0 ? this._maniaPhase + more : 0;
    this.maniaGr.visible = this._maniaPhase > 0;
    this.maniaPhaseLab.text = text(FRENZY, this._maniaPhase);
  }

  // ---- bonuses of both sides

  private updateEquipDataList(isSelf: boolean): void {
    const equips = this.dataMgr.getBagEquipDataList(isSelf);
    const list = isSelf ? this.leftEquipList : this.rightEquipList;
    showInColumns(
      list,
      equips.map(({ id, lv: level }) => ({ id, level, type: TeamFightEquipItemType.equip, isShowStage: true })),
      IN_ROW,
    );
  }

  protected updateHead(): void {
    const { TeamFightModel: model, FashionModel: looks, PlayerInfoModel: player } = GameModules;
    const enemy = model?.getEnemyInfo();
    if (enemy)
      this.rightHead.data = {
        name: enemy.name,
        head: { avatar: enemy.avatar, avatarurl: enemy.avatarUrl, frame: enemy.avatarFrame },
        rankData: { rank: enemy.scoreLevel },
      };
    // An empty name is replaced as well as a missing one. The rank is null while the player's info
    // isn't loaded.
    this.leftHead.data = {
      name: player.playerInfo?.name || GameConst.NAMELESS,
      head: { avatar: looks.GetCurFashionSkin(HEADS.face), frame: looks.GetCurFashionSkin(HEADS.frame) },
      rankData: { rank: model?.info?.dan ?? null },
    };
  }
}
