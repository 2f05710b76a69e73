/*
 * Shows the drawer from which the player takes decorations, with its category tabs, and the task
 * line of the home screen. The drawer holds no game state: its owner passes in the tabs first,
 * because the selected one determines which entries the owner then passes in. Opening it puts both
 * lists into their start state and plays their animation after a delay.
 */
import { GameModules } from '../../../core/modules/GameModules';
import { TimerManager } from '../../../core/timers/TimerManager';
import { ItemRenderer } from '../../../core/view/ItemRenderer';
import { Component, Tween } from '../../../engine';
import { MainTaskLayer } from '../../../ui/tasks';
import type { BuildingCard } from '../buildings/HomelandBuildingListItem';

const STEP = 2000 / 30;
const HOME_TASKS = 14;
const [GREEN, RED] = [0x2f8f5a, 0xd0453a];

interface Tab {
  type: number;
  desc: string;
}

export interface HomelandTabItem1 extends HomelandTabItem1Skin {}
/** A category in the drawer. It hops when the drawer opens. */
export class HomelandTabItem1 extends ItemRenderer<Tab> {
  protected override dataChanged(): void {
    this.descLab.text = this.data.desc;
  }

  initAni(): void {
    // Start state of the hop: hidden and 61 px too low. The animation makes the content visible
    // and moves it up from there.
    Object.assign(this.contentGr, { visible: false, y: 61 });
  }

  startAni(done?: () => void): void {
    this.contentGr.visible = true;
    // Rises to its place, goes 8 px beyond it and settles, in three steps of about 67 ms, or 200
    // ms in all.
    Tween.get(this.contentGr, { override: true })
      .to({ y: 0 }, STEP)
      .to({ y: -8 }, STEP)
      .to({ y: 0 }, STEP)
      .call(() => done?.());
  }

  endAni(): void {
    // Removing the tween also drops its final call, so `done` is not called when the hop is cut
    // short.
    Tween.removeTweens(this.contentGr);
    Object.assign(this.contentGr, { visible: true, y: 0 });
  }
}

export interface HomelandMapInventory extends HomelandMapInventorySkin {}
/** The drawer: decorations that the player owns and has not placed. */
export class HomelandMapInventory extends Component {
  /** The selected category. */
  get type(): number {
    return (this.tabList.selectedItem as Tab | null)?.type ?? 0;
  }

  setTabs(tabs: readonly Tab[]): void {
    this.tabList.updateData(tabs);
    this.tabList.selectedIndex = 0;
  }

  setData(entries: readonly { id: number; leftCount: number }[], isReset: boolean): void {
    const cards = entries.map(
      ({ id, leftCount }): BuildingCard => ({
        id,
        lv: 0,
        star: -1,
        lock: !GameModules.HomelandModel.isBuildingUnlock(id),
        buildCount: leftCount,
      }),
    );
    this.emptyGr.visible = !cards.length;
    this.list.updateData(cards);
    // A plain refresh keeps the scroll position, so the list does not jump while the player is
    // using it.
    if (!isReset) return;
    this.scroller.stopAnimation();
    this.list.scrollH = 0;
  }

  /** Shows the cards one after the other. */
  enter(delay: number): void {
    for (const list of [this.tabList, this.list]) {
      // Forces the layout now, so that the renderers exist before their start state is set.
      list.validateNow();
      list.initStartAni(STEP);
    }
    TimerManager.ins().doTimer(delay, 1, this.play, this);
  }

  private play(): void {
    this.tabList.playStartAni();
    this.list.playStartAni();
  }

  protected override detached(): void {
    super.detached();
    // Cancels a start that is still waiting, which would otherwise animate a drawer that is no
    // longer on screen.
    TimerManager.ins().removeAll(this);
  }
}

export interface HomelandTaskLayer extends HomelandTaskLayerSkin {}
/** The next task of the homeland, with a separate line for its progress. */
export class HomelandTaskLayer extends MainTaskLayer {
  protected override newMainPanelUpdateUI(words: string, progress: string, done: boolean): void {
    this.descLab.text = words;
    this.progressLab.text = progress;
    this.progressLab.textColor = done ? GREEN : RED;
  }

  protected override getTaskData() {
    return GameModules.TaskModel?.getShowTaskByType(HOME_TASKS);
  }
}
