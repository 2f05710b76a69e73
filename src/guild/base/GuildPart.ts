import { BaseSystem } from '../../core/modules/BaseSystem';
import { GameModules } from '../../core/modules/GameModules';
import { offerInGuild } from './offer';

/**
 * Base of models for single guild features. Their methods are also available on `AllianceModel`; the feature declares them there:
 * `interface AllianceModel extends MembersOf<GuildHelp> {}`.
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

/** Members that a guild feature adds to `AllianceModel`. */
export type MembersOf<Part extends GuildPart> = Omit<Part, keyof GuildPart>;
