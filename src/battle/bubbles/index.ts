export { DialogBubble } from './DialogBubble';
export { EmojiBubble } from './EmojiBubble';
export { IdleMapMark } from './IdleMapMark';
