import { GameModules } from '../../../core/modules/GameModules';
import { UIUtils } from '../../../core/ui/UIUtils';
import { ItemRenderer } from '../../../core/view/ItemRenderer';
import { openWindow } from '../../../ui/windows';
import { formationBonuses, levelWith } from '../heroes';
import type { FormationSkills, LineupHero } from '../messages';
import { formationBuffs } from './rules';

export enum DoubleTowerBagHeroCellStateType {
  /** The player does not own the hero. */
  lock = 0,
  /** The hero is in the line-up. */
  inBattle = 1,
  normal = 2,
}
const { lock, inBattle, normal } = DoubleTowerBagHeroCellStateType;
const [WHITE, GREY, CHOSEN] = [0xffffff, 0x7e7b7b, 0x91f4d6];

export interface BagHero {
  /** 0 for an empty place. */
  id: number;
  quality?: number;
  state: DoubleTowerBagHeroCellStateType;
  canDrag?: boolean;
  /** The card is in the list of heroes, not in the line-up. */
  haveList?: boolean;
  /** The displayed level. By default, that of the player's hero. */
  lv?: number;
}

export interface DoubleTowerBagHeroCell extends DoubleTowerBagHeroCellSkin {}
/** A hero in a line-up or in the list of heroes. A tap opens his details. */
export class DoubleTowerBagHeroCell extends ItemRenderer<BagHero> {
  protected override childrenCreated(): void {
    super.childrenCreated();
    this.addClickEvent(() => {
      if (this.data?.id > 0) openWindow('ValhallaDetailView', this.data.id, false);
    });
  }

  protected override dataChanged(): void {
    this.showSwapSelected(false);
    const { id, state, lv } = this.data ?? { id: 0 };
    const model = GameModules.DoubleTowerModel;
    const isKnown = !!GameModules.Config.DoubleTowerHeroConfig?.[id];
    this.content.visible = isKnown;
    if (!isKnown) return;
    this.face.tint = state === normal ? WHITE : GREY;
    this.lockImg.visible = state === lock;
    this.equipedGroup.visible = state === inBattle;
    this.face.data = { id, curLv: lv || model.GetHeroLevel(id) };
    UIUtils.ShowRedPoint(this.content, state !== lock && !lv && model.isHeroRedTipById(id));
  }

  /** Hides the card while it is dragged. */
  showContent(isShown: boolean): void {
    this.content.visible = isShown && this.data?.id > 0;
  }

  /** Marks the place that a dragged card would take. */
  showSwapSelected(isSelected: boolean): void {
    this.tint = isSelected ? CHOSEN : WHITE;
  }
}

export interface DoubleTowerOccupationTab extends DoubleTowerOccupationTabSkin {}
/** Filters heroes by occupation; 0 shows all. */
export class DoubleTowerOccupationTab extends ItemRenderer<number> {
  protected override dataChanged(): void {
    this.allLab.visible = !this.data;
    this.jobImg.source = this.data ? `doubleTower_bm_jobTab_${this.data}_2` : '';
    this.chosenImg.source = this.data ? `doubleTower_bm_jobTab_${this.data}_1` : '';
  }
}

export interface CommonCard {
  heroInfo: LineupHero;
  /** Skill levels of the owner's formation boards. */
  formationSkill?: FormationSkills;
}

/** A hero of another player. A tap opens his details. */
export class DoubleTowerCommonCardCell extends ItemRenderer<CommonCard> {
  protected override childrenCreated(): void {
    super.childrenCreated();
    this.addClickEvent(() => {
      const { heroInfo, formationSkill } = this.data ?? {};
      if (heroInfo && heroInfo.id > 0)
        openWindow('ValhallaOtherPlayerDetailView', heroInfo.id, heroInfo.level, formationSkill);
    });
  }

  protected override dataChanged(): void {
    const { heroInfo, formationSkill } = this.data ?? {};
    const tables = GameModules.Config;
    if (!heroInfo || !tables.DoubleTowerHeroConfig?.[heroInfo.id]) return;
    const bonuses = formationBonuses(tables, formationBuffs(tables, formationSkill));
    this.face.data = { id: heroInfo.id, curLv: levelWith(tables, heroInfo.id, heroInfo.level, bonuses) };
  }
}
export interface DoubleTowerCommonCardCell extends DoubleTowerCommonCardCellSkin {}
