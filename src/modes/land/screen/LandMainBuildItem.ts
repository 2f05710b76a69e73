/*
 * Shows one building of the farm on display with its picture, level and name, and opens the
 * upgrade window on a tap. The panel passes the type to init, which keeps it for the click
 * handler, so one handler serves whichever building was set last.
 */
import { System } from '../../../core/ids';
import { GameModules } from '../../../core/modules/GameModules';
import { text } from '../../../core/text/words';
import { Component } from '../../../engine';
import { openWindow } from '../../../ui/windows';
import { Building } from '../rules';

const LEVEL = 30020021; // {0}级

/** Picture, name plate and description of each building. */
export const buildingLooks: Record<Building, readonly [image: string, board: string, description: number]> = {
  [Building.Scarecrow]: ['ltzz_bm_jianzhu3', 'ltzz_bm_jianzhuming2', 30031934], // 吓退小偷，失窃的收成会自行飞回一部分
  [Building.Well]: ['ltzz_bm_jianzhu1', 'ltzz_bm_jianzhuming1', 30031935], // 灵泉滋养，每日的灵种更多，也更容易变异
  [Building.House]: ['ltzz_bm_jianzhu2', 'ltzz_bm_yaoyuange', 30031936], // 药园有方，灵田的收成更好
};

export interface LandMainBuildItem extends LandMainBuildItemSkin {}
/** A building on the farm. */
export class LandMainBuildItem extends Component {
  private type = Building.Scarecrow;

  protected override childrenCreated(): void {
    super.childrenCreated();
    this.addClickEvent(() => openWindow('LandBuildLvupPanel', this.type));
  }

  init(type: Building): void {
    this.type = type;
    const { LandModel: model, Config, SystemTipsModel } = GameModules;
    this.image.source = buildingLooks[type][0];
    this.nameLab.text = `${text(LEVEL, model.getCurBuildLv(type))} ${text(Config.PlantBaseConfig?.buildName[type] ?? 0)}`;
    // Without SystemTipsModel this is undefined, which counts as not seen.
    const isSeen = SystemTipsModel?.isClickSystem(System.Farm, 'buildUpgrade');
    // The level above belongs to the farm on display, but an upgrade is only hinted at on the
    // player's own farm. LandMainPanel sets the buildUpgrade mark when it closes, which ends the
    // hint.
    this.redImg.visible = model.checkIsSelfLand() && !isSeen && model.checkBuildCanUpgrade(type);
  }
}
