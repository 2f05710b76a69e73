import { Component } from '../../../engine';

export interface DungeonPortal extends DungeonPortalSkin {}
/** A ring of light in the camp, through which one leaves for another floor. */
export class DungeonPortal extends Component {
  constructor(private readonly res: string) {
    super();
  }

  protected override childrenCreated(): void {
    super.childrenCreated();
    this.spine.res = this.res;
  }
}
