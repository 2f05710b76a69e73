/*
 * Draws wings in the carousel and works out their state from the model. The state arrives as part
 * of the data, so the owner of the list must call stateOf again and pass new entries after a
 * purchase or a change of equipment.
 */
import { dispatch } from '../../core/bus/MessageCenter';
import { MessageDef } from '../../core/bus/MessageDef';
import { GameModules } from '../../core/modules/GameModules';
import { CirculateItemRenderer } from '../../ui/lists';
import { QualityUtil } from '../../ui/values/QualityUtil';

export type OwnState = 'use' | 'normal' | 'unlock';

/** State of wings: equipped, owned or missing. */
export function stateOf(id: number): OwnState {
  const { FormationModel: model } = GameModules;
  // Ownership is tested first; 'unlock' stands for wings that the player does not have.
  if (!model.isHaveFormation(id)) return 'unlock';
  return model.formationInfo?.equippedId === id ? 'use' : 'normal';
}

export interface FormationItemIcon extends FormationItemIconSkin {}
/** Wings in the carousel. */
export class FormationItemIcon extends CirculateItemRenderer<{ id: number; state: OwnState }> {
  protected override childrenCreated(): void {
    super.childrenCreated();
    // Reads the data at the time of the click, so a reused renderer reports the wings it shows
    // now.
    this.addClickEvent(() => dispatch(MessageDef.FORMATION_CHANGE_SELECT, this.data.id));
  }

  protected override dataChanged(): void {
    const { id, state } = this.data;
    const item = GameModules.Config.AssetsConfig?.[id];
    this.currentState = state;
    this.icon.source = item?.icon ?? '';
    this.frame.source = QualityUtil.getItemQualityFrameBg(item?.quality ?? 1);
  }
}
