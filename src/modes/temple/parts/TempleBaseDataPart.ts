import type { PartStatus, TemplePart } from '../messages';

type PartClass = new () => TempleBaseDataPart;
const classes = new Map<number, PartClass>();

/** An event of the temple: opening state, end, and the player's progress. */
export class TempleBaseDataPart {
  type: TemplePart = 0 as TemplePart;
  endTime = 0;
  state = 0;
  // biome-ignore lint/suspicious/noExplicitAny: each part has its own
  extra: any;
  // biome-ignore lint/suspicious/noExplicitAny: each part has its own
  info: any;
  /** What `info` contains at first. Servers may leave out such members. */
  readonly blank: object = {};

  /** Registers the data class of a part: `TempleBaseDataPart.Type(TemplePart.Firework)(TempleFireWorkPartData)`. */
  static Type =
    (type: TemplePart) =>
    (part: PartClass): void => {
      if (classes.has(type)) throw new Error(`templeBaseDataPart type重复${type}`);
      classes.set(type, part);
    };

  /** Returns undefined for a part without a class. */
  static createClsDataByType(type: TemplePart): TempleBaseDataPart | undefined {
    const Part = classes.get(type);
    return Part && new Part();
  }

  isOpen(): boolean {
    return this.state === 1;
  }

  updateStatus({ id, endTime, state, extra }: PartStatus): void {
    Object.assign(this, { type: id, endTime, state, extra });
  }

  updateInfo(_info: unknown): void {}

  updateExtra(extra: unknown): void {
    this.extra = extra;
  }
}
