/*
 * Shows a player's role, a raft and a basket as figures in three separate groups. `init` fills the
 * groups from the look and the raft id, and `detached` empties them and ends the bone tracking
 * that `init` set up.
 */
import { GameModules } from '../../../core/modules/GameModules';
import { Component, type Group } from '../../../engine';
import { followBone, RoleShowSpine, type ShowData, type SkeletonAnimation, SpineHelper } from '../../../ui/spine';

const [SITS, IDLE, BASKET] = ['m_stand_2', 'a_1', 'sp_ui_fish_yulou'];

export interface DriftBottlePlayerEntity extends DriftBottlePlayerEntitySkin {}
/** The player's figure on a raft. */
export class DriftBottlePlayerEntity extends Component {
  private role: RoleShowSpine | undefined;
  private stop: (() => void) | undefined;

  init(look: ShowData, raftId: number): void {
    const role = new RoleShowSpine();
    this.role = role;
    this.roleGr.addChild(role);
    // Set before `setData`, so the sitting animation starts even if the look loads at once.
    role.setLoadCallBack(() => role.setAnimtion(0, SITS, true));
    role.setData(look);
    const raft = this.figure(this.zhufaGr, GameModules.FishingModel?.getRaftResById(raftId));
    this.figure(this.yulouGr, BASKET);
    // The basket group moves and scales with the raft's `seat` bone. Without a raft figure there
    // is nothing to follow, and `stop` stays unset.
    if (raft) this.stop = followBone(raft, 'seat', this.yulouGr, { scales: true });
  }

  private figure(group: Group, file: string | undefined): SkeletonAnimation | undefined {
    const figure = file ? (SpineHelper.createAsyncSpine(file) ?? undefined) : undefined;
    if (figure) group.addChild(figure).setAnimation(0, IDLE, true);
    return figure;
  }

  protected override detached(): void {
    super.detached();
    this.stop?.();
    this.role?.Dispose();
    for (const group of [this.roleGr, this.zhufaGr, this.yulouGr]) group.removeChildren();
    this.role = undefined;
  }
}
