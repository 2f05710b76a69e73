/*
 * Shows the player's figure, facts, power and skill cells, and lets him reorder, raise and reset
 * skills. `OnOpen` subscribes to the messages and draws everything once; later messages redraw
 * just the part they concern. `updateSkillGroup` reads the skills and their order from the models,
 * fills the cells and ends in `select`, which in turn redraws the details. Touches and buttons
 * send requests and leave the local order alone, so the view changes when the models report the
 * result.
 */
import { MessageDef } from '../../core/bus/MessageDef';
import { GameConst } from '../../core/constants/GameConst';
import { GameModules } from '../../core/modules/GameModules';
import { say } from '../../core/text/say';
import { text, tip } from '../../core/text/words';
import { UIUtils } from '../../core/ui/UIUtils';
import { Util } from '../../core/util/Util';
import { BaseView } from '../../core/view/BaseView';
import { parseMarkup, TouchEvent } from '../../engine';
import { AppInfo } from '../../launcher/app/AppInfo';
import { RequestId } from '../../net/protocol/messages';
import { CostType } from '../../ui/currency/CostItem';
import { RoleShowSpine } from '../../ui/spine';
import { CardDrag, cellAt } from '../../ui/touch';
import { openWindow, showWayTo } from '../../ui/windows';
import { keyAttributes } from '../attributes/keyAttributes';
import { KungfuSkillCell } from './cells';
import { RoleMainWin, RoleTabType } from './RoleMainWin';
import { strengthAt } from './rules';
import { canRaise, ownSkills, priceOf, type SkillEntry, skillsByPlace } from './skills';

const LEVEL = 30030136; // 等级：
const UNLOCKS_AT = 30030133; // 级解锁
const PLAYER_LEVEL = 30020021; // {0}级

/**
 * Merging the interface with the class gives it the typed members of the skin without any runtime
 * code.
 */
export interface RoleInfoPanel extends RoleInfoPanelSkin {}
/** The player's character: kung-fu, skills and power. */
export class RoleInfoPanel extends BaseView {
  private skills: SkillEntry[] = [];
  /**
   * Place → index in `skills`. With [1, 2, 0, 3, 4] the first cell shows skill 1. Requests take
   * the skill index, so a place has to be translated here first.
   */
  private sequence: number[] = [];
  /**
   * A place in the row of cells, not a skill index.
   */
  private selected = 0;
  private figure: RoleShowSpine | undefined;
  private drag: CardDrag<KungfuSkillCell> | undefined;

  private get cells(): KungfuSkillCell[] {
    return this.skillGroup.children as KungfuSkillCell[];
  }

  protected override childrenCreated(): void {
    super.childrenCreated();
    const role = () => GameModules.RoleModel;
    const placeOf = (cell: KungfuSkillCell) => this.cells.indexOf(cell);
    // Selection reacts to the start of a touch and ignores locks, so a locked skill can be
    // inspected although it cannot be dragged.
    for (const cell of this.cells) cell.addEventListener(TouchEvent.BEGIN, () => this.select(placeOf(cell)));
    // Passed as a function because cells lock and unlock with the player's level, while the drag
    // object is created once.
    const openCell = cellAt(() => this.cells.filter(({ isLocked }) => !isLocked));
    this.drag = new CardDrag(this, {
      cardAt: openCell,
      placeAt: openCell,
      copy: ({ data }) => Object.assign(new KungfuSkillCell(), { data }),
      // The original turns transparent rather than invisible while its copy is carried, so it
      // keeps its place in the group.
      lift: (cell, lifted) => {
        cell.alpha = lifted ? 0 : 1;
      },
      // Sends the skill index and the target place. Carrying the first cell to the third in [0, 1,
      // 2, 3, 4] sends (0, 2), which leads to [1, 2, 0, 3, 4]. A drop outside the open cells or on
      // the same skill sends nothing.
      drop: (_from, to, { index }) => {
        if (to && to.data.index !== index) role().sendKungfuSkillSequenceChange(index, placeOf(to));
      },
    });
    this._AddClick(this.changeBtn, () => openWindow('ResetKungfuWin'));
    this._AddClick(this.resetBtn, this.reset);
    this._AddStep(this.upgradeBtn, RequestId.kungfuSkillUpgrade, this.upgrade);
    this._AddClick(this.attrBtn, () => openWindow('HeroInfoAttrView', role().getAllAttr()));
    this._AddClick(this.wingsBtn, () => openWindow('FormationInfoView'));
    this._AddClick(this.lookBtn, () => openWindow('EquipFashionView'));
  }

  protected override OnOpen(): void {
    this.observe(MessageDef.ROLE_INFO_PANEL_UPDATE, this.updateSkillGroup);
    this.observe(MessageDef.ROLE_INFO_PANEL_CHANGESKILL, this.updateSkillGroup);
    this.observe(MessageDef.ROLE_INFO_PANEL_CHANGEKUNGFU, this.refresh);
    this.observe(MessageDef.PLAYER_LEVEL_UPDATE, this.refresh);
    this.observe(MessageDef.STAGE_UPDATE, this.showFacts);
    this.observe(MessageDef.PLAYER_RENAME, this.showFacts);
    this.observe(MessageDef.CHANGE_IDLE_MAP_ROLE_SHOW, this.showFigure);
    // A change while the panel is open is animated; on opening, the number is set directly.
    this.observe(MessageDef.ROLE_ATTR_UPDATE, () => {
      this.powerCell.playAnim(GameModules.RoleModel.calAllPower());
      this.showAttributes();
    });
    this.figure = new RoleShowSpine();
    // The companion floats above the shoulder. Beside the figure, the wings would cover it.
    Object.assign(this.figure.spiriteOffset, { x: -120, y: -192 });
    this.roleGroup.addChild(this.figure);
    this.selected = 0;
    showWayTo(this.wingsBtn, 'FormationInfoView');
    showWayTo(this.lookBtn, 'EquipFashionView');
    if (AppInfo.ckState) Util.setIncludeInLayoutVisible(this.lookBtn, false);
    this.powerCell.setValue(GameModules.RoleModel.calAllPower());
    this.showFigure();
    this.showAttributes();
    this.refresh();
  }

  protected override OnClose(): void {
    // A drag may still be running when the panel closes. Clearing `figure` afterwards turns a late
    // `showFigure` into a no-op, and `OnOpen` creates a new one.
    this.drag?.cancel();
    this.figure?.Dispose();
    this.figure?.removeFromParent();
    this.figure = undefined;
  }

  private refresh(): void {
    this.showFacts();
    this.updateSkillGroup();
  }

  private showFacts(): void {
    const { RoleModel: role, PlayerInfoModel: player } = GameModules;
    // An empty name also falls back to the placeholder, hence `||`.
    this.nameLab.text = player.playerInfo?.name || GameConst.NAMELESS;
    const stage = role.getNameByStage(role.roleInfo?.stage ?? 1);
    this.stageLab.text = `${text(PLAYER_LEVEL, player.playerInfo?.level ?? 1)}·${stage}`;
    this.kungfuImg.source = GameModules.Config.RoleKungFuConfig?.[role.kungfuId]?.nameIcon ?? '';
  }

  private showFigure(): void {
    const { figure } = this;
    // The callback is set before the data, so it is in place when loading ends.
    figure?.setLoadCallBack(() => figure.setAnimtion(0, 'm_stand_1', true));
    figure?.setData(GameModules.FashionModel.GetShowData());
  }

  private showAttributes(): void {
    this.attrList.updateData(keyAttributes(GameModules.RoleModel.getAllAttr()));
  }

  private updateSkillGroup(): void {
    const { RoleModel: role } = GameModules;
    const info = role.getKungfuInfoById(role.kungfuId);
    const skills = ownSkills();
    // Without data the cells and the last selection stay as they are.
    if (!info || !skills.length) return;
    // Taken before `sequence` is replaced, since it tells which skill was selected under the old
    // order.
    const chosen = this.sequence[this.selected];
    this.skills = skills;
    this.sequence = skillsByPlace(skills, info.sequence);
    this.cells.forEach((cell, place) => {
      const skillData = skills[this.sequence[place]];
      if (!skillData) return;
      cell.data = { index: this.sequence[place], skillData };
      UIUtils.ShowRedPoint(cell, canRaise(skillData));
    });
    // The selection follows a skill to its new place.
    const isMoved = chosen !== undefined && this.sequence[this.selected] !== chosen;
    // Example: place 0 held skill 0 and the order becomes [1, 2, 0, 3, 4]. Place 0 now holds 1, so
    // the selection moves to place 2. A skill that is gone gives −1, which becomes place 0.
    this.select(isMoved ? Math.max(0, this.sequence.indexOf(chosen)) : this.selected);
  }

  protected override playerChanged(): void {
    this.updateSkillGroup();
  }

  private select(place: number): void {
    // There is no shortcut for an unchanged place, because `updateSkillGroup` relies on this call
    // to redraw the details after an upgrade.
    this.selected = place;
    this.cells.forEach((cell, i) => {
      cell.selectImg.visible = i === place;
    });
    this.updateSkillInfo();
  }

  private updateSkillInfo(): void {
    const entry = this.skills[this.sequence[this.selected]];
    if (!entry) return;
    const row = GameModules.Config.SkillConfig?.[entry.id];
    this.skillLab.text = text(row?.skillName ?? 0);
    this.skillDescLab.textFlow = parseMarkup(text(row?.desc ?? 0));
    this.tagList.updateData(row?.tagIcons ?? []);
    // Level 3 gives a factor of 1.08, shown as 108%. Rounding removes floating-point remainders. A
    // locked skill shows the level that unlocks it instead.
    this.levelLab.text = entry.isUnlock
      ? `${text(LEVEL)}${entry.level}　${say('威力{0}%', Math.round(100 * strengthAt(entry.level)))}`
      : `${entry.unlockLv}${text(UNLOCKS_AT)}`;
    // A locked skill or one at the highest level has no price, which hides the upgrade group.
    const cost = priceOf(entry);
    this.upgradeGroup.visible = !!cost;
    UIUtils.ShowRedPoint(this.upgradeBtn, canRaise(entry));
    if (cost) this.costItem.data = { costType: CostType.Prop, costId: cost.id, costCount: cost.count };
  }

  private reset(): void {
    // With all skills at level 1 a reset would change nothing, so a tip replaces the request.
    if (this.skills.some(({ level }) => level > 1))
      GameModules.RoleModel.sendResetKungfuSkill(GameModules.RoleModel.kungfuId);
    else tip(say('所有技能都是一级，无需重置'));
  }

  private upgrade(): void {
    // The request needs the skill index, not the place of the cell.
    const index = this.sequence[this.selected];
    const cost = priceOf(this.skills[index]);
    if (cost && GameModules.ItemModel.checkItemEnough(cost.id, cost.count))
      GameModules.RoleModel.sendKungfuSkillUpgrade(index);
  }
}
// Runs when the module is loaded. Importing it is what puts the page into the window.
RoleMainWin.Type(RoleTabType.Info)(RoleInfoPanel);
