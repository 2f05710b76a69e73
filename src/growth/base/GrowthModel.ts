import { dispatch } from '../../core/bus/MessageCenter';
import type { EventText } from '../../core/bus/MessageDef';
import { BaseSystem } from '../../core/modules/BaseSystem';
import { attributesChanged } from './attributesChanged';

/** Base of models for systems that make the player stronger. `putRecord` and `dropRecords` change its records. */
export abstract class GrowthModel extends BaseSystem {
  /** The id of this source of attributes; see `attributes` in its `feature.ts`. */
  protected abstract readonly slot: number;
  /** Sources that also change with this one. They are updated together, so that the player sees one change of combat power. */
  protected readonly dependentSlots: readonly number[] = [];

  /** Call this after any change: dispatches the events, then updates the attributes and curio tasks. */
  protected changed(...events: readonly EventText[]): void {
    for (const event of events) dispatch(event as string);
    attributesChanged(this.slot, ...this.dependentSlots);
  }
}
