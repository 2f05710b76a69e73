/*
 * Lets a developer pick a character and one of its skills for a local fight, or replay the record
 * in the text field. OnOpen builds the entries and restores the last selection. `choose` handles
 * both taps and restoring, and keeps the lists, the shared selection in `RaidMgr.editorSclect`,
 * the stored index and the displayed model in agreement. The fight then takes its character and
 * skill from the selected list indexes.
 */
import { GameModules } from '../../core/modules/GameModules';
import { tip } from '../../core/text/words';
import { Util } from '../../core/util/Util';
import { BaseEuiView } from '../../core/view/BaseEuiView';
import { ItemRenderer } from '../../core/view/ItemRenderer';
import { frame, type ItemTapEvent, resources } from '../../engine';
import { LocalStorageUtil } from '../../launcher/app/LocalStorageUtil';
import { RoleShowSpine, SpineHelper } from '../../ui/spine';
import { EntityType } from '../entity/BattleEntityData';
import { figureOf, scaleOf } from '../entity/figures';
import { LocalBattleHelp } from '../fight/local/LocalBattleHelp';
import { BattleTurnDataParse } from '../record/BattleTurnDataParse';
import { type EditorEntry, editorEntries } from './entries';

const CHOSEN = 'battle_editorIndex';
const CHOOSE_FIGHTER = 30032716; // 请选择角色
const CHOOSE_SKILL = 30032717; // 请选择技能
const NO_ICON = 'common_bm_jinengdi';

export interface EditorHeroItem extends EditorHeroItemSkin {}
export class EditorHeroItem extends ItemRenderer<EditorEntry> {
  protected override dataChanged(): void {
    const { name, icon } = this.data;
    this.labHeroName.text = name;
    // An icon that is not available leaves the picture blank.
    this.imgHeroIcon.source = resources.has(icon) ? icon : '';
  }
}

export interface EditorHeroSkillItem extends EditorHeroSkillItemSkin {}
export class EditorHeroSkillItem extends ItemRenderer<number> {
  protected override dataChanged(): void {
    const { skillName = 0, desc = 0, icon = '' } = GameModules.Config.SkillConfig?.[this.data] ?? {};
    // A skill without a row or a name shows its number, so it can still be told from the others.
    this.nameLabel.textFlow = skillName ? Util.generateTextFlowByLangId(skillName) : [{ text: String(this.data) }];
    this.descLabel.textFlow = desc ? Util.generateTextFlowByLangId(desc) : [];
    this.iconImg.source = resources.has(icon) ? icon : NO_ICON;
  }
}

export interface EditorBattleView extends EditorBattleViewSkin {}
/** Developer tool: lets any character use a skill against the player, or replays a fight record. */
export class EditorBattleView extends BaseEuiView {
  private entries: EditorEntry[] = [];
  private role: RoleShowSpine | undefined;

  protected override initUI(): void {
    this._AddClick(this.battleBtn, this.fight);
    this._AddClick(this.localDataBtn, this.replay);
    this._AddItemClick(this.heroList, (event) => this.choose((event as ItemTapEvent).itemIndex));
    this._AddItemClick(this.skillList, (event) => {
      // Kept outside the view, so OnOpen can restore the skill when the view is opened again.
      GameModules.RaidMgr.editorSclect.skillIndex = (event as ItemTapEvent).itemIndex;
    });
  }

  protected override OnOpen(): void {
    this.input.text = BattleTurnDataParse.BattleDataRecord;
    // Must precede getIndex, which checks the stored index against these entries.
    this.entries = editorEntries();
    this.heroList.updateData(this.entries, true);
    // Read before `choose`, which resets the skill to 0. With 2 stored, `choose` writes 0 and the
    // line after it puts 2 back.
    const { skillIndex } = GameModules.RaidMgr.editorSclect;
    this.choose(this.getIndex());
    GameModules.RaidMgr.editorSclect.skillIndex = this.skillList.selectedIndex = skillIndex;
    // Scrolling waits for the rendering, when the list has laid out its new items.
    frame.afterRender(() => this.heroList.moveToIndex(this.heroList.selectedIndex), this);
  }

  /** Index of the last selected character; 0 if it no longer exists. */
  getIndex(): number {
    // Missing or unreadable text becomes 0. A stored 12 with just 10 entries also gives 0, and so
    // does an empty list, for which `choose` then finds no entry.
    const index = Number(LocalStorageUtil.getItem(CHOSEN)) || 0;
    return this.entries[index] ? index : 0;
  }

  private choose(index: number): void {
    // Undefined if the list is empty; the skills, name and model are then cleared.
    const entry = this.entries[index];
    GameModules.RaidMgr.editorSclect.heroIndex = this.heroList.selectedIndex = index;
    LocalStorageUtil.setItem(CHOSEN, String(index));
    this.skillList.updateData(entry?.skills ?? [], true);
    // The index belonged to the skills of the previous character, so it starts again at the first
    // one.
    GameModules.RaidMgr.editorSclect.skillIndex = this.skillList.selectedIndex = 0;
    this.nameTxt.text = entry?.name ?? '';
    // Removes the old figure first, or the new one would be drawn together with it.
    this.clearModel();
    if (entry) this.updateModel(entry);
  }

  private updateModel({ id, type, subJob = 0 }: EditorEntry): void {
    const scale = scaleOf(type, id);
    // Actors are put together from clothes data by RoleShowSpine, while the other types have a
    // single figure file.
    if (type === EntityType.Actor) {
      const role = new RoleShowSpine();
      this.role = role;
      role.scaleX = role.scaleY = scale;
      // Registered before the data is set, so the callback is in place whenever loading finishes.
      role.setLoadCallBack(() => role.setAnimtion(0, 'm_stand_1', true));
      role.setData(GameModules.FashionModel.CreteShowDataByInfo(LocalBattleHelp.GetShowServerData(id, subJob)));
      this.model.addChild(role);
      return;
    }
    const figure = SpineHelper.createAsyncSpine(figureOf(type, id));
    // Without a figure the model area stays empty, but the character can still be chosen.
    if (!figure) return;
    figure.scaleX = figure.scaleY = scale;
    // Elves use another name for the standing animation than the other types in this branch.
    figure.setAnimation(0, type === EntityType.Elf ? 'm_stand' : 'm_stand_1', true);
    this.model.addChild(figure);
  }

  private clearModel(): void {
    // An actor needs its own Dispose besides being detached; the other figures are just removed.
    this.role?.Dispose();
    this.role = undefined;
    this.model.removeChildren();
  }

  private fight(): void {
    const entry = this.entries[this.heroList.selectedIndex];
    // Undefined if there is no character or no skill at this index. The character is tested first,
    // so the message names the first thing to choose.
    const skill = entry?.skills[this.skillList.selectedIndex];
    const { RaidModel } = GameModules;
    if (!entry) tip(CHOOSE_FIGHTER);
    else if (!skill) tip(CHOOSE_SKILL);
    else {
      this.CloseSelf();
      RaidModel.doLocalBattleAction(entry.id, entry.type, [skill]);
    }
  }

  private replay(): void {
    // The view stays open if the text does not lead to a replay, so it can be edited and tried
    // again.
    if (GameModules.RaidModel.doLocalServerData(this.input.text)) this.CloseSelf();
  }

  protected override OnClose(): void {
    // The role is disposed of on closing too, since OnOpen builds a new model through `choose`.
    this.clearModel();
  }
}
