/*
 * Shows one angler on a raft and plays casts. `Init` builds the figures; `startFish` then runs a
 * cast as a chain of rod animations, each awaited before the next, while events inside those
 * animations make catches appear and drop into the basket. Casts, events and rod changes can
 * overlap, so a counter, `turn`, marks the current cast: `endCast` raises it, and older chains and
 * listeners that see another value do nothing. `Dispose` ends the cast and drops the figures.
 */
import { EmojiBubble } from '../../../battle/bubbles/EmojiBubble';
import { GameModules } from '../../../core/modules/GameModules';
import { ObjectPool } from '../../../core/pool/ObjectPool';
import { tip } from '../../../core/text/words';
import { Component, frame, type Group, Phase, Tween } from '../../../engine';
import { followBone, RoleShowSpine, type SkeletonAnimation, SpineHelper } from '../../../ui/spine';
import { openWindow } from '../../../ui/windows';
import type { SeenCast } from '../messages';
import { type CastAnimations, FishConst } from '../model/FishConst';
import { Escape } from '../rules';
import type { FishEntityData } from './FishEntityData';
import type { FishEntityIcon } from './FishEntityIcon';

/** A cast with the data for its animation. */
export interface PlayedCast extends SeenCast {
  isMe: boolean;
  isSpeed: boolean;
  /** Combined result of all lines. */
  escape?: Escape;
}

/** A fishing line: the bone to which its catch is attached, and the event at which the catch falls into the basket. */
interface Line {
  id: string;
  falls: string;
}

const [OWN_NAME, OTHER_NAME] = [8_781_689, 16_775_052];
const ESCAPED = 30035826; // 鱼儿脱钩了
const EMPTY = 30035842; // 空竿，什么也没钓到
const [SITS, IDLE, FALLS_IN] = ['m_stand_2', 'a_1', 'a_2'];
const SURFACES = 'e_gj';
const CUSTOM = 5;
/**
 * Lines in mirrored pairs share an event: 1 and 6 wait for `e_gj_1`, 2 and 5 for `e_gj_2`, 3 and 4
 * for `e_gj_3`. One event can therefore drop two catches.
 */
const LINES: readonly Line[] = [1, 2, 3, 3, 2, 1].map((event, i) => ({
  id: `p_o_${i + 1}`,
  falls: `${SURFACES}_${event}`,
}));
/** Height in px of the emoji bubble. */
const OVER_HEAD = -150;
const ROLE_SIZE = 0.46;

export interface FishEntity extends FishEntitySkin {}
/** An angler on a raft. The rod's animation events control the other parts of a cast. */
export class FishEntity extends Component {
  data: FishEntityData | undefined;
  roleSpine: RoleShowSpine | undefined;
  rodSpine: SkeletonAnimation | undefined;
  zhufaSpine: SkeletonAnimation | undefined;
  shuiwenSpine: SkeletonAnimation | undefined;
  yulouSpine: SkeletonAnimation | undefined;
  foodSpine: SkeletonAnimation | undefined;
  fishInfo: PlayedCast | undefined;
  fishAnimConfig: CastAnimations = FishConst.Fish_AnimConfig[0];
  /**
   * Catches now hanging on the lines. Each icon comes from the pool and must leave this list when
   * it is given back.
   */
  fishMap: { fish: FishEntityIcon; line: Line }[] = [];
  readonly slot_config = LINES;
  private emojiBubble: EmojiBubble | undefined;
  /** Number of casts. An interrupted animation stops when it changes. */
  private turn = 0;
  private stopFollowing: (() => void)[] = [];

  constructor() {
    super();
    this.clickGr.addEventListener('touchTap', this.showPlayer, this);
  }

  Init(data: FishEntityData): void {
    this.data = data;
    const { x, y, isLeft, isMe } = data;
    Object.assign(this, { x, y, scaleX: isLeft ? 1 : -1, alpha: 1 });
    this.showRole();
    this.zhufaSpine = this.figure(this.zhufaGr, data.raftSpineRes);
    this.rodSpine = this.figure(this.rodGr, data.rodSpineRes);
    this.shuiwenSpine = this.figure(this.shuiwenGr, 'sp_ui_fish_shuihua');
    this.yulouSpine = this.figure(this.yulouGr, 'sp_ui_fish_yulou');
    // The bait light must exist before `follow`, which binds it to the rod only if `foodSpine` is
    // set.
    this.updateBaitEff();
    this.follow();
    this.txt.textColor = isMe ? OWN_NAME : OTHER_NAME;
    // A right-hand angler is mirrored as a whole; the second -1 turns the name back, since -1 * -1
    // = 1.
    this.nameGr.scaleX = isLeft ? 1 : -1;
    this.showNames(data);
  }

  GetHandle(): string {
    return this.data?.handle ?? '';
  }

  UpdateInfo(data: FishEntityData): void {
    this.data = data;
    this.roleSpine?.setData(data.roleShowData);
    this.showNames(data);
  }

  private showNames({ roleName, stageName }: FishEntityData): void {
    this.txt.text = roleName;
    this.nextText.text = stageName;
  }

  // ---- parts of the character

  private figure(group: Group, file: string): SkeletonAnimation | undefined {
    group.removeChildren();
    const figure = SpineHelper.createAsyncSpine(file) ?? undefined;
    if (!figure) return undefined;
    group.addChild(figure);
    figure.setAnimation(0, IDLE, true);
    return figure;
  }

  private showRole(): void {
    const role = new RoleShowSpine();
    this.roleSpine = role;
    role.scaleX = role.scaleY = ROLE_SIZE;
    this.roleGr.addChild(role);
    role.setLoadCallBack(() => role.setAnimtion(0, SITS, true));
    role.setData(this.data!.roleShowData);
  }

  /** Attaches the basket to the raft, and the light of the bait to the line. */
  private follow(): void {
    // The old bindings refer to figures that may have been replaced, so they end before new ones
    // start.
    for (const stop of this.stopFollowing) stop();
    const { zhufaSpine: raft, rodSpine: rod } = this;
    this.stopFollowing = [
      ...(raft ? [followBone(raft, 'seat', this.yulouGr, { scales: true })] : []),
      ...(rod && this.foodSpine ? [followBone(rod, 'yuer', this.foodGr, { scales: true })] : []),
    ];
  }

  switchRod(file: string): void {
    if (!this.data) return;
    this.data.rodSpineRes = file;
    // End the cast of the previous rod.
    this.endCast();
    // The swap has to come after `endCast`, which clears the event listener of the figure still
    // held in `rodSpine`.
    this.rodSpine = this.figure(this.rodGr, file);
    this.follow();
  }

  /**
   * Unlike a new rod, a new raft does not end the cast, as no step of a cast waits for the raft's
   * animation.
   */
  switchRaft(file: string): void {
    if (!this.data) return;
    this.data.raftSpineRes = file;
    this.zhufaSpine = this.figure(this.zhufaGr, file);
    this.follow();
  }

  switchBait(bait: number): void {
    if (!this.data) return;
    this.data.food = bait;
    this.updateBaitEff();
    this.follow();
  }

  getFishFoodEff(): string {
    return GameModules.Config.FishBaitConfig?.[this.data?.food ?? 0]?.showEff ?? '';
  }

  isNeedFishFoodEff(): boolean {
    return !!this.getFishFoodEff();
  }

  private updateBaitEff(): void {
    this.foodGr.removeChildren();
    this.foodSpine = this.isNeedFishFoodEff() ? this.figure(this.foodGr, this.getFishFoodEff()) : undefined;
  }

  /** Scale of a catch on the line. */
  getFishScale(item: number): number {
    return FishConst.FishScaleConfig[GameModules.Config.FishConfig?.[item]?.quality ?? 0] ?? 1;
  }

  private showPlayer(): void {
    GameModules.PlayerInfoModel?.sendGetPlayerDetail(this.GetHandle(), (player) =>
      openWindow('OtherPlayerInfoPanel', player),
    );
  }

  /** Returns the emoji bubble above the character. */
  GetEmojiBubble(): EmojiBubble {
    if (!this.emojiBubble) {
      this.emojiBubble = new EmojiBubble();
      this.addChild(this.emojiBubble);
      this.emojiBubble.Clear();
    }
    const { emojiBubble: bubble } = this;
    // Copying the entity's own `scaleX` cancels its mirroring, so that the bubble is not shown
    // reversed.
    Object.assign(bubble, { x: 0, y: OVER_HEAD, scaleX: this.scaleX });
    return bubble;
  }

  // ---- a cast

  /** Plays a cast from the throw until the last catch is in the basket. `waits` is the number of waiting loops. */
  startFish(cast: PlayedCast, waits: number, speed: number): void {
    // `endCast` clears `fishInfo` and resets the speed, so it has to run before both are set. It
    // also raises `turn`, whose new value then identifies this cast.
    this.endCast();
    this.fishInfo = cast;
    this.fishAnimConfig = FishConst.Fish_AnimConfig[cast.bigger] ?? FishConst.Fish_AnimConfig[0];
    this.setSpeed(speed);
    void this.playCast(this.turn, waits);
  }

  private setSpeed(speed: number): void {
    for (const figure of [this.rodSpine, this.shuiwenSpine, this.yulouSpine, this.foodSpine])
      figure?.setTimeScale(speed);
  }

  /**
   * Steps through the animations in order. With two waits and a landed catch the rod plays
   * `huigan`, `wait`, `wait`, both names of `have`, then `scuess`; an empty cast goes from the
   * waits straight to `konggan`. A step that returns false ends the chain without clean-up,
   * because the `endCast` that raised `turn` has already done it.
   */
  private async playCast(turn: number, waits: number): Promise<void> {
    const { fishAnimConfig: names, fishInfo } = this;
    const { escape } = fishInfo!;
    /** Resolves to false if another cast has started meanwhile. */
    const play = async (name: string, ripple = name, loops = false): Promise<boolean> => {
      if (turn !== this.turn) return false;
      this.playWater(ripple, loops);
      this.foodSpine?.setAnimation(0, name);
      // Without a rod there is nothing to wait for, so the steps follow each other at once.
      await this.rodSpine?.setAnimation(0, name).waitPlayEnd();
      return turn === this.turn;
    };

    this.listen();
    this.sound(names.paoganSound);
    if (!(await play(names.huigan))) return;
    for (let i = 0; i < waits; i++) if (!(await play(names.wait))) return;
    if (escape === Escape.Empty) {
      // Registered before the animation starts, so that an early event is not missed.
      this.listen((event) => event === SURFACES && this.tell(EMPTY));
      if (!(await play(names.konggan))) return;
    } else {
      const [bite, reel] = names.have;
      if (!(await play(bite))) return;
      this.sound(names.shouganSound);
      // Only the ripple loops here; the rod plays `reel` once, and its end leads on to the result.
      if (!(await play(reel, reel, true))) return;
      const isLanded = escape === Escape.Landed;
      if (isLanded) {
        this.listen((event) => this.landed(event));
        // Catches hang on moving bones, so their places are refreshed until `endCast` stops this.
        frame.start(this.updateLines, this, Phase.Tween);
      } else this.listen((event) => event === SURFACES && this.tell(ESCAPED));
      if (!(await play(isLanded ? names.scuess : names.fail))) return;
    }
    this.endCast();
  }

  /** Cancels the current cast and returns to the idle animation. */
  private endCast(): void {
    // Raised first, so that pending steps and listeners of the old cast are already outdated while
    // the rest is reset.
    this.turn++;
    this.fishInfo = undefined;
    frame.stop(this.updateLines, this, Phase.Tween);
    // `splice(0)` empties the list as it returns the entries, so no icon is given back twice.
    for (const { fish } of this.fishMap.splice(0)) this.giveBack(fish);
    this.listen();
    this.setSpeed(1);
    this.playWater(IDLE, true);
    for (const figure of [this.foodSpine, this.yulouSpine, this.rodSpine]) figure?.setAnimation(0, IDLE, true);
  }

  /** Glowing baits use different ripples. */
  private playWater(name: string, loops: boolean): void {
    const water = this.shuiwenSpine;
    const shining = `${name}_b`;
    // `hasAnimation` is asked only once the figure is loaded. With a glowing bait `a_1` becomes
    // `a_1_b` if that animation exists; otherwise the plain name is used.
    const isShining = this.isNeedFishFoodEff() && water?.loaded && water.hasAnimation(shining);
    water?.setAnimation(0, isShining ? shining : name, loops);
  }

  /** Sets the listener for events of the rod's animations. */
  private listen(heard?: (event: string) => unknown): void {
    this.rodSpine?.clearSpineEventHandler();
    const { turn } = this;
    if (heard)
      this.rodSpine?.registerSpineEventHandler(({ data }) => {
        if (turn === this.turn && data) heard(data.name);
      }, CUSTOM);
  }

  private sound(name: string): void {
    if (name && this.fishInfo?.isMe) GameModules.SoundManager?.PlayEffect(`${name}_mp3`);
  }

  private tell(words: number): void {
    if (this.fishInfo?.isMe) tip(words);
  }

  // ---- the catch

  private landed(event: string): void {
    if (event === SURFACES) {
      this.createCatches();
      this.sound(this.fishAnimConfig.fishSound);
    }
    const falling = this.fishMap.filter(({ line }) => line.falls === event);
    if (falling.length) this.yulouSpine?.play(FALLS_IN, 1).add(IDLE, 0);
    this.fishMap = this.fishMap.filter((caught) => !falling.includes(caught));
    for (const { fish } of falling) {
      this.giveBack(fish);
      this.sound(this.fishAnimConfig.jinyulouSound);
    }
  }

  private giveBack(fish: FishEntityIcon): void {
    fish.Dispose();
    ObjectPool.push(fish);
  }

  /** Hangs each catch on a random free line. Catches beyond the number of lines are not shown. */
  private createCatches(): void {
    const { fishIds = [], itemIds = [] } = this.fishInfo ?? {};
    const free = [...LINES];
    // Fish come before items, so with eight catches the last two of the joined list are dropped.
    // Reversing adds the first catch last, which draws it on top.
    for (const item of [...fishIds, ...itemIds].slice(0, LINES.length).reverse()) {
      const [line] = free.splice(Math.floor(Math.random() * free.length), 1);
      const fish = ObjectPool.pop('FishEntityIcon');
      fish.setData(item);
      // The quality scale goes on `bodyGr`, because `updateLines` overwrites the scale of the icon
      // itself.
      fish.bodyGr.scaleX = fish.bodyGr.scaleY = this.getFishScale(item);
      this.iconContentGr.addChild(fish);
      this.fishMap.push({ fish, line });
    }
    // Places the new icons at once instead of leaving them at their old position until the next
    // frame.
    this.updateLines();
  }

  private updateLines(): undefined {
    const rod = this.rodSpine;
    if (!rod?.loaded) return;
    for (const { fish, line } of this.fishMap) {
      const place = SpineHelper.getBoneNodeInfo(rod, line.id, this.iconContentGr);
      if (place)
        Object.assign(fish, {
          x: place.pos.x,
          y: place.pos.y,
          scaleX: place.scaleX,
          scaleY: place.scaleY,
          rotation: place.rotation,
        });
    }
  }

  Dispose(): void {
    // Runs while the figures and `fishMap` still exist, so that icons return to the pool and the
    // listener is removed.
    this.endCast();
    for (const stop of this.stopFollowing.splice(0)) stop();
    Tween.removeTweens(this);
    this.removeFromParent();
    for (const group of [this.zhufaGr, this.rodGr, this.shuiwenGr, this.yulouGr, this.foodGr]) group.removeChildren();
    this.zhufaSpine = this.rodSpine = this.shuiwenSpine = this.yulouSpine = this.foodSpine = undefined;
    this.roleSpine?.Dispose();
    this.roleGr.removeChildren();
    this.roleSpine = undefined;
    this.emojiBubble?.Clear();
    // Without `data`, later calls such as `switchRod` return early.
    this.data = undefined;
  }
}
