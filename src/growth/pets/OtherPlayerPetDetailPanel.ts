/*
 * Fills the shared detail window with pet data, either for the three places of another player or
 * for one pet from the chat. Both classes turn their opening arguments into a `Detail` in
 * `describe` and leave the drawing to `DetailPanel`.
 */
import { GameModules } from '../../core/modules/GameModules';
import { ResDataPath } from '../../core/resources/ResDataPath';
import { say } from '../../core/text/say';
import { text } from '../../core/text/words';
import { attrLines, type Detail, DetailPanel } from '../../ui/details';
import { elementIconOf, giftsOf, LEVEL, linesOf, nameOf, skillOf } from './describe';
import { type Pet, qualityOf, rowOf, shownAttributes } from './rules';

/** The main pet is in the centre. */
const PLACES = [1, 0, 2];
const BESIDE = 0.7;

type Shown = Pick<Pet, 'id' | 'level'> & Partial<Pet>;

/** The pets equipped by another player. */
export class OtherPlayerPetDetailPanel extends DetailPanel<[pets: (Shown | null)[]]> {
  protected override describe(pets: (Shown | null)[]): Detail {
    // Skill and gifts come from this first pet, while the attributes are computed from the whole
    // array.
    const [main] = pets;
    const slot = (place: number) => {
      const pet = pets[place];
      const quality = pet ? qualityOf(GameModules.Config, pet) : undefined;
      // A null or missing pet still yields an entry, so the middle stays the middle. `pets[0]` has
      // scale 1, the others 0.7.
      return { id: pet?.id, quality, level: text(LEVEL, pet?.level), scale: place ? BESIDE : 1 };
    };
    return {
      title: say('灵宠'),
      slots: { entries: PLACES.map(slot) },
      skill: main ? skillOf(main.id, main.level) : undefined,
      skills: { entries: giftsOf(main?.passiveSkills) },
      attrs: attrLines(shownAttributes(GameModules.Config, pets)),
    };
  }
}

/** Pet shared in the chat. */
export class ChatPetDetailPanel extends DetailPanel<[pet: Shown]> {
  protected override describe(pet: Shown): Detail | undefined {
    // Without a table row the result is undefined instead of a half-filled detail.
    const row = rowOf(GameModules.Config, pet);
    return (
      row && {
        title: say('灵宠'),
        figure: ResDataPath.GetSpineShow(row.appearId),
        scale: 1,
        name: nameOf(pet),
        quality: row.quality,
        mark: elementIconOf(row),
        note: text(LEVEL, pet.level),
        skill: skillOf(pet.id, pet.level),
        skills: { entries: giftsOf(pet.passiveSkills) },
        attrs: linesOf(pet),
      }
    );
  }
}
