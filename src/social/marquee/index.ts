export { MarqueeCell } from './MarqueeCell';
export { MarqueeModel } from './MarqueeModel';
export { MarqueeWin } from './MarqueeWin';
export { Notice } from './Notice';
export { NoticeView } from './NoticeView';
