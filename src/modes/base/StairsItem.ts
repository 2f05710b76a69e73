import { stageNameOf } from '../../battle/map/roles';
import { GameConst } from '../../core/constants/GameConst';
import { chain } from '../../core/effects/chain';
import { GameModules } from '../../core/modules/GameModules';
import { text } from '../../core/text/words';
import { UIUtils } from '../../core/ui/UIUtils';
import { Util } from '../../core/util/Util';
import { ItemRenderer } from '../../core/view/ItemRenderer';
import { Ease, type Stage, Tween } from '../../engine';
import { showPlayerCross } from '../../ui/people/PlayerIcon';
import { badgeOf } from '../../ui/popups/cells/RankItem';
import { keepReadable } from '../../ui/readable';
import { showStanding } from '../../ui/spine';
import type { TilePlayer } from './PlayerTile';

/** A rank on the ladder with its holder. */
export interface StairsPlace {
  rank: number;
  player: TilePlayer & { stage?: number };
  isSelf: boolean;
  /** Fights for the rank. Undefined if this is not possible. */
  fight?(): void;
  /** Collects the rewards of `count` fights without fighting. */
  sweep?(count: number): void;
  /** The maximum number of sweeps at once. */
  sweeps?: number;
  /** Greys out the buttons. A tap on them shows the reason. */
  isClosed?: boolean;
  looksLeft?: boolean;
  /** The player has just arrived; his pet follows with an animation. */
  arrives?: boolean;
}

const SWEEPS = 30020222; // 扫荡{0}次
/** Duration in frames of the defeated figure's flight, and of the pet's run. */
const [BEATEN, FOLLOWS] = [36, 24];
/** Distance in px from the top of the cell to the feet. */
export const GROUND = 220;
/** Centre of the figure, for its rotation. */
const [X, Y] = [160, 130];
/** Positions of a standing pet, and of one that follows. */
const PET = { x: X - 45, behind: X - 120 };
/** Distances by which the player makes room for a pet, and for a large one of high quality. */
const [ROOM, MUCH_ROOM] = [20, 40];
const SOUL = 40;
const isLarge = (pet: number): boolean => {
  const { quality = 0, type } = GameModules.Config.AssetsConfig?.[pet] ?? {};
  return quality >= (type === SOUL ? 7 : 8);
};

export interface StairsItem extends StairsItemSkin {}
export class StairsItem extends ItemRenderer<StairsPlace> {
  protected override childrenCreated(): void {
    super.childrenCreated();
    this.fightBtn.addClickEvent(() => this.data.fight?.());
    this.sweepBtn.addClickEvent(() => this.data.sweep?.(1));
    this.sweepAllBtn.addClickEvent(() => this.data.sweep?.(this.data.sweeps ?? 1));
    for (const part of [this.infoGroup, this.figureGroup])
      part.addClickEvent(() => {
        const { dbid, serverId } = this.data.player;
        showPlayerCross(dbid, serverId);
      });
  }

  override enterStage(stage: Stage): void {
    super.enterStage(stage);
    keepReadable(this, this.nameLab, this.levelLab, this.serverLab);
  }

  protected override dataChanged(): void {
    if (!this.data) return;
    const { rank, player, isSelf, fight, sweep, sweeps = 1, isClosed = false, looksLeft = false } = this.data;
    this.ownImg.visible = isSelf;
    this.stopMoving();
    this.rankImg.source = rank <= 3 ? badgeOf(rank) : '';
    Util.setIncludeInLayoutVisible(this.rankImg, rank <= 3);
    this.rankLab.text = rank <= 3 ? '' : String(rank);
    this.nameLab.text = player.name || GameConst.NAMELESS;
    this.nameLab.textColor = isSelf ? GameConst.SELF_ENTITY_NAME_COLOR : GameConst.OTHER_ENTITY_NAME_COLOR;
    this.levelLab.text = stageNameOf(player.level ?? 1, player.stage);
    this.serverLab.text = player.serverName ? `【${player.serverName}】` : '';
    Util.setIncludeInLayoutVisible(this.serverLab, !!player.serverName);
    this.powerCell.setValue(player.power ?? 0);
    Util.setIncludeInLayoutVisible(this.fightBtn, !!fight);
    for (const button of [this.sweepBtn, this.sweepAllBtn]) Util.setIncludeInLayoutVisible(button, !!sweep);
    this.sweepAllBtn.label = text(SWEEPS, sweeps);
    for (const button of [this.fightBtn, this.sweepBtn, this.sweepAllBtn]) UIUtils.setGray(button, isClosed);
    this.figureGroup.scaleX = looksLeft ? -1 : 1;
    this.showFigures();
  }

  private showFigures(): void {
    const { FashionModel, Config } = GameModules;
    const { avatar, pet, data } = this;
    if (!FashionModel) return;
    avatar.setLoadCallBack(() => avatar.setEntityAnimtion(0, 'm_stand_1', true));
    avatar.setData(FashionModel.CreteShowDataByInfo(data.player), data.player.dbid);
    const id = FashionModel.getShowPetIdPlayer(data.player);
    pet.visible = id > 0;
    avatar.x = X + (id <= 0 ? 0 : isLarge(id) ? MUCH_ROOM : ROOM);
    if (id <= 0) return;
    // The figure for maps: only this one can walk.
    showStanding(pet, Config.PetConfig?.[id]?.appearId, data.arrives ? 'm_move_1' : undefined);
    if (!data.arrives) return;
    Object.assign(pet, { x: PET.behind, alpha: 0 });
    chain(pet, [[FOLLOWS, { x: PET.x, alpha: 1 }, Ease.cubicIn]]).call(() => pet.setAnimation(0, 'm_stand_1', true));
  }

  private stopMoving(): void {
    for (const part of [this.figureGroup, this.infoGroup, this.pet]) Tween.removeTweens(part);
    Object.assign(this.figureGroup, { rotation: 0, x: X, y: Y, alpha: 1, visible: true });
    Object.assign(this.pet, { x: PET.x, alpha: 1 });
    this.infoGroup.alpha = 1;
    this.buttonGroup.visible = true;
  }

  /** Flies off the stairs. */
  async fall(toTheRight: boolean): Promise<void> {
    const side = toTheRight ? 1 : -1;
    const away = { rotation: side * 900, x: X + side * 400, y: Y - 1000 };
    chain(this.infoGroup, [[BEATEN / 3, { alpha: 0 }]]);
    chain(this.pet, [[BEATEN / 2, { alpha: 0 }]]);
    await new Promise<void>((done) => chain(this.figureGroup, [[BEATEN, away, Ease.sineOut]]).call(done));
  }

  protected override detached(): void {
    super.detached();
    this.stopMoving();
    this.avatar.Dispose();
  }
}
