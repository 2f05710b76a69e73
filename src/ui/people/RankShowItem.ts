/*
 * Draws one place of a ranking's podium and fills it with a player, an alliance, a camp or a
 * fishing champion. `setRank` comes first: it forgets the former holder and sets the parts for an
 * empty place of the given kind. One of the other setters then shows the holder; several of them
 * build on `setPlayer` or `setAlliance` and afterwards correct what these made visible. The stored
 * kind, player id and server id decide whether a tap opens the player's details, and they are
 * cleared when the item is detached.
 */
import { GameConst } from '../../core/constants/GameConst';
import { GameModules } from '../../core/modules/GameModules';
import { ResDataPath } from '../../core/resources/ResDataPath';
import { ItemRenderer } from '../../core/view/ItemRenderer';
import type { DisplayObject, Stage } from '../../engine';
import { badgeOf } from '../popups/cells/RankItem';
import { keepReadable } from '../readable';
import { ShowDataKey, showStanding } from '../spine';
import { showPlayerCross } from './PlayerIcon';
import type { Fighter } from './SettlementPlayerIcon';

/** Kind of content on a podium place. */
export enum RankShowType {
  None = 0,
  Player = 1,
  Alliance = 2,
  FishKing = 3,
  NewYearMonster = 4,
  IslandCamp = 5,
  IslandPlayer = 6,
}

interface FishKing extends Fighter {
  robId: number;
  fishScale: number;
  fishY: number;
}

/** Parts that an empty place shows or hides, by kind. Other parts keep their state. */
const EMPTY_PLACES: Partial<Record<RankShowType, Partial<Record<PodiumPart, boolean>>>> = {
  [RankShowType.Player]: playerPlace(true),
  [RankShowType.NewYearMonster]: playerPlace(true),
  [RankShowType.Alliance]: {
    playerGroup: false,
    allianceGroup: true,
    allianceShadow: true,
    flagImg: false,
    levelLabel: true,
    islandGroup: false,
  },
  [RankShowType.FishKing]: { islandGroup: false },
  [RankShowType.IslandCamp]: { ...playerPlace(false), playerGroup: false, allianceGroup: true },
  [RankShowType.IslandPlayer]: { ...playerPlace(false), avatar: true },
};

const INK = 0x2f2a24;
/**
 * Sets the same three properties as the style for the first place, so an item that is reused for
 * another rank keeps nothing of it.
 */
const ON_DARK = { textColor: 0xffffff, stroke: 2, bold: false };

type PodiumPart =
  | 'playerGroup'
  | 'allianceGroup'
  | 'playerShadow'
  | 'allianceShadow'
  | 'flagImg'
  | 'avatar'
  | 'petSp'
  | 'levelLabel'
  | 'islandGroup';

function playerPlace(playerShadow: boolean): Partial<Record<PodiumPart, boolean>> {
  return {
    playerGroup: true,
    allianceGroup: false,
    playerShadow,
    avatar: false,
    petSp: false,
    levelLabel: false,
    islandGroup: false,
  };
}

const NO_WEAPON = -1;
/**
 * Horizontal offsets from the centre, which make room for a pet beside the avatar or a fish beside
 * the player.
 */
const BESIDE_PET = 60;
const BESIDE_FISH = -58;

export interface RankShowItem extends RankShowItemSkin {}

/** A place on the podium of a ranking, with its holder. */
export class RankShowItem extends ItemRenderer {
  private _type = RankShowType.None;
  private _dbid: string | null = null;
  private _serverId = 0;
  private _isCloseInfo = false;

  override enterStage(stage: Stage): void {
    super.enterStage(stage);
    keepReadable(this, this.nameLabel, this.creditLabel);
  }

  protected override childrenCreated(): void {
    super.childrenCreated();
    this.addClickEvent(this.showInfo, this);
  }

  /** Disables the player details on a tap. */
  set isCloseInfo(value: boolean) {
    this._isCloseInfo = value;
  }

  get getItemDbid(): string | null {
    return this._dbid;
  }

  /** Resets the place to empty. */
  setRank(rank: number, type: RankShowType, small = false): void {
    this._type = type;
    // Without an id a tap does nothing, so an empty place cannot open the details of its former
    // holder.
    this._dbid = null;
    this._serverId = 0;
    this.infoGroup.visible = false;
    this.nameBg.source = `ui_ptjj_bm_t${rank}`;
    // The ribbon of the first place is golden, where white letters are hard to read.
    Object.assign(this.nameLabel, rank === 1 ? { textColor: INK, stroke: 0, bold: true } : ON_DARK);
    this.rankIcon.source = badgeOf(rank);
    // One of the two bases is visible at a time. The first place gets the big one unless `small`
    // is set.
    this.bigBase.visible = rank === 1 && !small;
    this.smallBase.visible = !this.bigBase.visible;
    const parts = this as unknown as Record<PodiumPart, DisplayObject>;
    for (const [part, shown] of Object.entries(EMPTY_PLACES[type] ?? {})) parts[part as PodiumPart].visible = shown;
  }

  setPlayer(player: Fighter, unarmed = false): void {
    const { FashionModel } = GameModules;
    const { avatar, petSp, powerCell } = this;
    this.infoGroup.visible = avatar.visible = true;
    // The shadow marks an empty place, and the figure now takes its position.
    this.allianceGroup.visible = this.playerShadow.visible = false;
    this.nameLabel.text = player.name || GameConst.NAMELESS;
    // A power of 0 or none hides the cell.
    powerCell.visible = !!player.power;
    powerCell.setValue(player.power ?? 0);
    this._dbid = player.dbid;
    this._serverId = player.serverId ?? 0;
    // Name, power and ids are already set here, so they are shown even if no figure can be built.
    if (!FashionModel) return;
    const look = FashionModel.CreteShowDataByInfo(player);
    if (unarmed) look[ShowDataKey.wuqi] = NO_WEAPON;
    const { suitId } = FashionModel.getShowInfoSuit(player);
    const standing = suitId === GameConst.GOOSE_SP_SUIT_ID ? 'm_stand_back_1' : 'm_stand_1';
    // Set before `setData`, so that the callback is in place when loading ends.
    avatar.setLoadCallBack(() => avatar.setEntityAnimtion(0, standing, true));
    avatar.setData(look, player.dbid);
    const pet = FashionModel.getShowPetIdPlayer(player);
    petSp.visible = pet > 0;
    if (pet > 0) showStanding(petSp, ResDataPath.GetSpineShow(GameModules.Config.PetConfig?.[pet]?.appearId));
    // Returns to the centre without a pet, because the former holder may have had one.
    avatar.horizontalCenter = pet > 0 ? BESIDE_PET : 0;
  }

  /** Shows the ranking's score instead of the combat power. */
  showScore(score: string, icon: number): void {
    // `setPlayer` shows the power again, so the score has to be set after it.
    this.powerCell.visible = false;
    this.islandGroup.visible = true;
    this.creditIcon.source = ResDataPath.GetImgByID(icon);
    this.creditLabel.text = score;
    this.creditLabel.textColor = 0xf6da92;
  }

  setAlliance(name: string, power: number, flag: string, _level?: number): void {
    this.infoGroup.visible = this.flagImg.visible = true;
    // No player id is stored for an alliance, so a tap on it opens nothing.
    this.playerGroup.visible = this.allianceShadow.visible = false;
    this.nameLabel.text = name;
    this.powerCell.setValue(power);
    this.flagImg.source = flag;
    this.levelLabel.text = '';
  }

  setFishKing(player: FishKing, fish: string): void {
    const { rodSp, fishSp } = this;
    this.fishGroup.visible = true;
    rodSp.res = GameModules.FishingModel?.getRodResById(player.robId) ?? '';
    fishSp.res = fish;
    rodSp.loopAnim = fishSp.loopAnim = 'a_1';
    // The player is shown without a weapon, since the rod is a part of its own. `setPlayer`
    // centres only the avatar, so the shift of the whole group below adds to it.
    this.setPlayer(player, true);
    this.playerGroup.horizontalCenter = BESIDE_FISH;
    fishSp.scaleX = fishSp.scaleY = player.fishScale;
    fishSp.y = player.fishY;
  }

  setDriftBottle(player: Fighter): void {
    this.setPlayer(player);
  }

  /** Shows a camp. −1 means that the place is free. */
  setIslandCamp(camp: number, _credit: number, name: string, flag: string): void {
    if (camp === -1) {
      this.islandGroup.visible = this.infoGroup.visible = this.flagImg.visible = false;
    } else this.setAlliance(name, 0, flag);
    // `setAlliance` hides the shadow, which suits a taken place. A free one needs it visible, as
    // nothing else stands there.
    this.allianceShadow.visible = camp === -1;
    // Must follow `setAlliance`, which has written a power of 0 that means nothing for a camp.
    this.powerCell.visible = this.levelLabel.visible = false;
  }

  setIslandPlayer(player: Fighter | null, _camp: number, credit: number): void {
    // Without a player the place stays as `setRank` left it, apart from the hidden power.
    if (player) {
      this.setPlayer(player);
      this.islandGroup.visible = true;
      this.creditLabel.text = String(credit);
      this.creditLabel.textColor = 0x997400;
    }
    this.powerCell.visible = false;
  }

  private showInfo(): void {
    // Only places of the kind `Player` react, and only with a known server. `showPlayerCross`
    // itself turns to the ordinary request for the user's own server.
    if (this._type !== RankShowType.Player || !this._dbid || !this._serverId || this._isCloseInfo) return;
    showPlayerCross(this._dbid, this._serverId);
  }

  protected override detached(): void {
    super.detached();
    // After this the place ignores taps until `setRank` and `setPlayer` have been called again.
    this._type = RankShowType.None;
    this._dbid = null;
    this._serverId = 0;
    this.avatar.Dispose();
  }
}
