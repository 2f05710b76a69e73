/*
 * Lets the player choose a mount of the same kind as material, previews the result and sends the
 * absorption. The view stores two uids and fetches the mounts from the model whenever it needs
 * them, so it does not hold on to outdated objects. A tap on the list dispatches a message that
 * the view itself observes; updateUI then stores the uid and redraws everything. The window closes
 * once its main mount can no longer be found.
 */
import { dispatch } from '../../core/bus/MessageCenter';
import { MessageDef } from '../../core/bus/MessageDef';
import { GameModules } from '../../core/modules/GameModules';
import { ResDataPath } from '../../core/resources/ResDataPath';
import { text, tip } from '../../core/text/words';
import { Util } from '../../core/util/Util';
import { BaseEuiView } from '../../core/view/BaseEuiView';
import { type DisplayObject, type ItemTapEvent, parseMarkup } from '../../engine';
import { askInTurn } from '../../ui/popups/warn/questions';
import { QualityUtil } from '../../ui/values/QualityUtil';
import { levelText, nameOf, passiveLooks, skillWords, stepOf } from './describe';
import { MOST_STARS, type Mount, qualityOf, starAttributes, swallowGain } from './rules';

const TITLE = 30030603; // 升星
const CHOOSE_FIRST = 30030629; // 请先选择要吞噬的坐骑
const FULL = 30030631; // 坐骑已达到最高星级
const PLANNED = 30096006; // 该坐骑正在方案中使用
const TOO_MANY = 30030645; // 星级将超过上限，多出的部分会浪费，确定吞噬吗？
const GROWN = 30020280; // 作为材料的坐骑已经升过级，只返还部分驭风石，确定吞噬吗？
const PASSIVES_GROW = 30030634; // 被动技能等级 +{0}
const SKILL_GROWS = 30020185; // 坐骑技能等级
/**
 * Takes the place of a uid when nothing is selected. The code relies on the model finding no mount
 * for it.
 */
const NONE = -1;

const tables = () => GameModules.Config;

/** Mounts of the same kind that are neither equipped nor locked. Presets may still use them. */
export function materialsFor({ id, uid }: Mount): Mount[] {
  const { MountModel: model } = GameModules;
  const ridden = model.getEquippedMount();
  // The mount itself has the same id as its materials, so it must be excluded by its uid, together
  // with the equipped one.
  return model
    .getAllMountData()
    .filter((mount) => mount.id === id && !mount.lock && ![uid, ridden].includes(mount.uid));
}

export interface MountSwallowView extends MountSwallowViewSkin {}
/** Lets a mount absorb another one of its kind and gain its stars. */
export class MountSwallowView extends BaseEuiView {
  private mountUid1 = NONE;
  private mountUid2 = NONE;

  protected override initUI(): void {
    this.popAniTarget = this.commonWin;
    this._AddClick(this.btnSwitch, () => this.updateUI(NONE));
    this._AddClick(this.btnSwallow, this.swallow);
    this._AddItemClick(this.list, ({ item }: ItemTapEvent) => {
      const { uid } = item as Mount;
      // Mounts used in a preset stay in the list, but a tap on them only explains why they cannot
      // be chosen.
      if (GameModules.PresetModel?.IsMountUsed(uid)) tip(PLANNED);
      else dispatch(MessageDef.MOUNT_SWALLOW_VIEW_UPDATE, uid);
    });
  }

  protected override OnOpen(uid: number): void {
    this.commonWin.Title = text(TITLE);
    this.observe(MessageDef.MOUNT_SWALLOW_VIEW_UPDATE, this.updateUI);
    // Passes the current material again, so the selection survives an update. If that mount is
    // gone, its getter finds nothing and the view asks for a selection again.
    this.observe(MessageDef.MOUNT_MAIN_PANEL_UPDATE, () => this.updateUI(this.mountUid2));
    // Must be set before updateUI, which closes the window if this uid finds no mount.
    this.mountUid1 = uid;
    this.updateUI(NONE);
  }

  private get mount(): Mount | null {
    return GameModules.MountModel.getMountDataByUid(this.mountUid1);
  }

  private get material(): Mount | null {
    return GameModules.MountModel.getMountDataByUid(this.mountUid2);
  }

  private updateUI(material: number): void {
    const { mount } = this;
    if (!mount) {
      this.CloseSelf();
      return;
    }
    // Must be stored before the groups below are set, because the material getter reads it.
    this.mountUid2 = material;
    const materials = materialsFor(mount);
    this.updateMainInfo(mount);
    this.list.updateData(materials);
    this.groupEmpty.visible = !materials.length;
    this.groupSelect.visible = !this.material;
    this.groupSwallow.visible = !!this.material;
    if (this.material) this.updateSwallowInfo(mount, this.material);
  }

  private updateMainInfo(mount: Mount): void {
    const quality = qualityOf(tables(), mount);
    this.mainMountShow.SetMountData(mount.id, mount.star);
    this.imgQuality.source = ResDataPath.GetQualityIconBg(quality);
    this.labName.text = `${levelText(mount.level)} ${nameOf(mount)}`;
    QualityUtil.setLabelQualityStyle(this.labName, quality);
    this.listAttrIcon.updateData(passiveLooks(mount));
    const skill = skillWords(mount);
    this.labSkillDesc.textFlow = parseMarkup(skill ? `<b>${skill.name}</b> ${skill.desc}` : '');
  }

  private updateSwallowInfo(mount: Mount, material: Mount): void {
    this.secondaryMount.data = { state: 'normal', mountData: material };
    const { star, passives } = swallowGain(mount, material);
    // Both values belong to the same mount at its current level and differ only in the star count,
    // so the lines show what the stars add.
    const [now, then] = [mount.star, star].map((stars) => starAttributes(tables(), mount, stars));
    this.nowStars.star = mount.star;
    this.thenStars.star = star;
    // Goes through the future attributes, so one that first appears at the higher star count is
    // shown as growing from 0.
    this.listRewardAttr.updateData(Object.entries(then).map(([id, val]) => stepOf(Number(id), now[id] ?? 0, val)));
    const { skillConds = [] } = tables().SwordConfig?.[mount.id] ?? {};
    // Counts the star thresholds crossed. From 2 to 5 stars with thresholds 1, 3 and 5 the result
    // is 2: the 1 was reached before, and the 5 is included.
    const stages = skillConds.filter((needed) => needed > mount.star && needed <= star).length;
    this.labUpAttr.text = text(PASSIVES_GROW, passives);
    this.labUpSkill.text = `${text(SKILL_GROWS)} +${stages}`;
    Util.setIncludeInLayoutVisible(this.labUpAttr, passives > 0);
    Util.setIncludeInLayoutVisible(this.labUpSkill, stages > 0);
  }

  private swallow(): void {
    const { mount, material } = this;
    if (!material || !mount) {
      tip(CHOOSE_FIRST);
      return;
    }
    // A mount that is already full is refused outright, while going past the limit only leads to a
    // question below.
    if (mount.star >= MOST_STARS) {
      tip(FULL);
      return;
    }
    // A material counts as its own stars plus one. If the limit were 5, a mount with 3 stars and a
    // material with 1 would reach exactly 5 without a question, while a material with 2 would
    // bring up the first one.
    askInTurn(
      [
        mount.star + material.star + 1 > MOST_STARS && { text: text(TOO_MANY) },
        material.level > 1 && { text: text(GROWN) },
      ],
      () => GameModules.MountModel.SendSwallow(mount.uid, material.uid),
    );
  }

  GetGuideTarget(): Record<number, DisplayObject | undefined> {
    return { 2: this.list.children[0] };
  }
}
