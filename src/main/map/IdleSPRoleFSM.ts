/*
 * Plays a special animation at intervals while a character sits, with a sound for the own player,
 * on top of the ordinary behaviour of IdleRoleFSM. Sitting down sets the first due time, linger
 * compares it with stateTimer and moves it on, and rising restores the animation speed from
 * m_Info. The sound switch is one static flag for all instances, backed by storage and read again
 * by each constructor. Opening a full-screen window or disposing stops a running sound.
 */
import type { MapEntity } from '../../battle/entity/MapEntity';
import { MapFsmState } from '../../battle/map/MapEntityFSM';
import type { MoveTeam } from '../../battle/map/teams/MoveTeam';
import { MessageCenter } from '../../core/bus/MessageCenter';
import { MessageDef } from '../../core/bus/MessageDef';
import { GameModules } from '../../core/modules/GameModules';
import { registry } from '../../core/modules/registry';
import { UserInfo } from '../../core/session/UserInfo';
import type { WindowClass } from '../../core/view/BaseEuiView';
import { type SoundChannel, storage } from '../../engine';
import { ShowDataKey } from '../../ui/spine';
import { isOpen } from '../../ui/windows';
import { IdleRoleFSM, SIT } from './IdleRoleFSM';

declare module '../../core/config/rows' {
  interface TableColumns {
    'main/map/IdleSPRoleFSM': {
      FashionDressConfig?: Record<number, { sound?: string }>;
    };
  }
}

const EXTRA = 'm_extra_1';
const OFF = '1';
/** Number of calm loops between two special animations. */
const LOOPS = 4;
/** Sounds of the home map, which are muted while a full-screen window is open. */
const MAP_SOUNDS = 1;

/**
 * Built at each call, so the setting follows the current user and server.
 */
const key = (): string => `ROLE_SOUND_EFF_${UserInfo.UserID}_${UserInfo.ServerID}`;

/** Players with a complete suit play its special idle animation and sound. */
export class IdleSPRoleFSM extends IdleRoleFSM {
  static IsNotPlaySoundEff = false;
  private sound: SoundChannel | null = null;
  /** Time until the next special animation in ms. */
  private left = 0;

  static updateSoundEffSwitch(): void {
    // Anything but '1' counts as on, so a player without a stored choice hears the sounds.
    IdleSPRoleFSM.IsNotPlaySoundEff = storage.getItem(key()) === OFF;
  }

  static setSoundEffSwitch(on: boolean): void {
    storage.setItem(key(), on ? '0' : OFF);
    IdleSPRoleFSM.IsNotPlaySoundEff = !on;
  }

  constructor(entity: MapEntity, moveTeam: MoveTeam, isSelf: boolean) {
    super(entity, moveTeam, isSelf);
    IdleSPRoleFSM.updateSoundEffSwitch();
    MessageCenter.ins().addListener(MessageDef.ANY_VIEW_OPEN, this.onViewOpen, this);
  }

  /** Do not speak while a full-screen window is open or the boss is there. */
  private onViewOpen(view: WindowClass): void {
    if (view.IS_FULL || view === registry.get('BossCommingView')) this.hush();
  }

  private hush(): void {
    this.sound?.stop();
    this.sound = null;
  }

  protected override sit(): void {
    super.sit();
    this.entity.animationSpeed = 1;
    this.left = 2 * this.entity.getAnimTime(SIT);
  }

  protected override linger(): void {
    if (this.stateTimer < this.left) return;
    // With a sit loop of 1000 ms and an extra of 3000 ms, the first extra is due at 2000 and the
    // next at 2000 + 4 * 1000 + 3000 = 9000. The length of the extra is part of the sum, so the
    // calm loops are counted from its end.
    this.left += LOOPS * this.entity.getAnimTime(SIT) + this.entity.getAnimTime(EXTRA);
    this.sing();
    // The character may have left Sit while the extra ran; without the check a walking figure
    // would be put back into the sitting loop.
    void this.entity.playOnce(EXTRA).then(() => this.isIn(MapFsmState.Sit) && this.entity.play(SIT));
  }

  protected override rise(): void {
    super.rise();
    this.entity.animationSpeed = this.entity.m_Info.modeSpeed ?? 1;
  }

  private sing(): void {
    const suit = this.entity.m_Info.roleShowData?.[ShowDataKey.suitId] ?? 0;
    const { FashionDressConfig: suits } = GameModules.Config;
    const name = suits?.[suit]?.sound;
    if (!this.isSelf || !name || IdleSPRoleFSM.IsNotPlaySoundEff || isOpen('BossCommingView')) return;
    this.hush();
    this.sound = GameModules.SoundManager?.PlayEffect(name, MAP_SOUNDS) ?? null;
  }

  override Dispose(): void {
    super.Dispose();
    MessageCenter.ins().removeAll(this);
    this.hush();
  }
}
