export { readBinaryConfig, resourceTypes } from './binaryConfig';
export { type ResourceFile, readJsonConfig } from './jsonConfig';
export { addResources, type ResourceList } from './ResourceList';
export { unpacked } from './unpacked';
