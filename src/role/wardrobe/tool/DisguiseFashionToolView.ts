/*
 * Shows a preview figure whose clothes, action and marked bone can be chosen freely. A tab selects
 * the part, a tap in the list puts the entry into the local look through withEntry, and play then
 * dresses the stage again and the list is refreshed. The marker works separately: a frame callback
 * looks up the entered bone again and again while the view is open. OnOpen creates the stage that
 * the other methods rely on, and OnClose stops the callback before closing it.
 */
import { createAtkPool } from '../../../battle/idle/attackPool';
import { WeaponAnimType } from '../../../battle/idle/attackRows';
import { GameModules } from '../../../core/modules/GameModules';
import { text } from '../../../core/text/words';
import { BaseEuiView } from '../../../core/view/BaseEuiView';
import { ItemRenderer } from '../../../core/view/ItemRenderer';
import { type Button, frame, type ItemTapEvent, Phase } from '../../../engine';
import { openDropDown } from '../../../ui/popups/lists/dropDown';
import { PopupScrollList } from '../../../ui/popups/lists/PopupList';
import { ShowDataKey as Key, type ShowData, SpineHelper } from '../../../ui/spine';
import { appearanceOf, ShowPartType } from '../../../ui/spine/avatarParts';
import { AvatarStage } from '../AvatarStage';
import { SUIT, type ToolEntry, toolEntries, withEntry } from './toolLists';

// biome-ignore format: by kind
const ACTIONS = [
  'm_attack_1_a', 'm_attack_2_a', 'm_attack_4_a', 'm_attack_6_a', 'm_attack_7_a', 'm_attack_8_a',
  'm_attack_1_b', 'm_attack_2_b', 'm_attack_4_b', 'm_dash_1_1', 'm_dash_1_2', 'dash_normal',
  'm_stand_1', 'm_stand_2', 'm_stand_3', 'm_move_1', 'm_move_2', 'm_moveStop', 'm_moveStop_2',
  'die', 'stun', 'hurt', 'a_1',
];
/** Parts whose bones can be marked. */
const PARTS = [...Array.from({ length: 16 }, (_, i) => i + 1), ShowPartType.boneAction];

/**
 * Order of the tabs; a tap is translated back to its part by index. Names given as strings are
 * shown directly, numbers are text ids.
 */
const TABS: readonly (readonly [part: Key, name: string | number])[] = [
  [SUIT, '套装'],
  [Key.lian, '脸'],
  [Key.wuqi, 30020104], // 武器
  [Key.toukui, 30020105], // 头冠
  [Key.shenti, 30020106], // 衣袍
  [Key.tui, 30020112], // 长裤
  [Key.wing, 30032100], // 羽翼
  [Key.sword, 30030600], // 坐骑
  [Key.spirit, 30035501], // 灵伴
];
/**
 * Stands in for the weapon when the look has none, so that an impact effect can still be found.
 */
const WEAPON = 30401;

export interface DisguiseFashionToolItem extends DisguiseFashionToolItemSkin {}
export class DisguiseFashionToolItem extends ItemRenderer<ToolEntry> {
  protected override dataChanged(): void {
    this.icon.source = this.data.icon;
    this.idLab.text = String(this.data.id);
    this.selectImg.visible = !!this.data.select;
  }
}

export interface DisguiseFashionToolView extends DisguiseFashionToolViewSkin {}
/** Developer tool: shows a figure with any clothes and animation, and marks the position of a bone. */
export class DisguiseFashionToolView extends BaseEuiView {
  private part = Key.wuqi;
  /**
   * Replaced by a new object on each change, never modified, so the object received from
   * FashionModel stays as it was.
   */
  private look: ShowData = {};
  /**
   * Index in ACTIONS, not the name of the animation.
   */
  private action = 0;
  /**
   * Index in PARTS. It differs from the value of ShowPartType, since the first part is 1.
   */
  private bonePart = 0;
  /**
   * Created anew on each opening; not available before OnOpen.
   */
  private stageOf!: AvatarStage;

  protected override initUI(): void {
    this._AddItemClick(this.tabList, (event) => this.changeTab(TABS[(event as ItemTapEvent).itemIndex][0]));
    this._AddItemClick(this.list, (event) => this.dress((event as ItemTapEvent).item.id));
    this._AddClick(this.actionBtn, () => this.choose(this.actionBtn, ACTIONS, this.action, (i) => this.play(i)));
    this._AddClick(this.partBtn, () => {
      // The enum is read in reverse here, from value to name.
      const names = PARTS.map((part) => ShowPartType[part]);
      this.choose(this.partBtn, names, this.bonePart, (i) => this.markPart(i));
    });
  }

  protected override OnOpen(part = Key.wuqi): void {
    this.stageOf = new AvatarStage(this.roleGroup);
    this.look = GameModules.FashionModel.GetShowData();
    this.tabList.updateData(
      TABS.map(([, name]) => (typeof name === 'string' ? name : text(name))),
      true,
    );
    this.markPart(0);
    // Needs the stage and the look, which are set above. The frame callback is started last
    // because it reads the stage too.
    this.play(0);
    this.changeTab(part);
    frame.start(this.mark, this, Phase.Layout);
  }

  protected override OnClose(): void {
    // The arguments must match those of frame.start for the callback to be found.
    frame.stop(this.mark, this, Phase.Layout);
    this.stageOf.close();
  }

  private choose(button: Button, names: readonly string[], selected: number, choose: (index: number) => void): void {
    const entries = names.map((str) => ({ str, width: 220, textSize: 20 }));
    openDropDown(button, { list: new PopupScrollList(), host: this, up: true, entries, selected, choose });
  }

  private changeTab(part: Key): void {
    this.part = part;
    this.tabList.selectedIndex = TABS.findIndex(([tab]) => tab === part);
    this.showEntries();
  }

  private showEntries(): void {
    this.list.updateData(toolEntries(this.part, this.look), true);
  }

  private dress(id: number): void {
    this.look = withEntry(this.look, this.part, id);
    // The current action starts again with the new clothes; afterwards the list is rebuilt to move
    // the selection mark.
    this.play(this.action);
    this.showEntries();
  }

  private play(action: number): void {
    this.action = action;
    this.actionBtn.label = ACTIONS[action];
    // The callback is set again on the figure that this call returns, so impacts continue after a
    // change of clothes or action.
    this.stageOf.dress(this.look, ACTIONS[action]).setHitCallBack(() => this.onHitFunc());
  }

  /** Plays the weapon's impact effect. */
  private onHitFunc(): void {
    const id = this.look[Key.wuqi] || WEAPON;
    const { boom, wuqiType = WeaponAnimType.dao } = appearanceOf(id);
    // Takes the first effect file of each attack for this weapon type. Attacks without a file add
    // nothing to the list.
    const hits = createAtkPool().normalAtkPool[wuqiType]?.flatMap(({ becastEff }) => becastEff?.files?.[0] ?? []) ?? [];
    // The weapon's own effect has priority over a random one from the attacks. If there are no
    // attacks with files, the index is 0, the result is undefined and nothing is played.
    const file = boom?.files?.[0] ?? hits[Math.floor(Math.random() * hits.length)];
    const effect = file && SpineHelper.createAsyncSpine(file);
    if (!effect) return;
    this.hitGroup.addChild(effect);
    void effect
      .setAnimation(0, 'a_1')
      .waitPlayEnd()
      .then(() => effect.removeFromParent());
  }

  private markPart(part: number): void {
    // No marker is moved here; mark uses the new index when it runs next.
    this.bonePart = part;
    this.partBtn.label = ShowPartType[PARTS[part]];
  }

  /** Attaches the marker to the entered bone. */
  private mark(): boolean {
    const { figure } = this.stageOf;
    const part = figure?.showPartMap[PARTS[this.bonePart] as ShowPartType];
    const name = this.boneInput.text;
    // With an empty name or a part that the figure lacks, no lookup takes place and the marker is
    // hidden.
    const bone = part && name && figure!.getBoneNodeInfo(part, name, this.markGroup);
    this.markImg.visible = !!bone;
    if (bone) {
      const { pos, rotation, scaleX, scaleY } = bone;
      // The rotation changes its sign: a bone turned by 30 is marked with -30.
      Object.assign(this.markImg, { x: pos.x, y: pos.y, rotation: -rotation, scaleX, scaleY });
    }
    return false;
  }
}
