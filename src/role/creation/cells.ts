/*
 * Draws the class cells and gender tabs from the data they are given. A class cell learns of its
 * selection through newly assigned data. A gender tab instead listens for a message carrying the
 * chosen gender, so one dispatch lets both tabs swap their icons.
 */
import { MessageCenter } from '../../core/bus/MessageCenter';
import { ResDataPath } from '../../core/resources/ResDataPath';
import { ItemRenderer } from '../../core/view/ItemRenderer';
import { CirculateItemRenderer } from '../../ui/lists';

export const ROLE_CREATE_GENDER_TAB_UPDATE = 'ROLE_CREATE_GENDER_TAB_UPDATE';

/** A class that can be selected. */
export interface Choice {
  jobType: number;
  isSelect: boolean;
}

export interface RoleCreateTypeCell extends RoleCreateTypeCellSkin {}
export class RoleCreateTypeCell extends CirculateItemRenderer<Choice | null> {
  protected override dataChanged(): void {
    // With null data the cell keeps its last picture.
    if (!this.data) return;
    const { jobType, isSelect } = this.data;
    this.raceImg.source = ResDataPath.getRoleRaceImg(jobType);
    this.baseGroup.scaleX = this.baseGroup.scaleY = isSelect ? 1.3 : 1.1;
    this.isSelected.visible = isSelect;
  }
}

export interface RoleCreateCell extends RoleCreateCellSkin {}
export class RoleCreateCell extends CirculateItemRenderer<{ config: { icon: string; id: number }; isSelect: boolean }> {
  protected override dataChanged(): void {
    // Leaves the layout as well as the display, so that an empty cell takes up no room.
    this.visible = this.includeInLayout = !!this.data;
    if (!this.data) return;
    this.iconImg.source = this.data.config.icon;
    this.selectImg.visible = this.data.isSelect;
    this.raceImg.source = ResDataPath.getRoleRaceImg(this.data.config.id);
  }
}

interface GenderTab {
  gender: number;
  icon: string;
  icon2: string;
  notShow?: boolean;
}

export interface RoleCreateGenderTab extends RoleCreateGenderTabSkin {}
export class RoleCreateGenderTab extends ItemRenderer<GenderTab> {
  protected override dataChanged(): void {
    this.visible = !this.data.notShow;
    // Registered with the tab as context, because show compares the message with the tab's own
    // data.
    MessageCenter.ins().addListener(ROLE_CREATE_GENDER_TAB_UPDATE, this.show as never, this);
    // -1 matches no gender, so an unselected tab starts with icon2.
    this.show(this.selected ? this.data.gender : -1);
  }

  private show(gender: number): void {
    this.image.source = gender === this.data.gender ? this.data.icon : this.data.icon2;
  }
}

/**
 * The position has to equal the gender, because RoleCreateView converts between tab index and
 * gender without a lookup.
 */
export const GENDERS: GenderTab[] = [
  { gender: 0, icon: 'creat_bm_gender_male_1', icon2: 'creat_bm_gender_male_2' },
  { gender: 1, icon: 'creat_bm_gender_female_1', icon2: 'creat_bm_gender_female_2' },
];
