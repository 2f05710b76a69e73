/*
 * Keeps the drawn shaft in step with the mine model. Block views sit in one map per column, keyed
 * by meter, and return to a pool when they are replaced or fall too far below the current meter.
 * Block, player and exit positions are computed from _baseMeter, which initMap sets, so initMap
 * has to run before anything is placed. After a dig, handleBlocks recycles, creates and updates
 * views in that order. A level change has two halves: levelFinishAni_1 flies the player out,
 * levelFinishAni_2 brings him in.
 */
import { chain } from '../../../core/effects/chain';
import { GameModules } from '../../../core/modules/GameModules';
import { BaseEuiView } from '../../../core/view/BaseEuiView';
import { type Component, type DisplayObject, Ease, Tween } from '../../../engine';
import { playOnce } from '../../../ui/spine';
import { MineModel } from '../MineModel';
import { BELOW, type Cell, COLUMNS, type MineBlock, NEAR_TOP } from '../rules';
import { MineMainBaseBlock, squash } from './MineMainBaseBlock';
import type { MinePlayer } from './MinePlayer';

const { Base_Block_Size: CELL } = MineModel;
const BACKGROUND = 1600;
const EXIT_HEIGHT = 380;
const FEET = 32;

/**
 * Merges with the class of the same name, so the members of MineMainPanelSkin can be used through
 * this without being declared as fields.
 */
export interface ShaftView extends MineMainPanelSkin {}
/** The drawn shaft with its blocks, its exit and the player in it. Coordinates begin at the lower edge of the window. */
export abstract class ShaftView extends BaseEuiView {
  player!: MinePlayer;
  /**
   * The array index is the column and the map key is the meter. Blocks whose column has no map
   * here are skipped by createBlocks.
   */
  private readonly _baseBlockMap: Map<number, MineMainBaseBlock>[] = Array.from({ length: COLUMNS }, () => new Map());
  private readonly _baseBlockPool: MineMainBaseBlock[] = [];
  protected readonly shaking = new Set<DisplayObject>();
  /** The meter at the lower edge while the camera is at 0. */
  protected _baseMeter = 0;
  /**
   * Camera position, as a multiple of BACKGROUND, at which a background picture was last moved.
   */
  private _preFollowVc = 0;
  /** Starts the next level after the current flight animation. */
  protected afterFlight: (() => void) | null = null;

  protected get model(): MineModel {
    return GameModules.MineModel;
  }

  protected abstract dig(cell: Cell): void;
  abstract setGlobalMaskState(isOn: boolean): void;

  // ---- places

  private topOfRow(meter: number): number {
    // Higher meters have smaller y. The row at _baseMeter spans -CELL to 0, and the row above it
    // starts at -2 * CELL.
    return (this._baseMeter - meter - 1) * CELL;
  }

  pointOf({ col, meter }: Cell): { x: number; y: number } {
    return { x: col * CELL + CELL / 2, y: this.topOfRow(meter) + CELL / 2 + FEET };
  }

  /** The cell at a point of the stage. */
  getBlockByPos(x: number, y: number): MineMainBaseBlock | undefined {
    const point = this.contentGr.globalToLocal(x, y);
    // Inverse of topOfRow: a point half a cell above the lower edge gives floor(0.5) = 0, which is
    // the row at _baseMeter.
    const meter = this._baseMeter + Math.floor(-point.y / CELL);
    return this.getBlockItem(meter, Math.floor(point.x / CELL));
  }

  // ---- blocks

  initMap(): void {
    const { model } = this;
    this.showGr.verticalCenter = this._preFollowVc = 0;
    for (const column of this._baseBlockMap) {
      // Views must be stored before the map is cleared, otherwise they would stay in blockGr with
      // nothing left to find them by.
      for (const view of column.values()) this.store(view);
      column.clear();
    }
    this._baseMeter = model.getMeter() - NEAR_TOP;
    const style = model.getLevelConfig()?.styleID ?? 'a';
    this.bg_1.source = this.bg_2.source = `mine_bg_${style}`;
    this.bg_1.y = 0;
    this.bg_2.y = -BACKGROUND;
    this.passImg.source = `mine_bg_pass_${style}`;
    this.passBoxSp.setAnimation(0, 'a_1', true);
    // Uses the same lower limit as recycleBlocks, so no view is created that the next recycling
    // would remove at once.
    for (const column of model.getPanelBlockDataMap())
      this.createBlocks(Object.values(column).filter(({ meter }) => meter >= model.getMeter() - BELOW));
    Object.assign(this.player, this.pointOf(model.getPlayerPos()));
    this.refreshExit();
  }

  refreshExit(): void {
    const { model } = this;
    const top = model.getConfigMaxMeter();
    this.passGr.visible = top <= model.getMeter() + NEAR_TOP;
    // (_baseMeter - top) * CELL is the lower edge of row top; the exit group starts EXIT_HEIGHT
    // above it.
    this.passGr.y = (this._baseMeter - top) * CELL - EXIT_HEIGHT;
  }

  private store(view: MineMainBaseBlock): void {
    view.rest();
    view.removeFromParent();
    this._baseBlockPool.push(view);
  }

  /** Blocks receive taps only from the tutorial hand. All other touches are handled by the window. */
  private newBlock(): MineMainBaseBlock {
    const view = new MineMainBaseBlock();
    // Reads view.data at the moment of the tap, because a pooled view shows different blocks over
    // time. The listener is added once per view, not per use.
    view.touchGr.addClickEvent(() => this.dig(view.data), this);
    return view;
  }

  createBlocks(blocks: readonly MineBlock[]): void {
    for (const block of blocks) {
      const column = this._baseBlockMap[block.col];
      if (!column) continue;
      const before = column.get(block.meter);
      // A cell holds one view at most. The replaced one goes to the pool first and may be taken
      // out again by the next line.
      if (before) this.store(before);
      const view = this._baseBlockPool.pop() ?? this.newBlock();
      view.effects = this.effGr;
      view.x = block.col * CELL;
      view.y = this.topOfRow(block.meter);
      this.blockGr.addChild(view);
      view.setData(block, true);
      column.set(block.meter, view);
    }
  }

  updateBlocks(blocks: readonly MineBlock[]): void {
    for (const block of blocks) this.getBlockItem(block.meter, block.col)?.setData(block, false);
  }

  recycleBlocks(): void {
    const bottom = this.model.getMeter() - BELOW;
    // Iterates over a copy of each column, since entries are deleted on the way. The row exactly
    // at bottom stays.
    for (const column of this._baseBlockMap)
      for (const [meter, view] of [...column])
        if (meter < bottom) {
          this.store(view);
          column.delete(meter);
        }
  }

  handleBlocks(updated: readonly MineBlock[], added: readonly MineBlock[]): void {
    this.recycleBlocks();
    this.createBlocks(added);
    const map = this.model.getPanelBlockDataMap();
    const [from, to] = [this.model.getPreMaxMeter(), this.model.getMaxMeter()];
    // Fills cells the model knows but that have no view yet, both end rows included. This also
    // happens when both lists are empty.
    for (const [col, column] of this._baseBlockMap.entries())
      for (let meter = from; meter <= to; meter++)
        if (!column.has(meter) && map[col]?.[meter]) this.createBlocks([map[col][meter]]);
    // Runs after the creation steps, so that updated blocks which have only just received a view
    // are reached too.
    this.updateBlocks(updated);
    this.refreshExit();
  }

  getBlockItem(meter: number, col: number): MineMainBaseBlock | undefined {
    return this._baseBlockMap[col]?.get(meter);
  }

  getBlockItemByUid(uid: number): MineMainBaseBlock | undefined {
    // 0 stands for no block; callers pass it when a lookup finds nothing.
    if (!uid) return undefined;
    for (const column of this._baseBlockMap) for (const view of column.values()) if (view.data.uid === uid) return view;
    return undefined;
  }

  viewOf(uid: number): MineMainBaseBlock | undefined {
    return this.getBlockItemByUid(uid);
  }

  // ---- movements

  /** Moves the upper background picture ahead of the camera. */
  protected moveBackground(): void {
    const camera = this.showGr.verticalCenter ?? 0;
    if (camera - this._preFollowVc >= BACKGROUND) {
      this._preFollowVc = Math.floor(camera / BACKGROUND) * BACKGROUND;
      // The two pictures leapfrog: when the camera reaches 1600, bg_1 jumps from 0 to -3200, above
      // bg_2 at -1600; at 3200, bg_2 jumps to -4800.
      const behind = (this._preFollowVc / BACKGROUND) % 2 ? this.bg_1 : this.bg_2;
      behind.y -= 2 * BACKGROUND;
    }
  }

  /** `kind` 1 and 2: effects of the block, 100: bomb, 101: rocket. */
  playeEff(kind: number, view: MineMainBaseBlock | undefined, done: () => void): void {
    if (kind === 100) {
      // Without a view the explosion is centred on bombImg, using half its width instead of half a
      // cell.
      const at = view ?? this.bombImg;
      const half = (view ? CELL : this.bombImg.width) / 2;
      Object.assign(this.bombSp, { x: at.x + half, y: at.y + half });
      void playOnce(this.bombSp).then(done);
      this.bombSp.setTimeScale(2);
      this.bombImg.visible = false;
    } else if (kind === 101) {
      // The rocket loops and does not call done, so the caller has to time the flight itself.
      this.rushSp.visible = true;
      this.rushSp.setAnimation(0, 'a_1', true);
      this.bombImg.visible = false;
      this.shakeIt(this.contentGr);
    } else if (kind === 1) view?.playCloudEff(done);
    else if (kind === 2) view?.playStoneEff(done);
  }

  shakeIt(node: Component | DisplayObject): void {
    // A second start would read y in the middle of a shake and take the displaced value as the
    // resting place.
    if (this.shaking.has(node)) return;
    this.shaking.add(node);
    const y = node.y;
    // Offsets from the resting y. The last one is 0, so each run ends where it began.
    const places = [-25, 15, -15, 20, -10, 5, -3, 0];
    chain(
      node,
      places.map((offset) => [1, { y: y + offset }] as const),
      true,
    );
  }

  stopShake(node: DisplayObject): void {
    if (!this.shaking.delete(node)) return;
    Tween.removeTweens(node);
    // Removing the tweens leaves the node wherever it was, so contentGr gets its y back and the
    // other nodes their scale.
    if (node === this.contentGr) node.y = 0;
    else node.setScale(1);
  }

  /** Repeats the bouncing animation of a button, with a pause in frames. */
  setShakeAni(node: DisplayObject, isOn: boolean, pause = 15): void {
    if (isOn === this.shaking.has(node)) return;
    if (!isOn) {
      this.stopShake(node);
      return;
    }
    this.shaking.add(node);
    chain(node, [...squash, [pause]], true);
  }

  // ---- change of level

  levelFinishAni_1(done: () => void): void {
    const { player } = this;
    this.setGlobalMaskState(true);
    const go = (): void => {
      // Cleared before done runs, so done may store a new callback without losing it.
      this.afterFlight = null;
      done();
    };
    this.afterFlight = go;
    player.setFlying(true);
    const y = this.topOfRow(this.model.getMaxMeter()) - 640;
    // Flight at 1400 units per second: a distance of 2800 takes 2000 ms.
    const ms = (Math.abs(player.y - y) / 1400) * 1000;
    Tween.get(player, { override: true }).wait(1000).to({ y }, ms, Ease.quadIn).wait(300).call(go);
  }

  levelFinishAni_2(): void {
    const { player, cloudSp: cloud } = this;
    const goal = this.pointOf(this.model.getPlayerPos());
    cloud.visible = true;
    cloud.setAnimation(0, 'a_1', false);
    // Starts in the lowest row of the view, while goal was computed from the model's player
    // position.
    Object.assign(player, this.pointOf({ meter: this._baseMeter, col: 3 }));
    Tween.get(cloud, { override: true })
      .wait(700)
      .call(() => cloud.setAnimation(0, 'a_3', false))
      .wait(700)
      .set({ visible: false });
    // Waits 1000 ms and flies 400 ms, so the player arrives after 1400 ms, just as the cloud
    // disappears.
    Tween.get(player, { override: true })
      .wait(300 + 700)
      .to(goal, 400, Ease.quadOut)
      .call(() => {
        // The mask switched on by levelFinishAni_1 stays on if auto dig is running.
        this.setGlobalMaskState(this.model.getAutoDig());
        player.setFlying(false);
      });
  }
}
