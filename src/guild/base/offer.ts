import { GameModules } from '../../core/modules/GameModules';

/**
 * Makes members of another object available on the guild's model under the same names. The feature declares them in `AllianceModel`, so
 * that callers need not know which object implements them.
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
