/*
 * Shows the name of the preset assigned to one game mode and opens the preset window for that mode
 * on a tap. setSystem picks the mode, and while attached the button follows PRESET_VIEW_UPDATE.
 */
import { MessageCenter } from '../../core/bus/MessageCenter';
import { MessageDef } from '../../core/bus/MessageDef';
import { System } from '../../core/ids';
import { GameModules } from '../../core/modules/GameModules';
import { Component } from '../../engine';
import { openWindow } from '../../ui/windows';

const SYSTEM = System.Presets;
/**
 * Index into the pages of PresetMainView, where PresetBattlePanel comes second.
 */
const BATTLE_TAB = 1;

export interface PresetEntranceBtn extends PresetEntranceBtnSkin {}
/** Button in mode windows that shows and changes the preset used there. */
export class PresetEntranceBtn extends Component {
  private presetId = 0;

  protected override childrenCreated(): void {
    super.childrenCreated();
    // presetId is read at the tap, so a later setSystem counts.
    this.addClickEvent(() => openWindow('PresetMainView', BATTLE_TAB, this.presetId));
  }

  /** The mode, by its system. */
  setSystem(system: number): void {
    this.presetId = GameModules.PresetModel.GetBattleId(system);
    this.refresh();
  }

  private refresh(): void {
    const { PresetModel: presets, UnlockSystem: unlock } = GameModules;
    this.visible = unlock.isSystemUnlock(SYSTEM);
    this.nameLab.text = presets.GetPlanName(presets.GetBattleUsePlan(this.presetId));
  }

  protected override attached(): void {
    super.attached();
    MessageCenter.ins().addListener(MessageDef.PRESET_VIEW_UPDATE, this.refresh, this);
  }

  protected override detached(): void {
    super.detached();
    // Drops the listener added in attached; another attachment adds it again.
    MessageCenter.ins().removeAll(this);
  }
}
