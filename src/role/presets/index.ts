export { PresetModel } from './PresetModel';
