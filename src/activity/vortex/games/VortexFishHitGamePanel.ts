/*
 * Runs a timing game: a cursor sweeps along a track, and the place where the player stops it sets
 * the damage to the shark. `start` sets the cursor moving, `moveCursor` advances it on frames, and
 * `hit` freezes it, grades the position and reports it. After the reply, `hit` either resumes the
 * sweep from the same place or passes to `die`. The flags `isStartMove` and `isHitting` keep
 * movement and hits from overlapping.
 */
import { say } from '../../../core/text/say';
import { tip } from '../../../core/text/words';
import { Util } from '../../../core/util/Util';
import { frame, Tween } from '../../../engine';
import { playOnce } from '../../../ui/spine';
import { GamePage } from './GamePage';
import { Grade, gradeAt, middleOf, speedAt } from './rules';

const NONE_LEFT = 30035871; // 没有可玩的次数了，去抛几竿吧
/**
 * Used for two scales: the length of the track and the shark's full health.
 */
const FULL = 10_000;
/**
 * About 67 ms for each of the three phases of a flash, so 200 ms in all.
 */
const FLASH = 2000 / 30;
const [SWIMS, HURT, DIES] = ['a_1', 'a_2', 'a_3'];

export interface VortexFishHitGamePanel extends VortexFishHitGamePanelSkin {}
/** Mini game: stop the moving cursor in a zone to damage the shark. */
export class VortexFishHitGamePanel extends GamePage {
  static override NAME = () => say('惊涛斗鲨');
  protected game = 3;
  mWindowHelpId = 69;
  private speed = 0;
  /**
   * Direction of the cursor: 1 to the right, -1 to the left.
   */
  private turn = 1;
  /** Centre of both zones, in 1/10000 of the track. */
  private pos = 0;
  private isStartMove = false;
  private isHitting = false;

  private get length(): readonly [best: number, good: number] {
    return this.mActivityData?.getConfig()?.length ?? [0, 0];
  }

  private get allLen(): number {
    return this.cursContentGr.width;
  }

  protected override childrenCreated(): void {
    super.childrenCreated();
    // Rounds up, so a shark with any health left shows at least 1%: a value of 1 out of 10000
    // still reads 1%.
    this.hpBar.labelFunction = (value, maximum) => `${Math.ceil((100 * value) / maximum)}%`;
    this._AddClick(this.startBtn, this.start);
    this._AddClick(this.hitBtn, () => void this.hit());
  }

  protected override OnOpen(): void {
    super.OnOpen();
    this.isHitting = false;
    this.placeZones();
    this.refresh();
    this.resetTurn();
    frame.start(this.moveCursor, this);
  }

  protected override OnClose(): void {
    // Needs the same method and target as `frame.start`, or the cursor callback would go on
    // running after the page closes.
    frame.stop(this.moveCursor, this);
    for (const light of [this.bestLight, this.goodLight]) Tween.removeTweens(light);
  }

  /** Nothing to do: `hit` continues after its animation. */
  protected finished(): void {}

  /**
   * Converts from 1/10000 of the track to pixels. On a 600 px track, a good zone of 2000 is 120 px
   * wide, and with its centre at 3000 it starts at 180 - 60 = 120 px. The narrower zone shares
   * that centre.
   */
  private placeZones(): void {
    const [best, good] = this.length;
    this.pos = middleOf(good);
    for (const [zone, wide] of [
      [this.bestGr, best],
      [this.goodGr, good],
    ] as const) {
      zone.width = Math.floor((wide / FULL) * this.allLen);
      zone.x = (this.pos / FULL) * this.allLen - zone.width / 2;
    }
  }

  private refresh(): void {
    const data = this.mActivityData;
    const health = FULL - (data?.getCurFightDamageData() ?? 0);
    this.hpBar.maximum = FULL;
    // With no plays left the bar is empty, whatever damage the data holds.
    this.hpBar.value = this.plays ? health : 0;
    // The speed depends on the remaining health, so it can change after a hit.
    this.speed = speedAt(data?.getConfig()?.speed ?? [], health);
    this.showLeft();
  }

  private resetTurn(): void {
    this.isStartMove = false;
    this.turn = 1;
    this.cursor.x = 0;
    this.bestLight.visible = this.goodLight.visible = false;
    this.showButtons(true, false);
    this.sharkSp.setAnimation(0, SWIMS, true);
  }

  private showButtons(start: boolean, hit: boolean): void {
    Util.setIncludeInLayoutVisible(this.startBtn, start);
    Util.setIncludeInLayoutVisible(this.hitBtn, hit);
  }

  private start(): void {
    if (!this.plays) {
      tip(NONE_LEFT);
      return;
    }
    this.showButtons(false, true);
    this.cursor.x = 0;
    this.isStartMove = true;
  }

  private moveCursor(): void {
    if (!this.isStartMove) return;
    // Speed is in px/s and the frame step in ms: 300 px/s over 20 ms moves the cursor 6 px. The
    // clamp below keeps it on the track when a long frame overshoots an end.
    const x = this.cursor.x + (this.speed * frame.step * this.turn) / 1000;
    if (x >= this.allLen) this.turn = -1;
    else if (x <= 0) this.turn = 1;
    this.cursor.x = Math.min(this.allLen, Math.max(0, x));
  }

  private async hit(): Promise<void> {
    const data = this.mActivityData;
    if (this.isHitting || !data) return;
    if (!this.plays) {
      tip(NONE_LEFT);
      return;
    }
    this.isHitting = true;
    this.isStartMove = false;
    this.showButtons(false, false);
    // Scales the cursor to 1/10000 before grading. At 300 of 600 px it is 5000; with the centre at
    // 4700 and widths 400 and 1000 it is 300 off, outside 200 but within 500, so the grade is
    // Good.
    const grade = gradeAt((this.cursor.x / this.allLen) * FULL, this.pos, this.length);
    // Worked out before the request, since the reply may change the stored damage. Damage of 7500
    // plus a rate of 2500 reaches 10000 and kills; a missing rate adds 0.
    const dies = data.getCurFightDamageData() + (data.getConfig()?.attackRate?.[grade] ?? 0) >= FULL;
    // A miss has index 2, which is past the end of this list, so no light flashes.
    const light = [this.bestLight, this.goodLight][grade];
    if (light) this.flash(light);
    void playOnce(this.attackSp, grade === Grade.Miss ? 'a_1' : 'a_2');
    this.sound('activity_game_sharkAttack');
    // Continue when both the animation and the server's reply are complete.
    const answered = new Promise<boolean>((done) => {
      // The request goes out before the wait for the hurt animation, so both run side by side.
      // Either callback settles the promise, so a refused play does not leave `hit` waiting.
      data.playGame(
        this.game,
        grade,
        () => done(true),
        () => done(false),
      );
    });
    await this.sharkSp.setAnimation(0, HURT).waitPlayEnd();
    const isTaken = await answered;
    // Cleared before the check for a closed page, so the next hit after reopening is not blocked.
    this.isHitting = false;
    if (!this.m_IsOpen) return;
    if (isTaken && dies) await this.die();
    else {
      this.refresh();
      this.sharkSp.setAnimation(0, SWIMS, true);
      this.showButtons(false, true);
      this.isStartMove = true;
    }
  }

  private async die(): Promise<void> {
    this.sound('activity_game_sharkDie');
    await this.sharkSp.setAnimation(0, DIES).waitPlayEnd();
    if (!this.m_IsOpen) return;
    // A new round starts only if plays remain. Otherwise the shark keeps its last pose and both
    // buttons stay hidden, while `refresh` empties the bar and reports the end through `showLeft`.
    if (this.plays) this.resetTurn();
    this.refresh();
  }

  private flash(light: typeof this.bestLight): void {
    Object.assign(light, { visible: true, alpha: 0 });
    // `override` replaces a flash that is still running on the same light.
    Tween.get(light, { override: true })
      .to({ alpha: 1 }, FLASH)
      .wait(FLASH)
      .to({ alpha: 0 }, FLASH)
      .call(() => {
        light.visible = false;
      });
  }
}
