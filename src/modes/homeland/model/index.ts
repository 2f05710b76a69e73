export { HomelandModel } from './HomelandModel';
