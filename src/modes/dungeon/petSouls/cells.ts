/*
 * Turns a soul id into the pictures for its frame, icon and element, and draws them in a list
 * cell. Other cells can use the same look as their data.
 */
import { GameModules } from '../../../core/modules/GameModules';
import { ResDataPath } from '../../../core/resources/ResDataPath';
import { ItemRenderer } from '../../../core/view/ItemRenderer';

/** A soul in its round frame. */
export interface SoulLook {
  petSoulId: number;
  frame: string;
  icon: string;
  typeIcon: string;
  quality: number;
}

/**
 * Values missing from the config, or a missing row, fall back to quality 3 and element 1, so an
 * unknown id still gets a frame.
 */
export function soulLook(petSoulId: number): SoulLook {
  const { quality = 3, races = 1, icon = '' } = GameModules.Config.PetSoulConfig?.[petSoulId] ?? {};
  return { petSoulId, frame: `jp_yp_bm_frame_${quality}`, icon, typeIcon: ResDataPath.GetElementIcon(races), quality };
}

export interface DungeonPetSoulMutlShowItem extends DungeonPetSoulMutlShowItemSkin {}
export class DungeonPetSoulMutlShowItem extends ItemRenderer<SoulLook> {
  protected override dataChanged(): void {
    const { frame, icon, typeIcon } = this.data;
    this.frame.source = frame;
    this.icon.source = icon;
    this.typeIcon.source = typeIcon;
  }
}
