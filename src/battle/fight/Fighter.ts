import { registry } from '../../core/modules/registry';
import { Group, Image, Label, ProgressBar } from '../../engine';
import type { SkeletonAnimation } from '../../ui/spine';
import type { BattleEntityData } from '../entity/BattleEntityData';
import { MapEntity } from '../entity/MapEntity';
import type { Raid } from '../raid/Raid';
import { RaidAIUnit } from './RaidAIUnit';

/** Where an effect hangs on a fighter. */
export enum BecastPos {
  Bottom = 0,
  Center = 1,
  Top = 2,
}

const HEIGHTS: Record<BecastPos, number> = { [BecastPos.Bottom]: 0, [BecastPos.Center]: -67, [BecastPos.Top]: -150 };
const ICON = 34;
const SMOKE = 0.45;

/** A fighter with what a fight shows of it: health, shield, and what works on it. */
export class Fighter extends MapEntity {
  /** Where it stands between its blows. */
  home = { x: 0, y: 0 };
  unit = new RaidAIUnit(this);
  private readonly shieldBar = new ProgressBar();
  private readonly buffs = new Group();
  private readonly icons = new Map<number, Group>();
  private readonly lasting = new Map<number, SkeletonAnimation>();

  constructor() {
    super();
    Object.assign(this.shieldBar, { skinName: 'BlueBarSkin', width: 100, height: 10, x: -50 });
    this.shieldBar.labelFunction = () => '';
    for (const part of [this.shieldBar, this.buffs]) this.addChild(part);
  }

  override Init(raid: Raid, data: BattleEntityData): void {
    super.Init(raid, data);
    this.home = { x: data.x, y: data.y };
    this.unit = new RaidAIUnit(this);
    this.shieldBar.visible = false;
    this.hpBar.skinName = data.side === 1 ? 'JadeBarSkin' : 'RedBarSkin';
  }

  override Dispose(): void {
    for (const group of [...this.icons.keys()]) this.removeBuff(group);
    super.Dispose();
  }

  showShield(shield: number, most: number): void {
    this.shieldBar.visible = shield > 0;
    this.shieldBar.y = this.hpBar.y + 14;
    this.shieldBar.maximum = Math.max(most, shield);
    this.shieldBar.value = shield;
  }

  /** A point of the body in the space in which the fighter stands. */
  point(kind = BecastPos.Center): { x: number; y: number } {
    return { x: this.x, y: this.y + HEIGHTS[kind] * this.scaleY };
  }

  get barTop(): number {
    return this.y + this.hpBar.y * this.scaleY;
  }

  /** Plays an effect on the body once. */
  effect(name: string, kind = BecastPos.Center, animation = 'a_1', size = 1): void {
    const effect = registry.get('SpineHelper')?.createAsyncSpine(name);
    if (!effect) return;
    effect.y = HEIGHTS[kind];
    effect.scaleX = this.m_Info.side === 1 ? -size : size;
    effect.scaleY = size;
    this.addChildAt(effect, kind === BecastPos.Bottom ? 0 : this.numChildren);
    void effect
      .setAnimation(0, animation, false)
      ?.waitPlayEnd()
      .then(() => effect.removeFromParent());
  }

  smoke(): void {
    this.effect('sp_skill_yanwu_1', BecastPos.Bottom, 'a_1', SMOKE);
  }

  // ---- what works on it

  /** The small picture of a buff, and the effect that stays as long as the buff. */
  showBuff(group: number, count: number, icon?: string, effect?: string): void {
    if (icon && !this.icons.has(group)) this.icons.set(group, this.addIcon(icon));
    const label = this.icons.get(group)?.getChildAt(1) as Label | undefined;
    if (label) label.text = count > 1 ? String(count) : '';
    if (effect && !this.lasting.has(group)) {
      const figure = registry.get('SpineHelper')?.createAsyncSpine(effect);
      if (figure) {
        this.lasting.set(group, figure);
        this.addChild(figure);
        figure.setAnimation(0, 'a_1', true);
      }
    }
    this.arrangeIcons();
  }

  private addIcon(source: string): Group {
    const icon = new Group();
    const picture = new Image(source);
    Object.assign(picture, { width: ICON, height: ICON });
    const count = new Label();
    Object.assign(count, { size: 16, stroke: 2, strokeColor: 0x2f2a24, x: 16, y: 16, wordWrap: false });
    icon.addChild(picture);
    icon.addChild(count);
    this.buffs.addChild(icon);
    return icon;
  }

  removeBuff(group: number): void {
    this.icons.get(group)?.removeFromParent();
    this.icons.delete(group);
    this.lasting.get(group)?.removeFromParent();
    this.lasting.delete(group);
    this.arrangeIcons();
  }

  private arrangeIcons(): void {
    const icons = [...this.icons.values()];
    this.buffs.y = this.hpBar.y - ICON - 4;
    this.buffs.x = (-icons.length * (ICON + 2)) / 2;
    for (const [i, icon] of icons.entries()) icon.x = i * (ICON + 2);
  }
}
