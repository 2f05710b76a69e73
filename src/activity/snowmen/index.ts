export { ActivitySnowmanMakeData } from './ActivitySnowmanMakeData';
