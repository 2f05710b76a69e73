/*
 * Runs one window in two modes: creating a role, or changing the class or gender of an existing
 * one at a cost. OnOpen groups the offered rows, picks a starting selection and calls updateData,
 * which resolves the selection to a row and passes it to tabs, cells, images and figure. A tap
 * alters just the class or the gender and goes through updateData again. The start button sends
 * the resolved row, and the callback updates the appearance and closes the window.
 */
import { MessageCenter } from '../../core/bus/MessageCenter';
import { records } from '../../core/config/rows';
import { GameModules } from '../../core/modules/GameModules';
import { registry } from '../../core/modules/registry';
import { UserInfo } from '../../core/session/UserInfo';
import { text, tip } from '../../core/text/words';
import { UIUtils } from '../../core/ui/UIUtils';
import { BaseEuiView } from '../../core/view/BaseEuiView';
import { AppInfo } from '../../launcher/app/AppInfo';
import { HttpLogic } from '../../net/http/HttpLogic';
import { CostType } from '../../ui/currency';
import { RoleShowSpine } from '../../ui/spine';
import { type Choice, GENDERS, ROLE_CREATE_GENDER_TAB_UPDATE, type RoleCreateTypeCell } from './cells';

/** A class with the appearance for one gender. */
interface GenderRow {
  id: number;
  gender: number;
  /**
   * Compared with the player's own subJob to tell whether a change would alter anything.
   */
  subJob: number;
  ifShow?: number;
  bg: string;
  emptyBg: string;
  sound: string;
  color: number;
}

interface Cost {
  id: number;
  count: number;
}

/**
 * Describes the config columns read here. They are optional, so the code below supplies defaults
 * or stops without them.
 */
declare module '../../core/config/rows' {
  interface TableColumns {
    'role/creation/RoleCreateView': {
      RoleGenderConfig?: Record<number, Record<number, GenderRow>>;
      RoleKungFuConfig?: Record<number, { nameIcon: string }>;
      ConstConfig?: { playerGender: number; playerJob: number };
      FateBaseConfig?: { transferCost: Cost; transgenderCost: Cost };
    };
  }
}

const NOTHING_TO_CHANGE = 30035715; // 您已是如此，无需更换
const CURRENCIES = [64, 106];

/** Whether a feature is enabled for this player: for all players (2) or every second one (0), if the server opened within the period. */
function switchedOn({ state, start, end }: { state: number; start: number; end: number }): boolean {
  // Without server info the opening time counts as 0, which lies before a positive start and
  // switches the feature off.
  const opened = UserInfo.ServerInfo?.openTime ?? 0;
  if (opened < start || opened > end) return false;
  // With state 0, user 1002 has the feature and user 1003 does not. States other than 0 and 2
  // switch it off.
  return state === 2 || (state === 0 && UserInfo.UserID % 2 === 0);
}

export interface RoleCreateView extends RoleCreateViewSkin {}
/** Lets the player choose gender and class, for a new role or, for a price, for an existing one. */
export class RoleCreateView extends BaseEuiView {
  static override IS_FULL = true;
  /** What a new player has selected. A reconnection closes the window and opens it again. */
  private static chosen: Pick<GenderRow, 'id' | 'gender'> | undefined;
  /** Kung-fu type → gender → rows. The first row is the default. */
  private RoleCfgs: Record<number, Record<number, GenderRow[]>> = {};
  private jobType = 0;
  private gender = 0;
  /**
   * The row on display. nearestOffer compares it with the selection to find out what was tapped,
   * and onStart sends it.
   */
  private _nowCreateRole: GenderRow | undefined;
  private _roleList: RoleCreateTypeCell[] = [];
  private _isChangeKungfu = false;
  private _confirmCall: (() => void) | undefined;
  private roleSpine: RoleShowSpine | undefined;

  static checkHideRoleBgAB = (): boolean => switchedOn(AppInfo.params.hideRoleBgAB);

  checkOpenSoundAB = (): boolean => switchedOn(AppInfo.params.roleCreateSoundAB);

  protected override initUI(): void {
    this._roleList = [...this.listGroup.children] as RoleCreateTypeCell[];
    this.initTabView();
    this._AddClick(this.start, this.onStart);
    this._AddClick(this.closeBtn, this.goBack);
    // Reads cell.data at the time of the tap, because updateCirculateList assigns new data after
    // each selection.
    for (const cell of this._roleList) this._AddClick(cell, () => this.onSelectChange(cell.data));
    UIUtils.SetClickEffect(this.start, this.startImg, 0.9);
  }

  initTabView(): void {
    this.childrenTabBar.updateData(GENDERS);
    // The tab index is used as the gender, which relies on the order of GENDERS.
    this._AddChange(this.childrenTabBar, () => this.chooseGender(this.childrenTabBar.selectedIndex));
  }

  private chooseGender(gender: number): void {
    this.gender = gender;
    this.updateData();
  }

  /**
   * The order matters: the mode decides where InitViewUI takes the selection from, and updateData
   * needs both the selection and the parsed rows.
   */
  protected override OnOpen(done?: () => void, change = false): void {
    this._confirmCall = done;
    this._isChangeKungfu = change;
    this.parseCfgs();
    this.InitViewUI();
    this.updateData();
  }

  /**
   * Starts from an empty table, so reopening adds no duplicates. A row with id 2 and gender 1
   * lands in RoleCfgs[2][1]; a class with no row to show gets no key and therefore no cell.
   */
  parseCfgs(): void {
    this.RoleCfgs = {};
    for (const row of records(GameModules.Config.RoleGenderConfig).flatMap((jobs) => records(jobs))) {
      if (!row.ifShow) continue;
      this.RoleCfgs[row.id] ??= {};
      this.RoleCfgs[row.id][row.gender] ??= [];
      this.RoleCfgs[row.id][row.gender].push(row);
    }
  }

  InitViewUI(): void {
    const { playerGender = 0, playerJob = 1 } = GameModules.Config.ConstConfig ?? {};
    const { RoleModel: role } = GameModules;
    // An earlier selection takes precedence over the configured default, and without config the
    // start is class 1, gender 0.
    const { id = playerJob, gender = playerGender } = RoleCreateView.chosen ?? {};
    // For an existing role, subJob serves as the starting gender and kungfuId as the class. The
    // static selection is ignored.
    this.gender = this._isChangeKungfu ? (role?.subJob ?? 0) : gender;
    this.jobType = this._isChangeKungfu ? (role?.kungfuId ?? 1) : id;
  }

  onSelectChange(choice: Choice | null): void {
    // A cell without a class has null data.
    if (!choice) return;
    this.jobType = choice.jobType;
    this.updateData();
  }

  updateData(): void {
    const row = this.nearestOffer;
    if (!row) return;
    this._nowCreateRole = row;
    // The row found may differ from what was asked for, so class and gender are written back
    // before the display is updated.
    this.jobType = row.id;
    this.gender = this.childrenTabBar.selectedIndex = row.gender;
    // Brings the tabs up to date before the message goes out, since a tab starts listening in its
    // dataChanged.
    this.childrenTabBar.validateNow();
    MessageCenter.ins().dispatchImmediate(ROLE_CREATE_GENDER_TAB_UPDATE, row.gender);
    // Stored for new players alone, so browsing in change mode does not affect a later creation.
    if (!this._isChangeKungfu) RoleCreateView.chosen = row;
    this.updateViewUI(row);
    this.updateCirculateList();
    this.updataRoleSpine(row);
  }

  /**
   * Some classes are offered for one gender only, and the player's own class may not be offered at all. What he has just tapped then counts
   * more than the rest of the selection.
   */
  private get nearestOffer(): GenderRow | undefined {
    const shown = this._nowCreateRole;
    const rows = records(this.RoleCfgs).flatMap((genders) => records(genders).flat());
    const ofClass = rows.filter(({ id }) => id === this.jobType);
    const ofGender = rows.filter(({ gender }) => gender === this.gender);
    // Both lists are filtered from the same array, so comparing by identity finds the row that has
    // the class and the gender.
    const exact = ofClass.find((row) => ofGender.includes(row));
    // If the class still equals the shown one, the gender was tapped. With offers (1, 0) and (2,
    // 1) and (1, 0) shown, tapping class 2 gives (2, 1); tapping gender 0 afterwards gives (1, 0).
    const tapped = shown?.id === this.jobType ? ofGender[0] : ofClass[0];
    // On opening nothing is shown yet. If the player's class is not offered, the first row of his
    // gender is used, then the first row at all. With no rows the result is undefined and
    // updateData stops.
    return exact ?? tapped ?? shown ?? ofGender[0] ?? rows[0];
  }

  updateCirculateList(): void {
    // Integer keys come in ascending order, so the first cell gets the lowest class id. Cells
    // beyond the number of classes get null.
    const jobs = Object.keys(this.RoleCfgs).map(Number);
    for (const [i, cell] of this._roleList.entries()) {
      const jobType = jobs[i];
      cell.data = jobType === undefined ? null : { jobType, isSelect: jobType === this.jobType };
    }
  }

  private updateViewUI(row: GenderRow): void {
    this.currentState = this._isChangeKungfu ? 'change' : 'create';
    if (this._isChangeKungfu)
      for (const [i, cell] of [this.currencyItem0, this.currencyItem1].entries()) cell.data = { itemId: CURRENCIES[i] };
    const sounds = this.checkOpenSoundAB();
    const name = GameModules.Config.RoleKungFuConfig?.[row.id]?.nameIcon ?? '';
    // The suffix is added just to a name that exists.
    this.nameImg.source = name && (sounds ? `${name}_a` : name);
    const scenes = RoleCreateView.checkHideRoleBgAB();
    this.bgImg.source = scenes ? row.bg : row.emptyBg;
    // Without scenes, the class music and the text colour are left as they are too.
    if (!scenes) return;
    GameModules.SoundManager.PlayBg(row.sound + (sounds ? '_a_mp3' : '_mp3'), 1);
    this.tip.textColor = row.color;
  }

  private updataRoleSpine({ id }: GenderRow): void {
    // Without data for this class the previous figure, if there is one, stays.
    const look = GameModules.FashionModel?.GetInitShowDataByKungfu(id, this.gender);
    if (!look) return;
    // The figure stays hidden until all its parts are loaded.
    this.roleSpine ??= this.role.addChild(Object.assign(new RoleShowSpine(), { visible: false }));
    // The callback keeps its own reference, because OnClose clears the field and loading may end
    // later.
    const avatar = this.roleSpine;
    // Set before setData, which starts the loading that the callback waits for.
    avatar.setLoadCallBack(() => {
      avatar.visible = true;
      avatar.setAnimtion(0, 'm_stand_1', true);
    });
    avatar.setData(look);
  }

  // ---- selection

  protected onStart(): void {
    const row = this._nowCreateRole;
    if (!row) return;
    if (this._isChangeKungfu) this.change(row);
    else this.create(row);
  }

  /**
   * The window stays open until the callback runs, so further taps can send further requests.
   */
  private create({ id, subJob }: GenderRow): void {
    HttpLogic.getInst().UserRecordLog(200, 9);
    GameModules.RoleModel?.sendKungfuSwitch(id, this.gender, () => {
      // Ignores a second tap.
      if (!this.m_IsOpen) return;
      GameModules.FashionModel?.InitShowData(id, subJob);
      this._confirmCall?.();
      this.CloseSelf();
    });
  }

  private change(row: GenderRow): void {
    const { RoleModel: role, ItemModel } = GameModules;
    const { transferCost, transgenderCost } = GameModules.Config.FateBaseConfig ?? {};
    if (row.id === role?.kungfuId && row.subJob === role.subJob) {
      tip(NOTHING_TO_CHANGE);
      return;
    }
    // A new class costs transferCost even if the gender changes with it: going from class 1,
    // gender 0 to class 2, gender 1 is paid once. transgenderCost applies if the class stays.
    const other = row.id !== role?.kungfuId;
    const cost = other ? transferCost : transgenderCost;
    if (!cost) return;
    // The amount is checked when the player confirms, not when the question appears.
    const confirm = (): void => {
      if (ItemModel?.checkItemEnough(cost.id, cost.count, true)) this.sendChange(row);
    };
    const options = {
      itemId: cost.id,
      itemCount: cost.count,
      costItemData: { costType: CostType.Prop, costId: cost.id, costCount: cost.count },
      title: text(30032726), // 提示
      desc1: text(other ? 30035713 : 30032757), // 确定要改修此道吗？形象会随之更换 / 确定要改变性别吗？形象会随之更换
    };
    registry.get('UserWarn')?.ins().showItemCost('', { func: confirm }, null, 'itemCost2', options);
  }

  /** The appearance changes after the server has confirmed. */
  private sendChange({ id, subJob }: GenderRow): void {
    GameModules.RoleModel?.sendKungfuSwitch(id, this.gender, () => {
      GameModules.FashionModel?.InitShowData(id, subJob, false);
      this._confirmCall?.();
      this.goBack();
    });
  }

  /**
   * updateViewUI may have started the class music, so the map music is started again before
   * closing.
   */
  private goBack(): void {
    GameModules.SoundManager.playMapBgm();
    this.CloseSelf();
  }

  protected override OnClose(): void {
    this.roleSpine?.Dispose();
    // Cleared so that ??= in updataRoleSpine creates a new figure when one is needed again.
    this.roleSpine = undefined;
  }
}
