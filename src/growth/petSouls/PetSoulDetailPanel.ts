import { GameModules } from '../../core/modules/GameModules';
import { ResDataPath } from '../../core/resources/ResDataPath';
import { say } from '../../core/text/say';
import { text } from '../../core/text/words';
import { attrLines, type Detail, DetailPanel } from '../../ui/details';
import type { Attributes } from '../../ui/values/attributes';
import { type PetSoul, scoreOf, skillCells, soulAttributes, soulRow } from './rules';

const skillsOf = (soul: PetSoul | undefined): Detail['skills'] => ({
  cell: 'PetSoulInfoWashSkillItem',
  entries: soul ? skillCells(GameModules.Config, soul, false).map((cell) => ({ ...cell, isLight: true })) : [],
});

/** Details of a soul, owned or as a kind. */
export class PetSoulDetailPanel extends DetailPanel<[soul: PetSoul]> {
  protected override describe(soul: PetSoul): Detail | undefined {
    const row = soulRow(GameModules.Config, soul.id);
    return (
      row && {
        title: say('宠魂'),
        figure: row.appearId,
        name: text(row.name),
        quality: row.quality,
        mark: ResDataPath.GetElementIcon(row.races),
        note: say('评分 {0}　星级 {1}', scoreOf(GameModules.Config, soul), soul.star),
        skills: skillsOf(soul),
        attrs: attrLines(soulAttributes(GameModules.Config, soul).attrs),
      }
    );
  }
}
export const ChatPetSoulDetailPanel = PetSoulDetailPanel;

interface Carried {
  petSouls: (PetSoul | null)[];
  attr: Attributes;
  mainData?: PetSoul;
}

/** Souls carried by another player's pets, and their attributes. */
export class OtherPlayerPetSoulDetailPanel extends DetailPanel<[souls?: Carried]> {
  protected override describe({ petSouls, attr, mainData }: Carried = { petSouls: [], attr: {} }): Detail {
    return {
      title: say('宠魂'),
      slots: { entries: petSouls.map((soul) => ({ id: soul?.id })) },
      skills: skillsOf(mainData),
      attrs: attrLines(attr),
    };
  }
}
