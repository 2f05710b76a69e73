/*
 * Runs the board: it sends throws to the server and animates the replies. A tap passes through
 * throwDice() and comes back as a message to move(), while a drawn card comes back to meet(). Both
 * enclose their animation between begin() and end(), which set `isMoving` and keep the rewards in
 * `untold` in case the window closes too early. The event data already holds the final result
 * during the animation, so `record`, `fate` and `points` keep what the player sees at the moment.
 */
import { MessageDef } from '../../core/bus/MessageDef';
import { DAY, dayOf, startOfDay } from '../../core/dates/days';
import { chain, scale } from '../../core/effects/chain';
import { FlyIconAnimHelper } from '../../core/effects/FlyIconAnimHelper';
import { GameModules } from '../../core/modules/GameModules';
import type { XY } from '../../core/random/MathUtils';
import { ResDataPath } from '../../core/resources/ResDataPath';
import { TextFlowUtils } from '../../core/text/TextFlowUtils';
import { text } from '../../core/text/words';
import { UIUtils } from '../../core/ui/UIUtils';
import { CommonUtils } from '../../core/util/CommonUtils';
import { Ease, storage, TouchEvent } from '../../engine';
import { GetRewardView } from '../../ui/popups';
import type { RewardInfo } from '../../ui/popups/rewards/rewardList';
import { rewardThen } from '../../ui/popups/rewards/rewardThen';
import { askInTurn } from '../../ui/popups/warn/questions';
import { RewardState, rewardState } from '../../ui/progress/MilestoneBar';
import { playOver } from '../../ui/spine';
import { openWindow } from '../../ui/windows';
import { eventWindow, Guard } from '../base/eventWindow';
import { onBar } from '../base/milestones';
import type { ActivityMonopolyData } from './ActivityMonopolyData';
import { giftWaits } from './dots';
import type { MonopolyBlockItem } from './MonopolyBlockItem';
import type { BoardFate, BoardMove } from './messages';
import { BOARD, CHOSEN_DIE, DIE, Fate, House, POINTS, Step } from './rows';
import { FATE, timesOnWay, wayOf } from './rules';

const HELP = 34;
const SURE = 30033743; // 确定用如意骰掷出{0}点吗？
const QUESTION = 'UseSpecialDice';
const SEEN = 'MONOPOLY_REWARD_POPUP';
/** The page of the wardrobe with footprints. */
const FOOTPRINTS = 6;
/** Position of the figure on a tile. */
const FEET = { x: 58, y: 64 };
/** Fates without an effect on the next throw. */
const AT_ONCE: readonly Fate[] = [Fate.Crane, Fate.Hail, Fate.Blossom];
/** Delay in frames between tiles that change together. */
const ONE_BY_ONE = 5;
/**
 * Animates an empty object that has no property to change, so that only the waiting time remains.
 */
const pause = (frames: number): Promise<void> =>
  new Promise((resolve) => {
    chain({}, [[frames]]).call(resolve);
  });

const EFFECT_HXF = 'sp_ui_xinggongtanbao_hxf';
const EFFECT_HC = 'sp_ui_xinggongtanbao_hc';
const EFFECT_JJ = 'sp_ui_xinggongtanbao_jj';
const EFFECT_SJ = 'sp_ui_xinggongtanbao_sj';

export interface MonopolyMainView extends MonopolyMainViewSkin {}
/** Main window of the board game. A tap speeds up the movement. */
export class MonopolyMainView extends eventWindow<ActivityMonopolyData>({
  type: BOARD,
  guard: Guard.Selling,
  events: [`${MessageDef.ITEM_UPDATE}${DIE}`, `${MessageDef.ITEM_UPDATE}${CHOSEN_DIE}`, MessageDef.Shop_Buy_Item],
}) {
  static override IS_FULL = true;
  override mWindowHelpId = HELP;

  /**
   * Indexed by the number of the field on the board, not by drawing order.
   */
  tiles: MonopolyBlockItem[] = [];
  /** Tile on which the figure is displayed. */
  private record = 0;
  /** Effect on the next throw. */
  private fate = 0;
  /**
   * Total on display. It lags behind the score in the event data during a walk and is set to that
   * score at the end.
   */
  private points = 0;
  /** A throw is being animated; `untold` holds its rewards. */
  private isMoving = false;
  private untold: RewardInfo | undefined;

  protected override initUI(): void {
    // The copy must be taken before the loop below, since addChild moves each tile to the end of
    // the children and so destroys the board order.
    this.tiles = [...this.boardGr.children] as MonopolyBlockItem[];
    // Draw lower tiles in front.
    for (const tile of [...this.tiles].sort((a, b) => a.y - b.y)) this.boardGr.addChild(tile);
    this._AddClick(this.rollBtn, this.roll);
    this._AddClick(this.chosenBtn, this.chooseFace);
    for (const button of [this.addBtn, this.addChosenBtn, this.shopBtn]) this._AddClick(button, this.openShop);
    this._AddClick(this.scoreGr, () => openWindow('MonopolyRewardView'));
    this._AddClick(this.extraGr, this.takeExtra);
    this._AddClick(this.skipGr, this.skip);
    this._AddEvent(TouchEvent.TAP, this.lakeGr, this.hurry);
  }

  protected override OnOpen(): void {
    this.observe(MessageDef.ACTIVITY_MONOPOLY_MOVE, (move) => void this.move(move));
    this.observe(MessageDef.ACTIVITY_MONOPOLY_FATE, (fate) => void this.meet(fate));
    super.OnOpen();
    const { activity: data } = this;
    if (!data) return;
    // The figure wears the footprints offered as the extra reward, as a preview. Without such a
    // reward or its fashion row the value is 0.
    const [print] = data.getTypeConfig()?.rewards ?? [];
    this.figure.footPrint = GameModules.Config.FashionConfig?.[print?.id ?? 0]?.appearIds[0] ?? 0;
    this.record = data.getRecord();
    this.figure.appear(this.placeOf(this.record));
    this.skipBox.selected = data.isSkipAnim;
    this.showFate(data.fate);
    // If a card is waiting, the rewards are neither shown nor marked as seen, so they can still
    // appear at a later opening on the same day.
    if (!this.drawCard()) this.showRewardsOfDay();
  }

  /** Show rewards whose animation was interrupted. */
  protected override OnClose(): void {
    // Between begin() and end() `untold` is filled; otherwise this passes undefined. Clearing it
    // afterwards keeps the same rewards from being shown twice.
    GetRewardView.Open(this.untold);
    this.untold = undefined;
  }

  private placeOf(tile: number): XY {
    // A tile at 100, 200 puts the figure at 158, 264. An unknown tile counts as 0, 0.
    const { x = 0, y = 0 } = this.tiles[tile] ?? {};
    return { x: x + FEET.x, y: y + FEET.y };
  }

  // ---- display

  protected draw(data: ActivityMonopolyData): void {
    this.showDice();
    UIUtils.ShowRedPoint(this.shopBtn, giftWaits(data));
    // The data is ahead of the picture during a movement. Drawing the tiles now would reveal the
    // upgrade before the figure arrives, so only the dice, the red point and the score bar are
    // updated, the bar with the points collected so far.
    if (this.isMoving) {
      this.showScore(data, this.points);
      return;
    }
    const theme = data.getThemeSuffix();
    this.bgImg.source = `xgtb_bg${theme}`;
    this.rollBtn.icon = `xgtb_btn_pttz${theme}`;
    this.chosenBtn.icon = `xgtb_btn_lltz${theme}`;
    for (const tile of data.tiles) this.showTile(data, tile);
    this.showScore(data);
  }

  private showTile(data: ActivityMonopolyData, tile: number): void {
    const row = data.tileAt(tile);
    // The row's own number selects the tile, so it has to match the order of the children of the
    // board.
    if (row) this.tiles[row.number]?.show(row, data.getThemeSuffix());
  }

  private showDice(): void {
    const items = GameModules.ItemModel;
    this.countLab.text = CommonUtils.overLength(items.GetItemCount(DIE));
    this.chosenCountLab.text = CommonUtils.overLength(items.GetItemCount(CHOSEN_DIE));
    const next = items.getTimeItemNextRestoreTime(DIE);
    // A value of 0 means that no refill is pending; then the countdown is hidden and stopped.
    this.refillGr.visible = next > 0;
    if (next > 0) this.refillLab.SetEndMilliTime(next);
    else this.refillLab.Stop();
  }

  /** During a walk, `points` are those collected so far. */
  private showScore(data: ActivityMonopolyData, points = data.score): void {
    this.points = points;
    this.pointsLab.text = CommonUtils.overLength(points);
    // The state is worked out again from the points on display, and only "taken" is adopted from
    // the data. If the data has 104 points but the display 99, a box at 100 remains closed until
    // the figure has collected the rest.
    const boxes = onBar(data.getBoxReward()).map((box) => ({
      ...box,
      state: rewardState(points >= box.score, box.state === RewardState.Taken),
    }));
    this.boxes.show(points, boxes, {
      isEven: true,
      claim: ({ score }) => void this.claimOne(Step.Box, score),
    });
    const { score, rewards: [extra] = [] } = data.getTypeConfig() ?? {};
    // The extra reward needs both a target score and an item; without either of them the group is
    // hidden.
    this.extraGr.visible = !!score && !!extra;
    if (!score || !extra) return;
    const state = rewardState(points >= score, data.isExtraRewardGet());
    this.extraIcon.data = { id: extra.id, count: extra.count, state, isShake: true, blockClick: true };
    // Capped at the target: 1250 points with a target of 1200 read 1200/1200.
    this.extraLab.text = `${Math.min(points, score)}/${score}`;
  }

  private showFate(fate: number): void {
    this.fate = fate;
    const row = GameModules.Config.Activity21BuildConfig?.[this.activity?.id ?? 0]?.[fate];
    // A negative fate is a card still to be drawn and 0 is none, so neither is displayed.
    this.fateGr.visible = fate > 0 && !!row;
    if (!row) return;
    this.fateImg.source = row.icon;
    this.fateLab.textFlow = TextFlowUtils.generateTextFlow(text(row.desc));
  }

  /** Shows the possible rewards automatically, once a day. */
  private showRewardsOfDay(): void {
    const now = GameModules.GameServer.serverTimeMilli;
    // A missing or unreadable entry becomes 0, which is a day long past, so the window opens.
    if (dayOf(Number(storage.getItem(SEEN)) || 0) === dayOf(now)) return;
    // Stores the last millisecond of today. Without the subtraction the time would belong to
    // tomorrow, and the window would open again today but not tomorrow.
    storage.setItem(SEEN, String(startOfDay(now) + DAY - 1));
    openWindow('MonopolyRewardView');
  }

  // ---- player actions

  private openShop(): void {
    openWindow('MonopolyShopView');
  }

  private skip(): void {
    const { activity: data } = this;
    if (data) this.skipBox.selected = data.isSkipAnim = !data.isSkipAnim;
  }

  /** Speeds up a running movement. Returns whether there was one. */
  private hurry(): boolean {
    if (this.isMoving) this.figure.isHurried = true;
    return this.isMoving;
  }

  /** Whether another action is impossible now: a movement is running or a card must be drawn. */
  private isHeld(): boolean {
    // The order matters: the data can already contain the next card while the figure is walking,
    // and hurry() returning true keeps that card from opening too early.
    return this.hurry() || this.drawCard();
  }

  private roll(): void {
    if (this.isHeld()) return;
    if (GameModules.ItemModel.checkItemEnough(DIE, 1, true, 1, 0, 0, false)) this.throwDice(Step.Roll);
    else this.openShop();
  }

  private chooseFace(): void {
    if (this.isHeld()) return;
    if (!GameModules.ItemModel.checkItemEnough(CHOSEN_DIE, 1, true, 1, 0, 0, false)) {
      this.openShop();
      return;
    }
    // Two windows follow one another here, first the choice of the face and then the question. The
    // die is thrown only after the second.
    openWindow('MonopolySpecialDiceView', (face: number) =>
      askInTurn([{ text: text(SURE, face), key: QUESTION }], () => this.throwDice(Step.RollChosen, face)),
    );
  }

  /** Animates the dice from the tap until the reply arrives. */
  private throwDice(step: Step, face = 0): void {
    const { activity: data } = this;
    // Checked again although the buttons did so, because a movement may have begun or a card come
    // up while the player was choosing a face.
    if (!data || this.isMoving || this.drawCard()) return;
    // The dice roll only if the request was sent. On failure they are laid down, as no move
    // message will come to stop them.
    if (this.operate(step, face, 0, undefined, () => this.dice.lie([1])) && !data.isSkipAnim)
      this.dice.throw(step === Step.RollChosen, this.fate === Fate.Twins ? 2 : 1);
  }

  /** Opens the card window. Returns false if no card must be drawn. */
  private drawCard(): boolean {
    const { activity: data } = this;
    // The sign is the signal: -3 means that card 3 has been drawn but not revealed, and the window
    // receives 3.
    return !!data && data.fate < 0 && openWindow('MonopolyFateView', data.id, -data.fate);
  }

  private takeExtra(): void {
    const { activity: data } = this;
    const [extra] = data?.getTypeConfig()?.rewards ?? [];
    // Claims the reward if it is due; otherwise a tap shows the item in the wardrobe.
    if (data?.isExtraRewardWaiting()) this.claimOne(Step.Extra);
    else if (extra) openWindow('DisguiseMainView', FOOTPRINTS, extra.id);
  }

  // ---- throw

  private async move(move: BoardMove): Promise<void> {
    // The fate is read before any waiting. It is the one this throw was made under, whereas end()
    // replaces the field with the one for the next throw.
    const { activity: data, fate } = this;
    // Ignores messages for another event, and those that arrive when there is no event data.
    if (move.id !== data?.id) return;
    this.begin(move.rewardInfo);
    if (data.isSkipAnim) {
      // Needed even when animations are off, since the dice may still be rolling if the player
      // switched them off after the tap.
      this.dice.lie(move.points);
      this.figure.place(this.placeOf(move.record));
    } else {
      await this.dice.land(move.points);
      await this.walk(move.step, fate);
    }
    // Set only after the walk, which starts from the old position.
    this.record = move.record;
    const stop = this.tiles[move.record];
    if (stop && fate === Fate.Wind) await playOver(stop, EFFECT_HXF);
    // If the window was closed during the animation, OnClose has already shown the rewards and
    // nothing more may happen here.
    if (this.end(data)) this.arrive(stop, move.rewardInfo);
  }

  private begin(reward: RewardInfo | undefined): void {
    this.isMoving = true;
    // A tap during the previous movement must not speed up this one.
    this.figure.isHurried = false;
    this.untold = reward;
  }

  /** Returns false if the player has left the window meanwhile. */
  private end(data: ActivityMonopolyData): boolean {
    if (!this.m_IsOpen) return false;
    this.isMoving = false;
    this.untold = undefined;
    // A waiting card has a negative number and is shown as no fate until it is revealed.
    this.showFate(Math.max(0, data.fate));
    // Jumps to the true total, including points whose icons are still flying.
    this.showScore(data);
    return true;
  }

  private async walk(step: number, fate: number): Promise<void> {
    // The path leaves out the start field: 4 steps from field 22 of 24 lead over 23, 1, 2 and 3.
    const way = wayOf(this.record, step, this.tiles.length).map((tile) => this.tiles[tile]);
    const stop = way.at(-1);
    if (!stop) return;
    stop.highlight(true);
    const places = way.map(({ x, y }) => ({ x: x + FEET.x, y: y + FEET.y }));
    await this.figure.walk(places, (index) => {
      const tile = way[index];
      const { score = 0 } = tile.Data ?? {};
      // The fate can multiply the points of a tile, and the factor may differ between tiles passed
      // and the one where the walk ends. If it is 0, collect() does nothing.
      this.collect(tile, score * timesOnWay(fate, tile === stop));
      tile.bounce();
    });
    stop.highlight(false);
  }

  private collect(tile: MonopolyBlockItem, points: number): void {
    if (!points || !this.m_IsOpen) return;
    const seeds = { iconName: ResDataPath.GetImgByID(POINTS), num: points, stack: 1 };
    // The points may fly as two icons.
    FlyIconAnimHelper.onePosToOtherPos(tile.iconGr, this.pointsImg, seeds, undefined, () => {
      // An icon may land after end() has set the full total. The cap prevents counting twice: at
      // 15 of 15, a late 5 leaves 15.
      this.points = Math.min(this.points + points, this.activity?.score ?? 0);
      this.pointsLab.text = CommonUtils.overLength(this.points);
      chain(this.pointsImg, [
        [2, scale(1.3), Ease.cubicOut],
        [4, scale(1)],
      ]);
    });
  }

  /** Shows the reward of the target tile, then its upgrade. */
  private arrive(stop: MonopolyBlockItem | undefined, reward: RewardInfo): void {
    // The tile still holds its old row, because draw() left the tiles alone during the movement.
    // It is kept here so that the level can be compared after the refresh: 2 to 3 plays the
    // effect, 3 to 3 does not.
    const before = stop?.Data;
    const grow = (): void => {
      // The player may close the window while the reward is on display.
      if (!stop || !this.m_IsOpen) return;
      // Must come after end(), since draw() skips the tiles as long as `isMoving` is set.
      this.refresh();
      if (stop.Data && before && stop.Data.level > before.level) void playOver(stop, EFFECT_SJ);
      if (before?.subType === House.Tea) stop.tellOfHouse();
    };
    rewardThen(reward, grow);
    this.drawCard();
  }

  // ---- fate card

  private async meet({ id, type, record, records, rewardInfo }: BoardFate): Promise<void> {
    const { activity: data } = this;
    if (id !== data?.id) return;
    this.begin(rewardInfo);
    // Crane carries the figure to another field, while any other card only changes tiles. A card
    // that affects no tile passes through change() without delay.
    if (type === Fate.Crane) await this.fly(record);
    else await this.change(data, records, type === Fate.Hail ? EFFECT_JJ : EFFECT_SJ);
    if (!this.end(data)) return;
    // The fate may be missing in the event data, and arrive only with this result.
    if (!data.fate && !AT_ONCE.includes(type)) this.showFate(type);
    // end() has cleared `untold`, so closing the window later does not show these rewards a second
    // time.
    GetRewardView.Open(rewardInfo);
  }

  private async fly(record: number): Promise<void> {
    await playOver(this.tiles[this.record], EFFECT_HC);
    // Hidden between the two effects, so the jump from one tile to the other is not seen.
    this.figure.isHidden = true;
    this.record = record;
    this.figure.place(this.placeOf(record));
    await playOver(this.tiles[record], EFFECT_HC);
    this.figure.isHidden = false;
  }

  private async change(data: ActivityMonopolyData, records: Record<number, number>, effect: string): Promise<void> {
    // The records also keep the fate under a key of its own, which is no tile and is left out. The
    // other keys are tile numbers in string form.
    const changed = Object.keys(records)
      .map(Number)
      .filter((tile) => tile !== FATE);
    const show = async (tile: number, turn: number): Promise<void> => {
      // All tiles start together but wait 0, 5, 10 frames and so on, so their effects overlap in a
      // wave.
      await pause(turn * ONE_BY_ONE);
      // Draws the tile directly, because a normal draw does not touch tiles during a movement.
      this.showTile(data, tile);
      await playOver(this.tiles[tile], effect);
    };
    await Promise.all(changed.map(show));
  }
}
