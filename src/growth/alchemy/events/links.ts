import { GameModules } from '../../../core/modules/GameModules';
import { registry } from '../../../core/modules/registry';
import { RedTrees } from '../../../core/red/trees';
import { Util } from '../../../core/util/Util';
import { BaseView } from '../../../core/view/BaseView';
import { Component, parseMarkup } from '../../../engine';
import { classOf, openWindow } from '../../../ui/windows';

// Links of the event pages to other features.

const LAND_CARD = 11_000_012;

export interface AlchemyEventNote extends AlchemyEventNoteSkin {}
/** Description of an event, with an offer for the farm's privilege card. */
export class AlchemyEventNote extends Component {
  protected override childrenCreated(): void {
    super.childrenCreated();
    this.cardBtn.addClickEvent(() => openWindow('SuperGiftMainView', classOf('LandCard') as never));
  }

  set says(says: string) {
    this.tipLab.textFlow = parseMarkup(says);
    Util.setIncludeInLayoutVisible(this.cardBtn, !!GameModules.ShopModel?.checkUnlockByShopId(LAND_CARD));
  }
}

/** A page with a link to the herb festival while it is running. */
export interface HerbalPage extends Pick<AlchemyEventPageSkin, 'grassTasteBtn'> {}
export abstract class HerbalPage extends BaseView {
  protected override initRuleIcons(): void {
    const rule = registry.get('GrassTasteIconRule');
    if (rule) this.addIconRule(this.grassTasteBtn, rule);
  }

  protected override initRedTarget(): void {
    this.bindRedNode(RedTrees.BtnGroupShowRedTree, 'ActivityNewAlchemyGrassTaste', this.grassTasteBtn);
  }
}
