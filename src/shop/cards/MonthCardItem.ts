/*
 * Draws a privilege card as a banner that leads to its page in the gift window. The card id picks
 * a row of BANNERS, which supplies the picture, the description and the page, while the shop and
 * unlock models decide the label.
 */
import { GameModules } from '../../core/modules/GameModules';
import { registry } from '../../core/modules/registry';
import { TextFlowUtils } from '../../core/text/TextFlowUtils';
import { text } from '../../core/text/words';
import { ItemRenderer } from '../../core/view/ItemRenderer';
import { openWindow } from '../../ui/windows';
import { Card } from '../shop/rows';
import { SuperGiftMainView } from './SuperGiftMainView';

const BUY = 30033516; // 前往查看
/**
 * The page name must be a registered class and also the className of a tab in SuperGiftMainView,
 * or a tap opens nothing. A new card needs a row here, since dataChanged unpacks it without a
 * check.
 */
const BANNERS: Record<number, readonly [picture: string, text: number, page: string]> = {
  [Card.Month]: ['chat_banner_yueka', 30033514, 'MonthCard'], // 月卡：三十天灵玉不断
  [Card.Lifetime]: ['chat_banner_zhongshenka', 30033515, 'LifetimeCard'], // 终身卡：一次购买，永久有效
  [Card.Mine]: ['chat_banner_sdcyka', 30033554, 'MineCard'], // 灵矿卡：矿脉宝箱尽归你
  [Card.Fishing]: ['chat_banner_diaoyuka', 30033561, 'FishingCard'], // 垂钓卡：稳坐钓鱼台
  [Card.Land]: ['chat_banner_lintianyueka', 30033738, 'LandCard'], // 灵田卡：坐等丰收
};

export interface MonthCardItem extends MonthCardItemSkin {}
/** A shared privilege card. */
export class MonthCardItem extends ItemRenderer<{ id: Card }> {
  protected override childrenCreated(): void {
    super.childrenCreated();
    this.buyGroup.addClickEvent(this.openCard, this);
  }

  protected override dataChanged(): void {
    const { id } = this.data;
    const { ShopModel: shop, UnlockSystem: unlocks } = GameModules;
    const [picture, about] = BANNERS[id];
    this.cardBg.source = picture;
    this.cardDesc.text = text(about);
    // A locked card shows its unlock conditions in place of the invitation to look.
    const label = shop.checkUnlockByShopId(id)
      ? text(BUY)
      : unlocks.getConditionsTip(shop.getUnlockConditionsByShopId(id));
    this.buyLab.textFlow = TextFlowUtils.generateTextFlow(label);
  }

  private openCard(): void {
    const page = registry.find(BANNERS[this.data.id][2]);
    // The tap makes its own check, so a banner whose tab is hidden does not open the window on
    // another page.
    if (SuperGiftMainView.checkTabViewShow(page)) openWindow(SuperGiftMainView, page);
  }
}
