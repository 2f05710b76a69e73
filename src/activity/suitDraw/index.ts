export { ActivityFashionDrawData } from './ActivityFashionDrawData';
