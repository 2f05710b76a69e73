export { HomelandBuildingListItem, HomelandStar } from './HomelandBuildingListItem';
