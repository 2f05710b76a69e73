/*
 * Lets the player pick the soul that a pet carries, and decides when a red dot invites them to
 * look. Opening or resuming stores the pet, preselects its present soul and clears the quality
 * filter. Taps, the filter and four soul messages then lead to the same redraw, which rebuilds the
 * list from the model. The list also shows souls of the wrong element, so confirming tests the
 * choice again before it sends anything.
 */
import { dispatch } from '../../core/bus/MessageCenter';
import { MessageDef } from '../../core/bus/MessageDef';
import { System } from '../../core/ids';
import { GameModules } from '../../core/modules/GameModules';
import { say } from '../../core/text/say';
import { text, tip } from '../../core/text/words';
import { BaseEuiView } from '../../core/view/BaseEuiView';
import { type ItemTapEvent, parseMarkup } from '../../engine';
import { openDropDown } from '../../ui/popups/lists/dropDown';
import { PopupList } from '../../ui/popups/lists/PopupList';
import { askInTurn } from '../../ui/popups/warn/questions';
import { QualityUtil } from '../../ui/values/QualityUtil';
import { rowOf } from '../pets/rules';
import type { PetSoulChoice } from './cells';
import { soulRow } from './rules';

const TITLE = 30108055; // 选择宠魂
const EVERYTHING = 30036036; // 全部
const HAS_IT = 30108094; // 宠魂已附于这只灵宠
const WRONG_ELEMENT = 30108056; // 宠魂与灵宠五行不合
const TAKE_OVER = 30108064; // 它正附于另一只灵宠，要转到这只灵宠身上吗？
const ALL = -1;
const SEEN = 'PetSoulSwitch';

/**
 * Undefined without a table row for the pet; the list then marks its souls as unsuitable, since no
 * element equals undefined.
 */
const typeOfPet = (uid: number): number | undefined =>
  rowOf(GameModules.Config, GameModules.PetModel.getPetDataByUid(uid))?.type;
const nameOf = (quality: number): string =>
  quality === ALL ? text(EVERYTHING) : QualityUtil.getQualityFlowStr(QualityUtil.getQualityName(quality), quality);

export interface PetSoulSwitchView extends PetSoulSwitchViewSkin {}
/** Selects the soul that a pet carries. */
export class PetSoulSwitchView extends BaseEuiView {
  private petUid = -1;
  private selectId = 0;
  private sortQuality = ALL;

  /** Whether a better soul waits for the main pet, until the player has looked. */
  static checkPetRedPoint(): boolean {
    const { TemporaryRecordsModel: records, UnlockSystem, PetModel, PetSoulModel: model } = GameModules;
    if (records.checkLoginRecord(SEEN) || !UnlockSystem.isSystemUnlock(System.PetSouls)) return false;
    // The first slot counts as the main pet; without a type for it there is nothing to compare and
    // no dot.
    const [uid] = PetModel.getPetEquips();
    const type = typeOfPet(uid);
    if (!type) return false;
    const own = model.getPetSoulData(model.getPetSoulIdByPetUid(uid));
    // A pet without a soul scores 0, so a matching soul with a positive score lights the dot.
    // Against an own score of 500 another 500 does not, because the comparison is strict.
    const score = own ? model.getScoreByData(own) : 0;
    return model
      .getPetSouls()
      .some(
        (soul) =>
          soul !== own && soulRow(GameModules.Config, soul.id)?.races === type && model.getScoreByData(soul) > score,
      );
  }

  protected override initUI(): void {
    this.popAniTarget = this.commonWin;
    this._AddClick(this.btnConfirm, this.confirm);
    this._AddClick(this.btnSort, this.chooseQuality);
    this._AddItemClick(this.list, ({ item }: ItemTapEvent) => {
      this.selectId = (item as PetSoulChoice).id;
      this.refresh();
    });
  }

  protected override OnOpen(petUid = -1): void {
    this.commonWin.Title = text(TITLE);
    const { PET_SOUL_SET, PET_SOUL_DATA_UPDATE, PET_SOUL_WASH_UPDATE, PET_SOUL_STAR_UPDATE } = MessageDef;
    // Subscribed here and not in OnResume, so that resuming resets the selection without adding
    // observers.
    for (const event of [PET_SOUL_SET, PET_SOUL_DATA_UPDATE, PET_SOUL_WASH_UPDATE, PET_SOUL_STAR_UPDATE])
      this.observe(event, () => this.refresh());
    this.OnResume(petUid);
  }

  protected override OnResume(petUid = -1): void {
    this.petUid = petUid;
    this.selectId = GameModules.PetSoulModel.getPetSoulIdByPetUid(petUid);
    this.sortQuality = ALL;
    this.refresh();
    // The check has to come before the record, because it returns false once SEEN is set. For
    // another pet, or with nothing better on offer, no record is written, so the dot can still
    // appear later.
    if (petUid !== GameModules.PetModel.getPetEquips()[0] || !PetSoulSwitchView.checkPetRedPoint()) return;
    GameModules.TemporaryRecordsModel.setLoginRecord(SEEN, true);
    dispatch(MessageDef.PET_EQUIP_RED_UPDATE);
  }

  private refresh(): void {
    const { PetSoulModel: model, PetModel: pets, Config } = GameModules;
    const type = typeOfPet(this.petUid);
    const entries = model.getPetSouls().flatMap((soul) => {
      const row = soulRow(Config, soul.id);
      if (!row || (this.sortQuality !== ALL && row.quality !== this.sortQuality)) return [];
      const cantSet = row.races !== type;
      const choice: PetSoulChoice = {
        id: soul.id,
        score: model.getScoreByData(soul),
        isSelect: soul.id === this.selectId,
        cantSet,
        isEquiped: !!pets.getPetDataByUid(soul.petUid),
      };
      return [{ choice, row }];
    });
    // Suitable souls come first, whatever their score: a matching 300 stands above a mismatched
    // 900. Ties are settled by score, then quality, then element number.
    entries.sort(
      (a, b) =>
        Number(a.choice.cantSet) - Number(b.choice.cantSet) ||
        b.choice.score - a.choice.score ||
        b.row.quality - a.row.quality ||
        a.row.races - b.row.races,
    );
    this.list.updateData(entries.map(({ choice }) => choice));
    this.groupEmpty.visible = !entries.length;
    const { sortQuality: quality } = this;
    if (quality === ALL) this.btnSort.label = text(EVERYTHING);
    else QualityUtil.showOnButton(this.btnSort, QualityUtil.getQualityName(quality), QualityUtil.getQualityBg(quality));
  }

  private chooseQuality(): void {
    // Entries and qualities share their order, so the chosen index leads back to the quality. If
    // the current filter is not in the table, indexOf gives −1 and the first entry, all, is
    // preselected.
    const qualities = [ALL, ...(GameModules.Config.PetSoulBaseConfig?.qualityFilter ?? [])];
    openDropDown(this.btnSort, {
      list: new PopupList(),
      host: this,
      entries: qualities.map((quality) => ({ textFlow: parseMarkup(nameOf(quality)) })),
      selected: Math.max(0, qualities.indexOf(this.sortQuality)),
      up: true,
      choose: (index) => {
        this.sortQuality = qualities[index];
        this.list.scrollV = 0;
        this.refresh();
      },
    });
  }

  /**
   * The order of the tests decides which hint appears: a missing pet ends silently, then come no
   * soul, the same soul and a wrong element. A soul carried by another pet adds a question before
   * the request.
   */
  private confirm(): void {
    const { PetSoulModel: model, PetModel: pets, Config } = GameModules;
    const { petUid, selectId } = this;
    const soul = model.getPetSoulData(selectId);
    if (!pets.getPetDataByUid(petUid)) return;
    if (!soul) tip(say('请先选择宠魂'));
    else if (soul.petUid === petUid) tip(HAS_IT);
    else if (soulRow(Config, selectId)?.races !== typeOfPet(petUid)) tip(WRONG_ELEMENT);
    else
      askInTurn([!!pets.getPetDataByUid(soul.petUid) && { text: text(TAKE_OVER) }], () =>
        model.cs_pet_soul_set(petUid, selectId),
      );
  }
}
