export { CommentGiftPanel } from './CommentGiftPanel';
export { FbShareCell, FbShareMainWin } from './FbShareMainWin';
export { CommentGiftIconRule, FBShareIconRule, praise } from './feature';
