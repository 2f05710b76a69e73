/*
 * Turns a bloodline into a fixed row of slots and draws each of them with its attribute, star and
 * lock. `placesOf` decides whether a slot is filled, open or closed, and `dataChanged` shows that
 * after `rest` has ended what was still running. The star flashes in a loop through `glitter`,
 * which calls itself again after a pause. All loops share the counter `rounds`; raising it makes
 * an older loop stop at its next check.
 */
import { GameModules } from '../../core/modules/GameModules';
import { ResDataPath } from '../../core/resources/ResDataPath';
import { Util } from '../../core/util/Util';
import { ItemRenderer } from '../../core/view/ItemRenderer';
import { Ease, type TouchEvent, Tween } from '../../engine';
import { playOnce } from '../../ui/spine';
import { GameUtil } from '../../ui/values/GameUtil';
import type { BloodlineData, RefinedData } from './BloodlineModel';
import { RARE_STAR } from './rules';

/** Number of displayed slots. */
const PLACES = 10;

export enum Place {
  Filled = 1,
  Open = 2,
  Closed = 3,
}

export interface RefiningPlace {
  type: Place;
  attrInfo?: RefinedData;
  uid: number;
  /** Selected for refining it again. */
  chosen?: boolean;
  dimmed?: boolean;
}

const placeOf = (bloodline: BloodlineData, place: number): RefiningPlace => {
  const { uid, refineList, refineMaxLevel } = bloodline;
  const attrInfo = refineList[place];
  // The attribute is copied, so a lock changed later in the record does not alter this slot until
  // the places are built again.
  if (attrInfo) return { type: Place.Filled, attrInfo: { ...attrInfo }, uid };
  // With 3 attributes and 5 slots, places 0 to 2 are filled, 3 and 4 open, and 5 to 9 closed.
  return { type: place < refineMaxLevel ? Place.Open : Place.Closed, uid };
};

export const placesOf = (bloodline: BloodlineData): RefiningPlace[] =>
  Array.from({ length: PLACES }, (_, place) => placeOf(bloodline, place));

const STATES = { [Place.Filled]: 'filled', [Place.Open]: 'open', [Place.Closed]: 'closed' };
/** Animation of a new attribute in ms: appears; a rare one is first enlarged in the centre. */
const [SPRING, RISE, HOLD, RETURN] = [260, 180, 900, 220];
const LARGE = 1.45;
/**
 * Duration in ms of the fade when an attribute is removed.
 */
const GOES = 240;
/** Pauses between two flashes of the star in ms. */
const [PAUSE, MORE] = [200, 600];

export interface BloodlineRefiningItem extends BloodlineRefiningItemSkin {}
/** A slot for an attribute, with a lock that protects it. */
export class BloodlineRefiningItem extends ItemRenderer<RefiningPlace> {
  /** Incremented at each animation, so that the previous one ends. */
  private rounds = 0;

  protected override childrenCreated(): void {
    super.childrenCreated();
    this.lockBtn.addEventListener('touchTap', (event: TouchEvent) => {
      // Keeps a tap on the lock from also counting as a tap on the slot around it.
      event.stopPropagation();
      const { uid, attrInfo } = this.data;
      // Only asks for the opposite state; the icon is not changed here but when the slot receives
      // new data.
      if (attrInfo) GameModules.BloodlineModel.sendRefineLock(uid, attrInfo.serverIndex ?? 0, attrInfo.lock ? 0 : 1);
    });
  }

  protected override dataChanged(): void {
    if (!this.data) return;
    const { type, attrInfo, chosen, dimmed } = this.data;
    // Must come first: it resets the alpha of the content, which is dimmed below, and it would end
    // a flash started before it.
    this.rest();
    this.currentState = STATES[type];
    this.checkImg.visible = !!chosen;
    this.content.alpha = dimmed ? 0.45 : 1;
    this.lockBtn.visible = !!attrInfo;
    if (!attrInfo) return;
    const lines = Object.entries(attrInfo.attrs).map(
      ([id, value]) => `${Util.parseAttrName(Number(id))} +${GameUtil.formatAttrValue(id, value)}`,
    );
    this.starImg.source = ResDataPath.getBloodlineStarImg(attrInfo.star);
    void this.glitter(`a_${attrInfo.star}`);
    // The first attribute has its own label; further ones share a second label, one per line.
    this.attrLab.text = lines[0] ?? '';
    this.moreLab.text = lines.slice(1).join('\n');
    Util.setIncludeInLayoutVisible(this.moreLab, lines.length > 1);
    this.lockIcon.source = attrInfo.lock ? 'common_btn_suo_close_png' : 'common_btn_suo_open_png';
    this.lockIcon.alpha = attrInfo.lock ? 1 : 0.45;
  }

  /** Flashes the star repeatedly while it is visible. */
  private async glitter(clip: string): Promise<void> {
    const { data, starSp } = this;
    const round = ++this.rounds;
    await playOnce(starSp, clip);
    // Ends the loop if a newer round has begun during the clip or the star has left the stage.
    if (round !== this.rounds || !starSp.stage) return;
    // The pause lies between 200 and 800 ms, so the stars of several slots do not flash in step.
    Tween.get(starSp, { override: true })
      .wait(PAUSE + Math.random() * MORE)
      .call(() => void this.glitter(`a_${data.attrInfo?.star}`));
  }

  /** Ends all animations. */
  private rest(): void {
    for (const part of [this.content, this.starSp]) Tween.removeTweens(part);
    this.starSp.visible = false;
    // Removing tweens does not reach a `glitter` that still waits for its clip; the changed number
    // does.
    this.rounds++;
    // Undoes position, scale and alpha that an interrupted animation may have left behind.
    Object.assign(this.content, { x: this.width / 2, y: this.height / 2, scaleX: 1, scaleY: 1, alpha: 1 });
    this.revealSp.visible = false;
  }

  /** Animation of a new attribute. Rare ones are shown in the centre first. */
  playRefiningAnim(place: RefiningPlace): void {
    this.data = place;
    const { content, parent } = this;
    void playOnce(this.revealSp);
    // The first flash uses a `b_` clip; the repetitions started by `glitter` use the `a_` clip of
    // the same star.
    void this.glitter(`b_${place.attrInfo?.star}`);
    const start = { scaleX: 0.2, scaleY: 0.2, alpha: 0 };
    const whole = { scaleX: 1, scaleY: 1, alpha: 1 };
    const tween = Tween.get(content, { override: true }).set(start);
    if ((place.attrInfo?.star ?? 0) < RARE_STAR || !parent) {
      tween.to(whole, SPRING, Ease.backOut);
      return;
    }
    // Adding it again moves the slot to the top of its parent, so that its neighbours do not cover
    // the enlarged content.
    parent.addChild(this);
    GameModules.SoundManager?.PlayEffect('pet_gain_mp3');
    const home = { x: content.x, y: content.y };
    // Converts the centre of the parent to the slot's own coordinates: in a parent 600 wide, a
    // slot at x 100 gets 200.
    const middle = { x: parent.width / 2 - this.x, y: parent.height / 2 - this.y };
    // The rare animation takes 180 + 900 + 220 = 1300 ms and ends at the position saved in `home`.
    tween
      .to({ ...middle, scaleX: LARGE, scaleY: LARGE, alpha: 1 }, RISE, Ease.sineOut)
      .wait(HOLD)
      .to({ ...home, ...whole }, RETURN, Ease.sineInOut);
  }

  /** Removes an attribute with an animation after a delay. */
  playBackRefiningAnim(delay: number): void {
    const { uid } = this.data;
    // Hidden at once, so the lock cannot be tapped during the delay and the fade.
    this.lockBtn.visible = false;
    Tween.get(this.content, { override: true })
      .wait(delay)
      .to({ scaleX: 0.7, scaleY: 0.7, alpha: 0 }, GOES, Ease.sineIn)
      .call(() => {
        // The slot becomes open only after the fade: with a delay of 100 ms this happens after 340
        // ms.
        this.data = { type: Place.Open, uid };
      });
  }
}
