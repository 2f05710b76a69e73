/*
 * Window with two pages for one elf, its star upgrades and its weapon. The id of that elf lives in
 * the shared object shown, where the weapon page reads it too, so it is set before the base class
 * opens the window and cleared after it closes. Messages about upgrades lead to pageChanged, which
 * picks the items on display for the selected page and refreshes the red points on the tabs.
 */
import { dispatch } from '../../../core/bus/MessageCenter';
import { MessageDef } from '../../../core/bus/MessageDef';
import { Item, System } from '../../../core/ids';
import { GameModules } from '../../../core/modules/GameModules';
import { UIUtils } from '../../../core/ui/UIUtils';
import { type SystemPage, SystemWindow } from '../../../ui/window';
import { ESSENCE, qualityOf, rowOf } from '../rules';
import { ElfExclusiveWeaponView } from './ElfExclusiveWeaponView';
import { ElfUpgradesView } from './ElfUpgradesView';
import { shown } from './shown';
import { isWeaponRed } from './weaponRed';

const [ABOUT_STARS, ABOUT_WEAPONS] = [98, 99];

const isOpen = (): boolean => GameModules.UnlockSystem.isSystemUnlock(System.Elves);

/** Upgrades of an elf: stars, and its weapon after the awakening. */
export class ElfInfoMainView extends SystemWindow {
  static override SYSTEM = System.Elves;

  /**
   * Reads and writes go straight to shown, so assigning here also changes the elf of the weapon
   * page.
   */
  static get elfId(): number {
    return shown.elfId;
  }
  static set elfId(id: number) {
    shown.elfId = id;
  }

  static checkRedPoint0(): boolean {
    return isOpen() && GameModules.ElfModel.checkIsUpgrades(ElfInfoMainView.elfId);
  }

  static checkRedPoint1(): boolean {
    return isOpen() && ElfInfoMainView.isWeaponRed(ElfInfoMainView.elfId);
  }

  static isWeaponRed = isWeaponRed;

  protected override pages(): SystemPage[] {
    return [
      { page: ElfUpgradesView, help: ABOUT_STARS },
      { page: ElfExclusiveWeaponView, help: ABOUT_WEAPONS },
    ];
  }

  protected override OnOpen(wanted?: Parameters<SystemWindow['OnOpen']>[0], id = 0): void {
    // Has to come before super.OnOpen, so that pages opened from there find the right elf.
    ElfInfoMainView.elfId = id;
    this.observe(MessageDef.ELF_TAB_DATA_UPDATA, this.pageChanged);
    this.observe(MessageDef.ELF_UP_UPDATA, () => this.pageChanged());
    this.observe(MessageDef.ELF_EXCLUSIVE_WEAPON_UP, () => this.pageChanged());
    this.observe(MessageDef.RED_POINT_UPDATE, this.showDots);
    super.OnOpen(wanted);
  }

  protected override OnResume(wanted?: Parameters<SystemWindow['OnOpen']>[0], id = 0): void {
    // Resuming without an id keeps the current elf. The message below then makes the weapon page
    // begin again and this window update its items, so the id must be stored by then.
    if (id) ElfInfoMainView.elfId = id;
    super.OnResume(wanted);
    dispatch(MessageDef.ELF_TAB_DATA_UPDATA);
  }

  protected override OnClose(): void {
    super.OnClose();
    ElfInfoMainView.elfId = 0;
  }

  protected override pageChanged(): void {
    const { elfId } = ElfInfoMainView;
    const tables = GameModules.Config;
    const piece = rowOf(tables, elfId)?.piece.id ?? 0;
    const general = tables.ElfBaseConfig?.generalPiece[qualityOf(tables, elfId)] ?? 0;
    // When the model gives no costs for a next star, the elf's own piece is shown in their place.
    const costs = GameModules.ElfModel.getNextStarConsumesById(elfId)?.map(({ id }) => id) ?? [piece];
    // Index 0 is the star page. If the next star costs items 11 and 12 and the general piece is
    // 90, it shows 11, 12 and 90; the weapon page has a fixed set plus the elf's piece.
    this.showItems(this.commonWin.GetSelectedIndex() ? [Item.Gold, ESSENCE, piece] : [...costs, general]);
    this.showDots();
  }

  protected override playerChanged(): void {
    super.playerChanged();
    this.showDots();
  }

  private showDots(): void {
    const { childrenTabBar: tabs } = this.commonWin;
    // The order must match that of pages(), because the position in this array selects the tab.
    const dots = [ElfInfoMainView.checkRedPoint0(), ElfInfoMainView.checkRedPoint1()];
    for (const [i, isRed] of dots.entries()) {
      const tab = tabs?.getElementAt(i);
      if (tab) UIUtils.ShowRedPoint(tab, isRed);
    }
  }
}
