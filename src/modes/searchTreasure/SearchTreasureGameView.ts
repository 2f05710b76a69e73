/*
 * Draws a game in which blocks move from the board or the side piles into a queue and burst there
 * in groups. Buttons and blocks call the model, and the handlers for its events move the existing
 * block objects to match, while `loadMapView` rebuilds everything from the model's data. `blocks`
 * finds a block by id wherever it lies. `queue` holds the order on the screen and can lag behind
 * the model, because bursting blocks stay in it until their animation ends.
 */
import { MessageDef } from '../../core/bus/MessageDef';
import { records } from '../../core/config/rows';
import { DisplayUtils } from '../../core/effects/DisplayUtils';
import { GameModules } from '../../core/modules/GameModules';
import { BaseEuiView } from '../../core/view/BaseEuiView';
import { LayerManager } from '../../core/view/LayerManager';
import { type Container, Ease, Tween } from '../../engine';
import { closeWindow } from '../../ui/entries/questions';
import { Interruptions } from '../../ui/interruptions';
import { openWindow } from '../../ui/windows';
import type { Change } from './board';
import { SearchTreasureBlock } from './SearchTreasureBlock';
import type { Search } from './SearchTreasureModel';
import { Direction } from './tables';
import { type Tool, ToolState, tools } from './tools';

const HELP = 143;
const MUSIC = 'bgm_temple_mlgb_mp3';
const SCENE_SOUNDS = 5231;
/**
 * Returns a function, so the sound manager is looked up at each play and the sound is skipped if
 * there is none.
 */
const sound = (name: string) => (): void => void GameModules.SoundManager?.PlayEffect(`effect_temple_mlgb_${name}_mp3`);
const [removeSound, recallSound, refreshSound] = ['remove', 'recall', 'refresh'].map(sound);

/**
 * Durations in ms: for moves within the queue and back from it, for moves to the side piles, and
 * for each leg of a shuffle.
 */
const [SLIDE, TO_BLANK, SCATTER] = [200, 250, 200];
/** Distance in px from the centre to which blocks fly during a shuffle. */
const SPREAD = 200;
const [GREEN, RED] = [0x9fe08a, 0xff9a86];
const [WHITE, GREY] = [0xffffff, 0x8f8a94];
/**
 * Unit steps on the screen, where y grows downwards, so up is negative.
 */
const STEPS: Record<Direction, readonly [x: number, y: number]> = {
  [Direction.None]: [0, 0],
  [Direction.Up]: [0, -1],
  [Direction.Right]: [1, 0],
  [Direction.Down]: [0, 1],
  [Direction.Left]: [-1, 0],
};

export interface SearchTreasureGameView extends SearchTreasureGameViewSkin {}
/**
 * The treasure hunt with its board, the blocks next to it, the queue and the tools. Follows the events of the model.
 */
export class SearchTreasureGameView extends BaseEuiView {
  static override LAYER_LEVEL = LayerManager.UI_Popup;
  static override IS_FULL = true;
  static override BLOCK_POPUPPACKAGE = true;
  static override BLOCK_MARQUEE = true;
  static readonly BLOCK_IMG_SIZE = 80;
  /**
   * Rows and columns count in half blocks, so a block spans two by two cells.
   */
  static readonly GRID_SIZE = 40;
  /**
   * As a fraction of a block's size: each level of a stack is shifted by 80 / 8 = 10 px.
   */
  static readonly STACK_BLOCK_OFFSET = 1 / 8;
  static readonly QUEUQ_LENGTH = 7;

  private readonly interruptions = new Interruptions(this);
  /**
   * Blocks by id, on the board, in the side piles and in the queue. An entry stays until its block
   * has burst or the view is cleared.
   */
  readonly blocks = new Map<number, SearchTreasureBlock>();
  /** Blocks in the queue from left to right, including those that are being removed. */
  private queue: SearchTreasureBlock[] = [];
  /** Ids of blocks that are being removed. */
  private readonly removed = new Set<number>();

  private get search(): Search | undefined {
    return GameModules.SearchTreasureModel.data;
  }

  protected override initUI(): void {
    const { SearchTreasureModel: model } = GameModules;
    this._AddClick(this.chehuiBtn, () => model.cancelPreOperate());
    this._AddClick(this.daluanBtn, () => model.shuffleBlockTypes());
    this._AddClick(this.yichuBtn, () => model.moveBlockToBlank());
    this._AddClick(this.btnHelp, () => GameModules.UserTips.showHelpContent(HELP));
    this._AddClick(this.btnClose, this.pause);
  }

  protected override OnOpen(): void {
    this.interruptions.begin();
    this.observe(MessageDef.SEARCH_TREASURE_GAME_BLOCK_CLICK, this.taken);
    this.observe(MessageDef.SEARCH_TREASURE_GAME_INIT, this.initMapView);
    this.observe(MessageDef.SEARCH_TREASURE_GAME_LOAD, this.loadMapView);
    this.observe(MessageDef.SEARCH_TREASURE_GAME_MOVE_BLANK, this.moveBlocksToBlank);
    this.observe(MessageDef.SEARCH_TREASURE_GAME_SHUFFLE, this.shuffleBlocks);
    this.observe(MessageDef.SEARCH_TREASURE_GAME_CANCLE, this.cancelViewOperate);
    this.observe(MessageDef.SEARCH_TREASURE_GAME_CHANGE_BUTTON, this.changeBtnState);
    this.observe(MessageDef.SEARCH_TREASURE_GAME_CHANGE_INTERACTION, this.changeInteractionState);
    GameModules.SoundManager?.playWindowBgm(this, MUSIC);
    GameModules.SoundManager?.LoadEffectAsyncWithSceneId(SCENE_SOUNDS);
    this.changeInteractionState(true);
    // The handlers are registered by now, so events caused by `entered` find them. Without a
    // running game the board stays empty until an event asks for drawing.
    if (this.search) this.loadMapView();
    GameModules.SearchTreasureModel.entered();
  }

  protected override OnClose(): void {
    this.interruptions.end();
    this.clear();
    // The pause window holds callbacks for this game and must not outlast the view.
    for (const name of ['SynthTowerDyingView', 'SynthTowerPauseView'] as const) closeWindow(name);
    GameModules.SearchTreasureModel.left();
  }

  private pause(): void {
    const { SearchTreasureModel: model } = GameModules;
    const exit = (): void => {
      // Saving comes first, while the model still holds the running game.
      model.SaveLocalGameData();
      model.ExitGame();
    };
    openWindow('SynthTowerPauseView', () => model.SettleGame(), exit);
  }

  // ---- draw the board

  private clear(): void {
    // Removing the children alone would leave their tweens running, including the callbacks of a
    // shuffle that change faces and unlock blocks.
    for (const block of this.blocks.values()) Tween.removeTweens(block);
    this.blocks.clear();
    this.queue = [];
    for (const group of [this.groupBlocks, this.groupYichu, this.groupChoose]) group.removeChildren();
  }

  private initMapView(): void {
    this.loadMapView();
  }

  /** Redraws the board, the queue and the blocks next to the board. */
  loadMapView(): void {
    const { search } = this;
    if (!search) return;
    this.clear();
    const { CuriosGameBlockConfig, CuriosGameStackConfig } = GameModules.Config;
    // Blocks added later to a group lie above earlier ones, so the order of this list decides what
    // covers what: low layers first, and rows from top to bottom within a layer.
    const loose = records(CuriosGameBlockConfig?.[search.mapId])
      .filter(({ isStack }) => !isStack)
      .sort((a, b) => a.layerIndex - b.layerIndex || a.row - b.row);
    // Only the first `num` ids of a stack are in play. They keep their order, so each lies above
    // the one before it.
    const stacked = records(CuriosGameStackConfig?.[search.mapId]).flatMap(({ blocks, num }) => blocks.slice(0, num));
    for (const id of [...loose.map((row) => row.id), ...stacked]) {
      // The config lists the whole map, so blocks that have left the board are skipped here.
      const block = search.mainBlocks[id];
      if (block) this.add(id, block.type, this.groupBlocks, this.boardPlace(id)).upDateIsActive();
    }
    // Rising counts within a pile put its top block in front.
    const piles = Object.values(search.blankBlocks).sort((a, b) => a.index - b.index || a.count - b.count);
    for (const { id, type, index, count } of piles) {
      // Only the top of each pile can be taken: with counts 0, 1 and 2 at one index, just the
      // block with 2 becomes active.
      const isTop = !piles.some((other) => other.index === index && other.count > count);
      this.add(id, type, this.groupYichu, this.blankPlace(index, count)).setActive(isTop);
    }
    // Pending removals belong to the discarded objects. An id left in this set would make `taken`
    // ignore a new block when it looks for equal faces.
    this.removed.clear();
    this.queue = search.queueBlocks.map(({ id, type }, i) => {
      const block = this.add(id, type, this.groupChoose, { x: i * SearchTreasureGameView.BLOCK_IMG_SIZE, y: 0 });
      block.setActive(true);
      // Queued blocks keep their bright colour from `setActive` but must not react to clicks.
      block.touchChildren = false;
      return block;
    });
    this.setBtnStatus();
    this.showLeft();
  }

  private add(id: number, face: number, group: Container, place: { x: number; y: number }): SearchTreasureBlock {
    const block = Object.assign(new SearchTreasureBlock(), place);
    block.setId(id);
    block.setType(face);
    block.initEvent();
    group.addChild(block);
    this.blocks.set(id, block);
    return block;
  }

  /** Position of a block on the board. Blocks of a stack are shifted by their height. */
  private boardPlace(id: number): { x: number; y: number } {
    const { CuriosGameBlockConfig, CuriosGameStackConfig } = GameModules.Config;
    const { mapId } = this.search!;
    const { GRID_SIZE, BLOCK_IMG_SIZE, STACK_BLOCK_OFFSET } = SearchTreasureGameView;
    // A block in a stack takes the stack's row and column, a loose one its own. The third block of
    // a stack at row 4, column 6 with direction right has a shift of 2 * 80 / 8 = 20 and lands at
    // x 260, y 160.
    const stack = records(CuriosGameStackConfig?.[mapId]).find(({ blocks }) => blocks.includes(id));
    const { row, col } = stack ?? CuriosGameBlockConfig![mapId]![id]!;
    const shift = (stack?.blocks.indexOf(id) ?? 0) * BLOCK_IMG_SIZE * STACK_BLOCK_OFFSET;
    const [x, y] = STEPS[stack?.state ?? Direction.None];
    return { x: col * GRID_SIZE + x * shift, y: row * GRID_SIZE + y * shift };
  }

  private blankPlace(index: number, count: number): { x: number; y: number } {
    const { BLOCK_IMG_SIZE, STACK_BLOCK_OFFSET } = SearchTreasureGameView;
    // Piles stand side by side and grow upwards: index 2 and count 3 give x 160, y -30.
    return { x: index * BLOCK_IMG_SIZE, y: -count * STACK_BLOCK_OFFSET * BLOCK_IMG_SIZE };
  }

  private showLeft(): void {
    // Callers must make sure that a game is loaded.
    const { mapId, elimBlocksNum } = this.search!;
    const total = GameModules.Config.CuriosGameLevelConfig?.[mapId]?.blockNum ?? 0;
    this.leftLab.text = String(total - elimBlocksNum);
  }

  private setActive(ids: readonly number[], value: boolean): void {
    for (const id of ids) this.blocks.get(id)?.setActive(value);
  }

  /** Moves a block to another group, with an animation from its current position on the screen. */
  private slide(block: SearchTreasureBlock, group: Container, place: { x: number; y: number }, ms: number): void {
    // An earlier movement would otherwise keep pulling the block towards its old target. The
    // parent changes before the new tween starts, because `place` is in the coordinates of the new
    // group.
    Tween.removeTweens(block);
    DisplayUtils.SetParent(block, group);
    Tween.get(block).to(place, ms, Ease.sineOut);
  }

  private slideQueue(): void {
    // Overriding movements under way lets this run after every change, and each block still ends
    // at its latest slot.
    for (const [i, block] of this.queue.entries())
      Tween.get(block, { override: true }).to(
        { x: i * SearchTreasureGameView.BLOCK_IMG_SIZE, y: 0 },
        SLIDE,
        Ease.sineOut,
      );
  }

  // ---- moves

  private taken(id: number, freed: number[], isGroup: boolean, _isFull: boolean, removed: number[] = []): void {
    const block = this.blocks.get(id);
    if (!block) return;
    block.touchChildren = false;
    DisplayUtils.SetParent(block, this.groupChoose);
    this.setActive(freed, true);
    const face = block.blockImg.source;
    // Equal faces stay together: a new A joins the queue A, A, B, C at index 2, and a face without
    // a partner goes to the end. Blocks about to burst do not count, so a further A does not line
    // up with a group that is leaving.
    const after = this.queue.findLastIndex((other) => other.blockImg.source === face && !this.removed.has(other.id));
    this.queue.splice(after < 0 ? this.queue.length : after + 1, 0, block);
    this.slideQueue();
    // Marked at once, although the burst starts later, because another block can be taken in the
    // meantime.
    for (const one of removed) this.removed.add(one);
    // The wait gives the last block time to reach its slot before the group bursts.
    if (isGroup) this.after(SLIDE, () => void this.blocksElimate(removed));
  }

  private after(ms: number, act: () => void): void {
    // The empty object is a target of its own, so overriding the tweens of a block cannot cancel
    // the delay.
    Tween.get({}, { owner: this }).wait(ms).call(act);
  }

  private async blocksElimate(removed: readonly number[]): Promise<void> {
    removeSound();
    // Ids are resolved before the wait, since a redraw during the animation can put new objects
    // under the same ids.
    const gone = removed.flatMap((id) => this.blocks.get(id) ?? []);
    await Promise.all(gone.map((block) => block.burst()));
    for (const block of gone) {
      block.removeFromParent();
      // After such a redraw the entry belongs to a new block and has to stay.
      if (this.blocks.get(block.id) === block) this.blocks.delete(block.id);
      this.removed.delete(block.id);
    }
    this.queue = this.queue.filter((block) => !gone.includes(block));
    // The game may have ended or the view closed during the animation, and `showLeft` needs a
    // game.
    if (!this.search || !this.isShow()) return;
    this.slideQueue();
    this.showLeft();
  }

  private cancelViewOperate(id: number, covered: number[], isBlank: boolean, index: number, count: number): void {
    const block = this.blocks.get(id);
    if (!block) {
      console.warn('block为空');
      return;
    }
    recallSound();
    block.touchChildren = true;
    // `index` and `count` matter only for a block that came from a side pile. On the board the
    // config gives the place.
    if (isBlank) this.slide(block, this.groupYichu, this.blankPlace(index, count), SLIDE);
    else this.slide(block, this.groupBlocks, this.boardPlace(id), SLIDE);
    this.setActive(covered, false);
    // The block has to leave the queue before `slideQueue`, which would otherwise override its way
    // back.
    this.queue = this.queue.filter((other) => other !== block);
    this.slideQueue();
  }

  private moveBlocksToBlank(moved: Change['moved'], covered: number[]): void {
    for (const { blockId, index, count } of moved) {
      const block = this.blocks.get(blockId);
      if (!block) continue;
      block.touchChildren = true;
      this.slide(block, this.groupYichu, this.blankPlace(index, count), TO_BLANK);
      this.queue = this.queue.filter((other) => other !== block);
    }
    this.setActive(covered, false);
    // Runs once after all moved blocks have left the queue, so the remaining ones close the gaps
    // in a single movement.
    this.slideQueue();
  }

  /** Animates the blocks around the centre. They return with other faces. */
  private shuffleBlocks(): void {
    const { search } = this;
    if (!search) return;
    refreshSound();
    // Locks the tools during the animation by drawing them as used up, whatever their counts.
    // `setBtnStatus` restores their real state at the end.
    for (const name of Object.keys(tools) as Tool[]) this.draw(name, ToolState.UsedUp);
    this.yichuMaskImg.visible = true;
    // Half a block is subtracted so that the block's middle meets the centre: a board 640 wide
    // gives x 280.
    const half = SearchTreasureGameView.BLOCK_IMG_SIZE / 2;
    const centre = { x: this.groupBlocks.width / 2 - half, y: this.groupBlocks.height / 2 - half };
    const away = () => ({ x: centre.x + anywhere(), y: centre.y + anywhere() });
    for (const { id, type } of Object.values(search.mainBlocks)) {
      // Relies on an entry in `blocks` for each block that the model has on the board.
      const block = this.blocks.get(id)!;
      block.touchChildren = false;
      const tween = Tween.get(block, { override: true });
      for (const place of [centre, away(), centre, away(), centre]) tween.to(place, SCATTER, Ease.sineInOut);
      // The model already holds the new types. Each block keeps its old face until it is back in
      // the centre for the last time, then flies home and becomes clickable again only if nothing
      // covers it.
      tween
        .call(() => block.setType(type))
        .to(this.boardPlace(id), SCATTER, Ease.sineOut)
        .call(() => {
          block.touchChildren = true;
          block.upDateIsActive();
        });
    }
    // Five legs around the centre and one home make six, 1200 ms in all.
    this.after(6 * SCATTER, () => {
      this.yichuMaskImg.visible = false;
      this.setBtnStatus();
    });
  }

  // ---- tools

  private setBtnStatus(): void {
    const { search } = this;
    if (!search) return;
    for (const name of Object.keys(tools) as Tool[]) {
      const { uses, adverts, limit } = tools[name];
      // An advert pays for one use. With a limit of 2, one advert and no use mean ready, one of
      // each calls for another advert, and two uses end it. More uses than adverts fit no state,
      // so the button stays as it was.
      if (search[uses] >= limit()) this.draw(name, ToolState.UsedUp);
      else if (search[adverts] > search[uses]) this.draw(name, ToolState.Ready);
      else if (search[adverts] === search[uses]) this.draw(name, ToolState.NeedsAdvert);
      else console.warn('道具使用数量错误');
    }
  }

  private changeBtnState(name: Tool, state: ToolState): void {
    this.draw(name, state);
  }

  private draw(name: Tool, state: ToolState): void {
    const { uses, limit } = tools[name];
    const isUsable = state !== ToolState.UsedUp;
    // The parts are looked up by name, so each key of `tools` needs a button, a group, a count
    // label and an advert image in the skin.
    const [button, group, label] = [this[`${name}Btn`], this[`${name}Gr`], this[`${name}CountLab`]];
    button.touchEnabled = button.touchChildren = isUsable;
    this[`${name}AdImg`].visible = state === ToolState.NeedsAdvert;
    group.tint = isUsable ? WHITE : GREY;
    // Shows the uses left: one use with a limit of 3 reads 2/3. Without a game nothing counts as
    // used.
    label.text = `${limit() - (this.search?.[uses] ?? 0)}/${limit()}`;
    label.textColor = isUsable ? GREEN : RED;
  }

  private changeInteractionState(isEnabled: boolean): void {
    // Input is blocked by showing the masks, so enabling it hides all three.
    for (const mask of [this.mainMaskImg, this.yichuMaskImg, this.btnMaskImg]) mask.visible = !isEnabled;
  }
}

/**
 * A whole number from -200 to 200, drawn anew for each coordinate, so every block flies its own
 * path.
 */
const anywhere = (): number => Math.round((Math.random() * 2 - 1) * SPREAD);
