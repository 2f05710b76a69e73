import { GameModules } from '../../core/modules/GameModules';
import { guard } from '../../engine';
import { type Attributes, addAttributes, raiseAttributes } from '../../ui/values/attributes';
import { askSource, sources } from './sources';

/** Sum of the attributes of all growth systems. */
export class AttributeTotals {
  private readonly bySource = new Map<number, Attributes>();
  /** The plain sum of all attributes, and the result after attributes have raised each other. */
  raw: Attributes = {};
  modified: Attributes = {};

  /** Recalculates the given sources; all of them without an argument or for an unknown source. */
  refresh(slots: readonly number[]): void {
    const all = sources();
    const named = slots.length > 0 && slots.every((slot) => all.includes(slot));
    for (const slot of named ? slots : all) guard(() => this.bySource.set(slot, askSource(slot)));
    this.raw = sumOf(this.bySource.values());
    this.modified = raised({ ...this.raw });
  }

  copyOfSources(): Record<number, Attributes> {
    return Object.fromEntries([...this.bySource].map(([slot, attributes]) => [slot, { ...attributes }]));
  }
}

export const sumOf = (parts: Iterable<Attributes>): Attributes =>
  [...parts].reduce((sum, part) => addAttributes(sum, part), {} as Attributes);

/** Applies attributes that raise others. Changes the object. */
export const raised = (attributes: Attributes): Attributes =>
  raiseAttributes(attributes, GameModules.Config.AttrConfig);
