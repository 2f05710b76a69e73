import { BaseSystem } from '../../core/modules/BaseSystem';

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

  GetInitShowDataByKungfu(kungfuId: number, gender: number): ShowData {
    return { kungfuId, subJob: gender };
  }

  InitShowData(kungfuId: number, subJob: number): void {
    this.show = { ...this.show, kungfuId, subJob };
  }

  GetShowData(): ShowData {
    return this.show;
  }

  UnlockEquip(_id: number): void {}
}
