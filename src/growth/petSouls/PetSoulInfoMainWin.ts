/*
 * Holds the two pages for improving a soul and decides which soul they work on. That choice lives
 * in the model as `petSoulId`, where it outlasts a switch of pages. The window refuses to open
 * while the player owns no soul.
 */
import { Item, System } from '../../core/ids';
import { GameModules } from '../../core/modules/GameModules';
import { say } from '../../core/text/say';
import { tip } from '../../core/text/words';
import type { Event } from '../../engine';
import { type PageClass, SystemWindow } from '../../ui/window/SystemWindow';
import { PetSoulInfoStarUpPanel } from './PetSoulInfoStarUpPanel';
import { BOTTOM, PetSoulInfoWashPanel } from './PetSoulInfoWashPanel';

/** Upgrades of a soul: `open(PetSoulInfoMainWin, 2, id)`. */
export class PetSoulInfoMainWin extends SystemWindow {
  static override SYSTEM = System.PetSouls;
  static override NAME = 30108000; // 宠魂

  static override openCheck(showTip: unknown = true): boolean {
    if (!super.openCheck(showTip)) return false;
    if (GameModules.PetSoulModel.getPetSouls().length) return true;
    if (showTip !== false) tip(() => say('还没有宠魂'));
    return false;
  }

  protected override pages = () => [
    { page: PetSoulInfoWashPanel, type: 1, items: [Item.PetSoulDew], help: 152 },
    { page: PetSoulInfoStarUpPanel, type: 2, help: 153, guide: 2 },
  ];

  protected override initUI(): void {
    // Lets a page show or hide the tab bar by dispatching this event with true or false.
    this.addEventListener(BOTTOM, ({ data }: Event) => this.setBottomVis(!!data));
  }

  protected override OnOpen(tab?: number | PageClass, id?: number): void {
    // Must come before `super.OnOpen`, which is given no id, so that the first page already finds
    // the right soul.
    this.turnTo(id);
    super.OnOpen(tab);
    GameModules.SoundManager?.LoadEffectAsyncWithSceneId?.(2060);
  }

  protected override OnResume(tab?: number | PageClass, id?: number): void {
    this.turnTo(id);
    super.OnResume(tab, id);
  }

  /** Shows a soul; without an id, the last viewed one or the first. */
  private turnTo(id = 0): void {
    const { PetSoulModel: model } = GameModules;
    // An id that is not owned is ignored: the last soul stays if it is still owned, otherwise the
    // first is taken, or 0 without souls.
    if (model.checkHavePetSoul(id)) model.petSoulId = id;
    else if (!model.checkHavePetSoul(model.petSoulId)) model.petSoulId = model.getPetSouls()[0]?.id ?? 0;
  }

  setBottomVis(isVisible: boolean): void {
    if (this.commonWin.childrenTabBar) this.commonWin.childrenTabBar.visible = isVisible;
  }
}
