export class XYPos {
  constructor(
    public x = 0,
    public y = 0,
  ) {}
}

export interface IRewardData {
  type: number;
  id: number;
  count: number;
}

type Field = keyof IRewardData;

/** An amount of an item, as a reward or as a price. */
export class RewardData implements IRewardData {
  type = 0;
  id = 0;
  count = 0;

  parser(record: IRewardData): void {
    this.type = record.type;
    this.id = record.id;
    this.count = record.count;
  }

  /** Copies a field if the source has it. Returns whether it did. */
  static SetValue(field: Field, source: Partial<IRewardData>, target: IRewardData): boolean {
    const value = source[field];
    if (value === undefined || value === null) return false;
    target[field] = value;
    return true;
  }

  static ToRewardData(record: Partial<IRewardData>): RewardData {
    const entry = new RewardData();
    for (const field of ['type', 'id', 'count'] as const) RewardData.SetValue(field, record, entry);
    return entry;
  }

  static ToRewardDatas(list: readonly Partial<IRewardData>[] | null | undefined): RewardData[] {
    return (list ?? []).map(RewardData.ToRewardData);
  }

  static getCurrencyName = (): string => '';
  static getCurrencyRes = (): string => '';
}
