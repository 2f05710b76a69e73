export { RoleModel } from './RoleModel';
