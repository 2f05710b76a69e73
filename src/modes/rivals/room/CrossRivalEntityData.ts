import { MapEntityStatus } from '../../../battle/entity/MapEntityStatus';
import { Attr } from '../../../battle/record/types';
import { GameModules } from '../../../core/modules/GameModules';
import { bodyRadius, FULL_HP, headScale, RivalEffect, RivalKind } from '../constants';
import type { MapPlayer } from '../messages';

/** Data of a character. Only the id is required. */
export interface PersonRecord extends Partial<Omit<MapPlayer, 'status'>> {
  id: string;
  status?: MapEntityStatus;
  type?: RivalKind;
  /** The size of the head does not depend on the power. */
  noeUseScale?: boolean;
}

/** Client data of a character on the map: a player, robot or defender. */
export class CrossRivalEntityData {
  handle = '';
  dbid = '';
  type: number = RivalKind.Player;
  /** 1 for the player himself, 2 for others. */
  team = 0;
  readonly maxHp = FULL_HP;
  hp = 0;
  attributeData: Record<number, number> = {};
  status: MapEntityStatus = MapEntityStatus.None;
  avatar = 0;
  name = '';
  level = 0;
  stageName = '';
  power = 0;
  selfKungfuId = 0;
  camp = 0;
  campIndex = -1;
  serverId = 0;
  x = 0;
  y = 0;
  sinLv = 0;
  targetId = '';
  notHide: boolean | undefined;
  protectTime = 0;
  /** Factor for the walking speed. */
  mSpeedBuff = 1;
  headScale = 1;
  /** Body radius in px. */
  radius = 0;
  isSelf = false;
  isSelfCamp = false;
  /** By `RivalEffect`. */
  buffData: Record<number, number> = {};
  /** Whether the character is collecting a box, attacking a core, or attacking the flag. */
  readonly actionEvent = { isInBox: false, isInFormation: false, isInEssence: false };
  isPlaySoundEff = true;
  tapRadius = 60;
  explode = 0;
  /** Progress of that action. */
  barData = { isShow: false, startTime: 0, endTime: 0, allTime: 0, sulpTime: 0, isAnim: false };
  /** The core or flag whose attack was interrupted by a fight. */
  readonly qinranBreak = { core: 0, essence: false };

  static CreateEntityData(person: PersonRecord): CrossRivalEntityData {
    const { CrossRivalModel: event, ActorModel, RoleModel } = GameModules;
    const data = new CrossRivalEntityData();
    const { id = '', bloodPer = 0, speedUp = 0, explode = 0, level = 0, power = 0, camp = 0 } = person;
    const scale = person.noeUseScale ? 1 : CrossRivalEntityData.culHeadScaleByPower(power);
    return Object.assign(data, {
      handle: id,
      dbid: id,
      type: person.type ?? RivalKind.Player,
      hp: bloodPer,
      attributeData: { [Attr.MaxHp]: FULL_HP, [Attr.Hp]: bloodPer },
      status: bloodPer ? (person.status ?? MapEntityStatus.None) : MapEntityStatus.Dead,
      avatar: person.avatar ?? 0,
      name: person.name ?? '',
      level,
      stageName: RoleModel.getStageNameByLevel(level),
      power,
      selfKungfuId: person.kungfuId ?? 0,
      camp,
      campIndex: event.getCrossRivalCampIndex(camp),
      serverId: person.serverId ?? 0,
      x: person.x ?? 0,
      y: person.y ?? 0,
      sinLv: person.sinLv ?? 0,
      targetId: person.targetId ?? '',
      notHide: person.notHide,
      protectTime: person.protectTime ?? 0,
      mSpeedBuff: 1 + speedUp / 10_000,
      headScale: scale,
      radius: bodyRadius(scale),
      isSelf: id === ActorModel.actorID,
      isSelfCamp: camp === event.getCrossRivalCamp(),
      buffData: { [RivalEffect.Explode]: explode },
    });
  }

  static culHeadScaleByPower(power: number): number {
    const { RoleModel, CrossRivalRoomModel: rooms } = GameModules;
    return headScale(power, Math.max(RoleModel.calAllPower(), rooms.usualPower));
  }

  setBuffData(kind: number, value: number): void {
    this.buffData[kind] = value;
  }
}
