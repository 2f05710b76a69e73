import { Act } from '../../battle/entity/MapEntity';
import { planFight, showDamage } from '../../battle/idle/idleFight';
import { MessageCenter } from '../../core/bus/MessageCenter';
import { MessageDef } from '../../core/bus/MessageDef';
import { BaseSystem } from '../../core/modules/BaseSystem';
import { GameModules } from '../../core/modules/GameModules';
import { RequestId } from '../../net/protocol/messages';
import type { Equip } from '../../role/equip/EquipModel';
import { openWindow } from '../../ui/neighbours';
import type { IdleMapRaid } from '../map/IdleMapRaid';

export interface BoxInfo {
  level: number;
  exp: number;
}

interface OpenInfo {
  items: { id: number; count: number }[];
  count: number;
  lv: number;
  seed: number;
}

/** Where the loop stands: one box goes from finding to settling. */
export enum LoopState {
  Settle = 2,
  Wait = 3,
  Find = 4,
  Open = 5,
  Equip = 6,
}

const KEY = 4;
const RANGE = 220;
const CRIT = 30;
const NO_KEYS = 30032712;
const NO_ENEMY = 30032713;
const ATTACK = 2;

/** The heart of the game: find a creature, beat it, open its box, wear or sell what is inside, and again. */
export class BoxLayerModel extends BaseSystem {
  private boxInfo: BoxInfo = { level: 1, exp: 0 };
  private state = LoopState.Wait;
  private target = '';
  private chosen = false;
  private saleList: Equip[] = [];
  /** A box is open and its reward has not been fetched. */
  isOpen = false;
  private automatic = false;

  setBoxInofo(info: BoxInfo): void {
    this.boxInfo = info;
    MessageCenter.ins().dispatch(MessageDef.BOX_INFO_UPDATE);
  }

  getBoxInfo = (): BoxInfo => this.boxInfo;
  getBoxLevel = (): number => this.boxInfo.level;
  setSummonFreeCount(_count: unknown): void {}

  get auto(): boolean {
    return this.automatic;
  }

  set auto(on: boolean) {
    this.automatic = on;
    MessageCenter.ins().dispatch('AUTO_OPEN_CHANGE');
    if (on && this.state === LoopState.Wait) this.changeState(LoopState.Find);
  }

  isInState(state: number): boolean {
    return this.state === state;
  }

  changeState(state: number): void {
    this.state = state;
    if (state === LoopState.Wait) this.wait();
    else if (state === LoopState.Find) this.find();
    else if (state === LoopState.Equip) this.claim();
    else if (state === LoopState.Settle) this.settle();
  }

  chooseTarget(handle: string): void {
    this.target = handle;
    this.chosen = true;
  }

  /** The player goes his own way. */
  stopByHand(): void {
    this.auto = false;
    if (this.state === LoopState.Find || this.state === LoopState.Wait) this.changeState(LoopState.Wait);
  }

  private get map(): IdleMapRaid | undefined {
    return GameModules.RaidMgr.mMapRaid as unknown as IdleMapRaid | undefined;
  }

  override OnSocketClose(): void {
    this.state = LoopState.Wait;
  }

  // ---- one box

  private wait(): void {
    this.chosen = false;
    if (this.auto) this.changeState(LoopState.Find);
  }

  private fail(tip?: number): void {
    if (tip) GameModules.UserTips?.showTipsByLangId(tip);
    this.automatic = false;
    MessageCenter.ins().dispatch('AUTO_OPEN_CHANGE');
    this.state = LoopState.Wait;
  }

  private find(): void {
    const { map } = this;
    if (this.isOpen || GameModules.EquipModel.openEquipList.length) {
      this.changeState(LoopState.Equip);
      return;
    }
    if (!GameModules.ItemModel.checkItemEnough(KEY, 1)) {
      this.fail(NO_KEYS);
      return;
    }
    if (!this.chosen) this.target = map?.findNearestEnemy() ?? '';
    this.chosen = false;
    const [role, creep] = [map?.getMainRole(), map?.GetEntity(this.target)];
    if (!role || !creep) {
      this.fail(NO_ENEMY);
      return;
    }
    const ask = () => this.state === LoopState.Find && this.sendOpenBox(Number(this.target));
    const distance = Math.hypot(creep.x - role.x, creep.y - role.y);
    if (distance <= RANGE) ask();
    else {
      const share = (RANGE - 40) / distance;
      const place = { x: creep.x + (role.x - creep.x) * share, y: creep.y + (role.y - creep.y) * share };
      if (!map!.GetMyTeam()!.MoveTo(place.x, place.y, ask)) this.fail(NO_ENEMY);
    }
  }

  sendOpenBox(index: number): void {
    this.Rpc(
      RequestId.openBox,
      { index, speedUp: false, count: 1, pos: { x: 0, y: 0 } },
      (info: OpenInfo) => {
        this.isOpen = true;
        this.state = LoopState.Open;
        void this.fight(info);
      },
      () => this.fail(NO_KEYS),
    );
  }

  /** Plays what the server has decided. */
  private async fight({ seed, count, lv }: OpenInfo): Promise<void> {
    const { map } = this;
    const [role, creep, fsm] = [map?.getMainRole(), map?.GetEntity(this.target), map?.GetEnitytFSM(this.target)];
    if (role && creep && fsm) {
      const atk = GameModules.RoleModel.getAllAttr()[ATTACK] ?? 0;
      const { blows, totalHp } = planFight({ atk, critRatio: CRIT, count: Math.max(3, count), seed });
      let hp = totalHp;
      fsm.fight(role);
      creep.m_Info.mlevel = lv;
      creep.UpdateInfo();
      creep.showHp(hp, totalHp);
      const side = role.x < creep.x ? -1 : 1;
      await new Promise<void>((near) => map!.GetMyTeam()!.MoveTo(creep.x + side * 90, creep.y + 2, near, true));
      role.LookPos(creep.x);
      for (const [i, blow] of blows.entries()) {
        const swing = role.playOnce(i % 2 ? 'm_attack_2_a' : Act.Attack);
        await new Promise((hit) => setTimeout(hit, 220));
        hp -= blow.damage;
        showDamage(creep, blow);
        creep.showHp(hp, totalHp);
        await swing;
      }
      role.play(Act.Stand);
      fsm.die();
    }
    this.changeState(LoopState.Equip);
  }

  private claim(): void {
    if (!this.isOpen) {
      this.decide();
      return;
    }
    this.Rpc(RequestId.boxReward, null, ({ rewardInfo }: { rewardInfo: { equips: Equip[] } }) => {
      this.isOpen = false;
      GameModules.EquipModel.addEquipToOpenList(...rewardInfo.equips);
      this.decide();
    });
  }

  /** On its own the loop keeps only what makes the player stronger, and leaves that to him. */
  private decide(): void {
    const model = GameModules.EquipModel;
    const waiting = model.openEquipList;
    const kept = this.auto ? waiting.filter((equip) => model.gainOf(equip) > 0) : waiting;
    this.saleList = waiting.filter((equip) => !kept.includes(equip));
    if (kept.length) this.ask(kept[0]);
    else this.changeState(LoopState.Settle);
  }

  private ask(equip: Equip): void {
    if (!GameModules.EquipModel.getEquipByType(equip.type)) {
      this.putOn(equip);
      return;
    }
    openWindow('EquipReplaceView', equip, {
      sell: () => {
        this.saleList.push(equip);
        this.changeState(LoopState.Settle);
      },
      swap: () => this.putOn(equip),
    });
  }

  private putOn(equip: Equip): void {
    this.Rpc(RequestId.equipReplace, { uid: equip.uid }, ({ result, desc }: { result: number; desc?: string }) => {
      if (result === 1) {
        console.log(desc);
        return;
      }
      const before = GameModules.EquipModel.equipReplace(equip);
      GameModules.EquipModel.removeEquips([equip.uid]);
      if (before) {
        GameModules.EquipModel.addEquipToOpenList(before);
        this.saleList.push(before);
      }
      GameModules.SoundManager.PlayEffect('effect_equip_mp3');
      MessageCenter.ins().dispatch(MessageDef.ATTR_CHANGE, 1);
      this.changeState(LoopState.Settle);
    });
  }

  private settle(): void {
    const uids = this.saleList.map(({ uid }) => uid);
    if (!uids.length) {
      this.changeState(LoopState.Wait);
      return;
    }
    this.Rpc(RequestId.equipSale, { uids }, (reply: { uids: number[] }) => {
      GameModules.EquipModel.removeEquips(reply.uids);
      this.saleList = this.saleList.filter(({ uid }) => !reply.uids.includes(uid));
      this.changeState(LoopState.Wait);
    });
  }
}
