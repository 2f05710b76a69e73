import { palette } from './palette';

const { ink, inkSoft, inkFaint, jadeDeep, redDeep, white, goldDeep } = palette;

/** Colours that skins can name. */
export const skinColors: Record<string, number> = palette;

/** Looks that skins can name: component → style → the properties that it stands for. */
export const skinStyles = {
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
    /** On a picture: readable whatever lies below. */
    onPicture: { size: 22, textColor: white, stroke: 2, strokeColor: ink },
    count: { size: 20, textColor: white, stroke: 2, strokeColor: ink, textAlign: 'right' },
    centered: { textAlign: 'center' },
    right: { textAlign: 'right' },
  },
  Button: {
    primary: { skinName: 'PrimaryButtonSkin' },
    secondary: { skinName: 'SecondaryButtonSkin' },
    plain: { skinName: 'PlainButtonSkin' },
    danger: { skinName: 'DangerButtonSkin' },
    icon: { skinName: 'IconButtonSkin' },
    close: { skinName: 'IconButtonSkin', icon: 'btn_close_png' },
    help: { skinName: 'IconButtonSkin', icon: 'btn_help_png' },
    back: { skinName: 'IconButtonSkin', icon: 'btn_back_png' },
    plus: { skinName: 'IconButtonSkin', icon: 'btn_plus_png' },
    minus: { skinName: 'IconButtonSkin', icon: 'btn_minus_png' },
  },
  CheckBox: {
    tick: { skinName: 'CheckBoxSkin' },
    radio: { skinName: 'RadioSkin' },
  },
  RadioButton: { radio: { skinName: 'RadioSkin' } },
  ToggleButton: { tab: { skinName: 'TabButtonSkin' } },
  Slider: { normal: { skinName: 'SliderSkin' } },
  ProgressBar: {
    jade: { skinName: 'JadeBarSkin' },
    gold: { skinName: 'GoldBarSkin' },
    red: { skinName: 'RedBarSkin' },
    blue: { skinName: 'BlueBarSkin' },
  },
  TextInput: { field: { skinName: 'TextInputSkin' } },
  Image: {
    window: { source: 'panel_window_png' },
    panel: { source: 'panel_inner_png' },
    inset: { source: 'panel_inset_png' },
    tips: { source: 'panel_tips_png' },
    cell: { source: 'cell_normal_png' },
    shade: { source: 'panel_shade_png' },
    divider: { source: 'divider_png' },
  },
};
