import { taskRows } from './story';

export const tables = { TaskConfig: taskRows };
