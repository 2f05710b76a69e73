export { ActivityMonopolyData } from './ActivityMonopolyData';
