import { MessageCenter } from '../../../core/bus/MessageCenter';
import { MessageDef } from '../../../core/bus/MessageDef';
import { chain, FRAME, scale } from '../../../core/effects/chain';
import { DisplayUtils } from '../../../core/effects/DisplayUtils';
import { GameModules } from '../../../core/modules/GameModules';
import { ResDataPath } from '../../../core/resources/ResDataPath';
import { say } from '../../../core/text/say';
import { text, tip } from '../../../core/text/words';
import { Util } from '../../../core/util/Util';
import { Component, type DisplayObject, Ease, parseMarkup, Tween } from '../../../engine';
import { CostType } from '../../../ui/currency';
import { itemName } from '../../../ui/details';
import { GetRewardView } from '../../../ui/popups/rewards/GetRewardView';
import type { Stack } from '../../../ui/rows';
import { GameUtil } from '../../../ui/values/GameUtil';
import { openWindow } from '../../../ui/windows';
import { orbs } from './describe';
import { callCost, callsAtOnce, type OrbTables, type Summoned } from './rules';
import { ArtifactOrbDecomposePanel, ArtifactOrbExchangePanel, ArtifactOrbSummonHelpPanel } from './shops';
import { ArtifactOrbSummonQualitySlotItem, ArtifactOrbSummonShowPanel, ArtifactOrbSummonSlotItem } from './summoned';

const AT_ONCE = 30035074; // 引星{0}次
const LAMPS = 30035115; // 盏
const COMES_BACK = 30035106; // 四阶引星时，有几率返还
const LAMP = 30035107; // 引星灯
/** The pack that is offered when lamps are missing. */
const PACK = 16;
const tables = (): OrbTables => GameModules.Config;

/** Final positions by number of results, in px relative to the centre of the lower edge. */
// biome-ignore format: one pattern a line
const PLACES: Record<number, [x: number, y: number][]> = {
  1: [[0, -301]],
  2: [[-114, -263], [126, -263]],
  3: [[0, -326], [-173, -160], [173, -160]],
  4: [[0, -389], [-201, -215], [201, -215], [0, -53]],
  5: [[0, -389], [-201, -251], [201, -251], [-127, -53], [127, -53]],
  6: [[-114, -389], [114, -389], [0, -245], [-186, -192], [186, -192], [0, -56]],
  7: [[-107, -395], [107, -395], [-233, -239], [233, -239], [0, -158], [-152, -52], [152, -52]],
  8: [[0, -414], [-216, -327], [216, -327], [-88, -238], [88, -238], [-221, -131], [221, -131], [0, -37]],
  9: [[0, -419], [-124, -309], [124, -309], [0, -229], [-243, -192], [243, -192], [-122, -112], [122, -112], [0, -29]],
  10: [[-117.5, -422.5], [117, -422], [0, -312.5], [-150.5, -252.5], [150, -252], [-281.5, -148.5], [0, -148], [281, -148], [-132.5, -82], [132, -82]],
};
const FEW = 5;
const [LARGE, USUAL] = [1.42, 1];
/** Duration of a flight in frames, for a single result and for several. */
const [SLOW, FAST] = [5, 2];
/** Owner of the listener that shows the next results in a window. */
const LATER = {};
/** Whether a window shows the next results, because the player has left the page, or because the reply is late. */
let isElsewhere = false;

function tell(results: readonly Summoned[], back: readonly Stack[] = []): void {
  MessageCenter.ins().removeAll(LATER);
  GetRewardView.OpenWithItems([...results.flatMap(({ item }) => item), ...back]);
}

export interface ArtifactOrbSummonPanel extends ArtifactOrbSummonPanelSkin {}
/** Summons orbs with lamps. Each summon can raise the level for the next one. */
export class ArtifactOrbSummonPanel extends Component {
  /** True from the tap until the last result has arrived, or until the player leaves. */
  private isBusy = false;
  private finish: (() => void) | undefined;
  private results: readonly Summoned[] = [];
  private steps: ArtifactOrbSummonQualitySlotItem[] = [];

  protected override childrenCreated(): void {
    super.childrenCreated();
    const open = (button: Component, window: Parameters<typeof GameModules.ViewManager.open>[0]): void => {
      button.addClickEvent(() => openWindow(window));
    };
    open(this.rateHelpBtn, ArtifactOrbSummonHelpPanel);
    open(this.bagBtn, ArtifactOrbExchangePanel);
    open(this.decomposeBtn, ArtifactOrbDecomposePanel);
    this.oneBtn.addClickEvent(() => this.summon(1));
    this.tenBtn.addClickEvent(() => this.summon(this.several));
    // Another tap skips the animation.
    this.sceneGroup.addClickEvent(this.end, this);
    for (const level of Object.keys(tables().OrbCallConfig ?? {}).map(Number)) {
      const step = new ArtifactOrbSummonQualitySlotItem();
      this.steps.push(this.stepGroup.addChild(step));
      step.setData(level);
    }
  }

  private get several(): number {
    const { id = 0, count = 1 } = callCost(tables()) ?? {};
    return callsAtOnce(GameModules.ItemModel.GetItemCount(id), count);
  }

  /** Shows the results in a window if the player leaves before the reply or during the animation. */
  leave(): void {
    if (this.finish) {
      this.finish();
      tell(this.results);
    } else if (this.isBusy) this.giveUp();
  }

  /** Stops waiting for the reply. */
  private giveUp(): void {
    this.isBusy = false;
    isElsewhere = true;
    MessageCenter.ins().addListener(MessageDef.ARTIFACT_ORB_SUMMON_AIM, tell, LATER);
    this.open();
  }

  /** Shows the hint instead of results. */
  open(): void {
    this.resultGroup.removeChildren();
    this.hintLab.visible = true;
  }

  refresh(): void {
    const cost = callCost(tables());
    if (!cost) return;
    const { several } = this;
    for (const [price, times] of [[this.oneCost, 1] as const, [this.tenCost, several] as const])
      price.data = { costType: CostType.Prop, costId: cost.id, costCount: cost.count * times };
    this.tenBtn.label = text(AT_ONCE, several);
    const back = Object.values(tables().OrbCallConfig ?? {}).find((row) => row?.cost)?.cost;
    Util.setIncludeInLayoutVisible(this.backGroup, !!back);
    this.backLab.textFlow = parseMarkup(`${text(COMES_BACK)} <b>${back?.count ?? 0}</b>${text(LAMPS)}`);
    this.lampLab.textFlow = parseMarkup(text(LAMP));
    this.backImg.source = back ? ResDataPath.GetImgByID(back.id) : '';
    Util.setIncludeInLayoutVisible(this.decomposeBtn, orbs().isHaveExceedOrb());
    if (!this.isBusy) this.light(orbs().orbInfo?.summonLevel ?? 1);
  }

  /** Highlights the level of the next summon. */
  private light(level: number): void {
    for (const [i, step] of this.steps.entries()) step.setActive(i + 1 === level);
  }

  private summon(times: number): void {
    const cost = callCost(tables());
    if (this.isBusy || !cost) return;
    const count = cost.count * times;
    if (!GameModules.ItemModel.checkItemEnough(cost.id, count, true, 1, PACK, count)) return;
    this.isBusy = orbs().sendArtifactSummon(count, () => this.giveUp());
    if (!this.isBusy) return;
    isElsewhere = false;
    MessageCenter.ins().removeAll(LATER);
    this.clear();
  }

  private clear(): void {
    this.resultGroup.removeChildren();
    this.hintLab.visible = false;
  }

  /** Ends the animation, then shows a rare orb that is new to the player. */
  private end(): void {
    if (!this.finish) return;
    this.finish();
    const isNew = (id: number): boolean => {
      const orb = orbs().orbOf(id);
      return orbs().isFullCard(id) && orb?.star === 0 && orb.subCount === 0;
    };
    const rare = this.results.map(({ item: [{ id }] }) => id).find(isNew);
    if (rare) openWindow(ArtifactOrbSummonShowPanel, rare);
  }

  receive(results: readonly Summoned[], back: readonly Stack[]): void {
    if (!isElsewhere) this.play(results, back);
  }

  /** Flies each result from its level to its place. */
  play(results: readonly Summoned[], back: readonly Stack[]): void {
    this.finish?.();
    this.clear();
    this.isBusy = true;
    this.results = results;
    const { sound, flight, size } =
      results.length > 1
        ? { sound: 'orb_call_2', flight: FAST, size: results.length > FEW ? USUAL : LARGE }
        : { sound: 'orb_call_1', flight: SLOW, size: LARGE };
    GameModules.SoundManager?.PlayEffect(sound);
    const cells = results.map(({ item: [thing] }) => {
      const cell = new ArtifactOrbSummonSlotItem();
      Object.assign(cell, { anchorOffsetX: 52, anchorOffsetY: 52, visible: false, ...scale(size) });
      this.resultGroup.addChild(cell).setData(thing);
      return cell;
    });
    const isFull = (i: number): boolean => orbs().isFullCard(results[i].item[0].id);
    const rest = (i: number): void => {
      const [x, y] = PLACES[results.length]?.[i] ?? [0, -200];
      Object.assign(cells[i], { x, y, visible: true, ...scale(size) });
    };
    this.finish = () => {
      this.finish = undefined;
      Tween.removeTweens(this.resultGroup);
      for (const [i, cell] of cells.entries()) {
        Tween.removeTweens(cell);
        rest(i);
        if (isFull(i)) cell.shine();
      }
      this.isBusy = false;
      this.refresh();
      for (const { id, count } of GameUtil.minifyItemList(back)) tip(say('返还{0}×{1}', itemName(id), count));
    };
    const next = (i: number): void => {
      if (!cells[i]) {
        this.end();
        return;
      }
      const { level } = results[i];
      const [x, y] = PLACES[results.length]?.[i] ?? [0, -200];
      this.light(level);
      const from = this.steps[level - 1];
      from.flash();
      // Some levels return the price.
      if (tables().OrbCallConfig?.[level]?.cost)
        chain(this.backSpot, [
          [2, scale(1.25)],
          [2, scale(1.3), Ease.sineInOut],
          [2, scale(1)],
        ]);
      const start = this.resultGroup.globalToLocal(...this.middleOf(from.iconImg));
      Object.assign(cells[i], { x: start.x, y: start.y, visible: true, ...scale(0.4) });
      Tween.get(cells[i], { override: true })
        .to({ x, y, ...scale(size) }, flight * FRAME, Ease.quadOut)
        .call(() => {
          if (isFull(i)) {
            cells[i].fullCardAnim();
            DisplayUtils.shakeIt(this.sceneGroup, 13, 100, 2);
          }
          chain(cells[i], [
            [2, scale(size * 1.2)],
            [2, scale(size * 1.25)],
            [3, scale(size * 0.9)],
            [3, scale(size)],
            // Pause after a rare orb, which is shown alone.
            [isFull(i) ? 8 : 0],
          ]).call(() => next(i + 1));
        });
    };
    next(0);
  }

  private middleOf(image: DisplayObject): [x: number, y: number] {
    const { x, y } = image.localToGlobal(image.width / 2, image.height / 2);
    return [x, y];
  }
}
