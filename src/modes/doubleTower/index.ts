export { DoubleTowerConst, DoubleTowerSkillConst } from './constants';
export * from './feature';
