import { BaseSystem } from '../../core/modules/BaseSystem';
import { GameModules } from '../../core/modules/GameModules';
import type { Container } from '../../engine';
import { type SkeletonAnimation, SpineHelper } from '../../ui/spine';
import { BecastPos } from '../idle/attackRows';
import { BattleLayerName, type BattleView } from '../show/BattleView';
import { BattleCtrl } from './BattleCtrl';
import { buffRow } from './buffRows';
import type { Fighter } from './Fighter';
import { type Place, send } from './flights';
import type { EffectRow } from './SkillHelp';

/** Scale of effects relative to the fighters. */
const SCALE = 0.62;

/** Plays the effects of skills and buffs at the speed of the fight. */
export class EntityEffMgr extends BaseSystem {
  private get view(): BattleView | undefined {
    return GameModules.RaidMgr.mBattleRaid?.view;
  }

  GetScale(_name: string): number {
    return SCALE;
  }

  /** Creates an effect without starting it. Effects of the right side are mirrored. */
  private create(file: string, isMirrored: boolean): SkeletonAnimation | null {
    const effect = SpineHelper.createAsyncSpine(file);
    if (!effect) return null;
    const scale = this.GetScale(file);
    Object.assign(effect, { scaleX: isMirrored ? -scale : scale, scaleY: scale });
    effect.setTimeScale(GameModules.RaidMgr.mBattleRaid?.GetSpeed() ?? 1);
    return effect;
  }

  /** Plays an effect once and removes it. */
  playOnce(
    file: string,
    parent: Container,
    { x, y }: Place,
    isMirrored = false,
    animation = 'a_1',
    index = parent.numChildren,
  ): void {
    const effect = this.create(file, isMirrored);
    if (!effect) return;
    Object.assign(effect, { x, y });
    parent.addChildAt(effect, index);
    void effect
      .setAnimation(0, animation, false)
      .waitPlayEnd()
      .then(() => effect.removeFromParent());
  }

  // ---- hits

  /** Plays the effects of a hit, on the target and on the ground. */
  PlayBecastEff(
    files: readonly string[],
    animation: string,
    target: Fighter,
    place: BecastPos = BecastPos.Center,
    before = 0,
  ): void {
    const { x, y } = target.getBecastGlobalPos(place);
    const layers = [BattleLayerName.middleEffLayer, BattleLayerName.bottomEffEffLayer];
    for (const [i, layer] of layers.entries()) {
      const parent = this.view?.getLayerByName(layer);
      if (files[i] && parent)
        this.playOnce(files[i], parent, { x: x + before, y }, target.m_Info.side !== 2, animation);
    }
  }

  /** Plays the dust behind a fighter who starts running. */
  PlaySmoke(fighter: Fighter, isCrit: boolean): void {
    const { parent, x, y } = fighter;
    const ground = this.view?.getLayerByName(BattleLayerName.bottomEffEffLayer);
    const isMirrored = fighter.m_Info.side === 2;
    if (!parent || !ground) return;
    this.playOnce(isCrit ? 'sp_skill_yanwu_2_1' : 'sp_skill_yanwu_1', parent, { x, y }, isMirrored);
    if (isCrit) this.playOnce('sp_skill_yanwu_2_2', ground, { x, y }, isMirrored);
  }

  /** Plays an effect in front of a body, and one behind it. */
  CreateMagicEff(files: readonly string[], place: BecastPos, fighter: Fighter): void {
    for (const [i, file] of files.slice(0, 2).entries()) fighter.playEffect(file, place, i === 1);
  }

  /** Plays an effect over the whole field or half of it. */
  PlayGlobalEffByPos(file: string, { x, y }: Place, side: number): void {
    const parent = this.view?.getLayerByName(BattleLayerName.topEffLayer);
    if (parent) this.playOnce(file, parent, { x, y }, side !== 1);
  }

  /** Creates a projectile from one fighter to another. */
  CreateFlyEff({ flyImg }: EffectRow, caster: Fighter, target: Fighter): void {
    if (flyImg) this.fly(flyImg, caster.getFlyOutGlobalPos(), target, caster);
  }

  fly(row: NonNullable<EffectRow['flyImg']>, from: Place, target: Fighter, caster: Fighter): void {
    const layer = this.view?.getLayerByName(caster.flyLayer);
    const effect = row.file && layer && this.create(row.file, false);
    if (!effect) return;
    Object.assign(effect, { x: from.x, y: from.y });
    layer.addChild(effect);
    send({
      effect,
      from,
      to: target.getBecastGlobalPos(row.tType),
      row,
      time: BattleCtrl.getBattleTimeByFrame(row.flyTime ?? 0),
    });
  }

  // ---- buffs

  /** Further stacks of a buff play its effects again, except the lasting ones. */
  addBuffEff(fighter: Fighter, id: number, isFirst: boolean): void {
    const { group = 0, effPos, hitEffs = [], lastEffs = [], lastBottomEff } = buffRow(id) ?? {};
    this.CreateMagicEff(hitEffs, effPos ?? BecastPos.Center, fighter);
    if (!isFirst) return;
    for (const [i, file] of lastEffs.slice(0, 2).entries()) fighter.buffs.addLasting(group, file, effPos, i === 1);
    if (lastBottomEff) fighter.buffs.addLasting(group, lastBottomEff, BecastPos.Bottom, true);
  }

  PlayRemoveBuffEff(fighter: Fighter, id: number): void {
    const { endEff, effPos } = buffRow(id) ?? {};
    if (endEff) fighter.playEffect(endEff, effPos);
  }

  PlayBuffEffectEff(fighter: Fighter, id: number): void {
    const { effectEffs = [], effPos } = buffRow(id) ?? {};
    this.CreateMagicEff(effectEffs, effPos ?? BecastPos.Center, fighter);
  }
}
