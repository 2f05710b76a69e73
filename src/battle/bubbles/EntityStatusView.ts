/*
 * Keeps one looping status figure at a bone of its owner. SetType exchanges the figure when the
 * status changes and starts `follow`, which updates the position until the view is empty or off
 * the stage and then unregisters itself.
 */
import { frame, Group } from '../../engine';
import { SpineHelper } from '../../ui/spine';
import type { MapEntity } from '../entity/MapEntity';
import { MapEntityStatus } from '../entity/MapEntityStatus';

const SIGNS: Partial<Record<MapEntityStatus, { file: string; scale: number }>> = {
  [MapEntityStatus.Battle]: { file: 'sp_ui_jingjuegucheng_pkz', scale: 0.55 },
  [MapEntityStatus.Stun]: { file: 'sp_bf_last_stun', scale: 0.3 },
};

/** Status icon above a character: fighting or confused. */
export class EntityStatusView extends Group {
  override touchEnabled = false;
  type = MapEntityStatus.None;
  boneName = '';

  constructor(private readonly owner: MapEntity) {
    super();
  }

  SetType(type: MapEntityStatus, boneName: string): void {
    // Stored before the early return, so the same status can move to another bone without creating
    // its figure again.
    this.boneName = boneName;
    if (this.type === type) return;
    this.type = type;
    this.removeChildren();
    // A status without an entry, such as None, leaves the view empty.
    const sign = SIGNS[type];
    const figure = sign && SpineHelper.createAsyncSpine(sign.file);
    if (!figure) return;
    figure.scaleX = figure.scaleY = sign.scale;
    figure.setAnimation(0, 'a_1', true);
    this.addChild(figure);
    frame.start(this.follow, this);
  }

  /** The bone moves. */
  private follow(): void {
    if (this.stage && this.numChildren) this.setPosition(this.owner.partPlace(this.boneName));
    else frame.stop(this.follow, this);
  }

  /**
   * Needs no call to stop `follow`, which ends itself at its next run because the view is now
   * empty.
   */
  dispose(): void {
    this.removeChildren();
    this.removeFromParent();
  }
}
