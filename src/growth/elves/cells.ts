import { GameModules } from '../../core/modules/GameModules';
import { text } from '../../core/text/words';
import { Util } from '../../core/util/Util';
import { ItemRenderer } from '../../core/view/ItemRenderer';
import { Ease, Tween } from '../../engine';
import { NamedTile, type NamedTileLook } from '../../ui/tiles';
import { QualityUtil } from '../../ui/values/QualityUtil';
import { jobIcon, jobName, nameOf, raceIcon } from './describe';
import { qualityOf, rowOf } from './rules';

/** Display data of an elf's card or head. */
export interface ElfLook {
  id: number;
  /** Negative or undefined hides the stars. */
  star?: number;
  isAwake?: boolean;
  /** In the line-up. */
  isEquiped?: boolean;
  showRed?: boolean;
  /** Shown instead of the name, for results. They are not darkened. */
  note?: string;
  notShowLocation?: boolean;
  notShowName?: boolean;
  /** Shows the price in team fights instead of the stars. */
  isShowFee?: boolean;
}

const LEVEL = 30020021; // {0}级
/** Tints of available elves, and of those in the line-up. */
const [PLAIN, AWAY] = [0xffffff, 0x757575];
/** Colour of a job's tag by the quality of the elf. */
const TAGS: Record<number, number> = { 4: 0x6c50a1, 6: 0xc47437, 7: 0xcc4f4f };

/** Durations in ms of a card's entrance animation. */
const [GROWS, SETTLES] = [300, 130];
/** Distance of the jobs from the lower edge of a card. */
const [ABOVE_NAME, ABOVE_STARS] = [41, 62];

export interface ElfLoctionItem extends ElfLoctionItemSkin {}
/** Tag with the icon and name of a job. */
export class ElfLoctionItem extends ItemRenderer<{ quality: number; location: number }> {
  protected override dataChanged(): void {
    const { quality, location } = this.data;
    this.imgBg.tint = TAGS[quality] ?? AWAY;
    this.imgIcon.source = `${jobIcon(location)}_s`;
    this.lab.text = jobName(location);
  }
}

/** Fills the parts that the cards and the round heads of elves have in common. */
function showElf(cell: ElfHeroIcon | ElfHeroCell, { id, star = -1, isAwake, isEquiped, showRed, note }: ElfLook): void {
  cell.raceImg.source = raceIcon(id);
  cell.content.tint = isEquiped && !note ? AWAY : PLAIN;
  cell.starRow.star = Math.max(0, star);
  cell.starRow.visible = star >= 0;
  cell.levelLab.text = star >= 0 ? text(LEVEL, star) : '';
  cell.awakeGroup.visible = !!isAwake;
  cell.equipedGroup.visible = !!isEquiped;
  cell.redPoint.visible = !!showRed;
  cell.nameLab.text = note ?? nameOf(id);
  QualityUtil.setLabelQualityStyle(cell.nameLab, qualityOf(GameModules.Config, id));
}

export interface ElfHeroCell extends ElfHeroCellSkin {}
/** The round head of an elf. */
export class ElfHeroCell extends ItemRenderer<ElfLook> {
  protected override dataChanged(): void {
    const { id, notShowName } = this.data;
    const { Config: tables } = GameModules;
    this.frame.source = `ui_yl_frame_${qualityOf(tables, id)}`;
    this.picture.source = rowOf(tables, id)?.headIcon ?? '';
    showElf(this, this.data);
    this.nameLab.visible = !notShowName;
  }
}

export interface ElfHeroIcon extends ElfHeroIconSkin {}
/** The card of an elf. */
export class ElfHeroIcon extends ItemRenderer<ElfLook> {
  protected override dataChanged(): void {
    const { id, star = -1, notShowLocation, isShowFee } = this.data;
    const { ElfModel: model, Config: tables } = GameModules;
    const [row, quality] = [rowOf(tables, id), qualityOf(tables, id)];
    this.frame.source = `yaoling_bm_cardquality_${quality}`;
    this.picture.source = row?.icon ?? '';
    showElf(this, this.data);
    const jobs = notShowLocation ? [] : (row?.jobs ?? []);
    this.jobList.updateData(jobs.map((location) => ({ quality, location })));
    const cost = isShowFee ? (tables.TeamFightHeroConfig?.[id]?.[1]?.cost ?? 0) : 0;
    this.feeList.updateData(model.CreateElfFeeDataList(cost).map(({ res }) => res));
    if (isShowFee) this.starRow.visible = false;
    this.starBg.visible = star >= 0 || !!isShowFee;
    this.jobList.bottom = this.starBg.visible ? ABOVE_STARS : ABOVE_NAME;
  }

  setGray(isGray: boolean): void {
    Util.setGray(this.content, isGray);
  }

  /** Prepares the entrance animation, for lists that show their cells one by one. */
  initAni(): void {
    this.groupAll.scaleX = this.groupAll.scaleY = 0;
  }

  startAni(done?: () => void): void {
    const to = (scale: number) => ({ scaleX: scale, scaleY: scale });
    Tween.get(this.groupAll, { override: true })
      .to(to(1.2), GROWS, Ease.sineOut)
      .to(to(1), SETTLES, Ease.sineIn)
      .call(() => done?.());
  }
}

/** Tile of an elf kind, with its name. */
export class ElfKindTile extends NamedTile<{ id: number }> {
  protected override look({ id }: { id: number }): NamedTileLook {
    return { id, element: raceIcon(id) };
  }
}
