/*
 * Draws a camp's flag from its latest `FlagInfo` and switches its animation when the derived
 * status changes. `update` stores new data and redraws through `updateInfo`, which needs that
 * data, so `update` has to come first. The status also depends on the server clock and the stage
 * of the event, so a change of either shows up only at the next `updateInfo`.
 */
import { DisplayUtils } from '../../../core/effects/DisplayUtils';
import { GameModules } from '../../../core/modules/GameModules';
import { GameServer } from '../../../net/clock/GameServer';
import { CountDownLabel } from '../../../ui/progress';
import { RivalStage } from '../constants';
import type { FlagInfo } from '../messages';
import { Stronghold } from './Stronghold';

export enum CrossRivalEssenceStatus {
  lock = 1,
  open = 2,
  /** Protected, because it is the camp's last flag. */
  shidle = 3,
  dead = 4,
}

const { lock, open, shidle, dead } = CrossRivalEssenceStatus;

/** Number of flags that the camp can lose. */
const flagsAtStake = (count: number): number => Math.floor(count / 2);

/**
 * The order of the checks decides: outside the flag stage nothing else counts, and a last flag
 * without HP is dead, not protected. A count of 5 puts 2 flags at stake and gives `open`; a count
 * of 1 gives 0 and therefore `shidle`.
 */
function statusOf({ hp, count, rebornTime }: FlagInfo): CrossRivalEssenceStatus {
  if (GameModules.CrossRivalModel.getCrossRivalStage() !== RivalStage.Flag) return lock;
  if (hp <= 0 || rebornTime > GameServer.serverTimeMilli) return dead;
  return flagsAtStake(count) < 1 ? shidle : open;
}

export interface CrossRivalEssenceEntity extends CrossRivalEssenceEntitySkin {}
/** The flag of a camp, in the centre of its map. */
export class CrossRivalEssenceEntity extends Stronghold {
  protected override readonly radius = [136, 123] as const;
  protected override readonly isCore = false;
  private flag!: FlagInfo;
  private lastStatus: CrossRivalEssenceStatus | undefined;
  /** The animation of the captured flag is running. */
  private isFalling = false;

  protected override get labels() {
    return this.contentGr;
  }

  get hp(): number {
    return this.flag.hp;
  }

  update(flag: FlagInfo): void {
    // The first data has no predecessor to compare with, so it never shows a hit.
    if (this.flag && flag.hp < this.flag.hp) this.showHit();
    this.flag = flag;
    this.updateInfo();
  }

  updateInfo(): void {
    const { hp, count, rebornTime } = this.flag;
    this.showHp(hp);
    this.numLabel.text = `x${flagsAtStake(count)}`;
    this.timeLabel.SetEndMilliTime(rebornTime, CountDownLabel.TIMETEXT_TYPE_DDHH_HHMMSS);
    this.updateStatus(statusOf(this.flag));
  }

  private updateStatus(status: CrossRivalEssenceStatus): void {
    const { spine, lastStatus: before } = this;
    // Has to be stored before `fall` starts, which reads it again after its animation.
    this.lastStatus = status;
    this.contentGr.visible = status === open;
    this.shieldSpine.visible = this.shieldTip.visible = status === shidle;
    this.deadGr.visible = status === dead && !this.isFalling;
    this.showButtons(status === open);
    // The parts above are refreshed at every call, but an unchanged status must not restart its
    // looping animation. A change between `open` and `shidle` matches no branch below, as both
    // keep the same loop.
    if (status === before) return;
    if (status === lock) spine.setAnimation(0, 'a_1', true);
    else if (status === dead) void this.fall(before);
    else if (before === lock) spine.play('a_2', 1).add('b_1', 0);
    else if (!before || before === dead) spine.setAnimation(0, 'b_1', true);
  }

  private async fall(before: CrossRivalEssenceStatus | undefined): Promise<void> {
    const { spine } = this;
    // A flag that is already dead at the first data goes straight to the final pose, without
    // shaking or sound.
    if (!before) {
      spine.setAnimation(0, 'd_1', true);
      return;
    }
    // `updateStatus` has just made `deadGr` visible. It is hidden again here, and the flag keeps
    // updates from showing it while the animation runs.
    this.isFalling = true;
    this.deadGr.visible = false;
    const view = this.raid?.mapViewPart?.parent;
    if (view) DisplayUtils.shakeIt2(view, 3);
    GameModules.SoundManager?.PlayEffect('effect_crossRival_coreDie');
    await spine.setAnimation(0, 'c_1', false).waitPlayEnd();
    this.isFalling = false;
    // If the status changed during the wait, `updateStatus` has already handled the new one, and
    // the dead pose must not replace it.
    if (this.lastStatus !== dead) return;
    this.deadGr.visible = true;
    spine.setAnimation(0, 'd_1', true);
  }

  protected override attack(): void {
    GameModules.CrossRivalRoomModel.sendEssenceOpen();
  }

  protected override cancel(): void {
    GameModules.CrossRivalRoomModel.sendEssenceCancel();
  }
}
