import { GameModules } from '../../core/modules/GameModules';
import { ProgressBar, Tween } from '../../engine';
import { ShowDataKey, type SkeletonAnimation } from '../../ui/spine';
import { appearanceOf } from '../../ui/spine/avatarParts';
import { type BattleEntity, BattleRoleEntity } from '../entity/BattleEntity';
import { EntityType } from '../entity/BattleEntityData';
import { MapEntity } from '../entity/MapEntity';
import { BecastPos, WeaponAnimType, type WeaponRow } from '../idle/attackRows';
import { weaponTypeOf } from '../idle/weaponType';
import type { Raid } from '../raid/Raid';
import { BattleLayerName } from '../show/BattleView';
import { BattleCtrl } from './BattleCtrl';
import { BuffDisplay } from './BuffDisplay';
import { ElfForm } from './ElfForm';
import { FireCount } from './FireCount';
import type { FighterData } from './fighterData';
import type { Place } from './flights';
import { RaceBadge } from './RaceBadge';
import { ShieldEffect } from './ShieldEffect';
import type { EffectRow } from './SkillHelp';
import { RaidAIUnit } from './unit/RaidAIUnit';

const BONES = { [BecastPos.Bottom]: 'p_s', [BecastPos.Center]: 'center', [BecastPos.Top]: 'p_h' };
/** Default heights if the figure lacks the bones. */
const HEIGHTS = { [BecastPos.Bottom]: 0, [BecastPos.Center]: -67, [BecastPos.Top]: -150 };
const HEAD = -190;
/** Horizontal position of the companion. Further away, the edge of the screen would cut it. */
const SPIRIT = -150;
/** Fights are seen from afar, at a scale of 0.84. */
const NAME_SCALE = 1.2;
const BUFF_ICON = 32;
const ENERGY_MOST = 100;
const FIRES = 90;

/** A fighter: a character with health and energy bars and visible buffs. */
export class Fighter extends MapEntity {
  declare m_Info: FighterData;
  /** Position between attacks. */
  home: Place = { x: 0, y: 0 };
  mAI!: RaidAIUnit;
  readonly buffs = new BuffDisplay(this);
  readonly elf = new ElfForm(this);
  private readonly shield = new ShieldEffect(this);
  private readonly shieldBar = new ProgressBar();
  private readonly energyBar = new ProgressBar();
  private readonly badge = new RaceBadge();
  /** False if the health is shown elsewhere or does not matter. */
  private hasBars = true;
  private fires: FireCount | undefined;
  private own: BattleEntity | undefined;
  /** Incremented at each new animation, so that callbacks of the previous one are ignored. */
  private turn = 0;

  constructor() {
    super();
    for (const [bar, skinName] of [
      [this.shieldBar, 'BlueBarSkin'],
      [this.energyBar, 'GoldBarSkin'],
    ] as const) {
      Object.assign(bar, { skinName, width: 104, height: 10, x: -52, labelFunction: () => '' });
      this.addChild(bar);
    }
    Object.assign(this.hpBar, { width: 112, height: 18, x: -56 });
    this.addChild(this.badge);
  }

  override Init(raid: Raid, data: FighterData): void {
    super.Init(raid, { ...data, scale: 1, nameScale: NAME_SCALE });
    this.home = { x: data.x, y: data.y };
    this.mAI = new RaidAIUnit(this);
    this.mAI.playCurStatusAnim();
    this.addChild(this.buffs.icons);
    this.visible = this.hasBars = true;
    this.shieldBar.visible = this.energyBar.visible = false;
    this.hpBar.skinName = data.side === 1 ? 'JadeBarSkin' : 'RedBarSkin';
    this.badge.visible = this.isPerson;
    if (this.isPerson) this.badge.setData(data);
    if (this.m_Model) this.m_Model.scaleX = this.m_Model.scaleY = data.scale ?? 1;
    if (this.m_Model instanceof BattleRoleEntity) this.m_Model.mHeroBody.spiriteOffset.x = SPIRIT;
    this.placeBars();
  }

  override Dispose(): void {
    this.turn++;
    this.buffs.clear();
    this.fires?.removeFromParent();
    this.shield.clear();
    this.elf.clear();
    super.Dispose();
  }

  get speed(): number {
    return this.mRaid?.GetSpeed() ?? 1;
  }

  get isPerson(): boolean {
    return this.m_Info.type === EntityType.Actor;
  }

  get isPet(): boolean {
    return this.m_Info.type === EntityType.Pet;
  }

  get isBattleBoss(): boolean {
    return BattleCtrl.isBossHeroType(this.m_Info.type);
  }

  get flyLayer(): BattleLayerName {
    return this.isPet ? BattleLayerName.topEffLayer : BattleLayerName.FlyEffLayer;
  }

  // ---- animations

  override play(name: string): void {
    this.turn++;
    super.play(this.elf.nameOf(name));
  }

  /** Changes to another body, or back to the fighter's own. */
  wear(form?: BattleEntity): void {
    if (form) {
      this.own = this.m_Model;
      this.body.addChild(form);
    }
    this.m_Model = form ?? this.own;
    if (this.own) this.own.visible = !form;
    this.current = '';
  }

  /** Plays an animation once. `then` runs only if no other animation has started meanwhile. */
  perform(name: string, then?: () => void): void {
    const turn = ++this.turn;
    void this.playOnce(this.elf.nameOf(name)).then(() => turn === this.turn && then?.());
  }

  /** Adapts the playback speed to the fight. A frozen fighter keeps his pose. */
  updatePace(): void {
    this.animationSpeed = this.mAI.isFrozen ? 0 : this.speed;
  }

  /** Tints the body for a number of frames. */
  flash(color: number, frames: number): void {
    Tween.get(this.body, { override: true })
      .set({ tint: color })
      .wait(BattleCtrl.getBattleTimeByFrame(frames))
      .set({ tint: 0xffffff });
  }

  // ---- points of the body in field coordinates

  private boneOr(name: string, x: number, y: number): Place {
    return this.bone(name) ?? { x: this.x + x, y: this.y + y };
  }

  getBecastGlobalPos(kind = BecastPos.Center): Place {
    const known = kind in HEIGHTS ? kind : BecastPos.Center;
    return this.boneOr(BONES[known], 0, HEIGHTS[known]);
  }

  /** Starting point of projectiles. */
  getFlyOutGlobalPos(): Place {
    return this.boneOr('p_l', 0, -50);
  }

  /** Distance from the fighter to the tip of his weapon. */
  get reach(): number {
    const touch = this.bone('p_wq_touch');
    return touch ? Math.abs(touch.x - this.x) : BattleCtrl.POS_OFFSET.x;
  }

  /** Position of the collected fires. */
  get firePoint(): Place {
    return { x: this.x, y: this.barTop - FIRES };
  }

  get barTop(): number {
    return this.y + this.hpBar.y;
  }

  /** Attaches an effect to the fighter. */
  hang(effect: SkeletonAnimation, kind = BecastPos.Center): void {
    const { x, y } = this.getBecastGlobalPos(kind);
    const scale = GameModules.EntityEffMgr.GetScale(effect.spineFileName);
    const isMirrored = this.m_Info.side === 2 && !BattleCtrl.BuffNotTurnConfig.includes(effect.spineFileName);
    Object.assign(effect, { x: x - this.x, y: y - this.y, scaleX: isMirrored ? -scale : scale, scaleY: scale });
    effect.setTimeScale(this.speed);
  }

  playEffect(file: string, kind = BecastPos.Center, isBelow = false): void {
    const { x, y } = this.getBecastGlobalPos(kind);
    const place = { x: x - this.x, y: y - this.y };
    GameModules.EntityEffMgr.playOnce(file, this, place, this.m_Info.side === 2, 'a_1', isBelow ? 0 : undefined);
  }

  // ---- weapon

  private get weapon(): (WeaponRow & { shenBingdilie?: string }) | undefined {
    const { roleShowData } = this.m_Info;
    return roleShowData && appearanceOf(roleShowData[ShowDataKey.wuqi]);
  }

  /** How the weapon is held. Elves and animals have none. */
  getWuqiType(): WeaponAnimType {
    const isArmed = this.isPerson && !this.elf.isShown;
    return isArmed ? weaponTypeOf(this.m_Info.roleShowData, this.weapon) : WeaponAnimType.none;
  }

  get weaponEffect(): number {
    return this.weapon?.wuqiEffectId ?? 0;
  }

  /** Effects and sound of a hit. The weapon's own ones are used unless the skill defines others. */
  weaponHit(look: EffectRow, isCrit: boolean): { files: readonly string[]; place?: BecastPos; sound?: string } {
    const { weapon } = this;
    const key = isCrit ? 'critSoundEff' : 'soundEff';
    const { files, type } = (weapon && !weapon.wuqiEffectId && weapon.boom) || (look.becastEff ?? {});
    const own = weapon?.wuqiEffectId ? undefined : weapon?.[key];
    return { files: files ?? look.becastEff?.files ?? [], place: type, sound: own || look[key] };
  }

  /** Effect of the ground breaking under a divine weapon. */
  getShenBingDiLieEff(): string {
    return this.weapon?.shenBingdilie || 'sp_skill_shenqi_dilie';
  }

  /** Switches the glow of the weapon on or off. */
  setWeaponLight(isOn: boolean): void {
    if (this.m_Model instanceof BattleRoleEntity) this.m_Model.mHeroBody.isPlayerWuqiEff = isOn;
  }

  // ---- health and energy bars

  /** Moves the bars to the current height of the body, which changes with its form and animations. */
  placeBars(): void {
    const head = this.bone('p_o');
    this.hpBar.y = head ? head.y - this.y - 14 : HEAD;
    this.badge.y = this.hpBar.y;
    this.namePart.y = this.hpBar.y - 4;
    if (this.buffs.icons.parent === this) this.buffs.icons.setPosition({ x: 0, y: this.headTop - BUFF_ICON / 2 });
    this.energyBar.y = this.hpBar.y + 17;
    this.shieldBar.y = this.energyBar.y + 10;
  }

  override HideBloodBar(): void {
    this.hpBar.visible = this.shieldBar.visible = this.energyBar.visible = this.badge.visible = false;
  }

  /** Hides the bars for the whole fight. */
  closeEntityBar(): void {
    this.hasBars = false;
    this.HideBloodBar();
  }

  override SetHpBarValue(hp: number, most: number): void {
    super.SetHpBarValue(hp, most);
    this.hpBar.visible &&= this.hasBars;
    this.badge.visible = this.hpBar.visible && this.isPerson;
  }

  showEnergy(value: number): void {
    this.energyBar.maximum = ENERGY_MOST;
    this.energyBar.value = value;
    this.energyBar.visible = this.hasBars;
  }

  showShield(value: number, most: number): void {
    this.shieldBar.maximum = Math.max(most, value);
    this.shieldBar.value = value;
    this.shieldBar.visible = this.hasBars && value > 0;
    this.shield.show(value > 0);
  }

  /** Updates the number of collected fires. */
  updateHongHaierFire(count: number): void {
    this.fires ??= new FireCount();
    this.fires.y = this.hpBar.y - FIRES;
    this.fires.setCount(count);
    if (count) this.addChild(this.fires);
    else this.fires.removeFromParent();
  }

  strengthenShield(): void {
    this.shield.strengthen();
  }
}
