/*
 * Lets the player try on and wear skins for single parts of the appearance, one part per tab.
 * `showType` holds the part and `type` translates it into the fashion type that tables and server
 * data use. A tap sets `selectId`, and `refresh` then rebuilds the list and dresses the figure in
 * `look`, a set of show data with the selection put in. Wearing goes through a warning first if
 * the worn outfit does not allow the selected type.
 */
import { dispatch } from '../../core/bus/MessageCenter';
import { MessageDef } from '../../core/bus/MessageDef';
import { GameConst } from '../../core/constants/GameConst';
import { GameModules } from '../../core/modules/GameModules';
import { registry } from '../../core/modules/registry';
import { text } from '../../core/text/words';
import { UIUtils } from '../../core/ui/UIUtils';
import { type ItemTapEvent, storage } from '../../engine';
import { UserWarn } from '../../ui/popups/warn/UserWarn';
import { ShowDataKey } from '../../ui/spine';
import { openWindow } from '../../ui/windows';
import type { ShowInfo } from '../looks/showInfo';
import { wearRow } from '../looks/tables';
import { AvatarStage } from './AvatarStage';
import { equipmentLooks, isFinest, ownedCount, showBattle, type WearEntry, wearEntry } from './entries';
import { choosePlan, renamePlan } from './plans';
import { WearPanel } from './WearPanel';

const Key = ShowDataKey;
const BANNED = 30033335; // 当前套装与此外观不能同时显示，确定更换吗？

/** Tabs: part of the appearance, name and red dot. */
const TABS: readonly { part: ShowDataKey; name: number; red?: string }[] = [
  { part: Key.wuqi, name: 30020104 }, // 武器
  { part: Key.toukui, name: 30020105, red: 'CheckToukuiEquipRed' }, // 头冠
  { part: Key.shenti, name: 30020106 }, // 衣袍
  { part: Key.tui, name: 30020112 }, // 长裤
  { part: Key.wing, name: 30032100, red: 'CheckFormationRed' }, // 羽翼
  { part: Key.sword, name: 30030600, red: 'CheckMountRed' }, // 坐骑
  { part: Key.spirit, name: 30035501, red: 'CheckSpiritRed' }, // 灵伴
];
/**
 * Parts whose tab shows the button for the total attributes.
 */
const WITH_TIPS = [Key.wing, Key.sword, Key.spirit, Key.wuqi];

// biome-ignore lint/suspicious/noExplicitAny: static checks by name
const wardrobe = (): any => registry.get('DisguiseMainView');

export interface DisguiseFashionPanel extends DisguiseFashionPanelSkin {}
/** Skins for equipment, mounts and companions. */
export class DisguiseFashionPanel extends WearPanel {
  private showType = Key.wuqi;
  private entries: WearEntry[] = [];
  private stageOf: AvatarStage | undefined;

  protected override get type(): number {
    // A numeric enum also maps its values back to their names, and the table is keyed by name.
    return GameConst.ShowTypeToFashionType[Key[this.showType]];
  }

  protected override childrenCreated(): void {
    super.childrenCreated();
    this._AddItemClick(this.tabList, (event) => this.changeTab(TABS[(event as ItemTapEvent).itemIndex].part));
    this._AddItemClick(this.list, (event) => this.choose((event as ItemTapEvent).item.id));
    this._AddClick(this.tipsBtn, () =>
      openWindow('ShowTotalAttrView', GameModules.FashionModel.GetFashionAttrMap(this.type)),
    );
    this._AddClick(this.battleBtn, () => showBattle(this.look));
    this._AddClick(this.planBtn, () => choosePlan(this.planBtn, this));
    this._AddClick(this.renameBtn, renamePlan);
  }

  protected override OnOpen(showType = Key.wuqi): void {
    super.OnOpen();
    this.stageOf = new AvatarStage(this.roleGroup);
    // After a change of plan the tab stays, but the selection is read anew from the model.
    this.observe(MessageDef.FASHION_SET_UPDATE, () => this.changeTab(this.showType));
    this.changeTab(showType);
  }

  protected override OnClose(): void {
    this.stageOf?.close();
  }

  private changeTab(part: ShowDataKey): void {
    this.showType = part;
    // Depends on `showType` being set already, because `type` is derived from it.
    this.selectId = GameModules.FashionModel.getListedSkin(this.type);
    this.tipsBtn.visible = WITH_TIPS.includes(part);
    this.battleBtn.visible = part === Key.wuqi;
    this.refresh();
    // Lays out the new entries first, so that the jump to the top does not work with the size of
    // the previous tab's list.
    this.scroller.viewport?.validateNow();
    UIUtils.ScrollToIndex(this.list, 0, this.scroller.height);
  }

  /**
   * Searches the starting looks of the player's kind for a piece of the current `type`. The result
   * is therefore a helmet only while the helmet tab is open, which both callers check first. It is
   * 0 if nothing fits.
   */
  private get helmetOfStart(): number {
    const { kungfuId, subJob } = GameModules.RoleModel;
    const pieces = GameModules.Config.RoleGenderConfig?.[kungfuId]?.[subJob]?.initShows ?? [];
    return pieces.find((id) => wearRow(id)?.type === this.type) ?? 0;
  }

  protected override refresh(): void {
    this.showList();
    this.stageOf?.show(this.look);
  }

  /** The figure stays as it is, because dressing it again would restart its animation. */
  protected override playerChanged(): void {
    this.showList();
  }

  private showList(): void {
    const { FashionModel: looks } = GameModules;
    this.showTabs(
      this.tabList,
      TABS,
      TABS.findIndex(({ part }) => part === this.showType),
    );
    const isEquipment = looks.ShowTypeIsEquip(this.showType);
    // In `look`, -1 brings back the original fashion, while 0 is put into the map as it stands.
    // Equipment offers only the first of the two.
    const ids = isEquipment ? [-1, ...equipmentLooks(this.showType)] : [-1, 0, ...looks.GetFashionList(this.type)];
    // The helmet news marks one entry, the starting helmet. In all other cases this is 0, which
    // the `id > 0` test below keeps from matching the entry 0.
    const news = this.showType === Key.toukui && wardrobe()?.CheckToukuiEquipRed() ? this.helmetOfStart : 0;
    this.entries = ids.map((id) => {
      const entry = wearEntry(id, this.type, this.selectId);
      return { ...entry, showRed: entry.showRed || (id > 0 && id === news) };
    });
    this.list.updateData(this.entries);
    // The entries -1 and 0 are no skins and stay out of both numbers of the count.
    const skins = this.entries.filter(({ id }) => id > 0);
    this.showCount(ownedCount(skins), skins.length);
    this.planBtn.label = looks.getSetName();
    this.vipImg.visible = isFinest(this.selectId);
    this.showChoice();
  }

  private choose(id: number): void {
    this.selectId = id;
    // Choosing the starting helmet counts as having seen the news. The mark is stored before the
    // event goes out, so that a listener that asks for the red dot finds it already cleared.
    if (this.showType === Key.toukui && id === this.helmetOfStart && wardrobe()?.CheckToukuiEquipRed()) {
      storage.setItem(wardrobe().ToukuiRedLocalKey(), '0');
      dispatch(MessageDef.EQUIP_FASHION_CHANGE);
    }
    this.refresh();
  }

  /** Types in which the worn outfit would not allow skins, if the selected one were worn. */
  private get bannedTypes(): number[] {
    const { FashionModel: looks } = GameModules;
    const { suitId, dyeing } = looks.GetCurSuitData();
    const banned = suitId > 0 ? looks.getSuitBanTypes(suitId, dyeing) : [];
    // Returns the outfit's whole ban list, not just the selected type. If the outfit bans types 2
    // and 5 and a new skin of type 2 is selected, the result is [2, 5]. It is empty if the
    // selection is already the listed skin or its type is allowed.
    return this.selectId !== looks.getListedSkin(this.type) && banned.includes(this.type) ? banned : [];
  }

  /** The player with the selected fashion. */
  private get look(): ShowInfo {
    const { FashionModel: looks } = GameModules;
    const info = looks.GetShowServerData();
    // Resets the banned types before the selection is entered. The selected type is one of them,
    // so the other order would wipe out the choice.
    for (const type of this.bannedTypes) info.fashionMap![type] = looks.GetOriginalFashion(type);
    // A negative selection means no skin, hence the original look; 0 is kept as a value.
    info.fashionMap![this.type] = this.selectId >= 0 ? this.selectId : looks.GetOriginalFashion(this.type);
    return info;
  }

  protected override wear(): void {
    // An arrow function keeps `super` usable when the dialog calls it later.
    const wear = () => super.wear();
    // Wearing waits for the player's consent here; without banned types it happens at once.
    if (this.bannedTypes.length) UserWarn.ins().showWarnLabel(text(BANNED), { func: wear }, null, 'normal');
    else wear();
  }
}
