/*
 * Draws one plot of the garden: its name and level, six copies of the plant picture for that
 * level, and one combined unclaimed reward. The window passes the event data to show, which
 * compares the new level with the one displayed before to decide whether the plants bounce. The
 * window also reads and resets this remembered level, so it must change only when the picture
 * does.
 */
import { chain } from '../../core/effects/chain';
import { ResDataPath } from '../../core/resources/ResDataPath';
import { text } from '../../core/text/words';
import { UIUtils } from '../../core/ui/UIUtils';
import { Component, Ease, Image, Tween } from '../../engine';
import { playOnce } from '../../ui/spine';
import { ActivityPlantRewardData } from './ActivityPlantRewardData';
import { shownReward } from './rules';

/** Positions of the plants' feet, back row first. */
const PLACES = [
  [74, 138],
  [164, 134],
  [254, 138],
  [48, 190],
  [164, 194],
  [282, 190],
] as const;
/** The foot of a plant in its picture. */
const FOOT = { anchorOffsetX: 38, anchorOffsetY: 134 };

export interface PlantRewardActivityLandBlock extends PlantRewardActivityLandBlockSkin {}
/** A field with its plants and unclaimed rewards. */
export class PlantRewardActivityLandBlock extends Component {
  /** Displayed level; undefined before the first update. */
  level: number | undefined;

  protected override childrenCreated(): void {
    super.childrenCreated();
    // The anchor lies at the foot, so x and y are where the plant stands, and the scaling in show
    // squashes it against the ground.
    for (const [x, y] of PLACES) this.cropGr.addChild(Object.assign(new Image(), { x, y, ...FOOT }));
    UIUtils.SetClickEffect(this.rewardGr, this.rewardFace, 0.9);
  }

  show(data: ActivityPlantRewardData, land: number): void {
    const level = data.getLandBlockLv(land);
    const rows = data.getLandBlockConfigByType(land);
    const { name, stage } = ActivityPlantRewardData.getBaseConfig() ?? {};
    // Compared before the level is overwritten. The first update after a reset has nothing to
    // compare with, so the plants appear without bouncing.
    const hasGrown = this.level !== undefined && level > this.level;
    this.level = level;
    const most = Math.max(...rows.map((row) => row.level));
    this.nameLab.text = `${text(name?.[land] ?? 0)} ${level}/${most}`;
    this.levelImg.source = stage?.[level] ?? '';
    this.cropGr.visible = level > 0;
    for (const crop of this.cropGr.children as Image[]) {
      crop.source = rows.find((row) => row.level === level)?.res ?? '';
      if (hasGrown)
        chain(crop, [
          [0, { scaleY: 0.5, scaleX: 1.1 }],
          [5, { scaleY: 1.15, scaleX: 0.94 }, Ease.sineOut],
          [4, { scaleY: 1, scaleX: 1 }, Ease.sineInOut],
        ]);
    }
    this.updateRewardGr(data, land);
  }

  private updateRewardGr(data: ActivityPlantRewardData, land: number): void {
    const reward = shownReward(data.openRewards(land));
    this.rewardGr.visible = !!reward;
    if (!reward) return;
    this.rewardImg.source = ResDataPath.GetImgByID(reward.id);
    this.rewardLab.text = String(reward.count);
  }

  /** Shows or hides the hint. Its movement starts on all plots at once and never stops, so that it stays in sync. */
  setTipState(isShown: boolean): void {
    this.tipImg.visible = isShown;
    if (Tween.hasTweens(this.tipImg)) return;
    // The loop ends at the same height at which it starts, so it repeats without a jump.
    this.tipImg.y = 6;
    chain(
      this.tipImg,
      [
        [12, { y: -8 }, Ease.sineInOut],
        [12, { y: 6 }, Ease.sineInOut],
      ],
      true,
    );
  }

  playHit(): void {
    void playOnce(this.hitSp);
  }
}
