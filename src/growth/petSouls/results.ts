/*
 * Builds the content of two popups that compare a pet soul before and after an upgrade. The caller
 * passes the earlier state, and the current one is read from the model by the same id. Both popups
 * start from a shared set of data, to which one adds the awakening skill and the other the gains
 * of the star row.
 */
import { GameModules } from '../../core/modules/GameModules';
import { ResDataPath } from '../../core/resources/ResDataPath';
import { say } from '../../core/text/say';
import { text } from '../../core/text/words';
import { Showcase, type ShowcaseData } from '../../ui/popups/showcase/Showcase';
import { SkillDetailType } from '../../ui/skills';
import { PetSoulConst } from './consts';
import { type PetSoul, soulRow, starRowOf } from './rules';

/** Changes of a soul by an upgrade. `before` is the previous state. */
function growth(before: PetSoul, title: string): ShowcaseData | undefined {
  const { PetSoulModel: model, Config } = GameModules;
  const soul = model.getPetSoulData(before.id);
  const row = soulRow(Config, before.id);
  if (!soul || !row) return undefined;
  // `before` must be a separate snapshot: if it were the object the model updates, both sides of
  // the comparison would be equal.
  const old = model.getAttrsByData(before).attrs;
  // The lines follow the current attributes, so one that is new starts from 0 and one found only
  // in `before` is not listed.
  return {
    title,
    figure: row.appearId,
    scale: 1.5,
    name: text(row.name),
    quality: row.quality,
    mark: ResDataPath.GetElementIcon(row.races),
    stars: soul.star,
    note: say('评分 {0} → {1}', model.getScoreByData(before), model.getScoreByData(soul)),
    lines: Object.entries(model.getAttrsByData(soul).attrs).map(([id, value]) => ({
      id: Number(id),
      val: old[id] ?? 0,
      val2: value,
    })),
  };
}

/** A soul has awakened. */
export class PetSoulInfoWashSpecialResultPanel extends Showcase<[before: PetSoul]> {
  protected override OnOpen(before: PetSoul): void {
    super.OnOpen(before);
    GameModules.SoundManager?.PlayEffect('petSoul_star_success_mp3');
  }

  protected override describe(before: PetSoul): ShowcaseData | undefined {
    const { PetSoulModel: model, Config } = GameModules;
    const soul = model.getPetSoulData(before.id);
    // Grades count from 1 and the array from 0: grade 2 reads index 1. Grade 0 gives index −1,
    // hence no id, and the popup then opens without a skill.
    const id = soulRow(Config, before.id)?.specialSkills[(soul?.special ?? 0) - 1];
    const data = growth(before, say('宠魂异化'));
    if (!soul || !data || !id) return data;
    const petSoulAttrs = model.getAttrsByData(soul).attrs;
    return { ...data, skills: [{ id, skillType: SkillDetailType.PetSoul, petSoulAttrs }] };
  }
}

/** A soul has a star more. */
export class PetSoulInfoStarUpResultPanel extends Showcase<[before: PetSoul]> {
  protected override describe(before: PetSoul): ShowcaseData | undefined {
    const data = growth(before, say('升星成功'));
    const soul = GameModules.PetSoulModel.getPetSoulData(before.id);
    if (!data || !soul) return undefined;
    // Both states share an id and therefore a quality, so the two rows differ only by star.
    const [old, now] = [before, soul].map((one) => starRowOf(GameModules.Config, one));
    const id = PetSoulConst.CriAttrId;
    const critical = { id, val: old?.attrs[id] ?? 0, val2: now?.attrs[id] ?? 0 };
    // Coercion is a column of the star row, not an attribute, so it has no attribute id and brings
    // its own name and its values as strings.
    const coercion = {
      id: 0,
      name: say('威压'),
      val: 0,
      strVal: String(old?.coercion ?? 0),
      strVal2: String(now?.coercion ?? 0),
    };
    return { ...data, lines: [coercion, critical, ...(data.lines ?? [])] };
  }
}
