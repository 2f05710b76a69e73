import { MessageDef } from '../../core/bus/MessageDef';
import { GameModules } from '../../core/modules/GameModules';
import { CommonUtils } from '../../core/util/CommonUtils';
import { Util } from '../../core/util/Util';
import { BaseEuiView } from '../../core/view/BaseEuiView';
import { LayerManager } from '../../core/view/LayerManager';
import { frame } from '../../engine';
import { GameUtil } from '../../ui/values/GameUtil';

const [DIAMONDS, GOLD] = [1, 2];
const SHOWN_ATTRIBUTES = [1, 2, 3];

export interface MainPanel extends MainPanelSkin {}
/** The main screen: the map with the player's figure, what he wears, and the chest. */
export class MainPanel extends BaseEuiView {
  static override LAYER_LEVEL = LayerManager.UI_Main;
  static override IS_FULL = true;
  static override VIEW_POP_ANIMATION_SHOW = false;

  protected override initUI(): void {
    frame.afterRender(() => GameModules.CommonRaidModel.EnterNormapMap());
  }

  protected override OnOpen(): void {
    for (const event of ['ITEM_UPDATE3', MessageDef.PLAYER_LEVEL_UPDATE]) this.observe(event, this.showLevel);
    this.observe('ROLE_ATTR_UPDATE', this.showAttributes);
    this.observe('EQUIP_UPDATE', () => this.equipPanel.refresh());
    this.goldItem.data = { itemId: GOLD };
    this.diamondItem.data = { itemId: DIAMONDS };
    this.showLevel();
    this.showAttributes();
  }

  protected override OnResume(): void {
    GameModules.CommonRaidModel.EnterNormapMap();
  }

  private showLevel(): void {
    const { playerInfo } = GameModules.PlayerInfoModel;
    const { exp, maxExp } = GameModules.PlayerInfoModel.getPlayerExp();
    this.playerNameLabel.text = playerInfo?.name || '无名修士';
    this.levelLabel.text = `Lv.${playerInfo?.level ?? 1}`;
    this.expProgressBar.labelFunction = () => `${CommonUtils.overLength(exp)}/${CommonUtils.overLength(maxExp)}`;
    this.expProgressBar.maximum = maxExp;
    this.expProgressBar.value = exp;
  }

  private showAttributes(): void {
    const values = GameModules.RoleModel.getAllAttr();
    this.powerLabel.text = CommonUtils.overLength(GameModules.RoleModel.getPower());
    this.attrLabel.text = SHOWN_ATTRIBUTES.map(
      (id) => `${Util.parseAttrName(id)} ${GameUtil.formatAttrValue(id, values[id] ?? 0)}`,
    ).join('    ');
  }
}
