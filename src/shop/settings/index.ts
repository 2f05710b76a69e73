export { ActivityGiftCodeView } from './ActivityGiftCodeView';
export { CustomerServiceView } from './CustomerServiceView';
export { NoticeItem, NoticePushView, NoticeTypeItem } from './NoticePushView';
export { PowerSavingModePanel } from './PowerSavingModePanel';
export { RenameView } from './RenameView';
export { SettingModel } from './SettingModel';
export { SettingView } from './SettingView';
