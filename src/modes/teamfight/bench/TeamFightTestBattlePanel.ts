/*
 * Runs test fights on the normal battle view, with a settings layer on top. A watched fight goes
 * from the layer's line-up through TeamFightDataManager into the manager's turns, while a batch
 * calls testPhase directly and collects the records for the result window. The manager's isTest
 * flag is on from opening to closing. The result window can send a seed back through replay, which
 * starts a watched fight with it.
 */
import { GameModules } from '../../../core/modules/GameModules';
import { say } from '../../../core/text/say';
import { tip } from '../../../core/text/words';
import { Util } from '../../../core/util/Util';
import { isOpen, openWindow, windowOf } from '../../../ui/windows';
import { Phase, TeamFightBattleManager } from '../fight/TeamFightBattleManager';
import { TeamFightDataManager } from '../fight/TeamFightDataManager';
import { TeamFightBattlePanel } from '../show/panel/TeamFightBattlePanel';
import { sidesOf, textOf } from './sides';
import { TeamFightTestBattleLayer } from './TeamFightTestBattleLayer';

/**
 * Fights for the two batch buttons, then the number of fights run in one go before the batch
 * yields to a timer.
 */
const [FEW, MANY, AT_ONCE] = [100, 10_000, 50];
const RESULTS = 'TeamFightTestResultPanel';
const shownResults = () => (isOpen(RESULTS) ? windowOf(RESULTS) : null);

/** Developer tool: runs fights between any two line-ups without the server. */
export class TeamFightTestBattlePanel extends TeamFightBattlePanel {
  static override preload(): void {}

  readonly testLayer = new TeamFightTestBattleLayer();

  protected override initUI(): void {
    super.initUI();
    const { testLayer: layer } = this;
    Object.assign(layer, { left: 0, right: 0, bottom: 0 });
    this.addChild(layer);
    this._AddClick(layer.readyBtn, () => this.onClickTestReady());
    this._AddClick(layer.returnBtn, this.CloseSelf);
    this._AddClick(layer.testBtn, () => this.testBattle(FEW));
    this._AddClick(layer.testBtn2, () => this.testBattle(MANY));
    this._AddClick(layer.skipBtn, this.skip);
    // Reads the list at the time of the click, because show replaces the layer's arrays.
    this._AddClick(layer.selfEquipBtn, () => openWindow('TeamFightTestEquipPanel', layer.selfEquipDataList));
    this._AddClick(layer.otherEquipBtn, () => openWindow('TeamFightTestEquipPanel', layer.otherEquipDataList));
    this._AddClick(layer.dataInputBtn, this.takeIn);
    this._AddClick(layer.dataOutputBtn, this.copyOut);
  }

  protected override OnOpen(): void {
    // Set before the base class opens, so that its opening code already finds the test flag on.
    // OnClose goes the other way round and clears it after the base class has closed.
    TeamFightBattleManager.ins().isTest = true;
    super.OnOpen();
    this.testLayer.init();
    // A batch turns touch off for this group and turns it on again with its last fight, so opening
    // starts from a usable state whatever happened before.
    this.testLayer.showGr.touchChildren = true;
    this.setHexPosLabState(true);
  }

  protected override OnClose(): void {
    super.OnClose();
    TeamFightBattleManager.ins().isTest = false;
    const results = shownResults();
    if (results) GameModules.ViewManager.close(results);
  }

  protected override checkSpGuide(): void {}
  protected override updateHead(): void {
    const side = (name: string) => ({ name, head: {}, rankData: { rank: null } });
    this.leftHead.data = side(say('我方'));
    this.rightHead.data = side(say('敌方'));
  }

  override updatePhaseUi(): void {
    super.updatePhaseUi();
    const { phase } = TeamFightBattleManager.ins();
    const { showGr, skipBtn } = this.testLayer;
    // Runs after the base method, which could otherwise show these controls again. The layer's own
    // skip button takes over during a battle.
    this.setGroup.visible = this.returnBtn.visible = this.skipBtn.visible = false;
    skipBtn.visible = phase === Phase.Battle;
    showGr.visible = phase === Phase.SetUp || phase === Phase.Over;
    if (phase !== Phase.Over) return;
    this.setHexPosLabState(true);
    const results = shownResults();
    if (results) openWindow(results);
  }

  setHexPosLabState(isShown: boolean): void {
    for (const tile of this.mapScene.mgr.all()) tile.isCoordinateShown = isShown;
  }

  /** Starts a single fight for watching. */
  onClickTestReady(): void {
    const { testLayer: layer } = this;
    const manager = TeamFightBattleManager.ins();
    // Ignores the button, and likewise a replay, while a fight is placed or running.
    if (manager.phase === Phase.Battle || manager.phase === Phase.Placed) return;
    layer.hideExGr();
    const [own, enemy] = layer.handleListData();
    this.asAtFirst();
    TeamFightDataManager.ins().updateTestData(own.hero, enemy.hero, own.equip, enemy.equip);
    const speed = Number.parseFloat(layer.speedLab.text);
    const seed = Number.parseInt(layer.seedInput.text, 10);
    // An empty or unreadable seed parses to NaN, which fails the comparison, so the current time
    // is used; an unusable speed becomes 1. The seed "4711" is passed on as 4711, which makes a
    // fight repeatable.
    manager.setTestSeed(seed > 0 ? seed : Date.now(), speed > 0 ? speed : 1);
    manager.checkReadyHpMedian();
    manager.runTurn();
    this.setHexPosLabState(false);
  }

  /** Runs many fights with different seeds, without showing them. Keeps the page responsive. */
  private testBattle(count: number): void {
    const { testLayer: layer } = this;
    const [own, enemy] = layer.handleListData();
    const manager = TeamFightBattleManager.ins();
    // Fight n, counted from 0, gets the seed first + n, so the seeds within a batch differ and
    // each record can be replayed by its own.
    const first = Date.now();
    const records: ReturnType<typeof manager.testPhase>[] = [];
    const goOn = (): void => {
      // With 100 fights the first round stops at 50 and the second at 100. The 10,000 fights take
      // 200 rounds, with a timer between them.
      const until = Math.min(count, records.length + AT_ONCE);
      while (records.length < until)
        records.push(manager.testPhase(own.hero, enemy.hero, own.equip, enemy.equip, first + records.length));
      const isOver = records.length === count;
      // Locks the settings while rounds are outstanding. The line-up was read once at the start,
      // so the whole batch uses the same two sides.
      layer.showGr.touchChildren = isOver;
      if (isOver) openWindow(RESULTS, records);
      else this.AddTimer(1, 1, goOn);
    };
    goOn();
  }

  /** Shows a fight from the result list again, using its seed. The list stays open below. */
  replay(seed: number): void {
    // Has to be filled before the start, which reads the seed from this field. The line-up is
    // taken from the layer as it stands, so the recorded fight is repeated as long as the line-up
    // is unchanged.
    this.testLayer.seedInput.text = String(seed);
    openWindow(TeamFightTestBattlePanel);
    this.onClickTestReady();
  }

  private takeIn(): void {
    const sides = sidesOf(this.testLayer.dataInput.text, GameModules.Config);
    // A refused text leaves the current line-up as it is.
    if (sides) this.testLayer.show(sides);
    tip(sides ? say('导入成功') : say('数据格式错误'));
  }

  private copyOut(): void {
    void Util.copyToClipboard(textOf(this.testLayer.handleListData()), say('成功导出到剪切板'));
  }
}
