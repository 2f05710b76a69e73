import { GameConst } from '../../core/constants/GameConst';
import { BaseSystem } from '../../core/modules/BaseSystem';
import { GameModules } from '../../core/modules/GameModules';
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
  private worn: Record<number, number> = {};

  initData({ fashion }: { fashion: Record<number, number> }): void {
    this.worn = fashion;
  }

  /** What is worn of a kind; −1 for nothing. */
  GetCurFashionSkin(type: number): number {
    return this.worn[type] ?? -1;
  }

  /** Whether a part of the look comes from a piece of equipment. */
  ShowTypeIsEquip(part: number): boolean {
    return Object.entries(GameConst.FashionTypeToShowType).some(
      ([type, name]) => ShowDataKey[part] === name && !!GameConst.FashionTypeToEquipType[Number(type)],
    );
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

  InitShowData(_kungfuId: number, _subJob: number): void {}

  GetShowData(): ShowData {
    const { kungfuId, subJob } = GameModules.RoleModel;
    return { kungfuId, subJob };
  }

  UnlockEquip(_id: number): void {}
}
