export { DialogBubble } from './DialogBubble';
export { EmojiBubble } from './EmojiBubble';
export { FootPrint } from './FootPrint';
export { IdleMapMark } from './IdleMapMark';
