import { chain, scale } from '../../../core/effects/chain';
import { System } from '../../../core/ids';
import { GameModules } from '../../../core/modules/GameModules';
import { text } from '../../../core/text/words';
import { BaseEuiView } from '../../../core/view/BaseEuiView';
import { Component, Ease } from '../../../engine';
import type { Stack } from '../../../ui/rows';
import { playOnce } from '../../../ui/spine';
import { QualityUtil } from '../../../ui/values/QualityUtil';
import { nameOf, orbs, pictureOf } from './describe';
import { orbQuality, orbRow, unownedOrb } from './rules';

const STEP = 30035100; // 一阶
/** The number of pictures. Higher levels use the last one. */
const STEPS = 5;

export interface ArtifactOrbSummonQualitySlotItem extends ArtifactOrbSummonQualitySlotItemSkin {}
/** A level of the sky. Higher levels give rarer orbs. */
export class ArtifactOrbSummonQualitySlotItem extends Component {
  setData(level: number): void {
    this.iconImg.source = `sw_zh_bm_dian${Math.min(level, STEPS) + 1}`;
    this.descLab.text = text(STEP + level - 1);
    this.lineImg.visible = level > 1 && this.currentState !== 'paper';
  }

  /** Highlights the current level. */
  setActive(isActive: boolean): void {
    this.iconImg.alpha = this.descLab.alpha = isActive ? 1 : 0.45;
    this.standSp.visible = isActive;
  }

  /** Effect when a result leaves this level. */
  flash(): void {
    void playOnce(this.qualitySp, 'a_2');
    chain(this.iconGroup, [
      [2, scale(1.25)],
      [2, scale(1.3)],
      [2, scale(1), Ease.sineInOut],
    ]);
  }
}

export interface ArtifactOrbSummonSlotItem extends ArtifactOrbSummonSlotItemSkin {}
/** Result of a summon. Rare orbs have an effect. */
export class ArtifactOrbSummonSlotItem extends Component {
  setData(thing: Stack): void {
    this.itemIcon.data = { ...thing, countAlwaysShow: thing.count > 1 };
  }

  shine(): void {
    this.fullSp.visible = true;
  }

  /** Collects light before the card is shown. */
  fullCardAnim(): void {
    void playOnce(this.chargeSp).then(() => this.shine());
  }
}

export interface ArtifactOrbSummonShowPanel extends ArtifactOrbSummonShowPanelSkin {}
/** Shows a rare orb that the player has summoned for the first time. */
export class ArtifactOrbSummonShowPanel extends BaseEuiView {
  static override IS_FULL = true;
  static override VIEW_POP_ANIMATION_SHOW = false;

  static override openCheck = (showTip: unknown = true): boolean =>
    GameModules.UnlockSystem.isSystemUnlockTip(System.Orbs, showTip !== false);

  protected override initUI(): void {
    this._AddClick(this.closeBtn, this.CloseSelf);
    this._AddClick(this.skyImg, this.CloseSelf);
  }

  protected override OnOpen(id: number): void {
    const orb = unownedOrb(id);
    this.orbImg.source = pictureOf(orb);
    this.nameLab.text = nameOf(orb);
    QualityUtil.setLabelQualityStyle(this.nameLab, orbQuality(GameModules.Config, id));
    this.typeLab.text = orbs().getpreTypeNameByType(orbRow(GameModules.Config, id)?.preType ?? 0);
    chain(this.orbGroup, [
      [0, scale(0.3)],
      [8, scale(1.15), Ease.cubicOut],
      [4, scale(1), Ease.sineInOut],
    ]);
  }
}
