import { records } from '../../../core/config/rows';
import { GameModules } from '../../../core/modules/GameModules';
import type { XY } from '../../../core/random/MathUtils';
import { text } from '../../../core/text/words';
import { BaseEuiView } from '../../../core/view/BaseEuiView';
import { ItemRenderer } from '../../../core/view/ItemRenderer';
import { Event, frame, MouseWheelEvent } from '../../../engine';
import { BuildingType } from '../constants';
import { IslandConst } from '../IslandConst';
import { IslandMessageDef } from '../IslandMessageDef';
import { IslandUtil } from '../IslandUtil';

const HERE = 30099060; // 当前位置
/** Width in px of the legend. The map can be scrolled by this much more, so that the legend does not cover it. */
const LEGEND = 220;
/** Percent of zoom for each step of the mouse wheel. */
const WHEEL = 5;
/** Maximum width and height of an icon in the legend. */
const [WIDE, HIGH] = [47, 41];

interface LegendRow {
  iconRes: string;
  textId: number;
  isLast: boolean;
}

export interface IslandSmallMapBuildingInfoCell extends IslandSmallMapBuildingInfoCellSkin {}
/** A row of the legend. */
export class IslandSmallMapBuildingInfoCell extends ItemRenderer<LegendRow> {
  protected override childrenCreated(): void {
    super.childrenCreated();
    this.iconImg.addEventListener(Event.COMPLETE, this.fitIcon, this);
  }

  private fitIcon(): void {
    const { iconImg } = this;
    const { width = 0, height = 0 } = iconImg.texture ?? {};
    iconImg.scaleX = iconImg.scaleY = Math.min(1, WIDE / width, HIGH / height);
  }

  protected override dataChanged(): void {
    const { iconRes, textId, isLast } = this.data ?? { iconRes: '', textId: 0, isLast: false };
    this.iconImg.source = iconRes;
    this.nameLabel.text = text(textId);
    this.lineImg.visible = !isLast;
  }
}

export interface IslandSmallMapPanel extends IslandSmallMapPanelSkin {}
/** Map of the whole island. A tap on a building moves the large map there. */
export class IslandSmallMapPanel extends BaseEuiView {
  static override VIEW_POP_ANIMATION_SHOW = false;
  /** Whether the legend is expanded. */
  static listIsOpen = true;

  protected override initUI(): void {
    this._AddClick(this.closeBtn, this.CloseSelf);
    this._AddClick(this.groupSwitch, this.onClickSwitch);
    this.viewableSceneSlider.addEventListener(Event.CHANGE, this.changeViewableScene, this);
    this.addEventListener(MouseWheelEvent.WHEEL, this.onWheel, this, true);
    this.initInfoList();
  }

  private initInfoList(): void {
    const kinds = records(GameModules.Config.IslandBuildingConfig).filter(
      ({ ifLegend, type }) => ifLegend === 1 && type !== BuildingType.Obstacle,
    );
    const rows = [
      { iconRes: 'wdbh_dt_icon_dq', textId: HERE },
      ...kinds.map(({ icon, name }) => ({ iconRes: icon, textId: name })),
    ];
    this.infoList.updateData(rows.map((row, i) => ({ ...row, isLast: i === rows.length - 1 })));
  }

  private onClickSwitch(): void {
    IslandSmallMapPanel.listIsOpen = !IslandSmallMapPanel.listIsOpen;
    this.showLegend();
  }

  private showLegend(): void {
    const { listIsOpen } = IslandSmallMapPanel;
    this.listGroup.visible = listIsOpen;
    this.imgBtnState.rotation = listIsOpen ? 0 : 180;
  }

  /** `view`: scroll position of the large map, from 0 to 1. */
  protected override OnOpen(view?: XY): void {
    const { mapScene, mapScroller } = this;
    const { width, height } = IslandConst.SMALL_MAP_RECT;
    mapScene.enter(this, true, width + LEGEND, height);
    mapScroller.bindScene(mapScene);
    mapScroller.addUpdateObjVisibleObserve(IslandMessageDef.UPDATE_SMALL_MAP_GAMEOBJECT_VISIBLE);
    frame.afterRender(() => {
      if (!this.isShow()) return;
      this.initViewableSceneSlider(view);
      this.atEachSize(this.fillScreen);
    }, this);
    this.observe(IslandMessageDef.CLOSE_SMALL_MAP_PANEL, this.CloseSelf);
    this.showLegend();
  }

  protected override OnClose(): void {
    this.mapScroller.unbindScene();
    // The zoom is 0 until the window was drawn once.
    const { value } = this.viewableSceneSlider;
    if (value > 0) IslandUtil.saveIslandSmallMapSliderValue(value);
  }

  // ---- zoom

  private initViewableSceneSlider(view: XY = { x: 0, y: 0 }): void {
    const { viewableSceneSlider: slider } = this;
    slider.maximum = 100;
    slider.value = IslandUtil.getIslandSmallMapSliderValue();
    this.zoomTo(slider.value, view);
  }

  /** Limits the zoom, so that the map always fills the screen. */
  private readonly fillScreen = (): void => {
    const { sceneLayer, mapScene, viewableSceneSlider: slider } = this;
    const least = Math.max(sceneLayer.height / mapScene.height, sceneLayer.width / mapScene.width);
    slider.minimum = Math.min(100 * least, 100);
    if (slider.value >= slider.minimum) return;
    slider.value = slider.minimum;
    this.changeViewableScene();
  };

  private changeViewableScene(): void {
    this.zoomTo(this.viewableSceneSlider.value, this.mapScroller.getViewportScrollScale());
  }

  /** Changes the zoom without moving the centre of the view. */
  private zoomTo(percent: number, view: XY): void {
    this.mapScroller.zoom = percent / 100;
    this.mapScroller.setViewportScrollByScale(view);
  }

  private onWheel(event: MouseWheelEvent): void {
    event.stopImmediatePropagation();
    event.preventDefault();
    const { viewableSceneSlider: slider } = this;
    const value = slider.value + (event.deltaY > 0 ? -WHEEL : WHEEL);
    slider.value = Math.min(slider.maximum, Math.max(slider.minimum, value));
    this.changeViewableScene();
  }
}
