/*
 * Chooses between the picture of an equipped object, drawn on a plate, and the system's default
 * icon without one. Mounts, artifacts, pets and bloodlines are looked up by `uid`, and a missing
 * model or object leads to the default icon. Formations and spirits use the given id directly. For
 * formations, mounts and spirits, a worn skin replaces the object's own picture.
 */
import { GameModules } from '../../core/modules/GameModules';
import { ResDataPath } from '../../core/resources/ResDataPath';
import { resources } from '../../engine';
import { type PictureButton, showPicture } from './entry';

const FORMATION = 2;
const MOUNT = 5;
const SPIRIT = 17;

/** Skin that the player wears over his equipment; 0 for none. */
const skinOf = (kind: number): number => Math.max(0, GameModules.FashionModel?.GetCurFashionSkin(kind) ?? 0);

// Shows the player's equipped object on the button of its system, on the main screen and in presets.

export function formationPicture(button: PictureButton, id: number): void {
  // -1 stands for no formation and is tested first, so a worn skin does not appear without one.
  const shown = id === -1 ? -1 : skinOf(FORMATION) || id;
  if (shown === -1) showPicture(button, 'main_icon_fx');
  else showPicture(button, ResDataPath.GetImgByID(shown), 0.75, true);
}

export function mountPicture(button: PictureButton, uid: number): void {
  const mount = GameModules.MountModel?.getMountDataByUid(uid);
  if (!mount) {
    showPicture(button, 'main_icon_fj');
    return;
  }
  const skin = skinOf(MOUNT);
  const picture = ResDataPath.GetImgByID(skin || mount.id);
  // The `_y` picture is used only for a skin, and only if it exists.
  showPicture(button, skin && resources.has(`${picture}_y`) ? `${picture}_y` : picture, 0.75, true);
}

export function artifactPicture(button: PictureButton, uid: number | undefined): void {
  const artifact = GameModules.ArtifactModel?.getArtifactDataByUId(uid);
  if (artifact) showPicture(button, ResDataPath.GetArtifactMainPanelIconShow(artifact.id), 0.75, true);
  else showPicture(button, 'main_icon_sb');
}

export function petPicture(button: PictureButton, uid: number): void {
  const pet = uid === -1 ? undefined : GameModules.PetModel?.getPetDataByUid(uid);
  if (pet) showPicture(button, ResDataPath.getOutHead(pet.id), 0.85, true);
  else showPicture(button, 'main_icon_ls');
}

export function bloodlinePicture(button: PictureButton, uid: number): void {
  const bloodline = GameModules.BloodlineModel?.getBloodlineDataByUid(uid);
  if (bloodline) showPicture(button, ResDataPath.getOutHead(bloodline.id), 0.85, true);
  else showPicture(button, 'main_icon_xm');
}

export function spiritPicture(button: PictureButton, id: number): void {
  // The skin is asked for only after this check, so an id of 0 or below gives the default icon
  // even if a skin is worn.
  if (id > 0) showPicture(button, ResDataPath.GetImgByID(skinOf(SPIRIT) || id), 0.8, true);
  else showPicture(button, 'main_icon_fb');
}
