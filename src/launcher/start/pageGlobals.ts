import { AppInfo, NoticeInfo } from '../app/AppInfo';
import { BitUtil } from '../app/BitUtil';
import { LocalStorageUtil } from '../app/LocalStorageUtil';
import { OpenBoxConst } from '../app/OpenBoxConst';
import { qgAdapter } from '../cache/DownloadCache';
import { qgProcessor } from '../cache/qgProcessor';
import { DebugPlatform } from '../host/DebugPlatform';
import { externalInterface, RuntimeUtil } from '../host/RuntimeUtil';
import { TTReport } from '../host/TTReport';
import { BinJsonStringPool, BinJsonUtil } from '../json';
import { doder, ZadivaZU } from '../pageTools';
import { ReverseScreenAdapterLayer, ScreenAdapterLayer } from '../screen/adapterLayers';
import { TouchOptimizeHelper } from '../screen/TouchOptimizeHelper';
import { crc32Helper, ZLibWASMAdapter } from '../zlib';
import { LoadingProgValues } from './LoadingProgValues';
import { StartView } from './StartView';

/** Global variables for the scripts of the host page and for the operator's patches. */
export const pageGlobals = {
  AppInfo,
  BitUtil,
  crc32Helper,
  DebugPlatform,
  doder,
  externalInterface,
  gale_runner: { BinJsonStringPool, BinJsonUtil },
  LoadingProgValues,
  LocalStorageUtil,
  NoticeInfo,
  OpenBoxConst,
  qgAdapter,
  qgProcessor,
  ReverseScreenAdapterLayer,
  RuntimeUtil,
  ScreenAdapterLayer,
  StartView,
  TouchOptimizeHelper,
  TTReport,
  ZadivaZU,
  ZLibWASMAdapter,
};
