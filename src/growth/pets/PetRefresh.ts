/*
 * Shows the passive skills of one pet and swaps those without a lock for random ones, at a price
 * that depends on how many are locked. The window keeps only the uid and reads the pet anew from
 * PetModel, so a change reaches the screen through the model's messages: a tap sends a request,
 * the reply updates the model, and the message redraws the list. The two smaller windows read
 * config tables and send nothing.
 */
import { MessageDef } from '../../core/bus/MessageDef';
import { GameModules } from '../../core/modules/GameModules';
import { text, tip } from '../../core/text/words';
import { BaseEuiView } from '../../core/view/BaseEuiView';
import { ItemRenderer } from '../../core/view/ItemRenderer';
import { parseMarkup } from '../../engine';
import { type TableData, TableView } from '../../ui/popups/TableView';
import { askInTurn } from '../../ui/popups/warn/questions';
import { SkillDetailType } from '../../ui/skills';
import { percent } from '../../ui/values/percent';
import { QualityUtil } from '../../ui/values/QualityUtil';
import { openWindow } from '../../ui/windows';
import { LEVEL } from './describe';
import { DEW, type Pet, rowOf, suits, washCost } from './rules';

const TITLE = 30032308; // 技能洗练
const WASH_LEVEL = 30032310; // 洗练等级
const ALL_LOCKED = 30032311; // 技能都已锁住，没有可洗练的了
const ALL_SKILLS = 30032313; // 技能一览
const PRECIOUS = 30032331; // 有珍贵的技能没有上锁，确定要洗练吗？
const CHANCES = 30032338; // 技能几率
const AT_LEVEL = 30020119; // {0}级
const NEXT_LEVEL = 30020120; // {0}级
const NO_NEXT = 30020130; // 已满级
const NONE = 30020131; // —
/** Minimum quality of a skill for a confirmation before it is washed. */
const DEAR = 7;
/**
 * A function, so the tables are looked up at each use and not when the module loads.
 */
const tables = () => GameModules.Config;

interface Entry {
  /** Passive skill id. */
  id: number;
  /**
   * Also the name of the skin state, since the renderer assigns it to currentState. The list of
   * all skills uses 'normal'.
   */
  state: 'lock' | 'unlock' | 'normal';
  isActive: boolean;
  uid?: number;
  /**
   * Position in the pet's passiveSkills, the same numbering that lockSkills uses. It is not the
   * position in the displayed list.
   */
  idx?: number;
}

/**
 * Merges with the class of the same name, so the skin's parts are typed without being declared as
 * fields.
 */
export interface PetRefreshItem extends PetRefreshItemSkin {}
/** A skill of a pet, with its lock. */
export class PetRefreshItem extends ItemRenderer<Entry> {
  protected override childrenCreated(): void {
    super.childrenCreated();
    this.btnLock.addClickEvent(() => {
      // Read at the click, so the handler acts on the entry shown at that moment. Entries without
      // a uid, as in the list of all skills, send nothing. The test is on uid because 0 is a valid
      // index.
      const { uid, idx = 0, state } = this.data;
      if (uid) GameModules.PetModel.sendLockSkill(uid, state !== 'lock', idx);
    });
  }

  protected override dataChanged(): void {
    const { id, state, isActive } = this.data;
    const gift = tables().PetPassiveSkillConfig?.[id];
    const row = tables().SkillConfig?.[gift?.skillId ?? 0];
    if (!gift || !row) return;
    this.currentState = state;
    this.labName.text = text(row.skillName);
    QualityUtil.setLabelQualityStyle(this.labName, gift.quality);
    this.labAttr.textFlow = parseMarkup(text(row.desc));
    this.skillItem.data = { id, skillType: SkillDetailType.Skill, quality: gift.quality, type: gift.type };
    this.alpha = isActive ? 1 : 0.5;
    this.labTips.visible = !isActive;
  }
}

export interface PetRefreshView extends PetRefreshViewSkin {}
/** Replaces the unlocked skills of a pet by random ones. */
export class PetRefreshView extends BaseEuiView {
  selectPetUid = 0;
  /** True until the reply arrives. */
  private isWashing = false;

  protected override initUI(): void {
    this.popAniTarget = this.commonWin;
    this.currencyItem.data = { itemId: DEW };
    this._AddClick(this.btnRefresh, this.wash);
    this._AddClick(this.btnTips, () => openWindow(PetRefreshShowView));
    // The level is read at the click, so the table matches the latest wash; before any data it
    // falls back to 1.
    this._AddClick(this.chanceBtn, () =>
      openWindow(ShowPetSkillChanceView, GameModules.PetModel.petInfo?.skillWashLevel ?? 1),
    );
  }

  protected override OnOpen(uid: number): void {
    this.commonWin.Title = text(TITLE);
    // Must precede the check below, because the getter looks the pet up by this uid.
    this.selectPetUid = uid;
    if (!this.pet) {
      this.CloseSelf();
      return;
    }
    // Locking a skill sends only this message, while upgrades and merges send only
    // PET_DATA_UPDATE, so both are needed. After a wash both arrive.
    this.observe(MessageDef.Pet_Refresh_View_Update, this.updateUI);
    this.observe(MessageDef.PET_DATA_UPDATE, () => this.updateUI());
    this.updateUI();
  }

  /**
   * Null once the pet has been merged or used up, so callers check it each time.
   */
  private get pet(): Pet | null {
    return GameModules.PetModel.getPetDataByUid(this.selectPetUid);
  }

  private updateUI(): void {
    const { pet } = this;
    const { skillWashLevel = 1, skillWashExp = 0 } = GameModules.PetModel.petInfo ?? {};
    if (!pet) return;
    this.labLevel.text = text(WASH_LEVEL) + text(LEVEL, skillWashLevel);
    // 0 stands for a level with no further experience to gain. The bar is then full and the label
    // open: with 30 collected, a requirement of 100 gives 30 of 100 and "30/100", while 0 gives 1
    // of 1 and "30/--".
    const exp = tables().PetPassiveSkillWashConfig?.[skillWashLevel]?.exp ?? 0;
    this.progressBarExp.maximum = exp || 1;
    this.progressBarExp.setValueNow(exp ? skillWashExp : 1);
    this.progressBarExp.labelFunction = () => `${skillWashExp}/${exp || '--'}`;
    const row = rowOf(tables(), pet);
    // The index is taken before unknown skills are dropped and the list is sorted, since lock
    // requests refer to the original position.
    const entries = pet.passiveSkills.flatMap((id, idx): Entry[] => {
      const gift = tables().PetPassiveSkillConfig?.[id];
      const state = pet.lockSkills.includes(idx) ? 'lock' : 'unlock';
      return gift ? [{ id, uid: pet.uid, idx, state, isActive: suits(gift, row) }] : [];
    });
    // Locked skills go last, and the stable sort keeps the order otherwise. With skills A, B, C
    // and lockSkills [0] the list shows B, C, A, whose idx stay 1, 2, 0.
    this.list.updateData(entries.sort((a, b) => Number(a.state === 'lock') - Number(b.state === 'lock')));
    const cost = washCost(tables(), pet.lockSkills.length);
    if (cost) this.costItem.setPropData(cost);
  }

  private wash(): void {
    const { pet } = this;
    const { PetModel: model, ItemModel: items } = GameModules;
    if (!pet || this.isWashing) return;
    const cost = washCost(tables(), pet.lockSkills.length);
    // Comes before the price, so nobody is asked for items when nothing can change. A pet without
    // skills ends here too, as 0 >= 0.
    if (pet.lockSkills.length >= pet.passiveSkills.length) tip(ALL_LOCKED);
    else if (cost && items.checkItemEnough(cost.id, cost.count)) {
      // Only a skill that this wash could remove counts: unlocked, of quality 7 or more, and
      // suited to the pet. A skill of quality 8 that doesn't suit it raises no question.
      const isDear = pet.passiveSkills.some((id, i) => {
        const gift = tables().PetPassiveSkillConfig?.[id];
        return !pet.lockSkills.includes(i) && (gift?.quality ?? 0) >= DEAR && suits(gift, rowOf(tables(), pet));
      });
      // Without a dear skill the entry is false instead of a question. The flag is set inside the
      // callback, because setting it earlier would block washing for good if the callback never
      // ran.
      askInTurn([isDear && { text: text(PRECIOUS), key: 'PetSkillWashTip' }], () => {
        this.isWashing = true;
        // Runs after a failure as well as after the reply, so the button works again in both
        // cases.
        model.sendWashSkill(pet.uid, () => {
          this.isWashing = false;
        });
      });
    }
  }
}

export interface PetRefreshShowView extends PetRefreshShowViewSkin {}
/** All possible skills. */
export class PetRefreshShowView extends BaseEuiView {
  protected override OnOpen(): void {
    this.popAniTarget = this.commonWin;
    this.commonWin.Title = text(ALL_SKILLS);
    // Object keys are strings, so they become numbers for sorting and for the entries.
    const rows = Object.entries(tables().PetPassiveSkillConfig ?? {}).map(([id, row]) => ({ id: Number(id), ...row! }));
    // Best quality first, and within a quality by ascending id.
    rows.sort((a, b) => b.quality - a.quality || a.id - b.id);
    this.list.updateData(rows.map(({ id }): Entry => ({ id, state: 'normal', isActive: true })));
  }
}

/** Probability of each quality at the current washing level and at the next one. */
export class ShowPetSkillChanceView extends TableView {
  protected override OnOpen(level: number | TableData = 1): void {
    // The parameter type also admits the parent's table data, but only a level number builds the
    // table here.
    if (typeof level !== 'number') return;
    const steps = tables().PetPassiveSkillWashConfig;
    // A missing next row marks the last level: its heading then says so and its cells show a dash.
    // A quality that is absent from an existing next row counts as 0.
    const [now, next] = [steps?.[level]?.rate ?? [], steps?.[level + 1]?.rate];
    super.OnOpen({
      title: text(CHANCES),
      heads: ['', text(AT_LEVEL, level), next ? text(NEXT_LEVEL, level + 1) : text(NO_NEXT)],
      rows: now
        .filter(({ weight }) => weight > 0)
        .map(({ id: quality, weight }) => ({
          cells: [
            QualityUtil.getQualityName(quality),
            percent(weight, 2),
            next ? percent(next.find(({ id }) => id === quality)?.weight ?? 0, 2) : text(NONE),
          ],
          quality,
        })),
    });
  }
}
