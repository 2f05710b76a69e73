import { BaseSystem } from '../../core/modules/BaseSystem';
import { GameModules } from '../../core/modules/GameModules';
import { offerInGuild } from './offer';

/**
 * One side of a guild's life, with a model of its own. All that it can do is offered by `AllianceModel` too. Its feature declares
 * that there: `interface AllianceModel extends MembersOf<GuildHelp> {}`.
 */
export abstract class GuildPart extends BaseSystem {
  constructor() {
    super();
    const { AllianceModel: model } = GameModules;
    const own = Object.getOwnPropertyNames(Object.getPrototypeOf(this)) as (keyof this)[];
    if (model)
      offerInGuild(
        this,
        own.filter((name) => !(name in model)),
      );
  }
}

/** What a part lends to `AllianceModel`. */
export type MembersOf<Part extends GuildPart> = Omit<Part, keyof GuildPart>;
