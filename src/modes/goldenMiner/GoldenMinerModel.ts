/*
 * Runs the mining game: a level, a report to the server, the shop, another report, then the next
 * level. The whole run lives in one plain object, `data`, which is saved at each change of phase
 * and about once a second during play. The hook has no stored position; its angle and length are
 * computed from the times of the throw, the catch and the bomb, so a resumed run continues
 * exactly. `LogicOnUpdate` is the only clock, and `isPause` stops it. Messages tell the screen
 * what has happened.
 */
import { dispatch } from '../../core/bus/MessageCenter';
import { MessageDef } from '../../core/bus/MessageDef';
import { GameModules } from '../../core/modules/GameModules';
import type { XY } from '../../core/random/MathUtils';
import { say } from '../../core/text/say';
import { text } from '../../core/text/words';
import { TimerManager } from '../../core/timers/TimerManager';
import { closeWindow } from '../../ui/entries/questions';
import { isOpen, openWindow } from '../../ui/windows';
import { noAdverts } from '../base/miniGames/adverts';
import type { ResultNote } from '../base/miniGames/BlockMasterSettlementPanel';
import { MiniGameRun } from '../base/miniGames/MiniGameRun';
import { cornersOf, turned } from '../base/shapes';
import { type GameEnd, MiniGame } from '../temple/messages';
import type { Catch } from './messages';
import {
  configLevel,
  draw,
  extensionOf,
  levelRow,
  MINER_POS,
  mineOf,
  openBag,
  placeOf,
  ROPE,
  ropeSpeed,
  swingAt,
  targetOf,
  timeOf,
  worthOf,
} from './rules';
import { GoldenMinerPorpType as Prop, GoldenMinerMineItemType as Type } from './tables';

const [TITLE, REVIVE, REVIVE_ADVERT] = [30080209, 30080149, 1101]; // 到达关卡 / 还差一点就达标了。观看广告，重新挑战这一关？
const SAVE_EVERY = 1000;
/**
 * Marks a missing index, time or item id, because 0 is a valid index and a valid time.
 */
const NONE = -1;

export enum GoldenMinerStateType {
  mine = 1,
  shop = 2,
}

/**
 * Values that start afresh with each level. It is a function so that no two levels share the same
 * arrays and objects.
 */
const newLevel = () => ({
  levelScore: 0,
  mineDatas: [] as { isVaild: boolean }[],
  catchIdx: NONE,
  catchOffset: { x: 0, y: 0 } as XY,
  catchTime: 0,
  /** Level time in ms. */
  timer: 0,
  hookTime: 0,
  /** True from the throw until the hook has returned. */
  isOnMine: false,
  startRotTime: 0,
  startRotAngle: 0,
  /** Level time in ms at which a bomb was used during this throw. */
  bombTime: NONE,
  prevSaveTime: 0,
  oprate: [] as Catch[],
  buyItem: [] as { id: number; cost: number }[],
  revive: 0,
});

/**
 * Adds to the level values what lasts for the whole run, such as the score, the items and the
 * number of revivals.
 */
const newGame = (sequenceId: number) => ({
  ...newLevel(),
  sequenceId,
  state: GoldenMinerStateType.mine,
  level: 1,
  /** Score, which is also the money for the shop. */
  score: 0,
  /** Item id → number owned. */
  prop: {} as Record<number, number>,
  shopItems: [] as { id: number; cost: number; sellOut: boolean }[],
  totalRevive: 0,
  isGameOver: false,
  hasUndealMsg: false,
});
export type GoldenMinerGameData = ReturnType<typeof newGame>;

/** Game in which the player catches treasure in the sea with a swinging hook. There is a shop between two levels. */
export class GoldenMinerModel extends MiniGameRun<GoldenMinerGameData> {
  protected readonly run = {
    game: MiniGame.GoldenMiner,
    progressKey: 'goldenMinerProgress',
    saveKey: 'GoldenMiner_LocalKey_',
    title: TITLE,
  } as const;
  /**
   * Unset until `StartGame`; the other methods rely on that call.
   */
  private data!: GoldenMinerGameData;
  /** True while the level time is stopped. */
  isPause = false;
  /**
   * True while a report is on its way. It blocks a second report and purchases in the shop.
   */
  private preventionCheatFlag = false;
  testMode = false;

  GetGameData(): GoldenMinerGameData {
    return this.data;
  }
  getCfgLv = (): number => configLevel(GameModules.Config, this.data.level);
  getTargetScore = (level: number): number => targetOf(GameModules.Config, level);
  /**
   * The table counts in seconds, the level timer in milliseconds.
   */
  getTimeLlimit = (): number => timeOf(GameModules.Config, this.data.level) * 1000;
  SaveLocalGameData(): void {
    this.save(this.data);
  }

  // ---- begin and end

  StartGame(saved?: GoldenMinerGameData): void {
    this.preventionCheatFlag = false;
    this.entered();
    if (!saved) {
      this.InitGame();
      this.playMusic();
      return;
    }
    this.data = saved;
    // A finished run is only settled. This also repeats a settlement that was cut off after
    // `SettleGame` had saved.
    if (this.onServer?.canPlay === 0 || saved.isGameOver) {
      this.SettleGame();
      return;
    }
    // The server already has the report, so the run takes the step that its reply would have
    // started.
    if (this.isAccepted()) {
      saved.hasUndealMsg = false;
      this.SaveLocalGameData();
      this.goOn();
    } else if (saved.state === GoldenMinerStateType.mine) {
      // Must come before `levelOver`, which does nothing while the game is paused.
      this.isPause = false;
      openWindow('GoldenMinerGameView');
      // The level was already over when the run was interrupted.
      if (saved.hasUndealMsg) this.levelOver();
    } else this.openShop();
    this.playMusic();
  }

  private playMusic(): void {
    GameModules.SoundManager?.PlayBg('hdmz_bgm_mp3');
  }

  InitGame(): void {
    this.data = newGame(this.GetSequenceId());
    this.enterlevel(1);
  }

  ExitGame(): void {
    // Stops the level time before the windows go. Progress is not saved here, so callers that want
    // to keep it save first.
    this.isPause = true;
    closeWindow('GoldenMinerGameView');
    closeWindow('GoldenMinerShopView');
    if (!this.isPlaying) return;
    GameModules.SoundManager?.playMapBgm();
    this.left();
  }

  SettleGame(): void {
    // Saved as over before the settlement begins, so that an interrupted run is settled at the
    // next start and not played on.
    this.isPause = this.data.isGameOver = true;
    this.SaveLocalGameData();
    this.settle(this.data.level, this.data.score);
  }

  /** The displayed result is the reached level instead of the score. */
  protected override showSettlement(reply: GameEnd, _score: number, note: ResultNote): void {
    super.showSettlement(reply, reply.level || this.data?.level || 1, note);
  }

  /** The ranking counts all points earned in completed levels, also those that were spent in the shop. */
  protected override noteOn(reply: GameEnd, best: number): ResultNote {
    const note = super.noteOn(reply, best);
    // `trim` removes the line break that remains when the base note has no text.
    return { ...note, text: [say('过关得分 {0}', reply.score), note.text].join('\n').trim() };
  }

  /** Leaves the game if other code has closed its windows. The run remains saved. */
  windowClosed(): void {
    // Changing between level and shop can close one window before the other opens. The check
    // therefore waits for the next frame, when the new window counts as open.
    TimerManager.ins().doNext(() => {
      if (!this.isPlaying || isOpen('GoldenMinerGameView') || isOpen('GoldenMinerShopView')) return;
      this.SaveLocalGameData();
      this.ExitGame();
    }, this);
  }

  /** A lost connection only pauses the game. */
  override OnSocketClose(): void {
    this.pauseGame();
  }

  pauseGame(): void {
    const { data } = this;
    // Applies only while a level is running. At the end of a level `isPause` is already set, so no
    // pause menu covers the report or the offer to revive.
    if (!this.isPlaying || this.isPause || data.isGameOver || data.state !== GoldenMinerStateType.mine) return;
    this.isPause = true;
    const exit = (): void => {
      this.SaveLocalGameData();
      this.ExitGame();
    };
    const goOn = (): void => {
      this.isPause = false;
    };
    openWindow('SynthTowerPauseView', () => this.SettleGame(), exit, goOn);
  }

  // ---- levels

  enterlevel(level: number, isRevive = false): void {
    const { data } = this;
    const tables = GameModules.Config;
    // Has to run before the reset below, which clears the list of catches and the time of the
    // bomb.
    if (isRevive) this.undoCatches();
    // Later sources win, so the new level number, items and stock replace the defaults. The stock
    // is drawn now and saved with the level, so resuming does not change what the shop offers.
    Object.assign(data, newLevel(), {
      state: GoldenMinerStateType.mine,
      level,
      mineDatas: levelRow(tables, level).mines.map(() => ({ isVaild: true })),
      shopItems: this.drawStock(level),
    });
    this.isPause = false;
    this.SaveLocalGameData();
    openWindow('GoldenMinerGameView');
    closeWindow('GoldenMinerShopView');
  }

  /**
   * Gives back the bombs used in the failed level and removes the items found in it. The points
   * are taken back by the caller.
   */
  private undoCatches(): void {
    const { prop, oprate, bombTime } = this.data;
    const returnBomb = (): void => {
      prop[Prop.bomb] = (prop[Prop.bomb] ?? 0) + 1;
    };
    for (const { param, boom } of oprate) {
      // A destroyed catch brought no item, so only the bomb is returned.
      if (boom) returnBomb();
      else if (param > 0) prop[param]--;
    }
    // The time ran out before the hook came back, so this bomb is not in the list.
    if (bombTime >= 0) returnBomb();
  }

  /**
   * Draws up to `shopCount` different offers by weight. There are fewer if the weights run out or
   * an entry without an id is drawn.
   */
  private drawStock(level: number): GoldenMinerGameData['shopItems'] {
    const { shop, shopCount } = levelRow(GameModules.Config, level);
    const weights = shop.map(({ weight }) => weight);
    return Array.from({ length: shopCount }).flatMap(() => {
      const at = draw(weights, (weight) => weight);
      if (!weights[at]) return [];
      // Weight 0 takes this entry out of the following draws.
      weights[at] = 0;
      const { id, cost } = shop[at];
      if (id <= 0) return [];
      const [low = 0, high = low] = cost;
      // The price rises by 2 per level, and the upper bound is excluded: level 3 with cost 10 to
      // 20 gives 16 to 25. A single number has no random part.
      return [{ id, cost: 2 * level + low + Math.floor(Math.random() * (high - low)), sellOut: false }];
    });
  }

  levelOver(): void {
    // The last item and the end of the time can fall into the same update; the second call stops
    // here.
    if (this.isPause) return;
    this.isPause = true;
    const { data } = this;
    if (data.score >= this.getTargetScore(data.level)) {
      this.requestPreventionCheat(() => this.dealLevelOverPrvc());
      return;
    }
    const settle = (): void => this.SettleGame();
    // A run can be revived only once.
    if (data.totalRevive > 0 || noAdverts()) {
      settle();
      return;
    }
    const again = (): void => {
      // The player may have left before the callback comes.
      if (!this.isPlaying) return;
      data.totalRevive++;
      // Removes the points of the failed level, as they will be earned again. Earlier points
      // remain.
      data.score -= data.levelScore;
      // Closing first makes the screen open anew and create figures for all items again.
      closeWindow('GoldenMinerGameView');
      this.enterlevel(data.level, true);
    };
    const revive = (): void => GameModules.AdModel.showRewardAd(REVIVE_ADVERT, again, settle, false);
    openWindow('SynthTowerDyingView', revive, settle, text(REVIVE), REVIVE_ADVERT);
  }

  private dealLevelOverPrvc(): void {
    // Saved before the clouds close, so that a run interrupted during the animation resumes in the
    // shop.
    this.data.state = GoldenMinerStateType.shop;
    this.SaveLocalGameData();
    GameModules.ViewManager.showCloud(() => this.openShop());
  }

  private openShop(): void {
    this.isPause = true;
    closeWindow('GoldenMinerGameView');
    if (this.isPlaying) openWindow('GoldenMinerShopView');
    // The player has left while the clouds were closing.
    else GameModules.ViewManager.hideCloud();
  }

  /** Leaves the shop for the next level. */
  nextLevel(): void {
    // The level changes only after the server has accepted the purchases.
    this.requestPreventionCheat(() => this.enterlevel(this.data.level + 1));
  }

  /**
   * The saved state tells which report was accepted: after mining comes the shop, after the shop
   * the next level.
   */
  private goOn(): void {
    if (this.data.state === GoldenMinerStateType.mine) this.dealLevelOverPrvc();
    else this.enterlevel(this.data.level + 1);
  }

  BuyItem(index: number): void {
    const { data } = this;
    const entry = data.shopItems[index];
    // The report that is being sent would lack this purchase.
    if (this.preventionCheatFlag || !entry || entry.sellOut || data.score < entry.cost) return;
    const { id, cost } = entry;
    data.score -= cost;
    data.prop[id] = (data.prop[id] ?? 0) + 1;
    entry.sellOut = true;
    // Kept for the report at the end of the shop phase.
    data.buyItem.push({ id, cost });
    this.SaveLocalGameData();
  }

  // ---- the hook

  private get speed(): number {
    return ropeSpeed(GameModules.Config, this.data.prop);
  }
  /**
   * Time in ms until the hook is fully out: 600 px at 300 px/s take 2000 ms.
   */
  private get reachTime(): number {
    return (1000 * GameModules.Config.GoldenMinerBaseConfig!.ropMaxLen) / this.speed;
  }

  /**
   * During a throw the angle stays fixed. Otherwise it follows from the time since the last return
   * and the angle of the last throw, so the swing needs no update of its own.
   */
  getHookUseAng(): number {
    const { isOnMine, startRotAngle, startRotTime, timer } = this.data;
    return isOnMine ? startRotAngle : swingAt(timer - startRotTime, startRotAngle);
  }

  /**
   * Takes the point straight below the miner at this length and turns it by the current angle.
   */
  private pointAt(length: number): XY {
    return turned({ x: MINER_POS.x, y: MINER_POS.y + length }, MINER_POS, this.getHookUseAng());
  }
  getHookPos(): XY {
    return this.pointAt(this.getRopLen());
  }

  /**
   * Computes the length from times alone. Without a catch it depends on the flight time, the speed
   * and the reach; with one, also on the distance, the weight and a bomb.
   */
  getRopLen(): number {
    const { isOnMine, timer, hookTime, catchIdx, catchTime, catchOffset, bombTime, level } = this.data;
    if (!isOnMine) return ROPE.rest;
    const tables = GameModules.Config;
    const flight = {
      seconds: (timer - hookTime) / 1000,
      speed: this.speed,
      reach: tables.GoldenMinerBaseConfig!.ropMaxLen,
    };
    if (catchIdx < 0) return ROPE.rest + extensionOf(flight);
    // Uses the time of the catch, not the current time, because a moving item stops following its
    // path once it hangs on the hook.
    const { pos } = placeOf(tables, level, catchIdx, catchTime);
    const rest = this.pointAt(ROPE.rest);
    // Position plus offset gives the point where the hook touched: an item at (100, 300) with
    // offset (10, -10) was hit at (110, 290). The distance is measured from the resting hook.
    const distance = Math.hypot(pos.x + catchOffset.x - rest.x, pos.y + catchOffset.y - rest.y);
    const bombed = bombTime < 0 ? undefined : (bombTime - hookTime) / 1000;
    const { weight } = mineOf(tables, level, catchIdx);
    return ROPE.rest + extensionOf({ ...flight, caught: { distance, weight, bombed } });
  }

  /** Throws the hook in its current direction. */
  throwHook(): void {
    const { data } = this;
    if (this.isPause || data.isOnMine) return;
    // Must be read before `isOnMine` is set, since from then on the angle of the previous throw
    // would be returned.
    const startRotAngle = this.getHookUseAng();
    Object.assign(data, { startRotAngle, isOnMine: true, hookTime: data.timer, catchIdx: NONE, bombTime: NONE });
  }

  /**
   * Advances the level by `ms`. The catch is checked before the return, and the end of the time
   * last, so an item that arrives in the final update still counts.
   */
  LogicOnUpdate(ms: number): void {
    const { data } = this;
    if (this.isPause) return;
    data.timer += ms;
    this.checkCatchMine(ms);
    this.checkRopBack();
    if (data.timer >= this.getTimeLlimit()) this.levelOver();
    data.prevSaveTime += ms;
    if (data.prevSaveTime < SAVE_EVERY) return;
    data.prevSaveTime = 0;
    this.SaveLocalGameData();
  }

  getItemPos = (index: number, ms: number) => placeOf(GameModules.Config, this.data.level, index, ms);
  getPolygon = (pos: XY, width: number, height: number, rotate: number): XY[] =>
    cornersOf({ ...pos, width, height, rotate });

  checkCatchMine(ms: number): void {
    const { data } = this;
    // The hook carries at most one item per throw.
    if (!data.isOnMine || data.catchIdx >= 0) return;
    const flown = data.timer - data.hookTime;
    if (flown > this.reachTime) {
      // Reports a miss once, in the update that passes the limit. With a limit of 2000 and steps
      // of 16, 2010 reports because 1994 was still below, and 2026 does not. On its way back the
      // empty hook catches nothing.
      if (flown - ms <= this.reachTime) dispatch(MessageDef.GOLDEN_MINER_ON_CATCH_ITEM, NONE);
      return;
    }
    const tip = this.getHookPos();
    // If several items overlap at the hook, the first one in the level's list is caught.
    const index = data.mineDatas.findIndex(({ isVaild }, i) => isVaild && this.touches(i, tip));
    if (index < 0) return;
    const { pos } = this.getItemPos(index, data.timer);
    // Must be computed before `catchIdx` is set, because the position of the hook then depends on
    // this offset.
    data.catchOffset = { x: tip.x - pos.x, y: tip.y - pos.y };
    data.catchIdx = index;
    data.catchTime = data.timer;
    if (mineOf(GameModules.Config, data.level, index).type === Type.bomb) this.explode(pos);
    dispatch(MessageDef.GOLDEN_MINER_ON_CATCH_ITEM, index);
  }

  private touches(index: number, tip: XY): boolean {
    const { width, height } = mineOf(GameModules.Config, this.data.level, index);
    const { pos, rotate } = this.getItemPos(index, this.data.timer);
    // Turns the hook back around the item's centre, so that a tilted item can be tested as an
    // upright rectangle. With a width of 40, up to 20 px from the centre is a hit, edge included.
    const { x, y } = turned(tip, pos, -rotate);
    return Math.abs(x - pos.x) <= width / 2 && Math.abs(y - pos.y) <= height / 2;
  }

  private explode({ x, y }: XY): void {
    const { bombRange } = GameModules.Config.GoldenMinerBaseConfig!;
    for (const [index, mine] of this.data.mineDatas.entries()) {
      const { pos } = this.getItemPos(index, this.data.timer);
      // Measures from centre to centre and ignores the size of the items. Other bombs in range
      // vanish without exploding themselves.
      if (Math.hypot(pos.x - x, pos.y - y) < bombRange) mine.isVaild = false;
    }
  }

  checkRopBack(): void {
    const { data } = this;
    // A hook that has just been thrown still has its resting length; comparing the times keeps it
    // from counting as returned.
    if (!data.isOnMine || data.timer === data.hookTime || this.getRopLen() > ROPE.rest) return;
    // Comes before the reset, because `land` still needs the time of the bomb.
    if (data.catchIdx >= 0) this.land(data.catchIdx);
    // The angle of the throw is kept, so the new swing begins from it.
    Object.assign(data, { startRotTime: data.timer, bombTime: NONE, isOnMine: false, catchIdx: NONE });
    // The level ends early when nothing is left to catch.
    if (data.mineDatas.every(({ isVaild }) => !isVaild)) this.levelOver();
  }

  /**
   * Books the item that has arrived. After a bomb it brings neither points nor an item, but the
   * catch is still listed for the report.
   */
  private land(index: number): void {
    const { data } = this;
    const row = mineOf(GameModules.Config, data.level, index);
    const boom = data.bombTime >= 0;
    data.mineDatas[index].isVaild = false;
    const { worth, itemId } = this.getItemWorth(levelRow(GameModules.Config, data.level).mines[index].id);
    if (!boom) {
      data.score += worth;
      // Counted separately so that a revival can take back exactly this level's points.
      data.levelScore += worth;
      if (itemId > 0) data.prop[itemId] = (data.prop[itemId] ?? 0) + 1;
      if (row.type !== Type.bomb) dispatch(MessageDef.GOLDEN_MINER_ON_GET_ITEM, index, worth, itemId);
    }
    data.oprate.push({ time: data.hookTime, index, boom, param: itemId, count: worth });
    dispatch(MessageDef.GOLDEN_MINER_GAME_UI_UPDATE, boom ? 0 : worth);
  }

  getItemWorth(id: number): { worth: number; itemId: number } {
    const tables = GameModules.Config;
    const row = tables.GoldenMinerMineConfig![id]!;
    const { prop, level } = this.data;
    // The content of a bag depends on the level and the owned items; other types have a worth and
    // never contain an item.
    return row.type === Type.pack
      ? openBag(tables, level, row, prop)
      : { worth: worthOf(tables, row, prop), itemId: NONE };
  }

  /** Destroys the item on the hook. Returns false if this is not possible. */
  useBomb(): boolean {
    const { data } = this;
    // Only one bomb per throw. The last condition excludes items that are already destroyed, such
    // as a bomb that exploded on the hook.
    const canUse = data.isOnMine && data.catchIdx >= 0 && data.bombTime < 0 && data.mineDatas[data.catchIdx].isVaild;
    if (this.isPause || !canUse || !((data.prop[Prop.bomb] ?? 0) > 0)) return false;
    data.prop[Prop.bomb]--;
    data.bombTime = data.timer;
    // Hides the item at once. The throw still ends in `checkRopBack`, where `bombTime` makes the
    // catch worthless.
    data.mineDatas[data.catchIdx].isVaild = false;
    dispatch(MessageDef.GOLDEN_MINER_GAME_UI_UPDATE);
    return true;
  }

  // ---- reports

  private get onServer() {
    return GameModules.TempleModel.GetPlayData(MiniGame.GoldenMiner)?.extra;
  }

  /** Whether the server has accepted the last report, although its reply was lost. */
  private isAccepted(): boolean {
    return this.data.hasUndealMsg && this.onServer?.state === this.data.state;
  }

  /**
   * Reports the finished phase and runs `done` once the server has accepted it. A call during a
   * running report is ignored.
   */
  requestPreventionCheat(done?: () => void): void {
    const { data } = this;
    if (this.preventionCheatFlag) return;
    if (this.isAccepted()) {
      data.hasUndealMsg = false;
      // `done` changes the phase, so saving afterwards stores the new state.
      done?.();
      this.SaveLocalGameData();
      return;
    }
    this.preventionCheatFlag = data.hasUndealMsg = true;
    // Saved before sending, so that after an interruption `StartGame` knows that a reply is still
    // open.
    this.SaveLocalGameData();
    // These values are fixed when the report is sent, so `accepted` records the state that was
    // reported.
    const { state, score, oprate: operates, timer: time, revive, buyItem: item, level: totalLevel } = data;
    const accepted = (): void => {
      this.preventionCheatFlag = false;
      if (this.onServer) this.onServer.state = state;
      // If the player has left meanwhile, `StartGame` continues from here.
      if (!this.isPlaying) return;
      data.hasUndealMsg = false;
      done?.();
      this.SaveLocalGameData();
    };
    const failed = (): void => {
      this.preventionCheatFlag = false;
      // A rejected report ends the run directly after this callback, so check in the next frame.
      TimerManager.ins().doNext(() => {
        if (!this.isPlaying || !this.GetSequenceId()) return;
        // If the server turns out to have the report, the repeated call goes straight to `done`;
        // otherwise the player is asked.
        if (this.isAccepted()) this.requestPreventionCheat(done);
        else this.askToRepeat(() => this.requestPreventionCheat(done));
      }, this);
    };
    const minePhase = { score, operates, time, revive };
    this.report(
      totalLevel,
      { totalLevel, level: this.getCfgLv(), state, minePhase, shopPhase: { item } },
      accepted,
      failed,
    );
  }

  /** Every refusal ends the run. */
  protected override isCheckFailure(): boolean {
    return true;
  }
}
