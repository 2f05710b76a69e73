/*
 * Lists the explanation of each attribute that the player has unlocked. It reuses the filter and
 * order of `ShowTotalAttrView.GetAttrList`, so both windows agree on which attributes count as
 * unlocked.
 */
import { GameModules } from '../../../core/modules/GameModules';
import { text } from '../../../core/text/words';
import { BaseEuiView } from '../../../core/view/BaseEuiView';
import { ItemRenderer } from '../../../core/view/ItemRenderer';
import type { AttrRow } from '../../rows';
import { ShowTotalAttrView } from './ShowTotalAttrView';

/**
 * The order here is the order in the list; priority sorts only within a category.
 */
const CATEGORIES = [1, 2, 3, 4, 5];

export interface HeroInfoAttrDetailView extends HeroInfoAttrDetailViewSkin {}
/** Explains the attributes that the player has unlocked. */
export class HeroInfoAttrDetailView extends BaseEuiView {
  protected override initUI(): void {
    this.popAniTarget = this.commonWin;
  }

  protected override OnOpen(): void {
    // The values can be empty because only the ids are used. They don't affect which attributes
    // are returned.
    const ids = CATEGORIES.flatMap((category) => ShowTotalAttrView.GetAttrList({}, category)).map(({ id }) => id);
    // Drops attributes without a description, which would have nothing to explain.
    this.list.updateData(ids.map((id) => GameModules.Config.AttrConfig?.[id]).filter((row) => row?.desc));
  }
}

export interface HeroInfoAttrDetailItem extends HeroInfoAttrDetailItemSkin {}
/** An attribute with its explanation. */
export class HeroInfoAttrDetailItem extends ItemRenderer<AttrRow> {
  protected override dataChanged(): void {
    this.nameLabel.text = text(this.data.name);
    this.descLabel.text = text(this.data.desc);
  }
}
