import { Component } from '../../../engine';

export interface DungeonPortal extends DungeonPortalSkin {}
/** A ring of light in the camp that leads to other floors. */
export class DungeonPortal extends Component {
  constructor(private readonly res: string) {
    super();
  }

  protected override childrenCreated(): void {
    super.childrenCreated();
    this.spine.res = this.res;
  }
}
