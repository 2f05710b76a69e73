/*
 * Describes rafts to the shared gear page. The descriptor reads the raft tables and the player's
 * raft state anew at each call, and names the requests and messages through which a raft changes.
 * GearPage draws and upgrades through it, and the same object feeds the static check for the red
 * mark.
 */
import { MessageDef } from '../../../core/bus/MessageDef';
import { System } from '../../../core/ids';
import { GameModules } from '../../../core/modules/GameModules';
import { Util } from '../../../core/util/Util';
import { WindowHelpId } from '../../../core/view/BaseEuiView';
import { RequestId } from '../../../net/protocol/messages';
import { canGrow, type Gear, GearPage } from './GearPage';

const raft: Gear = {
  system: System.Raft,
  rows: () => GameModules.Config.FishRaftConfig,
  grades: () => GameModules.Config.FishRaftGradeConfig,
  used: () => GameModules.FishingModel.getFishInfo().raftId,
  growth() {
    const { raftRank: rank, raftLevel: level, raftExp: exp } = GameModules.FishingModel.getFishInfo();
    return { rank, level, exp };
  },
  owns: (id) => GameModules.FishingModel.isUnlockFishRaft(id),
  figure: (id) => GameModules.FishingModel.getRaftResById(id),
  clip: 'a_1',
  place: { x: 0, y: 10, scale: 1.4 },
  growing: RequestId.raftUp,
  raise: (all) => GameModules.FishingModel.sendRaftUpgrade(all),
  use: (id) => GameModules.FishingModel.sendRaftSwitch(id),
  events: [MessageDef.FISH_RAFT_UPGRADE_UPDATE, MessageDef.FISH_RAFT_SWITCH_UPDATE],
  first: () => GameModules.Config.FishBaseConfig?.initFishRaftId ?? 0,
  // Rafts are judged by the payment id alone: 0 is an ordinary sale, anything above it a gift.
  isGift: (_id, payId) => payId > 0,
  pack: 1,
};

/** Page with the player's rafts. */
export class FishRaftPanel extends GearPage {
  static override NAME = 30035879; // 钓筏
  protected readonly gear = raft;

  static checkFishRodRed = (): boolean => canGrow(raft);

  protected override updateViewUI(): void {
    super.updateViewUI();
    // Runs after each redraw of the base page, because the raft page offers no washing.
    Util.setIncludeInLayoutVisible(this.washBtn, false);
  }
}
WindowHelpId(103)(FishRaftPanel);
