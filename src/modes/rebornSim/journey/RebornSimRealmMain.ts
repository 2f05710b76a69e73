/*
 * Prepares a breakthrough, runs the attempt and plays its outcome before the result window opens.
 * Opening fixes the realm, base rate and pill state, from which the probability is worked out anew
 * at each drawing. An attempt hides the controls and goes to the manager; then either the
 * end-of-event message starts the animation or the failure message brings the controls back. After
 * the animation the result window gets a callback that closes this window and starts the next
 * event. The journey panel holds back its own event start while this window is open, so that order
 * matters.
 */
import { MessageDef } from '../../../core/bus/MessageDef';
import { GameModules } from '../../../core/modules/GameModules';
import { text } from '../../../core/text/words';
import { TimerManager } from '../../../core/timers/TimerManager';
import { Util } from '../../../core/util/Util';
import { BaseEuiView } from '../../../core/view/BaseEuiView';
import { storage } from '../../../engine';
import type { SkeletonAnimation } from '../../../ui/spine';
import { QualityUtil } from '../../../ui/values/QualityUtil';
import { isOpen, openWindow } from '../../../ui/windows';
import { type LifeRecord, RoundState } from '../messages';
import { showCharacter } from '../parts/figure';
import { breakthroughRate, crossOf, PILL_ADVERT, POTENTIAL } from '../rules';
import type { CrossRow, RealmRow } from '../tables';
import { CHANCE, OWN_POTENTIAL, PILL, TOO_EARLY } from '../texts';

/**
 * Rates are in 1/10000, so this is 100%. Only a lower rate plays the lightning.
 */
const CERTAIN = 10_000;
const STRIKES = 4;
/**
 * At this difference or lower, the hint that the attempt comes too early is shown.
 */
const FAR = -3;
const PAUSE = 500;

const play = (effect: SkeletonAnimation, name: string): Promise<unknown> =>
  effect.setAnimation(0, name, false).waitPlayEnd();
/**
 * Does nothing while there is no sound manager.
 */
const sound = (name: string) => GameModules.SoundManager?.PlayEffect(name);

/** Identifies a life and its progress. Do not compare the records: a reconnection replaces them. */
const keyOf = ({ chapter, bag, firstName, name, eventList }: LifeRecord): string =>
  [chapter, bag, firstName, name, eventList.length].join();

/** Starts the next event, unless the journey was closed. */
function startNext(): void {
  // The life is read anew here, since this runs after the result window has closed and the state
  // may have changed.
  const manager = GameModules.RebornSimModel.RebornSimManager;
  const life = manager.getRoundData();
  if (life?.roundState === RoundState.Living && isOpen('RebornSimTourPanel')) manager.eventStart(life.currentEvent);
}

export interface RebornSimRealmMain extends RebornSimRealmMainSkin {}
/** Window before a breakthrough: shows the probability and starts the attempt. */
export class RebornSimRealmMain extends BaseEuiView {
  static override BLOCK_POPUPPACKAGE = true;
  static override BLOCK_MARQUEE = true;

  /** Key of the life for which the player has watched an advert. The pill stays if he closes the window before the attempt. */
  private static watchedFor = '';
  /**
   * Taken at opening and kept through the attempt, so the result window can name the realm the
   * player came from.
   */
  private _curStage = 1;
  private _config: RealmRow | undefined;
  private _baseRate = 0;
  private _isUsePellet = false;
  private event = 0;

  protected override initUI(): void {
    this._AddClick(this.breakthrough, this.attempt);
    this._AddClick(this.useBtn, this.usePill);
    this._AddClick(this.adGetBtn, () =>
      // This advert is counted together with the attempt.
      GameModules.AdModel.showRewardAd(PILL_ADVERT, this.watched, null, false, false),
    );
    this._AddClick(this.closeBtn, this.CloseSelf);
  }

  protected override OnOpen(event: number): void {
    const { RebornSimModel: model, Config } = GameModules;
    const life = model.RebornSimManager.getRoundData();
    this.event = event;
    this._curStage = model.stage;
    // The pill counts as taken only if the advert was watched for this life at this point. A new
    // event lengthens eventList and so changes the key, which makes the old advert worthless.
    this._isUsePellet = !!life && RebornSimRealmMain.watchedFor === keyOf(life);
    this._config = Config.RebornSimRealmConfig?.[this._curStage];
    if (!this._config || !life) {
      this.CloseSelf();
      return;
    }
    // The messages are observed only after the check above, so a window that closes at once reacts
    // to neither.
    this.observe(MessageDef.TEMPLE_REBORN_END_EVENT, this.onResult);
    this.observe(MessageDef.REBORN_EVENT_FAILED, this.refused);
    this.ani.visible = false;
    this.showControls(true);
    showCharacter(this.roleShowSpine, life.chapter, life.gender, { action: 'm_stand_2' });
    const { pellet, name, id } = this._config;
    const pill = Config.AssetsConfig?.[pellet];
    this.pelletName.text = text(pill?.name ?? 0);
    if (pill) QualityUtil.setLabelQualityStyle(this.pelletName, pill.quality);
    const cross = this.getRebornSimCrossConfig();
    // Rates are turned into percent for the text: a pelletRate of 1500 is shown as 15.
    this.tipLab0.text = text(PILL, text(name), (cross?.pelletRate ?? 0) / 100);
    this.potentialLab.text = text(OWN_POTENTIAL, model.getAttrValue(POTENTIAL));
    this.tipLab2.text = text(TOO_EARLY);
    this.tipLab2.visible = (cross?.difference ?? 0) <= FAR;
    // The key holds the user and the realm id, so each player and each realm has its own stored
    // rate.
    const saved = Number(storage.getItem(`${Util.getUserSerialInfo()}RebornSimRealm_${id}`));
    // A missing entry, or a stored 0, falls back to the first base rate of the realm.
    this._baseRate = saved || this._config.baseRate[0];
    this.draw();
  }

  /**
   * The number of pills may have changed, which decides between the use button and the advert
   * button.
   */
  protected override playerChanged(): void {
    this.draw();
  }

  protected override OnClose(): void {
    TimerManager.ins().removeAll(this);
    this.roleShowSpine.Dispose();
  }

  /**
   * The row depends on the current potential, so it is looked up at each call and not kept from
   * opening.
   */
  getRebornSimCrossConfig(): CrossRow | undefined {
    const { Config, RebornSimModel } = GameModules;
    return this._config && crossOf(Config, this._config, RebornSimModel.getAttrValue(POTENTIAL));
  }

  /** Probability of success in 1/10000. */
  getProbability(): number {
    const { _config: realm } = this;
    return realm ? breakthroughRate(realm, this.getRebornSimCrossConfig(), this._isUsePellet, this._baseRate) : 0;
  }

  private draw(): void {
    const { pellet = 0 } = this._config ?? {};
    const count = GameModules.ItemModel.GetItemCount(pellet);
    const isOwned = count > 0;
    this.itemIcon.data = { id: pellet, count };
    // 6500 in 1/10000 is shown as 65.
    this.probabilityLab.text = text(CHANCE, this.getProbability() / 100);
    // At most one of the two buttons is visible: using an owned pill comes first, and the advert
    // is offered only if none is owned and adverts exist. Once the pill is taken, both give way to
    // the mark.
    this.useBtn.visible = !this._isUsePellet && isOwned;
    this.adGetBtn.visible = !this._isUsePellet && !isOwned && !!GameModules.AdModel?.hasAdverts();
    this.usedImg.visible = this._isUsePellet;
  }

  /**
   * An arrow function, because it is handed over as a callback and must keep this window as its
   * this.
   */
  private readonly watched = (): void => {
    const life = GameModules.RebornSimModel.RebornSimManager.getRoundData();
    RebornSimRealmMain.watchedFor = life ? keyOf(life) : '';
    this.usePill();
  };

  /**
   * Only marks the pill as taken and redraws. It is spent with the attempt, which passes this flag
   * on.
   */
  private usePill(): void {
    this._isUsePellet = true;
    this.draw();
  }

  private showControls(isShown: boolean): void {
    this.breakthrough.visible = this.conditionGroup.visible = this.closeBtn.visible = isShown;
  }

  /** Puts the pill down, because the attempt may be possible only without it. */
  private refused(): void {
    RebornSimRealmMain.watchedFor = '';
    this._isUsePellet = false;
    this.draw();
    this.showControls(true);
  }

  private attempt(): void {
    // Hidden until the answer comes, so the player can neither start a second attempt nor use the
    // close button meanwhile.
    this.showControls(false);
    GameModules.RebornSimModel.RebornSimManager.handleEvent(this.event, this._isUsePellet);
  }

  /**
   * Clears only the remembered advert. The flag _isUsePellet stays set, because the probability
   * for the animation below is still computed from it.
   */
  private async onResult(): Promise<void> {
    // The attempt has used the pill. After a revival, the next one needs another.
    RebornSimRealmMain.watchedFor = '';
    const life = GameModules.RebornSimModel.RebornSimManager.getRoundData();
    if (!life) {
      this.CloseSelf();
      return;
    }
    // A lost breakthrough is recognised by the life being dead; any other state counts as a
    // success.
    const isWon = life.roundState !== RoundState.Dead;
    await this.playTribulation(this.getProbability(), isWon);
    // The window may have been closed while the animation ran. Without a stage there is nothing
    // left to continue.
    if (!this.stage) return;
    const close = (): void => {
      this.CloseSelf();
      // The next event starts only after this window is closed. The timer is tied to the function
      // and not to the window, because OnClose removes the window's own timers.
      TimerManager.ins().doNext(startNext, startNext);
    };
    const show = (): void => void openWindow('RebornSimBreakthroughView', isWon, this._curStage, this.event, close);
    // This pause belongs to the window, so closing it early also cancels the result window.
    TimerManager.ins().doTimer(PAUSE, 1, show, this);
  }

  private async playTribulation(rate: number, isWon: boolean): Promise<void> {
    const { spine1, spine2 } = this;
    this.ani.visible = true;
    // A rate of 10000 or more plays one short animation. Anything lower plays four strikes and
    // then an ending that depends on the outcome.
    const isStorm = rate < CERTAIN;
    spine1.res = isStorm ? 'sp_ui_jingjie_dj' : 'sp_ui_jingjie_tp';
    spine2.visible = isStorm;
    if (!isStorm) {
      if (isWon) sound('effect_realmWin_mp3');
      await play(spine1, 'a_1');
      return;
    }
    spine2.res = 'sp_ui_jingjie_dj_zi';
    // Each strike waits for the one before: a_1 to a_4 play on both skeletons in step, and the
    // loop stops early if the window leaves the stage.
    for (let strike = 1; strike <= STRIKES && this.stage; strike++) {
      spine2.setAnimation(0, `a_${strike}`, false);
      sound('effect_thunder_mp3');
      await play(spine1, `a_${strike}`);
    }
    if (!this.stage) return;
    sound('effect_thunder_mp3');
    spine2.setAnimation(0, 'a_5', false);
    // Only here does the animation reveal the outcome; the strikes before it are the same for
    // success and failure.
    await play(spine1, isWon ? 'a_9' : 'a_10');
  }
}
