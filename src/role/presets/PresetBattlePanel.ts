/*
 * Lists the game modes from RaidPresetConfig, with the preset used in each, and lets the player
 * pick another. The panel builds the entries, and an entry sends the choice through PresetModel.
 * The reply dispatches PRESET_VIEW_UPDATE, upon which the panel rebuilds the list, so entries do
 * not update themselves.
 */
import { MessageDef } from '../../core/bus/MessageDef';
import { records } from '../../core/config/rows';
import { GameModules } from '../../core/modules/GameModules';
import { text } from '../../core/text/words';
import { UIUtils } from '../../core/ui/UIUtils';
import { Util } from '../../core/util/Util';
import { BaseView } from '../../core/view/BaseView';
import { ItemRenderer } from '../../core/view/ItemRenderer';
import { openPlanList } from './planList';

interface Mode {
  id: number;
  system: number;
  isTagged: boolean;
}

const NAME = 30096001; // 出战

declare module '../../core/config/rows' {
  interface TableColumns {
    'role/presets/PresetBattlePanel': {
      RaidPresetConfig?: Record<number, { id: number; system: number }>;
      SystemConfig?: Record<number, { name: number; banner?: string } | undefined>;
    };
  }
}

export interface PresetBattleItem extends PresetBattleItemSkin {}
/** A game mode and its preset. */
export class PresetBattleItem extends ItemRenderer<Mode> {
  protected override childrenCreated(): void {
    super.childrenCreated();
    this.planBtn.addClickEvent(() => {
      const { id } = this.data;
      const { PresetModel: presets } = GameModules;
      // The list of plans needs the panel as its host. An entry outside such a panel ignores the
      // tap.
      const panel = Util.GetParentByType(this, PresetBattlePanel);
      if (panel)
        openPlanList(this.planBtn, panel, presets.GetBattleUsePlan(id), (plan) =>
          presets.sendChangeBattlePlan(id, plan),
        );
    });
  }

  protected override dataChanged(): void {
    const { id, system, isTagged } = this.data;
    const { PresetModel: presets } = GameModules;
    const row = GameModules.Config.SystemConfig?.[system];
    // A system without a row gets an empty banner and the text for id 0.
    this.bannerImg.source = row?.banner ?? '';
    this.nameLab.text = text(row?.name ?? 0);
    this.planBtn.label = presets.GetPlanName(presets.GetBattleUsePlan(id));
    this.tagImg.visible = isTagged;
  }
}

export interface PresetBattlePanel extends PresetBattlePanelSkin {}
/** Assignment of presets to game modes. */
export class PresetBattlePanel extends BaseView {
  static override readonly NAME = NAME;
  private tagged = 0;

  protected override OnOpen(tagged = 0): void {
    // Set before refresh, which compares it with the id of each row.
    this.tagged = tagged;
    this.observe(MessageDef.PRESET_VIEW_UPDATE, this.refresh);
    this.refresh();
    // Lays out the new entries at once, since scrolling needs their positions.
    this.validateNow();
    const modes = records(GameModules.Config.RaidPresetConfig);
    // No match gives -1, which Math.max turns into 0, so the list then starts at its top.
    const at = modes.findLastIndex(({ id }) => id === tagged);
    UIUtils.ScrollToIndex(this.list, Math.max(0, at), this.scroller.height);
  }

  private refresh(): void {
    const modes = records(GameModules.Config.RaidPresetConfig);
    this.list.updateData(modes.map(({ id, system }): Mode => ({ id, system, isTagged: id === this.tagged })));
  }
}
