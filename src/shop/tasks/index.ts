export { TaskModel } from './TaskModel';
