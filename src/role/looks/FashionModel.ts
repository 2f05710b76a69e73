import { BaseSystem } from '../../core/modules/BaseSystem';
import { type ShowData as Clothes, ShowDataKey } from '../../ui/spine';

const FIRST_SET = 304;

/** How a figure looks. */
export interface ShowData {
  kungfuId: number;
  subJob: number;
  level?: number;
  name?: string;
  stage?: number;
}

/** What the player's figure wears for show. */
export class FashionModel extends BaseSystem {
  private show: ShowData = { kungfuId: 0, subJob: 0 };

  initData({ show }: { show?: ShowData }): void {
    if (show) this.show = show;
  }

  /** The clothes that a class of fighters begins with. */
  GetInitShowDataByKungfu(kungfuId: number, gender: number): Clothes {
    const set = (FIRST_SET + 2 * (kungfuId - 1) + gender) * 100;
    return {
      [ShowDataKey.gender]: gender,
      [ShowDataKey.lian]: set,
      [ShowDataKey.wuqi]: set + 1,
      [ShowDataKey.toukui]: set + 2,
      [ShowDataKey.shenti]: set + 3,
      [ShowDataKey.tui]: set + 9,
    };
  }

  /** The clothes in which others see a player. */
  CreteShowDataByInfo({ kungfuId, subJob }: Pick<ShowData, 'kungfuId' | 'subJob'>): Clothes {
    return this.GetInitShowDataByKungfu(kungfuId || 1, subJob);
  }

  InitShowData(kungfuId: number, subJob: number): void {
    this.show = { ...this.show, kungfuId, subJob };
  }

  GetShowData(): ShowData {
    return this.show;
  }

  UnlockEquip(_id: number): void {}
}
