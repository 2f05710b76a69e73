/*
 * Draws a run of the block game and turns touches into moves, while the model owns board, row,
 * score and props. Touch handlers record the slot in `useIdx` and the finger in `touchPos`; from
 * these, `onUpdate` moves the block and redraws marks and lights every frame. On release the block
 * goes to the hold box or the board, the model accepts or refuses, and the pictures follow its
 * data. `blocks` has the same indexes as `blockChoose`, with the hold box at `CHOOS_ECOUNT`, after
 * the row. `OnClose` must stop the frame loop that `OnOpen` starts.
 */
import { MessageDef } from '../../core/bus/MessageDef';
import { GameModules } from '../../core/modules/GameModules';
import type { XY } from '../../core/random/MathUtils';
import { text, tip } from '../../core/text/words';
import { Util } from '../../core/util/Util';
import { BaseEuiView } from '../../core/view/BaseEuiView';
import { Ease, frame, Image, storage, type TouchEvent, Tween } from '../../engine';
import { AppInfo } from '../../launcher/app/AppInfo';
import { Interruptions } from '../../ui/interruptions';
import { UserWarn } from '../../ui/popups/warn/UserWarn';
import { SpineHelper } from '../../ui/spine';
import { noAdverts } from '../base/miniGames/adverts';
import { GameScoreAddItem } from '../base/miniGames/GameScoreAddItem';
import { BlockMasterGameBlock, lightAt } from './BlockMasterGameBlock';
import { BlockMasterPropType } from './BlockMasterModel';
import { CHOOS_ECOUNT, COL_COUNT, cellsOf, type Lines, ROW_COUNT } from './board';
import { CELL_IMG_SIZE, CELL_SIZE, CellToPos, cellImage, lengthOf, PosToCell } from './layout';

const GuideOpenKey = 'BlockMasterGuideOpen';
const [FITS, MISFIT] = ['hyaxc_icon_hy_xz', 'hyaxc_icon_hy_xz2'];
const [OFFER_REFRESH, OFFER_HOLD, NO_ADVERTS_LEFT] = [30080132, 30080133, 30080134]; // 观看广告，获得{0}个刷新道具？ / 观看广告，获得{0}个收纳道具？ / 这一局的广告次数已经用完
const [REFRESH_ADVERT, HOLD_ADVERT, HELP, SOUNDS] = [1001, 1002, 87, 5201];
/** Share of the remaining distance that the dragged block and the lid move per ms. */
const SMOOTH = 0.008;
/**
 * Scale of a block at rest, and the duration of most movements in ms.
 */
const [SMALL, MOVE] = [0.4, 300];
const scoreDura = 1500;
/**
 * Distance in px between the finger and the dragged block, so that the block stays visible. Over the hold box it is 0.
 */
const LIFT = 110;

const play = (name: string): void => void GameModules.SoundManager?.PlayEffect(name);
const scale = (size: number) => ({ scaleX: size, scaleY: size });
/**
 * `make` runs once per cell, so no two cells share an object.
 */
const gridOf = <T>(make: (row: number, col: number) => T): T[][] =>
  Array.from({ length: ROW_COUNT }, (_, row) => Array.from({ length: COL_COUNT }, (_, col) => make(row, col)));

export interface BlockMasterGameView extends BlockMasterGameViewSkin {}
/** The board: the player drags blocks from the row below into place. */
export class BlockMasterGameView extends BaseEuiView {
  static override IS_FULL = true;
  static override VIEW_POP_ANIMATION_SHOW = false;
  static override BLOCK_POPUPPACKAGE = true;

  private readonly model = GameModules.BlockMasterModel;
  private readonly interruptions = new Interruptions(this);
  private blocks: (BlockMasterGameBlock | undefined)[] = [];
  /**
   * Slot of the dragged block, or -1 for none.
   */
  private useIdx = -1;
  /**
   * Position of the finger in the coordinates of `groupChoose`, where the blocks lie too.
   */
  private touchPos: XY | null = null;
  private oldScore = 0;
  private tarScore = 0;
  /**
   * Starts at its end, so that no counting runs until the score changes.
   */
  private scoreTimer = scoreDura;
  private isRefreshAdBtnRed = true;
  private isHoldAdBtnRed = true;
  /**
   * Picture of each filled cell. A cell that is being cleared leaves this grid at once, although
   * its picture is still on the screen.
   */
  private mapImg = gridOf<Image | undefined>(() => undefined);
  private readonly marks = gridOf<Image>((row, col) => {
    const mark = new Image(FITS);
    mark.setPosition(CellToPos(row, col));
    mark.visible = false;
    return mark;
  });
  /**
   * Filled when a cell is lit for the first time; afterwards the light is only shown and hidden.
   */
  private readonly lights = gridOf<Image | undefined>(() => undefined);

  protected override initUI(): void {
    this.groupMap.width = lengthOf(COL_COUNT);
    this.groupMap.height = lengthOf(ROW_COUNT);
    for (const mark of this.marks.flat()) this.groupSetMark.addChild(mark);
    this._AddClick(this.btnRefresh, () => this.model.usePropRefresh());
    this._AddClick(this.btnClose, () => this.model.ExitGame());
    this._AddClick(this.btnHelp, () => GameModules.UserTips.showHelpContent(HELP));
    this._AddClick(this.btnAdRefresh, this.onClickAdRefresh);
    this._AddClick(this.btnAdHold, this.onClickAdHold);
    this.touchGr.SetTouchEvent(
      (event) => this.onTouchBegin(event),
      (event) => this.onTouchMove(event),
      () => this.onTouchEnd(),
      0,
      1,
    );
  }

  protected override OnOpen(): void {
    // Leaves before anything is started, since the steps below need the data of a run.
    if (!this.model.isPlaying) {
      this.CloseSelf();
      return;
    }
    this.interruptions.begin();
    this.observe(MessageDef.BLOCK_MASTER_GAME_VIEW_UPDATE, this.updateUI);
    this.groupScoreTips.visible = false;
    this.labTimer.visible = AppInfo.testMode;
    this.btnAdRefresh.visible = this.btnAdHold.visible = !noAdverts();
    // Both values are equal, so `updateUI` sees no change and a continued run does not count up
    // from 0.
    this.tarScore = this.oldScore = this.model.GetGameData().score;
    this.labScore.text = String(this.tarScore);
    this.updateUI();
    frame.start(this.onUpdate, this);
    GameModules.SoundManager?.playWindowBgm(this, 'bgm_temple_arxh_mp3');
    GameModules.SoundManager?.LoadEffectAsyncWithSceneId(SOUNDS);
    // The key contains the user, so each user gets the help once per storage.
    const key = GuideOpenKey + Util.getUserSerialInfo();
    if (storage.getItem(key)) return;
    storage.setItem(key, '1');
    GameModules.UserTips.showHelpContent(HELP);
  }

  // ---- frames

  private onUpdate(): void {
    const ms = frame.step;
    this.updateFollowBlock(ms);
    // Taken after the block has moved, so marks and lights match the position that is drawn.
    const target = this.target();
    this.updateMarks(target);
    this.updateElimMark(target);
    this.updateHoldBox(ms);
    this.updateScore(ms);
    // The time of the run stands still during interruptions.
    if (!this.interruptions.isPaused) this.model.GetGameData().gameTimer += ms;
    if (AppInfo.testMode) this.labTimer.text = String(Math.floor(this.model.GetGameData().gameTimer / 1000));
  }

  private get held(): BlockMasterGameBlock | undefined {
    // With `useIdx` at -1 this reads `blocks[-1]`, which is undefined, so callers need only one
    // test for "nothing held".
    return this.blocks[this.useIdx];
  }

  private updateFollowBlock(ms: number): void {
    const { held, touchPos } = this;
    if (!held || !touchPos) return;
    // Share of the way covered in this frame: 16 ms give 0.384. The limit of 1 is reached after
    // about 42 ms and keeps slow frames from overshooting.
    const part = Math.min(1, ms * SMOOTH * 3);
    held.x += (touchPos.x - held.x) * part;
    const { x, y, height } = this.groupHoldBox;
    // The finger covers part of the box while the block is still above the lowest row of the board.
    const { y: edge } = this.groupBlocks.localToGlobal(0, lengthOf(ROW_COUNT));
    // `touchPos.y - LIFT` is where the block's centre hangs. The board's lower edge is converted
    // to `groupChoose` first, because both values must be in the same coordinates.
    const hasLeftBoard = touchPos.y - LIFT > this.groupChoose.globalToLocal(0, edge).y;
    const isOverBox = touchPos.x >= x && hasLeftBoard && touchPos.y <= y + height;
    held.y += (touchPos.y - (isOverBox ? 0 : LIFT) - held.y) * part;
  }

  /** Returns the cell under the upper left corner of the dragged block, and whether the block fits there. */
  private target(): { row: number; col: number; fits: boolean } | null {
    const { held } = this;
    if (!held) return null;
    const global = this.groupChoose.localToGlobal(held.x, held.y);
    const { x, y } = this.groupBlocks.globalToLocal(global.x, global.y);
    const half = CELL_SIZE / 2;
    // Looks at the middle of the block's first cell instead of its corner, so a block that is
    // slightly off still finds the nearest place. The full size is used even while the block is
    // still growing.
    const cell = PosToCell(x - held.shapeWidth / 2 + half, y - held.shapeHeight / 2 + half);
    return { ...cell, fits: this.model.isBlockCanSetMap(held.shapeId, cell.row, cell.col) };
  }

  private updateMarks(target: ReturnType<typeof this.target>): void {
    for (const mark of this.marks.flat()) mark.visible = false;
    const { held } = this;
    if (!held || !target) return;
    const show = (row: number, col: number, image: string): void => {
      for (const [r, c] of cellsOf(GameModules.Config, held.shapeId)) {
        // Cells outside the board have no mark, and the optional access skips them. Filled cells
        // get none either.
        const mark = this.marks[row + r]?.[col + c];
        if (!mark || this.mapImg[row + r][col + c]) continue;
        mark.source = image;
        mark.visible = true;
      }
    };
    show(target.row, target.col, target.fits ? FITS : MISFIT);
    // If the block fits in only one place, mark it.
    const places = this.model.GetBlockSetMapPos(held.shapeId);
    // Here `x` is the row and `y` the column. Drawn last, so this picture wins where it overlaps
    // the marks of a misfit.
    if (places.length === 1) show(places[0].x, places[0].y, FITS);
  }

  /** Lights the lines that the block would clear. */
  private updateElimMark(target: ReturnType<typeof this.target>): void {
    const { held } = this;
    let lines: Lines = { rows: [], cols: [] };
    if (held && target?.fits) {
      // The block is tried on a copy; writing to the model's map would place it for real.
      const board = this.model.GetGameData().map.map((row) => [...row]);
      for (const [r, c] of cellsOf(GameModules.Config, held.shapeId)) board[target.row + r][target.col + c] = 1;
      lines = this.model.GetMapEliminateData(board);
    }
    const isLit = (row: number, col: number): boolean => lines.rows.includes(row) || lines.cols.includes(col);
    for (const [row, images] of this.mapImg.entries())
      for (const [col, image] of images.entries()) {
        // Only filled cells are lit on the board. The empty ones under the block are lit by the
        // block itself below.
        const lit = !!image && isLit(row, col);
        if (image) image.scaleX = image.scaleY = lit ? 1.05 : 1;
        if (lit) this.lights[row][col] ??= this.groupLight.addChild(lightAt(row, col));
        const light = this.lights[row][col];
        if (light) light.visible = lit;
      }
    // Adding the target turns a cell of the block into a cell of the board. Without a fit, this
    // switches the block's lights off.
    held?.setLight((row, col) => !!target?.fits && isLit(target.row + row, target.col + col));
  }

  private updateHoldBox(ms: number): void {
    const { held, imgHoldBoxOpen: lid, imgHoldBoxMask } = this;
    // Open while a block is stored or the dragged one is above the box.
    const isOpen = this.model.GetGameData().blockChoose[CHOOS_ECOUNT] >= 0 || (!!held && this.isBlockInHoldBox(held));
    const goal = isOpen ? imgHoldBoxMask.y - lid.height : imgHoldBoxMask.y;
    // Covers a share of the remaining way, 12.8% in a frame of 16 ms, so the lid slows down
    // towards its goal.
    lid.y += (goal - lid.y) * Math.min(1, ms * SMOOTH);
  }

  private isBlockInHoldBox(block: BlockMasterGameBlock): boolean {
    const { x, y, width, height } = this.groupHoldBox;
    // One cell is enough: the upper left corner of any of them has to lie within the box, edges
    // included.
    return cellsOf(GameModules.Config, block.shapeId).some(([r, c]) => {
      const cell = CellToPos(r, c);
      const [left, top] = [block.x - block.shapeWidth / 2 + cell.x, block.y - block.shapeHeight / 2 + cell.y];
      return left >= x && left <= x + width && top >= y && top <= y + height;
    });
  }

  private updateScore(ms: number): void {
    if (this.scoreTimer >= scoreDura) return;
    this.scoreTimer = Math.min(scoreDura, this.scoreTimer + ms);
    // Fast at first, then slower: from 100 to 180, half of the time already shows 170.
    const part = Ease.cubicOut(this.scoreTimer / scoreDura);
    this.labScore.text = String(Math.round(this.oldScore + (this.tarScore - this.oldScore) * part));
  }

  // ---- display

  private updateUI(): void {
    const { model } = this;
    const data = model.GetGameData();
    const { refreshAdsTime, storeAdsTime } = GameModules.Config.BlockMasterBaseConfig!;
    this.labHoldCount.text = String(model.countOf(BlockMasterPropType.hold));
    this.labRefreshCount.text = String(model.countOf(BlockMasterPropType.refresh));
    // Compared with the target, not with the number on the label, which may still be counting.
    if (data.score !== this.tarScore) {
      Tween.get(this.groupScore, { override: true })
        .to(scale(1.1), MOVE, Ease.cubicInOut)
        .to(scale(1), scoreDura / 2, Ease.cubicInOut);
      // If points arrive during a count, the label jumps to the previous target and counts on from
      // there.
      this.oldScore = this.tarScore;
      this.tarScore = data.score;
      this.scoreTimer = 0;
    }
    this.labBestScore.text = String(GameModules.BlockMasterModel.best);
    this.updateMap();
    this.updateChoose();
    const refreshLeft = data.refreshAdCount < refreshAdsTime;
    const holdLeft = data.holdAdCount < storeAdsTime;
    this.btnAdRefresh.alpha = refreshLeft ? 1 : 0.5;
    this.btnAdHold.alpha = holdLeft ? 1 : 0.5;
    // The dot goes away with the first tap on the button, or when no adverts are left for this
    // run.
    this.refreshDot.visible = this.isRefreshAdBtnRed && refreshLeft && !noAdverts();
    this.holdDot.visible = this.isHoldAdBtnRed && holdLeft && !noAdverts();
  }

  private updateMap(): void {
    const { map } = this.model.GetGameData();
    for (const [row, types] of map.entries())
      for (const [col, type] of types.entries()) {
        const image = this.mapImg[row][col];
        // Only changes between empty and filled matter; a cell that stays filled keeps its
        // picture.
        if (type <= 0 && image) {
          image.removeFromParent();
          this.mapImg[row][col] = undefined;
        } else if (type > 0 && !image) this.mapImg[row][col] = this.cellAt(row, col, type);
      }
  }

  private cellAt(row: number, col: number, type: number): Image {
    const image = this.groupBlocks.addChild(new Image(cellImage(type)));
    const { x, y } = CellToPos(row, col);
    // A centred anchor lets the picture grow and turn on the spot when it is lit or cleared.
    image.anchorOffsetX = image.anchorOffsetY = CELL_IMG_SIZE / 2;
    image.setPosition({ x: x + CELL_SIZE / 2, y: y + CELL_SIZE / 2 - 2 });
    // Pictures further down or further right overlap the others. The new index takes effect with
    // the sorting below.
    image.zIndex = row * ROW_COUNT + col;
    this.groupBlocks.sortChildren();
    return image;
  }

  private homeOf(slot: number): XY {
    const { groupChoose, groupHoldBox: box } = this;
    if (slot === CHOOS_ECOUNT) return { x: box.x + box.width / 2 + 2, y: box.y + box.height / 2 - 5 };
    // The middle of the slot's equal share of the width; slot 0 lies at half a share.
    return { x: (groupChoose.width / CHOOS_ECOUNT) * (slot + 0.5), y: groupChoose.height / 2 };
  }

  private updateChoose(): void {
    const { model } = this;
    if (model.isGameLock) return;
    const { blockChoose, chooseType } = model.GetGameData();
    for (const [slot, id] of blockChoose.entries()) {
      let block = this.blocks[slot];
      // The slot has been emptied or refilled, so its old block has to go before a new one is
      // made.
      if (block && block.shapeId !== id) {
        this.remove(slot);
        block = undefined;
      }
      // The dragged block is left out, as a tween to its home would pull it away from the finger.
      if (id < 0 || slot === this.useIdx) continue;
      if (!block) {
        block = this.groupChoose.addChild(new BlockMasterGameBlock());
        block.setShape(id, chooseType[slot]);
        Object.assign(block, this.homeOf(slot), scale(0));
        this.blocks[slot] = block;
      }
      block.setGray(!model.IsBlcokCanSetMapAny(id));
      // Also brings back a block that was dropped in vain. `override` replaces a movement that is
      // still running.
      Tween.get(block, { override: true }).to({ ...this.homeOf(slot), ...scale(SMALL) }, MOVE, Ease.cubicOut);
    }
  }

  private remove(slot: number): void {
    const block = this.blocks[slot];
    if (!block) return;
    // A tween left running would keep changing a block that is no longer shown.
    Tween.removeTweens(block);
    block.removeFromParent();
    this.blocks[slot] = undefined;
  }

  // ---- dragging

  private pointOf({ stageX, stageY }: TouchEvent): XY {
    return this.groupChoose.globalToLocal(stageX, stageY);
  }

  private onTouchBegin(event: TouchEvent): void {
    // A second touch cannot take another block while one is held.
    if (this.useIdx >= 0) return;
    const { x, y } = this.pointOf(event);
    this.touchPos = { x, y };
    // Radius of 40% of a slot's width: a slot of 300 px is caught within 120 px of the block's
    // centre.
    const reach = (0.8 * this.groupChoose.width) / CHOOS_ECOUNT / 2;
    // Searches from the end, so the hold box comes before the row. The result is -1 if no block is
    // near.
    this.useIdx = this.blocks.findLastIndex((block) => !!block && Math.hypot(block.x - x, block.y - y) < reach);
    const { held } = this;
    if (!held) return;
    // Adding the block again puts it above the others.
    this.groupChoose.addChild(held);
    // Also stops a movement towards its home, which would work against the finger.
    Tween.get(held, { override: true }).to(scale(1), MOVE, Ease.cubicOut);
    play('wood_select_block');
  }

  private onTouchMove(event: TouchEvent): void {
    const { x, y } = this.pointOf(event);
    this.touchPos = { x, y };
  }

  private onTouchEnd(): void {
    const { held, useIdx: slot } = this;
    if (held) {
      held.setLight(() => false);
      if (this.isBlockInHoldBox(held)) this.dropInHoldBox(slot);
      else this.dropOnBoard(slot, held);
    }
    // Must be cleared before `updateChoose`, which skips the held slot and would leave a refused
    // block where it was dropped.
    this.useIdx = -1;
    this.touchPos = null;
    this.updateChoose();
    // A touch without a block has used nothing, so no new row can be due.
    if (held) this.checkRefreshChoose();
  }

  private dropInHoldBox(slot: number): void {
    const { model } = this;
    const data = model.GetGameData();
    // Can run long after the touch has ended, when an advert was watched first. So it uses the
    // given slot instead of `useIdx`, and checks for a new row itself.
    const hold = (): void => {
      // If the model refuses, the block stays in its slot and `updateChoose` moves it home.
      if (!model.UsePropHoldBox(slot)) return;
      play('wood_set_holder');
      this.checkRefreshChoose();
    };
    const { storeAdsTime } = GameModules.Config.BlockMasterBaseConfig!;
    // A block taken from the hold box and dropped there again does not count as storing.
    const isEmpty = data.blockChoose[CHOOS_ECOUNT] < 0 && slot !== CHOOS_ECOUNT;
    const needsProp = !model.countOf(BlockMasterPropType.hold) && data.holdAdCount < storeAdsTime;
    // The advert is offered only if it can help: the box is free, no prop is left and adverts
    // remain. Otherwise the model decides at once.
    if (isEmpty && needsProp && !noAdverts()) this.offerHold(hold);
    else hold();
  }

  private dropOnBoard(slot: number, block: BlockMasterGameBlock): void {
    const { model } = this;
    // Not null, because `useIdx` still points to the held block. It must not be cleared before
    // this.
    const target = this.target()!;
    // Read before placing, so the difference shown later includes the points of the whole move.
    const { score } = model.GetGameData();
    // The model is asked to place the block only if it fits; a refusal leaves block and slot
    // untouched.
    if (!target.fits || !model.SetBlockInMap(slot, target.row, target.col)) {
      play('wood_block_misplacing');
      return;
    }
    const place = this.groupChoose.localToGlobal(block.x, block.y);
    this.remove(slot);
    // Draws the placed cells before the lines are cleared, so that they have pictures that can
    // vanish with the rest.
    this.updateMap();
    const lines = model.checkElimit();
    this.EliminateCells(lines);
    this.PlayScoreTips(lines.rows.length + lines.cols.length);
    this.PlayAddScore(model.GetGameData().score - score, this.groupMap.globalToLocal(place.x, place.y));
    play('wood_set_block');
    // Ends the drag before the redraw, so `updateChoose` does not skip this slot.
    this.useIdx = -1;
    this.updateUI();
    model.checkGameOver();
  }

  /** Requests a new row when all its blocks are used. */
  private checkRefreshChoose(): void {
    const { blockChoose, isGameOver } = this.model.GetGameData();
    // Only the row counts. A block in the hold box does not delay the next one.
    if (!isGameOver && blockChoose.slice(0, CHOOS_ECOUNT).every((id) => id < 0)) this.model.refreshChoose();
  }

  // ---- lines

  private EliminateCells({ rows, cols }: Lines): void {
    const vanish = (row: number, col: number, wait: number): void => {
      const image = this.mapImg[row][col];
      if (!image) return;
      // A cell where a full row and a full column cross comes up twice; the second time it is
      // already empty here and is skipped. `updateMap` cannot cut the animation short either.
      this.mapImg[row][col] = undefined;
      Tween.get(image, { override: true })
        .wait(100 + 20 * wait)
        .to({ ...scale(0), rotation: -45 }, MOVE, Ease.cubicOut)
        .call(() => image.removeFromParent());
    };
    for (const row of rows) for (let col = 0; col < COL_COUNT; col++) vanish(row, col, col);
    for (const col of cols) for (let row = 0; row < ROW_COUNT; row++) vanish(row, col, row);
    // The table is indexed by the number of lines cleared at once. A number without an entry plays
    // nothing.
    const reward = GameModules.Config.BlockMasterScoreConfig?.[rows.length + cols.length];
    if (!reward) return;
    play(reward.scoreAudio);
    // Used for the height of column effects and for the width of row effects, which relies on a
    // square board.
    const middle = lengthOf(ROW_COUNT) / 2;
    for (const col of cols) this.playLine(reward.effect, CellToPos(0, col).x + CELL_SIZE / 2, middle, 0);
    for (const row of rows) this.playLine(reward.effect, middle, CellToPos(row, 0).y + CELL_SIZE / 2, -90);
  }

  private playLine(effect: string, x: number, y: number, rotation: number): void {
    const line = SpineHelper.createAsyncSpine(effect);
    if (!line) return;
    this.groupMap.addChild(line);
    Object.assign(line, { x, y, rotation });
    void line
      .setAnimation(0, 'a_1', false)
      .waitPlayEnd()
      .then(() => line.removeFromParent());
  }

  private PlayScoreTips(lines: number): void {
    const { word, audio } = GameModules.Config.BlockMasterScoreConfig?.[lines] ?? {};
    if (!word) return;
    const { groupScoreTips: group } = this;
    this.imgScoreTips.source = word;
    group.visible = true;
    this.spScoreTipsEff.setAnimation(0, 'a_1', false);
    play(audio!);
    // Grows, stays and shrinks for 300 ms each. A further message restarts this instead of mixing
    // with it.
    Tween.get(group, { override: true })
      .set(scale(0))
      .to(scale(1), MOVE, Ease.cubicInOut)
      .wait(MOVE)
      .to(scale(0), MOVE, Ease.cubicInOut)
      .set({ visible: false });
  }

  private PlayAddScore(points: number, { x, y }: XY): void {
    const label = this.groupMap.addChild(new GameScoreAddItem());
    label.data = { text: `+${points}` };
    // Centred, so that all digits stay on the screen beside the last column.
    label.validateNow();
    label.setPosition({ x: x - label.width / 2, y });
    label.PlayAnim();
  }

  // ---- adverts

  private onClickAdRefresh(): void {
    // The tap alone removes the dot, whether or not an advert is watched.
    this.isRefreshAdBtnRed = false;
    this.updateUI();
    const { refreshAdsTime, refreshAdsReward } = GameModules.Config.BlockMasterBaseConfig!;
    if (this.model.GetGameData().refreshAdCount >= refreshAdsTime) tip(NO_ADVERTS_LEFT);
    else
      this.offer(text(OFFER_REFRESH, refreshAdsReward), REFRESH_ADVERT, () => {
        this.model.AdGetRefresh();
      });
  }

  private onClickAdHold(): void {
    this.isHoldAdBtnRed = false;
    this.updateUI();
    const { storeAdsTime } = GameModules.Config.BlockMasterBaseConfig!;
    if (this.model.GetGameData().holdAdCount >= storeAdsTime) tip(NO_ADVERTS_LEFT);
    else this.offerHold();
  }

  private offerHold(then?: () => void): void {
    const { storeAdsReward } = GameModules.Config.BlockMasterBaseConfig!;
    // The prop is granted first, because `then` may spend it at once to store the waiting block.
    this.offer(text(OFFER_HOLD, storeAdsReward), HOLD_ADVERT, () => {
      this.model.AdGetHold();
      then?.();
    });
  }

  private offer(words: string, advert: number, granted: () => void): void {
    if (noAdverts()) return;
    // The run can end while the advert plays, so it is checked again before anything is granted.
    const watch = (): void =>
      GameModules.AdModel.showRewardAd(advert, () => this.model.isPlaying && granted(), undefined, false);
    UserWarn.ins().showWarnLabel(words, { func: watch }, null, 'adCheck');
  }

  protected override OnClose(): void {
    this.interruptions.end();
    frame.stop(this.onUpdate, this);
    Tween.removeTweens(this.groupScore);
    Tween.removeTweens(this.groupScoreTips);
    for (const slot of this.blocks.keys()) this.remove(slot);
    // Goes through the group instead of `mapImg`, because vanishing pictures have already left
    // that grid.
    for (const image of this.groupBlocks.children) Tween.removeTweens(image);
    // The window was closed by other code: the run remains open and saved.
    if (this.model.isPlaying) this.model.left();
  }
}
