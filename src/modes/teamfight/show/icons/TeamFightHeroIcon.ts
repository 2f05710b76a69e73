import { GameModules } from '../../../../core/modules/GameModules';
import { text } from '../../../../core/text/words';
import { ItemRenderer } from '../../../../core/view/ItemRenderer';
import { TouchEvent } from '../../../../engine';
import { openWindow } from '../../../../ui/windows';
import { TeamFightEquipItemType } from '../../run/rules';

const [LEVEL, WHITE] = [30020021, 0xffffff];
/** Of those who cannot be chosen now, the darker the less they can. */
const [AWAY, DIM, GREY] = [0x595959, 0x757575, 0x939393];

/** What the card of an elf shows in the fights of teams. */
export interface HeroIconData {
  id: number;
  star: number;
  isAwake?: boolean;
  isEquiped?: boolean;
  showRed?: boolean;
  isShowFee?: boolean;
  notShowName?: boolean;
  notShowLevel?: boolean;
  isShowStage?: boolean;
}

export interface TeamFightHeroIcon extends TeamFightHeroIconSkin {}
/** The card of an elf that fights in a team. */
export class TeamFightHeroIcon<Data extends HeroIconData = HeroIconData> extends ItemRenderer<Data> {
  constructor() {
    super();
    this.skinName = 'TeamFightHeroIconSkin';
  }

  protected override dataChanged(): void {
    const { id, star, isAwake, isEquiped, showRed, isShowFee, notShowName, notShowLevel, isShowStage } = this.data;
    const { Config: tables, TeamFightModel: model } = GameModules;
    const row = tables.ElfConfig?.[id];
    this.raceList.updateData(model?.getLeftTopIcon(id, TeamFightEquipItemType.hero, 1) ?? []);
    this.frame.source = `ui_yl_frame_${row?.quality ?? 4}`;
    this.picture.source = row?.headIcon ?? '';
    this.imgAwake.visible = !!isAwake;
    this.content.tint = isEquiped ? DIM : WHITE;
    this.equipedGroup.visible = !!isEquiped;
    this.nameLab.text = text(tables.AssetsConfig?.[id]?.name ?? 0);
    this.nameGroup.visible = !notShowName;
    this.levelLab.text = text(LEVEL, star);
    this.levelGroup.visible = !notShowLevel;
    this.imgCanLvUp.visible = !!showRed;
    this.feeLab.text = String(tables.TeamFightHeroConfig?.[id]?.[1]?.cost ?? 0);
    this.feeGroup.visible = !!isShowFee;
    this.stageImg.visible = !!isShowStage;
  }

  /** While it is being dragged its place is empty. */
  showContent(isShown: boolean): void {
    this.content.visible = isShown;
    this.emptyImg.visible = !isShown;
  }

  /** It would change places with the one that is being dragged. */
  showSwapSelected(isChosen: boolean): void {
    this.tint = isChosen ? 0x91f4d6 : WHITE;
  }
}

export enum TeamFightBagPanelStateType {
  /** He does not own it. */
  lock = 0,
  inBattle = 1,
  normal = 2,
}

interface BagData extends HeroIconData {
  state: TeamFightBagPanelStateType;
  canDrag?: boolean;
  quality?: number;
}

/** Opens what an elf can do in the fights of teams. */
const showInfo = (id: number, level: number, star: number): boolean =>
  openWindow('TeamFightHeroInfoPanel', [id], 0, true, level, star);

/** One of those whom a line-up can take. */
export class TeamFightBagPanelElfHeroIcon extends TeamFightHeroIcon<BagData> {
  protected override childrenCreated(): void {
    this.addEventListener(TouchEvent.TAP, () => showInfo(this.data.id, 0, this.data.star));
  }

  protected override dataChanged(): void {
    super.dataChanged();
    const { lock, normal, inBattle } = TeamFightBagPanelStateType;
    const { state } = this.data;
    this.content.tint = state === normal ? WHITE : GREY;
    this.lockImg.visible = state === lock;
    this.equipedGroup.visible = state === inBattle;
    this.showSwapSelected(false);
  }
}

/** One of a line-up. */
export class TeamFightBagPanelHeroCell extends TeamFightHeroIcon<BagData> {
  protected override childrenCreated(): void {
    this.addEventListener(TouchEvent.TAP, () => {
      const elf = GameModules.ElfModel.getElfDataById(this.data.id);
      if (elf) showInfo(this.data.id, 0, elf.star);
    });
  }

  protected override dataChanged(): void {
    super.dataChanged();
    this.showSwapSelected(false);
  }
}

export interface BenchData extends HeroIconData {
  uid: number;
  /** How far he has come in this run. */
  level: number;
  index: number;
  /** He stands on the board. */
  isSet: boolean;
  quality: number;
}

/** One of the pack, below the board. */
export class TeamFightBattlePanelHeroCell extends TeamFightHeroIcon<BenchData> {
  protected override childrenCreated(): void {
    this.addEventListener(TouchEvent.TAP, () => showInfo(this.data.id, this.data.level, this.data.star));
  }

  protected override dataChanged(): void {
    super.dataChanged();
    const { isSet, level } = this.data;
    this.equipedGroup.visible = isSet;
    this.content.tint = isSet ? AWAY : WHITE;
    this.stageImg.source = `ylshop_bm_star_${level}`;
  }
}

/** One of a people. */
export class TeamFightRaceTipElfHeroIcon extends TeamFightHeroIcon<HeroIconData & { isActive: boolean }> {
  constructor() {
    super();
    // Nothing stands below the picture.
    this.height = 108;
  }

  protected override dataChanged(): void {
    super.dataChanged();
    this.tint = this.data.isActive ? WHITE : AWAY;
  }
}
