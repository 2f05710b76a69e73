import './displayObject';

export { AutoReleaseBase } from './AutoReleaseBase';
