export { DeedItem, DeedPanel } from './DeedPanel';
