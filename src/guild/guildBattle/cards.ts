import { GameModules } from '../../core/modules/GameModules';
import { ResDataPath } from '../../core/resources/ResDataPath';
import { Util } from '../../core/util/Util';
import { ItemRenderer } from '../../core/view/ItemRenderer';
import { Component } from '../../engine';
import { badgeOf } from '../../ui/popups/cells/RankItem';
import { showStanding } from '../../ui/spine';
import type { BattleGuild, PastGuild } from './messages';

const [GAIN, LOSS] = [0x55f54d, 0xff5353];

export interface GuildBattleStarCell extends GuildBattleStarCellSkin {}
/** A star of a defender. */
export class GuildBattleStarCell extends ItemRenderer<string> {
  protected override dataChanged(): void {
    this.starImg.source = this.data ?? '';
  }
}

export interface GuildScoreCell extends GuildScoreCellSkin {}
/** The score of a guild, and by how much a battle has changed it. */
export class GuildScoreCell extends ItemRenderer<{ value1: number; value2?: number }> {
  protected override dataChanged(): void {
    if (!this.data) return;
    const { value1, value2 = 0 } = this.data;
    this.currentState = value2 ? 'stateB' : 'stateA';
    this.valueLab.text = String(value1);
    this.changeLab.text = value2 > 0 ? `+${value2}` : String(value2);
    this.changeLab.textColor = value2 > 0 ? GAIN : LOSS;
  }
}

type Shown = Omit<PastGuild, 'changeScore'> & Partial<Pick<PastGuild, 'changeScore'>>;

export interface GuildBattleGuildShowCell extends GuildBattleGuildShowCellSkin {}
/** A guild with its flag and result: in a current battle, in a past one, or on the podium of the season. */
export class GuildBattleGuildShowCell extends Component {
  /** Without a rank there is no badge. */
  setData({ summary, score, star }: BattleGuild, rank = 0): void {
    this.show({ ...summary, score, star });
    this.rankImg.source = rank ? badgeOf(rank) : '';
  }

  show({ name, icon, serverName, star, score, changeScore }: Shown): void {
    this.flagImg.source = GameModules.AllianceModel.getGuildIconById(icon);
    this.nameLab.text = name;
    this.serverLab.text = `[${serverName}]`;
    this.starLab.text = String(star);
    this.scoreCell.data = { value1: score, value2: changeScore };
  }
}

type Look = Parameters<typeof GameModules.FashionModel.CreteShowDataByInfo>[0];
type Parts = Pick<GuildBattleHeroShowItemSkin, 'avatar' | 'pet'>;

/** Shows a defender and his pet. */
export function showDefender({ avatar, pet }: Parts, look: Look): void {
  const { FashionModel, Config } = GameModules;
  avatar.setLoadCallBack(() => avatar.setEntityAnimtion(0, 'm_stand_1', true));
  avatar.setData(FashionModel.CreteShowDataByInfo(look));
  const id = FashionModel.getShowPetIdPlayer(look);
  Util.setIncludeInLayoutVisible(pet, id > 0);
  if (id > 0) showStanding(pet, ResDataPath.GetSpineShow(Config.PetConfig?.[id]?.appearId));
}
