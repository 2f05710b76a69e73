import { BaseSystem } from '../../core/modules/BaseSystem';
import { GameModules } from '../../core/modules/GameModules';

/**
 * One side of a guild's life, with a model of its own. All of them are reached through `AllianceModel`: the methods of a part are
 * members there too. Its feature declares them: `interface AllianceModel extends MembersOf<GuildHelp> {}`.
 */
export abstract class GuildPart extends BaseSystem {
  constructor() {
    super();
    const guild = GameModules.AllianceModel as unknown as Record<string, unknown>;
    const part = Object.getPrototypeOf(this) as object;
    for (const [name, { value }] of Object.entries(Object.getOwnPropertyDescriptors(part)))
      if (typeof value === 'function' && !(name in guild)) guild[name] = value.bind(this);
  }
}

/** What a part lends to `AllianceModel`. */
export type MembersOf<Part extends GuildPart> = Omit<Part, keyof GuildPart>;
