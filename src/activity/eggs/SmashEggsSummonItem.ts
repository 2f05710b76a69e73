/*
 * Renders one place of the nest, either a closed egg or the pet that came out of it. `eggOf` turns
 * the raw number from the nest into display data, `setData` passes it on only if it differs, and
 * `dataChanged` chooses between the two figures. When an egg is opened, the window highlights it
 * with `setLit` and then calls `petGet`, which follows the breaking animation and reports its end
 * through a callback.
 */
import { GameModules } from '../../core/modules/GameModules';
import { ResDataPath } from '../../core/resources/ResDataPath';
import { ItemRenderer } from '../../core/view/ItemRenderer';
import { showStanding } from '../../ui/spine';
import { percent } from '../../ui/values/percent';
import { QualityUtil } from '../../ui/values/QualityUtil';
import { openWindow } from '../../ui/windows';
import { isPet } from './rules';

/** Egg figures by quality. */
const EGGS: Record<number, string> = {
  1: 'sp_ui_lingchong_dan0',
  2: 'sp_ui_lingchong_dan1',
  3: 'sp_ui_lingchong_dan2',
  4: 'sp_ui_lingchong_dan3',
  5: 'sp_ui_lingchong_dan4',
  6: 'sp_ui_lingchong_dan5',
  7: 'sp_ui_lingchong_dan6',
  8: 'sp_ui_lingchong_dan7',
  9: 'sp_ui_lingchong_dan8',
};
/** Scale of the highlighted egg, and animation names. */
const LARGER = 1.12;
/**
 * The third name is an event inside the breaking animation, not an animation of its own.
 */
const [RESTS, BREAKS, OPEN] = ['a_4', 'a_5', 'e_hit'];

/** An egg or the pet that has hatched from it. */
export interface EggData {
  /** The pet, or the quality of the egg. */
  id: number;
  quality: number;
  /** Position in the nest. */
  index: number;
  /** Probability of being opened next, in 1/10000; 0 hides it. */
  weight: number;
}

/**
 * The raw number has two meanings: 3 is an egg of quality 3, while a pet id such as 1201 takes its
 * quality from the pet table, or 0 without a row. An undefined weight becomes 0, which hides the
 * chance.
 */
export const eggOf = (value: number, index: number, weight = 0): EggData => {
  const quality = isPet(value) ? (GameModules.Config.PetConfig?.[value]?.quality ?? 0) : value;
  return { id: value, quality, index, weight };
};

export interface SmashEggsSummonItem extends SmashEggsSummonItemSkin {}
export class SmashEggsSummonItem extends ItemRenderer<EggData> {
  protected override childrenCreated(): void {
    super.childrenCreated();
    this.addClickEvent(this.look, this);
  }

  setData(egg: EggData): void {
    // Each redraw creates new objects, so contents are compared instead of references. Assigning
    // equal data would start the resting animation again.
    if (JSON.stringify(this.data) !== JSON.stringify(egg)) this.data = egg;
  }

  protected override dataChanged(): void {
    const { id, quality, weight } = this.data;
    // Items are used again for other nests, so a highlight from before must be removed.
    this.setLit(false);
    this.chanceGroup.visible = weight > 0;
    this.chanceLab.text = percent(weight);
    this.qualityImg.source = `common_bm_quality_${quality}`;
    this.nameLab.text = '';
    if (isPet(id)) this.playPetAnimation(id);
    else {
      this.petSp.visible = false;
      this.eggSp.visible = true;
      this.eggSp.res = EGGS[quality] ?? '';
      this.eggSp.setAnimation(0, RESTS, true);
    }
    this.nameGroup.visible = isPet(id);
  }

  playPetAnimation(pet: number): void {
    const row = GameModules.Config.PetConfig?.[pet];
    this.eggSp.visible = false;
    this.petSp.visible = true;
    showStanding(this.petSp, ResDataPath.GetSpineShow(row?.appearId));
    this.nameLab.text = QualityUtil.getQualityName(row?.quality ?? 0);
  }

  setLit(isLit: boolean): void {
    this.bodyGroup.setScale(isLit ? LARGER : 1);
  }

  /** Plays the opening of the egg, then shows its content. */
  async petGet(pet: number, done: () => void): Promise<void> {
    GameModules.SoundManager?.PlayEffect('effect_attack_1_d_mp3');
    this.chanceGroup.visible = false;
    const breaking = this.eggSp.setAnimation(0, BREAKS);
    // Taken before the first wait, so that the end of the animation cannot pass unnoticed while
    // the code waits for the hit.
    const ended = breaking.waitTrackDispose();
    await breaking.waitNamedEvent(OPEN);
    // The pet appears at the hit while the shell is still breaking; `done` follows only when the
    // whole animation has ended.
    this.petSp.visible = true;
    showStanding(this.petSp, ResDataPath.GetSpineShow(GameModules.Config.PetConfig?.[pet]?.appearId));
    await ended;
    done();
  }

  private look(): void {
    // Closed eggs ignore the tap, and an item without data has nothing to open.
    if (this.data && isPet(this.data.id)) openWindow('PetHandbookDetailView', this.data.id);
  }
}
