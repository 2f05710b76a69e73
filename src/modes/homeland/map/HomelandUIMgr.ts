import { Component, type Rectangle } from '../../../engine';
import { BuildingType, FloatUIType } from '../HomelandConst';
import { hop } from './BuildingSign';
import type { HomelandMapScene } from './HomelandMapScene';

/** Size of the buttons below a building, with a margin to the edge of the screen. */
const BUTTONS = { width: 340, height: 96 };

export interface HomelandOperateBuildingUI extends HomelandOperateBuildingUISkin {}
/** Buttons below the building that is being placed. */
export class HomelandOperateBuildingUI extends Component {
  /** Only decorations can be moved to the drawer. */
  updateUI(type: BuildingType): void {
    this.takeInBtn.visible = this.takeInBtn.includeInLayout = type === BuildingType.NORMAL;
  }
}

export interface HomelandBillboardUI extends HomelandBillboardUISkin {}
/** Shows that the next area can be unlocked. */
export class HomelandBillboardUI extends Component {}

export interface HomelandFloatUI extends HomelandFloatUISkin {}
/** Points to a building that is out of view. */
export class HomelandFloatUI extends Component {
  init(): void {}

  setIcon(type: FloatUIType): void {
    const icons = { [FloatUIType.RES]: 'hzg_zjm_icon_fdan_ksh', [FloatUIType.AREA]: 'hzg_zjm_icon_fdan_xdtjs' };
    this.resIcon.source = icons[type] ?? null;
  }
}

/** Manages the buttons for placing buildings, and the hint for the next area. */
export class HomelandUIMgr {
  private _mapScene: HomelandMapScene | null = null;
  private _operateBuildingUI: HomelandOperateBuildingUI | null = null;
  private _billboardUI: HomelandBillboardUI | null = null;

  init(scene: HomelandMapScene): void {
    this._mapScene = scene;
    this.createOperateBuildingUI();
    this.createBillboardUI();
  }

  clear(): void {
    this.clearBillboardUI();
    this.clearOperateBuildingUI();
    this._mapScene = null;
  }

  createOperateBuildingUI(): void {
    const scene = this._mapScene!;
    const ui = new HomelandOperateBuildingUI();
    ui.visible = false;
    scene.noHideUIGroup.addChild(ui);
    ui.cancelBtn.addClickEvent(scene.onBUICancelBtnClick, scene);
    ui.takeInBtn.addClickEvent(scene.onBUITakeInBtnClick, scene);
    ui.flipBtn.addClickEvent(scene.onBUIFlipBtnClick, scene);
    ui.confirmBtn.addClickEvent(scene.onBUIConfirmBtnClick, scene);
    this._operateBuildingUI = ui;
  }

  getOperateBuildingUI = (): HomelandOperateBuildingUI | null => this._operateBuildingUI;

  showOperateBuildingUI(isShown: boolean): void {
    if (this._operateBuildingUI) this._operateBuildingUI.visible = isShown;
  }

  /** Places the buttons at a position of the scene, or as near to it as they are completely in view. */
  refreshOperateBuildingUI(x: number, y: number, view?: Rectangle): void {
    const within = (place: number, from: number, to: number): number => Math.max(from, Math.min(place, to));
    const near = view && {
      x: within(x, view.x + BUTTONS.width / 2, view.right - BUTTONS.width / 2),
      y: within(y, view.y, view.bottom - BUTTONS.height),
    };
    this._operateBuildingUI?.setPosition(near ?? { x, y });
  }

  updateOperateBuildingUI(type: BuildingType): void {
    this._operateBuildingUI?.updateUI(type);
  }

  clearOperateBuildingUI(): void {
    this._operateBuildingUI?.removeFromParent();
    this._operateBuildingUI = null;
  }

  createBillboardUI(): void {
    const scene = this._mapScene!;
    const ui = new HomelandBillboardUI();
    ui.visible = false;
    scene.UIGroup.addChild(ui);
    ui.rootGroup.touchEnabled = true;
    ui.rootGroup.addClickEvent((event) => scene.onBillboardClick(event), scene);
    hop(ui.rootGroup);
    this._billboardUI = ui;
  }

  showBillboardUI(isShown: boolean): void {
    if (this._billboardUI) this._billboardUI.visible = isShown;
  }

  refreshBillboardUI(x: number, y: number): void {
    this._billboardUI?.setPosition({ x, y });
  }

  clearBillboardUI(): void {
    this._billboardUI?.removeFromParent();
    this._billboardUI = null;
  }
}
