/*
 * Shows one usable item with its count and cooldown, and turns a tap into a request to use it.
 * `dataChanged` draws the item; a tap goes through a chain of refusals in which the first match
 * wins, and only then asks the player. The cooldown is not stored as a state but compared with the
 * server clock each time, so drawing and tapping follow the same rule.
 */
import { GameModules } from '../../../core/modules/GameModules';
import { ResDataPath } from '../../../core/resources/ResDataPath';
import { text, tip } from '../../../core/text/words';
import { setGray } from '../../../core/ui/looks';
import { UIUtils } from '../../../core/ui/UIUtils';
import { ItemRenderer } from '../../../core/view/ItemRenderer';
import { GameServer } from '../../../net/clock/GameServer';
import { askInTurn } from '../../../ui/popups/warn/questions';
import { CountDownLabel } from '../../../ui/progress';
import { CommonBuyItemPanel } from '../../../ui/trade';
import { QualityUtil } from '../../../ui/values';
import { isOnSale } from '../entrance/enter';

enum Words {
  None = 30104097, // 物品不足
  Cooling = 30104098, // 物品还在冷却
  Active = 30104099, // 效果还在持续
  Healthy = 30104102, // 生命已满
}
const HEALING = 313;

interface BagItem {
  id: number;
  count: number;
  /** End of the cooldown in seconds. */
  time?: number;
}

export interface CrossRivalBattleItem extends CrossRivalBattleItemSkin {}
/** An item that can be used on the map. A tap uses it, or opens the shop if there is none. */
export class CrossRivalBattleItem extends ItemRenderer<BagItem> {
  protected override childrenCreated(): void {
    super.childrenCreated();
    UIUtils.SetClickEffect(this, this.itemGroup, 0.45, 0.5);
    this.addClickEvent(this.onTouchTap, this);
  }

  protected override dataChanged(): void {
    const { id, count } = this.data;
    this.nameLab.text = ResDataPath.GetItemNameById(id);
    this.iconImg.source = ResDataPath.GetImgByID(id);
    this.frameImg.source = QualityUtil.getItemQualityFrameBg(QualityUtil.getItemQualityById(id));
    this.countLab.visible = count > 0;
    this.countLab.text = String(count);
    // An item with count 0 looks disabled but still reacts to taps, which is how its shop is
    // reached.
    setGray(this.itemGroup, count <= 0);
    this.itemMask.visible = this.timeLab.visible = this.isCooling;
    if (!this.isCooling) return;
    this.timeLab.SetEndTime(this.data.time ?? 0, CountDownLabel.TIMETEXT_TYPE_ONLYSS);
    // Uncovers the item when the countdown ends, without waiting for new data.
    this.timeLab.SetCallbackFunc(() => {
      this.itemMask.visible = this.timeLab.visible = false;
    });
  }

  /**
   * `time` is in seconds and the clock in milliseconds: 1700 is compared as 1700000. Without a
   * `time` the value is 0, and the item is not cooling.
   */
  private get isCooling(): boolean {
    return 1000 * (this.data.time ?? 0) > GameServer.serverTimeMilli;
  }

  private onTouchTap(): void {
    const { id, count } = this.data;
    const row = GameModules.Config.CrossRivalPropConfig?.[id];
    // Items without a row in the configuration ignore taps.
    if (!row) return;
    const { CrossRivalModel: event, CrossRivalRoomModel: room } = GameModules;
    if (count <= 0) {
      // The panel opens only if the item has a shop entry that is on sale; `tellMissing` is called
      // in either case.
      if (row.shopId && isOnSale(row.shopId)) CommonBuyItemPanel.show(row.shopId, 1);
      GameModules.ItemModel.tellMissing(id, Words.None);
    } else if (this.isCooling) tip(Words.Cooling);
    else if (id === HEALING && room.isFullBlood()) tip(Words.Healthy);
    else if (event.checkItemEffect(id)) tip(Words.Active);
    else
      askInTurn([{ text: text(row.useTip), key: `CrossRivalUseItem_${id}` }], () => {
        // Sound and request belong to the callback of the question, so a tap alone does not use up
        // the item. The key contains the id, which gives each kind of item its own question.
        GameModules.SoundManager?.PlayEffect('effect_crossRival_useProp');
        room.sendUseItem(id);
      });
  }
}
