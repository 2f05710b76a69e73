/*
 * Describes rods to the shared gear page and adds the way into washing. GearPage reads tables,
 * growth and ownership through the descriptor and sends its requests through it. The page itself
 * only handles the wash button: its click, its red mark and whether it is shown.
 */
import { MessageDef } from '../../../core/bus/MessageDef';
import { System } from '../../../core/ids';
import { GameModules } from '../../../core/modules/GameModules';
import { treeWith } from '../../../core/red/trees';
import { Util } from '../../../core/util/Util';
import { WindowHelpId } from '../../../core/view/BaseEuiView';
import { RequestId } from '../../../net/protocol/messages';
import { openWindow } from '../../../ui/windows';
import { FishRodWashPanel } from './FishRodWashPanel';
import { canGrow, type Gear, GearPage } from './GearPage';

const FIRST = 5901;
/** Rods from gifts of the fishing contest. */
const GIFTS = [5905, 5906, 5907, 5908];

const rod: Gear = {
  system: System.Fishing,
  rows: () => GameModules.Config.FishRodConfig,
  grades: () => GameModules.Config.FishRodGradeConfig,
  used: () => GameModules.FishingModel.getFishInfo().rodId,
  growth() {
    const { rodRank: rank, rodLevel: level, rodExp: exp } = GameModules.FishingModel.getFishInfo();
    return { rank, level, exp };
  },
  // Decides between the locked and the usable state in the list, and whether a purchase is
  // offered.
  owns: (id) => GameModules.FishingModel.isUnlockFishRod(id),
  figure: (id) => GameModules.FishingModel.getRodResById(id),
  clip: 'a_13',
  place: { x: -100, y: 70, scale: 1.6 },
  growing: RequestId.rodUp,
  raise: (all) => GameModules.FishingModel.sendRodUpgrade(all),
  use: (id) => GameModules.FishingModel.sendRodSwitch(id),
  events: [MessageDef.FISH_ROD_PANEL_UPDATE],
  first: () => FIRST,
  // Rods are recognised by their id and the payment id is ignored, so 5906 counts as a gift even
  // with a payId of 0.
  isGift: (id) => GIFTS.includes(id),
  pack: 0,
};

/** The player's rods. */
export class FishRodPanel extends GearPage {
  static override NAME = 30035855; // 鱼竿
  protected readonly gear = rod;

  static checkFishRodRed = (): boolean => canGrow(rod);

  protected override childrenCreated(): void {
    super.childrenCreated();
    this._AddClick(this.washBtn, () => openWindow(FishRodWashPanel));
  }

  protected override initRedTarget(): void {
    this.bindRedNode(treeWith('fishWash'), 'fishWash', this.washBtn);
  }

  protected override updateViewUI(): void {
    super.updateViewUI();
    // Passing false keeps the unlock check silent. This runs at every redraw, so a tip here would
    // come up again and again while washing is locked.
    Util.setIncludeInLayoutVisible(this.washBtn, FishRodWashPanel.openCheck(false));
  }
}
WindowHelpId(21)(FishRodPanel);
