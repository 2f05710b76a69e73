/*
 * Draws the choices in the map editor's toolbox: ground tiles, buildings and the hammer. The
 * subclasses turn their data into a picture, a name and a selection mark, and the shared `show`
 * puts these into the skin. They only display the selection; the editor panel changes it and
 * updates the lists.
 */
import { GameModules } from '../../../core/modules/GameModules';
import { say } from '../../../core/text/say';
import { text } from '../../../core/text/words';
import { ItemRenderer } from '../../../core/view/ItemRenderer';
import { tilePictures } from '../map/IslandHexTileCell';

export interface TileOption {
  resType: number;
  select: boolean;
}
export interface BuildingOption {
  /** Id in `IslandBuildingConfig`. */
  id: number;
  select: boolean;
}

export interface IslandEiditorCheckBox extends IslandEiditorCheckBoxSkin {}
/** A tool of the map editor. */
export class IslandEiditorCheckBox<T = unknown> extends ItemRenderer<T> {
  protected show(picture: string, name: string, isSelected: boolean): void {
    // Callers pass the bare name: `auction_hammer` becomes `auction_hammer_png`.
    this.iconImg.source = `${picture}_png`;
    this.nameLabel.text = name;
    this.selectImg.visible = isSelected;
  }
}

export class IslandEiditorTileCheckBox extends IslandEiditorCheckBox<TileOption> {
  protected override dataChanged(): void {
    const { resType, select } = this.data;
    // The resource type is also the index in the list of pictures.
    this.show(tilePictures()[resType], String(resType), select);
  }
}

export class IslandEiditorBuildingCheckBox extends IslandEiditorCheckBox<BuildingOption> {
  protected override dataChanged(): void {
    const { id, select } = this.data;
    const row = GameModules.Config.IslandBuildingConfig?.[id];
    this.show(row?.icon ?? '', `${id} ${text(row?.name ?? 0)}`, select);
  }
}

/** The hammer, which removes buildings. `data` is true while it is selected. */
export class IslandEiditorHammerCheckBox extends IslandEiditorCheckBox<boolean> {
  protected override dataChanged(): void {
    this.show('auction_hammer', say('锤子'), this.data);
  }
}
