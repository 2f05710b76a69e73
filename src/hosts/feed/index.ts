export { TTFeedNewFakeView } from './TTFeedNewFakeView';
