import { System } from '../../core/ids';
import { GameModules } from '../../core/modules/GameModules';
import { text, tip } from '../../core/text/words';
import { ItemType } from '../../ui/items/ItemIcon';
import { CommonExchangeShopPanel, type ShopEntry, type ShopRecord } from '../../ui/shop/CommonExchangeShopPanel';
import { canExchange, entryFrom } from '../../ui/shop/exchange';

const TITLE = 30032317; // 灵宠集市
const NO_ROOM = 30032332; // 灵宠栏已满，换得的灵宠会由邮件送达
const MARKET = 7;

const entries = (): ShopEntry[] => GameModules.ShopModel.getCfgListByTab(MARKET).map(entryFrom);
const currencies = (): number[] => [...new Set(entries().flatMap(({ cost }) => cost.map(({ id }) => id)))];

const isPet = ({ id }: { id: number }): boolean => GameModules.Config.AssetsConfig?.[id]?.type === ItemType.Pet;

/** Warns a player who can pay that pets without a free place are sent by mail. */
function warnWhenFull({ id, rewards }: ShopEntry): void {
  const hasRoom = GameModules.PetModel.getLeftComposeCount() > 0;
  if (!hasRoom && rewards.some(isPet) && GameModules.ShopModel.canOfferItem(id)) tip(NO_ROOM);
}

/** Eggs, food and pets, for feathers and jade. */
export class PetExchangeView extends CommonExchangeShopPanel {
  /** Whether an exchange is possible with items that have no other use. */
  static checkPetRedPoint(): boolean {
    return GameModules.UnlockSystem.isSystemUnlock(System.Pets) && entries().some(canExchange);
  }

  protected override initViewUI(): void {
    this.commonWin.Title = text(TITLE);
  }

  override handleDataList(entries: readonly ShopEntry[]): ShopRecord[] {
    return super.handleDataList(entries).map((record) => ({ ...record, warn: () => warnWhenFull(record.cfg) }));
  }

  protected override initCurrencyItemList(): void {
    this.currencyItemList.updateData(currencies().map((itemId) => ({ itemId })));
  }

  override getShopCfgList(): ShopEntry[] {
    return entries();
  }
}
