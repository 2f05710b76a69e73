/*
 * Presents a new pet, first with an animation that depends on how it was gained, then with its
 * details. `OnOpen` fills in the details and takes one of three paths: two pets that meet and
 * explode, an explosion alone, or the result at once. These paths lead to `reveal`, which a tap
 * can also call early. `isShown` lets it act once per opening and decides whether a tap skips or
 * closes.
 */
import { GameModules } from '../../core/modules/GameModules';
import { ResDataPath } from '../../core/resources/ResDataPath';
import { Util } from '../../core/util/Util';
import { BaseEuiView } from '../../core/view/BaseEuiView';
import { parseMarkup, Tween } from '../../engine';
import { skipOrClose } from '../../ui/popups/rewards/skipOrClose';
import { playIn, type SkeletonAnimation, showStanding } from '../../ui/spine';
import { QualityUtil } from '../../ui/values/QualityUtil';
import { elementIconOf, giftsOf, linesOf, nameOf, skillOf } from './describe';
import { type Pet, rowOf } from './rules';

/** The minimum quality for the explosion effect. */
const BURSTS = 9;
const FADE = 167;
/** Start and end distances in px, and times in ms, for two pets that move towards each other. */
const [FAR, NEAR, WAIT, COMES, MEETS] = [420, 200, 100, 383, 150];

export interface PetComposeGetView extends PetComposeGetViewSkin {}
/** Shows a rare new pet. The first tap skips the animation, the next one closes the window. */
export class PetComposeGetView extends BaseEuiView {
  static override VIEW_POP_ANIMATION_SHOW = false;
  petData!: Pet;
  private isShown = false;

  protected override initUI(): void {
    // The flag is read at the time of the tap: before the result is visible the callback offers
    // `reveal`, afterwards nothing, which leaves closing.
    const [reveal, close] = [() => this.reveal(), () => this.CloseSelf()];
    this._AddClick(
      this.bg,
      skipOrClose(() => (this.isShown ? undefined : reveal), close),
    );
  }

  protected override OnOpen(
    pet: Pet,
    isMerged = false,
    first = -1,
    second = -1,
    quality?: number | null,
    burst = false,
  ): void {
    this.petData = pet;
    const row = rowOf(GameModules.Config, pet);
    // Nothing can be drawn without a table row. The early return also justifies the `!` in
    // `describe`.
    if (!row) {
      this.CloseSelf();
      return;
    }
    this.describe();
    this.titleSp.visible = !!quality;
    if (quality) playIn(this.titleSp);
    this.isShown = false;
    this.closeLabel.visible = this.uiGroup.visible = this.petGroup.visible = false;
    // A merge takes precedence over the quality. Otherwise quality 9 explodes, while 8 or a
    // missing quality goes straight to the result.
    if (isMerged) this.meet(first, second);
    else if ((quality ?? 0) >= BURSTS) void this.boom(burst ? 'a_4' : 'a_3');
    else {
      GameModules.SoundManager?.PlayEffect('pet_gain_mp3');
      this.reveal();
    }
  }

  protected override OnResume(...args: Parameters<PetComposeGetView['OnOpen']>): void {
    this.OnOpen(...args);
  }

  private describe(): void {
    const { petData: pet } = this;
    const row = rowOf(GameModules.Config, pet)!;
    const { appearId, quality } = row;
    const show = Util.setIncludeInLayoutVisible;
    showStanding(this.petSpine, ResDataPath.GetSpineShow(appearId));
    this.qualityIcon.source = ResDataPath.GetQualityIconBg(quality);
    this.nameLabel.text = nameOf(pet);
    QualityUtil.setLabelQualityStyle(this.nameLabel, quality);
    this.elementIcon.source = elementIconOf(row);
    // An element without an icon also gives up its place in the layout.
    show(this.elementIcon, !!this.elementIcon.source);
    const skill = skillOf(pet.id, pet.level);
    this.labSkillName.text = skill?.name ?? '';
    this.labSkillDesc.textFlow = parseMarkup(skill?.desc ?? '');
    for (const label of [this.labSkillName, this.labSkillDesc]) show(label, !!skill);
    const gifts = giftsOf(pet.passiveSkills);
    this.passiveSkillList.updateData(gifts);
    show(this.passiveSkillList, gifts.length > 0);
    this.listAttrUp.updateData(linesOf(pet));
  }

  /** Animation of a merge: both pets meet in the centre and the result appears. */
  private meet(first: number, second: number): void {
    // `side` is -1 for left and 1 for right. The left pet appears at x = -420 after 100 ms,
    // reaches -200 in 383 ms and 0 in another 150 ms. The opposite sign of `scaleX` mirrors the
    // two figures.
    const come = (figure: SkeletonAnimation, id: number, side: number): void => {
      showStanding(figure, ResDataPath.GetSpineShow(rowOf(GameModules.Config, { id })?.appearId));
      Object.assign(figure, { visible: false, x: side * FAR, scaleX: -side * 1.3, scaleY: 1.3 });
      Tween.get(figure, { override: true })
        .wait(WAIT)
        .set({ visible: true })
        .to({ x: side * NEAR }, COMES)
        .to({ x: 0 }, MEETS)
        .set({ visible: false });
    };
    come(this.spine0, first, -1);
    come(this.spine1, second, 1);
    // This tween belongs to the view, so `reveal` can remove it separately from the figures. It
    // fires after 100 + 383 + 150 = 633 ms, when both pets are in the centre.
    Tween.get(this, { override: true })
      .wait(WAIT + COMES + MEETS)
      .call(() => void this.boom('a_1'));
  }

  private async boom(name: string): Promise<void> {
    this.boomSpine.visible = true;
    GameModules.SoundManager?.PlayEffect('pet_gain_mp3');
    const track = this.boomSpine.setAnimation(0, name);
    // The result appears at this event while the effect is still playing; the effect is hidden
    // once its track ends. If the player has already skipped, the `reveal` call below does
    // nothing.
    await track.waitNamedEvent('e_hit');
    this.reveal();
    await track.waitTrackDispose();
    this.boomSpine.visible = false;
  }

  /** Shows the result. Also called when the player skips the animation. */
  private reveal(): void {
    if (this.isShown) return;
    this.isShown = true;
    // Without this, a tap while the pets are still moving would show the result and the explosion
    // would start on top of it.
    Tween.removeTweens(this);
    for (const figure of [this.spine0, this.spine1]) {
      Tween.removeTweens(figure);
      figure.visible = false;
    }
    for (const group of [this.uiGroup, this.petGroup]) {
      group.visible = true;
      Tween.get(group, { override: true }).set({ alpha: 0.3 }).to({ alpha: 1 }, FADE);
    }
    this.closeLabel.visible = true;
  }
}
