export { CuriosModel } from './CuriosModel';
export { curios } from './feature';
