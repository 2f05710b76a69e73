import { GameModules } from '../../core/modules/GameModules';
import { guard } from '../../engine';
import { type Attributes, addAttributes, raiseAttributes } from '../../ui/values/attributes';
import { askSource, sources } from './sources';

/** What all growth systems give together. */
export class AttributeTotals {
  private readonly bySource = new Map<number, Attributes>();
  /** The plain sum, and what it becomes when attributes raise each other. */
  raw: Attributes = {};
  modified: Attributes = {};

  /** Asks the sources again that have changed; all of them when none is named, or one that nobody knows. */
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

/** Lets attributes raise each other, in place. */
export const raised = (attributes: Attributes): Attributes =>
  raiseAttributes(attributes, GameModules.Config.AttrConfig);
