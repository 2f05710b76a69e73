import { GameModules } from '../../../../core/modules/GameModules';
import { text } from '../../../../core/text/words';
import { ItemRenderer } from '../../../../core/view/ItemRenderer';
import { openWindow } from '../../../../ui/windows';
import { TeamFightEquipItemType } from '../../run/rules';

const LEVEL = 30020021; // {0}级
const WHITE = 0xffffff;
/** Tints of heroes that cannot be selected. */
const [AWAY, DIM, GREY] = [0x595959, 0x757575, 0x939393];

/** Data of an elf's card in team fights. */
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
/** The card of an elf in team fights. */
export class TeamFightHeroIcon<Data extends HeroIconData = HeroIconData> extends ItemRenderer<Data> {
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

  /** Hides the card during a drag. */
  showContent(isShown: boolean): void {
    this.content.visible = isShown;
    this.emptyImg.visible = !isShown;
  }

  /** Highlights the card that would be swapped with the dragged one. */
  showSwapSelected(isChosen: boolean): void {
    this.tint = isChosen ? 0x91f4d6 : WHITE;
  }
}

export enum TeamFightBagPanelStateType {
  /** Not owned. */
  lock = 0,
  inBattle = 1,
  normal = 2,
}

interface BagData extends HeroIconData {
  state: TeamFightBagPanelStateType;
  canDrag?: boolean;
  quality?: number;
}

/** Opens the elf's abilities in team fights. */
const showInfo = (id: number, level: number, star: number): boolean =>
  openWindow('TeamFightHeroInfoPanel', [id], 0, true, level, star);

/** Card of an elf that can be added to a line-up. */
export class TeamFightBagPanelElfHeroIcon extends TeamFightHeroIcon<BagData> {
  protected override childrenCreated(): void {
    this.addClickEvent(() => showInfo(this.data.id, 0, this.data.star));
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

/** Card in a line-up. */
export class TeamFightBagPanelHeroCell extends TeamFightHeroIcon<BagData> {
  protected override childrenCreated(): void {
    this.addClickEvent(() => {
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
  /** Level in this run. */
  level: number;
  index: number;
  /** On the board. */
  isSet: boolean;
  quality: number;
}

/** Card of an available hero below the board. */
export class TeamFightBattlePanelHeroCell extends TeamFightHeroIcon<BenchData> {
  protected override childrenCreated(): void {
    this.addClickEvent(() => showInfo(this.data.id, this.data.level, this.data.star));
  }

  protected override dataChanged(): void {
    super.dataChanged();
    const { isSet, level } = this.data;
    this.equipedGroup.visible = isSet;
    this.content.tint = isSet ? AWAY : WHITE;
    this.stageImg.source = `ylshop_bm_star_${level}`;
  }
}

/** Card of a hero in the description of a race. */
export class TeamFightRaceTipElfHeroIcon extends TeamFightHeroIcon<HeroIconData & { isActive: boolean }> {
  constructor() {
    super();
    // No text below the picture.
    this.height = 108;
  }

  protected override dataChanged(): void {
    super.dataChanged();
    this.tint = this.data.isActive ? WHITE : AWAY;
  }
}
