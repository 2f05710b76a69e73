export { ReverseScreenAdapterLayer, ScreenAdapterLayer } from './screen/adapterLayers';
export { StartView } from './start/StartView';
