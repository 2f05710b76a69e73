import { type DungeonSettlement, DungeonSettlementView } from '../../../battle/fight/windows/DungeonSettlementView';
import { GameMap } from '../../../battle/map/GameMap';
import type { Component } from '../../../engine';

/** Result of a dungeon fight with details between the title and the rewards. A tap outside closes it. */
export abstract class DetailedSettlementView<T extends DungeonSettlement> extends DungeonSettlementView<T> {
  protected abstract readonly part: Component & { show(settlement: T): void };

  constructor() {
    super();
    this.skinName = 'DungeonSettlementViewSkin';
  }

  protected override initUI(): void {
    super.initUI();
    this._AddClick(this.bg, this.onBackground);
    this.contentGr.addChild(this.part);
  }

  protected onBackground(): void {
    this.CloseSelf();
  }

  protected override updateViewUI(settlement: T): void {
    this.part.show(settlement);
  }

  protected override OnClose(): void {
    GameMap.onExitBattle();
  }
}
