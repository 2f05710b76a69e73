import { GameModules } from '../../core/modules/GameModules';

/**
 * Lets the guild's model offer, under the same names, what a feature beside it keeps and does. The feature declares them in
 * `AllianceModel`, whose callers need not know where the guild keeps what.
 */
export function offerInGuild<Part extends object>(part: Part, names: readonly (keyof Part)[]): void {
  const { AllianceModel: model } = GameModules;
  if (!model) return;
  for (const name of names) {
    const value = part[name];
    const get = typeof value === 'function' ? () => value.bind(part) : () => part[name];
    const set = (changed: typeof value) => {
      part[name] = changed;
    };
    Object.defineProperty(model, name, { get, set, configurable: true, enumerable: true });
  }
}
