/*
 * Moves hero avatars along a bar towards its end and highlights the one that acts or uses a skill.
 * The layer finds icons by uid and turns distances into pixels, while each icon runs its own
 * tweens. The first updateRunway after a reset creates the icons, taking them from the pool where
 * it can; later calls only move them. Removed icons return to the pool.
 */
import { GameModules } from '../../../../core/modules/GameModules';
import { Component, Ease, Tween } from '../../../../engine';
import { playOnce } from '../../../../ui/spine';
import type { RunwayRecord } from '../../fight/steps';
import { soon } from '../pace';

const RUN = 300;
const [NORMAL, FIRST] = [0.8, 1];
/** z-index of the acting hero, above all others. */
const IN_FRONT = 10_000;

export interface TeamFightRunwayIcon extends TeamFightRunwayIconSkin {}
/** A hero's avatar on the action bar. */
export class TeamFightRunwayIcon extends Component {
  init(id: number, level: number, isSelf: boolean): void {
    Tween.removeTweens(this);
    const row = GameModules.Config.TeamFightHeroConfig?.[id]?.[level];
    // The picture for this level comes first; without one the elf's head icon is used, then none.
    this.head.source = row?.iconRes2 || GameModules.Config.ElfConfig?.[id]?.headIcon || '';
    this.holder.source = `autochess_bm_runner_${isSelf ? 'g' : 'r'}`;
    Object.assign(this, { x: 0, alpha: 1, visible: true, scaleX: NORMAL, scaleY: NORMAL, zIndex: 0 });
    this.actionImg.visible = this.actionSp.visible = this.actionSp_2.visible = false;
  }

  runway(x: number, isGoal: boolean): void {
    const scale = isGoal ? FIRST : NORMAL;
    // Icons further along cover those behind. Positions within the bar stay below IN_FRONT: a
    // target of 269 gives 269, while the goal at 538 gives 10538. The order takes effect when the
    // layer sorts its children.
    this.zIndex = Math.floor(x) + (isGoal ? IN_FRONT : 0);
    this.actionImg.visible = this.actionSp.visible = this.actionSp_2.visible = false;
    Tween.get(this, { override: true })
      .to({ x, scaleX: scale, scaleY: scale }, soon(RUN))
      .call(() => isGoal && this.shine());
  }

  /** Highlights the hero whose turn it is. */
  shine(): void {
    this.actionImg.visible = true;
    this.actionImg.source = 'autochess_txt_chuji_w';
    void playOnce(this.actionSp);
  }

  /** Highlights a hero who uses his skill. */
  blaze(): void {
    this.zIndex = IN_FRONT;
    this.actionSp_2.visible = true;
    this.actionSp_2.setAnimation(0, 'a_1', true);
    Tween.get(this, { override: true }).to({ scaleX: 1.25, scaleY: 1.25 }, soon(150), Ease.backOut);
  }
}

export interface TeamFightRunwayLayer extends TeamFightRunwayLayerSkin {}
/** Action bar: avatars move towards the end, and the first one to arrive acts. */
export class TeamFightRunwayLayer extends Component {
  readonly DisWidth = 538;
  _isInit = false;
  private readonly _iconMap = new Map<number, TeamFightRunwayIcon>();
  private readonly _maxEnergyIconMap = new Map<number, TeamFightRunwayIcon>();
  private readonly _iconPool: TeamFightRunwayIcon[] = [];

  /** Removes all avatars before the next fight. */
  reset(): void {
    for (const icon of [...this._iconMap.values()]) this.release(icon);
    this._iconMap.clear();
    this._maxEnergyIconMap.clear();
    this._isInit = false;
  }

  private release(icon: TeamFightRunwayIcon): void {
    Tween.removeTweens(icon);
    icon.removeFromParent();
    this._iconPool.push(icon);
  }

  /**
   * A uid missing from the first records gets no icon until the next reset.
   */
  updateRunway(records: readonly RunwayRecord[]): void {
    if (!this._isInit) {
      this.reset();
      this._isInit = true;
      for (const { uid, id, lv, isSelf } of records) {
        const icon = this._iconPool.pop() ?? new TeamFightRunwayIcon();
        this.iconGr.addChild(icon);
        icon.init(id, lv, isSelf);
        this._iconMap.set(uid, icon);
      }
    }
    // A missing or zero length becomes 1, which avoids a division by zero. With a length of 1000,
    // a distance of 500 lands at 269 px, half of DisWidth.
    const length = GameModules.Config.TeamFightBaseConfig?.speedBarLength || 1;
    for (const { uid, targetDis, isGoal } of records)
      this._iconMap.get(uid)?.runway((targetDis / length) * this.DisWidth, isGoal);
    this.iconGr.sortChildren();
  }

  maxEnergy({ uid }: Pick<RunwayRecord, 'uid'>): void {
    const icon = this._iconMap.get(uid);
    if (!icon) return;
    this._maxEnergyIconMap.set(uid, icon);
    icon.blaze();
    this.iconGr.sortChildren();
  }

  maxEnergyFin(uid: number): void {
    const icon = this._maxEnergyIconMap.get(uid);
    this._maxEnergyIconMap.delete(uid);
    // Running to its own x keeps the icon in place but undoes blaze: scale, z-index and skill
    // effect go back to normal.
    icon?.runway(icon.x, false);
    this.iconGr.sortChildren();
  }

  /** Moves the avatar back to the start after its turn. */
  gobackStart(uid: number): void {
    this._iconMap.get(uid)?.runway(0, false);
    this.iconGr.sortChildren();
  }

  die(uid: number): void {
    const icon = this._iconMap.get(uid);
    if (!icon) return;
    // The icon leaves the maps before it fades, so later moves cannot replace the fading tween and
    // its final release, and a reset in the meantime cannot put the icon into the pool a second
    // time.
    this._iconMap.delete(uid);
    this._maxEnergyIconMap.delete(uid);
    Tween.get(icon, { override: true })
      .to({ alpha: 0, scaleX: 0.3, scaleY: 0.3 }, soon(RUN))
      .call(() => this.release(icon));
  }
}
