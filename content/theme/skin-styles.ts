import type { SkinValues } from '../../src/engine';
import { palette } from './palette';

const { ink, inkSoft, inkFaint, jadeDeep, redDeep, white, goldDeep } = palette;

/** Colours that can be used in skins by name. */
export const skinColors: Record<string, number> = palette;

const onPicture = { textColor: white, stroke: 2, strokeColor: ink };
const oneLine = { wordWrap: false, textAlign: 'center' };
const filling = { left: 0, right: 0, top: 0, bottom: 0 };
/** Up to the screen edges, including the safe areas. */
const cover = { ...filling, top: -240, bottom: -240 };

/** Styles for skins: component → style name → properties. Several styles can be combined. */
export const skinStyles: Record<string, Record<string, SkinValues>> = {
  Label: {
    title: { size: 32, textColor: ink, bold: true, textAlign: 'center' },
    heading: { size: 26, textColor: ink, bold: true },
    text: { size: 22, textColor: ink },
    soft: { size: 20, textColor: inkSoft },
    faint: { size: 20, textColor: inkFaint },
    strong: { size: 22, textColor: ink, bold: true },
    good: { size: 22, textColor: jadeDeep, bold: true },
    bad: { size: 22, textColor: redDeep, bold: true },
    price: { size: 24, textColor: goldDeep, bold: true },
    light: { size: 22, textColor: white },
    /** On a picture: readable on any background. */
    onPicture: { size: 22, ...onPicture },
    count: { size: 20, ...onPicture, textAlign: 'right' },
    centered: { textAlign: 'center' },
    right: { textAlign: 'right' },
    /** Centred captions of buttons and other controls. */
    button: { size: 26, textColor: ink, bold: true, ...oneLine, left: 24, right: 24, verticalCenter: -5 },
    tab: { size: 26, textColor: 0xfff8e6, bold: true, ...oneLine, left: 12, right: 12, verticalCenter: -3 },
    tabSelected: { textColor: ink },
    bar: { size: 20, ...onPicture, ...oneLine, horizontalCenter: 0, verticalCenter: 0 },
  },
  Button: {
    primary: { skinName: 'PrimaryButtonSkin' },
    secondary: { skinName: 'SecondaryButtonSkin' },
    plain: { skinName: 'PlainButtonSkin' },
    danger: { skinName: 'DangerButtonSkin' },
    icon: { skinName: 'IconButtonSkin' },
    /** Opens a part of the game: a picture with its name. */
    entry: { skinName: 'EntryButtonSkin' },
    paperEntry: { skinName: 'PaperEntryButtonSkin' },
    close: { skinName: 'IconButtonSkin', icon: 'btn_close_png' },
    help: { skinName: 'IconButtonSkin', icon: 'btn_help_png' },
    back: { skinName: 'IconButtonSkin', icon: 'btn_back_png' },
    plus: { skinName: 'IconButtonSkin', icon: 'btn_plus_png' },
    minus: { skinName: 'IconButtonSkin', icon: 'btn_minus_png' },
    left: { skinName: 'IconButtonSkin', icon: 'btn_left_png' },
    right: { skinName: 'IconButtonSkin', icon: 'btn_right_png' },
    refresh: { skinName: 'IconButtonSkin', icon: 'btn_refresh_png' },
    pause: { skinName: 'IconButtonSkin', icon: 'btn_pause_png' },
    search: { skinName: 'IconButtonSkin', icon: 'btn_search_png' },
  },
  ToggleButton: {
    tick: { skinName: 'CheckBoxSkin' },
    radio: { skinName: 'RadioSkin' },
    tab: { skinName: 'TabButtonSkin' },
  },
  Slider: { normal: { skinName: 'SliderSkin' } },
  ProgressBar: {
    jade: { skinName: 'JadeBarSkin' },
    gold: { skinName: 'GoldBarSkin' },
    red: { skinName: 'RedBarSkin' },
    blue: { skinName: 'BlueBarSkin' },
  },
  TextInput: { field: { skinName: 'TextInputSkin' } },
  /** The frame of a small window. Its height depends on the content. */
  CommonWindowBg: {
    popup: { skinName: 'CommonWindowPopupSkin', horizontalCenter: 0, verticalCenter: 0 },
    popupTabs: { skinName: 'CommonWindowTabsPopupSkin', horizontalCenter: 0, verticalCenter: 0 },
  },
  /** A row of tabs whose records are their captions. */
  TabBar: { tabs: { itemRendererSkinName: 'TabButtonSkin' } },
  Image: {
    window: { source: 'panel_window_png' },
    panel: { source: 'panel_inner_png' },
    inset: { source: 'panel_inset_png' },
    tips: { source: 'panel_tips_png' },
    cell: { source: 'cell_normal_png' },
    shade: { source: 'panel_shade_png' },
    divider: { source: 'divider_png' },
    dot: { source: 'red_dot_png' },
    /** Fills its parent. */
    filling,
    /** A scene behind a page. It is 720 px wide, and stretched on wide pages. */
    backdrop: { horizontalCenter: 0, percentWidth: 100, minWidth: 720 },
  },
  Group: { filling, cover },
  Rect: {
    /** Darkens everything below a pop-up. It is so large that it covers the screen even while the pop-up grows from a fifth of its size. */
    shade: {
      fillColor: 0x000000,
      fillAlpha: 0.6,
      percentWidth: 500,
      percentHeight: 500,
      horizontalCenter: 0,
      verticalCenter: 0,
    },
    /** Takes the touches around a bubble or menu without darkening anything. */
    cover: { fillAlpha: 0, ...cover },
    filling,
  },
};
