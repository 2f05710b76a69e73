import type { Show, Step, StepFields, StepKind, StepOf } from './steps';

/** Position of steps in the display order: steps with the same trigger are played together, sorted by index. */
export interface Turn {
  trigger: number;
  index: number;
}

/** Order of steps with the same index. */
export enum Part {
  First = 0,
  Middle = 1,
  Last = 2,
}

/** Collects the display steps of a fight. */
export class Script {
  readonly show: Show = [];
  private readonly waiting = new Map<number, Step[][][]>();

  add(...group: Step[]): void {
    this.show.push(group);
  }

  /** Keeps steps until their trigger is played. */
  keep({ trigger, index }: Turn, part: Part, ...steps: Step[]): void {
    const turns = this.waiting.get(trigger) ?? [];
    this.waiting.set(trigger, turns);
    turns[index] ??= [];
    turns[index][part] ??= [];
    turns[index][part].push(...steps);
  }

  play(trigger: number): void {
    for (const parts of this.waiting.get(trigger) ?? [])
      for (const group of parts ?? []) if (group?.length) this.show.push(group);
    this.waiting.delete(trigger);
  }
}

export const step = <Kind extends StepKind>(kind: Kind, fields: StepFields[Kind]): StepOf<Kind> =>
  ({ kind, ...fields }) as unknown as StepOf<Kind>;
