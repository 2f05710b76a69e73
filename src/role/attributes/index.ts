export { roleAttributes } from './feature';
export { RoleModel } from './RoleModel';
