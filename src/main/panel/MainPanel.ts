import { MessageDef } from '../../core/bus/MessageDef';
import { GameModules } from '../../core/modules/GameModules';
import { UIUtils } from '../../core/ui/UIUtils';
import { CommonUtils } from '../../core/util/CommonUtils';
import { Util } from '../../core/util/Util';
import { BaseEuiView } from '../../core/view/BaseEuiView';
import { LayerManager } from '../../core/view/LayerManager';
import { frame } from '../../engine';
import { openWindow } from '../../ui/neighbours';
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
    this.observe('SUMMON_MAP_BOSS_VIEW_UPDATE', this.showSummons);
    for (const button of [this.emojiBtn, this.summonBossBtn]) UIUtils.SetClickEffect(button, button, 0.9);
    this._AddClick(this.emojiBtn, () => openWindow('MainPopupEmojiPanel', this.emojiBtn));
    this._AddClick(this.summonBossBtn, () => openWindow('SummonMapBossPanel'));
    this.showSummons();
    this.goldItem.data = { itemId: GOLD };
    this.diamondItem.data = { itemId: DIAMONDS };
    this.showLevel();
    this.showAttributes();
  }

  protected override OnResume(): void {
    GameModules.CommonRaidModel.EnterNormapMap();
  }

  private showSummons(): void {
    const { summonCount = 0, summonExp = 0 } = GameModules.BoxLayerModel.getBoxInfo();
    const { mapBossCallCost = 0 } =
      (GameModules.Config as { ConstConfig?: { mapBossCallCost?: number } }).ConstConfig ?? {};
    this.summonLabel.text = summonCount ? `妖王 ×${summonCount}` : `妖王 ${summonExp}/${mapBossCallCost}`;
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
