import { MessageCenter } from '../../core/bus/MessageCenter';
import { MessageDef } from '../../core/bus/MessageDef';
import { BaseSystem } from '../../core/modules/BaseSystem';
import { GameModules } from '../../core/modules/GameModules';
import { RequestId } from '../../net/protocol/messages';
import { GameUtil } from '../../ui/values/GameUtil';
import type { EquipModel } from '../equip/EquipModel';

type Attributes = Record<string, number>;

export enum Attribute {
  Health = 1,
  Attack = 2,
  Defence = 3,
  Speed = 4,
}

interface RoleInfo {
  kungfuId: number;
  subJob: number;
  stage: number;
}

const models = GameModules as unknown as {
  EquipModel?: EquipModel;
  PlayerInfoModel?: { playerInfo?: { level: number } };
};

/** What the player's figure is, and how strong it is. */
export class RoleModel extends BaseSystem {
  kungfuId = 0;
  subJob = 0;
  stage = 1;
  private attributes: Attributes = {};
  private power = 0;

  constructor() {
    super();
    MessageCenter.ins().addListener(MessageDef.ATTR_CHANGE, this.refresh, this);
    MessageCenter.ins().addListener(MessageDef.PLAYER_LEVEL_UPDATE, this.refresh, this);
  }

  initData({ kungfuId, subJob, stage }: RoleInfo): void {
    Object.assign(this, { kungfuId, subJob, stage });
  }

  /** A level gives a little of everything. */
  private get own(): Attributes {
    const level = models.PlayerInfoModel?.playerInfo?.level ?? 1;
    return {
      [Attribute.Health]: 200 + 40 * level,
      [Attribute.Attack]: 20 + 5 * level,
      [Attribute.Defence]: 5 + 2 * level,
    };
  }

  private refresh(): void {
    const worn = models.EquipModel?.getAttrCache() ?? {};
    this.attributes = GameUtil.attrAddition(this.own, worn);
    const before = this.power;
    this.power = GameUtil.calPowerByAttr(this.attributes);
    MessageCenter.ins().dispatch('ROLE_ATTR_UPDATE');
    if (before === this.power) return;
    MessageCenter.ins().dispatch('MAINPANEL_POWER_REFRESH', this.power);
    const { UserTips } = GameModules;
    if (before) UserTips?.showPowerTip(before, this.power);
  }

  getAllAttr(): Attributes {
    return this.attributes;
  }

  getPower(): number {
    return this.power;
  }

  sendKungfuSwitch(kungfuId: number, gender: number, done?: () => void): void {
    this.Rpc(RequestId.kungfuSwitch, { kungfuId, gender }, ({ subJob }: { subJob: number }) => {
      Object.assign(this, { kungfuId, subJob });
      done?.();
    });
  }

  /** Some players get their first role without being asked. */
  checkCloseRoleViewAB(): boolean {
    return false;
  }
}
